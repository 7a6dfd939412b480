#include "Orvane2/Characters/CharacterAtlasController.h"
#include "Orvane2/Characters/CharacterController.h"
#include "Orvane2/Characters/CharacterEntityBattle.h"
#include "Orvane2/Characters/CharacterEntityGroundBattle.h"
#include "Orvane2/Characters/CharacterEntityMain.h"

#include <gmock/gmock.h>

#include <set>

#include "Orvane2/Api/ApiTest.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Session/InputController.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/Rooms/RoomSelectionEffectController.h"
#include "Orvane2/Ships/Selection.h"
#include "Orvane2/Ships/ShipBattleEntity.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/GameLogic/GameStateBase.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CharacterStatDesign.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {
namespace {

using testing::HasSubstr;

// The player's ship with its crew. A pixel of the screen is a unit, and its middle that of the ship.
struct CrewTest : ApiTest {
    static constexpr int Cabin = 1, Hall = 2, Oxygen = 3, Closet = 4, Council = 5, Gym = 6;

    CrewTest() {
        SharedModel::InstallDesigns<SharedModel::ShipDesign>(
            R"({"1":{"Id":1,"Rows":2,"Columns":10,"ShipLevel":1,"Mask":"11111111111111111111"}})");
        SharedModel::InstallDesigns<SharedModel::RoomDesign>(
            R"({"1":{"Id":1,"RoomType":5,"Rows":1,"Columns":2,"SupportedGridTypes":1},
                "2":{"Id":2,"RoomType":5,"Rows":2,"Columns":5,"SupportedGridTypes":1},
                "3":{"Id":3,"RoomType":33,"Rows":1,"Columns":2,"SupportedGridTypes":1},
                "4":{"Id":4,"RoomType":5,"Rows":1,"Columns":1,"SupportedGridTypes":1},
                "5":{"Id":5,"RoomType":16,"Rows":2,"Columns":2,"SupportedGridTypes":1},
                "6":{"Id":6,"RoomType":23,"Rows":2,"Columns":2,"SupportedGridTypes":1}})");
        SharedModel::InstallDesigns<SharedModel::CharacterDesign>(
            R"({"1":{"Id":1,"HealthPoint":10},"2":{"Id":2,"HealthPoint":10,"Tags":"small","Rarity":3}})");
        SharedModel::InstallDesigns<SharedModel::CharacterStatDesign>(
            R"({"4":{"Id":4,"ValuePerPoint":2,"MinimumRange":5,"MaximumRange":30}})");
        Record().Characters = SharedModel::MakeList<SharedModel::Character>();
        Engine::Canvas::SetScreen({1000, 1000});
        Engine::Object& scene = Engine::Object::Create("Scene");
        Engine::Camera& eye = Engine::Object::Create("Eye").Add<Engine::Camera>();
        eye.IsOrthographic = true;
        eye.OrthographicSize = 500;
        eye.Object().SetPosition({0, 0, -100});
        scene.Add<GameScene>().mainCamera = &eye;
        scene.Add<InputController>();
    }

    SharedModel::Ship& Record() { return *client.Data->Ship(); }
    void Place(int id, int designId, int column, int row = 0) {
        SharedModel::PlaceRoom(Record(), id, designId, row, column);
    }
    std::shared_ptr<SharedModel::Character> Join(int id, int roomId) {
        const auto character = std::make_shared<SharedModel::Character>();
        character->Id = id, character->CharacterDesignId = 1, character->Level = 1;
        character->ShipId = character->OwnerShipId = Record().Id;
        character->UpdatedAt = Core::Clock::UtcNow();
        character->CurrentHp = character->Hp();
        Record().Characters->push_back(character);
        Record().FindRoomLayout(roomId)->CharacterLayouts.Set(id, std::make_shared<SharedModel::CharacterLayout>());
        return character;
    }
    void Show() {
        ship = dynamic_cast<ShipMainEntity*>(
            &CreateShipByType(ShipEntityType::Main, client.Data->Ship(), Engine::Object::Create("Dock")));
        client.World.Steps(2);
    }
    CharacterEntityMain& View(int id) { return dynamic_cast<CharacterEntityMain&>(*ship->GetCharacterEntity(id)); }
    Engine::Vector2 PlaceOf(int id) { return Engine::Vector2(500, 510) + Engine::Vector2(View(id).Position()); }
    void Point(Engine::InputEvent::Kind what, Engine::Vector2 place) {
        Engine::InputEvent event;
        event.What = what, event.Place = place;
        Engine::Input::Feed(event);
        client.World.Steps(1, 0.02);
    }
    void Tap(Engine::Vector2 place) {
        for (const auto what : {Engine::InputEvent::Kind::PointerDown, Engine::InputEvent::Kind::PointerUp})
            Point(what, place);
    }
    void Carry(int id, Engine::Vector2 to) {
        Point(Engine::InputEvent::Kind::PointerDown, PlaceOf(id));
        client.World.Steps(5);
        for (int i = 0; i < 2; ++i) Point(Engine::InputEvent::Kind::PointerMove, to);
        Point(Engine::InputEvent::Kind::PointerUp, to);
    }
    int RoomOf(int id) { return Record().GetCharacterRoomLayout(id)->Id; }

