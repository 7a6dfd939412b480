#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

struct Achievement;
struct BattleShip;
struct Character;
struct FriendUserData;
struct Item;
struct Message;
struct ORVTask;
struct ORVUser;
struct ParseObject;
struct Research;
struct Room;
struct RoomLayout;
struct Ship;
struct ShipLayout;
struct UserDungeonData;
struct UserLeague;
struct UserMission;
struct UserStarSystem;

// Changed records by id; null where none of that kind changed.
template <class T>
using ImpactMap = std::shared_ptr<OrderedMap<int, std::shared_ptr<T>>>;

// The player records that a response reports as changed. Each record's impact kind says what to do with it.
struct ImpactedUserData {
    bool ShouldSave = false;
    ImpactMap<Character> UpdatedCharacters;
    ImpactMap<Item> UpdatedItems;
    ImpactMap<RoomLayout> UpdatedRoomLayouts;
    ImpactMap<Room> UpdatedRooms;
    ImpactMap<ShipLayout> UpdatedShipLayouts;
    ImpactMap<ORVUser> UpdatedUsers;
    ImpactMap<ORVTask> UpdatedUserTasks;
    ImpactMap<Ship> UpdatedShips;
    ImpactMap<UserMission> UpdatedUserMissions;
    ImpactMap<Message> UpdatedMessages;
    ImpactMap<Research> UpdatedResearches;
    ImpactMap<FriendUserData> UpdatedFriends;
    ImpactMap<UserLeague> UserLeagues;
    ImpactMap<UserStarSystem> UpdatedUserStarSystems;
    ImpactMap<BattleShip> UpdatedBattleShips;
    std::shared_ptr<ParseObject> RewardObject;
    std::shared_ptr<SharedModel::UserDungeonData> UserDungeonData;
    ImpactMap<Achievement> UpdatedAchievements;
    RECORD
};

}  // namespace SharedModel
