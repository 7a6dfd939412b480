/*
 * Covers crew designs and the tables around them: abilities, traits, levels, stats and
 * collections. Most tests install small JSON tables and then query them through static lookups or
 * through a design that searches another table, so a table must be installed before it is asked.
 * The odd spellings, spaces and cases in the data are deliberate inputs, because the tag and
 * requirement readers differ in how strictly they compare text. Table rows are replaced by each
 * install, but the mark for owned crew outlasts them.
 */
#include "SharedModel/Models/Designs/CharacterDesign.h"

#include <gmock/gmock.h>

#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/AbilityDesign.h"
#include "SharedModel/Models/Designs/CharacterLevelDesign.h"
#include "SharedModel/Models/Designs/CharacterStatDesign.h"
#include "SharedModel/Models/Designs/CharacterTraitDesign.h"
#include "SharedModel/Models/Designs/CollectionDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/TestDesigns.h"

namespace SharedModel {

using testing::ElementsAre;
using testing::IsEmpty;

TEST(CharacterDesign, UnlocksSlotsInAFixedOrder) {
    using enum EquipmentTag;
    CharacterDesign design;
    EXPECT_THAT(design.ListOrderedEquipmentTags(), IsEmpty());
    design.EquipmentTags = "pet,weapon,shoes,headress,armor";
    // The result follows the order of the slots, not that of the text, and "shoes" adds no slot.
    EXPECT_THAT(design.ListOrderedEquipmentTags(), ElementsAre(headress, armor, weapon, pet));
    design.EquipmentTags = "carpet,Weapon";  // found inside other words, but letter for letter
    EXPECT_THAT(design.ListOrderedEquipmentTags(), ElementsAre(pet));
}

TEST(CharacterDesign, LimitsStarsByRarity) {
    CharacterDesign design;
    // Rarities 0 to 6 give one star more than their number, so 4 gives 5. Values outside that
    // range give 0.
    const std::pair<int, int> cases[] = {{-1, 0}, {0, 1}, {4, 5}, {6, 7}, {7, 0}};
    for (const auto& [rarity, stars] : cases) {
        design.Rarity = static_cast<Rarity>(rarity);
        EXPECT_EQ(design.GetMaximumStar(), stars) << rarity;
    }
}

TEST(CharacterDesign, StaysOutOfDrawsByItsTag) {
    CharacterDesign design;
    // Only a whole comma-separated part equal to "nodraw" counts. Parts are not trimmed, so the
    // space in "a, nodraw" keeps that design drawable, and null tags are treated like empty ones.
    const std::pair<Text, bool> cases[] = {{nullptr, true},  {"", true},          {"pirate,nodraw", false},
                                           {"NoDraw", true}, {"a, nodraw", true}, {"nodraws", true}};
    for (const auto& [tags, isDrawable] : cases) {
        design.Tags = tags;
        EXPECT_EQ(design.IsDrawable(), isDrawable) << tags.Value();
    }
}

TEST(CharacterDesign, AlwaysHasAnAbility) {
    InstallDesigns<AbilityDesign>(R"({"3":{"Id":3,"Key":"ARSON","Argument":20}})");
    CharacterDesign design;
    // No id and an unknown id such as 99 both yield an empty ability instead of null, so callers
    // can use the result without a check.
    EXPECT_EQ(design.AbilityDesign()->Key, "");
    design.AbilityDesignId = 99;
    EXPECT_EQ(design.AbilityDesign()->Argument, 0);
    design.AbilityDesignId = 3;
    EXPECT_EQ(design.AbilityDesign()->Key, "ARSON");
}

TEST(CharacterDesign, WearsTheFirstTraitThatSharesATag) {
    InstallDesigns<CharacterDesign>(R"({"1":{"Id":1,"Tags":"pirate,Tall"},"2":{"Id":2,"Tags":""}})");
    // Tags are compared by case and without trimming. Trait 10 therefore shares nothing with
    // "pirate,Tall", since its parts are "tall" and " pirate". Traits 11, 13, 14 and 15 match.
    InstallDesigns<CharacterTraitDesign>(R"({
        "10":{"Id":10,"CharacterTraitType":4,"Tags":"tall, pirate"},
        "11":{"Id":11,"CharacterTraitType":5,"Tags":"old,pirate"},
        "12":{"Id":12,"CharacterTraitType":4},
        "13":{"Id":13,"CharacterTraitType":4,"Tags":"Tall"},
        "14":{"Id":14,"CharacterTraitType":4,"Tags":"pirate"},
        "15":{"Id":15,"CharacterTraitType":1,"Tags":"pirate"}})");
    const CharacterDesign* pirate = CharacterDesign::FindById(1);
    EXPECT_EQ(pirate->ListMatchCharacterTraitDesigns().size(), 4);
    // Both 13 and 14 are matching clothes, and the earlier one wins.
    EXPECT_EQ(pirate->GetDefaultCharacterDesignTrait(CharacterTraitType::Clothes)->Id, 13);
    EXPECT_EQ(pirate->GetDefaultCharacterDesignTrait(CharacterTraitType::Pants)->Id, 11);
    EXPECT_EQ(pirate->GetDefaultCharacterDesignTrait(CharacterTraitType::Headdress), nullptr);
    EXPECT_EQ(pirate->GetDefaultCharacterDesignTrait(CharacterTraitType::Hair), nullptr);
    // Empty tags match nothing, not even trait 12, which has no tags either.
    EXPECT_THAT(CharacterDesign::FindById(2)->ListMatchCharacterTraitDesigns(), IsEmpty());
}

