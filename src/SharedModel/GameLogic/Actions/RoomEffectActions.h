/*
 * Declares the actions that bring fire, EMP, frost and poison to a room or its crew, and those
 * that wear fire and EMP down. Amounts are added to what is there, so negative ones lessen fire
 * and EMP, while for frost and poison they do nothing. An attacker is kept for one purpose: to
 * leave that crew member out of those who are struck.
 */
#pragma once
#include "SharedModel/GameLogic/AtomAction.h"

// Fire, frost, electric shocks and poison in rooms, and the hazards of the place.
namespace SharedModel {

struct Character;
struct Room;

// The attacker may be left out, as when the shock wears off or comes from a hazard.
struct RoomAddEMPAction : RoomStep {
    RoomAddEMPAction(GameState& state, Room& room, double empValue, const Character* attacker = nullptr)
        : RoomStep(state, room), _empValue(empValue), _attacker(attacker) {}
    void Execute() override;

private:
    double _empValue;
    const Character* _attacker;
};

struct RoomAddFireAction : RoomStep {
    RoomAddFireAction(GameState& state, Room& room, double added) : RoomStep(state, room), _added(added) {}
    void Execute() override;

private:
    double _added;
};

struct RoomAddFreezeAction : RoomStep {
    RoomAddFreezeAction(GameState& state, Room& room, double added, const Character* attacker)
        : RoomStep(state, room), _added(added), _attacker(attacker) {}
    void Execute() override;

private:
    double _added;
    const Character* _attacker;
};

struct RoomBioToCharactersAction : RoomStep {
    RoomBioToCharactersAction(GameState& state, Room& room, double bioDamage, Character* attacker)
        : RoomStep(state, room), _bioDamage(bioDamage), _attacker(attacker) {}
    void Execute() override;

private:
    double _bioDamage;
    Character* _attacker;
};

// Has no clock of its own: RoomResetEveryFrameAction runs it in second frames, and running it more
// often would wear effects down faster.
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

// Overwrites the damage held in the game state, so nothing still needed may be waiting there.
struct RoomSecondEndTakeFireDamageAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
};

// Draws a random number on each run under a hazard, so the number and order of the runs affect all
// later draws.
struct RoomApplyHazardAction : PlayerStep {
    RoomApplyHazardAction(GameState& state, GamePlayer& player, Room& room) : PlayerStep(state, player), _room(room) {}
    void Execute() override;

private:
    Room& _room;
};

struct RoomCharacterFightFireAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
};

}  // namespace SharedModel
