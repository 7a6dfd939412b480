#include "SharedModel/Models/Research.h"

#include <gtest/gtest.h>

#include "SharedModel/Constant.h"
#include "SharedModel/Models/Alliance.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Results.h"
#include "SharedModel/TestDesigns.h"
#include "SharedModel/TestPlayer.h"

namespace SharedModel {

static const DateTime Noon = DateTime::Of(2026, 5, 1, 12);

// A research of two hours, and korrin to hurry it.
struct ResearchTest : testing::Test, TestPlayer {
    ResearchTest() {
        InstallDesigns<ResearchDesign>(R"({
            "1":{"Id":1,"ResearchName":"Lift oil","ResearchTime":7200,"ResearchDesignType":2},
            "2":{"Id":2,"ResearchTime":60,"ResearchDesignType":2},
            "3":{"Id":3,"ResearchTime":7200,"ResearchDesignType":2}})");
        Korrin->ItemDesignId = Constant::KORRIN_ITEM_DESIGN_ID;
        Korrin->Quantity = 1000;
        PlayerShip->Items->push_back(Korrin);
        Running.ResearchDesignId = 1;
        Running.ResearchState = ResearchState::Researching;
        Running.ResearchStartDate = Noon.AddHours(-1);
    }
    Core::ManualClock Clock{Noon};
    std::shared_ptr<Item> Korrin = std::make_shared<Item>();
    Research Running;
};

TEST_F(ResearchTest, EndsAtOnceForKorrin) {
    const int cost = Player->GetKorrinNeededToSpeedUp(3600);
    ASSERT_GT(cost, 0);
    const SpeedUpResearchByKorrinResult result = Running.SpeedUpResearchByKorrin(*PlayerShip);
    EXPECT_TRUE(result.IsSuccess());
    EXPECT_EQ(Korrin->Quantity, 1000 - cost);
    EXPECT_EQ(Running.ResearchState, ResearchState::Completed);
    EXPECT_EQ(Running.ResearchStartDate, Noon.AddHours(-3));
    EXPECT_EQ(Running.SpeedUpResearchByKorrin(*PlayerShip).ErrorMessage, "Research already completed.");
}

TEST_F(ResearchTest, CostsNothingOnceItsTimeIsOver) {
    Running.ResearchStartDate = Noon.AddHours(-2);
    EXPECT_TRUE(Running.SpeedUpResearchByKorrin(*PlayerShip).IsSuccess());
    EXPECT_EQ(Korrin->Quantity, 1000);
    EXPECT_EQ(Running.ResearchStartDate, Noon.AddHours(-2));
}

TEST_F(ResearchTest, RefusalsChangeNothing) {
    const int cost = Player->GetKorrinNeededToSpeedUp(3600);
    Korrin->Quantity = cost - 1;
    EXPECT_EQ(Running.SpeedUpResearchByKorrin(*PlayerShip).ErrorMessage,
              "You do not have enough korrin to complete the upgrade.");
    EXPECT_EQ(Running.ResearchState, ResearchState::Researching);

    Player->UserType = UserType::UserTypeAlliance;
    Player->AllianceId = 5;
    Player->Alliance = std::make_shared<Alliance>();
    Player->Alliance->Credits = 8 * cost - 1;
    EXPECT_FALSE(Running.SpeedUpResearchByKorrin(*PlayerShip).IsSuccess());
    Player->Alliance->Credits = 8 * cost;
    EXPECT_TRUE(Running.SpeedUpResearchByKorrin(*PlayerShip).IsSuccess());
    EXPECT_EQ(Korrin->Quantity, cost - 1) << "the server takes the fleet's credits";
}

TEST_F(ResearchTest, FindsTheLongestOfAType) {
    const List<Research> list = MakeList<Research>();
    for (int designId : {2, 3, 1}) {
        list->push_back(std::make_shared<Research>());
        list->back()->ResearchDesignId = designId;
        list->back()->ResearchState = ResearchState::Completed;
    }
    EXPECT_EQ(Research::GetHighestCompletedResearchOfType(list, ResearchDesignType{2}), list->at(1));
    EXPECT_EQ(Research::GetHighestCompletedResearchOfType(list, ResearchDesignType{3}), nullptr);
    EXPECT_EQ(Research::GetAllCompletedResearchOfType(nullptr, ResearchDesignType{2}), nullptr);
}

TEST_F(ResearchTest, HasNoTimeLeftOnceMarkedComplete) {
    Running.UpdateToCompleteState();
    EXPECT_EQ(Running.ResearchTimeRemaining(), 0);
    EXPECT_EQ(Running.ToString(), "Research: Lift oil - Completed");
}

}  // namespace SharedModel
