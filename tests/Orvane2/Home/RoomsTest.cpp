#include "Orvane2/Api/RoomOperations.h"
#include "Orvane2/Api/UndoIfRefused.h"
#include "Orvane2/Characters/CharacterController.h"
#include "Orvane2/Characters/CharacterEntityBase.h"
#include "Orvane2/Deeds/Flights.h"
#include "Orvane2/Deeds/RoomActions.h"
#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Home/SelectionMenu.h"
#include "Orvane2/Ships/Rooms/ExteriorWeaponEntity.h"
#include "Orvane2/Ships/Rooms/Room3dOverlay.h"
#include "Orvane2/Ships/Rooms/RoomSelectionEffectController.h"
#include "Orvane2/Ships/Selection.h"
#include "Orvane2/Ships/Stock.h"
#include "SharedModel/Apis/RoomMessages.h"
#include "SharedModel/DesignManagers/RoomManager.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "TenvoEngine/Widgets/NotificationMsgController.h"

#include <fmt/format.h>
#include <gmock/gmock.h>
#include <set>

namespace Orvane2 {
namespace {

struct RoomsTest : MenuTest {
    std::string Menu() {
        std::string texts;
        for (const char* const side : {"Left", "Right"})
            for (const auto& item : canvas->Find("SelectionMenu/Frame")->Find(side)->Children())
                if (item->IsActive()) texts += std::string(item->Find("Text")->Get<Engine::Label>()->Text()) + ",";
        return texts;
    }
    void Choose(std::string_view action) {
        for (const auto& label : canvas->Find("SelectionMenu")->GetAllInChildren<Engine::Label>())
            if (label->Text() == action) return Tap(Engine::ScreenBounds(label->Object()).Center());
        FAIL() << "Nothing is called " << action;
    }
    // A chart table, unless told otherwise. It is picked when the server has agreed.
    void Build() { BuildAt(3, 2, 4); }
    void BuildAt(int designId, int column, int row) {  // of two cells in each direction
        const SharedModel::RoomDesign& design = *SharedModel::RoomDesign::FindById(designId);
        Deeds::BuyRoom(design, design.UpgradeCostParseObject());
        world.Steps(20, 0.02);  // the ship has taken the room of the display
        Tap((PlaceOfCell(column, row) + PlaceOfCell(column + 1, row + 1)) / 2.0f);
        ASSERT_TRUE(Becomes([] { return Selection::Picked() != nullptr; }));
        world.Steps(10, 0.02);
    }
    void Finger(Engine::InputEvent::Kind what, Engine::Vector2 place, int finger = 1) {
        Engine::InputEvent event;
        event.What = what;
        event.Pointer = finger;
        event.Place = place;
        Engine::Input::Feed(event);
        world.Steps(1, 0.02);
    }
    // Another finger that comes and goes meanwhile changes nothing.
    void DragFinger(Engine::Vector2 from, Engine::Vector2 by) {
        using Kind = Engine::InputEvent::Kind;
        Finger(Kind::PointerDown, from);
        for (int i = 1; i <= 5; ++i) {
            Finger(Kind::PointerMove, from + by * (static_cast<float>(i) / 5));
            if (i == 2 && PointerTaken::HoldsCamera()) Finger(Kind::PointerDown, {5, 5}, 2);
        }
        if (Engine::Input::Touches().size() > 1) Finger(Kind::PointerUp, {5, 5}, 2);
        Finger(Kind::PointerUp, from + by);
        world.Steps(10, 0.05);
    }
    SharedModel::RoomLayout* PlaceOfRoom(int id) { return Record().FindRoomLayout(id); }
    void CarryTo(Engine::Vector2 from, Engine::Vector2 to) {
        Drag(from, to - from);
        world.Steps(10, 0.1);
    }
};

TEST_F(RoomsTest, ATapPicksARoomAndShowsWhatCanBeDoneWithIt) {
    ComeHome("newcomer");
    RoomEntity& boiler = Room("Boiler");
    Tap(PlaceOf(boiler));
    EXPECT_EQ(Selection::Picked(), &boiler);
    world.Steps(20, 0.02);
    EXPECT_EQ(Menu(), "Store,Details,");
    SavePicture("home-room-selected", 1280, 720);
    Engine::Canvas::SetScreen({1920, 1080});
    Tap({960, 1050});
    EXPECT_EQ(Selection::Picked(), nullptr);
    Tap(PlaceOf(boiler));
    EXPECT_EQ(Selection::Picked(), &boiler);
    Pointer(Engine::InputEvent::Kind::Wheel, PlaceOf(boiler));
    EXPECT_EQ(Selection::Picked(), nullptr) << "the wheel lets go of it";
    Tap(PlaceOf(boiler));
    Drag(PlaceOf(Room("Greenhouse")), {60, 0});
    EXPECT_EQ(Selection::Picked(), nullptr);
}

TEST_F(RoomsTest, WhoTapsARoomWithoutAirReadsWhatItNeeds) {
    ComeHome("newcomer");
    const auto& notice = *GameScreen::Part<TenvoEngine::NotificationMsgController>();
    const auto tells = [&] { return notice.messageText->Text().Value().starts_with("No air comes here."); };
    Tap(PlaceOf(Room("Boiler")));
    EXPECT_FALSE(tells());
    EXPECT_TRUE(Wait(Deeds::StoreRoom(Room("Greenhouse").RoomId)));
    world.Steps(20, 0.05);
    Tap(PlaceOf(Room("Signal Lamp")));
    EXPECT_TRUE(tells());
    world.Steps(20, 0.05);
    SavePicture("home-no-air", 1280, 720);
}

TEST_F(RoomsTest, WhatAnotherDeviceHasCollectedIsNotOfferedHere) {
    ComeHome("newcomer");
    PassTime(600);
    RoomEntity& drum = Room("Quarry Drum");
    ASSERT_TRUE(Becomes([&] { return drum.ResourceObject() != nullptr; }));
    ASSERT_TRUE(
        LocalServer::TestPlayer(server, GetDeviceKey()).Ask(SharedModel::CollectAllRoomResourcesRequest()).IsSuccess());
    Wait(SendHeartBeat(Core::Clock::UtcNow()));  // it has come by now
    world.Steps(5, 0.1);
    EXPECT_FALSE(drum.ResourceObject());
}

TEST_F(RoomsTest, AMovedRoomStaysThereAlsoAfterARestart) {
    ComeHome("newcomer");
    RoomEntity& garden = Room("Greenhouse");
    const int id = garden.RoomId;
    const int column = PlaceOfRoom(id)->Column, row = PlaceOfRoom(id)->Row;
    Tap(PlaceOf(garden));
    // Out of the window: it is back at once, and nothing is sent.
    Drag(PlaceOf(garden), Engine::Vector2(-50, 1060) - PlaceOf(garden));
    world.Steps(1, 0.02);
    EXPECT_EQ(garden.Object().Placement().Position, garden.LocalPosition());
    world.Steps(10, 0.1);
    EXPECT_EQ(PlaceOfRoom(id)->Column, column);
    EXPECT_EQ(garden.Object().Placement().Position, garden.LocalPosition());
    EXPECT_TRUE(Ship().gridEntity->gridLayer->IsActive());

    const RoomEntity& other = Room("Signal Lamp");  // of the same size
    const int otherColumn = PlaceOfRoom(other.RoomId)->Column, otherId = other.RoomId;
    Tap(PlaceOf(garden));
    CarryTo(PlaceOf(garden), PlaceOf(other.Object().WorldPosition()));
    EXPECT_EQ(PlaceOfRoom(id)->Column, otherColumn);
    EXPECT_EQ(PlaceOfRoom(otherId)->Column, column);
    EXPECT_EQ(PlaceOfRoom(otherId)->Row, row);
    world.Steps(20, 0.02);
    Restart();
    EXPECT_EQ(PlaceOfRoom(id)->Column, otherColumn);
}

TEST_F(RoomsTest, EachRoomMayGoWhereTheRulesLetIt) {
    ComeHome("captain");
    SharedModel::Ship& ship = Record();
    ShipGridEntity& grid = *Ship().gridEntity;
    for (const auto& place : ship.ActiveRoomLayoutsToList()) {
        const SharedModel::Room& room = *ship.GetRoom(place->Id);
        RoomEntity& view = *Ship().GetRoomEntity(room.Id);
        view.IgnoreCollisionChecking = true;  // as in the player's hand
        Ship().RefreshGridRoomCollision();
        const auto moveTo = [&](int column, int row) {
            bool isMoveIntoShip, isMoveIntoInventory;
            return ship.MoveAndValidateRoomLayout(room.Id, column, row, isMoveIntoShip, isMoveIntoInventory);
        };
        const int home = place->Column, homeRow = place->Row;
        for (int row = 0; row < grid.Rows(); ++row)
            for (int column = 0; column < grid.Columns(); ++column) {
                const ShipGridCell& cell = *grid.GetGridCell(column, row);
                if (!cell.IsActive() || (column == home && row == homeRow)) continue;
                bool isAllowed, changesPlaces;
                if (const RoomEntity* const other = cell.RoomEntity.TryGet()) {
                    const SharedModel::RoomLayout& there = *PlaceOfRoom(other->RoomId);
                    isAllowed = there.Column == column && there.Row == row && ship.SwapRoomLayout(room, *other->Room);
                    if (isAllowed) ship.SwapRoomLayout(room, *other->Room);
                } else {
                    isAllowed = moveTo(column, row);
                    moveTo(home, homeRow);
                }
                EXPECT_EQ(!grid.IsAreaInvalid(cell, room.Design(), &view, changesPlaces), isAllowed)
                    << room.RoomName().Value() << " at " << column << ", " << row;
            }
        view.IgnoreCollisionChecking = false;
    }
}

static bool IsDark(const RoomEntity& room) { return room.room3dOverlay->fadeOverlay->IsActiveSelf(); }

TEST_F(RoomsTest, ASignTellsThatRoomsWouldChangePlaces) {
    using Kind = Engine::InputEvent::Kind;
    ComeHome("newcomer");
    SavePicture("home-room-put-down", 1280, 720);  // for its size
    world.Steps(20, 0.05);
    RoomEntity &garden = Room("Greenhouse"), &lamp = Room("Signal Lamp");  // of the same size
    const Engine::Vector2 from = PlaceOf(garden), to = PlaceOf(lamp.Object().WorldPosition());
    const int column = PlaceOfRoom(lamp.RoomId)->Column, row = PlaceOfRoom(lamp.RoomId)->Row;
    const Engine::Vector3 home = garden.LocalPosition();
    const auto hasSign = [&] { return Ship().Object().Find("Swap") != nullptr; };
    Tap(from);
    Pointer(Kind::PointerDown, from);
    Pointer(Kind::PointerMove, to, 20);
    EXPECT_TRUE(hasSign());
    EXPECT_FALSE(IsDark(Room("Boiler")));
    SavePicture("home-rooms-change-places", 1280, 720);
    Pointer(Kind::PointerMove, {1270, 700}, 2);
    EXPECT_FALSE(hasSign());
    Pointer(Kind::PointerMove, to, 20);
    EXPECT_TRUE(hasSign());
    Pointer(Kind::PointerUp, to);
    EXPECT_EQ(PlaceOfRoom(garden.RoomId)->Column, column);
    EXPECT_EQ(PlaceOfRoom(garden.RoomId)->Row, row);
    EXPECT_EQ(lamp.Object().Placement().Position, home) << "at once";
    ASSERT_TRUE(Becomes([&] { return Ship().Object().Find("RoomPlace") != nullptr; }));
    world.Steps(12, 1.0 / 60);
    SavePicture("home-room-put-down", 1280, 720);
    world.Steps(10, 0.05);
    EXPECT_FALSE(hasSign());
    for (const RoomEntity* const room : {&garden, &lamp}) {
        EXPECT_EQ(room->Object().Parent(), &*Ship().roomLayer);
        EXPECT_EQ(room->Object().Placement().Position, room->LocalPosition());
        for (const auto& person : room->friendlyCharactersInRoom) {
            EXPECT_EQ(person->Object().Parent(), &*Ship().characterLayer);
            EXPECT_EQ(person->Object().Placement().Rotation, Engine::Placement().Rotation) << "upright";
        }
    }
}

TEST_F(RoomsTest, ABoughtRoomStandsAtOnceAndIsPaid) {
    ComeHome("newcomer");
    const SharedModel::RoomDesign& design = *SharedModel::RoomDesign::FindById(3);
    const int minerals = Record().TotalMinerals(), rooms = static_cast<int>(Ship().RoomEntities().size());
    Pointer(Engine::InputEvent::Kind::PointerMove, {1900, 1060});
    Deeds::BuyRoom(design, design.UpgradeCostParseObject());
    world.Steps(20, 0.02);
    Pointer(Engine::InputEvent::Kind::PointerMove, {1900, 1060}, 2);
    EXPECT_TRUE(IsDark(Room("Boiler")));
    SavePicture("home-room-carried", 1280, 720);
    for (int i = 0; i < 2; ++i) {  // a new window has its own density
        SavePicture("home-room-carried-phone", 844, 390);
        Engine::Canvas::SetDensity(160);
    }
    Engine::Canvas::SetDensity(0);
    Engine::Canvas::SetScreen({1280, 720});
    world.Steps(20, 0.05);
    Pointer(Engine::InputEvent::Kind::PointerMove, PlaceOf(Room("Greenhouse").Object().WorldPosition()), 20);
    SavePicture("home-room-swap", 1280, 720);
    Engine::Canvas::SetScreen({1920, 1080});
    Tap({1900, 1060});  // away with it
    Deeds::BuyRoom(design, design.UpgradeCostParseObject());
    world.Steps(40, 0.02);
    Tap({1900, 1060});  // also by a mouse that has not moved, unless it is a second click
    EXPECT_FALSE(PointerTaken::IsSo());
    Deeds::BuyRoom(design, design.UpgradeCostParseObject());
    world.Steps(20, 0.02);
    EXPECT_TRUE(PointerTaken::IsSo());
    using Kind = Engine::InputEvent::Kind;
    constexpr int Right = 2;
    for (const Kind what : {Kind::PointerDown, Kind::PointerUp}) Engine::Input::Feed({.What = what, .Button = Right});
    world.Steps(3, 0.02);
    EXPECT_FALSE(PointerTaken::IsSo());
    EXPECT_EQ(Ship().RoomEntities().size(), rooms);
    EXPECT_EQ(Record().TotalMinerals(), minerals);

    Build();
    EXPECT_LT(Record().TotalMinerals(), minerals);
    EXPECT_EQ(Ship().RoomEntities().size(), rooms + 1);
    EXPECT_EQ(Menu(), "Cancel,Rush,");
    SavePicture("home-room-built", 1280, 720);
}

TEST_F(RoomsTest, AMoveWhoseAnswerIsLostHidesNoLaterOnes) {
    ComeHome("newcomer");
    RoomEntity& bunks = Room("Bunk Room");
    CharacterController::MoveCharacterToRoom(*Ship().CharacterEntities().front(), bunks);
    const int room = bunks.RoomId;
    ASSERT_EQ(DataController::ChangesUnderWay[room], 1);
    Restart();
    EXPECT_EQ(DataController::ChangesUnderWay[room], 0);
}

TEST_F(RoomsTest, ARefusalGivesBackNothingTwice) {
    ComeHome("newcomer");
    SharedModel::Item& gas = *Record().GasOvItem();
    const int owned = gas.Quantity;
    const Stock before(Record());
    gas.Quantity -= 30;
    const auto asked = UndoIfRefused(SwapRoom(0, 0), [undo = before.Undo()](SharedModel::Ship&) { undo(); });
    gas.Quantity = owned;  // as another answer has told meanwhile
    EXPECT_FALSE(Wait(asked));
    EXPECT_TRUE(Becomes([&] { return gas.Quantity == owned; }));
}

TEST_F(RoomsTest, ARoomThatIsStoredOnAnotherDeviceLeavesTheHand) {
    ComeHome("newcomer");
    const int room = Room("Bunk Room").RoomId;
    Deeds::CarryRoom(room, {});
    world.Steps(2);
    Record().RemoveRoomLayout(room);
    Record().RaiseVersion();
    PointerTaken::GiveUp();  // in the same frame
    world.Steps(1);
    EXPECT_FALSE(Ship().GetRoomEntity(room));
}

TEST_F(RoomsTest, ARoomThatIsTakenAwayInTheHandChangesPlacesWithNoOther) {
    using Kind = Engine::InputEvent::Kind;
    ComeHome("newcomer");
    const int garden = Room("Greenhouse").RoomId, lamp = Room("Signal Lamp").RoomId;  // of the same size
    const Engine::Vector2 from = PlaceOf(Room("Greenhouse")),
                          to = PlaceOf(Room("Signal Lamp").Object().WorldPosition());
    Tap(from);
    Pointer(Kind::PointerDown, from);
    Pointer(Kind::PointerMove, to, 2);
    Record().RemoveRoomLayout(garden);
    Record().RaiseVersion();
    Pointer(Kind::PointerUp, to);  // in the same frame
    EXPECT_FALSE(PlaceOfRoom(garden));
    EXPECT_TRUE(PlaceOfRoom(lamp));
}

TEST_F(RoomsTest, WhatGaveWayToARefusedRoomComesBack) {
    ComeHome("newcomer");
    const SharedModel::RoomDesign& cellar = *SharedModel::RoomDesign::FindById(9);  // the ship has the only one
    const int glass = Room("Storm Glass").RoomId, column = PlaceOfRoom(glass)->Column;
    const int row = PlaceOfRoom(glass)->Row;
    Deeds::BuyRoom(cellar, cellar.UpgradeCostParseObject());
    world.Steps(20, 0.02);
    Tap((PlaceOfCell(column, row) + PlaceOfCell(column + 1, row + 1)) / 2.0f);
    ASSERT_TRUE(Becomes([&] { return !PlaceOfRoom(glass); }));
    ASSERT_TRUE(Becomes([&] { return PlaceOfRoom(glass) != nullptr; }));
    EXPECT_EQ(PlaceOfRoom(glass)->Column, column);
    Answer("Ok");
    ASSERT_TRUE(Becomes([] { return !MainSceneController::Instance(); }));
    WaitForHome();
    EXPECT_EQ(PlaceOfRoom(glass)->Column, column);
}

TEST_F(RoomsTest, AFingerBuysOnlyWhatItDrags) {
    using TenvoEngine::InputModeController;
    ComeHome("newcomer");
    InputModeController::SetInputMode(InputModeController::TouchInputMode);
    const SharedModel::RoomDesign& design = *SharedModel::RoomDesign::FindById(3);
    const int minerals = Record().TotalMinerals();
    const size_t rooms = Ship().RoomEntities().size();
    Deeds::BuyRoom(design, design.UpgradeCostParseObject());
    world.Steps(40, 0.02);
    Look("home-room-waiting-phone", 844, 390);
    world.Steps(40, 0.02);

    TenvoEngine::AlertController::ShowBasicAlert("Do you like it out here?", "");
    world.Steps(10, 0.05);
    Answer("Ok");
    DragFinger(PlaceOf(Room("Boiler")), {60, 0});
    EXPECT_TRUE(PointerTaken::IsSo());
    EXPECT_EQ(Ship().RoomEntities().size(), rooms);

    const auto waiting = [this] { return PlaceOf(Ship().selectionEffect->Object().WorldPosition()); };
    EXPECT_EQ(waiting(), PlaceOf(Ship().Object().WorldPosition()));
    DragFinger(waiting(), (PlaceOfCell(2, 4) + PlaceOfCell(3, 5)) / 2.0f - waiting());
    ASSERT_TRUE(Becomes([&] { return Record().TotalMinerals() < minerals; }));
    EXPECT_EQ(Ship().RoomEntities().size(), rooms + 1);

    // Where it does not fit it is given up.
    Deeds::BuyRoom(design, design.UpgradeCostParseObject());
    world.Steps(80, 0.02);
    DragFinger(waiting(), PlaceOf(Room("Dumbwaiter")) - waiting());
    EXPECT_FALSE(PointerTaken::IsSo());
    EXPECT_EQ(Ship().RoomEntities().size(), rooms + 1);

    // Another one is put down while the game begins anew.
    InputModeController::SetInputMode(InputModeController::MouseInputMode);
    Deeds::BuyRoom(design, design.UpgradeCostParseObject());
    world.Steps(20, 0.02);
    ConnectionController::Instance()->Restart();
    Tap(PlaceOfCell(3, 2));
    Restart();
    EXPECT_FALSE(PointerTaken::IsSo());
}

TEST_F(RoomsTest, ARoomThatIsBoughtAsTheSceneChangesEndsInNoCrash) {
    ComeHome("newcomer");
    const SharedModel::RoomDesign& design = *SharedModel::RoomDesign::FindById(3);
    Pointer(Engine::InputEvent::Kind::PointerDown, {1900, 1060});
    Deeds::BuyRoom(design, design.UpgradeCostParseObject());
    LoadGameScene("CharacterDrawScene");
    Pointer(Engine::InputEvent::Kind::PointerUp, {1900, 1060});
    EXPECT_FALSE(PointerTaken::IsSo());
}

TEST_F(RoomsTest, OnAPhoneATapPicksARoomAndTwoFingersZoom) {
    using Kind = Engine::InputEvent::Kind;
    ComeHome("admiral");
    SavePicture("home-near-phone", 667, 375);
    Engine::Canvas::SetDensity(160);
    world.Steps(20, 0.05);
    RoomEntity& room = Room("Wind Organ");
    const int column = PlaceOfRoom(room.RoomId)->Column;
    Finger(Kind::PointerDown, PlaceOf(room));
    Finger(Kind::PointerUp, PlaceOf(room));
    world.Steps(40, 0.05);
    EXPECT_EQ(Selection::Picked(), &room);
    SavePicture("home-near-phone", 667, 375);

    const auto cell = [&] { return PlaceOfCell(1, 1).x - PlaceOfCell(0, 1).x; };
    const float before = cell();
    const Engine::Vector2 place = PlaceOf(room);
    Finger(Kind::PointerDown, place);
    Finger(Kind::PointerDown, place + Engine::Vector2(0, 60), 2);
    for (int i = 1; i <= 5; ++i) {
        Finger(Kind::PointerMove, place - Engine::Vector2(0, 8 * i));
        Finger(Kind::PointerMove, place + Engine::Vector2(0, 60 + 8 * i), 2);
    }
    Finger(Kind::PointerUp, place - Engine::Vector2(0, 40));
    Finger(Kind::PointerUp, place + Engine::Vector2(0, 100), 2);
    world.Steps(20, 0.05);
    EXPECT_GT(cell(), before * 1.3f);
    EXPECT_EQ(PlaceOfRoom(room.RoomId)->Column, column);
    Engine::Canvas::SetDensity(0);
}

TEST_F(RoomsTest, OnAPhoneNothingThatCanBeDoneLiesBelowTheDisplay) {
    using Kind = Engine::InputEvent::Kind;
    ComeHome("captain");
    SavePicture("home-picked-phone", 667, 375);
    Engine::Canvas::SetDensity(160);
    world.Steps(20, 0.05);
    const RoomEntity& bridge = Room("Wheelhouse");
    const auto top = PlaceOf(bridge.Object().WorldPosition() + Engine::Vector3(0, bridge.Height() / 2, 0));
    EXPECT_LT(top.y, PlaceOf("TopBar/Left/Work", {0, 0}).y) << "the upper rooms lie below the bars";
    // Whoever comes nearer elsewhere has both sides beside each other, and not one over the other.
    Selection::Pick(&Room("Lamp Study"));
    Engine::Input::Feed({.What = Kind::Wheel, .Place = {230, 220}, .Amount = {0, 6}});
    world.Steps(20, 0.05);
    const auto side = [&](const char* name) { return ScreenBounds(*canvas->Find("SelectionMenu/Frame")->Find(name)); };
    EXPECT_LT(side("Right").Max().x, side("Left").X);
    Engine::Input::Feed({.What = Kind::Wheel, .Place = {230, 220}, .Amount = {0, -12}});
    world.Steps(20, 0.05);
    Selection::Pick(&Room("Wheelhouse"));
    world.Steps(10, 0.05);
    SavePicture("home-picked-phone", 667, 375);
    Choose("Orders");
    world.Steps(20, 0.05);
    EXPECT_TRUE(TenvoEngine::MenuPanelController::IsMenuPanelOpen());
    Engine::Canvas::SetDensity(0);
}

TEST_F(RoomsTest, OnAPhoneTheShelfMakesWayForARoom) {
    using Kind = Engine::InputEvent::Kind;
    ComeHome("captain");
    Engine::Canvas::SetScreen({667, 375});
    Engine::Canvas::SetDensity(160);
    world.Steps(20, 0.05);
    const auto staysFor = [&](const std::function<void(Engine::Vector2)>& tap) {
        Tap("InventoryButton");
        world.Steps(10, 0.05);
        EXPECT_TRUE(canvas->Find("Shelf")->IsActive());
        EXPECT_FALSE(Selection::Picked()) << "it would lie on what can be done with that";
        tap(PlaceOf(Room("Wheelhouse")));
        world.Steps(10, 0.05);
        return canvas->Find("Shelf")->IsActive();
    };
    Selection::Pick(&Room("Wheelhouse"));
    EXPECT_FALSE(staysFor([&](Engine::Vector2 place) { Tap(place); })) << "it would lie on 'Store'";
    Selection::Pick(nullptr);
    EXPECT_FALSE(staysFor([&](Engine::Vector2 place) {
        for (const Kind what : {Kind::PointerDown, Kind::PointerUp}) Finger(what, place);
    })) << "it would lie on the room, which comes nearer";
    Engine::Canvas::SetDensity(0);
}

TEST_F(RoomsTest, AConstructionIsCancelledForHalfOfItsPriceOrRushed) {
    ComeHome("newcomer");
    const int minerals = Record().TotalMinerals(), rooms = static_cast<int>(Ship().RoomEntities().size());
    Build();
    const int price = minerals - Record().TotalMinerals();
    LoseServer();
    Choose("Cancel");
    EXPECT_NE(Alert().find("Half of what it cost comes back."), std::string::npos);
    Answer("Continue");
    EXPECT_FALSE(canvas->Find("InventoryButton/Waiting")->IsActive()) << "nothing of it lies on the shelf meanwhile";
    server.Start();
    ASSERT_TRUE(Becomes([&] { return Record().TotalMinerals() == minerals - price / 2; }));
    EXPECT_EQ(Ship().RoomEntities().size(), rooms);

    Build();
    const int id = dynamic_cast<const RoomEntity&>(*Selection::Picked()).RoomId;
    const auto isDusty = [&] { return Ship().GetRoomEntity(id)->Object().Find("RoomBuild") != nullptr; };
    EXPECT_TRUE(isDusty());
    Choose("Rush");
    EXPECT_FALSE(Selection::Picked());
    ASSERT_TRUE(Becomes([&] { return !PlaceOfRoom(id)->HasBuilders(); }));
    world.Steps(10, 0.05);
    EXPECT_FALSE(isDusty());
    EXPECT_FALSE(Selection::Picked());
    Tap(PlaceOf(*Ship().GetRoomEntity(id)));
    world.Steps(10, 0.05);
    EXPECT_EQ(Menu(), "Orders,Store,Details,") << "orders are given at the chart table";
}

TEST_F(RoomsTest, OnePassageComesAfterTheOther) {
    ComeHome("newcomer");  // who has a single drone
    const SharedModel::RoomDesign& passage = *SharedModel::RoomDesign::FindById(19);
    const int minerals = Record().TotalMinerals(), price = passage.UpgradeCostParseObject().Quantity();
    const auto passages = [&] {
        return std::ranges::count_if(*Record().Rooms, [](const auto& room) {
            return room->RoomDesignId == 19 && room->Id > 0;  // known to the server
        });
    };
    const auto before = passages();
    Deeds::BuyRoom(passage, passage.UpgradeCostParseObject());
    world.Steps(20, 0.02);
    const auto next = [&] {  // stands nowhere yet
        for (const auto& room : Ship().Object().GetAllInChildren<RoomEntity>())
            if (!room->RoomLayout()) return PlaceOf(room->Object().WorldPosition());
        throw std::runtime_error("There is no other");
    };
    Pointer(Engine::InputEvent::Kind::PointerDown, PlaceOfCell(2, 5));
    Pointer(Engine::InputEvent::Kind::PointerUp, PlaceOfCell(2, 5), 0);
    Tap(PlaceOfCell(2, 5));  // a second click in the same frame says nothing
    ASSERT_TRUE(Becomes([&] { return passages() == before + 1; }));
    world.Steps(20, 0.05);
    SavePicture("home-next-passage", 1280, 720);
    Engine::Canvas::SetScreen({1920, 1080});
    world.Steps(2);
    EXPECT_LT(glm::distance(next(), PlaceOfCell(2, 5)), 1) << "it hangs on the pointer";
    EXPECT_FALSE(Ship().gridEntity->gridOverlay->Cells().empty()) << "where it would have air";
    Tap(PlaceOfCell(2, 5));  // a second click says nothing
    Tap(PlaceOfCell(3, 5));
    ASSERT_TRUE(Becomes([&] { return passages() == before + 2; }));
    world.Steps(20, 0.05);
    Tap({60, 900});  // the sky: it is enough
    EXPECT_FALSE(PointerTaken::IsSo());
    EXPECT_TRUE(Record().InventoryRooms().empty());
    EXPECT_EQ(Record().TotalMinerals(), minerals - 2 * price);
    EXPECT_EQ(Record().TotalDroneInUse(), 0);
}

TEST_F(RoomsTest, ANewLiftMayTakeThePlaceOfAnUpgradedOne) {
    ComeHome("captain");
    const SharedModel::RoomDesign& lift = *SharedModel::RoomDesign::FindById(7);
    constexpr int Column = 9, Lowest = 9;
    const auto lowest = [&] { return Ship().gridEntity->GetGridCell(Column, Lowest)->RoomEntity; };
    ASSERT_EQ(lowest()->RoomDesign()->RootRoomDesignId, lift.Id);
    ASSERT_NE(lowest()->RoomDesign(), &lift);
    Deeds::BuyRoom(lift, lift.UpgradeCostParseObject());
    world.Steps(20, 0.02);
    Tap(PlaceOfCell(Column, Lowest));
    EXPECT_TRUE(Becomes([&] { return lowest() && lowest()->RoomDesign() == &lift; }));
}

TEST_F(RoomsTest, OverAPlaceThatNobodyReachesItSaysSo) {
    ComeHome("newcomer");
    for (const auto& room : *Record().Rooms)
        if (room->RoomType() == SharedModel::RoomType::Lift) Record().ActiveLayout()->RoomLayouts().Erase(room->Id);
    const SharedModel::RoomDesign& bay = *SharedModel::RoomDesign::FindById(23);
    Deeds::BuyRoom(bay, bay.UpgradeCostParseObject());
    world.Steps(20, 0.02);
    std::set<std::string> hints;
    for (int row = 0; row < Ship().gridEntity->Rows(); ++row)
        for (int column = 0; column < Ship().gridEntity->Columns(); ++column) {
            Pointer(Engine::InputEvent::Kind::PointerMove, PlaceOfCell(column, row));
            world.Steps(2, 0.02);
            const std::string hint(canvas->Find("PlacingHint/Text")->Get<Engine::Label>()->Text());
            if (hints.insert(hint).second) SavePicture(fmt::format("home-hint-{}", hints.size()), 1280, 720);
            Engine::Canvas::SetScreen({1920, 1080});
        }
    EXPECT_THAT(hints, testing::Contains("Nobody can walk there. It needs a Dumbwaiter or a Passage."));
    EXPECT_EQ(hints.size(), 2);
}

TEST_F(RoomsTest, WhoStoresTheLiftHearsWhatItLedTo) {
    ComeHome("newcomer");
    auto& rooms = Record().ActiveLayout()->RoomLayouts();
    rooms.EraseIf(
        [this](const auto& entry) { return Record().GetRoom(entry.first)->RoomType() == SharedModel::RoomType::Lift; });
    Record().RaiseVersion();
    const auto& notice = *GameScreen::Part<TenvoEngine::NotificationMsgController>();
    EXPECT_TRUE(
        Becomes([&] { return notice.messageText->Text().Value().find(": Nobody can walk") != std::string::npos; }));
    SavePicture("home-cut-off", 1280, 720);
}

TEST_F(RoomsTest, AWeaponIsRefilledWithItsOwnAmmunition) {
    ComeHome("captain");
    const RoomEntity& sling = Room("Comet Sling");
    const int id = sling.RoomId;
    const SharedModel::ItemDesign& comet = *sling.RoomDesign()->CheckAndGetSingleAmmoItemDesign();
    const auto comets = [&] { return PlaceOfRoom(id)->AmmoLayout->GetTotalAmmoObject(comet.Id).count; };
    const int before = comets();
    SharedModel::RoomManager::DeleteAmmo(comet, *sling.Room, 4, [](bool) {});
    ASSERT_TRUE(Becomes([&] { return comets() == before - 4; }));
    world.Steps(10, 0.1);
    const int minerals = Record().TotalMinerals();
    Tap(PlaceOf(sling));
    world.Steps(10, 0.05);
    Choose("Refill");
    EXPECT_NE(Alert().find("All that is missing comes back."), std::string::npos);
    Answer("Confirm");
    const int price = 4 * comet.ManufactureCostObject().Quantity();
    EXPECT_TRUE(Becomes([&] { return Record().TotalMinerals() == minerals - price; }));
    Restart();
    EXPECT_EQ(comets(), before);
}

TEST_F(RoomsTest, WhoStoresAGunIsAskedAboutItsAmmunition) {
    ComeHome("newcomer");
    RoomEntity& gun = Room("Signal Lamp");
    const int id = gun.RoomId;
    Tap(PlaceOf(gun));
    world.Steps(10, 0.05);
    Choose("Store");
    EXPECT_THAT(Alert(), testing::HasSubstr("60")) << "also where it costs nothing";
    Answer("Cancel");
    EXPECT_TRUE(PlaceOfRoom(id));
    const Engine::Handle<ExteriorWeaponEntity> outside = gun.exterior;
    EXPECT_TRUE(outside);
    Deeds::FlyToInventory(gun, 1);
    world.Steps(2, 0.01);
    EXPECT_FALSE(outside) << "it would be seen over a closed ship";
}

TEST_F(RoomsTest, ABunkerIsFilledWithFuel) {
    ComeHome("captain");
    const RoomEntity& table = Room("Chart Table");
    const int column = PlaceOfRoom(table.RoomId)->Column, row = PlaceOfRoom(table.RoomId)->Row;
    Tap(PlaceOf(table));
    const Engine::Object& mark = *Ship().selectionEffect->selectionHighlight;
    EXPECT_TRUE(mark.IsActive());
    ASSERT_TRUE(Wait(Deeds::StoreRoom(table.RoomId)));
    EXPECT_FALSE(mark.IsActive()) << "nothing stands there";
    world.Steps(15, 0.1);
    BuildAt(31, column, row);
    const int id = dynamic_cast<const RoomEntity&>(*Selection::Picked()).RoomId, gas = Record().TotalGas();
    Choose("Rush");
    ASSERT_TRUE(Becomes([&] { return !PlaceOfRoom(id)->HasBuilders(); }));
    world.Steps(10, 0.05);
    Tap(PlaceOf(*Ship().GetRoomEntity(id)));
    world.Steps(10, 0.05);
    Choose("Refill");
    Answer("Confirm");
    ASSERT_TRUE(Becomes([&] { return Record().TotalGas() < gas; }));
    EXPECT_EQ(Record().GetRoom(id)->CapacityUsed, 3);
    world.Steps(10, 0.05);
    EXPECT_NE(Menu().find("Full"), std::string::npos);
}

TEST_F(RoomsTest, EverybodyKeepsABed) {
    ComeHome("newcomer");
    RoomEntity& bedroom = Room("Bunk Room");
    Tap(PlaceOf(bedroom));
    world.Steps(10, 0.05);
    Choose("Store");
    EXPECT_NE(Alert().find("But where will we sleep?"), std::string::npos);
    EXPECT_TRUE(PlaceOfRoom(bedroom.RoomId));
}

}  // namespace
}  // namespace Orvane2
