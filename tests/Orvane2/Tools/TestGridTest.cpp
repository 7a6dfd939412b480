/*
 * Works the grid tool as a person would: by tapping, typing in the search field and dragging. A
 * choice from one of the lists goes to the scene's controller, which draws a hull's cells, a
 * picture or a model. The tests then read the captions and the drawn objects. Hulls are compared
 * with their masks, in which every character but 0 is an open cell. Lists and drawings need time,
 * so the helpers step the world after each tap.
 */
#include "Orvane2/Tools/TestGrid/TestGridSceneUIController.h"

#include <gmock/gmock.h>

#include "Engine/Stage/Sprites.h"
#include "Orvane2/Tools/TestGrid/SelectionLists.h"
#include "Orvane2/Tools/ToolTest.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "TenvoEngine/Data/DataHandler.h"

namespace Orvane2 {
namespace {

struct TestGridTest : ToolTest {
    TestGridTest() { Open("TestGridScene"); }

    TestGridSceneUIController& Scene() { return dynamic_cast<TestGridSceneUIController&>(*GameScreen::Current()); }
    std::string TextOf(std::string_view label) { return canvas->Find(label)->Get<Engine::Label>()->Text().Value(); }
    // What the open list shows, from above.
    std::vector<std::string> Rows() {
        std::vector<std::string> rows;
        for (const auto& entry : canvas->GetInChildren<TSelectionController>()->CellDatas())
            rows.push_back(entry.Caption);
        return rows;
    }
    void Search(const std::string& text) {
        Tap("Search");
        Type(text);
        world.Steps(15, 0.05);
    }
    // Opens a list, narrows it and taps its first row. The name therefore has to be one whose
    // search puts the wanted entry first. A row's object bears the plain name, without the level
    // that its caption shows.
    void Choose(const std::string& list, const std::string& name) {
        Tap(list);
        world.Steps(15, 0.05);
        Search(name);
        Tap(name + "[dataIndex: 0]");
        world.Steps(15, 0.05);
    }
    // Each name is followed by a space, so "gasIcon " means exactly one drawing in both containers
    // together, and an empty text means none.
    std::string Shown() {
        std::string names;
        for (const auto& place : {Scene().shipBaseEntity, Scene().assetContainer})
            for (const auto& drawing : place->Children()) names += drawing->Name + " ";
        return names;
    }
};

TEST(ToolScene, AWrongNameTellsWhichThereAre) {
    EXPECT_THAT([] { ToolScenePath("MainScene"); },
                testing::ThrowsMessage<std::invalid_argument>(testing::HasSubstr("TestGridScene")));
}

TEST_F(TestGridTest, ShowsTheCellsOfAHull) {
    Tap("Build");  // of nothing yet
    Choose("Hulls", "Wick");
    EXPECT_EQ(TextOf("Hull"), "Wick Col: 14 Row: 6");
    const TGridCreation& grid = *Scene().tGridCreation;
    const Engine::Box picture = grid.paper->LocalBounds();
    // Each cell is 25 wide and high: 14 columns make 350 and 6 rows make 150.
    EXPECT_EQ(picture.Max - picture.Min, Engine::Vector3(350, 150, 0));
    const auto open = std::ranges::count_if(SharedModel::ShipDesign::FindById(1)->Mask.Value(),
                                            [](char cell) { return cell != '0'; });
    EXPECT_EQ(grid.frames->Cells().size(), open);
    Look("tool-grid");

    // Six sides with four corners each, as the sides share none.
    constexpr size_t CornersOfCube = 24;
    // Build goes back and forth, and its caption names the view that the next tap brings. The
    // third round leaves the cubes standing for the checks below.
    for (const bool hasCubes : {true, false, true}) {
        Tap("Build");
        EXPECT_EQ(TextOf("Build/Text"), hasCubes ? "2D Grid" : "3D Grid");
        EXPECT_EQ(grid.cubeContainer->Children().size(), hasCubes);
    }
    Engine::Object& field = *grid.cubeContainer->Children().front();
    // One child for each open cell and one more for the mesh that joins them.
    EXPECT_EQ(field.Children().size(), open + 1);
    EXPECT_EQ(field.Find("CombinedMesh")->Get<Engine::MeshRenderer>()->Mesh()->Corners.size(), open * CornersOfCube);
    Drag(Engine::Vector2(1280, 720) / 2.0f, {300, -250});  // around them
    world.Steps(60, 1.0 / 60);
    Look("tool-grid-cubes");

    // Another hull takes the cubes of the old one away and sets the button back.
    Choose("Hulls", "Day Tern");
    EXPECT_TRUE(grid.cubeContainer->Children().empty());
    EXPECT_EQ(TextOf("Build/Text"), "3D Grid");
}

TEST_F(TestGridTest, ExportsTheCubesOfAllHulls) {
    Tap("ExportAll");
    // The alert comes when the export is over, so the files are counted only after it.
    ASSERT_TRUE(Becomes([] { return TenvoEngine::AlertController::IsAlertShown(); }));
    const std::string folder = TenvoEngine::SaveManager::persistentDataPath() + "/GridModels";
    const auto files = TenvoEngine::DataHandler::GetFileInfoInDirectory(folder, "*.obj");
    EXPECT_EQ(files.size(), SharedModel::ShipDesign::AllDesignsList().size());
    const std::string wick = TenvoEngine::DataHandler::LoadText(folder + "/GridDesignId-1.obj").value_or("");
    const auto open = std::ranges::count_if(SharedModel::ShipDesign::FindById(1)->Mask.Value(),
                                            [](char cell) { return cell != '0'; });
    // In an OBJ file a line that begins with f is a face. Counting the letter works as long as no
    // other line contains it. A file that is not there is read as empty and gives 0.
    EXPECT_EQ(std::ranges::count(wick, 'f'), open * 12) << "two triangles for each side of a cube";
}

TEST_F(TestGridTest, TellsWhichMaskItCannotRead) {
    Choose("Hulls", "Wick");
    const auto shown = Scene().tGridCreation->frames->Cells();
    SharedModel::ShipDesign hull;
    // Two columns and one row need two characters, but the mask has one. The refusal has to come
    // before anything is drawn, so cells and caption stay those of Wick.
    hull.Columns = 2, hull.Rows = 1, hull.Mask = "1";
    EXPECT_THROW(Scene().UpdateGrid(hull), std::invalid_argument);
    EXPECT_EQ(Scene().tGridCreation->frames->Cells(), shown);
    EXPECT_EQ(TextOf("Hull"), "Wick Col: 14 Row: 6");
}

TEST_F(TestGridTest, ListsAreSearched) {
    Tap("Hulls");
    world.Steps(15, 0.05);
    EXPECT_EQ(Rows().front(), "Wick lv 1");
    // Upper and lower case do not matter, as "tern" finds "Tern".
    Search("tern");
    EXPECT_THAT(Rows(), testing::Each(testing::HasSubstr("Tern lv 2")));
    Look("tool-grid-search");
    Search("rn tern");
    EXPECT_THAT(Rows(), testing::IsEmpty());
}

TEST_F(TestGridTest, OnlyTheLastDrawingShows) {
    Choose("Assets", "gasIcon");
    // Pictures and models are loaded over several frames, so the new one is waited for. The
    // comparison also fails if the one before is still there.
    ASSERT_TRUE(Becomes([&] { return Shown() == "gasIcon "; }));
    Choose("Models", "ShipDayTern");
    ASSERT_TRUE(Becomes([&] { return Shown() == "ShipDayTern "; }));
    Choose("Hulls", "Day Tern");
    Look("tool-grid-model");
    // A scene cannot be drawn as a picture. The old drawing goes all the same, and an alert tells
    // of it.
    Choose("Assets", "LobbyScene");
    EXPECT_EQ(Shown(), "");
    ASSERT_TRUE(Becomes([&] { return TenvoEngine::AlertController::IsAlertShown(); }));
}

}  // namespace
}  // namespace Orvane2
