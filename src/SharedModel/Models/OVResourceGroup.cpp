#include "SharedModel/Models/OVResourceGroup.h"

#include "Core/Format.h"
#include "Core/Numbers.h"
#include "Core/Strings.h"
#include "SharedModel/Constant.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/CurrencyItems.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/SituationDesign.h"

namespace SharedModel {

namespace {
struct TypeWord {
    CurrencyType Type;
    std::string_view Word;
    std::string_view Name = "";  // as players read it
    bool NamesDesign = false;    // a lone number is a design
};
}  // namespace
static std::vector<TypeWord> AllTypeWords() {
    std::vector<TypeWord> words = {
        {CurrencyType::Item, "item", "", true},
        {CurrencyType::Supply, "supply", "Supplies"},
        {CurrencyType::Character, "character", "", true},
        {CurrencyType::Room, "room", "", true},
        {CurrencyType::Points, "points", "Reward Points"},
        {CurrencyType::Score, "score", "Score"},
        {CurrencyType::Research, "research", "", true},
        {CurrencyType::AI, "ai"},
        {CurrencyType::CharacterId, "characterId", "", true},
        {CurrencyType::RoomId, "roomId", "", true},
        {CurrencyType::XP, "xp", "Xp"},
        {CurrencyType::PurchasePoints, "purchasePoints", "Reward Points"},
        {CurrencyType::Situation, "situation"},
        {CurrencyType::PassPoints, "passpoints", "Season Points"},
        {CurrencyType::Trophy, "trophy"},
    };
    for (const CurrencyItem& currency : CurrencyItems)
        if (currency.IsMoney()) words.push_back({currency.CurrencyType, currency.Word, currency.Name});
    return words;
}
static const std::vector<TypeWord> typeWords = AllTypeWords();

static const TypeWord* Find(CurrencyType type) {
    for (const TypeWord& row : typeWords)
        if (row.Type == type) return &row;
    return nullptr;
}

OVResourceGroup::OVResourceGroup(SharedModel::CurrencyType type, int quantity)
    : quantity(quantity), resourceId(ParseEntity(type, 0).designId), resourceType(type) {}

// Every word that is written is read back as what it was; what is unknown counts as an item.
SharedModel::CurrencyType OVResourceGroup::RewardItemTypeStringToEnum(std::string_view type) {
    for (const TypeWord& row : typeWords)
        if (row.Word == type) return row.Type;
    return CurrencyType::Item;
}

void OVResourceGroup::ParseRewardString(std::string_view part) {
    const auto number = [](std::string_view text) { return Core::TryParseInt(text).value_or(0); };
    const std::string_view word = part.substr(0, part.find(':'));
    const std::string_view value = part.substr(part.rfind(':') + 1);
    resourceTypeString = word;
    resourceType = RewardItemTypeStringToEnum(word);
    resourceId = resourceType == CurrencyType::Gas       ? Constant::GAS_ITEM_DESIGN_ID
                 : resourceType == CurrencyType::Mineral ? Constant::MINERAL_ITEM_DESIGN_ID
                                                         : 0;
    const size_t bracket = value.find('('), separator = value.rfind('x');
    if (bracket != std::string_view::npos) {
        const std::string_view enhancement = value.substr(bracket + 1, value.find(')') - bracket - 1);
        const size_t comma = std::min(enhancement.find(','), enhancement.size());
        enhancementString = enhancement.substr(0, comma);
        enhancementValue =
            comma < enhancement.size() ? Core::TryParseDouble(enhancement.substr(comma + 1)).value_or(0) : 0;
    }
    if (bracket != std::string_view::npos || separator != std::string_view::npos) {
        resourceId = number(value.substr(0, std::min(bracket, value.find('x'))));
        quantity = number(value.substr(separator + 1));
    } else if (const TypeWord* row = Find(resourceType); row->NamesDesign && row->Word == word) {
        resourceId = number(value);
        quantity = 1;
    } else {
        quantity = number(value);
    }
}

std::string OVResourceGroup::ConvertCurrencyTypeToStringFormat(bool returnTypeString, bool showQuantity) const {
    std::string text;
    if (returnTypeString) {
        const TypeWord* row = Find(resourceType);
        if (!row) return "undefined:";
        text = std::string(row->Word) + ":";
    }
    const bool isEnhanced = !Core::Trim(enhancementString).empty();
    if (!resourceId && !isEnhanced) return text + std::to_string(quantity);
    text += std::to_string(resourceId);
    if (isEnhanced) text += "(" + enhancementString.Value() + "," + Core::ShortestDouble(enhancementValue) + ")";
    return showQuantity ? text + "x" + std::to_string(quantity) : text;
}

std::string OVResourceGroup::GetRawRewardName() const {
    const TypeWord* row = Find(resourceType);
    return row ? std::string(row->Name) : "";
}

std::string OVResourceGroup::GetRewardName() const {
    Texts& texts = *Services().Texts;
    const auto nameOf = [&](const auto* design, auto name, std::string_view unknown) {
        return design ? (design->*name).Value() : texts.Translate(unknown);
    };
    switch (resourceType) {
        case CurrencyType::Item:
            return nameOf(ItemDesign::FindById(resourceId), &ItemDesign::ItemDesignName, "Unknown Item");
        case CurrencyType::Character:
            return nameOf(CharacterDesign::FindById(resourceId), &CharacterDesign::CharacterDesignName, "Unknown Crew");
        case CurrencyType::Room: return nameOf(RoomDesign::FindById(resourceId), &RoomDesign::RoomName, "Unknown Room");
        case CurrencyType::Research:
            return nameOf(ResearchDesign::FindById(resourceId), &ResearchDesign::ResearchName, "Unknown Research");
        case CurrencyType::Situation:
            return nameOf(SituationDesign::FindById(resourceId), &SituationDesign::SituationName, "Unknown Situation");
        default: {
            const std::string name = GetRawRewardName();
            return name.empty() ? "" : texts.Translate(name);
        }
    }
}

std::optional<Rarity> OVResourceGroup::GetRarity() const {
    if (resourceType == CurrencyType::Character)
        if (const CharacterDesign* design = CharacterDesign::FindById(resourceId)) return design->Rarity;
    if (resourceType == CurrencyType::Item)
        if (const ItemDesign* design = ItemDesign::FindById(resourceId)) return design->Rarity;
    return std::nullopt;
}

// ---- Named, but read by nobody ----

std::string OVResourceGroup::AsLocalizedString(std::string_view key) const {
    return Core::FormatText(Translate(key), quantity);
}

std::string OVResourceGroup::GetFormatString() const { return "{0} " + GetRawRewardName(); }

int OVResourceGroupExtensions::GetResourceGroupByType(const std::vector<OVResourceGroup>& groups, CurrencyType type) {
    for (const OVResourceGroup& group : groups)
        if (group.resourceType == type) return group.quantity;
    return 0;
}

}  // namespace SharedModel
