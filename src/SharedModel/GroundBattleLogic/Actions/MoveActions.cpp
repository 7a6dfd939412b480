#include "SharedModel/GroundBattleLogic/Actions/MoveActions.h"

#include <algorithm>

#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ActionType.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Item.h"

namespace SharedModel {

static int PlaceAfter(GBChangePositionType move, int place, size_t crewCount) {
    switch (move) {
        case GBChangePositionType::Forward: return place > 0 ? place - 1 : place;
        case GBChangePositionType::Backward: return place < static_cast<int>(crewCount) ? place + 1 : place;
        default: return place;  // orders come from outside
    }
}

// A command of the crew member's own AI goes before the player's. One that the player gave ends the AI's moves.
void GBCharacterMoveCommandsAction::Execute() {
    if (_character.BattleCharacterHp < 1 || _character.AvailableDate > gameState.Now()) return;
    const Command* found = _character.GBChangePositionAICommands.Find(gameState.FrameNumber);
    if (!found) found = _character.GBChangePositionManualCommands.Find(gameState.FrameNumber);
    if (!found) return;

    const bool isAICommand = found->IsAICommand;
    const auto move = static_cast<GBChangePositionType>(found->Parameter);
    const GroundBattlePlayer& player = *_character.GroundBattlePlayer;
    const int place = *_character.GroundBattlePositionIndex;
    const int newPlace = PlaceAfter(move, place, player.CurrentOnStageCharacters.size());
    if (newPlace == place) return;
    Character* const neighbour = player.GetCharacterByPosition(newPlace);
    if (!neighbour) return LogDebug("Cannot move {0}, there's not move position for this action", Core::EnumName(move));
    Run(GBCharacterSwapPositionAction(gameState, _character, *neighbour));
    if (!isAICommand) _character.IsChangePositionAIActive = false;
}

void GBCharacterSwapPositionAction::Execute() {
    LogDebug("Swap position of {0} and {1}.", _character1, _character2);
    const int place1 = *_character1.GroundBattlePositionIndex, place2 = *_character2.GroundBattlePositionIndex;
    if (std::abs(place1 - place2) >= 2) return LogDebug("Failed Swap, these 2 characters is not next to each other.");
    Run(GBCharacterChangePositionAction(gameState, _character1, place2));
    Run(GBCharacterChangePositionAction(gameState, _character2, place1));
}

void GBCharacterChangePositionAction::Execute() {
    _isChanged = _character.GroundBattlePositionIndex != _newPosition;
    if (!_isChanged) return;
    _character.GroundBattlePositionIndex = _newPosition;
    LogDebug("{0} position is updated to {1}.", _character, _newPosition);
}
void GBCharacterChangePositionAction::ActionEnd(GroundBattleView& view) {
    if (!_isChanged) return;
    EndAniDuration = view.UpdateCharacterPosition(_character, _newPosition, ShortAnimation);
}

void GBAttackerMoveForwardAction::ActionEnd(GroundBattleView& view) {
    const bool shoots = std::ranges::any_of(_attacker.Items, [](const Item* item) {
        return OrBlank(item->ItemDesign()).WeaponAttackDistanceType == WeaponAttackDistanceType::Remote;
    });
    if (shoots) view.CharacterFireProjectile(_attacker, _target, ShortAnimation, 0.3f);
    else EndAniDuration = view.UpdateCharacterPosition(_attacker, _target, ShortAnimation);
}

void GBUpdateCharacterMovementStatusAction::Execute() {
    _isChanged = _character.CharacterMovementStatus != _newStatus;
    _character.CharacterMovementStatus = _newStatus;
}
void GBUpdateCharacterMovementStatusAction::ActionEnd(GroundBattleView& view) {
    if (!_isChanged) return;
    EndAniDuration = view.UpdateCharacterAni(_character, _newStatus);
}

// Counted from the beginning of the battle.
void GBCharacterAddRushLoadAction::Execute() { _character.RushAbilityToFrame = _lastSeconds * FramesPerSecond; }

}  // namespace SharedModel
