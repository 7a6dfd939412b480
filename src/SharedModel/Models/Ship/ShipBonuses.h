#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

enum class BonusType : int;
struct ComboEffectHighlight;
struct Room;
struct Ship;

// The bonuses of the active layout with all of the ship's rooms; ShipLayout tells more of each.
struct ShipBonuses {
    using BonusTotals = OrderedMap<BonusType, double>;

    std::vector<ComboEffectHighlight> GetRoomComboLayoutHighlight(const Room& room) const;
    std::vector<ComboEffectHighlight> GetRoomComboAffectedHighlight(int row, int column, const Room& room) const;
    OrderedMap<int, BonusTotals> GetTotalRoomComboAffected(int row, int column, const Room& room) const;
    BonusTotals GetActiveRoomComboTotal(int roomId) const;

    double GetBonusModifier(int roomId, BonusType bonusType) const;
    BonusTotals GetAllBonusModifier(int roomId) const;
    BonusTotals GetTotalRoomComboBonusModifier(int roomId) const;
    BonusTotals GetTotalRoomCharacterBonusModifier(int roomId) const;
    TOPIC_OF(Ship)
};

}  // namespace SharedModel
