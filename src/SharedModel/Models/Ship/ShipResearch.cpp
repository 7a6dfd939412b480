/*
 * Applies finished research to a ship and settles the manufacture queues of its rooms.
 * UpdateWhenResearchIsComplete can set the user's boost date and replaces the older item design in
 * the ammunition lists of the active layout. UpdateBuildingMissiles runs
 * UpdateBuildingMissileOfARoom over the rooms and merges the results; finished units move from the
 * room's queue into the ship's item stacks. Both paths change the models in place and return what
 * they touched.
 */
#include "SharedModel/Models/Ship/ShipResearch.h"

#include <algorithm>
#include <cmath>

#include "Core/Strings.h"
#include "SharedModel/DesignManagers/ItemManager.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/Results.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

// What rooms build one after the other.
static bool IsBuiltInRooms(ItemType type) {
    // Decides for both halves of the code: items of other types neither replace ammunition nor are
    // taken from a queue.
    return type == ItemType::Ammunition || type == ItemType::Craft || type == ItemType::Android;
}

// ---- Finished research ----

// Dates of 2009 and before mean that the gauge never ran.
static constexpr int LastYearOfNoBoost = 2009;

UpdateWhenResearchIsCompleteResult ShipResearch::UpdateWhenResearchIsComplete(const Research& research, ORVUser* user) {
    UpdateWhenResearchIsCompleteResult result;
    const ResearchDesign* const design = research.ResearchDesign();
    // A user whose gauge has run before keeps the date, so finishing the research cannot reset a
    // gauge in use.
    if (design && user && design->ResearchDesignType == ResearchDesignType::BoostGauge &&
        user->LastBoostDate.Year() <= LastYearOfNoBoost) {
        // Dated back by Argument seconds, as if that time had already gone by: an Argument of 3600
        // puts the last boost one hour ago.
        user->LastBoostDate = Core::Clock::UtcNow().AddSeconds(-design->Argument);
        result.User = user;
    }
    const ItemDesign& unlocked = ItemManager::GetItemDesignByResearchDesignId(research.ResearchDesignId);
    // Without a parent there is no older design to replace. The result is returned as it stands,
    // since it may already carry the user from the step above.
    if (!unlocked.ParentItemDesignId || !IsBuiltInRooms(unlocked.ItemType) || !Self().ActiveLayout()) return result;

    // All four lists of a room are converted together, so that none still names the older design.
    for (auto& [roomId, room] : Self().ActiveLayout()->RoomLayouts())
        if (std::optional<AmmoLayout>& ammo = room->AmmoLayout)
            for (ParseObject* list :
                 {&ammo->Ammo, &ammo->AmmoManufacture, &ammo->AmmoUsed, &ammo->PreviousAmmoManufacture})
                *list = ConvertParentIntoChildItemDesign(unlocked, *list);
    // Set even where no list held the older design.
    result.UpdatedShipLayout = Self().ActiveLayout();
    return result;
}

// Counts stay and only the id changes: with parent 12 and new design 40, 12x5 becomes 40x5 while
// 13x2 is kept. Only the direct parent matches, not a design further back.
ParseObject ShipResearch::ConvertParentIntoChildItemDesign(const ItemDesign& newItemDesign,
                                                           const ParseObject& ammoContainer) {
    ParseObject converted;
    for (const ParseEntity& entry : ammoContainer.Items) {
        const bool isOlder = newItemDesign.ParentItemDesignId == entry.designId;
        converted.AddItemReward(isOlder ? newItemDesign.Id : entry.designId, entry.count);
    }
    return converted;
}

// ---- Rooms with a queue ----

// How many units of an entry are done: each ends when more than the time of all units up to it has passed.
static int CountFinished(int quantity, int buildTime, double elapsed) {
    // Without this test an elapsed time of 0 would give ceil(0) - 1 = -1 units.
    if (elapsed <= 0) return 0;
    // Avoids a division by zero; units without build time are all done as soon as any time has
    // passed.
    if (buildTime <= 0) return quantity;
    // With 60 seconds a unit, 120 seconds give ceil(2) - 1 = 1 and 121 give 2. The minimum is
    // taken as a double, so a very long time cannot overflow the cast.
    return static_cast<int>(std::min<double>(quantity, std::ceil(elapsed / buildTime) - 1));
}

