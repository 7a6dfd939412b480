#include "Orvane2/Ships/ShipMainEntity.h"

#include <gmock/gmock.h>

#include <glm/geometric.hpp>

#include "Engine/Stage/LayeredPicture.h"
#include "Orvane2/Api/ApiTest.h"
#include "Orvane2/Effects/RoomComboEffectController.h"
#include "Orvane2/Services/Sounds.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Session/InputController.h"
#include "Orvane2/Ships/ModuleEntityBase.h"
#include "Orvane2/Ships/Rooms/ExteriorWeaponEntity.h"
#include "Orvane2/Ships/Rooms/OxygenOverlayController.h"
#include "Orvane2/Ships/Rooms/Room3dOverlay.h"
#include "Orvane2/Ships/Rooms/RoomBuilder.h"
#include "Orvane2/Ships/Rooms/RoomComboHandler.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/Rooms/RoomMainEntity.h"
#include "Orvane2/Ships/Rooms/RoomStateManager.h"
#include "Orvane2/Ships/ShipBattleEntity.h"
#include "Orvane2/Ships/ShipDoors.h"
#include "Orvane2/Ships/ShipKinds.h"
#include "SharedModel/Constant.h"
#include "SharedModel/Models/Designs/Asset.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Designs/RoomComboDesign.h"
#include "SharedModel/Models/Designs/RoomDesignAsset.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Designs/ShipSkinDesign.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/Room/Door.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/TestDesigns.h"
#include "TenvoEngine/Alerts/AlertController.h"

namespace Orvane2 {
namespace {

using SharedModel::RoomStatus;
using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty, testing::UnorderedElementsAre;

// The player's ship in its scene: ten columns and six rows without the cell in the lower left corner; those of the last
// column are for resources.
struct ShipTest : ApiTest {
    static constexpr int Lift = 1, Cabin = 2, Oxygen = 3, Corridor = 4, Hall = 5;

    ShipTest() {
        SharedModel::InstallDesigns<SharedModel::ShipDesign>(
            R"({"1":{"Id":1,"Rows":6,"Columns":10,"ShipLevel":1,
                "Mask":"111111111211111111121111111112111111111211111111120111111112"},
                "2":{"Id":2,"Rows":8,"Columns":12,"ShipLevel":2,"UpgradeTime":1000}})");
        SharedModel::InstallDesigns<SharedModel::RoomDesign>(
            R"({"1":{"Id":1,"RoomType":4,"Rows":1,"Columns":1,"SupportedGridTypes":1},
                "2":{"Id":2,"RoomType":5,"Rows":1,"Columns":2,"SupportedGridTypes":1,"ConstructionTime":60},
                "3":{"Id":3,"RoomType":33,"Rows":1,"Columns":2,"SupportedGridTypes":1},
                "4":{"Id":4,"RoomType":25,"Rows":1,"Columns":1,"SupportedGridTypes":1},
                "5":{"Id":5,"RoomType":5,"Rows":2,"Columns":2,"SupportedGridTypes":1}})");
    }

    SharedModel::Ship& Record() { return *client.Data->Ship(); }
    void Place(int id, int designId, int column, int row, RoomStatus status = RoomStatus::Normal) {
        SharedModel::PlaceRoom(Record(), id, designId, row, column);
        if (status != RoomStatus::Normal)
            Record().SetRoomLayoutStatus(id, status, Core::Clock::UtcNow().AddSeconds(60));
    }
    ShipMainEntity& Show() {
        Engine::Object& scene = Engine::Object::Create("Scene");
        ship = dynamic_cast<ShipMainEntity*>(&CreateShipByType(ShipEntityType::Main, client.Data->Ship(), scene));
        client.World.Steps(2);
        return *ship;
    }
    void Remove(int id) {
        Record().RemoveRoomLayout(id);
        Record().RaiseVersion();
        client.World.Steps(1);
    }
    std::vector<int> RoomsWithLift() {
        std::vector<int> rooms;
        for (const RoomEntity* const room : ship->GetRoomEntityOfType(SharedModel::RoomType::Lift))
            if (room->builder->Model()->Find("lift")->IsActive()) rooms.push_back(room->RoomId);
        return rooms;
    }

    Engine::Handle<ShipMainEntity> ship;
};

TEST_F(ShipTest, APointFindsTheFirstCellThatIsNear) {
    ShipGridEntity& grid = *Show().gridEntity;
    const ShipGridCell& first = *grid.GetGridCell(0, 0);
    EXPECT_EQ(first.LocalPosition, Engine::Vector2(-100, 50));
    EXPECT_FALSE(grid.GetGridCell(0, 5)->IsActive());
    EXPECT_FALSE(grid.GetGridCell(10, 0));
    const struct {
        Engine::Vector3 Point;
        int Column, Row;  // -1: none
    } cases[] = {{{-100, 50, 0}, 0, 0},           {{-100 - 17.6f, 50, 0}, 0, 0},
                 {{-100 - 17.7f, 50, 0}, -1, -1}, {{-62.5f, 12.5f, 0}, 1, 1},  // as near to (1, 2), (2, 1) and (2, 2)
                 {{-100, -75, 0}, -1, -1},                                     // no cell of the hull
                 {{-100, 50, 18}, -1, -1}};
    for (const auto& [point, column, row] : cases) {
        const ShipGridCell* const cell = grid.GetNearestGridAtPoint(point);
        EXPECT_EQ(cell ? cell->Column : -1, column) << point.x << ", " << point.y;
        EXPECT_EQ(cell ? cell->Row : -1, row) << point.x << ", " << point.y;
    }
}

