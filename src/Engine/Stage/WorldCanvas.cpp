#include "Engine/Stage/WorldCanvas.h"

#include <algorithm>

#include "Engine/Canvas/Canvas.h"

namespace Engine {

DESCRIBE_COMPONENT(WorldCanvas, StageGraphic)
    MEMBERS(LeastScale, KeptScale)
END

static std::vector<WorldCanvas*> canvases;

const std::vector<WorldCanvas*>& WorldCanvas::All() { return canvases; }

void WorldCanvas::OnEnable() {
    StageGraphic::OnEnable();
    canvases.push_back(this);
    Object().AskForLayout();
}

void WorldCanvas::OnDisable() {
    StageGraphic::OnDisable();
    std::erase(canvases, this);
}

Box WorldCanvas::LocalBounds() const { return Box::Flat(Object().Rectangle()); }

float WorldCanvas::GrowthIn(const View& view) const {
    if (KeptScale <= 0 || view.Target) return 1;
    return std::max(KeptScale * Canvas::UsualScale() / PixelsPerUnit(view, Object().WorldMatrix()), 1.0f);
}

void WorldCanvas::Paint(StagePainter& stage) const {
    constexpr float FadeSpan = 0.2f;
    float visible = 1;
    if (LeastScale > 0) {
        const float scale = stage.PixelsPerUnit(Object().WorldMatrix()) / Canvas::UsualScale();
        visible = std::clamp((scale / LeastScale - 1) / FadeSpan, 0.0f, 1.0f);
    }
    if (visible == 0) return;
    Painter& painter = stage.Add(*this);
    const float alpha = std::exchange(painter.Alpha, CornerColor().A * visible);
    DrawTree(Object(), painter, GrowthIn(stage.View()));
    painter.Alpha = alpha;
}

}  // namespace Engine
