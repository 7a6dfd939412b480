#include "Orvane2/Story/MissionManager.h"

#include <ranges>

#include "Orvane2/Api/BattleOperations.h"
#include "Orvane2/Characters/CharacterEntityGroundBattle.h"
#include "Orvane2/Deeds/RoomActions.h"
#include "Orvane2/GroundBattle/CharacterSelectPanel.h"
#include "Orvane2/GroundBattle/GroundBattleSceneUIController.h"
#include "Orvane2/Home/HudCells.h"
#include "Orvane2/Home/HudPopUps.h"
#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Missions/MissionsPanel.h"
#include "Orvane2/Ships/Selection.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/Apis/GalaxyMessages.h"
#include "SharedModel/Apis/MissionMessages.h"
#include "SharedModel/Constant.h"
#include "SharedModel/GameLogic/BattleDigest.h"
#include "SharedModel/GroundBattleLogic/GroundBattleLogic.h"
#include "SharedModel/Helpers/KeyOfPlayer.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/UserMission.h"
#include "TenvoEngine/Data/SaveManager.h"
#include "TenvoEngine/Widgets/Hint.h"

namespace Orvane2 {
namespace {

// The cellar of Copper Kettle, where something eats the flour.
struct MissionsTest : MenuTest {
    bool IsOpen(std::string_view panel) { return Panels().Find(panel) != nullptr; }
    void Read(std::string_view upTo) {  // the story, until a panel opens
        for (int i = 0; i < 20 && !IsOpen(upTo); ++i) {
            Tap({960, 700});
            world.Steps(10, 0.05);
        }
        ASSERT_TRUE(IsOpen(upTo));
    }
    void BeginTheBorrowedPot() { Begin("The Borrowed Pot"); }
    void Begin(std::string_view mission) {  // at the admiral's home port
        Tap("MissionsButton");
        world.Steps(20, 0.05);
        for (const auto& title : Panels().GetAllInChildren<Engine::Label>())
            if (title->Text() == mission) Tap(ScreenBounds(title->Object()).Center());
        world.Steps(10, 0.05);
        for (const auto& button : Panels().GetAllInChildren<Engine::Button>())
            if (button->Object().Name == "Start") {
                offer = button->Object().Find("Text")->Get<Engine::Label>()->Text().Value();
                Tap(ScreenBounds(button->Object()).Center());
            }
        ASSERT_TRUE(Becomes([&] { return IsOpen("StoryPanel"); }));
        world.Steps(6, 0.05);
        SavePicture("story-curtain", 1280, 720);
        Engine::Canvas::SetScreen({1920, 1080});
    }
    void AcceptTheMission() {
        Tap("MissionsButton");
        world.Steps(20, 0.05);
        Tap("Here/Content/Card/Title");
        world.Steps(10, 0.05);
        Look("missions-open");
        Look("missions-phone", 844, 390);
        Tap("Here/Content/Card/Foot/Start");
        ASSERT_TRUE(Becomes([&] { return IsOpen("StoryPanel"); }));
        Read("GroundBattleCharacterSelect");
        world.Steps(20, 0.05);
    }
    void Pick(int index) {
        const auto cells = Panels().GetAllInChildren<CrewSelectScrollCell>();
        Tap(Engine::ScreenBounds(cells.at(static_cast<size_t>(index))->Object()).Center());
        world.Steps(3, 0.05);
    }
    std::string Party() {
        std::string names;
        for (const auto& cell : Panels().GetAllInChildren<CrewSelectScrollCell>())
            if (cell->Data().Place >= 0)
                names += std::to_string(cell->Data().Place + 1) + cell->Data().Crew->CharacterName.Value() + " ";
        return names;
    }
    void GoDown() {
        ASSERT_TRUE(Becomes([&] { return IsOpen("StoryPanel"); }));
        for (int i = 0; i < 20 && !DataController::Instance()->GroundBattleResponse; ++i) {
            world.Steps(5, 0.05);
            Tap({960, 700});
        }
        ASSERT_TRUE(DataController::Instance()->GroundBattleResponse);
        alone = Core::FromJson<SharedModel::OfflineMatchMakingResponse>(
            DataController::Instance()->GroundBattleResponse->ToJson());
        ASSERT_TRUE(Becomes([] { return GroundBattleSceneUIController::Instance() != nullptr; }));
        canvas = &GroundBattleSceneUIController::Instance()->Object();
        world.Steps(2, 0.02);
    }
    void BeginTheFight() {
        ComeHome("captain");
        ASSERT_NO_FATAL_FAILURE(AcceptTheMission());
        Pick(0), Tap("Place1");
        Tap("Deploy");
        ASSERT_NO_FATAL_FAILURE(GoDown());
        GroundBattleSceneController::Instance()->BattleFinalised.Add([this](bool is) { isCounted = is; });
    }
    static SharedModel::BattleDigest Now(SharedModel::GroundBattleLogic& battle) {
        return SharedModel::BattleDigest::Of(battle.State());
    }