TEST_F(ShipTest, WaysLeadOverFloorsAndThroughShafts) {
    Place(1, Cabin, 0, 0);
    Place(2, Cabin, 0, 1);
    Place(3, Lift, 2, 0);
    Place(4, Lift, 2, 1);
    Place(5, Cabin, 5, 0);
    ShipMainEntity& view = Show();
    GridMap& map = view.gridEntity->GridMap();
    map.Initialize(view);
    const struct {
        int From[2], To[2];
        std::vector<std::string> Way;  // columns and rows
    } cases[] = {{{0, 0}, {2, 0}, {"0,0", "1,0", "2,0"}},
                 {{0, 0}, {0, 1}, {"0,0", "1,0", "2,0", "2,1", "1,1", "0,1"}},  // not through the floor
                 {{0, 0}, {5, 0}, {}},
                 {{5, 0}, {5, 0}, {"5,0"}}};
    for (const auto& [from, to, way] : cases) {
        std::vector<std::string> found;
        for (const ShipGridCell* const cell :
             map.FindPathFromStart(map.GetFromGrid(from[0], from[1]), map.GetFromGrid(to[0], to[1])))
            found.push_back(std::to_string(cell->Column) + "," + std::to_string(cell->Row));
        EXPECT_EQ(found, way);
    }

    const auto steps = [&](int from, int to) {
        return map.FindPathFromStart(map.GetFromGrid(from, 0), map.GetFromGrid(to, 0)).size();
    };
    map.SetLinkFromGrid(map.GetFromGrid(0, 0), map.GetFromGrid(1, 0), false);
    EXPECT_EQ(steps(0, 1), 0u);
    EXPECT_EQ(steps(1, 0), 2u) << "the way back is another one";
    for (const int column : {3, 4}) map.SetX(column, 0, true);
    map.BuildNodeLinkDictionary();
    EXPECT_EQ(steps(0, 5), 6u);
    map.SetX(3, -5, false);
    EXPECT_FALSE(map.GetX(3, 0));

    std::vector<AStarPath> paths(3);
    for (int i = 0; i < 3; ++i) paths[i].path = {&map.GetFromGrid(0, 0), &map.GetFromGrid(i, 1)};
    const auto nearest = GridMap::CompareStep(1, paths, map.GetFromGrid(2, 2));
    ASSERT_EQ(nearest.size(), 1u);
    EXPECT_EQ(nearest.front().path, paths.back().path);
}

TEST_F(ShipTest, FreeCellsThatBringABonusLightUp) {
    SharedModel::InstallDesigns<SharedModel::RoomDesign>(R"({"2":{"Id":2,"Rows":1,"Columns":2,"Tags":"galley"},
        "4":{"Id":4,"Rows":1,"Columns":1,"Tags":"store"}})");
    auto combo = std::make_shared<SharedModel::RoomComboDesign>();
    combo->RoomTag1 = "store", combo->RoomTag2 = "galley", combo->DirectionType = SharedModel::DirectionType::LEFT;
    combo->ActivationType = SharedModel::ActivationType::All;
    auto combos = SharedModel::MakeDesigns<SharedModel::RoomComboDesign>();
    combos->Add(1, combo);
    SharedModel::RoomComboDesign::PopulateDesigns(combos);
    Place(1, Cabin, 2, 2);
    Place(2, Corridor, 8, 0);
    Record().ActiveLayout()->ShipDesignId = 1;
    ShipMainEntity& view = Show();
    RoomComboHandler::ShowGridHighlighttForGettingRoomCombo(view, *view.GetRoomEntity(2));
    ShipGridEntity& grid = *view.gridEntity;
    EXPECT_EQ(grid.gridOverlay->Cells(),
              (std::vector{grid.GetGridCell(4, 2)->LocalPosition, grid.GetGridCell(5, 2)->LocalPosition}));
    SharedModel::RoomComboDesign::PopulateDesigns(SharedModel::MakeDesigns<SharedModel::RoomComboDesign>());
}

TEST_F(ShipTest, ARoomInHandTellsItsOwnGainBeforeThatOfItsNeighbours) {
    SharedModel::InstallDesigns<SharedModel::RoomDesign>(R"({"2":{"Id":2,"Rows":1,"Columns":2,"Tags":"galley"},
        "4":{"Id":4,"Rows":1,"Columns":1,"Tags":"store"}})");
    Place(1, Cabin, 2, 2);
    Place(2, Corridor, 8, 0);
    Record().ActiveLayout()->ShipDesignId = 1;
    ShipMainEntity& view = Show();
    const auto whoTells = [&](const char* combos) {
        SharedModel::InstallDesigns<SharedModel::RoomComboDesign>(combos);
        RoomComboHandler handler;
        handler.CheckingRoomComboAtCoordinates(view, *view.GetRoomEntity(2), view.gridEntity->GetGridCell(4, 2));
        std::vector<int> rooms;
        for (const RoomEntity* const room : view.RoomEntities())
            if (room->Object().GetInChildren<RoomComboEffectController>()) rooms.push_back(room->RoomId);
        return rooms;
    };
    EXPECT_THAT(whoTells(R"({"1":{"Id":1,"RoomTag1":"galley","RoomTag2":"store","DirectionType":"PLUS",
        "ActivationType":"All"}})"),
                ElementsAre(1));
    EXPECT_THAT(whoTells(R"({"1":{"Id":1,"RoomTag1":"galley","RoomTag2":"store","DirectionType":"PLUS",
        "ActivationType":"All"},"2":{"Id":2,"RoomTag1":"store","RoomTag2":"galley","DirectionType":"PLUS",
        "ActivationType":"All"}})"),
                ElementsAre(2));
    SharedModel::RoomComboDesign::PopulateDesigns(SharedModel::MakeDesigns<SharedModel::RoomComboDesign>());
}

