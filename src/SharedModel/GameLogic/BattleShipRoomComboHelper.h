#pragma once

namespace SharedModel {

enum class BonusType : int;
struct Room;

// The bonuses that the rooms of a side get in battle from their neighbours and their crew.
struct BattleShipRoomComboHelper {
    // 1 and both shares.
    double GetBonusModifier(const Room& room, BonusType type) const;
};

}  // namespace SharedModel
