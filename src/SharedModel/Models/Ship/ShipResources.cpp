/*
 * Works out what a ship owns, can pay, can store and can collect, and takes payments from it.
 * Currencies are ordinary stacks in the ship's Items, so totals, cost checks and payments start by
 * finding a stack by type or design. HasEnoughResources only works out an adjusted cost, while
 * TryConsumeResources checks and pays in one call; HasEnoughCapacity splits a reward into what
 * fits and what does not. Rooms supply the amounts to collect and part of the battle loot. Some
 * methods add reserved amounts and others read bare quantities, so two answers about the same
 * stack can differ.
 */
#include "SharedModel/Models/Ship/ShipResources.h"

#include <algorithm>
#include <map>

#include "Core/Numbers.h"
#include "SharedModel/Constant.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Helpers/KorrinHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Alliance.h"
#include "SharedModel/Models/CurrencyItems.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Results.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Room/RoomCollection.h"
#include "SharedModel/Models/Setting.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

using namespace Constant;

// ---- The currencies ----

static Item* FirstOfType(const Ship& ship, ItemType type) {
    // The pointer is borrowed from the ship's list and is only good while the list holds the item.
    // Null means that there is no such stack.
    for (const std::shared_ptr<Item>& item : Each(ship.Items))
        if (OrBlank(item->ItemDesign()).ItemType == type) return item.get();
    return nullptr;
}

// The first stack of the type stands for the whole currency; a second one would not be counted.
Item* ShipResources::MineralOvItem() const { return FirstOfType(Self(), ItemType::Mineral); }
Item* ShipResources::GasOvItem() const { return FirstOfType(Self(), ItemType::Gas); }
Item* ShipResources::KorrinOvItem() const { return FirstOfType(Self(), ItemType::Korrin); }
Item* ShipResources::DoveOvItem() const { return FirstOfType(Self(), ItemType::Dove); }
// Looked up by design id and not by type, unlike the four above.
Item* ShipResources::ResearchPointOvItem() const { return GetItemByItemDesignId(RESEARCHPOINT_ITEM_DESIGN_ID); }
Item* ShipResources::TrainingPointOvItem() const { return GetItemByItemDesignId(TRAINING_ITEM_DESIGN_ID); }

// Summed in 64 bits, as quantity and reservation together may leave the int range. A missing stack
// is 0, so the totals below need no test for null.
static int64_t WithReserved(const Item* item) {
    return item ? int64_t{item->Quantity} + Services().Reservations->GetReservedObjectValue(*item) : 0;
}

// The floor comes last, so even a negative capacity gives 0; std::clamp would be undefined with
// its bounds crossed. For a capacity of 100, 150 gives 100 and -5 gives 0.
static int Within(int64_t quantity, int capacity) {
    return static_cast<int>(std::max<int64_t>(std::min<int64_t>(quantity, capacity), 0));
}

// Limits only what the totals report; the stacks themselves may hold more.
static constexpr int MostPoints = 9999;

// A stack above the capacity reads as full: 1200 minerals with room for 1000 are reported as 1000.
int ShipResources::TotalMinerals() const { return Within(WithReserved(MineralOvItem()), Self().MineralCapacity()); }
int ShipResources::TotalGas() const { return Within(WithReserved(GasOvItem()), Self().GasCapacity()); }
// Korrin and dove points have no capacity, so only the int range limits them.
int ShipResources::TotalKorrin() const { return Core::ClampToInt32(WithReserved(KorrinOvItem())); }
int ShipResources::TotalDovePoint() const { return Core::ClampToInt32(WithReserved(DoveOvItem())); }
int ShipResources::TotalResearchPoint() const { return Within(WithReserved(ResearchPointOvItem()), MostPoints); }
int ShipResources::TotalTrainingPoint() const { return Within(WithReserved(TrainingPointOvItem()), MostPoints); }

static void SetQuantity(Item* item, int quantity) {
    // Without a stack the call does nothing; none is made for it.
    if (item) item->Quantity = quantity;
}

// ---- Items ----

int ShipResources::GetItemCountByItemDesignId(int itemDesignId) const {
    // Adds up all stacks of the design, where GetItemByItemDesignId stops at the first. The 64-bit
    // sum is brought back into the int range at the end.
    int64_t count = 0;
    for (const std::shared_ptr<Item>& item : Each(Self().Items))
        if (item->ItemDesignId == itemDesignId) count += item->Quantity;
    return Core::ClampToInt32(count);
}

