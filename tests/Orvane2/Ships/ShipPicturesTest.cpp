#include "Engine/Stage/LayeredPicture.h"
#include "Orvane2/Ships/LayoutPictures.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/ShipBattleEntity.h"
#include "Orvane2/Ships/ShipEffectsController.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "Orvane2/Ships/ShipPictures.h"
#include "SharedModel/Models/Designs/ShipSkinDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {
namespace {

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
