#pragma once
#include "SharedModel/Models/Point.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"

namespace SharedModel {

struct Item;
struct Room;
struct ShipDesign;
enum class ActivationType : int;

ENUM(ShipLayoutType, ACTIVE = 0, TEMPLATE = 1)

// The placed rooms by their ids.
using RoomLayoutMap = OrderedMap<int, std::shared_ptr<RoomLayout>>;

struct ShipLayoutJson {
    RoomLayoutMap RoomLayouts;
    RECORD
};

// What is stored of a layout.
struct LayoutRecord : BaseModel {
    int ShipId = 0;
    int ShipDesignId = 0;
    std::shared_ptr<ShipLayoutJson> Json = std::make_shared<ShipLayoutJson>();  // copies of the layout share it
    Text Name = "";
    SharedModel::ShipLayoutType ShipLayoutType = SharedModel::ShipLayoutType::ACTIVE;
    DateTime UpdatedAt = Core::Clock::RecordTime();
    std::optional<int> CurrentShipSkinDesignId;
    bool DisablePlayerMissionInBattle = false;

    const SharedModel::ShipDesign* ShipDesign() const;
    const RoomLayoutMap& RoomLayouts() const { return Json->RoomLayouts; }
    RoomLayoutMap& RoomLayouts() { return Json->RoomLayouts; }
    std::vector<std::shared_ptr<RoomLayout>> DeployedRooms() const;

    int TotalCrewsOnBoard() const;
    // On request with its ammunition built up to the time, which is now where none is given.
    RoomLayout* GetRoomLayout(int roomId, std::optional<DateTime> dateTime = {}, bool refreshAmmo = false) const;
    RoomLayout* GetCharacterRoomLayout(int characterId) const;
    CharacterLayout* GetCharacterLayout(int characterId, RoomLayout*& roomLayout) const;
    CharacterLayout* GetCharacterLayout(int roomId, int characterId) const;
    // Only the top left cell of a room counts.
    RoomLayout* GetRoomLayoutFromCoordinate(int row, int column) const;

    // A room that is not placed stands for the inventory.
    bool MoveItemLayout(int fromRoomId, int toRoomId, int itemId, int itemDesignId);
    bool MoveCharacterLayout(int fromRoomId, int toRoomId, int characterId);

    static std::vector<GridCell> BuildLayoutCoordinates(int row, int column, int rows, int columns);
    std::vector<GridCell> BuildUsedLayout(int ignoreRoomId, const List<Room>& roomsOnLayout) const;

    // What an attacker gets: a tenth of the stock, and half of what the rooms have produced.
    ParseObject GetBattleLootResourceParseObject(const Item* gas, const Item* mineral,
                                                 const List<Room>& roomsOnLayout) const;
    std::string ToString() const;
    void AfterRead();

    // ---- Named, but read by nobody ----
    static std::vector<GridCell> CleanConflictingLayout(const std::vector<GridCell>& roomLayout,
                                                        const std::vector<GridCell>& usedLayout);
    static bool IsLayoutAvailable(const std::vector<GridCell>& roomLayout, const std::vector<GridCell>& usedLayout,
                                  ActivationType activationType);
};

}  // namespace SharedModel
