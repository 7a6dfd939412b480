#pragma once
#include "SharedModel/GameLogic/AtomAction.h"
#include "SharedModel/Models/Room/RoomBattle.h"

// Which crew members stand in a room or head for it.
namespace SharedModel {

struct Character;
struct Room;

struct UpdateCharacterCurrentGridRoomAction : CharacterStep {
    UpdateCharacterCurrentGridRoomAction(GameState& state, Character& character, Room* room)
        : CharacterStep(state, character), _room(room) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Room* _room;
    bool _changed = false;
};

struct UpdateCharacterDictionaryWhenCharacterChangesGridAction : CharacterStep {
    UpdateCharacterDictionaryWhenCharacterChangesGridAction(GameState& state, Character& character, Room* oldRoom,
                                                            Room& newRoom)
        : CharacterStep(state, character), _oldRoom(oldRoom), _newRoom(newRoom) {}
    void Execute() override;

private:
    Room* _oldRoom;
    Room& _newRoom;
};

struct UpdateCharacterDictionaryWhenCharacterChangesTargetAction : CharacterStep {
    UpdateCharacterDictionaryWhenCharacterChangesTargetAction(GameState& state, Character& character, Room* oldTarget,
                                                              Room& newTarget)
        : CharacterStep(state, character), _oldTarget(oldTarget), _newTarget(newTarget) {}
    void Execute() override;

private:
    Room* _oldTarget;
    Room& _newTarget;
};

struct UpdateCharacterPositionWhenAnotherCharacterChangesTargetRoomAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
};

struct UpdateRoomCharacterPositionWhenThisCharacterLeavingAction : CharacterStep {
    UpdateRoomCharacterPositionWhenThisCharacterLeavingAction(GameState& state, Character& character,
                                                              const CrewById& others, Room& room)
        : CharacterStep(state, character), _others(others), _room(room) {}
    void Execute() override;

private:
    const CrewById& _others;
    Room& _room;
    void Shift(Character& other, int direction);
};

}  // namespace SharedModel
