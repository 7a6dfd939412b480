#include "SharedModel/GroundBattleLogic/Actions/CrewActions.h"

#include <algorithm>

#include "Core/Numbers.h"
#include "SharedModel/GroundBattleLogic/Actions/BuffActions.h"
#include "SharedModel/GroundBattleLogic/Actions/DamageActions.h"
#include "SharedModel/GroundBattleLogic/Actions/MoveActions.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ActionType.h"

namespace SharedModel {

void GBRunPlayerCharacterActionsAction::Execute() {
    const GroundBattlePlayer::Wave atBeginning = _player.CurrentOnStageCharacters;
    for (Character* character : atBeginning) {
        if (character->BattleCharacterHp < 1) continue;
        character->IsAlreadyWalked = false;
        Run(GBCharacterCheckBuffDebuffAction(gameState, *character));
        Run(GBCharacterPassiveActionsAction(gameState, *character));
        Run(GBCharacterMoveCommandsAction(gameState, *character));
        if (!character->CanTakeAction()) continue;
        Run(GBRunCharacterAIAction(gameState, *character));
        Run(GBRunCharacterAttackAction(gameState, *character));
    }
}

void GBCharacterPassiveActionsAction::Execute() {
    if (_character.InvulnerabilityFrame > 0) --_character.InvulnerabilityFrame;
    if (_character.BloodlustFrame > 0) --_character.BloodlustFrame;
}

// The last command that applies counts.
void GBRunCharacterAIAction::Execute() {
    if (!_character.IsChangePositionAIActive) return;
    const GroundBattlePlayer* opponent = gameState.GetOpponentPlayerToAttack(*_character.GroundBattlePlayer);
    for (const AILayout& layout : _character.TargetCharacterAILayout) {
        if (_character.IsRunCharacterTargetActionFinished || _character.BattleCharacterHp < 1) return;
        const ConditionType* condition = layout.ConditionType();
        const ActionType* action = layout.ActionType();
        if (!condition || !action || !gameState.CheckActionCondition(*condition, _character, opponent)) continue;
        if (action->ActionTypeCategory != ActionTypeCategory::SetGroundBattlePosition)
            throw Core::NotSupportedError(Core::EnumName(action->ActionTypeCategory) +
                                          " is not supported in ground battle yet");
        Command command;
        command.CommandType = BattleCommandType::ChangeGroundBattlePosition;
        command.Parameter = static_cast<int>(ActionType::GetChangePositionTypeFromActionKey(action->ActionTypeKey));
        command.CharacterId = _character.Id;
        command.Frame = _character.FrameToAction;
        command.IsAICommand = true;
        _character.GBChangePositionAICommands.Set(command.Frame, command);
    }
}

void GBRunCharacterAttackAction::Execute() {
    if (_character.FreezeFrame >= 1) return;
    // A missed turn is not made up for.
    if (_character.FrameToAction < gameState.FrameNumber) _character.ResetAttackOrRepairFrame(gameState, 0);
    if (_character.AvailableDate >= gameState.Now() || _character.FrameToAction > gameState.FrameNumber) return;

    CharacterStatus& status = _character.CurrentStatus();
    if (status.Volley <= 0) status.Volley = status.FullVolley;
    const GroundBattlePlayer* opponent = gameState.GetOpponentPlayerToAttack(*_character.GroundBattlePlayer);
    if (!opponent) return;
    const std::vector<Character*> targets = gameState.TargetCharactersForCharacterAttack(_character, opponent->Row());
    if (targets.empty()) return;
    for (Character* target : targets) Run(GBCharacterTakeCharacterDamageAction(gameState, *target, _character));
    _character.IsAttackFrame = true;
    if (_character.CollectionEnhancementType == EnhancementType::MedicalSkill) HealMostHurt();
    _character.ResetAttackOrRepairFrame(gameState, 0);
}

void GBRunCharacterAttackAction::HealMostHurt() {
    std::vector<Character*> friends = gameState.GetOnStageCharacters(_character.GroundBattlePlayer->GroupType);
    std::erase_if(friends, [&](const Character* other) {
        return other == &_character || other->BattleCharacterHp < 1 || other->BattleCharacterHp >= other->Hp() * 100;
    });
    const auto weakest = std::ranges::min_element(friends, {}, &Character::BattleCharacterHp);
    if (weakest == friends.end()) return;
    Run(GBUpdateCharacterBattleHpAction(
        gameState, **weakest,
        Core::ConvertDoubleToInt(_character.CollectionEnhancementValue + (*weakest)->BattleCharacterHp)));
}

}  // namespace SharedModel
