#pragma once
#include <array>

#include "SharedModel/AssetIdSet.h"
#include "SharedModel/Models/ParseObject.h"

namespace SharedModel {

struct ItemDesign;
struct RoomDesign;

ENUM(AmmoCategory, None = 0, Ammo = 1, Android = 2, Craft = 3, Module = 4, Charge = 5)

// The ammunition of a placed room: what is loaded, being built, and spent. Nothing ticks here: the stored dates tell
// what is built by a given time.
struct AmmoLayout {
    ParseObject AmmoManufacture;                 // the build queue
    ParseObject Ammo;                            // ready
    ParseObject AmmoUsed;                        // spent in battles and not yet rearmed
    ParseObject PreviousAmmoManufacture;         // the queue after the last update, which tells new orders apart
    std::optional<DateTime> ManufactureStartAt;  // of the unit at the head of the queue
    std::optional<DateTime> ManufactureEndAt;    // of the whole queue

    void UpdateBuiltAmmo(DateTime now);
    // Also keeps the ammunition to what the room may hold.
    void UpdateBuiltAmmo(const RoomDesign& roomDesign, DateTime now);

    void AddManufactureAmmo(int itemDesignId, int quantity);
    void AddAmmo(int itemDesignId, int quantity);
    void AddUsedAmmo(int itemDesignId, int quantity);
    // What a battle uses, or gives back where it is negative. It builds nothing: its clock is not that of the queue.
    void ConsumeAmmo(int itemDesignId, int quantity);
    void DeleteAmmo(const ItemDesign& itemDesign, int quantity);
    void ResetAmmo();
    void ForceBuiltAmmo();  // the whole queue
    // The used ammunition for which the room has space goes into the queue again; the rest is forgotten.
    ParseEntities UsedAmmoThatFits(const RoomDesign& roomDesign) const;
    void UpdateRearmAmmo(const RoomDesign& roomDesign);
    void RemoveUseless(bool removeNegative);

    const ParseEntity* GetAmmoObjectByMissileDesignId(int missileDesignId) const;
    ParseEntity GetTotalAmmoObject(int itemDesignId) const;

    double TimeRemaining() const;  // in seconds, until the whole queue is built
    double TotalBuildTime() const;
    int CapacityUsed() const;
    ParseObject TotalAmmo() const;
    static ParseObject CostOf(const ParseEntities& ammunition);
    AssetIdSet GetPreloadAssetIdSet() const;
    RECORD

    // ---- Named, but read by nobody ----
    void AddPreviousManufactureAmmo(int itemDesignId, int quantity);
    // Ammunition of the same root design is one family: its units become the first allowed design of it.
    void UpgradeAmmoToAllowed(const std::vector<const ItemDesign*>& allowed);
    void ClearInvalidAmmo(const std::vector<const ItemDesign*>& allowed);
    const ParseEntity* GetAmmoObject(int itemDesignId) const;
    const ParseEntity* GetAmmoManufactureObject(int itemDesignId) const;
    const ParseEntity* GetUsedAmmoObject(int itemDesignId) const;
    int TotalManufactureTime() const;
    ParseObject TotalCostForUsedAmmo() const;

private:
    std::array<ParseObject*, 4> Lists() { return {&AmmoManufacture, &Ammo, &AmmoUsed, &PreviousAmmoManufacture}; }
    void Change(ParseObject& list, int itemDesignId, int quantity);
    void ReplaceByAllowed(const std::vector<const ItemDesign*>& allowed);
    void ClearQueue();
};

}  // namespace SharedModel
