#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

struct Character;
struct ConditionType;
struct GamePlayer;
struct InBattleEventRecord;
struct Room;
struct RoomList;
struct Ship;
enum class RoomType : int;

// Power, shield, evasion and the other numbers that a battle asks for. Shields and hit points count hundredths.
struct ShipBattleStats {
    // What the battle keeps on the ship.
    SharedModel::GamePlayer* GamePlayer = nullptr;
    bool IsInBattle = false;
    bool IsVulnerable = false;
    std::shared_ptr<SharedModel::InBattleEventRecord> InBattleEventRecord;
    std::set<int> ActivePoweredRoomIds;
    std::vector<std::shared_ptr<Character>> DeadCharacters;
    OrderedMap<int, std::vector<Character*>> RoomCharacters;
    List<Room> RoomsWithHp;  // the rooms in play; none outside battles
    List<Room> AntiCraftRooms;
    Room* TeleportRoom = nullptr;  // the first of the rooms in play
    double Shield = 0;
    int AvailableCloak = 0;  // in frames

    int AvailablePower() const;
    int UsedPower() const;
    int PowerLeft() const;
    int MaxPower() const;
    int OriginalTotalPower() const;  // stays as first read in the battle

    int MaxShield() const;  // stays as first read in the battle
    int TotalCurrentShield() const;
    double MaxShieldPure() const;
    bool GetShipShieldActive() const { return Shield > 0; }
    bool GetShipShieldActiveAfterMissileHit(double shieldDamage) const { return Shield > shieldDamage; }

    int TotalEvadePercentage() const;
    void DeductCloakEveryFrame() { AvailableCloak -= AvailableCloak > 0; }

    RoomList RoomsWithSystemPower() const;
    RoomList ListRoomHaveHp() const;
    RoomList ListRoomHaveMaxHp() const;
    Room* HyperspaceRoom() const;

    // Rooms whose hit points stand to a percentage of their full ones as the condition asks; RoomType::None is any.
    bool CheckRoomHpAgainstAPercentage(const ConditionType& conditionType, int percentage, RoomType roomType) const;
    RoomList ListSatisfiedRoomHpForConditionRoomForRoom(const ConditionType& conditionType, int percentage,
                                                        RoomType roomType) const;
    RoomList ListSatisfiedRoomHpForConditionRoomForCharacter(const ConditionType& conditionType,
                                                             const Character& character, int percentage,
                                                             RoomType roomType) const;

    // ---- Named, but read by nobody ----
    int TotalPilotPercentage() const;

private:
    mutable std::optional<int> _originalTotalPower, _maxShield;
    TOPIC_OF(Ship)
};

}  // namespace SharedModel
