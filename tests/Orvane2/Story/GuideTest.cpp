#include <future>
#include <map>

#include "Engine/Stage/LayeredPicture.h"
#include "Engine/Workers.h"
#include "Orvane2/Api/RoomOperations.h"
#include "Orvane2/Battle/BattleSceneController.h"
#include "Orvane2/Characters/CharacterEntityMain.h"
#include "Orvane2/Deeds/RoomActions.h"
#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Services/Galaxy.h"
#include "Orvane2/Ships/Rooms/RoomMainEntity.h"
#include "Orvane2/Ships/Selection.h"
#include "Orvane2/Ships/ShipUpgradeProgressBar.h"
#include "Orvane2/Story/GuidePanelController.h"
#include "SharedModel/Apis/ShipMessages.h"
#include "SharedModel/Constant.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ORVTask.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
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
        const auto& guide = *Panel()->inputGuideController;
        if (!guide.Object().IsActive()) return {};
        const auto& lamps = guide.lamps->Children();
        const auto place = [](const Engine::Object& object) { return Vector2(object.WorldPosition()); };
        if (!lamps.front()->IsActive()) return {place(guide.ring->Object())};
        const Vector2 gap = place(*lamps[1]) - place(*lamps[0]);
        return {place(*lamps.front()) - gap, place(*lamps.back()) + gap};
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
    void TapOn(const Engine::Object& button) {
        const Vector2 place = Engine::ScreenBounds(button).Center();
        Draw(place, place);
    }
    void TapAt(Vector2 part) { Draw(Engine::Canvas::Screen() * part, Engine::Canvas::Screen() * part); }

    // Whoever is asked wants what they have begun, but gives no korrin for it.
    bool Agree() {
        if (!TenvoEngine::AlertController::IsAlertShown()) return false;
        Engine::Object& alerts = world.FindFirst<TenvoEngine::AlertCanvas>()->Object();
        Engine::Object* const yes = alerts.Find("Option") ? alerts.Find("Option") : alerts.Find("CostReward");
        const bool isAboutKorrin = std::ranges::any_of(alerts.GetAllInChildren<Engine::Label>(), [](const auto& label) {
            return label->Text() == "Pay" || label->Text() == "To the bank";
        });
        EXPECT_FALSE(isAboutKorrin) << "where he has led";
        if (yes && !isAboutKorrin) Draw(Engine::ScreenBounds(*yes).Center(), Engine::ScreenBounds(*yes).Center());
        else TenvoEngine::AlertController::DismissAllAlerts();
        return true;
    }

    void TakeAStep() {
        constexpr Vector2 Somewhere(0.5f, 0.35f), Free(0.5f, 0.02f);
        // The game's time runs ahead of the server's work, and of its own beside the main thread: whoever asks them
        // something waits until all else is done.
        LocalServer::Wire(server.Port()).Http("GET", "/");
        std::promise<void> turn;
        Engine::Workers::Run([&turn] { turn.set_value(); });
        turn.get_future().wait();
        world.Steps(30, 1.0 / 30);
        if (Agree()) return;
        if (!Panel()) {  // stories, and the end of a battle, go on with taps
            if (Hurries()) return;
            for (const auto& button : Buttons())
                if (button->Object().Name == "Do") return TapOn(button->Object());  // what a task's page offers
            if (BeginsAnew()) return;
            if (!MainSceneController::Instance() && !BattleSceneController::Instance())
                Becomes([&] { return Panel() || MainSceneController::Instance(); });  // a scene takes its time to load
            PassTime(MainSceneController::Instance() ? 60 : 5);  // at home something is dug or built
            return TapAt(Somewhere);
        }
        _quietSteps = 0;
        Remember();
        if (!Panel()) return;
        const std::vector<Vector2> lit = Lit();
        if (lit.empty()) return TapAt(Free);
        const Engine::Rectangle hand = Engine::ScreenBounds(*Panel()->inputGuideController->hand);
        const Engine::Rectangle glow = Engine::ScreenBounds(*Panel()->DialogueController->Object().Find("Flame"));
        EXPECT_FALSE(lit.size() == 1 && hand.Contains(glow.Center() - Vector2(0, glow.Height / 10)))
            << "the hand lies on the flame: " << Others().Guide->CurrentGuide()->MissionTitle.Value();
        if (looksForWaysOut && LeavesBy(lit.front())) return;
        Draw(lit.front(), lit.back());
    }

    // Whoever sees nothing happen any more leaves the page, or taps their task. Who was told to save for the next hull
    // and stays with him waits until he calls.
    bool BeginsAnew() {
        constexpr int Patience = 16, BiggerHouse = 2009;
        const std::string page = OpenPage();
        const bool isQuiet = MainSceneController::Instance() && page == std::exchange(_quietPage, page);
        _quietSteps = isQuiet ? _quietSteps + 1 : 0;
        if (_quietSteps < Patience) return false;
        _quietSteps = 0;
        if (const auto way = page.empty() ? Engine::Handle<Engine::Button>() : WayBack()) {
            TapOn(way->Object());
            CloseAll();  // as by more taps
        } else if (const auto* const errand = Others().Guide->CurrentGuide();
                   errand && (errand->Id != BiggerHouse || looksForWaysOut)) {
            Others().Guide->StartGuide(*errand);
        }
        return true;
    }

    // "Ask, and they hurry for nothing."
    bool Hurries() {
        const ShipMainEntity* const ship = ShipMainEntity::OnStage();
        const ShipUpgradeProgressBar* const bar = ship ? ship->upgradeProgressBar.TryGet() : nullptr;
        if (!bar || !bar->IsActive() || !bar->rushButton->Object().IsActive() || !bar->rushButton->IsInteractable())
            return false;
        Engine::Object& button = bar->rushButton->Object();
        const Vector2 place = PlaceOf(button.ToWorld({button.Rectangle().Center(), 0}));
        const Engine::Object* const top = Engine::Pointers::At(place);
        EXPECT_TRUE(top && top->IsChildOf(button)) << "it lies under " << (top ? top->Path() : "the edge");
        Draw(place, place);
        if (Becomes([] { return PlayersShip().ShipLevel() > 1; })) world.Steps(30, 1.0 / 30);
        EXPECT_FALSE(Panel()) << "he covers the new hull";
        return true;
    }

    // From each page once by its way back, and then the errand begins anew; from each step by pressing in vain, and
    // then what was lit can be done without him. Gives whether it is gone.
    bool LeavesBy(Vector2 light) {
        Panel()->OnPointerClick();
        if (!Becomes([&] { return !Panel() || !Panel()->IsTyping(); }) || !Panel()) return false;  // he has said it all
        const std::string page = OpenPage();
        const SharedModel::MissionDesign& errand = *Others().Guide->CurrentGuide();
        if (!page.empty() && _left.insert(page).second) {
            const Engine::Handle<Engine::Button> way = WayBack();
            if (!way) return false;
            TapOn(way->Object());
            EXPECT_TRUE(Becomes([&] { return !way || !way->CanBeUsed(); })) << page;
            WaitForHome();
            CloseAll();
            Others().Guide->StartGuide(errand);  // as by a tap on the task
            return true;
        }
        constexpr Vector2 Corner(2);
        const bool isOnTheLight = ++_steps % 2;
        for (int i = 0; i < 3; ++i) {
            EXPECT_TRUE(Panel()) << i;
            Touch(Kind::PointerDown, isOnTheLight ? light : Corner);
            Touch(Kind::PointerCancel, isOnTheLight ? light : Corner);
        }
        EXPECT_TRUE(Becomes([&] { return !Panel(); })) << errand.MissionTitle.Value() << ", " << page;
        return false;
    }
    static std::string OpenPage() {
        if (TenvoEngine::MenuPanelController::IsMenuPanelOpen())
            return std::string(TenvoEngine::HierarchyController::GetTopHierarchyName());
        const GalaxyViewState view = Others().Galaxy->ViewState();
        return view == GalaxyViewState::Ship ? "" : "map " + std::to_string(static_cast<int>(view));
    }
    // Of the open page, or of all that shows without one.
    static std::vector<Engine::Handle<Engine::Button>> Buttons() {
        const TenvoEngine::MenuPanel* const page = TenvoEngine::MenuPanelController::GetVisibleMenuPanel();
        if (page) return page->Object().GetAllInChildren<Engine::Button>();
        if (!GameScreen::Current()) return {};
        return GameScreen::Current()->Object().GetAllInChildren<Engine::Button>();
    }
    // What opened last closes first.
    static Engine::Handle<Engine::Button> WayBack() {
        Engine::Handle<Engine::Button> way;
        for (const auto& button : Buttons())
            if (const std::string& name = button->Object().Name; name == "Back" || name == "Return" || name == "Close")
                if (button->CanBeUsed()) way = button;
        return way;
    }

    bool FollowTheLight(bool (*isThere)()) {
        constexpr int MostSteps = 400;
        for (int i = 0; i < MostSteps && !isThere(); ++i) TakeAStep();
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

    bool looksForWaysOut = false;

private:
    void UseScreen() {
        Engine::Canvas::SetDensity(_isPhone ? 160 : 0);
        Engine::Canvas::SetScreen(_isPhone ? Vector2(844, 390) : Vector2(1920, 1080));
    }
    bool _isPhone = false;
    std::set<std::string> _remembered, _left;
    std::string _quietPage;
    int _steps = 0, _quietSteps = 0;
};

