#include "Orvane2/Battle/Result.h"

#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/Models/Battle.h"

namespace Orvane2 {

ResultPanelType ResultFor(SharedModel::ShipGroupType side, SharedModel::OutcomeType outcome) {
    using enum SharedModel::ShipGroupType;
    const bool hasAttackerWon = outcome == SharedModel::OutcomeType::AttackerWon,
               hasDefenderWon = outcome == SharedModel::OutcomeType::DefenderWon;
    if (side == Unknown || (!hasAttackerWon && !hasDefenderWon)) return ResultPanelType::Draw;
    return hasAttackerWon == (side == Attacking) ? ResultPanelType::Win : ResultPanelType::Defeat;
}

}  // namespace Orvane2
