#pragma once
#include "SharedModel/GameLogic/AtomAction.h"
#include "SharedModel/Models/Room/RoomBattle.h"

// What a missile does where it hits, and how rooms take damage.
namespace SharedModel {

struct Character;
struct Craft;
struct Missile;
struct Room;
struct Ship;

struct MissileCalculateRoomDamageAction : MissileStep {
    MissileCalculateRoomDamageAction(GameState& state, Missile& missile, Room* room, Ship& ship)
        : MissileStep(state, missile), _room(room), _ship(ship) {}
    void Execute() override;

private:
    Room* _room;
    Ship& _ship;
};

// A missile at the whole ship has no room.
struct RoomEvadeMissileAction : ShipStep {
    RoomEvadeMissileAction(GameState& state, Ship& ship, Room* room, Missile& missile)
        : ShipStep(state, ship), _room(room), _missile(missile) {}
    void Execute() override;
    void ActionStart(BattleView& view) override;

private:
    Room* _room;
    Missile& _missile;
};

struct MissileCalculateDamageForSingleRoomAction : MissileStep {
    MissileCalculateDamageForSingleRoomAction(GameState& state, Missile& missile, Room& room)
        : MissileStep(state, missile), _room(room) {}
    void Execute() override;
    void ActionStart(BattleView& view) override;

private:
    Room& _room;
    void HitCrew(const CrewById& crew);
};

struct MissileCalculateShipShieldDamageAction : ShipStep {
    MissileCalculateShipShieldDamageAction(GameState& state, Ship& ship, Missile& missile)
        : ShipStep(state, ship), _missile(missile) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Missile& _missile;
};

// Takes whole points from the shield rooms, each from the one that has most.
struct MissileCalculateRoomShieldDamageAction : AtomActionBase {
    MissileCalculateRoomShieldDamageAction(GameState& state, std::vector<Room*> rooms, double shield)
        : AtomActionBase(state), _rooms(std::move(rooms)), _shield(shield) {}
    void Execute() override;

private:
    std::vector<Room*> _rooms;
    double _shield;
};

struct MissileCalculateCraftDamageAction : MissileStep {
    MissileCalculateCraftDamageAction(GameState& state, Missile& missile, Craft& craft)
        : MissileStep(state, missile), _craft(craft) {}
    void Execute() override;

private:
    Craft& _craft;
};

struct RoomTakeDamageAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
};

struct RoomTakeSpecialDamageBaseAction : RoomStep {
    RoomTakeSpecialDamageBaseAction(GameState& state, Room& room, double emp, double freeze, double fire, double bio,
                                    Character* attacker)
        : RoomStep(state, room), _emp(emp), _freeze(freeze), _fire(fire), _bio(bio), _attacker(attacker) {}
    void Execute() override;

protected:
    double _emp;
    double _freeze;
    double _fire;
    double _bio;
    Character* _attacker;
};

struct RoomTakeMissileSpecialDamageAction : RoomTakeSpecialDamageBaseAction {
    RoomTakeMissileSpecialDamageAction(GameState& state, Room& room, Missile& missile);
};

struct RoomTakeCharacterSpecialDamageAction : RoomTakeSpecialDamageBaseAction {
    RoomTakeCharacterSpecialDamageAction(GameState& state, Room& room, Character& attacker);
};

}  // namespace SharedModel
