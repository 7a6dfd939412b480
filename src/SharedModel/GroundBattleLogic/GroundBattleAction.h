#pragma once
#include "SharedModel/GameLogic/AtomAction.h"
#include "SharedModel/GroundBattleLogic/GroundBattleState.h"
#include "SharedModel/GroundBattleLogic/GroundBattleView.h"

namespace SharedModel {

// A step of a battle on the ground.
struct AtomGroundBattleActionBase : IAtomAction {
    explicit AtomGroundBattleActionBase(GroundBattleState& state) : gameState(state) {}

    // Tell the view what happened, and may set how long the battle waits. They change nothing in the battle.
    virtual void ActionStart(GroundBattleView& view) {}
    virtual void ActionEnd(GroundBattleView& view) {}

    void Start() final {
        if (gameState.View) ActionStart(*gameState.View);
    }
    void End() final {
        if (gameState.View) ActionEnd(*gameState.View);
    }

protected:
    static constexpr float ShortAnimation = 0.2f;

    template <class Action>
    void Run(Action&& child) {
        RunAction(gameState, child);
    }
    // Crew members and sides stand in the log by their names.
    template <class... Arguments>
    void LogDebug(LogText text, const Arguments&... arguments) {
        if (gameState.Log.IsEnable) gameState.Log.LogDebug(gameState.FrameNumber, text, Shown(arguments)...);
    }

    GroundBattleState& gameState;

private:
    static std::string Shown(const Character& character);
    static Text Shown(const GroundBattlePlayer& player) { return player.UserName(); }
    template <class T>
    static const T& Shown(const T& value) {
        return value;
    }
};

// A step that is about one crew member.
struct GBCharacterActionBase : AtomGroundBattleActionBase {
    GBCharacterActionBase(GroundBattleState& state, Character& character)
        : AtomGroundBattleActionBase(state), _character(character) {}

protected:
    Character& _character;
};

// A step that is about one side.
struct GBPlayerActionBase : AtomGroundBattleActionBase {
    GBPlayerActionBase(GroundBattleState& state, GroundBattlePlayer& player)
        : AtomGroundBattleActionBase(state), _player(player) {}

protected:
    GroundBattlePlayer& _player;
};

}  // namespace SharedModel
