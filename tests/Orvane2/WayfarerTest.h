#pragma once
#include <random>

#include "Orvane2/Api/BattleOperations.h"
#include "Orvane2/Battle/BattleSceneController.h"
#include "Orvane2/Galaxy/GmController.h"
#include "Orvane2/GroundBattle/CharacterSelectPanel.h"
#include "Orvane2/Helpers/ORVNewsManager.h"
#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Lobby/LobbyScene.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Opponents/MatchMaking.h"
#include "Orvane2/Session/LoadingScene.h"
#include "Orvane2/Ships/Selection.h"
#include "Orvane2/Story/MissionManager.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/DesignManagers/BattleManager.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"

namespace Orvane2 {

// A player who knows the way to every place of the game, and home from there.
class WayfarerTest : public MenuTest {
protected:
    using Deed = std::pair<std::string, std::function<void()>>;

    // Nobody whom the server knows is "", and has no ship to come home to.
    void Arrive(const std::string& account) {
        StartGame(account);
        if (account.empty()) EXPECT_TRUE(Becomes([] { return LobbySceneController::Instance() != nullptr; }));
        else WaitForHome();
    }

    size_t Roll(size_t sides) { return dice() % sides; }
    const auto& OneOf(const auto& all) { return all[Roll(all.size())]; }

    // ---- Where it goes from home ----
    int Rack() {
        for (RoomEntity* const room : Ship().RoomEntities()) {
            const SharedModel::RoomDesign& design = *room->Room->RoomDesign();
            if (design.CanManufactureAmmo() && !design.IsCarryingSingleAmmo()) return room->Room->Id;
        }
        return Ship().RoomEntities().front()->Room->Id;
    }
    int Somebody() { return OneOf(SharedModel::Each(Record().Characters))->Id; }
    int SomebodyInTheGym() {
        for (const auto& member : SharedModel::Each(Record().Characters)) {
            const auto* const place = Record().GetCharacterRoomLayout(member->Id);
            if (place && Record().GetRoom(place->Id)->IsTrainingRoom()) return member->Id;
        }
        return Somebody();
    }
    std::shared_ptr<SharedModel::Item> Something() { return OneOf(SharedModel::Each(Record().Items)); }
    void Fight(SharedModel::BattleSceneMode mode) {
        const auto found = Wait(MatchMaking({}));
        if (!found.IsSuccess) return;  // who has no gas is told so
        const auto battle = Wait(AcceptBattle(found.Response->Battle->Id));
        DataController::Instance()->PrepareBattle(battle.Response, mode);
        LoadGameScene("BattleScene");
    }
    static constexpr double Longest = 300;  // seconds of a battle
    void FightToTheEnd() {
        Fight(SharedModel::BattleSceneMode::BattlePvP);
        const auto isAtSea = [] {
            const auto* const battle = BattleSceneController::Instance();
            return battle && battle->GameState().FrameNumber > 0;
        };
        if (!Becomes(isAtSea)) return;
        bool isOver = false;
        const Core::Subscription ended(BattleSceneController::Instance()->BattleFinalised,
                                       [&](const auto&) { isOver = true; });
        BattleSceneController::Instance()->SetBattleSpeed(60);
        server.PassTime(Longest);
        world.Steps(120, 0.05);  // somebody also breaks up
        Becomes([&] { return isOver; });
    }
    // Where something eats the flour.
    void GoDown() {
        constexpr int Flour = 2;
        MissionManager::Instance()->AcceptMission(SharedModel::MissionDesign::FindById(Flour));
        const auto isTold = [] { return MainSceneController::Instance() && GameScreen::Current()->HasMenuPanelOpen(); };
        LetTheServerKeepUp();
        world.Steps(20, 0.05);
        for (int i = 0; i < 40 && isTold(); ++i) {
            const Engine::Handle<Engine::Object> choice = Panels().Find("GroundBattleCharacterSelect");
            if (!choice) Tap(window * Engine::Vector2(0.5f, 0.65f));
            else Tap(ScreenBounds(choice->GetInChildren<CrewSelectScrollCell>()->Object()).Center());
            for (const char* const next : {"Place1", "Deploy"})
                if (choice) Tap(ScreenBounds(*choice->Find(next)).Center());
            world.Steps(10, 0.05);
        }
    }
    std::vector<Deed> Ways() {
        using enum SocialTabEnum;
        using enum SharedModel::BattleSceneMode;
        // What one can do only so often comes first.
        return {{"To the cellar", [this] { GoDown(); }},
                {"To a battle", [this] { Fight(BattlePvP); }},
                {"To the end of a battle", [this] { FightToTheEnd(); }},
                {"To a replay", [this] { Fight(BattleReplay); }},
                {"To the ship", [] {}},
                {"To the stars", [] { GmController::Instance()->GalaxyClicked(); }},
                {"To the rooms", [this] { Tap("BuildButton"); }},
                {"To a room", [this] { OpenRoomProfileMenu(Rack()); }},
                {"To the crew", [this] { OpenCharacterProfileMenuPanel(Somebody()); }},
                {"To the gym", [this] { OpenGymMenuPanel(SomebodyInTheGym()); }},
                {"To the armory", [this] { OpenArmoryMenuPanel(Rack()); }},
                {"To the research", OpenResearchMenuPanel},
                {"To the workbench", [this] { Tap("WorkbenchButton"); }},
                {"To the orders", [this] { OpenRoomAiMenuPanel(Rack()); }},
                {"To the bank", OpenBankMenuPanel},
                {"To the shops", [this] { Tap("ShopButton"); }},
                {"To the missions", [this] { Tap("MissionsButton"); }},
                {"To the layouts", [this] { Tap("LayoutsButton"); }},
                {"To the settings", [this] { Tap("SettingsButton"); }},
                {"To the pub", [] { OpenSpecificSocialPanel(Public); }},
                {"To the fleet", [] { OpenSpecificSocialPanel(FLeet); }},
                {"To the friends", [] { OpenSpecificSocialPanel(Friend); }},
                {"To the letters", [] { OpenSpecificSocialPanel(Mail); }},
                {"To the market", [] { OpenSpecificSocialPanel(Market); }},
                {"To a thing", [this] { OpenItemOptions(Something()); }},
                {"To the till", [this] { OpenSelling(Something()); }},
                {"To other fleets", OpenFleetCreateOrJoinPanel},
                {"To the bench", [] { OpenFleetCharacterDisplayPanel(FleetPopupViewType::Donation); }},
                {"To the newspaper", ORVNewsManager::ShowNews},
                {"To the bar", OpenCharacterDraw},
                {"To an opponent", [] { DoPvP(nullptr, false); }}};
    }

