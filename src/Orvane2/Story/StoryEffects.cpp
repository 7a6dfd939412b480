#include "Orvane2/Story/StoryEffects.h"

#include <cmath>

#include "Engine/World.h"

namespace Orvane2 {

using SharedModel::UiEffectType;

DESCRIBE_COMPONENT(MissionDialogueEffectController, Engine::Component)
    MEMBERS(effectContainer, colourFlashImage, flashColour, flashFrequency, cameraShakeRange, cameraShakeFrequency,
            backgroundImageTransform)
END

void MissionDialogueEffectController::PlayUIEffect(const SharedModel::UiEffect& effect) {
    if (effect.UiEffectType == UiEffectType::FlashingRedBorder) _playing.push_back(Flash(effect.DurationInSeconds));
    if (effect.UiEffectType == UiEffectType::ScreenShake) _playing.push_back(Shake(effect.DurationInSeconds));
}

void MissionDialogueEffectController::StopUIEffects() {
    for (Engine::Routine& effect : std::exchange(_playing, {})) effect.Stop();
    ResetFlashing(), ResetCameraShake();
}

Engine::Routine MissionDialogueEffectController::Flash(double seconds) {
    effectContainer->SetActive(true);
    for (double time = 0; time < seconds; time += Engine::World::Current().FrameTime()) {
        const auto light = static_cast<float>(1 - std::abs(std::fmod(time * flashFrequency, 2) - 1));
        colourFlashImage->SetColor(flashColour * Engine::Color{light, light, light, light});
        co_await Engine::NextFrame();
    }
    ResetFlashing();
}

Engine::Routine MissionDialogueEffectController::Shake(double seconds) {
    for (double time = 0; time < seconds; time += Engine::World::Current().FrameTime()) {
        const float away = cameraShakeRange * static_cast<float>(std::sin(time * cameraShakeFrequency));
        backgroundImageTransform->SetPosition({away, away, 0});
        co_await Engine::NextFrame();
    }
    ResetCameraShake();
}

}  // namespace Orvane2
