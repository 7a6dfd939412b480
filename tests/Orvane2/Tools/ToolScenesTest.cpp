/*
 * Opens the developers' scenes one after another and uses them through their buttons. The studio
 * is the largest part: it photographs the models of a chosen set-up, writes them as PNG files and
 * notes a checksum for each, all of which is read back from the disk here. The other scenes show
 * screens in windows of any size and measure templates. Captions and the world's log tell how far
 * a scene has come.
 */
#include <algorithm>
#include <filesystem>
#include <set>

#include "Core/Cipher.h"
#include "Core/Files.h"
#include "Engine/Render/Pictures.h"
#include "Orvane2/Tools/Studio.h"
#include "Orvane2/Tools/ToolTest.h"
#include "SharedModel/DesignManagers/AssetManager.h"
#include "SharedModel/Models/Designs/RoomDesign.h"

namespace Orvane2 {
namespace {

struct ToolScenesTest : ToolTest {
    // Searches by what a label says, for entries whose object names are not known to the test. It
    // throws where nothing fits, so the result is never null.
    const Engine::Object* LabelOf(std::string_view text) {
        for (const auto& label : canvas->GetAllInChildren<Engine::Label>())
            if (label->Text() == text) return &label->Object();
        throw std::runtime_error("Nothing says " + std::string(text));
    }
    std::string TextOf(std::string_view label) { return canvas->Find(label)->Get<Engine::Label>()->Text().Value(); }
};

TEST_F(ToolScenesTest, TheStudioTakesPicturesOfWhatASetupNames) {
    const std::filesystem::path folder = "build/studio/crafts";
    // Pictures of an earlier run would otherwise pass for new ones.
    std::filesystem::remove_all(folder);
    Open("StudioScene");
    for (int i = 0; i < 2; ++i) SavePicture("tool-studio", 1280, 720);  // a drawing tells its size once it is there
    EXPECT_EQ(FaultsOf(*canvas->Find("Screen")), "");

    Tap("SendRooms");
    world.Steps(3, 0.05);
    EXPECT_EQ(TextOf("Hint/Text"), "There is no place to send pictures to.");
    Tap("Setups");
    world.Steps(5, 0.05);
    // The entry was found by its words, so the tap goes to the middle of its place on the screen
    // and not to a name.
    Tap(ScreenBounds(*LabelOf("Crafts")).Center());
    world.Steps(5, 0.05);
    Tap("Capture");
    world.Steps(2, 0.05);
    EXPECT_EQ(TextOf("Progress"), "In progress: 5 remain");
    // The loop draws whole frames until the caption no longer begins with "In". The limit of 100
    // keeps a capture that hangs from holding up the run.
    for (int i = 0; i < 100 && TextOf("Progress").starts_with("In"); ++i) Draw(1280, 720);
    EXPECT_EQ(TextOf("Progress"), "5 pictures are in build/studio/crafts");

    // The member is copied out, as the parsed model itself is gone at the end of this statement.
    const auto versions =
        Core::FromJson<OVStudioFileModel>(Core::ReadFile("build/studio/StudioAssetVersion.txt"))->DicTemplateVersions;
    for (const char* const name :
         {"CraftLittleGull", "CraftNightTern", "CraftFireRobin", "CraftGreyHeron", "CraftStormPetrels"}) {
        const std::string file = Core::ReadFile(folder / (std::string(name) + ".png"));
        EXPECT_EQ(versions.At(name), Core::Md5Text(file));
        const auto picture = Engine::Pictures::DecodePixels(file);
        ASSERT_TRUE(picture);
        EXPECT_EQ(picture->Width, 800);
        // The model fills the picture, with some air around it.
        std::set<int> columns, rows;
        // Notes each column and row with a pixel that is not fully transparent. A pixel takes four
        // bytes, of which the fourth, at + 3, is its opacity.
        for (int y = 0; y < 800; ++y)
            for (int x = 0; x < 800; ++x)
                if (picture->Rgba[static_cast<size_t>(y * 800 + x) * 4 + 3] > 0) columns.insert(x), rows.insert(y);
        // The longer side has to cover more than 600 of the 800 pixels, while the outermost
        // columns and rows stay empty.
        EXPECT_GT(std::max(columns.size(), rows.size()), 600u) << name;
        EXPECT_FALSE(columns.contains(0) || columns.contains(799) || rows.contains(0) || rows.contains(799)) << name;
    }
}

// The game finds it by the name of the room's model and the suffix of the set-up.
TEST_F(ToolScenesTest, EveryRoomHasAPicture) {
    Open("StudioScene");
    for (const StudioModel& model : ListStudioModels(*DataController::StudioConfig().roomCaptureConfig))
        EXPECT_TRUE(SharedModel::AssetManager::GetAssetByAssetDesignName(
            model.AssetName.Value() + SharedModel::Services().Assets->CaptureSuffix("Room")))
            << model.ToString();
}

TEST_F(ToolScenesTest, TheStudioOpensAtOnceWhereTheConfigurationIsKnown) {
    // Another scene goes first, so that the configuration is already fetched when the studio is
    // timed.
    Open("UITestScene");
    ASSERT_TRUE(FeatureManager::IsFetched);
    const double start = world.RealTime();
    LoadGameScene(ToolScenePath("StudioScene"));
    ASSERT_TRUE(Becomes([this] {
        // Null until the new scene is there. The studio counts as open once a set-up is selected.
        const auto* const studio = world.FindFirst<OVStudioController>();
        return studio && studio->setups->SelectedItem();
    }));
    EXPECT_LT(world.RealTime() - start, 4);
}

TEST_F(ToolScenesTest, ScreensAreTriedOutInWindowsOfAnySize) {
    Open("UITestScene");
    EXPECT_EQ(FaultsOf(*canvas->Find("Screen")), "");
    SavePicture("tool-ui", 1280, 720);
    const auto told = [&] { return std::ranges::count(world.Log(), "OnRectTransformDimensionsChange"); };
    // Counted after the picture above, which may itself change the size. Steps alone must not add
    // a line, but a window of 600 by 600 must.
    const auto before = told();
    world.Steps(5);
    EXPECT_EQ(told(), before);
    SavePicture("tool-ui-narrow", 600, 600);
    EXPECT_GT(told(), before);
}

TEST_F(ToolScenesTest, TheLoadTestTellsHowFastEachTemplateWas) {
    Open("LoadTestScene");
    world.Steps(60, 0.1);
    SavePicture("tool-load", 1280, 720);
    EXPECT_TRUE(TextOf("Result").starts_with("Fire: ")) << TextOf("Result");
    Engine::Object& eye = GameScene::Current()->mainCamera->Object();
    // Put close by, so that only the adjustment can explain a distance of more than 400
    // afterwards.
    eye.SetPosition({0, 0, -9});
    Tap("Adjust");
    world.Steps(10, 0.1);
    EXPECT_LT(eye.WorldPosition().z, -400);
}

}  // namespace
}  // namespace Orvane2
