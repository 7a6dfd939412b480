#include "Engine/Canvas/Canvas.h"

#include <algorithm>
#include <glm/ext/matrix_transform.hpp>
#include <optional>

#include "Engine/Render/Drawing.h"
#include "Engine/Stage/WorldCanvas.h"
#include "Engine/World.h"

namespace Engine {

DESCRIBE_COMPONENT(Canvas, Component)
    MEMBERS(Order, ReferenceHeight)
END

DESCRIBE_COMPONENT(CanvasGroup, Component)
    MEMBER(_alpha, Key("Alpha"))
    MEMBERS(IsInteractable, BlocksTouches)
END

DESCRIBE_COMPONENT(Mask, Component)
END

static Vector2 screen{1920, 1080};
static float density = 0;
static Vector4 unsafeMargins{0};
static std::vector<Canvas*> canvases;

void Canvas::SetScreen(Vector2 pixels) {
    screen = pixels;
    for (Canvas* canvas : canvases) canvas->Fit();
}
float Canvas::Density() { return density; }
Vector2 Canvas::Screen() { return screen; }

void Canvas::SetDensity(float pixelsPerInch) {
    density = pixelsPerInch;
    SetScreen(screen);
}

void Canvas::SetUnsafeMargins(Vector4 pixels) { unsafeMargins = pixels; }
Rectangle Canvas::SafeArea() {
    const Vector4& margins = unsafeMargins;
    return {margins.x, margins.y, screen.x - margins.x - margins.z, screen.y - margins.y - margins.w};
}

void Canvas::SetScaleFactor(float pixelsPerUnit) {
    _fixedScale = pixelsPerUnit;
    Fit();
}

const std::vector<Canvas*>& Canvas::All() {
    const auto isLower = [](const Canvas* a, const Canvas* b) { return a->Order < b->Order; };
    if (!std::ranges::is_sorted(canvases, isLower)) std::ranges::stable_sort(canvases, isLower);
    return canvases;
}

void Canvas::OnEnable() {
    canvases.push_back(this);
    Object()._isCanvas = true;
    Fit();
}
void Canvas::OnDisable() {
    std::erase(canvases, this);
    Object()._isCanvas = false;
}

float Canvas::UsualScale(float referenceHeight) {
    // What is larger than a hand is held farther away.
    const float inches = density > 0 ? std::min(screen.x, screen.y) / density : 0;
    const float unitsOfAnInch = inches > 4.5f ? 132 : 160;
    const float scale = std::max(screen.y / referenceHeight, density / unitsOfAnInch);
    // The bars need their length also in a window that is higher than wide.
    constexpr float leastLength = 880;
    if (screen.y > screen.x) return std::min(scale, screen.x / leastLength);
    // Every screen fits on a phone of this size. Smaller ones show the same, not a part of it.
    constexpr Vector2 leastPhone(667, 375);
    return std::min({scale, screen.x / leastPhone.x, screen.y / leastPhone.y});
}

// The canvas covers the screen, whatever its file says.
void Canvas::Fit() {
    const float scale = _fixedScale > 0 ? _fixedScale : UsualScale(ReferenceHeight);
    Placement place;
    place.HasRectangle = true;
    place.Position = Vector3(screen / 2.0f, 0);
    place.Scale = Vector3(scale);
    place.Size = screen / scale;
    Object().SetPlacement(place);
}

void Canvas::LayOutAll() {
    static int64_t laidOutAt = -1;
    // What the layout changes may change the layout; it settles, or the next frame goes on.
    for (int round = 0; round < 3 && laidOutAt != Object::Changes(); ++round) {
        laidOutAt = Object::Changes();
        for (Canvas* canvas : std::vector(All())) canvas->_layout.Follow(canvas->Object());
        for (WorldCanvas* canvas : std::vector(WorldCanvas::All())) canvas->_layout.Follow(canvas->Object());
        World::Current().TellRectangleChanges();
    }
}

Rectangle ScreenBounds(const Object& object) {
    const Box pixels = Box::Flat(object.Rectangle()).Moved(object.WorldMatrix());
    const Vector3 size = pixels.Size();
    return {pixels.Min.x, pixels.Min.y, size.x, size.y};
}

namespace {

// Draws an object and what is below, in the order of the tree.
class Artist {
public:
    Artist(Painter& painter, const Object& root, float growth) : _painter(painter) {
        if (growth == 1) return;
        const Vector3 middle = root.WorldPosition();
        _growth = glm::translate(glm::scale(glm::translate(Matrix4(1), middle), Vector3(growth)), -middle);
    }

