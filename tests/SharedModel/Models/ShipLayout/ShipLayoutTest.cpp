#include <gmock/gmock.h>

#include "SharedModel/Models/Designs/RoomComboDesign.h"
#include "SharedModel/Models/Ship/TestShip.h"

namespace SharedModel {

using testing::ElementsAre;

TEST(ShipLayout, WritesEveryMemberInItsPlace) {
    const Core::ManualClock clock(Core::DateTime::Of(2030, 1, 2));
    ShipLayout layout;
    EXPECT_EQ(layout.ToJson(), R"({"Id":0,"ShipId":0,"ShipDesignId":0,"Json":{"RoomLayouts":{}},"Name":"",)"
                               R"("ShipLayoutType":0,"UpdatedAt":"2030-01-02T00:00:00Z","dpmb":false})");
    RoomLayout room;
    room.ItemLayouts = {{.Id = 5},
                        {.Id = 6, .BorrowedCharacterItem = BorrowedCharacterItem{StatsEnhancementType::Pilot}}};
    room.CharacterLayouts.Set(3, std::make_shared<CharacterLayout>());
    EXPECT_EQ(room.ToJson(),
              R"({"Id":0,"Row":0,"Column":0,"RoomLayoutStatus":0,)"
              R"("CharacterLayouts":{"3":{"Id":0,"ItemLayouts":[],"AILayouts":[]}},)"
              R"("ItemLayouts":[{"Id":5,"DesignId":0,"BonusEnhancementType":0,"BonusEnhancementValue":0.0},)"
              R"({"Id":6,"DesignId":0,"BonusEnhancementType":0,"BonusEnhancementValue":0.0,"p":{"et":3}}],)"
              R"("AILayouts":[],"AmmoLayout":{"AmmoManufacture":{},"Ammo":{},"AmmoUsed":{},)"
              R"("PreviousAmmoManufacture":{}}})");
}

TEST(ShipLayout, RoomEntriesAreTakenOverWithoutTheBonusOfItems) {
    RoomLayout from, to;
    from.Id = 4, from.Row = 2;
    from.ItemLayouts = {{.Id = 5,
                         .DesignId = 50,
                         .BonusEnhancementValue = 3,
                         .BorrowedCharacterItem = BorrowedCharacterItem{.BonusEnhancementValue = 2}}};
    from.CharacterLayouts.Set(99, std::make_shared<CharacterLayout>(CharacterLayout{.Id = 7}));
    from.BattleAILayouts.emplace();
    from.ImpactActionType = ImpactActionType::InsertOrUpdate;
    const auto character = from.CharacterLayouts.At(99);
    to.CopyFrom(&from);
    to.CopyFrom(&to);
    EXPECT_EQ(to.ModelVersion(), 2);
    EXPECT_EQ(to.Row, 2);
    EXPECT_EQ(to.ItemLayouts[0].DesignId, 50);
    EXPECT_EQ(to.ItemLayouts[0].BonusEnhancementValue, 0);
    EXPECT_EQ(to.ItemLayouts[0].BorrowedCharacterItem->BonusEnhancementValue, 2);
    EXPECT_EQ(to.CharacterLayouts.At(7)->Id, 7);
    EXPECT_NE(to.CharacterLayouts.At(7), character);
    EXPECT_FALSE(to.BattleAILayouts || to.ImpactActionType);
}

class LayoutMoves : public testing::Test {
protected:
    LayoutMoves() {
        InstallDesigns<RoomDesign>(R"({"1":{"Rows":2,"Columns":2}})");
        for (int id : {1, 2}) PlaceRoom(*Ship, id, 1, id * 2, 3);
        Layout().RoomLayouts().At(1)->CharacterLayouts.Set(
            7, std::make_shared<CharacterLayout>(CharacterLayout{.Id = 7, .ItemLayouts = {{.Id = 40}}}));
        Layout().RoomLayouts().At(1)->ItemLayouts = {{.Id = 5, .DesignId = 50}, {.Id = 5, .DesignId = 51}};
    }
    ShipLayout& Layout() { return *Ship->ActiveLayout(); }
    std::vector<int> CrewOf(int roomId) {
        std::vector<int> crew;
        for (const auto& [id, character] : Layout().GetRoomLayout(roomId)->CharacterLayouts) crew.push_back(id);
        return crew;
    }

