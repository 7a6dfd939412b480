#include <gtest/gtest.h>

#include "SharedModel/Models/Designs/TaskDesign.h"
#include "SharedModel/Models/ORVTask.h"
#include "SharedModel/TestDesigns.h"
#include "SharedModel/TestPlayer.h"

namespace SharedModel {

static const DateTime Noon = DateTime::Of(2026, 5, 1, 12);

// Tasks of a signed-in player; each is told by design and, for parts, by the container's id.
struct TaskTest : testing::Test, TestPlayer {
    TaskTest() {
        InstallDesigns<TaskDesign>(R"({
            "1":{"Id":1,"TaskCategory":1,"ObjectiveAmount":5,"AvailableTo":"2026-05-01T11:59:00Z"},
            "2":{"Id":2,"TaskCategory":11,"ObjectiveAmount":9,"AvailableTo":"2026-06-01T00:00:00Z"},
            "3":{"Id":3,"TaskCategory":7},
            "4":{"Id":4,"PreviousTaskId":1},
            "5":{"Id":5,"PreviousTaskId":6},
            "6":{"Id":6,"PreviousTaskId":5}})");
    }
    ORVTask& Add(int id, int designId, std::optional<int> parentId = {}) {
        auto task = std::make_shared<ORVTask>();
        task->Id = id;
        task->TaskDesignId = designId;
        task->ParentTaskId = parentId;
        return *PlayerShip->UserTasks.Set(id, task);
    }
    Core::ManualClock Clock{Noon};
};

TEST_F(TaskTest, IsReadyAtItsGoal) {
    ORVTask& task = Add(1, 1);
    const struct {
        int Progress;
        TaskStatus Status;
        bool IsReady;
    } cases[] = {
        {4, TaskStatus::OnGoing, false},
        {5, TaskStatus::OnGoing, true},
        {9, TaskStatus::Expired, true},
        {9, TaskStatus::RewardCollected, false},
    };
    for (const auto& [progress, status, isReady] : cases) {
        task.ProgressValue = progress;
        task.TaskStatus = status;
        EXPECT_EQ(task.IsReadyForCollectReward(), isReady) << progress;
    }
    task.TaskStatus = TaskStatus::OnGoing;
    EXPECT_TRUE(task.IsCompleted()) << "its time is over";
    EXPECT_FALSE(Add(2, 77).IsReadyForCollectReward()) << "without a design";
}

TEST_F(TaskTest, BeginsAnewWithTheDayOrTheMonth) {
    const DateTime lastNight = DateTime::Of(2026, 12, 31, 23), newYear = DateTime::Of(2027, 1, 1);
    TaskDesign task;
    const auto endOf = [&](TaskCategory category, DateTime at) {
        task.TaskCategory = category;
        return task.EndOfRound(at);
    };
    EXPECT_EQ(endOf(TaskCategory::Daily, lastNight), newYear);
    EXPECT_EQ(endOf(TaskCategory::Daily, Noon), DateTime::Of(2026, 5, 2));
    EXPECT_EQ(endOf(TaskCategory::BattlePassSeason, lastNight), newYear);
    EXPECT_EQ(endOf(TaskCategory::BattlePassSeason, Noon), DateTime::Of(2026, 6, 1));
    EXPECT_EQ(endOf(TaskCategory::Global, Noon), std::nullopt);
}

TEST_F(TaskTest, MiningTakesItsTime) {
    ORVTask& task = Add(1, 2);
    task.ProgressValue = 2;
    task.AcceptDate = Noon.AddMinutes(-209);
    EXPECT_FALSE(task.IsReadyForCollectReward());
    EXPECT_EQ(task.ProgressValue, 2);
    task.AcceptDate = Noon.AddMinutes(-210);
    EXPECT_TRUE(task.IsReadyForCollectReward());
    EXPECT_EQ(task.ProgressValue, 9);
}

TEST_F(TaskTest, ContainerNeedsAllItsParts) {
    ORVTask& container = Add(1, 3);
    EXPECT_TRUE(container.IsReadyForCollectReward());
    ORVTask& part = Add(2, 1, 1);
    EXPECT_FALSE(container.IsReadyForCollectReward());
    part.ProgressValue = 5;
    EXPECT_TRUE(container.IsReadyForCollectReward());
    part.TaskStatus = TaskStatus::RewardCollected;
    EXPECT_FALSE(container.IsReadyForCollectReward());
}

TEST_F(TaskTest, ContainersThatHoldEachOtherAreNeverReady) {
    ORVTask& container = Add(1, 3, 2);
    Add(2, 3, 1);
    EXPECT_FALSE(container.IsReadyForCollectReward());
}

TEST_F(TaskTest, ShowsOnceThePreviousTaskIsFinished) {
    ORVTask& task = Add(1, 4);
    EXPECT_TRUE(task.ShouldShowFromVisualString()) << "the player has no record of the previous task";
    ORVTask& previous = Add(2, 1);
    previous.TaskStatus = TaskStatus::OnGoing;
    EXPECT_FALSE(task.ShouldShowFromVisualString());
    previous.TaskStatus = TaskStatus::Finished;
    EXPECT_TRUE(task.ShouldShowFromVisualString());

    Add(5, 5).TaskStatus = TaskStatus::Finished;
    ORVTask& loop = Add(6, 6);
    loop.TaskStatus = TaskStatus::Finished;
    EXPECT_TRUE(loop.ShouldShowFromVisualString()) << "its chain leads back to itself";
}

}  // namespace SharedModel