    bool IsLoading() {
        return ConnectionController::Instance()->IsRestarting() || world.FindFirst<LoadingSceneController>();
    }
    // Time runs fast here.
    void LetTheServerKeepUp() {
        Becomes([&] { return !IsLoading(); });
        const auto asked = ListActiveLeagueSeasons();
        Becomes([&] { return asked.IsComplete() || asked.IsGivenUp(); });
    }
    void GoHome() {
        Engine::Canvas::SetDensity(density);
        Engine::Canvas::SetScreen(window);
        PointerTaken::GiveUp();
        world.Steps(5, 0.05);  // until the game begins anew, if it does
        LeaveTheSettings();    // the first scene waits for whoever is there
        TenvoEngine::MenuPanelController::CloseAllMenuPanels();
        EXPECT_TRUE(Becomes([&] { return !IsLoading(); }));
        TenvoEngine::AlertController::HideAllAlerts();
        TenvoEngine::MenuPanelController::CloseAllMenuPanels();
        if (LobbySceneController::Instance()) return;  // who has no ship lives there
        if (!MainSceneController::Instance()) {
            server.PassTime(Longest);
            Wait(SendHeartBeat(Core::Clock::UtcNow()));  // then the server ends it
            LoadGameScene("MainScene");
            ASSERT_TRUE(Becomes([] { return MainSceneController::Instance() != nullptr; }));
        }
        canvas = &MainSceneUIController::Instance()->Object();
        world.Steps(30, 0.05);  // until the buttons can be touched
    }

    Engine::Vector2 window{1920, 1080};  // at home
    float density = 0;
    // Other ones: --gtest_shuffle --gtest_random_seed=7
    std::mt19937 dice{static_cast<unsigned>(testing::UnitTest::GetInstance()->random_seed())};
};

}  // namespace Orvane2
