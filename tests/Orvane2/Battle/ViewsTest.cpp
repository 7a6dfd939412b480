#include "Orvane2/Battle/BattleViews.h"

#include "Orvane2/Battle/BattleTest.h"
#include "Orvane2/Ships/Rooms/RoomBattleEntity.h"
#include "Orvane2/Ships/ShipBattleEntity.h"
#include "SharedModel/Models/Room/Room.h"
#include "TenvoEngine/LookFaults.h"

namespace Orvane2 {
namespace {

struct ViewsTest : BattleTest {
    BattleViews& Views() { return *BattleSceneUIController::Part<BattleViews>(); }
    Engine::Vector2 PlaceOf(const RoomEntity& room, const Engine::Camera& camera) {
        return Engine::Vector2(camera.WorldToScreenPoint(room.Object().WorldPosition()));
    }
    using BattleTest::PlaceOf;
    std::string TextOf(std::string_view label) {
        return std::string(canvas->Find(label)->Get<Engine::Label>()->Text());
    }
    // A button of the question that is asked now.
    void Answer(std::string_view text) {
        for (const auto& label :
             world.FindFirst<TenvoEngine::AlertCanvas>()->Object().GetAllInChildren<Engine::Label>())
            if (label->Text().Value() == text) return Tap(ScreenBounds(label->Object()).Center());
        ADD_FAILURE() << "There is no answer " << text;
    }
    // A phone's screen has as many units as it has pixels here.
    void Look(const std::string& picture, int width = 1280, int height = 720) {
        for (int i = 0; i < 2; ++i) {
            SavePicture(picture, width, height);
            Engine::Canvas::SetDensity(height < 500 ? 160 : 0);
            Fight(0.2);
        }
        EXPECT_EQ(TenvoEngine::FaultsOf(*canvas->Find("Hud/Status")), "") << picture;
        Engine::Canvas::SetDensity(0);
        Engine::Canvas::SetScreen({1920, 1080});
        Fight(0.1);
    }
};

TEST_F(ViewsTest, ThePlayerLooksAtEitherShipOrAtBoth) {
    GoToBattle("captain");
    ShipBattleEntity &own = *Scene().UserShip(), &other = *Scene().EnemyShip();
    RoomEntity &ownRoom = *own.RoomEntities().front(), &otherRoom = *other.RoomEntities().front();
    EXPECT_EQ(Views().CurrentShipEntity(), &own);
    EXPECT_EQ(Views().RoomAt(PlaceOf(ownRoom, *Scene().mainCamera)), &ownRoom);
    // The small picture shows the other one.
    const Engine::Camera& mini = *Views().miniCamView->Camera;
    const auto inPicture = [&](const RoomEntity& room) {
        return PlaceOf("Picture", Engine::Vector2(mini.WorldToViewportPoint(room.Object().WorldPosition())));
    };
    EXPECT_EQ(Views().RoomAt(inPicture(otherRoom)), &otherRoom);
    Look("battle-hud");
    Look("battle-hud-phone", 844, 390);

    Tap("Switch");
    Fight(1.5);
    EXPECT_EQ(Views().CurrentShipEntity(), &other);
    EXPECT_EQ(Views().RoomAt(PlaceOf(otherRoom, *Scene().mainCamera)), &otherRoom);
    EXPECT_EQ(Views().RoomAt(inPicture(ownRoom)), &ownRoom);
    // The mirrored ship follows the finger, too.
    const Engine::Vector2 before = PlaceOf(otherRoom, *Scene().mainCamera);
    Engine::InputEvent wheel;
    wheel.What = Engine::InputEvent::Kind::Wheel, wheel.Place = before, wheel.Amount = {0, 4};
    Engine::Input::Feed(wheel);
    Fight(1);
    EXPECT_NEAR(PlaceOf(otherRoom, *Scene().mainCamera).x, before.x, 30);

    Tap("Split");
    Fight(1.5);
    EXPECT_TRUE(BattleSceneUIController::Instance()->IsViewingOwnShip());
    EXPECT_LT(PlaceOf(ownRoom, *Scene().mainCamera).x, 960);
    Look("battle-both");
    Tap("One");
    Fight(0.5);
    EXPECT_TRUE(Views().miniCamView->IsActive());
    Tap("Close");
    Fight(0.5);
    EXPECT_FALSE(Views().miniCamView->IsActive());
    Tap("Open");
    Fight(0.5);
    EXPECT_TRUE(Views().miniCamView->IsActive());
}

TEST_F(ViewsTest, AShipJumpsAwayAndNobodyWins) {
    GoToBattle("admiral");
    ShipBattleEntity& own = *Scene().UserShip();
    SharedModel::Room& core = *Scene().CurrentUserPlayer().Ship()->HyperspaceRoom();
    core.Manufactured = 0;
    Fight(0.1);
    EXPECT_FALSE(canvas->Find("Hud/Status/Escape")->Get<Engine::Button>()->IsInteractable());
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
    EXPECT_EQ(TextOf("Escape/Caption"), "Escaping...");
    EXPECT_EQ(Views().CurrentShipEntity(), &own);
    EXPECT_EQ(TextOf("Seconds"), "7");
    SavePicture("battle-escape", 1280, 720);
    Fight(12);
    EXPECT_EQ(result, ResultPanelType::Draw);
    EXPECT_FALSE(own.Object().IsActive());
}

}  // namespace
}  // namespace Orvane2
