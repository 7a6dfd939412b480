#include "Orvane2/Ships/Rooms/RoomBattleEntity.h"

#include <algorithm>

#include "Engine/Schedule.h"
#include "Engine/World.h"
#include "Orvane2/Battle/Aiming.h"
#include "Orvane2/Session/Outside.h"
#include "Orvane2/Ships/BattleModules.h"
#include "Orvane2/Ships/Rooms/Doors.h"
#include "Orvane2/Ships/Rooms/ExteriorWeaponEntity.h"
#include "Orvane2/Ships/Rooms/OxygenOverlayController.h"
#include "Orvane2/Ships/Rooms/Room3dOverlay.h"
#include "Orvane2/Ships/Rooms/RoomStateManager.h"
#include "Orvane2/Ships/ShipBattleEntity.h"
#include "SharedModel/Models/Room/Room.h"

namespace Orvane2 {

using SharedModel::RoomState;

DESCRIBE_COMPONENT(RoomBattleEntity, RoomEntity)
    MEMBERS(doorOverlayController, oxygenOverlayController, battleLabelSpawnPoint, fire, emp, damageFlash)
END

void RoomBattleEntity::InitializeRoom(std::shared_ptr<SharedModel::Room> room, ShipBaseEntity& ship) {
    RoomEntity::InitializeRoom(std::move(room), ship);
    room3dOverlay->AddUi(SharedModel::OrBlank(RoomDesign()), Room3dOverlayFlag::RoomHpBar);
    for (const auto& burning : {fire, emp}) burning->Area = {Width() * 0.8f, 1, 0};
}

std::string RoomBattleEntity::GetModuleTemplate(SharedModel::ModuleType type) const {
    return GetBattleModuleTemplateByType(type);
}

static void Show(RoomState state, RoomStateManager& look) {
    if (look.CurrentState() == state) return;
    look.UpdateState(state);
    if (state == RoomState::Destroyed) Others().Sounds->Play(AudioType::RoomDestroy);
}

void RoomBattleEntity::Update() {
    const double now = Engine::World::Current().Time();
    const int frame =
        shipEntity->IsEnemy() ? Room3dOverlayFlag::AimTargetIndicator : Room3dOverlayFlag::SelectionGreenHighlight;
    if (const bool isFramed = now < _framedUntil; std::exchange(_isFramed, isFramed) != isFramed)
        room3dOverlay->EnableUi(SharedModel::OrBlank(RoomDesign()), frame, isFramed);
    const bool isFiring = now < _firesUntil && Room->BattleSystemPower > 0;
    Show(isFiring ? RoomState::Fire : Room->PVPRealTimeState(), *stateManager);
    fire->Object().SetActive(Room->Fire > 0);
    emp->Object().SetActive(Room->EMP > 0);
    if (const double hp = Room->BattleSystemPower; std::exchange(_shownHp, hp) != hp)
        room3dOverlay->UpdateHpBar(hp, SharedModel::OrBlank(RoomDesign()).MaxHp());
    if (!_showsAccess) return;
    if (const int oxygen = static_cast<int>(Room->OxygenPercentage()); std::exchange(_shownOxygen, oxygen) != oxygen)
        oxygenOverlayController->UpdateRoomOxygenPercentage(oxygen);
    ShowDoors();
}

void RoomBattleEntity::ShowFiring() {
    constexpr double FiringTime = 1;
    _firesUntil = Engine::World::Current().Time() + FiringTime;
}

// ---- Picked and aimed at ----

void RoomBattleEntity::ShowFrame(double seconds) { _framedUntil = Engine::World::Current().Time() + seconds; }

void RoomBattleEntity::SetSelected(bool selected) {
    RoomEntity::SetSelected(selected);
    ShowFrame(selected ? INFINITY : 0);
}

bool RoomBattleEntity::CanBePicked() const { return !shipEntity->IsEnemy() && !IsDestroyed(); }
bool RoomBattleEntity::CanBeCarried() const { return BattleAim::CanAim(*this); }
void RoomBattleEntity::Carry(Engine::Vector2 grip) { BattleAim::Drag(*this, grip); }

void RoomBattleEntity::OnPointer(Engine::PointerAction action, Engine::PointerEvent& event) {
    if (action == Engine::PointerAction::Click && BattleAim::AimPickedAt(*this)) return;
    Carriable::OnPointer(action, event);
}

// ---- What befalls it ----

void RoomBattleEntity::RoomDamageFlash(double totalDamage) {
    constexpr double FlashTime = 0.3, StrongHit = 150;
    damageFlash->SetActive(true);
    Engine::Schedule::CallLater(FlashTime, [flash = damageFlash] { flash->SetActive(false); },
                                {.Owner = &*damageFlash, .IsSinglePerOwner = true});
    const auto strength = static_cast<float>(std::clamp(totalDamage / StrongHit, 0.0, 1.0));
    if (auto* const ship = dynamic_cast<ShipBattleEntity*>(shipEntity.TryGet()))
        ship->PlayShipShakeVfx(strength * 1.4f + 0.1f);
}

void RoomBattleEntity::ShowRoomAccessUI(bool enable) {
    _showsAccess = enable;
    _shownOxygen = -1;
    doorOverlayController->Object().SetActive(enable);
    oxygenOverlayController->EnablePercentageText(enable);
    EnableFadeOverlaySprite(enable);
}

// A lift has no doors of its own; those to it belong to the rooms beside it.
void RoomBattleEntity::ShowDoors() {
    const SharedModel::Door* const doors[] = {Room->LeftDoor.get(), Room->RightDoor.get()};
    for (int side = 0; side < 2; ++side) {
        const SharedModel::Door* const door = doors[side];
        if (!door || Room->RoomType() == SharedModel::RoomType::Lift) continue;
        doorOverlayController->SetSideDoor(side);
        doorOverlayController->UpdateDoorStatus(side, door->CurrentSettingDoorState, door->IsDestroyed());
    }
}

Engine::Vector3 RoomBattleEntity::LaunchPoint() const {
    return exterior ? exterior->LaunchPoint() : Object().WorldPosition();
}

}  // namespace Orvane2
