/*
 * Sets the doors of a ship by who stands beside them. For each door that needs it, the ship step
 * works out a physical state and a setting, hands both to the update step, and then lets waiting
 * crew walk on. The update step writes only what differs, so an unchanged door keeps its version.
 * Changing the original setting of a room is a separate step that also makes the ship forget its
 * ways.
 */
#include "SharedModel/GameLogic/Actions/DoorActions.h"

#include <algorithm>

#include "SharedModel/GameLogic/Actions/CrewFrameActions.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

static CharacterList CrewAt(const Door& door) {
    CharacterList crew = door.TopOrLeftRoom->CharactersOnRightEdge();
    for (Character* character : door.BottomOrRightRoom->CharactersOnLeftEdge()) crew.push_back(character);
    return crew;
}

void ShipCheckDoorAction::Execute() {
    // Has to come before the loop over the doors, which relies on the edge flags of both
    // neighbouring rooms.
    for (const std::shared_ptr<Room>& room : *_ship.Rooms) room->LookForCrewOnEdges();
    for (const auto& [doorId, door] : _ship.Doors) {
        const DoorState setting = door->Setting();
        const bool asksCrew = setting == DoorState::Auto || setting == DoorState::Biometric;
        const bool hasCrew = door->TopOrLeftRoom->HasCrewOnRightEdge || door->BottomOrRightRoom->HasCrewOnLeftEdge;
        // Most doors have nobody near and stand already as they should.
        if (!hasCrew && door->CurrentSettingDoorState == setting &&
            door->CurrentPhysicalDoorState == (asksCrew ? DoorState::Closed : setting))
            continue;
        const CharacterList crew = CrewAt(*door);
        // Auto opens for anybody, Biometric only if at least one person beside the door belongs to
        // this ship. An empty list gives false, so such a door closes when nobody is left.
        const bool opens = std::ranges::any_of(crew, [&](const Character* character) {
            return setting == DoorState::Auto || character->OwnerShipId == _ship.Id;
        });
        const DoorState state = !asksCrew ? setting : opens ? DoorState::Open : DoorState::Closed;
        // Worked out before the update runs, because the update overwrites the two current states
        // compared here.
        const bool letsIn = state == DoorState::Open && door->CurrentPhysicalDoorState != DoorState::Open &&
                            door->CurrentSettingDoorState != DoorState::Auto;
        Run(DoorUpdateStateAction(gameState, *door, state, setting));
        if (!letsIn) continue;
        for (Character* character : crew)
            if (character->CharacterMovementStatus == CharacterMovementStatus::WaitingForDoor)
                Run(UpdateCharacterMovementStatusAction(gameState, *character, CharacterMovementStatus::Walking));
    }
}

void DoorUpdateStateAction::Execute() {
    if (_door.CurrentPhysicalDoorState != _physicalState) {
        _door.CurrentPhysicalDoorState = _physicalState;
        // Only a physical change asks for new oxygen levels; a new setting alone just raises the
        // version.
        _door.GamePlayer->NeedRebalanceOxygen = true;
        _door.RaiseVersion();
    }
    if (_door.CurrentSettingDoorState != _settingState) {
        _door.CurrentSettingDoorState = _settingState;
        _door.RaiseVersion();
    }
}

void RoomUpdateOriginalDoorStateAction::Execute() {
    if (_room.OriginalRoomHp < 1 || _targetState < DoorState::Open || _targetState > DoorState::Biometric) return;
    _room.OriginalDoorState = _targetState;
    _room.GamePlayer->Ship()->ForgetWays();
}

}  // namespace SharedModel
