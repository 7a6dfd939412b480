#pragma once
#include "SharedModel/GameLogic/GameStateBase.h"
#include "SharedModel/GroundBattleLogic/GroundBattlePlayer.h"

namespace SharedModel {

class GroundBattleView;

// The whole state of a battle on the ground. Only actions change it.
struct GroundBattleState : GameStateBase {
    using PlayerGroup = std::vector<std::shared_ptr<GroundBattlePlayer>>;

    // The crews are copies made for this battle.
    GroundBattleState(std::shared_ptr<SharedModel::Battle> battle, PlayerGroup attackers, PlayerGroup defenders,
                      int gameSeed);

    bool IsEscape = false;
    // Every side, in the order in which all steps of a frame go through them: an attacker, a defender, and so on.
    OrderedMap<int, std::shared_ptr<GroundBattlePlayer>> GamePlayers;
    PlayerGroup AttackingPlayers, DefendingPlayers;
    OrderedMap<int, std::vector<Command>> UserCommands;  // the recorded ones by ship
    GroundBattleView* View = nullptr;                    // null in a headless battle

    bool IsEnd() const;
    const PlayerGroup* Winners() const;  // null before the end and when nobody is left

    static bool AreAllDead(const PlayerGroup& players);
    static std::string GroupName(const PlayerGroup& players);  // the players' names

    GroundBattlePlayer* GetOpponentPlayerToAttack(const GroundBattlePlayer& player) const;
    std::vector<Character*> GetOnStageCharacters(ShipGroupType group) const;
    // Whether a crew member's AI command applies.
    static bool CheckActionCondition(const ConditionType& condition, const Character& character,
                                     const GroundBattlePlayer* opponent);

    int GetRandomInt(int maxNumber) { return GameRand.Next(maxNumber); }

private:
    void Enter(const PlayerGroup& group, ShipGroupType type);
};

}  // namespace SharedModel
