#pragma once
#include "SharedModel/Models/ShipLayout/LayoutCombos.h"

namespace SharedModel {

struct Ship;

// The bonuses that the rooms of a side get in battle from their neighbours and their crew, as shares: 0.25 is a quarter
// more. The rooms keep them until someone has them worked out anew.
class BattleShipRoomComboHelper {
public:
    using Shares = OrderedMap<BonusType, double>;

    // The combos are those of the layout as it stands now.
    explicit BattleShipRoomComboHelper(const Ship& ship);

    // 1 and both shares.
    double GetBonusModifier(const Room& room, BonusType type, double& characterModifier,
                            double& roomComboModifier) const;
    double GetBonusModifier(const Room& room, BonusType type) const;

    const Shares& RecalculateRoomComboOf(const Room& room) const;
    const Shares& RecalculateCharacterComboOf(const Room& room) const;
    // The rooms whose combos depend on this one.
    const std::vector<Room*>& GetAffectedRooms(const Room& triggerRoom) const;
    // A destroyed room triggers nothing.
    bool IsHighlightValidInBattle(const ComboEffectHighlight& highlight) const;
    static std::string ToLog(const Shares& shares);

private:
    const Ship& _ship;
    OrderedMap<int, LayoutCombos::Highlights> _highlights;
    OrderedMap<int, std::vector<Room*>> _affectedRooms;
};

}  // namespace SharedModel
