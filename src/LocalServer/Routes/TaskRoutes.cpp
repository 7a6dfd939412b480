#include "LocalServer/Economy.h"
#include "LocalServer/Objectives.h"
#include "LocalServer/Routes.h"
#include "LocalServer/Settle.h"
#include "SharedModel/Apis/MissionMessages.h"
#include "SharedModel/Models/Designs/AchievementDesign.h"
#include "SharedModel/Models/Designs/Planet.h"

namespace LocalServer {

static constexpr const char* NotYet = "This is not finished yet.";

void ServeTasks(Router& router) {
    router.Serve<CollectTaskRewardRequest>([](Call& call, const auto& request, auto& response) {
        Player& me = call.Me();
        const std::shared_ptr<ORVTask> held = call.Ship().UserTasks.Get(request.TaskId);
        if (!held) {  // a drone came home meanwhile, and has brought everything
            response.DeletedTaskId = request.TaskId;
            return;
        }
        ORVTask& task = *held;
        Require(task.IsReadyForCollectReward(), task.Collected() ? "Reward collected." : NotYet);
        Receive(me, task.TaskReward());
        me.Touch(task).TaskStatus = TaskStatus::RewardCollected;
    });
    router.Serve<AcceptTaskRequest>([](Call& call, const auto& request, auto&) {
        const bool isHeld = std::ranges::any_of(call.Ship().UserTasks, [&](const auto& entry) {
            return entry.second->TaskDesignId == request.TaskDesignId;
        });
        Require(isHeld, "This task is not open to you.");  // what is open was handed out already
    });
    router.Serve<ProgressUiObjectiveRequest>([](Call& call, const auto& request, auto&) {
        Progress(call.Me(), ObjectiveType::UiOperation, static_cast<int>(request.TargetMenuPanel));
    });
    router.Serve<AcceptMiningResourceTaskRequest>([](Call& call, const auto& request, auto&) {
        const Ship& ship = call.Ship();
        Require(ship.CurrentPlanetId == request.PlanetId && !ship.IsTravelling(), "Your ship is not there.");
        Require(!OrBlank(Planet::FindById(request.PlanetId)).PlanetResources.empty(), "There is nothing to mine here.");
        for (const auto& [id, task] : ship.UserTasks)
            Require(task->Argument != request.PlanetId, "A drone is at work on this planet.");
        RequireDrone(ship);
        auto task = std::make_shared<ORVTask>();
        task->TaskDesignId = Constant::MiningResourceTaskDesignId;
        task->TaskStatus = TaskStatus::OnGoing;
        task->Argument = request.PlanetId;
        call.Me().Add(task);
        Progress(call.Me(), ObjectiveType::DeployMiningDroneCount);
    });
    router.Serve<CollectAchievementRewardRequest>([](Call& call, const auto& request, auto&) {
        const AchievementDesign& design =
            Found(AchievementDesign::FindById(request.AchievementDesignId), "There is no such achievement.");
        const std::shared_ptr<Achievement> achievement = design.CacheRelatedAchievement();
        Require(achievement && design.IsAvailable() && achievement->IsCollectable(),
                achievement && achievement->Collected ? "Reward collected." : NotYet);
        call.Touch(*achievement).Collected = true;
        Receive(call.Me(), achievement->TaskReward());
        Progress(call.Me(), ObjectiveType::CollectAchievementReward);
    });
}

}  // namespace LocalServer
