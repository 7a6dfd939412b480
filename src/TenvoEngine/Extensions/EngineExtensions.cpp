/*
 * Helpers that place, tint, layer, empty and copy engine objects. The edge setters share one path:
 * EdgesOf reads a placement as two corners, ChangeEdges lets its caller alter one side, and
 * SetEdges turns the corners back into size and position. The pulses run in two halves, the second
 * started when the first completes, and hold a handle in between so that a target that has gone is
 * skipped.
 */
#include "TenvoEngine/Extensions/EngineExtensions.h"

#include "Engine/World.h"

namespace TenvoEngine {

using namespace Engine;

Edges EdgesOf(const Object& rectangle) {
    const Placement& place = rectangle.Placement();
    // Position is where the pivot lies, so the lower left corner is Size * Pivot before it:
    // position 10, size 40 and pivot 0.5 give edges -10 and 30.
    const Vector2 min = Vector2(place.Position) - place.Size * place.Pivot;
    return {min, min + place.Size};
}

// The inverse of EdgesOf. The pivot is kept and the position worked out from it, so edges -10 and
// 30 with pivot 0.5 give size 40 and position 10; z stays as it was.
void SetEdges(Object& rectangle, const Edges& edges) {
    Placement place = rectangle.Placement();
    place.HasRectangle = true;
    place.Size = edges.Max - edges.Min;
    place.Position = Vector3(edges.Min + place.Size * place.Pivot, place.Position.z);
    rectangle.SetPlacement(place);
}

// Reads both corners first and writes both back, so the sides that the change leaves alone stay
// where they are.
template <class Change>
static void ChangeEdges(Object& rectangle, Change change) {
    Edges edges = EdgesOf(rectangle);
    change(edges);
    SetEdges(rectangle, edges);
}

void Left(Object& rectangle, float value) {
    ChangeEdges(rectangle, [&](Edges& edges) { edges.Min.x = value; });
}
void Right(Object& rectangle, float value) {
    // Inwards from the upper right anchor is the negative direction, so a value of 8 is stored as
    // -8. Top does the same on y.
    ChangeEdges(rectangle, [&](Edges& edges) { edges.Max.x = -value; });
}
void Bottom(Object& rectangle, float value) {
    ChangeEdges(rectangle, [&](Edges& edges) { edges.Min.y = value; });
}
void Top(Object& rectangle, float value) {
    ChangeEdges(rectangle, [&](Edges& edges) { edges.Max.y = -value; });
}
void TopBotRightLeft(Object& rectangle, float value) { SetEdges(rectangle, {Vector2(value), Vector2(-value)}); }

void SetRectangleSize(Object& rectangle, Vector2 size) {
    // Where the anchors lie apart, the placement's size is not the whole size, so only the
    // difference is added to it: a width of 300 with a placement size of -20, asked to become 350,
    // changes by 50 and gets a placement size of 30.
    const Vector2 change = size - rectangle.Rectangle().Size();
    if (!NearlyEqual(change, Vector2(0))) rectangle.SetSize(rectangle.Placement().Size + change);
}

void MoveTo(Object& object, Vector3 position) {
    // The precision of a float shrinks as numbers grow, so the tolerance grows with the distance
    // from the origin: about 0.000001 there and 0.001 at a length of 999.
    const float roundingError = 1e-6f * (1 + glm::length(position));
    if (glm::length(object.WorldPosition() - position) > roundingError) object.SetWorldPosition(position);
}

Vector2 GetWorldCenter(const Object& rectangle) {
    return rectangle.ToWorld(Vector3(rectangle.Rectangle().Center(), 0));
}

Vector3 Center(std::span<const Vector3> points) {
    Vector3 sum(0);
    for (const Vector3& point : points) sum += point;
    return points.empty() ? sum : sum / static_cast<float>(points.size());
}

std::vector<Vector2> ToVector2Array(std::span<const Vector3> points) { return {points.begin(), points.end()}; }
Vector3 ToV3(const SharedModel::EngineVector3& position) { return {position.X, position.Y, position.Z}; }
SharedModel::EngineVector3 ToEngineV3(Vector3 position) { return {position.x, position.y, position.z}; }

void Pulse(Object& object, float scale, double duration) {
    // Starts from 1 and returns to 1, whatever scale the object had before the call.
    object.SetScale(Vector3(1));
    Tween::Scale(object, Vector3(scale), duration / 2).OnComplete([target = Handle<Object>(&object), duration] {
        if (target) Tween::Scale(*target, Vector3(1), duration / 2);
    });
}

Tween FadeColor(Graphic& graphic, Color to, double duration) {
    // The starting colour is read once, at the call, so a change of colour during the fade does
    // not shift its course.
    const auto step = [target = Handle<Graphic>(&graphic), from = graphic.Color(), to](float t) {
        if (target) target->SetColor(Lerp(from, to, t));
    };
    return Tween::Value(0, 1, duration, step, &graphic.Object()).Ease(Easing::Linear);
}

Tween FadeAway(Object& object, double duration) {
    // An existing group is used again. The fade starts at alpha 1 even if the group was fainter.
    auto& group = object.GetOrAdd<CanvasGroup>();
    return Tween::Value(1, 0, duration, [&group](float alpha) { group.SetAlpha(alpha); }, &object);
}

void PulseColor(Image& image, Color pulse, Color end, double duration) {
    FadeColor(image, pulse, duration / 2).OnComplete([target = Handle<Image>(&image), end, duration] {
        if (target) FadeColor(*target, end, duration / 2);
    });
}

void SetSprite(Image& image, std::shared_ptr<Sprite> sprite, bool nativeSize, ImageKind kind, bool isBar) {
    // Without a sprite nothing changes, neither the picture nor its kind or size.
    if (!sprite) return;
    image.SetSprite(std::move(sprite));
    if (nativeSize) image.SetNativeSize();
    // A bar is filled whatever kind was asked for.
    image.SetKind(isBar ? ImageKind::Filled : kind);
}

void SetPlaceholderText(TextField& field, std::string_view text) {
    if (field.Placeholder) field.Placeholder->SetText(text);
}

void Size(LayoutElement& element, float width, float height) {
    element.MinWidth = element.PreferredWidth = width;
    element.MinHeight = element.PreferredHeight = height;
    element.Refresh();
}

std::vector<Handle<Object>> GetAllChildren(const Object& parent) {
    return {parent.Children().begin(), parent.Children().end()};
}

void DestroyChildSceneObjects(Object& parent) {
    // Walks a copy of the list, because destroying a child may change the parent's own list.
    for (const Handle<Object>& child : GetAllChildren(parent))
        if (child && child->Tag != "DoNotDestroy") child->Destroy();
}

void PureDestroyChildren(Object& parent) {
    DestroyChildSceneObjects(parent);
    // The children are read again after the destruction, and again as a copy, since each SetParent
    // takes one out of the parent's list.
    for (const Handle<Object>& spared : GetAllChildren(parent)) spared->SetParent(nullptr);
}

void MakeG0AsSameLayer(Object& object, int layer, bool childrenOnly) {
    if (!childrenOnly) return object.SetLayer(layer);
    for (const auto& child : object.Children()) child->SetLayer(layer);
}

// Keeps the running passes on the object itself, so that a later call can find and stop them. It
// waits before each pass: 3 passes set the layer after about 0.1, 0.2 and 0.3 s.
struct LayerPasses : Component {
    Routine Run(int layer, int passes) {
        for (; passes > 0; --passes) {
            co_await Wait(0.1);
            Object().SetLayer(layer);
        }
    }
    Routine Running;
    COMPONENT
};
DESCRIBE_COMPONENT(LayerPasses, Component)
END

void SetSceneObjectLayerRecursively(Object& target, int layer, int passes) {
    // Comes before the early return, or passes still running would put the older layer back after
    // an immediate change.
    if (auto* const earlier = target.Get<LayerPasses>()) earlier->Running.Stop();
    if (passes < 1) return target.SetLayer(layer);
    auto& component = target.GetOrAdd<LayerPasses>();
    component.Running = component.Run(layer, passes);
}

Component& CopyComponent(Object& destination, const Component& component) {
    const ComponentClass& kind = component.Class();
    Component& copy = destination.Add(kind);
    // The cast to void* gives the address of the whole object, not of its Component base, and so
    // matches the record type of its actual class.
    Core::CopyRecord(kind.Type(), dynamic_cast<void*>(&copy), dynamic_cast<const void*>(&component));
    return copy;
}

void TryInvoke(const std::function<void()>& action) {
    // An empty function is skipped, since calling it would throw.
    if (action) World::Guard("a callback", action);
}

}  // namespace TenvoEngine
