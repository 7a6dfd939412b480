#include "SharedModel/Models/Designs/RoomDesign.h"

#include <gtest/gtest.h>

#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomComboDesign.h"
#include "SharedModel/Models/Designs/RoomDesignAction.h"
#include "SharedModel/Models/Designs/RoomDesignAsset.h"
#include "SharedModel/Models/Designs/RoomDesignPurchase.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/Results.h"
#include "SharedModel/TestDesigns.h"
#include "SharedModel/TestPlayer.h"

namespace SharedModel {

TEST(RoomDesign, ClimbsTheFirstOfItsUpgrades) {
    InstallDesigns<RoomDesign>(R"({
        "10":{"Id":10,"RootRoomDesignId":10,"Level":1},
        "13":{"Id":13,"RootRoomDesignId":10,"Level":2,"UpgradeFromRoomDesignId":10},
        "12":{"Id":12,"RootRoomDesignId":10,"Level":4,"UpgradeFromRoomDesignId":10},
        "14":{"Id":14,"RootRoomDesignId":10,"Level":3,"UpgradeFromRoomDesignId":13},
        "15":{"Id":15,"RootRoomDesignId":99,"Level":5,"UpgradeFromRoomDesignId":14},
        "16":{"Id":16,"RootRoomDesignId":10,"Level":1,"UpgradeFromRoomDesignId":14}})");
    const RoomDesign& first = *RoomDesign::FindById(10);
    EXPECT_EQ(Ids(first.UpgradedRoomDesigns()), (std::vector{13, 12}));
    EXPECT_EQ(first.NextUpgradeRoomDesign()->Id, 13);
    // Another chain, and a level that does not rise, end the climb.
    EXPECT_EQ(first.CurrentMaxLevelRoomDesign()->Id, 14);
    EXPECT_EQ(RoomDesign::FindById(12)->NextUpgradeRoomDesign(), nullptr);

    EXPECT_TRUE(RoomDesign::FindById(12)->IsRoomDesignMaxLevel());
    EXPECT_FALSE(RoomDesign::FindById(14)->IsRoomDesignMaxLevel());
}

TEST(RoomDesign, FindsItsTags) {
    RoomDesign room;
    EXPECT_FALSE(room.HasTag(""));
    room.Tags = "Laser, turret";
    EXPECT_TRUE(room.HasTag("LASER"));
    EXPECT_TRUE(room.HasTag(" Turret"));
    EXPECT_FALSE(room.HasTag("turret"));
    EXPECT_FALSE(room.HasTag("las"));
}

TEST(RoomDesign, TakesPartInCombosOfItsTags) {
    InstallDesigns<RoomComboDesign>(R"({
        "1":{"Id":1,"RoomTag1":"superlaser"}, "2":{"Id":2,"RoomTag1":"allroom"}, "3":{"Id":3,"RoomTag1":"missile"},
        "4":{"Id":4,"RoomTag1":null}, "5":{"Id":5,"RoomTag1":"Laser"}})");
    const struct {
        Text Tags;
        int Rows, Columns;
        std::vector<int> Combos;
    } cases[] = {
        {"laser", 2, 2, {1, 2}},        {"laser", 1, 1, {}}, {nullptr, 1, 2, {2}}, {"none", 2, 1, {2}},
        {"laser,", 2, 2, {1, 2, 3, 5}},  // an empty tag is in every text
    };
    RoomDesign room;
    for (const auto& [tags, rows, columns, combos] : cases) {
        room.Tags = tags, room.Rows = rows, room.Columns = columns;
        EXPECT_EQ(Ids(room.RoomComboDesigns()), combos) << tags.Value() << " " << rows << "x" << columns;
    }
}

TEST(RoomComboDesign, ComparesWholeTags) {
    RoomComboDesign combo;
    combo.RoomTag1 = "laser,missile";
    EXPECT_TRUE(combo.IsRoomTag1Contained("armor,missile"));
    EXPECT_FALSE(combo.IsRoomTag1Contained("Missile"));
    EXPECT_FALSE(combo.IsRoomTag1Contained("missiles"));
    EXPECT_FALSE(combo.IsRoomTag1Contained(nullptr));
    EXPECT_FALSE(combo.IsRoomTag2Contained("missile"));
    combo.DirectionType = static_cast<DirectionType>(10);
    EXPECT_EQ(combo.GetDirectionDescription(), "in an unknown configuration");
}