    Engine::Handle<ShipMainEntity> ship;
};

TEST_F(CrewTest, EverybodyStrollsAndKeepsApartWhereThereIsRoom) {
    Place(1, Oxygen, 0);
    Place(2, Hall, 2);
    Place(3, Cabin, 7);
    for (const int id : {1, 2, 3}) Join(id, 2);
    for (const int id : {4, 5}) Join(id, 3);
    Show();
    std::map<int, std::set<float>> seen;
    for (int i = 0; i < 3000; ++i) {
        client.World.Steps(1);
        std::set<std::pair<float, float>> standing;
        for (int id = 1; id <= 5; ++id) {
            const CharacterEntityMain& view = View(id);
            if (view.GetPlayingWeaponAnimation(StateAnimationType::Walk)) continue;
            seen[id].insert(view.Position().x);
            if (id > 3) continue;  // their cabin is full
            EXPECT_TRUE(standing.insert({view.Position().x, view.Position().y}).second) << id << " after " << i;
        }
    }
    for (const int id : {1, 2, 3}) EXPECT_EQ(seen[id].size(), 4u) << id;  // the last free place stays free
    for (const int id : {4, 5}) EXPECT_EQ(seen[id].size(), 2u) << id;
}

TEST_F(CrewTest, PeopleStrollAlsoInLowRoomsButNotWhileTheirsIsPicked) {
    Place(1, Oxygen, 0);
    Place(2, Cabin, 2);
    Join(1, 2);
    Show();
    const auto strolls = [&] {
        std::set<float> places;
        for (int i = 0; i < 1500; ++i) client.World.Steps(1), places.insert(View(1).Position().x);
        return places.size() > 1;
    };
    Selection::Pick(ship->GetRoomEntity(2));
    EXPECT_FALSE(strolls());
    Selection::Pick(nullptr);
    EXPECT_TRUE(strolls());
}

TEST_F(CrewTest, WhoseRoomIsMovedKeepTheirPlacesInIt) {
    Place(1, Oxygen, 0);
    Place(2, Hall, 2);
    for (const int id : {1, 2}) Join(id, 2);
    Show();
    View(1).currentGridPosition = 4, View(2).currentGridPosition = 2;
    RoomEntity& hall = *ship->GetRoomEntity(2);
    hall.RoomLayout()->Column = 5;
    hall.SlideToItsPlace();
    EXPECT_EQ(View(1).Position().x, hall.GetGridByPositionNum(4)->LocalPosition.x);
    EXPECT_EQ(View(2).Position().x, hall.GetGridByPositionNum(2)->LocalPosition.x);
}

TEST_F(CrewTest, OnTheShipOfSomebodyElseNobodyStrolls) {
    Place(1, Oxygen, 0);
    Place(2, Hall, 2);
    Join(1, 2);
    const std::shared_ptr<SharedModel::Ship> theirs = client.Data->Ship();
    const auto player = std::make_shared<SharedModel::ORVUser>();
    player->Id = 8;
    player->Ship = SharedModel::MakeShip();
    client.Data->PopulateUser(player);
    const ShipBaseEntity& view = CreateShipByType(ShipEntityType::Inspect, theirs, Engine::Object::Create("Sky"));
    std::set<float> places;
    for (int i = 0; i < 1500; ++i) client.World.Steps(1), places.insert(view.GetCharacterEntity(1)->Position().x);
    EXPECT_EQ(places.size(), 1u);
}

TEST_F(CrewTest, WhoComesHomeFindsThemAnywhereInTheirRooms) {
    Place(1, Hall, 0);
    Join(1, 1);
    std::set<float> places;
    for (int i = 0; i < 20; ++i) Show(), places.insert(View(1).Position().x);
    EXPECT_GT(places.size(), 1u);
}

