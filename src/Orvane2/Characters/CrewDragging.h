#pragma once
#include "Engine/Routine.h"
#include "Orvane2/Characters/CharacterEntityBase.h"

namespace Orvane2 {

// Somebody whom the player can carry to a room of the ship: one of the crew aboard, or a card of the inventory.
struct IMainSceneCharacterDraggable {
    virtual ~IMainSceneCharacterDraggable() = default;
    virtual void OnDragStart() = 0;
    virtual void OnDragMove(Engine::Vector2 point) = 0;  // of the pointer, where the crew of the ship stands
    virtual void PlaceCrew(RoomEntity& room) = 0;        // who may be there
    virtual void PlaceCrewFailed() = 0;
    virtual void OnDragFinish() = 0;  // after either
};

// Goes on until the pointer is released. The rooms that have a place for the person light up, and the player is told
// why somebody may not go where they were dropped.
Engine::Routine DragCrew(CharacterEntityBase& person, IMainSceneCharacterDraggable& dragged);

}  // namespace Orvane2
