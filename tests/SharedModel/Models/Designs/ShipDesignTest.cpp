#include "SharedModel/Models/Designs/ShipDesign.h"

#include <gmock/gmock.h>

#include "SharedModel/Models/Designs/Race.h"
#include "SharedModel/Models/Designs/ShipSkinDesign.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/ParseObject.h"
#include "SharedModel/Models/Point.h"
#include "SharedModel/Models/Ship/ShipResources.h"
#include "SharedModel/TestDesigns.h"

namespace SharedModel {

TEST(ShipDesign, OffersItsNormalCellsToRooms) {
    ShipDesign hull;
    hull.Rows = 2, hull.Columns = 3, hull.Mask = "011120";
    EXPECT_THAT(hull.LayoutCoordinates(), testing::ElementsAre(GridCell{0, 1}, GridCell{0, 2}, GridCell{1, 0}));
    EXPECT_EQ(hull.TotalType1Grids(), 3);
    EXPECT_EQ(hull.TotalType2Grids(), 1);
    const std::pair<std::vector<GridCell>, bool> cases[] = {
        {{}, true},         {{{0, 1}, {0, 2}}, true}, {{{0, 1}, {1, 1}}, false},  // a resource cell
        {{{0, 3}}, false},  // beyond the edge, not the first of the next row
        {{{1, -1}}, false}, {{{2, 0}}, false},
    };
    for (const auto& [cells, isValid] : cases) EXPECT_EQ(hull.IsLayoutValid(cells), isValid);
}

TEST(ShipDesign, LeadsToTheHullsThatFollow) {
    InstallDesigns<ShipDesign>(R"({
        "1":{"Id":1,"ShipLevel":1,"Hp":3,"Mask":"12"},
        "2":{"Id":2,"ShipLevel":4,"RequiredShipDesignId":1,"UnlockFromShipDesignId":3,"MineralCapacity":50},
        "3":{"Id":3,"ShipLevel":2,"RequiredShipDesignId":1,"Mask":"222"}})");
    const ShipDesign* hull = ShipDesign::FindById(2);
    EXPECT_EQ(hull->UnlockFromShipDesign()->Id, 3);
    EXPECT_EQ(hull->RequiredShipDesign()->Id, 1);
    EXPECT_EQ(ShipDesign::FindById(1)->RequiredShipDesign(), nullptr);
    EXPECT_EQ(ShipDesign::GetUpgradeShipDesignFromShipDesignId(1)->Id, 2);
    EXPECT_EQ(ShipDesign::GetUpgradeShipDesignFromShipDesignId(2), nullptr);
    EXPECT_EQ(ShipDesign::GetUnlockFromShipDesignFromShipDesignId(3)->Id, 2);
    EXPECT_EQ(ShipDesign::HighestLevelForShipDesigns(), 4);
    EXPECT_EQ(ShipDesign::GetHighestShipDesignGrids(), 3);
    EXPECT_EQ(ShipDesign::GetHighestShipDesignType1Grids(), 1);
    EXPECT_EQ(ShipDesign::GetHighestShipDesignMineralCapacity(), 50);

    InstallDesigns<ShipDesign>(R"({"5":{"Id":5,"ShipLevel":6}})");
    EXPECT_EQ(ShipDesign::HighestLevelForShipDesigns(), 6);
}

TEST(ShipDesign, TellsItsCostsAndCapacities) {
    ShipDesign hull;
    hull.UpgradeCost = "mineral:500", hull.UnlockCost = "korrin:20|item:7x2";
    hull.GasCapacity = 10, hull.MineralCapacity = 20;
    EXPECT_EQ(hull.OVUpgradeCost().ToParseString(false), "mineral:500");
    EXPECT_EQ(hull.OVUnlockCost().ToParseString(false), "korrin:20|item:7x2");
    EXPECT_EQ(hull.GetResourceShipDesignCapacity(ResourceType::Gas), 10);
    EXPECT_EQ(hull.GetResourceShipDesignCapacity(ResourceType::Mineral), 20);
    EXPECT_THROW(hull.GetResourceShipDesignCapacity(ResourceType::Korrin), Core::ArgumentError);
}

TEST(ShipSkinDesign, PreloadsWhatItPaintsWith) {
    ShipSkinDesign skin;
    skin.ExteriorBaseTextureAssetId = 8, skin.ExteriorPanelTextureAssetId = 4, skin.WeaponBaseTextureAssetId = 8;
    skin.InteriorBaseTextureAssetId = 5;  // never drawn
    skin.IconAssetId = 0;
    EXPECT_THAT(skin.GetPreloadAssetIdSet(), testing::ElementsAre(8, 4));
}

TEST(Race, BelongsToAFaction) {
    const struct {
        int Id;
        RaceEnum Faction;
        const char* Tag;
    } cases[] = {{1, RaceEnum::Pirate, "pirate"},
                 {3, RaceEnum::Zelvari, "zelvari"},
                 {4, RaceEnum::None, ""},
                 {5, RaceEnum::Gray, "gray"},
                 {6, RaceEnum::None, ""}};
    Race race;
    for (const auto& [id, faction, tag] : cases) {
        race.Id = id;
        EXPECT_EQ(race.FactionEnum(), faction) << id;
        EXPECT_EQ(race.GetShipFactionSkinTag(), tag) << id;
    }
}

}  // namespace SharedModel
