/*
 * Declares the setup of the lifts, the step that moves one lift for one frame, and the small steps
 * that write its status, row and height. The moving step decides and mostly leaves the writing to
 * the small ones, so that the view learns of new positions through them.
 */
#pragma once
#include "SharedModel/GameLogic/AtomAction.h"
#include "SharedModel/Models/Ship/Lift.h"

// The lifts in their shafts.
namespace SharedModel {

struct Character;

struct RoomSetupLiftsAction : PlayerStep {
    using PlayerStep::PlayerStep;
    void Execute() override;
};

struct RunLiftMovingAction : AtomActionBase {
    RunLiftMovingAction(GameState& state, GamePlayer& player, Lift& lift);
    void Execute() override;

private:
    // These heights depend on the current row of the lift, so a value kept from before ChangeRow
    // belongs to the old row.
    double TopOfRow() const;
    double BottomOfRow() const;
    double CenterOfRow() const;
    double Step(int direction) const;
    bool IsInRoomOfLift(const Character& character) const;
    void MoveTo(double y);
    bool ChangeRow(int direction);
    void EnterRoomOfLift(Character& character);
    void Fetch(Character& character);
    void LetIn(Character& character);
    void Carry(Character& character);
    // Takes a direction in rows, 1 for down, while Step takes one in pixels, 1 for up.
    void Ride(Character& character, int direction);
    void LetOut(Character& character);
    void Wait(Character& character);

    GamePlayer& _player;
    Lift& _lift;
    // Read once when the step is made, to turn rows counted from the top into heights counted from
    // the bottom.
    int _rows;
};

// Called for the character, not the lift: Execute looks up the lift that has this character and
// does nothing if there is none.
struct InformLiftToMoveAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
};

struct UpdateLiftStatusAction : AtomActionBase {
    UpdateLiftStatusAction(GameState& state, Lift& lift, LiftStatus status)
        : AtomActionBase(state), _lift(lift), _status(status) {}
    void Execute() override;

private:
    Lift& _lift;
    LiftStatus _status;
};

struct UpdateLiftXYInGridAction : AtomActionBase {
    UpdateLiftXYInGridAction(GameState& state, Lift& lift, int column, int row)
        : AtomActionBase(state), _lift(lift), _column(column), _row(row) {}
    void Execute() override;

private:
    Lift& _lift;
    int _column;
    int _row;
};

struct UpdateLiftXYInPixelsAction : AtomActionBase {
    UpdateLiftXYInPixelsAction(GameState& state, Lift& lift, double x, double y)
        : AtomActionBase(state), _lift(lift), _x(x), _y(y) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Lift& _lift;
    double _x;
    double _y;
};

}  // namespace SharedModel
