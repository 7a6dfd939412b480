/*
 * Computes what a room has produced by a given moment, moves it into the ship's stock, and works
 * out upgrade costs, construction times and the charge of the jump drive. A total is the stored
 * amount plus the seconds since the start date times the design's rate. Code that stores a new
 * amount must therefore move the start date in the same step, or the same seconds would count
 * twice. Item queues live as text in the room and are parsed anew at each read, so a changed queue
 * has no effect until it is written back.
 */
#include <algorithm>
#include <cmath>

#include "Core/Numbers.h"
#include "Core/Strings.h"
#include "SharedModel/DesignManagers/SharedManager.h"
#include "SharedModel/Helpers/IdList.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomComboDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/OVResourceGroup.h"
#include "SharedModel/Models/ParseObjectExtension.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Room/RoomCollection.h"
#include "SharedModel/Models/Setting.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {
namespace {

// Nothing is produced before the start.
double SecondsBetween(DateTime start, DateTime end) { return std::max((end - start).TotalSeconds(), 0.0); }

// Only whole units count, the fraction is cut off: 4.5 seconds at a rate of 3 give 13. Without a
// start date the production stands still.
int64_t Produced(const Room& room, DateTime until) {
    if (!room.ManufactureStartDate) return 0;
    return static_cast<int64_t>(SecondsBetween(*room.ManufactureStartDate, until) * room.Design().ManufactureRate);
}

// The stack that takes what the room produces; null where nothing is to be collected.
Item* StockOf(const Room& room, const Ship& ship) {
    const RoomDesign& design = room.Design();
    const int itemDesignId = design.ManufactureType == ItemType::Gas       ? Constant::GAS_ITEM_DESIGN_ID
                             : design.ManufactureType == ItemType::Mineral ? Constant::MINERAL_ITEM_DESIGN_ID
                                                                           : 0;
    // A design without a rate gets no stock either, so the collecting methods return before they
    // change the room.
    return itemDesignId && design.ManufactureRate > 0 ? ship.GetItemByItemDesignId(itemDesignId) : nullptr;
}

int FreeStorage(const Ship& ship, ItemType type) {
    // A negative amount of free space becomes 0, since it would otherwise make a collection take
    // units out of the stock.
    return std::max(type == ItemType::Gas ? ship.AvailableGasStorage() : ship.AvailableMineralStorage(), 0);
}

// Of every bonus of its neighbours.
double Strength(const Ship& ship, int roomId) {
    return ship.GetTotalRoomComboBonusModifier(roomId).Get(BonusType::MANUFACTURE, 1);
}
int Strengthened(const Ship& ship, int roomId, int amount) { return Core::ToInt32(Strength(ship, roomId) * amount); }

std::string QueueText(const std::vector<OVResourceGroup>& queue) {
    std::vector<std::string> entries;
    for (const OVResourceGroup& entry : queue) entries.push_back(entry.ConvertCurrencyTypeToStringFormat(false, true));
    return Core::Join(entries, "|");
}

const RoomDesign* DesignUnderConstruction(const Room& room, const RoomLayout& layout) {
    // While the layout is in the Building state the goal is the room's present design; after that
    // it is the design noted for an upgrade, if there is one.
    if (layout.RoomLayoutStatus == RoomStatus::Building) return room.RoomDesign();
    return room.UpgradeRoomDesignId ? RoomDesign::FindById(*room.UpgradeRoomDesignId) : nullptr;
}

}  // namespace

int RoomProduction::ManufacturedBy(DateTime until) const {
    const Room& room = Self();
    // The sum is formed and limited in 64 bits before it is narrowed, so a very old start date
    // cannot overflow the int.
    return static_cast<int>(
        std::min<int64_t>(room.Manufactured + Produced(room, until), room.Design().ManufactureCapacity));
}

