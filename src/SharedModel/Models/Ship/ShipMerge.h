#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

struct Achievement;
struct ApiResponseBase;
struct Character;
struct ImpactedUserData;
struct Item;
struct ORVTask;
struct ORVUser;
struct Research;
struct Room;
struct RoomLayout;
struct Ship;
struct ShipLayout;
struct UserMission;

// Changed records as a server sends them, by their ids.
template <class T>
using ChangedRecords = OrderedMap<int, std::shared_ptr<T>>;

// Takes over the records that a request changed. The ship keeps its own objects, because views are bound to them, and
// tells its watchers once for each kind of record.
struct ShipMerge {
    void UserImpactComesIn(const ApiResponseBase& response);
    void UserImpactComesIn(const ImpactedUserData& changes);

    void UpdateOrCreateUserRooms(const ChangedRecords<Room>& changes);
    void UpdateOrCreateUserItems(const ChangedRecords<Item>& changes);
    void UpdateOrCreateUserCharacter(const ChangedRecords<Character>& changes);
    void UpdateOrCreateRoomLayout(const ChangedRecords<RoomLayout>& changes);
    void UpdateOrCreateShipLayout(const ChangedRecords<ShipLayout>& changes);
    void UpdateOrCreateUserTasks(const ChangedRecords<ORVTask>& changes);
    void UpdateOrCreateUserMissions(const ChangedRecords<UserMission>& changes);
    void UpdateOrCreateUserResearches(const ChangedRecords<Research>& changes);
    void UpdateOrCreateUserShips(const ChangedRecords<Ship>& changes);
    void UpdateOrCreateUsers(const ChangedRecords<ORVUser>& changes);
    void UpdateOrCreateUserAchievement(const ChangedRecords<Achievement>& changes);
    TOPIC_OF(Ship)
};

}  // namespace SharedModel
