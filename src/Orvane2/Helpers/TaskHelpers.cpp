#include "Orvane2/Helpers/TaskHelpers.h"

#include <algorithm>
#include <set>

#include "Core/Numbers.h"
#include "Core/Strings.h"
#include "Orvane2/Alerts/GameAlerts.h"
#include "Orvane2/Api/MissionOperations.h"
#include "Orvane2/Services/Galaxy.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Services/Story.h"
#include "SharedModel/DesignManagers/MissionDesignManager.h"
#include "SharedModel/DesignManagers/SharedManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Achievement.h"
#include "SharedModel/Models/Designs/AchievementDesign.h"
#include "SharedModel/Models/Designs/CharacterStatDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "SharedModel/Models/Designs/TaskDesign.h"
#include "SharedModel/Models/ORVTask.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/Story/StoryNode.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace Orvane2 {

using namespace SharedModel;
using Engine::Operation;
using TenvoEngine::AlertController;

static std::shared_ptr<Ship> PlayersShip() { return Services().Client->Ship(); }

// ---- Achievements ----

std::vector<std::shared_ptr<Achievement>> AchievementHelper::GetAchievementTasks() {
    std::vector<std::shared_ptr<Achievement>> tasks;
    if (!PlayersShip()) return tasks;
    for (const auto& [id, achievement] : PlayersShip()->UserAchievements) {
        const auto tags = OrBlank(achievement->AchievementDesign()).TagsList();
        if (!achievement->Collected && tags && std::ranges::find(*tags, "guide") != tags->end())
            tasks.push_back(achievement);
    }
    std::ranges::stable_sort(tasks, {},
                             [](const auto& achievement) { return achievement->AchievementDesign()->OrderIndex; });
    return tasks;
}

// What does not fit goes into the mail, if the player wants that.
static Operation<bool> AgreesToCollect(ParseObject reward) {
    ParseObject uncollected, collectable;
    const bool hasRoom = PlayersShip() && PlayersShip()->HasEnoughCapacity(reward, uncollected, collectable);
    co_return hasRoom || co_await ShowRewardCapacityAlert();
}

Operation<bool> AchievementHelper::AchievementClaim(int achievementDesignId) {
    const auto reward = ParseObject::Parse(OrBlank(AchievementDesign::FindById(achievementDesignId)).RewardString);
    if (!co_await AgreesToCollect(reward)) co_return false;
    const bool isClaimed = (co_await CollectAchievement(achievementDesignId)).IsSuccess;
    if (isClaimed) Others().Guide->PlayerActionIn(Guide::Action::CollectAchievement);
    co_return isClaimed;
}

// ---- Tasks ----

// What the guide tells at last belongs to the pay of his last errand, also for whoever did it without him.
static void SayFarewellAfter(const TaskDesign& errand) {
    const bool isLast = errand.TaskCategory == TaskCategory::Tutorial &&
                        !std::ranges::count(TaskDesign::AllDesignsList(), errand.Id, &TaskDesign::PreviousTaskId);
    const MissionDesign* const guide = isLast ? errand.GuideMissionDesign() : nullptr;
    if (guide && guide != Others().Guide->CurrentGuide()) Others().Guide->StartGuide(*guide);
}

Operation<bool> TaskGuideCollectHelper::TaskCollect(int taskId) {
    const auto task = PlayersShip() ? PlayersShip()->UserTasks.Get(taskId) : nullptr;
    const auto answer = co_await CollectTaskReward(taskId);
    if (answer.Response && PlayersShip()) PlayersShip()->UserTasks.Erase(answer.Response->DeletedTaskId);
    if (answer.IsSuccess && task) SayFarewellAfter(OrBlank(task->TaskDesign()));
    co_return answer.IsSuccess;
}

Operation<bool> TaskGuideCollectHelper::AskAndCollect(int taskId) {
    const auto task = PlayersShip() ? PlayersShip()->UserTasks.Get(taskId) : nullptr;
    co_return (!task || co_await AgreesToCollect(task->TaskReward())) && co_await TaskCollect(taskId);
}