TEST_F(CrewTest, EverybodyMovesIntoANewHullOnce) {
    SharedModel::InstallDesigns<SharedModel::ShipDesign>(
        R"({"1":{"Id":1,"Rows":2,"Columns":10,"ShipLevel":1,"Mask":"11111111111111111111"},
            "2":{"Id":2,"Rows":2,"Columns":11,"ShipLevel":2,"Mask":"1111111111111111111111"}})");
    Place(1, Hall, 0);
    Join(1, 1), Join(2, 1);
    Show();
    Record().ShipDesignId = 2;
    Record().RaiseVersion();
    client.World.Steps(2);
    EXPECT_EQ(ship->characterLayer->Children().size(), 2u);
    EXPECT_EQ(View(2).TargetRoomEntity(), ship->GetRoomEntity(1));
}

TEST_F(CrewTest, WhoGetsARifleHoldsItAtOnce) {
    SharedModel::InstallDesigns<SharedModel::CharacterTraitDesign>(R"({"9":{"Id":9,"Tags":"weapon,rifle"}})");
    Place(1, Oxygen, 0);
    Place(2, Hall, 2);
    const auto character = Join(1, 2);
    Show();
    character->CharacterLookJson = std::make_shared<SharedModel::CharacterLookJson>();
    character->CharacterLookJson->WeaponCharacterTraitDesignId = 9;
    character->RaiseVersion();
    client.World.Steps(1);
    EXPECT_EQ(View(1).GetCurrentState(), CharacterState::IdleRifle);
    Show();
    EXPECT_EQ(View(1).GetCurrentState(), CharacterState::IdleNoWeapon) << "at first: it is not their own";
}

TEST_F(CrewTest, WithoutOxygenTheyAilDieAndComeBack) {
    Place(1, Oxygen, 0);
    Place(2, Cabin, 4);
    const auto character = Join(1, 2);
    Show();
    EXPECT_EQ(View(1).GetCurrentState(), CharacterState::DamageBio);
    const auto expectNobodyExercises = [&] {
        const CharacterState state = View(1).GetCurrentState();
        character->TrainingDesignId = 1;
        character->TrainingEndDate = Core::Clock::UtcNow().AddSeconds(100);
        View(1).UpdateOrRefreshTraining();
        EXPECT_EQ(View(1).GetCurrentState(), state);
        character->TrainingDesignId.reset();
        View(1).UpdateOrRefreshTraining();
    };
    expectNobodyExercises();
    const auto waitSeconds = [&](int seconds) {
        character->UpdatedAt = Core::Clock::UtcNow().AddSeconds(-seconds);
        client.World.Steps(11);
    };
    waitSeconds(5);
    EXPECT_LT(character->CurrentHp, character->Hp());
    EXPECT_EQ(View(1).characterUIBar->BarUIState(), BarUIState::HealthBar);
    waitSeconds(5000);
    EXPECT_EQ(character->CurrentHp, 0);
    EXPECT_EQ(View(1).GetCurrentState(), CharacterState::Dead);
    expectNobodyExercises();

    Record().FindRoomLayout(2)->Column = 2;  // back to the air
    Record().RaiseVersion();
    client.World.Steps(2);
    waitSeconds(5000);  // as after a night
    EXPECT_EQ(View(1).GetCurrentState(), CharacterState::LevelUp);
    client.World.Steps(11);
    EXPECT_EQ(View(1).GetCurrentState(), CharacterState::IdleNoWeapon);

    character->CurrentHp = 1;  // the server still knows them as they were
    character->UpdatedAt = Core::Clock::UtcNow().AddSeconds(-5000);
    character->RaiseVersion();
    client.World.Steps(2);
    EXPECT_EQ(View(1).characterUIBar->BarUIState(), BarUIState::XPBar);
}

TEST_F(CrewTest, WhoRecoveredLongAgoStandsAtOnce) {
    Place(1, Oxygen, 0);
    Place(2, Cabin, 2);
    const auto character = Join(1, 2);
    character->CurrentHp = 0;  // as the server knows them since there is air again
    character->UpdatedAt = Core::Clock::UtcNow().AddSeconds(-5000);
    Show();
    EXPECT_EQ(View(1).GetCurrentState(), CharacterState::IdleNoWeapon);
}

