#include "SharedModel/GameLogic/Actions/DoorActions.h"

#include <algorithm>

#include "SharedModel/GameLogic/Actions/CrewFrameActions.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

// Corridors and lifts have no say over their doors. Of two rooms the more open one decides.
static DoorState SettingOf(const Door& door) {
    Room* room = nullptr;
    if (door.TryGetSingleSideDoorRoom(room)) return room->OriginalDoorState;
    return std::min(door.TopOrLeftRoom->OriginalDoorState, door.BottomOrRightRoom->OriginalDoorState);
}

static std::vector<Character*> CrewAt(const Door& door) {
    std::vector<Character*> crew = door.TopOrLeftRoom->CharactersOnRightEdge();
    for (Character* character : door.BottomOrRightRoom->CharactersOnLeftEdge()) crew.push_back(character);
    return crew;
}

void ShipCheckDoorAction::Execute() {
    for (const auto& [doorId, door] : _ship.Doors) {
        const DoorState setting = SettingOf(*door);
        const bool isFixed = setting != DoorState::Auto && setting != DoorState::Biometric;
        const bool wasClosed = door->CurrentPhysicalDoorState != DoorState::Open;
        const bool wasAuto = door->CurrentSettingDoorState == DoorState::Auto;
        const std::vector<Character*> crew =
            isFixed && !(setting == DoorState::Open && wasClosed) ? std::vector<Character*>() : CrewAt(*door);
        DoorState state = setting;
        if (!isFixed) {
            const bool opens = std::ranges::any_of(crew, [&](const Character* character) {
                return setting == DoorState::Auto || character->OwnerShipId == _ship.Id;
            });
            state = opens ? DoorState::Open : DoorState::Closed;
        }
        Run(DoorUpdateStateAction(gameState, *door, state, setting));
        if (state != DoorState::Open || !wasClosed || wasAuto) continue;
        for (Character* character : crew)
            if (character->CharacterMovementStatus == CharacterMovementStatus::WaitingForDoor)
                Run(UpdateCharacterMovementStatusAction(gameState, *character, CharacterMovementStatus::Walking));
    }
}

void DoorUpdateStateAction::Execute() {
    if (_door.CurrentPhysicalDoorState != _physicalState) {
        _door.CurrentPhysicalDoorState = _physicalState;
        _door.GamePlayer->NeedRebalanceOxygen = true;
        _door.RaiseVersion();
    }
    if (_door.CurrentSettingDoorState != _settingState) {
        _door.CurrentSettingDoorState = _settingState;
        _door.RaiseVersion();
    }
}

void RoomUpdateOriginalDoorStateAction::Execute() {
    if (_room.OriginalRoomHp >= 1 && _targetState >= DoorState::Open && _targetState <= DoorState::Biometric)
        _room.OriginalDoorState = _targetState;
}

}  // namespace SharedModel
