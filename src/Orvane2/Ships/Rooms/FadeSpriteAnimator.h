#pragma once
#include "Engine/Canvas/Graphic.h"
#include "Engine/Tween.h"

namespace Orvane2 {

ENUM(FadeSpriteStyleEnum, None = 0, RoomSelected = 1, RoomPlaceValid = 2, RoomPlaceInvalid = 3, RoomNormal = 4,
     Invisible = 5)

// A frame whose light comes and goes, in a colour that tells what it means.
class FadeSpriteAnimator : public Engine::Component {
public:
    Engine::Handle<Engine::Image> frame;
    std::vector<Engine::Color> colors;  // by style
    bool autoInit = false;              // begins by itself
    float minFade = 0, maxFade = 1, animTime = 1, lineWidth = 0.8f;

    // The colour changes at once; initialise begins the pulse anew.
    void SelectStyle(FadeSpriteStyleEnum style, bool initialise);
    FadeSpriteStyleEnum Style() const { return _style; }
    void Initialize();
    void ResetAll() { _pulse.Stop(); }

    void OnStart() override;
    void OnDisable() override { ResetAll(); }
    COMPONENT

private:
    void Show(float alpha);
    FadeSpriteStyleEnum _style = FadeSpriteStyleEnum::None;
    float _alpha = 1;
    Engine::Tween _pulse;
};

}  // namespace Orvane2