TEST_F(CrewTest, WhoChokedLongAgoLiesThereAtOnce) {
    Place(1, Oxygen, 0);
    Place(2, Cabin, 4);
    const auto character = Join(1, 2);
    character->UpdatedAt = Core::Clock::UtcNow().AddSeconds(-5000);  // as the server knows them since the air went
    Show();
    EXPECT_EQ(View(1).GetCurrentState(), CharacterState::Dead);
}

TEST_F(CrewTest, NobodyChokesInTheInventory) {
    Place(1, Cabin, 4);
    const auto guest = Join(1, 1);
    Record().FindRoomLayout(1)->CharacterLayouts.Erase(1);
    guest->CurrentHp = 0;
    guest->UpdatedAt = Core::Clock::UtcNow().AddSeconds(-5000);
    Show();
    auto& view = dynamic_cast<CharacterEntityMain&>(
        CharacterController::InitCharacter(CharacterEntityType::MainSceneCharacter, guest, *ship, nullptr));
    EXPECT_NE(view.GetCurrentState(), CharacterState::Dead) << "in the player's hand";
    server.Answer({"{}"});
    view.PlaceCrew(*ship->GetRoomEntity(1));
    client.World.Steps(15);
    EXPECT_GT(guest->CurrentHp, 0);
    EXPECT_TRUE(view.GetPlayingAnimation(CharacterState::EyesBlinking, 1));
}

TEST_F(CrewTest, WhoIsCarriedBackToTheAirStrollsAgain) {
    Place(1, Oxygen, 0);
    Place(2, Hall, 2);
    Place(3, Cabin, 8);
    Join(1, 3);
    Show();
    server.Answer({"{}"});
    const float dropped = ship->GetRoomEntity(2)->LocalPosition().x + 10;
    Carry(1, {500 + dropped, 500 + ship->GetRoomEntity(2)->LocalPosition().y});
    client.World.Steps(5);
    const float landed = View(1).Position().x;
    EXPECT_NEAR(landed, dropped, 1);  // right below the hand
    bool hasWalked = false;
    for (int i = 0; i < 300; ++i) client.World.Steps(1), hasWalked |= View(1).Position().x != landed;
    EXPECT_TRUE(hasWalked);
}

TEST_F(CrewTest, ATapSelectsOneOfThemAndAnotherTapLetsGo) {
    Place(1, Oxygen, 0);
    Place(2, Cabin, 2);
    for (const int id : {1, 2}) Join(id, 2);
    Show();
    const Engine::Vector3 place = View(1).Position();
    View(1).SetPosition(place + Engine::Vector3(6, 0, 0));  // on their way
    Tap(PlaceOf(1));
    EXPECT_EQ(Selection::Picked(), &View(1));
    EXPECT_EQ(View(1).GetCurrentState(), CharacterState::SaluteStart);
    for (const int id : {1, 2}) EXPECT_TRUE(View(id).characterUIBar->IsActive());
    Tap(PlaceOf(2));
    EXPECT_EQ(Selection::Picked(), &View(2));
    EXPECT_FALSE(View(1).Selected());
    EXPECT_EQ(View(1).Position().x, place.x) << "in the middle of their place";
    Tap(PlaceOf(2));
    EXPECT_FALSE(Selection::Picked());
}

TEST_F(CrewTest, WhileSomebodyIsPickedTheBusyDoNotAnswerAndADragFromAnotherLetsThemGo) {
    Place(1, Hall, 0);
    Place(2, Gym, 6);
    for (const int id : {1, 2}) Join(id, 1);
    const auto pupil = Join(3, 2);
    pupil->TrainingDesignId = 1;
    pupil->TrainingEndDate = Core::Clock::UtcNow().AddSeconds(100);
    Show();
    Tap(PlaceOf(1));
    Tap(PlaceOf(3));
    EXPECT_EQ(Selection::Picked(), &View(1));
    Carry(2, {500, 20});
    EXPECT_FALSE(Selection::Picked());
    Tap(PlaceOf(3));
    EXPECT_EQ(Selection::Picked(), &View(3));
}

TEST_F(CrewTest, WhoRestsInBedIsCarriedOnceTheyArePicked) {
    Place(1, Oxygen, 0);
    Place(2, Cabin, 2);
    Place(3, Cabin, 4);
    Join(1, 2)->AvailableDate = Core::Clock::UtcNow().AddSeconds(1000);
    Show();
    const Engine::Vector2 next = Engine::Vector2(500) + Engine::Vector2(ship->GetRoomEntity(3)->LocalPosition());
    Carry(1, next);
    EXPECT_EQ(RoomOf(1), 2);
    server.Answer({"{}"});
    Tap(PlaceOf(1));
    Carry(1, next);
    EXPECT_EQ(RoomOf(1), 3);
}

