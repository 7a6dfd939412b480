#include "SharedModel/Models/AttributeModel.h"

#include <gtest/gtest.h>

#include "SharedModel/Models/Designs/CraftDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/TestDesigns.h"

namespace SharedModel {

TEST(AttributeModel, ComparesAnItemWithTheBestOfItsChain) {
    InstallDesigns<MissileDesign>(R"({"1":{"Id":1,"HullDamage":4,"VolleyDelay":60,"Speed":2.5},
                                      "2":{"Id":2,"HullDamage":10,"VolleyDelay":100,"Speed":3}})");
    InstallDesigns<CraftDesign>(R"({"5":{"Id":5,"Hp":8,"Reload":30,"FlightSpeed":1.5,"MissileDesignId":1}})");
    InstallDesigns<ItemDesign>(
        R"({"1":{"Id":1,"ItemType":3,"RootItemDesignId":1,"MissileDesignId":1,"BuildTime":30},
            "2":{"Id":2,"ItemType":3,"ParentItemDesignId":1,"RootItemDesignId":1,"MissileDesignId":2,"BuildTime":60},
            "3":{"Id":3,"ItemType":4,"RootItemDesignId":3,"CraftDesignId":5}})");
    const struct {
        AmmoStatEnum Stat;
        int Item;
        const char *Title, *Text;
        float Rate;
    } cases[] = {
        {AmmoStatEnum::HullDamage, 1, "Hull Damage", "4.00/10.00", 0.4f},
        {AmmoStatEnum::HullDamage, 3, "Hull Damage", "4.00/4.00", 1},
        {AmmoStatEnum::VolleyDelay, 1, "Volley Delay", "1.5secondsSymbol/2.5secondsSymbol", 0.6f},
        {AmmoStatEnum::Speed, 1, "Speed", "2.5/3", 2.5f / 3},
        {AmmoStatEnum::BuildTime, 1, "Build Time", "30secondsSymbol/60secondsSymbol", 0.5f},
        {AmmoStatEnum::Hp, 1, "Hp", "0", 0},
    };
    for (const auto& [stat, item, title, text, rate] : cases) {
        const MissileAttributeModel row(stat, *ItemDesign::FindById(item));
        EXPECT_EQ(row.title, title);
        EXPECT_EQ(row.stringValue, text);
        EXPECT_EQ(row.rateValue, rate) << title;
    }
    const ItemDesign& craft = *ItemDesign::FindById(3);
    EXPECT_EQ(CraftAttributeModel(AmmoStatEnum::Hp, craft).stringValue, "8/8");
    EXPECT_EQ(CraftAttributeModel(AmmoStatEnum::Speed, craft).stringValue, "1.5");
    EXPECT_THROW(CraftAttributeModel(AmmoStatEnum::HullDamage, craft), Core::ArgumentError);

    EXPECT_EQ(AmmoAttributeModels(craft).size(), 17u);
    EXPECT_EQ(AmmoAttributeModels(craft).At(AmmoStatEnum::Speed).title, "Flight Speed");
    EXPECT_EQ(AmmoAttributeModels(craft).At(AmmoStatEnum::HullDamage).title, "Hull Damage");
    EXPECT_EQ(AmmoAttributeModels(*ItemDesign::FindById(1)).At(AmmoStatEnum::Speed).title, "Speed");
}

}  // namespace SharedModel
