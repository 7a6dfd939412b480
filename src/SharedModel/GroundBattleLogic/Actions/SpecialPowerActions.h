#pragma once
#include "SharedModel/GroundBattleLogic/GroundBattleAction.h"

// The special abilities of crew members, as they work on the ground. They wait for the day on which these battles let
// players use them: until then no frame does.
namespace SharedModel {

enum class AbilityKey : int;

struct GBRunCharacterSpecialPowerAction : GBCharacterActionBase {
    using GBCharacterActionBase::GBCharacterActionBase;
    void Execute() override;

private:
    void UseInRoom(AbilityKey power);
};

struct GBCharacterPowerActionBase : GBCharacterActionBase {
    using GBCharacterActionBase::GBCharacterActionBase;

protected:
    // What the ability makes of the crew member's points.
    int Strength(int points) const;
    std::vector<Character*> OwnGroup() const;
};

struct GBCharacterFirstAidAction : GBCharacterPowerActionBase {
    using GBCharacterPowerActionBase::GBCharacterPowerActionBase;
    void Execute() override;
};

struct GBCharacterHealingRainAction : GBCharacterPowerActionBase {
    using GBCharacterPowerActionBase::GBCharacterPowerActionBase;
    void Execute() override;
};

struct GBCharacterRushCommandAction : GBCharacterPowerActionBase {
    using GBCharacterPowerActionBase::GBCharacterPowerActionBase;
    void Execute() override;
};

struct GBCharacterCriticalHitAction : GBCharacterPowerActionBase {
    using GBCharacterPowerActionBase::GBCharacterPowerActionBase;
    void Execute() override;
};

struct GBCharacterSetPoisonAction : GBCharacterPowerActionBase {
    using GBCharacterPowerActionBase::GBCharacterPowerActionBase;
    void Execute() override;
};

struct GBCharacterUltraDismantleAction : GBCharacterPowerActionBase {
    using GBCharacterPowerActionBase::GBCharacterPowerActionBase;
    void Execute() override;
};

struct GBCharacterArsonAction : GBCharacterPowerActionBase {
    using GBCharacterPowerActionBase::GBCharacterPowerActionBase;
    void Execute() override;
};

struct GBCharacterCryoBlastAction : GBCharacterPowerActionBase {
    using GBCharacterPowerActionBase::GBCharacterPowerActionBase;
    void Execute() override;
};

struct GBCharacterUpdateInvulnerFrameAction : GBCharacterPowerActionBase {
    using GBCharacterPowerActionBase::GBCharacterPowerActionBase;
    void Execute() override;
};

}  // namespace SharedModel
