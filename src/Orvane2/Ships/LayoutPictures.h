#pragma once
#include "Engine/Render/Painter.h"
#include "Engine/Routine.h"

// Pictures of the player's saved layouts, for the list in which one is chosen.
namespace Orvane2 {

class ShipBaseEntity;

// Takes one of the ship as it stands now, in place of an older one. Null where it could not be taken or kept.
Engine::Operation<std::shared_ptr<Engine::Texture>> CaptureLayout(ShipBaseEntity& ship, int layoutId);
// The one that was taken last; null where there is none.
std::shared_ptr<Engine::Texture> LayoutPicture(int shipId, int layoutId);

}  // namespace Orvane2