// The ship's stack of the design, made anew where it has none.
static std::shared_ptr<Item> StackOf(Ship& ship, int itemDesignId) {
    if (!ship.Items) ship.Items = MakeList<Item>();
    const auto found = std::ranges::find(*ship.Items, itemDesignId, &Item::ItemDesignId);
    if (found != ship.Items->end()) return *found;
    auto stack = std::make_shared<Item>();
    stack->ShipId = ship.Id;
    stack->ItemDesignId = itemDesignId;
    // The new stack joins the ship's list before anything is credited; otherwise the finished
    // units would be lost to the ship.
    ship.Items->push_back(stack);
    return stack;
}

// ---- Named, but read by nobody ----

bool ShipResearch::UpdateItemDesignIdStringWhenResearchIsComplete(const ItemDesign& itemDesign,
                                                                  std::string_view itemStrings, std::string& result) {
    std::vector<std::string> entries;
    bool isRewritten = false;
    for (const ItemDesignXQuantity& entry : Item::ItemDesignXQuantityListFromString(itemStrings)) {
        // Entries whose design is unknown are dropped from the rewritten list.
        if (!entry.ItemDesign) continue;
        // Sharing the root is enough, so every member of the family is replaced, not just the
        // direct parent.
        const bool isOfFamily = entry.ItemDesign->RootItemDesignId == itemDesign.RootItemDesignId;
        isRewritten |= isOfFamily;
        entries.push_back((isOfFamily ? itemDesign : *entry.ItemDesign).ModelId() + "x" +
                          std::to_string(entry.Quantity));
    }
    // Written even when false is returned. Entries of one family are not merged: two of them stay
    // two entries with the same id.
    result = Core::Join(entries, "|");
    return isRewritten;
}

// Walks the queue in order and spends the elapsed time on it. With 3 units of 60 seconds, then 2
// of 100, and 300 seconds gone, the first entry finishes and uses 180; the remaining 120 finish
// one unit of the second. The start date moves on by 280 seconds, which leaves 20 towards the next
// unit.
UpdateBuildingMissileOfARoomResult ShipResearch::UpdateBuildingMissileOfARoom(
    const std::shared_ptr<Room>& room, std::optional<DateTime> cancelMissileStartDate) {
    UpdateBuildingMissileOfARoomResult result;
    const ItemType type = room->Design().ManufactureType;
    if (!IsBuiltInRooms(type) || room->ManufactureString.IsNullOrEmpty() || !room->ManufactureStartDate) return result;

    const DateTime now = Core::Clock::UtcNow();
    // Measured up to the cancel date if there is one, so time after it earns nothing.
    double elapsed = (cancelMissileStartDate.value_or(now) - *room->ManufactureStartDate).TotalSeconds();
    auto queue = Item::ItemDesignXQuantityDictionaryFromString(room->ManufactureString);
    for (auto& [design, quantity] : queue) {
        if (design->ItemType != type) continue;
        const int finished = CountFinished(quantity, design->BuildTime, elapsed);
        if (finished > 0) {
            const double seconds = static_cast<double>(finished) * design->BuildTime;
            // Start date and elapsed time move by the same amount; otherwise the next call would
            // credit these units again.
            room->ManufactureStartDate = room->ManufactureStartDate->AddSeconds(seconds);
            elapsed -= seconds;
            const std::shared_ptr<Item> stack = StackOf(Self(), design->Id);
            stack->Quantity += finished;
            result.Items.push_back(stack);
        }
        quantity -= finished;
        // A unit still being built holds up everything behind it.
        if (quantity > 0) break;
    }
    // Nothing was finished, so the room has not been changed up to here.
    if (result.Items.empty()) return result;

    room->ManufactureString = Item::GenerateItemDesignXQuantityStringFromDictionary(queue);
    // With nothing left to build, the clock is set to now and not to the end of the last unit.
    if (room->ManufactureString.IsNullOrEmpty()) room->ManufactureStartDate = now;
    result.ShouldUpdate = true;
    result.Rooms.push_back(room);
    return result;
}

// The same cancel date applies to all rooms. Rooms that finish the same design share one stack, so
// that stack can appear more than once among the items.
UpdateBuildingMissilesResult ShipResearch::UpdateBuildingMissiles(std::optional<DateTime> cancelMissileStartDate) {
    UpdateBuildingMissilesResult all;
    for (const std::shared_ptr<Room>& room : Each(Self().Rooms)) {
        const auto changed = UpdateBuildingMissileOfARoom(room, cancelMissileStartDate);
        all.ShouldUpdate |= changed.ShouldUpdate;
        all.Items.insert(all.Items.end(), changed.Items.begin(), changed.Items.end());
        all.Rooms.insert(all.Rooms.end(), changed.Rooms.begin(), changed.Rooms.end());
    }
    return all;
}

}  // namespace SharedModel
