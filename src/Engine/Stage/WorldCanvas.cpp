#include "Engine/Stage/WorldCanvas.h"

#include <algorithm>

#include "Engine/Canvas/Canvas.h"

namespace Engine {

DESCRIBE_COMPONENT(WorldCanvas, StageGraphic)
END

static std::vector<WorldCanvas*> canvases;

const std::vector<WorldCanvas*>& WorldCanvas::All() { return canvases; }

void WorldCanvas::OnEnable() {
    StageGraphic::OnEnable();
    canvases.push_back(this);
    Object::CountChange();  // so that it is laid out
}

void WorldCanvas::OnDisable() {
    StageGraphic::OnDisable();
    std::erase(canvases, this);
}

Box WorldCanvas::LocalBounds() const { return Box::Flat(Object().Rectangle()); }

void WorldCanvas::Paint(StagePainter& stage) const {
    Painter& painter = stage.Add(*this);
    const float alpha = std::exchange(painter.Alpha, CornerColor().A);
    DrawTree(Object(), painter);
    painter.Alpha = alpha;
}

}  // namespace Engine
