#include <gtest/gtest.h>

#include "Core/Format.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/CharacterLevelDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Designs/TrainingDesign.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/Results.h"
#include "SharedModel/Models/Ship/TestShip.h"

namespace SharedModel {

class CrewProgress : public testing::Test {
protected:
    CrewProgress() {
        InstallDesigns<CharacterDesign>(R"({"1":{"Id":1,"Rarity":3,"SciencePoint":3,"TrainingCapacity":100}})");
        InstallDesigns<CharacterLevelDesign>(R"({
            "1":{"Id":1,"Level":4,"MaxRarity":6,"RequirementString":"xp>=300","CostString":"gas:100"},
            "2":{"Id":2,"Level":5,"MaxRarity":2,"RequirementString":"xp>=1","CostString":"gas:1"},
            "3":{"Id":3,"Level":5,"MaxRarity":6,"RequirementString":"xp>=900","CostString":"gas:1001"},
            "4":{"Id":4,"Level":6,"MaxRarity":6,"RequirementString":"xp>=1000","CostString":"gas:10"}})");
        std::string stats;
        for (int id = 1; id <= 21; ++id) stats += Core::FormatText(R"({0}"{1}":{{"Id":{1}}})", id > 1 ? "," : "", id);
        InstallDesigns<CharacterStatDesign>("{" + stats + "}");
        InstallDesigns<ShipDesign>(R"({"1":{"Id":1,"GasCapacity":9999}})");
        InstallDesigns<ItemDesign>(R"({"2":{"Id":2,"ItemType":2},"1456":{"Id":1456}})");
        Crew = std::make_shared<Character>();
        Crew->Id = 7;
        Crew->CharacterDesignId = 1;
        Crew->ShipId = 2;
        Crew->Level = 4;
        Crew->Xp = 900;
        Ship = MakeShip();
        Ship->Characters = MakeList<Character>();
        Ship->Characters->push_back(Crew);
    }
    std::shared_ptr<Character> Crew;
    std::shared_ptr<SharedModel::Ship> Ship;
};

TEST_F(CrewProgress, GathersExperienceUpToTheNextLevel) {
    Crew->Xp = 850;
    EXPECT_EQ(Crew->ScaledCurrentXp(), 550);
    EXPECT_EQ(Crew->ScaledXpToNextLevel(), 600);
    int needed = 0;
    EXPECT_FALSE(Crew->GetCanLevelUp(needed));
    EXPECT_EQ(needed, 900);
    EXPECT_TRUE(Crew->UpdateXp(-5));
    EXPECT_EQ(Crew->Xp, 850);
    EXPECT_TRUE(Crew->UpdateXp(100));
    EXPECT_EQ(Crew->Xp, 900);
    Crew->Level = 6;
    EXPECT_FALSE(Crew->UpdateXp(100));
    EXPECT_EQ(Crew->Xp, 900);
    EXPECT_FALSE(Crew->GetCanLevelUp(needed));
    EXPECT_EQ(needed, -1);
}

TEST_F(CrewProgress, OffersStatsThatTheServerOffersToo) {
    const struct {
        int Id, DesignId, ShipId, Level, StatPoints;
        std::vector<int> Offered;
    } cases[] = {
        {7, 3, 2, 4, 0, {12, 3, 9}},
        {123456, 45, 98765, 9, 3, {2, 7, 6}},
        {7, 3, 2, 5, 0, {20, 21}},
        {7, 3, 0, 4, 0, {1, 2, 3}},  // would draw for ever
    };
    for (const auto& [id, designId, shipId, level, statPoints, offered] : cases) {
        Character crew;
        crew.Id = id;
        crew.CharacterDesignId = designId;
        crew.ShipId = shipId;
        crew.Level = level;
        crew.StatPoints = statPoints;
        EXPECT_EQ(Ids(crew.GetStatUpChoices()), offered) << id;
    }
}

