#pragma once
#include "Orvane2/Characters/CharacterEntityBase.h"

// Makes people and moves them between rooms.
namespace Orvane2 {

enum class CharacterEntityType {
    MainSceneCharacter = 1,
    BattleSceneCharacter,
    LobbySceneCharacter,
    UICharacter,
    InspectCharacter,
    DrawSceneCharacter,
    DummyCharacter,
    GroundBattleCharacter
};

namespace CharacterController {

// One of the crew, in a room of a ship.
CharacterEntityBase& InitCharacter(CharacterEntityType type, std::shared_ptr<SharedModel::Character> character,
                                   ShipBaseEntity& ship, RoomEntity* room);
// Somebody who belongs to no ship, below any object.
CharacterEntityBase& InitCharacter(CharacterEntityType type, std::shared_ptr<SharedModel::Character> character,
                                   Engine::Object& parent);
// All of them, anew.
void InitOnboardCharactersForShip(CharacterEntityType type, ShipBaseEntity& ship);
void EnterRoom(CharacterEntityBase& character, RoomEntity& room);
// Also by the ship's record and on the server.
void MoveCharacterToRoom(CharacterEntityBase& character, RoomEntity& room);

}  // namespace CharacterController

}  // namespace Orvane2
