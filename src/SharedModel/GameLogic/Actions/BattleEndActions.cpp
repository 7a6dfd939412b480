#include "SharedModel/GameLogic/Actions/BattleEndActions.h"

#include "SharedModel/GameLogic/Actions/HullActions.h"
#include "SharedModel/GameLogic/Actions/PowerActions.h"
#include "SharedModel/GameLogic/BattleView.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Craft.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"

namespace SharedModel {

// ---- The outcome ----

static bool IsOpen(OutcomeType outcome) {
    return outcome == OutcomeType::Playing || outcome == OutcomeType::Waiting || outcome == OutcomeType::Processing ||
           outcome == OutcomeType::WaitingForResultToFinalse;
}

void UpdateAfterEachFrameAction::Execute() {
    if (IsOpen(gameState.Battle->OutcomeType)) {
        const bool attackersDead = gameState.AttackingGroupAllDead(), defendersDead = gameState.DefendingGroupAllDead();
        const bool isOver = gameState.FrameNumber >= gameState.MaxFrameLimit();
        if (attackersDead != defendersDead)
            attackersDead ? Decide(OutcomeType::DefenderWon, "Defending Ship Won")
                          : Decide(OutcomeType::AttackerWon, "Attacking Ship Won");
        else if (attackersDead || isOver) Decide(OutcomeType::Draw, "Draw");
    }
    Run(GameStateResetEveryFrameAction(gameState));
}

void UpdateAfterEachFrameAction::Decide(OutcomeType outcome, const char* result) {
    Battle& battle = *gameState.Battle;
    if (battle.FrameNumberBattleEnds != 0) return;
    battle.FrameNumberBattleEnds = gameState.FrameNumber;
    if (battle.ChallengeDesignId) return battle.UpdateChallengeBattleResult(gameState.FrameNumber, outcome);
    gameState.BattleResult = result;
    battle.OutcomeType = outcome;
}

void GameStateResetEveryFrameAction::Execute() {
    gameState.SetRoomDamageLeft(0);
    for (const auto& [key, player] : gameState.GamePlayers) Run(ShipResetEveryFrameAction(gameState, *player->Ship()));
}

// ---- Escapes ----

bool TryStartEscapeSequenceAction::MayStart() const {
    const OutcomeType outcome = gameState.Battle->OutcomeType;
    const bool isUndecided =
        gameState.Battle->FrameNumberBattleEnds == 0 &&
        (outcome == OutcomeType::Waiting || outcome == OutcomeType::Playing || outcome == OutcomeType::Processing);
    const std::vector<Command>* commands = _player.EscapeManualCommands.Find(gameState.FrameNumber);
    return !_player.IsProcessingEscape() && isUndecided && commands && !commands->empty();
}

void TryStartEscapeSequenceAction::Execute() {
    if (MayStart()) {
        const Room* hyperspaceRoom = _player.Ship()->HyperspaceRoom();
        // Whoever cannot jump gives up.
        if (!hyperspaceRoom || hyperspaceRoom->Manufactured < 1)
            return Run(UpdateShipHpAction(gameState, *_player.Ship(), 0));
        _escapeRemainingTime = hyperspaceRoom->Design().ReloadTime;
        _player.EscapeAtFrame = gameState.FrameNumber + _escapeRemainingTime * FramesPerSecond;
        _player.IsRoomPowerAIActive = false;
        _isEscapeSequenceStarted = true;
        LogDebug("Start escape sequence");
    }
    if (_player.IsProcessingEscape())
        for (Room* room : _player.Ship()->RoomsWithSystemPower()) Run(SetRoomAssignedPowerAction(gameState, *room, 0));
}

void TryStartEscapeSequenceAction::ActionEnd(BattleView& view) {
    if (_isEscapeSequenceStarted) view.StartHyperCoreEscapeLogic(_player, _escapeRemainingTime);
}

void EscapeTimeCountDownAction::Execute() {
    if (gameState.FrameNumber < _player.EscapeAtFrame) {
        _secondsLeft = (gameState.FrameNumber - _player.EscapeAtFrame) / FramesPerSecond;
        LogDebug("Escape countdown, {0} left", _secondsLeft);
        return;
    }
    gameState.Battle->OutcomeType = OutcomeType::Draw;
    gameState.IsEscape = true;
    if (Room* const core = _player.Ship()->HyperspaceRoom()) core->Manufactured = 0;  // one jump takes the whole charge
    LogDebug("Escape successfully on frame {0}", _player.EscapeAtFrame);
}

void EscapeTimeCountDownAction::ActionEnd(BattleView& view) { view.UpdateHyperCoreEscapeProgress(_secondsLeft); }

// ---- The end of a battle without a client ----

void GameEndAction::Execute() {
    for (const GameState::PlayerGroup& group : gameState.PlayersInGroup)
        for (const std::shared_ptr<GamePlayer>& player : group) player->Ship()->IsInBattle = false;

    const OutcomeType outcome = gameState.Battle->OutcomeType;
    const GameState::PlayerGroup* winners = gameState.Winners();
    if (outcome == OutcomeType::Draw) {
        LogDebug("It is a draw");
        for (const auto& [key, player] : gameState.GamePlayers) GiveBackCrafts(*player);
    } else if (outcome == OutcomeType::AttackerRetreated) {
        LogDebug("Attacker escapes.");
    } else {
        if (winners)
            for (const std::shared_ptr<GamePlayer>& player : *winners) GiveBackCrafts(*player);
        LogDebug("Winner is {0}", winners ? GameState::GroupName(*winners) : "");
    }
    for (const auto& [key, player] : gameState.GamePlayers) {
        double& hp = player->Ship()->Hp;
        hp = std::max(hp / 100, 0.0);
    }
}

void GameEndAction::GiveBackCrafts(const GamePlayer& player) {
    for (const std::shared_ptr<Room>& room : *player.Ship()->Rooms) {
        if (!room->RoomLayout || !room->RoomLayout->AmmoLayout) continue;
        OrderedMap<int, int> returned;
        for (const Craft* craft : room->BattleCrafts)  // one unit may have been several of them
            if (returned[craft->ItemDesignId]++ % std::max(craft->Volley, 1) == 0)
                room->RoomLayout->AmmoLayout->ConsumeAmmo(craft->ItemDesignId, -1);
    }
}

}  // namespace SharedModel
