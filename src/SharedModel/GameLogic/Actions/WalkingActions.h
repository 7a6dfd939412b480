#pragma once
#include "SharedModel/GameLogic/AtomAction.h"
#include "SharedModel/GameLogic/PathFinding.h"

// Crew members on their way through the ship.
namespace SharedModel {

struct Character;

struct RunCharacterWalkingEachFrameAction : AtomActionBase {
    RunCharacterWalkingEachFrameAction(GameState& state, Character& character, bool liftSpecialCase)
        : AtomActionBase(state), _character(character), _liftSpecialCase(liftSpecialCase) {}
    void Execute() override;

private:
    Character& _character;
    bool _liftSpecialCase;
};

struct RunCharacterWalkingAction : AtomActionBase {
    RunCharacterWalkingAction(GameState& state, Character& character) : AtomActionBase(state), _character(character) {}
    void Execute() override;

private:
    Character& _character;
};

struct UpdateCharacterPositionAction : AtomActionBase {
    UpdateCharacterPositionAction(GameState& state, Character& character, std::optional<double> x,
                                  std::optional<double> y, std::optional<int> xInGrid, std::optional<int> yInGrid,
                                  bool forceUpdate)
        : AtomActionBase(state),
          _character(character),
          _x(x),
          _y(y),
          _xInGrid(xInGrid),
          _yInGrid(yInGrid),
          _forceUpdate(forceUpdate) {}
    void Execute() override;

private:
    Character& _character;
    std::optional<double> _x;
    std::optional<double> _y;
    std::optional<int> _xInGrid;
    std::optional<int> _yInGrid;
    bool _forceUpdate;
};

struct CharacterUpdatePathAction : AtomActionBase {
    CharacterUpdatePathAction(GameState& state, Character& character, PathFinding::Path path)
        : AtomActionBase(state), _character(character), _path(std::move(path)) {}
    void Execute() override;

private:
    Character& _character;
    PathFinding::Path _path;
};

}  // namespace SharedModel
