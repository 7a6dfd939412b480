#pragma once
#include "Engine/Canvas/Layout.h"
#include "Engine/Stage/Stage.h"

namespace Engine {

// What canvases show, at a place of the world: labels, pictures, bars, buttons, rows. They lie on the rectangles of its
// object and of those below, are laid out and touched as on a screen, and take one place in the order of the world.
class WorldCanvas : public StageGraphic {
public:
    // How large a unit is on the screen, in units of its canvases. Below the first one small writing fades out. What
    // has to be read from anywhere grows about its place up to the second one, but not in pictures within the screen.
    float LeastScale = 0, KeptScale = 0;
    float GrowthIn(const View& view) const;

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
