#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

struct AILayout;
struct Character;
struct CharacterLayout;
struct Item;
struct Room;
struct RoomLayout;
struct Ship;
enum class StatsEnhancementType : int;

// Placing crew, modules and AI commands in the active layout. A room that is not placed stands for the inventory.
// Whatever is refused changes nothing.
struct ShipCrewEditing {
    // One crew member for each column of the room. Who comes back from the inventory takes up its old commands and
    // those of its old items that are still free.
    bool MoveCharacterLayout(int fromRoomId, int toRoomId, int characterId);
    bool IsRoomCapacityValid(const RoomLayout& toRoomLayout) const;
    int ModuleCapacityOf(const Room& room) const;  // as wide as the room is, and as research allows
    bool MoveItemLayout(int fromRoomId, int toRoomId, int itemId);
    // Without a look at the capacity.
    bool AddItemToRoomLayout(int roomId, int itemId, int itemDesignId);
    bool RemoveItemFromRoomLayout(int roomId, int itemId);

    // What a crew member wears and does in the active layout; null for one in the inventory.
    CharacterLayout* GetCharacterLayout(int characterId) const;
    CharacterLayout* GetCharacterLayout(int characterId, RoomLayout*& roomLayout) const;
    CharacterLayout* GetCharacterLayout(int roomId, int characterId, RoomLayout*& roomLayout) const;
    RoomLayout* GetCharacterRoomLayout(int characterId) const;
    // One for each crew member of the ship, null for those in the inventory.
    std::vector<CharacterLayout*> GetCharacterLayouts() const;

    // AI commands by their position in the list of a room, or of a crew member in a room.
    bool AddRoomLayoutAction(int roomId, int conditionTypeId, int actionTypeId);
    bool EditRoomLayoutAction(int roomId, int index, int conditionTypeId, int actionTypeId);
    bool RemoveRoomLayoutAction(int roomId, int index);
    bool MoveRoomLayoutAction(int roomId, int fromIndex, int toIndex);
    // Only what the target room may do.
    bool CopyRoomLayoutAction(int fromRoomId, int toRoomId);
    std::vector<AILayout> ListAILayoutsToCopy(int fromRoomId, int toRoomId) const;

    bool AddCharacterLayoutAction(int roomId, int characterId, int conditionTypeId, int actionTypeId);
    bool EditCharacterLayoutAction(int roomId, int characterId, int index, int conditionTypeId, int actionTypeId);
    bool RemoveCharacterLayoutAction(int roomId, int characterId, int index);
    bool MoveCharacterLayoutAction(int roomId, int characterId, int fromIndex, int toIndex);
    bool CopyCharacterLayoutAction(int fromRoomId, int fromCharacterId, int toRoomId, int toCharacterId);

    // ---- Named, but read by nobody ----
    OrderedMap<const Item*, OrderedMap<StatsEnhancementType, double>> ListCharacterEquipmentStats(
        const Character& character) const;
    bool SwapRoomLayoutAction(int roomId, int index, int swapIndex);
    bool SwapCharacterLayoutAction(int roomId, int characterId, int index, int swapIndex);
    TOPIC_OF(Ship)
};

}  // namespace SharedModel
