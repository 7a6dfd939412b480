#include "SharedModel/Validations/Validations.h"

#include <algorithm>

#include "Core/Strings.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/Message.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

ValidationResult ValidationComposite::Validate() const {
    for (const Validation& validation : _validations)
        if (ValidationResult result = validation(); !result.IsValid()) return result;
    return {};
}

static ValidationResult Failed(std::string_view message) {
    ValidationResult result;
    result.ErrorMessage = message;
    return result;
}
static ValidationResult FailIf(bool isWrong, std::string_view message) {
    return isWrong ? Failed(message) : ValidationResult();
}

Validation IsCharacterCanWearItem(const Item& item, Character& character) {
    return [&] {
        const CharacterDesign* design = character.CharacterDesign();
        return FailIf(!design || design->EquipmentTags.IsNullOrEmpty() || !character.CanWearItem(item),
                      "This character cannot wear this item.");
    };
}

Validation IsKorrinEnough(int cost, const Item& korrinItem) {
    return [=, &korrinItem] { return FailIf(korrinItem.Quantity < cost, "Korrin insufficient"); };
}

// What one kind of storage would still take, and what the mail puts into it.
namespace {
struct Storage {
    ItemType Type;
    int Rank;
    int64_t Needed = 0;

    int64_t Available(const Ship& ship) const {
        switch (Type) {
            case ItemType::Mineral: return ship.AvailableMineralStorage();
            case ItemType::Gas: return ship.AvailableGasStorage();
            case ItemType::Equipment: return ship.AvailableEquipmentStorage();
            default: return ship.AvailableItemStorage(Type, Rank);
        }
    }
    std::string_view FullMessage() const {
        switch (Type) {
            case ItemType::Mineral: return "Mineral storage is full";
            case ItemType::Gas: return "Gas storage is full";
            case ItemType::Equipment: return "Equipment storage is full";
            default: return "Item storage is full";
        }
    }
};
}  // namespace

static ValidationResult CheckStorage(const Ship& ship, const ParseObject& reward) {
    std::vector<Storage> storages;
    for (const ParseEntity& entry : reward.Items) {
        const ItemDesign* design = entry.ItemDesign();
        if (!design) return Failed("Invalid item");
        const ItemType type = design->ItemType;
        const bool isRanked = type == ItemType::Ammunition || type == ItemType::Craft || type == ItemType::Android;
        const bool isResource = type == ItemType::Mineral || type == ItemType::Gas;
        if (!isResource && !((isRanked || type == ItemType::Equipment) && design->ItemSpace >= 1)) continue;
        const int rank = isRanked ? design->Rank : 0;
        auto storage = std::ranges::find_if(
            storages, [&](const Storage& other) { return other.Type == type && other.Rank == rank; });
        if (storage == storages.end()) storage = storages.insert(storage, {type, rank});
        storage->Needed += int64_t{entry.count} * design->ItemSpace;
        if (storage->Needed > storage->Available(ship)) return Failed(storage->FullMessage());
    }
    return {};
}

static bool HasUnlocked(const ORVUser& user, int shipSkinDesignId) {
    return std::ranges::count(Core::SplitKeepEmpty(user.UnlockedShipSkinIds, ','), std::to_string(shipSkinDesignId)) >
           0;
}
Validation IsShipSkinOwned(int shipSkinDesignId, const ORVUser& user) {
    return [=, &user] { return FailIf(!HasUnlocked(user, shipSkinDesignId), "Ship skin not owned"); };
}
Validation IsUnlockShipSkinValid(int shipSkinDesignId, const ORVUser& user) {
    return [=, &user] { return FailIf(HasUnlocked(user, shipSkinDesignId), "Skin already owned"); };
}

// ---- Named, but read by nobody ----

Validation IsItemQuantityEnough(const Item& item) {
    return [&] { return FailIf(item.Quantity < 0, "Quantity insufficient"); };
}

Validation IsMailDirectedToUser(const ORVUser& user, const Message& message) {
    return [&] { return FailIf(message.TargetId != user.Id, "Mail not owned by user"); };
}

Validation IsMailRewardValid(const Message& message) {
    return [&] {
        return FailIf(message.ActivityArgument.IsNullOrEmpty(), message.ActivityType == ActivityType::RewardCollected
                                                                    ? "Reward collected."
                                                                    : "Mail is not a reward.");
    };
}

Validation IsShipStorageSufficient(const Ship& ship, const Message& message) {
    return [&] {
        const ValidationResult directed = IsMailDirectedToShip(ship, message)();
        return directed.IsValid() ? CheckStorage(ship, ParseObject::Parse(message.ActivityArgument)) : directed;
    };
}

Validation IsMailDirectedToShip(const Ship& ship, const Message& message) {
    return [&] {
        if (!ship.UserId) return Failed("Invalid userId");
        return FailIf(message.TargetId != ship.UserId, "Mail not owned by user");
    };
}

}  // namespace SharedModel
