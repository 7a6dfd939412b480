#include "Orvane2/Story/GuideManager.h"

#include <algorithm>
#include <tuple>

#include "Engine/Platform/Input.h"
#include "Orvane2/Battle/BattleSceneController.h"
#include "Orvane2/Cameras/HomeCameras.h"
#include "Orvane2/Services/Galaxy.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Ships/NewHull.h"
#include "Orvane2/Ships/Rooms/RoomMainEntity.h"
#include "Orvane2/Ships/Selection.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "Orvane2/Story/MissionManager.h"
#include "SharedModel/BLLs/HullBLL.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Designs/TaskDesign.h"
#include "SharedModel/Models/DroneResourceData.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Lists/InSight.h"
#include "TenvoEngine/Panels/MenuPanelController.h"

namespace Orvane2 {

using SharedModel::TaskGuideBlock, SharedModel::WaitAction;

DESCRIBE_COMPONENT(GuideManager, TenvoEngine::SingletonBase)
    MEMBERS(guidePanelController)
END

static double Now() { return Engine::World::Current().RealTime(); }

void GuideManager::SingletonAwake() {
    Others().Guide = {std::shared_ptr<void>(), this};
    for (const std::string_view condition : TaskGuideBlock::GuideConditions) _guideCondition.Set(condition, false);
}

void GuideManager::OnDestroy() {
    if (Others().Guide.get() == this) Others().Guide = std::make_shared<Guide>();
}

GuidePanelController& GuideManager::Panel() {
    if (!_panel) {
        _panel = &guidePanelController->Instantiate<GuidePanelController>();
        Engine::World::Current().Keep(_panel->Object());
        _panel->StoryEndManualDelegate = [this](const std::string&) { GuideStepFinishedManual(); };
        _panel->StoryEndAutoDelegate = [this](const std::string&) { GuideStepFinishedAuto(); };
    }
    return *_panel;
}

// ---- From step to step ----

static bool IsPlayerBusy() {
    return TenvoEngine::MenuPanelController::IsMenuPanelOpen() || Others().Galaxy->ViewState() != GalaxyViewState::Ship;
}

static bool CanAffordNextHull() {
    const SharedModel::Ship& ship = PlayersShip();
    if (ship.UpgradeShipDesignId) return false;  // it is being built
    const auto& hulls = SharedModel::ShipDesign::AllDesignsList();
    const auto next = std::ranges::find_if(hulls, [&](const SharedModel::ShipDesign* hull) {
        return hull->ShipLevel == ship.ShipLevel() + 1 && SharedModel::HullBLL::IsLinked(Player(), ship, *hull);
    });
    return next != hulls.end() && ship.HasEnoughItems(SharedModel::HullBLL::Cost(Player(), ship, **next));
}

void GuideManager::StartGuide(const SharedModel::MissionDesign& mission) {
    const bool isInBattle = BattleSceneController::Instance();
    if (isInBattle && _guide) _before = {_guide, std::move(_steps), _step, _block};
    else EndGuide();
    _endsWithBattle = isInBattle;
    _steps.clear();
    const bool isAffordable = CanAffordNextHull(), isOrdered = PlayersShip().UpgradeShipDesignId.has_value();
    SetGuideCondition(TaskGuideBlock::PlayerAffordShipLv2Upgrade, isAffordable || isOrdered, false);
    SetGuideCondition(TaskGuideBlock::PlayerCannotAffordShipLv2Upgrade, !isAffordable, false);
    SetGuideCondition(TaskGuideBlock::PlayerSavesForShipLv2Upgrade, !isAffordable && !isOrdered, false);
    for (const auto& node : StoryOf(mission)) std::ranges::move(node->SeparateGuideNode(), std::back_inserter(_steps));
    _asksForSavings = std::ranges::any_of(_steps, [](const SharedModel::StoryNode& step) {
        const Block block = step.GuideBlockObj();
        return block && block->GuideCondition == TaskGuideBlock::PlayerAffordShipLv2Upgrade;
    });
    _guide = &mission;
    RunNextStep();
}

// Of an errand that tells whoever comes too early to save first.
bool GuideManager::HasSavedEnough() {
    constexpr std::string_view IsAffordable = TaskGuideBlock::PlayerAffordShipLv2Upgrade;
    if (!_asksForSavings || IsPlayerBusy() || !GameScene::Current()->IsHome()) return false;
    const bool couldAfford = GetGuideCondition(IsAffordable), canAfford = CanAffordNextHull();
    SetGuideCondition(IsAffordable, canAfford, false);
    return canAfford && !couldAfford;
}

void GuideManager::EndGuide() {
    if (!std::exchange(_guide, nullptr)) return;
    _before = {};
    _endsWithBattle = false;
    _steps.clear();
    _block.reset();
    _waitActionsShortTerm.clear();
    LetGo();
}

// What led into the battle goes on after it.
void GuideManager::StepsAreOver() {
    if (!std::get<0>(_before)) return EndGuide();
    std::tie(_guide, _steps, _step, _block) = std::exchange(_before, {});
    _endsWithBattle = _hadTargets = false;
    LetGo();
}

static bool IsInMenu(const std::optional<TaskGuideBlock>& step) {
    using enum SharedModel::TargetMenuPanel;
    return step && step->TargetMenuPanel > MainScene && step->TargetMenuPanel < Alert;
}

static bool PointsAtTask(const SharedModel::StoryNode& step) {
    const auto block = step.GuideBlockObj();
    return block && block->GuideActionType == Guide::Action::QuickTaskCell;
}

bool GuideManager::TakeNextStep() {
    const bool wasInMenu = IsInMenu(_block);
    do {
        if (_steps.empty()) return false;
        _step = std::move(_steps.front());
        _steps.pop_front();
        _block = _step.GuideBlockObj();
        // What takes several sentences is done with the last.
        if (_block && !_steps.empty() && _steps.front().NodeId == _step.NodeId)
            _block->GuideActionType = Action::None, _block->WaitAction = WaitAction::None;
    } while (ShouldSkipStep());
    _comesFromMenu = wasInMenu && _block && !IsInMenu(_block);
    _since = Now();
    _refusals = 0;
    _hadTargets = _hasLookedNear = false;
    return true;
}

void GuideManager::RunNextStep() {
    _hide.Stop();
    if (_panel) _panel->ResetGuideUI();
    if (!TakeNextStep()) return StepsAreOver();
    _phase = Phase::Looking;
    SetBattleSpeed(_block ? _block->StepGameSpeed() : 1);
    auto* const home = GameScreen::Part<CameraControllerMain>();
    if (home && !GameScreen::Current()->HasMenuPanelOpen()) home->ShowWholeShip();
}

// Something has happened that a step waited for. Who is busy in a menu or on the map, or carries something, is not
// called away.
void GuideManager::GoOn() {
    if (_phase != Phase::LetGo || !(IsPlayerBusy() || PointerTaken::IsSo())) return RunNextStep();
    if (!TakeNextStep()) StepsAreOver();
}

bool GuideManager::ShouldSkipStep() const {
    return _block && (GetGuideCondition(_block->GuideCondition) || GetWaitActionComplete(_block->WaitAction));
}

bool GuideManager::Waits() const {
    return _block && _block->WaitAction != WaitAction::None && !GetWaitActionComplete(_block->WaitAction);
}

// That this errand belongs to.
const SharedModel::ORVTask* GuideManager::Task() const {
    for (const auto& [id, task] : PlayersShip().UserTasks)
        if (task->TaskDesign() && task->TaskDesign()->GuideMissionDesign() == _guide) return task.get();
    return nullptr;
}

// What it asks for has begun without him.
static bool IsUpgrading(const SharedModel::TaskDesign& task) {
    const SharedModel::Ship& ship = PlayersShip();
    return std::ranges::any_of(ship.ActiveRoomLayoutsToList(), [&](const auto& place) {
        const SharedModel::Room* const room = ship.GetRoom(place->Id);
        return room && place->RoomLayoutStatus == SharedModel::RoomStatus::Upgrading &&
               task.CanProgress(SharedModel::ObjectiveType::UpgradeRoomToLevel,
                                std::to_string(room->Design().RootRoomDesignId));
    });
}

// Whoever was faster than the guide, or than the server's answer, is only led to what they have earned, and on from
// there. Elsewhere the steps lead home first.
void GuideManager::SkipWhatIsDone() {
    if (!GameScene::Current()->IsHome() || IsCelebratingHull() || PointsAtTask(_step)) return;
    const SharedModel::ORVTask* const task = Task();
    const auto pay = std::ranges::find_if(_steps, PointsAtTask);
    if (!task || pay == _steps.end()) return;
    if (task->Collected()) SkipTo(std::next(pay));
    else if (task->TaskStatus == SharedModel::TaskStatus::Finished || IsUpgrading(*task->TaskDesign())) SkipTo(pay);
}

// A battle was lost, or a job called off: nobody earns the pay that he waits for, so he asks again. Whoever saves has
// heard it.
bool GuideManager::IsUndone() const {
    constexpr double Patience = 3;  // with the server's answer
    const SharedModel::ORVTask* const task = PointsAtTask(_step) && !_asksForSavings ? Task() : nullptr;
    return task && task->TaskStatus == SharedModel::TaskStatus::OnGoing && !IsUpgrading(*task->TaskDesign()) &&
           GameScene::Current()->IsHome() && !IsPlayerBusy() && Now() - _since > Patience;
}

void GuideManager::SkipTo(Steps::iterator step) {
    if (step == _steps.end()) return;
    _steps.erase(_steps.begin(), step);
    if (_phase == Phase::LetGo) TakeNextStep();
    else RunNextStep();
}

void GuideManager::SetBattleSpeed(float speed) const {
    if (auto* const battle = BattleSceneController::Instance()) battle->SetBattleSpeed(speed);
}

// ---- A step ----

static bool NeedsBuilder(Guide::Action action) {
    using enum SharedModel::TutorialGuideActionType;
    return action == ClickSubSystem || action == SelectMiningLaser || action == ClickShopPurchase ||
           action == SelectBedroom || action == OpenRoomPanel || action == UpgradeRoom;
}

// One that is free, or that finishes what it does for nothing.
static bool HasBuilder() {
    return std::ranges::any_of(SharedModel::ShipQueries::GetDroidResourcesData(), [](const auto& drone) {
        return drone.CellStatus == SharedModel::PopupItemCellStatus::Standby ||
               (drone.SourceRoom && drone.SpeedupCost.Korrin() == 0);
    });
}

bool GuideManager::LacksBuilder() const { return _block && NeedsBuilder(_block->GuideActionType) && !HasBuilder(); }

static bool HasGoalOf(Guide::Action drag) {
    return std::ranges::any_of(GuideRequireObject::All(), [&](const GuideRequireObject* mark) {
        return mark->GuideActionType == drag && mark->InputGuideObject == InputGuideObject::ShipEmptySpace;
    });
}

GuidePanelController::Targets GuideManager::FindTargets() const {
    GuidePanelController::Targets found;
    if (!_block || _block->GuideActionType == Action::None || LacksBuilder()) return found;
    const SharedModel::ORVTask* const task = PointsAtTask(_step) ? Task() : nullptr;
    if (task && task->TaskStatus == SharedModel::TaskStatus::OnGoing) return found;  // it is not earned yet
    if (_block->GuideActionType == Action::DragCrewToMiningLaser && !HasGoalOf(Action::DragCrewToMiningLaser))
        return found;  // the Ore Lamp has been stored
    const GuideRequireObject* hidden = nullptr;
    for (GuideRequireObject* const mark : GuideRequireObject::All()) {
        if (mark->GuideActionType != _block->GuideActionType) continue;
        if (!_panel->IsReachable(*mark)) {
            if (!hidden) hidden = mark;
            continue;
        }
        found.push_back(mark);
        if (mark->SingleHighlight) break;
    }
    if (found.empty() && hidden && _phase != Phase::LetGo) TenvoEngine::BringIntoSight(hidden->Object());
    return found;
}

// Where a finger could not tell who is meant.
static bool ComeNearerToTouch(const GuideRequireObject& target) {
    auto* const home = GameScreen::Part<CameraControllerMain>();
    return home && !Engine::Canvas::Of(target.Object()) &&
           home->ComeNearerToTouch(
               Engine::Vector2(home->mainCamera->WorldToScreenPoint(target.Object().WorldPosition())));
}

void GuideManager::Update() {
    constexpr double Patience = 1;   // until he gives up what is not there, or not any more
    constexpr int MostRefusals = 2;  // of one step; then he leaves it to the player
    if (!_guide || TenvoEngine::AlertController::IsAlertShown() || !GameScene::Current()) return;
    if (_endsWithBattle && !BattleSceneController::Instance()) return StepsAreOver();
    if (MissionManager::Instance()->GoesOnAtHome()) return;
    SkipWhatIsDone();
    GuidePanelController& panel = Panel();
    const GuidePanelController::Targets targets = FindTargets();
    const bool isLate = Now() - _since > Patience;
    switch (_phase) {
        case Phase::Looking:
            if (targets.size() == 1 && !std::exchange(_hasLookedNear, true) && ComeNearerToTouch(*targets.front()))
                _since = Now();
            else if (!targets.empty() || !PointsAtSomething() || LacksBuilder()) Tell();
            else if (!isLate) panel.Block();
            else if (!std::exchange(_hasLookedNear, true) && ComeNearer()) _since = Now();
            else if (std::exchange(_comesFromMenu, false)) {  // this step waits outside of it
                TenvoEngine::MenuPanelController::CloseAllMenuPanels();
                _since = Now();
            } else LetGo();
            break;
        case Phase::Telling:
            if (_saysNoneBuilds && !LacksBuilder()) return Tell();
            if (!targets.empty()) _since = Now(), _hadTargets = true;
            else if (_hadTargets && isLate) return LetGo();
            if (IsPressedInVain()) return ++_refusals, HideGuide();
            panel.UpdateTargetObjects(targets);
            break;
        case Phase::LetGo:
            if (PointerTaken::IsSo()) {
                _since = Now();
                break;
            }
            if (HasSavedEnough() || IsUndone()) return StartGuide(*_guide);
            if (!targets.empty() && !_hadTargets && _refusals < MostRefusals) Tell();
            else if (!targets.empty() || Engine::Input::IsPointerDown())
                _since = Now();                    // buttons hide while one carries
            else if (isLate) _hadTargets = false;  // a list that is filled anew has its rows again at once
            if (IsOnlyTold() && !IsPlayerBusy()) Tell();
            break;
    }
}

// Whoever cannot do what is lit, or does not want to, presses again and again; also while a list is filled anew.
bool GuideManager::IsPressedInVain() {
    constexpr int Patience = 3;
    if (!_hadTargets || _panel->IsTyping()) return false;
    _presses += static_cast<int>(
        std::ranges::count(Engine::Input::Events(), Engine::InputEvent::Kind::PointerDown, &Engine::InputEvent::What));
    return _presses >= Patience;
}

// On small screens the display lies over some rooms, and folds when the camera comes near.
bool GuideManager::ComeNearer() const {
    constexpr float Near = 0.7f;
    auto* const home = GameScreen::Part<CameraControllerMain>();
    const auto& marks = GuideRequireObject::All();
    const auto target = std::ranges::find_if(marks, [this](const GuideRequireObject* mark) {
        return mark->GuideActionType == _block->GuideActionType && mark->CameraMoveToFocus;
    });
    if (!home || target == marks.end() || IsPlayerBusy()) return false;
    const Engine::Vector3 place = (*target)->Object().WorldPosition();
    home->GoTo(Engine::Vector2(home->CurrentTargetShip()->Object().ToLocal(place)), Near);
    return true;
}

// All else is only told, or waited for without a word.
bool GuideManager::PointsAtSomething() const { return _block && _block->GuideActionType != Action::None && !Waits(); }

bool GuideManager::IsOnlyTold() const { return !PointsAtSomething() && !Waits(); }

// On the shelf it digs nothing.
static bool LacksOreLamp() {
    const ShipMainEntity* const ship = ShipMainEntity::OnStage();
    return ship && std::ranges::none_of(ship->RoomEntities(), [](const RoomEntity* room) {
               return room->Room->Design().RootRoomDesignId == MiningLaser;
           });
}

void GuideManager::Tell() {
    if (_step.Content.IsNullOrEmpty() && FindTargets().empty()) return LetGo();
    SharedModel::StoryNode step = _step;
    _saysNoneBuilds = LacksBuilder();
    if (_saysNoneBuilds) step.Content = SharedModel::Translate("No drone is free to build. I come back when one is.");
    else if (_block && _block->WaitAction == WaitAction::MineralCollectReady && LacksOreLamp())
        step.Content =
            SharedModel::Translate("There is no Ore Lamp on board. Find one a place, and I call you when it has ore.");
    _phase = Phase::Telling;
    _since = Now();
    _presses = 0;
    if (_block) _block->StartDateTime = static_cast<float>(_since);
    SetBattleSpeed(_block ? _block->StepGameSpeed() : 1);
    Panel().StartGuide(step, !_block || !_block->HideAfterHighlight());
    _panel->UpdateTargetObjects(FindTargets());
}

void GuideManager::LetGo() {
    _phase = Phase::LetGo;
    _hide.Stop();
    if (_panel) _panel->Hide();
    SetBattleSpeed(1);
}

void GuideManager::HideGuide() {
    if (!_guide) return;
    if (_phase == Phase::Telling && IsOnlyTold()) return RunNextStep();
    _hadTargets = true;  // it does not come back for what is lit now
    LetGo();
}

static Engine::Routine HideLater(Engine::Handle<GuideManager> guide) {
    constexpr double Shown = 2;
    co_await Engine::WaitRealTime(Shown);
    if (guide) guide->HideGuide();
}

void GuideManager::GuideStepFinishedAuto() {
    if (!_hide.IsRunning()) _hide = HideLater(this);
}

// The player has read it. What is lit has to be touched itself, unless it is only shown.
void GuideManager::GuideStepFinishedManual() {
    constexpr double Hasty = 0.5;
    if (!_guide || _phase != Phase::Telling) return;
    if (_block && _block->HideAfterHighlight()) return GuideStepFinishedAuto();
    if (_block && Now() - _block->StartDateTime < Hasty) return;
    const GuidePanelController::Targets targets = FindTargets();
    if (std::ranges::any_of(targets, [](const auto& target) { return target->GenericActionIn; }))
        return PlayerActionIn(_block->GuideActionType);
    if (!targets.empty()) return;
    if (IsOnlyTold()) RunNextStep();
    else LetGo();  // something else has come over it
}

// ---- What screens tell ----

void GuideManager::PlayerActionIn(std::initializer_list<Action> actions) {
    if (!_guide) return;
    if (_block && std::ranges::find(actions, _block->GuideActionType) == actions.end()) return;
    if (Waits()) LetGo();
    else RunNextStep();
}

void GuideManager::AddWaitAction(WaitAction event, bool longTerm) {
    std::vector<WaitAction>& events = longTerm ? _waitActionsLongTerm : _waitActionsShortTerm;
    if (std::ranges::find(events, event) == events.end()) events.push_back(event);
    if (_guide && _block && _block->WaitAction == event) GoOn();
}

// What was collected since is not ready any more, and what is at home does not matter elsewhere.
static bool HasOreToCollect() {
    const ShipMainEntity* const ship = ShipMainEntity::OnStage();
    return ship && std::ranges::any_of(ship->RoomEntities(), [](const RoomEntity* room) {
               const auto* const lamp = dynamic_cast<const RoomMainEntity*>(room);
               return lamp && lamp->Room->Design().RootRoomDesignId == MiningLaser &&
                      lamp->resourceItem->Quantity() > 0;
           });
}

bool GuideManager::GetWaitActionComplete(WaitAction event) const {
    if (event == WaitAction::MineralCollectReady && !HasOreToCollect()) return false;
    const auto has = [event](const auto& events) { return std::ranges::find(events, event) != events.end(); };
    return has(_waitActionsLongTerm) || has(_waitActionsShortTerm);
}

void GuideManager::ClearAllWaitActions() {
    _waitActionsLongTerm.clear();
    _waitActionsShortTerm.clear();
}

void GuideManager::SetGuideCondition(std::string_view key, bool value, bool updateGuideStep) {
    bool* const condition = _guideCondition.Find(key);
    if (!condition) return;
    *condition = value;
    if (updateGuideStep && value && _guide && _block && _block->GuideCondition == key) GoOn();
}

bool GuideManager::GetGuideCondition(std::string_view key) const {
    const bool* const condition = _guideCondition.Find(key);
    return condition && *condition;
}

}  // namespace Orvane2
