#include "SharedModel/Models/Galaxy/UserStarSystem.h"

namespace SharedModel {

DESCRIBE(UserStarSystem, BaseModel)
    MEMBERS(UserId, StarSystemId, ExplorationPercentage)
END

std::shared_ptr<UserStarSystem> UserStarSystem::CreateUserStarSystem(int userId, int starSystemId) {
    auto created = std::make_shared<UserStarSystem>();
    created->UserId = userId, created->StarSystemId = starSystemId;
    return created;
}

void UserStarSystem::IncreaseExplorationPercentage(int amount) {
    ExplorationPercentage = std::min(ExplorationPercentage + amount, 100);
}

}  // namespace SharedModel
