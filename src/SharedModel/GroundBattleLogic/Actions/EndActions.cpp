#include "SharedModel/GroundBattleLogic/Actions/EndActions.h"

#include <algorithm>

#include "SharedModel/GroundBattleLogic/Actions/StartActions.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Character/Character.h"

namespace SharedModel {

static bool IsOpen(OutcomeType outcome) {
    return outcome == OutcomeType::Waiting || outcome == OutcomeType::Playing || outcome == OutcomeType::Processing;
}

// The side whose turn comes first in the frame answers for every player who gives up: the attackers retreat, whoever
// gave the command.
void GBTryEscapeAction::Execute() {
    Battle& battle = *gameState.Battle;
    if (battle.FrameNumberBattleEnds != 0 || !IsOpen(battle.OutcomeType)) return;
    if (std::ranges::none_of(gameState.GamePlayers, [&](const auto& entry) {
            return entry.second->EscapeManualCommands.Contains(gameState.FrameNumber);
        }))
        return;
    battle.FrameNumberBattleEnds = battle.BattleEndFrame = gameState.FrameNumber;
    if (battle.OutcomeType == OutcomeType::Waiting) return;
    gameState.IsEscape = true;
    battle.OutcomeType =
        _player.GroupType == ShipGroupType::Attacking ? OutcomeType::AttackerRetreated : OutcomeType::DefenderRetreated;
}

void GBUpdateAfterEachFrameAction::Execute() {
    const OutcomeType outcome = gameState.Battle->OutcomeType;
    if (!IsOpen(outcome) && outcome != OutcomeType::WaitingForResultToFinalse) return;
    Run(GBWaveEndCheckAction(gameState));
    Run(GBGameEndCheckAction(gameState));
}

void GBWaveEndCheckAction::Execute() {
    for (const auto& [key, player] : gameState.GamePlayers)
        if (std::ranges::none_of(player->CurrentOnStageCharacters,
                                 [](const Character* character) { return character->BattleCharacterHp > 0; }))
            BringNextWave(*player);
}

// A later wave keeps the places that it brings.
void GBWaveEndCheckAction::BringNextWave(GroundBattlePlayer& player) {
    const bool isLast = player.PendingWaveCharacters.empty();
    Run(GBNextWaveAction(gameState, player));
    if (isLast) return;
    const GroundBattlePlayer::Wave wave = player.CurrentOnStageCharacters;
    for (Character* character : wave) Run(GBGamePlayerInitializeCharacterAction(gameState, *character));
}

void GBNextWaveAction::Execute() {
    std::vector<GroundBattlePlayer::Wave>& pending = _player.PendingWaveCharacters;
    if (pending.empty()) return LogDebug("[{0}]All waves defeat.", _player);
    LogDebug("[{0}]Next wave jumps in. {1} waves left.", _player, static_cast<int>(pending.size()) - 1);
    _player.CurrentOnStageCharacters = std::move(pending.front());
    pending.erase(pending.begin());
    _hasCome = !_player.CurrentOnStageCharacters.empty();
}
void GBNextWaveAction::ActionEnd(GroundBattleView& view) {
    if (_hasCome) view.GenerateCharacter(_player);
}

void GBGameEndCheckAction::Execute() {
    Battle& battle = *gameState.Battle;
    const bool attackersDead = gameState.AreAllDead(gameState.AttackingPlayers);
    const bool defendersDead = gameState.AreAllDead(gameState.DefendingPlayers);
    if (!attackersDead && !defendersDead && gameState.FrameNumber < Battle::DefaultMaxFrameLimit) return;
    if (battle.FrameNumberBattleEnds != 0) return;

    const OutcomeType outcome = attackersDead == defendersDead ? OutcomeType::Draw
                                : defendersDead                ? OutcomeType::AttackerWon
                                                               : OutcomeType::DefenderWon;
    battle.FrameNumberBattleEnds = gameState.FrameNumber;
    if (battle.ChallengeDesignId) battle.UpdateChallengeBattleResult(gameState.FrameNumber, outcome);
    else battle.OutcomeType = outcome;
}

void GBGameEndAction::Execute() {
    if (_winners && !_winners->empty()) LogDebug("Winner is {0}", gameState.GroupName(*_winners));
    else LogDebug("It is a draw");
}

}  // namespace SharedModel