TEST_F(ShipTest, ArrowsPointAwayFromTheRoomInHandWithinItsRowAndTowardsItWithinItsColumn) {
    SharedModel::InstallDesigns<SharedModel::RoomDesign>(R"({"2":{"Id":2,"Rows":1,"Columns":2,"Tags":"galley"},
        "4":{"Id":4,"Rows":1,"Columns":1,"Tags":"store"}})");
    SharedModel::InstallDesigns<SharedModel::RoomComboDesign>(R"({"1":{"Id":1,"RoomTag1":"galley","RoomTag2":"store",
        "DirectionType":"PLUS","ActivationType":"All"}})");
    Place(1, Cabin, 2, 2);
    Place(2, Corridor, 8, 0);
    Record().ActiveLayout()->ShipDesignId = 1;
    ShipMainEntity& view = Show();
    const struct {
        int Column, Row;  // of the one in hand
        Engine::Vector2 Way;
    } cases[] = {{4, 2, {-1, 0}}, {1, 2, {1, 0}}, {2, 1, {0, 1}}, {2, 3, {0, -1}}, {3, 1, {0, -1}}};
    for (const auto& [column, row, way] : cases) {
        RoomComboHandler handler;
        handler.CheckingRoomComboAtCoordinates(view, *view.GetRoomEntity(2), view.gridEntity->GetGridCell(column, row));
        const auto* const effect = view.GetRoomEntity(1)->Object().GetInChildren<RoomComboEffectController>();
        ASSERT_TRUE(effect) << column << ", " << row;
        const Engine::Vector2 shown(effect->arrows->Placement().Rotation * Engine::Vector3(1, 0, 0));
        EXPECT_LT(glm::distance(shown, way), 0.01f) << column << ", " << row;
    }
    SharedModel::RoomComboDesign::PopulateDesigns(SharedModel::MakeDesigns<SharedModel::RoomComboDesign>());
}

TEST_F(ShipTest, BeyondTheGridIsACellOfNoShip) {
    GridMap& map = Show().gridEntity->GridMap();
    map.GetFromGrid(-1, 0).Column = 3;
    EXPECT_EQ(map.GetFromGrid(map.ColumnLength(), 0).Column, -1);
    client.World.Log().clear();
    map.UpdateGrid(0, map.RowLength(), map.GetFromGrid(0, 0));
    EXPECT_EQ(client.World.Log().size(), 1u);
}

TEST_F(ShipTest, ARoomFitsOnFreeCellsOfItsKindOrChangesPlacesWithAnEqual) {
    Place(1, Cabin, 0, 0);
    Place(2, Cabin, 4, 0);
    Place(3, Cabin, 4, 1, RoomStatus::Building);
    Place(4, Lift, 7, 2);
    Place(5, Corridor, 0, 3);
    Place(6, Corridor, 9, 3);
    ShipMainEntity& view = Show();
    const struct {
        int DesignId, Column, Row;
        bool IsInvalid, CanSwap;
    } cases[] = {{Cabin, 2, 0, false, false}, {Cabin, 3, 0, true, false}, {Cabin, 4, 0, false, true},
                 {Cabin, 4, 1, true, false},  {Cabin, 9, 0, true, false}, {Cabin, 8, 0, true, false},
                 {Cabin, 0, 5, true, false},  {Hall, 4, 0, true, false},  {Hall, 0, 4, true, false},
                 {Lift, 6, 2, true, false},   {Lift, 7, 3, false, false}};
    for (const auto& [designId, column, row, isInvalid, canSwap] : cases) {
        bool isValidForSwap;
        EXPECT_EQ(view.gridEntity->IsAreaInvalid(*view.gridEntity->GetGridCell(column, row),
                                                 *SharedModel::RoomDesign::FindById(designId), view.GetRoomEntity(1),
                                                 isValidForSwap),
                  isInvalid)
            << designId << " at " << column << ", " << row;
        EXPECT_EQ(isValidForSwap, canSwap) << designId << " at " << column << ", " << row;
    }
    bool isValidForSwap;
    EXPECT_TRUE(view.gridEntity->IsAreaInvalid(*view.gridEntity->GetGridCell(0, 3),
                                               *SharedModel::RoomDesign::FindById(Corridor), view.GetRoomEntity(6),
                                               isValidForSwap))
        << "the other one may not stand in the last column";
}

