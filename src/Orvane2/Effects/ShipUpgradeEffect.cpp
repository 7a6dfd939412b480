#include "Orvane2/Effects/ShipUpgradeEffect.h"

#include "Engine/Effects/EffectPool.h"
#include "Engine/Schedule.h"
#include "Engine/Stage/LayeredPicture.h"
#include "Engine/Tween.h"
#include "Orvane2/Effects/GridMeshGenerator.h"
#include "Orvane2/Helpers/ParticleHelper.h"
#include "Orvane2/Ships/ShipBaseEntity.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Effects/ShaderController.h"

namespace Orvane2 {

using Engine::Tween, Engine::Vector4;
using TenvoEngine::ShaderController;

DESCRIBE_COMPONENT(ShipUpgradeEffect, Engine::Component)
    MEMBERS(trailEffect, energyEffect, exploreEffect, cells)
END

static void LetEdgeGlow(Engine::LayeredPicture& hull) {
    constexpr double Comes = 0.2, Goes = 1.8;
    constexpr float Full = 0.25f;
    hull.SetValue(ShaderController::InnerOutlineColorColor, {1, 0.72f, 0.36f, 1});
    hull.SetValue(ShaderController::InnerOutlineWidthFloat, Vector4(1.6f));
    const auto glow = [&hull](float strength) {
        hull.SetValue(ShaderController::InnerOutlineFadeRange, Vector4(strength));
    };
    Tween::Value(0, Full, Comes, glow, &hull.Object());
    Tween::Value(Full, 0, Goes, glow, &hull.Object()).Delay(Comes).OnComplete([&hull] {
        for (const auto property : {ShaderController::InnerOutlineColorColor, ShaderController::InnerOutlineWidthFloat,
                                    ShaderController::InnerOutlineFadeRange})
            hull.ClearValue(property);
    });
}

void ShipUpgradeEffect::PlayOn(ShipBaseEntity& ship) {
    constexpr double WholeTime = 4;
    constexpr float Half = ShipGridCell::GridHalfWidth;
    Engine::Object& effect = Engine::EffectPool::Take("Effects/ShipUpgrade", ship.Object(), {Half, -Half, 0});
    effect.Get<ShipUpgradeEffect>()->PlayEffectForShipEntity(ship);
    Engine::EffectPool::ReleaseLater(effect, WholeTime);
}

void ShipUpgradeEffect::PlayEffectForShipEntity(ShipBaseEntity& ship) {
    constexpr double Later = 1;
    cells->SetMesh(GridMeshGenerator::GenerateGridMesh(SharedModel::OrBlank(ship.ShipModel()->ShipDesign())));
    for (const auto& part : {exploreEffect, energyEffect}) ParticleHelper::SetParticleShapeMesh(*part, cells);
    for (const auto& part : {energyEffect, trailEffect}) part->SetActive(false);
    exploreEffect->SetActive(false), exploreEffect->SetActive(true);
    const Engine::Handle<Engine::LayeredPicture> hull = ship.model;
    Engine::Schedule::CallLater(Later,
                                [this, hull] {
                                    for (const auto& part : {energyEffect, trailEffect}) part->SetActive(true);
                                    if (hull) LetEdgeGlow(*hull);
                                },
                                {.Owner = &Object()});
}

}  // namespace Orvane2
