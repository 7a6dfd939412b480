#include "SharedModel/GroundBattleLogic/Actions/StartActions.h"

#include <algorithm>

#include "Core/Numbers.h"
#include "SharedModel/GroundBattleLogic/Actions/DamageActions.h"
#include "SharedModel/GroundBattleLogic/Actions/EndActions.h"
#include "SharedModel/GroundBattleLogic/Actions/MoveActions.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CollectionDesign.h"

namespace SharedModel {

// Attackers have the even keys and defenders the odd ones.
void GBGameStartAction::Execute() {
    const auto &attackers = gameState.AttackingPlayers, &defenders = gameState.DefendingPlayers;
    auto& players = gameState.GamePlayers;
    players.clear();
    for (size_t i = 0; i < std::max(attackers.size(), defenders.size()); ++i) {
        const int key = static_cast<int>(i) * 2;
        if (i < attackers.size()) players.Add(key, attackers[i]);
        if (i < defenders.size()) players.Add(key + 1, defenders[i]);
    }
    for (const auto& [key, player] : players) {
        GroundBattlePlayer::Wave crew;
        for (const GroundBattlePlayer::Wave& wave : player->PendingWaveCharacters)
            crew.insert(crew.end(), wave.begin(), wave.end());
        for (const CollectionDesign* design : CollectionDesign::AllDesignsList()) design->Strengthen(crew);
        Run(GBGamePlayerSetupShipObjectsAction(gameState, *player));
        if (const auto* commands = gameState.UserCommands.Find(player->BattleShipDetail->BattleShip->ShipId))
            Run(GBSetupManualCommandsAction(gameState, *player, *commands));
    }
}

void GBGamePlayerSetupShipObjectsAction::Execute() {
    Run(GBNextWaveAction(gameState, _player));
    const GroundBattlePlayer::Wave& wave = _player.CurrentOnStageCharacters;
    for (size_t i = 0; i < wave.size();) {
        Character* const character = wave[i];
        character->GroundBattlePositionIndex = static_cast<int>(i);
        Run(GBGamePlayerInitializeCharacterAction(gameState, *character));
        // One without hit points has left the stage, and the next took its place.
        if (i < wave.size() && wave[i] == character) ++i;
    }
}

void GBGamePlayerInitializeCharacterAction::Execute() {
    _character.IsTargetAIActive = _character.IsChangePositionAIActive = true;
    _character.FreezeFrame = 0;
    if (_character.AvailableDate > gameState.Battle->BattleDate) _character.IsPrestiging = true;
    if (_character.BattleCharacterHp == 0)
        Run(GBUpdateCharacterBattleHpAction(gameState, _character, _character.Hp() * 100));
    Run(GBUpdateCharacterMovementStatusAction(gameState, _character, CharacterMovementStatus::Stand));
    _character.ResetAttackOrRepairFrame(gameState, 0);
    _character.Stamina = Core::ConvertDoubleToInt(_character.CurrentStatus().CalculatedStaminaRaw() * FramesPerSecond);
}
void GBGamePlayerInitializeCharacterAction::ActionEnd(GroundBattleView&) { _character.RaiseVersion(); }

void GBSetupManualCommandsAction::Execute() {
    for (const Command& command : _commands) _player.File(command);
}

}  // namespace SharedModel
