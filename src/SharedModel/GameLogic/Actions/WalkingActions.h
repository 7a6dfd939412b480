#pragma once
#include "SharedModel/GameLogic/AtomAction.h"
#include "SharedModel/GameLogic/PathFinding.h"

// Crew members on their way through the ship.
namespace SharedModel {

struct Character;
struct Lift;
struct Room;
enum class CharacterMovementStatus : int;

struct RunCharacterWalkingEachFrameAction : CharacterStep {
    RunCharacterWalkingEachFrameAction(GameState& state, Character& character, bool liftSpecialCase)
        : CharacterStep(state, character), _liftSpecialCase(liftSpecialCase) {}
    void Execute() override;

private:
    bool _liftSpecialCase;
    void StepOutOfLift();
    void ArriveInTargetRoom();
    void SeekTeleport(bool steps);
    bool IsAtEnd() const;
};

struct RunCharacterWalkingAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;

private:
    Room& Here() const;
    Room& Next() const;
    double Width() const;
    double Speed() const;
    int Direction() const;
    bool Is(CharacterMovementStatus status) const;
    bool CanStep() const;
    void SetStatus(CharacterMovementStatus status);
    void Step(double distance);
    bool HasReachedHalf(int direction) const;
    bool HasReachedEdge(int direction) const;
    void PassDoor(int direction);
    void CallLiftAtNextCell();

    void WalkFromRoomToRoom(int direction);
    void WalkToLift(int direction);
    void ApproachLift(Lift& lift, int direction);
    void CenterInLift();
    void WalkOutOfLift(int direction);
    void WalkToCallPoint();
    void StopAtDoor();
    void Arrive();

    int _index = -1;  // of its cell on the path
    double _x = 0;
    bool _changed = false, _roomChanged = false, _isBlocked = false;
};

// Where a crew member moves to. What is left out stays as it is.
struct NewPlace {
    std::optional<double> X, Y;  // in its room
    std::optional<int> XInGrid, YInGrid;
    bool IsForced = false;  // views are told even where nothing changed
};

struct UpdateCharacterPositionAction : CharacterStep {
    UpdateCharacterPositionAction(GameState& state, Character& character, const NewPlace& place)
        : CharacterStep(state, character), _place(place) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    NewPlace _place;
    bool _changed = false, _cellChanged = false;
};

struct CharacterUpdatePathAction : CharacterStep {
    CharacterUpdatePathAction(GameState& state, Character& character, PathFinding::Path path)
        : CharacterStep(state, character), _path(std::move(path)) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    PathFinding::Path _path;
};

}  // namespace SharedModel
