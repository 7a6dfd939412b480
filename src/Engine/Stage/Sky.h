#pragma once
#include "Engine/Render/Drawing.h"
#include "Engine/Stage/Stage.h"

namespace Engine {

// Lies behind everything in the world, or behind its own sorting layer, and fills the view of each camera that sees it,
// with a picture or with a material alone. Where the screen is split, what reaches over the seam fades into it there.
class Sky : public StageGraphic {
public:
    void SetPicture(Core::Text path);

    void Paint(StagePainter& stage) const override;
    Box LocalBounds() const override { return {}; }
    COMPONENT

private:
    void PaintSeam(StagePainter& stage, const Sprite& sprite) const;

    Core::Text _picture;
    float _seam = 0;  // so many pixels on either side
    mutable std::shared_ptr<Drawing> _drawing;
};

}  // namespace Engine