TEST_F(ShipTest, ThePointerFindsTheRoomBelowIt) {
    Place(1, Cabin, 2, 2);
    Engine::Canvas::SetScreen({1000, 1000});
    Engine::Object& scene = Engine::Object::Create("Scene");
    Engine::Camera& eye = Engine::Object::Create("Eye").Add<Engine::Camera>();
    eye.IsOrthographic = true;
    eye.OrthographicSize = 500;  // a pixel for each unit
    eye.Object().SetPosition({0, 0, -100});
    scene.Add<GameScene>().mainCamera = &eye;
    scene.Add<InputController>();
    ShipMainEntity& view = Show();
    const auto roomAt = [&](Engine::Vector2 place) {
        Engine::InputEvent event;
        event.Place = Engine::Vector2(500) + place;
        Engine::Input::Feed(event);
        client.World.Steps(1);
        const RoomEntity* const room = view.GetRoomEntityBaseTouchOrMousePosition();
        return room ? room->RoomId : 0;
    };
    EXPECT_EQ(roomAt({-40, 0}), 1);
    EXPECT_EQ(roomAt({40, 0}), 0);
    EXPECT_EQ(roomAt({-30, 5}), 1);
    EXPECT_EQ(roomAt({400, 400}), 0);  // beside the ship
}

TEST_F(ShipTest, ShuttersCloseAWhileAfterBuilding) {
    ShipGridEntity& grid = *Show().gridEntity;
    EXPECT_EQ(grid.gridBlockLayer->Cells().size(), 59u);
    client.World.Steps(25);
    EXPECT_EQ(grid.gridBlockLayer->Alpha(), 0);
    client.World.Steps(10);
    EXPECT_EQ(grid.gridBlockLayer->Alpha(), 1);
    EXPECT_EQ(grid.gridLayer->Alpha(), 1) << "the lines stay";
    grid.EnableGridBlockPlaceHolder(false);
    client.World.Steps(4);
    EXPECT_EQ(grid.gridBlockLayer->Alpha(), 0);
    EXPECT_EQ(grid.gridLayer->Alpha(), 1);
    grid.EnableGridBlockPlaceHolder(true);
    client.World.Steps(20);
    grid.EnableGridBlockPlaceHolder(false);
    client.World.Steps(20);
    EXPECT_EQ(grid.gridBlockLayer->Alpha(), 0);

    grid.EnableGridBlockPlaceHolder(true);
    client.World.Steps(35);
    Record().ShipDesignId = 2;  // a new hull begins with open ones
    Record().RaiseVersion();
    client.World.Steps(5);
    EXPECT_EQ(grid.gridBlockLayer->Alpha(), 0);
    client.World.Steps(35);
    EXPECT_EQ(grid.gridBlockLayer->Alpha(), 1);
}

TEST_F(ShipTest, EachShaftHasOneCageInItsLowestRoom) {
    for (const int row : {0, 1, 3, 4}) Place(row + 1, Lift, 3, row);
    Place(9, Lift, 6, 0);  // alone
    ShipMainEntity& view = Show();
    EXPECT_THAT(RoomsWithLift(), UnorderedElementsAre(2, 5));
    EXPECT_EQ(view.LiftShafts().Shafts().size(), 2u);

    // A room in the player's hand has not left its shaft yet: the cage stays where it is, whichever of them it was.
    const auto liftIn = [&](int id) { return view.GetRoomEntity(id)->builder->Model()->Find("lift"); };
    for (const auto& [carried, shows, below] : {std::tuple{1, 2, 0.0f}, std::tuple{2, 1, -25.0f}}) {
        view.GetRoomEntity(carried)->IgnoreCollisionChecking = true;
        view.RefreshGridRoomCollision();
        EXPECT_THAT(RoomsWithLift(), UnorderedElementsAre(shows, 5));
        EXPECT_EQ(liftIn(shows)->Placement().Position, Engine::Vector3(0, below, 0));
        view.GetRoomEntity(carried)->IgnoreCollisionChecking = false;
    }
    view.RefreshGridRoomCollision();

    Place(3, Lift, 3, 2);  // joins them
    view.CreateRoomMainEntity(Record().Rooms->back());
    view.RefreshGridRoomCollision();
    EXPECT_THAT(RoomsWithLift(), ElementsAre(5));
    EXPECT_EQ(view.LiftShafts().Shafts().front().Rooms.size(), 5u);

    // In a battle the lift goes where its record is, whichever of its rooms is named.
    EXPECT_TRUE(view.CallElevatorToRoom(*view.GetRoomEntity(1), {3 * 25 + 12.5f, 3 * 25 + 12.5f}));
    EXPECT_EQ(liftIn(5)->Placement().Position, Engine::Vector3(0, 50, 0));
    EXPECT_FALSE(view.CallElevatorToRoom(*view.GetRoomEntity(9), {0, 0}));

    Remove(4);
    EXPECT_THAT(RoomsWithLift(), ElementsAre(3));
    Record().GetRoom(3)->UpgradeRoomDesignId = Lift;
    Record().SetRoomLayoutStatus(3, RoomStatus::Upgrading, Core::Clock::UtcNow().AddSeconds(60));
    Record().RaiseVersion();
    client.World.Steps(1);
    EXPECT_THAT(RoomsWithLift(), ElementsAre(2));  // a building site has none to show
    EXPECT_EQ(liftIn(2)->Placement().Position, Engine::Vector3(0, -25, 0));
}

