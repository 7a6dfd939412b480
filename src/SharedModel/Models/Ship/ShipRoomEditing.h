#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

enum class RoomStatus : int;
enum class RoomType : int;
struct ParseObject;
struct Room;
struct RoomLayout;
struct Ship;

// Placing, moving, swapping and storing rooms. Whatever is refused changes nothing.
struct ShipRoomEditing {
    // Whether a room of the design fits there, as if the excluded room did not stand.
    bool CanPlaceIntoShip(int roomDesignId, int column, int row, std::optional<int> excludeRoomId = {}) const;
    // Column and row -1 are the inventory.
    bool MoveAndValidateRoomLayout(int roomId, int column, int row, bool& isMoveIntoShip, bool& isMoveIntoInventory);
    bool BuildAndValidateRoomLayout(const Room& purchasedRoom, int column, int row);
    // The room knows already what it is made into.
    bool UpgradeAndValidateRoomLayout(const Room& upgradedRoom);
    bool SetRoomLayoutStatus(int roomId, RoomStatus roomLayoutStatus, std::optional<DateTime> constructionEndDate);
    bool ResetAmmo(int roomId);
    // Rooms of equal size exchange their cells; a room from the inventory takes the place of the other one if it fits.
    bool SwapRoomLayout(const Room& room, const Room& swapRoom);
    bool RemoveRoomLayout(int roomId);
    // What speaks against taking a placed room off the ship, as the player reads it; none where nothing does.
    struct Objection {
        std::string Title, Text;
    };
    std::optional<Objection> WhyNotStored(const Room& room) const;
    // The gas or minerals that the other stores cannot take.
    ParseObject StockLostWith(const Room& room) const;
    bool AddRoomLayout(std::shared_ptr<RoomLayout> roomLayout);

    bool IsRoomDeployed(int roomId) const;
    std::vector<std::shared_ptr<RoomLayout>> ActiveRoomLayoutsToList(std::optional<int> excludeRoomId = {}) const;
    // Placed and not under its first construction. A mission's ship has every room.
    bool HasRoomOfType(RoomType roomType) const;
    // The shortest way through touching rooms, from the oxygen room to this one; empty where there is none.
    std::vector<Room*> GetListConnectedRoomToOxygenFromTargetRoomLayout(const RoomLayout& roomLayout) const;
    TOPIC_OF(Ship)
};

}  // namespace SharedModel
