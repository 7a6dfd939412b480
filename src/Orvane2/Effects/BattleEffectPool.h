#pragma once
#include "Engine/Object.h"

namespace SharedModel {
struct MissileDesign;
struct Ship;
}  // namespace SharedModel

// What each shot of a battle does where it hits: the model that its design names as ImpactEffectAssetId, or else the
// small explosion. They are made for a shot from the left, that hits a room of two cells.
namespace Orvane2::BattleEffectPool {

// Those of all that the ship can fire, before the first shot.
void EvaluatePoolingObjectsForShip(const SharedModel::Ship& ship);

enum class Ground { Room, Shield };
// At a place of the world, and the way is that of the shot. Nothing shows before the models are here.
void PlayMissileImpact(const SharedModel::MissileDesign* design, Engine::Object& parent, Engine::Vector3 place,
                       Engine::Vector3 way, Ground ground, float size = 1);

}  // namespace Orvane2::BattleEffectPool