TEST_F(ShipTest, DoorsStandOpenAndAreShutTowardsNowhere) {
    Place(1, Cabin, 2, 2);
    Place(2, Hall, 4, 1);
    Place(3, Cabin, 6, 1);  // beside the hall, but not on its floor
    for (const int id : {4, 5}) Place(id, Corridor, id, 4);
    const ShipDoors& doors = *Show().doors;
    const auto beside = [&](int id, bool isRight) { return doors.Beside(*ship->GetRoomEntity(id), isRight); };
    EXPECT_EQ(beside(1, true), beside(2, false));
    EXPECT_EQ(beside(1, true)->Shut, 0);
    for (const auto* const outer : {beside(1, false), beside(2, true), beside(3, false), beside(3, true)})
        EXPECT_EQ(outer->Shut, 1);

    for (const auto& [left, right] : {std::pair(1, 2), std::pair(4, 5)}) {
        const auto door = Record().Doors.Get(SharedModel::Door::DoorIdByRoomIds(left, right));
        ASSERT_TRUE(door);
        for (const auto state : {SharedModel::DoorState::Closed, SharedModel::DoorState::Open}) {
            door->CurrentPhysicalDoorState = state;
            client.World.Steps(4);
            EXPECT_EQ(beside(left, true)->Shut, state == SharedModel::DoorState::Closed);
        }
    }
    Remove(2);
    EXPECT_EQ(beside(1, true)->Shut, 1);
}

TEST_F(ShipTest, RoomsCanStandWhereTheOxygenReaches) {
    Place(1, Oxygen, 2, 4);
    Place(2, Corridor, 4, 4);
    ShipMainEntity& view = Show();
    const auto cells = [&](int designId) {
        SharedModel::AddRoom(Record(), 50 + designId, designId);
        std::vector<std::pair<int, int>> found;
        for (const ShipGridCell* const cell :
             view.GetAvailableOxygenSlot(view.CreateRoomMainEntity(Record().Rooms->back())))
            found.emplace_back(cell->Column, cell->Row);
        return found;
    };
    using Cell = std::pair<int, int>;
    EXPECT_THAT(cells(Cabin), ElementsAre(Cell(0, 4), Cell(0, 4), Cell(1, 4), Cell(5, 4), Cell(5, 4), Cell(6, 4)));
    EXPECT_THAT(cells(Lift), ElementsAre(Cell(1, 4), Cell(1, 4), Cell(5, 4), Cell(5, 4), Cell(4, 3), Cell(4, 5)));
    EXPECT_THAT(cells(Oxygen), IsEmpty());
}

TEST_F(ShipTest, AStandInHoldsTheCellsOfARoomThatIsBought) {
    ShipMainEntity& view = Show();
    RoomEntity& room = view.CreateRoomMainEntityHolder(Cabin, 2, 3);
    view.RefreshGridRoomCollision();
    EXPECT_TRUE(room.ConstructingState());
    EXPECT_EQ(view.gridEntity->GetGridCell(4, 2)->RoomEntity, &room);
    EXPECT_FALSE(view.CreateRoomMainEntityHolder(Corridor, 0, 6).ConstructingState()) << "it takes no time";

    const int id = room.RoomId;
    Record().RemoveRoomLayout(id);  // the server has answered
    Record().RaiseVersion();
    client.World.Steps(2);
    EXPECT_FALSE(view.gridEntity->GetGridCell(4, 2)->RoomEntity);
    EXPECT_FALSE(view.GetRoomEntity(id));
    for (const int column : {0, 1})
        EXPECT_LT(view.CreateRoomMainEntityHolder(Cabin, 0, column).RoomId, -1) << "whoever is stored would go there";
}

TEST_F(ShipTest, DronesGoByThemselvesWhereSomethingIsBuilt) {
    Place(1, Cabin, 2, 2);
    Place(2, Cabin, 5, 2, RoomStatus::Building);
    ShipMainEntity& view = Show();
    const std::vector<ConstructionDroneEntity*> drones = view.DroneEntityController()->Drones();
    ASSERT_EQ(drones.size(), static_cast<size_t>(SharedModel::ResearchDesign::GetCurrentDroneCount()));
    ConstructionDroneEntity& drone = *drones.front();
    EXPECT_EQ(drone.Room(), view.GetRoomEntity(2));
    client.World.Steps(40);
    const Engine::Vector3 way = drone.Object().WorldPosition() - view.GetRoomEntity(2)->Object().WorldPosition();
    EXPECT_LE(std::abs(way.x), 25);
    EXPECT_LE(std::abs(way.y), 12.5f);

    for (const bool isSeen : {false, true}) view.Object().SetActive(isSeen);
    Record().SetRoomLayoutStatus(2, RoomStatus::Normal, {});
    client.World.Steps(30);
    EXPECT_FALSE(drone.RoomAssigned());
    EXPECT_GT(drone.Object().Placement().Position.y, view.Height() / 2);

    // The room may go while it is built.
    Record().SetRoomLayoutStatus(1, RoomStatus::Building, Core::Clock::UtcNow().AddSeconds(60));
    Record().RaiseVersion();
    client.World.Steps(2);
    EXPECT_EQ(drone.Room(), view.GetRoomEntity(1));
    Remove(1);
    client.World.Steps(30);
    EXPECT_FALSE(drone.RoomAssigned());
    EXPECT_FALSE(drone.IsDestroyed());
}