static bool HasHeardHisLastWord() {
    constexpr int LastErrand = 2760;
    const DataController* const data = DataController::Instance();
    return data && data->Ship() && data->HasTaskCompleted(LastErrand) && !Others().Guide->RunningGuide();
}

struct EachPeoplesGuide : GuideTest, testing::WithParamInterface<int> {};

// With what is earned on the way, and free to leave at each step. A light only shows, it never holds.
TEST_P(EachPeoplesGuide, TheLightLeadsANewCaptainToItsLastWord) {
    PlayAs("ashore");
    TenvoEngine::SaveManager::Open(testing::TempDir());
    Configuration::SetCommandLineUrl("http://127.0.0.1:" + std::to_string(server.Port()));  // each has its own key
    SharedModel::ChooseShipRequest choose;
    choose.ShipDesignId = GetParam();
    choose.GenderType = SharedModel::GenderType::Male;
    ASSERT_TRUE(LocalServer::TestPlayer(server, GetDeviceKey()).Ask(choose).IsSuccess());
    ComeHome("ashore");
    FeatureManager::Flags.EnableHeartbeat = false;  // which would miss the time that is left out
    if (GetParam() % 2) HoldAPhone();
    looksForWaysOut = GetParam() > 6;
    EXPECT_TRUE(FollowTheLight(HasHeardHisLastWord)) << OpenPage();
}

