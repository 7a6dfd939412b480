#pragma once
#include "SharedModel/GroundBattleLogic/GroundBattleAction.h"

// What the crew on stage does in each frame.
namespace SharedModel {

struct GBRunPlayerCharacterActionsAction : GBPlayerActionBase {
    using GBPlayerActionBase::GBPlayerActionBase;
    void Execute() override;
};

struct GBCharacterPassiveActionsAction : GBCharacterActionBase {
    using GBCharacterActionBase::GBCharacterActionBase;
    void Execute() override;
};

// Turns the AI commands that apply into moves for the crew member's next turn.
struct GBRunCharacterAIAction : GBCharacterActionBase {
    using GBCharacterActionBase::GBCharacterActionBase;
    void Execute() override;
};

// Strikes when the crew member's turn has come. A medic then heals.
struct GBRunCharacterAttackAction : GBCharacterActionBase {
    using GBCharacterActionBase::GBCharacterActionBase;
    void Execute() override;

private:
    void HealMostHurt();
};

}  // namespace SharedModel
