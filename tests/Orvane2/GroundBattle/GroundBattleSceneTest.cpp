#include "Orvane2/GroundBattle/GroundBattleSceneController.h"

#include "Orvane2/Api/MissionOperations.h"
#include "Orvane2/Characters/CharacterEntityGroundBattle.h"
#include "Orvane2/GroundBattle/GroundBattleSceneUIController.h"
#include "Orvane2/Home/HomeTest.h"
#include "Orvane2/Ships/Selection.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/GameLogic/BattleDigest.h"
#include "SharedModel/GroundBattleLogic/GroundBattleLogic.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/UserMission.h"

namespace Orvane2 {
namespace {

// The cellar of Copper Kettle, where something eats the flour.
struct GroundBattleSceneTest : HomeTest {
    static constexpr int Flour = 2;

    template <class T>
    T Answered(Engine::Operation<T> operation) {
        EXPECT_TRUE(Becomes([&] { return operation.IsComplete(); }));
        return operation.await_resume();
    }
    void GoDown(size_t party) {
        ComeHome("captain");
        const auto accepted = Answered(AcceptMission(Flour));
        ASSERT_TRUE(accepted.IsSuccess) << accepted.Message;
        std::vector<int> crew;
        for (const auto& member : *Record().Characters)
            if (crew.size() < party && Record().GetCharacterLayout(member->Id)) crew.push_back(member->Id);
        const auto* const mission = DataController::Instance()->GetUserMissionByMissionDesignId(Flour);
        ASSERT_TRUE(mission);
        const auto answer = Answered(SendSelectedOption(Flour, "cellar", mission->Id, crew));
        ASSERT_TRUE(answer.IsSuccess) << answer.Message;
        DataController::Instance()->GroundBattleResponse = answer.Response->GroundBattleData;
        alone = Core::FromJson<SharedModel::OfflineMatchMakingResponse>(answer.Response->GroundBattleData->ToJson());
        LoadGameScene("GroundBattleScene");
        ASSERT_TRUE(Becomes([] { return GroundBattleSceneUIController::Instance() != nullptr; }));
        canvas = &GroundBattleSceneUIController::Instance()->Object();
        world.Steps(2, 0.02);
    }
    static SharedModel::BattleDigest Now(SharedModel::GroundBattleLogic& battle) {
        return SharedModel::BattleDigest::Of(battle.State());
    }

    std::shared_ptr<SharedModel::OfflineMatchMakingResponse> alone;
};

TEST_F(GroundBattleSceneTest, ABattleThatIsWatchedTakesTheSameCourseAndLeadsHome) {
    ASSERT_NO_FATAL_FAILURE(GoDown(3));
    SharedModel::BattleCourse unseen, seen;
    SharedModel::GroundBattleLogic fight(alone->Battle, alone->BattleShipDetails);
    while (!fight.IsEnd()) {
        fight.RunFrame();
        if (fight.State().IsSecondFrame()) unseen.push_back(Now(fight));
    }
    GroundBattleSceneController& scene = *GroundBattleSceneController::Instance();
    scene.BattleFrameHandler().OnBattleTimerUpdated.Add([&](float) {
        if (scene.GameLogic().State().IsSecondFrame()) seen.push_back(Now(scene.GameLogic()));
    });
    std::optional<ResultPanelType> result;
    scene.BattleEnded.Add([&](ResultPanelType end) { result = end; });
    world.Steps(20, 0.05);
    SavePicture("ground", 1280, 720);
    SavePicture("ground-phone", 844, 390);
    Engine::Canvas::SetScreen({1920, 1080});
    for (int i = 0; i < 4000 && !result; ++i) {
        world.Steps(1, i % 3 ? 0.1 : 0.03);  // at any frame rate
        if (i % 25 == 0 && i < 200) SavePicture("ground-" + std::to_string(i), 1280, 720);
    }
    ASSERT_TRUE(result);
    EXPECT_EQ(SharedModel::DifferenceBetween(seen, SharedModel::TextOf(unseen)), "");
    for (const std::string& line : world.Log) EXPECT_EQ(line.find("A view"), std::string::npos) << line;

    const auto tapText = [&] { return canvas->Find("Tap")->Get<Engine::Label>()->Text(); };
    EXPECT_EQ(tapText(), "Waiting for server");
    ASSERT_TRUE(Becomes([&] { return tapText() == "Tap to continue"; }));
    world.Steps(15, 0.1);
    SavePicture("ground-end", 1280, 720);
    Engine::Canvas::SetScreen({1920, 1080});
    world.Steps(1);
    Tap({960, 540});
    EXPECT_TRUE(Becomes([] { return MainSceneController::Instance() != nullptr; }));
}

}  // namespace
}  // namespace Orvane2