TEST_F(CrewTest, SignsStandJustAboveEverybodysHead) {
    Place(1, Oxygen, 0);
    Place(2, Hall, 2);
    for (const int id : {1, 2}) Join(id, 2)->CharacterDesignId = id;
    Show();
    client.World.Steps(10);
    const auto heightOf = [&](int id) { return View(id).overhead->Placement().Position.y; };
    for (const int id : {1, 2}) {
        const auto head = View(id).CharacterAtlasController()->Figure().Skeleton().FindFrame("head");
        EXPECT_NEAR(heightOf(id), head->Place({0, 8}).y, 2.1f) << "above the hat, but for the breath";
    }
    EXPECT_LT(heightOf(2), heightOf(1));
    const auto colorOf = [&](int id) { return View(id).characterUIBar->characterLevel->Color(); };
    EXPECT_NE(colorOf(1), colorOf(2)) << "by how rare they are";
}

TEST_F(CrewTest, TheyAreCarriedToAnotherRoomUnlessSomebodyObjects) {
    Place(1, Oxygen, 0);
    Place(2, Cabin, 2);
    Place(3, Cabin, 4);
    Place(4, Closet, 6);
    for (const int id : {1, 2}) Join(id, 2);
    Join(3, 3);
    Show();
    const auto middleOf = [&](int room) {
        return Engine::Vector2(500) + Engine::Vector2(ship->GetRoomEntity(room)->LocalPosition());
    };
    Record().GetRoom(3)->SetLocked(true);  // the server is just asked for its upgrade
    server.Answer({"{}"});
    Carry(1, middleOf(3));
    EXPECT_EQ(RoomOf(1), 3);
    EXPECT_EQ(View(1).TargetRoomEntity()->RoomId, 3);
    EXPECT_FALSE(Selection::Picked());
    EXPECT_EQ(View(1).GetCurrentState(), CharacterState::SaluteEnd) << "at ease";
    ASSERT_TRUE(client.World.StepUntil([&] { return !server.Asked().empty(); }));
    EXPECT_THAT(server.Asked()[0], HasSubstr("MoveCharacterToRoom"));
    client.World.Steps(5);
    EXPECT_EQ(View(1).Position().y, View(3).Position().y);  // on the floor

    Carry(2, middleOf(3));  // full
    ASSERT_TRUE(TenvoEngine::AlertController::IsAlertShown());
    TenvoEngine::AlertController::DismissAllAlerts();
    client.World.Steps(5);
    const Engine::Vector3 place = View(2).Position();
    Carry(2, middleOf(4));  // too small
    Carry(2, {20, 20});     // the sky
    EXPECT_EQ(View(2).Position(), place);
    EXPECT_GE(View(2).GetCurrentState(), CharacterState::Landing);
    EXPECT_LE(View(2).GetCurrentState(), CharacterState::LandingHeroFall);
    EXPECT_FALSE(TenvoEngine::AlertController::IsAlertShown());
    EXPECT_EQ(RoomOf(2), 2);
    EXPECT_EQ(server.Asked().size(), 1u);

    server.Answer({R"({"ErrorCode":100,"ErrorMessage":"No"})"});
    Carry(1, middleOf(2));
    EXPECT_EQ(RoomOf(1), 2);
    Point(Engine::InputEvent::Kind::PointerDown, PlaceOf(1));  // and is in the player's hand again
    client.World.Steps(5);
    Point(Engine::InputEvent::Kind::PointerMove, {20, 900});
    EXPECT_TRUE(client.World.StepUntil([&] { return RoomOf(1) == 3; }));
    EXPECT_EQ(View(1).TargetRoomEntity()->RoomId, 3);
    client.World.Steps(5);
    Point(Engine::InputEvent::Kind::PointerUp, {20, 900});
    client.World.Steps(5);
    EXPECT_EQ(View(1).Position().y, View(3).Position().y);
}

