#include "Orvane2/Home/QuickList.h"

#include "Orvane2/Deeds/RoomActions.h"
#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Ships/Selection.h"
#include "Orvane2/Widgets/AssetViews.h"
#include "SharedModel/Models/Designs/RoomDesign.h"

namespace Orvane2 {
namespace {

struct QuickListTest : MenuTest {
    std::vector<std::string> Rows() {
        std::vector<std::string> rows;
        for (const auto& cell : canvas->Find("Tasks")->GetAllInChildren<QuickListCell>())
            rows.push_back(cell->taskDescription->Text().Value());
        return rows;
    }
};

TEST_F(QuickListTest, ATapOnATaskLeadsToItAndOnAFinishedOneToItsReward) {
    constexpr int OreLamp = 6;
    ComeHome("newcomer");
    Look("home-tasks");
    const std::vector<std::string> first = Rows();
    ASSERT_EQ(first.size(), 2u);
    const auto rowsOn = [&](Engine::Vector2 screen, float density) {
        Engine::Canvas::SetDensity(density);
        Engine::Canvas::SetScreen(screen);
        world.Steps(3);
        return Rows().size();
    };
    EXPECT_EQ(rowsOn({390, 844}, 160), 2u);
    EXPECT_EQ(rowsOn({844, 390}, 160), 0u) << "the phone was turned";
    Selection::Pick(Ship().RoomEntities().front());
    Tap("Tasks/Fold");
    world.Steps(2);
    EXPECT_EQ(Rows().size(), 2u);
    EXPECT_FALSE(Selection::Picked()) << "below the rows";
    EXPECT_EQ(rowsOn({1920, 1080}, 0), 2u);
    Tap("Tasks/Fold");
    world.Steps(2);
    EXPECT_TRUE(Rows().empty());
    Look("home-tasks-phone", 844, 390);
    Tap("Tasks/Fold");
    world.Steps(2);
    const auto nods = [&] { return canvas->Find("Tasks/Rows/TaskRow")->Placement().Scale.x > 1.01f; };
    EXPECT_TRUE(Becomes(nods)) << "at an idle player";
    Tap("Tasks/Rows/TaskRow/Title");
    ASSERT_TRUE(Becomes([] { return Others().Guide->GuideShowing(); }));  // somebody tells how to do it
    Others().Guide->EndGuide();

    world.Steps(20, 0.05);
    Tap("Tasks/Fold");
    const TaskListEntry task = canvas->Find("Tasks")->GetInChildren<QuickListCell>(true)->Data();
    const SharedModel::RoomDesign& lamp = *SharedModel::RoomDesign::FindById(OreLamp);
    Deeds::BuyRoom(lamp, lamp.UpgradeCostParseObject());
    world.Steps(20, 0.02);
    Tap((PlaceOfCell(2, 4) + PlaceOfCell(3, 5)) / 2.0f);
    ASSERT_TRUE(Becomes([&] { return task->TaskCompletedEffectPlayed; })) << "heard also while they are folded";
    ASSERT_TRUE(Rows().empty());
    Tap("Tasks/Fold");
    world.Steps(2);
    ASSERT_TRUE(Becomes([&] { return Rows().front().find("0/1") == std::string::npos; }));
    Tap("Tasks/Rows/TaskRow/Title");
    EXPECT_TRUE(Becomes([&] { return Rows().front().find("0/1") != std::string::npos; }));
    EXPECT_NE(Rows().front(), first.front());
    world.Steps(6, 0.05);
    const auto isSky = [](const auto& root) { return root->Name == "Drops" && !root->Children().empty(); };
    EXPECT_TRUE(std::ranges::any_of(world.Roots(), isSky));
    SavePicture("home-reward-flies", 1280, 720);
}

TEST_F(QuickListTest, WhoeverFoldedItFindsItOpenAtHomeAlsoOnAPhoneThatIsTurnedUpright) {
    ComeHome("newcomer");
    Tap("Tasks/Fold");
    Engine::Canvas::SetDensity(160);
    Engine::Canvas::SetScreen({844, 390});
    Restart();
    EXPECT_TRUE(Rows().empty());
    Engine::Canvas::SetScreen({390, 844});
    world.Steps(3);
    EXPECT_EQ(Rows().size(), 2u);
    Engine::Canvas::SetDensity(0);
    Engine::Canvas::SetScreen({1920, 1080});
}

TEST_F(QuickListTest, ATapOnTheRewardTellsAllAboutTheTask) {
    ComeHome("newcomer");
    Tap("Tasks/Fold");
    Restart();  // whoever has folded it finds it open when they come home
    Tap("Tasks/Rows/TaskRow/Reward");
    world.Steps(20, 0.05);
    Look("home-task-details");
    Look("home-task-details-phone", 844, 390);
    Look("home-task-details-small-phone", 568, 320);
    EXPECT_EQ(TextOf("TaskDetailsPanel/Body/Head/Title"), "A Lamp and a Pick");
    EXPECT_EQ(TextOf("TaskDetailsPanel/Body/Head/Count"), "0/1");
    Tap("TaskDetailsPanel/Body/Foot/Do");
    EXPECT_TRUE(Becomes([] { return Others().Guide->GuideShowing(); }));
    EXPECT_FALSE(GameScreen::Current()->HasMenuPanelOpen());
}

TEST_F(QuickListTest, ADayEndsAlsoWhileItsTaskIsRead) {
    ComeHome("captain");
    const auto now = Core::Clock::UtcNow();
    PassTime((now.Date().AddDays(1) - now).TotalSeconds() - 40);
    Tap(ScreenBounds(*canvas->GetAllInChildren<QuickListCell>().back()->Object().Find("Reward")).Center());
    world.Steps(20, 0.05);
    const auto timeLeft = [&] { return Panels().GetInChildren<TimeStampView>()->timeText->Text().Value(); };
    EXPECT_TRUE(timeLeft().ends_with("s")) << timeLeft();
    PassTime(60);
    EXPECT_TRUE(Becomes([&] { return timeLeft() == "Ended"; })) << timeLeft();
}

}  // namespace
}  // namespace Orvane2
