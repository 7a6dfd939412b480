#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

class AssetIdSet;
enum class ItemSubType : int;
enum class ObjectiveType : int;
enum class ResearchDesignType : int;
enum class RoomType : int;
struct Character;
struct DroneResourceData;
struct ORVTask;
struct Room;
struct RoomDesign;
struct Ship;

// Construction drones, lent crew and other questions.
struct ShipQueries {
    using Crew = std::vector<std::shared_ptr<Character>>;

    // The largest argument of the finished researches of a type; 0 without any.
    int HighestResearched(ResearchDesignType type) const;
    int GetTotalDroneCount() const;
    int TotalDroneInUse() const;
    bool HasFreeDrone() const { return TotalDroneInUse() < GetTotalDroneCount(); }
    void GetRoomsUnderConstruction(std::vector<Room*>& buildingRooms, std::vector<Room*>& upgradingRooms) const;
    // The drones of the signed-in player: those at work, the idle ones, and what is still to buy.
    static std::vector<DroneResourceData> GetDroidResourcesData();
    static DroneResourceData GetDroneInProgressData(Room& constructionRoom, std::string_view titleConcat);

    // What must be loaded before the ship is shown; for the player's own one also the rooms that can be bought.
    AssetIdSet GetPreloadAssetIdSet() const;

    bool CanProgressTask(const ORVTask& task, std::string_view argument, ObjectiveType objectiveType) const;
    bool CanProgressTaskBasicCheck(const ORVTask& task) const;

    std::vector<Room*> ActiveRoomLayoutsToRooms() const;
    int CountPlacedRoomsOfType(RoomType type) const;
    // Rooms of that root design whose level is at least the given one.
    int CountRoomsByRootRoomDesignAndLevel(int rootRoomDesignId, int level, bool includeInventory) const;
    // The same for the root and the level of a room design.
    int CountRoomsFromDesignUp(int roomDesignId, bool includeInventory) const;
    int CountCharactersByCharacterDesign(int characterDesignId) const;

    const RoomDesign* BestLaboratory() const;  // that works; null without one
    // Of the signed-in player's ship.
    static bool HasItemsOfTypeAvailable(ItemSubType itemType);  // some that no crew member wears
    bool IsHyperCoreRoomActive() const;

    Crew CharactersDonatedToAlliance() const;
    Crew CharactersCanBeDonatedToAlliance() const;
    Crew BorrowedCharacters() const;
    bool CanDonateCrewToAlliance(int& currentDonated, int& maxDonated) const;

    // ---- Named, but read by nobody ----
    // Of the signed-in player's ship.
    static bool GetHasLabRoom(Room*& labRoom);
    TOPIC_OF(Ship)
};

}  // namespace SharedModel
