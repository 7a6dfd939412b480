/*
 * Checks what an item design works out from its own fields and from other tables: its parent
 * chain, how it is held or worn, its damage label, its costs and its art. The first and last tests
 * install tables, while the others set fields on a local item. The art test needs the most: the
 * player's ship leads to a race, whose name selects a styled asset, and the shared asset service
 * is swapped for the length of the test.
 */
#include "SharedModel/Models/Designs/ItemDesign.h"

#include <gtest/gtest.h>

#include "SharedModel/Models/Designs/Asset.h"
#include "SharedModel/Models/Designs/CraftDesign.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/Designs/Race.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/ParseObject.h"
#include "SharedModel/TestDesigns.h"
#include "SharedModel/TestPlayer.h"

namespace SharedModel {

TEST(ItemDesign, FollowsItsParentsToTheRoot) {
    InstallDesigns<ItemDesign>(R"({
        "1":{"Id":1}, "2":{"Id":2,"ParentItemDesignId":1}, "3":{"Id":3,"ParentItemDesignId":2},
        "4":{"Id":4,"ParentItemDesignId":99},
        "5":{"Id":5,"ParentItemDesignId":6}, "6":{"Id":6,"ParentItemDesignId":5}})");
    const struct {
        // Item 4 names a parent that does not exist and so is its own root at level 1. From 5 the
        // walk reaches 6 and stops before returning to 5, which gives root 6 and level 2 instead
        // of an endless loop.
        int Id, Root, Level;
    } cases[] = {{1, 1, 1}, {2, 1, 2}, {3, 1, 3}, {4, 4, 1}, {5, 6, 2}};  // 5 and 6 name each other
    for (const auto& [id, root, level] : cases) {
        EXPECT_EQ(ItemDesign::FindById(id)->RootParentDesign()->Id, root) << id;
        EXPECT_EQ(ItemDesign::FindById(id)->LevelByParentLoop(), level) << id;
    }
    // This goes the other way, to the item that names this one as its parent. Nothing names 3.
    EXPECT_EQ(ItemDesign::FindById(1)->DestroyedItemDesign()->Id, 2);
    EXPECT_EQ(ItemDesign::FindById(3)->DestroyedItemDesign(), nullptr);
}

TEST(ItemDesign, TellsHowAWeaponIsHeld) {
    using enum WeaponHandedness;
    // Rifle is looked for before pistol, whatever their order in the text, and both before the
    // attack distance. Tags are compared by case and untrimmed, so " rifle" is no rifle and falls
    // back to melee. Empty tags still allow that fallback, but null tags give None.
    const struct {
        Text Tags;
        WeaponAttackDistanceType Distance;
        WeaponHandedness Held;
    } cases[] = {
        {"pistol,rifle", WeaponAttackDistanceType::Melee, Rifle},
        {"heavy,pistol", WeaponAttackDistanceType::Melee, OneHandedRanged},
        {"Rifle", WeaponAttackDistanceType::Remote, None},
        {" rifle", WeaponAttackDistanceType::Melee, OneHandedMelee},
        {"", WeaponAttackDistanceType::Melee, OneHandedMelee},
        {nullptr, WeaponAttackDistanceType::Melee, None},
    };
    ItemDesign weapon;
    for (const auto& [tags, distance, held] : cases) {
        weapon.EquipmentTags = tags, weapon.WeaponAttackDistanceType = distance;
        weapon.ItemSubType = ItemSubType::EquipmentWeapon;
        EXPECT_EQ(weapon.GetWeaponHandedness(), held) << tags.Value();
        // The tags stay as they are, which shows that any handedness requires the weapon subtype.
        weapon.ItemSubType = ItemSubType::EquipmentHead;
        EXPECT_EQ(weapon.GetWeaponHandedness(), None);
    }
}

TEST(ItemDesign, KnowsWhatCrewCanWear) {
    ItemDesign item;
    std::vector<ItemSubType> worn;
    // Walks the whole enum, so a subtype added later that turns out equippable fails the
    // comparison below.
    for (ItemSubType type : Core::EnumValues<ItemSubType>())
        if (item.ItemSubType = type; item.GetEquippable()) worn.push_back(type);
    using enum ItemSubType;
    EXPECT_EQ(worn, (std::vector{EquipmentHead, EquipmentBody, EquipmentLeg, EquipmentWeapon, EquipmentPet,
                                 EquipmentAccessory}));
}

