#include "Orvane2/Rooms/RoomAttributes.h"

#include <fmt/format.h>

#include "Engine/ScreenTest.h"
#include "Orvane2/Widgets/AttributeUIController.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/TestDesigns.h"

namespace Orvane2 {
namespace {

using SharedModel::AttributeModel, SharedModel::RoomDesign;

TEST(RoomAttributes, CompareARoomWithTheTopOfItsChain) {
    SharedModel::InstallDesigns<SharedModel::MissileDesign>(
        R"({"1":{"Id":1,"HullDamage":3,"VolleyDelay":45,"Speed":2.5},"2":{"Id":2,"HullDamage":4,"VolleyDelay":30}})");
    SharedModel::InstallDesigns<RoomDesign>(
        R"({"1":{"Id":1,"Level":1,"RootRoomDesignId":1,"RoomType":12,"Capacity":120,"ReloadTime":400,"ManufactureRate":0.3,
                 "ManufactureType":2,"EnhancementType":5,"MissileDesignId":1},
            "2":{"Id":2,"Level":2,"RootRoomDesignId":1,"UpgradeFromRoomDesignId":1,"RoomType":12,"Capacity":240,
                 "ReloadTime":300,"MissileDesignId":2},
            "3":{"Id":3,"Level":1,"RootRoomDesignId":3,"RoomType":15,"DefaultDefenceBonus":5}})");
    const auto tell = [](const std::vector<AttributeModel>& rows) {
        std::string text;
        for (const AttributeModel& row : rows)
            if (row.HasValue())
                text += fmt::format("{} {} {:.2f}|", row.title.Value(), row.stringValue.Value(), row.rateValue);
        return text;
    };
    EXPECT_EQ(tell(RoomInfoStats(*RoomDesign::FindById(1))),
              "Salvage 120% 0.50|Gas 1080/hr 0.00|Reload Time 10secondsSymbol 0.75|Support Stat WPN 0.00|");
    EXPECT_EQ(tell(RoomInfoStats(*RoomDesign::FindById(3))), "Armor 5 1.00|");
    EXPECT_EQ(tell(RoomWeaponStats(*RoomDesign::FindById(1))),
              "Hull Dmg 3 0.75|V. Delay 1.1secondsSymbol 0.67|Speed 2.5 0.00|");
    EXPECT_TRUE(HasAmmoInfo(*RoomDesign::FindById(1)));
    EXPECT_FALSE(HasAmmoInfo(*RoomDesign::FindById(3)));
}

struct AttributeListTest : Engine::ScreenTest {};

TEST_F(AttributeListTest, TellsHowFarAnotherDesignIsAhead) {
    auto& list = *Show(R"({"Name":"List","AttributeUIController":{"roomAttributePref":"Common/Attribute"}})")
                      .Get<AttributeUIController>();
    const auto row = [](double value, const char* text, const char* unit = "") {
        AttributeModel model;
        model.value = value, model.maxValue = 20, model.stringValue = text, model.valueMeasurement = unit;
        return model;
    };
    AttributeModel slow = row(4, "4s", "s"), fast = row(2, "2s", "s");
    slow.isTimeValue = fast.isTimeValue = true;
    AttributeModel rate = row(1, "100/hr"), better = row(2, "120/hr");
    rate.useManufactureRate = true, rate.manufactureRate = 100, better.manufactureRate = 120;
    rate._forceHaveBar = false;
    AttributeModel support = row(1, "Gunnery");
    support.maxValue = 0;
    const struct {
        AttributeModel Row, Other;
        const char* Text;
    } cases[] = {{row(12, "12%", "%"), row(15, "15%", "%"), "12% +3%"},
                 {row(15, "15%", "%"), row(12, "12%", "%"), "15% -3%"},
                 {row(5, "5"), row(5, "5"), "5"},
                 {row(1, "1"), row(2501, "2.5k"), "1 +2.5k"},
                 {row(10, "10%", "%"), row(12.5, "12.5%", "%"), "10% +2%"},
                 {row(4.8, "4.8"), row(7.8, "7.8"), "4.8 +3"},
                 {slow, fast, "4s -2s"},
                 {rate, better, "100/hr +20/hr"},
                 {support, row(0, "None"), "Gunnery"}};
    for (const auto& [own, other, text] : cases) {
        list.Clean();
        list.AddComparisonAttributeG0(own, other);
        std::string shown = list.Object().GetInChildren<TenvoEngine::AttributeMenuItem>()->barText->Text().Value();
        for (size_t at; (at = shown.find('<')) != std::string::npos;) shown.erase(at, shown.find('>') - at + 1);
        EXPECT_EQ(shown, text);
    }
    list.Clean();
    list.AddAttributeG0(row(0, "0"));
    list.AddOnlyDifferentG0(row(5, "5"), row(5, "5"));
    EXPECT_TRUE(list.Object().Children().empty());
}

}  // namespace
}  // namespace Orvane2
