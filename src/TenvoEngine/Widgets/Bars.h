#pragma once
#include "Engine/Canvas/Layout.h"
#include "Engine/Canvas/Widgets.h"
#include "Engine/Template.h"
#include "Engine/Tween.h"
#include "TenvoEngine/Controller/NotificationController.h"

namespace TenvoEngine {

struct IBarFill {
    virtual ~IBarFill() = default;
    virtual float FillPercentage() const = 0;
    // From 0 to 1. The bar follows in the next frame.
    virtual void SetFillPercentage(float part) = 0;
    virtual void UpdateBarUI() = 0;
};

ENUM(BarDirection, LeftToRight = 0, RightToLeft = 1)

// A bar whose fill is a rectangle inside its own.
class BarFill : public Engine::Component, public IBarFill {
public:
    Engine::Handle<Engine::Object> barFillRectTransform;
    Engine::Padding FillPadding;  // between the bar and its fill
    bool shouldAnimate = false;
    float duration = 0.3f;
    BarDirection direction = BarDirection::LeftToRight;

    float FillPercentage() const override { return fillPercentage; }
    void SetFillPercentage(float part) override;
    void UpdateBarUI() override;
    virtual void AnimateXPChange(float newWidth);
    Engine::Object* GetRectTransform() const { return barFillRectTransform.TryGet(); }

    void OnStart() override { UpdateBarUI(); }
    void OnRectangleChanged() override { UpdateBarUI(); }
    void Update() override;
    COMPONENT

protected:
    Engine::Tween curTween;

private:
    void SetWidth(float width);
    float fillPercentage = 0, lastFill = -1;
};

class BarFillWithText : public BarFill {
public:
    Engine::Handle<Engine::Label> barFillText;  // the whole percents
    void UpdateBarUI() override;
    COMPONENT
};

// A figure with bones that plays animations by name.
struct ISkeletonGraphic {
    virtual ~ISkeletonGraphic() = default;
    virtual void SetAnimation(int track, std::string_view name, bool loop) = 0;
    virtual void AddAnimation(int track, std::string_view name, bool loop, float delay) = 0;  // after the present one
};

// A bar whose figure moves along with it.
class BarFillRigged : public BarFill {
public:
    Engine::Handle<ISkeletonGraphic> riggedGraphic;
    std::string idleAnimationName, moveAnimationName, stopAnimationName;
    void AnimateXPChange(float newWidth) override;
    COMPONENT
};

// A bar that shows a part of a picture.
class BarFillSprite : public Engine::Component, public IBarFill {
public:
    Engine::Handle<Engine::Graphic> barFillSpriteRenderer;
    Engine::Padding FillPadding;
    bool shouldAnimate = false;
    float duration = 0.3f;
    float fullBarValue = -1.5f;  // what the material calls a full bar

    float FillPercentage() const override { return fillPercentage; }
    void SetFillPercentage(float part) override;
    void UpdateBarUI() override;
    void AnimateXPChange(float part);
    Engine::Graphic* GetSpriteRenderer() const { return barFillSpriteRenderer.TryGet(); }

    void OnStart() override { UpdateBarUI(); }
    void OnRectangleChanged() override { UpdateBarUI(); }
    void Update() override;
    COMPONENT

private:
    void Show(float part);
    std::shared_ptr<Engine::Material> _material;
    float fillPercentage = 0, lastFill = -1, _shown = 0;
    Engine::Tween _curTween;
};

// One cell of a bar that is lit cell by cell.
class UiCellBarBase : public Engine::Component {
public:
    Engine::Color highlightColor, disabledColor;
    Engine::Handle<Engine::Image> image;
    void SetLit(bool lit);
    COMPONENT
};

// One that blinks.
class StateBarCellController : public Engine::Component {
public:
    Engine::Handle<Engine::Image> blinkingImage;
    void UpdateBlinkingImageAlpha(float alpha) { blinkingImage->SetColor(blinkingImage->Color().WithAlpha(alpha)); }
    COMPONENT
};

class UiBarController : public Engine::Component {
public:
    Engine::TemplateLink uiCellBarBase;

    void Initialise(uint8_t current, uint8_t maximum);
    void UpdateUI();
    void UpdateBarProgressPercent(float part);
    void UpdateState();
    COMPONENT

private:
    uint8_t _curCap = 0, _maxCap = 0;
    std::vector<Engine::Handle<UiCellBarBase>> _uiCellBarBases;
};

// A slider for whole numbers with a button at each end.
class UiSliderBarController : public TenvoBehaviour {
public:
    Engine::Handle<Engine::Slider> slider;
    Engine::Handle<Engine::Label> quantityTxt, maxSliderTxt, minSliderTxt;
    Engine::Handle<Engine::Button> sliderDecreaseBtn, sliderIncreaseBtn;
    Engine::Signal<int> OnSliderValueChanged;

    void UpdateUi(int current, int maximum, int minimum, bool useFormat);
    int CurrentValue() const;

    void OnWake() override;
    COMPONENT

private:
    void Step(int by);
};

}  // namespace TenvoEngine
