#pragma once
#include "LocalServer/Battles.h"
#include "SharedModel/Apis/MissionMessages.h"

// Missions: where a player stands in the graph of story nodes, and the battles that nodes call for.
namespace LocalServer {

// Moves the mission on from a node to what follows, with the battle that waits there.
void GoOn(Player& player, UserMission& mission, const Text& fromNodeId, const Text& chosenNodeId,
          MissionBasicResponse& response, const std::vector<int>& crewIds = {});
// The story after the end of its battle.
std::vector<std::shared_ptr<StoryNode>> AfterBattle(Player& player, const BattleBook& book, bool isWon);
// With the battle in which it stands.
void Drop(Player& player, UserMission& mission);

}  // namespace LocalServer
