#pragma once
#include "Engine/Canvas/Graphic.h"
#include "Engine/Figures/AnimationState.h"
#include "Engine/Figures/Skeleton.h"
#include "Engine/Stage/Stage.h"

// Figures in the world and on a canvas. Both move by themselves while their object is active.
namespace Engine {

// What both have in common.
class Figure {
public:
    virtual ~Figure() = default;
    // Made at the first call. Throws when the file of the figure is missing.
    Engine::Skeleton& Skeleton();
    Engine::AnimationState& AnimationState();
    Core::Event<> MeshUpdated;  // after every move; materials may be replaced in it

protected:
    Core::Text _figure, _build, _skin, _animation;
};

class SkeletonRenderer : public StageGraphic, public Figure {
public:
    void Update() override;
    void Paint(StagePainter& stage) const override;
    Box LocalBounds() const override;
    COMPONENT
};

// Stands on the middle of the lower edge of its rectangle and is as high as that.
class SkeletonGraphic : public Graphic, public Figure {
public:
    void Update() override;
    void Paint(Painter& painter) const override;
    COMPONENT
};

// Moves its object with a bone of a figure.
class BoneFollower : public Component {
public:
    Handle<SkeletonRenderer> Renderer;
    void SetBone(std::string_view name);
    void LateUpdate() override;
    COMPONENT
};

}  // namespace Engine
