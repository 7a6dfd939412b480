#pragma once
#include "Engine/Object.h"
#include "Engine/Routine.h"
#include "Engine/Tween.h"
#include "Orvane2/Assets/SoundConfigs.h"

namespace Orvane2 {

class RoomEntity;
class ShipBaseEntity;

// A kettle that learnt to weld. At rest it drifts about its place above the ship; in a room that is being built it
// darts to and fro and welds.
class ConstructionDroneEntity : public Engine::Component {
public:
    float minMoveTime = 1, maxMoveTime = 1.5f;                 // between two moves inside a room
    float minAnimTimeOffset = 0.5f, maxAnimTimeOffset = 0.9f;  // the part of it that goes into welding
    float minAnimationTime = 0.2f, maxAnimationTime = 2;       // of one flight there
    float idleFlySpeed = 14;                                   // units in a second
    float idleWaitMinTime = 2, idleWaitMaxTime = 6;
    float idleWaitAnimHeight = 3, idleWaitAnimDuration = 1.1f;
    Engine::Handle<Engine::Object> body, sparksParticle, droneTrailRenderer;

    void BeginRest(Engine::Vector3 home, float from, float to);  // which it strays between
    void SetRoomEntity(RoomEntity& room);                        // goes to work there
    RoomEntity* Room() const { return _room.TryGet(); }
    bool RoomAssigned() const { return _isAssigned; }
    void FinishWork();  // flies home
    void EnableDroneTrail(bool enable) { droneTrailRenderer->SetActive(enable); }

    void OnStart() override;
    COMPONENT

private:
    Engine::Routine Rest();
    Engine::Routine Work();
    Engine::Routine FlyHome();
    Engine::Tween FlyTo(Engine::Vector3 place, double duration);
    void EnableSparksParticle(bool enable);
    void PlaySound(AudioType kind, bool isLooped = false);  // from the drone, and ends with it

    Engine::Handle<RoomEntity> _room;
    bool _isAssigned = false;
    Engine::Vector3 _home{0};  // its place above the ship
    float _from = 0, _to = 0;
    Engine::Routine _doing;
    Engine::Tween _flight;
};

// The drones of the player's ship, one for each that research has brought. They see for themselves where something is
// being built: the first free one goes there, and returns when it is done.
class DroneEntityController : public Engine::Component {
public:
    float sidePaddingPercent = 0.12f;  // of the ship's width, free at each side
    float heightSpread = 15;

    void Initialise(ShipBaseEntity& ship);
    void UpdateDrones();  // after one was added
    void SendDrones();    // once a second by itself
    std::vector<ConstructionDroneEntity*> Drones() const;
    Engine::Vector3 GetDroneContainerPosition(int index) const;
    void OnEnable() override;
    COMPONENT

    // ---- Named, but read by nobody ----
    void EnableDroneTrails(bool enable);

private:
    Engine::Routine Watch();
    float ShipWidth() const;

    Engine::Handle<ShipBaseEntity> _ship;
    std::vector<Engine::Handle<ConstructionDroneEntity>> _drones;
};

}  // namespace Orvane2
