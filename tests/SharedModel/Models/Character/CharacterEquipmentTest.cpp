#include <gtest/gtest.h>

#include "Core/Format.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/CharacterTraitDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Ship/TestShip.h"
#include "SharedModel/TestPlayer.h"

namespace SharedModel {

TEST(CrewRecord, TravelsAndCopiesAsTheServerWritesIt) {
    Character crew;
    crew.AvailableDate = crew.UpdatedAt = DateTime::Of(2030, 1, 2);
    const std::string text = crew.ToJson();
    EXPECT_TRUE(text.starts_with(R"({"BattleCharacterHp":0,"Id":0,"CharacterDesignId":0,"CharacterName":"","Level":0)"))
        << text;
    EXPECT_TRUE(text.ends_with(R"("Stars":0,"PreviousCharacterLayoutJson":{"Id":0,"ItemLayouts":[],"AILayouts":[]}})"))
        << text;

    Character other;
    other.Id = 5;
    other.BattleCharacterHp = 100;
    other.GroundBattlePositionIndex = 1;
    int events = 0;
    crew.ModelChanged.Add([&] { ++events; });
    crew.CopyFrom(&other);
    EXPECT_EQ(crew.Id, 5);
    EXPECT_EQ(crew.BattleCharacterHp, 0);
    EXPECT_FALSE(crew.GroundBattlePositionIndex);
    EXPECT_EQ(events, 1);

    const std::shared_ptr<Character> legacy = Character::CharacterFromLegacyString("12:5");
    EXPECT_EQ(legacy->CharacterDesignId, 12);
    EXPECT_EQ(legacy->Level, 5);
    EXPECT_THROW(Character::CharacterFromLegacyString("12:5:1"), Core::FormatError);
}

TEST(CrewRecord, NamesTheCrewByItsDesign) {
    Character crew;
    crew.CharacterDesignId = 1;
    crew.CharacterName = "Ro";
    const struct {
        const char *Tags, *Name;
    } cases[] = {{"", "Ka"}, {"x,lastname", "Ka Ro"}, {"lastname,firstname", "Ro Ka"}};
    for (const auto& [tags, name] : cases) {
        InstallDesigns<CharacterDesign>(
            Core::FormatText(R"({{"1":{{"Id":1,"CharacterDesignName":"Ka","Tags":"{0}"}}}})", tags));
        EXPECT_EQ(crew.FullName(), name);
    }
}

TEST(CrewRecord, IsLentForADay) {
    TestPlayer player;
    player.PlayerShip->Id = 70;
    Core::ManualClock clock(DateTime::Of(2030, 1, 1));
    Character crew;
    crew.OwnerShipId = 70;
    crew.ShipId = 80;
    EXPECT_TRUE(crew.IsOwnCrewNotDonated());
    crew.DeploymentDate = clock.Now.AddSeconds(-100);
    EXPECT_EQ(crew.DeploymentTimeLeft(), TimeSpan::FromSeconds(86300));
    EXPECT_TRUE(crew.IsOwnCrewDonatedToFleet());
    crew.DeploymentDate = clock.Now.AddSeconds(-90000);
    EXPECT_EQ(crew.DeploymentTimeLeft(), TimeSpan());
    EXPECT_TRUE(crew.DeploymentExpired());
    crew.OwnerShipId = 90;
    EXPECT_TRUE(crew.IsBorrowedCrew());
}

TEST(CrewEquipment, StarsOpenTheSlots) {
    const struct {
        Rarity Rarity;
        int Stars;
        size_t Open;
    } cases[] = {
        {Rarity::Legendary, 0, 1}, {Rarity::Legendary, 1, 2}, {Rarity::Legendary, 2, 2}, {Rarity::Legendary, 3, 3},
        {Rarity::Legendary, 5, 4}, {Rarity::Legendary, 7, 5}, {Rarity::Unique, 3, 5},    {Rarity::Special, 0, 5},
    };
    InstallDesigns<ItemDesign>(R"({"1":{"Id":1,"ItemSubType":4},"2":{"Id":2,"ItemSubType":70}})");
    for (const auto& [rarity, stars, open] : cases) {
        InstallDesigns<CharacterDesign>(
            Core::FormatText(R"({{"1":{{"Id":1,"Rarity":{0},"EquipmentTags":"drone,weapon,pants, armor,headress"}}}})",
                             static_cast<int>(rarity)));
        Character crew;
        crew.CharacterDesignId = 1;
        crew.Stars = stars;
        EXPECT_EQ(crew.ListUnlockedEquipmentSlot().size(), open) << stars;
        Item item;
        item.ItemDesignId = 1;  // trousers, the third slot
        EXPECT_EQ(crew.CanWearItem(item), open >= 3);
        item.ItemDesignId = 2;
        EXPECT_FALSE(crew.CanWearItem(item));
        EXPECT_EQ(crew.ParseCharacterEquipmentTags(), (std::vector{EquipmentTag::drone, EquipmentTag::weapon,
                                                                   EquipmentTag::pants, EquipmentTag::headress}));
    }
}

class CrewWithItems : public testing::Test {
protected:
    CrewWithItems() {
        InstallDesigns<ItemDesign>(R"({
            "1":{"Id":1,"EnhancementType":2,"EnhancementPoint":5,"ItemSubType":8,"CharacterTraitDesignId":31},
            "2":{"Id":2,"EnhancementType":2,"EnhancementPoint":5,"Rarity":4,"ItemSubType":1}})");
        InstallDesigns<CharacterDesign>(R"({"1":{"Id":1,"DamagePoint":2}})");
        InstallDesigns<CharacterStatDesign>(R"({"1":{"Id":1,"ShortName":"DMG","ValuePerPoint":0.5}})");
        Player.PlayerShip = MakeShip();
        Crew.Id = 9;
        Crew.CharacterDesignId = 1;
        Crew.ShipId = Crew.OwnerShipId = 70;
        InstallDesigns<RoomDesign>(R"({"1":{"Id":1}})");
        Layout = std::make_shared<CharacterLayout>();
        Layout->Id = 9;
        PlaceRoom(*Player.PlayerShip, 5, 1, 0, 0).RoomLayout->CharacterLayouts.Set(9, Layout);
        for (int id : {2, 1}) {
            Item& item = AddItem(*Player.PlayerShip, id, id, 1);
            item.BonusEnhancementType = StatsEnhancementType::Damage;
            item.BonusEnhancementValue = 3;
            Layout->ItemLayouts.insert(Layout->ItemLayouts.begin(), {.Id = id, .DesignId = id});
        }
    }
    struct PlayerWithShips : TestPlayer {
        std::shared_ptr<SharedModel::Ship> GetShip(int id) override { return id == 70 ? PlayerShip : nullptr; }
    } Player;
    Character Crew;
    std::shared_ptr<CharacterLayout> Layout;
};

