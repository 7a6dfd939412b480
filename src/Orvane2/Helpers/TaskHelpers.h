#pragma once
#include "Core/DateTime.h"
#include "Engine/Routine.h"

// What task lists, achievements, the tutorial and stories have in common.
namespace SharedModel {
struct Achievement;
struct CharacterStatDesign;
struct ORVTask;
struct StoryLinkage;
enum class StatsEnhancementType : int;
}  // namespace SharedModel

namespace Orvane2 {

namespace AchievementHelper {

// Those that the tutorial leads to and that are not collected yet, in their order.
std::vector<std::shared_ptr<SharedModel::Achievement>> GetAchievementTasks();
// Where the ship has too little room for the reward, the player is asked first. True when it was claimed.
Engine::Operation<bool> AchievementClaim(int achievementDesignId);

}  // namespace AchievementHelper

namespace TaskGuideCollectHelper {

Engine::Operation<bool> TaskCollect(int taskId);
// Where the ship has too little room for the reward, the player is asked first.
Engine::Operation<bool> AskAndCollect(int taskId);
// Those of a day end with it. Nobody wants to know what happens in many years.
std::optional<Core::DateTime> EndOf(const SharedModel::ORVTask& task);
// Leads the player to what the task is about, which may lie on another planet. `begun` is called on the way.
void TaskGuide(int taskDesignId, const std::function<void()>& begun);

}  // namespace TaskGuideCollectHelper

// Whoever has never fought another captain. Until then nobody but the guide comes by himself.
bool IsNewcomer();

// ---- Named, but read by nobody ----
// Whether the player meets what an option of a story asks for.
bool PlayerCanChooseOption(const SharedModel::StoryLinkage& option);
// The stat of crew members that items of a type strengthen; null for other types.
const SharedModel::CharacterStatDesign* ToCharacterStatDesign(SharedModel::StatsEnhancementType type);

}  // namespace Orvane2
