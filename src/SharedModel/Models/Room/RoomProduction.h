#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

struct Item;
struct OVResourceGroup;
struct ParseObject;
struct RoomCollection;
struct RoomDesign;
struct Setting;
struct Ship;

// Production, upgrades and timers. No timer runs: everything follows from stored dates, rates and the time.
struct RoomProduction {
    // What the room holds with all that it produced until then, up to its capacity.
    int ManufacturedBy(DateTime until) const;
    // What the room holds for collection. A client's claim counts when it is near enough; -1 is no claim.
    int CalculateCollectingResources(const Setting& setting, const Ship& ship, std::optional<DateTime> date,
                                     int claim = -1) const;
    // Empties the room into the ship's stock; what does not fit stays. None where there is nothing to collect.
    std::optional<RoomCollection> CollectResource(const Setting& setting, Ship& ship, std::optional<DateTime> date,
                                                  bool increaseResource);

    // The queue of items to build; each begins when the one before it is done.
    std::vector<OVResourceGroup> ManufactureItemQueue() const;
    void SetManufactureItemQueue(const std::vector<OVResourceGroup>& queue);

    ParseObject TotalRefillCost() const;
    void RefillRoomLocally();

    // Another kind of the same level costs nothing, and is ready within an hour.
    ParseObject CostToBecome(const RoomDesign& next) const;
    int SecondsToBecome(const RoomDesign& next) const;
    const RoomDesign* UpgradeToRoomDesign() const;
    ParseObject RefundForCancelling() const;
    double ConstructionTimeRemaining(const Ship& ship) const;
    ParseObject SpeedUpRemainTimeConstruction() const;

    // Once for each day by UTC.
    bool HasFreeDailyAmmoRush() const;
    bool IsFreeDailyAmmoRushValid();  // a positive answer uses it up

    // The core of the hyperspace drive charges like a production.
    int CurrentFtlCharge() const;  // as shown to the signed-in player
    int FtlChargeForJumps(DateTime now) const;
    DateTime GetFtlManufactureEndDate() const;
    int SecondsToFill() const;
    double GetFtlPercentRemainTime() const;

    // ---- Named, but read by nobody ----
    std::optional<RoomCollection> CollectResourceX(const Setting& setting, Ship& ship, std::optional<DateTime> date,
                                                   bool increaseResource);
    std::optional<RoomCollection> CollectResourceToManufactured(const Setting& setting, Ship& ship,
                                                                std::optional<DateTime> date);
    std::vector<OVResourceGroup> TargetManufactureItemQueue() const;
    void SetTargetManufactureItemQueue(const std::vector<OVResourceGroup>& queue);
    int GetManufactureQueueItemCountById(int itemDesignId) const;
    Item* ManufactureOvItem() const;          // the signed-in player's stack that the queue adds to
    double ManufactureTimeRemaining() const;  // in seconds, negative when overdue
    void UpdateManufactureQueue();
    std::vector<int> BlendedCrews() const;
    void SetBlendedCrews(const std::vector<int>& characterIds);
    bool Client_IsFreeDailyAmmoRushValid();

private:
    mutable const RoomDesign* _upgradeToRoomDesign = nullptr;
    TOPIC_OF(Room)
};

}  // namespace SharedModel
