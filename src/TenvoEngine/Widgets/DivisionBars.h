#pragma once
#include "Engine/Canvas/Graphic.h"
#include "Engine/Template.h"
#include "Engine/Tween.h"
#include "TenvoEngine/Layout/RectangleListeners.h"

namespace TenvoEngine {

// A bar with one cell for each unit. When it fills up to its end it may pulse and light the new cells one by one.
class DivisionBarUIController : public Engine::Component {
public:
    Engine::Handle<Engine::Object> barUIContainer;
    Engine::TemplateLink barUICell;
    Engine::Color powerColor, noPowerColor;
    Engine::Signal<Engine::Object&> OnBarCellInitialise;  // with each new cell

    float LastCount() const { return lastCount; }
    int LastMax() const { return lastMax; }

    // What comes during a pulse is shown after it.
    virtual void UpdatePowerBar(float count, int maximum, bool animate);
    void UpdateColor(Engine::Color color);
    COMPONENT

protected:
    virtual void UpdateColorState(Engine::Object& cell, Engine::Color target, float delay, bool animate);
    virtual bool VerifyUpdatePowerBar(float count, int maximum) const;  // whether there is nothing to draw now
    virtual Engine::Color GetTargetCellColor(Engine::Object& cell, float count);

    float lastCount = -1;
    int lastMax = -1;
    bool isAnimating = false;

private:
    struct Request {
        float Count;
        int Maximum;
        bool Animate;
    };
    void Pulse(float delay);
    std::optional<Request> _awaiting;
};

// The same with cells that fade, and, if wanted, one that shows a part of a unit.
class DivisionBarSpriteController : public DivisionBarUIController {
public:
    bool usePartialBar = false;
    Engine::Vector2 hpPartialOffset{-3.7f, 0};  // what the material calls an empty and a full cell
    COMPONENT

protected:
    void UpdateColorState(Engine::Object& cell, Engine::Color target, float delay, bool animate) override;
    Engine::Color GetTargetCellColor(Engine::Object& cell, float count) override;

private:
    void ShowPart(Engine::Object& cell, float part);
    Engine::Handle<Engine::Graphic> _curPartialBar;
};

// One image whose shader draws the divisions: what there is, and what was lost just now.
class DivisionBarUI : public Engine::Component {
public:
    Engine::Handle<Engine::Image> image;
    Engine::Color mainColor;
    Engine::Handle<RectTransformTracker> rectTransTracker;

    float Point() const { return currentPoints; }
    void SetPoint(float points);
    float Damages() const { return damages; }
    void SetDamages(float points);
    float MAXPoints() const { return maxPoints; }
    void SetMAXPoints(float points);
    void OnWake() override;
    COMPONENT

private:
    void Write(Engine::ShaderProperty value, Engine::Vector4 to);
    float maxPoints = 100, currentPoints = 0, damages = 0;
};

}  // namespace TenvoEngine
