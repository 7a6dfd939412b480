#pragma once
#include "Engine/Canvas/Graphic.h"
#include "Engine/Render/Drawing.h"

namespace Engine {

// A drawing of the world on a canvas: its sheets lie over each other, and its lamp lights them as in a LayeredPicture.
// It is as large as its rectangle holds; what reaches out of the drawing's own size reaches out of that too.
class LayeredImage : public Graphic {
public:
    const Core::Text& Picture() const { return _picture; }
    void SetPicture(Core::Text path, Vector2 drawingSize);  // the size in units of the drawing
    float Light() const { return _light; }
    void SetLight(float light);  // 1 as drawn, 0 without any lamp
    // A material for all that is card; null takes it back.
    void SetPaint(std::shared_ptr<Engine::Material> paint);

    void Paint(Painter& painter) const override;
    COMPONENT

private:
    void PaintSheet(Painter& painter, const Sheet& sheet) const;

    Core::Text _picture;
    Vector2 _drawingSize{1};
    Vector2 _alignment{0.5f};  // where it stands in a rectangle of another shape; (0, 1) is the upper left corner
    float _light = 1;
    std::vector<std::string> _leftOut;  // sheets that are not shown: things without their wall
    std::shared_ptr<Engine::Material> _paint;
    mutable std::shared_ptr<Drawing> _drawing;
    mutable std::shared_ptr<Engine::Material> _lamp, _lampOf;  // its material as light, and itself
};

}  // namespace Engine
