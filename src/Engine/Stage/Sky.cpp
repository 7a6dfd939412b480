#include "Engine/Stage/Sky.h"

#include <algorithm>
#include <glm/matrix.hpp>
#include <limits>

#include "Engine/Canvas/Canvas.h"

namespace Engine {

DESCRIBE_COMPONENT(Sky, StageGraphic)
    MEMBER(_picture, Key("Picture"))
END

void Sky::SetPicture(Core::Text path) {
    _picture = std::move(path);
    _drawing = nullptr;
    Changed();
}

// The plane just before the end of the view, on which X and Y run from -1 to 1.
static Matrix4 Backdrop(const View& view) {
    const Matrix4 toWorld = glm::inverse(view.Projection);
    const float up = view.Target ? -1 : 1;  // the rows of pictures run from the top
    const auto place = [&](float x, float y) {
        const Vector4 point = toWorld * Vector4(x, y * up, 0.999f, 1);
        return point / point.w;
    };
    const Vector4 middle = place(0, 0);
    return {place(1, 0) - middle, place(0, 1) - middle, Vector4(0, 0, 1, 0), middle};
}

void Sky::Paint(StagePainter& stage) const {
    const View& view = stage.View();
    const int layer = SortingLayer() ? SortingLayer() : std::numeric_limits<int>::min();
    const auto add = [&]() -> Painter& { return stage.Add(Backdrop(view), layer, Order(), DrawnMaterial()); };
    const Rectangle whole{-1, -1, 2, 2};
    if (_picture.IsNullOrEmpty()) return add().Fill(whole, CornerColor());
    if (!_drawing) _drawing = Drawing::Find(_picture, Drawing::Parts::Whole);
    const std::vector<Sheet>* sheets = &_drawing->At(1);
    if (sheets->empty()) return;
    // As large as covers the screen: its halves share one sky.
    const Vector2 screen = view.Target ? view.Viewport.Size() : Canvas::Screen();
    const Vector2 needed = screen / sheets->front().Place.Size();
    const float scale = std::max(needed.x, needed.y);
    sheets = &_drawing->At(scale);
    Sprite sprite = *sheets->front().Sprite;
    const Vector2 part = needed / scale, size = sprite.Uv.Size();
    const Vector2 seen = view.Viewport.Size() / screen;
    const Vector2 from = view.Target ? Vector2(0) : Vector2(view.Viewport.X, screen.y - view.Viewport.Max().y) / screen;
    const Vector2 corner = (Vector2(1) - part) / 2.0f + from * part;
    sprite.Uv = {sprite.Uv.X + size.x * corner.x, sprite.Uv.Y + size.y * corner.y, size.x * part.x * seen.x,
                 size.y * part.y * seen.y};
    add().Draw(sprite, whole, CornerColor());
}

}  // namespace Engine