INSTANTIATE_TEST_SUITE_P(All, EachPeoplesGuide, testing::Values(5, 6, 7, 8));

TEST_F(GuideTest, AnEmptyPurseIsFreeUntilItIsFull) {
    ComeHome("newcomer");
    SharedModel::Item& ore = *Record().GetItemByItemDesignId(SharedModel::Constant::MINERAL_ITEM_DESIGN_ID);
    const int quantity = std::exchange(ore.Quantity, 0);
    for (int i = 0; i < 10 && Panel(); ++i) TakeAStep(), world.Steps(40, 1.0 / 30);
    world.Steps(60, 1.0 / 30);
    EXPECT_FALSE(Panel()) << "he lights what cannot be paid";
    ore.Quantity = quantity;
    EXPECT_TRUE(Becomes([&] { return Panel() && !Lit().empty(); }));
}

TEST_F(GuideTest, WhoIsToldToSaveHearsNoMoreUntilTheyHave) {
    constexpr int BiggerHouse = 2009, ItsTask = 2763;
    ComeHome("newcomer");
    Record().GetItemByItemDesignId(SharedModel::Constant::MINERAL_ITEM_DESIGN_ID)->Quantity = 0;
    Record().UserTasks.begin()->second->TaskDesignId = ItsTask;
    Others().Guide->StartGuide(*SharedModel::MissionDesign::FindById(BiggerHouse));
    ASSERT_TRUE(Becomes([&] { return Panel() && Panel()->IsTyping(); }));
    for (int tap = 0; tap < 2; ++tap) Panel()->OnPointerClick(), world.Steps(20, 1.0 / 30);
    for (int second = 0; second < 6; ++second) {
        world.Steps(30, 1.0 / 30);
        EXPECT_FALSE(Panel()) << "he speaks of a hull that nobody has bought";
    }
}

