#pragma once
#include "Engine/Canvas/Graphic.h"

namespace TenvoEngine {

// Two colours that run across a graphic: at an angle of 0 from the first one above to the second below, at 90 degrees
// from the first on the right.
class UIGradientBasic : public Engine::Component, public Engine::IShapeEffect {
public:
    void SetColor(Engine::Color color1, Engine::Color color2);
    Engine::Color MColor1() const { return m_color1; }
    Engine::Color MColor2() const { return m_color2; }
    void Apply(Engine::DrawList& shapes) const override;
    COMPONENT

private:
    Engine::Color m_color1, m_color2;
    float m_angle = 0;
    bool m_ignoreRatio = true;  // else the angle is that on the screen, also on a long rectangle
};

// A soft shadow around an image while it is enabled. It follows the image's place and corners.
class ShadowModifier : public Engine::Component {
public:
    Engine::Color shadowColor{0, 0, 0, 1};
    float falloffDistance = 15;

    void UpdateShadow();
    void OnEnable() override { UpdateShadow(); }
    void OnDisable() override;
    COMPONENT
};

// Makes the chosen corners of an image as round as it is high or wide.
class SelectedRoundModifier : public Engine::Component {
public:
    bool UpperLeft = false, UpperRight = false, LowerLeft = false, LowerRight = false;

    Engine::Vector4 CalculateRadius(const Engine::Rectangle& image) const;
    void OnEnable() override { OnRectangleChanged(); }
    void OnRectangleChanged() override;
    COMPONENT
};

}  // namespace TenvoEngine
