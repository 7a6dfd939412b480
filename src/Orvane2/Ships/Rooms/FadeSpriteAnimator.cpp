#include "Orvane2/Ships/Rooms/FadeSpriteAnimator.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(FadeSpriteAnimator, Engine::Component)
    MEMBERS(frame, colors, autoInit, minFade, maxFade, animTime, lineWidth)
END

void FadeSpriteAnimator::OnStart() {
    if (autoInit) Initialize();
}

void FadeSpriteAnimator::SelectStyle(FadeSpriteStyleEnum style, bool initialise) {
    _style = style;
    if (style == FadeSpriteStyleEnum::RoomSelected) minFade = 0.2f, animTime = 0.5f;
    Show(_alpha);
    if (initialise) Initialize();
}

void FadeSpriteAnimator::Initialize() {
    _pulse.Stop();
    const auto show = [this](float alpha) { Show(alpha); };
    _pulse = Engine::Tween::Value(maxFade, minFade, animTime, show, &Object()).Ease(Engine::Easing::Linear).Loop(true);
}

// A line, and a breath of it over what it surrounds. Whether a room may stand there is seen beside a thumb, too.
void FadeSpriteAnimator::Show(float alpha) {
    const bool isVerdict =
        _style == FadeSpriteStyleEnum::RoomPlaceValid || _style == FadeSpriteStyleEnum::RoomPlaceInvalid;
    const float veil = isVerdict ? 0.45f : 0.12f;
    if (isVerdict) alpha = 0.6f + 0.4f * alpha;
    _alpha = alpha;
    if (_style == FadeSpriteStyleEnum::Invisible) alpha = 0;
    Engine::Color color = colors.at(static_cast<size_t>(_style));
    color.A *= alpha;
    frame->SetLine(isVerdict ? 2 * lineWidth : lineWidth, color);
    color.A *= veil;
    frame->SetColor(color);
}

}  // namespace Orvane2