    std::shared_ptr<SharedModel::Ship> Ship = MakeShip();
};

TEST_F(LayoutMoves, CrewTakesItsItemsAlong) {
    Layout().MoveCharacterLayout(1, 1, 7);
    EXPECT_THAT(CrewOf(1), ElementsAre(7));
    Layout().MoveCharacterLayout(1, 2, 7);
    EXPECT_TRUE(CrewOf(1).empty());
    EXPECT_EQ(Layout().GetCharacterLayout(2, 7)->ItemLayouts.size(), 1);
    RoomLayout* room;
    EXPECT_EQ(Layout().GetCharacterLayout(7, room), Layout().GetCharacterLayout(2, 7));
    EXPECT_EQ(room->Id, 2);
    Layout().MoveCharacterLayout(2, -1, 7);
    EXPECT_EQ(Layout().TotalCrewsOnBoard(), 0);
    Layout().MoveCharacterLayout(-1, 1, 8);
    Layout().MoveCharacterLayout(1, 2, 9);
    EXPECT_THAT(CrewOf(1), ElementsAre(8));
    EXPECT_THAT(CrewOf(2), ElementsAre(9));
}

TEST_F(LayoutMoves, ModulesMoveOneByOne) {
    const auto& source = Layout().GetRoomLayout(1)->ItemLayouts;
    const auto& target = Layout().GetRoomLayout(2)->ItemLayouts;
    Layout().MoveItemLayout(1, 2, 5, 50);
    EXPECT_EQ(source.size(), 1);
    EXPECT_EQ(source[0].DesignId, 51);
    EXPECT_EQ(target.size(), 1);
    Layout().MoveItemLayout(2, -1, 5, 50);
    Layout().MoveItemLayout(2, -1, 5, 50);
    EXPECT_TRUE(target.empty());
    Layout().MoveItemLayout(-1, 2, 6, 60);
    EXPECT_EQ(target.size(), 1);
}

TEST_F(LayoutMoves, RoomsNeedFreeCells) {
    EXPECT_THAT(
        ShipLayout::BuildLayoutCoordinates(3, 5, 2, 3),
        ElementsAre(GridCell{3, 5}, GridCell{3, 6}, GridCell{3, 7}, GridCell{4, 5}, GridCell{4, 6}, GridCell{4, 7}));
    const auto used = Layout().BuildUsedLayout(2, Ship->Rooms);
    EXPECT_EQ(used, ShipLayout::BuildLayoutCoordinates(2, 3, 2, 2));
    const auto overlapping = ShipLayout::BuildLayoutCoordinates(3, 4, 1, 2);
    EXPECT_THAT(ShipLayout::CleanConflictingLayout(overlapping, used), ElementsAre(GridCell{3, 5}));
    EXPECT_FALSE(ShipLayout::IsLayoutAvailable(overlapping, used, ActivationType::All));
    EXPECT_TRUE(ShipLayout::IsLayoutAvailable(overlapping, used, ActivationType::Any));
    EXPECT_TRUE(ShipLayout::IsLayoutAvailable({}, used, ActivationType::All));
    EXPECT_EQ(Layout().GetRoomLayoutFromCoordinate(2, 3)->Id, 1);
    EXPECT_EQ(Layout().GetRoomLayoutFromCoordinate(2, 4), nullptr);
}

TEST(RoomLayout, TellsTheSecondsUntilItIsBuilt) {
    const Core::ManualClock clock(Core::DateTime::Of(2030, 1, 2));
    RoomLayout layout;
    EXPECT_EQ(layout.ConstructionTimeElapsed(), 0);
    layout.ConstructionEndDate = clock.Now.AddSeconds(-60);
    EXPECT_EQ(layout.ConstructionTimeElapsed(), -60);
}

}  // namespace SharedModel
