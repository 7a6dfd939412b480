#include "SharedModel/GameLogic/Actions/CrewAIActions.h"

#include <algorithm>

#include "SharedModel/GameLogic/AICandidates.h"
#include "SharedModel/GameLogic/Actions/CrewPathActions.h"
#include "SharedModel/GameLogic/Actions/TeleportActions.h"
#include "SharedModel/GameLogic/BattleView.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ActionType.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

static Room* FindRoom(std::span<Room* const> rooms, int roomId) {
    const auto found = std::ranges::find_if(rooms, [&](const Room* room) { return room->Id == roomId; });
    return found == rooms.end() ? nullptr : *found;
}

// ---- Its own commands ----

// Whoever keeps its target is spared the search for the others: a draw takes one step, whatever their number.
std::span<Room* const> RunCharacterTargetAIsAction::CandidatesOf(const AILayout& command) {
    const ActionType& action = *command.ActionType();
    _target = gameState.GetTargetRoom(_character);
    const bool isCandidate = AICandidates::IsCandidate(_target, _character, *_opponent, action);
    if (isCandidate && (!GameState::AreOnTheSameShip(&_character, _target) || _target->BattleSystemPower >= 1))
        return {&_target, 1};
    const bool isOnOwnShip = action.ConditionTypeCategory == ConditionTypeCategory::YourShip;
    if (action.RoomType != RoomType::None) {
        _listed = GameState::ListSameRoomTypeHaveHp(isOnOwnShip ? *_character.GamePlayer->Ship() : *_opponent->Ship(),
                                                    action.RoomType);
    } else if (!isCandidate && (isOnOwnShip || action.ConditionTypeCategory == ConditionTypeCategory::EnemyShip)) {
        return _opponent->RoomsForBoarders(action);  // the same for all whose target is none of them
    } else {
        _listed = AICandidates::ListCandidateRoomsByActionTypeKey(gameState, _character, *_opponent, command);
    }
    return _listed;
}

// The first command that leads to a target wins.
void RunCharacterTargetAIsAction::Execute() {
    _character.IsRunCharacterTargetActionFinished = false;
    if (!_opponent || _character.AvailableDate >= gameState.Now() || _character.IsBoardingLift) return;
    const Ship &own = *_character.GamePlayer->Ship(), &other = *_opponent->Ship();
    for (const AILayout& command : _character.TargetCharacterAILayout) {
        if (!_character.IsTargetAIActive || _character.IsRunCharacterTargetActionFinished) return;
        if (_character.BattleCharacterHp <= 0 ||
            !AICandidates::CheckActionCondition(gameState, own, other, *command.ConditionType(), nullptr, &_character))
            continue;
        const std::span<Room* const> candidates = CandidatesOf(command);
        if (candidates.empty()) continue;
        if (_character.CurrentOnShip && _character.CurrentOnShip->Id == candidates.front()->ShipId)
            Run(DeterminePathForCharacterAISameShipAction(gameState, _character, candidates));
        else Run(DeterminePathForCharacterAIWhenTeleportToDifferentShipAction(gameState, _character, candidates));
    }
}

void DeterminePathForCharacterAISameShipAction::Execute() {
    if (_candidates.empty()) return;
    const Room* target = _character.TargetRoomId() >= 1 ? FindRoom(_candidates, _character.TargetRoomId()) : nullptr;
    // It keeps its target while that one stands. A fallen room at home needs it most.
    if (target && (target->BattleSystemPower >= 1 || GameState::AreInTheSameSide(_character, *target))) {
        _character.IsRunCharacterTargetActionFinished = true;
        return;
    }
    if (!_character.HasNoPath()) _character.IsRunCharacterTargetActionFinished = target != nullptr;
    else if (!_character.CurrentGridRoom || !FindRoom(_candidates, _character.CurrentGridRoom->Id))
        Run(PickNearestRoomFromCandidateRoomsAction(gameState, _character, {_candidates.begin(), _candidates.end()}));
}

void PickNearestRoomFromCandidateRoomsAction::Execute() {
    Room* nearest = nullptr;
    size_t shortest = 0;
    for (Room* candidate : _candidates) {
        const size_t length = WayTo(_character, *candidate).size();
        if (length > 0 && (!nearest || length < shortest)) nearest = candidate, shortest = length;
    }
    if (nearest) Run(UpdateCharacterWalkingPathBasedOnTargetAction(gameState, _character, nearest));
}

// ---- The player's commands ----

// Whoever can follow chooses no more targets of its own from now on.
void CharacterSetTargetManualCommandAction::Execute() {
    Room* const target = gameState.GetRoom(_targetRoomId);
    if (!target || !target->CanBeTargeted()) return;
    const bool isItsTarget = _character.TargetRoomId() == target->Id;
    // Friend and foe together.
    const int crew = target->TotalYourCharactersInRoomIncludingWhoSetTarget() +
                     target->TotalEnemyCharactersInRoomIncludingWhoSetTarget();
    if (crew >= target->Design().Columns) {
        _isRefused = !isItsTarget;
        return;
    }
    const bool hadOwnTargets = std::exchange(_character.IsTargetAIActive, false);
    Run(UpdateCharacterWalkingPathBasedOnTargetAction(gameState, _character, target,
                                                      isItsTarget ? Planning::WhereNeeded : Planning::Anew));
    _isRefused = _character.TargetRoomId() != target->Id;
    if (_isRefused) _character.IsTargetAIActive = hadOwnTargets;
}
void CharacterSetTargetManualCommandAction::ActionEnd(BattleView& view) {
    if (_isRefused) view.CharacterCannotGo(_character);
}

}  // namespace SharedModel
