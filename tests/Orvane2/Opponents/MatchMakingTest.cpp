#include "Orvane2/Opponents/MatchMaking.h"

#include <chrono>

#include "Engine/Canvas/LayeredImage.h"
#include "Engine/Stage/LayeredPicture.h"
#include "Orvane2/Alerts/AdFilm.h"
#include "Orvane2/Alerts/GameAlerts.h"
#include "Orvane2/Api/BattleOperations.h"
#include "Orvane2/Api/ConnectionOperations.h"
#include "Orvane2/Api/FileStore.h"
#include "Orvane2/Api/ShipOperations.h"
#include "Orvane2/Api/ShopOperations.h"
#include "Orvane2/Battle/BattleSceneUIController.h"
#include "Orvane2/Battle/BattleStart.h"
#include "Orvane2/Battle/EndScreen.h"
#include "Orvane2/Battle/EndSpoils.h"
#include "Orvane2/Battle/UnseenBattle.h"
#include "Orvane2/Cameras/HomeCameras.h"
#include "Orvane2/Characters/CharacterEntityMain.h"
#include "Orvane2/Effects/ShipSkinChangeEffect.h"
#include "Orvane2/Galaxy/GmController.h"
#include "Orvane2/Helpers/ORVNewsManager.h"
#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Opponents/BattleLog.h"
#include "Orvane2/Social/LadderMenuPanel.h"
#include "Orvane2/Widgets/AdButton.h"
#include "SharedModel/DesignManagers/LeagueManager.h"
#include "SharedModel/GameLogic/BattleDigest.h"
#include "SharedModel/GameLogic/GameLogic.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Setting.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace Orvane2 {
namespace {

struct MatchMakingTest : MenuTest {
    static bool IsInBattle() { return BattleSceneController::Instance() != nullptr; }
    // Until the ship has come and the player can decide.
    void Find() {
        world.Steps(5, 0.05);
        ASSERT_TRUE(Becomes([&] {
            const Engine::Object& choice = *Panels().Find("Choice");
            return choice.IsActive() && choice.Get<Engine::CanvasGroup>()->IsInteractable;
        }));
        world.Steps(20, 0.05);
    }
    void SaveOnPhone(const std::string& picture) {
        for (int i = 0; i < 2; ++i) {  // a new window has its own density
            SavePicture(picture, 844, 390);
            Engine::Canvas::SetDensity(160);
            world.Steps(2, 0.02);
        }
        Engine::Canvas::SetDensity(0);
    }
    // The server counts the frames of a live battle by its clock.
    template <class Condition>
    bool BecomesInTime(Condition condition) {
        using Clock = std::chrono::steady_clock;
        const auto begin = Clock::now();
        for (auto last = begin; !condition() && last - begin < std::chrono::minutes(1);) {
            const auto before = std::exchange(last, Clock::now());
            world.Step(std::chrono::duration<double>(last - before).count());
        }
        return condition();
    }
    // Until both are there.
    void Meet(LocalServer::TestPlayer& other) {
        ComeHome("captain");
        EXPECT_TRUE(other.Ask(SharedModel::OnlineMatchMakingRequest()).IsSuccess());
        Tap("LiveButton");
        ASSERT_TRUE(BecomesInTime(IsInBattle));
        SharedModel::BattleSceneLoadedRequest loaded;
        loaded.BattleId = BattleSceneController::Instance()->GameState().Battle->Id;
        EXPECT_TRUE(other.Ask(loaded).IsSuccess());
    }
    // Until the first frame has run on both sides.
    void BeginDuel(LocalServer::TestPlayer& other) {
        Meet(other);
        ASSERT_TRUE(BecomesInTime([] { return BattleSceneController::Instance()->GameState().FrameNumber > 0; }));
    }
    static SharedModel::MakeManualCommandRequest Order(int battleId, SharedModel::Command command) {
        SharedModel::MakeManualCommandRequest order;
        order.BattleId = battleId;
        order.Command = command;
        return order;
    }
};

TEST_F(MatchMakingTest, ACaptainFindsAnOpponentKeepsLookingSailsHomeAndAttacks) {
    ComeHome("captain");
    const int gas = Record().TotalGas();
    EXPECT_EQ(canvas->Find("PvPButton/Price/Cost/Amount")->Get<Engine::Label>()->Text(), "100");
    Tap("PvPButton");
    world.Steps(30, 0.1);
    SavePicture("match-searching", 1280, 720);
    Engine::Canvas::SetScreen({1920, 1080});
    Find();
    EXPECT_EQ(Record().TotalGas(), gas - 100);  // the price of the Sailing League
    Look("match-opponent");
    Look("match-opponent-phone", 844, 390);
    EXPECT_EQ(TextOf("Attack/Text"), "Attack");
    EXPECT_FALSE(Panels().Find("Scan")->IsActive());  // needs its research

    Tap("KeepLooking");
    Find();
    EXPECT_EQ(Record().TotalGas(), gas - 200);
    Tap("Leave");
    world.Steps(60, 0.05);
    EXPECT_EQ(MainSceneUIController::Instance()->hud->Alpha(), 1);
    EXPECT_EQ(Ship().SideAlpha(), 0);
    SavePicture("match-home-again", 1280, 720);
    Engine::Canvas::SetScreen({1920, 1080});

    const float place = Ship().model->Object().Placement().Position.x;
    for (const int steps : {8, 16}) {  // before the ship comes into sight, and after it
        Tap("PvPButton");
        world.Steps(steps, 0.05);
        EXPECT_NE(Ship().model->Object().Placement().Position.x, place);
        bool isPainted = false;  // meanwhile, as by another device
        Ship().model->Object().Get<ShipSkinChangeEffect>()->PlayEffect(nullptr, [&] { isPainted = true; });
        Tap("Leave");
        for (int i = 0; i < 40; ++i) {
            world.Step(0.05);
            ASSERT_EQ(Ship().model->Object().Placement().Position.x, place);
            ASSERT_TRUE(Ship().roomLayer->IsActive() && Ship().exteriorLayer->IsActive());
        }
        EXPECT_TRUE(isPainted);
    }

    auto& camera = *GameScreen::Part<CameraControllerMain>();
    camera.EnterRotateMode();
    camera.SetCameraRotation({0, 20});
    Tap("PvPButton");
    world.Steps(20, 0.05);
    Tap("Leave");
    world.Steps(60, 0.05);
    EXPECT_FALSE(camera.PanMode());
    EXPECT_FLOAT_EQ(std::abs(camera.mainVirtualCamera->Object().WorldRotation().w), 1) << "the ship is seen straight";

    Tap("PvPButton");
    Find();
    Tap("Attack");
    ASSERT_TRUE(Becomes(IsInBattle));
    EXPECT_FALSE(BattleSceneController::Instance()->IsReplay());

    server.PassTime(300);  // nobody comes back to it, so the server fights it to its end
    ConnectionController::Instance()->Restart();
    ASSERT_TRUE(Becomes([] { return !IsInBattle(); }));
    ASSERT_TRUE(Becomes(IsInBattle));
    EXPECT_TRUE(Becomes([] { return BattleSceneController::Instance()->GameState().FrameNumber > 0; }));
}

TEST_F(MatchMakingTest, WhoeverLooksForAnOpponentFromTheMapBeginsOnTheWayHome) {
    ComeHome("captain");
    GmController::Instance()->GalaxyClicked();
    world.Steps(60, 0.05);
    DoPvP(nullptr, false);
    world.Steps(5, 0.05);
    EXPECT_TRUE(Panels().Find("MatchMakingMenuPanel"));
    EXPECT_FALSE(MainSceneController::Instance()->mainCamera->IsEnabled()) << "the ship is not there yet";
    SavePicture("match-from-the-map", 1280, 720);
    Engine::Canvas::SetScreen({1920, 1080});
    Find();
    EXPECT_EQ(Ship().SideAlpha(), 1) << "it opens for nobody";
    Tap("Leave");
    world.Steps(60, 0.05);
    EXPECT_EQ(Ship().SideAlpha(), 0);
}

TEST_F(MatchMakingTest, ANewcomerWinsTheFirstBattleByAttacking) {
    ComeHome("newcomer");
    const int minerals = Record().TotalMinerals();
    Tap("PvPButton");
    Find();
    EXPECT_EQ(Panels().Find("KeepLooking/Price")->GetInChildren<Engine::Label>()->Text(), "0") << "without a league";
    Tap("Attack");
    ASSERT_TRUE(Becomes(IsInBattle));
    std::optional<BattleSceneController::Finalised> end;
    BattleSceneController::Instance()->BattleFinalised.Add(
        [&](const BattleSceneController::Finalised& finalised) { end = finalised; });
    world.Steps(4 * 40, 1.0 / 40);
    SavePicture("first-battle", 1280, 720);
    SaveOnPhone("first-battle-phone");
    server.PassTime(60);
    world.Steps(60 * 40, 1.0 / 40);
    ASSERT_TRUE(Becomes([&] { return end.has_value(); }));
    EXPECT_EQ(end->Result, ResultPanelType::Win);
    EXPECT_GT(Record().TotalMinerals(), minerals);

    // The leagues have waited until now.
    SharedModel::LeagueManager::SetLastOrLatestUserSeasonId(0);
    canvas = &BattleSceneUIController::Instance()->Object();
    for (int i = 0; i < 14 && IsInBattle(); ++i) {
        Tap("Wall");
        world.Steps(10, 0.1);
    }
    ASSERT_TRUE(Becomes([] { return MainSceneController::Instance() != nullptr; }));
    EXPECT_TRUE(Becomes([&] { return world.FindFirst<LeagueSplashJoinAlert>() != nullptr; }));
    world.Steps(10, 0.1);
    SavePicture("first-battle-home", 1280, 720);
}

TEST_F(MatchMakingTest, AfterWhoeverHasSailedOnThePlayerLooksForTheNext) {
    ComeHome("newcomer");
    Tap("PvPButton");
    Find();
    // Another device looks for somebody, too: the server forgets who was found first.
    EXPECT_TRUE(
        LocalServer::TestPlayer(server, GetDeviceKey()).Ask(SharedModel::OfflineMatchMakingRequest()).IsSuccess());
    Tap("Leave");
    world.StepUntil([] { return MainSceneUIController::Instance()->hud->Alpha() == 1; });
    Wait(ListActiveLeagueSeasons());
    world.Steps(10, 0.05);
    EXPECT_FALSE(TenvoEngine::AlertController::IsAlertShown()) << "there is nothing to tell";
    Tap("PvPButton");
    Find();
    PassTime(11 * 60);  // nobody waits so long
    Tap("Attack");
    EXPECT_NE(Alert().find("sailed on"), std::string::npos);
    TenvoEngine::AlertController::HideAllAlerts();
    world.Steps(20, 0.05);
    EXPECT_TRUE(Panels().Find("Opponent")->IsActive()) << "nobody has asked for another one";
    Tap("KeepLooking");
    Find();
    Tap("Attack");
    EXPECT_TRUE(Becomes(IsInBattle));
}

TEST_F(MatchMakingTest, AScanOpensTheOtherShipForItsPrice) {
    ComeHome("admiral");
    const int korrin = Record().TotalKorrin();
    Record().UpgradeShipDesignId = 4;
    Record().UpgradeStartDate = Core::Clock::UtcNow();
    Record().RaiseVersion();
    world.Steps(2);
    const Engine::Handle<Engine::CanvasGroup> work = Ship().upgradeProgressBar->Object().Get<Engine::CanvasGroup>();
    EXPECT_EQ(work->Alpha(), 1);
    Tap("PvPButton");
    Find();
    EXPECT_EQ(work->Alpha(), 0) << "the other ship is not in the dock";
    Tap("Scan");
    ASSERT_TRUE(Becomes([&] { return !Panels().Find("Scan")->Get<Engine::Button>()->IsInteractable(); }));
    world.Steps(20, 0.05);
    EXPECT_EQ(Record().TotalKorrin(), korrin - 2);
    for (const auto& person : world.Scene->GetAllInChildren<CharacterEntityMain>())
        EXPECT_GT(person->characterUIBar->Object().WorldMatrix()[0].x, 0) << "their levels are mirrored";
    Look("match-scanned");

    Tap("Leave");
    world.Steps(60, 0.05);
    const std::shared_ptr<SharedModel::ORVUser> somebody =
        Wait(MatchMaking({})).Response->BattleShipDetails.back()->User;
    ShowInspectShip(somebody->Id);
    Find();
    EXPECT_EQ(TextOf("Opponent/Who/Texts/Name"), somebody->UserNameOnly());
    EXPECT_EQ(Wait(InspectShip(somebody->Id)).Response->Ship->Characters->size(), 1u) << "whose face one sees";
    EXPECT_EQ(TextOf("Leave/Text"), "Cancel");
    EXPECT_FALSE(Panels().Find("Attack")->IsActive());
    Look("match-inspected");
    Tap("Leave");
    world.Steps(60, 0.05);
    constexpr int nobody = 999'999;
    ShowInspectShip(nobody);
    Alert();  // the server's own words come with it
    world.Steps(20, 0.05);
    EXPECT_NE(Engine::WordsOfScreen().find("This ship is nowhere to be seen."), std::string::npos);
}

TEST_F(MatchMakingTest, TwoPlayersWhoLookAtTheSameTimeMeet) {
    ComeHome("captain");
    LocalServer::TestPlayer other(server);
    EXPECT_TRUE(other.Ask(SharedModel::OnlineMatchMakingRequest()).IsSuccess());
    Tap("LiveButton");
    DoPvP(nullptr, true);  // a hasty hand taps twice
    ASSERT_TRUE(BecomesInTime(IsInBattle));
    BattleSceneController& scene = *BattleSceneController::Instance();
    const int battleId = scene.GameState().Battle->Id;
    // What the crew mends until the battle begins counts, as it does for the server.
    SharedModel::Ship& ship = *scene.CurrentUserPlayer().Ship();
    const double hurt = ship.Hp -= 10;
    SharedModel::BattleSceneLoadedRequest loaded;
    loaded.BattleId = battleId;
    EXPECT_TRUE(other.Ask(loaded).IsSuccess());
    ASSERT_TRUE(BecomesInTime([&] { return scene.GameState().FrameNumber > 0; }));
    EXPECT_GT(ship.Hp, hurt * 100);

    // What either of them orders holds for both.
    for (const SharedModel::GamePlayer* const side : {&scene.CurrentUserPlayer(), &scene.CurrentEnemyPlayer()}) {
        std::shared_ptr<SharedModel::Room> room;
        ASSERT_TRUE(BecomesInTime([&] {
            for (const auto& one : *side->Ship()->Rooms)
                if (one->AssignedPower > 0) room = one;
            return room != nullptr;
        }));
        if (side == &scene.CurrentUserPlayer()) {
            scene.SetRoomPowerAction(room->Id, 0);
        } else {
            using enum SharedModel::BattleCommandType;
            const auto order = Order(battleId, {.CommandType = SetPower, .RoomId = room->Id, .Frame = 1});
            EXPECT_TRUE(other.Ask(order).IsSuccess());
        }
        EXPECT_TRUE(BecomesInTime([&] { return room->AssignedPower == 0; }));
    }

    // Who leaves has lost, and each of them hears of their own place in the ranking.
    std::optional<BattleSceneController::Finalised> end;
    scene.BattleFinalised.Add([&](const BattleSceneController::Finalised& finalised) { end = finalised; });
    const SharedModel::Command flight{.CommandType = SharedModel::BattleCommandType::Escape, .Frame = 1};
    EXPECT_TRUE(other.Ask(Order(battleId, flight)).IsSuccess());
    ASSERT_TRUE(BecomesInTime([&] { return end.has_value(); }));
    EXPECT_EQ(end->Result, ResultPanelType::Win);
    SharedModel::FinalizeBattleRequest finish;
    finish.BattleId = battleId;
    const SharedModel::FinalizeBattleResponse theirs = other.Ask(finish);
    ASSERT_TRUE(end->Response);
    EXPECT_GT(end->Response->UpdatedTrophy, theirs.UpdatedTrophy);
    EXPECT_LT(end->Response->AfterRank, theirs.AfterRank);
    EXPECT_LE(theirs.PreRank, theirs.AfterRank);
}

TEST_F(MatchMakingTest, WhoLooksForADuelIsFoundAfterABreakOfTheLineToo) {
    ComeHome("captain");
    Tap("LiveButton");
    world.Steps(60, 0.05);
    LoseServer();
    server.Start();
    Wait(ListActiveLeagueSeasons());
    LocalServer::TestPlayer other(server);
    EXPECT_TRUE(other.Ask(SharedModel::OnlineMatchMakingRequest()).IsSuccess());
    EXPECT_TRUE(BecomesInTime(IsInBattle));
}

TEST_F(MatchMakingTest, WhoWasFoundWhileTheLineWasBrokenComesToTheDuel) {
    ComeHome("captain");
    Tap("LiveButton");
    world.Steps(60, 0.05);
    LoseServer();
    server.Start();
    // The server does not know yet that this connection is dead.
    LocalServer::TestPlayer deadLine(server, GetDeviceKey()), other(server);
    for (auto* captain : {&deadLine, &other})
        EXPECT_TRUE(captain->Ask(SharedModel::OnlineMatchMakingRequest()).IsSuccess());
    ASSERT_TRUE(BecomesInTime(IsInBattle));
    SharedModel::BattleSceneLoadedRequest loaded;
    loaded.BattleId = BattleSceneController::Instance()->GameState().Battle->Id;
    EXPECT_TRUE(other.Ask(loaded).IsSuccess());
    EXPECT_TRUE(BecomesInTime([] { return BattleSceneController::Instance()->GameState().FrameNumber > 0; }));
}

TEST_F(MatchMakingTest, WhoHasHadEnoughDuelsFightsForHonourAlone) {
    constexpr int mostThatCount = 5;
    LocalServer::TestPlayer other(server);
    for (int i = 0; i < mostThatCount; ++i) {
        LocalServer::TestPlayer third(server);
        for (auto* captain : {&other, &third})
            EXPECT_TRUE(captain->Ask(SharedModel::OnlineMatchMakingRequest()).IsSuccess());
        SharedModel::BattleSceneLoadedRequest loaded;
        SharedModel::FinalizeBattleRequest finish;
        loaded.BattleId = finish.BattleId =
            third.Ask(SharedModel::GetCompleteCurrentUserRequest()).OpenBattleId.value_or(0);
        for (auto* captain : {&other, &third}) EXPECT_TRUE(captain->Ask(loaded).IsSuccess());
        server.PassTime(190);
        for (auto* captain : {&other, &third}) EXPECT_TRUE(captain->Ask(finish).IsSuccess());
    }
    Meet(other);
    canvas = &BattleSceneUIController::Instance()->Object();
    const auto titled = [&] {
        const auto start = world.FindFirst<BattleStart>();
        return start && start->title->Text() == "For honour alone!";
    };
    ASSERT_TRUE(BecomesInTime(titled));
    SavePicture("duel-for-honour", 1280, 720);
    const SharedModel::Command flight{.CommandType = SharedModel::BattleCommandType::Escape, .Frame = 1};
    EXPECT_TRUE(other.Ask(Order(BattleSceneController::Instance()->GameState().Battle->Id, flight)).IsSuccess());
    const auto remark = [&] {
        const auto end = world.FindFirst<BattleEndScreen>();
        return end && end->remark ? end->remark->Text() : Core::Text();
    };
    EXPECT_TRUE(BecomesInTime([&] { return remark() == "You fought for honour alone. Nothing was won or lost."; }));
    const BattleEndScreen& end = *world.FindFirst<BattleEndScreen>();
    EXPECT_TRUE(Becomes([&] { return end.tapToContinueButton->Alpha() > 0; }));
    EXPECT_FALSE(end.watchAdButton->Object().IsActive()) << "there are no spoils to double";
    SavePicture("duel-for-honour-end", 1280, 720);
    SaveOnPhone("duel-for-honour-end-phone");
}

TEST_F(MatchMakingTest, ALateOrderLeadsBothCaptainsIntoOneBattle) {
    LocalServer::TestPlayer other(server);
    BeginDuel(other);
    const int battleId = BattleSceneController::Instance()->GameState().Battle->Id;
    // A clock that is wrong lets this game run ahead, so that the order comes too late for it.
    for (int i = 0; i < 2; ++i) {
        DataController::Instance()->TimeDiffInSeconds += 0.9;
        const int frame = BattleSceneController::Instance()->GameState().FrameNumber + 70;
        ASSERT_TRUE(BecomesInTime([&] { return BattleSceneController::Instance()->GameState().FrameNumber > frame; }));
    }
    const Engine::Handle<BattleSceneController> first = BattleSceneController::Instance();
    const SharedModel::Ship& theirs = *first->CurrentEnemyPlayer().Ship();
    const auto room = std::ranges::find_if(*theirs.Rooms, [](const auto& one) { return one->AssignedPower > 0; });
    ASSERT_NE(room, theirs.Rooms->end());
    using enum SharedModel::BattleCommandType;
    EXPECT_TRUE(other.Ask(Order(battleId, {.CommandType = SetPower, .RoomId = (*room)->Id, .Frame = 1})).IsSuccess());
    ASSERT_TRUE(BecomesInTime([&] {
        const auto* const start = first ? nullptr : world.FindFirst<BattleStart>();
        EXPECT_FALSE(start && start->title->Object().IsActive()) << "nobody has to come any more";
        return !first && BattleSceneController::Instance() &&
               BattleSceneController::Instance()->GameState().FrameNumber > 0;
    }));

    SharedModel::AcceptBattleRequest question;
    question.BattleId = battleId;
    const SharedModel::AcceptBattleResponse seen = other.Ask(question);
    SharedModel::GameLogic theirGame(seen.Battle, seen.BattleShipDetails);
    BattleSceneController& scene = *BattleSceneController::Instance();
    while (theirGame.State().FrameNumber < scene.GameState().FrameNumber) theirGame.RunFrame();
    const std::string digest = SharedModel::BattleDigest::Of(theirGame.State()).ToString();
    EXPECT_EQ(SharedModel::BattleDigest::Of(scene.GameState()).DifferenceFrom(digest), "");
}

TEST_F(MatchMakingTest, ACaptainSeesWhileTheOtherOneHasNoConnection) {
    auto other = std::make_unique<LocalServer::TestPlayer>(server);
    BeginDuel(*other);
    const std::string device = other->DeviceKey;
    const auto name = [] {
        return BattleSceneUIController::Instance()->Object().Find("Status/Enemy/Name")->Get<Engine::Label>()->Text();
    };
    const Core::Text before = name();
    other = nullptr;
    EXPECT_TRUE(BecomesInTime([&] { return name() == "Connection lost"; }));
    canvas = &BattleSceneUIController::Instance()->Object();
    SavePicture("battle-connection-lost", 1280, 720);
    other = std::make_unique<LocalServer::TestPlayer>(server, device);
    SharedModel::AcceptBattleRequest back;
    back.BattleId = BattleSceneController::Instance()->GameState().Battle->Id;
    EXPECT_TRUE(other->Ask(back).IsSuccess());
    EXPECT_TRUE(BecomesInTime([&] { return name() == before; }));
}

TEST_F(MatchMakingTest, WhoIsToldThatNobodyCameIsNotFoundLater) {
    ComeHome("captain");
    DataController::Instance()->CurrentSettings()->OnlineMatchmakingTimeout = 1;
    Tap("LiveButton");
    EXPECT_NE(Alert().find("Nobody in sight"), std::string::npos);
    world.Steps(10, 0.05);
    LocalServer::TestPlayer other(server);
    EXPECT_TRUE(other.Ask(SharedModel::OnlineMatchMakingRequest()).IsSuccess());
    world.Steps(40, 0.05);
    EXPECT_FALSE(IsInBattle());
}

TEST_F(MatchMakingTest, ABattleOfThePastIsSeenAgain) {
    ComeHome("captain");
    Tap("LogButton");
    world.Steps(10, 0.1);
    Tap("Starlog");
    Look("starlog-empty");
    const int battleId = Wait(FightUnseen(server));
    EXPECT_TRUE(Becomes([&] { return Panels().Find("Recent")->IsActive(); })) << "it was open meanwhile";
    CloseAll();
    Tap("LogButton");
    world.Steps(10, 0.1);
    for (const auto tab : {LadderTabs::Starlog, LadderTabs::Objectives, LadderTabs::Starlog}) {
        Panels().GetInChildren<LadderMenuPanel>()->SelectTab(tab);  // gone again before the ships are there
        world.Steps(1);
    }
    ASSERT_TRUE(Becomes([&] { return Panels().Find("Recent")->IsActive(); }));
    const auto& ship = *Panels().GetInChildren<LadderStarlogCellController>()->otherShip;
    EXPECT_TRUE(Becomes([&] { return !ship.Picture().IsNullOrEmpty(); }));
    world.Steps(20, 0.05);
    Look("starlog");
    Look("starlog-phone", 844, 390);
    Engine::Canvas::SetDensity(160), Engine::Canvas::SetScreen({667, 375});
    world.Steps(3);
    EXPECT_GT(PlaceOf("LogRow/Replay").y, 0) << "its picture fills the page of a small phone";
    EXPECT_GT(ScreenBounds(*Panels().Find("LogRow")).Width, 500) << "its picture is hidden by how it ended";
    auto& row = *Panels().GetInChildren<LadderStarlogCellController>();
    for (const auto& [state, told] : {std::pair(ResultPanelType::Defeat, "0"), std::pair(ResultPanelType::Draw, "")}) {
        LadderStarlogCellData entry = row.Data();
        entry.StarlogState = state, entry.ResultReward = "";
        row.UpdateCell(TenvoEngine::ItemList(std::vector{entry})[0], 0);
        const auto trophies = row.batResultCostUIController->Object().GetInChildren<TenvoEngine::ResourcesCostUI>();
        EXPECT_EQ(trophies ? trophies->resourcesQuantity->Text().Value() : "", told);
    }
    Engine::Canvas::SetDensity(0), Engine::Canvas::SetScreen({1920, 1080});
    CloseAll();

    // A film brings its spoils again, once, and the log and the end of the replay tell of both.
    const auto gasTold = [&] {
        const auto battle = Wait(DataController::Instance()->QueryBattleHistory(true))->front();
        const int gas = SharedModel::ParseObject::Parse(EvaluateBattleLog(battle, Player().Id)->ResultReward).Gas();
        const auto details = Wait(DownloadBattleDetail(battle));
        EXPECT_EQ(SpoilsOf(*details.front()->BattleShip, ResultPanelType::Win).Gas(), gas);
        return gas;
    };
    const auto film = std::make_shared<FilmAds>();
    const int gas = PlayersShip().TotalGas(), won = gasTold();
    std::vector<AdOutcome> outcomes;
    for (const char* const promise : {"DoubleRewardForBattle", "DoubleRewardForBattle", "Korrin"}) {
        const auto shown = film->Show(promise, std::to_string(battleId));
        world.Steps(60, 0.05);
        SavePicture("ad-film", 1280, 720);
        outcomes.push_back(Wait(shown));
    }
    EXPECT_EQ(outcomes, (std::vector{AdOutcome::Earned, AdOutcome::Failed, AdOutcome::Failed}));
    EXPECT_GT(PlayersShip().TotalGas(), gas);
    EXPECT_EQ(gasTold(), 2 * won);
    const auto left = film->Show("DoubleRewardForBattle", std::to_string(battleId));
    world.Steps(20, 0.05);
    Tap("Close");
    EXPECT_EQ(Wait(left), AdOutcome::Closed);

    // Who attacked in the night stands beside the news.
    server.PassTime(10 * 3600);
    EXPECT_TRUE(Wait(GetCompleteCurrentUser()));
    Wait(DataController::Instance()->QueryBattleHistory(true));
    DataController::Instance()->ClientLastLoginDate = {};
    EXPECT_EQ(Wait(QueryBattlesSinceLogin()).size(), 2u) << "the player's own counts, too";
    ORVNewsManager::ShowNews();
    ASSERT_TRUE(Becomes([&] { return Panels().Find("Battles") && Panels().Find("Battles")->IsActive(); }));
    world.Steps(120, 0.05);  // a message goes by
    Look("launch-window");
    Look("launch-window-phone", 844, 390);
    Look("launch-window-small-phone", 667, 375);
    EXPECT_FALSE(ORVNewsManager::ShouldShowNews());
    Tap("Content/Rows/LogRow/Replay");
    Find();
    CloseAll();
    Tap("LogButton");
    world.Steps(20, 0.05);
    Tap("Starlog");
    world.Steps(20, 0.05);
    Tap("Recent/Rows/LogRow/Replay");
    Find();
    EXPECT_EQ(TextOf("Attack/Text"), "Replay");
    for (const char* const sold : {"Scan", "KeepLooking"}) EXPECT_FALSE(Panels().Find(sold)->IsActive()) << sold;
    EXPECT_TRUE(Panels().Find("Loot")->IsActive());
    EXPECT_EQ(TextOf("Loot/Title"), "Victory") << "nobody can win it now";
    Tap("Attack");
    ASSERT_TRUE(Becomes(IsInBattle));
    EXPECT_TRUE(BattleSceneController::Instance()->IsReplay());
}

TEST(StarlogTest, ABattleReadsAsThePlayerSawIt) {
    using enum SharedModel::OutcomeType;
    const auto entryOf = [](SharedModel::OutcomeType outcome, int userId) {
        auto battle = std::make_shared<SharedModel::Battle>();
        battle->OutcomeType = outcome;
        battle->BattleShips = SharedModel::MakeList<SharedModel::BattleShip>();
        for (int side = 1; side < 3; ++side) {
            auto ship = std::make_shared<SharedModel::BattleShip>();
            ship->UserId = ship->GroupIndex = side;
            ship->WinRewards = "gas:5", ship->LoseRewards = "trophy:7";
            battle->BattleShips->push_back(ship);
        }
        return EvaluateBattleLog(battle, userId);
    };
    EXPECT_EQ(entryOf(AttackerWon, 1)->StarlogState, ResultPanelType::Win);
    EXPECT_EQ(entryOf(AttackerWon, 1)->ResultReward, "gas:5");
    EXPECT_EQ(entryOf(AttackerWon, 2)->StarlogState, ResultPanelType::Defeat);
    EXPECT_EQ(entryOf(DefenderWon, 2)->ResultReward, "gas:5");
    EXPECT_EQ(entryOf(DefenderWon, 1)->ResultReward, "trophy:7");
    EXPECT_EQ(entryOf(AttackerRetreated, 1)->StarlogState, ResultPanelType::Draw);
    EXPECT_TRUE(entryOf(AttackerRetreated, 1)->ResultReward.IsNullOrEmpty());
    EXPECT_FALSE(entryOf(AttackerWon, 3));  // none of the player's
}

}  // namespace
}  // namespace Orvane2
