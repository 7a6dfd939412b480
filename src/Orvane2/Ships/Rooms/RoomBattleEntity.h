#pragma once
#include <cmath>

#include "Engine/Canvas/Graphic.h"
#include "Engine/Effects/Particles.h"
#include "Orvane2/Ships/Carriable.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"

namespace SharedModel {
enum class RoomState : int;
}

namespace Orvane2 {

class DoorOverlayController;
class OxygenOverlayController;
class RoomDamageFlashEffectController;

// A room of either ship in a battle. It shows its record as the battle changes it: what stands, burns, flickers or lies
// in the dark. The player picks those of their own ship, and aims at any.
class RoomBattleEntity : public RoomEntity, public Carriable {
public:
    // ---- Of the template ----
    Engine::Handle<DoorOverlayController> doorOverlayController;
    Engine::Handle<OxygenOverlayController> oxygenOverlayController;
    Engine::Handle<Engine::Object> battleLabelSpawnPoint;  // where numbers rise from it
    Engine::Handle<Engine::ParticleSystem> fire, emp;
    Engine::Handle<RoomDamageFlashEffectController> roomDamageFlashEffectController;
    Engine::Handle<Engine::Image> hpBar;  // while it is hurt: it can be read from far away

    void InitializeRoom(std::shared_ptr<SharedModel::Room> room, ShipBaseEntity& ship) override;
    bool HasCell() const;                       // on the display, since it takes orders
    void ShowFiring(double seconds = 1);        // whatever its state; 0 ends it
    void MissSome() { _hasMissedSome = true; }  // what befell it unseen is not heard afterwards
    void RoomDamageFlash(double totalDamage);
    // Its doors and its air, for a player who plans a way.
    void ShowRoomAccessUI(bool enable);
    // Where its shots begin and where those of others strike.
    Engine::Vector3 LaunchPoint() const;
    std::string GetModuleTemplate(SharedModel::ModuleType type) const override;
    void FlipRoomOverlayUi(bool enable) override;
    void ShowFrame(double seconds = INFINITY);  // while it is picked or aimed at; 0 takes it away

    void SetSelected(bool selected) override;
    void OnPointer(Engine::PointerAction action, Engine::PointerEvent& event) override;

    void Update() override;
    COMPONENT

private:
    void ShowDoors();
    GameEntity& Picked() override { return *this; }
    bool CanBePicked() const override;
    bool CanBeCarried() const override { return false; }
    void Carry(Engine::Vector2) override {}

    void ShowHp(double hp);
    void TellGuide(SharedModel::RoomState state) const;
    bool _showsAccess = false, _isFramed = false, _hasFired = false, _hasMissedSome = false;
    double _firesUntil = 0, _framedUntil = 0;
    int _shownOxygen = -1;
    double _shownHp = -1;
};

}  // namespace Orvane2
