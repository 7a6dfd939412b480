#include "Orvane2/Battle/RoomCells.h"

#include <fmt/format.h>

#include <algorithm>

#include "Engine/Schedule.h"
#include "Engine/World.h"
#include "Orvane2/Battle/CrewTab.h"
#include "Orvane2/Helpers/GuideRequireObject.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Session/FeatureManager.h"
#include "Orvane2/Ships/Rooms/RoomBattleEntity.h"
#include "Orvane2/Ships/Rooms/RoomUI.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/Story/TaskGuideBlock.h"
#include "TenvoEngine/Data/SaveManager.h"
#include "TenvoEngine/Extensions/EngineExtensions.h"
#include "TenvoEngine/Lists/InSight.h"
#include "TenvoEngine/Theme.h"
#include "TenvoEngine/Widgets/Hint.h"

namespace Orvane2 {

using Engine::Vector2, Engine::Vector3;
using SharedModel::Room, SharedModel::RoomDesign;
namespace Stored = TenvoEngine::SaveDataConfig;

DESCRIBE_COMPONENT(RoomCell, Engine::Component)
    MEMBERS(openSize, foldedSize, lowSize, pickedSize, window, picture, frame, reload, reloadTrack, hit, runsItself,
            upgrading, noAir, power, title, ammo, aim, isSmall, keys, quietFrame, readyFrame, brokenFrame, pickedFrame)
    ACTION(CellClicked)
END

DESCRIBE_COMPONENT(RoomCellColumns, Engine::LayoutGroup)
    MEMBERS(Height, Spacing)
END

DESCRIBE_COMPONENT(RoomCellGroup, Engine::Component)
    MEMBERS(type, cellTemplate, content, containerName, containerCount)
    ACTION(TogglePanelCollapse)
END

DESCRIBE_COMPONENT(BattleActionPanelController, Engine::Component)
    MEMBERS(strip)
END

static BattleSceneController& Scene() { return *BattleSceneController::Instance(); }
static bool HasBegun() { return Scene().GameState().FrameNumber > 1; }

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
    reloadTrack->SetActive(design.ReloadTime >= 1);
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

bool RoomCell::CanBeAimed() const {
    return _room->CategoryType() == SharedModel::CategoryType::Weapon &&
           _room->RoomType() != SharedModel::RoomType::Teleport && IsUsable();
}

void RoomCell::CellClicked() {
    if (!IsAtWork()) return TellWhyNot();
    if (IsPicked() && Others().Guide->GuideShowing()) return;  // a step of the guide is not left that way
    if (auto* const mark = Object().Get<GuideRequireObject>()) mark->PlayerActionIn();
    Selection::Pick(IsPicked() ? nullptr : _entity.TryGet());
}

void RoomCell::TellWhyNot() const {
    if (!Scene().TakesOrders()) return;
    TenvoEngine::Theme::PlaySound("error");
    const char* const reason = IsUpgrading()             ? "It is being upgraded."
                               : _room->DisableCount > 0 ? "It has a leak, and is lost for this battle."
                                                         : "It is broken until somebody repairs it.";
    TenvoEngine::Hint::Show(window->Object(), SharedModel::Translate(reason));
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
                          _room->GamePlayer->IsRoomPowerAIActive && !_isFolded && !IsPicked() && !IsUpgrading());
}

// In steps that can be seen, since each of them draws the whole display.
static constexpr int ReloadSteps = 64;

void RoomCell::ShowReload() {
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
    const bool needsSome = isSingle || design.CanEquipItems(), shows = needsSome && (!_isFolded || IsPicked());
    const int count = _room->InBattleAmmoCount();
    const auto loaded =
        std::ranges::find(_loaded, isSingle ? 0 : _room->InBattleAmmo.value_or(0), &SharedModel::ParseEntity::designId);
    _isEmpty = needsSome && count < 1;
    const int capacity = isSingle ? design.GetSingleAmmoCapacity() : loaded == _loaded.end() ? 0 : loaded->count;
    ammo->Object().SetActive(shows && HasBegun());  // before that nobody has counted it
    ammo->SetText(!isSingle && !_room->InBattleAmmo        ? ""
                  : capacity > 0 && !isSmall && IsPicked() ? fmt::format("{}/{}", count, capacity)
                                                           : std::to_string(count));
    ammo->SetColor(count > 0 ? pickedFrame : brokenFrame);
}

