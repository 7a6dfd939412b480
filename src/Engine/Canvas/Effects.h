#pragma once
#include "Engine/Canvas/Graphic.h"

// Looks that any graphic can have: they stand beside it on the same object and work in the order of the components.
namespace Engine {

struct GradientStop {
    float Place = 0;  // from 0 to 1
    Engine::Color Color;
    RECORD
};

// Colours that change across the object, from stop to stop.
class Gradient : public Component, public IShapeEffect {
public:
    const std::vector<GradientStop>& Stops() const { return _stops; }
    void SetStops(std::vector<GradientStop> stops);  // by their place
    float Angle() const { return _angle; }
    void SetAngle(float degrees);  // 0 runs to the right, 90 upwards
    // Slides the colours along their way: at 1 the whole object has that of the first stop.
    float Offset() const { return _offset; }
    void SetOffset(float offset);
    void Apply(DrawList& shapes) const override;
    COMPONENT

private:
    std::vector<GradientStop> _stops;
    float _angle = 0, _offset = 0;
};

// Draws the graphic a second time in one colour, beside and below itself.
class Shadow : public Component, public IShapeEffect {
public:
    Engine::Color Color() const { return _color; }
    void SetColor(Engine::Color color);
    void Apply(DrawList& shapes) const override;
    COMPONENT

protected:
    void DrawCopies(DrawList& shapes, std::span<const Vector2> offsets) const;

    Engine::Color _color{0, 0, 0, 0.5f};
    Vector2 _offset{2, -2};
};

// The same on every side, as far away as the offset tells.
class OutlineEffect : public Shadow {
public:
    void Apply(DrawList& shapes) const override;
    COMPONENT
};

class Flip : public Component, public IShapeEffect {
public:
    void Set(bool horizontal, bool vertical);
    bool IsHorizontal() const { return _horizontal; }
    bool IsVertical() const { return _vertical; }
    void Apply(DrawList& shapes) const override;
    COMPONENT

private:
    bool _horizontal = false, _vertical = false;
};

}  // namespace Engine
