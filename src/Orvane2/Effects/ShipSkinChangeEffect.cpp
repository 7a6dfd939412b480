/*
 * Lays a glowing copy of the given paint over a hull, with a front that moves out from the middle
 * and back, and stars thrown along it. PlayEffect builds the light and starts a tween for the way
 * out; its completion calls atPeak and starts the way back, whose end calls FinishEffect.
 * ShowFront works on _light, _stars and _hull, so these must be set before the tween runs.
 */
#include "Orvane2/Effects/ShipSkinChangeEffect.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "Core/Random.h"
#include "Engine/Effects/EffectPool.h"
#include "Engine/Effects/Particles.h"
#include "TenvoEngine/Effects/ShaderController.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using Engine::Tween, Engine::Vector2, Engine::Vector3, Engine::Vector4;
using TenvoEngine::ShaderController;

DESCRIBE_COMPONENT(ShipSkinChangeEffect, Engine::Component)
    MEMBERS(duration, star)
END

constexpr float Rags = 40;  // of the front, which is brushed on

void ShipSkinChangeEffect::PlayEffect(const std::shared_ptr<Engine::Material>& paint, std::function<void()> atPeak) {
    constexpr int Stars = 5;
    FinishEffect();
    auto& hull = *Object().Get<Engine::LayeredPicture>();
    _hull = hull.Frame();
    // Half the diagonal, so that the front gets to the corners: a frame of 300 by 400 gives 250.
    const float reach = glm::length(_hull.Size()) / 2;
    if (reach <= 0) return atPeak();  // there is nothing to shine on
    // Shader, blend and values change below, so the caller's material is copied instead of used
    // itself.
    _light = std::make_shared<Engine::Material>(paint ? *paint : Engine::Material{});
    _light->Shader += "Effects";
    _light->Blend = Engine::Blend::Light;
    const auto set = [this](Engine::ShaderProperty property, Vector4 value) { _light->Values.Set(property, value); };
    set(ShaderController::Brightness, Vector4(0.45f));
    set(ShaderController::SourceGlowDissolvePositionVector, Vector4(_hull.Center(), 0, 0));
    set(ShaderController::SourceGlowDissolveEdgeColorColor, {0.95f, 0.58f, 0.3f, 1});
    set(ShaderController::SourceGlowDissolveWidthFloat, Vector4(34));
    set(ShaderController::SourceGlowDissolveNoiseScaleVector, Vector4(0.035f));
    set(ShaderController::SourceGlowDissolveNoiseFactorFloat, Vector4(Rags));
    _handler = MaterialHandler(Object()).AddMaterial(_light);
    for (int i = 0; i < Stars; ++i) {
        Engine::Object& one = Engine::EffectPool::Take(star, Object());
        Engine::EffectPool::ReleaseLater(one, duration);
        _stars.emplace_back(one.Get<Engine::ParticleSystem>());
    }
    TenvoEngine::Theme::PlaySound("RewardUnlock");

    const auto show = [this](float front) { ShowFront(front); };
    _tween = Tween::Value(0, reach, duration / 2, show, &Object()).Ease(Engine::Easing::Linear);
    _tween.OnComplete([this, reach, show, atPeak = std::move(atPeak)] {
        atPeak();
        _tween = Tween::Value(reach, 0, duration / 2, show, &Object()).Ease(Engine::Easing::Linear);
        _tween.OnComplete([this] { FinishEffect(); });
    });
}

void ShipSkinChangeEffect::ShowFront(float reach) {
    _light->Values.Set(ShaderController::SourceGlowDissolveFadeFloat, Vector4(reach));
    Engine::StageGraphic::Changed();
    const auto stray = [] { return static_cast<float>(Core::Random::Any().NextDouble() * 2 - 1); };
    const float front = reach + Rags / 2;  // they jump off it
    for (const auto& one : _stars) {
        // y stays within front, so the root below is real and the star lies on the circle: with a
        // front of 100 and a height of 240, y may be 60, and x is then 80 to either side.
        const float y = stray() * std::min(front, _hull.Height / 4);
        const float x = std::copysign(std::sqrt(front * front - y * y), stray());
        const Vector2 place = _hull.Center() + Vector2(x, y);
        // Outside the hull's frame a star keeps its last place.
        if (one && _hull.Contains(place)) one->Object().SetPosition(Vector3(place, 0));
    }
}

// This also runs before the first effect and after a finished one, so it has to work with nothing
// under way. It only stops the stars; their release stays with the timer set in PlayEffect.
void ShipSkinChangeEffect::FinishEffect() {
    _tween.Stop();
    _handler.ResetMaterial();
    for (const auto& one : std::exchange(_stars, {}))
        if (one) one->Stop();
}

}  // namespace Orvane2
