#include "SharedModel/Models/User/UserUnlocks.h"

#include <algorithm>

#include "Core/Strings.h"
#include "SharedModel/Helpers/IdList.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Designs/ShipSkinDesign.h"
#include "SharedModel/Models/Designs/TaskDesign.h"
#include "SharedModel/Models/ORVTask.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

bool UserUnlocks::IsMissionFinished(int missionDesignId) const {
    const auto finished = Core::SplitKeepEmpty(Self().CompletedMissionDesigns, ',');
    return std::ranges::find(finished, std::to_string(missionDesignId)) != finished.end();
}

bool UserUnlocks::TryMarkMissionAsFinished(int missionDesignId) {
    if (IsMissionFinished(missionDesignId)) return false;
    std::string& finished = Self().CompletedMissionDesigns.Edit();
    finished += (finished.empty() ? "" : ",") + std::to_string(missionDesignId);
    return true;
}

std::vector<int> UserUnlocks::CompletedMissionDesignIds() const { return ParseIds(Self().CompletedMissionDesigns); }

std::vector<int> UserUnlocks::UnlockedShipDesignIdsList() const { return ParseIds(Self().UnlockedShipDesignIds); }

std::vector<int> UserUnlocks::UnlockedShipSkinDesignIdsList() const { return ParseIds(Self().UnlockedShipSkinIds); }

template <class T>
static std::vector<const T*> DesignsOf(const std::vector<int>& ids) {
    std::vector<const T*> designs;
    for (int id : ids)
        if (const T* design = T::FindById(id)) designs.push_back(design);
    return designs;
}

bool UserUnlocks::HasUnlockedShipDesign(int shipDesignId) const {
    if (shipDesignId == 0) return true;
    const std::vector<int> ids = UnlockedShipDesignIdsList();
    return std::ranges::find(ids, shipDesignId) != ids.end() && ShipDesign::FindById(shipDesignId);
}

bool UserUnlocks::SetTutorialStatus(int tutorialStatus) {
    if (IsTutorialStatusChecked(tutorialStatus)) return false;
    Self().TutorialStatus |= tutorialStatus;
    return true;
}

bool UserUnlocks::IsTutorialStatusChecked(int tutorialStatus) const {
    return (Self().TutorialStatus & tutorialStatus) != 0;
}

// ---- Named, but read by nobody ----

std::vector<const ShipDesign*> UserUnlocks::UnlockedShipDesigns() const {
    return DesignsOf<ShipDesign>(UnlockedShipDesignIdsList());
}

std::vector<const ShipSkinDesign*> UserUnlocks::UnlockedShipSkinDesigns() const {
    return DesignsOf<ShipSkinDesign>(UnlockedShipSkinDesignIdsList());
}

bool UserUnlocks::RemoveTutorialStatus(int tutorialStatus) {
    if (!IsTutorialStatusChecked(tutorialStatus)) return false;
    Self().TutorialStatus &= ~tutorialStatus;
    return true;
}

std::vector<int> UserUnlocks::ImpactedUserTasksByObjectiveType(const List<ORVTask>& currentTasks,
                                                               ObjectiveType objectiveType) {
    std::vector<int> ids;
    for (const std::shared_ptr<ORVTask>& task : Each(currentTasks))
        if (const TaskDesign* design = task->TaskDesign(); design && design->ObjectiveType == objectiveType)
            ids.push_back(task->Id);
    return ids;
}

}  // namespace SharedModel
