#pragma once

namespace SharedModel {
enum class OutcomeType : int;
enum class ShipGroupType : int;
}  // namespace SharedModel

namespace Orvane2 {

// What a battle, of ships or on the ground, was for a player.
enum class ResultPanelType { Win, Defeat, Draw };
// Also a battle that nobody decided in its time is a draw.
ResultPanelType ResultFor(SharedModel::ShipGroupType side, SharedModel::OutcomeType outcome);

}  // namespace Orvane2