TEST(CharacterDesign, KeepsItsOwnerWhenTheTableIsReplaced) {
    InstallDesigns<CharacterDesign>(R"({"71":{"Id":71},"72":{"Id":72}})");
    CharacterDesign::FindById(71)->SetIsOwnedByUser();
    // The new rows say nothing about ownership, so the mark has to be carried over by id. Because
    // it outlives the table, ids 71 and 72 are ones that the other tests here do not install.
    InstallDesigns<CharacterDesign>(R"({"71":{"Id":71},"72":{"Id":72}})");
    EXPECT_TRUE(CharacterDesign::FindById(71)->IsOwnedByUser());
    EXPECT_FALSE(CharacterDesign::FindById(72)->IsOwnedByUser());
}

TEST(CharacterTraitDesign, ReadsItsTags) {
    CharacterTraitDesign trait;
    trait.Tags = "Weapon,rifle";
    EXPECT_TRUE(trait.HasTag("RIFLE"));
    EXPECT_TRUE(trait.HasAnyOfTag({"pistol", "weapon"}));
    // HasTag ignores case on both sides, but HasAnyOfTag only lowers the trait's own tags. Its
    // arguments must already be in lower case, or they never match.
    EXPECT_FALSE(trait.HasAnyOfTag({"Weapon"}));
    EXPECT_FALSE(trait.HasAnyOfTag({}));
    // Here the text counts as written: "Weapon" is not accepted as "weapon", though "weapons" is.
    // A weapon tag alone gives None, and a rifle goes before a pistol.
    const std::pair<Text, WeaponHandedness> cases[] = {{nullptr, WeaponHandedness::None},
                                                       {"Weapon,rifle", WeaponHandedness::None},
                                                       {"weapon", WeaponHandedness::None},
                                                       {"weapon,pistol", WeaponHandedness::OneHandedRanged},
                                                       {"weapons,pistol,rifle", WeaponHandedness::Rifle}};
    for (const auto& [tags, held] : cases) {
        trait.Tags = tags;
        EXPECT_EQ(trait.GetWeaponHandedness(), static_cast<int>(held)) << tags.Value();
    }
}

TEST(CharacterLevelDesign, ServesEveryRarityUpToItsOwn) {
    InstallDesigns<CharacterLevelDesign>(R"({
        "1":{"Id":1,"Level":2,"MaxRarity":1},"2":{"Id":2,"Level":2,"MaxRarity":6},"3":{"Id":3,"Level":3,"MaxRarity":1}})");
    const auto idOf = [](const CharacterLevelDesign* design) { return design ? design->Id : 0; };
    // Both level 2 rows cover Elite, and the one with the lower MaxRarity is chosen. Unique lies
    // above 1, so it falls to row 2.
    EXPECT_EQ(idOf(CharacterLevelDesign::GetNextLevelDesignRequirement(1, Rarity::Elite)), 1);
    EXPECT_EQ(idOf(CharacterLevelDesign::GetNextLevelDesignRequirement(1, Rarity::Unique)), 2);
    // The only row for level 3 stops at rarity 1, so Unique has no next level and the result is
    // null.
    EXPECT_EQ(idOf(CharacterLevelDesign::GetNextLevelDesignRequirement(2, Rarity::Unique)), 0);
    EXPECT_EQ(idOf(CharacterLevelDesign::GetCurrentLevelDesignRequirement(3, Rarity::Common)), 3);
}

TEST(CharacterLevelDesign, FindsTheExperienceInARequirement) {
    // "xp" must be a word of its own in lower case, followed by an operator and a whole number
    // that fits an int. A comparison that cannot be read is passed over: in "xp < = 5 || xp < 6"
    // the split operator spoils the first, so 6 is found.
    const std::pair<std::string_view, int> cases[] = {{"xp >= 1200", 1200},
                                                      {"xp>=1200", 1200},
                                                      {"shiplevel >= 3 && xp > 50", 50},
                                                      {"xp!50", 50},
                                                      {"xp == 7)", 7},
                                                      {"", -1},
                                                      {"XP >= 12", -1},
                                                      {"maxxp >= 12", -1},
                                                      {"xp 12", -1},
                                                      {"xp >= 12a", -1},
                                                      {"xp >=", -1},
                                                      {"xp", -1},
                                                      {"xp < = 5 || xp < 6", 6},
                                                      {"xp > 99999999999", -1}};
    for (const auto& [text, expected] : cases) {
        int xp = 0;
        EXPECT_EQ(CharacterLevelDesign::GetXpFromRequirement(text, xp), expected != -1) << text;
        // Failure overwrites the output with -1 and does not leave the caller's 0 in place.
        EXPECT_EQ(xp, expected) << text;
    }
}