// Without the bonus of the neighbours.
static int Held(const Room& room, const Setting& setting, const Ship& ship, std::optional<DateTime> date, int claim) {
    const RoomDesign& design = room.Design();
    if (design.ManufactureRate <= 0) return 0;

    int64_t total = room.Manufactured;
    if (room.ManufactureStartDate) {
        const DateTime start = *room.ManufactureStartDate, end = date.value_or(room.Now());
        // The end of the boost is cut to the production period: a boost that ended before the
        // start gives the start and so no boosted time, one that still runs gives the end. The
        // inner max keeps the bounds in order when the date lies before the start, as std::clamp
        // requires. A ship without a user has no boost.
        const DateTime boostEnd = ship.User ? std::clamp(ship.User->BoostEndDate, start, std::max(start, end)) : start;
        const double boosted = SecondsBetween(start, boostEnd), normal = SecondsBetween(boostEnd, end);
        // With 100 seconds at a rate of 2, the first 40 of them boosted by 3, this adds 60 * 2 +
        // 40 * 2 * 3 = 360.
        total += static_cast<int64_t>(normal * design.ManufactureRate +
                                      boosted * design.ManufactureRate * setting.BoostMultiplier);
    }
    if (claim >= 0) {
        // A claim may differ by 2 percent of itself, but by at least 5 units: a claim of 1000 is
        // taken for totals from 980 to 1020, a claim of 100 for totals from 95 to 105. Outside of
        // that the computed total stands.
        const int64_t tolerance = std::max(static_cast<int>(claim * 0.02), 5);
        if (std::abs(claim - total) <= tolerance) total = claim;
    }
    // The limit comes after the claim, so an accepted claim cannot exceed the capacity either.
    return static_cast<int>(std::min<int64_t>(total, design.ManufactureCapacity));
}

int RoomProduction::CalculateCollectingResources(const Setting& setting, const Ship& ship, std::optional<DateTime> date,
                                                 int claim) const {
    // The neighbours' factor is applied after the capacity limit, so the result can be higher than
    // the design's capacity.
    return Strengthened(ship, Self().Id, Held(Self(), setting, ship, date, claim));
}

std::optional<RoomCollection> RoomProduction::CollectResource(const Setting& setting, Ship& ship,
                                                              std::optional<DateTime> date, bool increaseResource) {
    Room& room = Self();
    Item* const stock = StockOf(room, ship);
    if (!stock) return {};

    const DateTime now = date.value_or(room.Now());
    const ItemType type = room.Design().ManufactureType;
    // `held` is in the room's own units and `made` in units after the neighbours' bonus. Stock and
    // free storage count the latter.
    const int held = Held(room, setting, ship, now, -1), made = Strengthened(ship, room.Id, held);
    const int quantity = std::min(made, FreeStorage(ship, type));
    const RoomCollection collection{&room, stock, type, quantity};
    if (quantity < 1) return collection;  // the part of a unit that is being made counts on
    // Without increaseResource the room is still emptied and its start date moved; just the stock
    // stays as it is, and the returned quantity tells what was taken.
    if (increaseResource) stock->Quantity += quantity;
    // What was taken must be turned back into the room's own units. With 100 held, a factor of 1.5
    // and space for 60 of the 150, ceil(60 / 1.5) = 40 units leave the room and 60 stay. Rounding
    // up keeps a collection from leaving more behind than was paid for.
    room.Manufactured = quantity == made ? 0 : held - static_cast<int>(std::ceil(quantity / Strength(ship, room.Id)));
    room.ManufactureStartDate = now;
    return collection;
}

std::vector<OVResourceGroup> RoomProduction::ManufactureItemQueue() const {
    return SharedManager::ParseRewardStrings(Self().ManufactureString);
}
void RoomProduction::SetManufactureItemQueue(const std::vector<OVResourceGroup>& queue) {
    Self().ManufactureString = QueueText(queue);
}

