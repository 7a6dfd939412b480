#pragma once
#include "Engine/Render/Painter.h"

namespace SharedModel {
struct Ship;
struct ShipSkinDesign;
}  // namespace SharedModel

// Paint jobs of ships. The drawings stay as they are; their card takes the tones and the pattern of the skin's
// swatches.
namespace Orvane2 {

enum class TileableObjectType { ExteriorWeapon, RoomFrame, Room, ShipExterior };

// The one that the ship wears, or that of its hull; null where there is none.
const SharedModel::ShipSkinDesign* SkinOf(const SharedModel::Ship& ship);
// Null where the skin leaves that kind of thing as it is drawn.
std::shared_ptr<Engine::Material> SkinMaterial(const SharedModel::ShipSkinDesign* skin, TileableObjectType type);

}  // namespace Orvane2
