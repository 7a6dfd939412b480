#include "Orvane2/Ships/ConstructionDrones.h"

#include <algorithm>
#include <glm/ext/quaternion_trigonometric.hpp>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "Core/Random.h"
#include "Engine/Audio/AudioSource.h"
#include "Engine/Template.h"
#include "Orvane2/Services/Sounds.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/ShipBaseEntity.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"

namespace Orvane2 {

using Engine::Vector3;

DESCRIBE_COMPONENT(ConstructionDroneEntity, Engine::Component)
    MEMBERS(minMoveTime, maxMoveTime, minAnimTimeOffset, maxAnimTimeOffset, minAnimationTime, maxAnimationTime)
    MEMBERS(idleFlySpeed, idleWaitMinTime, idleWaitMaxTime, idleWaitAnimHeight, idleWaitAnimDuration)
    MEMBERS(body, sparksParticle, droneTrailRenderer)
END

DESCRIBE_COMPONENT(DroneEntityController, Engine::Component)
    MEMBERS(sidePaddingPercent, heightSpread)
END

static float Between(float from, float to) {
    return from + (to - from) * static_cast<float>(Core::Random::Any().NextDouble());
}

// ---- ConstructionDroneEntity ----

void ConstructionDroneEntity::OnStart() { PlaySound(AudioType::ConstructionBotIdle, true); }

void ConstructionDroneEntity::PlaySound(AudioType kind, bool isLooped) {
    Others().Sounds->Play(kind, isLooped, &Object().GetOrAdd<Engine::AudioSource>());
}

void ConstructionDroneEntity::EnableSparksParticle(bool enable) {
    sparksParticle->SetActive(enable);
    if (enable) PlaySound(AudioType::ConstructionBotWeld);
}

// It looks where it flies, and leans forward.
Engine::Tween ConstructionDroneEntity::FlyTo(Vector3 place, double duration) {
    constexpr float Lean = 0.16f;  // radians
    const float way = place.x - Object().Placement().Position.x;
    if (std::abs(way) > 1) {
        const float side = way < 0 ? 1.0f : -1.0f;  // its spout points to the left
        body->SetScale({side, 1, 1});
        Engine::Tween::Rotation(*body, glm::angleAxis(side * Lean, Vector3(0, 0, 1)), 0.2).OnComplete([this, duration] {
            Engine::Tween::Rotation(*body, {1, 0, 0, 0}, 0.3).Delay(std::max(0.0, duration - 0.4));
        });
    }
    _flight.Stop();
    return _flight = Engine::Tween::Position(Object(), place, duration).Ease(Engine::Easing::InOut);
}

void ConstructionDroneEntity::BeginRest(Vector3 home, float from, float to) {
    _home = home, _from = from, _to = to;
    if (!_doing.IsRunning()) _doing = _isAssigned ? Work() : Rest();
}

Engine::Routine ConstructionDroneEntity::Rest() {
    EnableSparksParticle(false);
    EnableDroneTrail(true);
    while (true) {
        const Vector3 place(Between(_from, _to), _home.y, _home.z);
        const float way = glm::distance(place, Object().Placement().Position);
        PlaySound(AudioType::ConstructionBotEmote);
        co_await FlyTo(place, way / idleFlySpeed);
        // Hovers up and down.
        const int beats =
            std::max(1, static_cast<int>(Between(idleWaitMinTime, idleWaitMaxTime) / idleWaitAnimDuration));
        for (int beat = 0; beat < beats; ++beat)
            co_await FlyTo(place + Vector3(0, beat % 2 ? 0 : idleWaitAnimHeight, 0), idleWaitAnimDuration);
    }
}

void ConstructionDroneEntity::SetRoomEntity(RoomEntity& room) {
    _room = &room;
    _isAssigned = true;
    EnableDroneTrail(false);
    _doing.Stop();
    _doing = Work();
}

// The drone stays a child of the ship: a room that goes while it is built takes nobody along.
Engine::Routine ConstructionDroneEntity::Work() {
    constexpr float Margin = 6;  // keeps it within the walls
    const Engine::Object& ship = *Object().Parent();
    while (_room) {
        const Vector3 middle = ship.ToLocal(_room->Object().WorldPosition());
        const float width = std::max(0.0f, _room->Width() / 2 - Margin),
                    height = std::max(0.0f, _room->Height() / 2 - Margin);
        const float moveTime = Between(minMoveTime, maxMoveTime);
        const float flight =
            std::clamp(moveTime - Between(minAnimTimeOffset, maxAnimTimeOffset), minAnimationTime, maxAnimationTime);
        EnableSparksParticle(false);
        PlaySound(AudioType::ConstructionBotMove);
        co_await FlyTo({middle.x + Between(-width, width), middle.y + Between(-height, height), _home.z}, flight);
        EnableSparksParticle(true);
        co_await Engine::Wait(moveTime - flight);
    }
}

void ConstructionDroneEntity::FinishWork() {
    _room = nullptr;
    _isAssigned = false;
    _doing.Stop();
    _doing = FlyHome();
}

Engine::Routine ConstructionDroneEntity::FlyHome() {
    EnableSparksParticle(false);
    co_await FlyTo(_home, 1);
    co_await Rest();
}

// ---- DroneEntityController ----

void DroneEntityController::Initialise(ShipBaseEntity& ship) {
    _ship = &ship;
    OnEnable();
}

void DroneEntityController::OnEnable() {
    if (!_ship) return;
    UpdateDrones();
    Watch();
}

float DroneEntityController::ShipWidth() const { return _ship->Width() * (1 - sidePaddingPercent * 2); }

Vector3 DroneEntityController::GetDroneContainerPosition(int index) const {
    const int count = SharedModel::ResearchDesign::GetCurrentDroneCount();
    const float width = ShipWidth(), part = static_cast<float>(index) / static_cast<float>(std::max(count - 1, 1));
    return {part * width - width / 2,
            _ship->Height() / 1.7f + heightSpread * std::cos(static_cast<float>(index * count)), 0};
}

void DroneEntityController::UpdateDrones() {
    const int count = SharedModel::ResearchDesign::GetCurrentDroneCount();
    while (static_cast<int>(_drones.size()) < count) {
        _drones.push_back(&Engine::TemplateLink("Ships/Drone")->Instantiate<ConstructionDroneEntity>(&Object()));
        _drones.back()->Object().SetPosition(GetDroneContainerPosition(static_cast<int>(_drones.size()) - 1));
    }
    const float half = ShipWidth() / 2, radius = ShipWidth() / static_cast<float>(count);
    for (size_t i = 0; i < _drones.size(); ++i) {
        const Vector3 home = GetDroneContainerPosition(static_cast<int>(i));
        _drones[i]->BeginRest(home, std::max(home.x - radius, -half), std::min(home.x + radius, half));
    }
    SendDrones();
}

std::vector<ConstructionDroneEntity*> DroneEntityController::Drones() const {
    std::vector<ConstructionDroneEntity*> drones;
    for (const auto& drone : _drones) drones.push_back(&*drone);
    return drones;
}

void DroneEntityController::SendDrones() {
    const std::vector<ConstructionDroneEntity*> drones = Drones();
    for (ConstructionDroneEntity* const drone : drones)
        if (drone->RoomAssigned() && !(drone->Room() && drone->Room()->ConstructingState())) drone->FinishWork();
    for (RoomEntity* const room : _ship->RoomEntities()) {
        if (!room->ConstructingState() ||
            std::ranges::find(drones, room, &ConstructionDroneEntity::Room) != drones.end())
            continue;
        const auto free = std::ranges::find(drones, false, &ConstructionDroneEntity::RoomAssigned);
        if (free == drones.end()) return;
        (*free)->SetRoomEntity(*room);
    }
}

Engine::Routine DroneEntityController::Watch() {
    while (true) {
        co_await Engine::Wait(1);
        const bool isComplete = static_cast<int>(_drones.size()) == SharedModel::ResearchDesign::GetCurrentDroneCount();
        if (isComplete) SendDrones();
        else UpdateDrones();
    }
}

// ---- Named, but read by nobody ----

void DroneEntityController::EnableDroneTrails(bool enable) {
    for (ConstructionDroneEntity* const drone : Drones())
        if (!drone->RoomAssigned()) drone->EnableDroneTrail(enable);
}

}  // namespace Orvane2