// CapacityUsed counts what is loaded, as RefillRoomLocally shows by setting it to the full
// capacity. The price is for the difference: with a capacity of 10 and 7 loaded, three times the
// cost of one unit.
ParseObject RoomProduction::TotalRefillCost() const {
    const Room& room = Self();
    return ParseObject::Parse(room.Design().RefillCostString) * (room.Design().Capacity - room.CapacityUsed);
}

void RoomProduction::RefillRoomLocally() { Self().CapacityUsed = Self().Design().Capacity; }

// A room that left the layout keeps showing what it was being built to.
const RoomDesign* RoomProduction::UpgradeToRoomDesign() const {
    // As long as the layout exists the stored answer is replaced at each call, also by null when
    // nothing is under construction.
    if (const RoomLayout* layout = Self().UserRoomLayout())
        _upgradeToRoomDesign = DesignUnderConstruction(Self(), *layout);
    return _upgradeToRoomDesign;
}

// The test of the id keeps the present design from counting as a switch to itself.
// UpgradeToRoomDesign returns that design while the room is in the Building state, and it then has
// its full price and time.
static bool IsSwitch(const Room& room, const RoomDesign& next) {
    const RoomDesign& present = room.Design();
    return next.Id != present.Id && next.RootRoomDesignId == present.RootRoomDesignId && next.Level == present.Level;
}

ParseObject RoomProduction::CostToBecome(const RoomDesign& next) const {
    return IsSwitch(Self(), next) ? ParseObject() : next.UpgradeCostParseObject();
}

int RoomProduction::SecondsToBecome(const RoomDesign& next) const {
    return IsSwitch(Self(), next) ? std::min(next.ConstructionTime, Room::ROOM_SWITCH_TIME) : next.ConstructionTime;
}

ParseObject RoomProduction::RefundForCancelling() const {
    const RoomDesign* const next = UpgradeToRoomDesign();
    // Half of what CostToBecome asks, so cancelling a switch to another kind of the same level
    // gives nothing back.
    return next ? CostToBecome(*next) / 2 : ParseObject();
}

double RoomProduction::ConstructionTimeRemaining(const Ship& ship) const {
    const Room& room = Self();
    const RoomLayout* layout = ship.GetRoomLayout(room.Id);
    if (!layout || !layout->ConstructionEndDate || !DesignUnderConstruction(room, *layout)) return 0;
    // Not limited at 0: the result turns negative once the end date has passed, while 0 also
    // stands for a room that is not under construction.
    return (*layout->ConstructionEndDate - room.ServerNow()).TotalSeconds();
}

ParseObject RoomProduction::SpeedUpRemainTimeConstruction() const {
    const std::shared_ptr<ORVUser> user = Services().Client->User();
    const std::shared_ptr<Ship> ship = Services().Client->Ship();
    if (!user || !ship) return {};
    // The time comes from the signed-in player's ship, so a room without a layout there is priced
    // for 0 seconds.
    return ParseObjectExtension::ToParseObject(user->GetKorrinNeededToSpeedUp(ConstructionTimeRemaining(*ship)),
                                               CurrencyType::Korrin);
}

bool RoomProduction::HasFreeDailyAmmoRush() const {
    const std::optional<DateTime>& last = Self().FreeDailyAmmoRushUpdatedAt;
    // Calendar dates are compared, not a span of 24 hours: a rush used at 23:50 is free again at
    // 00:10. A room that never used one has it free.
    return !last || last->Date() != Self().ServerNow().Date();
}

bool RoomProduction::IsFreeDailyAmmoRushValid() {
    if (!HasFreeDailyAmmoRush()) return false;
    Self().FreeDailyAmmoRushUpdatedAt = Self().ServerNow();
    return true;
}

// ManufacturedBy stops at the capacity, so a stored charge above it would be cut. Taking the
// larger value keeps it: 120 stored with a capacity of 100 stays 120.
int RoomProduction::FtlChargeForJumps(DateTime now) const { return std::max(Self().Manufactured, ManufacturedBy(now)); }