void RoomCell::ShowLook() {
    constexpr float Lit = 1, Dark = 0.15f;
    const bool isPicked = IsPicked();
    const bool isBroken = HasBegun() && (_room->BattleSystemPower < 100 || _room->DisableCount > 0);
    const bool isLow = _isFolded && _isLow && !isPicked;
    const Vector2 size = isPicked ? pickedSize : isLow ? lowSize : _isFolded ? foldedSize : openSize;
    if (window->PreferredWidth != size.x || window->PreferredHeight != size.y)
        TenvoEngine::Size(*window, size.x, size.y);
    const bool isReady = _shownReload == ReloadSteps && _room->AssignedPower > 0 && !_isEmpty;
    const bool isShortOfAir = IsShortOfAir(), isLit = isReady && !isShortOfAir && !_isFolded;
    noAir->SetActive(isShortOfAir);
    frame->SetLine(2, isPicked ? pickedFrame : isBroken ? brokenFrame : isLit ? readyFrame : quietFrame);
    picture->SetLight(_room->AssignedPower > 0 ? Lit : Dark);
    keys->SetActive((isPicked || keepsKeys) && IsUsable());
    aim->Object().SetActive(CanBeAimed() && (isPicked || !(_isFolded || isSmall)));
    title->Object().SetActive(!_isFolded || isPicked);
    if (!isSmall) title->Object().Parent()->SetActive(!isLow);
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
    using Engine::PointerAction;
    if (action == PointerAction::BeginDrag) BeginDrag(event.Start, glm::abs(event.Place - event.Start));
    if (_scrolls) Object().GetInParents<Engine::ScrollView>()->OnPointer(action, event);
    else if (_drag && action == PointerAction::Drag) DragPower(event.Place.y);
    if (action == PointerAction::EndDrag) EndDrag();
}

void RoomCell::BeginDrag(Vector2 start, Vector2 way) {
    _scrolls = way.y <= way.x || !IsUsable();
    if (_scrolls) return;
    _drag.emplace(start.y);
    GrowTo(2, *power);
}

void RoomCell::EndDrag() {
    if (_drag && power) GrowTo(1, *power);
    _drag.reset();
    _scrolls = false;
}

void RoomCell::DragPower(float height) {
    constexpr float PowerControlDragThreshold = 5;  // pixels
    constexpr double StepTime = 0.02;
    const double now = Engine::World::Current().RealTime();
    const float moved = height - _drag->Height;
    if (now < _drag->NextStep || std::abs(moved) <= PowerControlDragThreshold) return;
    _drag->NextStep = now + StepTime;
    _drag->Height = height;
    auto& controls = *Object().GetInParents<PowerControls>();
    const int by = moved > 0 ? 1 : -1;
    if (controls.CanStep(*_room, by)) return controls.Step(*_room, by);
    if (controls.FreePower() < 1)
        TenvoEngine::NotificationController::Instance()->SendNotification(
            TenvoEngine::NotificationType::BattleOutOfPower);
}

// ---- RoomCellColumns ----

std::vector<RoomCellColumns::Column> RoomCellColumns::Columns() const {
    std::vector<Column> columns;
    for (Engine::Object* const cell : Items()) {
        if (columns.empty() ||
            SizeOf(columns.back(), Engine::Axis::Y) + Spacing + RoomOf(*cell, Engine::Axis::Y).Preferred > Height)
            columns.emplace_back();
        columns.back().push_back(cell);
    }
    return columns;
}

float RoomCellColumns::SizeOf(const Column& column, Engine::Axis axis) const {
    float size = axis == Engine::Axis::X ? 0 : Spacing * (static_cast<float>(column.size()) - 1);
    for (const Engine::Object* const cell : column) {
        const float own = RoomOf(*cell, axis).Preferred;
        size = axis == Engine::Axis::X ? std::max(size, own) : size + own;
    }
    return size;
}

Engine::Room RoomCellColumns::RoomFor(Engine::Axis axis) const {
    float size = 0;
    for (const Column& column : Columns()) {
        const float own = SizeOf(column, axis);
        size = axis == Engine::Axis::X ? size + (size > 0 ? Spacing : 0) + own : std::max(size, own);
    }
    return {size + PaddingAt(axis), size + PaddingAt(axis), 0};
}