TEST_F(CrewTest, WhoeverIsPutDownInARoomThatIsJustTakenAwayGoesBack) {
    Place(1, Oxygen, 0);
    Place(2, Cabin, 2);
    Place(3, Cabin, 4);
    Join(1, 2);
    Show();
    const Engine::Vector2 to = Engine::Vector2(500) + Engine::Vector2(ship->GetRoomEntity(3)->LocalPosition());
    Point(Engine::InputEvent::Kind::PointerDown, PlaceOf(1));
    client.World.Steps(5);
    Point(Engine::InputEvent::Kind::PointerMove, to);
    Record().RemoveRoomLayout(3);
    Record().RaiseVersion();
    Point(Engine::InputEvent::Kind::PointerUp, to);
    EXPECT_EQ(RoomOf(1), 2);
}

TEST_F(CrewTest, WhoIsSentBackWhileTheyStillFallStandsWhereTheyWereBefore) {
    Place(1, Oxygen, 0);
    Place(2, Cabin, 2);
    Place(3, Cabin, 4);
    Join(1, 2);
    Show();
    const Engine::Vector3 place = View(1).Position();
    server.Answer({"{}"});
    Carry(1, Engine::Vector2(500) + Engine::Vector2(ship->GetRoomEntity(3)->LocalPosition()));
    ASSERT_EQ(RoomOf(1), 3);
    Record().MoveCharacterLayout(3, 2, 1);
    Record().RaiseVersion();
    client.World.Steps(5);
    EXPECT_EQ(View(1).Position(), place);
}

TEST_F(CrewTest, WhoIsHurtAndPutDownWhereSomebodyStandsWalksOnTheFloor) {
    Place(1, Oxygen, 0);
    Place(2, Hall, 2);
    Place(3, Cabin, 8);
    Join(1, 3)->CurrentHp = 1;
    Join(2, 2);
    Show();
    server.Answer({"{}"});
    Carry(1, {500 - ShipGridCell::GridWidth, 500});
    ASSERT_EQ(RoomOf(1), 2);
    client.World.Steps(20);
    EXPECT_EQ(View(1).Position().y, View(2).Position().y);
    EXPECT_NE(View(1).Position().x, View(2).Position().x);
}

TEST_F(CrewTest, WhoCannotBeGivenAwayStandsInTheCouncilAllTheSame) {
    Place(1, Hall, 0);
    Place(2, Council, 6);
    Join(1, 1);  // the only one
    Show();
    server.Answer({"{}"});
    Carry(1, Engine::Vector2(500) + Engine::Vector2(ship->GetRoomEntity(2)->LocalPosition()));
    ASSERT_TRUE(TenvoEngine::AlertController::IsAlertShown());
    EXPECT_FALSE(PointerTaken::IsSo());
    EXPECT_EQ(RoomOf(1), 1);
    TenvoEngine::AlertController::DismissAllAlerts();
    client.World.Steps(2);
    EXPECT_EQ(RoomOf(1), 2);
}

TEST_F(CrewTest, WhoRestsCannotBeGivenAwayAlsoWithoutAFleet) {
    Place(1, Hall, 0);
    Place(2, Council, 6);
    Join(1, 1)->AvailableDate = Core::Clock::UtcNow().AddSeconds(1000);
    Join(2, 1);
    Show();
    Tap(PlaceOf(1));
    Carry(1, Engine::Vector2(500) + Engine::Vector2(ship->GetRoomEntity(2)->LocalPosition()));
    EXPECT_TRUE(TenvoEngine::AlertController::IsAlertShown());
    EXPECT_EQ(RoomOf(1), 1);
}

TEST_F(CrewTest, AShipThatIsHiddenWhileSomebodyIsCarriedIsAsBefore) {
    Place(1, Hall, 0);
    Join(1, 1);
    Show();
    const ShipGridEntity& grid = *ship->gridEntity;
    const Engine::Object& mark = *dynamic_cast<ShipMainEntity&>(*ship).selectionEffect->selectionHighlight;
    const float width = grid.gridCollider->Size.x;
    Point(Engine::InputEvent::Kind::PointerDown, PlaceOf(1));
    client.World.Steps(5);
    EXPECT_GT(grid.gridCollider->Size.x, width);
    EXPECT_TRUE(mark.IsActiveSelf());
    ship->Object().SetActive(false);
    client.World.Steps(1);
    ship->Object().SetActive(true);
    EXPECT_EQ(grid.gridCollider->Size.x, width);
    EXPECT_FALSE(mark.IsActiveSelf());
    Point(Engine::InputEvent::Kind::PointerUp, {500, 500});
}

