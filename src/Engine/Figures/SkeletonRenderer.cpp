/*
 * Figures that stand in the world or on a canvas, and objects that hang on their bones. A figure
 * makes its skeleton and animation state together at first need and keeps both until another
 * figure is chosen. Each Update goes through Move, which advances the animation, measures how far
 * the object has travelled and poses the skeleton from both; Paint turns that pose into triangles
 * through Draw. BoneFollower reads a bone from the same skeleton, so it follows whatever pose was
 * set last.
 */
#include "Engine/Figures/SkeletonRenderer.h"

#include <glm/ext/matrix_transform.hpp>
#include <glm/ext/quaternion_trigonometric.hpp>
#include <glm/geometric.hpp>
#include <glm/matrix.hpp>

#include "Engine/Figures/CharacterSkinOptimiserController.h"
#include "Engine/World.h"

namespace Engine {

DESCRIBE_COMPONENT(SkeletonRenderer, StageGraphic)
    MEMBER(_figure, Key("Figure"))
    MEMBER(_build, Key("Build"))
    MEMBER(_skin, Key("Skin"))
    MEMBER(_animation, Key("Animation"))
END

DESCRIBE_COMPONENT(SkeletonGraphic, Graphic)
    MEMBER(_figure, Key("Figure"))
    MEMBER(_build, Key("Build"))
    MEMBER(_skin, Key("Skin"))
    MEMBER(_animation, Key("Animation"))
    MEMBER(_height, Key("Height"))
END

DESCRIBE_COMPONENT(BoneFollower, Component)
    MEMBER(Renderer)
    MEMBER(_bone, Key("Bone"))
END

// ---- Figure ----

Figure::Parts& Figure::Get() const {
    // Const callers get here too, so _parts is mutable. A missing figure throws, which is why
    // callers that may meet one ask HasFigure() first.
    if (_parts) return *_parts;
    const std::shared_ptr<const SkeletonData> data = SkeletonData::Find(_figure);
    if (!data) throw Core::ArgumentError("There is no figure " + _figure.Value());
    _parts = std::make_shared<Parts>(Parts{Engine::Skeleton(data), Engine::AnimationState(data)});
    _parts->SetBuild(_build);
    _parts->Skeleton.SetSkin(data->FindSkin(_skin));
    if (!_animation.IsNullOrEmpty()) _parts->State.Set(0, _animation, true);
    return *_parts;
}

Skeleton& Figure::Skeleton() const { return Get().Skeleton; }
AnimationState& Figure::AnimationState() const { return Get().State; }
// Only drops the parts; the next Get() makes new ones. They start again with _skin and _animation
// as these fields stand.
void Figure::SetFigure(std::string_view figure, std::string_view build) {
    _figure = Core::Text(std::string(figure)), _build = Core::Text(std::string(build));
    _parts.reset();
}
void Figure::SetBuild(std::string_view name) { Get().SetBuild(name); }

void Figure::Move(const Object& object, float size) {
    // Nobody walks that far in a frame: it was put there.
    static constexpr float farthest = 10;
    if (!HasFigure()) return;
    const auto seconds = static_cast<float>(World::Current().FrameTime());
    Engine::AnimationState& state = AnimationState();
    // Update may raise events whose listeners call SetFigure, which resets _parts. Without this
    // copy, `state` would refer to freed memory while its own Update still runs.
    const std::shared_ptr<Parts> kept = _parts;  // whoever hears of its end may choose another figure
    state.Update(seconds);
    const Matrix4& matrix = object.WorldMatrix();
    // At the first move there is no earlier place, so the way is zero.
    const Vector3 place(matrix[3]), way = place - _place.value_or(place);
    _place = place;
    Vector2 moved(0);
    if (way != Vector3(0)) {
        const float side = Skeleton().ScaleX < 0 ? -size : size;
        // The way becomes a direction in the object's own space (w = 0 leaves out its position)
        // and is then counted in figure units. With size 2, an object without turn or scale that
        // goes 4 to the right has moved 2, or -2 if the skeleton is mirrored.
        moved = Vector2(glm::inverse(matrix) * Vector4(way, 0)) / Vector2(side, size);
        if (glm::length(moved) > farthest) moved = {0, 0};
    }
    // Both are fetched anew, since a listener may have changed the figure during Update.
    Skeleton().Place(AnimationState().Pose(), seconds, moved);
    MeshUpdated();
}

const Skeleton::Shapes& Figure::Draw(const Matrix4& transform, float pixelsPerUnit, uint32_t color) const {
    const Engine::Skeleton& skeleton = Skeleton();
    // An unpacked skeleton is drawn all the same, and asks again at each draw until it is packed.
    // The pointer in the request names the skeleton but shares ownership of the whole Parts.
    if (!skeleton.IsPacked(pixelsPerUnit))
        CharacterSkinOptimiserController::Instance().OptimiseCharacterSkin(
            {std::shared_ptr<Engine::Skeleton>(_parts, &_parts->Skeleton), pixelsPerUnit, [this] { SkinOptimised(); },
             PriorityOptimisation});
    return skeleton.Draw(transform, color);
}

// ---- SkeletonRenderer ----

void SkeletonRenderer::Update() {
    Move(Object(), 1);
    Changed();
}

void SkeletonRenderer::Paint(StagePainter& stage) const {
    const Matrix4& transform = Object().WorldMatrix();
    if (!stage.Sees(LocalBounds(), transform)) return;
    const uint32_t color = Pack(CornerColor());
    const Engine::Skeleton::Shapes& shapes = Draw(transform, stage.PixelsPerUnit(transform), color);
    // Stands after Draw, so a figure whose colour has a zero top byte still asks for its packing.
    if (shapes.Indices.empty() || color >> 24 == 0) return;
    for (size_t i = 0; i < DrawnTimes(); ++i) {
        std::shared_ptr<Engine::Material> material = DrawnMaterial(i);
        if (!material) material = Skeleton().Data().Material;
        stage.Add(transform, SortingLayer(), Order(), std::move(material))
            .Triangles(shapes.Vertices, shapes.Indices, shapes.Texture);
    }
}

// ---- SkeletonGraphic ----

void SkeletonGraphic::Update() {
    Move(Object(), UnitSize());
    Changed();
}

void SkeletonGraphic::Paint(Painter& painter) const {
    const Rectangle& place = Object().Rectangle();
    const float size = UnitSize();
    // Without a height there is no scale to draw with. A rectangle 44 high with _height 22 gives 2
    // per unit.
    if (size <= 0 || !HasFigure()) return;
    const Matrix4 toFeet = glm::translate(painter.Transform, {place.Center().x, place.Y, 0});
    const Matrix4 transform = glm::scale(toFeet, {size, size, 1});
    // The length of the first column is the whole horizontal scale: a painter that scales by 1.5
    // and a size of 2 give 3.
    const Engine::Skeleton::Shapes& shapes =
        Draw(transform, glm::length(Vector3(transform[0])), Pack(Tinted(Color()), painter.Alpha));
    if (!shapes.Indices.empty()) painter.Triangles(shapes.Vertices, shapes.Indices, shapes.Texture);
}

// ---- BoneFollower ----

void BoneFollower::LateUpdate() {
    if (!Renderer || !Renderer->HasFigure()) return;
    const std::optional<Frame> frame = Renderer->Skeleton().FindFrame(_bone.Value());
    if (!frame) return;
    Object().SetWorldPosition(Renderer->Object().ToWorld(Vector3(frame->Point, 0)));
    // The angle between the bone's Up and the Y axis, counter-clockwise: Up (0, 1) gives 0, Up
    // (-1, 0) gives a quarter turn.
    Object().SetRotation(glm::angleAxis(std::atan2(-frame->Up.x, frame->Up.y), Vector3(0, 0, 1)));
}

}  // namespace Engine
