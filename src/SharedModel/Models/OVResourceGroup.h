#pragma once
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/ParseObject.h"

namespace SharedModel {

enum class Rarity : int;

// One part of a cost or reward text as a screen shows it: "item:55x3", "gas:500", "item:55(Damage,1.5)x2".
struct OVResourceGroup : ICostReward {
    OVResourceGroup() = default;
    OVResourceGroup(SharedModel::CurrencyType type, int quantity);

    int quantity = 0;
    int databaseId = 0;
    int resourceId = 0;  // an item, character, room, research or situation design
    Text resourceTypeString;
    SharedModel::CurrencyType resourceType{};
    Text enhancementString;
    double enhancementValue = 0;

    int Quantity() const override { return quantity; }
    int DatabaseId() const override { return databaseId; }
    int ResourceId() const override { return resourceId; }
    Text ResourceTypeString() const override { return resourceTypeString; }
    SharedModel::CurrencyType CurrencyType() const override { return resourceType; }

    // Never fails: a number that cannot be read is 0.
    void ParseRewardString(std::string_view part);
    static SharedModel::CurrencyType RewardItemTypeStringToEnum(std::string_view type);
    std::string ConvertCurrencyTypeToStringFormat(bool returnTypeString, bool showQuantity) const;

    std::string GetRawRewardName() const;
    std::string GetRewardName() const;
    // Names stand in the colour of their rarity; without one they are white.
    std::optional<Rarity> GetRarity() const;

    // ---- Named, but read by nobody ----
    // The player's text of the key with the quantity in it.
    std::string AsLocalizedString(std::string_view key) const;
    std::string GetFormatString() const;
};

struct OVResourceGroupExtensions {
    static OVResourceGroup ToKorrinObject(int amount) { return {CurrencyType::Korrin, amount}; }
    static OVResourceGroup ToTrophyObject(int amount) { return {CurrencyType::Trophy, amount}; }

    // ---- Named, but read by nobody ----
    static OVResourceGroup ToGasObject(int amount) { return {CurrencyType::Gas, amount}; }
    static OVResourceGroup ToMineralObject(int amount) { return {CurrencyType::Mineral, amount}; }
    static OVResourceGroup ToSuppliesObject(int amount) { return {CurrencyType::Supply, amount}; }
    static OVResourceGroup ToDoveObject(int amount) { return {CurrencyType::Dove, amount}; }
    // The quantity of the first group of that type.
    static int GetResourceGroupByType(const std::vector<OVResourceGroup>& groups, CurrencyType type);
};

}  // namespace SharedModel
