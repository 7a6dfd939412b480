#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

struct Character;
struct MissionDesign;

// A player's way through a dungeon mission.
struct UserDungeonData {
    int UserMissionId = 0;
    int MissionDesignId = 0;
    std::vector<Text> NodeSelection;  // the nodes chosen so far
    Text CurrentDungeonNode;
    OrderedMap<std::string, int> NodeBattle;
    std::vector<std::shared_ptr<Character>> UserCharacters;

    const SharedModel::MissionDesign* MissionDesign() const;
    RECORD
};

}  // namespace SharedModel