// Each stack brings its own reserved value, so the reservation is asked per item and not once per
// design.
int ShipResources::GetItemCountByItemDesignIdWithReservedCount(int itemDesignId) const {
    int64_t count = 0;
    for (const std::shared_ptr<Item>& item : Each(Self().Items))
        if (item->ItemDesignId == itemDesignId) count += WithReserved(item.get());
    return Core::ClampToInt32(count);
}

// Measures space and not pieces: 3 items with an ItemSpace of 2 add 6. Currencies take up none of
// it.
int ShipResources::GetItemCount() const {
    int64_t space = 0;
    for (const std::shared_ptr<Item>& item : Each(Self().Items))
        if (!IsCurrency(item->ItemDesignId)) space += int64_t{item->Quantity} * OrBlank(item->ItemDesign()).ItemSpace;
    return Core::ClampToInt32(space);
}

// Hands out shared ownership, so that a payment can pass the stack on in its result.
static std::shared_ptr<Item> FirstOfDesign(const Ship& ship, int itemDesignId) {
    const auto& items = Each(ship.Items);
    const auto found = std::ranges::find(items, itemDesignId, &Item::ItemDesignId);
    return found == items.end() ? nullptr : *found;
}

// The temporary pointer may go, because the ship's list still owns the stack.
Item* ShipResources::GetItemByItemDesignId(int itemDesignId) const { return FirstOfDesign(Self(), itemDesignId).get(); }

// ---- Costs ----

static void NeedItems(const Ship& ship) {
    // A list that was not loaded is an error, since taking it for an empty one would wrongly say
    // that the ship cannot pay.
    if (!ship.Items) throw Core::InvalidOperationError("Need load ship.Items before using HasEnoughResource");
}

// Reads bare quantities, without reservations. An empty cost is met, but the items must be loaded
// even then.
bool ShipResources::HasEnoughItems(const ParseObject& cost) const {
    NeedItems(Self());
    return std::ranges::all_of(cost.Items, [&](const ParseEntity& entry) {
        return GetItemCountByItemDesignId(entry.designId) >= entry.count;
    });
}

bool ShipResources::HasEnoughItems(std::string_view cost) const { return HasEnoughItems(ParseObject::Parse(cost)); }

// Goes through the list form so that the test for loaded items applies here too.
bool ShipResources::HasEnoughItem(const ParseEntity& item) const { return HasEnoughItems(ParseObject(item)); }

// Same question as HasEnoughItems, but with reserved amounts added to the stock.
bool ShipResources::HasEnoughItemsWithReservedCount(const ParseObject& cost) const {
    NeedItems(Self());
    return std::ranges::all_of(cost.Items,
                               [&](const ParseEntity& entry) { return HasEnoughItemWithReservedCount(entry); });
}

bool ShipResources::HasEnoughItemsWithReservedCount(const std::vector<const ICostReward*>& costs) const {
    return std::ranges::all_of(costs, [&](const ICostReward* cost) { return HasEnoughItemWithReservedCount(*cost); });
}

bool ShipResources::HasEnoughItemWithReservedCount(const ICostReward& cost) const {
    return GetItemCountByItemDesignIdWithReservedCount(cost.ResourceId()) >= cost.Quantity();
}

// Takes the stock, reservations included, off each entry: needing 10 and owning 4 leaves 6, while
// owning 12 gives -2, which is no shortage. RemoveUseless therefore has to run after the loop. The
// floor at 0 keeps a negative stock from making more missing than the cost asks for.
ParseObject ShipResources::MissingFor(const ParseObject& cost) const {
    ParseObject missing;
    for (const ParseEntity& entry : cost.Items)
        missing.AddItemReward(entry.designId,
                              entry.count - std::max(GetItemCountByItemDesignIdWithReservedCount(entry.designId), 0));
    missing.RemoveUseless(true);
    return missing;
}

// The ship's stack of a currency, or an empty one of its own.
static std::shared_ptr<Item> StackOf(const Ship& ship, int itemDesignId) {
    if (std::shared_ptr<Item> item = FirstOfDesign(ship, itemDesignId)) return item;
    // Not added to the ship, so looking up a missing currency leaves the item list as it was.
    auto stack = std::make_shared<Item>();
    stack->ItemDesignId = itemDesignId;
    return stack;
}

