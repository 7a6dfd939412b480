/*
 * Measures the game as a player meets it at home: the way in for a newcomer, the ship, the hall,
 * the drinks, stories and the guide, and the memory that long play takes. The benchmarks start
 * from the admiral's settled home or from an empty account, go to another scene where needed, and
 * wait by stepping until what they need is there. Some results are times on the clock, others are
 * game seconds or frames. The memory benchmarks repeat an action a few times first and report only
 * what is added after that.
 */
#include <chrono>
#include <cmath>

#include "AdmiralAtHome.h"
#include "Orvane2/Characters/CharacterAtlasController.h"
#include "Orvane2/Characters/Walkers.h"
#include "Orvane2/Effects/ParticleManager.h"
#include "Orvane2/Helpers/GuideRequireObject.h"
#include "Orvane2/Lobby/CharacterCustomisation.h"
#include "Orvane2/Lobby/DrinkMenu.h"
#include "Orvane2/Lobby/LobbyPlayerManager.h"
#include "Orvane2/Lobby/LobbyScene.h"
#include "Orvane2/Lobby/TraitPanel.h"
#include "Orvane2/Story/GuideManager.h"
#include "Orvane2/Story/StoryPanel.h"
#include "SharedModel/Apis/SessionMessages.h"
#include "SharedModel/Helpers/ChannelNameHelper.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/Ship/ShipResources.h"
#include "SharedModel/Models/User/LobbyUser.h"
#include "TenvoEngine/Widgets/Typewriter.h"