// Neither neighbours nor a boost charge the core for more jumps.
int RoomProduction::CurrentFtlCharge() const { return FtlChargeForJumps(Self().ServerNow()); }

DateTime RoomProduction::GetFtlManufactureEndDate() const {
    const Room& room = Self();
    const RoomDesign& design = room.Design();
    if (!room.ManufactureStartDate) return room.ServerNow();
    if (design.ManufactureRate <= 0) return DateTime::Max;
    // The stored charge shortens the way: with a capacity of 100, 40 stored and a rate of 2, the
    // end lies (100 - 40) / 2 = 30 seconds after the start.
    return room.ManufactureStartDate->AddSeconds((design.ManufactureCapacity - room.Manufactured) /
                                                 design.ManufactureRate);
}

int RoomProduction::SecondsToFill() const {
    const double seconds = (GetFtlManufactureEndDate() - Self().ServerNow()).TotalSeconds();
    // A drive without a rate ends at DateTime::Max, which can be further away than an int can
    // count. The clamp must come before the cast, because casting a double that is out of range is
    // undefined. An end in the past gives 0.
    return static_cast<int>(std::clamp(seconds, 0.0, static_cast<double>(INT32_MAX)));
}

double RoomProduction::GetFtlPercentRemainTime() const {
    const Room& room = Self();
    const DateTime now = room.ServerNow(), end = GetFtlManufactureEndDate();
    if (!room.ManufactureStartDate || end <= now) return 1;
    // This is the share of the time since the start, not of the charge: with 40 of 100 stored and
    // a rate of 2, 15 of the 30 seconds give 0.5, although 70 units are there by then.
    return (now - *room.ManufactureStartDate).TotalSeconds() / (end - *room.ManufactureStartDate).TotalSeconds();
}

// ---- Named, but read by nobody ----

std::optional<RoomCollection> RoomProduction::CollectResourceX(const Setting&, Ship& ship, std::optional<DateTime> date,
                                                               bool increaseResource) {
    Room& room = Self();
    Item* const stock = StockOf(room, ship);
    if (!stock) return {};

    const DateTime now = date.value_or(room.Now());
    const ItemType type = room.Design().ManufactureType;
    // A room without a start date is treated as if it had begun a second ago, so ManufacturedBy
    // has a period to count.
    if (!room.ManufactureStartDate) room.ManufactureStartDate = room.Now().AddSeconds(-1);
    room.Manufactured = room.ManufacturedBy(now);
    const int quantity = std::min(Strengthened(ship, room.Id, room.Manufactured), FreeStorage(ship, type));
    if (increaseResource) stock->Quantity += quantity;
    room.Manufactured = 0;
    room.ManufactureStartDate = now;
    return RoomCollection{&room, stock, type, quantity};
}

std::optional<RoomCollection> RoomProduction::CollectResourceToManufactured(const Setting&, Ship& ship,
                                                                            std::optional<DateTime> date) {
    Room& room = Self();
    Item* const stock = StockOf(room, ship);
    if (!stock) return {};

    const DateTime now = date.value_or(room.Now());
    const ItemType type = room.Design().ManufactureType;
    room.Manufactured = room.ManufacturedBy(now);
    const int quantity = std::min(room.Manufactured, FreeStorage(ship, type));
    stock->Quantity += quantity;
    // No bonus of the neighbours is applied here, so collected and held units are the same and can
    // be subtracted directly. What did not fit stays for the next time.
    room.Manufactured -= quantity;
    room.ManufactureStartDate = now;
    return RoomCollection{&room, stock, type, quantity};
}

std::vector<OVResourceGroup> RoomProduction::TargetManufactureItemQueue() const {
    return SharedManager::ParseRewardStrings(Self().TargetManufactureString);
}

void RoomProduction::SetTargetManufactureItemQueue(const std::vector<OVResourceGroup>& queue) {
    Self().TargetManufactureString = QueueText(queue);
}