// They stand on the lower edge.
void RoomCellColumns::Arrange(Engine::Axis axis) {
    float left = Padding.Left;
    for (const Column& column : Columns()) {
        const float size = SizeOf(column, axis);
        float at = axis == Engine::Axis::X ? left : Object().Rectangle().Height - Padding.Bottom - size;
        for (Engine::Object* const cell : column) {
            const float own = RoomOf(*cell, axis).Preferred;
            Place(*cell, axis, at, own);
            if (axis == Engine::Axis::Y) at += own + Spacing;
        }
        left += size + Spacing;
    }
}

// ---- RoomCellGroup ----

static CollapsiblePanelType GroupOf(const Room& room) {
    const bool isWeapon = room.CategoryType() == SharedModel::CategoryType::Weapon &&
                          room.RoomType() != SharedModel::RoomType::Hyperspace;
    return isWeapon ? CollapsiblePanelType::WEAPON : CollapsiblePanelType::OPERATION;
}

static const TenvoEngine::Stored<bool>& IsFolded(CollapsiblePanelType type) {
    return type == CollapsiblePanelType::WEAPON ? Stored::CollapsiblePanelWeaponCollapse
                                                : Stored::CollapsiblePanelOperationCollapse;
}

void RoomCellGroup::OnStart() {
    const SharedModel::Ship& ship = *Scene().CurrentUserPlayer().Ship();
    const SharedModel::RoomList powered = ship.RoomsWithSystemPower();
    for (const std::shared_ptr<Room>& room : *ship.Rooms) {
        if (std::ranges::find(powered, room.get()) == powered.end() || GroupOf(*room) != type) continue;
        auto& cell = cellTemplate->Instantiate<RoomCell>(&content->Object());
        cell.keepsKeys = !FeatureManager::Flags.EnableContextPVPUI;
        cell.Show(room);
    }
    const size_t count = content->Object().Children().size();
    Object().SetActive(count > 0);
    if (containerName) containerName->SetText(SharedModel::Translate(Core::EnumName(type)));
    if (containerCount) containerCount->SetText(std::to_string(count));
    Fold();
}

void RoomCellGroup::TogglePanelCollapse() {
    IsFolded(type) = !IsFolded(type);
    Fold();
}

// Without a head nobody could unfold it, and it stands as at first.
void RoomCellGroup::Fold() {
    const bool isFolded = containerName ? IsFolded(type) : type == CollapsiblePanelType::OPERATION;
    for (const auto& cell : content->Object().Children()) cell->Get<RoomCell>()->SetFolded(isFolded);
    Object().GetInParents<BattleActionPanelController>()->FitCells();
}

float RoomCellGroup::LengthInOneRow() const {
    float length = 0;
    for (const auto& cell : content->Object().Children())
        length += cell->Get<RoomCell>()->OwnWidth() + content->Spacing;
    return length;
}

void RoomCellGroup::SetLow(bool low) {
    for (const auto& cell : content->Object().Children()) cell->Get<RoomCell>()->SetLow(low);
}

// ---- BattleActionPanelController ----

RoomCell* BattleActionPanelController::GetRoomSelectionCell(int roomId) const {
    for (const auto& cell : Object().GetAllInChildren<RoomCell>())
        if (cell->RoomId() == roomId) return cell.TryGet();
    return nullptr;
}

void BattleActionPanelController::FitCells() {
    const auto groups = strip->GetAllInChildren<RoomCellGroup>(true);
    float length = 0;
    for (const auto& group : groups) length += group->LengthInOneRow();
    for (const auto& group : groups) group->SetLow(length > strip->Rectangle().Width);
}

void BattleActionPanelController::Update() {
    GameEntity* const picked = Selection::Picked();
    if (_seen == picked) return;
    _seen = picked;
    const auto* const room = dynamic_cast<const RoomBattleEntity*>(picked);
    _picked = room ? GetRoomSelectionCell(room->RoomId) : nullptr;
    if (_picked) TenvoEngine::BringIntoSightSoon(&_picked->Object());
}

}  // namespace Orvane2
