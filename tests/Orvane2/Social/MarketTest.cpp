#include "Orvane2/Social/Market.h"

#include <gmock/gmock.h>

#include "Orvane2/Api/MarketOperations.h"
#include "Orvane2/Api/ResearchOperations.h"
#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Items/ItemCards.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Research/ResearchInfo.h"
#include "Orvane2/Social/PriceHistory.h"
#include "Orvane2/Social/Selling.h"
#include "Orvane2/Widgets/DropdownController.h"
#include "SharedModel/Apis/MarketMessages.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/DesignManagers/ResearchManager.h"
#include "SharedModel/FixedIds.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Models/Commerce.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace Orvane2 {
namespace {

using testing::HasSubstr, testing::Not;

constexpr int Sack = 1504;  // of minerals

struct MarketTest : MenuTest {
    void OpenMarket() {
        OpenSpecificSocialPanel(SocialTabEnum::Market);
        world.Steps(60, 0.05);
    }
    std::shared_ptr<SharedModel::Item> Sacks() {
        for (const auto& item : SharedModel::Each(Record().Items))
            if (item->ItemDesignId == Sack) return item;
        return nullptr;
    }
    void Choose(const std::string& filter, std::string_view entry) {
        Press(filter + "/Face");
        EXPECT_LT(ScreenBounds(*TenvoEngine::Flyout::Opened()->plate).Width, 300) << "or it covers the stalls";
        for (const auto& choice : canvas->GetAllInChildren<DropdownBasicCellController>())
            if (choice->Data().TargetName == entry) return Tap(ScreenBounds(choice->Object()).Center());
    }
    void Search(const std::string& words) { Write(*Panels().Find("Search")->Get<Engine::TextField>(), words); }
    // What stands in the stalls, with how many and for how much.
    std::string Offers() {
        std::string offers;
        for (const auto& cell : Panels().GetAllInChildren<MarketGridCellViewController>())
            for (const auto& thing : cell->marketBasicCells) {
                if (!thing->Object().IsActive()) continue;
                for (const char* const part : {"Name", "Count", "Amount"})
                    offers +=
                        std::string(thing->Object().Find("Board")->Find(part)->Get<Engine::Label>()->Text()) + " ";
            }
        return offers;
    }
};

// Somebody else with the same account in the same harbour.
struct Trader : LocalServer::TestPlayer {
    explicit Trader(const LocalServer::TestServer& server) : TestPlayer(server, "admiral:" + Core::NewGuid()) {}
    void Sell(int price, int quantity) {
        SharedModel::SellItemRequest sell;
        const auto self = Ask(SharedModel::GetCompleteCurrentUserRequest()).User;
        for (const auto& item : SharedModel::Each(self->Ship->Items))
            if (item->ItemDesignId == Sack) sell.ItemId = item->Id;
        sell.PricePerItem = price;
        sell.Quantity = quantity;
        EXPECT_EQ(Ask(sell).ErrorMessage.Value(), "");
    }
    void Buy(int saleId) {
        SharedModel::BuyItemRequest buy;
        buy.SaleId = saleId;
        EXPECT_EQ(Ask(buy).ErrorMessage.Value(), "");
    }
};

TEST_F(MarketTest, IsClosedUntilItIsLearned) {
    ComeHome("captain");
    OpenMarket();
    EXPECT_THAT(TextOf("Missing/Text"), HasSubstr("Harbour Market"));
    Look("market-locked", 1920, 1080);
    Look("market-locked-phone", 844, 390);
    Tap(ScreenBounds(*Panels().Find("Missing")).Center());
    ASSERT_TRUE(ResearchInfoPanel::Shown());
    EXPECT_EQ(ResearchInfoPanel::Shown()->ResearchName, "Harbour Market");
    EXPECT_FALSE(Panels().Find("Stalls")->IsActive());
    const int research = ResearchInfoPanel::Shown()->Id;
    ASSERT_TRUE(Wait(AddResearch(research, {}, true)).IsSuccess);
    ASSERT_TRUE(Wait(SpeedUpResearchUsingCredit(research, {})).IsSuccess);
    EXPECT_TRUE(Becomes([&] { return Panels().Find("Stalls")->IsActive(); })) << "below the research";
}

TEST_F(MarketTest, OpensWhenItsResearchEndsByItself) {
    ComeHome("captain");
    for (const auto tab : {SocialTabEnum::Market, SocialTabEnum::Mail, SocialTabEnum::Market}) {
        OpenSpecificSocialPanel(tab);
        world.Steps(20, 0.05);
    }
    const int id = SharedModel::FixedIds::MarketResearch;
    ASSERT_TRUE(Wait(AddResearch(id, {}, true)).IsSuccess);
    world.Steps(20, 0.1);
    EXPECT_FALSE(Panels().Find("Stalls")->IsActive());
    const auto research = SharedModel::ResearchManager::GetResearch(id);
    research->ResearchStartDate = research->ResearchStartDate.AddSeconds(-research->ResearchDesign()->ResearchTime);
    EXPECT_TRUE(Becomes([&] { return Panels().Find("Stalls")->IsActive(); }));
}

TEST_F(MarketTest, OffersComeAndGoWhileThePlayerLooks) {
    ComeHome("admiral");
    TenvoEngine::SaveManager::Saves().SetInt("MarketType", static_cast<int>(SharedModel::ItemType::Equipment));
    OpenMarket();
    for (const auto& thing : Panels().Find("Stalls")->GetAllInChildren<ItemBasicView>())
        EXPECT_EQ(thing->CurItemDesign()->ItemType, SharedModel::ItemType::Equipment) << "as it was chosen before";
    Choose("Type", "Any");
    EXPECT_EQ(TextOf("Type/Title"), "Any");
    EXPECT_EQ(TextOf("Rarity/Title"), "Rarity") << "until one has looked into it";
    OpenSpecificSocialPanel(SocialTabEnum::Mail);
    world.Steps(20, 0.05);
    OpenMarket();
    EXPECT_EQ(TextOf("Type/Title"), "Any") << "also after a look at the mails";
    Look("market", 1920, 1080);
    Look("market-phone", 844, 390);
    Search("ORE SA");
    LocalServer::TestPlayer(server, GetDeviceKey()).Ask(SharedModel::UnsubscribeFromMarketFeedRequest());
    Trader somebody(server);
    somebody.Sell(1, 3);  // cheaper than any neighbour
    ASSERT_TRUE(Becomes([&] { return Offers() == "Ore Sack x3 3 "; })) << Offers();
    const auto lookAtTheFirst = [&] {
        const auto& stall = *Panels().GetInChildren<MarketGridCellViewController>();
        Tap(ScreenBounds(stall.marketBasicCells[0]->Object()).Center());
        world.Steps(40, 0.05);
    };
    lookAtTheFirst();
    ASSERT_TRUE(Panels().Find("SocialMarketHistoryPanel"));
    Look("market-details", 1920, 1080);
    const auto& chart = *world.FindFirst<ChartUiView>();
    EXPECT_FLOAT_EQ(chart.lineRenderer->Points().back().x, chart.chartArea->Rectangle().Max().x)
        << "The cord hangs beside its lamps.";
    Tap(ScreenBounds(Panels().GetInChildren<MarketHistorySellerCellController>()->Object()).Center());
    world.Steps(20, 0.05);
    EXPECT_TRUE(Panels().Find("PlayerInfoPopupMenuPanel"));
    Look("market-seller", 1920, 1080);
    Escape();
    Press("Foot/Buy");
    EXPECT_THAT(Alert(), HasSubstr("for <color"));
    Answer("Confirm");
    EXPECT_THAT(Alert(), HasSubstr("It waits in your mail."));
    Answer("Ok");
    Escape();
    EXPECT_THAT(Offers(), Not(HasSubstr("x3 3 ")));

    // Somebody else is faster.
    somebody.Sell(1, 2);
    ASSERT_TRUE(Becomes([&] { return Offers() == "Ore Sack x2 2 "; })) << Offers();
    lookAtTheFirst();
    Press("Foot/Buy");
    Alert();
    Trader(server).Buy(SaleManager::Instance()->CurrenSales().back()->Id);
    Answer("Confirm");
    EXPECT_THAT(Alert(), HasSubstr("This offer is gone."));
    Answer("Ok");
    const auto& history = *Panels().GetInChildren<SocialMarketHistoryPanel>();
    EXPECT_TRUE(Becomes([&] { return history.buyButton->Object().IsActive() != history.NoSellerInfoGo->IsActive(); }))
        << "what is left";
    Escape();
    EXPECT_THAT(Offers(), Not(HasSubstr("x2 2 ")));

    Search("kraken");
    EXPECT_EQ(Offers(), "");
    Look("market-nothing", 1920, 1080);
    Search("");
    EXPECT_TRUE(Becomes([&] { return !Offers().empty(); }));
    const Engine::Handle<Engine::RowList> stalls = Panels().Find("Stalls")->Get<Engine::RowList>();
    EXPECT_TRUE(Becomes([&] {  // they come one after the other
        stalls->SetScrollPosition(100);
        return !stalls->IsAtStart();
    }));
    Panels().Find("Search")->Get<Engine::TextField>()->SetValue("o");
    Search("");
    EXPECT_TRUE(stalls->IsAtStart()) << "what was found is seen from its start";

    Press("View");
    Look("market-list", 1920, 1080);
    Look("market-list-phone", 844, 390);
    Engine::Canvas::SetScreen({844, 390});
    Engine::Canvas::SetDensity(160);
    world.Steps(5);
    const auto row = Panels().GetAllInChildren<MarketListCellViewController>().back();
    Tap(ScreenBounds(*row->Object().Find("Bay")).Center());
    world.Steps(20, 0.05);
    ASSERT_TRUE(Panels().Find("SocialMarketHistoryPanel"));
    Look("market-details-phone", 844, 390);
    Engine::Canvas::SetScreen({667, 375});
    Engine::Canvas::SetDensity(160);
    Engine::Label& sum = *Panels().Find("SocialMarketHistoryPanel")->Find("Sum/Price/Amount")->Get<Engine::Label>();
    sum.SetText("1,910");
    world.Steps(5);
    EXPECT_LE(sum.Layout().Size().x, sum.Object().Rectangle().Width + 1) << "the price is cut on the smallest phones";

    const auto lamps = [&] { return world.FindFirst<ChartUiView>()->chartArea->Children().size(); };
    const size_t before = lamps();
    EXPECT_TRUE(Wait(BuyItem(row->CurData()->Id)).IsSuccess);
    EXPECT_TRUE(Becomes([&] { return lamps() == before + 1; })) << "the price of the day";
}

TEST_F(MarketTest, AFewThingsStandInAFixedGrid) {
    ComeHome("admiral");
    const auto few = Engine::Template::Parse(
        R"({"Name": "Few", "Size": [900, 500], "GridLayout": {"CellSize": [280, 240]},
            "GridFixedNumberCellResizer": {"gridLayoutGroup": "Few", "referenceRectTransform": "Few", "fixedCellInRow": 3, "fixedCellInColumn": 2},
            "MarketGridViewController": {"marketGridItemTemplate": "Social/ForSale", "gridLayoutGroup": "Few", "gridCellResizer": "Few"}})",
        "few");
    auto& grid = few->Instantiate<MarketGridViewController>(&Panels());
    Sales sales;
    for (const int design : {1504, 1504, 1501, 1001, 1103, 603, 1159, 1542}) {
        auto& sale = sales.emplace_back(std::make_shared<SharedModel::Sale>());
        sale->ItemDesignId = design;
        sale->Quantity = 1;
        sale->KorrinValue = 50 - static_cast<int>(sales.size());
        sale->ListedAt = SharedModel::DateTimeHelper::UtcNow().AddMinutes(static_cast<double>(sales.size()));
    }
    const auto prices = [&] {
        std::string shown;
        for (const auto& thing : grid.Object().GetAllInChildren<MarketBasicCellViewController>())
            shown += thing->costUi->resourcesQuantity->Text().Value() + " ";
        return shown;
    };
    grid.UpdateUi(sales);
    EXPECT_EQ(prices(), "42 43 44 45 46 47 ") << "the newest first, and no more than six";
    EXPECT_FALSE(grid.Object().GetInChildren<ItemFact>());
    sales[1]->ItemBonusEnhancementType = SharedModel::StatsEnhancementType::Health;
    sales[1]->ItemBonusEnhancementValue = 2;
    grid.UpdateUi({sales[0], sales[1]});
    EXPECT_EQ(prices(), "48 ") << "the cheaper one";
    ASSERT_TRUE(grid.Object().GetInChildren<ItemFact>());
    EXPECT_EQ(grid.Object().GetInChildren<ItemFact>()->value->Text(), "+2") << "beyond others of its kind";
}

