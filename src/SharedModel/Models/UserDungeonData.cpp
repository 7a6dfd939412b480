#include "SharedModel/Models/UserDungeonData.h"

#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/MissionDesign.h"

namespace SharedModel {

DESCRIBE(UserDungeonData)
    MEMBERS(UserMissionId, MissionDesignId, NodeSelection, CurrentDungeonNode, NodeBattle, UserCharacters)
END

const SharedModel::MissionDesign* UserDungeonData::MissionDesign() const {
    return SharedModel::MissionDesign::FindById(MissionDesignId);
}

}  // namespace SharedModel