TEST(RoomDesign, FillsItsSpaceWithAmmunition) {
    InstallDesigns<ItemDesign>(R"({
        "20":{"Id":20,"MissileDesignId":5,"ItemType":5,"ItemSpace":3}, "21":{"Id":21,"MissileDesignId":5,"ItemType":3,"ItemSpace":4},
        "22":{"Id":22,"MissileDesignId":6,"ItemType":3}})");
    const struct {
        std::optional<int> Missile;
        int Used, Quantity;
        const char* Error;
    } cases[] = {
        {5, 2, 2, nullptr},
        {5, 9, 0, "Insufficient Ammo Space"},
        {5, 30, 0, "Insufficient Ammo Space"},
        {6, 0, 0, "Insufficient Ammo Space"},  // units without a size
        {7, 0, 0, "Item Design for ammo is not found."},
        {std::nullopt, 0, 0, "Item Design for ammo is not found."},
    };
    RoomDesign room;
    room.Capacity = 10;
    for (const auto& [missile, used, quantity, error] : cases) {
        room.MissileDesignId = missile;
        const GetMaximumAmmoToBuildResult result = room.GetMaximumAmmoToBuild(used);
        EXPECT_EQ(result.Quantity, quantity) << used;
        EXPECT_EQ(result.ErrorMessage, error) << used;
    }

    room.MissileDesignId = 5;
    EXPECT_EQ(room.CheckAndGetSingleAmmoItemDesign()->Id, 21);  // the first that is ammunition
    EXPECT_EQ(room.GetSingleAmmoCapacity(), 2);
    room.MissileDesignId = 6;
    EXPECT_EQ(room.GetSingleAmmoCapacity(), 0);
    room.MissileDesignId.reset();
    EXPECT_EQ(room.GetSingleAmmoCapacity(), 0);
}

TEST(RoomDesign, OffersWhatResearchHasOpened) {
    InstallDesigns<ItemDesign>(R"({
        "1":{"Id":1,"ItemType":6,"Rank":2,"RootItemDesignId":1,"Level":1,"RequiredResearchDesignId":70},
        "2":{"Id":2,"ItemType":6,"Rank":2,"RootItemDesignId":1,"Level":2,"RequiredResearchDesignId":71},
        "3":{"Id":3,"ItemType":6,"Rank":2,"RootItemDesignId":1,"Level":3,"RequiredResearchDesignId":72},
        "4":{"Id":4,"ItemType":6,"Rank":2,"RootItemDesignId":4},
        "5":{"Id":5,"ItemType":6,"Rank":1}, "6":{"Id":6,"ItemType":3,"Rank":2,"MissileDesignId":9}})");
    const List<Research> researches = MakeList<Research>();
    for (const auto& [id, state] : {std::pair{71, ResearchState::Completed}, {72, ResearchState::Researching}}) {
        researches->push_back(std::make_shared<Research>());
        researches->back()->ResearchDesignId = id, researches->back()->ResearchState = state;
    }
    RoomDesign room;
    room.ManufactureType = ItemType::Android, room.ItemRank = 2;
    EXPECT_EQ(Ids(room.AvailableItemDesigns(researches)), (std::vector{2, 4, 1}));
    EXPECT_EQ(Ids(room.AvailableItemDesigns(nullptr)), std::vector{4});
    room.MissileDesignId = 9;
    EXPECT_EQ(Ids(room.AvailableItemDesigns(nullptr)), std::vector{6});
}

