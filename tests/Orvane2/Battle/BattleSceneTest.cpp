#include "Orvane2/Battle/BattleSceneController.h"

#include "Core/Files.h"
#include "Engine/Stage/LayeredPicture.h"
#include "Orvane2/Battle/BattleSceneUIController.h"
#include "Orvane2/Battle/BattleSceneView.h"
#include "Orvane2/Battle/BattleStage.h"
#include "Orvane2/Battle/MissileEntity.h"
#include "Orvane2/Characters/CharacterEntityBattle.h"
#include "Orvane2/Ships/Rooms/ExteriorWeaponEntity.h"
#include "Orvane2/Ships/Rooms/OxygenOverlayController.h"
#include "Orvane2/Ships/Rooms/RoomBattleEntity.h"
#include "Orvane2/Ships/Rooms/RoomBuilder.h"
#include "Orvane2/Ships/Rooms/RoomStateManager.h"
#include "Orvane2/Ships/ShipBattleEntity.h"
#include "SharedModel/GameLogic/BattleDigest.h"
#include "SharedModel/GameLogic/StoredBattle.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Room/Missile.h"

namespace Orvane2 {
namespace {

// A stored battle on the screen.
struct BattleSceneTest : BattleStage {
    BattleSceneTest() {
        stored = SharedModel::StoredBattle::Load(CONTENT_DIR "/battles/first");
        SharedModel::BattleManager::CurrentBattleSceneMode = SharedModel::BattleSceneMode::BattleReplay;
    }

    void Begin() {
        Enter(stored->Battle,
              SharedModel::BattleShipDetail::CreateShipBattleDetail(*stored->Battle->BattleShips, *stored->Ships));
        canvas = &BattleSceneUIController::Instance()->Object();
    }

