#pragma once
#include <optional>
#include <string>
#include <vector>

namespace SharedModel {

struct Item;
struct ItemDesign;
struct RoomDesign;
struct Ship;

// What the armory, the rearm screens and the ship ask about items and ammunition.
struct ItemManager {
    // Missiles, crafts and androids, in the order of the item table.
    static const std::vector<const ItemDesign*>& AmmoItemDesigns();
    static const ItemDesign* GetAmmoDesignByMissileDesignId(std::optional<int> missileDesignId);
    // The first item that the research unlocks; an empty design where there is none.
    static const ItemDesign& GetItemDesignByResearchDesignId(int researchDesignId);
    static const ItemDesign* GetTopLevelItemDesign(int rootItemDesignId);

    // The highest damage in a chain of upgrades. Ammunition hurts rooms and crew alike.
    static double GetHighestMissileSystemDamageByRootItemDesignId(int rootItemDesignId);
    static double GetHighestCraftSystemDamageByRootItemDesignId(int rootItemDesignId);

    // The same, then the first design of each chain that research has still to open.
    static std::vector<const ItemDesign*> GetAmmoCanBeBuiltForRoomEntity(const RoomDesign& roomDesign);
    // Whether the player has finished the research that the design needs.
    static bool IsAmmoSatisfyRequirement(const ItemDesign& ammoDesign);

    // The copies of an owned item that neither crew nor rooms use; 0 without a ship.
    static int Safely_GetQuantity(const Item& item, Ship* ship);

    // ---- Named, but read by nobody ----
    static double GetHighestMissileCharacterDamageByRootItemDesignId(int rootItemDesignId) {
        return GetHighestMissileSystemDamageByRootItemDesignId(rootItemDesignId);
    }
    static double GetHighestCraftCharacterDamageByRootItemDesignId(int rootItemDesignId) {
        return GetHighestCraftSystemDamageByRootItemDesignId(rootItemDesignId);
    }
    // The best ammunition of each chain that the room can build now.
    static std::vector<const ItemDesign*> GetAvailableAmmoCanBeBuiltForRoomEntity(const RoomDesign& roomDesign);
    // "3/5": the free copies and all of them.
    static std::string QuantityDisplay(const Item& item, Ship* ship);
};

}  // namespace SharedModel
