#include "Orvane2/Ships/Rooms/RoomBattleEntity.h"

#include <algorithm>

#include "Engine/World.h"
#include "Orvane2/Effects/RoomDamageFlashEffectController.h"
#include "Orvane2/Helpers/GuideRequireObject.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Services/Sounds.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Ships/BattleModules.h"
#include "Orvane2/Ships/IBattleAim.h"
#include "Orvane2/Ships/Rooms/Doors.h"
#include "Orvane2/Ships/Rooms/ExteriorWeaponEntity.h"
#include "Orvane2/Ships/Rooms/OxygenOverlayController.h"
#include "Orvane2/Ships/Rooms/Room3dOverlay.h"
#include "Orvane2/Ships/Rooms/RoomStateManager.h"
#include "Orvane2/Ships/Selection.h"
#include "Orvane2/Ships/ShipBattleEntity.h"
#include "Orvane2/Ships/ShipDoors.h"
#include "SharedModel/Constant.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Story/TaskGuideBlock.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using SharedModel::RoomState;

DESCRIBE_COMPONENT(RoomBattleEntity, RoomEntity)
    MEMBERS(doorOverlayController, oxygenOverlayController, battleLabelSpawnPoint, fire, emp,
            roomDamageFlashEffectController, hpBar)
END

// What the guide may point at. A tap anywhere is enough where it only shows the room.
static void Mark(RoomBattleEntity& room, bool isEnemy) {
    using enum TutorialGuideActionType;
    using namespace SharedModel::Constant;
    const GuideRequireObjectConfig followed{.OnUI = false, .CameraMoveToFocus = true, .IndicatorFollowObject = true};
    const auto mark = [&](TutorialGuideActionType step, TargetPosition position) -> GuideRequireObject& {
        return AddGuideRequireObject(room.Object(), step, position, followed);
    };
    const int kind = SharedModel::OrBlank(room.RoomDesign()).RootRoomDesignId;
    if (isEnemy) {
        if (kind == REACTOR_ROOT_DESIGN_ID)
            mark(ChooseTargetForMiningLaser, TargetPosition::Right).InputGuideObject = InputGuideObject::ShipEmptySpace;
    } else if (kind == REACTOR_ROOT_DESIGN_ID) {
        mark(HighlightPVPReactor, TargetPosition::Left).GenericActionIn = true;
        mark(PVPSelectCharacterDestination, TargetPosition::Left);
    } else if (kind == MINING_LASER_ROOT_DESIGN_ID || kind == OXYGEN_ROOT_DESIGN_ID || kind == ENGINE_ROOT_DESIGN_ID) {
        mark(HighlightPVPRooms, TargetPosition::Top).GenericActionIn = true;
    }
}

void RoomBattleEntity::InitializeRoom(std::shared_ptr<SharedModel::Room> room, ShipBaseEntity& ship) {
    RoomEntity::InitializeRoom(std::move(room), ship);
    ArrangeModules();
    room3dOverlay->AddUi(SharedModel::OrBlank(RoomDesign()), Room3dOverlayFlag::RoomHpBar);
    fire->Area = {Width() * 0.8f, 1, 0};  // on its floor
    emp->Area = {Width() * 0.8f, Height() * 0.8f, 0};
    constexpr float OverSigns = 7;  // of the doors, which leave no room between them
    if (SharedModel::OrBlank(RoomDesign()).IsSingleGrid())
        oxygenOverlayController->oxygenPercentage->Object().SetPosition({0, OverSigns, 0});
    Mark(*this, ship.IsEnemy());
}

std::string RoomBattleEntity::GetModuleTemplate(SharedModel::ModuleType type) const {
    return GetBattleModuleTemplateByType(type);
}

// A boiler that is only being built has no hit points, and is no wreck. What a leak has put out of action stays one,
// however well it is mended.
static RoomState StateOf(const SharedModel::Room& room) {
    if (!room.IsInPlay) return RoomState::Idle;
    const bool isLost = room.DisableCount > 0 && room.PowerGenerated == 0;
    return isLost ? RoomState::Destroyed : room.PVPRealTimeState();
}

// Nobody works on a building site, but a boiler heats on while it is upgraded. Before the battle all others are lit as
// at home.
static bool HasPower(const SharedModel::Room& room) {
    using enum SharedModel::RoomStatus;
    const SharedModel::RoomStatus status = room.RoomLayout ? room.RoomLayout->RoomLayoutStatus : Normal;
    const bool heats = status == Upgrading && room.Design().MaxPowerGenerated > 0;
    if (status != Normal && !heats) return false;
    return !room.GamePlayer || room.Design().MaxSystemPower < 1 || room.AssignedPower > 0;
}

void RoomBattleEntity::Update() {
    const double now = Engine::World::Current().Time();
    const int frame =
        shipEntity->IsEnemy() ? Room3dOverlayFlag::AimTargetIndicator : Room3dOverlayFlag::SelectionGreenHighlight;
    if (const bool isFramed = now < _framedUntil; std::exchange(_isFramed, isFramed) != isFramed)
        room3dOverlay->EnableUi(SharedModel::OrBlank(RoomDesign()), frame, isFramed);
    const bool isFiring = now < _firesUntil && Room->BattleSystemPower > 0;
    const RoomState state = isFiring ? RoomState::Fire : StateOf(*Room);
    if (stateManager->CurrentState() != state) {
        if (state == RoomState::Destroyed && !_hasMissedSome) Others().Sounds->Play(AudioType::RoomDestroy);
        TellGuide(state);
    }
    _hasMissedSome = false;
    stateManager->UpdateState(state, HasPower(*Room), std::exchange(_hasFired, false));
    fire->Object().SetActive(Room->Fire > 0);
    emp->Object().SetActive(Room->EMP > 0);
    if (const double hp = Room->BattleSystemPower; std::exchange(_shownHp, hp) != hp) ShowHp(hp);
    // Before the battle nobody has reckoned how much air there is.
    const int oxygen = Room->GamePlayer ? static_cast<int>(Room->OxygenPercentage()) : 100;
    if (std::exchange(_shownOxygen, oxygen) != oxygen) oxygenOverlayController->UpdateRoomOxygenPercentage(oxygen);
    if (_showsAccess) ShowDoors();
}

