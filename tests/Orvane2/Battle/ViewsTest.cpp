#include "Orvane2/Battle/BattleViews.h"

#include "Core/DecimalSign.h"
#include "Engine/Effects/Particles.h"
#include "Engine/Stage/LayeredPicture.h"
#include "Orvane2/Battle/BattleLabels.h"
#include "Orvane2/Battle/BattleSceneView.h"
#include "Orvane2/Battle/BattleTest.h"
#include "Orvane2/Battle/Escape.h"
#include "Orvane2/Characters/CharacterAtlasController.h"
#include "Orvane2/Characters/CharacterEntityBattle.h"
#include "Orvane2/Helpers/GuideRequireObject.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Ships/Rooms/RoomBattleEntity.h"
#include "Orvane2/Ships/Rooms/RoomBuilder.h"
#include "Orvane2/Ships/ShipBattleEntity.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipSkinDesign.h"
#include "SharedModel/Models/Room/Missile.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Lift.h"

namespace Orvane2 {
namespace {

struct ViewsTest : BattleTest {
    BattleViews& Views() { return *GameScreen::Part<BattleViews>(); }
    // Above whoever stands in it.
    Engine::Vector2 PlaceOf(const RoomEntity& room, const Engine::Camera& camera) {
        const Engine::Vector3 place = room.Object().WorldPosition() + Engine::Vector3(0, room.Height() / 3, 0);
        return Engine::Vector2(camera.WorldToScreenPoint(place));
    }
    using BattleTest::PlaceOf;
    const RoomEntity* RoomAt(Engine::Vector2 place) {
        const Engine::Object* const top = Engine::Pointers::At(place);
        return top ? top->GetInParents<RoomEntity>() : nullptr;
    }
};

TEST_F(ViewsTest, ThePlayerLooksAtEitherShipOrAtBoth) {
    ComeHome("captain");
    WaitForLatecomers();
    TenvoEngine::SaveDataConfig::SplitScreen = true;  // as the last battle ended
    FindBattle();
    ShipBattleEntity &own = *Scene().UserShip(), &other = *Scene().EnemyShip();
    RoomEntity &ownRoom = *own.RoomEntities().front(), &otherRoom = *other.RoomEntities().front();
    EXPECT_EQ(RoomAt(PlaceOf(ownRoom, *Scene().mainCamera)), &ownRoom);
    // The small picture shows the other one.
    const auto isInPicture = [&](const RoomEntity& room) {
        const Engine::Vector3 place = Views().miniCamView->Camera->WorldToViewportPoint(room.Object().WorldPosition());
        return Engine::Rectangle{0, 0, 1, 1}.Contains(Engine::Vector2(place));
    };
    EXPECT_TRUE(isInPicture(otherRoom));
    // Whoever came, there is room for the longest name of the harbour.
    canvas->Find("Enemy")->Find("Name")->Get<Engine::Label>()->SetText("Edgar Bilgewater");
    Look("battle-hud");
    Look("battle-hud-tablet", 1024, 768);
    Look("battle-hud-phone", 844, 390);
    Look("battle-hud-small-phone", 667, 375);
    Engine::Canvas::SetScreen({390, 844});
    world.Steps(2, 0.02);
    EXPECT_LT(Engine::ScreenBounds(*canvas->Find("Close")).Max().x, 390);
    Engine::Canvas::SetScreen({1920, 1080});
    world.Steps(2, 0.02);

    Tap("Switch");
    Fight(1.5);
    EXPECT_EQ(RoomAt(PlaceOf(otherRoom, *Scene().mainCamera)), &otherRoom);
    EXPECT_TRUE(isInPicture(ownRoom));
    EXPECT_GT(Engine::ScreenBounds(Views().miniCamView->Object()).X, 960);  // off the bow
    // The mirrored ship follows the finger, too.
    const Engine::Vector2 before = PlaceOf(otherRoom, *Scene().mainCamera);
    Drag(before, {100, 0}, 10);
    Fight(1);
    EXPECT_NEAR(PlaceOf(otherRoom, *Scene().mainCamera).x, before.x + 100, 30);

    Tap("Split");
    Fight(1.5);
    EXPECT_TRUE(BattleSceneUIController::Instance()->IsViewingOwnShip());
    EXPECT_LT(PlaceOf(ownRoom, *Scene().mainCamera).x, 960);
    Look("battle-both");
    EXPECT_TRUE(std::ranges::any_of(GuideRequireObject::All(), [](const GuideRequireObject* mark) {
        return mark->GuideActionType == TutorialGuideActionType::SwitchBattleSceneToEnemyShip;
    })) << "the guide of the first battle goes on from here, too";
    Look("battle-both-upright", 768, 1024);
    Engine::Canvas::SetScreen({768, 1024});
    world.Steps(2, 0.02);
    EXPECT_EQ(Scene().mainCamera->Viewport.Width, 1) << "one below the other";
    Engine::Canvas::SetScreen({1920, 1080});
    world.Steps(2, 0.02);
    EXPECT_EQ(Scene().mainCamera->Viewport.Width, 0.5f);
    const auto& cameras = *GameScreen::Part<BattleSplitScreenController>();
    EXPECT_EQ(other.SideAlpha(), 0);
    cameras.userCamControllerBattle->SetZoom(0.8f);
    Tap("One");
    Fight(0.5);
    EXPECT_EQ(cameras.userCamControllerBattle->Zoom(), CameraControllerRig::WholeShip);
    EXPECT_EQ(cameras.miniCamera->Zoom(), CameraControllerRig::WholeShip);
    cameras.userCamControllerBattle->SetZoom(CameraControllerRig::Farthest);
    Fight(0.1);
    EXPECT_EQ(cameras.miniCamera->Zoom(), CameraControllerRig::FarthestPan);
    struct Speaker : Guide {
        bool GuideShowing() const override { return true; }
    };
    const auto guide = std::exchange(Others().Guide, std::make_shared<Speaker>());
    Tap("Close");
    Fight(0.5);
    EXPECT_TRUE(Views().miniCamView->IsActive()) << "while the guide speaks";
    Others().Guide = guide;
    Tap("Close");
    EXPECT_TRUE(Views().miniCamView->IsActive()) << "it fades";
    Fight(0.5);
    EXPECT_FALSE(Views().miniCamView->IsActive());
    Tap("Open");
    Fight(0.5);
    EXPECT_TRUE(Views().miniCamView->IsActive());

    EXPECT_EQ(other.SideAlpha(), 1) << "closed from afar, as the own one";
    Tap("Split");
    Fight(1);
    EXPECT_EQ(other.SideAlpha(), 0);
    EXPECT_EQ(own.SideAlpha(), 1);
    Tap("One");
    Fight(1.5);
    for (const ShipBattleEntity* const ship : Scene().AllShips()) EXPECT_EQ(ship->SideAlpha(), 0) << "both open";
}

TEST_F(ViewsTest, AShipStaysWhereItIsHoweverOftenThePlayerLooksAway) {
    GoToBattle("captain");
    Scene().BattleFrameHandler().Speed = 0;  // nothing shakes the picture
    const RoomEntity& room = *Scene().UserShip()->RoomEntities().front();
    auto& camera = *GameScreen::Part<BattleSplitScreenController>()->userCamControllerBattle;
    camera.ZoomCamera(CameraControllerRig::FarthestPan);
    Fight(1);
    const auto lookAway = [&](int times) {
        for (int i = 0; i < times; ++i) {
            Tap("Switch");
            Fight(1.5);
        }
        return PlaceOf(room, *Scene().mainCamera);
    };
    const Engine::Vector2 before = lookAway(2);
    EXPECT_LT(glm::distance(lookAway(4), before), 2);
    camera.SetZoom(CameraControllerRig::WholeShip / 2);
    lookAway(1);
    EXPECT_EQ(camera.Zoom(), CameraControllerRig::WholeShip);
    camera.ZoomCamera(CameraControllerRig::Farthest);
    Fight(1);
    for (const ShipBattleEntity* const ship : Scene().AllShips()) EXPECT_EQ(ship->SideAlpha(), 1) << "both close";
}

// On the screen, where one of the ships is mirrored.
TEST_F(ViewsTest, BoardersWalkForwardsAndFaceTheirOpponents) {
    GoToBattle("newcomer");
    Scene().BattleFrameHandler().Speed = 0;
    const auto& person = dynamic_cast<CharacterEntityShipBattle&>(*Scene().UserShip()->CharacterEntities().front());
    SharedModel::Character& record = *person.CharacterModel();
    const auto looksRight = [&] {
        auto& look = *person.CharacterAtlasController();
        return look.Object().WorldMatrix()[0].x * look.Figure().Skeleton().ScaleX > 0;
    };
    record.CurrentGridRoom = Scene().EnemyShip()->RoomEntities().front()->Room.get();
    Scene().View().UpdateCharacterRoom(record);
    Scene().View().UpdateCharacterPosition(record);
    for (const double step : {1.0, -1.0}) {
        const float before = person.Object().WorldPosition().x;
        record.X += step;
        Scene().View().UpdateCharacterPosition(record);
        EXPECT_EQ(looksRight(), person.Object().WorldPosition().x > before);
    }
    Scene().View().UpdateCharacterAni(record, SharedModel::CharacterMovementStatus::AttackEnemyCharacter);
    EXPECT_TRUE(looksRight());
}

TEST_F(ViewsTest, AHitShakesThePictureOfItsShipAlone) {
    GoToBattle("newcomer");
    Scene().BattleFrameHandler().Speed = 0;  // nobody else shoots
    auto& cameras = *GameScreen::Part<BattleSplitScreenController>();
    const auto offsetOf = [](const CameraControllerRig& lens) {
        return lens.mainVirtualCamera->Object().Get<Engine::FramingBody>()->Shake;
    };
    const auto shakes = [&](const ShipBattleEntity& ship, const CameraControllerRig& lens) {
        const Engine::Vector3 before = offsetOf(lens);
        cameras.Shake(ship, 200);
        const bool hasMoved = offsetOf(lens) != before;
        world.Steps(20, 1.0 / 60);
        EXPECT_NEAR(offsetOf(lens).x, before.x, 0.01f);
        return hasMoved;
    };
    const ShipBattleEntity &own = *Scene().UserShip(), &other = *Scene().EnemyShip();
    EXPECT_TRUE(shakes(own, *cameras.userCamControllerBattle));
    EXPECT_FALSE(shakes(other, *cameras.userCamControllerBattle));
    EXPECT_TRUE(shakes(other, *cameras.miniCamera));
    Tap("Split");
    Fight(1);
    EXPECT_TRUE(shakes(other, *cameras.opponentCamControllerBattle));
    FeatureManager::Flags.EnableCameraShake = false;
    EXPECT_FALSE(shakes(own, *cameras.userCamControllerBattle));
    FeatureManager::Flags.EnableCameraShake = true;
}

TEST_F(ViewsTest, ShotsAreSeenToHitAnOpenAndAClosedShip) {
    GoToBattle("captain");
    Scene().BattleFrameHandler().Speed = 0;
    Tap("Switch");
    Fight(1.5);
    ShipBattleEntity& target = *Scene().EnemyShip();
    const int designs[] = {43, 40, 41, 42, 45, 343, 342, 37, 6, 34, 341, 22};
    const auto shootAtAll = [&] {
        size_t next = 0;
        for (const RoomEntity* room : target.RoomEntities()) {
            SharedModel::Missile shot;
            shot.MissileDesign = SharedModel::MissileDesign::FindById(designs[next++ % std::size(designs)]);
            shot.MissileType = SharedModel::MissileType::TurretBullet;
            shot.FlightType = SharedModel::FlightType::Linear;
            shot.AttackingRoom = Scene().UserShip()->RoomEntities().front()->Room.get();
            shot.TargetRoom = room->Room.get();
            Scene().View().MissileShoot(shot);
            Scene().View().DestroyMissileEntity(shot);
        }
    };
    const auto seen = [&] {
        size_t count = 0;
        for (const auto& particles : target.Object().GetAllInChildren<Engine::ParticleSystem>()) {
            const auto* const group = particles->Object().GetInParents<Engine::CanvasGroup>();
            if (!group || group->Alpha() > 0) count += particles->Count();
        }
        return count;
    };
    target.ShipModel()->Shield = 0;
    for (const bool isClosed : {false, true}) {
        target.SetSideAlpha(isClosed);
        shootAtAll();
        world.Steps(200, 1.0 / 40);  // their models come now
        const size_t before = seen();
        shootAtAll();
        world.Steps(8, 1.0 / 60);
        EXPECT_GT(seen(), before + 10) << isClosed;
        SavePicture(isClosed ? "battle-hits-on-hull" : "battle-hits-on-rooms", 1920, 1080);
    }
}

TEST_F(ViewsTest, WhoDodgesGoesOnAfterwards) {
    GoToBattle("newcomer");
    Scene().BattleFrameHandler().Speed = 0;
    CharacterEntityBase& person = *Scene().UserShip()->CharacterEntities().front();
    SharedModel::Character& record = *person.CharacterModel();
    using enum SharedModel::CharacterMovementStatus;
    for (const auto& [status, movement] :
         {std::pair(FightingFire, CharacterState::IdleNoWeapon), {RepairYourRoom, CharacterState::RepairRoom}}) {
        record.CharacterMovementStatus = status;
        Scene().View().CharacterDodge(record);
        EXPECT_EQ(person.GetCurrentState(), CharacterState::DodgeCartwheel);
        world.Steps(120, 1.0 / 40);
        EXPECT_EQ(person.GetCurrentState(), movement);
    }
    Scene().View().CharacterPreplayAnimationForRoom(record);
    EXPECT_EQ(person.GetCurrentState(), CharacterState::RepairRoom);

    record.CharacterMovementStatus = Stand;  // until it is their turn
    record.CurrentGridRoom->BattleSystemPower = 0;
    Scene().View().CharacterPreplayAnimationForRoom(record);
    world.Steps(20, 1.0 / 40);
    EXPECT_EQ(person.GetCurrentState(), CharacterState::AimRepair);

    person.UpdateCharacterAnimation(StateAnimationType::Run);
    record.CharacterMovementStatus = FightingFire;  // unseen
    Scene().View().ShowPresent();
    EXPECT_EQ(person.GetCurrentState(), CharacterState::IdleNoWeapon);
}

TEST_F(ViewsTest, WhoeverMovesRunsAndCrawlsThroughPassages) {
    GoToBattle("captain");
    Scene().BattleFrameHandler().Speed = 0;
    auto& person = dynamic_cast<CharacterEntityShipBattle&>(*Scene().UserShip()->CharacterEntities().front());
    SharedModel::Character& record = *person.CharacterModel();
    record.CurrentGridRoom = Scene().CurrentEnemyPlayer().Ship()->Rooms->front().get();
    record.CharacterMovementStatus = SharedModel::CharacterMovementStatus::Walking;
    Scene().View().UpdateCharacterRoom(record);
    Scene().View().UpdateCharacterPosition(record);
    for (const CharacterState before : {CharacterState::IdleNoWeapon, CharacterState::Crawl}) {  // out of a passage
        person.UpdateState(before);
        ++record.X;
        Scene().View().UpdateCharacterPosition(record);
        EXPECT_TRUE(person.GetPlayingWeaponAnimation(StateAnimationType::Run));
    }
    ++record.Y;
    Scene().View().UpdateCharacterPosition(record);
    EXPECT_TRUE(person.GetPlayingWeaponAnimation(StateAnimationType::Idle)) << "a lift took them along";
    record.CharacterMovementStatus = SharedModel::CharacterMovementStatus::Stand;
    record.Path = {{1, 1}};
    const Engine::Vector3 place = person.Position();
    ++record.X;
    Scene().View().UpdateCharacterPosition(record);
    EXPECT_EQ(person.Position(), place) << "who waits at a side door does not tremble";
    record.CharacterMovementStatus = SharedModel::CharacterMovementStatus::Walking;
    const auto& rooms = *Scene().CurrentUserPlayer().Ship()->Rooms;
    record.CurrentGridRoom =
        std::ranges::find(rooms, SharedModel::RoomType::Corridor, &SharedModel::Room::RoomType)->get();
    Scene().View().ShowPresent();
    EXPECT_EQ(person.GetCurrentState(), CharacterState::Crawl) << "nobody stands upright in a passage";
}

TEST_F(ViewsTest, ALiftIsSeenToMoveFromItsFirstStepOn) {
    GoToBattle("captain");
    Scene().BattleFrameHandler().Speed = 0;
    const auto height = [&] {
        float sum = 0;
        for (const RoomEntity* const room : Scene().UserShip()->GetRoomEntityOfType(SharedModel::RoomType::Lift))
            sum += room->builder->Model()->Find("lift")->WorldPosition().y;
        return sum;
    };
    const SharedModel::Lift& lift = *Scene().CurrentUserPlayer().Ship()->Lifts.front();
    Scene().View().UpdateLiftPos(lift, lift.XInPixels, lift.YInPixels);
    const float before = height();
    Scene().View().UpdateLiftPos(lift, lift.XInPixels, lift.YInPixels - 5);
    EXPECT_NE(height(), before);
}

TEST_F(ViewsTest, DamageIsToldInWholeHundredths) {
    GoToBattle("newcomer");
    Scene().BattleFrameHandler().Speed = 0;
    const RoomEntity& room = *Scene().UserShip()->RoomEntities().front();
    const auto isTold = [&](std::string_view text) {
        return std::ranges::any_of(room.Object().GetAllInChildren<Engine::Label>(),
                                   [&](const auto& label) { return label->Text() == text; });
    };
    Scene().View().RoomDamageBattleLabel(*room.Room, 1234.9999999999998);  // with a bonus of the weapon
    EXPECT_TRUE(isTold("12.35"));
    Core::DecimalSign = ",";  // as the language has it
    Scene().View().RoomDamageBattleLabel(*room.Room, 41);
    Core::DecimalSign = ".";
    EXPECT_TRUE(isTold("0,41"));
}

// From afar they are written larger than the room that they rise from.
TEST_F(ViewsTest, NumbersOfOneRoomStandBesideEachOther) {
    constexpr Engine::Vector2 Written(24, 14);  // pixels
    GoToBattle("captain");
    Scene().BattleFrameHandler().Speed = 0;
    const auto expectApart = [&] {
        const auto& room = dynamic_cast<const RoomBattleEntity&>(*Scene().UserShip()->RoomEntities().front());
        for (int i = 0; i < 3; ++i) Scene().View().RoomDamageBattleLabel(*room.Room, 70 + i);
        const auto& labels = room.battleLabelSpawnPoint->Children();
        ASSERT_EQ(labels.size(), 3u);
        for (const auto& one : labels)
            for (const auto& other : labels) {
                const Engine::Vector2 way =
                    glm::abs(Engine::Vector2(Scene().mainCamera->WorldToScreenPoint(one->WorldPosition())) -
                             Engine::Vector2(Scene().mainCamera->WorldToScreenPoint(other->WorldPosition())));
                EXPECT_TRUE(one == other || way.x > Written.x || way.y > Written.y) << way.x << " " << way.y;
            }
        world.Steps(60, 0.05);
    };
    expectApart();
    Engine::Canvas::SetScreen({844, 390});
    Engine::Canvas::SetDensity(160);
    Fight(1);
    expectApart();
    Engine::Canvas::SetDensity(0);
    const auto& room = dynamic_cast<const RoomBattleEntity&>(*Scene().UserShip()->RoomEntities().front());
    for (int i = 0; i < 30; ++i) Scene().View().RoomDamageBattleLabel(*room.Room, 70);
    for (const auto& label : room.battleLabelSpawnPoint->Children())
        EXPECT_LT(glm::length(label->Placement().Position), 100) << "also in a crowd they stay with it";
}

TEST_F(ViewsTest, WordsAboveTheCrewStandBesideTheNumbersOfTheirRoom) {
    constexpr Engine::Vector2 Written(32, 14);  // pixels
    GoToBattle("captain");
    Fight(1);
    Scene().BattleFrameHandler().Speed = 0;
    const auto& crew = SharedModel::Each(Scene().CurrentUserPlayer().Ship()->Characters);
    const auto somebody = std::ranges::find_if(crew, [](const auto& one) { return one->CurrentGridRoom; });
    ASSERT_NE(somebody, crew.end());
    BattleSceneView& view = Scene().View();
    view.CharacterDodge(**somebody);
    view.CharacterDamageBattleLabel(**somebody, 95);
    view.RoomDamageBattleLabel(*(*somebody)->CurrentGridRoom, 95);
    std::vector<Engine::Vector2> places;
    for (const auto& label : Scene().UserShip()->Object().GetAllInChildren<BattleLabelController>())
        places.emplace_back(Scene().mainCamera->WorldToScreenPoint(label->Object().WorldPosition()));
    ASSERT_GE(places.size(), 3u);
    for (size_t i = 1; i < places.size(); ++i)
        for (size_t j = 0; j < i; ++j) {
            const Engine::Vector2 way = glm::abs(places[i] - places[j]);
            EXPECT_TRUE(way.x > Written.x || way.y > Written.y) << way.x << " " << way.y;
        }
}

TEST_F(ViewsTest, AShipGlowsWhileNoneOfItsRoomsStands) {
    GoToBattle("captain");
    ShipBattleEntity& ship = *Scene().UserShip();
    ship.UpdateShipSkin(SharedModel::ShipSkinDesign::FindById(2));
    const auto glows = [&] {
        Fight(0.1);
        return !ship.model->Values().empty();
    };
    SharedModel::Ship& record = *Scene().CurrentUserPlayer().Ship();
    EXPECT_FALSE(glows());
    const auto standing = std::exchange(record.ActivePoweredRoomIds, {});
    EXPECT_TRUE(glows());
    ship.SetSideAlpha(1);
    Fight(0.6);
    SavePicture("battle-all-rooms-down", 1280, 720);
    record.ActivePoweredRoomIds.insert(*standing.begin());
    EXPECT_FALSE(glows());
}

TEST_F(ViewsTest, AShipJumpsAwayAndNobodyWins) {
    GoToBattle("admiral");
    ShipBattleEntity& own = *Scene().UserShip();
    SharedModel::Room& core = *Scene().CurrentUserPlayer().Ship()->HyperspaceRoom();
    core.Manufactured = 0;
    Fight(0.1);
    EXPECT_EQ(TextOf("Escape/Caption"), "Give up");
    core.Manufactured = 2;
    Fight(0.1);
    EXPECT_EQ(TextOf("Escape/Caption"), "2/6");
    EXPECT_EQ(TextOf("Own/Name"), "Tamsin Breakwater");
    const double whole = std::exchange(own.ShipModel()->Hp, own.ShipModel()->MaxHp() * 0.12);
    SavePicture("battle-low-hull", 1280, 720);
    EXPECT_TRUE(canvas->Find("Danger")->IsActive());
    own.ShipModel()->Hp = whole;
    BattleSceneUIController::Instance()->SwitchShipBtOnClick();

    std::optional<ResultPanelType> result;
    Scene().BattleEnded.Add([&](ResultPanelType type) { result = type; });
    Tap("Hud/Status/Escape");
    Fight(0.5);
    Answer("Yes");
    Fight(3);
    EXPECT_EQ(TextOf("Escape/Caption"), "Getting away …");
    EXPECT_TRUE(BattleSceneUIController::Instance()->IsViewingOwnShip());
    EXPECT_EQ(TextOf("Seconds"), "7");
    SavePicture("battle-escape", 1280, 720);
    Look("battle-escape-phone", 844, 390);
    Fight(12);
    EXPECT_EQ(result, ResultPanelType::Draw);
    EXPECT_FALSE(own.Object().IsActive());
}

TEST_F(ViewsTest, WhereBothShipsFleeTheOneThatIsAwayFirstIsSeen) {
    GoToBattle("newcomer");
    BattleSceneView& view = Scene().View();
    GameScreen::Part<BattleSplitScreenController>()->userCamControllerBattle->SetZoom(CameraControllerRig::Farthest);
    Fight(1);
    view.EscapeStarted(Scene().CurrentUserPlayer(), 10);
    Fight(1);
    EXPECT_EQ(Scene().UserShip()->SideAlpha(), 1) << "a closed ship stays closed";
    view.EscapeStarted(Scene().CurrentEnemyPlayer(), 4);
    EXPECT_FALSE(BattleSceneUIController::Instance()->IsViewingOwnShip());
    EXPECT_EQ(TextOf("Seconds"), "4");
    const TenvoEngine::Spinner& wheel = *GameScreen::Part<HyperCoreEscapeCountdown>()->countDownRingRotate;
    view.EscapeProgressed(9);
    EXPECT_EQ(wheel.DegreesPerSecond, 0);
    view.EscapeProgressed(4);
    const float speed = wheel.DegreesPerSecond;
    EXPECT_GT(speed, 0) << "from the first second on";
    view.EscapeProgressed(4);
    EXPECT_EQ(wheel.DegreesPerSecond, speed) << "the other ship counts as well";
    view.EscapeProgressed(0);
    Fight(1.5);
    EXPECT_TRUE(Scene().EnemyShip()->Object().IsActive()) << "behind the night";
    SavePicture("battle-escape-night", 1280, 720);
    Fight(1);
    EXPECT_FALSE(Scene().EnemyShip()->Object().IsActive());
    EXPECT_TRUE(Scene().UserShip()->Object().IsActive());
}

TEST_F(ViewsTest, WhoStillFleesWhenTheTimeIsOverIsGoneAtOnce) {
    GoToBattle("newcomer");
    Scene().View().EscapeStarted(Scene().CurrentEnemyPlayer(), 10);
    Scene().GameState().Battle->FrameLimit = Scene().GameState().FrameNumber + 10;
    Fight(0.5);
    EXPECT_FALSE(Scene().EnemyShip()->Object().IsActive());
    EXPECT_FALSE(canvas->Find("Night")->IsActive());
    EXPECT_TRUE(Scene().UserShip()->Object().IsActive());
}

}  // namespace
}  // namespace Orvane2