// A ship with two of its crew in the middle of a battle.
struct BattleCrewTest : CrewTest {
    BattleCrewTest() {
        TenvoEngine::SaveManager::Open(testing::TempDir());
        Place(1, Hall, 0);
        Place(2, Cabin, 5);
        for (const int id : {1, 2}) {
            SharedModel::Character& character = *Join(id, 1);
            character.GamePlayer = &side;
            character.BattleCharacterHp = 1000;
            character.X = 12.5 + 25 * id;
        }
        Record().GetRoom(1)->OriginalRoomHp = 2;
        Record().GetRoom(1)->BattleSystemPower = 200;
        side.State = &state;
        ship = dynamic_cast<ShipBattleEntity*>(
            &CreateShipByType(ShipEntityType::Battle, client.Data->Ship(), Engine::Object::Create("Sky")));
        client.World.Steps(2);
        view = dynamic_cast<CharacterEntityShipBattle*>(ship->GetCharacterEntity(1));
    }
    SharedModel::GameStateBase state;
    SharedModel::GamePlayer side;
    Engine::Handle<ShipBattleEntity> ship;
    Engine::Handle<CharacterEntityShipBattle> view;
};

TEST_F(BattleCrewTest, AHitInterruptsThemAndTheDeadStayDead) {
    using enum CharacterState;
    using SharedModel::CharacterMovementStatus, SharedModel::CharacterStatType;
    const auto afterwards = [&] {
        client.World.Steps(40);
        return view->GetCurrentState();
    };
    view->UpdateCharacterAnimation(CharacterMovementStatus::Walking);
    EXPECT_EQ(view->GetCurrentState(), RunNoWeapon);
    view->UpdateCharacterDamageAnimation(CharacterStatType::PhysicalDamage, true);
    client.World.Steps(1);
    view->UpdateCharacterDamageAnimation(CharacterStatType::FireDamage, false);
    EXPECT_EQ(view->GetCurrentState(), DamageFire);
    EXPECT_EQ(afterwards(), RunNoWeapon);

    view->UpdateCharacterDamageAnimation(CharacterStatType::PhysicalDamage, false);
    view->UpdateCharacterAnimation(CharacterMovementStatus::RepairYourRoom);
    EXPECT_EQ(view->GetCurrentState(), DamageArmSwing);
    EXPECT_EQ(afterwards(), RepairRoom);

    view->UpdateState(DodgeCartwheel, {.AnimationLoop = false, .OnComplete = [&] { view->GoOn(); }});
    view->UpdateCharacterDamageAnimation(CharacterStatType::PhysicalDamage, true);
    EXPECT_EQ(view->GetCurrentState(), DamageShot);
    EXPECT_EQ(afterwards(), IdleNoWeapon) << "without another dodge";

    // One that dodges has left the last hit behind.
    view->UpdateCharacterDamageAnimation(CharacterStatType::PhysicalDamage, false);
    view->UpdateState(Dodge, {.AnimationLoop = false});
    view->UpdateCharacterAnimation(CharacterMovementStatus::Walking);
    view->UpdateCharacterDamageAnimation(CharacterStatType::PhysicalDamage, false);
    EXPECT_EQ(afterwards(), RunNoWeapon);

    view->CharacterModel()->BattleCharacterHp = 0;
    view->UpdateCharacterAnimation(CharacterMovementStatus::RepairYourRoom);
    EXPECT_EQ(view->GetCurrentState(), RunNoWeapon);
    view->UpdateCharacterStateByHp();
    view->CharacterModel()->BattleCharacterHp = 100;
    view->UpdateCharacterAnimation(CharacterMovementStatus::Walking);
    EXPECT_EQ(afterwards(), Dead);
}

TEST_F(BattleCrewTest, TheyStandWhereTheBattleHasThem) {
    const Engine::Vector3 place = view->Position();
    EXPECT_EQ(place.x, ship->GetCharacterEntity(2)->Position().x - 25);
    const struct {
        double Way;
        bool IsLeft;
    } steps[] = {{-1, true}, {0.5, false}, {-1, true}, {30, true}, {0, false}};
    for (const auto& [way, isLeft] : steps) {
        const float before = view->Position().x;
        view->CharacterModel()->X += way;
        view->UpdateTargetPosition();
        EXPECT_FLOAT_EQ(view->Position().x - before, static_cast<float>(way));
        EXPECT_EQ(view->IsFacingLeft(), isLeft) << way;
    }
    RoomEntity& next = *ship->GetRoomEntity(2);
    view->UpdateCurrentRoom(next);
    EXPECT_EQ(next.friendlyCharactersInRoom.size(), 1u);
    EXPECT_EQ(ship->GetRoomEntity(1)->friendlyCharactersInRoom.size(), 1u);
}

