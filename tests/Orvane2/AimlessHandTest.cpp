#include <iostream>
#include <random>

#include "Engine/Canvas/Pointer.h"
#include "Orvane2/Api/BattleOperations.h"
#include "Orvane2/Galaxy/GmController.h"
#include "Orvane2/GroundBattle/CharacterSelectPanel.h"
#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Lobby/LobbyScene.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Opponents/MatchMaking.h"
#include "Orvane2/Session/LoadingScene.h"
#include "Orvane2/Story/MissionManager.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/DesignManagers/BattleManager.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"

namespace Orvane2 {
namespace {

// A hand without a plan: wherever it comes, it taps, drags, writes and puts the game aside. What ends the game here, or
// leaves an error in its log, would do so for a player. Its deeds go to standard error; the last one is to blame. Other
// dice: --gtest_shuffle --gtest_random_seed=7
struct AimlessHand : MenuTest, testing::WithParamInterface<const char*> {
    using Deed = std::pair<std::string, std::function<void()>>;

    AimlessHand() {
        Engine::Drawing::SetCacheFolder(testing::TempDir() + "pictures");  // it may clear them
        logOfWorld = Core::SetLogSink([this](Core::LogLevel level, std::string_view line) {
            if (level == Core::LogLevel::Info) return;
            std::cerr << "  " << line << std::endl;
            const bool wasAwayForLong = line.ends_with("Heart beat alive time is Expired");
            if (level == Core::LogLevel::Error && !wasAwayForLong) errors.emplace_back(line);
        });
    }
    ~AimlessHand() override {
        Core::SetLogSink(logOfWorld);
        Engine::Drawing::SetCacheFolder("build/cache/pictures");
    }

    size_t Roll(size_t sides) { return dice() % sides; }
    const auto& OneOf(const auto& all) { return all[Roll(all.size())]; }

    // ---- Where it goes from home ----
    int Rack() {
        for (RoomEntity* const room : Ship().RoomEntities())
            if (room->Room->RoomDesign()->MissileDesignId) return room->Room->Id;
        return Ship().RoomEntities().front()->Room->Id;
    }
    int Somebody() { return OneOf(SharedModel::Each(Record().Characters))->Id; }
    void Fight(SharedModel::BattleSceneMode mode) {
        const auto found = Wait(MatchMaking({}));
        if (!found.IsSuccess) return;  // who has no gas is told so
        const auto battle = Wait(AcceptBattle(found.Response->Battle->Id));
        DataController::Instance()->PrepareBattle(battle.Response, mode);
        LoadGameScene("BattleScene");
    }
    // Where something eats the flour.
    void GoDown() {
        constexpr int Flour = 2;
        MissionManager::Instance()->AcceptMission(SharedModel::MissionDesign::FindById(Flour));
        for (int i = 0; i < 40 && MainSceneController::Instance(); ++i) {
            const Engine::Handle<Engine::Object> choice = Panels().Find("GroundBattleCharacterSelect");
            if (!choice) Tap({960, 700});
            else Tap(ScreenBounds(choice->GetInChildren<CrewSelectScrollCell>()->Object()).Center());
            for (const char* const next : {"Place1", "Deploy"})
                if (choice) Tap(ScreenBounds(*choice->Find(next)).Center());
            world.Steps(10, 0.05);
        }
    }
    std::vector<Deed> Ways() {
        using enum SocialTabEnum;
        using enum SharedModel::BattleSceneMode;
        return {{"To the ship", [] {}},
                {"To the stars", [] { GmController::Instance()->GalaxyClicked(); }},
                {"To the rooms", [this] { Tap("BuildButton"); }},
                {"To a room", [this] { OpenRoomProfileMenu(Rack()); }},
                {"To the crew", [this] { OpenCharacterProfileMenuPanel(Somebody()); }},
                {"To the gym", [this] { OpenGymMenuPanel(Somebody()); }},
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
                {"To the bar", OpenCharacterDraw},
                {"To an opponent", [] { DoPvP(nullptr, false); }},
                {"To a battle", [this] { Fight(BattlePvP); }},
                {"To the end of a battle", [this] { Fight(BattlePvP), world.Steps(2), PassTime(300); }},
                {"To a replay", [this] { Fight(BattleReplay); }},
                {"To the cellar", [this] { GoDown(); }}};
    }

