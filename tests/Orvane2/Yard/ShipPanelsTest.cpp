#include "Orvane2/Yard/ShipPanels.h"

#include <gmock/gmock.h>

#include "Engine/Stage/LayeredPicture.h"
#include "Orvane2/Api/ShopOperations.h"
#include "Orvane2/Cameras/HomeCameras.h"
#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Research/ResearchTree.h"
#include "Orvane2/Ships/ShipUpgradeProgressBar.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipSkinDesign.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

namespace Orvane2 {
namespace {

struct ShipPanelsTest : MenuTest {
    template <class Panel>
    void Open() {
        MainSceneUIController::Instance()->OpenMenuPanel<Panel>();
        world.Steps(20, 0.05);
    }
};

TEST_F(ShipPanelsTest, AShipGoesToTheYardForABiggerHull) {
    ComeHome("captain");
    Open<ShipYardMenuPanel>();
    EXPECT_EQ(TextOf("Name"), "Breakwater");
    EXPECT_EQ(TextOf("Mineral/Value"), "100000") << "in full";
    Look("menu-ship-yard");
    Look("menu-ship-yard-phone", 844, 390);
    Press("Fold");
    Look("menu-ship-yard-folded-phone", 844, 390);
    EXPECT_FALSE(Panels().Find("Info")->Get<Engine::ScrollView>()->IsEnabled());
    EXPECT_LT(Panels().Find("Sheet")->Rectangle().Height, 80) << "the ship has the room";
    Press("Fold");
    auto& camera =
        dynamic_cast<CameraControllerTarget&>(*TenvoEngine::GameSceneControllerExtension::CurrentCameraController());
    for (const float hull : {0.0f, 1.0f}) {  // it opens, and closes
        Press("Interior");
        camera.SetZoom(CameraControllerRig::Farthest);
        world.Steps(20, 0.05);
        EXPECT_EQ(camera.CurrentTargetShip()->SideAlpha(), hull) << "from however far away";
    }
    EXPECT_EQ(Panels().Find("Buy")->Get<Engine::Image>()->Color(), *Engine::Color::Parse("Rail")) << "there is no gas";
    for (const std::optional<int> ordered : {std::optional(4), std::optional<int>()}) {  // by another device
        Record().UpgradeShipDesignId = ordered;
        Record().RaiseVersion();
        world.Steps(5, 0.05);
        EXPECT_EQ(Panels().Find("Reason")->IsActive(), ordered.has_value());
        EXPECT_TRUE(Panels().Find("Buy")->IsActive()) << "the price is told all the same";
    }
    Tap("Buy");
    EXPECT_THAT(Alert(), testing::HasSubstr("3.9k gas?")) << "only what is missing is asked about";
    Answer("Pay");
    ASSERT_TRUE(Becomes([&] { return Record().UpgradeShipDesignId == 4; }));
    world.Steps(20, 0.05);
    EXPECT_FALSE(TenvoEngine::MenuPanelController::IsMenuPanelOpen());
    Look("home-in-the-yard");
    Look("home-in-the-yard-phone", 844, 390);
    Restart();
    EXPECT_EQ(Record().UpgradeShipDesignId, 4);
    Open<ShipYardMenuPanel>();
    Look("menu-ship-yard-waiting-phone", 844, 390);
    CloseAll();

    // The rest of the work is paid for, and once the player knows it, the new hull is celebrated.
    WaitForLatecomers();
    Tap(PlaceOf(Ship().upgradeProgressBar->rushButton->Object().WorldPosition()));
    Answer("Confirm");
    ASSERT_TRUE(Becomes([&] { return Record().ShipDesignId == 4; }));
    const auto effect = [&] { return Ship().Object().Find("ShipUpgrade"); };
    EXPECT_THAT(Alert(), testing::HasSubstr("The builders have packed up."));
    EXPECT_FALSE(effect());
    Answer("Ok");
    ASSERT_TRUE(Becomes(effect));
    EXPECT_FALSE(Ship().upgradeProgressBar->IsActive()) << "there is no work left";
    world.Steps(30, 1.0 / 60);
    SavePicture("home-ship-upgraded", 1280, 720);
    world.Steps(45, 0.1);
    EXPECT_FALSE(effect());
    EXPECT_TRUE(Ship().model->Values().empty()) << "its edge glows no more";
}

TEST_F(ShipPanelsTest, APaintIsTriedOnBoughtAndKept) {
    constexpr int Plum = 2;
    ComeHome("captain");
    const auto* const before = Ship().ShownSkin();
    Tap("ShopButton");
    Press("Paint");
    EXPECT_FALSE(Panels().Find("ShopMenuPanel")) << "one paints at home";
    const auto& cells = Panels().GetAllInChildren<PaintShopSkinCellController>();
    ASSERT_FALSE(cells.empty());
    const auto plum = std::ranges::find_if(cells, [](const auto& cell) { return cell->Data()->Id == Plum; });
    ASSERT_NE(plum, cells.end());
    Tap(ScreenBounds((*plum)->Object()).Center());
    EXPECT_EQ(Ship().ShownSkin(), before) << "only what one has can be tried on";
    Answer("Buy");
    ASSERT_TRUE(Becomes([&] { return Ship().ShownSkin() && Ship().ShownSkin()->Id == Plum; }));
    EXPECT_EQ((*plum)->Data()->Id, Plum) << "it stays where it stood";
    EXPECT_TRUE((*plum)->frame->IsActive());
    EXPECT_FALSE((*plum)->cost->IsActive());
    Tap(ScreenBounds(*canvas->Find("LayoutsButton")).Center());  // hidden
    EXPECT_FALSE(Panels().Find("ShipLayoutMenuPanel"));
    Look("menu-paint-shop");
    Look("menu-paint-shop-phone", 844, 390);
    CloseAll();
    EXPECT_EQ(Ship().ShownSkin(), before);  // it was only tried on

    Open<PaintShopMenuPanel>();
    const auto first = [&] { return Panels().GetAllInChildren<PaintShopSkinCellController>()[0]; };
    EXPECT_EQ(first()->Data()->Id, Plum) << "what the player has comes first";
    Tap(ScreenBounds(first()->Object()).Center());
    Tap("Save");
    ASSERT_TRUE(Becomes([&] { return Record().ActiveLayout()->CurrentShipSkinDesignId == Plum; }));
    Restart();
    ASSERT_TRUE(Ship().ShownSkin());
    EXPECT_EQ(Ship().ShownSkin()->Id, Plum);

    // Each tap lets the light run anew, also while the one before still runs.
    Open<PaintShopMenuPanel>();
    for (int tap = 0; tap < 3; ++tap) {
        Tap(ScreenBounds(first()->Object()).Center());
        world.Steps(20, 1.0 / 60);
        EXPECT_EQ(Ship().model->Materials().size(), 2u) << "the light";
    }
    SavePicture("menu-paint-shop-light", 1280, 720);
    world.Steps(80, 1.0 / 60);
    EXPECT_TRUE(Ship().model->Materials().empty());
}

TEST_F(ShipPanelsTest, WhatNobodySeesOfTheShipIsNotDrawn) {
    ComeHome("admiral");
    const auto drawn = [&] {
        world.Steps(20, 0.05);
        return Engine::StagePainter::Draw(*MainSceneController::Instance()->mainCamera).Vertices.size();
    };
    const size_t half = drawn() / 2;
    OpenResearchMenuPanel();
    EXPECT_LT(drawn(), half);
    Open<PaintShopMenuPanel>();  // shows the ship, with what stands on its outside
    drawn();
    EXPECT_EQ(Ship().exteriorLayer->Get<Engine::CanvasGroup>()->Alpha(), 1);
    CloseAll();
    auto& camera = *GameScreen::Part<CameraControllerMain>();
    EXPECT_FALSE(camera.PanMode()) << "one looks at the new paint";
    camera.EnterPanMode();
    EXPECT_GT(drawn(), half);
    FeatureManager::Flags.UsePerformanceMode = true;
    OpenResearchMenuPanel();
    EXPECT_GT(drawn(), half);
    FeatureManager::EngineRemoteConfigFetchReady("{}");
    EXPECT_FALSE(FeatureManager::Flags.UsePerformanceMode);
}

}  // namespace
}  // namespace Orvane2
