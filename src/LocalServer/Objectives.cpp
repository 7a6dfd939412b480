#include "LocalServer/Objectives.h"

#include "LocalServer/Speaker.h"
#include "SharedModel/Models/Designs/AchievementDesign.h"

namespace LocalServer {

void Progress(Player& player, ObjectiveType objective, int argument, int amount) {
    const SpeakerScope speaks(player);  // whose purse and crew the conditions of a task mean
    const std::string name = argument ? std::to_string(argument) : "";
    Ship& ship = player.Ship();
    for (const auto& [id, task] : ship.UserTasks) {
        if (task->TaskStatus != TaskStatus::OnGoing || !ship.CanProgressTask(*task, name, objective)) continue;
        const int goal = task->TaskDesign()->ObjectiveAmount;
        task->ProgressValue = std::min(task->ProgressValue + amount, goal);
        if (task->ProgressValue >= goal) task->TaskStatus = TaskStatus::Finished;
        player.Touch(*task);
    }
    for (const auto& [id, achievement] : ship.UserAchievements) {
        const AchievementDesign& design = OrBlank(achievement->AchievementDesign());
        const bool counts = design.ObjectiveType == objective && !achievement->Collected &&
                            (!design.ObjectiveArgument || *design.ObjectiveArgument == argument);
        if (counts) player.Touch(*achievement).ProgressValue += amount;
    }
}

// The goal of a rank is reached from above.
static constexpr int WorstRank = 1'000'000;

void BeginRounds(Player& player, DateTime lastHere) {
    const DateTime now = Core::Clock::UtcNow();
    const bool isNewYear = lastHere.Year() != now.Year();
    if (!isNewYear && lastHere.Month() == now.Month()) return;
    for (const auto& [id, achievement] : player.Ship().UserAchievements) {
        const AchievementDesign& design = OrBlank(achievement->AchievementDesign());
        const bool isOver =
            design.DurationType == DurationType::Monthly || (design.DurationType == DurationType::Yearly && isNewYear);
        if (!isOver || achievement->IsCollectable()) continue;  // what is reached waits for its player
        player.Touch(*achievement).ProgressValue = design.IsRankRelated() ? WorstRank : 0;
        achievement->Collected = false;
    }
}

static bool IsHandedOut(const TaskDesign& design, DateTime now) {
    return design.TaskCategory != TaskCategory::MiningResource && design.AvailableFrom <= now &&
           now <= design.AvailableTo;
}

// Who comes with a bigger ship has a past. It does not count for a month or a year.
static int DoneBefore(Player& player, const AchievementDesign& design) {
    const Ship& ship = player.Ship();
    const ORVUser& user = player.User();
    const bool isOfARound = design.DurationType == DurationType::Monthly || design.DurationType == DurationType::Yearly;
    if (ship.ShipLevel() <= 1 || isOfARound) return 0;
    switch (design.ObjectiveType) {
        case ObjectiveType::UpgradeShip: return ship.ShipLevel() - 1;
        case ObjectiveType::WinPVPBattles: return user.PVPAttackWins;
        case ObjectiveType::RecruitCrew: return static_cast<int>(Each(ship.Characters).size());
        case ObjectiveType::DoResearch: return static_cast<int>(Each(ship.Researches).size());
        case ObjectiveType::CompleteMission: return static_cast<int>(user.CompletedMissionDesignIds().size());
        case ObjectiveType::CreateOrJoinAlliance: return user.AllianceId.has_value();
        default: return 0;
    }
}

void HandOutTasks(Player& player) {
    Ship& ship = player.Ship();
    const DateTime now = Core::Clock::UtcNow();
    std::map<int, ORVTask*> tasks;
    for (const auto& [id, task] : ship.UserTasks) tasks[task->TaskDesignId] = task.get();
    for (const TaskDesign* design : TaskDesign::AllDesignsList()) {
        if (!IsHandedOut(*design, now)) continue;
        ORVTask* task = tasks[design->Id];
        // What is finished waits for its player.
        const auto end = task ? design->EndOfRound(task->AcceptDate) : std::nullopt;
        if (task && !(end && *end <= now && task->TaskStatus != TaskStatus::Finished)) continue;
        if (!task) {
            auto accepted = std::make_shared<ORVTask>();
            accepted->TaskDesignId = design->Id;
            task = &player.Add(accepted);
        }
        // Who comes with a bigger ship has learnt the first steps long ago.
        const bool isKnown = design->TaskCategory == TaskCategory::Tutorial && ship.ShipLevel() > 1;
        task->ProgressValue = 0;
        task->TaskStatus = isKnown ? TaskStatus::RewardCollected : TaskStatus::OnGoing;
        task->AcceptDate = now;
        player.Touch(*task);
    }
    for (const AchievementDesign* design : AchievementDesign::AllDesignsList()) {
        const auto isHeld = [&](const auto& entry) { return entry.second->AchievementDesignId == design->Id; };
        if (std::ranges::any_of(ship.UserAchievements, isHeld)) continue;
        auto achievement = std::make_shared<Achievement>();
        achievement->AchievementDesignId = design->Id;
        achievement->ProgressValue = design->IsRankRelated() ? WorstRank : DoneBefore(player, *design);
        player.Add(achievement);
    }
}

}  // namespace LocalServer
