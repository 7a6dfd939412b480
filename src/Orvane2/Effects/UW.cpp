/*
 * Sets a scroll speed in the graphic's shader while enabled and takes it away afterwards.
 */
#include "Orvane2/Effects/UW.h"

#include "Engine/Stage/Stage.h"

namespace Orvane2 {

using Engine::StageGraphic;

DESCRIBE_COMPONENT(UW, Engine::Component)
    MEMBERS(ScrollX, ScrollY)
END

static const Engine::ShaderProperty Speed("_UVScrollSpeed");

void UW::OnEnable() {
    // Speeds of 0.5 go in as -0.5, which turns the direction round.
    if (auto* const graphic = Object().Get<StageGraphic>()) graphic->SetValue(Speed, {-ScrollX, -ScrollY, 0, 0});
}

void UW::OnDisable() {
    if (auto* const graphic = Object().Get<StageGraphic>()) graphic->ClearValue(Speed);
}

}  // namespace Orvane2
