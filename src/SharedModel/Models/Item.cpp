#include "SharedModel/Models/Item.h"

#include <algorithm>

#include "Core/Numbers.h"
#include "Core/Strings.h"
#include "SharedModel/DesignManagers/ItemManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Designs/CharacterStatDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

namespace SharedModel {

DESCRIBE(Item, BaseModel)
    MEMBERS(ShipId, Quantity, ItemDesignId, BonusEnhancementType, BonusEnhancementValue)
    MEMBER(ImpactActionType, NoCopy, Key("ipat"))
    // Unlisted: DeployFrame, ActionFrame, ModuleShouldBeRemoved, BattleHp
END

bool Item::IsBrokenModule() const {
    return OrBlank(ItemDesign()).Flags & static_cast<int>(ItemDesignFlagType::UsedItem);
}

bool Item::CanModuleExplode() const {
    const SharedModel::ItemDesign& design = OrBlank(ItemDesign());
    return design.ItemType == ItemType::Module && Battle::ModuleTypesCanExplode.contains(design.ModuleType) &&
           !design.ParentItemDesignId;
}

static OrderedMap<StatsEnhancementType, double> AddUp(const Item& item, double ofDesign) {
    OrderedMap<StatsEnhancementType, double> stats{{OrBlank(item.ItemDesign()).EnhancementType, ofDesign}};
    stats[item.BonusEnhancementType] += item.BonusEnhancementValue;
    return stats;
}

OrderedMap<StatsEnhancementType, double> Item::ListStatsEnhancementPoint() const {
    return AddUp(*this, OrBlank(ItemDesign()).EnhancementPoint);
}

static int CountOf(const Item& item, const std::vector<ItemLayout>& layouts) {
    return static_cast<int>(std::ranges::count(layouts, item.Id, &ItemLayout::Id));
}

int Item::GetAvailableQuantity(const std::vector<std::shared_ptr<RoomLayout>>& roomLayouts) const {
    int available = Quantity;
    for (const std::shared_ptr<RoomLayout>& layout : roomLayouts) available -= CountOf(*this, layout->ItemLayouts);
    return available;
}

int Item::GetAvailableQuantity(const ShipLayout& layout) const { return GetAvailableQuantity(layout.DeployedRooms()); }

int Item::GetAvailableQuantity(const std::vector<CharacterLayout*>& characters) const {
    int available = Quantity;
    for (const CharacterLayout* character : characters)
        if (character) available -= CountOf(*this, character->ItemLayouts);
    return available;
}

int Item::QuantityAvailable() const { return ItemManager::Safely_GetQuantity(*this, Services().Client->Ship().get()); }

CharacterLayout* Item::GetEquippingCharacter(const std::vector<CharacterLayout*>& characters) const {
    CharacterLayout* last = nullptr;
    for (CharacterLayout* character : characters)
        if (character && CountOf(*this, character->ItemLayouts)) last = character;
    return last;
}

static std::string_view WithoutPrefix(std::string_view text) {
    constexpr std::string_view prefix = "item:";
    return text.starts_with(prefix) ? text.substr(prefix.size()) : text;
}

std::string Item::GenerateItemDesignXQuantityStringFromDictionary(
    const OrderedMap<const SharedModel::ItemDesign*, int>& dictionary) {
    std::vector<std::string> entries;
    for (const auto& [design, quantity] : dictionary)
        if (quantity > 0) entries.push_back(design->ModelId() + "x" + std::to_string(quantity));
    return Core::Join(entries, "|");
}

std::string Item::ToString() const {
    const SharedModel::ItemDesign* design = ItemDesign();
    return Core::WriteJson(Type(), this, Core::JsonWriter::WithoutSecrets) + "\n" +
           (design ? Core::WriteJson(design->Type(), design, Core::JsonWriter::WithoutSecrets) : "");
}

// ---- Named, but read by nobody ----

OrderedMap<StatsEnhancementType, double> Item::ListStatsEnhancementValue() const {
    const SharedModel::ItemDesign& design = OrBlank(ItemDesign());
    const CharacterStatDesign* stat = CharacterStatDesign::GetFromStatEnhancementType(design.EnhancementType);
    return AddUp(*this, OrBlank(stat).ValuePerPoint * design.EnhancementPoint);
}

ItemDesignXQuantity Item::ItemDesignXQuantityFromString(std::string_view itemDesignQuantityString) {
    const std::string_view text = WithoutPrefix(itemDesignQuantityString);
    const size_t times = text.find('x'), open = text.find('('), comma = text.find(','), close = text.find(')');
    const auto isInside = [](size_t at) { return at != 0 && at != std::string_view::npos; };
    const auto between = [&](size_t from, size_t to) { return text.substr(from + 1, to - from - 1); };

    ItemDesignXQuantity entry;
    std::string_view designId = text;
    if (isInside(times)) {
        designId = text.substr(0, isInside(open) ? open : times);
        entry.Quantity = Core::ParseInt(text.substr(times + 1));
        if (isInside(open) && comma != std::string_view::npos && comma > open) {
            const std::optional<int> type = TypeOf(StatsEnhancementType{}).Parse(between(open, comma));
            if (!type) throw Core::FormatError("Unknown enhancement in item list: " + std::string(text));
            entry.EnhancementType = static_cast<StatsEnhancementType>(*type);
            if (close != std::string_view::npos && close > comma)
                entry.EnhancementValue = Core::ParseDouble(between(comma, close));
        }
    }
    entry.ItemDesign = ItemDesign::FindById(Core::ParseInt(designId));
    return entry;
}

std::vector<ItemDesignXQuantity> Item::ItemDesignXQuantityListFromString(std::string_view itemDesignQuantityString) {
    std::vector<ItemDesignXQuantity> entries;
    const std::string_view text = WithoutPrefix(itemDesignQuantityString);
    if (text.empty()) return entries;
    for (std::string_view piece : Core::SplitKeepEmpty(text, '|'))
        entries.push_back(ItemDesignXQuantityFromString(piece));
    return entries;
}

OrderedMap<const SharedModel::ItemDesign*, int> Item::ItemDesignXQuantityDictionaryFromString(std::string_view text) {
    OrderedMap<const SharedModel::ItemDesign*, int> quantities;
    for (const ItemDesignXQuantity& entry : ItemDesignXQuantityListFromString(text))
        if (entry.ItemDesign) quantities[entry.ItemDesign] += entry.Quantity;
    return quantities;
}

}  // namespace SharedModel