    std::shared_ptr<SharedModel::StoredBattle> stored;
};

TEST_F(BattleSceneTest, ABattleThatIsWatchedTakesTheSameCourse) {
    SharedModel::BattleCourse unseen;
    const auto alone = stored->Begin();
    alone->Run([&] {
        if (alone->State().IsSecondFrame()) unseen.push_back(SharedModel::BattleDigest::Of(alone->State()));
    });
    stored = SharedModel::StoredBattle::Load(CONTENT_DIR "/battles/first");
    Begin();
    SavePicture("battle-start", 1280, 720);
    world.Steps(6, 1.0 / 40);
    SavePicture("battle-start-flickers", 1280, 720);
    world.Steps(22, 1.0 / 40);
    SavePicture("battle-start-phone", 844, 390);
    SharedModel::BattleCourse seen;
    BattleSceneController& scene = *BattleSceneController::Instance();
    EXPECT_EQ(scene.UserShip()->SideAlpha(), 1) << "it opens as it is shown";
    scene.BattleFrameHandler().OnBattleTimerUpdated.Add([&](float) {
        if (scene.GameState().IsSecondFrame()) seen.push_back(SharedModel::BattleDigest::Of(scene.GameState()));
    });
    std::optional<ResultPanelType> result;
    scene.BattleFinalised.Add([&](const BattleSceneController::Finalised& end) { result = end.Result; });
    for (int i = 0; i < 1000 && !result; ++i) {
        world.Steps(1, i % 3 ? 0.4 : 0.11);  // at any frame rate
        if (i == 60) SavePicture("battle-own", 1280, 720);
        if (i == 90) {
            BattleSceneUIController::Instance()->SwitchShipBtOnClick();
            world.Steps(30, 0.04);
            SavePicture("battle-enemy", 1280, 720);
        }
    }
    ASSERT_TRUE(result);
    EXPECT_EQ(SharedModel::DifferenceBetween(seen, SharedModel::TextOf(unseen)), "");
    for (const std::string& line : world.Log()) EXPECT_EQ(line.find("destroyed"), std::string::npos) << line;
}

TEST_F(BattleSceneTest, ABattleThatIsJoinedTakesTheSameCourse) {
    constexpr int Missed = 30;  // seconds
    stored->Battle->BattleDate = Core::Clock::UtcNow().AddSeconds(-Missed);
    if (stored->Battle->Commands.IsNullOrEmpty()) stored->Battle->Commands = "{}";
    SharedModel::BattleManager::CurrentBattleSceneMode = SharedModel::BattleSceneMode::BattlePvP;
    std::map<int, std::string> unseen;
    const auto alone = stored->Begin();
    alone->Run([&] {
        if (alone->State().IsSecondFrame())
            unseen[alone->State().FrameNumber] = SharedModel::BattleDigest::Of(alone->State()).ToString();
    });
    Begin();
    BattleSceneController& scene = *BattleSceneController::Instance();
    int compared = 0;
    scene.BattleFrameHandler().OnBattleTimerUpdated.Add([&](float) {
        const int frame = scene.GameState().FrameNumber;
        EXPECT_GT(frame, Missed * SharedModel::FramesPerSecond);
        if (!scene.GameState().IsSecondFrame()) return;
        EXPECT_EQ(SharedModel::BattleDigest::Of(scene.GameState()).DifferenceFrom(unseen[frame]), "");
        ++compared;
    });
    world.Steps(10, 1.0 / 40);
    int repairing = 0;
    for (const ShipBattleEntity* const ship : scene.AllShips())
        for (const CharacterEntityBase* const person : ship->CharacterEntities())
            repairing += person->GetCurrentState() == CharacterState::RepairRoom;
    EXPECT_GT(repairing, 0) << "everybody goes on with what they are at";
    world.Steps(50, 1.0 / 40);
    SavePicture("battle-joined", 1280, 720);
    world.Steps(20 * 40, 1.0 / 40);
    EXPECT_GT(compared, 0);

    const auto isShotSeen = [&] { return scene.frontLayer->GetInChildren<MissileEntity>() != nullptr; };
    for (int i = 0; i < 400 && !isShotSeen(); ++i) world.Steps(1, 1.0 / 40);
    scene.View().ShowPresent();
    world.Steps(2, 1.0 / 40);
    EXPECT_TRUE(isShotSeen()) << "it flies on";

    const std::vector<RoomEntity*> rooms = scene.UserShip()->RoomEntities();
    const RoomEntity& room = **std::ranges::find_if(rooms, [](auto* one) { return one->GetModuleSlotTransform(0); });
    SharedModel::Item bomb;
    bomb.Id = 1;
    scene.View().AddAttackModuleToRoom(*room.Room, bomb);
    scene.View().ShowPresent();
    world.Steps(2, 0.5);
    EXPECT_FALSE(room.GetModuleEntity(bomb.Id)) << "it exploded unseen";

    scene.SetBattleSpeed(0);
    SharedModel::Ship& ship = *scene.UserShip()->ShipModel();
    const std::shared_ptr<SharedModel::Character> sailor = ship.Characters->front();
    const auto porter = std::make_shared<SharedModel::Character>(*sailor);
    porter->Id = 2000000000;  // made by a room
    ship.Characters->erase(ship.Characters->begin());
    for (const auto& fallen : {sailor, porter}) {
        fallen->BattleCharacterHp = 0;
        fallen->CurrentGridRoom = nullptr;
        ship.DeadCharacters.push_back(fallen);
    }
    scene.View().ShowPresent();
    world.Steps(2, 1.0 / 40);
    for (const auto& fallen : {sailor, porter}) {
        const CharacterEntityShipBattle* const person = scene.GetCharacterEntity(fallen->Id);
        ASSERT_TRUE(person) << "it came and fell unseen";
        EXPECT_EQ(PartOf(person->Object(), "Value").Get<Engine::Label>()->Text(), "0.0");
    }
}

TEST_F(BattleSceneTest, AWeaponOutsidePointsAtItsTargetWhenItFires) {
    Begin();
    const BattleSceneController& scene = *BattleSceneController::Instance();
    const SharedModel::Missile* shot = nullptr;
    const auto isFired = [&] {
        for (const SharedModel::Missile* const one : scene.GameState().Missiles)
            if (one->TargetRoom && scene.GetRoomEntity(one->AttackingRoom->Id)->exterior) shot = one;
        return shot != nullptr;
    };
    ASSERT_TRUE(world.StepUntil(isFired));
    world.Steps(1, 1.0 / 40);
    const ExteriorWeaponEntity& weapon = *scene.GetRoomEntity(shot->AttackingRoom->Id)->exterior;
    const Engine::Vector3 place = weapon.Object().WorldPosition(), barrel = weapon.LaunchPoint() - place,
                          way = scene.GetRoomEntity(shot->TargetRoom->Id)->Object().WorldPosition() - place;
    EXPECT_NEAR(std::atan2(barrel.y, barrel.x), std::atan2(way.y, way.x), 0.001f);
}

TEST_F(BattleSceneTest, NobodyReadsBeforeTheFirstFrameThatAllIsLost) {
    SharedModel::Character& fallen = *stored->Ships->front()->Characters->front();
    fallen.CurrentHp = 0, fallen.UpdatedAt = stored->Battle->BattleDate;
    Begin();
    const auto hull = [&] { return canvas->Find("Own/Hull")->Get<Engine::Label>()->Text(); };
    const Core::Text before = hull();
    EXPECT_FALSE(canvas->Find("Danger")->IsActive());
    for (const auto& label : canvas->Find("Hud")->GetAllInChildren<Engine::Label>())
        EXPECT_NE(label->Text(), "0") << "neither ammunition nor power";
    world.Steps(65, 1.0 / 40);
    ASSERT_GT(BattleSceneController::Instance()->GameState().FrameNumber, 0);
    EXPECT_EQ(hull(), before);
    Engine::Object& person = BattleSceneController::Instance()->GetCharacterEntity(fallen.Id)->Object();
    EXPECT_TRUE(person.Find("Overhead/Bar/Life/Track")->IsActiveSelf()) << "but then, who has no life left";
}

TEST_F(BattleSceneTest, RoomsThatCannotBeHitShowTheirAirAndSitesAreDarkButNoWrecks) {
    SharedModel::Ship& ship = *stored->Ships->front();
    using enum SharedModel::RoomStatus;
    for (auto next = Building; const auto& room : *ship.Rooms) {
        const SharedModel::RoomType type = room->RoomType();
        if (type == SharedModel::RoomType::Reactor || type == SharedModel::RoomType::Lift)
            ship.FindRoomLayout(room->Id)->RoomLayoutStatus =
                type == SharedModel::RoomType::Lift ? Upgrading : std::exchange(next, Upgrading);
    }
    Begin();
    world.Steps(80, 1.0 / 40);
    for (RoomEntity* const view : BattleSceneController::Instance()->GetShipEntityByShipId(ship.Id)->RoomEntities()) {
        const auto& room = dynamic_cast<RoomBattleEntity&>(*view);
        room.Room->Oxygen = room.Room->FullOxygen() / 2;
        world.Steps(1, 0);
        const std::string name = room.Room->RoomName().Value();
        EXPECT_EQ(room.oxygenOverlayController->oxygenPercentage->Text(), "50%") << name;
        EXPECT_NE(room.stateManager->CurrentState(), SharedModel::RoomState::Destroyed) << name;
        if (room.Room->RoomLayout->HasBuilders())
            EXPECT_EQ(room.builder->Model()->Get<Engine::Lamp>()->Light < 0.5f, room.Room->PowerGenerated == 0) << name;
        if (room.Room->RoomType() != SharedModel::RoomType::Weapon) continue;
        room.Room->DisableCount = 1;
        world.Steps(1, 0);
        EXPECT_EQ(room.stateManager->CurrentState(), SharedModel::RoomState::Destroyed) << "mended, but for its leak";
    }
}

TEST_F(BattleSceneTest, WhoOnlyWatchesCanHideTheDisplay) {
    Begin();
    world.Steps(80, 1.0 / 40);  // until the display is there
    const Engine::CanvasGroup& display = *BattleSceneUIController::Instance()->hud;
    Tap("HideButton");
    EXPECT_EQ(display.Alpha(), 0);
    for (int i = 0; i < 3; ++i) Tap({960, 540});
    EXPECT_EQ(display.Alpha(), 1);
    EXPECT_TRUE(display.IsInteractable);
    Tap("HideButton");
    BattleSceneController& scene = *BattleSceneController::Instance();
    scene.View().EscapeStarted(scene.CurrentEnemyPlayer(), 10);
    world.Steps(2, 1);
    for (int i = 0; i < 3; ++i) Tap({960, 540});
    EXPECT_EQ(display.Alpha(), 1);
    EXPECT_FALSE(display.IsInteractable || display.BlocksTouches) << "while a ship flees";
}

}  // namespace
}  // namespace Orvane2
