#pragma once
#include "SharedModel/GameLogic/GameState.h"

// A battle is a tree of small steps. Each rule is an action: a small object on the stack, named after what it does. It
// runs its children by plain nested calls, and the next line sees their effects:
//
//     void RoomShootAction::Execute() {
//         Run(CreateMissileAction(gameState, _room));
//         if (_room.VolleyLeft == 0) Run(ResetRoomAction(gameState, _room));
//     }
//
// Build each child inside the `Run` expression, never earlier: constructors read the state.
namespace SharedModel {

class BattleView;
struct Character;
struct Item;
struct Missile;
struct Room;
struct Ship;

// What every step of either kind of battle has.
struct IAtomAction {
    virtual ~IAtomAction() = default;
    virtual void Execute() = 0;
    // The hooks of whoever watches, before the first line and after the last.
    virtual void Start() {}
    virtual void End() {}

    // Seconds for which a client lets the battle wait after a hook; the battles on the ground set them.
    float StartAniDuration = -1, EndAniDuration = -1;
};

void RunWatchedAction(GameStateBase& state, IAtomAction& action);

// Runs an action with all its children to its end.
template <class State, class Action>
void RunAction(State& state, Action& action) {
    // Most battles are fought unseen: a step then is no more than a call.
    if (state.View || state.WaitForAnimation || state.Log.OutputActionTree) RunWatchedAction(state, action);
    else action.Action::Execute();  // by its own type, which spares the way through its table
}

// A step of a battle of ships.
struct AtomActionBase : IAtomAction {
    explicit AtomActionBase(GameState& state) : gameState(state) {}

    // Tell the view what happened. They change nothing in the battle.
    virtual void ActionStart(BattleView& view) {}
    virtual void ActionEnd(BattleView& view) {}

    void Start() final;
    void End() final;

protected:
    template <class Action>
    void Run(Action&& child) {
        RunAction(gameState, child);
    }
    template <class... Arguments>
    void LogDebug(LogText text, const Arguments&... arguments) {
        gameState.Log.LogDebug(gameState.FrameNumber, text, arguments...);
    }

    GameState& gameState;
};

// Steps that concern one crew member, one room, one ship, one side or one missile.
struct CharacterStep : AtomActionBase {
    CharacterStep(GameState& state, Character& character) : AtomActionBase(state), _character(character) {}

protected:
    Character& _character;
};

struct RoomStep : AtomActionBase {
    RoomStep(GameState& state, Room& room) : AtomActionBase(state), _room(room) {}

protected:
    Room& _room;
};

// A module or a bomb in a room.
struct ItemStep : RoomStep {
    ItemStep(GameState& state, Room& room, Item& item) : RoomStep(state, room), _item(item) {}

protected:
    Item& _item;
};

struct ShipStep : AtomActionBase {
    ShipStep(GameState& state, Ship& ship) : AtomActionBase(state), _ship(ship) {}

protected:
    Ship& _ship;
};

struct PlayerStep : AtomActionBase {
    PlayerStep(GameState& state, GamePlayer& player) : AtomActionBase(state), _player(player) {}

protected:
    GamePlayer& _player;
};

struct MissileStep : AtomActionBase {
    MissileStep(GameState& state, Missile& missile) : AtomActionBase(state), _missile(missile) {}

protected:
    Missile& _missile;
};

}  // namespace SharedModel
