#pragma once
#include "Engine/Canvas/LayeredImage.h"

namespace SharedModel {
struct ShipDesign;
}

namespace Orvane2 {

// A ship on a canvas, seen from outside. The image is emptied where nobody knows the ship.
void ShowHull(Engine::LayeredImage& image, const SharedModel::ShipDesign* design);

}  // namespace Orvane2
