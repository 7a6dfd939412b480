#pragma once
#include "Core/Event.h"
#include "Engine/Routine.h"
#include "Engine/Stage/Camera.h"
#include "Orvane2/Galaxy/GmConfig.h"

namespace Orvane2 {

struct GmCameraPose {
    Engine::Vector3 Position{0};
    Engine::Quaternion Rotation{1, 0, 0, 0};
};

// Flies the camera of the map from view to view. Nothing can be touched meanwhile.
class GmFloatingWarpSmoothStep : public Engine::Component {
public:
    // ---- Of the scene ----
    float easingPower = 2;
    float progressFinishTime = 0.9f;                // of a curved flight, where it has practically arrived
    float rotationStartThreshold = 0.8f;            // from where on a curved flight turns the camera
    float fadeInDuration = 1, fadeOutDuration = 1;  // of its sound
    bool adjustPitch = true;                        // the shorter the flight, the higher

    // Straight ahead.
    void WarpTo(const GmCameraPose& goal);
    // On a curve that comes in over the last part of the way, which is that long.
    void WarpWithBezierPath(const GmCameraPose& goal, float frontShipDistance);
    void AbortWarp();  // stops where it is, and frees the pointer
    bool IsInTransitionState() const { return _flight.IsRunning(); }

    // The start's values hold for the next flight, the end's for all after it.
    void UpdateWarpConfig(const WarpEffectTransitionConfig& config);
    float WarpTimeDuration() const { return _config.WarpTime; }
    float HalfWarpTimeDuration() const { return _config.WarpTime / 2; }

    Core::Event<> OnWarpFinish;
    void AddWarpFinishListener(std::function<void()> listener);  // once, at the end of the next flight

    void OnDisable() override { AbortWarp(); }
    COMPONENT

    // ---- Named, but read by nobody ----
    void UpdateWarpTransitionValue(const WarpEffectConfig& config);

private:
    void Begin(std::function<void(float part)> move);
    Engine::Routine Fly(std::function<void(float part)> move);
    void FinishWarpingProgress();

    WarpEffectConfig _config;
    std::optional<WarpEffectConfig> _configAfterwards;
    std::vector<std::function<void()>> _onWarpFinishListeners;
    Engine::Routine _flight;
};

}  // namespace Orvane2
