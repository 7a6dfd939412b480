/*
 * Does the arithmetic on costs and rewards and compares them with what the player owns. Sums go
 * through the Add methods, and so through Upsert, which ignores a new id with an amount below 1;
 * code that must keep such an amount writes to Items directly. The minus operators differ in what
 * they keep, so the type of the right operand decides the result. Questions about the current ship
 * and requests to set amounts aside go through Services().
 */
#include "SharedModel/Models/ParseObjectExtension.h"

#include <algorithm>

#include "SharedModel/Constant.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/OVResourceGroup.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

// Changes this object in place and leaves its charge, purchase reward points and bonus alone. Xp
// and trophies are present afterwards even if neither side had them.
void ParseObject::Add(const ParseObject& other) {
    AddXp(other.Xp()).AddTrophy(other.Trophy());
    for (const ParseEntity& entry : other.Characters) AddCharacterReward(entry.designId, entry.count);
    for (const ParseEntity& entry : other.Rooms) AddRoomReward(entry.designId, entry.count);
    for (const ParseEntity& entry : other.Items) AddItemReward(entry.designId, entry.count);
    for (const ParseEntity& entry : other.Iaps) AddIap(entry.designId, entry.count);
}

ParseObject ParseObject::Merge(const ParseObject& other) const {
    ParseObject sum = *this;
    // Cleaning the copy before adding makes the order of the operands matter. With -5 gas here and
    // 10 in the other, the -5 is dropped and 10 remain; the other way round, -5 is taken from 10
    // and 5 remain.
    sum.RemoveUseless(true);  // an amount below 0 counts only against what is already there
    sum.Add(other);
    return sum;
}

static bool CurrentShipHas(const ICostReward& cost) {
    const std::shared_ptr<Ship> ship = Services().Client->Ship();
    // Without a ship nothing counts as held.
    return ship && ship->HasEnoughItemWithReservedCount(cost);
}

bool ParseObject::CanConvert(std::span<const int> itemDesignIds) const {
    bool someCanBeBought = false;
    for (const ParseEntity& item : Items) {
        // An item on the list is accepted without asking the ship. A cost with no listed item
        // gives false, even if the ship holds everything.
        if (std::ranges::find(itemDesignIds, item.designId) != itemDesignIds.end()) someCanBeBought = true;
        else if (!CurrentShipHas(item)) return false;
    }
    return someCanBeBought;
}

std::vector<OVResourceGroup> ParseObject::GetOVResourceItems() const {
    std::vector<OVResourceGroup> groups;
    for (const ParseEntity& item : Items)
        if (!SpecialItemIdToString(item.designId).IsNull()) groups.emplace_back(item.CurrencyType(), item.count);
    return groups;
}

std::vector<std::shared_ptr<const ICostReward>> ParseObject::GetAllCostRewards() const {
    std::vector<std::shared_ptr<const ICostReward>> rewards;
    // Each pointer owns a copy, so the result may outlive this object and does not follow later
    // changes to it.
    for (const ParseEntity& item : Items) rewards.push_back(std::make_shared<ParseEntity>(item));
    return rewards;
}

ParseObject operator+(const ParseObject& a, const ParseObject& b) { return a.Merge(b); }

ParseObject operator-(const ParseObject& a, const ParseObject& b) {
    ParseObject rest = a;
    rest.AddXp(-b.Xp()).AddTrophy(-b.Trophy());
    for (const ParseEntity& entry : b.Characters) rest.AddCharacterReward(entry.designId, -entry.count);
    for (const ParseEntity& entry : b.Rooms) rest.AddRoomReward(entry.designId, -entry.count);
    for (const ParseEntity& entry : b.Items) {
        // The test must look at a, not at rest, which grows during the loop: with a empty and b
        // holding 5 gas and 3 mineral, testing rest would keep -5 gas and lose the mineral. If a
        // holds just 10 gas and b takes 15 gas and 3 mineral, the result is -5 gas and no mineral.
        if (a.Items.empty()) rest.Items.emplace_back(entry.designId, -entry.count);
        else rest.AddItemReward(entry.designId, -entry.count);
    }
    return rest;
}