// What the part of a cost that the stack does not cover costs in korrin.
static int KorrinFor(const Ship& ship, const Item& stack, int quantity) {
    // The VIP design takes part in the price; a ship without a user is priced with none.
    return KorrinHelper::GetKorrinNeeded(stack, quantity, ship.User ? ship.User->CurrentVipDesign() : nullptr);
}

// True if the ship owns the cost outright, or if korrin may and can cover the missing gas and
// mineral. The adjusted cost tells what would really be paid: for 100 gas with 60 in stock and a
// price of 8 korrin for the rest, it is 60 gas and 8 korrin. Nothing is taken from the ship.
bool ShipResources::HasEnoughResources(const ParseObject& cost, bool useKorrin,
                                       HasEnoughResourcesResult& result) const {
    // The result may come from an earlier call, and the entries below are added to what it holds.
    result = {};
    if (HasEnoughItems(cost)) {
        result.AdjustCostObject = cost;
        return true;
    }
    int64_t korrin = 0;
    bool isConvertible = useKorrin;
    for (const ParseEntity& entry : cost.Items) {
        if (entry.designId == KORRIN_ITEM_DESIGN_ID) {
            // Korrin in the cost and korrin for conversions go into one sum, because both come out
            // of the same stack.
            korrin += entry.count;
        } else if (entry.designId == GAS_ITEM_DESIGN_ID || entry.designId == MINERAL_ITEM_DESIGN_ID) {
            const std::shared_ptr<Item> stack = StackOf(Self(), entry.designId);
            korrin += KorrinFor(Self(), *stack, entry.count);
            // Only the part in stock remains in its own currency; the rest is already in the
            // korrin sum.
            result.AdjustCostObject.AddItemReward(entry.designId, std::min(entry.count, stack->Quantity));
        } else {
            // Other items cannot be replaced by korrin, so a single missing one refuses the whole
            // cost.
            isConvertible &= HasEnoughItem(entry);
            result.AdjustCostObject.AddItemReward(entry.designId, entry.count);
        }
    }
    // Also the way out when korrin may not be used. The reset keeps a half-built cost from going
    // out with the message.
    if (!isConvertible) {
        result = {};
        result.ErrorMessage = "No enough resource";
        return false;
    }
    // No message is set here, unlike in the refusal above.
    if (StackOf(Self(), KORRIN_ITEM_DESIGN_ID)->Quantity < korrin) return false;
    // Waits until the loop is over, since the sum is complete only then. The cast cannot overflow,
    // as the sum was just found to be no larger than an int quantity.
    result.AdjustCostObject.SetItemCount(KORRIN_ITEM_DESIGN_ID, static_cast<int>(korrin));
    return true;
}

bool ShipResources::HasEnoughResources(const std::vector<std::pair<CurrencyType, int>>& costs, bool useKorrin,
                                       HasEnoughResourcesResult& result) const {
    // Only gas, mineral and korrin are carried over; amounts in other currencies take no part in
    // the answer. ParseEntity serves to turn the currency into its item design id.
    ParseObject cost;
    for (const auto& [currency, amount] : costs)
        if (currency == CurrencyType::Gas || currency == CurrencyType::Mineral || currency == CurrencyType::Korrin)
            cost.AddItemReward(ParseEntity(currency, amount).designId, amount);
    return HasEnoughResources(cost, useKorrin, result);
}

