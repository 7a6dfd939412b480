#pragma once
#include "Engine/Render/Painter.h"
#include "Engine/Routine.h"

namespace SharedModel {
struct Ship;
struct ShipLayout;
}  // namespace SharedModel

// Pictures of the player's saved layouts, for the list in which one is chosen.
namespace Orvane2 {

// Takes one of the ship alone, with its rooms as the layout has them, in place of an older one. Null where it could not
// be taken or kept.
Engine::Operation<std::shared_ptr<Engine::Texture>> CaptureLayout(const SharedModel::Ship& ship,
                                                                  const SharedModel::ShipLayout& layout);
// The one that was taken last; null where there is none.
std::shared_ptr<Engine::Texture> LayoutPicture(int shipId, int layoutId);

}  // namespace Orvane2