ParseObject operator-(const ParseObject& a, const ParseEntities& taken) {
    // An empty list gives back all of a, but any other list gives only the items it names, without
    // xp, trophies or the rest. Holding 10 and taking 4 leaves 6; holding 4 and taking 4 leaves no
    // entry.
    if (taken.empty()) return a;
    ParseObject rest;
    for (const ParseEntity& entry : taken) {
        const ParseEntity* held = ParseObjectExtensions::TryGet(a.Items, entry.designId);
        if (held && held->count > entry.count) rest.AddItemReward(entry.designId, held->count - entry.count);
    }
    return rest;
}

// The totals of each item with those owned added or taken off, as far as something is left.
static ParseObject WithOwned(const ParseObject& object, const List<Item>& owned, int sign) {
    ParseObject result;
    // A null list gives an empty result, unlike an empty list, which leaves the totals as they
    // are.
    if (!owned) return result;
    OrderedMap<int, int64_t> totals;
    for (const ParseEntity& item : object.Items) totals[item.designId] += item.count;
    for (const auto& [designId, total] : totals) {
        const auto held = std::ranges::find(*owned, designId, &Item::ItemDesignId);
        // For a cost of 10, owning 4 leaves 6, and owning 12 gives -2, which is left out. The
        // 64-bit sum is clamped only when stored.
        const int64_t count = total + (held == owned->end() ? 0 : int64_t{sign} * (*held)->Quantity);
        if (count >= 1) result.Items.emplace_back(designId, Core::ClampToInt32(count));
    }
    return result;
}
ParseObject operator-(const ParseObject& cost, const List<Item>& owned) { return WithOwned(cost, owned, -1); }
ParseObject operator+(const ParseObject& reward, const List<Item>& owned) { return WithOwned(reward, owned, 1); }

// Characters, rooms, promotions and the charge are copied unscaled. Absent xp or trophies stay
// absent instead of turning into 0, and an item scaled to 0 keeps its entry.
template <class Scale>
static ParseObject Scaled(const ParseObject& a, Scale scale) {
    ParseObject result = a;
    for (ParseEntity& item : result.Items) item.count = Core::ConvertDoubleToInt(scale(item.count));
    if (a.OptionalXp) result.OptionalXp = Core::ToInt32(scale(a.Xp()));
    if (a.OptionalTrophy) result.OptionalTrophy = Core::ToInt32(scale(a.Trophy()));
    return result;
}
ParseObject operator*(const ParseObject& a, double factor) {
    return Scaled(a, [=](double amount) { return amount * factor; });
}
ParseObject operator/(const ParseObject& a, double divisor) {
    return Scaled(a, [=](double amount) { return amount / divisor; });
}

ParseObject ParseObjectExtension::ToParseObject(int quantity, CurrencyType currency) {
    ParseObject result;
    switch (currency) {
        case CurrencyType::Trophy: return result.AddTrophy(quantity);
        // The entry is placed directly because AddItemReward knows only a design id and would lose
        // the currency.
        case CurrencyType::FtlPoint:
            // Screens show the items, so the charge stands there too.
            result.Items.emplace_back(currency, quantity);
            return result.AddFtl(quantity);
        default:
            // Design id 0 marks a currency without an item, which gives an empty object. So does a
            // quantity below 1, through Upsert.
            if (const ParseEntity money(currency, quantity); money.designId)
                result.AddItemReward(money.designId, quantity);
            return result;
    }
}

// Outgoing and incoming differ only in the sign passed on: -1 here, 1 below.
std::vector<int> ParseObjectExtension::ToReserveObjectsOutgoing(const ParseObject& amount, std::string_view key,
                                                                Reservations::Release release) {
    return Services().Reservations->Reserve(amount, -1, key, release);
}
std::vector<int> ParseObjectExtension::ToReserveObjectsIncoming(const ParseObject& amount, std::string_view key,
                                                                Reservations::Release release) {
    return Services().Reservations->Reserve(amount, 1, key, release);
}

// ---- Named, but read by nobody ----

ParseObject ParseObject::ToCostObject() const { return *this * -1; }

// A cost without items is affordable even when there is no ship; xp and trophies are not looked
// at.
bool ParseObjectExtension::CanUserAfford(const ParseObject& cost) {
    return std::ranges::all_of(cost.Items, [](const ParseEntity& item) { return CurrentShipHas(item); });
}

}  // namespace SharedModel
