#pragma once
#include "SharedModel/GameLogic/AtomAction.h"

// Fire, frost, electric shocks and poison in rooms, and the hazards of the place.
namespace SharedModel {

struct Character;
struct Room;

struct RoomAddEMPAction : AtomActionBase {
    RoomAddEMPAction(GameState& state, Room& room, double empValue)
        : AtomActionBase(state), _room(room), _empValue(empValue) {}
    void Execute() override;

private:
    Room& _room;
    double _empValue;
};

struct RoomAddFireAction : AtomActionBase {
    RoomAddFireAction(GameState& state, Room& room, double added) : AtomActionBase(state), _room(room), _added(added) {}
    void Execute() override;

private:
    Room& _room;
    double _added;
};

struct RoomAddFreezeAction : AtomActionBase {
    RoomAddFreezeAction(GameState& state, Room& room, double added)
        : AtomActionBase(state), _room(room), _added(added) {}
    void Execute() override;

private:
    Room& _room;
    double _added;
};

struct RoomBioToCharactersAction : AtomActionBase {
    RoomBioToCharactersAction(GameState& state, Room& room, double bioDamage, Character* attacker)
        : AtomActionBase(state), _room(room), _bioDamage(bioDamage), _attacker(attacker) {}
    void Execute() override;

private:
    Room& _room;
    double _bioDamage;
    Character* _attacker;
};

struct RoomCheckBuffDebuffAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
    void ActionEnd(BattleView& view) override;
};

struct RoomSecondEndReduceFireAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
    void ActionEnd(BattleView& view) override;
};

struct RoomSecondEndTakeFireDamageAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
};

struct RoomApplyHazardAction : AtomActionBase {
    RoomApplyHazardAction(GameState& state, GamePlayer& player, Room& room)
        : AtomActionBase(state), _player(player), _room(room) {}
    void Execute() override;

private:
    GamePlayer& _player;
    Room& _room;
};

struct RoomCharacterFightFireAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
};

}  // namespace SharedModel
