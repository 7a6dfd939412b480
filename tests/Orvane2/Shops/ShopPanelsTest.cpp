#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Shops/ShopPanels.h"

#include <gmock/gmock.h>

#include "Orvane2/Accounts/AccountPanels.h"
#include "Orvane2/Api/ShopOperations.h"
#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Items/CraftingPanel.h"
#include "Orvane2/Shops/VipPanel.h"
#include "SharedModel/DesignManagers/SharedManager.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Widgets/Hint.h"

namespace Orvane2 {
namespace {

using testing::HasSubstr;

constexpr int SoupLadle = 1151, BoatHook = 1152;

struct ShopPanelsTest : MenuTest {
    int Owned(int itemDesignId) { return Record().GetItemQuantityByItemDesignId(itemDesignId); }
};

TEST_F(ShopPanelsTest, WhatTheBankGivesBuysThingsThatAreStillThereAfterARestart) {
    ComeHome("captain");
    const int korrin = Record().TotalKorrin(), gift = 80 + 40;  // with the bonus of the first purchase
    Tap("BankButton");
    Look("menu-bank");
    Look("menu-bank-phone", 844, 390);
    Look("menu-bank-small-phone", 568, 320);
    Tap("Take");
    EXPECT_THAT(Alert(), HasSubstr("Link an e-mail address first"));
    Answer("Link an address");
    world.Steps(20, 0.05);
    EXPECT_EQ(TextOf("Form/What"), "Link an e-mail address");
    Panels().GetInChildren<AccountRegistrationPanel>()->CloseMenu();
    world.Steps(20, 0.05);
    Tap("Take");
    Answer("Skip");
    ASSERT_TRUE(Becomes([&] { return Record().TotalKorrin() > korrin; }));
    EXPECT_EQ(Record().TotalKorrin(), korrin + gift);
    world.Steps(20, 0.05);
    SavePicture("menu-bank-gift", 1280, 720);
    TenvoEngine::AlertController::DismissAllAlerts();
    EXPECT_EQ(TextOf("BankMenuPanel/Counter/Empty/Title"), "You have your gift");
    Look("menu-bank-empty");
    world.Steps(20, 0.05);
    CloseAll();

    Tap("ShopButton");
    world.Steps(20, 0.05);
    Tap("Doors/Things");
    world.Steps(20, 0.05);
    Look("menu-brightstall");
    Look("menu-brightstall-phone", 844, 390);
    Tap("Kinds/Weapons");
    world.Steps(2, 0.05);
    EXPECT_FALSE(Panels().Find("Goods/Empty")->IsActive()) << "nobody knows yet what is on the shelves";
    world.Steps(20, 0.05);
    EXPECT_EQ(TextOf("ShopItemMenuPanel/Header/Title"), "WEAPON");
    ASSERT_TRUE(Becomes([&] { return Panels().Find("Goods/Content")->Children().size() > 3; }));
    Look("menu-item-shop");
    Look("menu-item-shop-phone", 844, 390);
    const auto tap = [&](int id, std::string_view part) {
        const auto& goods = Panels().Find("Goods/Content")->GetAllInChildren<ItemBasicView>();
        const auto card = std::ranges::find_if(goods, [&](const auto& one) { return one->CurItemDesign()->Id == id; });
        ASSERT_NE(card, goods.end());
        Tap(ScreenBounds(*(*card)->Object().Find(part)).Center());
        world.Steps(20, 0.05);
    };
    tap(BoatHook, "Picture");
    EXPECT_EQ(TextOf("ItemBasicMenuPanel/Header/Title"), "Boat Hook");
    Escape();
    const int owned = Owned(BoatHook);
    LoseServer();
    tap(BoatHook, "Price");
    EXPECT_THAT(Alert(), HasSubstr("Take it home?"));
    Answer("Confirm");
    tap(BoatHook, "Price");
    EXPECT_FALSE(TenvoEngine::AlertController::IsAlertShown()) << "not offered twice before the answer";
    tap(SoupLadle, "Price");
    EXPECT_THAT(Alert(), HasSubstr("Soup Ladle")) << "another thing is";
    Answer("Cancel");
    server.Start();
    ASSERT_TRUE(Becomes([&] { return Owned(BoatHook) == owned + 1; }));
    EXPECT_EQ(Record().TotalKorrin(), korrin + gift - 15);
    EXPECT_THAT(Alert(), HasSubstr("It is yours"));
    Restart();
    EXPECT_EQ(Owned(BoatHook), owned + 1);
    EXPECT_EQ(Record().TotalKorrin(), korrin + gift - 15);
}

TEST_F(ShopPanelsTest, TheSaleOfTheDayTakesOffSomething) {
    ComeHome("newcomer");
    Tap("ShopButton");
    const auto offers = [&] { return Panels().GetAllInChildren<DailySaleCellController>(); };
    ASSERT_TRUE(Becomes([&] { return !offers().empty(); }));
    Look("menu-shop");
    Look("menu-shop-phone", 844, 390);
    const DailySaleItemModel& offer = offers()[0]->Data();
    EXPECT_LT(offer.SaleItemCost.Korrin(), offer.SaleItemDesign->OurPrice);
    Tap(ScreenBounds(*offers()[0]->Object().Find("Buy")).Center());
    Answer("Confirm");
    EXPECT_THAT(Alert(), HasSubstr("Not enough korrin"));

    const auto wares = [&] {
        std::vector<std::pair<int, int>> all;
        for (const auto& cell : offers())
            all.emplace_back(cell->Data().SaleItemDesign->Id, cell->Data().SaleItemCost.Korrin());
        return all;
    };
    const auto today = wares();
    PassTime(24 * 3600);  // the device slept
    EXPECT_TRUE(Becomes([&] { return wares() != today; }));

    const auto second = wares();
    DataController::Instance()->TimeDiffInSeconds += 5;  // its clock is fast
    const Core::DateTime now = SharedModel::SharedManager::CurrentTime();
    PassTime((now.Date().AddDays(1) - now).TotalSeconds() + 2);
    world.Steps(2);
    Wait(ListDailySales());
    PassTime(60);
    EXPECT_TRUE(Becomes([&] { return wares() != second; })) << "yesterday's would be refused all day";
}

TEST_F(ShopPanelsTest, APaintShopIsForLargerShips) {
    ComeHome("newcomer");
    Tap("ShopButton");
    world.Steps(20, 0.05);
    EXPECT_EQ(TextOf("Paint/Note"), "From ship level 2");
    Tap("Paint");
    EXPECT_THAT(Alert(), HasSubstr("Not yet"));
    TenvoEngine::AlertController::HideAllAlerts();
    Tap("Ships");
    world.Steps(20, 0.05);
    EXPECT_EQ(TextOf("ShipYardMenuPanel/Sheet/About/Names/Name"), "Day Tern");
}

TEST_F(ShopPanelsTest, ManyThingsBecomeABetterOne) {
    ComeHome("captain");
    for (int i = 1; i <= 3; ++i) {
        PurchaseFromShop(SoupLadle, {});
        ASSERT_TRUE(Becomes([&] { return Owned(SoupLadle) == i; }));
    }
    Tap("WorkbenchButton");
    world.Steps(20, 0.05);
    EXPECT_EQ(TextOf("Item/Texts/Title"), "Boat Hook");
    EXPECT_EQ(TextOf("Ingredients/Ingredient/Niche/Quantity"), "3/2");
    EXPECT_EQ(TextOf("HowMany/Value"), "1");
    EXPECT_EQ(TextOf("HowMany/Slider/Way/Most"), "1");
    Look("menu-crafting");
    Look("menu-crafting-phone", 844, 390);
    const int owned = Owned(BoatHook);
    LoseServer();
    Tap("Fabricate");
    EXPECT_THAT(Alert(), HasSubstr("All of this goes into it."));
    Answer("Confirm");
    CloseAll();
    Tap("WorkbenchButton");
    world.Steps(20, 0.05);
    Tap("Fabricate");
    world.Steps(20, 0.05);
    EXPECT_FALSE(TenvoEngine::AlertController::IsAlertShown()) << "not offered twice before the answer";
    server.Start();
    ASSERT_TRUE(Becomes([&] { return Owned(BoatHook) == owned + 1; }));
    world.Steps(20, 0.05);
    EXPECT_EQ(Owned(SoupLadle), 1);
    EXPECT_THAT(TextOf("Ingredients/Ingredient/Niche/Quantity"), HasSubstr("/2"));
    EXPECT_EQ(Panels().Find("Fabricate")->Get<TenvoEngine::DisabledReason>()->Reason(), "Still missing: 1 Soup Ladle");
    Tap("Ingredient");
    world.Steps(20, 0.05);
    SavePicture("menu-crafting-source", 1280, 720);
    Tap("Beside");
    Engine::Canvas::SetScreen({844, 390});
    Engine::Canvas::SetDensity(160);
    world.Steps(20, 0.05);
    Tap("Ingredient");
    Look("menu-crafting-source-phone", 844, 390);
    Tap(ScreenBounds(*Panels().Find("Sources")->Children()[0]).Center());  // the shop that has it
    world.Steps(20, 0.05);
    EXPECT_TRUE(Panels().Find("ShopMenuPanel"));
    PurchaseFromShop(SoupLadle, {});
    ASSERT_TRUE(Becomes([&] { return Owned(SoupLadle) == 2; }));
    Escape();
    world.Steps(20, 0.05);
    EXPECT_EQ(TextOf("Ingredients/Ingredient/Niche/Quantity"), "2/2") << "back at the workbench";
}

TEST_F(ShopPanelsTest, ALampIsLitForEachTierOfFriends) {
    ComeHome("captain");
    VipProgressMenuPanel::ShowVipProgressMenuPanel(80, 1600);
    const auto cells = Panels().GetAllInChildren<VipTierCellController>();
    const auto isLit = [&](size_t tier) { return cells[tier]->lamp->Color() == *Engine::Color::Parse("Lamp"); };
    world.Steps(6, 0.05);
    EXPECT_TRUE(isLit(2) && !isLit(3)) << "the newest one is lit when it is unlocked";
    world.Steps(10, 0.05);
    const auto canBeMoved = [&] {
        const Engine::Object* const top = Engine::Pointers::At(ScreenBounds(*Panels().Find("Tiers")).Center());
        return top && top->GetInParents<TenvoEngine::PageViewScript>();
    };
    EXPECT_FALSE(canBeMoved()) << "while the light moves";
    world.Steps(30, 0.05);
    EXPECT_TRUE(isLit(3) && !isLit(4));
    EXPECT_EQ(cells[3]->body->Alpha(), 1);
    EXPECT_EQ(cells[3]->statContainerCanvasGroupUi->Alpha(), 0) << "it shines first";
    world.Steps(40, 0.05);
    EXPECT_EQ(cells[3]->statContainerCanvasGroupUi->Alpha(), 1);
    EXPECT_TRUE(canBeMoved());
    Look("menu-vip");
    CloseAll();
    Engine::Canvas::SetScreen({844, 390});
    Engine::Canvas::SetDensity(160);
    VipProgressMenuPanel::ShowVipProgressMenuPanel(1600, 1600);
    world.Steps(10, 0.05);
    const auto now = Panels().GetAllInChildren<VipTierCellController>()[3];
    EXPECT_NEAR(ScreenBounds(now->Object()).Center().x, 844 / 2.0f, 1);
    EXPECT_EQ(now->nextTierRequireText->Text().Value(), "2400 korrin more to the next step");
    Look("menu-vip-phone", 844, 390);
}

TEST_F(ShopPanelsTest, OneOfTwoGiftsCanBeTaken) {
    ComeHome("newcomer");
    const int minerals = Record().TotalMinerals();
    Tap("BankButton");
    world.Steps(20, 0.05);
    ASSERT_EQ(Panels().Find("Bundles")->Children().size(), 2u);
    Look("menu-bank-two");
    Look("menu-bank-two-phone", 844, 390);
    EXPECT_EQ(TextOf("Offer/Title"), "Captain Chest Pack") << "the larger one";
    Tap(ScreenBounds(*Panels().Find("Bundles")->Children()[1]).Center());
    EXPECT_THAT(Alert(), HasSubstr("Pocket pack"));
    SavePicture("menu-bank-question", 1280, 720);
    Engine::Canvas::SetScreen({1920, 1080});
    Answer("Cancel");
    world.Steps(20, 0.05);
    EXPECT_EQ(TextOf("Offer/Title"), "Pocket Pack");
    Tap(ScreenBounds(*Panels().Find("Bundles")->Children()[0]).Center());
    Answer("Free");
    Answer("Skip");
    Panels().GetInChildren<TenvoEngine::MenuPanel>()->DestroyMenu();  // who leaves at once sees it, too
    EXPECT_TRUE(Becomes([&] { return Record().TotalMinerals() > minerals; }));
    EXPECT_TRUE(Becomes([] { return TenvoEngine::AlertController::IsAlertShown(); }));
    TenvoEngine::AlertController::DismissAllAlerts();
    world.Steps(20, 0.05);
    Tap("BankButton");
    world.Steps(20, 0.05);
    const auto isOffered = [&] { return Panels().Find("Take")->IsActive(); };
    EXPECT_FALSE(isOffered());
    EXPECT_EQ(TextOf("Empty/Words/Text"), "The next one is ready in 19h.");
    PassTime(20 * 3600);
    EXPECT_TRUE(Becomes(isOffered)) << "also for whoever waits for it here";
}

}  // namespace
}  // namespace Orvane2
