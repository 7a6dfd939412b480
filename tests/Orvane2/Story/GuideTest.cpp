#include <chrono>

#include "Core/Clock.h"
#include "Orvane2/Battle/BattleSceneController.h"
#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Story/GuidePanelController.h"
#include "SharedModel/Models/Designs/MissionDesign.h"

namespace Orvane2 {
namespace {

using Engine::Vector2;

// Somebody who knows nothing of the game but the light: they touch what is lit, and read where nothing is.
struct GuideTest : MenuTest {
    GuideTest() {
        meetsTheGuide = true;
        Core::Clock::Set(
            [](void* later) {
                const auto now = std::chrono::system_clock::now().time_since_epoch();
                return Core::DateTime::FromUnixMilliseconds(
                           std::chrono::duration_cast<std::chrono::milliseconds>(now).count())
                    .AddSeconds(*static_cast<double*>(later));
            },
            &_later);
    }
    ~GuideTest() override { Core::Clock::Set(nullptr); }

    void PassTime(double seconds) {
        _later += seconds;
        server.PassTime(seconds);
    }

    GuidePanelController* Panel() { return world.FindFirst<GuidePanelController>(); }
    std::vector<Vector2> Lit() {
        std::vector<Vector2> places;
        for (const auto& frame : Panel()->frames)
            if (frame->IsActive()) places.push_back(Engine::ScreenBounds(*frame).Center());
        return places;
    }
    // Also stories, and the end of a battle, go on with taps.
    void Read() { Tap(Vector2(960, 700)); }

    // Whoever is asked wants what they have begun.
    bool Agree() {
        if (!TenvoEngine::AlertController::IsAlertShown()) return false;
        Engine::Object& alerts = world.FindFirst<TenvoEngine::AlertCanvas>()->Object();
        Engine::Object* const yes = alerts.Find("Option") ? alerts.Find("Option") : alerts.Find("CostReward");
        if (yes) Tap(Engine::ScreenBounds(*yes).Center());
        else TenvoEngine::AlertController::HideAllAlerts();
        return true;
    }

    void TakeAStep() {
        world.Steps(30, 1.0 / 30);
        if (Agree()) return;
        if (!Panel()) {
            if (getenv("TELL") && ++_idle % 10 == 0) {
                const auto* const step = Others().Guide->CurrentTaskGuideBlock();
                std::cout << "  waits: " << (Others().Guide->CurrentGuide() ? Others().Guide->CurrentGuide()->Id : 0) << " "
                          << (step ? static_cast<int>(step->GuideActionType) : -1) << " panel "
                          << TenvoEngine::HierarchyController::GetTopHierarchyName().Value() << "\n";
                SavePicture("guide-idle-" + std::to_string(_idle), 1280, 720);
                Engine::Canvas::SetScreen({1920, 1080});
            }
            return PassTime(5), world.Steps(10, 1.0 / 30), Read();
        }
        const std::vector<Vector2> lit = Lit();
        const std::string words(Panel()->DialogueController->contentText->Object().Get<Engine::Label>()->Text());
        if (words != _heard) {
            std::cout << words << " [" << lit.size() << "]\n";
            _heard = words;
            SavePicture("guide-" + std::to_string(++_pictures), 1280, 720);
            Engine::Canvas::SetScreen({1920, 1080});
            world.Steps(2, 1.0 / 30);
        }
        if (lit.empty()) Tap(Vector2(960, 1000));
        else if (lit.size() == 1) Tap(lit[0]);
        else Drag(lit[0], lit[1] - lit[0], 20);
    }

    std::string _heard;
    int _pictures = 0, _idle = 0;

private:
    double _later = 0;
};

TEST_F(GuideTest, TheLightLeadsFromANewCaptainToTheSecondHull) {
    ComeHome("newcomer");
    const auto hasSecondHull = [] {
        const auto& ship = DataController::Instance()->Ship();
        return ship && (ship->UpgradeShipDesignId || ship->ShipLevel() > 1);
    };
    for (int i = 0; i < 600 && !hasSecondHull(); ++i) TakeAStep();
    EXPECT_TRUE(hasSecondHull());
}

}  // namespace
}  // namespace Orvane2