TEST_F(MarketTest, SellsWithTheTill) {
    ComeHome("admiral");
    const int owned = Sacks()->Quantity;
    const auto alphaOfRooms = [&] { return Ship().roomLayer->Get<Engine::CanvasGroup>()->Alpha(); };
    OpenItemOptions(Sacks());
    world.Steps(20, 0.05);
    Press("Sell");
    ASSERT_TRUE(Becomes([&] { return Panels().Find("SocialMarketSellingMenuPanel") != nullptr; }));
    world.Steps(20, 0.05);
    EXPECT_EQ(alphaOfRooms(), 0);
    Look("market-sell", 1920, 1080);
    Look("market-sell-phone", 844, 390);
    Press("Clear");
    Press("SocialMarketSellingMenuPanel/Sell");  // for nothing
    for (const char* const key : {"Key0", "Key1", "Key2", "Key4", "Erase"}) Press(key);
    Press("Plus");
    Press("SocialMarketSellingMenuPanel/Sell");
    EXPECT_THAT(Alert(), HasSubstr("12"));
    Answer("Confirm");
    EXPECT_THAT(Alert(), HasSubstr("It lies on your stall."));
    Answer("Ok");
    EXPECT_TRUE(Becomes([&] { return Sacks()->Quantity == owned - 2; }));
    EXPECT_EQ(alphaOfRooms(), 1) << "the player comes home to an empty ship";
    OpenSelling(Sacks());
    world.Steps(20, 0.05);
    Wait(SellItem(Sacks()->Id, 5, 1));  // as on another device
    world.Steps(2);
    EXPECT_EQ(TextOf("SocialMarketSellingMenuPanel/Value"), "1/" + std::to_string(owned - 3));
    LoseServer();
    Press("SocialMarketSellingMenuPanel/Sell");
    Answer("Confirm");
    Escape();
    server.Start();
    EXPECT_THAT(Alert(), HasSubstr("It lies on your stall.")) << "also to who has left the till";
    Answer("Ok");

    OpenMarket();
    Press("Own");
    ASSERT_TRUE(Becomes([&] { return Panels().GetInChildren<MarketMyListCellViewController>() != nullptr; }));
    Look("market-own", 1920, 1080);
    Look("market-own-phone", 844, 390);

    // Nobody pays so much.
    constexpr double threeDays = 3 * 86400;
    server.PassTime(threeDays);
    Restart();
    ASSERT_TRUE(Becomes([&] { return Panels().Find("LaunchWelcomeMenuPanel") != nullptr; }));  // a neighbour was there
    Press("LaunchWelcomeMenuPanel/Header/Close");
    OpenMarket();
    Press("Own");
    ASSERT_TRUE(Becomes([&] { return Panels().GetInChildren<MarketMyListCellViewController>() != nullptr; }));
    Look("market-own-recall", 1920, 1080);
    const auto offers = [this] { return Panels().GetAllInChildren<MarketMyListCellViewController>(); };
    const size_t before = offers().size();
    Wait(CollectListedItem(offers().front()->CurData()->Id));  // as on another device
    Press("Recall");
    EXPECT_THAT(Alert(), HasSubstr("This offer is gone."));
    Answer("Ok");
    EXPECT_TRUE(Becomes([&] { return offers().size() == before - 1; }));
    for (const char* const part : {"Recall", "Own", "Own"})  // the player looks around before the answer
        Tap(ScreenBounds(PartOf(Panels(), part)).Center());
    EXPECT_TRUE(Becomes([&] { return TextOf("Ends/Time") == "Taken back"; }));
    CloseAll();
    OpenSelling(Sacks());
    world.Steps(20, 0.05);
    Wait(SellItem(Sacks()->Id, 5, Sacks()->Quantity));
    EXPECT_TRUE(Becomes([&] { return !Panels().Find("SocialMarketSellingMenuPanel"); })) << "nothing is left to sell";
}

TEST_F(MarketTest, WhatRunsOutWhileOneLooksMakesRoom) {
    ComeHome("admiral");
    OpenMarket();
    const std::string before = Offers();
    ASSERT_NE(before, "");
    PassTime(3 * 86400);
    world.Steps(1250, 0.05);  // it looks once a minute
    EXPECT_TRUE(Becomes([&] { return Offers() != before; }));
}

}  // namespace
}  // namespace Orvane2
