#include "Engine/Effects/Lines.h"
#include "Engine/Stage/CameraView.h"
#include "Orvane2/Battle/Aiming.h"
#include "Orvane2/Battle/BattleLabels.h"
#include "Orvane2/Battle/BattleSceneView.h"
#include "Orvane2/Battle/BattleTest.h"
#include "Orvane2/Battle/CrewTab.h"
#include "Orvane2/Battle/RoomCells.h"
#include "Orvane2/Battle/Targets.h"
#include "Orvane2/Cameras/BattleCameras.h"
#include "Orvane2/Characters/CharacterEntityBattle.h"
#include "Orvane2/Characters/CharacterEntityDummy.h"
#include "Orvane2/Ships/Rooms/Room3dOverlay.h"
#include "Orvane2/Ships/Rooms/RoomBattleEntity.h"
#include "Orvane2/Ships/Selection.h"
#include "Orvane2/Ships/ShipBattleEntity.h"
#include "Orvane2/Widgets/DelayRing.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/AbilityDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/Room/Door.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Layout/Pages.h"

namespace Orvane2 {
namespace {

using SharedModel::BattleCommandType;

struct AimingTest : BattleTest {
    void Begin() {
        GoToBattle("captain");
        Scene().CommandGiven.Add([this](const SharedModel::Command& order) { orders.push_back(order); });
    }
    Engine::Vector2 PlaceOn(Engine::Vector3 point) {
        return Engine::Vector2(Scene().mainCamera->WorldToScreenPoint(point));
    }
    // Above whoever stands in it.
    Engine::Vector2 PlaceOn(const RoomEntity& room) {
        return PlaceOn(room.Object().WorldPosition() + Engine::Vector3(0, room.Height() / 3, 0));
    }
    static RoomBattleEntity& First(const ShipBattleEntity& ship, SharedModel::CategoryType category) {
        for (RoomEntity* const room : ship.RoomEntities())
            if (room->Room->CategoryType() == category && room->Room->CanBeTargeted() && !room->IsDestroyed())
                return dynamic_cast<RoomBattleEntity&>(*room);
        throw std::runtime_error("There is no such room");
    }
    static Engine::Vector2 MiddleOf(const Engine::Object& object) { return Engine::ScreenBounds(object).Center(); }
    void SwitchShip() {
        BattleSceneUIController::Instance()->SwitchShipBtOnClick();
        world.Steps(50, 1.0 / 40);
    }

