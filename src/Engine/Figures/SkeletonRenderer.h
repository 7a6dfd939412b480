#pragma once
#include "Engine/Canvas/Graphic.h"
#include "Engine/Figures/AnimationState.h"
#include "Engine/Figures/Skeleton.h"
#include "Engine/Stage/Stage.h"

// Figures in the world and on a canvas. They move by themselves while they are active. A CanvasGroup without alpha
// hides them and lets them go on, for those who wait for the end of an animation.
namespace Engine {

// What both have in common.
class Figure {
public:
    virtual ~Figure() = default;
    // False when its file is missing; then nothing shows, and both of these fail.
    bool HasFigure() const { return _parts || SkeletonData::Find(_figure); }
    Engine::Skeleton& Skeleton() const;
    Engine::AnimationState& AnimationState() const;
    // Another one; what it wore and did is forgotten.
    void SetFigure(std::string_view figure, std::string_view build);
    void SetBuild(std::string_view name);
    // Raised after every move; whoever wants other materials than the figure has can set them there.
    Core::Event<> MeshUpdated;
    Core::Event<> SkinOptimised;        // it looks as it is dressed now
    bool PriorityOptimisation = false;  // it does not wait for its clothes as long as others

protected:
    // `size` is how large a unit is below the object.
    void Move(const Object& object, float size);
    const Engine::Skeleton::Shapes& Draw(const Matrix4& transform, float pixelsPerUnit, uint32_t color) const;

    Core::Text _figure = "Human", _build = "", _skin = "Default", _animation = "";

private:
    struct Parts {
        Engine::Skeleton Skeleton;
        Engine::AnimationState State;
        void SetBuild(std::string_view name) { Skeleton.SetBuild(name), State.SetBuild(name); }
    };
    Parts& Get() const;
    mutable std::shared_ptr<Parts> _parts;
    std::optional<Vector3> _place;  // in the world, at the last move
};

class SkeletonRenderer : public StageGraphic, public Figure {
public:
    void Update() override;
    void Paint(StagePainter& stage) const override;
    Box LocalBounds() const override { return HasFigure() ? Skeleton().Bounds() : Box{}; }
    COMPONENT
};

// Stands on the middle of the lower edge of its rectangle.
class SkeletonGraphic : public Graphic, public Figure {
public:
    void Update() override;
    void Paint(Painter& painter) const override;
    COMPONENT

private:
    float UnitSize() const { return Object().Rectangle().Height / _height; }
    float _height = 22;  // how many units the rectangle is high
};

// Moves and turns its object with a bone of a figure.
class BoneFollower : public Component {
public:
    Handle<SkeletonRenderer> Renderer;
    void SetBone(std::string_view name) { _bone = Core::Text(std::string(name)); }
    void LateUpdate() override;
    COMPONENT

private:
    Core::Text _bone = "";
};

}  // namespace Engine