TEST_F(ShipTest, TheWorkOnAHullShowsAndEndsWithTheNewOne) {
    Place(1, Cabin, 2, 2);
    Record().UpgradeShipDesignId = 2;
    Record().UpgradeStartDate = Core::Clock::UtcNow().AddSeconds(-300);
    ShipMainEntity& view = Show();
    for (const bool isSeen : {false, true}) view.Object().SetActive(isSeen);  // it goes on where it was
    ShipUpgradeProgressBar& bar = *view.upgradeProgressBar;
    EXPECT_TRUE(bar.IsActive());
    EXPECT_THAT(bar.shipUpgradeTimerText->Text().Value(), HasSubstr("remaining"));
    const auto scaffolds = [&] { return view.exteriorLayer->Children().size(); };
    EXPECT_EQ(scaffolds(), 2u) << "for what is done";

    Record().UpgradeStartDate = Core::Clock::UtcNow().AddSeconds(-800);  // the machine slept
    client.World.Steps(14);
    EXPECT_EQ(scaffolds(), 3u) << "one comes in each second";
    EXPECT_NEAR(bar.progressBarBehaviour->FillAmount(), 0.3f, 0.15f) << "it is on its way";
    client.World.Steps(10);
    EXPECT_EQ(scaffolds(), 4u);
    EXPECT_NEAR(bar.progressBarBehaviour->FillAmount(), 0.8f, 0.01f);

    server.Answer({R"({"ErrorCode":0,"ImpactedUserData":{"UpdatedShips":{"7":{"Id":7,"ShipDesignId":2}}}})"});
    Record().UpgradeStartDate = Core::Clock::UtcNow().AddSeconds(-1001);
    EXPECT_TRUE(client.World.StepUntil([&] { return !server.Asked().empty(); }));
    EXPECT_THAT(server.Asked().front(), HasSubstr("RefreshShipUpgrade"));
    Record().ShipDesignId = 2;
    Record().UpgradeShipDesignId = {};
    Record().RaiseVersion();
    client.World.Steps(2);
    EXPECT_EQ(view.gridEntity->Columns(), 12);
    EXPECT_EQ(view.RoomEntities().size(), 1u);
}

TEST_F(ShipTest, ARushedHullIsPaidOnceAndGoesOnWhenRefused) {
    SharedModel::InstallDesigns<SharedModel::ItemDesign>(R"({"1420":{"Id":1420,"ItemType":9}})");
    SharedModel::AddItem(Record(), 1, SharedModel::Constant::KORRIN_ITEM_DESIGN_ID, 500);
    Record().UpgradeShipDesignId = 2;
    Record().UpgradeStartDate = Core::Clock::UtcNow();
    ShipUpgradeProgressBar& bar = *Show().upgradeProgressBar;
    const auto isAsked = [&] { return TenvoEngine::AlertController::IsAlertShown(); };
    server.Answer({R"({"ErrorCode":200,"ErrorMessage":"The dock is shut."})"});
    EXPECT_FALSE(bar.rushButton->IsActive()) << "it comes with its price";
    client.World.Steps(2, 1);
    EXPECT_TRUE(bar.rushButton->IsActive());

    bar.OnRushButtonClicked();
    ASSERT_TRUE(isAsked());
    TenvoEngine::AlertController::DismissFocusedAlert();  // that is no
    client.World.Steps(3);
    EXPECT_THAT(server.Asked(), IsEmpty());

    bar.OnRushButtonClicked();
    client.World.FindFirst<TenvoEngine::AlertCanvas>(true)
        ->Object()
        .Find("CostReward")
        ->Get<Engine::Button>()
        ->Clicked();
    EXPECT_FALSE(bar.rushButton->IsInteractable());
    EXPECT_TRUE(client.World.StepUntil(isAsked));
    EXPECT_THAT(server.Asked(), ElementsAre(HasSubstr("SpeedUpShipUpgradeUsingCredits")));
    EXPECT_TRUE(bar.rushButton->IsInteractable());
    EXPECT_EQ(Record().UpgradeShipDesignId, 2);
    TenvoEngine::AlertController::HideAllAlerts();
}

TEST_F(ShipTest, ChosenPaintShowsAndATriedOneStaysUntilTheRecordChanges) {
    SharedModel::InstallDesigns<SharedModel::Asset>(R"({"1":{"Id":1,"AssetDesignName":"PaintMoss"}})");
    SharedModel::InstallDesigns<SharedModel::ShipSkinDesign>(
        R"({"1":{"Id":1,"ExteriorBaseTextureAssetId":1},"2":{"Id":2,"ExteriorBaseTextureAssetId":2}})");
    Record().ActiveLayout()->CurrentShipSkinDesignId = 1;
    ShipMainEntity& view = Show();
    const auto paint = [&] { return view.SkinFor(TileableObjectType::ShipExterior); };
    ASSERT_TRUE(paint());
    EXPECT_FALSE(view.SkinFor(TileableObjectType::Room));
    view.UpdateShipSkin(SharedModel::ShipSkinDesign::FindById(2));
    EXPECT_FALSE(paint()) << "its swatch is missing, so the hull is as drawn";
    Record().RaiseVersion();
    client.World.Steps(2);
    EXPECT_TRUE(view.ShownSkin()->Id == 2);
    Record().ActiveLayout()->CurrentShipSkinDesignId = 2;
    Record().RaiseVersion();
    client.World.Steps(2);
    Record().ActiveLayout()->CurrentShipSkinDesignId = 1;
    Record().RaiseVersion();
    client.World.Steps(2);
    EXPECT_TRUE(view.ShownSkin()->Id == 1);
}

