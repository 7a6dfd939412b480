#include "Orvane2/Battle/RoomCells.h"

#include <algorithm>

#include "Engine/Schedule.h"
#include "Engine/World.h"
#include "Orvane2/Assets/AssetConfig.h"
#include "Orvane2/Battle/AmmoShelf.h"
#include "Orvane2/Battle/BattleSceneUIController.h"
#include "Orvane2/Battle/CrewTab.h"
#include "Orvane2/Helpers/GuideRequireObject.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Session/FeatureManager.h"
#include "Orvane2/Ships/Rooms/RoomBattleEntity.h"
#include "Orvane2/Ships/Rooms/RoomUI.h"
#include "Orvane2/Widgets/AssetViews.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/Asset.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/Story/TaskGuideBlock.h"
#include "TenvoEngine/Data/SaveManager.h"
#include "TenvoEngine/Extensions/EngineExtensions.h"
#include "TenvoEngine/Layout/Pages.h"

namespace Orvane2 {

using Engine::Vector2, Engine::Vector3;
using SharedModel::Room, SharedModel::RoomDesign;
namespace Stored = TenvoEngine::SaveDataConfig;

DESCRIBE_COMPONENT(RoomCell, Engine::Component)
    MEMBERS(openSize, foldedSize, window, picture, frame, reload, reloadTrack, hit, runsItself, upgrading, noAir, power,
            title, ammo, aim, isSmall, keys, quietFrame, readyFrame, brokenFrame, pickedFrame)
    ACTION(CellClicked)
END

DESCRIBE_COMPONENT(RoomCellGroup, Engine::Component)
    MEMBERS(containerName, containerCount, sign, multiUIStateController)
    ACTION(TogglePanelCollapse)
END

DESCRIBE_COMPONENT(BattleActionPanelController, Engine::Component)
    MEMBERS(groupTemplate, cellTemplate, turning)
END

static BattleSceneController& Scene() { return *BattleSceneController::Instance(); }
static bool HasBegun() { return Scene().GameState().FrameNumber > 1; }

void ShowAmmunition(UiSelection& slot, int itemDesignId) {
    const SharedModel::ItemDesign& design = SharedModel::OrBlank(SharedModel::ItemDesign::FindById(itemDesignId));
    const SharedModel::Asset* const own = design.ImageAssetId ? design.ProfileImageAssetDesign() : nullptr;
    slot.UpdateUiWithAsset(own ? own->Id : ConfigAsset<AssetConfig>().DefaultMissileIconAsset.Id);
}

// ---- RoomCell ----

static SharedModel::ParseEntities AmmoOf(const Room& room) {
    const auto& layout = room.RoomLayout->AmmoLayout;
    return layout ? layout->Ammo.Items : SharedModel::ParseEntities();
}

void RoomCell::Show(const std::shared_ptr<SharedModel::Room>& room) {
    _room = room;
    _entity = Scene().GetRoomEntity(room->Id);
    _loaded = AmmoOf(*room);
    const RoomDesign& design = room->Design();
    Object().Name = design.RoomShortName.Value();
    title->SetText(design.RoomShortName);
    ShowRoom(*picture, design);
    picture->Object().Get<Engine::AspectFitter>()->Ratio =
        static_cast<float>(design.Columns) / static_cast<float>(std::max(design.Rows, 1));
    upgrading->SetActive(IsUpgrading());
    aim->RegisterAimTargetController(BattleTargetAimType::Room, room->Id);
    MarkForGuide();
}

// It shows how power comes from the helm, which has nothing to do before a target that holds still, to the Ore Lamp.
void RoomCell::MarkForGuide() {
    constexpr int Wheelhouse = 1;
    using enum SharedModel::TutorialGuideActionType;
    const auto mark = [](Engine::Object& object, SharedModel::TutorialGuideActionType step) {
        AddGuideRequireObject(object, step, TargetPosition::Bottom, GuideRequireObjectConfig::UIConfig);
    };
    const int kind = _room->Design().RootRoomDesignId;
    if (kind == Wheelhouse) {
        mark(Object(), HighlightPVPSelectMineralMiningLaser);
        mark(*keys->Find("Less"), PowerUpMiningLaser);
    }
    if (kind == MiningLaser) {
        mark(Object(), HighlightPVPMineralMiningLaser);
        mark(aim->Object(), ChooseTargetForMiningLaser);
        mark(*keys->Find("More"), HighlightPVPPowerIncrease);
    }
}

int RoomCell::RoomId() const { return _room->Id; }

bool RoomCell::IsUpgrading() const { return _room->RoomLayout->HasBuilders(); }

bool RoomCell::IsAtWork() const {
    return !IsUpgrading() && (!HasBegun() || (_room->BattleSystemPower > 0 && _room->DisableCount < 1));
}
bool RoomCell::IsUsable() const { return Scene().TakesOrders() && IsAtWork(); }

bool RoomCell::IsPicked() const { return _entity && Selection::Picked() == _entity.TryGet(); }

bool RoomCell::HasTargets() const {
    return _room->CategoryType() == SharedModel::CategoryType::Weapon &&
           _room->RoomType() != SharedModel::RoomType::Teleport;
}

void RoomCell::SetFolded(bool folded) {
    _isFolded = folded;
    const Vector2 size = folded ? foldedSize : openSize;
    TenvoEngine::Size(*window, size.x, size.y);
    title->Object().SetActive(!folded);
    // Pages are cut by this; the keys of a picked room come and go.
    const float besideIt =
        keepsKeys ? Object().Get<Engine::StackLayout>()->Spacing + Engine::RoomOf(*keys, Engine::Axis::X).Preferred : 0;
    Object().Get<Engine::LayoutElement>()->MinWidth = size.x + besideIt;
}

void RoomCell::CellClicked() {
    if (!IsAtWork()) return;
    if (IsPicked() && Others().Guide->GuideShowing()) return;  // a step of the guide is not left that way
    Selection::Pick(IsPicked() ? nullptr : _entity.TryGet());
}

void RoomCell::Update() {
    ShowPower();
    ShowReload();
    ShowAmmo();
    ShowLook();
}

void RoomCell::PlayDamageEffect() {
    constexpr double FlashTime = 0.3;
    hit->SetActive(true);
    Engine::Schedule::CallLater(FlashTime, [hit = hit] { hit->SetActive(false); },
                                {.Owner = &*hit, .IsSinglePerOwner = true});
}

void RoomCell::ShowPower() {
    const int most = _room->Design().MaxSystemPower, assigned = static_cast<int>(_room->AssignedPower);
    const auto* const controls = Object().GetInParents<PowerControls>();
    power->Show({assigned, controls->PowerOf(*_room), HasBegun() ? _room->BattleSystemPower / 100 : most, most});
    if (_room->Design().RootRoomDesignId == MiningLaser)
        Others().Guide->SetGuideCondition(SharedModel::TaskGuideBlock::PlayerMiningLaserPowered,
                                          controls->PowerOf(*_room) > 0);
    // Until the player sets something by hand.
    runsItself->SetActive(HasBegun() && _room->IsTargetAIActive && _room->IsSetItemAIActive && _room->IsDoorAIActive &&
                          _room->GamePlayer->IsRoomPowerAIActive && !_isFolded && !IsUpgrading());
}

// In steps that can be seen, since each of them draws the whole display.
static constexpr int ReloadSteps = 64;

// What needs no time to reload is always ready.
void RoomCell::ShowReload() {
    reloadTrack->SetActive(IsAtWork());
    const int step = _room->Design().ReloadTime < 1
                         ? ReloadSteps
                         : static_cast<int>(std::clamp(_room->Progress, 0.0, 1.0) * ReloadSteps + 0.001);
    if (std::exchange(_shownReload, step) == step) return;
    const float part = static_cast<float>(step) / ReloadSteps;
    reload->SetFillAmount(part);
    reload->SetColor(part < 1 ? brokenFrame : readyFrame);
}

void RoomCell::ShowAmmo() {
    const RoomDesign& design = _room->Design();
    const bool isSingle = design.IsCarryingSingleAmmo();
    const auto& layout = _room->RoomLayout->AmmoLayout;
    // A weapon with one kind of its own tells also that none is left.
    const int kind =
        isSingle ? SharedModel::OrBlank(design.CheckAndGetSingleAmmoItemDesign()).Id : shelf->ChosenFor(*_room);
    const int count = layout ? layout->Ammo.ItemCount(kind) : 0;
    _isEmpty = (isSingle || design.CanEquipItems()) && count < 1;
    ammo->Object().SetActive(kind && !_isFolded && HasBegun());  // before that nobody has counted it
    if (!kind) return;
    if (std::exchange(_shownAmmo, kind) != kind) ShowAmmunition(*ammo, kind);
    const auto loaded = std::ranges::find(_loaded, kind, &SharedModel::ParseEntity::designId);
    ammo->UpdateQuantityAndCapacity(count, isSingle                  ? design.GetSingleAmmoCapacity()
                                           : loaded == _loaded.end() ? 0
                                                                     : loaded->count);
}

void RoomCell::ShowLook() {
    constexpr float Lit = 1, Dark = 0.15f, Dimmed = 0.4f;
    const bool isPicked = IsPicked(), isUsable = IsUsable();
    const bool isBroken = HasBegun() && (_room->BattleSystemPower < 100 || _room->DisableCount > 0);
    const bool isReady = _shownReload == ReloadSteps && _room->AssignedPower > 0 && !_isEmpty;
    const bool isShortOfAir = IsShortOfAir(), isLit = isReady && !isShortOfAir && !_isFolded;
    noAir->SetActive(isShortOfAir);
    frame->SetLine(2, isPicked ? pickedFrame : isBroken ? brokenFrame : isLit ? readyFrame : quietFrame);
    picture->SetLight(_room->AssignedPower > 0 ? Lit : Dark);
    keys->SetActive((isPicked || keepsKeys) && isUsable);
    aim->Object().SetActive(HasTargets() && (!isSmall || (isPicked && isUsable)));
    auto& sight = *aim->Object().Get<Engine::CanvasGroup>();
    sight.SetAlpha(isUsable ? 1 : Dimmed);
    sight.IsInteractable = sight.BlocksTouches = isUsable;
}

// A Greenhouse may make less air than its ship breathes.
bool RoomCell::IsShortOfAir() const {
    if (_room->RoomType() != SharedModel::RoomType::Oxygen || !HasBegun()) return false;
    return std::ranges::any_of(*_room->GamePlayer->Ship()->Characters, [this](const auto& member) {
        return Orvane2::IsShortOfAir(*member) && member->CurrentGridRoom->ShipId == _room->ShipId;
    });
}

unsigned RoomCell::HandledActions() const {
    using enum Engine::PointerAction;
    return BeginDrag | Drag | EndDrag;
}

static void GrowTo(float scale, PowerBar& bar) {
    constexpr double Time = 0.3;
    Engine::Tween::StopAll(bar.Object());
    Engine::Tween::Scale(bar.Object(), {scale, scale, 1}, Time).Ease(Engine::Easing::Linear);
}

void RoomCell::OnPointer(Engine::PointerAction action, Engine::PointerEvent& event) {
    using enum Engine::PointerAction;
    if (action == BeginDrag && IsUsable()) {
        _drag.emplace(event.Place.y);
        GrowTo(2, *power);
    }
    if (action == Drag && _drag) DragPower(event.Place.y);
    if (action == EndDrag) this->EndDrag();
}

void RoomCell::EndDrag() {
    if (_drag && power) GrowTo(1, *power);
    _drag.reset();
}

// A slow finger moves nothing: each step counts from where the last one left it.
void RoomCell::DragPower(float height) {
    constexpr float PowerControlDragThreshold = 5;  // pixels
    constexpr double StepTime = 0.02;
    const double now = Engine::World::Current().RealTime();
    if (now < _drag->NextStep) return;
    _drag->NextStep = now + StepTime;
    const float moved = height - std::exchange(_drag->Height, height);
    const int by = std::abs(moved) <= PowerControlDragThreshold ? 0 : moved > 0 ? 1 : -1;
    auto& controls = *Object().GetInParents<PowerControls>();
    if (by && controls.CanStep(*_room, by)) return controls.Step(*_room, by);
    if (controls.FreePower() < 1)
        TenvoEngine::NotificationController::Instance()->SendNotification(
            TenvoEngine::NotificationType::BattleOutOfPower);
}

// ---- RoomCellGroup ----

static const TenvoEngine::Stored<bool>& IsFolded(CollapsiblePanelType type) {
    return type == CollapsiblePanelType::WEAPON ? Stored::CollapsiblePanelWeaponCollapse
                                                : Stored::CollapsiblePanelOperationCollapse;
}

void RoomCellGroup::Show(CollapsiblePanelType type, std::vector<Engine::Handle<RoomCell>> cells) {
    _type = type;
    _cells = std::move(cells);
    containerName->SetText(SharedModel::Translate(Core::EnumName(type)));
    containerCount->SetText(std::to_string(_cells.size()));
    sign->SetPicture(type == CollapsiblePanelType::WEAPON ? "icons/cannon" : "icons/gear");
    Fold();
}

bool RoomCellGroup::Fold() {
    const bool isFolded = IsFolded(_type);
    if (std::exchange(_isFolded, isFolded) == isFolded) return false;
    for (const auto& cell : _cells) cell->SetFolded(isFolded);
    multiUIStateController->UpdateUIState(isFolded ? 0 : 1);
    return true;
}

void RoomCellGroup::TogglePanelCollapse() { IsFolded(_type) = !IsFolded(_type); }

// ---- BattleActionPanelController ----

BattleActionPanelController* BattleActionPanelController::OnScreen() {
    auto* const display = BattleSceneUIController::Instance();
    return display ? display->hud->Object().GetInChildren<BattleActionPanelController>() : nullptr;
}

static CollapsiblePanelType GroupOf(const Room& room) {
    const bool isWeapon = room.CategoryType() == SharedModel::CategoryType::Weapon &&
                          room.RoomType() != SharedModel::RoomType::Hyperspace;
    return isWeapon ? CollapsiblePanelType::WEAPON : CollapsiblePanelType::OPERATION;
}

void BattleActionPanelController::OnStart() {
    for (const auto type : {CollapsiblePanelType::WEAPON, CollapsiblePanelType::OPERATION}) AddGroup(type);
    Object().Get<TenvoEngine::UIPageExpandable>()->StartPage();
}

void BattleActionPanelController::AddGroup(CollapsiblePanelType type) {
    const SharedModel::Ship& ship = *Scene().CurrentUserPlayer().Ship();
    const SharedModel::RoomList powered = ship.RoomsWithSystemPower();
    std::vector<std::shared_ptr<Room>> rooms;
    std::ranges::copy_if(*ship.Rooms, std::back_inserter(rooms), [&](const std::shared_ptr<Room>& room) {
        return GroupOf(*room) == type && std::ranges::find(powered, room.get()) != powered.end();
    });
    if (rooms.empty()) return;
    Engine::Object& page = *Object().Get<TenvoEngine::UIPageExpandable>()->mainPageContent;
    auto& group = groupTemplate->Instantiate<RoomCellGroup>(&page);
    std::vector<Engine::Handle<RoomCell>> cells;
    for (const std::shared_ptr<Room>& room : rooms) {
        auto& cell = cellTemplate->Instantiate<RoomCell>(&page);
        cell.keepsKeys = !FeatureManager::Flags.EnableContextPVPUI;
        cell.shelf = Object().GetInParents<PowerControls>()->Object().GetInChildren<BattleItemGridPanelController>();
        cell.Show(room);
        cells.emplace_back(&cell);
    }
    group.Show(type, std::move(cells));
    _groups.emplace_back(&group);
}

RoomCell* BattleActionPanelController::GetRoomSelectionCell(int roomId) const {
    for (const auto& cell : Object().GetAllInChildren<RoomCell>(true))
        if (cell->RoomId() == roomId) return cell.TryGet();
    return nullptr;
}

void BattleActionPanelController::CutPages() {
    if (_groups.empty()) return;
    Object().Get<TenvoEngine::UIPageExpandable>()->Refresh();
    ShowPicked();
}

// Where its keys find no room, the last ones on the page make some.
void BattleActionPanelController::ShowPicked() {
    for (const auto& cell : std::exchange(_away, {})) cell->SetActive(true);
    turning->SetActive(!_picked || _picked->keepsKeys);
    if (!_picked) return;
    Object().Get<TenvoEngine::UIPageExpandable>()->GoToElement(_picked->Object());
    _picked->Update();  // it has its keys now
    const Engine::Object& page = *_picked->Object().Parent();
    const auto isTooLong = [&] { return Engine::RoomOf(page, Engine::Axis::X).Preferred > page.Rectangle().Width; };
    for (size_t i = page.Children().size(); i-- > 0 && isTooLong();) {
        Engine::Object& cell = *page.Children()[i];
        if (&cell == &_picked->Object()) continue;
        cell.SetActive(false);
        _away.emplace_back(&cell);
    }
}

void BattleActionPanelController::Update() {
    bool isOther = false;
    for (const auto& group : _groups) isOther |= group->Fold();
    if (isOther) CutPages();
    GameEntity* const picked = Selection::Picked();
    if (_seen == picked) return;
    _seen = picked;
    const auto* const room = dynamic_cast<const RoomBattleEntity*>(picked);
    _picked = room ? GetRoomSelectionCell(room->RoomId) : nullptr;
    ShowPicked();
    // Aboard, too, but whoever only aims it is not called away.
    auto* const mark = _picked && !_picked->aim->IsOn() ? _picked->Object().Get<GuideRequireObject>() : nullptr;
    if (mark) mark->PlayerActionIn();
}

}  // namespace Orvane2