// Everything is checked before anything is taken.
TryConsumeResourcesResult ShipResources::TryConsumeResources(const ParseObject& cost, bool useKorrin) {
    const auto failure = [](std::string_view message) {
        TryConsumeResourcesResult result;
        result.ErrorMessage = message;
        return result;
    };
    // A missing mineral stack is treated as an empty one, so its price can be converted in full. A
    // missing gas stack makes a cost with gas fail instead.
    const std::shared_ptr<Item> mineral = StackOf(Self(), MINERAL_ITEM_DESIGN_ID);
    const std::shared_ptr<Item> gas = FirstOfDesign(Self(), GAS_ITEM_DESIGN_ID);
    const std::shared_ptr<Item> korrin = FirstOfDesign(Self(), KORRIN_ITEM_DESIGN_ID);
    const int korrinOwned = korrin ? korrin->Quantity : 0;
    const ORVUser* const user = Self().User;
    int64_t korrinToPay = 0;

    // Only adds up korrin and looks for reasons to refuse; no stack changes in this loop. Entries
    // of other designs are neither checked nor paid here.
    for (const ParseEntity& entry : cost.Items) {
        if (entry.designId == GAS_ITEM_DESIGN_ID) {
            if (!gas) return failure("User gas item not found.");
            if (HasEnoughItem(entry)) continue;
            if (!useKorrin) return failure("No enough Gas");
            // Covers just the shortage; the gas that is there is taken later by pay.
            korrinToPay += KorrinFor(Self(), *gas, entry.count);
        } else if (entry.designId == MINERAL_ITEM_DESIGN_ID) {
            if (HasEnoughItem(entry)) continue;
            if (!useKorrin) return failure("No enough Mineral");
            korrinToPay += KorrinFor(Self(), *mineral, entry.count);
        } else if (entry.designId == KORRIN_ITEM_DESIGN_ID) {
            // A user of this type pays the korrin entry from the fleet's credits, so it stays out
            // of korrinToPay and the ship's own stack is spared.
            if (user && user->UserType == UserType::UserTypeAlliance) {
                // A fleet's credits are taken by the server.
                if (user->Alliance && user->Alliance->Credits < entry.count)
                    return failure("No enough korrin in Alliance.");
            } else {
                if (!korrin || entry.count > korrinOwned) return failure("No enough Korrin");
                // The floor keeps a negative entry from making the other entries cheaper.
                korrinToPay += std::max(entry.count, 0);
            }
        }
    }
    // Needed besides the test of each entry: with 100 korrin, an entry of 80 passes on its own,
    // but 30 more for missing gas makes 110.
    if (korrinOwned < korrinToPay) return failure("No enough Korrin");

    const auto pay = [](const std::shared_ptr<Item>& item, int64_t amount) {
        // Takes no more than the stack holds. For a cost of 100 gas with 60 in stock, 60 are taken
        // and the stack ends at 0; the other 40 were turned into korrin above.
        if (item) item->Quantity -= Within(amount, item->Quantity);
    };
    pay(gas, cost.Gas());
    pay(mineral, cost.Mineral());
    pay(korrin, korrinToPay);
    TryConsumeResourcesResult result;
    // The stacks are reported whether or not they changed. Gas and korrin may be null where the
    // ship has none and the cost did not need them.
    result.UpdatedMineral = mineral;
    result.UpdatedGas = gas;
    result.UpdatedKorrin = korrin;
    return result;
}

// ---- Rewards ----

// Splits one entry of a reward by the space that is left, and takes its share of it.
static bool IsFullyCollected(const ItemDesign& itemDesign, int count, int64_t& storageSpace, ParseObject& uncollected,
                             ParseObject& collectable) {
    // With 10 pieces of space 3 and 20 left, 30 is too much, so 20 / 3 = 6 fit, 4 stay uncollected
    // and 2 remain free. Items without space always fit in full.
    const int64_t space = itemDesign.ItemSpace;
    const int fitting = space <= 0 || count * space <= storageSpace ? count : static_cast<int>(storageSpace / space);
    collectable.AddItemReward(itemDesign.Id, fitting);
    uncollected.AddItemReward(itemDesign.Id, count - fitting);
    // The caller's value is lowered, so the next entry for the same storage sees only what is
    // left.
    if (space > 0) storageSpace -= fitting * space;
    return fitting == count;
}

