#include "SharedModel/Models/Galaxy/UserStarSystem.h"

#include "SharedModel/Models/Designs/StarSystem.h"

namespace SharedModel {

DESCRIBE(UserStarSystem, BaseModel)
    MEMBERS(UserId, StarSystemId, ExplorationPercentage)
END

const SharedModel::StarSystem* UserStarSystem::StarSystem() const {
    return SharedModel::StarSystem::FindById(StarSystemId);
}

std::shared_ptr<UserStarSystem> UserStarSystem::CreateUserStarSystem(int userId, int starSystemId) {
    auto created = std::make_shared<UserStarSystem>();
    created->UserId = userId, created->StarSystemId = starSystemId;
    return created;
}

// ---- Named, but read by nobody ----

void UserStarSystem::IncreaseExplorationPercentage(int amount) {
    ExplorationPercentage = std::min(ExplorationPercentage + amount, 100);
}

}  // namespace SharedModel