TEST_F(CrewProgress, PaysForALevelOnlyWhenItIsReached) {
    const std::vector<int> offered = Ids(Crew->GetStatUpChoices());
    const int choice = offered[0];
    const struct {
        const char* What;
        int Level, Xp, Gas, Choice;
        const char* Message;
    } refusals[] = {
        {"experience", 4, 899, 5000, choice, "Character does not have enough experience to level up."},
        {"choice", 4, 900, 5000, 20, "Character does not have enough experience to level up."},
        {"no stack for points", 5, 1000, 5000, 21, "Character does not have enough experience to level up."},
        {"cap", 6, 5000, 5000, 20, ""},
        {"gas", 4, 900, 1000, choice, "Not enough gas."},
    };
    Item& gas = AddItem(*Ship, 1, 2, 0);
    for (const auto& [what, level, xp, quantity, statDesignId, message] : refusals) {
        Crew->Level = level;
        Crew->Xp = xp;
        gas.Quantity = quantity;
        const std::string before = Crew->ToJson();
        const UpgradeCharacterResult result = Crew->UpgradeCharacter(*Ship, statDesignId, false);
        EXPECT_FALSE(result.IsSuccess) << what;
        EXPECT_EQ(result.Message, message) << what;
        EXPECT_EQ(gas.Quantity, quantity) << what;
        EXPECT_EQ(Crew->ToJson(), before) << what;
    }

    Crew->Level = 4;
    Crew->Xp = 900;
    gas.Quantity = 1001;
    const UpgradeCharacterResult result = Crew->UpgradeCharacter(*Ship, choice, false);
    EXPECT_TRUE(result.IsSuccess);
    EXPECT_EQ(result.UpgradedCharacter, Crew);
    EXPECT_EQ(Crew->Level, 5);
    EXPECT_EQ(Crew->Xp, 900);
    EXPECT_EQ(Crew->StatPoints, 0);
    EXPECT_EQ(CharacterStatusHelper::GetCharacterStatPoint(CharacterStatus(*Crew), CharacterStatType(choice)),
              choice == 14 ? 4 : 1);
    EXPECT_EQ(gas.Quantity, 0);
}

TEST_F(CrewProgress, TurnsALevelIntoResearchPoints) {
    Crew->Level = 5;
    Crew->Xp = 1000;
    Crew->TrainingDesignId = 1;
    Crew->TrainingData = R"([{"CharacterStatDesignId":4,"Seconds":60}])";
    AddItem(*Ship, 1, 2, 10);
    const Item& points = AddItem(*Ship, 2, 1456, 5);
    EXPECT_TRUE(Crew->UpgradeCharacter(*Ship, 20, false).IsSuccess);
    EXPECT_EQ(points.Quantity, 5 + (6 + 1) * 3);
    EXPECT_EQ(Crew->TrainingData, R"([{"CharacterStatDesignId":0,"Seconds":60}])");
}

TEST_F(CrewProgress, ResearchMakesLevelsCheaper) {
    EXPECT_EQ(Crew->CalculateUpgradeGasCost(*Ship), 1001);
    InstallDesigns<ResearchDesign>(R"({"1":{"Id":1,"ResearchDesignType":1,"Argument":10},
        "2":{"Id":2,"ResearchDesignType":1,"Argument":33},"3":{"Id":3,"ResearchDesignType":2,"Argument":90}})");
    Ship->Researches = MakeList<Research>();
    for (int id : {1, 2, 3}) {
        Ship->Researches->push_back(std::make_shared<Research>());
        Ship->Researches->back()->ResearchDesignId = id;
        Ship->Researches->back()->ResearchState = ResearchState::Completed;
    }
    EXPECT_EQ(Crew->CalculateUpgradeGasCost(*Ship), 670);
}

