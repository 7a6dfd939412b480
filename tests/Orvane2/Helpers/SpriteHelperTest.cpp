#include "Orvane2/Helpers/SpriteHelper.h"

#include <gtest/gtest.h>

#include "Engine/TestWorld.h"
#include "Orvane2/Assets/AssetConfig.h"
#include "Orvane2/Helpers/ParticleHelper.h"
#include "SharedModel/Models/Designs/AbilityDesign.h"
#include "SharedModel/Models/Story/StoryNode.h"
#include "SharedModel/TestDesigns.h"

namespace Orvane2 {

TEST(SpriteHelperTest, PicturesAreFoundByNameEmotionAndAbility) {
    EXPECT_EQ(SpriteHelper::GetIDFromSpriteName("flag", "flag12"), 12);
    EXPECT_EQ(SpriteHelper::GetIDFromSpriteName("flag", "flagX"), -1);
    EXPECT_EQ(SpriteHelper::GetIDFromSpriteName("flag", "banner12"), -1);

    const std::vector<std::string> skins{"face-Angry", "face-Idle"};
    EXPECT_EQ(*GetEmotionSkin(skins, SharedModel::EmotionAnimationType::Angry), "face-Angry");
    EXPECT_EQ(*GetEmotionSkin(skins, SharedModel::EmotionAnimationType::Happy), "face-Idle");
    EXPECT_FALSE(GetEmotionSkin(skins, SharedModel::EmotionAnimationType::None));
    EXPECT_FALSE(GetEmotionSkin({}, SharedModel::EmotionAnimationType::Happy));

    const auto texture = std::make_shared<Engine::Texture>(2, 2);
    EXPECT_TRUE(SpriteHelper::GetSpriteEmpty(*SpriteHelper::GetSprite(texture)));
    texture->Pixels.back() = 1;
    const auto sprite = SpriteHelper::GetSprite(texture);
    EXPECT_FALSE(SpriteHelper::GetSpriteEmpty(*sprite));
    sprite->Uv = {0, 0, 0.5f, 1};
    EXPECT_TRUE(SpriteHelper::GetSpriteEmpty(*sprite)) << "what can be seen is its neighbour";

    SharedModel::InstallDesigns<SharedModel::Asset>(R"({"7":{"Id":7}})");
    SharedModel::AbilityDesign ability;
    ability.IconAssetId = 7;
    EXPECT_EQ(GetAbilityIcon(ability)->Id, 7);
    ability.IconAssetId = 8;
    EXPECT_EQ(GetAbilityIcon(ability),
              static_cast<const SharedModel::Asset*>(ConfigAsset<AssetConfig>().AbilitySpriteAsset));
}

TEST(ParticleHelperTest, AnEffectTakesAnotherLook) {
    Engine::TestWorld world;
    const auto source = Engine::Template::Parse(R"({"Name":"Trail","ParticleSwitcher":{"SwitchCollections":[
        {"key":"Copper","switchModels":[{"particleTarget":"Fire","colors":["Coral"]}]},
        {"key":"Copper","switchModels":[{"particleTarget":"Fire","colors":["Iris"]}]}]},
        "Children":[{"Name":"Fire","ParticleSystem":{"Colors":["Lamp"]}}]})",
                                                "test");
    Engine::Object& trail = source->Instantiate();
    const auto& fire = *trail.Find("Fire")->Get<Engine::ParticleSystem>();
    EXPECT_FALSE(ParticleHelper::SetParticleCollection(trail, "Tin"));
    EXPECT_EQ(fire.Colors.front(), Engine::Color::Parse("Lamp"));
    EXPECT_TRUE(ParticleHelper::SetParticleCollection(trail, "Copper"));
    EXPECT_EQ(fire.Colors.front(), Engine::Color::Parse("Coral"));
}

}  // namespace Orvane2
