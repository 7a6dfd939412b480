#include "Engine/Audio/Audio.h"
#include "Engine/Stage/LayeredPicture.h"
#include "Engine/Storage/Storage.h"
#include "Orvane2/Api/Pushes.h"
#include "Orvane2/Battle/Aiming.h"
#include "Orvane2/Battle/BattleLabels.h"
#include "Orvane2/Battle/BattleSceneView.h"
#include "Orvane2/Battle/BattleStart.h"
#include "Orvane2/Battle/BattleTest.h"
#include "Orvane2/Battle/CraftEntity.h"
#include "Orvane2/Battle/CrewTab.h"
#include "Orvane2/Battle/MissileEntity.h"
#include "Orvane2/Battle/RoomCells.h"
#include "Orvane2/Characters/CharacterUIBar.h"
#include "Orvane2/Effects/RoomComboEffectController.h"
#include "Orvane2/Ships/Rooms/RoomBattleEntity.h"
#include "Orvane2/Ships/Rooms/RoomBuilder.h"
#include "Orvane2/Ships/ShipBattleEntity.h"
#include "SharedModel/GameLogic/BattleDigest.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/Designs/RoomComboDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Craft.h"
#include "SharedModel/Models/Room/Missile.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Widgets/Hint.h"

namespace Orvane2 {
namespace {

// The server fights the battle again with the orders that it was given.
TEST_F(BattleTest, AnOrderHoldsHereAndOnTheServer) {
    GoToBattle("captain");
    ASSERT_GT(Scene().BattleFrameHandler().CurrentFrame(), 0);
    const SharedModel::GamePlayer& own = Scene().CurrentUserPlayer();
    const auto powered =
        std::ranges::find_if(*own.Ship()->Rooms, [](const auto& room) { return room->AssignedPower > 0; });
    ASSERT_NE(powered, own.Ship()->Rooms->end());
    Scene().SetRoomPowerAction((*powered)->Id, 0);
    Fight(0.5);
    EXPECT_EQ((*powered)->AssignedPower, 0);

    std::optional<BattleSceneController::Finalised> end;
    Scene().BattleFinalised.Add([&](const BattleSceneController::Finalised& finalised) { end = finalised; });
    for (int i = 0; i < 400 && !end; ++i) Fight(1);
    ASSERT_TRUE(end);
    EXPECT_TRUE(end->Response);
    const Engine::Handle<BattleSceneController> scene = &Scene();
    EXPECT_TRUE(Wait(JoinBattle(scene->GameState().Battle->Id)));
    EXPECT_TRUE(scene) << "it has been seen to its end";
    Scene().GoBackMainScene();
    EXPECT_TRUE(Becomes([] { return MainSceneController::Instance() != nullptr; }));
}

TEST_F(BattleTest, AnOrderReachesTheServerThatWasAwayForAMoment) {
    GoToBattle("captain");
    server.Kill();
    Scene().SetRoomPowerAction(Scene().CurrentUserPlayer().Ship()->Rooms->front()->Id, 0);
    world.Steps(10, 0.05);
    EXPECT_FALSE(TenvoEngine::AlertController::IsAlertShown());
    server.Start();
    LocalServer::TestPlayer tablet(server, GetDeviceKey());
    SharedModel::AcceptBattleRequest question;
    question.BattleId = Scene().GameState().Battle->Id;
    EXPECT_TRUE(Becomes([&] {
        world.Steps(2, 0.05);
        question.RequestId = Core::NewGuid();
        return tablet.Ask(question).Battle->Commands != "{}";
    }));
}

TEST_F(BattleTest, AQuestionEndsWithTheSceneThatBeginsAnew) {
    GoToBattle("captain");
    Tap("Hud/Status/Escape");
    Fight(0.5);
    EXPECT_TRUE(TenvoEngine::AlertController::IsAlertShown());
    EXPECT_TRUE(Wait(JoinBattle(Scene().GameState().Battle->Id)));
    world.Steps(10, 0.05);
    EXPECT_FALSE(TenvoEngine::AlertController::IsAlertShown());

    const auto late = JoinBattle(Scene().GameState().Battle->Id);
    Scene().GoBackMainScene();
    EXPECT_TRUE(Wait(late));
    world.Steps(2);
    EXPECT_TRUE(MainSceneController::Instance()) << "who is home before the answer stays there";
}

// While the game reads what it joins, orders wait behind it, and come before the ships are drawn.
TEST_F(BattleTest, AnOrderRightBehindTheBattleThatIsJoinedHolds) {
    GoToBattle("captain");
    const int battleId = Scene().GameState().Battle->Id;
    const auto& rooms = *Scene().CurrentUserPlayer().Ship()->Rooms;
    const auto powered = std::ranges::find_if(rooms, [](const auto& room) { return room->AssignedPower > 0; });
    ASSERT_NE(powered, rooms.end());
    SharedModel::MakeManualCommandResponse order;
    order.UserId = Player().Id;
    order.Command = {.CommandType = SharedModel::BattleCommandType::SetPower,
                     .RoomId = (*powered)->Id,
                     .Frame = Scene().GameState().FrameNumber + 2 * SharedModel::FramesPerSecond};
    const Core::Subscription loaded(Engine::World::Current().SceneLoaded, [&](Engine::Object&) {
        Pushes(SharedModel::WssMessageType::OnlineBattleManualCommand)(
            {.Channel = std::to_string(battleId), .Json = order.ToJson()});
    });
    EXPECT_TRUE(Wait(JoinBattle(battleId)));
    Fight(4);
    EXPECT_EQ(Scene().GameState().GetRoom(order.Command.RoomId)->AssignedPower, 0);
}

TEST_F(BattleTest, WhatBrokeUnseenIsNotHeardAfterwards) {
    GoToBattle("captain");
    Scene().BattleFrameHandler().Speed = 0;
    const auto heard = [] { return std::ranges::count(Engine::Audio::Heard(), "ship/RoomDestroy"); };
    std::vector<SharedModel::Room*> powered;
    for (const auto& room : *Scene().UserShip()->ShipModel()->Rooms)
        if (room->AssignedPower > 0) powered.push_back(room.get());
    ASSERT_GT(powered.size(), 1u);
    powered[0]->BattleSystemPower = 0;
    EXPECT_TRUE(Becomes([&] { return heard() > 0; }));
    powered[1]->BattleSystemPower = 0;
    Scene().View().ShowPresent();
    world.Steps(3, 0.02);
    EXPECT_EQ(heard(), 1);
}

TEST_F(BattleTest, WhoComesBackSeesGullsAndTheirShotsWhereTheyAre) {
    GoToBattle("captain");
    Scene().BattleFrameHandler().Speed = 0;
    SharedModel::GameState& state = Scene().GameState();
    const auto& rooms = *Scene().UserShip()->ShipModel()->Rooms;
    SharedModel::Room& loft = **std::ranges::find(rooms, SharedModel::RoomType::Carrier, &SharedModel::Room::RoomType);
    const RoomEntity& target = *Scene().EnemyShip()->RoomEntities().front();
    SharedModel::Craft gull;
    gull.Id = 1;
    gull.ReachTargetRoom = true;
    SharedModel::Missile shot;
    shot.FlightType = SharedModel::FlightType::Linear;
    shot.AttackingRoom = gull.AttackingRoom = &loft;
    shot.TargetRoom = gull.TargetRoom = target.Room.get();
    loft.AddBattleCraft(&gull);
    state.Crafts.push_back(&gull);
    state.Missiles.push_back(&shot);
    Scene().View().ShowPresent();
    const auto* const bird = Scene().frontLayer->GetInChildren<CraftEntity>();
    const auto* const beam = Scene().frontLayer->GetInChildren<LaserLinearEntity>();
    ASSERT_TRUE(bird && beam);
    const Engine::Vector3 place = bird->Object().WorldPosition();
    EXPECT_LT(glm::distance(place, target.Object().WorldPosition()), bird->targetRoomOrbitRadius * 2);
    EXPECT_LT(glm::distance(place, beam->sparkEffect->Object().WorldPosition()), 1);
    loft.RemoveBattleCraft(&gull);
    state.Crafts.pop_back();
    state.Missiles.pop_back();
}

// Its designs or rules may be others by now.
TEST_F(BattleTest, BeginsAnewWhenTheServerWantsEverybodyToSignInAgain) {
    GoToBattle("captain");
    const Engine::Handle<Engine::Object> before = &Scene().Object();
    server.Kill();
    {
        Engine::Storage world(server.World());
        std::vector<std::string> tokens;
        world.ForEach("0000000000/SignIn/", [&](std::string_view key, std::string_view) { tokens.emplace_back(key); });
        for (const std::string& token : tokens) world.Remove(token);
    }
    server.Start();
    EXPECT_TRUE(Becomes([&] { return !before && BattleSceneController::Instance(); }));
}

TEST_F(BattleTest, AnOrderGivenOnAnotherDeviceHoldsHere) {
    GoToBattle("captain");
    const auto& rooms = *Scene().CurrentUserPlayer().Ship()->Rooms;
    const auto powered = std::ranges::find_if(rooms, [](const auto& room) { return room->AssignedPower > 0; });
    ASSERT_NE(powered, rooms.end());
    LocalServer::TestPlayer tablet(server, GetDeviceKey());
    SharedModel::MakeManualCommandRequest order;
    order.BattleId = Scene().GameState().Battle->Id;
    order.Command = {.CommandType = SharedModel::BattleCommandType::SetPower,
                     .RoomId = (*powered)->Id,
                     .Frame = Scene().GameState().FrameNumber + 2 * SharedModel::FramesPerSecond};
    EXPECT_TRUE(tablet.Ask(order).IsSuccess());
    Fight(4);
    EXPECT_EQ((*powered)->AssignedPower, 0);
}

TEST_F(BattleTest, ABattleTakesItsCourseWhetherItWasDrawnOrNot) {
    ComeHome("admiral");
    const auto found = Wait(MatchMaking({}));
    ASSERT_TRUE(found.IsSuccess);
    const auto accepted = Wait(AcceptBattle(found.Response->Battle->Id));
    ASSERT_TRUE(accepted.IsSuccess);
    const auto copy = Core::FromJson<SharedModel::AcceptBattleResponse>(Core::ToJson(*accepted.Response));

    constexpr int Frames = 60 * SharedModel::FramesPerSecond;
    SharedModel::GameLogic unseen(copy->Battle, copy->BattleShipDetails);
    SharedModel::BattleCourse course, seen;
    while (!unseen.IsEnd() && unseen.State().FrameNumber < Frames) {
        unseen.RunFrame();
        if (unseen.State().IsSecondFrame()) course.push_back(SharedModel::BattleDigest::Of(unseen.State()));
    }
    DataController::Instance()->OfflineMatchMakingResponse = accepted.Response;
    SharedModel::BattleManager::CurrentBattleSceneMode = Mode::BattlePvP;
    EnterBattle();
    Scene().BattleFrameHandler().OnBattleTimerUpdated.Add([&](float) {
        if (Scene().GameState().IsSecondFrame() && seen.size() < course.size())
            seen.push_back(SharedModel::BattleDigest::Of(Scene().GameState()));
    });
    for (int i = 0; i < 200 && seen.size() < course.size(); ++i) world.Steps(10, 0.05);
    EXPECT_EQ(SharedModel::DifferenceBetween(seen, SharedModel::TextOf(course)), "");
}

TEST_F(BattleTest, AShipThatCannotJumpIsGivenUp) {
    GoToBattle("newcomer");
    EXPECT_EQ(TextOf("Escape/Caption"), "Give up");
    std::optional<BattleSceneController::Finalised> end;
    Scene().BattleFinalised.Add([&](const BattleSceneController::Finalised& finalised) { end = finalised; });
    Tap("Hud/Status/Escape");
    Fight(0.5);
    Answer("No");
    Fight(0.5);
    EXPECT_TRUE(Scene().TakesOrders());
    // Against a player who is there the server passes the order on. This one gets lost.
    SharedModel::BattleManager::IsOnlinePVP = true;
    Tap("Hud/Status/Escape");
    Fight(0.5);
    Answer("Yes");
    Fight(1);
    EXPECT_EQ(TextOf("Escape/Caption"), "Hoisting the white cloth …");
    Fight(5);
    EXPECT_EQ(TextOf("Escape/Caption"), "Give up");
    SharedModel::BattleManager::IsOnlinePVP = false;

    Tap("Hud/Status/Escape");
    Fight(0.5);
    Answer("Yes");
    Fight(0.5);
    EXPECT_EQ(TextOf("Escape/Caption"), "Hoisting the white cloth …");
    EXPECT_EQ(Scene().UserShip()->ShipModel()->Hp, 0);
    EXPECT_TRUE(Becomes([] { return std::ranges::count(Engine::Audio::Heard(), "interface/Victory"); })) << "a bell";
    for (RoomEntity* const room : Scene().UserShip()->RoomEntities())
        EXPECT_FALSE(GameScreen::Part<IBattleAim>()->CanAim(*room));
    Fight(1.5);
    SavePicture("battle-forfeit", 1280, 720);
    for (int i = 0; i < 10 && !end; ++i) Fight(1);
    ASSERT_TRUE(end);
    EXPECT_EQ(end->Result, ResultPanelType::Defeat);
    EXPECT_TRUE(end->Response);
}

TEST_F(BattleTest, AShipThatIsStillClosedIsDrawnAheadOfTheBattle) {
    ComeHome("newcomer");
    Engine::Drawing::SetCacheFolder("");
    const ShipBaseEntity& found =
        CreateShipByType(ShipEntityType::Inspect, DataController::Instance()->Ship(), Engine::Object::Create("Far"));
    DrawForBattle(found);
    Engine::Drawing::WaitForAll();
    const auto& picture = found.RoomEntities().front()->builder->Model()->Get<Engine::LayeredPicture>()->Picture();
    const auto drawing = Engine::Drawing::Find(picture, Engine::Drawing::Parts::Groups);
    EXPECT_TRUE(std::ranges::any_of(Engine::Drawing::Sizes, [&](float size) { return drawing->IsReadyAt(size); }));
    Engine::Drawing::SetCacheFolder("build/cache/pictures");
}

TEST_F(BattleTest, WhereTheCrewComesTheirRoomTellsWhatItGains) {
    GoToBattle("captain");
    const auto told = [&] { return Scene().UserShip()->Object().GetInChildren<RoomComboEffectController>(); };
    for (int i = 0; i < 100 && told(); ++i) Fight(0.2);  // until all have come to where they stay
    ASSERT_FALSE(told());
    const SharedModel::Ship& ship = *Scene().CurrentUserPlayer().Ship();
    const int present = std::exchange(Scene().GameState().FrameNumber, 1);
    Core::OrderedMap<SharedModel::BonusType, double> shares;
    shares.Set(SharedModel::BonusType::DAMAGE, 0.5);
    Scene().View().UpdateRoomComboBonusEffect(*Scene().UserShip()->RoomEntities().front()->Room, shares);
    EXPECT_FALSE(told()) << "all would at once, as the battle begins";
    Scene().GameState().FrameNumber = present;
    for (const auto& person : *ship.Characters)
        for (const auto& room : *ship.Rooms)
            if (room->Design().RoomType == SharedModel::RoomType::Bridge)
                Scene().SetCharacterTargetAction(person->Id, room->Id);
    Fight(0.2);
    const auto labels = Scene().Object().GetAllInChildren<BattleLabelController>();
    const auto saysNo = [](const auto& label) { return label->labelTextMesh->Text() == "No way there"; };
    EXPECT_EQ(std::ranges::count_if(labels, saysNo), 1) << "there is no place for many, and one speaks for all";
    for (int i = 0; i < 100 && !told(); ++i) Fight(0.2);
    ASSERT_TRUE(told());
    EXPECT_TRUE(told()->comboBonusText->Text().Value().ends_with("%"));
    const auto bars = Scene().UserShip()->Object().GetAllInChildren<BattleCharacterUIBar>();
    for (const auto& bar : bars) EXPECT_TRUE(bar->barFillImage->Object().IsActive()) << "also of who is well";
    const auto hasNumbers = [](const auto& bar) { return bar->characterLevel->Object().IsActive(); };
    for (int i = 0; i < 100 && std::ranges::all_of(bars, hasNumbers); ++i) Fight(0.2);
    EXPECT_FALSE(std::ranges::all_of(bars, hasNumbers)) << "in a crowd they would hide each other";
    SavePicture("battle-room-bonus", 1280, 720);
    for (const RoomEntity* const room : Scene().EnemyShip()->RoomEntities())
        EXPECT_FALSE(room->Object().GetInChildren<RoomComboEffectController>());
}

TEST_F(BattleTest, TheCrewTabHasThoseWhoAreStillAboardAtHome) {
    ComeHome("captain");
    WaitForLatecomers();
    const int ashore = PlayersShip().Characters->front()->Id;
    PlayersShip().GetCharacterRoomLayout(ashore)->CharacterLayouts.Erase(ashore);
    FindBattle(Mode::BattleReplay);
    ASSERT_TRUE(Scene().UserShip()->GetCharacterEntity(ashore)) << "they fought";
    EXPECT_EQ(canvas->Find("People")->GetAllInChildren<BtCharacterCellController>(true).size() + 1,
              Scene().UserShip()->CharacterEntities().size());
}

TEST_F(BattleTest, AReplayTakesNoOrdersAndIsLeftAtOnce) {
    GoToBattle("captain", Mode::BattleReplay);
    Scene().CommandGiven.Add([](const SharedModel::Command&) { ADD_FAILURE() << "an order in a replay"; });
    const auto cells = canvas->GetAllInChildren<RoomCell>();
    ASSERT_FALSE(cells.empty());
    EXPECT_TRUE(cells.front()->aim->Object().IsActive());
    EXPECT_FALSE(cells.front()->aim->Object().Get<Engine::CanvasGroup>()->BlocksTouches) << "nobody aims it";
    Tap(Engine::ScreenBounds(cells.front()->window->Object()).Center());
    EXPECT_TRUE(cells.front()->IsPicked());
    for (const auto& power : canvas->Find("People")->GetAllInChildren<CharacterAbilityUIController>())
        if (power->State() != CharacterAbilityUIState::Inactive) power->OnSkillClicked();
    EXPECT_FALSE(world.FindFirst<TenvoEngine::Hint>()) << "nobody can send them elsewhere first";
    const auto rack = std::ranges::find_if(cells, [](const auto& cell) {
        const auto& stock = cell->Room().RoomLayout->AmmoLayout;
        return cell->IsAtWork() && cell->Room().Design().CanEquipItems() && stock && !stock->Ammo.Items.empty();
    });
    ASSERT_NE(rack, cells.end());
    Selection::Pick(Scene().GetRoomEntity((*rack)->RoomId()));
    Fight(0.2);
    ASSERT_TRUE(canvas->Find("Shelf")->IsActive()) << "one sees what it can fire";
    Tap(Engine::ScreenBounds(*canvas->Find("Kinds")->Children().front()).Center());
    EXPECT_EQ(TextOf("Escape/Caption"), "Leave");
    const auto hums = [] { return std::ranges::count(Engine::Audio::Heard(), "ship/GxyWarpSpeed-short"); };
    Scene().View().EscapeStarted(Scene().CurrentEnemyPlayer(), 10);
    EXPECT_TRUE(Becomes(hums));
    Tap("Hud/Status/Escape");
    Fight(0.5);
    ASSERT_TRUE(BattleSceneController::Instance()) << "nothing can be pressed while a ship flees";
    Engine::CanvasGroup& hud = *BattleSceneUIController::Instance()->hud;
    hud.IsInteractable = hud.BlocksTouches = true;
    Tap("Hud/Status/Escape");
    EXPECT_TRUE(Becomes([] { return MainSceneController::Instance() != nullptr; }));
    EXPECT_FALSE(hums()) << "at home";
}

TEST_F(BattleTest, WhoWaitsInVainForTheOtherCaptainSailsHome) {
    ComeHome("captain");
    world.Steps(15, 0.1);  // until the captain was asked whether they like it
    TenvoEngine::AlertController::HideAllAlerts();
    LocalServer::TestPlayer other(server, "admiral:" + Core::NewGuid());
    EXPECT_TRUE(other.Ask(SharedModel::OnlineMatchMakingRequest()).IsSuccess());
    Tap("LiveButton");
    ASSERT_TRUE(Becomes([] { return BattleSceneController::Instance() != nullptr; }));
    canvas = &BattleSceneUIController::Instance()->Object();
    for (int i = 0; i < 5; ++i) world.Steps(10, 1), Wait(ListActiveLeagueSeasons());  // the server is still there
    EXPECT_EQ(TextOf("Start/Title"), "The other captain is on the way …");
    SavePicture("battle-waiting", 1280, 720);
    Engine::Canvas::SetScreen({1920, 1080});
    world.Steps(15, 1);
    Answer("Ok");
    EXPECT_TRUE(Becomes([] { return MainSceneController::Instance() != nullptr; }));
    EXPECT_FALSE(SharedModel::BattleManager::IsOnlinePVP);
    EXPECT_TRUE(Wait(MatchMaking({})).IsSuccess) << "they can fight others";
}

TEST_F(BattleTest, EquipmentGivesItsHealthToWhoAttacksToo) {
    GoToBattle("newcomer");  // three of them wear caps
    for (const auto& member : *Scene().CurrentUserPlayer().Ship()->Characters)
        EXPECT_EQ(member->CurrentHp, member->Hp()) << member->CharacterName.Value();
}

}  // namespace
}  // namespace Orvane2
