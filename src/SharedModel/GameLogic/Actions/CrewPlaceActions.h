#pragma once
#include "SharedModel/GameLogic/AtomAction.h"
#include "SharedModel/Models/Room/RoomBattle.h"

// Which crew members stand in a room or head for it.
namespace SharedModel {

struct Character;
struct Room;

struct UpdateCharacterCurrentGridRoomAction : AtomActionBase {
    UpdateCharacterCurrentGridRoomAction(GameState& state, Character& character, Room* room)
        : AtomActionBase(state), _character(character), _room(room) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Character& _character;
    Room* _room;
    bool _changed = false;
};

struct UpdateCharacterDictionaryWhenCharacterChangesGridAction : AtomActionBase {
    UpdateCharacterDictionaryWhenCharacterChangesGridAction(GameState& state, Character& character, Room* oldRoom,
                                                            Room& newRoom)
        : AtomActionBase(state), _character(character), _oldRoom(oldRoom), _newRoom(newRoom) {}
    void Execute() override;

private:
    Character& _character;
    Room* _oldRoom;
    Room& _newRoom;
};

struct UpdateCharacterDictionaryWhenCharacterChangesTargetAction : AtomActionBase {
    UpdateCharacterDictionaryWhenCharacterChangesTargetAction(GameState& state, Character& character, Room* oldTarget,
                                                              Room& newTarget)
        : AtomActionBase(state), _character(character), _oldTarget(oldTarget), _newTarget(newTarget) {}
    void Execute() override;

private:
    Character& _character;
    Room* _oldTarget;
    Room& _newTarget;
};

struct UpdateCharacterPositionWhenAnotherCharacterChangesTargetRoomAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
};

struct UpdateRoomCharacterPositionWhenThisCharacterLeavingAction : AtomActionBase {
    UpdateRoomCharacterPositionWhenThisCharacterLeavingAction(GameState& state, Character& character,
                                                              const CrewById& others, Room& room)
        : AtomActionBase(state), _character(character), _others(others), _room(room) {}
    void Execute() override;

private:
    Character& _character;
    const CrewById& _others;
    Room& _room;
    void Shift(Character& other, int direction);
};

}  // namespace SharedModel
