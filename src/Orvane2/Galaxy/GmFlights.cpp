#include "Orvane2/Galaxy/GmFlights.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/quaternion.hpp>

#include "Engine/World.h"
#include "Orvane2/Galaxy/BezierMove.h"
#include "Orvane2/Sound/SoundManager.h"
#include "TenvoEngine/Controller/GameSceneController.h"

namespace Orvane2 {

using Engine::Quaternion, Engine::Vector3;

DESCRIBE_COMPONENT(GmFloatingWarpSmoothStep, Engine::Component)
    MEMBERS(easingPower, progressFinishTime, rotationStartThreshold, fadeInDuration, fadeOutDuration, adjustPitch)
END

static void BlockTouches(bool block) {
    if (auto* const display = TenvoEngine::GameSceneController::CurrentUIController())
        display->SetUIBlockRaycastState(block);
}

static float EaseOutQuad(float part) { return -(part - 2) * part; }

static float SmoothStep(float part, int times) {
    for (; times > 0; --times) part = part * part * (3 - 2 * part);
    return part;
}

void GmFloatingWarpSmoothStep::WarpTo(const GmCameraPose& goal) {
    const GmCameraPose from{Object().WorldPosition(), Object().WorldRotation()};
    Begin([=, this](float part) {
        const float way = EaseOutQuad(part);
        Object().SetWorldPosition(glm::mix(from.Position, goal.Position, way));
        Object().SetWorldRotation(glm::slerp(from.Rotation, goal.Rotation, way));
    });
}

void GmFloatingWarpSmoothStep::WarpWithBezierPath(const GmCameraPose& goal, float frontShipDistance) {
    const GmCameraPose from{Object().WorldPosition(), Object().WorldRotation()};
    const BezierMove curve(from.Position, goal.Position, frontShipDistance, frontShipDistance);
    Begin([=, this](float part) {
        const float t = part < 1 ? std::pow(SmoothStep(part * progressFinishTime, _config.Smoothness), easingPower) : 1;
        Object().SetWorldPosition(curve.At(t));
        const float turn = (part - rotationStartThreshold) / (1 - rotationStartThreshold);
        Object().SetWorldRotation(glm::slerp(from.Rotation, goal.Rotation, std::clamp(turn, 0.0f, 1.0f)));
    });
}

void GmFloatingWarpSmoothStep::AbortWarp() {
    if (!IsInTransitionState()) return;
    _flight.Stop();
    BlockTouches(false);
}

void GmFloatingWarpSmoothStep::Begin(std::function<void(float)> move) {
    AbortWarp();
    BlockTouches(true);
    if (auto* const sounds = SoundManager::Instance())
        sounds->PlayGxyAccelerationSound(_config.WarpTime, adjustPitch, fadeInDuration, fadeOutDuration);
    _flight = Fly(std::move(move));
}

Engine::Routine GmFloatingWarpSmoothStep::Fly(std::function<void(float)> move) {
    float seconds = 0;
    do {  // also in no time: whoever began the flight has to come first
        co_await Engine::NextFrame();
        seconds += static_cast<float>(Engine::World::Current().FrameTime());
        move(seconds < _config.WarpTime ? seconds / _config.WarpTime : 1);
    } while (seconds < _config.WarpTime);
    _flight = {};  // listeners may begin the next flight
    FinishWarpingProgress();
}

void GmFloatingWarpSmoothStep::FinishWarpingProgress() {
    BlockTouches(false);
    const auto once = std::exchange(_onWarpFinishListeners, {});
    const std::optional<WarpEffectConfig> next = std::exchange(_configAfterwards, {});
    if (next) _config = *next;
    OnWarpFinish();
    for (const std::function<void()>& listener : once) listener();
}

void GmFloatingWarpSmoothStep::UpdateWarpConfig(const WarpEffectTransitionConfig& config) {
    _config = config.StartTransitionConfig;
    _configAfterwards = config.EndTransitionConfig;
}

void GmFloatingWarpSmoothStep::AddWarpFinishListener(std::function<void()> listener) {
    _onWarpFinishListeners.push_back(std::move(listener));
}

// ---- Named, but read by nobody ----

void GmFloatingWarpSmoothStep::UpdateWarpTransitionValue(const WarpEffectConfig& config) {
    _config = config;
    _configAfterwards = {};
}

}  // namespace Orvane2
