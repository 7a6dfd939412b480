#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

struct StarSystem;

// How much of a star system a player has explored.
struct UserStarSystem : BaseModel {
    int UserId = 0;
    int StarSystemId = 0;
    int ExplorationPercentage = 0;

    const SharedModel::StarSystem* StarSystem() const;
    static std::shared_ptr<UserStarSystem> CreateUserStarSystem(int userId, int starSystemId);
    RECORD

    // ---- Named, but read by nobody ----
    // Up to 100.
    void IncreaseExplorationPercentage(int amount);
};

}  // namespace SharedModel
