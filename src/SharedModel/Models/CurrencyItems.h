#pragma once
#include "SharedModel/Constant.h"
#include "SharedModel/Models/ItemTypes.h"

namespace SharedModel {

// A currency is an item that everybody has. A new one is an item in content/designs, a row here with its id, and a
// value of each enumeration of ItemTypes.h. A Home/ResourceCell in content/templates/Home/TopBar.json shows it.
struct CurrencyItem {
    SharedModel::CurrencyType CurrencyType;
    int DesignId;
    SharedModel::ItemType ItemType;
    SharedModel::ResourceType ResourceType;  // on the display
    const char* Icon;
    std::string_view Word;                    // "gas:500"
    std::string_view ServerWord = "";         // the same in the texts that Currency reads; "" where they have none
    std::string_view Name = "";               // of several, as a title
    std::string_view One = "", Several = "";  // within a sentence; "" where the item's name does
    // Costs and rewards are written with its word; the others stand there as items.
    constexpr bool IsMoney() const { return ItemType != SharedModel::ItemType::None; }
};

inline constexpr CurrencyItem CurrencyItems[] = {
    {CurrencyType::Gas, Constant::GAS_ITEM_DESIGN_ID, ItemType::Gas, ResourceType::Gas, "icons/gas", "gas", "gas",
     "Gas", "gas", "gas"},
    {CurrencyType::Mineral, Constant::MINERAL_ITEM_DESIGN_ID, ItemType::Mineral, ResourceType::Mineral, "icons/mineral",
     "mineral", "mineral", "Minerals", "Minerals", "Minerals"},
    {CurrencyType::Korrin, Constant::KORRIN_ITEM_DESIGN_ID, ItemType::Korrin, ResourceType::Korrin, "icons/korrin",
     "korrin", "korrin", "Korrin", "korrin", "korrin"},
    {CurrencyType::Dove, Constant::DOVE_ITEM_DESIGN_ID, ItemType::Dove, ResourceType::Dove, "icons/dove", "dove",
     "points", "Doves", "dove", "doves"},
    {CurrencyType::ResearchPoint, Constant::RESEARCHPOINT_ITEM_DESIGN_ID, ItemType::None, ResourceType::ResearchPoint,
     "icons/research", "researchpoint"},
    {CurrencyType::TrainingPoint, Constant::TRAINING_ITEM_DESIGN_ID, ItemType::None, ResourceType::TrainingPoint,
     "icons/training", "trainingpoint"},
};

// The one with that value in the column, or null: FindCurrency(&CurrencyItem::Word, "gas").
template <class T>
constexpr const CurrencyItem* FindCurrency(T CurrencyItem::* column, std::type_identity_t<T> value) {
    for (const CurrencyItem& currency : CurrencyItems)
        if (currency.*column == value) return &currency;
    return nullptr;
}

constexpr bool IsCurrency(int itemDesignId) { return FindCurrency(&CurrencyItem::DesignId, itemDesignId); }

// The currencies that costs and rewards call by their words, or null.
constexpr const CurrencyItem* FindMoney(CurrencyType type) {
    const CurrencyItem* const currency = FindCurrency(&CurrencyItem::CurrencyType, type);
    return currency && currency->IsMoney() ? currency : nullptr;
}

}  // namespace SharedModel
