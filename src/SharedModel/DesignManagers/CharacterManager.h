#pragma once
#include <vector>

namespace SharedModel {

struct Character;

struct CharacterManager {
    // The crew that stands in the rooms of the signed-in player's active layout.
    static std::vector<Character*> GetDeployedCharacter();
};

}  // namespace SharedModel
