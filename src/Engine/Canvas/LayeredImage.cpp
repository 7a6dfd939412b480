/*
 * Paints a drawing of named sheets over each other, as large as fits its rectangle with its shape
 * kept. The setters store a value and mark the object as changed. Paint looks the drawing up when
 * it first needs it, moves the painter into the drawing's units and hands each sheet not left out
 * to PaintSheet, which chooses material and strength by the sheet's name.
 */
#include "Engine/Canvas/LayeredImage.h"

#include <algorithm>
#include <glm/ext/matrix_transform.hpp>

namespace Engine {

DESCRIBE_COMPONENT(LayeredImage, Graphic)
    MEMBER(_picture, Key("Picture"))
    MEMBER(_drawingSize, Key("DrawingSize"))
    MEMBER(_alignment, Key("Alignment"))
    MEMBER(_light, Key("Light"))
    MEMBER(_leftOut, Key("LeftOut"))
END

void LayeredImage::SetPicture(Core::Text path, Vector2 drawingSize) {
    if (path == _picture && drawingSize == _drawingSize) return;
    _picture = std::move(path), _drawingSize = drawingSize, _drawing = nullptr;
    Changed();
}

void LayeredImage::SetLight(float light) {
    if (light == _light) return;
    _light = light;
    Changed();
}

void LayeredImage::SetPaint(std::shared_ptr<Engine::Material> paint) {
    if (paint == _paint) return;
    _paint = std::move(paint);
    Changed();
}

void LayeredImage::Paint(Painter& painter) const {
    if (_picture.IsNullOrEmpty()) return;
    if (!_drawing) _drawing = Drawing::Find(_picture, Drawing::Parts::Groups);
    // The lamp is a copy, since another blend on the shared material would show wherever that is
    // used. Another material makes a new copy.
    if (!_lamp || _lampOf != Material()) {
        _lampOf = Material();
        _lamp = std::make_shared<Engine::Material>(_lampOf ? *_lampOf : Engine::Material{});
        _lamp->Blend = Blend::Light;
    }
    const Rectangle& place = Object().Rectangle();
    const Vector2 fits = place.Size() / _drawingSize;
    const float scale = std::min(fits.x, fits.y);
    const Vector2 free = place.Size() - _drawingSize * scale;
    // A drawing of 100 by 50 in 300 by 100 is doubled and leaves 100 free across, so an alignment
    // of 0.5 moves it in by 50.
    const Vector2 corner(place.X + free.x * _alignment.x, place.Max().y - free.y * (1 - _alignment.y));
    const Matrix4 before = painter.Transform;
    painter.Transform = glm::scale(glm::translate(before, Vector3(corner, 0)), Vector3(scale, scale, 1));
    for (const Sheet& sheet : _drawing->At(painter.Sharpness().y))
        if (std::ranges::find(_leftOut, sheet.Name) == _leftOut.end()) PaintSheet(painter, sheet);
    painter.Transform = before;
}

void LayeredImage::PaintSheet(Painter& painter, const Sheet& sheet) const {
    const bool isLight = sheet.Name.starts_with("warmth");
    const bool isCard = !isLight && sheet.Name != "ink";
    painter.Material = isLight ? _lamp : isCard && _paint ? _paint : Material();
    // A light of 1.5 draws warmth at full strength and again at half, and ink once at half; a
    // light of 0 draws no warmth and ink twice.
    const Engine::Color color = Tinted(_color);
    // What is stronger than drawn is laid on again.
    for (float strength = isLight ? _light : sheet.Name == "ink" ? 2 - _light : 1; strength > 0; strength -= 1)
        painter.Draw(*sheet.Sprite, sheet.Place, color.WithAlpha(color.A * std::min(strength, 1.0f)));
}

}  // namespace Engine
