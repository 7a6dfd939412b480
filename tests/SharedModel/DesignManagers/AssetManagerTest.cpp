/*
 * Covers three helpers around art: finding an asset by its name, comparing a design's assets with
 * a preload list, and colouring planets from a seed. The asset tests install small tables, and
 * each installation replaces the one before. The validation test also swaps the log sink, which
 * all code shares, and reads the collected messages at the end.
 */
#include "SharedModel/DesignManagers/AssetManager.h"

#include <gtest/gtest.h>

#include "Core/Log.h"
#include "SharedModel/DesignManagers/PlanetManager.h"
#include "SharedModel/Models/Designs/Asset.h"
#include "SharedModel/Models/Designs/ShipSkinDesign.h"
#include "SharedModel/TestDesigns.h"
#include "SharedModel/TestPlayer.h"

namespace SharedModel {

TEST(AssetManager, FindsArtByName) {
    InstallDesigns<Asset>(R"({"1":{"Id":1,"AssetDesignName":"door"},"2":{"Id":2,"AssetDesignName":"lamp"}})");
    EXPECT_EQ(AssetManager::GetAssetByAssetDesignName("lamp")->Id, 2);
    EXPECT_EQ(AssetManager::GetAssetByAssetDesignName("Lamp"), nullptr);
    // The lookup has to follow the new table. An index kept from the first one would still find
    // the door and the old lamp.
    InstallDesigns<Asset>(R"({"3":{"Id":3,"AssetDesignName":"lamp"}})");
    EXPECT_EQ(AssetManager::GetAssetByAssetDesignName("lamp")->Id, 3);
    EXPECT_EQ(AssetManager::GetAssetByAssetDesignName("door"), nullptr);
}

TEST(AssetManager, TellsDevelopersOfForgottenArt) {
    // The validation is not handed a player, so whether it reports anything is steered through
    // this override.
    struct Developer : TestPlayer {
        bool EnableShowDebugInfo() override { return IsDeveloper; }
        bool IsDeveloper = false;
    } developer;
    std::string log;
    // The sink writes into a local string, so the previous one must be put back before the test
    // ends.
    const Core::LogSink before =
        Core::SetLogSink([&](Core::LogLevel, std::string_view line) { log += std::string(line) + "\n"; });

    InstallDesigns<Asset>(R"({"4":{"Id":4},"5":{"Id":5}})");
    ShipSkinDesign skin;
    skin.ExteriorBaseTextureAssetId = 4, skin.IconAssetId = 5;
    AssetIdSet preloaded;
    preloaded.Add(4), preloaded.Add(9);
    // The lists do not match, but for an ordinary player this passes and logs nothing.
    EXPECT_TRUE(AssetManager::ValidatePreloadAssetsForDesign(skin, preloaded));
    developer.IsDeveloper = true;
    // The skin uses 4 and 5 while 4 and 9 are preloaded, so 5 is reported as missing and 9 as
    // extra.
    EXPECT_FALSE(AssetManager::ValidatePreloadAssetsForDesign(skin, preloaded));
    skin.IconAssetId = 9;
    // Now the lists agree, but the table holds no asset 9, which is a failure of its own.
    EXPECT_FALSE(AssetManager::ValidatePreloadAssetsForDesign(skin, preloaded));
    skin.IconAssetId.reset();
    EXPECT_TRUE(AssetManager::ValidatePreloadAssetsForDesign(skin, skin.GetPreloadAssetIdSet()));
    Core::SetLogSink(before);
    EXPECT_EQ(log,
              "ShipSkinDesign design failed preload assets validation, Please add these asset to preload list: \n"
              "The following elements are missing:\nIconAssetId: 5\nThe following elements are extra: 9\n\n"
              "ShipSkinDesign design failed preload assets validation: IconAssetId (9 not found in "
              "Asset.AllDesigns)\n");
}

TEST(PlanetManager, PaintsTheSamePlanetAlike) {
    const auto paint = [](int seed) { return PlanetManager::GetRandomColorFromSeed(seed, {0.2f, 0.8f, 0.4f}); };
    const auto first = paint(12), again = paint(12), other = paint(13);
    // The comparison is exact: one seed must give the very same colour each time.
    EXPECT_EQ(std::tie(first.Red, first.Green, first.Blue), std::tie(again.Red, again.Green, again.Blue));
    EXPECT_NE(std::tie(first.Red, first.Green, first.Blue), std::tie(other.Red, other.Green, other.Blue));
    // Only the hue changes.
    EXPECT_FLOAT_EQ(std::max({first.Red, first.Green, first.Blue}), 0.8f);
    // The largest and smallest parts of the given colour stay 0.8 and 0.2, whichever channel they
    // end up in.
    EXPECT_FLOAT_EQ(std::min({first.Red, first.Green, first.Blue}), 0.2f);
}

}  // namespace SharedModel
