#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

struct ORVTask;
struct ShipDesign;
struct ShipSkinDesign;
enum class ObjectiveType : int;

// What a player has unlocked and completed.
struct UserUnlocks {
    bool IsMissionFinished(int missionDesignId) const;
    // False where it is finished already.
    bool TryMarkMissionAsFinished(int missionDesignId);
    std::vector<int> CompletedMissionDesignIds() const;

    std::vector<int> UnlockedShipDesignIdsList() const;
    std::vector<int> UnlockedShipSkinDesignIdsList() const;
    // Design 0 counts as unlocked.
    bool HasUnlockedShipDesign(int shipDesignId) const;

    // Sets all the bits, or none where one of them is set.
    bool SetTutorialStatus(int tutorialStatus);
    bool IsTutorialStatusChecked(int tutorialStatus) const;

    // ---- Named, but read by nobody ----
    std::vector<const ShipDesign*> UnlockedShipDesigns() const;
    std::vector<const ShipSkinDesign*> UnlockedShipSkinDesigns() const;
    // Clears all the bits; false where none is set.
    bool RemoveTutorialStatus(int tutorialStatus);
    // The ids of the tasks with such an objective.
    static std::vector<int> ImpactedUserTasksByObjectiveType(const List<ORVTask>& currentTasks,
                                                             ObjectiveType objectiveType);
    TOPIC_OF(ORVUser)
};

}  // namespace SharedModel
