#pragma once
#include "Engine/Stage/Sprites.h"
#include "Orvane2/Battle/ShotPath.h"
#include "Orvane2/Ships/GameEntity.h"

namespace SharedModel {
struct Craft;
}

namespace Orvane2 {

// A craft of a battle: it flies to its target as the battle moves it, and then circles there on its own.
class CraftEntity : public GameEntity {
public:
    Engine::Handle<Engine::SpriteRenderer> model;
    float craftMoveSpeed = 5, rotationSpeed = 7, targetRoomOrbitRadius = 100, orbitSpeedScaler = 0.5f;

    // Both places are in the layer in which it flies.
    void Initialise(const SharedModel::Craft& craft, Engine::Vector3 takeOffPosition, Engine::Vector3 target);
    void UpdateBattleEntityPosition(const SharedModel::Craft& craft);
    COMPONENT

private:
    Engine::Vector3 PlaceOnOrbit() const;
    void Orbit(float seconds);
    void LookAlong(Engine::Vector3 way, float part);

    ShotPath _path;
    float _orbitAngle = 0;
};

}  // namespace Orvane2
