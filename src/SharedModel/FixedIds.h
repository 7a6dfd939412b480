#pragma once

namespace SharedModel {

// Designs that screens and rules ask for by id, beside those in Constant.h. The world must hold them.
namespace FixedIds {
// research
inline constexpr int ShipScanResearch = 9, MarketResearch = 80, ModuleResearch = 97, GalaxyResearch = 193,
                     DoorControlResearch = 194;
// art
inline constexpr int LobbySceneAsset = 2800, MissileImpactAsset = 16315, GroundBattleRing = 11430,
                     OwnGroundBattleRing = 11431;
// Old Tern, who guides, and speaks in stories that name nobody
inline constexpr int OldTern = 190;
}  // namespace FixedIds

}  // namespace SharedModel