TEST_F(BattleCrewTest, RepairsShowHowFarTheyAre) {
    EXPECT_EQ(view->repairProgressBar->Alpha(), 0);
    SharedModel::Room& room = *Record().GetRoom(1);
    room.BattleSystemPower = 100;
    SharedModel::GamePlayer opponent;
    side.GroupType = SharedModel::ShipGroupType::Attacking, opponent.GroupType = SharedModel::ShipGroupType::Defending;
    room.GamePlayer = &side;
    SharedModel::Character& character = *view->CharacterModel();
    character.ThisActionReloadFrame = 100, character.FrameToAction = 140, state.FrameNumber = 110;
    client.World.Steps(5);
    EXPECT_EQ(view->repairProgressBar->Alpha(), 1);
    EXPECT_FLOAT_EQ(view->repairProgressBarFill->FillAmount(), 0.25f);
    room.GamePlayer = &opponent;
    client.World.Steps(5);
    EXPECT_EQ(view->repairProgressBar->Alpha(), 0) << "boarders mend nothing";
    room.GamePlayer = &side;
    room.BattleSystemPower = 200;
    client.World.Steps(5);
    EXPECT_EQ(view->repairProgressBar->Alpha(), 0);
}

TEST_F(CrewTest, OnTheGroundARingShowsWhoseTurnItIsAndMarkersWhatCanBeDone) {
    SharedModel::GameStateBase state;
    SharedModel::GamePlayer side;
    side.State = &state;
    const auto fighter = [&](int ship) {
        const auto character = std::make_shared<SharedModel::Character>();
        character->Id = ship, character->CharacterDesignId = 1, character->OwnerShipId = ship;
        character->BattleCharacterHp = 1000, character->GamePlayer = &side;
        character->ThisActionReloadFrame = 100, character->FrameToAction = 140;
        Engine::Object& stage = Engine::Object::Create("Stage");
        return &dynamic_cast<CharacterEntityGroundBattle&>(
            CharacterController::InitCharacter(CharacterEntityType::GroundBattleCharacter, character, stage));
    };
    CharacterEntityGroundBattle &own = *fighter(Record().Id), &enemy = *fighter(99);
    EXPECT_FALSE(own.IsFacingLeft());
    EXPECT_TRUE(enemy.IsFacingLeft());
    EXPECT_EQ(own.progressSprite->Color(), Engine::Color(1, 1, 1, 1));
    EXPECT_NE(enemy.progressSprite->Color(), own.progressSprite->Color());
    const auto ring = [&] { return own.progressSprite->Values().At(Engine::ShaderProperty("_Arc2")).x; };
    for (const auto& [frame, angle] : {std::pair(100, 0), {110, 90}, {150, 360}}) {
        state.FrameNumber = frame;
        client.World.Steps(1);
        EXPECT_FLOAT_EQ(ring(), static_cast<float>(angle));
    }
    Selection::Pick(&own);
    EXPECT_TRUE(own.characterSelectIcon->Object().IsActive());
    EXPECT_FALSE(own.characterTargetFrame->Object().IsActive());

    const Engine::Tween shot = own.RunCharacterProjectileToTarget(enemy, 0.3, 0.2);
    Engine::Object& place = Engine::Object::Create("Place");
    const Engine::Tween way = own.UpdateCharacterGroundBattlePosition(place, true, {40, 0, 0}, 0.5);
    client.World.Steps(7);
    EXPECT_FALSE(shot.IsRunning());
    EXPECT_FALSE(way.IsRunning());
    EXPECT_EQ(own.Object().WorldPosition(), Engine::Vector3(40, 0, 0));

    state.FrameNumber = 100;
    own.CharacterModel()->BattleCharacterHp = 0;
    own.UpdateCharacterStateByHp();
    client.World.Steps(1);
    EXPECT_EQ(own.GetCurrentState(), CharacterState::Dead);
    EXPECT_EQ(ring(), 360);
    EXPECT_EQ(Selection::Picked(), &own) << "until somebody else can be";
    CharacterEntityGroundBattle& next = *fighter(Record().Id);
    next.Object().SetWorldPosition({40, 0, 1});  // behind whoever lies there
    client.World.Steps(1);
    Tap({540, 510});
    EXPECT_EQ(Selection::Picked(), &next);
}

}  // namespace
}  // namespace Orvane2
