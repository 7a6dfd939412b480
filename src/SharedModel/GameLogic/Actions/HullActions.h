/*
 * Declares the steps that move a ship, change its hull, shield and cloak, and reset it for a
 * frame. Steps with a new value take it in the constructor and apply it in Execute, while the view
 * is served from ActionStart or ActionEnd.
 */
#pragma once
#include "SharedModel/GameLogic/AtomAction.h"

// The ship as a whole: place, hull, shield and cloak.
namespace SharedModel {

struct Room;
struct Ship;

struct ShipPositionChangeAction : PlayerStep {
    using PlayerStep::PlayerStep;
    void Execute() override;
};

struct DeductCloakValueAction : PlayerStep {
    using PlayerStep::PlayerStep;
    void Execute() override;
};

struct CheckUpdateVulnerableStateAction : PlayerStep {
    using PlayerStep::PlayerStep;
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    // Set by Execute when the state flips and read by ActionEnd, so the view hears of changes
    // only.
    bool _changed = false;
};

struct ShipResetEveryFrameAction : ShipStep {
    using ShipStep::ShipStep;
    void Execute() override;
};

struct UpdateShipHpAction : ShipStep {
    UpdateShipHpAction(GameState& state, Ship& ship, double hp) : ShipStep(state, ship), _hp(hp) {}
    void Execute() override;
    void ActionStart(BattleView& view) override;
    void ActionEnd(BattleView& view) override;

private:
    // The new hull value, not the damage. It may be negative, since Execute stops at 0.
    double _hp;
};

struct ReviveShipHpAction : ShipStep {
    using ShipStep::ShipStep;
    void Execute() override;
};

struct SetShipShieldAction : ShipStep {
    SetShipShieldAction(GameState& state, Ship& ship, double shield) : ShipStep(state, ship), _shield(shield) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    // The new total, not the amount to add.
    double _shield;
};

struct GenerateShieldProgressAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
};

struct RunCloakRoomAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
};

struct SetShipAvailableCloakAction : ShipStep {
    SetShipAvailableCloakAction(GameState& state, Ship& ship, int frames) : ShipStep(state, ship), _frames(frames) {}
    void Execute() override;

private:
    // Cloak time offered to the ship; it counts only if it exceeds what the ship still has.
    int _frames;
};

}  // namespace SharedModel
