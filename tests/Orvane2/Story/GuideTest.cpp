#include <map>

#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Story/GuidePanelController.h"
#include "SharedModel/Apis/ShipMessages.h"
#include "SharedModel/Constant.h"
#include "SharedModel/Models/Story/TaskGuideBlock.h"

namespace Orvane2 {
namespace {

using Engine::Vector2;
using Kind = Engine::InputEvent::Kind;
using Step = SharedModel::TutorialGuideActionType;

// Somebody who knows nothing of the game but the light: they touch what is lit, and read where nothing is.
struct GuideTest : MenuTest {
    GuideTest() { meetsTheGuide = true; }
    ~GuideTest() override { Engine::Canvas::SetDensity(0); }

    void HoldAPhone() {
        using TenvoEngine::InputModeController;
        InputModeController::SetInputMode(InputModeController::TouchInputMode);
        _isPhone = true;
        UseScreen();
    }

    GuidePanelController* Panel() {
        return Others().Guide->GuideShowing() ? world.FindFirst<GuidePanelController>() : nullptr;
    }
    // Where the paper hand taps, or from where to where it draws.
    std::vector<Vector2> Lit() {
        std::vector<Vector2> places;
        for (const auto& frame : Panel()->frames)
            if (frame->IsActive()) places.push_back(Engine::ScreenBounds(*frame).Center());
        if (places.size() == 1) places = {Vector2(Panel()->inputGuideController->ring->Object().WorldPosition())};
        return places;
    }

    void Touch(Kind what, Vector2 place) {
        Engine::InputEvent event;
        event.What = what, event.Place = place;
        event.Pointer = _isPhone ? 1 : 0;
        Engine::Input::Feed(event);
        world.Steps(1, 1.0 / 60);
    }
    void Draw(Vector2 from, Vector2 to) {
        constexpr int Frames = 20;
        Touch(Kind::PointerDown, from);
        for (int i = 1; i <= Frames && from != to; ++i)
            Touch(Kind::PointerMove, glm::mix(from, to, static_cast<float>(i) / Frames));
        Touch(Kind::PointerUp, to);
    }
    void TapAt(Vector2 part) { Draw(Engine::Canvas::Screen() * part, Engine::Canvas::Screen() * part); }

    // Whoever is asked wants what they have begun.
    bool Agree() {
        if (!TenvoEngine::AlertController::IsAlertShown()) return false;
        Engine::Object& alerts = world.FindFirst<TenvoEngine::AlertCanvas>()->Object();
        Engine::Object* const yes = alerts.Find("Option") ? alerts.Find("Option") : alerts.Find("CostReward");
        if (yes) Draw(Engine::ScreenBounds(*yes).Center(), Engine::ScreenBounds(*yes).Center());
        else TenvoEngine::AlertController::HideAllAlerts();
        return true;
    }

    void TakeAStep() {
        constexpr Vector2 Somewhere(0.5f, 0.35f), Free(0.5f, 0.02f);
        // The game's time runs ahead of the server's work: whoever asks it something waits until all else is done.
        LocalServer::Wire(server.Port()).Http("GET", "/");
        world.Steps(30, 1.0 / 30);
        if (Agree()) return;
        if (!Panel()) {  // stories, and the end of a battle, go on with taps
            PassTime(5);
            return TapAt(Somewhere);
        }
        Remember();
        if (!Panel()) return;
        const std::vector<Vector2> lit = Lit();
        if (lit.empty()) TapAt(Free);
        else Draw(lit.front(), lit.back());
    }

    bool FollowTheLight(bool (*isThere)()) {
        for (int i = 0; i < 300 && !isThere(); ++i) TakeAStep();
        return isThere();
    }

    // What a player sees of each kind of step.
    void Remember() {
        static const std::map<Step, std::string> pictures = {{Step::None, "words"},
                                                             {Step::ClickSubSystem, "button"},
                                                             {Step::SelectMiningLaser, "menu"},
                                                             {Step::PlacePurchasedRoom, "drag"},
                                                             {Step::CollectMiningLaserMineral, "room"},
                                                             {Step::HighlightCharacter, "person"},
                                                             {Step::ChooseTargetForMiningLaser, "battle"}};
        const auto* const block = Others().Guide->CurrentTaskGuideBlock();
        const auto picture = pictures.find(block ? block->GuideActionType : Step::None);
        if (picture == pictures.end() || !_remembered.insert(picture->second).second) return;
        const Vector2 screen = _isPhone ? Vector2(844, 390) : Vector2(1280, 720);
        for (int i = 0; i < 2; ++i) {  // a new window has its own density
            SavePicture("guide-" + picture->second + (_isPhone ? "-phone" : ""), static_cast<int>(screen.x),
                        static_cast<int>(screen.y));
            UseScreen();
            world.Steps(5, 1.0 / 30);
        }
    }

private:
    void UseScreen() {
        Engine::Canvas::SetDensity(_isPhone ? 160 : 0);
        Engine::Canvas::SetScreen(_isPhone ? Vector2(844, 390) : Vector2(1920, 1080));
    }
    bool _isPhone = false;
    std::set<std::string> _remembered;
};

static bool HasSecondHull() {
    const auto& ship = DataController::Instance()->Ship();
    return ship && (ship->UpgradeShipDesignId || ship->ShipLevel() > 1);
}

struct EachPeoplesGuide : GuideTest, testing::WithParamInterface<int> {};

TEST_P(EachPeoplesGuide, TheLightLeadsAFingerFromANewCaptainToTheSecondHull) {
    PlayAs("ashore");
    TenvoEngine::SaveManager::Open(testing::TempDir());
    SharedModel::ChooseShipRequest choose;
    choose.ShipDesignId = GetParam();
    choose.GenderType = SharedModel::GenderType::Male;
    ASSERT_TRUE(LocalServer::TestPlayer(server, GetDeviceKey()).Ask(choose).IsSuccess());
    ComeHome("ashore");
    HoldAPhone();
    EXPECT_TRUE(FollowTheLight(HasSecondHull));
}

INSTANTIATE_TEST_SUITE_P(All, EachPeoplesGuide, testing::Values(5, 6, 7, 8));

TEST_F(GuideTest, WhoClosesTheGameMeetsHimAgain) {
    ComeHome("newcomer");
    TakeAStep(), TakeAStep();
    Restart();
    EXPECT_TRUE(Others().Guide->RunningGuide());
}

TEST_F(GuideTest, WhoLeavesHimFindsHimBesideTheirTask) {
    constexpr int FirstShots = SharedModel::Constant::TUTORIAL_FINISH_BATTLE_TRAINING_TASKDESIGNID;
    ComeHome("newcomer");
    ASSERT_TRUE(Others().Guide->GuideShowing());
    TakeAStep(), TakeAStep();
    Escape();
    EXPECT_FALSE(Others().Guide->RunningGuide());
    Restart();
    EXPECT_FALSE(Others().Guide->RunningGuide());
    HomeTest::Tap("Tasks/Rows/TaskRow/Title");
    EXPECT_TRUE(FollowTheLight([] { return DataController::Instance()->HasTaskCompleted(FirstShots); }));
}

}  // namespace
}  // namespace Orvane2
