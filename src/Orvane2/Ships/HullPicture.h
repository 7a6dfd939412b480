#pragma once
#include "Engine/Canvas/LayeredImage.h"

namespace SharedModel {
struct Ship;
struct ShipDesign;
}  // namespace SharedModel

// Ships on a canvas, seen from outside.
namespace Orvane2 {

// As it was built. The image is emptied where nobody knows the ship.
void ShowHull(Engine::LayeredImage& image, const SharedModel::ShipDesign* design);
// In its paint.
void ShowHull(Engine::LayeredImage& image, const SharedModel::Ship& ship);

}  // namespace Orvane2
