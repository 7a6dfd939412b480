#pragma once
#include "SharedModel/GameLogic/AtomAction.h"

// What a missile does where it hits, and how rooms take damage.
namespace SharedModel {

struct Character;
struct Craft;
struct Missile;
struct Room;
struct Ship;

struct MissileCalculateRoomDamageAction : AtomActionBase {
    MissileCalculateRoomDamageAction(GameState& state, Missile& missile, Room* room, Ship& ship,
                                     const std::vector<Room*>* rooms)
        : AtomActionBase(state), _missile(missile), _room(room), _ship(ship), _rooms(rooms) {}
    void Execute() override;

private:
    Missile& _missile;
    Room* _room;
    Ship& _ship;
    const std::vector<Room*>* _rooms;
};

struct RoomEvadeMissileAction : AtomActionBase {
    RoomEvadeMissileAction(GameState& state, Room& room, Missile& missile)
        : AtomActionBase(state), _room(room), _missile(missile) {}
    void Execute() override;

private:
    Room& _room;
    Missile& _missile;
};

struct MissileCalculateDamageForSingleRoomAction : AtomActionBase {
    MissileCalculateDamageForSingleRoomAction(GameState& state, Missile& missile, Room& room)
        : AtomActionBase(state), _missile(missile), _room(room) {}
    void Execute() override;

private:
    Missile& _missile;
    Room& _room;
};

struct MissileCalculateShipShieldDamageAction : AtomActionBase {
    MissileCalculateShipShieldDamageAction(GameState& state, Ship& ship, Missile& missile)
        : AtomActionBase(state), _ship(ship), _missile(missile) {}
    void Execute() override;

private:
    Ship& _ship;
    Missile& _missile;
};

struct MissileCalculateCraftDamageAction : AtomActionBase {
    MissileCalculateCraftDamageAction(GameState& state, Missile& missile, Craft& craft)
        : AtomActionBase(state), _missile(missile), _craft(craft) {}
    void Execute() override;

private:
    Missile& _missile;
    Craft& _craft;
};

struct RoomTakeDamageAction : AtomActionBase {
    RoomTakeDamageAction(GameState& state, Room& room) : AtomActionBase(state), _room(room) {}
    void Execute() override;

private:
    Room& _room;
};

struct RoomTakeSpecialDamageBaseAction : AtomActionBase {
    RoomTakeSpecialDamageBaseAction(GameState& state, Room& room, double emp, double freeze, double fire, double bio,
                                    Character* attacker)
        : AtomActionBase(state), _room(room), _emp(emp), _freeze(freeze), _fire(fire), _bio(bio), _attacker(attacker) {}
    void Execute() override;

protected:
    Room& _room;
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

struct MissileCalculateRoomShieldDamageAction : AtomActionBase {
    MissileCalculateRoomShieldDamageAction(GameState& state, const std::vector<Room*>& rooms, double shieldValue)
        : AtomActionBase(state), _rooms(rooms), _shieldValue(shieldValue) {}
    void Execute() override;

private:
    const std::vector<Room*>& _rooms;
    double _shieldValue;
};

}  // namespace SharedModel
