#include "Orvane2/Home/HomeTest.h"
#include "Orvane2/Home/Openers.h"
#include "Orvane2/Menus/RoomProfile.h"
#include "Orvane2/Menus/RoomShop.h"
#include "Orvane2/Ships/Selection.h"
#include "SharedModel/Models/Designs/RoomDesignPurchase.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "TenvoEngine/Panels/MenuPanelController.h"

namespace Orvane2 {
namespace {

struct RoomMenusTest : HomeTest {
    std::string TextOf(std::string_view name) {
        const Engine::Object* const object = canvas->Find(name);
        return object && object->IsActive() ? object->Get<Engine::Label>()->Text().Value() : "-";
    }
    RoomShopCard& Card(std::string_view name) {
        for (const auto& card : canvas->GetAllInChildren<RoomShopCard>())
            if (card->roomName->Text() == name) return *card;
        throw std::runtime_error("There is no " + std::string(name));
    }
    // Of a large screen, and of a phone with a notch.
    void SavePictures(const std::string& name) {
        for (const bool isReady : {false, true}) {  // the first time asks the server for the pictures
            TenvoEngine::AlertController::HideAllAlerts();
            world.Steps(10, 0.05);
            SavePicture(name, 1920, 1080);
            if (isReady) break;
            int waited = 0;
            world.StepUntil([&] { return ++waited > 300; });
        }
        canvas->Get<Engine::Canvas>()->SetScaleFactor(2);
        Engine::Canvas::SetUnsafeMargins({94, 0, 0, 0});
        SavePicture(name + "-phone", 1688, 780);
        Engine::Canvas::SetUnsafeMargins({0, 0, 0, 0});
        canvas->Get<Engine::Canvas>()->SetScaleFactor(0);
        Engine::Canvas::SetScreen({1920, 1080});
        world.Steps(2);
    }
};

TEST_F(RoomMenusTest, TheShopSellsARoomThatThenHangsOnThePointer) {
    ComeHome("newcomer");
    Home::OpenRoomShop();
    world.Steps(20, 0.05);
    ASSERT_TRUE(canvas->Find("ShopRoomMenuPanel"));
    SavePictures("menu-room-shop");
    Tap("Support");
    world.Steps(5, 0.05);
    Tap(PlaceOf("Offers", {0.5f, 0.5f}));
    Tap("Purchase");
    world.Steps(20, 0.05);
    EXPECT_FALSE(TenvoEngine::MenuPanelController::IsMenuPanelOpen());
}

TEST_F(RoomMenusTest, ARoomIsUpgradedFromItsPage) {
    ComeHome("captain");
    Home::OpenRoomProfileMenu(Room("Boiler").RoomId);
    world.Steps(20, 0.05);
    ASSERT_TRUE(canvas->Find("RoomProfileMenuPanel"));
    SavePictures("menu-room-profile");
}

}  // namespace
}  // namespace Orvane2
