#pragma once
#include "Engine/Canvas/Layout.h"
#include "Engine/Stage/Stage.h"

namespace Engine {

// What canvases show, at a place of the world: labels, pictures, bars, buttons, rows. They lie on the rectangles of its
// object and of those below, are laid out and touched as on a screen, and take one place in the order of the world.
class WorldCanvas : public StageGraphic {
public:
    // Small writing fades out where a unit covers fewer pixels than this, at a screen height of 1080.
    float LeastScale = 0;
    // What has to be read from anywhere grows about its place, until a unit has this many units of a screen's canvas.
    // Pictures of the world within the screen show it as it is.
    float KeptScale = 0;

    void Paint(StagePainter& stage) const override;
    Box LocalBounds() const override;
    void OnEnable() override;
    void OnDisable() override;
    COMPONENT

    static const std::vector<WorldCanvas*>& All();

private:
    friend class Canvas;
    CanvasLayout _layout;
};

}  // namespace Engine
