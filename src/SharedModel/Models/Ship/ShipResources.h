#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

struct HasEnoughResourcesResult;
struct ICostReward;
struct Item;
struct ItemDesign;
struct ParseEntity;
struct ParseObject;
struct Room;
struct RoomCollection;
struct Setting;
struct Ship;
struct TryConsumeResourcesResult;
enum class CurrencyType : int;
enum class ItemType : int;
enum class ResourceType : int;

// Currencies, costs and loot. A currency is an item like any other, told by its design.
struct ShipResources {
    Item* MineralOvItem() const;
    Item* GasOvItem() const;
    Item* KorrinOvItem() const;
    Item* DoveOvItem() const;
    Item* ResearchPointOvItem() const;
    Item* TrainingPointOvItem() const;

    // With the amounts that are set aside for requests on their way, within what the ship can hold.
    int TotalMinerals() const;
    int TotalGas() const;
    int TotalKorrin() const;
    int TotalDovePoint() const;
    int TotalResearchPoint() const;
    int TotalTrainingPoint() const;

    int GetItemCountByItemDesignId(int itemDesignId) const;
    int GetItemQuantityByItemDesignId(int itemDesignId) const { return GetItemCountByItemDesignId(itemDesignId); }
    int GetItemCountByItemDesignIdWithReservedCount(int itemDesignId) const;
    int GetItemCount() const;  // the space that all items but the currencies take
    Item* GetItemByItemDesignId(int itemDesignId) const;

    // Only the items of a cost are checked. A ship whose items are not loaded throws.
    bool HasEnoughItems(const ParseObject& cost) const;
    bool HasEnoughItems(std::string_view cost) const;
    bool HasEnoughItem(const ParseEntity& item) const;
    bool HasEnoughItemsWithReservedCount(const ParseObject& cost) const;
    bool HasEnoughItemsWithReservedCount(const std::vector<const ICostReward*>& costs) const;
    bool HasEnoughItemWithReservedCount(const ICostReward& cost) const;
    // What the ship cannot pay beside everything that is set aside.
    ParseObject MissingFor(const ParseObject& cost) const;
    // With useKorrin, korrin may pay for missing gas and minerals.
    bool HasEnoughResources(const ParseObject& cost, bool useKorrin, HasEnoughResourcesResult& result) const;
    bool HasEnoughResources(const std::vector<std::pair<CurrencyType, int>>& costs, bool useKorrin,
                            HasEnoughResourcesResult& result) const;
    // Pays all or nothing.
    TryConsumeResourcesResult TryConsumeResources(const ParseObject& cost, bool useKorrin);

    // Whether a reward fits into the ship, and which parts do.
    bool HasEnoughCapacity(const ParseObject& reward, ParseObject& uncollected, ParseObject& collectable) const;
    ParseObject GetBattleLootResourceParseObject() const;

    // Only gas and minerals are collected. No setting stands for the latest.
    std::vector<RoomCollection> CollectAllResources(const Setting* setting, std::optional<DateTime> collectAt,
                                                    bool increaseResource, ItemType manufactureType);
    OrderedMap<Room*, int> GetRoomsForCollectableMineral(const Setting* setting, DateTime dateTime) const;
    OrderedMap<Room*, int> GetRoomsForCollectableGas(const Setting* setting, DateTime dateTime) const;
    OrderedMap<Room*, int> GetRoomsForResourceCollect(ResourceType resourceType) const;
    int GetResourcesToBeCollect(ResourceType resourceType) const;
    OrderedMap<Room*, int> GetRoomsForResourceCapacity(ResourceType resourceType) const;
    // What the ship has of a resource, and of how much.
    int GetResourcesStatus(ResourceType resourceType, int& total) const;

    // A client leaves these to the server and only logs the call.
    void Consume(const ParseObject& cost);
    void AddReward(const ParseObject& reward);

    // ---- Named, but read by nobody ----
    void SetTotalMinerals(int quantity);
    void SetTotalGas(int quantity);
    void SetTotalKorrin(int quantity);
    void SetTotalDovePoint(int quantity);
    void SetTotalResearchPoint(int quantity);
    void SetTotalTrainingPoint(int quantity);
    std::vector<std::shared_ptr<Item>> GetAllItemsByType(ItemType type) const;
    std::vector<std::shared_ptr<Item>> ItemsBelongingToShip() const;
    int GetCollectableResourcesCount(ResourceType resourceType) const;
    void AddCurrency(const ParseObject& reward);
    TOPIC_OF(Ship)
};

// ---- Named, but read by nobody ----
// What a room makes that brings such a resource. Fails for those that no room makes.
ItemType ToManufactureType(ResourceType resourceType);

}  // namespace SharedModel
