#include <fmt/format.h>

#include <set>

#include "Engine/Render/Pictures.h"
#include "Engine/Stage/LayeredPicture.h"
#include "Engine/Stage/Sky.h"
#include "Orvane2/Characters/CharacterController.h"
#include "Orvane2/Characters/CharacterEntityBattle.h"
#include "Orvane2/Characters/CharacterEntityGroundBattle.h"
#include "Orvane2/Characters/CharacterEntityMain.h"
#include "Orvane2/Effects/ShipUpgradeEffect.h"
#include "Orvane2/Services/Sounds.h"
#include "Orvane2/Session/TestClient.h"
#include "Orvane2/Ships/LayoutPictures.h"
#include "Orvane2/Ships/Rooms/RoomBattleEntity.h"
#include "Orvane2/Ships/Rooms/RoomBuilder.h"
#include "Orvane2/Ships/ShipBattleEntity.h"
#include "Orvane2/Ships/ShipDoors.h"
#include "Orvane2/Ships/ShipEffectsController.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "Orvane2/Ships/ShipPictures.h"
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/GameLogic/GameStateBase.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ShipSkinDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {
namespace {

TEST_F(ShipPictures, ShowEachAccount) {
    for (const char* const account : {"newcomer", "captain", "admiral"}) {
        ShipMainEntity& ship = Show<ShipMainEntity>(account, ShipEntityType::Main);
        Engine::Object& scene = *ship.Object().Parent();
        SavePicture(std::string("view-ship-") + account, 1280, 720);
        const std::vector<RoomEntity*> weapons = ship.GetRoomEntityOfType(SharedModel::RoomType::Weapon);
        ASSERT_FALSE(weapons.empty());
        eye->Object().SetPosition(weapons.front()->Object().WorldPosition() - Engine::Vector3(0, 0, 107));
        world.Steps(5);
        SavePicture(std::string("view-room-") + account, 1280, 720);
        scene.Destroy();
        world.Steps(1);
    }
}

TEST_F(ShipPictures, ShowTheFirstShipOfEachPeople) {
    for (const auto& [hull, paint] : {std::pair(5, 3), std::pair(6, 1), std::pair(7, 2), std::pair(8, 2)}) {
        ShipMainEntity& ship = Show<ShipMainEntity>("newcomer", ShipEntityType::Main, hull);
        SavePicture(fmt::format("view-first-ship-{}-open", hull), 1280, 720);
        ship.UpdateShipSkin(SharedModel::ShipSkinDesign::FindById(paint));
        ship.SetSideAlpha(1);
        SavePicture(fmt::format("view-first-ship-{}", hull), 1280, 720);
        ship.Object().Parent()->Destroy();
        world.Steps(1);
    }
}

TEST_F(ShipPictures, APaddleWheelTurnsOnAndOn) {
    ShipMainEntity& ship = Show<ShipMainEntity>("captain", ShipEntityType::Main);
    const Engine::Object* const wheel =
        ship.GetRoomEntityOfType(SharedModel::RoomType::Engine).front()->Object().Find("wheel");
    ASSERT_TRUE(wheel);
    const auto angle = [&] {
        return glm::degrees(2 * std::atan2(wheel->Placement().Rotation.z, wheel->Placement().Rotation.w));
    };
    for (int second = 0; second < 12; ++second) {
        const float before = angle();
        world.Steps(10, 0.1);
        EXPECT_NEAR(std::remainder(angle() - before, 360.0f), -40, 1) << second;
    }
}

TEST_F(ShipPictures, ShowTheDockABuildingSiteAndPaint) {
    ShipMainEntity& ship = Show<ShipMainEntity>("newcomer", ShipEntityType::Main);
    SharedModel::Ship& record = *ship.ShipModel();
    record.UpgradeShipDesignId = 2;
    record.UpgradeStartDate = Core::Clock::UtcNow().AddSeconds(-100);
    record.RaiseVersion();
    RoomEntity& room = ship.CreateRoomMainEntityHolder(2, 4, 2);
    ship.RefreshGridRoomCollision();
    ship.gridEntity->EnableGridBlockPlaceHolder(false);
    for (const int row : {1, 4}) ship.gridEntity->EnableHighlightCellEffect(10, row, true);
    world.Steps(28);
    SavePicture("view-ship-dock", 1280, 720);
    record.RemoveRoomLayout(room.RoomId);
    record.RaiseVersion();
    ship.UpdateShipSkin(SharedModel::ShipSkinDesign::FindById(2));
    SavePicture("view-ship-paint", 1280, 720);
    ship.UpdateShipSkin(SharedModel::ShipSkinDesign::FindById(3));
    ship.SetSideAlpha(1);
    ship.ShipEffectsController()->EngineBoostEffect(1.6f, 0);
    SavePicture("view-ship-closed", 1280, 720);
}

TEST_F(ShipPictures, ShowTheCrewAtHome) {
    ShipMainEntity& ship = Show<ShipMainEntity>("newcomer", ShipEntityType::Main);
    const std::vector<CharacterEntityBase*> crew = ship.CharacterEntities();
    ASSERT_GE(crew.size(), 4u);
    crew[0]->SetSelected(true);
    crew[1]->CharacterModel()->CurrentHp /= 2;
    crew[1]->CharacterModel()->RaiseVersion();
    crew[2]->CharacterModel()->TrainingDesignId = 1;
    crew[2]->CharacterModel()->TrainingEndDate = Core::Clock::UtcNow().AddSeconds(500);
    crew[2]->OnEnable();
    auto& carried = dynamic_cast<CharacterEntityMain&>(*crew[3]);
    carried.OnDragStart();
    carried.OnDragMove({-60, -10});
    eye->Object().SetPosition({-75, 10, -140});
    world.Steps(10);
    SavePicture("view-crew-home", 1280, 720);
}

TEST_F(ShipPictures, ShowTheCrewInBattle) {
    ShipBattleEntity& ship = Show<ShipBattleEntity>("newcomer", ShipEntityType::Battle);
    SharedModel::GameStateBase state;
    SharedModel::GamePlayer side;
    side.State = &state;
    std::vector<CharacterEntityShipBattle*> crew;
    for (CharacterEntityBase* const person : ship.CharacterEntities()) {
        SharedModel::Character& character = *person->CharacterModel();
        character.GamePlayer = &side;
        character.BattleCharacterHp = static_cast<int>(character.Hp() * 70);
        character.X = 30;
        crew.push_back(dynamic_cast<CharacterEntityShipBattle*>(person));
        crew.back()->SetCharacterHPActive(true);
        character.RaiseVersion();
        crew.back()->UpdateOriginalTargetPosition(true, true, true);
    }
    ASSERT_GE(crew.size(), 4u);
    crew[0]->AddFireBuffEffect(true);
    crew[0]->UpdateCharacterDamageAnimation(SharedModel::CharacterStatType::FireDamage, false);
    SharedModel::Room& room = *crew[1]->TargetRoomEntity()->Room;
    room.OriginalRoomHp = 10, room.BattleSystemPower = 300;
    crew[1]->CharacterModel()->FrameToAction = 40, state.FrameNumber = 25;
    crew[1]->CharacterModel()->RaiseVersion();
    crew[1]->UpdateCharacterAnimation(SharedModel::CharacterMovementStatus::RepairYourRoom);
    crew[2]->AddFreezeEffect(true);
    crew[3]->UpdateCharacterAnimation(SharedModel::CharacterMovementStatus::AttackEnemyCharacter);
    crew[3]->SetSelected(true);
    eye->Object().SetPosition({-75, 10, -140});
    world.Steps(4);
    SavePicture("view-crew-battle", 1280, 720);
    ship.Object().Destroy();
    world.Steps(1);
}

TEST_F(ShipPictures, ShowTheCrewOnTheGround) {
    const auto user = Core::FromJson<SharedModel::ORVUser>(Core::ReadFile(CONTENT_DIR "/accounts/captain.json"));
    DataController::Instance()->PopulateUser(user);
    Engine::Object& stage = Engine::Object::Create("Stage");
    SharedModel::GameStateBase state;
    state.FrameNumber = 30;
    SharedModel::GamePlayer side;
    side.State = &state;
    std::vector<CharacterEntityGroundBattle*> fighters;
    for (const auto& character : SharedModel::Each(user->Ship->Characters)) {
        const bool isEnemy = fighters.size() >= 3;
        if (isEnemy) character->OwnerShipId = -1;
        character->GamePlayer = &side;
        character->BattleCharacterHp = static_cast<int>(character->Hp() * 60);
        character->FrameToAction = 40;
        CharacterEntityBase& view =
            CharacterController::InitCharacter(CharacterEntityType::GroundBattleCharacter, character, stage);
        view.Object().SetPosition({static_cast<float>(fighters.size()) * 36 - 90, 0, 0});
        fighters.push_back(dynamic_cast<CharacterEntityGroundBattle*>(&view));
    }
    ASSERT_GE(fighters.size(), 6u);
    using enum CharacterEntityGroundBattleFeedbackType;
    fighters[0]->UpdateEffectState(GroundBattleEffectType::CharacterOption);
    fighters[1]->SetSelected(true);
    fighters[2]->PlayCharacterFeedback(Dodge);
    fighters[3]->UpdateDisplayDamage("2.4");
    fighters[3]->PlayCharacterFeedback(DamageTaken);
    fighters[3]->UpdateCharacterDamageAnimation(SharedModel::CharacterStatType::PhysicalDamage, true);
    fighters[4]->UpdateEffectState(GroundBattleEffectType::CharacterItem);
    fighters[5]->CharacterModel()->BattleCharacterHp = 0;
    fighters[5]->UpdateCharacterStateByHp();
    fighters[1]->RunCharacterProjectileToTarget(*fighters[4], 0.5, 0);
    eye->Object().SetPosition({0, 15, -130});
    world.Steps(3);
    SavePicture("view-crew-ground", 1280, 720);
}

// Rooms close up: one is built, others have made something, the study waits for a task.
TEST_F(ShipPictures, ShowWhatRoomsDo) {
    ShipMainEntity& ship = Show<ShipMainEntity>("captain", ShipEntityType::Main);
    eye->Object().SetPosition({75, 10, -170});
    for (RoomEntity* const room : ship.GetRoomEntityOfType(SharedModel::RoomType::Engine)) {
        ship.ShipModel()->SetRoomLayoutStatus(room->RoomId, SharedModel::RoomStatus::Building,
                                              Core::Clock::UtcNow().AddSeconds(4000));
        room->Room->RaiseVersion();
    }
    for (RoomEntity* const room : ship.RoomEntities())
        room->Room->ManufactureStartDate = Core::Clock::UtcNow().AddSeconds(-900);
    world.Steps(20);
    SavePicture("view-rooms", 1280, 720);
    ship.CollectAllResources(true, false);
    world.Steps(4);
    SavePicture("view-rooms-collected", 1280, 720);
}

// Two by five, from the upper left: whole, firing, damaged, destroyed, without power; burning, under a pulse, just hit,
// a building site, and without a picture.
TEST_F(ShipPictures, ShowARoomInEachState) {
    ShipBattleEntity& ship = Show<ShipBattleEntity>("captain", ShipEntityType::Battle);
    ship.characterLayer->SetActive(false);
    ship.doors->Object().SetActive(false);
    const auto isSquare = [](const SharedModel::RoomDesign* design) {
        return design->Columns == 2 && design->Rows == 2;
    };
    const SharedModel::RoomDesign* weapon = nullptr;
    std::vector<RoomBattleEntity*> rooms;
    for (RoomEntity* const room : ship.RoomEntities()) {
        if (!isSquare(room->RoomDesign())) continue;
        if (room->Room->RoomType() == SharedModel::RoomType::Weapon) weapon = room->RoomDesign();
        rooms.push_back(dynamic_cast<RoomBattleEntity*>(room));
    }
    ASSERT_GE(rooms.size(), 10u);
    ASSERT_TRUE(weapon);
    for (size_t i = 0; i < 10; ++i) {
        SharedModel::Room& record = *rooms[i]->Room;
        record.RoomDesignId = weapon->Id;
        record.OriginalRoomHp = 4, record.BattleSystemPower = i == 2 ? 200 : i == 3 ? 0 : 400;
        record.IsInPlay = true, record.AssignedPower = i != 4, record.Oxygen = record.FullOxygen();
        record.Fire = i == 5 ? 100 : 0, record.EMP = i == 6 ? 100 : 0;
        rooms[i]->builder->ChangeRoomModel(*rooms[i], *weapon, i == 8);
        const auto column = static_cast<float>(i % 5), row = static_cast<float>(i / 5);
        rooms[i]->Object().SetPosition({column * 54 - 108, -600 - row * 54, 0});
    }
    rooms[9]->builder->Model()->Get<Engine::LayeredPicture>()->SetPicture("RoomThatNobodyDrew");
    eye->Object().SetPosition({0, -627, -172});
    world.Steps(30);
    rooms[1]->ShowFiring();
    world.Steps(2);
    rooms[7]->RoomDamageFlash(100);
    world.Steps(1, 0.05);
    SavePicture("view-room-states", 1280, 720);
    world.Log().clear();  // it tells of the missing picture
}

TEST_F(ShipPictures, ShowTwelveOfACrewInALine) {
    const auto user = Core::FromJson<SharedModel::ORVUser>(Core::ReadFile(CONTENT_DIR "/accounts/admiral.json"));
    DataController::Instance()->PopulateUser(user);
    Engine::Object& stage = Engine::Object::Create("Stage");
    for (int i = 0; i < 12; ++i)
        CharacterController::InitCharacter(CharacterEntityType::DummyCharacter,
                                           user->Ship->Characters->at(static_cast<size_t>(i * 3)), stage)
            .Object()
            .SetPosition({static_cast<float>(i) * 18 - 99, -10, 0});
    eye->Object().SetPosition({0, 0, -125});
    world.Steps(3);
    SavePicture("view-crew-line", 1280, 720);
}

TEST_F(ShipPictures, ShowAShieldAndAnEnd) {
    ShipBattleEntity& ship = Show<ShipBattleEntity>("newcomer", ShipEntityType::Battle);
    ship.ShipModel()->Shield = 400;
    ship.SetSideAlpha(1);
    ship.ActivateShield();
    world.Steps(6);
    ship.ShipShieldHit(nullptr, {600, 120, 0}, {0, 0, 0});
    world.Steps(5, 1.0 / 60);
    SavePicture("view-shield-hit", 1280, 720);
    ship.SetSideAlpha(0);
    ship.ShipModel()->AvailableCloak = 40;
    world.Steps(50, 1.0 / 60);
    SavePicture("view-ship-fog", 1280, 720);
    ship.ShipModel()->AvailableCloak = 0;
    world.Steps(50, 1.0 / 60);
    ship.UpdateShipSkin(SharedModel::ShipSkinDesign::FindById(2));
    ship.EnableVulnerableEffect(true);
    world.Steps(50, 1.0 / 60);
    SavePicture("view-ship-vulnerable", 1280, 720);
    ship.EnableVulnerableEffect(false);
}

struct Listener : Sounds {
    int Play(AudioType kind, bool, Engine::AudioSource*) override { return Heard.insert(kind), 0; }
    std::set<AudioType> Heard;
};

TEST_F(ShipPictures, ShowALostShipTearApart) {
    const auto listener = std::make_shared<Listener>();
    const auto silence = std::exchange(Others().Sounds, listener);
    for (const bool isPainted : {false, true}) {
        const std::string name = isPainted ? "view-ship-torn-painted-" : "view-ship-torn-";
        ShipBattleEntity& ship = Show<ShipBattleEntity>("newcomer", ShipEntityType::Battle);
        if (isPainted) ship.UpdateShipSkin(SharedModel::ShipSkinDesign::FindById(2));
        Draw(1280, 720);
        ship.StartExplosion();
        int frames = 0;
        for (; ship.model->IsEnabled() && frames < 200; ++frames) {
            if (frames == 64) SavePicture(name + "1", 1280, 720);
            world.Steps(1, 1.0 / 60);
        }
        EXPECT_GT(frames, 60 * (0.65 + 5 * 0.05));
        EXPECT_LT(frames, 60 * (0.65 + 5 * 0.2) + 9);
        world.Steps(7, 1.0 / 60);
        SavePicture(name + "2", 1280, 720);
        world.Steps(75, 1.0 / 60);
        SavePicture(name + "3", 1280, 720);
        ship.Object().Parent()->Destroy();
        world.Steps(1);
    }
    for (const AudioType sound : {AudioType::FinalExplosion, AudioType::DestroyBegin, AudioType::DestroyEnd})
        EXPECT_TRUE(listener->Heard.contains(sound));
    Others().Sounds = silence;
}

TEST_F(ShipPictures, ShowPaintThatComesAsLightAndAFinishedUpgrade) {
    ShipMainEntity& ship = Show<ShipMainEntity>("newcomer", ShipEntityType::Main);
    const auto paint = [&] { return ship.ShownSkin()->Id; };
    ship.SetSideAlpha(1);
    ship.UpdateShipSkin(SharedModel::ShipSkinDesign::FindById(2));
    Draw(1280, 720);
    const auto materials = [&] { return ship.model->Materials().size(); };
    ship.UpdateShipSkin(SharedModel::ShipSkinDesign::FindById(1), true);
    world.Steps(12, 1.0 / 60);
    ship.UpdateShipSkin(SharedModel::ShipSkinDesign::FindById(3), true);  // changes their mind
    world.Steps(20, 1.0 / 60);
    SavePicture("view-paint-light", 1280, 720);
    EXPECT_EQ(materials(), 2u);
    world.Steps(60, 1.0 / 60);
    EXPECT_EQ(materials(), 0u);
    EXPECT_EQ(paint(), 3);
    ship.SetSideAlpha(0);
    // A room is finished.
    SharedModel::RoomLayout& place = *ship.GetRoomEntityOfType(SharedModel::RoomType::Reactor).front()->RoomLayout();
    place.ConstructionEndDate = Core::Clock::UtcNow().AddSeconds(60);
    for (const auto status : {SharedModel::RoomStatus::Building, SharedModel::RoomStatus::Normal}) {
        place.RoomLayoutStatus = status;
        ship.ShipModel()->RaiseVersion();
        world.Steps(11, 1.0 / 60);
    }
    SavePicture("view-room-finished", 1280, 720);
    world.Steps(60, 1.0 / 60);
    ShipUpgradeEffect::PlayOn(ship);
    world.Steps(36, 1.0 / 60);
    SavePicture("view-upgrade-sparks", 1280, 720);
    world.Steps(40, 1.0 / 60);
    SavePicture("view-upgrade-glow", 1280, 720);
    world.Steps(170, 1.0 / 60);
    EXPECT_EQ(materials(), 0u);
    EXPECT_FALSE(ship.Object().Find("ShipUpgrade"));
}

TEST_F(ShipPictures, AreTakenOfLayoutsAndKept) {
    TenvoEngine::SaveManager::Open(testing::TempDir());
    Draw(960, 540);  // without a window there are no pictures
    const auto take = [&](const char* account, bool isEmpty) {
        ShipMainEntity& ship = Show<ShipMainEntity>(account, ShipEntityType::Main);
        SharedModel::ShipLayout layout = *ship.ShipModel()->ActiveLayout();
        layout.Id = isEmpty ? 4 : 3;
        if (isEmpty) layout.Json = std::make_shared<SharedModel::ShipLayoutJson>();
        const int id = ship.ShipModel()->Id;
        const auto taken = CaptureLayout(*ship.ShipModel(), layout);
        for (int i = 0; i < 50 && !taken.IsComplete(); ++i) Draw(960, 540);
        EXPECT_TRUE(taken.IsComplete());
        const std::shared_ptr<Engine::Texture> kept = LayoutPicture(id, layout.Id);
        EXPECT_TRUE(kept && kept->Pixels == taken.await_resume()->Pixels);
        Core::WriteFile(fmt::format("build/pictures/view-layout-{}-{}.png", account, layout.Id),
                        Engine::Pictures::EncodePng(kept->Width, kept->Height, kept->Pixels));
        const RoomEntity& room = *ship.GetRoomEntityOfType(SharedModel::RoomType::Reactor).front();
        EXPECT_EQ(room.Room->RoomLayout.get(), room.RoomLayout()) << "that of the ship at home";
        ship.Object().Parent()->Destroy();
        world.Steps(1);
        return kept;
    };
    take("admiral", false);
    const auto ship = take("newcomer", false), hull = take("newcomer", true);
    EXPECT_EQ(ship->Pixels[3], 0) << "there is no sky";
    EXPECT_NE(ship->Pixels, hull->Pixels) << "the rooms are on it";
}

}  // namespace
}  // namespace Orvane2