TEST(ItemDesign, NamesItsFirstDamage) {
    ItemDesign item;
    EXPECT_EQ(item.GetItemDamageTypeDisplay(), "");
    // Fire is named although the EMP multiplier is larger: the choice follows a fixed order, not
    // the size.
    item.EmpDamageMultiplier = 2, item.FireDamageMultiplier = 0.5;
    EXPECT_EQ(item.GetItemDamageTypeDisplay(), "Fire DMG");
}

TEST(ItemDesign, ReadsItsCosts) {
    ItemDesign item;
    EXPECT_EQ(item.GetCostStringObject().ToParseString(false), "");
    item.CostString = "gas:5", item.ManufactureCost = "mineral:10|item:7x2", item.FairPrice = 30;
    EXPECT_EQ(item.GetCostStringObject().ToParseString(false), "gas:5");
    EXPECT_EQ(item.ManufactureCostObject().ToParseString(false), "mineral:10|item:7x2");
    // The fair price is a plain number and is turned into an amount of korrin.
    EXPECT_EQ(item.FairPriceParseObject().ToParseString(false), "korrin:30");
}

// Art that the client's configuration names.
struct ConfiguredAssets : Assets {
    int AssetId(std::string_view role) override { return role == "DefaultCraftAssetId" ? 50 : 0; }
    std::string CaptureSuffix(std::string_view) override { return "_icon"; }
};

TEST(ItemDesign, ShowsCraftsInTheStyleOfThePlayersRace) {
    // Asset 2 is asset 1 with the race name and an underscore in front, while the hornet has no
    // such partner.
    InstallDesigns<Asset>(R"({
        "1":{"Id":1,"AssetDesignName":"wasp"}, "2":{"Id":2,"AssetDesignName":"Gray_wasp"},
        "3":{"Id":3,"AssetDesignName":"hornet"}, "4":{"Id":4},
        "50":{"Id":50,"AssetDesignName":"drone"}, "51":{"Id":51,"AssetDesignName":"drone_icon"}})");
    InstallDesigns<Race>(R"({"4":{"Id":4,"RaceName":"Gray"}})");
    InstallDesigns<ShipDesign>(R"({"1":{"Id":1,"RaceId":4}})");
    InstallDesigns<MissileDesign>(R"({"1":{"Id":1,"AssetId":4,"HitSoundAssetId":9}})");
    InstallDesigns<CraftDesign>(R"({"1":{"Id":1,"AssetId":1,"MissileDesignId":1},"2":{"Id":2,"AssetId":3}})");
    TestPlayer player;
    player.PlayerShip->ShipDesignId = 1;
    // The service is shared by the whole program, so the previous one is kept here and put back at
    // the end.
    const std::shared_ptr<Assets> before = std::exchange(Services().Assets, std::make_shared<ConfiguredAssets>());

    ItemDesign item;
    item.ItemType = ItemType::Craft, item.CraftDesignId = 1, item.ImageAssetId = 1;
    EXPECT_EQ(item.ProfileImageAssetDesign()->Id, 2);
    EXPECT_EQ(item.EngineModelAssetDesign()->Id, 2);
    const AssetIdSet assets = item.GetPreloadAssetIdSet();
    // Holds the styled craft art 2, the missile's hit sound 9 and art 4, and the plain art 1. Id 9
    // has no row in the asset table, so ids are gathered without looking each one up. The
    // comparison also fixes their order, which is not sorted.
    EXPECT_EQ(std::vector<int>(assets.begin(), assets.end()), (std::vector{2, 9, 4, 1}));
    // The race has no hornet of its own.
    item.CraftDesignId = 2, item.ImageAssetId = 3;
    EXPECT_EQ(item.ProfileImageAssetDesign()->Id, 3);
    EXPECT_EQ(item.EngineModelAssetDesign()->Id, 3);
    item.ItemType = ItemType::Equipment;
    EXPECT_EQ(item.ProfileImageAssetDesign()->Id, 3);
    // Only the type has changed since the last checks. The craft id is still set, but equipment
    // has no engine model, while its profile image remains.
    EXPECT_EQ(item.EngineModelAssetDesign(), nullptr);
    Services().Assets = before;
}

}  // namespace SharedModel
