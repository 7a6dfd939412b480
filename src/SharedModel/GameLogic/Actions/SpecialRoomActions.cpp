#include "SharedModel/GameLogic/Actions/SpecialRoomActions.h"

#include <algorithm>

#include "Core/Numbers.h"
#include "SharedModel/GameLogic/Actions/CrewDamageActions.h"
#include "SharedModel/GameLogic/Actions/CrewFrameActions.h"
#include "SharedModel/GameLogic/Actions/CrewPlaceActions.h"
#include "SharedModel/GameLogic/Actions/CrewSetupActions.h"
#include "SharedModel/GameLogic/Actions/RoomSystemActions.h"
#include "SharedModel/GameLogic/Actions/WalkingActions.h"
#include "SharedModel/GameLogic/BattleView.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

// Each of these rooms waits, fully charged, until it finds something to do.
namespace SharedModel {

// ---- Androids ----

void RunAndroidRoomAction::Execute() {
    if (!IsReady(_room)) return;
    gameState.ArmTraps(&_room);
    if (_room.GamePlayer->Ship()->AvailableAndroidCharacterCapacity() <= 0 || !_room.CanProduceAndroidCharacter())
        return;
    const ItemDesign* item = _room.AndroidItemDesignId ? ItemDesign::FindById(*_room.AndroidItemDesignId) : nullptr;
    const CharacterDesign* design =
        item && item->CharacterDesignId ? CharacterDesign::FindById(*item->CharacterDesignId) : nullptr;
    if (design) Run(GenerateAndroidCharacterAction(gameState, _room, *design));
}

void GenerateAndroidCharacterAction::Execute() {
    if (_room.InBattleAmmoCount() < 1) return;
    Run(RoomConsumeItemAction(gameState, _room));
    GamePlayer& player = *_room.GamePlayer;
    Ship& ship = *player.Ship();
    const auto character = std::make_shared<Character>();
    character->CharacterDesignId = _design.Id;
    character->CharacterName = _design.CharacterDesignName;
    character->AvailableDate = gameState.Battle->BattleDate;  // it works at once
    character->GamePlayer = &player;
    character->CurrentOnShip = &ship;
    character->Id = player.NextGenerateObjectId++;
    character->ShipId = character->OwnerShipId = ship.Id;
    Run(UpdateCharacterCurrentGridRoomAction(gameState, *character, &_room));
    character->BattleCharacterHp = Core::ToInt32(character->Hp() * 100);  // those of its first level
    character->Level = _design.MaxCharacterLevel;

    const int place = _room.TotalYourCharactersInRoomIncludingWhoSetTarget();
    Run(UpdateCharacterPositionAction(gameState, *character,
                                      {.X = place * Battle::GridWidth + Battle::HalfGridWidth,
                                       .XInGrid = _room.RoomLayout->Column + place,
                                       .YInGrid = _room.RoomLayout->Row + _room.Design().Rows - 1}));
    character->IsTargetAIActive = true;
    Run(UpdateCharacterMovementStatusAction(gameState, *character, CharacterMovementStatus::WorkInOwnRoom));
    character->ResetAttackOrRepairFrame(gameState, -1);
    character->SetTargetRoomId(_room.Id);
    character->OriginalRoomId = _room.Id;
    character->OriginalRoom = &_room;
    Run(UpdateCharacterCurrentGridRoomAction(gameState, *character, &_room));

    character->CharacterLayout = std::make_shared<CharacterLayout>();
    for (const CharacterDesignAction* action :
         CharacterDesignAction::ListAllCharacterDesignActionsByCharacterDesignId(_design.Id))
        character->CharacterLayout->AILayouts.push_back(
            {action->CharacterDesignActionIndex, action->ConditionTypeId, action->ActionTypeId});
    TakeAICommands(*character);
    _room.AndroidCharacters.push_back(character.get());
    ship.Characters->push_back(character);
    _created = character.get();
    LogDebug("Add character {0} to target room {1} ", character->Id, _room.Id);
    _room.YourBothCurrentTargetCharacters.TryAdd(character->Id, character.get());
    _room.YourCurrentCharacters.TryAdd(character->Id, character.get());
    _room.YourTargetCharacters.TryAdd(character->Id, character.get());
    Run(RoomUpdateProgressAction(gameState, _room, 0));
    Run(RoomUpdateCooldownTimeAction(gameState, _room, _room.Design().CooldownTime));
}
void GenerateAndroidCharacterAction::ActionEnd(BattleView& view) {
    if (_created) view.SpawnCharacter(*_created);
}

// ---- Medical, radar and trap rooms ----

void RunMedicalRoomAction::Execute() {
    if (!IsReady(_room)) return;
    bool hasHealed = false;
    const auto& crew = *_room.GamePlayer->Ship()->Characters;
    for (size_t i = 0; i < crew.size(); ++i) {
        Character& character = *crew[i];
        if (!character.CurrentGridRoom || character.CurrentGridRoom->Id != _room.Id ||
            character.TargetRoomId() != _room.Id)
            continue;
        const int full = Core::ToInt32(character.Hp() * 100);
        if (character.BattleCharacterHp >= full) continue;
        Run(UpdateCharacterBattleHpAction(gameState, character,
                                          std::min(character.BattleCharacterHp + _room.Design().Capacity, full)));
        hasHealed = true;
    }
    if (!hasHealed) return;
    Run(RoomUpdateProgressAction(gameState, _room, 0));
    Run(RoomUpdateCooldownTimeAction(gameState, _room, _room.Design().CooldownTime));
}

void RunRadarRoomAction::Execute() {
    Ship& target = *_opponent.Ship();
    if (!IsReady(_room) || target.AvailableCloak <= 0) return;
    // Written directly, since the action that sets a cloak only ever lengthens it.
    target.AvailableCloak = std::max(0, target.AvailableCloak - _room.Design().Capacity);
    Run(RoomUpdateProgressAction(gameState, _room, 0));
    Run(RoomUpdateCooldownTimeAction(gameState, _room, _room.Design().CooldownTime));
}

void RunTrapRoomAction::Execute() {
    if (!IsReady(_room)) return;
    gameState.ArmTraps(&_room);
    const CrewById& enemies = _room.EnemyCurrentCharacters;
    if (enemies.empty()) return;
    for (size_t i = enemies.size(); i-- > 0;) {
        if (i >= enemies.size()) continue;  // the dead leave the list
        Character& character = *(enemies.begin() + i)->second;
        if (character.BattleCharacterHp >= 1)
            Run(CharacterTakeDamageAction(gameState, character, _room.Design().Capacity * 100));
    }
    Run(RoomUpdateProgressAction(gameState, _room, 0));
    Run(RoomUpdateCooldownTimeAction(gameState, _room, _room.Design().CooldownTime));
}

}  // namespace SharedModel
