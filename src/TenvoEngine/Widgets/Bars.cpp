/*
 * Draws progress in several ways. In the fill bars a setter only stores the clamped part; Update
 * notices the difference and calls UpdateBarUI, which sets the fill at once or starts a tween
 * towards it. Start and a changed rectangle take the same path without waiting for Update. The
 * cell bar builds its cells from a template and lights the first ones up to its current count. The
 * slider joins a control, two step buttons and labels, and passes whole numbers on through a
 * signal.
 */
#include "TenvoEngine/Widgets/Bars.h"

#include <algorithm>

#include "Core/Log.h"
#include "Engine/Canvas/Sides.h"
#include "SharedModel/Helpers/NumberHelper.h"
#include "TenvoEngine/Effects/ShaderController.h"
#include "TenvoEngine/Extensions/EngineExtensions.h"

namespace TenvoEngine {

using Engine::Handle, Engine::Tween, Engine::Vector2, Engine::Vector4;

DESCRIBE_COMPONENT(BarFill, Engine::Component)
    MEMBERS(barFillRectTransform)
    MEMBER(FillPadding, Key("barFillPadding"))
    MEMBERS(fillPercentage, shouldAnimate, duration, direction)
END

DESCRIBE_COMPONENT(BarFillWithText, BarFill)
    MEMBERS(barFillText)
END

DESCRIBE_COMPONENT(BarFillRigged, BarFill)
    MEMBERS(riggedGraphic, idleAnimationName, moveAnimationName, stopAnimationName)
END

DESCRIBE_COMPONENT(BarFillSprite, Engine::Component)
    MEMBERS(barFillSpriteRenderer)
    MEMBER(FillPadding, Key("barFillPadding"))
    MEMBERS(fillPercentage, shouldAnimate, duration, fullBarValue)
END

DESCRIBE_COMPONENT(UiCellBarBase, Engine::Component)
    MEMBERS(highlightColor, disabledColor, image)
END

DESCRIBE_COMPONENT(StateBarCellController, Engine::Component)
    MEMBERS(blinkingImage)
END

DESCRIBE_COMPONENT(UiBarController, Engine::Component)
    MEMBERS(uiCellBarBase)
END

DESCRIBE_COMPONENT(UiSliderBarController, TenvoBehaviour)
    MEMBERS(slider, quantityTxt, maxSliderTxt, minSliderTxt, sliderDecreaseBtn, sliderIncreaseBtn, OnSliderValueChanged)
END

// ---- BarFill ----

void BarFill::SetFillPercentage(float part) { fillPercentage = std::clamp(part, 0.0f, 1.0f); }

void BarFill::Update() {
    // The exchange stores the new part and compares the old one in a single step. lastFill begins
    // at -1, outside the clamped range, so the first Update draws even a part of 0.
    if (std::exchange(lastFill, fillPercentage) != fillPercentage) UpdateBarUI();
}

void BarFill::UpdateBarUI() {
    if (!barFillRectTransform) return;
    // A bar 200 wide with 10 of padding at either side and a part of 0.5 gives (200 - 10 - 10) *
    // 0.5 = 90. The part is clamped again because a template can set fillPercentage without the
    // setter.
    const float width =
        (Object().Rectangle().Width - FillPadding.Left - FillPadding.Right) * std::clamp(fillPercentage, 0.0f, 1.0f);
    if (shouldAnimate) AnimateXPChange(width);
    else SetWidth(width);
}

void BarFill::SetWidth(float width) {
    if (!barFillRectTransform) return;
    // A mirrored layout turns the direction round, so LeftToRight then grows from the right edge.
    const bool isLeft = (direction == BarDirection::LeftToRight) != Engine::IsMirrored(Object());
    // Both offsets count from the edge the fill is anchored to. With a width of 90 and paddings of
    // 10, the fill spans 10 to 100 from the left edge, or -100 to -10 from the right one.
    const float edge = isLeft ? 0 : 1, from = isLeft ? FillPadding.Left : -FillPadding.Right - width;
    barFillRectTransform->SetAnchors({edge, 0}, {edge, 1});
    SetEdges(*barFillRectTransform, {{from, FillPadding.Bottom}, {from + width, -FillPadding.Top}});
}

void BarFill::AnimateXPChange(float newWidth) {
    // The old tween must stop first, or two would set the width in turn. The new one starts from
    // the present width, so a change halfway through goes on without a jump.
    curTween.Stop();
    const auto step = [this](float width) { SetWidth(width); };
    curTween = Tween::Value(barFillRectTransform->Rectangle().Width, newWidth, duration, step, &Object());
    curTween.Ease(Engine::Easing::Linear);
}

void BarFillWithText::UpdateBarUI() {
    BarFill::UpdateBarUI();
    // The text shows the target at once, even while the fill still moves. The cast cuts the
    // fraction off, so 0.999 reads 99% and only a full bar reads 100%.
    if (barFillText) barFillText->SetText(std::to_string(static_cast<int>(FillPercentage() * 100)) + "%");
}

void BarFillRigged::AnimateXPChange(float newWidth) {
    // The base call replaces curTween, so it has to come before the handlers are attached; they
    // would otherwise sit on the tween that was stopped.
    BarFill::AnimateXPChange(newWidth);
    curTween
        .OnStart([this] {
            if (riggedGraphic) riggedGraphic->SetAnimation(0, moveAnimationName, true);
        })
        .OnComplete([this] {
            if (!riggedGraphic) return;
            // The stop animation plays once and the idle one is queued behind it; setting both
            // directly would drop the first.
            riggedGraphic->SetAnimation(0, stopAnimationName, false);
            riggedGraphic->AddAnimation(0, idleAnimationName, true, 0);
        });
}

// ---- BarFillSprite ----

void BarFillSprite::SetFillPercentage(float part) { fillPercentage = std::clamp(part, 0.0f, 1.0f); }

void BarFillSprite::Update() {
    if (std::exchange(lastFill, fillPercentage) != fillPercentage) UpdateBarUI();
}

void BarFillSprite::UpdateBarUI() {
    if (!barFillSpriteRenderer) return;
    if (shouldAnimate) AnimateXPChange(fillPercentage);
    else Show(fillPercentage);
}

void BarFillSprite::AnimateXPChange(float part) {
    _curTween.Stop();
    // Starts from _shown, the part last drawn, and not from fillPercentage, which already holds
    // the target.
    _curTween = Tween::Value(_shown, part, duration, [this](float shown) { Show(shown); }, &Object());
    _curTween.Ease(Engine::Easing::Linear);
}

void BarFillSprite::Show(float part) {
    if (!barFillSpriteRenderer) return;
    _shown = std::clamp(part, 0.0f, 1.0f);
    // The material is made at the first drawing and then kept, so later steps of a tween only
    // change its values.
    if (!_material) _material = std::make_shared<Engine::Material>(Engine::Material{"PartialFill", {}});
    // With a fullBarValue of -1.5, half a bar gives -0.75 as the first number beside -1.5 as the
    // third.
    _material->Values.Set(ShaderController::DirectionalAlphaFadeFadeFloat,
                          Vector4(_shown * fullBarValue, 0, fullBarValue, 0));
    barFillSpriteRenderer->SetMaterial(_material);
}

// ---- Bars of cells ----

void UiCellBarBase::SetLit(bool lit) {
    if (image) image->SetColor(lit ? highlightColor : disabledColor);
}

void UiBarController::Initialise(uint8_t current, uint8_t maximum) {
    _curCap = current, _maxCap = maximum;
    UpdateUI();
}

void UiBarController::UpdateUI() {
    PureDestroyChildren(Object());
    // The handles belong to the cells just destroyed, so they go before the new ones are added. A
    // maximum of 0 leaves the bar empty.
    _uiCellBarBases.clear();
    for (int i = 0; i < _maxCap; ++i) _uiCellBarBases.push_back(&uiCellBarBase->Instantiate<UiCellBarBase>(&Object()));
    UpdateState();
}

void UiBarController::UpdateBarProgressPercent(float part) {
    // Clamped before the cast, as a float beyond the range of uint8_t has no defined result there.
    // Fractions are cut: 5 cells at 0.5 give 2.5, so 2 are lit.
    _curCap = static_cast<uint8_t>(std::clamp(static_cast<float>(_maxCap) * part, 0.0f, 255.0f));
    UpdateState();
}

void UiBarController::UpdateState() {
    for (size_t i = 0; i < _uiCellBarBases.size(); ++i)
        if (_uiCellBarBases[i]) _uiCellBarBases[i]->SetLit(i < _curCap);
}

// ---- The slider ----

void UiSliderBarController::OnWake() {
    const auto has = [](const auto& control, const char* message) {
        if (!control) Core::LogError(message);
        return static_cast<bool>(control);
    };
    const Handle<UiSliderBarController> self(this);  // the controls may stand elsewhere and live longer
    // The first missing control ends the set-up, and what follows it stays unconnected. Step uses
    // the slider unchecked, which holds because its buttons are connected only after this test.
    if (!has(slider, "Slider is null")) return;
    slider->Changed.Add([self](float value) {
        if (!self) return;
        if (self->quantityTxt) self->quantityTxt->SetText(std::to_string(static_cast<int>(value)));
        self->OnSliderValueChanged(static_cast<int>(value));
    });
    if (!has(sliderDecreaseBtn, "SliderDecreaseBtn is null")) return;
    sliderDecreaseBtn->Clicked.Add([self] {
        if (self) self->Step(-1);
    });
    if (!has(sliderIncreaseBtn, "SliderIncreaseBtn is null")) return;
    sliderIncreaseBtn->Clicked.Add([self] {
        if (self) self->Step(1);
    });
}

void UiSliderBarController::Step(int by) { slider->SetValue(slider->Value() + static_cast<float>(by)); }

int UiSliderBarController::CurrentValue() const { return static_cast<int>(slider->Value()); }

void UiSliderBarController::UpdateUi(int current, int maximum, int minimum, bool useFormat) {
    slider->SetRange(static_cast<float>(minimum), static_cast<float>(maximum), static_cast<float>(current));
    const auto show = [&](const Handle<Engine::Label>& label, int number) {
        if (label)
            label->SetText(useFormat ? SharedModel::NumberHelper::ToFormattedString(number, true)
                                     : std::to_string(number));
    };
    // The range is set before this, so CurrentValue reads back what the slider really holds. The
    // formatted text also replaces the plain number that the Changed handler writes.
    show(quantityTxt, CurrentValue()), show(maxSliderTxt, maximum), show(minSliderTxt, minimum);
}

}  // namespace TenvoEngine
