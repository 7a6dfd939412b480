#include "SharedModel/Helpers/CharacterDesignTraitHelper.h"

#include <gtest/gtest.h>

#include "SharedModel/Models/Character/CharacterLookJson.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/CharacterTraitDesign.h"
#include "SharedModel/TestDesigns.h"

namespace SharedModel {

using Helper = CharacterDesignTraitHelper;

TEST(CharacterDesignTraitHelper, PicksARarityByChance) {
    const std::set<Rarity> rarities{Rarity::Common, Rarity::Elite, Rarity::Epic};
    EXPECT_EQ(Helper::GetRarityByRandom(0.9, rarities), Rarity::Common);
    EXPECT_EQ(Helper::GetRarityByRandom(0.3, rarities), Rarity::Common);
    EXPECT_EQ(Helper::GetRarityByRandom(0.15, rarities), Rarity::Elite);
    EXPECT_EQ(Helper::GetRarityByRandom(0.01, rarities), Rarity::Epic);
    EXPECT_EQ(Helper::GetRarityByRandom(0.9, {Rarity::Epic}), Rarity::Epic);
    EXPECT_EQ(Helper::GetRarityByRandom(0.1, {}), Rarity::Common);
}

TEST(CharacterDesignTraitHelper, DressesACrewMember) {
    // Hair is common or legendary, eyes are only for women, a pet shares the tag.
    InstallDesigns<CharacterTraitDesign>(
        R"({"1":{"Id":1,"CharacterTraitType":1,"Rarity":0,"Tags":"cook"},
            "2":{"Id":2,"CharacterTraitType":1,"Rarity":6,"Tags":"cook"},
            "3":{"Id":3,"CharacterTraitType":2,"Tags":"cook,female"},
            "4":{"Id":4,"CharacterTraitType":4,"Rarity":6,"Tags":"cook,male"},
            "5":{"Id":5,"CharacterTraitType":17,"Tags":"cook"},
            "6":{"Id":6,"CharacterTraitType":3,"Tags":"mouth"},
            "7":{"Id":7,"CharacterTraitType":19,"Tags":"malename","TraitName":"Bram"}})");
    InstallDesigns<CharacterDesign>(R"({"1":{"Id":1,"GenderType":1,"Tags":"cook,noeyes"},
                                        "2":{"Id":2,"GenderType":2,"Tags":"nobody"}})");
    const CharacterDesign& cook = *CharacterDesign::FindById(1);
    const auto hairAt = [&](double r) {
        CharacterLookJson look;
        Helper::RandomiseTrait(cook, look, CharacterTraitType::Hair, CharacterTraitDesign::AllDesignsList(), r);
        return look.HairCharacterTraitDesignId;
    };
    EXPECT_EQ(hairAt(0.5), 1);
    EXPECT_EQ(hairAt(0.01), 2);

    const CharacterLookJson look = Helper::BuildCharacterLookJson(1);
    EXPECT_TRUE(look.HairCharacterTraitDesignId);
    EXPECT_FALSE(look.EyesCharacterTraitDesignId);
    EXPECT_EQ(look.ClothesCharacterTraitDesignId, 4);
    EXPECT_EQ(look.MouthCharacterTraitDesignId, 6);
    EXPECT_FALSE(Helper::ShouldRecreateFace(look, cook));
    EXPECT_TRUE(Helper::ShouldRecreateFace({}, cook));

    EXPECT_EQ(Helper::GetRandomName(&cook), "Bram");
    EXPECT_EQ(Helper::GetRandomName(CharacterDesign::FindById(2)), "");
    EXPECT_EQ(Helper::GetRandomName(nullptr), "");
    CharacterLookJson other;
    EXPECT_THROW(Helper::InsertToCharacterLookJson(other, *CharacterTraitDesign::FindById(5)), Core::ArgumentError);
}

}  // namespace SharedModel
