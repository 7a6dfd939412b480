#include "SharedModel/Models/OVResourceGroup.h"

#include <gtest/gtest.h>

#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/TestDesigns.h"

namespace SharedModel {

static OVResourceGroup Read(std::string_view part) {
    OVResourceGroup group;
    group.ParseRewardString(part);
    return group;
}

TEST(OVResourceGroup, ReadsAndWritesParts) {
    using enum CurrencyType;
    const struct {
        const char* Text;
        CurrencyType Type;
        int Id, Quantity;
        const char* Written;
    } cases[] = {
        {"gas:500", Gas, 2, 500, "gas:2x500"},  {"item:55x3", Item, 55, 3, "item:55x3"},
        {"room:12", Room, 12, 1, "room:12x1"},  {"item:55(Damage,1.5)x2", Item, 55, 2, "item:55(Damage,1.5)x2"},
        {"trophy:3", Trophy, 0, 3, "trophy:3"}, {"whatever:7", Item, 0, 7, "item:7"},
        {"item:what", Item, 0, 1, "item:1"},    {"", Item, 0, 0, "item:0"},
    };
    for (const auto& [text, type, id, quantity, written] : cases) {
        const OVResourceGroup group = Read(text);
        EXPECT_EQ(group.resourceType, type) << text;
        EXPECT_EQ(group.resourceId, id) << text;
        EXPECT_EQ(group.quantity, quantity) << text;
        EXPECT_EQ(group.ConvertCurrencyTypeToStringFormat(true, true), written);
    }
    EXPECT_EQ(Read("item:55(Damage,1.5)x2").ConvertCurrencyTypeToStringFormat(false, false), "55(Damage,1.5)");
    EXPECT_EQ(OVResourceGroup(Mission, 1).ConvertCurrencyTypeToStringFormat(true, true), "undefined:");
}

TEST(OVResourceGroup, TellsItsName) {
    InstallDesigns<ItemDesign>(R"({"55":{"Id":55,"ItemDesignName":"Storm Lens","Rarity":3}})");
    EXPECT_EQ(Read("item:55x3").GetRewardName(), "Storm Lens");
    EXPECT_EQ(Read("item:55x3").GetRarity(), Rarity::Epic);
    EXPECT_EQ(Read("item:56x3").GetRewardName(), "Unknown Item");
    EXPECT_EQ(Read("mineral:5").GetRewardName(), "Minerals");
    EXPECT_EQ(Read("mineral:5").GetFormatString(), "{0} Minerals");
    EXPECT_EQ(Read("mineral:5").AsLocalizedString("{0} for you"), "5 for you");
}

}  // namespace SharedModel