    std::shared_ptr<SharedModel::OfflineMatchMakingResponse> alone;
    std::string offer;              // of the mission's card
    std::optional<bool> isCounted;  // by the server, once the fight is over
};

TEST_F(MissionsTest, TheLowestOpensAsAWhole) {
    ComeHome("newcomer");
    Engine::Canvas::SetScreen({1280, 720});
    Tap("MissionsButton");
    world.Steps(20, 0.05);
    Engine::Object& lowest = Panels().GetAllInChildren<MissionCellViewController>().back()->Object();
    Tap(ScreenBounds(lowest).Center());
    world.Steps(10, 0.05);
    const Engine::Rectangle list = ScreenBounds(*Panels().Find("Missions")),
                            start = ScreenBounds(*lowest.Find("Start"));
    EXPECT_TRUE(lowest.Find("Start")->IsActive());
    EXPECT_TRUE(list.Contains(start.Min()) && list.Contains(start.Max()));
    Engine::Canvas::SetScreen({1920, 1080});
}

TEST_F(MissionsTest, NoneIsHereBeforeTheShipIsThere) {
    ComeHome("newcomer");
    Record().CurrentPlanetArrivalDate = Core::Clock::UtcNow().AddSeconds(60);
    Tap("MissionsButton");
    world.Steps(20, 0.05);
    EXPECT_TRUE(Panels().Find("Here")->Find("Empty")->IsActive());
    PassTime(60);  // it arrives meanwhile
    world.Steps(20, 0.05);
    EXPECT_FALSE(Panels().Find("Here")->Find("Empty")->IsActive());
}

TEST_F(MissionsTest, WhatAnotherDeviceEndsIsNotOfferedAnyMore) {
    ComeHome("newcomer");
    Tap("MissionsButton");
    world.Steps(20, 0.05);
    const auto first = [&] { return PartOf(Panels(), "Here/Content/Card/Title").Get<Engine::Label>()->Text(); };
    const Core::Text training = first();
    Tap(ScreenBounds(Panels().GetAllInChildren<MissionCellViewController>()[1]->Object()).Center());
    LocalServer::TestPlayer other(server, GetDeviceKey());
    SharedModel::AcceptMissionRequest accept;
    accept.MissionDesignId = 75;
    SharedModel::FinalizeBattleRequest end;
    end.BattleId = other.Ask(accept).MissionBattleData->Battle->Id;
    EXPECT_TRUE(other.Ask(end).IsSuccess());
    EXPECT_TRUE(Becomes([&] { return first() != training; }));
    EXPECT_TRUE(PartOf(Panels(), "Here/Content/Card/Foot").IsActive()) << "the one below it stays unfolded";
}

TEST_F(MissionsTest, WhoeverHasPlayedOftenEnoughTodayReadsSo) {
    constexpr int HarbourWatch = 3;
    ComeHome("captain");
    const SharedModel::MissionDesign& mission = *SharedModel::MissionDesign::FindById(HarbourWatch);
    const auto played = std::make_shared<SharedModel::UserMission>();
    played->MissionDesignId = mission.Id, played->AcceptDate = Core::Clock::UtcNow();
    played->IsFinished = true, played->AttemptTimesToday = mission.MaxAttemptsPerDay;
    Record().UserMissions.Set(1, played);
    MissionManager::Instance()->AcceptMission(&mission);
    EXPECT_NE(Alert().find("That is enough for today: 3 times."), std::string::npos);
}

TEST_F(MissionsTest, AMissionLeadsIntoABattleThatTakesItsCourseAndBackToItsStory) {
    ComeHome("captain");
    ASSERT_NO_FATAL_FAILURE(AcceptTheMission());
    auto& choice = *TenvoEngine::MenuPanelController::GetOpenMenuPanelOfType<GroundBattleCharacterSelectPanel>();
    const std::string task = TextOf("Description");
    choice.Init(task, 4);  // as a host's own mission may have it
    Engine::Canvas::SetScreen({568, 320});
    Engine::Canvas::SetDensity(160);
    world.Steps(2, 0.05);
    EXPECT_LE(ScreenBounds(choice.deployButton->Object()).Max().x, 568);
    Engine::Canvas::SetDensity(0);
    Engine::Canvas::SetScreen({1920, 1080});
    choice.Init(task, 3);
    Pick(0), Tap("Place1");
    Pick(1), Tap("Place2");
    const std::string before = Party();
    Tap("Place1");  // the two change places
    EXPECT_NE(Party(), before);
    EXPECT_EQ(Party().size(), before.size());
    Pick(2), Tap("Place3");
    choice.Init(task, 4);
    Pick(3), Tap("Place4");
    Tap("Deploy");
    EXPECT_NE(Alert().find("Not so many can go."), std::string::npos);
    TenvoEngine::AlertController::HideAllAlerts();
    Wait(ListActiveLeagueSeasons());      // it has also told where the story stands
    choice.OnDeploymentPositionClick(3);  // the others are still there
    choice.Init(task, 3);
    Look("ground-choice");
    const Engine::Vector2 strength =
        ScreenBounds(choice.Object().GetAllInChildren<CharacterStatusGraphLabel>().front()->Object()).Center();
    Tap(strength);
    world.Steps(10, 0.05);  // a second tap at once would be a hasty one
    EXPECT_EQ(TextOf("StatDetailsPopUp/Plate/Head/Title"), "Strength");
    Tap(strength);
    world.Steps(1);
    EXPECT_FALSE(choice.Object().Find("StatDetailsPopUp"));
    Look("ground-choice-phone", 844, 390);
    Look("ground-choice-small-phone", 568, 320);
    Tap("Deploy");
    ASSERT_NO_FATAL_FAILURE(GoDown());

    SharedModel::BattleCourse unseen, seen;
    GroundBattleSceneController& scene = *GroundBattleSceneController::Instance();
    scene.BattleFrameHandler().OnBattleTimerUpdated.Add([&](float) {
        if (scene.GameLogic().State().IsSecondFrame()) seen.push_back(Now(scene.GameLogic()));
    });
    constexpr int SecondWave = 1304;
    bool isLate = false;
    std::optional<ResultPanelType> result;
    scene.BattleEnded.Add([&](ResultPanelType end) { result = end; });
    world.Steps(20, 0.05);
    Look("ground-phone", 844, 390);
    Engine::Canvas::SetDensity(160);
    for (const Engine::Vector2 phone : {Engine::Vector2(390, 844), Engine::Vector2(667, 375)}) {
        constexpr float Shoulder = 8;
        Engine::Canvas::SetScreen(phone);
        world.Steps(2, 0.02);
        for (const auto& places : {scene.ownCharacterContainers, scene.enemyCharacterContainers})
            for (const auto& place : places)
                for (const float side : {-Shoulder, Shoulder}) {
                    const Engine::Vector3 edge = place->WorldPosition() + Engine::Vector3(side, 0, 0);
                    const float x = scene.mainCamera->WorldToViewportPoint(edge).x;
                    EXPECT_TRUE(x > 0 && x < 1) << place->Name << " at " << phone.x;
                }
    }
    Engine::Canvas::SetDensity(0);
    Engine::Canvas::SetScreen({1920, 1080});
    world.Steps(1, 0.02);
    const auto* const picked = dynamic_cast<CharacterEntityGroundBattle*>(Selection::Picked());
    ASSERT_TRUE(picked);
    const SharedModel::Character& first = *scene.CurrentUserPlayer().TryGetCharacter(picked->CharacterModel()->Id);
    bool hasSteppedBack = first.GroundBattlePositionIndex == 1;
    EXPECT_FALSE(hasSteppedBack);
    Tap("StepBack");
    for (int i = 0; i < 4000 && !result; ++i) {
        if (i % 10 == 0) Wait(ListActiveLeagueSeasons());  // time runs fast here, and the server must keep up
        world.Steps(1, i % 3 ? 0.1 : 0.03);                // at any frame rate
        if (i == 90) SavePicture("ground", 1280, 720);
        if (scene.GetCharacterEntity(SecondWave) && !std::exchange(isLate, true)) {
            world.Steps(10, 0.05);
            EXPECT_EQ(canvas->Find("WaveBeaten/Text")->Get<Engine::Label>()->Text(), "Wave 1 of 2 beaten");
            SavePicture("ground-wave-beaten", 1280, 720);
            world.Steps(50, 0.05);
            SavePicture("ground-second-wave", 1280, 720);
        }
        hasSteppedBack |= first.GroundBattlePositionIndex == 1;
    }
    ASSERT_TRUE(result);
    EXPECT_TRUE(hasSteppedBack);
    SharedModel::GroundBattleLogic fight(alone->Battle, alone->BattleShipDetails);
    for (const auto& [frame, order] : first.GBChangePositionManualCommands)
        fight.State().AttackingPlayers.front()->File(order);
    while (!fight.IsEnd()) {
        fight.RunFrame();
        if (fight.State().IsSecondFrame()) unseen.push_back(Now(fight));
    }
    EXPECT_EQ(SharedModel::DifferenceBetween(seen, SharedModel::TextOf(unseen)), "");
    for (const std::string& line : world.Log()) EXPECT_EQ(line.find("A view"), std::string::npos) << line;

    const auto prompt = [&] { return canvas->Find("Prompt/Text")->Get<Engine::Label>()->Text(); };
    world.Steps(60, 0.1);
    ASSERT_TRUE(Becomes([&] { return prompt() == "Tap to continue"; }));
    world.Steps(10, 0.1);
    SavePicture("ground-end", 1280, 720);
    Engine::Canvas::SetScreen({1920, 1080});
    world.Steps(1);
    Tap({960, 540});
    ASSERT_TRUE(Becomes([] { return MainSceneController::Instance() != nullptr; }));
    canvas = &MainSceneUIController::Instance()->Object();
    world.Steps(30, 0.1);
    EXPECT_TRUE(IsOpen("StoryPanel"));
    SavePicture("story-after", 1280, 720);
}

TEST_F(MissionsTest, ACrewThatRetreatsComesHomeAndTheStoryGoesOn) {
    ComeHome("captain");
    ASSERT_NO_FATAL_FAILURE(AcceptTheMission());
    Escape();  // nobody feels like it yet
    EXPECT_FALSE(IsOpen("GroundBattleCharacterSelect"));
    EXPECT_EQ(MissionManager::Instance()->CurrentState(), MissionState::Idle);
    ASSERT_NO_FATAL_FAILURE(AcceptTheMission());
    Pick(0), Tap("Place1");
    Tap("Deploy");
    ASSERT_NO_FATAL_FAILURE(GoDown());
    world.Steps(20, 0.05);
    Tap("Retreat");
    EXPECT_NE(Alert().find("Retreat?"), std::string::npos);
    Answer("Yes");
    const auto textOf = [&](std::string_view label) { return canvas->Find(label)->Get<Engine::Label>()->Text(); };
    ASSERT_TRUE(Becomes([&] { return textOf("Prompt/Text") == "Tap to continue"; }));
    EXPECT_EQ(textOf("Outcome/Title"), "Draw");
    EXPECT_EQ(textOf("Spoils/Spoil/Reward/Amount"), "0");
    world.Steps(10, 0.1);
    Tap({960, 540});
    ASSERT_TRUE(Becomes([] { return MainSceneController::Instance() != nullptr; }));
    canvas = &MainSceneUIController::Instance()->Object();
    DoPvP(nullptr, true);
    world.Steps(30, 0.1);
    EXPECT_FALSE(IsOpen("StoryPanel")) << "A duel would cut it off.";
    Tap("Leave");
    EXPECT_TRUE(Becomes([&] { return IsOpen("StoryPanel"); }));
    EXPECT_TRUE(Wait(DataController::Instance()->QueryBattleHistory(true))->empty());  // nobody could see it again
}

TEST_F(MissionsTest, AStoryFollowsNobodyToTheBar) {
    constexpr int SomethingInTheFlour = 2;
    ComeHome("captain");
    MissionManager::Instance()->AcceptMission(SharedModel::MissionDesign::FindById(SomethingInTheFlour));
    TenvoEngine::GameSceneController::CurrentSceneController()->LoadNextScene("CharacterDrawScene");
    ASSERT_TRUE(Becomes([] { return !MainSceneController::Instance(); }));
    EXPECT_TRUE(Becomes(
        [] { return DataController::Instance()->GetUserMissionByMissionDesignId(SomethingInTheFlour) != nullptr; }));
    world.Steps(10, 0.05);
    EXPECT_FALSE(world.FindFirst<StoryPanelController>());
}

TEST_F(MissionsTest, AFightThatEndedWithoutTheServerCountsAtHome) {
    ASSERT_NO_FATAL_FAILURE(BeginTheFight());
    server.Kill();
    for (int i = 0; i < 8000 && !isCounted; ++i) world.Steps(1, 0.1);
    ASSERT_EQ(isCounted, false);
    server.Start();
    Restart();
    EXPECT_TRUE(Becomes([&] { return IsOpen("StoryPanel"); }));
}

TEST_F(MissionsTest, WhoClosesTheGameRightAfterAFightHearsHowTheStoryGoesOn) {
    ASSERT_NO_FATAL_FAILURE(BeginTheFight());
    for (int i = 0; i < 8000 && !isCounted; ++i) {
        if (i % 10 == 0) Wait(ListActiveLeagueSeasons());
        world.Steps(1, 0.1);
    }
    ASSERT_EQ(isCounted, true);
    Restart();
    EXPECT_TRUE(Becomes([&] { return IsOpen("StoryPanel"); }));
    const std::string kept = SharedModel::KeyOfPlayer("UnsettledBattle");
    EXPECT_TRUE(Becomes([&] { return !TenvoEngine::SaveManager::HasKey(kept); })) << "it is told once";
}

// The story was dropped elsewhere.
TEST_F(MissionsTest, TheEndOfAForgottenBattleIsKeptNoLongerAndNobodyIsTold) {
    ComeHome("newcomer");
    constexpr int forgotten = 4711;
    KeepEndOfBattle(forgotten, {});
    const std::string kept = SharedModel::KeyOfPlayer("UnsettledBattle");
    ASSERT_TRUE(TenvoEngine::SaveManager::HasKey(kept));
    FinaliseKeptBattle();
    EXPECT_TRUE(Becomes([&] { return !TenvoEngine::SaveManager::HasKey(kept); }));
    world.Steps(10, 0.05);
    const auto* const alert = world.FindFirst<TenvoEngine::SimpleAlert>();
    EXPECT_FALSE(alert && alert->IsShown());
}

TEST_F(MissionsTest, AStoryIsReadAnsweredAndPaysWhatItPromised) {
    ComeHome("admiral");
    ASSERT_NO_FATAL_FAILURE(BeginTheBorrowedPot());
    const int before = Record().TotalKorrin(), ore = Record().TotalMinerals();
    int questions = 0, promised = 0, paid = 0;
    const auto price = [](const auto& answer) {
        return SharedModel::ParseObject::Parse(answer->Data().CostString).Mineral();
    };
    for (int i = 0; i < 200 && IsOpen("StoryPanel"); ++i) {
        world.Steps(5, 0.05);
        StoryPanelController* const panel = Panels().GetInChildren<StoryPanelController>();
        if (!panel) continue;
        const auto answers = panel->Object().GetAllInChildren<StoryDialogueOptionCell>();
        if (answers.empty()) {
            Tap({960, 400});
            continue;
        }
        EXPECT_EQ(Record().TotalMinerals(), ore - paid) << "what the next answer can cost";
        StoryDialogueOptionCell& answer = **std::ranges::max_element(answers | std::views::reverse, {}, price);
        ASSERT_TRUE(answer.interactable);
        paid += price(&answer);
        const std::string picture = "story-question" + std::to_string(++questions);
        Look(picture);
        Look(picture + "-phone", 844, 390);
        promised += SharedModel::ParseObject::Parse(answer.Data().RewardString).Korrin();
        Tap(ScreenBounds(answer.Object()).Center());
        ASSERT_TRUE(Becomes([&] { return !panel->Object().GetInChildren<StoryDialogueOptionCell>(); }));
        if (questions == 1) {
            Escape();
            ASSERT_NO_FATAL_FAILURE(BeginTheBorrowedPot());
            world.Steps(20, 0.05);
            EXPECT_NE(Engine::WordsOfScreen().find("The otter shows you"), std::string::npos) << "nothing is skipped";
        }
        if (!promised) continue;
        Restart();  // in the middle of the last words
        ASSERT_TRUE(Becomes([&] { return IsOpen("StoryPanel"); }));
    }
    EXPECT_GT(promised, 0);
    EXPECT_FALSE(IsOpen("StoryPanel"));
    Restart();
    world.Steps(30, 0.1);
    EXPECT_FALSE(IsOpen("StoryPanel")) << "it is told once";
    EXPECT_EQ(Record().TotalKorrin(), before + promised);
    EXPECT_EQ(MissionManager::Instance()->CurrentState(), MissionState::Idle);
}

// Each face, somebody of every build, and a stage without anybody.
TEST_F(MissionsTest, WhoeverSpeaksHasAFace) {
    constexpr int GullRock = 1, Pipes = 4, OldTern = 190, Sedge = 572;
    ComeHome("admiral");
    const SharedModel::MissionDesign &mission = *SharedModel::MissionDesign::FindById(GullRock),
                                     &pipes = *SharedModel::MissionDesign::FindById(Pipes);
    const auto show = [&](const SharedModel::MissionDesign& mission, const SharedModel::StoryNode& node,
                          const std::string& picture) {
        MainSceneUIController::Instance()->OpenMenuPanel<StoryPanelController>([&](StoryPanelController& panel) {
            panel.StartStoryDialogue(&mission, std::make_shared<SharedModel::StoryNode>(node), false);
        });
        world.Steps(40, 0.05);
        Look(picture);
        CloseAll();
    };
    using enum SharedModel::EmotionAnimationType;
    SharedModel::StoryNode node = *mission.FirstNode();
    for (const auto emotion : {Idle, Excited, Angry, Surprised, Happy, Annoyed})
        for (const int speaker : {OldTern, Sedge}) {
            node.EmotionAnimationType = emotion;
            node.NpcDesignId = speaker;
            show(mission, node, "story-" + std::string(Core::EnumName(emotion)) + std::to_string(speaker));
        }
    node.UiEffects = {{SharedModel::UiEffectType::FlashingRedBorder, 10}, {SharedModel::UiEffectType::ScreenShake, 10}};
    show(mission, node, "story-alarm");
    show(pipes, *pipes.FirstNode(), "story-nobody");
    MainSceneUIController::Instance()->OpenMenuPanel<StoryPanelController>([&](StoryPanelController& panel) {
        panel.StartStoryDialogue(&mission, std::make_shared<SharedModel::StoryNode>(node), true);
        EXPECT_TRUE(panel.IsTyping()) << "nobody waits for the curtain";
        const Engine::Image& scenery = *panel.conversationDialogueController->currentBackgroundImage;
        const Core::Text before = scenery.Picture();
        constexpr int Unknown = 999999;
        panel.SetBackgroundImage(Unknown);
        EXPECT_EQ(scenery.Picture(), before) << "what cannot be had leaves it";
    });
    CloseAll();

    const SharedModel::StoryNode& question = *mission.GetNode("match");
    std::vector<SharedModel::StoryLinkage> answers = question.NodeLinkages;
    answers.push_back({.NextNodeId = "CancelOption", .OptionTitle = "Leave for now."});
    MainSceneUIController::Instance()->OpenMenuPanel<StoryPanelController>([&](StoryPanelController& panel) {
        panel.StartStoryDialogue(&mission, std::make_shared<SharedModel::StoryNode>(question), false);
        panel.DisplayOptions(answers);
    });
    Look("story-four-answers");
    Look("story-four-answers-phone", 844, 390);
    Engine::Canvas::SetDensity(96);  // of a desk
    for (const Engine::Vector2 window : {Engine::Vector2(667, 375), {700, 700}, {600, 960}}) {
        Engine::Canvas::SetScreen(window);
        world.Steps(2);
        EXPECT_EQ(FaultsOf(Panels()), "") << window.x;
    }
    Engine::Canvas::SetDensity(0);
    CloseAll();

    SharedModel::StoryNode end = question;
    end.RewardString = "gas:1500|korrin:60";
    MainSceneUIController::Instance()->OpenMenuPanel<StoryPanelController>([&](StoryPanelController& panel) {
        panel.StartStoryDialogue(&mission, std::make_shared<SharedModel::StoryNode>(end), false);
        panel.DisplayClickContinue("Sail on", [] {});
    });
    Look("story-gains");
    Look("story-gains-phone", 844, 390);
}

TEST_F(MissionsTest, ABattleThatAnotherDeviceHasBegunAnewIsToldAgain) {
    ComeHome("admiral");
    ASSERT_NO_FATAL_FAILURE(Begin("First Shots"));
    SharedModel::AcceptMissionRequest accept;
    accept.MissionDesignId = 75;
    const int anew = LocalServer::TestPlayer(server, GetDeviceKey()).Ask(accept).MissionBattleData->Battle->Id;
    const auto awaited = [&] {
        return DataController::Instance()->GetUserMissionByMissionDesignId(75)->CurrentMissionBattleId.value_or(0);
    };
    ASSERT_TRUE(Becomes([&] { return awaited() == anew; }));
    for (int i = 0; i < 50 && awaited() == anew; ++i) {
        Tap({960, 400});
        world.Steps(5, 0.05);
    }
    ASSERT_TRUE(Becomes([&] { return awaited() != anew && IsOpen("StoryPanel"); })) << "nobody fights in vain";
}

TEST_F(MissionsTest, TheOnlyDroneIsSentAwayWithOpenEyes) {
    constexpr int DigHere = 5, NextPlanet = 12;
    ComeHome("newcomer");
    SharedModel::GoToRequest trip;
    trip.TargetPlanetId = NextPlanet;
    ASSERT_TRUE(LocalServer::TestPlayer(server, GetDeviceKey()).Ask(trip).IsSuccess());
    PassTime(60);
    ASSERT_TRUE(Becomes([&] { return Record().CurrentPlanetId == NextPlanet && !Record().IsTravelling(); }));
    MissionManager::Instance()->AcceptMission(SharedModel::MissionDesign::FindById(DigHere));
    const auto read = [&](auto until) {
        for (int i = 0; i < 50 && !until(); ++i) Tap({960, 400}), world.Steps(5, 0.05);
        ASSERT_TRUE(until());
    };
    const auto answers = [&] { return Panels().GetAllInChildren<StoryDialogueOptionCell>(); };
    ASSERT_NO_FATAL_FAILURE(read([&] { return answers().size() == 2; }));
    Look("story-dig");
    Tap(ScreenBounds(answers().back()->Object()).Center());
    ASSERT_TRUE(Becomes([&] { return !IsOpen("StoryPanel"); }));

    const auto cell = ResourcePanelCell::ResourcePanelCellByType(SharedModel::ResourceType::ConstructionDrone);
    Tap(ScreenBounds(cell->Object()).Center());
    world.Steps(10, 0.05);
    SavePicture("drones-dig", 1920, 1080);
    HudPopUp::CloseCurrentPopUpPanel();
    const auto drone = Deeds::FreeADrone();
    EXPECT_NE(Alert().find("still digging"), std::string::npos);
    EXPECT_FALSE(Wait(drone));
    TenvoEngine::AlertController::HideAllAlerts();
    Tap("MissionsButton");
    world.Steps(20, 0.05);
    const auto reason = [&] {
        for (const auto& card : Panels().GetAllInChildren<MissionCellViewController>())
            if (card->Data()->Id == DigHere)
                return card->Object().Find("Start")->Get<TenvoEngine::DisabledReason>()->Reason();
        return std::string("There is no card.");
    };
    EXPECT_EQ(reason(), "Your drone is still digging.");
    PassTime(SharedModel::Constant::MiningResourceTimeNeededInMinutes * 60);
    EXPECT_TRUE(Becomes([&] { return reason().empty(); })) << "also on a list that is open already";
    EXPECT_TRUE(Wait(Deeds::FreeADrone()));
}

TEST_F(MissionsTest, AnAnswerThatIsRefusedHoldsNobody) {
    ComeHome("admiral");
    ASSERT_NO_FATAL_FAILURE(BeginTheBorrowedPot());
    EXPECT_EQ(offer, "Start");
    const auto answer = [&] { return Panels().GetInChildren<StoryDialogueOptionCell>(); };
    const auto readUntilAsked = [&] {
        for (int i = 0; i < 50 && !answer(); ++i) {
            Tap({960, 400});
            world.Steps(5, 0.05);
        }
        ASSERT_TRUE(answer());
    };
    ASSERT_NO_FATAL_FAILURE(readUntilAsked());
    const std::string before = answer()->Data().NextNodeId.Value();
    LocalServer::TestPlayer tablet(server, GetDeviceKey());  // on which the same player is further
    SharedModel::ChooseOptionRequest choice;
    choice.MissionDesignId = 201;
    choice.UserMissionId = DataController::Instance()->GetUserMissionByMissionDesignId(201)->Id;
    choice.NextNodeId = before;
    ASSERT_TRUE(tablet.Ask(choice).IsSuccess());
    Tap(ScreenBounds(answer()->Object()).Center());
    EXPECT_NE(Alert(), "");
    TenvoEngine::AlertController::HideAllAlerts();
    EXPECT_TRUE(Becomes([&] { return !answer() || answer()->Data().NextNodeId != before; }));
    ASSERT_NO_FATAL_FAILURE(readUntilAsked());
    EXPECT_NE(answer()->Data().NextNodeId, before);  // the next question
    Escape();
    EXPECT_FALSE(IsOpen("StoryPanel"));
    EXPECT_EQ(MissionManager::Instance()->CurrentState(), MissionState::Idle);

    // There it comes to its end.
    ASSERT_NO_FATAL_FAILURE(BeginTheBorrowedPot());
    EXPECT_EQ(offer, "Go on");
    ASSERT_NO_FATAL_FAILURE(readUntilAsked());
    for (choice.NextNodeId = answer()->Data().NextNodeId; !choice.NextNodeId.IsNull();) {
        const auto next = tablet.Ask(choice);
        ASSERT_TRUE(next.IsSuccess());
        const auto& ways = next.StoryNodes.back()->NodeLinkages;
        choice.NextNodeId = ways.empty() ? nullptr : ways.front().NextNodeId;
    }
    Tap(ScreenBounds(answer()->Object()).Center());
    EXPECT_NE(Alert(), "");
    TenvoEngine::AlertController::HideAllAlerts();
    EXPECT_TRUE(Becomes([&] { return !IsOpen("StoryPanel"); }));
}

TEST_F(MissionsTest, WhoeverLeavesAStoryNeedNotWaitForTheServer) {
    ComeHome("admiral");
    ASSERT_NO_FATAL_FAILURE(BeginTheBorrowedPot());
    const auto answer = [&] { return Panels().GetInChildren<StoryDialogueOptionCell>(); };
    for (int i = 0; i < 50 && !answer(); ++i) Tap({960, 400}), world.Steps(5, 0.05);
    ASSERT_TRUE(answer());
    LoseServer();
    MissionManager::Instance()->SelectOption(answer()->Data());
    MissionManager::Instance()->SelectOption({.NextNodeId = "CancelOption"});
    world.Steps(20, 0.05);
    EXPECT_FALSE(IsOpen("StoryPanel"));
    EXPECT_EQ(MissionManager::Instance()->CurrentState(), MissionState::Idle);
    MissionManager::Instance()->AcceptMission(SharedModel::MissionDesign::FindById(201));
    server.Start();
    EXPECT_TRUE(Becomes([&] { return IsOpen("StoryPanel"); })) << "they have thought better of it";
    EXPECT_TRUE(Becomes([&] {
        return std::ranges::any_of(Panels().GetAllInChildren<Engine::Label>(), [](const auto& label) {
            return label->Text().Value().starts_with("I was with my soup");
        });
    })) << "and miss nothing of what followed their answer";
}

TEST_F(MissionsTest, AStoryGoesOnAfterItsBattleAndAfterARestartInTheMiddleOfIt) {
    ComeHome("newcomer");
    const auto fight = [&] {
        Tap("MissionsButton");
        world.Steps(20, 0.05);
        Tap("Here/Content/Card/Title");
        world.Steps(5, 0.05);
        Tap("Here/Content/Card/Foot/Start");
        ASSERT_TRUE(Becomes([&] { return IsOpen("StoryPanel"); }));
        for (int i = 0; i < 50 && !BattleSceneController::Instance(); ++i) {
            if (IsOpen("StoryPanel")) Tap({960, 400});
            world.Steps(10, 0.05);
        }
        ASSERT_TRUE(BattleSceneController::Instance());
    };
    ASSERT_NO_FATAL_FAILURE(fight());
    Restart();
    ASSERT_NO_FATAL_FAILURE(fight());
    Wait(FinaliseBattle(BattleSceneController::Instance()->GameState().Battle->Id, {}));
    BattleSceneController::Instance()->GoBackMainScene();
    ASSERT_TRUE(Becomes([] { return MainSceneController::Instance() != nullptr; }));
    canvas = &MainSceneUIController::Instance()->Object();
    EXPECT_TRUE(Becomes([&] { return IsOpen("StoryPanel"); }));
    Restart();
    EXPECT_TRUE(Becomes([&] { return IsOpen("StoryPanel"); })) << "nobody has read yet how it ends";

    server.PassTime(86400);  // until then its attempts count
    bool isDropped = false;
    MissionManager::Instance()->DropMissionForDebugUse(0, [&] { isDropped = true; }, true);
    EXPECT_TRUE(Becomes([&] { return isDropped; }));
    EXPECT_TRUE(Record().UserMissions.empty());
}

}  // namespace
}  // namespace Orvane2
