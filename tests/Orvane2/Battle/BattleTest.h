#pragma once
#include "Orvane2/Api/BattleOperations.h"
#include "Orvane2/Battle/BattleSceneUIController.h"
#include "Orvane2/Home/HomeTest.h"
#include "SharedModel/DesignManagers/BattleManager.h"
#include "SharedModel/Models/Battle.h"

namespace Orvane2 {

// A player in a battle against a stored ship, with the real server.
class BattleTest : public HomeTest {
protected:
    using Mode = SharedModel::BattleSceneMode;
    void GoToBattle(const std::string& account, Mode mode = Mode::BattlePvP) {
        ComeHome(account);
        WaitForLatecomers();
        FindBattle(mode);
    }
    // From home.
    void FindBattle(Mode mode = Mode::BattlePvP) {
        const auto found = Wait(MatchMaking({}));
        ASSERT_TRUE(found.IsSuccess);
        const auto accepted = Wait(AcceptBattle(found.Response->Battle->Id));
        ASSERT_TRUE(accepted.IsSuccess);
        DataController::Instance()->OfflineMatchMakingResponse = accepted.Response;
        SharedModel::BattleManager::CurrentBattleSceneMode = mode;
        SharedModel::BattleManager::IsOnlinePVP = false;
        EnterBattle();
        Fight(2);  // until the first frame has run
    }
    // The one that was prepared.
    void EnterBattle() {
        LoadGameScene("BattleScene");
        ASSERT_TRUE(Becomes([] { return BattleSceneController::Instance() != nullptr; }));
        canvas = &BattleSceneUIController::Instance()->Object();
    }
    BattleSceneController& Scene() { return *BattleSceneController::Instance(); }
    // Time flies, also for the server: it has answered what came before when it answers this.
    void Fight(double seconds) {
        for (; seconds > 0; --seconds) {
            server.PassTime(std::min(seconds, 1.0));
            Wait(ListActiveLeagueSeasons());
            world.Steps(static_cast<int>(std::min(seconds, 1.0) * 40), 1.0 / 40);
        }
    }
    std::string TextOf(std::string_view label) {
        return std::string(PartOf(*canvas, label).Get<Engine::Label>()->Text());
    }
    // A button of the question that is asked now.
    void Answer(std::string_view text) {
        for (const auto& label :
             world.FindFirst<TenvoEngine::AlertCanvas>()->Object().GetAllInChildren<Engine::Label>())
            if (label->Text().Value() == text) return Tap(ScreenBounds(label->Object()).Center());
        ADD_FAILURE() << "There is no answer " << text;
    }
    // A phone's screen has as many units as it has pixels here.
    void Look(const std::string& picture, int width = 1280, int height = 720) {
        constexpr int PhoneHeight = 500;
        for (int i = 0; i < 2; ++i) {  // a new window has its own density, and art is drawn for the first picture
            SavePicture(picture, width, height);
            Engine::Canvas::SetDensity(height < PhoneHeight ? 160 : 0);
            world.Steps(2, 0.1);
        }
        EXPECT_EQ(FaultsOf(*canvas->Find("Hud")), "") << picture;
        Engine::Canvas::SetDensity(0);
        Engine::Canvas::SetScreen({1920, 1080});
        world.Steps(2, 0.02);
    }
};

}  // namespace Orvane2