void RoomBattleEntity::TellGuide(RoomState state) const {
    const bool isReactor = Room->Design().RootRoomDesignId == SharedModel::Constant::REACTOR_ROOT_DESIGN_ID;
    if (!isReactor || !Others().Guide->RunningGuide()) return;
    using enum SharedModel::WaitAction;
    if (shipEntity->IsEnemy() && state == RoomState::Destroyed)
        Others().Guide->AddWaitAction(EnemyRoomDestroyed, false);
    if (!shipEntity->IsEnemy() && state == RoomState::Damaged)
        Others().Guide->AddWaitAction(PlayerReactorDamaged, false);
}

void RoomBattleEntity::ShowHp(double hp) {
    room3dOverlay->UpdateHpBar(hp, SharedModel::OrBlank(RoomDesign()).MaxHp());
    const double most = Room->OriginalRoomHp * 100.0;  // a bunker has what was filled in
    hpBar->Object().Parent()->SetActive(Room->IsInPlay && hp > 0 && hp < most);
    hpBar->SetFillAmount(static_cast<float>(hp / std::max(most, 1.0)));
}

void RoomBattleEntity::ShowFiring(double seconds) {
    _firesUntil = Engine::World::Current().Time() + seconds;
    _hasFired = seconds > 0;
}

// ---- Picked and aimed at ----

bool RoomBattleEntity::HasCell() const { return Room->Design().MaxSystemPower > 0; }

void RoomBattleEntity::ShowFrame(double seconds) { _framedUntil = Engine::World::Current().Time() + seconds; }

// Whatever is picked in a closed ship has no frame there, also once that opens.
void RoomBattleEntity::SetSelected(bool selected) {
    RoomEntity::SetSelected(selected);
    ShowFrame(selected && shipEntity->SideAlpha() < 1 ? INFINITY : 0);
}

bool RoomBattleEntity::CanBePicked() const { return !shipEntity->IsEnemy() && !IsDestroyed() && !ConstructingState(); }

// While something else is picked, a room can only be its target. A drag lets go as a second tap does.
void RoomBattleEntity::OnPointer(Engine::PointerAction action, Engine::PointerEvent& event) {
    using enum Engine::PointerAction;
    const GameEntity* const picked = Selection::Picked();
    if (picked && picked != this) {
        auto* const aim = GameScreen::Part<IBattleAim>();
        if (action == Click && aim) aim->AimPickedAt(*this);
        return;
    }
    Carriable::OnPointer(picked && action == BeginDrag ? Click : action, event);
    if (picked && !Selection::Picked()) TenvoEngine::Theme::PlaySound("error");
}

// ---- What befalls it ----

void RoomBattleEntity::RoomDamageFlash(double totalDamage) {
    constexpr double StrongHit = 150;
    roomDamageFlashEffectController->StartDamageFlashEffect();
    // An open ship stands still under the player's finger.
    constexpr float HalfClosed = 0.5f;
    const auto strength = static_cast<float>(std::clamp(totalDamage / StrongHit, 0.0, 1.0));
    auto* const ship = dynamic_cast<ShipBattleEntity*>(shipEntity.TryGet());
    if (ship && ship->SideAlpha() > HalfClosed) ship->PlayShipShakeVfx(strength * 1.4f + 0.1f);
}

void RoomBattleEntity::ShowRoomAccessUI(bool enable) {
    _showsAccess = enable;
    doorOverlayController->Object().SetActive(enable);
    oxygenOverlayController->EnablePercentageText(enable);
    EnableFadeOverlaySprite(enable);
}

void RoomBattleEntity::FlipRoomOverlayUi(bool enable) {
    RoomEntity::FlipRoomOverlayUi(enable);
    oxygenOverlayController->oxygenPercentage->Object().SetScale({enable ? -1 : 1, 1, 1});
}

// A lift has no doors of its own; those to it belong to the rooms beside it. Between two rooms it is the right one's.
void RoomBattleEntity::ShowDoors() {
    if (Room->RoomType() == SharedModel::RoomType::Lift) return;
    for (const int side : {0, 1}) {
        const ShipDoors::Leaf* const leaf = shipEntity->doors->Beside(*this, side == 1);
        const auto door = leaf ? leaf->Door.lock() : nullptr;
        const bool isMine =
            side == 0 || (leaf && leaf->Right && leaf->Right->Room->RoomType() == SharedModel::RoomType::Lift);
        if (!door || !isMine) continue;
        doorOverlayController->SetSideDoor(side);
        doorOverlayController->UpdateDoorStatus(side, door->CurrentSettingDoorState, door->IsDestroyed());
    }
}

Engine::Vector3 RoomBattleEntity::LaunchPoint() const {
    return exterior ? exterior->LaunchPoint() : Object().WorldPosition();
}

}  // namespace Orvane2