bool ShipResources::HasEnoughCapacity(const ParseObject& reward, ParseObject& uncollected,
                                      ParseObject& collectable) const {
    // Both lists are outputs and start empty, whatever the caller passed in.
    uncollected = collectable = {};
    NeedItems(Self());
    bool isEnough = true;
    std::map<std::pair<ItemType, int>, int64_t> freeSpace;  // of the storages met so far, shared by their entries
    for (const ParseEntity& entry : reward.Items) {
        const ItemDesign* const design = entry.ItemDesign();
        // An entry without a design has no known size or storage, so it lands in neither list.
        if (!design) continue;
        // The storage used unless a case picks another; equipment, modules and the currencies let
        // through below share it.
        std::pair<ItemType, int> storage{ItemType::Equipment, 1};
        int total = 0;
        switch (design->ItemType) {
            case ItemType::Mineral:
            case ItemType::Gas:
                storage = {design->ItemType, 1};
                total = design->ItemType == ItemType::Gas ? Self().TotalGasStorage() : Self().TotalMineralStorage();
                break;
            case ItemType::Ammunition:
            case ItemType::Craft:
            case ItemType::Android:
                // Items without space cannot overfill a storage; this moves on to the next entry
                // of the reward and puts the item in neither list.
                if (design->ItemSpace < 1) continue;
                // The rank is part of the key, so each rank of ammunition, craft or android has
                // free space of its own.
                storage = {design->ItemType, design->Rank};
                total = Self().TotalItemStorage(design->ItemType, design->Rank);
                break;
            case ItemType::Equipment:
            case ItemType::Module:
                if (design->ItemSpace < 1) continue;
                total = Self().TotalEquipmentStorage();
                break;
            default:
                // Korrin, research points and training points go on to the split; everything else
                // reaching this case is left out of both lists.
                if (design->ItemType != ItemType::Korrin && design->Id != RESEARCHPOINT_ITEM_DESIGN_ID &&
                    design->Id != TRAINING_ITEM_DESIGN_ID)
                    continue;
                total = Self().TotalEquipmentStorage();
        }
        const int used = Self().UsedItemStorage(storage.first, storage.second);
        // The free space is stored only when a storage is first met; later entries find what the
        // earlier ones left. A storage that is already overfull counts as 0 and not as negative
        // space.
        int64_t& space = freeSpace.try_emplace(storage, std::max(total - used, 0)).first->second;
        // The &= still makes the call after a failure, which && would skip; each remaining entry
        // has to be split too.
        isEnough &= IsFullyCollected(*design, entry.count, space, uncollected, collectable);
    }
    return isEnough;
}

ParseObject ShipResources::GetBattleLootResourceParseObject() const {
    // Rooms give loot only through a layout, so without an active one the loot is empty, stored
    // gas and mineral included.
    if (!Self().ActiveLayout()) return {};
    return Self().ActiveLayout()->GetBattleLootResourceParseObject(
        GetItemByItemDesignId(GAS_ITEM_DESIGN_ID), GetItemByItemDesignId(MINERAL_ITEM_DESIGN_ID), Self().Rooms);
}

// Adds a share of the stored gas and mineral to a share of what sits uncollected in the rooms.
// Each amount becomes an int on its own, so the total can differ slightly from a share of the sum.
// A null stack adds nothing.
ParseObject LayoutRecord::GetBattleLootResourceParseObject(const Item* gas, const Item* mineral,
                                                           const List<Room>& roomsOnLayout) const {
    ParseObject loot;
    if (gas) loot.AddGas(Core::ToInt32(gas->Quantity * GAS_STORAGE_LOOT_PERCENTAGE));
    if (mineral) loot.AddMineral(Core::ToInt32(mineral->Quantity * MINERAL_STORAGE_LOOT_PERCENTAGE));
    for (const std::shared_ptr<Room>& room : Each(roomsOnLayout)) {
        // The list may hold rooms that are not placed in this layout; these give no loot.
        if (!GetRoomLayout(room->Id)) continue;
        const ItemType produced = room->Design().ManufactureType;
        if (produced == ItemType::Gas) loot.AddGas(Core::ToInt32(room->Manufactured * GAS_COLLECTOR_LOOT_PERCENTAGE));
        if (produced == ItemType::Mineral)
            loot.AddMineral(Core::ToInt32(room->Manufactured * MINERAL_COLLECTOR_LOOT_PERCENTAGE));
    }
    return loot;
}

// ---- What rooms have produced ----

static std::shared_ptr<const Setting> LatestIfNone(const Setting* setting) {
    // Points at the caller's setting without owning it, so it is not deleted here and must outlive
    // the returned pointer.
    if (setting) return {std::shared_ptr<void>(), setting};
    const std::shared_ptr<const Setting> latest = Setting::GetLatest();
    // A default Setting takes over if there is no latest one, so the callers can use the result
    // without testing for null.
    return latest ? latest : std::make_shared<const Setting>();
}