TEST(RoomDesign, IsCalledByItsNameAndLevel) {
    const struct {
        const char *Name, *Only;
    } cases[] = {{"Bridge", "Bridge"}, {"Twin  Laser   Mk2", "Twin Laser"}, {" Bridge", " Bridge"}, {"", ""}};
    RoomDesign room;
    room.Level = 3;
    for (const auto& [name, only] : cases) {
        room.RoomName = name;
        EXPECT_EQ(room.RoomNameOnly(), only);
        EXPECT_EQ(room.RoomFullNameWithLevel(), std::string(only) + " Lv3");
    }
}

TEST(RoomDesign, NamesItsCapacities) {
    RoomDesign room;
    EXPECT_EQ(room.GetCapacityTitleText(), "Capacity");
    room.RoomType = RoomType::Council;
    EXPECT_EQ(room.GetCapacityTitleText(), "Garrison");
    EXPECT_EQ(room.GetManCapacityTitleText(), "Max Donations");
    EXPECT_EQ(room.GetManRateTitleText(), "Man. Rate");
}

TEST(RoomDesignAction, PutsTheRulesOfTheRootLast) {
    InstallDesigns<RoomDesign>(R"({"1":{"Id":1,"RootRoomDesignId":1},"2":{"Id":2,"RootRoomDesignId":1}})");
    InstallDesigns<RoomDesignAction>(R"({
        "1":{"Id":1,"RoomDesignId":2,"RoomDesignActionIndex":2}, "2":{"Id":2,"RoomDesignId":1,"RoomDesignActionIndex":1},
        "3":{"Id":3,"RoomDesignId":2,"RoomDesignActionIndex":0}, "4":{"Id":4,"RoomDesignId":1,"RoomDesignActionIndex":0},
        "5":{"Id":5,"RoomDesignId":2,"RoomDesignActionIndex":0}})");
    EXPECT_EQ(Ids(RoomDesignAction::ListDefaultRoomDesignActions(2)), (std::vector{3, 5, 1, 4, 2}));
    EXPECT_EQ(Ids(RoomDesignAction::ListDefaultRoomDesignActions(1)), (std::vector{4, 2}));
}

TEST(RoomDesignAsset, FollowsTheInstalledTable) {
    InstallDesigns<RoomDesign>(R"({"8":{"Id":8,"Rows":3,"Columns":2}})");
    InstallDesigns<RoomDesignAsset>(R"({"1":{"Id":1,"RoomDesignId":8},"2":{"Id":2,"RoomDesignId":8}})");
    EXPECT_EQ(Ids(RoomDesignAsset::GetRoomDesignAssetWithRoomDesignId(8)), (std::vector{1, 2}));
    EXPECT_EQ(RoomDesignAsset::FindById(1)->RoomModelAssetKey(true), "prefab_construction2x3");
    InstallDesigns<RoomDesignAsset>(R"({"3":{"Id":3,"RoomDesignId":8}})");
    EXPECT_EQ(Ids(RoomDesignAsset::GetRoomDesignAssetWithRoomDesignId(8)), std::vector{3});
    EXPECT_TRUE(RoomDesignAsset::GetRoomDesignAssetWithRoomDesignId(9).empty());
}

TEST(RoomDesignPurchase, AddsUpWhatALevelAllows) {
    InstallDesigns<RoomDesignPurchase>(R"({
        "1":{"Id":1,"RoomDesignId":5,"Level":1,"Quantity":1,"AvailabilityMask":1},
        "2":{"Id":2,"RoomDesignId":5,"Level":2,"Quantity":1,"AvailabilityMask":3},
        "3":{"Id":3,"RoomDesignId":5,"Level":3,"Quantity":4,"AvailabilityMask":2},
        "4":{"Id":4,"RoomDesignId":6,"Level":1,"Quantity":9,"AvailabilityMask":3}})");
    TestPlayer player;
    const auto total = [](int id) { return RoomDesignPurchase::FindById(id)->TotalQuantity(); };
    EXPECT_EQ((std::vector{total(1), total(2), total(3)}), (std::vector{1, 2, 2}));
    player.Player->UserType = UserType::UserTypeAlliance;
    EXPECT_EQ((std::vector{total(1), total(2), total(3)}), (std::vector{0, 1, 5}));
}

}  // namespace SharedModel
