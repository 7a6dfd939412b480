#include "Orvane2/Items/ItemPanels.h"
#include "Orvane2/Menus/Openers.h"

#include <gmock/gmock.h>

#include "Orvane2/Api/ResearchOperations.h"
#include "Orvane2/Api/ShopOperations.h"
#include "Orvane2/Crew/ProfilePanel.h"
#include "Orvane2/Deeds/CrewActions.h"
#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Session/GameScene.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Research.h"

namespace Orvane2 {
namespace {

using testing::HasSubstr;

constexpr int Overalls = 1103, LongPierStriders = 1105, FlourSacks = 603, BurstSacks = 653, Lamplighter = 1159,
              BilgeDuck = 1252;

struct ItemPanelsTest : MenuTest {
    std::shared_ptr<SharedModel::Item> Own(int itemDesignId) {
        for (const auto& item : SharedModel::Each(Record().Items))
            if (item->ItemDesignId == itemDesignId) return item;
        auto item = std::make_shared<SharedModel::Item>();
        item->ItemDesignId = itemDesignId;
        item->Quantity = 3;
        return item;
    }
    std::string Options() {
        std::string texts;
        for (const auto& button : Panels().Find("Footer")->GetAllInChildren<Engine::Button>())
            texts += button->Object().Name + ",";
        return texts;
    }
};

TEST_F(ItemPanelsTest, OffersWhatCanBeDoneWithAThing) {
    ComeHome("captain");
    const std::tuple<int, const char*, const char*> cases[] = {{Overalls, "Recycle,Upgrade,", "menu-item-ingredient"},
                                                               {LongPierStriders, "Sell,Equip,", "menu-item-options"},
                                                               {FlourSacks, "Recycle,Sell,Equip,", "menu-item-module"},
                                                               {BurstSacks, "Repair,", "menu-item-repair"}};
    for (const auto& [design, options, picture] : cases) {
        OpenItemOptions(Own(design));
        EXPECT_EQ(Options(), options);
        Look(picture);
        CloseAll();
    }
    OpenItemDetails(*SharedModel::ItemDesign::FindById(Lamplighter));
    Look("menu-item-details");
    Look("menu-item-details-phone", 844, 390);
}

TEST_F(ItemPanelsTest, WhatThePlayerUsesIsUsedUp) {
    constexpr int GasCan = 1501, StrongCoffee = 1542;
    ComeHome("captain");
    for (const int design : {GasCan, StrongCoffee}) PurchaseFromShop(design, {});
    const auto owned = [&](int design) { return Record().GetItemQuantityByItemDesignId(design); };
    ASSERT_TRUE(Becomes([&] { return owned(GasCan) == 1 && owned(StrongCoffee) == 1; }));
    const int gas = Record().TotalGas();
    OpenItemOptions(Own(GasCan));
    world.Steps(20, 0.05);
    EXPECT_EQ(Options(), "Sell,UseIt,");
    Look("menu-item-use");
    Tap("UseIt");
    Panels().GetInChildren<ItemOptionMenuPanel>()->DestroyMenu();  // who leaves at once is told, too
    EXPECT_THAT(Alert(), AllOf(HasSubstr("It is aboard."), Not(HasSubstr("your mail"))));
    EXPECT_EQ(Record().TotalGas(), gas + 500);
    EXPECT_EQ(owned(GasCan), 0);
    Answer("Ok");
    OpenItemOptions(Own(StrongCoffee));  // with nothing to find out
    world.Steps(20, 0.05);
    Tap("UseIt");
    EXPECT_THAT(Alert(), HasSubstr("Nobody is finding out anything."));
    EXPECT_EQ(owned(StrongCoffee), 1);
}

TEST_F(ItemPanelsTest, LeadsToWhereAThingBelongs) {
    ComeHome("captain");
    PurchaseFromShop(FlourSacks, {});
    ASSERT_TRUE(Becomes([&] { return Own(FlourSacks)->QuantityAvailable() > 0; }));
    const int sacks = Own(FlourSacks)->Id;
    RoomEntity* place = nullptr;
    for (RoomEntity* const room : Ship().RoomEntities())
        if (room->RoomDesign()->Rows > 1 && room->ModuleCapacity() > 0 && room->GetModuleEntities().empty())
            place = room;
    OpenItemOptions(Own(FlourSacks));
    world.Steps(20, 0.05);
    Tap("Equip");
    world.Steps(40, 0.05);
    SavePicture("home-module-waits", 1280, 720);
    Engine::Canvas::SetScreen({1920, 1080});
    world.Steps(40, 0.05);
    Tap(PlaceOf(*place));
    EXPECT_TRUE(Becomes([&] { return place->GetModuleEntity(sacks) != nullptr; }));

    OpenItemOptions(Own(LongPierStriders));
    world.Steps(20, 0.05);
    Tap("Equip");
    world.Steps(20, 0.05);
    EXPECT_EQ(TextOf("EquipmentTask/Info/Texts/Title"), "Long Pier Striders");
    Look("menu-item-equip");
    const auto wearer = [&] { return Panels().GetInChildren<MainCharacterProfile>()->person->CharacterModel()->Id; };
    const int first = wearer();
    CloseAll();
    Record().MoveCharacterLayout(Record().GetCharacterRoomLayout(first)->Id, Deeds::Inventory, first);
    OpenItemOptions(Own(LongPierStriders));
    world.Steps(20, 0.05);
    Tap("Equip");
    world.Steps(20, 0.05);
    EXPECT_NE(wearer(), first) << "who is ashore wears nothing of the ship";
    CloseAll();
    OpenItemOptions(Own(BilgeDuck));  // which walks beside somebody
    world.Steps(20, 0.05);
    Tap("Equip");
    world.Steps(20, 0.05);
    EXPECT_EQ(TextOf("EquipmentTask/Info/Texts/Title"), "Bilge Duck");
}

TEST_F(ItemPanelsTest, SomethingIsLeftOfWhatIsTakenApart) {
    constexpr int WatchCap = 1001, TakeItApart = 10101;
    ComeHome("captain");
    PurchaseFromShop(WatchCap, {});
    ASSERT_TRUE(Becomes([&] { return Own(WatchCap)->QuantityAvailable() > 0; }));
    const auto recycle = [&] {
        OpenItemOptions(Own(WatchCap));
        world.Steps(20, 0.05);
        Tap("Recycle");
    };
    recycle();
    EXPECT_THAT(Alert(), HasSubstr("Find out first"));
    Answer("Ok");
    CloseAll();
    Wait(AddResearchByPoint(TakeItApart, {}, false));
    Wait(SpeedUpResearchUsingCredit(TakeItApart, {}));
    ASSERT_TRUE(Becomes([&] { return Record().HighestResearched(SharedModel::ResearchDesignType::ItemRecycling); }));
    const int minerals = Record().TotalMinerals(), caps = Own(WatchCap)->Quantity;
    recycle();
    EXPECT_THAT(Alert(), HasSubstr("100"));
    Answer("Continue");
    EXPECT_TRUE(Becomes([&] { return Own(WatchCap)->Quantity == caps - 1; }));
    EXPECT_EQ(Record().TotalMinerals(), minerals + 100);
}

TEST_F(ItemPanelsTest, SellsOnlyWithAStallAndTellsWhyTheMarketRefused) {
    ComeHome("captain");
    OpenItemOptions(Own(FlourSacks));
    world.Steps(20, 0.05);
    Tap("Sell");
    EXPECT_THAT(Alert(), HasSubstr("Find out first"));
    Answer("Ok");

    auto stall = std::make_shared<SharedModel::Research>();  // that the server knows nothing of
    stall->ResearchDesignId = 10041;
    stall->ResearchState = SharedModel::ResearchState::Completed;
    if (!Record().Researches) Record().Researches = SharedModel::MakeList<SharedModel::Research>();
    Record().Researches->push_back(stall);
    Tap("Sell");
    ASSERT_TRUE(Becomes([&] { return Panels().Find("SocialMarketSellingMenuPanel") != nullptr; }));
    CloseAll();
    GameScreen::Current()->OpenMenuPanel<ItemOptionSellMenuPanel>(
        [&](ItemOptionSellMenuPanel& panel) { panel.InitItemModel(Own(FlourSacks)); });
    Look("menu-item-sell");
    Tap("Confirm");
    EXPECT_THAT(Alert(), HasSubstr("Offer "));
    Answer("Confirm");
    EXPECT_THAT(Alert(), HasSubstr("You do not have so many to spare."));
}

}  // namespace
}  // namespace Orvane2
