/*
 * Tints a graphic's vertices with two colours, or gives the Image on the same object a glow or
 * rounded corners. The tint is applied to the shapes handed to Apply, while the glow and radii are
 * set on the Image when their component is enabled or updated. Without an Image those two do
 * nothing.
 */
#include "TenvoEngine/Widgets/ImageEffects.h"

#include <algorithm>
#include <cmath>

namespace TenvoEngine {

using Engine::Vector2, Engine::Vector4;

DESCRIBE_COMPONENT(UIGradientBasic, Engine::Component)
    MEMBERS(m_color1, m_color2, m_angle, m_ignoreRatio)
END

DESCRIBE_COMPONENT(ShadowModifier, Engine::Component)
    MEMBERS(shadowColor, falloffDistance)
END

DESCRIBE_COMPONENT(SelectedRoundModifier, Engine::Component)
    MEMBERS(UpperLeft, UpperRight, LowerLeft, LowerRight)
END

void UIGradientBasic::SetColor(Engine::Color color1, Engine::Color color2) {
    m_color1 = color1, m_color2 = color2;
    Object().MarkChanged();
}

void UIGradientBasic::Apply(Engine::DrawList& shapes) const {
    const Engine::Rectangle& place = Object().Rectangle();
    const float angle = glm::radians(m_angle);
    Vector2 direction(std::cos(angle), std::sin(angle));
    if (!m_ignoreRatio) {
        // The blend below counts in shares of width and height, so the angle is corrected here. At
        // 45 degrees on 200 by 100, (0.71, 0.71) becomes (0.35, 0.71), then (0.45, 0.89).
        direction.x *= place.Height / place.Width;
        const float length = glm::length(direction);
        direction = length > 1e-5f ? direction / length : Vector2(0);
    }
    const Engine::Matrix4 toObject = glm::inverse(Object().WorldMatrix());
    for (Engine::Vertex& vertex : shapes.Vertices) {
        const Vector2 point(toObject * Vector4(vertex.Position, 1));
        const Vector2 part = (point - place.Center()) / glm::max(place.Size(), 1e-6f);
        const float t = std::clamp(0.5f + direction.y * part.x + direction.x * part.y, 0.0f, 1.0f);
        vertex.Color = Engine::Multiply(vertex.Color, Lerp(m_color2, m_color1, t));
    }
}

void ShadowModifier::UpdateShadow() {
    auto* const image = Object().Get<Engine::Image>();
    // This can be called while the component is disabled, when the glow must stay off.
    if (image && IsActive()) image->SetGlow(falloffDistance, shadowColor);
}

void ShadowModifier::OnDisable() {
    if (auto* image = Object().Get<Engine::Image>()) image->SetGlow(0, shadowColor);
}

Vector4 SelectedRoundModifier::CalculateRadius(const Engine::Rectangle& image) const {
    const float radius = std::min(image.Width, image.Height) * 0.5f;
    // Clockwise from the upper left, unlike the order of the fields. At 80 by 40 a chosen corner
    // gets 20, the others 0.
    return radius * Vector4(UpperLeft, UpperRight, LowerRight, LowerLeft);
}

void SelectedRoundModifier::OnRectangleChanged() {
    if (auto* image = Object().Get<Engine::Image>()) image->SetRadii(CalculateRadius(Object().Rectangle()));
}

}  // namespace TenvoEngine