std::vector<RoomCollection> ShipResources::CollectAllResources(const Setting* setting,
                                                               std::optional<DateTime> collectAt, bool increaseResource,
                                                               ItemType manufactureType) {
    std::vector<RoomCollection> collections;
    // Other types give an empty list and not an error, unlike the methods that take a
    // ResourceType.
    if (manufactureType != ItemType::Gas && manufactureType != ItemType::Mineral) return collections;
    Ship& ship = Self();
    const std::shared_ptr<const Setting> rules = LatestIfNone(setting);
    for (const std::shared_ptr<Room>& room : Each(ship.Rooms)) {
        // A room must both produce the type and stand in the layout; one kept in storage is passed
        // over.
        if (room->Design().ManufactureType != manufactureType || !ship.FindRoomLayout(room->Id)) continue;
        // A room that returns no collection is left out, so the list can be shorter than the
        // number of matching rooms.
        if (const auto collection = room->CollectResource(*rules, ship, collectAt, increaseResource))
            collections.push_back(*collection);
    }
    return collections;
}

// The counterpart of CollectAllResources that only calculates: the same rooms qualify, but
// CollectResource is not called on them.
static RoomAmounts CollectableAmounts(const Ship& ship, ItemType itemType, const Setting* setting, DateTime dateTime) {
    RoomAmounts amounts;
    const std::shared_ptr<const Setting> rules = LatestIfNone(setting);
    for (const std::shared_ptr<Room>& room : Each(ship.Rooms))
        if (room->Design().ManufactureType == itemType && ship.FindRoomLayout(room->Id))
            amounts.Set(room.get(), room->CalculateCollectingResources(*rules, ship, dateTime));
    return amounts;
}

RoomAmounts ShipResources::GetRoomsForCollectableMineral(const Setting* setting, DateTime dateTime) const {
    return CollectableAmounts(Self(), ItemType::Mineral, setting, dateTime);
}

RoomAmounts ShipResources::GetRoomsForCollectableGas(const Setting* setting, DateTime dateTime) const {
    return CollectableAmounts(Self(), ItemType::Gas, setting, dateTime);
}

// Returns the error and leaves the throw to the caller, so that a switch visibly ends there.
static Core::ArgumentError WrongResourceType() {
    return Core::ArgumentError("Specified argument was out of the range of valid values. (Parameter 'resourceType')");
}

RoomAmounts ShipResources::GetRoomsForResourceCollect(ResourceType resourceType) const {
    // Kept in a local pointer because the calls below get only the bare one and do not keep the
    // setting alive.
    const std::shared_ptr<Setting> setting = Services().Client->CurrentSettings();
    const DateTime now = DateTimeHelper::UtcNow();
    switch (resourceType) {
        case ResourceType::Gas: return GetRoomsForCollectableGas(setting.get(), now);
        case ResourceType::Mineral: return GetRoomsForCollectableMineral(setting.get(), now);
        default: throw WrongResourceType();
    }
}

// The amounts of the rooms are added in 64 bits and only the sum is limited to the int range.
int ShipResources::GetResourcesToBeCollect(ResourceType resourceType) const {
    int64_t sum = 0;
    for (const auto& [room, amount] : GetRoomsForResourceCollect(resourceType)) sum += amount;
    return Core::ClampToInt32(sum);
}

// Crew counts here as well, though GetRoomsForResourceCollect refuses it: it has a capacity but
// nothing to collect.
RoomAmounts ShipResources::GetRoomsForResourceCapacity(ResourceType resourceType) const {
    switch (resourceType) {
        case ResourceType::Gas: return Self().GetRoomsForGasCapacity();
        case ResourceType::Mineral: return Self().GetRoomsForMineralCapacity();
        case ResourceType::Character: return Self().GetRoomsForCrewCapacity();
        default: throw WrongResourceType();
    }
}

