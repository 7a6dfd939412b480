/*
 * Plays a pooled effect on a ship: PlayOn takes it, has PlayEffectForShipEntity fit it to the
 * ship's cells and hull, and books its release. Since one object may serve several ships in turn,
 * each play sets mesh, target and active parts anew.
 */
#include "Orvane2/Effects/ShipUpgradeEffect.h"

#include "Engine/Effects/EffectPool.h"
#include "Engine/Schedule.h"
#include "Engine/Stage/LayeredPicture.h"
#include "Orvane2/Effects/GridMeshGenerator.h"
#include "Orvane2/Helpers/ParticleHelper.h"
#include "Orvane2/Ships/ShipBaseEntity.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(ShipUpgradeEffect, Engine::Component)
    MEMBERS(trailEffect, energyEffect, exploreEffect, cells, edge)
END

constexpr const char* Path = "Effects/ShipUpgrade";

void ShipUpgradeEffect::Prepare() { Engine::EffectPool::Fill(Path, 1); }

void ShipUpgradeEffect::PlayOn(ShipBaseEntity& ship) {
    constexpr float Half = ShipGridCell::GridHalfWidth;
    Engine::Object& effect = Engine::EffectPool::Take(Path, ship.Object(), {Half, -Half, 0});
    effect.Get<ShipUpgradeEffect>()->PlayEffectForShipEntity(ship);
    Engine::EffectPool::ReleaseLater(effect, WholeTime);
}

void ShipUpgradeEffect::PlayEffectForShipEntity(ShipBaseEntity& ship) {
    constexpr double Later = 1;
    cells->SetMesh(GridMeshGenerator::GenerateGridMesh(SharedModel::OrBlank(ship.ShipModel()->ShipDesign())));
    // The particles need their new shape before they are switched on below.
    for (const auto& part : {exploreEffect, energyEffect}) ParticleHelper::SetParticleShapeMesh(*part, cells);
    // All go off first, so that a part still active from an earlier use starts over.
    for (const auto& part : {exploreEffect, energyEffect, trailEffect}) part->SetActive(false);
    exploreEffect->SetActive(true);
    // This also takes the values off the ship that edge was on before.
    edge->InitTargetWithType(ship.model->Object(), ShaderAnimationTargetType::Model);
    // Of the 4 s until the release, 3 are left for these.
    Engine::Schedule::CallLater(Later,
                                [this] {
                                    for (const auto& part : {energyEffect, trailEffect}) part->SetActive(true);
                                    edge->Run();
                                },
                                {.Owner = &Object()});
}

}  // namespace Orvane2
