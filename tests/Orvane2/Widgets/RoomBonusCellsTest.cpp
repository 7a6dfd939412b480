#include "Orvane2/Widgets/RoomBonusCells.h"

#include "Engine/ScreenTest.h"

namespace Orvane2 {

using SharedModel::BonusType;

struct RoomBonusCellsTest : Engine::ScreenTest {
    std::string Text(const std::string& place) { return canvas->Find(place)->Get<Engine::Label>()->Text().Value(); }
};

TEST_F(RoomBonusCellsTest, ABonusUnfoldsIntoItsSources) {
    Show(
        R"({"Name":"Bonuses","At":"Center","Size":[320,0],"Image":{"Color":"Hull"},"StackLayout":{"IsVertical":true,"ExpandsWidth":true,"Padding":"$SmallInset"},
        "ContentFitter":{"Vertical":"Preferred"},"RoomBonusCellsController":{"roomBonusCells":["Defence","Efficiency","Damage"]},"Children":[
        {"Use":"Common/RoomBonus","Name":"Defence","Type":"DefenceBonus"},{"Use":"Common/RoomBonus","Name":"Efficiency","Type":"EfficiencyBonus"},
        {"Use":"Common/RoomBonus","Name":"Damage","Type":"DamageBonus"}]})");
    canvas->Get<Engine::Canvas>()->ReferenceHeight = 360;
    auto& bonuses = *canvas->Find("Bonuses")->Get<RoomBonusCellsController>();
    bonuses.UpdateRoomBonusCells({{BonusType::DEFENSE, 1.29}, {BonusType::EFFICIENCY, 1.0}, {BonusType::DAMAGE, 0.0}},
                                 {{BonusType::DEFENSE, 1.14}}, {{BonusType::DEFENSE, 1.05}}, 1.1);
    world.Steps(2);
    EXPECT_EQ(Text("Defence/Total/Value"), "29%");
    EXPECT_EQ(Text("Efficiency/Total/Value") + Text("Damage/Total/Value"), "00");
    EXPECT_FALSE(canvas->Find("Efficiency/Total/More")->IsActive());
    const auto height = [&] { return canvas->Find("Defence/View")->Rectangle().Height; };
    EXPECT_EQ(height(), 0);
    Tap("Defence/Total/More");
    world.Steps(10, 0.1);
    EXPECT_GT(height(), 0);
    SavePicture("room-bonuses", 480, 360);
    EXPECT_EQ(Text("Defence/View/Sources/Room/Value") + Text("Defence/View/Sources/Combo/Value") +
                  Text("Defence/View/Sources/Crew/Value"),
              "10%14%5%");
    EXPECT_EQ(FaultsOf(*canvas), "");
    bonuses.UpdateRoomBonusCells({{BonusType::EFFICIENCY, 1.05}}, {}, {{BonusType::EFFICIENCY, 1.05}}, 11);
    EXPECT_EQ(Text("Efficiency/View/Sources/Room/Value"), "0%") << "a thick wall makes nobody quicker";
    bonuses.UpdateRoomBonusCells({{BonusType::DEFENSE, 1.0}}, {}, {}, 1.0);
    world.Steps(10, 0.1);
    EXPECT_EQ(height(), 0);
}

}  // namespace Orvane2
