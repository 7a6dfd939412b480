#include <gtest/gtest.h>

#include "Engine/TestWorld.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Assets/ViewConfigs.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/World.h"

namespace Orvane2 {
namespace {

using SharedModel::CharacterStatType;

struct Configs : testing::Test {
    static void SetUpTestSuite() { SharedModel::LoadWorld(CONTENT_DIR "/designs"); }
    Engine::TestWorld World;
};

TEST_F(Configs, AllAreReadWhole) {
    ConfigAsset<ColorConfig>();
    ConfigAsset<GameConfig>();
    ConfigAsset<GeneralEffectConfig>();
    ConfigAsset<BattleLabelConfigs>();
    ConfigAsset<CharacterSkeletonTypeConfig>();
    ConfigAsset<GymAnimationConfig>();
    const AssetConfig& config = ConfigAsset<AssetConfig>();
    EXPECT_TRUE(World.Log().empty()) << World.Log().front();
    for (const Core::Member& member : AssetConfig::Type().Members())
        if (const AssetLink& link = *config.Find(member.Name); link.Id) EXPECT_TRUE(link) << member.Name;
}

TEST_F(Configs, EveryStatHasItsIcon) {
    const AssetConfig& config = ConfigAsset<AssetConfig>();
    EXPECT_EQ(config.GetStatusSprite(CharacterStatType::BioDamage), config.DamageSpriteAsset);
    EXPECT_EQ(config.GetStatusSprite(CharacterStatType(21)), config.AbilitySpriteAsset);
    EXPECT_EQ(config.GetPointSpriteAsset(21), config.TrainingSpriteAsset);
    EXPECT_EQ(config.GetPointSpriteAsset(1), nullptr);
    EXPECT_EQ(config.GetEquipmentIconSprite(SharedModel::ItemSubType::EquipmentHead), config.EquipmentHeadIcon);
    EXPECT_EQ(config.GetEquipmentIconSprite(SharedModel::ItemSubType::GasPack), nullptr);
    EXPECT_EQ(PictureOf(config.HpSpriteAsset), "icons/heart");
}

// A host may have weapons of a kind that this game does not know.
TEST_F(Configs, NoWeaponHasTheSignOfAnotherKind) {
    using SharedModel::WeaponAttackDistanceType, SharedModel::WeaponDamageRangeType;
    const AssetConfig& config = ConfigAsset<AssetConfig>();
    EXPECT_EQ(config.GetItemWeaponAttachDistanceTypeIcon(WeaponAttackDistanceType::Remote), config.WeaponRemoteIcon);
    EXPECT_EQ(config.GetItemWeaponAttachDistanceTypeIcon(WeaponAttackDistanceType(2)), nullptr);
    EXPECT_EQ(config.GetItemWeaponDamageRangeTypeIcon(WeaponDamageRangeType::AOE), config.WeaponAOEIcon);
    EXPECT_EQ(config.GetItemWeaponDamageRangeTypeIcon(WeaponDamageRangeType(2)), nullptr);
}

TEST_F(Configs, StatPointsShineMoreAndMore) {
    const ColorConfig& colors = ConfigAsset<ColorConfig>();
    EXPECT_EQ(colors.StatPointColor(-1), colors.statPointColorGradient.front().Color);
    EXPECT_EQ(colors.StatPointColor(2), colors.statPointColorGradient.back().Color);
    const auto &first = colors.statPointColorGradient[0], &second = colors.statPointColorGradient[1];
    EXPECT_EQ(colors.StatPointColor(second.Place / 2), Lerp(first.Color, second.Color, 0.5f));
}

TEST_F(Configs, WhatIsNotDrawnHasANamedPlace) {
    SharedModel::RoomDesign design;
    design.Columns = 3, design.Rows = 2;
    EXPECT_EQ(GetDefaultRoomPlaceHolderName(design), "placeholder_room3x2");
    EXPECT_EQ(GetMissileTemplate(SharedModel::MissileType::Bomb, {}), "Missiles/LinearLaser");
}

}  // namespace
}  // namespace Orvane2
