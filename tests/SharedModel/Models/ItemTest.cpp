#include "SharedModel/Models/Item.h"

#include <gtest/gtest.h>

#include "SharedModel/Models/Designs/CharacterStatDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/TestDesigns.h"

namespace SharedModel {

TEST(Item, ReadsItemLists) {
    InstallDesigns<ItemDesign>(R"({"12":{"Id":12},"40":{"Id":40},"7":{"Id":7}})");
    const struct {
        const char* Text;
        int DesignId, Quantity;
        StatsEnhancementType Type;
        double Value;
    } cases[] = {
        {"12", 12, 1, StatsEnhancementType::None, 0},
        {"item:12x5", 12, 5, StatsEnhancementType::None, 0},
        {"12(Health,2.5)x3", 12, 3, StatsEnhancementType::Health, 2.5},
        {"40(2,1)x1", 40, 1, StatsEnhancementType::Damage, 1},
        {"99x2", 0, 2, StatsEnhancementType::None, 0},
    };
    for (const auto& [text, designId, quantity, type, value] : cases) {
        const ItemDesignXQuantity entry = Item::ItemDesignXQuantityFromString(text);
        EXPECT_EQ(OrBlank(entry.ItemDesign).Id, designId) << text;
        EXPECT_EQ(entry.Quantity, quantity) << text;
        EXPECT_EQ(entry.EnhancementType, type) << text;
        EXPECT_EQ(entry.EnhancementValue, value) << text;
    }
    for (const char* text : {"x5", "12x", "12(Luck,1)x1", "12|"})
        EXPECT_THROW(Item::ItemDesignXQuantityListFromString(text), Core::FormatError) << text;
    EXPECT_TRUE(Item::ItemDesignXQuantityListFromString("item:").empty());

    auto quantities = Item::ItemDesignXQuantityDictionaryFromString("item:12x2|item:7x1|12x3|99x4");
    EXPECT_EQ(Item::GenerateItemDesignXQuantityStringFromDictionary(quantities), "12x5|7x1");
    quantities.Set(ItemDesign::FindById(12), 0);
    EXPECT_EQ(Item::GenerateItemDesignXQuantityStringFromDictionary(quantities), "7x1");
}

TEST(Item, CountsFreeCopies) {
    Item item;
    item.Id = 5, item.Quantity = 3;
    RoomLayout room;
    room.ItemLayouts = {{.Id = 5}, {.Id = 6}, {.Id = 5}};
    ShipLayout layout;
    layout.RoomLayouts().Set(1, std::make_shared<RoomLayout>(room));
    EXPECT_EQ(item.GetAvailableQuantity(layout), 1);
    CharacterLayout first{.Id = 1, .ItemLayouts = {{.Id = 5}}}, second = first,
                                                                other{.Id = 3, .ItemLayouts = {{.Id = 6}}};
    EXPECT_EQ(item.GetAvailableQuantity({&first, nullptr, &second, &other}), 1);
    EXPECT_EQ(item.GetEquippingCharacter({&first, nullptr, &second, &other}), &second);
    EXPECT_EQ(item.GetEquippingCharacter({&other}), nullptr);
}

TEST(Item, ImprovesStats) {
    InstallDesigns<ItemDesign>(R"({"1":{"Id":1,"EnhancementType":2,"EnhancementPoint":4},
        "2":{"Id":2,"ItemType":11,"ModuleType":1}, "3":{"Id":3,"ItemType":11,"ModuleType":1,"ParentItemDesignId":2}})");
    InstallDesigns<CharacterStatDesign>(R"({"1":{"Id":1,"ValuePerPoint":0.5}})");
    Item item;
    item.ItemDesignId = 1;
    item.BonusEnhancementType = StatsEnhancementType::Damage, item.BonusEnhancementValue = 3;
    EXPECT_EQ(item.ListStatsEnhancementPoint().At(StatsEnhancementType::Damage), 7);
    EXPECT_EQ(item.ListStatsEnhancementValue().At(StatsEnhancementType::Damage), 5);
    item.BonusEnhancementType = StatsEnhancementType::None;
    EXPECT_EQ(item.ListStatsEnhancementPoint().size(), 2);
    for (const auto& [designId, canExplode] : {std::pair(1, false), {2, true}, {3, false}}) {
        item.ItemDesignId = designId;
        EXPECT_EQ(item.CanModuleExplode(), canExplode) << designId;
    }
}

}  // namespace SharedModel