    std::vector<SharedModel::Command> orders;
};

TEST_F(AimingTest, APickedWeaponFiresAtTheNextRoomThatIsTapped) {
    Begin();
    RoomBattleEntity& weapon = First(*Scene().UserShip(), SharedModel::CategoryType::Weapon);
    RoomBattleEntity& target = First(*Scene().EnemyShip(), SharedModel::CategoryType::Support);
    Tap(PlaceOn(weapon));
    EXPECT_EQ(Selection::Picked(), &weapon);
    Look("battle-weapon-picked");
    SwitchShip();
    Tap(PlaceOn(target));
    EXPECT_EQ(Selection::Picked(), nullptr);
    ASSERT_EQ(orders.size(), 1);
    EXPECT_EQ(orders[0].CommandType, BattleCommandType::SetTarget);
    EXPECT_EQ(orders[0].RoomId, weapon.RoomId);
    EXPECT_EQ(orders[0].TargetRoomId, target.RoomId);
    Fight(0.3);
    EXPECT_EQ(weapon.Room->TargetRoomId(), target.RoomId);
    Look("battle-targets");

    SwitchShip();
    const RoomBattleEntity& own = First(*Scene().UserShip(), SharedModel::CategoryType::Defence);
    Tap(PlaceOn(weapon));
    Tap(PlaceOn(own));
    EXPECT_EQ(Selection::Picked(), nullptr);
    Tap(PlaceOn(own));
    Tap(PlaceOn(weapon));
    EXPECT_EQ(Selection::Picked(), &own) << "it takes no target";
    Drag(PlaceOn(own), PlaceOn(weapon) - PlaceOn(own));
    EXPECT_EQ(Selection::Picked(), nullptr);
    EXPECT_EQ(orders.size(), 1) << "nobody fires at their own ship";
}

TEST_F(AimingTest, ARoomInASmallPictureCanBeAimedAtToo) {
    Begin();
    const Engine::Camera& spyglass = *canvas->Find("Live/Picture")->Get<Engine::CameraView>()->Camera;
    const RoomBattleEntity& weapon = First(*Scene().UserShip(), SharedModel::CategoryType::Weapon);
    const RoomBattleEntity& target = First(*Scene().EnemyShip(), SharedModel::CategoryType::Support);
    const auto place = [&] {
        const Engine::Vector3 part = spyglass.WorldToViewportPoint(target.Object().WorldPosition());
        return PlaceOf("Live/Picture", Engine::Vector2(part));
    };
    Tap(PlaceOn(weapon));
    Tap(place());
    ASSERT_EQ(orders.size(), 1);
    EXPECT_EQ(orders[0].TargetRoomId, target.RoomId);

    // A line can be drawn there from its cell, whichever way the finger leaves.
    const RoomCell& cell = *canvas->GetInChildren<RoomCell>();
    const Engine::Vector2 start = MiddleOf(cell.aim->Object());
    for (const Engine::Vector2 first : {Engine::Vector2(60, 0), Engine::Vector2(0, 60)}) {
        const double power = cell.Room().AssignedPower;
        Pointer(Engine::InputEvent::Kind::PointerDown, start);
        Pointer(Engine::InputEvent::Kind::PointerMove, start + first, 5);
        Pointer(Engine::InputEvent::Kind::PointerMove, place(), 5);
        Pointer(Engine::InputEvent::Kind::PointerUp, place(), 2);
        EXPECT_EQ(orders.back().RoomId, cell.RoomId());
        EXPECT_EQ(orders.back().TargetRoomId, target.RoomId);
        Fight(0.2);
        EXPECT_EQ(cell.Room().AssignedPower, power);
    }
    orders.clear();
    const Engine::Vector2 besideShip = PlaceOf("Live/Picture", {0.06f, 0.92f});
    Pointer(Engine::InputEvent::Kind::PointerDown, start);
    for (const Engine::Vector2 next : {start + Engine::Vector2(60, 0), place(), besideShip})
        Pointer(Engine::InputEvent::Kind::PointerMove, next, 5);
    Pointer(Engine::InputEvent::Kind::PointerUp, besideShip, 2);
    ASSERT_EQ(orders.size(), 1) << "a finger that slips off the ship there still aims at the room";
    EXPECT_EQ(orders[0].TargetRoomId, target.RoomId);
    // Or by taps, also where its cell was touched first.
    orders.clear();
    const GameEntity* const room = Scene().GetRoomEntity(cell.RoomId());
    Tap(MiddleOf(cell.window->Object()));
    for (const bool isAimed : {true, false, true}) {
        Tap(start);
        EXPECT_EQ(Selection::Picked(), isAimed ? room : nullptr);
    }
    Tap(place());
    ASSERT_EQ(orders.size(), 1);
    EXPECT_EQ(orders[0].TargetRoomId, target.RoomId);
    orders.clear();
    Drag(MiddleOf(cell.window->Object()), place() - MiddleOf(cell.window->Object()));
    for (const SharedModel::Command& order : orders)
        EXPECT_EQ(order.CommandType, BattleCommandType::SetPower) << "beside its sight, a cell is there for power";
}

TEST_F(AimingTest, SomebodyOfTheCrewIsSentFromTheirCellAndFromTheShip) {
    Begin();
    Engine::Object& cell = *canvas->Find("People")->Find("Content")->Children().front();
    const RoomBattleEntity& goal = First(*Scene().UserShip(), SharedModel::CategoryType::Defence);
    const Engine::Vector2 touch = MiddleOf(*cell.Find("Touch"));
    Tap(touch);
    auto* const person = dynamic_cast<CharacterEntityShipBattle*>(Selection::Picked());
    ASSERT_TRUE(person);
    SavePicture("battle-crew-picked", 1280, 720);
    Look("battle-crew-picked-phone", 844, 390);
    Scene().SetBattleSpeed(0);
    canvas->Find("People")->Get<TenvoEngine::UIPageExpandable>()->SetPage(1);
    EXPECT_FALSE(cell.IsActive());
    SwitchShip();
    EXPECT_TRUE(cell.IsActive()) << "whoever looks over to the other ship sees it again";
    SwitchShip();
    Scene().SetBattleSpeed(1);

    Pointer(Engine::InputEvent::Kind::PointerDown, touch);
    Pointer(Engine::InputEvent::Kind::PointerMove, touch + Engine::Vector2(0, 40));
    Pointer(Engine::InputEvent::Kind::PointerMove, PlaceOn(goal), 3);
    SavePicture("battle-aim", 1920, 1080);
    Engine::Input::Feed({.What = Engine::InputEvent::Kind::PointerUp, .Place = PlaceOn(goal)});
    Pointer(Engine::InputEvent::Kind::PointerMove, touch, 2);  // a quick hand is elsewhere within the same frame
    ASSERT_EQ(orders.size(), 1);
    EXPECT_EQ(orders[0].CharacterId, person->CharacterModel()->Id);
    EXPECT_EQ(orders[0].TargetRoomId, goal.RoomId);
    EXPECT_EQ(Selection::Picked(), nullptr);
    Fight(0.3);
    EXPECT_EQ(person->CharacterModel()->TargetRoomId(), goal.RoomId);
    SavePicture("battle-crew-way", 1280, 720);
    const auto ways = [&] {
        world.Steps(1, 0.001);
        return std::ranges::count_if(Scene().UserShip()->characterLayer->Children(),
                                     [](const auto& child) { return child->Name == "Way" && child->IsActiveSelf(); });
    };
    Scene().SetBattleSpeed(0);
    const auto shown = ways();
    EXPECT_GT(shown, 0);
    Scene().View().TeleportCharacter(*person->CharacterModel());
    EXPECT_EQ(ways(), shown - 1) << "whoever comes out of a teleport has come to the end of theirs";
    Scene().SetBattleSpeed(1);

    const auto place = [&] {
        return PlaceOn(person->Object().WorldPosition() + Engine::Vector3(0, person->Height() / 2, 0));
    };
    Selection::Pick(person);
    const Engine::Vector2 start = place();
    Pointer(Engine::InputEvent::Kind::PointerDown, start);
    Pointer(Engine::InputEvent::Kind::PointerMove, start + Engine::Vector2(0, 60), 3);
    Fight(0.5);
    const Engine::LineGraphic& line = *GameScreen::Part<BattleAim>()->line;
    const Engine::Vector2 begin(line.Object().ToWorld({line.Points().front(), 0}));
    EXPECT_GT(glm::distance(start, place()), 10);
    EXPECT_LT(glm::distance(begin, place()), 4) << "they walk on, and it goes with them";
}

TEST_F(AimingTest, TheLineOfAWayEndsBeforeWhoWalksAndTheirShadowStaysUntilTheyHaveArrived) {
    using enum SharedModel::PathLine;
    Begin();
    BattleSceneView& view = Scene().View();
    TenvoEngine::SaveDataConfig::PathOffFilter = true;
    view.RefreshCharacterPaths();
    TenvoEngine::SaveDataConfig::PathOffFilter = false;
    const Engine::Object& layer = *Scene().UserShip()->characterLayer;
    const auto hasLine = [&] {
        return std::ranges::any_of(layer.GetAllInChildren<ShipGridCells>(),
                                   [](const auto& line) { return !line->Cells().empty(); });
    };
    const auto hasShadow = [&] { return !layer.GetAllInChildren<CharacterEntityDummy>().empty(); };
    ASSERT_FALSE(hasLine() || hasShadow());

    SharedModel::Character& person = *Scene().UserShip()->CharacterEntities().front()->CharacterModel();
    const int row = person.YInGrid, column = person.XInGrid, step = column > 1 ? -1 : 1;
    person.Path = {{column, row}, {column + step, row}, {column + 2 * step, row}};
    view.UpdateCharacterPathRenderer(PathChange, person);
    EXPECT_TRUE(hasLine() && hasShadow());
    for (const int cell : {1, 2}) {
        person.XInGrid = column + cell * step;
        view.UpdateCharacterPathRenderer(Moving, person);
        EXPECT_FALSE(hasLine()) << cell;
        EXPECT_TRUE(hasShadow()) << cell;
    }
    person.Path.clear();
    view.UpdateCharacterPathRenderer(PathChange, person);
    EXPECT_FALSE(hasShadow());
}

TEST_F(AimingTest, WhateverIsDraggedToTheEdgeOfTheScreenLeavesTheShipWhereItIs) {
    using Kind = Engine::InputEvent::Kind;
    Begin();
    auto& lens = *GameScreen::Part<BattleSplitScreenController>()->userCamControllerBattle;
    lens.SetZoom(0.5f);
    world.Steps(50, 1.0 / 40);
    const auto place = [&] { return lens.mainVirtualCamera->Follow->Placement().Position; };
    const Engine::Vector3 before = place();
    const RoomCell& cell = *canvas->GetInChildren<RoomCell>();
    for (const Engine::Object* const grip :
         {&cell.window->Object(), &cell.aim->Object(), canvas->Find("People")->Find("Touch")}) {
        const Engine::Vector2 start = MiddleOf(*grip);
        Pointer(Kind::PointerDown, start);
        Pointer(Kind::PointerMove, start + Engine::Vector2(0, 40), 3);
        EXPECT_TRUE(PointerTaken::HoldsCamera()) << grip->Name;
        Pointer(Kind::PointerMove, {960, 8}, 10);
        EXPECT_TRUE(place() == before) << grip->Name;
        Pointer(Kind::PointerUp, {960, 8}, 2);
    }
}

TEST_F(AimingTest, WhomTheFleetHasLentFightsForThePlayer) {
    Begin();
    auto& guest = dynamic_cast<CharacterEntityShipBattle&>(*Scene().UserShip()->CharacterEntities().front());
    guest.CharacterModel()->OwnerShipId = 4711;
    guest.SetInteractable(true);
    guest.UpdateAttackingFacing();
    EXPECT_FALSE(guest.IsFacingLeft());
    const Engine::Vector2 place = PlaceOn(guest.Object().WorldPosition() + Engine::Vector3(0, 8, 0));
    Tap(place);
    EXPECT_EQ(Selection::Picked(), &guest);
    Selection::Pick(&First(*Scene().UserShip(), SharedModel::CategoryType::Weapon));
    Drag(place, {0, 40});
    EXPECT_EQ(Selection::Picked(), nullptr) << "a drag from one of the crew lets go of what else is picked";
}

TEST_F(AimingTest, ASpecialPowerIsUsedOnceAndComesBack) {
    Begin();
    const auto cells = canvas->Find("People")->GetAllInChildren<CharacterAbilityUIController>(true);
    int kept = 0;  // for the enemy's rooms, by those who are at home
    for (const auto& cell : cells) {
        if (cell->State() == CharacterAbilityUIState::Inactive) continue;
        Tap(MiddleOf(*cell->Object().Find("Touch")));
        if (!kept) SavePicture("battle-power-kept", 1280, 720);
        Engine::Canvas::SetScreen({1920, 1080});
        world.Steps(20, 0.02);
        const bool isUseable = cell->State() == CharacterAbilityUIState::Useable;
        Tap(MiddleOf(*cell->button));
        Tap(MiddleOf(*cell->button));
        ASSERT_EQ(orders.empty(), !isUseable);
        if (!isUseable && ++kept) continue;
        EXPECT_EQ(orders[0].CommandType, BattleCommandType::UseSpecialPower);
        Fight(5);
        EXPECT_EQ(cell->State(), CharacterAbilityUIState::Recharging);
        break;
    }
    EXPECT_FALSE(orders.empty());
    EXPECT_GT(kept, 0);
    SavePicture("battle-power-used", 1280, 720);
}

// Many have one for a whole battle, and it would do nothing there.
TEST_F(AimingTest, WhoIsOnTheWayKeepsTheirSpecialPower) {
    Begin();
    const auto& crew = *Scene().CurrentUserPlayer().Ship()->Characters;
    const auto mender = std::ranges::find_if(crew, [](const auto& member) {
        const SharedModel::AbilityDesign* const power = member->GetCharacterAbility();
        return power && power->Power() == SharedModel::AbilityKey::URGENT_REPAIR;
    });
    const auto tapPower = [&] {
        Tap(PlaceOn(Scene().GetCharacterEntity((*mender)->Id)->Object().WorldPosition() + Engine::Vector3(0, 8, 0)));
        world.Steps(2, 0.02);
        Tap(MiddleOf(*canvas->GetInChildren<PickedPerson>()->power->button));
        Selection::Pick(nullptr);
        Fight(0.2);
    };
    constexpr int Delay = 40;  // as in a duel
    Scene().CurrentUserPlayer().File(
        {.CommandType = BattleCommandType::SetTarget,
         .TargetRoomId = First(*Scene().UserShip(), SharedModel::CategoryType::Defence).RoomId,
         .CharacterId = (*mender)->Id,
         .Frame = Scene().GameState().FrameNumber + Delay});
    tapPower();
    Fight(1);
    tapPower();
    EXPECT_TRUE((*mender)->CanUseSpecialPower(Scene().GameState().FrameNumber));
    for (int i = 0; i < 60 && (*mender)->CurrentGridRoom->Id != (*mender)->TargetRoomId(); ++i) Fight(0.5);
    tapPower();
    EXPECT_FALSE((*mender)->CanUseSpecialPower(Scene().GameState().FrameNumber));
}

TEST_F(AimingTest, WhoHasLearnedItSetsTheDoorsOfARoom) {
    Begin();
    RoomBattleEntity& room = First(*Scene().UserShip(), SharedModel::CategoryType::Defence);
    Tap(PlaceOn(room));
    world.Steps(2, 0.02);
    Engine::Object& doors = *canvas->Find("Doors");
    EXPECT_FALSE(doors.IsActive());
    const auto research = std::make_shared<SharedModel::Research>();
    research->ResearchDesignId = 194;
    research->ResearchState = SharedModel::ResearchState::Researching;
    Record().Researches->push_back(research);
    world.Steps(2, 0.02);
    EXPECT_FALSE(doors.IsActive());
    research->ResearchState = SharedModel::ResearchState::Completed;
    world.Steps(2, 0.02);
    ASSERT_TRUE(doors.IsActive());
    Look("battle-doors");
    SharedModel::BattleManager::CurrentBattleSceneMode = Mode::BattleReplay;
    world.Steps(2, 0.02);
    EXPECT_TRUE(doors.IsActive()) << "whoever only watches sees who may pass, too";
    SharedModel::BattleManager::CurrentBattleSceneMode = Mode::BattlePvP;
    SwitchShip();
    SwitchShip();
    EXPECT_EQ(Selection::Picked(), &room);
    EXPECT_FALSE(doors.IsActive()) << "it was out of sight";
    auto& camera = *GameScreen::Part<BattleSplitScreenController>()->userCamControllerBattle;
    camera.SetZoom(CameraControllerRig::Farthest);
    EXPECT_EQ(Selection::Picked(), nullptr) << "the ship is closed";
    world.Steps(50, 1.0 / 40);
    Selection::Pick(&room);  // by its cell
    camera.SetZoom(CameraControllerRig::WholeShip);
    world.Steps(50, 1.0 / 40);
    const auto isFramed = [&] { return room.room3dOverlay->Flags() & Room3dOverlayFlag::SelectionGreenHighlight; };
    EXPECT_FALSE(isFramed());
    Selection::Pick(nullptr);
    Tap(PlaceOn(room));
    world.Steps(2, 0.02);
    EXPECT_TRUE(isFramed());
    Tap("ClosedDoors");
    Fight(0.3);
    EXPECT_EQ(room.Room->OriginalDoorState, SharedModel::DoorState::Closed);
    EXPECT_EQ(Selection::Picked(), nullptr);
    const auto& rooms = Scene().UserShip()->RoomEntities();
    Selection::Pick(*std::ranges::find_if(rooms, [](auto* rack) { return rack->Room->Design().CanEquipItems(); }));
    world.Steps(4, 0.02);
    Look("battle-doors-of-a-rack");  // above what it can fire
    Tap(MiddleOf(BattleActionPanelController::OnScreen()->PickedCell()->aim->Object()));
    world.Steps(2, 0.02);
    EXPECT_FALSE(doors.IsActive()) << "it is aimed now";
}

TEST_F(AimingTest, TargetsAreMarkedAsThePlayerWantsToSeeThem) {
    namespace Stored = TenvoEngine::SaveDataConfig;
    Begin();
    const RoomBattleEntity& weapon = First(*Scene().UserShip(), SharedModel::CategoryType::Weapon);
    const auto marked = [&] {
        world.Steps(2, 0.001);
        return Scene().EnemyShip()->Object().GetAllInChildren<BattleRoomTargetIconCell>().size();
    };
    EXPECT_GT(marked(), 1);
    world.Steps(20, 0.02);
    SavePicture("battle-aimed-at", 1280, 720);  // by the enemy
    Stored::TargetAimAlways = false;
    EXPECT_EQ(marked(), 0);
    const auto isDim = [](const RoomBattleEntity& room) {
        return (room.room3dOverlay->Flags() & Room3dOverlayFlag::DimAimTargetIndicator) != 0;
    };
    const RoomBattleEntity& aimedAt = *Scene().GetRoomEntity(weapon.Room->TargetRoomId());
    Tap(PlaceOn(First(*Scene().UserShip(), SharedModel::CategoryType::Defence)));
    EXPECT_EQ(marked(), 0);
    EXPECT_TRUE(isDim(aimedAt)) << "that room has no target";
    const auto& rooms = Scene().UserShip()->RoomEntities();
    const auto isBoiler = [](const RoomEntity* room) { return room->Room->Design().MaxPowerGenerated > 0; };
    RoomEntity& boiler = **std::ranges::find_if(rooms, isBoiler);
    Selection::Pick(&boiler);
    EXPECT_EQ(marked(), 0);
    EXPECT_FALSE(isDim(aimedAt)) << "a boiler gets no orders";
    Stored::DamageLabelAlways = false;
    Stored::DamageLabelSelected = true;
    Scene().View().RoomDamageBattleLabel(*boiler.Room, 471100);
    EXPECT_FALSE(BattleLabelController::IsShown("4711")) << "nor is its damage followed";
    Selection::Pick(nullptr);
    Tap(PlaceOn(weapon));
    EXPECT_EQ(marked(), 1);
    EXPECT_FALSE(isDim(aimedAt));
    Scene().View().RoomDamageBattleLabel(*weapon.Room, 471100);
    EXPECT_TRUE(BattleLabelController::IsShown("4711"));
    Stored::DamageLabelSelected = false;
    Stored::DamageLabelAlways = true;
    Stored::TargetAimOff = true;
    EXPECT_EQ(marked(), 0);
    Stored::TargetAimOff = false;
    Stored::TargetAimAlways = true;

    FeatureManager::Flags.AimTargetMode = AimTargetMode::Line;
    Selection::Pick(nullptr);
    world.Steps(2, 0.001);
    EXPECT_GT(Scene().frontLayer->Find("AimLines")->Children().size(), 1);
    world.Steps(8, 0.02);
    SavePicture("battle-aim-lines", 1280, 720);
    auto& handler = *Scene().Object().GetInChildren<BattleGuideAimTargetHandler>();
    handler.SetAimLineColor(handler.AimLineColor().WithAlpha(0.5f));
    for (const auto& line : Scene().frontLayer->Find("AimLines")->GetAllInChildren<Engine::LineRenderer>())
        EXPECT_EQ(line->Color().A, 0.5f);
    FeatureManager::Flags.AimTargetMode = AimTargetMode::Icon;
}

// Against a player who is there.
TEST_F(AimingTest, AnOrderIsPendingUntilTheServerHasPassedItOn) {
    GoToBattle("captain");
    SharedModel::BattleManager::IsOnlinePVP = true;
    const RoomBattleEntity& weapon = First(*Scene().UserShip(), SharedModel::CategoryType::Weapon);
    RoomBattleEntity& target = First(*Scene().EnemyShip(), SharedModel::CategoryType::Support);
    const auto mark = [&] { return target.Object().GetInChildren<DelayRing>(); };
    Scene().SetRoomTargetAction(weapon.RoomId, target.RoomId);
    EXPECT_TRUE(mark());
    const int before = weapon.Room->TargetRoomId();
    Fight(0.5);
    EXPECT_EQ(weapon.Room->TargetRoomId(), before);
    SharedModel::MakeManualCommandResponse passedOn;
    passedOn.UserId = Scene().CurrentUserPlayer().User()->Id;
    passedOn.Command = {
        .CommandType = BattleCommandType::SetTarget, .RoomId = weapon.RoomId, .TargetRoomId = target.RoomId};
    passedOn.Command.Frame = Scene().BattleFrameHandler().CurrentFrame() + 20;
    Scene().UpdateConfirmedManualCommand(passedOn);
    Fight(0.4);
    EXPECT_TRUE(mark());
    Fight(0.3);
    EXPECT_FALSE(mark());
    EXPECT_EQ(weapon.Room->TargetRoomId(), target.RoomId);
    SharedModel::BattleManager::IsOnlinePVP = false;
}

}  // namespace
}  // namespace Orvane2
