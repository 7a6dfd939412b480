#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

enum class BonusType : int;
struct Character;
struct Ship;
struct ShipLayout;

// What room combos and the crew inside multiply a placed room's work by, for each kind of bonus.
struct LayoutBonuses {
    using BonusTotals = OrderedMap<BonusType, double>;

    // Shares such as 0.25, from a combo total in percent and from the crew.
    static double GetBonusModifierFromCombo(BonusType type, const BonusTotals& bonuses);
    double GetBonusModifierFromCharacters(BonusType type, const Ship& ship,
                                          const std::vector<Character*>& inRoomCharacters) const;

    // 1 and both shares.
    double GetFullBonusModifier(BonusType type, const Ship& ship, const std::vector<Character*>& inRoomCharacters,
                                const BonusTotals& bonuses) const;
    double GetFullBonusModifier(int roomId, BonusType type, const Ship& ship) const;
    BonusTotals GetAllBonusModifier(int roomId, const Ship& ship) const;
    // 1 and the share of the combos, or of the crew.
    BonusTotals GetTotalRoomComboBonusModifier(int roomId, const Ship& ship) const;
    BonusTotals GetTotalRoomCharacterBonusModifier(int roomId, const Ship& ship) const;

private:
    std::vector<Character*> CrewOf(int roomId, const Ship& ship) const;
    TOPIC_OF(ShipLayout)
};

}  // namespace SharedModel