    void Draw(const Object& object) {
        if (!object.IsActive()) return;
        const float alpha = _painter.Alpha;
        bool isMasked = false;
        _painter.Transform = _growth ? *_growth * object.WorldMatrix() : object.WorldMatrix();
        if (const auto* group = object.Get<CanvasGroup>(); group && group->IsActive()) _painter.Alpha *= group->Alpha();
        for (const auto& component : object.Components()) {
            if (!component->IsActive()) continue;
            if (const auto* graphic = dynamic_cast<const Graphic*>(component.get())) Draw(*graphic);
            else if (dynamic_cast<const Mask*>(component.get())) isMasked = true;
        }
        if (isMasked) _painter.PushClip(_painter.PixelBounds(object.Rectangle()));
        if (_painter.Alpha > 0 && _painter.Clip().Width > 0 && _painter.Clip().Height > 0)
            for (const auto& child : object.Children())
                if (!_painter.View || !child->Get<WorldCanvas>()) Draw(*child);  // which draws itself
        if (isMasked) _painter.PopClip();
        _painter.Alpha = alpha;
    }

private:
    void Draw(const Graphic& graphic) {
        const Object& object = graphic.Object();
        if (!_painter.IsVisible(object.Rectangle())) return;
        _painter.Material = graphic.Material();
        const auto isEffect = [](const auto& component) {
            return component->IsActive() && dynamic_cast<const IShapeEffect*>(component.get());
        };
        if (std::ranges::none_of(object.Components(), isEffect))
            return World::Guard(object.Name, [&] { graphic.Paint(_painter); });
        DrawList shapes;
        Painter painter = _painter.On(shapes);
        const auto move = [&](const Matrix4& by) {
            for (Vertex& vertex : shapes.Vertices) vertex.Position = Vector3(by * Vector4(vertex.Position, 1));
        };
        World::Guard(object.Name, [&] {
            graphic.Paint(painter);
            if (_growth) move(glm::inverse(*_growth));  // effects know the object as it stands
            for (const auto& component : object.Components())
                if (isEffect(component)) dynamic_cast<const IShapeEffect&>(*component).Apply(shapes);
            if (_growth) move(*_growth);
        });
        for (const Batch& batch : shapes.Batches) {
            _painter.Material = batch.Material;
            _painter.Triangles(shapes.Vertices, std::span(shapes.Indices).subspan(batch.First, batch.Count),
                               batch.Texture);
        }
    }

    Painter& _painter;
    std::optional<Matrix4> _growth;  // of all, about the root
};

}  // namespace

void DrawTree(const Object& root, Painter& painter, float growth) { Artist(painter, root, growth).Draw(root); }

void Canvas::DrawAll(std::vector<const DrawList*>& lists) {
    for (Canvas* canvas : All()) {
        const int64_t changes = canvas->Object().PictureChange() + Drawing::Changes();
        if (canvas->_drawnAt != changes) {
            canvas->_list.Clear();
            Painter painter(canvas->_list, {0, 0, screen.x, screen.y});
            DrawTree(canvas->Object(), painter);
            canvas->_drawnAt = changes;
        }
        lists.push_back(&canvas->_list);
    }
}

void CanvasGroup::SetAlpha(float alpha) {
    if (alpha == _alpha) return;
    _alpha = alpha;
    ++_changes;
    Object().MarkChanged();
}

}  // namespace Engine