TEST_F(ShipTest, AWeaponOutsideGoesAndEndsWithItsRoomAndTakesAim) {
    SharedModel::InstallDesigns<SharedModel::RoomDesignAsset>(
        R"({"1":{"Id":1,"AssetId":1,"RoomDesignId":2},"2":{"Id":2,"AssetId":2,"RoomDesignId":2,"RoomAssetType":1}})");
    Place(1, Cabin, 2, 2);
    Place(2, Lift, 5, 2);
    ShipMainEntity& view = Show();
    EXPECT_FALSE(view.GetRoomEntity(2)->exterior);
    RoomEntity& room = *view.GetRoomEntity(1);
    const Engine::Handle<ExteriorWeaponEntity> weapon = room.exterior;
    ASSERT_TRUE(weapon);
    room.Object().SetPosition({40, 20, 0});
    client.World.Steps(1);
    EXPECT_EQ(weapon->Object().Placement().Position, Engine::Vector3(40, 20, 0));
    weapon->AimWeapon({40, 520, 0}, false);
    EXPECT_GT(weapon->LaunchPoint().y, 40);
    EXPECT_NEAR(weapon->LaunchPoint().x, 40, 0.01f);
    view.SetSideAlpha(1);
    weapon->ShowShot();
    client.World.Steps(1, 0.01);
    EXPECT_GT(weapon->flash->Strength(), 0.5f);
    room.stateManager->UpdateState(SharedModel::RoomState::Destroyed);
    client.World.Steps(1);
    EXPECT_LT(weapon->turret->Color().R, 0.5f);
    // It stays when an upgrade begins. Whoever comes home meanwhile sees it again at the end.
    room.Room->UpgradeRoomDesignId = Hall;
    Record().SetRoomLayoutStatus(1, RoomStatus::Upgrading, Core::Clock::UtcNow().AddSeconds(60));
    room.Room->RaiseVersion();
    client.World.Steps(2);
    const Engine::Handle<ExteriorWeaponEntity> kept = room.exterior;
    ASSERT_TRUE(kept);
    room.Object().Destroy();
    client.World.Steps(2);
    EXPECT_FALSE(kept);
    view.Object().Destroy();
    const RoomEntity& again = *Show().GetRoomEntity(1);
    EXPECT_FALSE(again.exterior);
    Record().SetRoomLayoutStatus(1, RoomStatus::Normal, {});
    again.Room->RaiseVersion();
    client.World.Steps(2);
    EXPECT_TRUE(again.exterior);
}

TEST_F(ShipTest, ModulesStandInTheSlotsOfTheirRoom) {
    SharedModel::InstallDesigns<SharedModel::ItemDesign>(R"({"1":{"Id":1,"ItemType":11,"ModuleType":4}})");
    for (const int id : {11, 12}) {
        const auto item = std::make_shared<SharedModel::Item>();
        item->Id = id, item->ItemDesignId = 1;
        Record().Items->push_back(item);
    }
    Place(1, Cabin, 2, 2);
    for (const int id : {99, 12, 11}) Record().GetRoomLayout(1)->AddToItemLayout(id, 1);  // one is sold, one too many
    RoomEntity& room = *Show().GetRoomEntity(1);
    ASSERT_EQ(room.GetModuleEntities().size(), 1u);
    EXPECT_EQ(room.GetModuleEntity(12)->Object().Parent(), room.GetModuleSlotTransform(1));
    EXPECT_FALSE(room.GetModuleEntity(11));
    EXPECT_FALSE(room.GetModuleSlotTransform(2));
    const auto& scanned = CreateShipByType(ShipEntityType::Inspect, client.Data->Ship(), Engine::Object::Create("Sea"));
    EXPECT_TRUE(scanned.GetRoomEntity(1)->GetModuleEntities().empty()) << "a captain's traps stay hidden";
}

TEST_F(ShipTest, RoomsWithoutAirSaySo) {
    Place(1, Cabin, 2, 2);
    Place(2, Oxygen, 6, 2);
    Place(3, Cabin, 4, 2);
    Place(4, Cabin, 2, 4);
    ShipMainEntity& view = Show();
    std::vector<int> warned;
    for (const RoomEntity* const room : view.RoomEntities())
        if (room->room3dOverlay->Flags() & Room3dOverlayFlag::OxygenWarningIcon) warned.push_back(room->RoomId);
    EXPECT_THAT(warned, ElementsAre(4));

    const auto isDarkening = [&] {
        const auto& room = dynamic_cast<const RoomMainEntity&>(*view.GetRoomEntity(4));
        return room.oxygenOverlayController->oxygenOverlayEffect->IsActive();
    };
    EXPECT_TRUE(isDarkening());
    client.World.Steps(25);
    Record().RaiseVersion();
    client.World.Steps(2);
    EXPECT_FALSE(isDarkening()) << "no room has changed";
    Remove(3);
    EXPECT_TRUE(isDarkening());
}

TEST_F(ShipTest, AnInspectedShipFliesInClosedAndThenOpensItsRooms) {
    Place(1, Cabin, 2, 2);
    auto& view = CreateShipByType(ShipEntityType::Inspect, client.Data->Ship(), Engine::Object::Create("Scene"));
    EXPECT_TRUE(view.GetRoomEntity(1));
    EXPECT_FALSE(view.gridEntity->gridLayer->Object().IsActive());
    const auto withoutHull = view.Ani_PlayForwardsAnimation(1, 300);
    ASSERT_TRUE(withoutHull.IsComplete());
    EXPECT_FALSE(withoutHull.await_resume());
    EXPECT_TRUE(view.roomLayer->IsActive());

    view.model->SetPicture("ShipWick");
    const float home = view.model->Object().Placement().Position.x;
    const auto flight = view.Ani_PlayForwardsAnimation(1, 300);
    EXPECT_EQ(view.model->Object().Placement().Position.x, home - 300);
    EXPECT_FALSE(view.roomLayer->IsActive());
    client.World.Steps(17);
    EXPECT_TRUE(flight.IsComplete() && flight.await_resume());
    EXPECT_EQ(view.model->Object().Placement().Position.x, home);
    EXPECT_TRUE(view.roomLayer->IsActive());
}

