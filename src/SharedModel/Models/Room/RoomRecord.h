#pragma once

#include "SharedModel/AssetIdSet.h"
#include "SharedModel/DesignBaseModel.h"
#include "SharedModel/Models/RoomTypes.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"

namespace SharedModel {

struct GamePlayer;
struct RoomDesign;

// What is stored of a room, and its design.
struct RoomRecord : BaseModel {
    static constexpr int ROOM_SWITCH_TIME = 3600;  // the longest time of a switch to a design of the same level

    double PowerGenerated = 0;  // of a reactor in a battle
    int RoomDesignId = 0;
    int ShipId = 0;
    SharedModel::RoomStatus RoomStatus = SharedModel::RoomStatus::Normal;
    std::optional<DateTime> ManufactureStartDate;  // of the running production, or of the first item of the queue
    std::optional<DateTime> ConstructionStartDate;
    int RandomSeed = 0;
    int Manufactured = 0;  // before the start date, and not yet collected
    std::optional<int> UpgradeRoomDesignId;
    int CapacityUsed = 0;
    Text SalvageString = "";                      // what a battle brought in, as a reward
    Text ManufactureString = "";                  // the queue of items; in a recycling room the ids of the blended crew
    Text TargetManufactureString = "";            // a second queue
    std::vector<AILayout> PreviousAILayoutsJson;  // the commands of the room while it is off the grid
    std::optional<DateTime> FreeDailyAmmoRushUpdatedAt;

    // The room's place in the active layout, set by whoever places it or sets up a battle.
    std::shared_ptr<SharedModel::RoomLayout> RoomLayout;
    SharedModel::GamePlayer* GamePlayer = nullptr;  // the side that owns the room in a battle
    int defenceEnhance = 0;

    const SharedModel::RoomDesign* RoomDesign() const {
        return DesignBaseModel<SharedModel::RoomDesign>::FindById(RoomDesignId);
    }
    // For rules: a blank design where there is none.
    const SharedModel::RoomDesign& Design() const;
    SharedModel::RoomType RoomType() const;
    SharedModel::CategoryType CategoryType() const;
    Text RoomName() const;
    int Level() const;
    bool CanEquipItems() const;
    bool IsTrainingRoom() const;
    int ModuleCapacity() const;

    // The time that the room goes by: its battle's while it stands in one, else the device's or the server's.
    DateTime Now() const;
    DateTime ServerNow() const;

    std::string ToLogName() const;
    AssetIdSet GetPreloadAssetIdSet() const;

    // Whether the signed-in player has placed the room, and where.
    bool IsOwnedByUser() const;
    SharedModel::RoomLayout* UserRoomLayout() const;

    // ---- Named, but read by nobody ----
    int TotalDefenceBonus() const;
    TOPIC_OF(Room)
};

}  // namespace SharedModel