TEST_F(CrewWithItems, CountsWhatIsWorn) {
    // Only heroic items bring their bonus.
    EXPECT_EQ(Crew.GetWoreItemValue(StatsEnhancementType::Damage, *Player.PlayerShip, *Layout), 5 + 5 + 3);
    EXPECT_EQ(Crew.GetWoreItemValue(StatsEnhancementType::Health, *Player.PlayerShip, *Layout), 0);
    Crew.OwnerShipId = 80;  // the layout itself tells the items of others
    EXPECT_EQ(Crew.GetWoreItemValue(StatsEnhancementType::Damage, *Player.PlayerShip, *Layout), 5 + 5);

    const CharacterEquipment::ItemStats stats = Crew.ListEquipmentStats(*Player.PlayerShip);
    ASSERT_EQ(stats.size(), 2u);
    EXPECT_EQ(stats.begin()->first->Id, 2);  // in the order of the ship's items
    EXPECT_EQ(stats.begin()->second.Get(StatsEnhancementType::Damage), 5 * 0.5 + 3);

    ASSERT_EQ(Crew.ListItems(*Player.PlayerShip).size(), 2u);
    EXPECT_EQ(Crew.Items[0]->Id, 1);  // in the order of the layout
    Crew.ShipId = 80;
    EXPECT_TRUE(Crew.ListItems(*Player.PlayerShip).empty());
}

TEST_F(CrewWithItems, TellsWhereAStatComesFrom) {
    Crew.DamagePoint = 4;
    Crew.AttackImprovement = 7;
    std::string rows;
    for (const StatDetailsCellData& row : Crew.GetCharacterStatBonus(*CharacterStatDesign::FindById(1)))
        rows += row.SourceName + Core::FormatText(" {0} {1}\n", row.BonusValue, row.StatShortName);
    EXPECT_EQ(rows, "Base 2 DMG\nLevel Up 4 DMG\nEquipment 16 DMG\nTraining 7 DMG\n");
}

TEST_F(CrewWithItems, LooksLikeWhatItWears) {
    InstallDesigns<CharacterTraitDesign>(R"({"8":{"Id":8,"CharacterTraitType":0,"Tags":"human"}})");
    InstallDesigns<CharacterDesign>(R"({"1":{"Id":1,"Tags":"human,nomouth"}})");
    Crew.CharacterLookJson = std::make_shared<CharacterLookJson>();
    CharacterLookJson& look = *Crew.CharacterLookJson;
    const ItemDesign &weapon = *ItemDesign::FindById(1), &helmet = *ItemDesign::FindById(2);
    Crew.RefreshEquipmentCharacterLookJson({&weapon, &helmet});
    EXPECT_EQ(look.WeaponCharacterTraitDesignId, 31);
    EXPECT_FALSE(look.HeaddressCharacterTraitDesignId);
    Crew.UnequipAndUpdateCharacterLookJson(helmet);
    EXPECT_EQ(look.HeaddressCharacterTraitDesignId, 8);
    Crew.RemoveAllItemCharacterLooks();
    EXPECT_FALSE(look.WeaponCharacterTraitDesignId);
    EXPECT_EQ(look.HeaddressCharacterTraitDesignId, 8);

    EXPECT_TRUE(Crew.ShouldRecreateFace());
    look.HairCharacterTraitDesignId = look.EyesCharacterTraitDesignId = 1;
    EXPECT_FALSE(Crew.ShouldRecreateFace());
}

TEST(CrewRequirements, AsksTheCrewOnlyForExperience) {
    Character crew;
    const struct {
        const char* Requirement;
        int Xp;
        bool IsMet;
    } cases[] = {
        {"", 0, true},
        {"xp>=100&&shiplevel>=3", 250, true},
        {"xp>=100 and shiplevel>=3", 50, false},
        {"shiplevel>=3&&XP => 100", 99, false},
        {"xp>=100&&xp<200", 300, true},  // alternatives
        {"xp==100", 0, true},
        {"shiplevel>=3", 0, true},
    };
    for (const auto& [requirement, xp, isMet] : cases) {
        crew.Xp = xp;
        EXPECT_EQ(crew.CheckRequirementString(requirement), isMet) << requirement;
    }
}

}  // namespace SharedModel
