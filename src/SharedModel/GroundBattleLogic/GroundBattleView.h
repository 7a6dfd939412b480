#pragma once

namespace SharedModel {

struct Character;
struct GroundBattlePlayer;
enum class CharacterMovementStatus : int;
enum class CharacterStatType : int;

// Whoever draws a battle on the ground: told what happened, it changes nothing in it. Headless battles have none.
// Where a method answers seconds, the battle waits for that long.
class GroundBattleView {
public:
    virtual ~GroundBattleView() = default;

    virtual void GenerateCharacter(const GroundBattlePlayer& player) {}  // a wave comes on stage
    virtual float UpdateCharacterPosition(const Character& character, int position, float duration) { return 0; }
    virtual float UpdateCharacterPosition(const Character& attacker, const Character& target, float duration) {
        return 0;
    }
    virtual float UpdateCharacterAni(const Character& character, CharacterMovementStatus status) { return 0; }
    virtual void CharacterFireProjectile(const Character& attacker, const Character& target, float flightTime,
                                         float delay) {}
    virtual void CharacterPlayTakeDamageAnimation(const Character& character, bool rangedAttack,
                                                  CharacterStatType damageType, int damage) {}
    virtual void CharacterDodge(const Character& character) {}
    virtual void UpdateCharacterDead(const Character& character) {}
};

}  // namespace SharedModel