TEST_F(GuideTest, HeLightsNoShopWhileNobodyBuilds) {
    constexpr int LampAndPick = 2001, Dig = 99;
    ComeHome("newcomer");
    const auto dig = std::make_shared<SharedModel::ORVTask>();
    dig->Id = Dig;
    dig->TaskDesignId = SharedModel::Constant::MiningResourceTaskDesignId;
    dig->TaskStatus = SharedModel::TaskStatus::OnGoing;
    Record().UserTasks[Dig] = dig;
    Others().Guide->StartGuide(*SharedModel::MissionDesign::FindById(LampAndPick));
    const auto says = [&](std::string_view words) {
        const auto labels = Panel() ? Panel()->Object().GetAllInChildren<Engine::Label>()
                                    : std::vector<Engine::Handle<Engine::Label>>();
        return std::ranges::any_of(labels, [&](const auto& label) { return label->Text().Value().starts_with(words); });
    };
    const auto readOn = [&](auto until) {
        for (int i = 0; i < 40 && !until(); ++i) {
            if (Panel()) Panel()->OnPointerClick();
            world.Steps(10, 1.0 / 30);
        }
        return until();
    };
    EXPECT_TRUE(readOn([&] { return says("No drone is free"); }));
    EXPECT_TRUE(Lit().empty());
    Record().UserTasks.Erase(Dig);
    EXPECT_TRUE(Becomes([&] { return says("Every ship starts") && !Lit().empty(); })) << "it came home as he spoke";
    Record().UserTasks[Dig] = dig;
    EXPECT_TRUE(readOn([&] { return !Panel(); }));
    Record().UserTasks.Erase(Dig);
    EXPECT_TRUE(Becomes([&] { return says("Every ship starts") && !Lit().empty(); }));
}

TEST_F(GuideTest, TheHandIsNeverWhereTheLastStepWas) {
    ComeHome("newcomer");
    std::set<float> places;
    for (int step = 0; step < 5 && Panel(); ++step) {
        TakeAStep();
        for (int frame = 0; frame < 40; ++frame) {
            world.Steps(1, 1.0 / 30);
            if (!Panel()) break;  // the last word was said
            const auto& frames = Panel()->frames;
            if (std::ranges::count_if(frames, [](const auto& lit) { return lit->IsActive(); }) != 1) continue;
            const Engine::Vector2 ring(Panel()->inputGuideController->ring->Object().WorldPosition());
            ASSERT_TRUE(Engine::ScreenBounds(*frames.front()).Contains(ring)) << step << ", " << frame;
            places.insert(ring.y);
        }
    }
    EXPECT_GT(places.size(), 1);
}

TEST_F(GuideTest, WhoStandsBeforeTheLampIsStillToBeCarried) {
    constexpr int EveryoneAtTheirPost = 2007;
    ComeHome("captain");
    Record().UserTasks = {};  // of which this one was done long ago
    CharacterEntityBase* const newest = std::ranges::max(
        Ship().CharacterEntities(), {}, [](const CharacterEntityBase* person) { return person->CharacterModel()->Id; });
    dynamic_cast<CharacterEntityMain&>(*newest).PlaceCrew(Room("Ore Lamp"));
    Others().Guide->StartGuide(*SharedModel::MissionDesign::FindById(EveryoneAtTheirPost));
    TakeAStep();
    ASSERT_EQ(Others().Guide->CurrentTaskGuideBlock()->GuideActionType, Step::DragCrewToMiningLaser);
    EXPECT_FALSE(Panel()->frames.back()->IsActive()) << "they stand apart";
    TakeAStep();
    EXPECT_NE(Others().Guide->CurrentTaskGuideBlock()->GuideActionType, Step::DragCrewToMiningLaser);
}

TEST_F(GuideTest, WhatIsUnderWayIsNotAskedForAgain) {
    constexpr int BiggerHouse = 2009, ItsTask = 2763, Beds = 2006, TheirTask = 2760;
    ComeHome("newcomer");
    SharedModel::ORVTask& task = *Record().UserTasks.begin()->second;
    const auto begin = [&](int errand, int taskId) {
        task.TaskDesignId = taskId;
        Others().Guide->StartGuide(*SharedModel::MissionDesign::FindById(errand));
        world.Steps(5, 1.0 / 30);
        return Others().Guide->CurrentTaskGuideBlock();
    };
    Record().UpgradeShipDesignId = 9;
    EXPECT_EQ(begin(BiggerHouse, ItsTask)->WaitAction, SharedModel::WaitAction::PlayerShipUpgrade);
    Record().FindRoomLayout(Room("Bunk Room").RoomId)->RoomLayoutStatus = SharedModel::RoomStatus::Upgrading;
    EXPECT_EQ(begin(Beds, TheirTask)->GuideActionType, Step::QuickTaskCell);
    EXPECT_TRUE(Lit().empty()) << "it is not earned yet";
}

