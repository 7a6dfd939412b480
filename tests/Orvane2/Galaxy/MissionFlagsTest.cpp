#include "Orvane2/Galaxy/GmMissionFlags.h"

#include "Orvane2/Galaxy/GalaxyTest.h"
#include "Orvane2/Galaxy/GmTasks.h"
#include "Orvane2/Missions/MissionContentView.h"
#include "Orvane2/Ships/Selection.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/ORVTask.h"
#include "SharedModel/Models/UserMission.h"

namespace Orvane2 {
namespace {

using Engine::Vector2;

struct MissionFlagsTest : GalaxyTest {
    // The row of a mission in one of the lists.
    void TapRow(std::string_view list, std::string_view mission) {
        for (const auto& row : canvas->Find(list)->GetAllInChildren<GmTaskBasicCellView>())
            if (row->taskDesc->Text().Value() == mission) return Tap(ScreenBounds(row->Object()).Center()), Arrive();
        ADD_FAILURE() << "No row tells of " << mission;
    }
    void TapFlag(std::string_view mission) {
        for (const auto& flag : canvas->GetAllInChildren<GmMissionIndicatorUi>())
            if (flag->MissionDesign().MissionTitle.Value() == mission)
                return Tap(ScreenBounds(flag->Object()).Center()), Arrive();
        ADD_FAILURE() << "No flag tells of " << mission;
    }
    std::string OpenMission() {
        const GmMissionIndicatorUi* const flag = Map().gmUiController->missionCard->Flag();
        return flag ? flag->MissionDesign().MissionTitle.Value() : "";
    }
};

TEST_F(MissionFlagsTest, ListsLeadToAMissionAndItsFlagOpensIt) {
    ComeHome("admiral");
    See("flags-home");
    Map().GalaxyClicked();
    Arrive();
    See("flags-galaxy");
    See("flags-galaxy-phone", {844, 390});
    TapRow("OfGalaxy", "Harbour Watch");
    ASSERT_EQ(Map().curGmViewState, GalaxyViewState::StarSystem);
    EXPECT_EQ(Map().CurSelectedGmStarNode()->StarSystem().StarSystemTitle, "Long Pier");
    Engine::Object& camera = Map().gmCamera->Object();
    camera.SetWorldPosition(camera.WorldPosition() * Engine::Vector3(1, 0.8f, 1));
    const float height = camera.WorldPosition().y;
    TapRow("OfStar", "Harbour Watch");
    EXPECT_NEAR(camera.WorldPosition().y, height, 1) << "whoever looks from near, still does";
    EXPECT_EQ(OpenMission(), "");  // it was chosen only
    See("flags-system");
    TapRow("OfStar", "Harbour Watch");
    ASSERT_EQ(Map().curGmViewState, GalaxyViewState::Planet);
    EXPECT_EQ(OpenMission(), "Harbour Watch");
    See("flags-card");
    See("flags-card-phone", {844, 390});
    Tap("MissionDisplay/Card/Plate/Start");
    EXPECT_NE(Alert().find("Harbour House"), std::string::npos);  // one has to sail there first
    TenvoEngine::AlertController::HideAllAlerts();

    Tap(Vector2(960, 1000));
    EXPECT_EQ(OpenMission(), "");
    constexpr int SoupBowl = 12;
    LookAt(SoupBowl), TapFlag("The Borrowed Pot");
    EXPECT_EQ(OpenMission(), "The Borrowed Pot") << "the next planet has its flags, too";
    EXPECT_EQ(Map().CurSelectedGmPlanetNode()->Planet().Id, SoupBowl);
    Map().OnButtonShipClicked();
    Arrive();
    Map().WarpToCurrentUserStarSystemView();
    Arrive();
    for (const auto& row : canvas->Find("OfStar")->GetAllInChildren<GmTaskBasicCellView>())
        EXPECT_FALSE(row->IsSelected()) << "that was around another star";
    TapFlag("The Borrowed Pot");
    EXPECT_EQ(Map().curGmViewState, GalaxyViewState::Planet);
    EXPECT_EQ(OpenMission(), "The Borrowed Pot");
    Tap("MissionDisplay/Card/Plate/Start");
    EXPECT_TRUE(Becomes([&] { return Panels().Find("StoryPanel") != nullptr; }));
}

TEST_F(MissionFlagsTest, AtHomeTheCardLiesClearOfTheBarsAndStaysBehindWithItsView) {
    ComeHome("captain");
    {
        const PointerTaken byRoom;
        world.Steps(2), TapFlag("Something in the Flour");
        EXPECT_EQ(OpenMission(), "") << "there is a room in the hand";
    }
    world.Steps(2), TapFlag("Something in the Flour");
    EXPECT_EQ(OpenMission(), "Something in the Flour");
    See("flags-home-card");
    Tap("MissionDisplay/Card/Plate/Close");
    EXPECT_EQ(OpenMission(), "");
    TapFlag("Something in the Flour");
    Map().GalaxyClicked();
    Arrive();
    EXPECT_EQ(OpenMission(), "");

    Map().OnButtonShipClicked(), Arrive();
    TapFlag("Something in the Flour");
    const auto told = std::make_shared<SharedModel::UserMission>();
    told->MissionDesignId = 2, told->AttemptTimesToday = 1;
    Record().UserMissions.Set(1, told);
    EXPECT_TRUE(Becomes([&] { return OpenMission().empty(); })) << "It tells the attempts of before its story.";

    UseScreen({844, 390}), Arrive();
    TapFlag("Something in the Flour");
    EXPECT_EQ(OpenMission(), "Something in the Flour") << "It hangs behind the bars of a phone.";
    UseScreen({1920, 1080}), Arrive();
    Tap("LiveButton");
    EXPECT_TRUE(Becomes([&] { return OpenMission().empty(); })) << "A story could begin while a duel is looked for.";
}

TEST_F(MissionFlagsTest, BeforeTheFirstOreFlagsOpenOnTheMapAlone) {
    constexpr int FirstOre = 2724;
    ComeHome("captain");
    Record().UserTasks.EraseIf([](const auto& entry) { return entry.second->TaskDesignId == FirstOre; });
    Map().WarpToCurrentUserStarSystemView(), Arrive();
    TapFlag("Something in the Flour");
    EXPECT_EQ(OpenMission(), "Something in the Flour");
    Map().OnButtonShipClicked(), Arrive();
    TapFlag("Something in the Flour");
    EXPECT_EQ(OpenMission(), "");
    EXPECT_NE(Alert().find("First: First Ore"), std::string::npos);
}

TEST_F(MissionFlagsTest, LampsOfMissionsAreLitAnewAtMidnight) {
    constexpr double Day = 24 * 3600;
    ComeHome("captain");
    const auto told = std::make_shared<SharedModel::UserMission>();
    told->MissionDesignId = 2, told->AttemptTimesToday = 10, told->AcceptDate = Core::Clock::UtcNow();
    told->IsFinished = true;
    Record().UserMissions.Set(1, told);
    Tap("MissionsButton");
    Arrive();
    Tap("Here/Content/Card/Title");
    Arrive();
    const auto lit = [&] {
        int count = 0;
        for (const auto& lamps : canvas->Find("Panels")->GetAllInChildren<GmMissionPhaseUi>())
            for (const auto& lamp : lamps->Object().GetAllInChildren<TenvoEngine::MultiUIStateControllerEx>())
                count += lamp->CurrentStateIndex();
        return count;
    };
    const int before = lit();
    PassTime(Day);
    EXPECT_TRUE(Becomes([&] { return lit() > before; }));

    // What can be done three times a day comes back.
    const auto isListed = [&] {
        const auto& titles = canvas->Find("Panels")->GetAllInChildren<Engine::Label>();
        return std::ranges::count(titles, "Harbour Watch", [](const auto& title) { return title->Text().Value(); }) > 0;
    };
    EXPECT_TRUE(isListed());
    const auto watch = std::make_shared<SharedModel::UserMission>(*told);
    watch->MissionDesignId = 3, watch->AttemptTimesToday = 3, watch->AcceptDate = Core::Clock::UtcNow();
    Record().UserMissions.Set(2, watch);
    EXPECT_TRUE(Becomes([&] { return !isListed(); }));
    PassTime(Day);
    EXPECT_TRUE(Becomes(isListed));
}

TEST_F(MissionFlagsTest, ADailyMissionHasItsFlagAgainAtMidnight) {
    constexpr int HarbourWatch = 3, HarbourHouse = 21;
    ComeHome("captain");
    const auto told = std::make_shared<SharedModel::UserMission>();
    told->MissionDesignId = HarbourWatch, told->AttemptTimesToday = 3, told->AcceptDate = Core::Clock::UtcNow();
    Record().UserMissions.Set(1, told);
    LookAt(HarbourHouse);
    const auto hasFlag = [&] {
        return std::ranges::any_of(canvas->GetAllInChildren<GmMissionIndicatorUi>(),
                                   [](const auto& flag) { return flag->MissionDesign().Id == HarbourWatch; });
    };
    EXPECT_FALSE(hasFlag());
    TapFlag("Two Ends of a Pier");
    PassTime(24 * 3600);
    EXPECT_TRUE(Becomes(hasFlag));
    EXPECT_EQ(OpenMission(), "Two Ends of a Pier") << "whoever reads meanwhile, goes on";
}

TEST_F(MissionFlagsTest, ADroneThatDigsKeepsItsMissionClosed) {
    constexpr int SoupBowl = 12;
    ComeHome("admiral");
    const auto open = [&] {
        LookAt(SoupBowl), TapFlag("Dig Here");
        const bool isOpen = canvas->Find("MissionDisplay/Card/Plate/Start")->Get<Engine::Button>()->IsInteractable();
        Map().WarpFromPlanetToStarSystemView(), Arrive();
        return isOpen;
    };
    EXPECT_TRUE(open());
    const auto task = std::make_shared<SharedModel::ORVTask>();
    task->Argument = SoupBowl;
    Record().UserTasks.Set(1, task);
    EXPECT_FALSE(open());
}

TEST_F(MissionFlagsTest, SignsAtTheEdgeLeadToFlagsOutside) {
    ComeHome("admiral");
    LookAt(11), Map().WarpFromPlanetToStarSystemView(), Arrive();
    Engine::Object& camera = Map().gmCamera->Object();
    camera.SetWorldPosition(camera.WorldPosition() + Engine::Vector3(400, 0, 0));
    world.Steps(20, 0.05);
    SavePicture("flags-outside", 1280, 720);
    Engine::Canvas::SetScreen({1920, 1080}), world.Steps(2);
    const auto signs = [&] {
        auto all = canvas->GetAllInChildren<GmOffScreenIndicatorController>();
        std::erase_if(all, [](const auto& sign) { return !sign->canvasGroup->BlocksTouches; });
        return all;
    };
    const auto outside = signs();
    ASSERT_FALSE(outside.empty());
    for (const auto& sign : outside) EXPECT_LT(ScreenBounds(sign->Object()).Center().x, 960) << "on the wrong side";
    Tap(ScreenBounds(outside.back()->Object()).Center());
    world.Steps(20, 0.05);
    EXPECT_LT(signs().size(), outside.size());
}

TEST(GmOffScreenIndicatorController, StandsOnTheSideWhereItsFlagIs) {
    const SplineConfig config;
    const std::tuple<Vector2, float> cases[] = {
        {{0, 0.5f}, 0.125f}, {{0.5f, 1}, 0.375f}, {{1, 0.5f}, 0.625f}, {{0.5f, 0}, 0.875f}};
    for (const auto& [point, part] : cases)
        EXPECT_FLOAT_EQ(GmOffScreenIndicatorController::GetPercentageAlongSpline(point, config), part);
}

}  // namespace
}  // namespace Orvane2
