#pragma once
#include <memory>
#include <vector>

namespace SharedModel {

struct Character;

struct CharacterManager {
    // The crew that stands in the rooms of the signed-in player's active layout.
    static std::vector<std::shared_ptr<Character>> GetDeployedCharacter();
};

}  // namespace SharedModel
