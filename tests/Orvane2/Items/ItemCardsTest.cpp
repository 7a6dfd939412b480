#include "Orvane2/Items/ItemCards.h"

#include "Engine/ScreenTest.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/World.h"

namespace Orvane2 {
namespace {

using SharedModel::ItemDesign;

constexpr int SoupLadle = 1151, FlarePistol = 1153, Lamplighter = 1159, Korrin = 1420, Dove = 1421;

struct ItemCardsTest : Engine::ScreenTest {
    static void SetUpTestSuite() { SharedModel::LoadWorld(CONTENT_DIR "/designs"); }
    // "+0.8 STR|Remote|…"
    static std::string FactsOf(const Engine::Object& container) {
        std::string facts;
        for (const auto& label : container.GetAllInChildren<Engine::Label>()) {
            const bool isValue = label->Object().Name == "Value";
            facts += label->Text().Value() + (isValue ? " " : "|");
        }
        return facts;
    }
    ItemBasicView& Page(const char* settings = "") {
        return *Show(std::string(R"({"Use":"Common/ItemPage","Name":"Page","ItemBasicView":{)") + settings + "}}")
                    .Get<ItemBasicView>();
    }
};

TEST_F(ItemCardsTest, TellsWhatAThingIsGoodFor) {
    ItemBasicView& page = Page();
    const std::pair<int, const char*> cases[] = {
        {SoupLadle, "+0.4 STR|Melee|Single|Forward|1.1x Physical DMG|3 sec Reload each|"},
        {FlarePistol, "+0.8 STR|Remote|Single|Midfield|1x Physical DMG|0.02x Fire DMG|3 sec Reload each|"},
        {Lamplighter, "+2 STR|Remote|AOE|Rear|2.2x Physical DMG|4 sec Reload each|"},
        {Korrin, ""}};
    for (const auto& [id, facts] : cases) {
        page.UpdateItemBasicInfo(ItemDesign::FindById(id));
        EXPECT_EQ(FactsOf(*page.statContainer), facts);
    }
    ItemBasicView& market = Page(R"("statText":"Range")");
    market.UpdateItemBasicInfo(ItemDesign::FindById(SoupLadle));
    EXPECT_TRUE(FactsOf(*market.statContainer).starts_with("<=200 STR|"));
}

TEST_F(ItemCardsTest, RoundsWhatASaleTakesOffToTheEvenNeighbour) {
    ItemBasicView& card = *Show(R"({"Use":"Shops/SaleOffer","Name":"Card"})").Get<ItemBasicView>();
    for (const auto& [part, text] : {std::pair(0.125, "12%"), {0.375, "38%"}, {0.2, "20%"}}) {
        card.UpdateBasicSaleView({ItemDesign::FindById(SoupLadle), {}, part});
        EXPECT_EQ(card.saleReductionTxt->Text(), text);
    }
}

TEST_F(ItemCardsTest, KorrinWithoutAPictureOfTheHostHasTheGamesOwnAsAReward) {
    ItemBasicView& card = *Show(R"({"Use":"Common/ItemSlot","Name":"Card"})").Get<ItemBasicView>();
    ItemDesign korrin;
    korrin.Id = Korrin;
    card.isReward = true;
    card.UpdateItemBasicInfo(&korrin);
    EXPECT_EQ(card.itemProfileImage->Picture(), "korrinIcon");
}

TEST_F(ItemCardsTest, RewardsAppearOneAfterTheOther) {
    Engine::Object& row =
        Show(R"({"Name":"Row","At":"Fill","StackLayout":{},"ItemRewardAnimationViewController":{"startDelay":1}})");
    auto& rewards = *row.Get<ItemRewardAnimationViewController>();
    const auto shown = [&] {
        return std::ranges::count_if(
            row.Children(), [](const auto& card) { return card->template Get<Engine::CanvasGroup>()->Alpha() > 0; });
    };
    SharedModel::ParseObject reward;
    for (const int id : {Korrin, Dove, SoupLadle, Lamplighter}) reward.AddItemReward(id, 5);
    rewards.UpdateItemUsingParseObject(reward);
    world.Steps(9, 0.1);
    EXPECT_TRUE(row.Children().empty());
    world.Steps(2, 0.1);
    EXPECT_EQ(row.Children().size(), 4u);
    EXPECT_EQ(shown(), 1);
    world.Steps(6, 0.1);
    EXPECT_EQ(shown(), 4);
    rewards.UpdateItemUsingParseObject(SharedModel::ParseObject());
    EXPECT_EQ(row.Children().size(), 4u);  // nothing to show changes nothing
}

}  // namespace
}  // namespace Orvane2