TEST_F(ShipTest, OnAnInspectedShipBuildersAreSeenButNotInARoomThatStandsAtOnce) {
    Place(1, Cabin, 2, 2, RoomStatus::Upgrading);
    Place(2, Corridor, 5, 2, RoomStatus::Upgrading);
    for (const int id : {1, 2}) Record().GetRoom(id)->UpgradeRoomDesignId = Hall;
    const auto& view = CreateShipByType(ShipEntityType::Inspect, client.Data->Ship(), Engine::Object::Create("Sea"));
    EXPECT_TRUE(view.GetRoomEntity(1)->ConstructingState());
    EXPECT_FALSE(view.GetRoomEntity(2)->ConstructingState());
}

TEST_F(ShipTest, AShipInTheHarbourTellsWhenThePlayerStandsBeforeIt) {
    auto& view =
        dynamic_cast<ShipLobbyEntity&>(*Engine::Template::Load("Ships/Lobby")->Instantiate().Get<ShipBaseEntity>());
    std::string told;
    view.LocalPlayerEnterZoneDelegate.Add(
        [&](const auto& ship) { told += "in " + std::to_string(ship->ShipDesignId); });
    view.LocalPlayerExitZoneDelegate.Add([&] { told += " out"; });
    client.World.Steps(2);
    for (const char* const tag : {"", "Player"}) {
        Engine::Object& walker = Engine::Object::Create("Walker");
        walker.Tag = tag;
        walker.SetPosition({900, 0, 0});
        walker.Add<Engine::BoxCollider>().Size = {10, 20, 10};
        walker.Add<Engine::RigidBody>().IsKinematic = true;
        for (const float x : {0.0f, 900.0f}) walker.SetPosition({x, 0, 0}), client.World.Steps(3);
    }
    EXPECT_EQ(told, "in 6 out");
    EXPECT_EQ(view.SideAlpha(), 1);
}

struct ShieldTest : ShipTest, Sounds {
    ShieldTest() {
        SharedModel::InstallDesigns<SharedModel::RoomDesign>(
            R"({"1":{"Id":1,"RoomType":6,"Rows":1,"Columns":1,"Capacity":4,"SupportedGridTypes":1}})");
        Place(1, 1, 2, 2);
        Others().Sounds = {std::shared_ptr<void>(), this};
    }
    ~ShieldTest() override { Others() = before; }
    int Play(AudioType kind, bool, Engine::AudioSource*) override {
        heard.push_back(kind);
        return 1;
    }
    void SetShield(double hundredths) {
        Record().Shield = hundredths;
        Record().RaiseVersion();
        client.World.Steps(6);
    }

    const Outside before = Others();
    std::vector<AudioType> heard;
};

TEST_F(ShieldTest, BreaksBelowOnePointAndIsToldOnce) {
    Engine::Object& scene = Engine::Object::Create("Scene");
    auto& view = dynamic_cast<ShipBattleEntity&>(CreateShipByType(ShipEntityType::Battle, client.Data->Ship(), scene));
    ASSERT_TRUE(view.ShieldObject());
    const ForcefieldImpact& field = *view.ShieldObject()->forceFieldEntity;
    SetShield(400);
    EXPECT_THAT(heard, IsEmpty());  // the battle has not begun
    view.SetSideAlpha(1);
    view.ActivateShield();
    client.World.Steps(6);
    EXPECT_EQ(field.CurTransparent(), 1);
    for (const float alpha : {0.0f, 1.0f}) {
        view.SetSideAlpha(alpha);
        client.World.Steps(1);
        EXPECT_EQ(field.CurTransparent(), alpha);
    }
    SetShield(100);
    EXPECT_EQ(field.CurTransparent(), 1);
    SetShield(99);
    EXPECT_EQ(field.CurTransparent(), 0);
    SetShield(-50);
    EXPECT_THAT(heard, ElementsAre(AudioType::ShieldUp, AudioType::ShieldDown));

    // A shot meets it on the side from which it comes; one that begins inside does not.
    const float far = 1000;
    const auto hit = view.ShieldObject()->Meet({far, 0, 0}, {0, 0, 0});
    ASSERT_TRUE(hit);
    EXPECT_GT(hit->Point.x, view.Width() / 2);
    EXPECT_GT(hit->Normal.x, 0.9f);
    EXPECT_FALSE(view.ShieldObject()->Meet({0, 0, 0}, {far, 0, 0}));
    EXPECT_FALSE(view.ShieldObject()->Meet({far, far, 0}, {-far, far, 0}));
}

TEST_F(ShipTest, ABrokenTemplateIsAnErrorAndNoCrash) {
    Engine::Template::SetFolder(testing::TempDir());
    EXPECT_THROW(CreateShipByType(ShipEntityType::Main, client.Data->Ship(), Engine::Object::Create("Scene")),
                 std::exception);
    EXPECT_THROW(CreateModuleByType(ModuleEntityType::Main, nullptr), std::exception);
    Engine::Template::SetFolder("content/templates");
}

}  // namespace
}  // namespace Orvane2
