/*
 * Describes the bundle of changed player records field by field, with the model headers included
 * to complete the types its maps and pointers refer to.
 */
#include "SharedModel/Apis/ImpactedUserData.h"

#include "SharedModel/Models/Achievement.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Galaxy/UserStarSystem.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/League.h"
#include "SharedModel/Models/Message.h"
#include "SharedModel/Models/ORVTask.h"
#include "SharedModel/Models/ParseObject.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/User/SharedUser.h"
#include "SharedModel/Models/UserDungeonData.h"
#include "SharedModel/Models/UserMission.h"

namespace SharedModel {

// ShouldSave stands apart under LOCAL_MEMBERS, away from the record fields. UserDungeonData has a
// line of its own because it alone sets an explicit key, "dungeon", while the MEMBERS lists hold
// plain names. A new map must be added here as well as in the struct.
DESCRIBE(ImpactedUserData)
    LOCAL_MEMBERS(ShouldSave)
    MEMBERS(UpdatedCharacters, UpdatedItems, UpdatedRoomLayouts, UpdatedRooms, UpdatedShipLayouts, UpdatedUsers,
            UpdatedUserTasks, UpdatedShips, UpdatedUserMissions, UpdatedMessages, UpdatedResearches, UpdatedFriends,
            UserLeagues, UpdatedUserStarSystems, UpdatedBattleShips, RewardObject)
    MEMBER(UserDungeonData, Key("dungeon"))
    MEMBERS(UpdatedAchievements)
END

}  // namespace SharedModel