TEST(CharacterLevelDesign, LetsTheShipDecideHowFarCrewCanGrow) {
    InstallDesigns<ShipDesign>(R"({"1":{"Id":1,"ShipLevel":1},"4":{"Id":4,"ShipLevel":4},"9":{"Id":9,"ShipLevel":9}})");
    // Only the ship level in a requirement matters here, as no crew experience is passed in.
    InstallDesigns<CharacterLevelDesign>(R"({
        "1":{"Id":1,"Level":5,"MaxRarity":1,"RequirementString":"xp >= 50 && shiplevel >= 4"},
        "2":{"Id":2,"Level":2,"MaxRarity":1,"RequirementString":"shiplevel >= 2"},
        "3":{"Id":3,"Level":7,"MaxRarity":3,"RequirementString":"xp >= 90 && shiplevel >= 9"}})");
    // For a Common at ship level 4, rows 1 and 2 are met and the higher level, 5, wins. An Epic is
    // served by row 3 alone, whose ship level of 9 is not met, so that row's 7 is returned anyway.
    // No row reaches Legendary, which gives 0.
    const struct {
        int ShipDesignId;
        Rarity Rarity;
        int Level;
    } cases[] = {{4, Rarity::Common, 5}, {9, Rarity::Common, 7},
                 {9, Rarity::Unique, 7}, {1, Rarity::Common, 7},  // meets none, so the ship does not count
                 {4, Rarity::Epic, 7},   {9, Rarity::Legendary, 0}};
    Ship ship;
    for (const auto& [shipDesignId, rarity, level] : cases) {
        ship.ShipDesignId = shipDesignId;
        EXPECT_EQ(CharacterLevelDesign::GetCharacterMaxLevelByShip(ship, rarity), level)
            << shipDesignId << " " << Core::EnumName(rarity);
    }
}

TEST(CharacterStatDesign, TellsWhatAStatDoes) {
    InstallDesigns<CharacterStatDesign>(R"({
        "1":{"Id":1,"LongDescription":"{0} in {1} s"},"4":{"Id":4,"LongDescription":"{0}!"},"5":{"Id":5},
        "11":{"Id":11,"LongDescription":"{0} each {1} s"},"14":{"Id":14,"LongDescription":"{0}, {1} s"}})");
    Character character;
    // {0} is the value and {1} a duration that depends on the stat. Stat 1 shows the total over
    // its duration, 2.5 x 3 = 7.5, while 11 and 14 show the value as given. A stat without a
    // description gives empty text.
    const std::pair<int, const char*> cases[] = {
        {1, "7.5 in 3 s"}, {4, "2.5!"}, {5, ""}, {11, "2.5 each 6 s"}, {14, "2.5, 8 s"}};
    for (const auto& [stat, text] : cases)
        EXPECT_EQ(CharacterStatDesign::FindById(stat)->GetLongDescription(2.5, character), text) << stat;
}

TEST(CharacterStatDesign, KnowsWhatEquipmentImproves) {
    InstallDesigns<CharacterStatDesign>(R"({"7":{"Id":7,"ShortDescription":"{0:0.#}% less fire"},"10":{"Id":10}})");
    EXPECT_EQ(CharacterStatDesign::GetFromStatEnhancementType(StatsEnhancementType::FireResistance)->Id, 7);
    EXPECT_EQ(CharacterStatDesign::GetFromStatEnhancementType(StatsEnhancementType::ColdResistance)->Id, 10);
    // Stat 10 exists, yet the enum value 10 finds nothing: the lookup goes through a mapping and
    // does not use the enum's number as the id.
    EXPECT_EQ(CharacterStatDesign::GetFromStatEnhancementType(static_cast<StatsEnhancementType>(10)), nullptr);
    EXPECT_EQ(CharacterStatDesign::FindById(7)->GetShortDescription(12.34), "12.3% less fire");
}

TEST(CollectionDesign, ListsItsRarestCrewFirst) {
    InstallDesigns<CharacterDesign>(R"({
        "1":{"Id":1,"Rarity":3,"CollectionDesignId":5},"2":{"Id":2,"Rarity":5,"CollectionDesignId":5},
        "3":{"Id":3,"Rarity":6},"4":{"Id":4,"Rarity":3,"CollectionDesignId":5}})");
    CollectionDesign collection;
    // A collection without an id must not pick up crew that have no collection, such as design 3.
    EXPECT_THAT(collection.CollectionCharacterDesigns(), IsEmpty());
    collection.Id = 5;
    std::vector<int> ids;
    for (const CharacterDesign* design : collection.CollectionCharacterDesigns()) ids.push_back(design->Id);
    // Rarity 5 comes first, and designs 1 and 4, equal at rarity 3, stay in table order.
    EXPECT_THAT(ids, ElementsAre(2, 1, 4));
}

}  // namespace SharedModel