std::optional<DateTime> TaskGuideCollectHelper::EndOf(const ORVTask& task) {
    constexpr double Decade = 3650;  // what has no end is given one far away
    const TaskDesign& design = OrBlank(task.TaskDesign());
    const DateTime now = SharedManager::CurrentTime();
    const bool waits = task.TaskStatus == TaskStatus::Finished;  // for its player, also when the next day comes
    if (const auto end = design.EndOfRound(now); end && !waits) return end;
    if ((design.AvailableTo - now).TotalDays() > Decade) return std::nullopt;
    return design.AvailableTo;
}

static Engine::Routine SuggestTravel(int planetId) {
    if (co_await ShowSuggestTravelToPlanet(planetId)) Others().Galaxy->TravelToPlanet(planetId);
}

// The missions that complete the task and that the player may play.
static MissionDesignManager::Missions MissionsOf(const TaskDesign& task) {
    MissionDesignManager::Missions missions;
    if (task.ObjectiveType != ObjectiveType::CompleteMission) return missions;
    std::set<int> ids;
    for (const std::string_view id : Core::SplitKeepEmpty(task.ObjectiveArgument, ','))
        if (const auto number = Core::TryParseInt(id)) ids.insert(*number);
    for (const MissionDesign* const mission : MissionDesign::AllDesignsList())
        if (ids.contains(mission->Id)) missions.push_back(mission);
    return MissionDesignManager::MeetUserRequirement(missions);
}

// Null where nothing more can be done than to read what the task says.
static const MissionDesign* GuideOf(const TaskDesign& task, const MissionDesignManager::Missions& missions) {
    const bool needsMission =
        task.ObjectiveType == ObjectiveType::CompleteMission && !task.ObjectiveArgument.IsNullOrEmpty();
    return needsMission && missions.empty() ? nullptr : task.GuideMissionDesign();
}

void TaskGuideCollectHelper::TaskGuide(int taskDesignId, const std::function<void()>& begun) {
    const TaskDesign& task = OrBlank(TaskDesign::FindById(taskDesignId));
    const MissionDesignManager::Missions missions = MissionsOf(task);
    if (const MissionDesign* const guide = GuideOf(task, missions)) {
        Others().Guide->EndGuide();
        const int here = PlayersShip()->CurrentPlanetId;
        const bool isHere = std::ranges::find(missions, here, &MissionDesign::PlanetId) != missions.end();
        if (missions.empty() || isHere) Others().Story->QueryMission(*guide);
        else SuggestTravel(missions.front()->PlanetId.value_or(0));
    } else {
        AlertController::ShowBasicAlert(task.Name, Translate(task.Description));
    }
    begun();
}

// ---- Others ----

bool IsNewcomer() {
    const ORVUser& user = *Services().Client->User();
    return user.PVPAttackWins + user.PVPAttackLosses + user.PVPAttackDraws == 0;
}

// ---- Named, but read by nobody ----

bool PlayerCanChooseOption(const StoryLinkage& option) {
    const auto ship = PlayersShip();
    return ship && option.CanBeChosen(*ship);
}

const CharacterStatDesign* ToCharacterStatDesign(StatsEnhancementType type) {
    using Type = StatsEnhancementType;
    static const Core::OrderedMap<Type, int> ids = {{Type::Health, 4},         {Type::Damage, 1},
                                                    {Type::Pilot, 13},         {Type::Engineering, 11},
                                                    {Type::Weapon, 12},        {Type::Science, 14},
                                                    {Type::Stamina, 5},        {Type::Ability, 15},
                                                    {Type::FireResistance, 7}, {Type::BiologicalDamageResistance, 8},
                                                    {Type::EMPResistance, 9},  {Type::ColdResistance, 10}};
    const int* const id = ids.Find(type);
    return id ? CharacterStatDesign::FindById(*id) : nullptr;
}

}  // namespace Orvane2
