#include <algorithm>
#include <filesystem>

#include "Core/Files.h"
#include "Engine/Render/Pictures.h"
#include "Orvane2/Tools/Studio.h"
#include "Orvane2/Tools/ToolTest.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "TenvoEngine/LookFaults.h"

namespace Orvane2 {
namespace {

struct ToolScenesTest : ToolTest {
    std::string TextOf(std::string_view label) { return canvas->Find(label)->Get<Engine::Label>()->Text().Value(); }
};

TEST_F(ToolScenesTest, TheStudioTakesPicturesOfWhatASetupNames) {
    const std::filesystem::path folder = "build/studio/crafts";
    std::filesystem::remove_all("build/studio");
    Open("StudioScene");
    SavePicture("tool-studio", 1280, 720);
    EXPECT_EQ(TenvoEngine::FaultsOf(*canvas->Find("Screen")), "");

    Tap("SendRooms");
    world.Steps(3, 0.05);
    EXPECT_EQ(TextOf("Hint/Text"), "There is no place to send pictures to.");
    Tap("Setups");
    world.Steps(5, 0.05);
    Tap("Crafts");
    world.Steps(5, 0.05);
    Tap("Capture");
    EXPECT_EQ(TextOf("Progress"), "In progress: 5 remain");
    for (int i = 0; i < 100 && TextOf("Progress").starts_with("In"); ++i) SavePicture("tool-studio-at-work", 1280, 720);
    EXPECT_EQ(TextOf("Progress"), "5 pictures are in build/studio/crafts");

    const auto versions =
        Core::FromJson<OVStudioFileModel>(Core::ReadFile("build/studio/StudioAssetVersion.txt"))->DicTemplateVersions;
    EXPECT_EQ(versions.size(), 5u);
    for (const auto& [name, version] : versions) {
        const auto picture = Engine::Pictures::DecodePixels(Core::ReadFile(folder / (name + ".png")));
        ASSERT_TRUE(picture);
        EXPECT_EQ(picture->Width, 800);
        // Something is there, and air around it.
        const auto alphaAt = [&](int x, int y) { return picture->Rgba[static_cast<size_t>(y * 800 + x) * 4 + 3]; };
        int seen = 0;
        for (int x = 0; x < 800; ++x) seen += alphaAt(x, 400) > 0;
        EXPECT_GT(seen, 400) << name;
        for (int i = 0; i < 800; ++i)
            ASSERT_EQ(alphaAt(i, 0) + alphaAt(i, 799) + alphaAt(0, i) + alphaAt(799, i), 0) << name;
    }
}

}  // namespace
}  // namespace Orvane2
