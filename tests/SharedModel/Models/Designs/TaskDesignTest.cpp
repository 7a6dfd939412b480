#include "SharedModel/Models/Designs/TaskDesign.h"

#include <gmock/gmock.h>

#include "SharedModel/Models/Designs/Background.h"
#include "SharedModel/Models/Designs/NpcDesign.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/ParseObject.h"
#include "SharedModel/TestDesigns.h"

namespace SharedModel {

TEST(TaskDesign, CountsOnlyItsArguments) {
    TaskDesign task;
    task.ObjectiveType = ObjectiveType::UseItemCount;
    const struct {
        const char *Counted, *Argument;
        bool Counts;
    } cases[] = {{"12, 15", "15", true}, {"12, 15", "12", true}, {"12, 15", "1", false}, {"12, 15", "", false},
                 {"", "", true},         {" ", "7", true},       {"a", "A", false}};
    for (const auto& [counted, argument, counts] : cases) {
        task.ObjectiveArgument = counted;
        EXPECT_EQ(task.CanProgress(ObjectiveType::UseItemCount, argument), counts) << counted << "/" << argument;
        EXPECT_FALSE(task.CanProgress(ObjectiveType::Scan, argument));
    }
}

TEST(Planet, KnowsItsMoonsAndPictures) {
    InstallDesigns<Planet>(R"({
        "1":{"Id":1,"StarSystemId":9,"OrbitDistance":25,
             "Metadata":{"BaseTextureAssetId":7,"CloudTextureAssetId":7,"ShadowMaskAssetId":3}},
        "2":{"Id":2,"StarSystemId":9,"ParentPlanetId":1},"3":{"Id":3,"StarSystemId":8}})");
    const Planet* planet = Planet::FindById(1);
    EXPECT_EQ(planet->OrbitDistanceSecond(), 2);
    EXPECT_THAT(planet->SubPlanets(), testing::ElementsAre(Planet::FindById(2)));
    EXPECT_THAT(Planet::GetPlanetByStarSystemId(9), testing::ElementsAre(planet, Planet::FindById(2)));
    EXPECT_THAT(planet->GetPreloadAssetIdSet(), testing::ElementsAre(7, 3));
    EXPECT_TRUE(Planet::FindById(2)->GetPreloadAssetIdSet().empty());
}

TEST(Planet, GivesOneOfEachThingMined) {
    EXPECT_EQ(Planet::CalculateMiningReward({}).ToParseString(false), "");
    EXPECT_EQ(Planet::CalculateMiningReward({{5, 3e9, 40}, {6, 0, 40}}).ToParseString(false), "item:5x1");
}

TEST(NpcDesign, AlwaysHasALook) {
    EXPECT_NE(NpcDesign().ToJson().find(R"("CharacterLookJson":{})"), std::string::npos);
    const auto npc = Core::FromJson<NpcDesign>(R"({"CharacterLookJson":null,"Name":"Ivo"})");
    EXPECT_EQ(npc->CharacterLookJson.ToJson(), "{}");
    EXPECT_EQ(npc->Name, "Ivo");
}

TEST(Background, KeepsItsApprovalToItself) {
    const auto background = Core::FromJson<Background>(R"({"ApprovalFlags":4,"BackgroundName":"Dusk","HazardType":2})");
    EXPECT_EQ(background->ApprovalFlags, ApprovalStatus::NONE);
    EXPECT_EQ(background->HazardType, HazardType::Fire);
    EXPECT_EQ(background->ToJson().find("ApprovalFlags"), std::string::npos);
}

}  // namespace SharedModel
