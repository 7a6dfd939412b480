#include <gtest/gtest.h>

#include <cctype>
#include <filesystem>
#include <map>
#include <set>
#include <string>

#include "Core/Files.h"
#include "Core/Strings.h"
#include "Orvane2/Assets/SoundConfigs.h"
#include "Orvane2/Assets/ViewConfigs.h"
#include "SharedModel/Models/Designs/Asset.h"
#include "SharedModel/Models/Designs/CharacterTraitDesign.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/Designs/NewsDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/User/UserTypes.h"
#include "SharedModel/World.h"

// The pictures in content/art are those that the designs of the world name.
namespace SharedModel {
namespace {

namespace fs = std::filesystem;

// FleetFlag_3 is one of the sprites of FleetFlag.
std::string WithoutSprite(const std::string& name) { return name.substr(0, name.find('_')); }

struct Art : testing::Test {
    static void SetUpTestSuite() {
        LoadWorld(CONTENT_DIR "/designs");
        for (const Asset* asset : Asset::AllDesignsList()) Named[asset->AssetDesignName.Value()] = asset;
        for (const char* folder : {CONTENT_DIR "/figures", CONTENT_DIR "/art"})
            for (const fs::directory_entry& file : fs::directory_iterator(folder))
                if (file.path().extension() == ".svg" || file.path().extension() == ".png")
                    Drawn[file.path().stem()] = file.path();
    }

    static inline std::map<std::string, const Asset*> Named;
    static inline std::map<std::string, fs::path> Drawn;
};

TEST_F(Art, EveryPictureIsNamedByAnAssetOrAScene) {
    std::string scenes;
    for (const char* folder :
         {CONTENT_DIR "/scenes", CONTENT_DIR "/templates", CONTENT_DIR "/models", CONTENT_DIR "/figures"})
        for (const fs::directory_entry& file : fs::recursive_directory_iterator(folder))
            if (file.path().extension() == ".json") scenes += Core::ReadFile(file.path());
    for (const RoomDesign* room : RoomDesign::AllDesignsList())
        scenes += '"' + Orvane2::GetDefaultRoomPlaceHolderName(*room) + '"';
    for (const CharacterTraitDesign* trait : CharacterTraitDesign::AllDesignsList())
        scenes += '"' + trait->IconAssetPath.Value() + '"';
    for (int rank = 0; rank <= static_cast<int>(AllianceMembership::FleetAdmiral); ++rank)
        scenes += "\"Portrait" + std::string(Core::EnumName(static_cast<AllianceMembership>(rank))) + '"';
    for (const NewsDesign* news : NewsDesign::AllDesignsList()) scenes += '"' + news->Woodcut.Value() + '"';
    scenes += R"("MapWorld" "MapGate")";    // the planets round a star, which are painted by the hundred
    const std::string flag = "FleetFlag_";  // under each one stands a house
    for (const auto& [name, file] : Drawn)
        if (name.starts_with(flag)) scenes += "\"FleetHouse_" + name.substr(flag.size()) + '"';
    for (const auto& [name, file] : Drawn)
        EXPECT_TRUE(Named.contains(name) || Named.contains(WithoutSprite(name)) ||
                    Core::Contains(scenes, '"' + name + '"'))
            << file << " is used nowhere";
}

TEST_F(Art, EverySpriteAndTextureIsDrawn) {
    const std::string art = CONTENT_DIR "/art/";
    for (const auto& [name, asset] : Named)
        if (asset->AssetType == AssetType::Sprite || asset->AssetType == AssetType::Texture)
            EXPECT_TRUE(fs::exists(art + name + ".svg") || fs::exists(art + name + "_1.svg")) << name;
}

// The game draws these groups one by one, at their own depths.
TEST_F(Art, RoomsHaveTheirGroupsFromBackToFront) {
    for (const auto& [name, file] : Drawn) {
        if (!name.starts_with("Room") || !std::isdigit(name.back())) continue;  // RoomDrawings lie in a chest
        const std::string svg = Core::ReadFile(file);
        size_t place = 0;
        for (const char* group : {"back", "objects", "front", "ink", "warmth"}) {
            place = svg.find("<g id=\"" + std::string(group) + "\"", place);
            ASSERT_NE(place, std::string::npos) << file << " has no group " << group << " at its place";
        }
    }
}

TEST_F(Art, WhatPeopleWearIsInItsFileAndHasItsSlot) {
    const std::string figure = Core::ReadFile(CONTENT_DIR "/figures/Human.json");
    for (const CharacterTraitDesign* trait : CharacterTraitDesign::AllDesignsList())
        for (const SlotJson& slot : trait->Slots) {
            EXPECT_TRUE(Core::Contains(figure, '"' + slot.SlotName.Value() + "\": {")) << slot.SlotName.Value();
            const Asset* const asset = trait->AtlasAssetDesign();
            if (!asset) continue;
            const fs::path file = CONTENT_DIR "/figures/" + asset->AssetDesignName.Value() + ".svg";
            ASSERT_TRUE(fs::exists(file)) << file;
            EXPECT_TRUE(Core::Contains(Core::ReadFile(file), "id=\"" + slot.RiggedAssetPath.Value() + '"'))
                << file << " lacks " << slot.RiggedAssetPath.Value();
        }
}

TEST_F(Art, EveryShotIsHeard) {
    std::set<std::string> sounds;
    for (const fs::directory_entry& file : fs::recursive_directory_iterator(CONTENT_DIR "/sounds"))
        if (file.path().extension() == ".ogg") sounds.insert(file.path().stem());
    for (const MissileDesign* missile : MissileDesign::AllDesignsList()) {
        const Asset* const shot = Asset::FindById(missile->SoundAssetId.value_or(0));
        ASSERT_TRUE(shot) << missile->MissileDesignName.Value();
        const auto heard = Core::FromJson<Orvane2::MissileSoundManager>(
            Core::ReadFile(CONTENT_DIR "/sounds/shots/" + shot->AssetDesignName.Value() + ".json"));
        for (const auto& names : {heard->FireSoundEffects, heard->FireRepeatSoundEffects, heard->HitSoundEffects}) {
            EXPECT_FALSE(names.empty()) << shot->AssetDesignName.Value();
            for (const std::string& name : names) EXPECT_TRUE(sounds.contains(name)) << name;
        }
    }
}

TEST_F(Art, ContentStaysSmall) {
    uintmax_t bytes = 0;
    for (const fs::directory_entry& file : fs::recursive_directory_iterator(CONTENT_DIR))
        if (file.is_regular_file()) bytes += file.file_size();
    EXPECT_LT(bytes, 60u << 20);
}

}  // namespace
}  // namespace SharedModel
