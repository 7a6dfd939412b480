#include "SharedModel/GameLogic/Actions/CrewSetupActions.h"

#include <algorithm>

#include "Core/Numbers.h"
#include "SharedModel/GameLogic/Actions/CrewDamageActions.h"
#include "SharedModel/GameLogic/Actions/CrewEffectActions.h"
#include "SharedModel/GameLogic/Actions/CrewFrameActions.h"
#include "SharedModel/GameLogic/Actions/CrewPlaceActions.h"
#include "SharedModel/GameLogic/Actions/WalkingActions.h"
#include "SharedModel/GameLogic/BattleShipRoomComboHelper.h"
#include "SharedModel/GameLogic/BattleView.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ActionType.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/CollectionDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

// ---- One crew member ----

static bool IsInGroup(const GameState::PlayerGroup& group, const Ship& ship) {
    return std::ranges::any_of(group, [&](const auto& player) { return player->Ship()->Id == ship.Id; });
}

void TakeAICommands(Character& character) {
    if (!character.CharacterLayout || character.CharacterLayout->AILayouts.empty()) return;
    character.TargetCharacterAILayout = character.CharacterLayout->AILayouts;
    std::erase_if(character.TargetCharacterAILayout, [](const AILayout& command) {
        const ActionType* const action = command.ActionType();
        return !action || !command.ConditionType() || action->ActionTypeCategory != ActionTypeCategory::Target;
    });
    std::ranges::stable_sort(character.TargetCharacterAILayout, {}, &AILayout::ActionIndex);
}

void GamePlayerInitializeCharacterAction::Execute() {
    Ship& ship = *_player.Ship();
    _character.GamePlayer = &_player;
    _character.CurrentOnShip = &ship;
    _character.IsTargetAIActive = true;
    _character.FreezeFrame = 0;
    _character.FrameCharacterUsedAbility = -_character.CoolDownFrame();
    if (gameState.HasHazard()) Run(CharacterApplyHazardAction(gameState, _character));
    if (_character.AvailableDate > gameState.Battle->BattleDate) _character.IsPrestiging = true;

    // Attackers come as they are, defenders rested.
    if (IsInGroup(gameState.AttackingPlayers, ship)) {
        _character.UpdateProgress(ship.IsRoomConnectedToOxygen(_room.Id, false));
        _character.BattleCharacterHp = Core::ConvertDoubleToInt(100 * _character.CurrentHp);
    } else if (IsInGroup(gameState.DefendingPlayers, ship)) {
        _character.BattleCharacterHp = Core::ConvertDoubleToInt(100 * _character.Hp());
    }
    Run(UpdateCharacterMovementStatusAction(gameState, _character, CharacterMovementStatus::WorkInOwnRoom));
    _character.ResetAttackOrRepairFrame(gameState, 0);
    _character.Stamina = Core::ConvertDoubleToInt(FramesPerSecond * _character.CurrentStatus().CalculatedStaminaRaw());
    ship.RoomCharacters[_room.Id];
    _character.SetTargetRoomId(_room.Id);
    _character.OriginalRoomId = _room.Id;
    _character.OriginalRoom = &_room;
    Run(UpdateCharacterCurrentGridRoomAction(gameState, _character, &_room));
    ship.RoomCharacters[_room.Id].push_back(&_character);
    if (_character.BattleCharacterHp <= 0)
        Run(CharacterDeadCheckAction(gameState, _character, _character.CurrentGridRoom));
    TakeAICommands(_character);
}

void GamePlayerInitializeCharacterAction::ActionEnd(BattleView& view) { view.UpdateCharacterAni(_character); }

// They stand side by side on the floor of their room, and beyond it where it is too small. Whoever came without hit
// points lies there, and has no part in it.
void GamePlayerAddRoomCharacterXPositionAction::Execute() {
    const Ship& ship = *_player.Ship();
    for (const auto& [roomId, crew] : ship.RoomCharacters) {
        Room* const room = ship.GetRoom(roomId);
        if (!room) continue;
        const int floor = room->RoomLayout->Row + room->Design().Rows - 1;
        int place = 0;
        for (Character* const member : crew) {
            Character& character = *member;
            Run(UpdateCharacterPositionAction(gameState, character,
                                              {.X = Battle::GridWidth * place + Battle::HalfGridWidth,
                                               .XInGrid = room->RoomLayout->Column + place,
                                               .YInGrid = floor}));
            if (character.BattleCharacterHp <= 0) continue;
            ++place;
            LogDebug("Add character {0} to Your room {1} ", character.Id, room->Id);
            room->YourBothCurrentTargetCharacters.TryAdd(character.Id, &character);
            room->YourCurrentCharacters.TryAdd(character.Id, &character);
            Run(UpdateCharacterCurrentGridRoomAction(gameState, character, room));
        }
    }
}

// ---- Collections ----

void InitialiseCollectionDesignsForCharactersAction::Execute() {
    for (const CollectionDesign* design : CollectionDesign::AllDesignsList())
        for (const auto& [key, player] : gameState.GamePlayers)
            Run(GamePlayerProcessCharacterCollectionAction(gameState, *player, *design));
}

void GamePlayerProcessCharacterCollectionAction::Execute() {
    for (const std::shared_ptr<Character>& character : *_player.Ship()->Characters) character->GamePlayer = &_player;
    _design.Strengthen(_player.CrewNow());
}

// ---- Bonuses of rooms ----

void RoomComboBonusChangedAction::Execute() {
    const auto& shares = _room.GamePlayer->RoomComboHelper->RecalculateRoomComboOf(_room);
    if (gameState.Log.IsEnable)
        LogDebug("Update {0} comb bonus: {1}", _room.ToLogName(), BattleShipRoomComboHelper::ToLog(shares));
}
void RoomComboBonusChangedAction::ActionEnd(BattleView& view) {
    view.UpdateRoomComboBonusEffect(_room, *_room.ComboShares);
}

void RoomCharacterBonusChangedAction::Execute() {
    const auto& shares = _room.GamePlayer->RoomComboHelper->RecalculateCharacterComboOf(_room);
    if (gameState.Log.IsEnable)
        LogDebug("Update {0} character bonus: {1}", _room.ToLogName(), BattleShipRoomComboHelper::ToLog(shares));
}
void RoomCharacterBonusChangedAction::ActionEnd(BattleView& view) {
    view.UpdateRoomComboBonusEffect(_room, *_room.CrewShares);
}

}  // namespace SharedModel
