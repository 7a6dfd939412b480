#include "Orvane2/Home/MainScene.h"

#include "Orvane2/Api/MailOperations.h"
#include "Orvane2/Api/ShipOperations.h"
#include "Orvane2/Cameras/HomeCameras.h"
#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Opponents/LaunchWindow.h"
#include "Orvane2/Services/Analytics.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Services/Notices.h"
#include "Orvane2/Services/Story.h"
#include "Orvane2/Ships/NewHull.h"
#include "Orvane2/Social/MessageManager.h"
#include "SharedModel/Helpers/KeyOfPlayer.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Designs/TaskDesign.h"
#include "SharedModel/Models/User/ORVUser.h"

#include <gmock/gmock.h>

namespace Orvane2 {
namespace {

using testing::Contains, testing::Not;

struct MainSceneTest : MenuTest {
    struct Listener : Analytics, Guide {
        void LogEvent(std::string_view event, const std::vector<EventParameter>&) override {
            Heard.emplace_back(event);
        }
        void SetGuideCondition(std::string_view name, bool isMet, bool) override {
            Heard.push_back(std::string(name) + (isMet ? "+" : "-"));
        }
        bool GuideShowing() const override { return Shows; }
        std::vector<std::string> Heard;
        bool Shows = false;
    };
    ~MainSceneTest() override { Others() = before; }
    // As from a battle; the paper of the day is there at once, or not at all.
    bool FindsNewspaper() {
        const Engine::Handle<MainSceneController> home = MainSceneController::Instance();
        LoadGameScene("MainScene");
        EXPECT_TRUE(Becomes([&] { return !home && MainSceneController::Instance(); }));
        canvas = &MainSceneUIController::Instance()->Object();
        world.Steps(5, 0.1);
        return Panels().Find("LaunchWelcomeMenuPanel");
    }
    Outside before = Others();
};

TEST_F(MainSceneTest, WhoeverGoesHomeWhileTheGameBeginsAnewWaitsForIt) {
    ComeHome("newcomer");
    ConnectionController::Instance()->Restart();
    LoadGameScene("MainScene");  // a tap in the same frame
    ASSERT_TRUE(Becomes([] { return !MainSceneController::Instance(); }));
    WaitForHome();
}

TEST_F(MainSceneTest, TheTalkIsOpenForAWhile) {
    StartGame("captain");
    ASSERT_TRUE(Becomes([] { return MainSceneController::Instance() != nullptr; }));
    canvas = &MainSceneUIController::Instance()->Object();
    world.Steps(30, 0.1);
    const ChatDisplayToggle& talk = *canvas->GetInChildren<ChatDisplayToggle>(true);
    EXPECT_TRUE(talk.IsOpen());
    TenvoEngine::AlertController::HideAllAlerts();
    world.Steps(5, 0.1);
    SavePicture("home-talk", 1280, 720);
    Tap("ChatStrip/LastWords/House");
    EXPECT_EQ(Panels().Find("SocialMenuPanel"), nullptr) << "the first touch keeps it open";
    world.Steps(60, 0.1);
    EXPECT_TRUE(talk.IsOpen());
    TenvoEngine::AlertController::HideAllAlerts();
    canvas->Find("ChatStrip/Talk/Field/Field")->Get<Engine::TextField>()->Select();
    world.Steps(30, 0.1);
    EXPECT_FALSE(talk.IsOpen()) << "nothing was being written";
    world.Steps(10, 0.1);
    Tap("ChatStrip/LastWords/House");
    world.Steps(10, 0.1);
    ASSERT_TRUE(canvas->Find("ChatStrip/Talk")->IsActive());
    Engine::Canvas::SetDensity(160);
    world.Steps(1, 0.1);
    EXPECT_FALSE(canvas->Find("ChatStrip/Talk")->IsActive()) << "there is no room for it";
    Engine::Canvas::SetDensity(0);
}

TEST_F(MainSceneTest, TheTalkIsOpenForNewcomersUntilTheyAreLed) {
    StartGame("newcomer");
    ASSERT_TRUE(Becomes([] { return MainSceneController::Instance() != nullptr; }));
    canvas = &MainSceneUIController::Instance()->Object();
    const auto guide = std::make_shared<Listener>();
    Others().Guide = guide;
    world.Steps(3, 0.1);
    const ChatDisplayToggle& talk = *canvas->GetInChildren<ChatDisplayToggle>(true);
    EXPECT_TRUE(talk.IsOpen());
    guide->Shows = true;
    world.Steps(2, 0.1);
    EXPECT_FALSE(talk.IsOpen());
}

TEST_F(MainSceneTest, AHullThatWasFinishedMeanwhileIsReportedOnce) {
    ComeHome("newcomer");
    const auto listener = std::make_shared<Listener>();
    Others().Analytics = listener;
    Others().Guide = listener;
    LastShipUpgrade = 2;
    Restart();
    EXPECT_THAT(listener->Heard,
                testing::IsSupersetOf({"mainScene-", "ship_upgrade_complete", "scene_main", "mainScene+"}));
    listener->Heard.clear();
    Restart();
    EXPECT_THAT(listener->Heard, Contains("scene_main"));
    EXPECT_THAT(listener->Heard, Not(Contains("ship_upgrade_complete")));
}

TEST_F(MainSceneTest, NewcomersReadTheNewsAfterTheirFirstBattle) {
    ComeHome("newcomer");
    TenvoEngine::SaveManager::DeleteKey("NewsDay");
    EXPECT_FALSE(FindsNewspaper());
    Player().PVPAttackWins = 1;
    EXPECT_TRUE(FindsNewspaper());
}

TEST_F(MainSceneTest, AHullThatCameOverNightIsNamedInThePaperAndThenCelebrated) {
    ComeHome("captain");
    TenvoEngine::SaveManager::Saves().SetInt(SharedModel::KeyOfPlayer("HullSeen"), 1);
    TenvoEngine::SaveManager::DeleteKey("NewsDay");
    ASSERT_TRUE(FindsNewspaper());
    world.Steps(20, 0.1);
    Look("home-paper-new-ship");
    EXPECT_TRUE(Panels().Find("NewShip")->IsActive());
    EXPECT_EQ(TextOf("NewShip/Text"), "Your new ship is ready: " + Record().ShipDesign()->ShipDesignName.Value() + ".");
    const auto isCelebrated = [&] { return Ship().Object().Find("ShipUpgrade") != nullptr; };
    EXPECT_FALSE(isCelebrated());
    Tap("LaunchWelcomeMenuPanel/Header/Close");
    EXPECT_TRUE(Becomes(isCelebrated));
    world.Steps(20, 0.1);
    SavePicture("home-new-ship", 1280, 720);
    EXPECT_FALSE(GameScreen::Part<CameraControllerMain>()->PanMode()) << "seen from outside";
    EXPECT_FALSE(HasUnseenHull());
}

TEST_F(MainSceneTest, ANewSeasonIsTalkedOfOverTheNews) {
    ComeHome("captain");
    TenvoEngine::SaveManager::DeleteKey("NewsDay");
    SharedModel::LeagueManager::SetLastOrLatestUserSeasonId(0);
    ASSERT_TRUE(FindsNewspaper());
    EXPECT_FALSE(TenvoEngine::AlertController::IsAlertShown()) << "the camera is still on its way";
    EXPECT_TRUE(Becomes([] { return TenvoEngine::AlertController::IsAlertShown(); }));
    EXPECT_TRUE(canvas->Find("LaunchWelcomeMenuPanel"));
    EXPECT_NE(SharedModel::LeagueManager::LastOrLatestUserSeasonId(), 0);
}

TEST_F(MainSceneTest, EveryMorningTellsOfItsMailBesideTheNews) {
    struct Bell : Notices {
        void TellOfWaitingMails(int) override { HasRung = true; }
        bool HasRung = false;
    };
    constexpr double Day = 24 * 3600;
    ComeHome("captain");
    for (int morning = 0; morning < 2; ++morning) {
        PassTime(Day);  // long enough for somebody to attack
        ConnectionController::Instance()->Restart();
        ASSERT_TRUE(Becomes([] { return !MainSceneController::Instance(); }));
        ASSERT_TRUE(Becomes([] { return MainSceneController::Instance() != nullptr; }));
        canvas = &MainSceneUIController::Instance()->Object();
        const auto bell = std::make_shared<Bell>();
        Others().Notices = bell;
        EXPECT_TRUE(Becomes([&] { return bell->HasRung; }));
        EXPECT_TRUE(canvas->Find("LaunchWelcomeMenuPanel"));
        Wait(ClaimAllMail());
    }
}

TEST_F(MainSceneTest, AWeekOfMorningsTellsNothingTwice) {
    constexpr double Day = 24 * 3600;
    std::set<std::string> stories, lines;
    std::set<int> heard;
    ComeHome("captain");
    for (int morning = 0; morning < 7; ++morning) {
        PassTime(Day);
        Restart();
        ASSERT_TRUE(Becomes([&] { return Panels().Find("LaunchWelcomeMenuPanel") != nullptr; }));
        world.Steps(20, 0.05);
        for (const auto& story : Panels().GetAllInChildren<AlertScrollCell>())
            EXPECT_TRUE(stories.insert(story->alertContent->Text().Value()).second)
                << story->alertContent->Text().Value();
        if (morning == 0) Look("launch-window-news");
        const size_t before = heard.size();
        ASSERT_TRUE(Becomes([&] {  // the neighbours have talked a second after the server woke up
            Wait(MessageManager::Instance()->GetRecentPublicMessages());
            for (const ChatLine& line : MessageManager::Instance()->CurrentPublicChatMessageList())
                if (heard.insert(line->MessageId).second)
                    EXPECT_TRUE(lines.insert(line->ChatMessage.Value()).second) << line->ChatMessage.Value();
            return heard.size() >= before + 10;
        }));
    }
    EXPECT_EQ(stories.size(), 7u * 3);
}

TEST_F(MainSceneTest, TheStoryBeforeATaskIsToldOnce) {
    constexpr int Task = 7;
    ComeHome("newcomer");
    TenvoEngine::SaveManager::DeleteKey("DisplayedPreMission");
    const auto& tasks = SharedModel::TaskDesign::AllDesignsList();
    const auto guided = std::ranges::find_if(tasks, [](const auto* task) { return task->GuideMissionDesign(); });
    ASSERT_NE(guided, tasks.end());
    for (const bool isFirst : {true, false}) {
        Others().Story->QueryPreMission(Task, *(*guided)->GuideMissionDesign());
        world.Steps(20, 0.05);
        EXPECT_EQ(Others().Guide->RunningGuide(), isFirst);
        Others().Guide->EndGuide();
    }
}

}  // namespace
}  // namespace Orvane2