TEST_F(GuideTest, WhatWasCalledOffIsAskedForAgain) {
    constexpr int Beds = 2006, TheirTask = 2760;
    ComeHome("newcomer");
    Record().UserTasks.begin()->second->TaskDesignId = TheirTask;
    auto& status = Record().FindRoomLayout(Room("Bunk Room").RoomId)->RoomLayoutStatus;
    const auto before = std::exchange(status, SharedModel::RoomStatus::Upgrading);
    Others().Guide->StartGuide(*SharedModel::MissionDesign::FindById(Beds));
    world.Steps(150, 1.0 / 30);
    EXPECT_FALSE(Panel());
    status = before;
    EXPECT_TRUE(Becomes([&] { return Panel() && !Lit().empty(); }));
    EXPECT_EQ(Others().Guide->CurrentTaskGuideBlock()->GuideActionType, Step::SelectBedroom);
}

TEST_F(GuideTest, ADuelIsNotTheBattleThatHeAsksFor) {
    constexpr int DownOnTheRight = 2021;
    ComeHome("captain");
    Others().Guide->StartGuide(*SharedModel::MissionDesign::FindById(DownOnTheRight));
    DoPvP(nullptr, true);
    EXPECT_TRUE(Others().Guide->RunningGuide());
}

TEST_F(GuideTest, WhoSendsHimAwayTwiceIsLeftAlone) {
    ComeHome("newcomer");
    TakeAStep();
    for (int times = 0; times < 2; ++times) {
        ASSERT_TRUE(Becomes([&] { return Panel() && !Lit().empty(); })) << times;
        Panel()->OnPointerClick();
        for (int tap = 0; tap < 10 && Panel(); ++tap) TapAt({0.5f, 0.02f}), world.Steps(10, 1.0 / 30);
        ASSERT_FALSE(Panel());
        HomeTest::Tap("ShopButton");
        world.Steps(60, 1.0 / 30);
        CloseAll();
        world.Steps(60, 1.0 / 30);
    }
    EXPECT_FALSE(Panel());
}

TEST_F(GuideTest, WhoSendsHimAwayInTheYardLooksAroundAtHome) {
    constexpr int BiggerHouse = 2009, ItsTask = 2763;
    ComeHome("newcomer");
    Record().UserTasks.begin()->second->TaskDesignId = ItsTask;
    for (const int item : {SharedModel::Constant::MINERAL_ITEM_DESIGN_ID, SharedModel::Constant::GAS_ITEM_DESIGN_ID})
        Record().GetItemByItemDesignId(item)->Quantity = 100000;
    Others().Guide->StartGuide(*SharedModel::MissionDesign::FindById(BiggerHouse));
    for (int step = 0; step < 20 && OpenPage() != "ShipYardMenuPanel"; ++step) TakeAStep();
    ASSERT_TRUE(Becomes([&] { return Panel() && !Lit().empty(); }));
    auto& lamp = *Room("Boiler").Object().GetInChildren<Engine::Lamp>();
    EXPECT_GT(lamp.Cover, 0);
    lamp.Object().SetActive(false);  // as the map's while one is at home
    for (int tap = 0; tap < 6 && Panel(); ++tap) TapAt({0.5f, 0.02f}), world.Steps(10, 1.0 / 30);
    ASSERT_FALSE(Panel());
    EXPECT_EQ(lamp.Cover, 0);
    CloseAll();
    world.Steps(60, 1.0 / 30);
    const Vector2 before = PlaceOf(Engine::Vector3(0));
    Draw({960, 300}, {700, 300});
    EXPECT_NE(PlaceOf(Engine::Vector3(0)), before);
}

TEST_F(GuideTest, WhoHasJustEmptiedTheSacksHearsThatOreTakesItsTime) {
    constexpr int FullSacks = 2022;
    ComeHome("captain");
    std::vector<RoomMainEntity*> lamps;
    for (RoomEntity* const room : Ship().RoomEntities())
        if (room->Room->Design().RootRoomDesignId == MiningLaser) lamps.push_back(dynamic_cast<RoomMainEntity*>(room));
    const auto isFull = [](const RoomMainEntity* lamp) { return lamp->resourceItem->Quantity() > 0; };
    ASSERT_TRUE(Becomes([&] { return std::ranges::all_of(lamps, isFull); }));
    for (RoomMainEntity* const lamp : lamps) lamp->CollectResources(true, true);
    Others().Guide->StartGuide(*SharedModel::MissionDesign::FindById(FullSacks));
    world.Steps(60, 1.0 / 30);
    ASSERT_TRUE(Panel());
    TakeAStep();
    EXPECT_FALSE(Panel());
    Wait(SendHeartBeat(Core::Clock::UtcNow()));  // the sacks are empty for the server, too
    PassTime(60);
    for (int part = 0; part < 6; ++part) {
        world.Steps(20, 0.5);
        Wait(SendHeartBeat(Core::Clock::UtcNow()));  // time runs fast here, and the server must keep up
    }
    EXPECT_TRUE(Panel() && !Lit().empty());
}

