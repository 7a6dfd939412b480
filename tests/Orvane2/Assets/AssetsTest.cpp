#include "Orvane2/Assets/Assets.h"

#include <gtest/gtest.h>

#include "Core/Files.h"
#include "Engine/Assets/AssetFiles.h"
#include "Engine/Stage/LayeredPicture.h"
#include "Engine/TestWorld.h"
#include "Orvane2/Assets/SoundConfigs.h"

namespace Orvane2 {
namespace {

struct Assets : testing::Test {
    Engine::TestWorld World;
};

TEST_F(Assets, AModelStandsInTheWorldAsItsDrawingIsMade) {
    const auto stage = [](std::string_view key) -> Engine::Object& {
        return GetAssetByAssetKey<Model>(key)->Instantiate();
    };
    Engine::Object& room = stage("prefab_construction2x1");
    ASSERT_TRUE(room.Get<Engine::LayeredPicture>());
    EXPECT_EQ(room.Get<Engine::LayeredPicture>()->Picture(), "prefab_construction2x1");
    EXPECT_TRUE(room.Get<Engine::Lamp>());
    EXPECT_FALSE(stage("ShipWick").Get<Engine::Lamp>());
    EXPECT_TRUE(stage("TinHerring").Get<Engine::SpriteRenderer>());
    EXPECT_EQ(GetAssetByAssetKey<Model>("RoomBoiler1"), GetAssetByAssetKey<Model>("RoomBoiler1"))
        << "somebody holds it, so it is the same one";
}

TEST_F(Assets, WhatIsMissingHasAPlaceholder) {
    const std::shared_ptr<Model> model = GetAssetByAssetKey<Model>("RoomThatNobodyDrew");
    EXPECT_EQ(model, GetDefaultAssetHolder<Model>());
    EXPECT_EQ(model->Instantiate().Name, "AssetPack default sceneObject");
    EXPECT_EQ(PictureOf("HatThatNobodyDrew"), "icons/crate");
    EXPECT_EQ(Engine::Audio::Play(*GetAssetByAssetKey<Engine::Audio::Sound>("SongThatNobodyPlayed")), 0);
    EXPECT_NE(Engine::Audio::Play(*GetAssetByAssetKey<Engine::Audio::Sound>("interface/League")), 0);
}

TEST_F(Assets, RecordsAndMaterialsAreReadFromFiles) {
    const std::string content = testing::TempDir() + "/content";
    Core::WriteFile(content + "/sounds/shots/Ember.json",
                    R"({"HitSoundEffects":["thud"],"FireSoundEffects":["fizz"]})");
    Core::WriteFile(content + "/models/Grid.json",
                    R"({"Shader":"PartialFill","Blend":"Light","Values":{"_Part":[1,0,0,0]}})");
    Core::WriteFile(content + "/models/Broken.json", "{");
    Core::WriteFile(content + "/models/Lantern.json", R"({"Name":"Lantern"})");
    EXPECT_EQ(GetAssetByAssetKey<Model>("Lantern"), GetDefaultAssetHolder<Model>());
    Engine::AssetFiles::UseFolder(content);
    EXPECT_EQ(GetAssetByAssetKey<Model>("Lantern")->Root().Name, "Lantern") << "it has come meanwhile";
    EXPECT_EQ(GetAssetByAssetKey<MissileSoundManager>("Ember")->HitSoundEffects, std::vector<std::string>{"thud"});
    EXPECT_EQ(GetAssetKeysByLabels({"shots"}), std::vector<std::string>{"Ember"});
    const std::shared_ptr<Engine::Material> grid = GetAssetByAssetKey<Engine::Material>("Grid");
    EXPECT_EQ(grid->Blend, Engine::Blend::Light);
    EXPECT_EQ(grid->Values.Find(Engine::ShaderProperty("_Part"))->x, 1);
    EXPECT_EQ(GetAssetByAssetKey<Engine::Material>("Broken"), GetDefaultAssetHolder<Engine::Material>());
    Engine::AssetFiles::UseFolder("content");
}

TEST_F(Assets, ALoadAnswersInALaterFrame) {
    const Loading<Model> loading = LoadAssetByAssetKey<Model>("RoomBoiler1");
    EXPECT_FALSE(loading.IsComplete());
    World.Steps(2);
    EXPECT_TRUE(loading.IsComplete());
}

}  // namespace
}  // namespace Orvane2