int RoomProduction::GetManufactureQueueItemCountById(int itemDesignId) const {
    for (const OVResourceGroup& entry : ManufactureItemQueue())
        if (entry.resourceId == itemDesignId) return entry.quantity;
    return 0;
}

Item* RoomProduction::ManufactureOvItem() const {
    if (!Self().IsOwnedByUser()) return nullptr;
    const std::vector<OVResourceGroup> queue = ManufactureItemQueue();
    // Work goes on at the front entry alone. The null for an empty queue is also what ends the
    // loop in UpdateManufactureQueue.
    return queue.empty() ? nullptr : Services().Client->Ship()->GetItemByItemDesignId(queue.front().resourceId);
}

double RoomProduction::ManufactureTimeRemaining() const {
    const Room& room = Self();
    const Item* item = ManufactureOvItem();
    if (!item || !room.ManufactureStartDate) return 0;
    return OrBlank(item->ItemDesign()).BuildTime - (room.ServerNow() - *room.ManufactureStartDate).TotalSeconds();
}

void RoomProduction::UpdateManufactureQueue() {
    Room& room = Self();
    // Each round settles the front entry and leaves the remaining time to the next one, so a long
    // absence can finish several entries in one call. It stops at the first item that is not done
    // yet.
    while (Item* const item = room.ManufactureStartDate ? ManufactureOvItem() : nullptr) {
        std::vector<OVResourceGroup> queue = ManufactureItemQueue();
        // A reference into the queue, which must not be used after the entry is erased below.
        int& queued = queue.front().quantity;
        const int buildTime = OrBlank(item->ItemDesign()).BuildTime;
        const double elapsed = (room.ServerNow() - *room.ManufactureStartDate).TotalSeconds();
        if (elapsed < buildTime) return;

        // Without a build time the whole entry is done at once, which also avoids a division by
        // zero. The limit is applied as a double, before the cast, so a long time cannot overflow
        // the int.
        const int made = buildTime > 0 ? static_cast<int>(std::min<double>(elapsed / buildTime, queued)) : queued;
        if (made > 0) {
            item->Quantity += made;
            queued -= made;
            // The start moves by the time used up and not to the present, so a begun item keeps
            // its progress. With 3 queued at 60 seconds each and 150 seconds gone, 2 are made, the
            // start moves by 120, and 30 seconds count for the third.
            room.ManufactureStartDate = room.ManufactureStartDate->AddSeconds(static_cast<double>(made) * buildTime);
        }
        if (queued < 1) queue.erase(queue.begin());
        // This must happen before the next round, which parses the text again and would otherwise
        // make the same items once more.
        SetManufactureItemQueue(queue);
    }
}

std::vector<int> RoomProduction::BlendedCrews() const {
    const Room& room = Self();
    // A recycling room keeps character ids in the text that holds the item queue elsewhere. The
    // test of the type keeps a queue from being read as ids.
    if (room.RoomType() != RoomType::Recycling) return {};
    return ParseIds(Core::ReplaceAll(room.ManufactureString, " ", ""));
}

// This replaces the whole ManufactureString without a look at the room's type, so an item queue
// stored there would be lost.
void RoomProduction::SetBlendedCrews(const std::vector<int>& characterIds) {
    Self().ManufactureString = JoinIds(characterIds);
}

bool RoomProduction::Client_IsFreeDailyAmmoRushValid() {
    Room& room = Self();
    const DateTime now = room.ServerNow();
    // Unlike in IsFreeDailyAmmoRushValid, a room without a date is refused here, and its date
    // stays unset.
    if (!room.FreeDailyAmmoRushUpdatedAt || room.FreeDailyAmmoRushUpdatedAt->Date() == now.Date()) return false;
    room.FreeDailyAmmoRushUpdatedAt = now;
    return true;
}

}  // namespace SharedModel