namespace Orvane2 {
namespace {

// Answers at once whatever they are asked, until they are at home.
struct Newcomer : AtTheWindow {
    // An empty account leads to the lobby instead of home, so this waits for the lobby's
    // controller.
    Newcomer() : AtTheWindow("") {
        StepUntil([] { return LobbySceneController::Instance() != nullptr; });
    }
    // Does one thing a call, judged by what the screen shows at that moment, so the caller has to
    // repeat it until home is reached. The name panel is asked about before the other menus, and
    // the door is tried only when no menu is open.
    void Answer() {
        LobbySceneUIController* const screen = LobbySceneUIController::Current();
        // Without a screen or a figure of one's own there is nothing to touch, so only a frame
        // passes.
        if (!screen || !LobbySceneController::Instance()->LocalPlayerEntity()) return Frame(1.0 / 60);
        if (screen->userNamePanel->IsActive()) {
            auto& name = *screen->userNamePanel->GetInChildren<Engine::TextField>();
            // Filled in only while empty, since this branch is taken again as long as the panel
            // stays open.
            if (name.Value().empty()) name.SetValue("Pim");
            return Touch(*screen, "Sign");
        }
        if (screen->HasMenuPanelOpen()) return Touch(*screen, screen->Object().Find("Woman") ? "Woman" : "Confirm");
        const bool hasWashed = screen->CurrentTutorialPhase() == OnBoardingPhase::SelectShip;
        // Which door it is depends on the phase of the tutorial. The place is one in the world,
        // and the camera turns it into a place on the screen anew at each call, as the view may
        // have moved.
        const Engine::Vector3 door(hasWashed ? -18.5f : 115, 0, 52);
        Tap(Engine::Vector2(GameScene::Current()->mainCamera->WorldToScreenPoint(door)));
    }
    void Touch(GameScreen& screen, std::string_view button) {
        // Goes through a real tap at the middle of the button, so anything lying above it would
        // catch the touch as it does for a player.
        if (const Engine::Object* const found = screen.Object().Find(button)) Tap(ScreenBounds(*found).Center());
    }
};

// The last one on the menu.
DrinkMenuScrollCell* CheapestDrink() {
    const auto drinks = GameScreen::Current()->Object().GetAllInChildren<DrinkMenuScrollCell>();
    // Null while the menu is still empty, which the benchmark uses to wait for it.
    return drinks.empty() ? nullptr : drinks.back().TryGet();
}

}  // namespace

PROMISE("our own work for a frame of the home scene with the admiral's ship", "ms", 4) {
    AdmiralAtHome home;
    return Benchmarks::Microseconds([&] { home.Work(); }) / 1000;
}

PROMISE("what a newcomer waits from the first picture to home", "s", 15) {
    Newcomer newcomer;
    // Game time, so the pauses for the server are not in it. A newcomer who is not home after 100
    // s is given up, and the result is then at least that.
    const double start = newcomer.World.Time();
    while (!MainSceneController::Instance() && newcomer.World.Time() < start + 100) {
        newcomer.Answer();
        std::this_thread::sleep_for(std::chrono::milliseconds(5));  // the server answers in its own time
    }
    return newcomer.World.Time() - start;
}

PROMISE("our own work for a frame of the hall with 40 named people who walk", "ms", 2) {
    AdmiralAtHome guest;
    LoadGameScene("LobbyScene");
    guest.StepUntil(
        [] { return LobbyPlayerManager::Instance() && LobbyPlayerManager::Instance()->CurrentPlayerEntity(); });
    // Takes the push by value, as the channel is written into it. The message then goes to the
    // handler of its kind as text, like one that came from the server.
    const auto tell = [](SharedModel::SubscribeToLobbyResponse push, SharedModel::WssMessageType kind) {
        push.MessageArgument = SharedModel::ChannelNameHelper::LobbyChannel();
        Pushes(kind)({.Kind = kind, .Channel = push.MessageArgument, .Json = push.ToJson()});
    };
    SharedModel::SubscribeToLobbyResponse hall;
    for (int i = 0; i < 40; ++i) {
        const auto& somebody = hall.LobbyUsers.emplace_back(std::make_shared<SharedModel::LobbyUser>());
        somebody->UserId = 9'000'000 + i;
        somebody->UserName = "Guest " + std::to_string(i);
        somebody->CaptainDesignId = 493;
    }
    tell(hall, SharedModel::WssMessageType::SUBSCRIBE);
    // Ten seconds for the guests to appear and be dressed, then the drawings are waited for.
    for (int i = 0; i < 100; ++i) guest.Frame(0.1);
    Engine::Drawing::WaitForAll();
    int frame = 0;
    return Benchmarks::Microseconds([&] {
               // Each of them turns to another place every two seconds.
               if (++frame % 3 == 0) {
                   SharedModel::SubscribeToLobbyResponse step;
                   // Every third frame moves one guest, so all 40 have had their turn after 120
                   // frames, which is two seconds.
                   step.User = hall.LobbyUsers[static_cast<size_t>(frame / 3 % 40)];
                   // The side changes every 120 frames, so each guest has to cross the hall again.
                   // Frame 63 sends guest 21 to -140, 0, -27.
                   step.User->UserPosition = {frame / 120 % 2 ? 140.0 : -140.0, 0, frame % 60 - 30.0};
                   tell(step, SharedModel::WssMessageType::UPDATE_LOCATION);
               }
               guest.Work();
           }) /
           1000;
}

PROMISE("from the touch of a drink to the shadow behind the door", "s", 0.1) {
    using Clock = std::chrono::steady_clock;
    AdmiralAtHome guest;
    LoadGameScene("CharacterDrawScene");
    guest.StepUntil([] { return CheapestDrink() != nullptr; });
    // One frame more, so that the menu has been drawn before the clock starts.
    guest.Frame(0.1);
    const auto touched = Clock::now();
    CheapestDrink()->CellClicked();
    // The wait sleeps 2 ms a round, and this is part of the result.
    guest.StepUntil([] { return Engine::World::Current().FindFirst<CharacterEntityDraw>() != nullptr; });
    guest.Frame(1.0 / 60);
    return std::chrono::duration<double>(Clock::now() - touched).count();
}

PROMISE("from the touch of a trait to the dressed figure", "frames", 1) {
    AdmiralAtHome guest;
    LoadGameScene("LobbyScene");
    guest.StepUntil(
        [] { return LobbyPlayerManager::Instance() && LobbyPlayerManager::Instance()->CurrentPlayerEntity(); });
    guest.World.FindFirst<CharacterCustomisationController>()->RejoinWithGender(SharedModel::GenderType::Female);
    for (int i = 0; i < 20; ++i) guest.Frame(0.1);
    const auto& figure = *LobbyPlayerManager::Instance()->CurrentPlayerEntity()->CharacterAtlasController();
    int most = 0;
    for (const auto& cell : GameScreen::Current()->Object().GetAllInChildren<TraitPieceCell>()) {
        cell->CellClicked();
        int frames = 0;
        // Counts at least one frame for each trait and stops at 100 if the figure never takes it
        // on. The slowest trait decides.
        do guest.Frame(1.0 / 60), ++frames;
        while (figure.CharacterLook().SkinColorCharacterTraitDesignId != cell->Data()->Id && frames < 100);
        most = std::max(most, frames);
    }
    // Without a single trait to click nothing was measured, and infinity says so where 0 would
    // look like a success.
    return most ? most : INFINITY;
}

PROMISE("35 drops on their way to the store, more for each frame", "ms", 0.3) {
    AdmiralAtHome home;
    // The average over 110 frames, with the start of the effect included. Called with 0 drops it
    // goes the same way, so the difference between both is what the drops cost.
    const auto microseconds = [&](int drops) {
        constexpr int Frames = 110;  // until the last one has arrived
        return Benchmarks::Microseconds([&] {
                   ParticleManager::CreateUIResourceCollectionEffect(SharedModel::ResourceType::Mineral, drops,
                                                                     {30, 20, 0});
                   for (int i = 0; i < Frames; ++i) {
                       home.World.Step(1.0 / 60);
                       std::vector<const Engine::DrawList*> lists;
                       Engine::Canvas::DrawAll(lists);
                   }
               }) /
               Frames;
    };
    const double atRest = microseconds(0);
    return (microseconds(35) - atRest) / 1000;
}

PROMISE("the target of a step of the guide, found and lit among 300 marks", "ms", 0.1) {
    constexpr int Missions = 2003;  // its first step lights a button
    AdmiralAtHome home;
    // Marks without an action or a position: the guide has to look through them but can never
    // choose one.
    for (int i = 0; i < 300; ++i)
        AddGuideRequireObject(Engine::Object::Create("Mark", &MainSceneUIController::Instance()->Object()),
                              TutorialGuideActionType::None, TargetPosition::None, {});
    Others().Guide->StartGuide(*SharedModel::MissionDesign::FindById(Missions));
    for (int i = 0; i < 60; ++i) home.Frame(1.0 / 60);
    // If no guide shows, Update would have nothing to light and be fast for the wrong reason.
    if (!Others().Guide->GuideShowing()) return INFINITY;
    const double lit = Benchmarks::Microseconds([] { GuideManager::Instance()->Update(); }) / 1000;
    // Ended before the return, so that no guide is still running when the home is taken down.
    Others().Guide->EndGuide();
    return lit;
}

// The last question of Gull Rock, with three answers, before the admiral's ship.
static StoryPanelController& AskAtGullRock() {
    constexpr int GullRock = 1;
    const SharedModel::MissionDesign* const mission = SharedModel::MissionDesign::FindById(GullRock);
    // A copy of the node, so the panel gets one of its own and the design is not touched.
    const auto question = std::make_shared<SharedModel::StoryNode>(*mission->GetNode("match"));
    StoryPanelController* shown = nullptr;
    MainSceneUIController::Instance()->OpenMenuPanel<StoryPanelController>([&](StoryPanelController& panel) {
        panel.StartStoryDialogue(mission, question, false);
        panel.DisplayOptions(question->NodeLinkages);
        shown = &panel;
    });
    // Relies on OpenMenuPanel calling the function before it returns; otherwise shown would still
    // be null here.
    return *shown;
}

PROMISE("from the server's answer to a story on its stage, with three answers", "s", 0.1) {
    AdmiralAtHome home;
    const auto seconds = [&] {
        const auto start = std::chrono::steady_clock::now();
        StoryPanelController& panel = AskAtGullRock();
        home.Frame(1.0 / 60);
        const std::chrono::duration<double> passed = std::chrono::steady_clock::now() - start;
        // The time is already taken. These two seconds let the story settle, and two more after
        // closing let it go, so the next call starts from a quiet home.
        for (int i = 0; i < 20; ++i) home.Frame(0.1);
        panel.CloseMenu();
        for (int i = 0; i < 20; ++i) home.Frame(0.1);
        return passed.count();
    };
    seconds();  // its pictures are at hand from now on
    return seconds();
}

PROMISE("a frame in which a letter appears, more than a still one", "ms", 0.3) {
    AdmiralAtHome home;
    StoryPanelController& panel = AskAtGullRock();
    for (int i = 0; i < 40; ++i) home.Frame(0.1);
    const auto frame = [&](const std::vector<std::string>& words) {
        return Benchmarks::Microseconds([&] {
            // Begins the text again once it is finished, so that a letter is due in each measured
            // frame. With no words nothing is started.
            if (!words.empty() && !panel.IsTyping()) panel.StartStory(words);
            // A step is just as long as one letter takes.
            home.World.Step(TenvoEngine::Typewriter::SecondsPerLetter);
            std::vector<const Engine::DrawList*> lists;
            Engine::Canvas::DrawAll(lists);
        });
    };
    // Measured first, on the same panel, before any text is running.
    const double still = frame({});
    return (frame({"From the stairs you see a ship in the lee. Its lamps are covered, and so are its intentions."}) -
            still) /
           1000;
}

PROMISE("frames from a touch to the moved ship", "", 1) {
    AdmiralAtHome home;
    const Engine::Camera& eye = *MainSceneController::Instance()->mainCamera;
    using Kind = Engine::InputEvent::Kind;
    // The first move is left out of the count, because it only turns the touch into a drag.
    home.Point(Kind::PointerDown, {30, 20}), home.Point(Kind::PointerMove, {34, 20});  // a drag by now
    const Engine::Vector3 before = eye.Object().WorldPosition();
    home.Point(Kind::PointerMove, {40, 20});
    // Point has already drawn a frame, so the count begins at 1, and 1 is the result if the camera
    // moved in it. It ends at 100 if the camera never moves.
    int frames = 1;
    for (; frames < 100 && eye.Object().WorldPosition() == before; ++frames) home.Frame(1.0 / 60);
    return frames;
}

PROMISE("memory that 50 restarts of the game take", "MB", 1) {
    AdmiralAtHome home;
    const auto restarts = [&](int count) {
        for (int i = 0; i < count; ++i) home.Restart();
        // Ten seconds of game time and at least one on the clock, so that late answers do not fall
        // into the measurement by chance.
        for (int i = 0; i < 500; ++i) {  // until what the last one asked for is there
            home.World.Step(0.02);
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
        return Benchmarks::HeldMegabytes();
    };
    // The first five restarts fill what the process keeps for good; only what the next fifty add
    // is reported.
    const double before = restarts(5);
    return restarts(50) - before;
}

PROMISE("memory that 20 stories in a row take", "MB", 1) {
    AdmiralAtHome home;
    const auto stories = [&](int count) {
        for (int i = 0; i < count; ++i) {
            StoryPanelController& panel = AskAtGullRock();
            // Two seconds open and two after closing, so that a story is gone before the next one
            // starts.
            for (int j = 0; j < 20; ++j) home.Frame(0.1);
            panel.CloseMenu();
            for (int j = 0; j < 20; ++j) home.Frame(0.1);
        }
        return Benchmarks::HeldMegabytes();
    };
    const double before = stories(3);
    return stories(20) - before;
}

PROMISE("memory that an hour of play at home takes", "MB", 1) {
    AdmiralAtHome home;
    const auto minutes = [&](int count) {
        for (int minute = 0; minute < count; ++minute) {
            home.Play();
            // 240 steps of 0.25 s make one minute of play, which takes about 0.12 s of sleep on
            // the clock.
            for (int i = 0; i < 240; ++i) {
                home.World.Step(0.25);
                std::this_thread::sleep_for(std::chrono::microseconds(500));  // the server answers in real time
            }
        }
        // Memory is read only with the main scene in place, not in the middle of a change of
        // scenes.
        home.StepUntil([] { return MainSceneController::Instance() != nullptr; });
        return Benchmarks::HeldMegabytes();
    };
    // Five minutes to warm up, then the hour itself.
    const double before = minutes(5);
    return minutes(60) - before;
}

}  // namespace Orvane2
