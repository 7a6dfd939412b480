#pragma once
#include "SharedModel/GameLogic/AtomAction.h"

// The special abilities of crew members.
namespace SharedModel {

enum class AbilityKey : int;
struct Character;
struct Room;

struct RunCharacterSpecialPowerAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    void UseInRoom(AbilityKey power, Room& room);
};

struct CharacterFirstAidAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
};

struct CharacterHealingRainAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
};

struct CharacterRushCommandAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
};

struct CharacterUltraDismantleAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
};

struct CharacterSetPoisonAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
};

struct CharacterCriticalHitAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
};

struct CharacterCryoBlastAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
};

struct CharacterSystemHackAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
};

struct CharacterArsonAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
};

struct CharacterStasisShieldAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
};

struct CharacterBloodlustAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
};

struct CharacterUpdateInvulnerFrameAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
};

}  // namespace SharedModel
