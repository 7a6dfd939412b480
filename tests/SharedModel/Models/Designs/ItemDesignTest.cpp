#include "SharedModel/Models/Designs/ItemDesign.h"

#include <gtest/gtest.h>

#include "SharedModel/Models/ParseObject.h"
#include "SharedModel/TestDesigns.h"

namespace SharedModel {

TEST(ItemDesign, FollowsItsParentsToTheRoot) {
    InstallDesigns<ItemDesign>(R"({
        "1":{"Id":1}, "2":{"Id":2,"ParentItemDesignId":1}, "3":{"Id":3,"ParentItemDesignId":2},
        "4":{"Id":4,"ParentItemDesignId":99},
        "5":{"Id":5,"ParentItemDesignId":6}, "6":{"Id":6,"ParentItemDesignId":5}})");
    const struct {
        int Id, Root, Level;
    } cases[] = {{1, 1, 1}, {2, 1, 2}, {3, 1, 3}, {4, 4, 1}, {5, 6, 2}};  // 5 and 6 name each other
    for (const auto& [id, root, level] : cases) {
        EXPECT_EQ(ItemDesign::FindById(id)->RootParentDesign()->Id, root) << id;
        EXPECT_EQ(ItemDesign::FindById(id)->LevelByParentLoop(), level) << id;
    }
    EXPECT_EQ(ItemDesign::FindById(1)->DestroyedItemDesign()->Id, 2);
    EXPECT_EQ(ItemDesign::FindById(3)->DestroyedItemDesign(), nullptr);
}

TEST(ItemDesign, TellsHowAWeaponIsHeld) {
    using enum WeaponHandedness;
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
        weapon.ItemSubType = ItemSubType::EquipmentHead;
        EXPECT_EQ(weapon.GetWeaponHandedness(), None);
    }
}

TEST(ItemDesign, KnowsWhatCrewCanWear) {
    ItemDesign item;
    std::vector<ItemSubType> worn;
    for (ItemSubType type : Core::EnumValues<ItemSubType>())
        if (item.ItemSubType = type; item.GetEquippable()) worn.push_back(type);
    using enum ItemSubType;
    EXPECT_EQ(worn, (std::vector{EquipmentHead, EquipmentBody, EquipmentLeg, EquipmentWeapon, EquipmentPet,
                                 EquipmentAccessory}));
}

TEST(ItemDesign, NamesItsFirstDamage) {
    ItemDesign item;
    EXPECT_EQ(item.GetItemDamageTypeDisplay(), "");
    item.EmpDamageMultiplier = 2, item.FireDamageMultiplier = 0.5;
    EXPECT_EQ(item.GetItemDamageTypeDisplay(), "Fire DMG");
}

TEST(ItemDesign, ReadsItsCosts) {
    ItemDesign item;
    EXPECT_EQ(item.GetCostStringObject().ToParseString(false), "");
    item.CostString = "gas:5", item.ManufactureCost = "mineral:10|item:7x2", item.FairPrice = 30;
    EXPECT_EQ(item.GetCostStringObject().ToParseString(false), "gas:5");
    EXPECT_EQ(item.ManufactureCostObject().ToParseString(false), "mineral:10|item:7x2");
    EXPECT_EQ(item.FairPriceParseObject().ToParseString(false), "korrin:30");
}

}  // namespace SharedModel
