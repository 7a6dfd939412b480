#pragma once
#include <memory>
#include <vector>

#include "Orvane2/Services/Others.h"

namespace SharedModel {
struct MissionDesign;
struct StoryNode;
}  // namespace SharedModel

namespace Orvane2 {

struct Story {
    virtual ~Story() = default;
    // How the story goes on after the battle that ended, mission or not.
    virtual void StoreStoryNodeFromFinaliseBattle(int battleId,
                                                  const std::vector<std::shared_ptr<SharedModel::StoryNode>>& nodes) {}
    virtual bool GoesOnAtHome() const { return false; }                      // that has not been told yet
    virtual void RunCachedStoryNodeList() {}                                 // tells it, when the player has arrived
    virtual void QueryMission(const SharedModel::MissionDesign& mission) {}  // opens it
    // What comes before a task is told once on this device.
    virtual void QueryPreMission(int taskId, const SharedModel::MissionDesign& mission) {}
    virtual void RunCachedGuide() {}    // which a story has set aside for its battle
    virtual void ClearMissionData() {}  // when the game starts anew
};

}  // namespace Orvane2