TEST_F(GuideTest, HePromisesNoOreWhileTheLampIsOnTheShelf) {
    constexpr int FullSacks = 2022;
    ComeHome("newcomer");  // who has none yet
    Others().Guide->StartGuide(*SharedModel::MissionDesign::FindById(FullSacks));
    ASSERT_TRUE(Becomes([&] { return Panel(); }));
    const auto words = Panel()->Object().GetAllInChildren<Engine::Label>();
    EXPECT_TRUE(Becomes([&] {
        return std::ranges::any_of(words, [](const auto& label) {
            return label->Text().Value().starts_with("There is no Ore Lamp on board.");
        });
    }));
}

TEST_F(GuideTest, WhoCarriesARoomIsNotCalledAway) {
    constexpr int FirstOre = 2002, Passage = 19;
    ComeHome("newcomer");
    Others().Guide->StartGuide(*SharedModel::MissionDesign::FindById(FirstOre));
    ASSERT_TRUE(Becomes([&] { return Panel(); }));
    for (int tap = 0; tap < 10 && Panel(); ++tap) TapAt({0.5f, 0.02f}), world.Steps(10, 1.0 / 30);
    ASSERT_FALSE(Panel());
    const SharedModel::RoomDesign& passage = *SharedModel::RoomDesign::FindById(Passage);
    Deeds::BuyRoom(passage, passage.UpgradeCostParseObject());
    world.Steps(20, 1.0 / 30);
    Others().Guide->AddWaitAction(SharedModel::WaitAction::MineralCollectReady, true);
    world.Steps(5, 1.0 / 30);
    EXPECT_FALSE(Panel());
    EXPECT_TRUE(PointerTaken::IsSo());
}

TEST_F(GuideTest, WhoWasFasterIsPaidAndLedOn) {
    constexpr int ALampAndAPick = 2694;
    const auto isPaid = [] {
        constexpr int FirstOre = 2724;
        return std::ranges::any_of(PlayersShip().UserTasks, [](const auto& entry) {
            return entry.second->TaskDesignId == FirstOre && entry.second->Collected();
        });
    };
    ComeHome("newcomer");
    PassTime(3600);
    ASSERT_TRUE(Wait(CollectResources(Room("Quarry Drum").RoomId)).IsSuccess);
    ASSERT_FALSE(DataController::Instance()->HasTaskCompleted(ALampAndAPick));
    ASSERT_TRUE(FollowTheLight(isPaid));
    EXPECT_TRUE(Becomes([&] { return Panel() && !Lit().empty(); })) << "the next task";
}

TEST_F(GuideTest, WhoHasDoneTheLastErrandAloneHearsTheFarewell) {
    constexpr int Beds = 2006, TheirTask = 2760;
    ComeHome("newcomer");
    Others().Guide->EndGuide();
    SharedModel::ORVTask& task = *Record().UserTasks.begin()->second;
    task.TaskDesignId = TheirTask, task.TaskStatus = SharedModel::TaskStatus::RewardCollected;
    Others().Guide->StartGuide(*SharedModel::MissionDesign::FindById(Beds));
    ASSERT_TRUE(Becomes([&] { return Panel(); }));
    world.Steps(120, 1.0 / 30);
    EXPECT_FALSE(Others().Guide->CurrentTaskGuideBlock()) << "nothing is asked for";
    SavePicture("guide-farewell", 1280, 720);
}

TEST_F(GuideTest, WhoLeavesHimOrTheGameFindsHimBesideTheirTask) {
    constexpr int FirstShots = SharedModel::Constant::TUTORIAL_FINISH_BATTLE_TRAINING_TASKDESIGNID;
    ComeHome("newcomer");
    ASSERT_TRUE(Others().Guide->GuideShowing());
    TakeAStep(), TakeAStep();
    Escape();
    EXPECT_FALSE(Others().Guide->RunningGuide());
    HomeTest::Tap("Tasks/Rows/TaskRow/Title");
    TakeAStep();
    Restart();
    EXPECT_FALSE(Others().Guide->RunningGuide());
    HomeTest::Tap("Tasks/Rows/TaskRow/Title");
    EXPECT_TRUE(FollowTheLight([] { return DataController::Instance()->HasTaskCompleted(FirstShots); }));
}

}  // namespace
}  // namespace Orvane2