// Returns the present amount and writes the upper bound to total, such as 300 of 1000 gas. Korrin
// and dove points have no bound, so both numbers are the same. Stacks are read without
// reservations or caps, so gas can exceed its total here, unlike in TotalGas.
int ShipResources::GetResourcesStatus(ResourceType resourceType, int& total) const {
    const auto quantityOf = [](const Item* item) { return item ? item->Quantity : 0; };
    switch (resourceType) {
        case ResourceType::Gas: total = Self().GasCapacity(); return quantityOf(GasOvItem());
        case ResourceType::Mineral: total = Self().MineralCapacity(); return quantityOf(MineralOvItem());
        case ResourceType::Korrin: return total = quantityOf(KorrinOvItem());
        case ResourceType::Dove: return total = quantityOf(DoveOvItem());
        case ResourceType::Item: total = Self().ItemCapacity(); return Self().TotalItemSpaceUsed();
        case ResourceType::Character: total = Self().CrewCapacity(); return Self().TotalCrewInShip();
        case ResourceType::ConstructionDrone: {
            const std::shared_ptr<Ship> ship = Ship::CurrentShipModel();
            total = ship ? ship->GetTotalDroneCount() : 0;
            // Gives the drones still free: with 4 in all and 1 in use, the status is 3 of 4.
            return total - Self().TotalDroneInUse();
        }
        // An unlisted type reads as 0 of 0 and does not throw.
        default: return total = 0;
    }
}

// Handed to the Treasury service as it is; the cost is not checked at this point, as
// TryConsumeResources would do.
void ShipResources::Consume(const ParseObject& cost) { Services().Treasury->Consume(Self(), cost); }
void ShipResources::AddReward(const ParseObject& reward) { Services().Treasury->AddReward(Self(), reward); }

// ---- Named, but read by nobody ----

void ShipResources::SetTotalMinerals(int quantity) { SetQuantity(MineralOvItem(), quantity); }

// Writes the bare quantity without looking at the capacity; TotalGas applies that limit when the
// value is read.
void ShipResources::SetTotalGas(int quantity) { SetQuantity(GasOvItem(), quantity); }

void ShipResources::SetTotalKorrin(int quantity) { SetQuantity(KorrinOvItem(), quantity); }

void ShipResources::SetTotalDovePoint(int quantity) { SetQuantity(DoveOvItem(), quantity); }

// The point limit is not applied on writing: after 12000, and with nothing reserved,
// TotalResearchPoint still reports 9999.
void ShipResources::SetTotalResearchPoint(int quantity) { SetQuantity(ResearchPointOvItem(), quantity); }

void ShipResources::SetTotalTrainingPoint(int quantity) { SetQuantity(TrainingPointOvItem(), quantity); }

// The list is new but the items are shared with the ship, so changing one changes the ship's
// stack.
std::vector<std::shared_ptr<Item>> ShipResources::GetAllItemsByType(ItemType type) const {
    std::vector<std::shared_ptr<Item>> items;
    for (const std::shared_ptr<Item>& item : Each(Self().Items))
        if (item->ItemDesign() && item->ItemDesign()->ItemType == type) items.push_back(item);
    return items;
}

std::vector<std::shared_ptr<Item>> ShipResources::ItemsBelongingToShip() const {
    // A copy, so that erasing from it leaves the ship's own list whole.
    std::vector<std::shared_ptr<Item>> items = Each(Self().Items);
    std::erase_if(items, [&](const std::shared_ptr<Item>& item) { return item->ShipId != Self().Id; });
    return items;
}

int ShipResources::GetCollectableResourcesCount(ResourceType resourceType) const {
    // Throws for a type that is not money before any room is looked at.
    const ItemType itemType = ToManufactureType(resourceType);
    // Works with a default Setting, without a date and without asking the layout, so the count can
    // differ from GetResourcesToBeCollect.
    const Setting setting;
    int64_t count = 0;
    for (const std::shared_ptr<Room>& room : Each(Self().Rooms))
        if (room->Design().ManufactureType == itemType)
            count += room->CalculateCollectingResources(setting, Self(), std::nullopt);
    return Core::ClampToInt32(count);
}

void ShipResources::AddCurrency(const ParseObject& reward) { AddReward(reward); }

// The currency table links the two enums. A type that is missing there or is not money throws, so
// callers always get a type that stands for a currency.
ItemType ToManufactureType(ResourceType resourceType) {
    const CurrencyItem* const currency = FindCurrency(&CurrencyItem::ResourceType, resourceType);
    if (!currency || !currency->IsMoney()) throw WrongResourceType();
    return currency->ItemType;
}

}  // namespace SharedModel
