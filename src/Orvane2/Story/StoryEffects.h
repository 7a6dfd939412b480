#pragma once
#include "Engine/Canvas/Graphic.h"
#include "SharedModel/Models/Story/StoryEffects.h"

namespace Orvane2 {

// What a story does to its stage: it shakes, or an alarm flashes over it.
class MissionDialogueEffectController : public Engine::Component {
public:
    Engine::Handle<Engine::Object> effectContainer;
    Engine::Handle<Engine::Graphic> colourFlashImage;
    Engine::Color flashColour;
    float flashFrequency = 3;    // half flashes in a second
    float cameraShakeRange = 8;  // units
    float cameraShakeFrequency = 40;
    Engine::Handle<Engine::Object> backgroundImageTransform;

    void PlayUIEffect(const SharedModel::UiEffect& effect);
    void StopUIEffects();
    void OnWake() override { effectContainer->SetActive(false); }
    COMPONENT

private:
    Engine::Routine Flash(double seconds);
    Engine::Routine Shake(double seconds);
    void ResetFlashing() { colourFlashImage->SetColor(Engine::Color(0, 0, 0, 0)); }
    void ResetCameraShake() { backgroundImageTransform->SetPosition({0, 0, 0}); }

    std::vector<Engine::Routine> _playing;  // each as long as the story says
};

}  // namespace Orvane2
