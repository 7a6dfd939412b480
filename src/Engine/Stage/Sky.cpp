/*
 * Fills the view of a camera with a colour, a material or a picture on a plane near its far end.
 * Paint() scales the picture to cover the whole screen and cuts out the part that belongs to this
 * view. PaintSeam() gets the same cut and lays fading strips of it close before the eye where the
 * screen is split. The drawing is looked up at the first painting and forgotten when the picture
 * is set.
 */
#include "Engine/Stage/Sky.h"

#include <algorithm>
#include <glm/matrix.hpp>
#include <limits>

#include "Engine/Canvas/Canvas.h"

namespace Engine {

DESCRIBE_COMPONENT(Sky, StageGraphic)
    MEMBER(_picture, Key("Picture"))
    MEMBER(_seam, Key("Seam"))
END

void Sky::SetPicture(Core::Text path) {
    _picture = std::move(path);
    _drawing = nullptr;
    Changed();
}

// A plane across the view, on which X and Y run from -1 to 1; so does the depth, from the eye to the end of the view.
static Matrix4 Plane(const View& view, float depth) {
    // The projection of a view already contains the place of the camera, so its inverse leads
    // straight into the world.
    const Matrix4 toWorld = glm::inverse(view.Projection);
    const float up = view.Target ? -1 : 1;  // the rows of pictures run from the top
    const auto place = [&](float x, float y) {
        const Vector4 point = toWorld * Vector4(x, y * up, depth, 1);
        return point / point.w;
    };
    const Vector4 middle = place(0, 0);
    return {place(1, 0) - middle, place(0, 1) - middle, Vector4(0, 0, 1, 0), middle};
}

// A strip that lies before the world, and vanishes away from the seam.
void Sky::PaintSeam(StagePainter& stage, const Sprite& sprite) const {
    static constexpr uint32_t triangles[] = {0, 1, 2, 2, 1, 3};
    const Rectangle& half = stage.View().Viewport;
    const Matrix4 plane = Plane(stage.View(), -0.999f);
    for (const int axis : {0, 1})
        for (const float side : {-1.0f, 1.0f}) {
            const float edge = side < 0 ? half.Min()[axis] : half.Max()[axis];
            if (edge < 1 || edge > Canvas::Screen()[axis] - 1) continue;  // the screen ends there
            Vertex corners[4];
            for (int i = 0; i < 4; ++i) {
                Vector2 place(i % 2 ? 1 : -1);
                // Two corners lie just past the edge at full strength, two inside at none. A view
                // is 2 wide on the plane, so a seam of 48 pixels in a view of 960 ends at 1 - 0.1
                // = 0.9.
                place[axis] = i < 2 ? side * 1.01f : side * (1 - 2 * _seam / half.Size()[axis]);
                corners[i].Position = Vector3(plane * Vector4(place, 0, 1));
                corners[i].Uv = sprite.Uv.Min() + sprite.Uv.Size() * Vector2(1 + place.x, 1 - place.y) / 2.0f;
                corners[i].Color = Pack(CornerColor(), i < 2 ? 1 : 0);
            }
            stage.Add(plane, std::numeric_limits<int>::max(), Order(), DrawnMaterial())
                .Triangles(corners, triangles, sprite.Texture);
        }
}

void Sky::Paint(StagePainter& stage) const {
    const View& view = stage.View();
    // Layer 0 counts as not chosen and becomes the lowest there is.
    const int layer = SortingLayer() ? SortingLayer() : std::numeric_limits<int>::min();
    const auto add = [&]() -> Painter& { return stage.Add(Plane(view, 0.999f), layer, Order(), DrawnMaterial()); };
    const Rectangle whole{-1, -1, 2, 2};
    if (_picture.IsNullOrEmpty()) return add().Fill(whole, CornerColor());
    if (!_drawing) _drawing = Drawing::Find(_picture, Drawing::Parts::Whole);
    const std::vector<Sheet>* sheets = &_drawing->At(1);
    if (sheets->empty()) return;
    // As large as covers the screen: its halves share one sky.
    const Vector2 screen = view.Target ? view.Viewport.Size() : Canvas::Screen();
    // For a screen of 1920 x 1080 and a picture of 1000 x 1000, needed is (1.92, 1.08) and scale
    // 1.92; part is then (1, 0.5625), taken from the middle of the height.
    const Vector2 needed = screen / sheets->front().Place.Size();
    const float scale = std::max(needed.x, needed.y);
    sheets = &_drawing->At(scale);
    Sprite sprite = *sheets->front().Sprite;
    const Vector2 part = needed / scale, size = sprite.Uv.Size();
    const Vector2 seen = view.Viewport.Size() / screen;
    // Viewports count from the bottom, pictures from the top: the upper half of a screen 1080 high
    // has Max().y = 1080 and so starts at 0.
    const Vector2 from = view.Target ? Vector2(0) : Vector2(view.Viewport.X, screen.y - view.Viewport.Max().y) / screen;
    const Vector2 corner = (Vector2(1) - part) / 2.0f + from * part;
    sprite.Uv = {sprite.Uv.X + size.x * corner.x, sprite.Uv.Y + size.y * corner.y, size.x * part.x * seen.x,
                 size.y * part.y * seen.y};
    add().Draw(sprite, whole, CornerColor());
    if (_seam > 0 && !view.Target) PaintSeam(stage, sprite);
}

}  // namespace Engine
