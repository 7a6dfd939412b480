#pragma once
#include "SharedModel/DesignBaseModel.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/ParseObject.h"

namespace SharedModel {

struct CharacterLayout;
struct ItemDesign;
struct RoomLayout;
struct ShipLayout;

// One entry of an item list text such as "12x5|40(Health,2.5)x1".
struct ItemDesignXQuantity {
    const SharedModel::ItemDesign* ItemDesign = nullptr;  // null for an id that the tables lack
    int Quantity = 1;
    StatsEnhancementType EnhancementType = StatsEnhancementType::None;
    double EnhancementValue = 0;
};

// A stack of owned things of one design: currencies, ammunition, equipment, modules. Who wears an item stands in the
// layout, not here.
struct Item : BaseModel, IReserveObject {
    int ShipId = 0;
    int Quantity = 0;
    int ItemDesignId = 0;
    StatsEnhancementType BonusEnhancementType = StatsEnhancementType::None;
    double BonusEnhancementValue = 0;

    // A module during a battle.
    int DeployFrame = 0;
    int ActionFrame = 0;
    bool ModuleShouldBeRemoved = false;
    double BattleHp = 0;

    const SharedModel::ItemDesign* ItemDesign() const {
        return DesignBaseModel<SharedModel::ItemDesign>::FindById(ItemDesignId);
    }
    bool IsBrokenModule() const;
    bool CanModuleExplode() const;

    // What one unit adds to each stat of its wearer, in points.
    OrderedMap<StatsEnhancementType, double> ListStatsEnhancementPoint() const;

    // The units that no room or crew member uses; below 0 where layouts claim more than there are.
    int GetAvailableQuantity(const std::vector<std::shared_ptr<RoomLayout>>& roomLayouts) const;
    int GetAvailableQuantity(const ShipLayout& layout) const;
    int GetAvailableQuantity(const std::vector<CharacterLayout*>& characters) const;
    // The same on the signed-in player's ship.
    int QuantityAvailable() const;
    // The last of the crew that wears this item, or null.
    CharacterLayout* GetEquippingCharacter(const std::vector<CharacterLayout*>& characters) const;

    std::string ObjectId() const override { return ModelId(); }
    bool HasExisted() const override { return true; }
    void OnReserveObjectUpdate() const override { RaiseVersion(); }
    void Update() const { RaiseVersion(); }

    static std::string GenerateItemDesignXQuantityStringFromDictionary(
        const OrderedMap<const SharedModel::ItemDesign*, int>& dictionary);

    std::string ToString() const;
    RECORD

    // ---- Named, but read by nobody ----
    // What one unit adds to each stat of its wearer, in the stat's own measure.
    OrderedMap<StatsEnhancementType, double> ListStatsEnhancementValue() const;
    // These fail with a FormatError on a text that is no item list.
    static ItemDesignXQuantity ItemDesignXQuantityFromString(std::string_view text);
    static std::vector<ItemDesignXQuantity> ItemDesignXQuantityListFromString(std::string_view text);
    static OrderedMap<const SharedModel::ItemDesign*, int> ItemDesignXQuantityDictionaryFromString(
        std::string_view text);
};

}  // namespace SharedModel
