#pragma once
#include "SharedModel/GroundBattleLogic/GroundBattleAction.h"

// Poison, EMP and cold on crew members, and fire on a whole side. They hurt once a second. All amounts are hundredths
// of hit points.
namespace SharedModel {

// Puts a side's fire out when its time is over.
struct GBPlayerBuffDebuffCheckAction : GBPlayerActionBase {
    using GBPlayerActionBase::GBPlayerActionBase;
    void Execute() override;
};

struct GBCharacterCheckBuffDebuffAction : GBCharacterActionBase {
    using GBCharacterActionBase::GBCharacterActionBase;
    void Execute() override;
};

struct GBGroundBattlePlayerAddFireAction : GBPlayerActionBase {
    GBGroundBattlePlayerAddFireAction(GroundBattleState& state, GroundBattlePlayer& player, double added)
        : GBPlayerActionBase(state, player), _added(added) {}
    void Execute() override;

private:
    double _added;
};

// Resistance weakens what is added, and has no part in what wears off.
struct GBCharacterAddEffectBase : GBCharacterActionBase {
    GBCharacterAddEffectBase(GroundBattleState& state, Character& character, double added)
        : GBCharacterActionBase(state, character), _added(added) {}

protected:
    void AddTo(double& amount, int afterResistance, const char* effect);
    double _added;
};

struct GBCharacterAddBioAction : GBCharacterAddEffectBase {
    using GBCharacterAddEffectBase::GBCharacterAddEffectBase;
    void Execute() override;
    void ActionStart(GroundBattleView& view) override;
};

struct GBCharacterAddEmpAction : GBCharacterAddEffectBase {
    using GBCharacterAddEffectBase::GBCharacterAddEffectBase;
    void Execute() override;
    void ActionStart(GroundBattleView& view) override;
};

struct GBCharacterAddFreezeAction : GBCharacterAddEffectBase {
    using GBCharacterAddEffectBase::GBCharacterAddEffectBase;
    void Execute() override;
    void ActionStart(GroundBattleView& view) override;
};

struct GBCharacterTakeBioDamageAction : GBCharacterActionBase {
    using GBCharacterActionBase::GBCharacterActionBase;
    void Execute() override;
};

struct GBCharacterTakeEmpDamageAction : GBCharacterActionBase {
    using GBCharacterActionBase::GBCharacterActionBase;
    void Execute() override;
};

struct GBCharacterTakeFreezeDamageAction : GBCharacterActionBase {
    using GBCharacterActionBase::GBCharacterActionBase;
    void Execute() override;
};

struct GBCharacterTakeFireDamageAction : GBCharacterActionBase {
    using GBCharacterActionBase::GBCharacterActionBase;
    void Execute() override;
    void ActionStart(GroundBattleView& view) override;
};

}  // namespace SharedModel
