#include "Orvane2/Battle/EndScreen.h"

#include "Engine/Stage/LayeredPicture.h"
#include "Orvane2/Battle/BattleTest.h"
#include "Orvane2/Cameras/BattleCameras.h"
#include "Orvane2/Effects/ShipFractureExplosion.h"
#include "Orvane2/Ships/ShipBattleEntity.h"
#include "Orvane2/Widgets/AdButton.h"
#include "SharedModel/Helpers/NumberHelper.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/User/SharedUser.h"
#include "TenvoEngine/Widgets/DivisionBars.h"

namespace Orvane2 {
namespace {

struct EndScreenTest : BattleTest {
    // As if the battle had come to this end.
    void End(ResultPanelType result, std::shared_ptr<SharedModel::FinalizeBattleResponse> response) {
        Scene().BattleFinalised({result, std::move(response)});
        world.Steps(22, 0.05);  // it has faded in
    }
    float AlphaOf(std::string_view group) { return canvas->Find(group)->Get<Engine::CanvasGroup>()->Alpha(); }
};

TEST_F(EndScreenTest, AVictoryIsToldStepByStep) {
    GoToBattle("captain");
    const auto standing = Wait(DataController::Instance()->GetCurrentUserRank(
        SharedModel::LeaderBoardType::GlobalMonthly, Core::Clock::UtcNow().Month()));
    ASSERT_TRUE(standing && *standing);
    const auto response = std::make_shared<SharedModel::FinalizeBattleResponse>();
    response->AfterRank = (*standing)->Rank;
    response->PreRank = response->AfterRank + 4;
    DataController::Instance()->User()->Trophy += 50;  // also by another battle
    const int won = SpoilsOf(*Scene().CurrentUserPlayer().BattleShipDetail->BattleShip, ResultPanelType::Win).Trophy();
    DataController::Instance()->User()->WinStreak = 3;
    End(ResultPanelType::Win, response);
    EXPECT_EQ(TextOf("Outcome/Title"), "Victory");
    EXPECT_EQ(TextOf("Own/Difference/Text"), std::to_string(won));
    EXPECT_EQ(TextOf("Streak/Text"), "3 wins in a row");

    Tap("Wall");
    ASSERT_TRUE(Becomes([&] { return AlphaOf("Ranks") == 1; }));
    world.Steps(40, 0.05);
    EXPECT_EQ(TextOf("OwnRank/Place"), std::to_string(response->AfterRank));
    EXPECT_EQ(canvas->Find("OwnRank/Trophies")->Get<Engine::Label>()->Color(), *Engine::Color::Parse("Glass"));
    Look("battle-end-ranks");
    Tap("Wall");  // the crew comes in
    EXPECT_EQ(AlphaOf("Ranks"), 0);
    world.Steps(20, 0.05);
    EXPECT_TRUE(canvas->Find("Spoils/Spoil/Card/Parcel")->IsActive());
    Tap("Wall");  // the parcels are opened
    world.Steps(10, 0.05);
    EXPECT_FALSE(canvas->Find("Spoils/Spoil/Card/Parcel")->IsActive());
    Look("battle-end-spoils");
    world.Steps(100, 0.05);
    EXPECT_EQ(AlphaOf("Prompt"), 1);
    Look("battle-end-win");
    const auto spoils = SpoilsOf(*Scene().CurrentUserPlayer().BattleShipDetail->BattleShip, ResultPanelType::Win);
    canvas->Find("Again")->Get<AdButton>()->Rewarded();
    world.Steps(30, 0.05);
    EXPECT_EQ(TextOf("Spoils/Spoil/Reward/Amount"),
              SharedModel::NumberHelper::ToFormattedString(2 * spoils.GetAllCostRewards().front()->Quantity(), true));
    Look("battle-end-win-phone", 844, 390);
    Engine::Canvas::SetDensity(160);
    Engine::Canvas::SetScreen({667, 375});
    world.Steps(2, 0.02);
    EXPECT_LT(Engine::ScreenBounds(*canvas->Find("Spoils")->Children().back()).Max().x, PlaceOf("Again", {0, 0}).x)
        << "the film covers what was won";
    Engine::Canvas::SetDensity(0);
}

TEST_F(EndScreenTest, WhileTheParcelsOpenATapLeadsHome) {
    GoToBattle("newcomer");
    Scene().BattleFinalised({ResultPanelType::Draw, nullptr});
    for (int taps = 0; taps < 4; ++taps) Tap("Wall");
    EXPECT_LT(AlphaOf("Result/Body/Window"), 1) << "it has not faded in yet";
    world.Steps(22, 0.05);
    for (int taps = 0; taps < 3; ++taps) {
        ASSERT_TRUE(BattleSceneController::Instance()) << taps;
        Tap("Wall");
    }
    EXPECT_TRUE(Becomes([] { return MainSceneController::Instance() != nullptr; }));
}

TEST_F(EndScreenTest, AfterADefeatATapLeadsHomeWhileTheCrewComesIn) {
    GoToBattle("newcomer");
    End(ResultPanelType::Defeat, std::make_shared<SharedModel::FinalizeBattleResponse>());
    Tap("Wall");
    Tap("Wall");
    EXPECT_TRUE(Becomes([] { return MainSceneController::Instance() != nullptr; }));
}

TEST_F(EndScreenTest, AVictoryInAStoryIsNoneInTheRow) {
    GoToBattle("newcomer");
    Scene().GameState().Battle->BattleType = SharedModel::BattleType::Mission;
    DataController::Instance()->User()->WinStreak = 3;
    End(ResultPanelType::Win, std::make_shared<SharedModel::FinalizeBattleResponse>());
    EXPECT_TRUE(canvas->Find("Feats")->IsActive());
    EXPECT_FALSE(canvas->Find("Streak")->IsActive());
}

TEST_F(EndScreenTest, WhatTheServerDidNotSettleIsNotHandedOut) {
    GoToBattle("newcomer");
    End(ResultPanelType::Draw, nullptr);
    EXPECT_EQ(TextOf("Outcome/Title"), "Draw");
    EXPECT_NE(TextOf("Remark").find("settle"), std::string::npos);
    EXPECT_TRUE(canvas->Find("Spoils")->Children().empty());
    world.Steps(40, 0.05);
    Look("battle-end-unsettled");
}

TEST_F(EndScreenTest, ABattleLeadsHomeWithItsSpoils) {
    GoToBattle("captain");
    const int trophies = DataController::Instance()->User()->Trophy;
    std::map<int, int> experience;
    for (const auto& member : *Record().Characters) experience[member->Id] = member->Xp;
    std::optional<BattleSceneController::Finalised> end;
    Scene().BattleFinalised.Add([&](const BattleSceneController::Finalised& finalised) { end = finalised; });
    for (int i = 0; i < 400 && !end; ++i) Fight(1);
    ASSERT_TRUE(end && end->Response);
    world.Steps(4, 0.5);
    EXPECT_EQ(TextOf("Own/Count"), std::to_string(end->Response->UpdatedTrophy));
    const int gained = end->Response->UpdatedTrophy - trophies;
    EXPECT_EQ(DataController::Instance()->User()->WinStreak, gained > 0 ? 1 : gained < 0 ? -1 : 0);
    EXPECT_EQ(canvas->Find("Feats")->IsActive(), end->Result == ResultPanelType::Win);
    EXPECT_EQ(gained > 0, end->Result == ResultPanelType::Win);
    EXPECT_EQ(gained < 0, end->Result == ResultPanelType::Defeat);
    const auto fallen = Scene().CurrentUserPlayer().Ship()->DeadCharacters;
    for (int i = 0; i < 14 && BattleSceneController::Instance(); ++i) {
        Tap("Wall");
        world.Steps(10, 0.1);
    }
    EXPECT_TRUE(Becomes([] { return MainSceneController::Instance() != nullptr; }));
    for (const auto& member : fallen) EXPECT_EQ(Record().GetCharacter(member->Id)->Xp, experience[member->Id]);
}

TEST_F(EndScreenTest, WhoForfeitsHasLost) {
    GoToBattle("newcomer");
    ASSERT_FALSE(Scene().CurrentUserPlayer().Ship()->HyperspaceRoom());
    Draw(1280, 720);
    Scene().AddEscapeManualCommand();
    for (int i = 0; i < 200 && Scene().UserShip()->model->IsEnabled(); ++i) world.Steps(1, 1.0 / 40);
    world.Steps(16, 1.0 / 40);
    SavePicture("battle-ship-torn", 1280, 720);
    Fight(2.5);
    SavePicture("battle-end-drifting", 1280, 720);
    Fight(2.5);
    EXPECT_EQ(TextOf("Outcome/Title"), "Defeat");
    EXPECT_FALSE(canvas->Find("Feats")->IsActive());
    EXPECT_EQ(TextOf("Spoils/Spoil/Reward/Amount"), "0") << "of experience";
    world.Steps(40, 0.1);
    Look("battle-end-defeat", 1024, 768);
}

TEST_F(EndScreenTest, WhoWinsSeesTheOtherShipTearApart) {
    GoToBattle("newcomer");
    const ShipBattleEntity& loser = *Scene().EnemyShip();
    Draw(1280, 720);  // here seconds pass faster than hulls are brought and drawn
    double firstBurst = 0;
    loser.model->Object().Get<ShipFractureExplosion>()->HasBurst.Add([&] {
        if (!firstBurst) firstBurst = world.Time();
    });
    Scene().CurrentEnemyPlayer().Ship()->Hp = 0;
    Scene().GameState().Battle->OutcomeType = SharedModel::OutcomeType::AttackerWon;
    const auto& hull = *canvas->Find("Enemy/HullBar")->Get<TenvoEngine::DivisionBarUI>();
    float closed = 1;  // just before
    for (int i = 0; i < 400 && !firstBurst; ++i) {
        closed = loser.SideAlpha();
        world.Steps(1, 1.0 / 40);
        EXPECT_EQ(hull.Damages(), 0) << "the bar is empty at once";
    }
    EXPECT_LT(closed, 0.1f) << "it stays open while the camera steps back";
    Engine::InputEvent wheel;
    wheel.What = Engine::InputEvent::Kind::Wheel, wheel.Place = {640, 360}, wheel.Amount = {0, 4};
    Engine::Input::Feed(wheel);
    const Engine::Object& end = *canvas->Find("Result");
    for (int i = 0; i < 400 && !end.IsActive(); ++i) {
        world.Steps(1, 1.0 / 40);
        EXPECT_EQ(loser.SideAlpha(), 1) << "also from near by";
    }
    EXPECT_LT(GameScreen::Part<BattleSplitScreenController>()->LensOn(loser).Zoom(), CameraControllerRig::FarthestPan);
    EXPECT_GE(world.Time() - firstBurst, 2.4);
    EXPECT_FALSE(loser.model->IsEnabled()) << "in pieces";
    world.Steps(20, 1.0 / 20);
    SavePicture("battle-won", 1280, 720);
}

// Also of one that fled, and whatever the player does meanwhile.
TEST_F(EndScreenTest, ALostShipIsSeenClosedAndWithoutItsFogAndGlow) {
    GoToBattle("admiral");
    ShipBattleEntity& ship = *Scene().UserShip();
    SharedModel::Ship& record = *Scene().CurrentUserPlayer().Ship();
    record.HyperspaceRoom()->Manufactured = 1;
    record.AvailableCloak = 100'000;
    record.ActivePoweredRoomIds.clear();
    Scene().AddEscapeManualCommand();
    Fight(3);
    ASSERT_TRUE(Scene().CurrentUserPlayer().IsProcessingEscape());
    EXPECT_LT(ship.model->Color().A, 1);
    record.Hp = 0;
    Scene().GameState().Battle->OutcomeType = SharedModel::OutcomeType::DefenderWon;
    const auto& lens = *GameScreen::Part<BattleSplitScreenController>()->userCamControllerBattle;
    float closed = -1, zoom = 0;
    ship.model->Object().Get<ShipFractureExplosion>()->HasBurst.Add([&] {
        if (closed < 0) closed = ship.SideAlpha(), zoom = lens.Zoom();
    });
    for (int i = 0; i < 100 && closed < 0; ++i) {
        Engine::InputEvent wheel;
        wheel.What = Engine::InputEvent::Kind::Wheel, wheel.Place = {960, 540}, wheel.Amount = {0, 4};
        Engine::Input::Feed(wheel);
        world.Steps(1, 1.0 / 40);
    }
    EXPECT_EQ(closed, 1);
    EXPECT_EQ(zoom, CameraControllerRig::Farthest) << "all of it is in sight";
    EXPECT_EQ(ship.model->Color().A, 1);
    EXPECT_TRUE(ship.model->Values().empty()) << "it glows";
}

TEST_F(EndScreenTest, TheResultIsThatOfTheServer) {
    GoToBattle("newcomer");
    Scene().GameState().Battle->FrameLimit = Scene().GameState().FrameNumber + 40;  // here it is a draw
    server.PassTime(300);                                                           // there it is fought to its end
    Fight(8);
    EXPECT_EQ(TextOf("Outcome/Title"), "Victory");
    EXPECT_FALSE(canvas->Find("Spoils")->Children().empty());
}

}  // namespace
}  // namespace Orvane2