TEST_F(CrewProgress, RaisesOnlyStatsWithPointsOfTheirOwn) {
    EXPECT_FALSE(Crew->IncreaseStatPoint(CharacterStatType::LUCK));
    Crew->StatPoints = 1;
    EXPECT_THROW(Crew->IncreaseStatPoint(CharacterStatType::ABILITY), Core::NotSupportedError);
    EXPECT_EQ(Crew->StatPoints, 1);
    EXPECT_TRUE(Crew->IncreaseStatPoint(CharacterStatType::LUCK));
    EXPECT_EQ(Crew->LuckPoint, 1);
    EXPECT_EQ(Crew->StatPoints, 0);
}

TEST_F(CrewProgress, GrowsWithTheLessonsOfItsLevels) {
    const auto lessons = [&] {
        double points = -Crew->Design().SciencePoint;
        for (int type = 1; type <= 14; ++type)
            points += Crew->CurrentStatus().CalculateStatPoint(static_cast<CharacterStatType>(type));
        return points;
    };
    Crew->GrowTo(9);
    EXPECT_EQ(Crew->Level, 6);  // nobody gets further
    EXPECT_EQ(lessons(), 2);
    EXPECT_EQ(Crew->Xp, 1000);
    Crew->GrowTo(4);
    EXPECT_EQ(lessons(), 1);
    EXPECT_EQ(Crew->Xp, 900);
}

TEST_F(CrewProgress, FatigueWearsOffByTheHour) {
    Core::ManualClock clock(DateTime::Of(2030, 1, 1));
    Crew->Fatigue = 60;
    EXPECT_EQ(Crew->CurrentFatigue(), 0);
    const struct {
        double HoursAgo;
        int Fatigue;
    } cases[] = {{5.9, 55}, {70, 0}, {-2.5, 62}};
    for (const auto& [hoursAgo, fatigue] : cases) {
        Crew->TrainingEndDate = clock.Now.AddHours(-hoursAgo);
        EXPECT_EQ(Crew->CurrentFatigue(), fatigue) << hoursAgo;
    }
}

TEST_F(CrewProgress, ShowsTheStepsOfATrainingInTheirTime) {
    InstallDesigns<TrainingDesign>(R"({"1":{"Id":1,"Duration":600}})");
    InstallDesigns<TrainingActionDesign>(
        R"({"1":{"Id":1,"TrainingDesignId":1,"TrainingCharacterStatDesignId":4,"MaximumValue":8}})");
    Core::ManualClock clock(DateTime::Of(2030, 1, 1));
    const char* data = R"([{"CharacterStatDesignId":4,"Seconds":60},{"CharacterStatDesignId":1,"Seconds":120}])";
    Crew->TrainingData = data;
    EXPECT_EQ(Crew->ModifyTrainingData(clock.Now, false), "");
    EXPECT_TRUE(Crew->IsTrainingFinished());
    Crew->TrainingDesignId = 1;
    Crew->TrainingEndDate = clock.Now.AddSeconds(500);
    EXPECT_FALSE(Crew->IsTrainingFinished());
    EXPECT_EQ(Crew->TrainingTimeRemaining(), 500);
    EXPECT_EQ(Crew->ModifyTrainingData(clock.Now, false),
              R"([{"CharacterStatDesignId":4,"Seconds":60},{"CharacterStatDesignId":0,"Seconds":120}])");
    EXPECT_EQ(Crew->ModifyTrainingData(clock.Now.AddSeconds(20), false), data);

    for (int i = 0; i < 50; ++i) {
        const int increase = Crew->CalculateStatIncrease(4);
        EXPECT_GE(increase, 2);  // a quarter of nine outcomes, and never more than the training allows
        EXPECT_LE(increase, 8);
    }
    Crew->HpImprovement = 98;
    EXPECT_LE(Crew->CalculateStatIncrease(4), 2);
    Crew->RepairImprovement = 2;
    EXPECT_EQ(Crew->CalculateStatIncrease(4), 0);
    EXPECT_EQ(Crew->TrainingStatDic().size(), 1u);
}

}  // namespace SharedModel
