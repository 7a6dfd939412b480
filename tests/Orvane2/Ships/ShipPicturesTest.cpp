#include "Core/Files.h"
#include "Engine/ScreenTest.h"
#include "Engine/Stage/LayeredPicture.h"
#include "Engine/Stage/Sky.h"
#include "Orvane2/Session/TestClient.h"
#include "Orvane2/Ships/LayoutPictures.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/Rooms/RoomStateManager.h"
#include "Orvane2/Ships/ShipBattleEntity.h"
#include "Orvane2/Ships/ShipEffectsController.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "SharedModel/Models/Designs/ShipSkinDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/World.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {
namespace {

// The ships of the example accounts, as build/pictures/view-*.png.
class ShipPictures : public Engine::ScreenTest {
protected:
    static void SetUpTestSuite() { SharedModel::LoadWorld(CONTENT_DIR "/designs"); }

    ShipPictures() {
        Engine::Object& services = Engine::Object::Create("Services");
        services.Add<TenvoEngine::NotificationController>();
        services.Add<DataController>();
        services.Add<ReserveManager>();
        ProvideClientServices();
        Engine::Object::Create("Sky").Add<Engine::Sky>().SetPicture("SkyOpenNight");
        eye = &Engine::Object::Create("Eye").Add<Engine::Camera>();
        eye->FieldOfView = 52;
    }
    ~ShipPictures() override { SharedModel::Services() = before; }

    template <class T>
    T& Show(const std::string& account, ShipEntityType type) {
        const auto user = Core::FromJson<SharedModel::ORVUser>(
            Core::ReadFile(std::string(CONTENT_DIR) + "/accounts/" + account + ".json"));
        user->BoostEndDate = {};
        DataController::Instance()->PopulateUser(user);
        T& view = dynamic_cast<T&>(CreateShipByType(type, user->Ship, Engine::Object::Create("Scene")));
        const float height = std::max(view.Height() + 165, (view.Width() + 245) * 9 / 16);
        eye->Object().SetPosition({0, 0, -height / 2 / std::tan(glm::radians(eye->FieldOfView / 2))});
        world.Steps(45);
        return view;
    }

    Engine::Handle<Engine::Camera> eye;
    const SharedModel::ModelServices before = SharedModel::Services();
};

TEST_F(ShipPictures, ShowEachAccount) {
    for (const char* const account : {"newcomer", "captain", "admiral"}) {
        Engine::Object& scene = *Show<ShipMainEntity>(account, ShipEntityType::Main).Object().Parent();
        SavePicture(std::string("view-ship-") + account, 1280, 720);
        scene.Destroy();
        world.Steps(1);
    }
}

TEST_F(ShipPictures, ShowTheDockABuildingSiteAndPaint) {
    ShipMainEntity& ship = Show<ShipMainEntity>("newcomer", ShipEntityType::Main);
    SharedModel::Ship& record = *ship.ShipModel();
    record.UpgradeShipDesignId = 2;
    record.UpgradeStartDate = Core::Clock::UtcNow().AddSeconds(-1000);
    record.RaiseVersion();
    RoomEntity& room = ship.CreateRoomMainEntityHolder(2, 4, 2);
    ship.RefreshGridRoomCollision();
    ship.gridEntity->EnableGridBlockPlaceHolder(false);
    for (const int row : {1, 4}) ship.gridEntity->EnableHighlightCellEffect(10, row, true);
    world.Steps(28);
    SavePicture("view-ship-dock", 1280, 720);
    ship.CancelRoomBuildEntity(&room);
    ship.UpdateShipSkin(*SharedModel::ShipSkinDesign::FindById(2));
    SavePicture("view-ship-paint", 1280, 720);
    ship.UpdateShipSkin(*SharedModel::ShipSkinDesign::FindById(3));
    ship.SetSideAlpha(1);
    ship.ShipEffectsController()->EngineBoostEffect(1.6f, 0);
    SavePicture("view-ship-closed", 1280, 720);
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

TEST_F(ShipPictures, ShowRoomsInEachState) {
    ShipMainEntity& ship = Show<ShipMainEntity>("captain", ShipEntityType::Main);
    eye->Object().SetPosition({75, 10, -170});
    using enum SharedModel::RoomState;
    static constexpr SharedModel::RoomState states[] = {Idle, Damaged, Destroyed, Fire};
    for (int column = 0; column < 5; ++column)
        for (int row = 0; row < 12; row += 2)
            if (RoomEntity* const room = ship.GetRoomEntityBaseGridPoint({25 + 50 * column, 100 - 25 * row, 0}))
                room->stateManager->UpdateState(states[column % 4]);
    world.Steps(14);
    SavePicture("view-rooms-states", 1280, 720);
}

TEST_F(ShipPictures, ShowAShieldAndAnEnd) {
    ShipBattleEntity& ship = Show<ShipBattleEntity>("newcomer", ShipEntityType::Battle);
    ship.ShipModel()->Shield = 400;
    ship.ActivateShield();
    world.Steps(6);
    ship.ShipShieldHit({600, 120, 0}, {0, 0, 0});
    world.Steps(5, 1.0 / 60);
    SavePicture("view-shield-hit", 1280, 720);
    ship.StartExplosion();
    world.Steps(50, 1.0 / 60);
    SavePicture("view-ship-explosion", 1280, 720);
    world.Steps(75, 1.0 / 60);
    SavePicture("view-ship-burning", 1280, 720);
}

TEST_F(ShipPictures, AreTakenOfLayoutsAndKept) {
    TenvoEngine::SaveManager::Open(testing::TempDir());
    ShipMainEntity& ship = Show<ShipMainEntity>("newcomer", ShipEntityType::Main);
    const int id = ship.ShipModel()->Id;
    EXPECT_FALSE(LayoutPicture(id, 3));
    const auto taken = CaptureLayout(ship, 3);
    SavePicture("view-layout-capture");
    world.Steps(2);
    ASSERT_TRUE(taken.IsComplete());
    const std::shared_ptr<Engine::Texture> kept = LayoutPicture(id, 3);
    ASSERT_TRUE(kept);
    EXPECT_EQ(kept->Width, 640);
    EXPECT_EQ(kept->Pixels, taken.await_resume()->Pixels);
    // The ship is on it: the middle is not the sky's.
    const auto colourAt = [&](int x, int y) { return kept->Pixels[static_cast<size_t>(y * kept->Width + x) * 4]; };
    EXPECT_GT(colourAt(230, 230), colourAt(10, 470) + 20);
}

}  // namespace
}  // namespace Orvane2