    // ---- What it does there ----
    Engine::Vector2 Somewhere() { return Engine::Canvas::Screen() * Engine::Vector2(Roll(100), Roll(100)) / 100.0f; }
    void TapSomething(int times = 1) {
        std::vector<Engine::Handle<Engine::Control>> parts;
        for (const Engine::Canvas* const shown : Engine::Canvas::All())
            for (const auto& part : shown->Object().GetAllInChildren<Engine::Control>())
                if (part->CanBeUsed() && IsInReach(part->Object())) parts.push_back(part);
        if (parts.empty()) return;
        const auto part = OneOf(parts);
        std::cerr << "  " << part->Object().Path() << std::endl;
        const Engine::Vector2 place = ScreenBounds(part->Object()).Center();
        for (int i = 0; i < times; ++i) Tap(place);
        if (part && part->As<Engine::TextField>()) {
            Type("Ahoy " + std::to_string(Roll(100)));
            if (Roll(2)) Press(Engine::Key::Enter);
        }
    }
    static bool IsInReach(const Engine::Object& part) {
        const Engine::Object* const top = Engine::Pointers::At(ScreenBounds(part).Center());
        return top && top->IsChildOf(part);
    }
    void Press(Engine::Key key) {
        for (const bool isDown : {true, false}) Hold(key, isDown), world.Steps(1, 0.05);
    }
    void PutAside() {
        world.TellFocus(false), world.TellPause(true);
        PassTime(OneOf(std::vector{1, 60, 3600, 86400}));
        world.TellPause(false), world.TellFocus(true);
    }
    void Resize() {
        constexpr float Phone = 160;
        const bool isPhone = Roll(2);
        Engine::Canvas::SetDensity(isPhone ? Phone : 0);
        Engine::Canvas::SetScreen(isPhone ? Engine::Vector2(844, 390) : Engine::Vector2(1920, 1080));
    }
    Deed Anything() {
        using enum Engine::Key;
        const size_t kind = Roll(20);
        if (kind < 10) return {"Tap", [this] { TapSomething(); }};
        if (kind < 12) return {"Tap twice", [this] { TapSomething(2); }};
        if (kind < 16) return {"Tap somewhere", [this] { Tap(Somewhere()); }};
        if (kind < 18)
            return {"Drag", [this] {
                        const auto from = Somewhere();
                        Drag(from, Somewhere() - from);
                    }};
        if (kind < 19) return {"Key", [this] { Press(OneOf(std::vector{Escape, Escape, Enter, Tab, Left, Up})); }};
        return Roll(2) ? Deed{"Put aside", [this] { PutAside(); }} : Deed{"Resize", [this] { Resize(); }};
    }

    void Do(const Deed& deed) {
        if (HasFailure()) return;
        std::cerr << deed.first << std::endl;
        deed.second();
        world.Steps(static_cast<int>(Roll(5)), 0.05);
        EXPECT_TRUE(errors.empty()) << errors.front();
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
        Engine::Canvas::SetDensity(0);
        Engine::Canvas::SetScreen({1920, 1080});
        world.Steps(5, 0.05);                                    // until the game begins anew, if it does
        TenvoEngine::MenuPanelController::CloseAllMenuPanels();  // the first scene waits for whoever is in the settings
        EXPECT_TRUE(Becomes([&] { return !IsLoading(); }));
        TenvoEngine::AlertController::HideAllAlerts();
        TenvoEngine::MenuPanelController::CloseAllMenuPanels();
        if (LobbySceneController::Instance()) return;  // who has no ship lives there
        if (!MainSceneController::Instance()) {
            server.PassTime(300);  // no battle lasts longer
            LoadGameScene("MainScene");
            ASSERT_TRUE(Becomes([] { return MainSceneController::Instance() != nullptr; }));
        }
        canvas = &MainSceneUIController::Instance()->Object();
        world.Steps(10, 0.05);
    }

    Core::LogSink logOfWorld;
    std::vector<std::string> errors;
    std::mt19937 dice{static_cast<unsigned>(testing::UnitTest::GetInstance()->random_seed())};
};

TEST_P(AimlessHand, TheGameGoesOn) {
    const std::string account = GetParam();
    StartGame(account);
    if (account.empty()) EXPECT_TRUE(Becomes([] { return LobbySceneController::Instance() != nullptr; }));
    else WaitForHome();
    std::vector<Deed> ways = Ways();
    std::ranges::shuffle(ways, dice);
    for (const Deed& way : ways) {
        Do({"Home", [this] { GoHome(); }});
        if (MainSceneController::Instance()) Do(way);
        for (int i = 0; i < 20; ++i) {
            Do(Anything());
            if (Roll(3) == 0) LetTheServerKeepUp();
        }
    }
}

INSTANTIATE_TEST_SUITE_P(Everybody, AimlessHand, testing::Values("", "newcomer", "captain", "admiral"),
                         [](const auto& who) { return *who.param ? who.param : "guest"; });

}  // namespace
}  // namespace Orvane2
