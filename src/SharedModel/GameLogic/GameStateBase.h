#pragma once
#include <functional>

#include "SharedModel/BaseModel.h"
#include "SharedModel/GameLogic/GameLogger.h"
#include "SharedModel/GameLogic/XorshiftRandom.h"

namespace SharedModel {

struct Battle;
struct Character;
struct ConditionType;
struct Room;

inline constexpr int FramesPerSecond = 40;

// What both kinds of battle share.
struct GameStateBase {
    GameStateBase() = default;
    GameStateBase(std::shared_ptr<SharedModel::Battle> battle, int gameSeed);

    std::shared_ptr<SharedModel::Battle> Battle;
    XorshiftRandom GameRand{1};
    int FrameNumber = 0;  // 0 before the first frame
    int CallDeep = 0;     // how many actions are inside each other at this moment
    GameLogger Log;
    DateTime StartedAt;
    // Where a client shows animations, lets them end before the battle goes on.
    std::function<void(float seconds)> WaitForAnimation;

    // The battle's own time. Everything in a battle goes by it, so that a replay does not depend on the hour.
    DateTime Now() const { return StartedAt + TimeSpan{TimeSpan::TicksPerSecond / FramesPerSecond * FrameNumber}; }
    int MaxFrameLimit() const;
    bool IsSecondFrame() const { return FrameNumber % FramesPerSecond == 0; }

    // Whether the current value stands to the other one as the condition asks.
    static bool CompareConditionParameter(const ConditionType& conditionType, double currentValue,
                                          int valueToCompareWith);

    // False where either belongs to no side.
    static bool AreInTheSameSide(const Character& a, const Character& b);
    static bool AreInTheSameSide(const Character& character, const Room& room);
    static bool AreInTheSameSide(const Room& a, const Room& b);
    static bool AreOnTheSameShip(const Room* a, const Room* b);
    static bool AreOnTheSameShip(const Character* character, const Room* room);

    // One draw for the luck, a second one for the aim where the victim can dodge at all.
    int CalculateCharacterDamageTo(double attackerAccuracy, double attackerLuck, double beingAttackedDodge,
                                   int rawDamage, bool canBeDodged, bool& isDodge);
    int CalculateCharacterDamageTo(const Character& attacker, const Character& beingAttacked, bool canBeDodged,
                                   bool& isDodge);
    // The victims of one attack, by the attacker's weapon, out of those in reach from front to back.
    static std::vector<Character*> TargetCharactersForCharacterAttack(const Character& attacker,
                                                                      const std::vector<Character*>& potentialTargets);
};

}  // namespace SharedModel
