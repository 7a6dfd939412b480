/*
 * Takes a side's crew through one frame. For a member that can act, the order is hazard, lift,
 * passive effects, the room order, the special power, walking and last the choice of target and
 * work. Orders that come while a member is held up are kept: the room in DesignatedRoomId, the
 * power by moving it on a frame. Apart from that, steps here count down the frames of freezing and
 * similar states and derive the movement status from the room, which the view hears of only when
 * it changes.
 */
#include "SharedModel/GameLogic/Actions/CrewFrameActions.h"

#include <algorithm>
#include <cmath>

#include "SharedModel/GameLogic/Actions/CrewAIActions.h"
#include "SharedModel/GameLogic/Actions/CrewEffectActions.h"
#include "SharedModel/GameLogic/Actions/CrewLiftActions.h"
#include "SharedModel/GameLogic/Actions/CrewWorkActions.h"
#include "SharedModel/GameLogic/Actions/SpecialPowerActions.h"
#include "SharedModel/GameLogic/Actions/WalkingActions.h"
#include "SharedModel/GameLogic/BattleView.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/AbilityDesign.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

// ---- A side's crew in one frame ----

void RunPlayerCharacterActionsAction::Execute() {
    for (Character* character : _player.CrewNow()) {
        if (character->BattleCharacterHp <= 0) continue;
        // Whoever is held up goes as soon as it can.
        const std::vector<Command>* const orders = character->SetTargetManualCommands.Find(gameState.FrameNumber);
        // The last order of the frame wins. The id stays in the character until it can act, so an
        // order given during a freeze is carried out afterwards, unless a newer one replaces it.
        if (orders) character->DesignatedRoomId = orders->back().TargetRoomId;
        // A power asked for while held up moves on by one frame at a time. Asked for in frame 200
        // by a member that is free in 203, it passes through 201 and 202 and is used in 203.
        if (character->CanTakeAction()) RunCharacter(*character);
        else if (FrameCommands& powers = character->UseSpecialPowerManualCommands; powers.Erase(gameState.FrameNumber))
            powers[gameState.FrameNumber + 1];
    }
}

void RunPlayerCharacterActionsAction::RunCharacter(Character& character) {
    if (gameState.HasHazard()) Run(CharacterApplyHazardAction(gameState, character));
    // Cleared before anything below can move the character, because Walk and the step into a lift
    // set it.
    character.IsAlreadyWalked = false;
    if (character.ShouldChangeTargetBecauseOtherCrewChangesTarget)
        Run(UpdateCharacterInLiftAction(gameState, character));
    Run(CharacterPassiveActionsAction(gameState, character));

    // Takes the id out and leaves 0, which stands for no order, so one order is not carried out
    // twice.
    if (const int roomId = std::exchange(character.DesignatedRoomId, 0))
        Run(CharacterSetTargetManualCommandAction(gameState, character, roomId));
    if (character.UseSpecialPowerManualCommands.Contains(gameState.FrameNumber))
        Run(RunCharacterSpecialPowerAction(gameState, character));
    // Asked after the order has run, so a path that it sets is already walked in this frame.
    if (!character.HasNoPath()) Walk(character);

    Run(RunCharacterTargetAIsAction(gameState, character, _opponent));
    Run(RunCharacterToRepairOrAttackAction(gameState, character));
}

// Running takes stamina and makes two steps of a frame.
void RunPlayerCharacterActionsAction::Walk(Character& character) {
    // Without stamina it walks, and the method ends before the part on running and lifts.
    if (character.Stamina <= 0) {
        const double before = character.X;
        for (int step = 0; step < CharacterStatus::WalkSpeed; ++step)
            Run(RunCharacterWalkingEachFrameAction(gameState, character, false));
        if (character.X != before) character.IsAlreadyWalked = true;
        return;
    }
    const double before = character.XCoordinateShipRelative();
    for (int step = 0; step < CharacterStatus::RunSpeed; ++step)
        Run(RunCharacterWalkingEachFrameAction(gameState, character, false));
    // A run counts only if it got further than walking would have. A member held up on its way
    // pays no stamina and is not marked as having walked, which leaves the extra step below open
    // to it.
    if (std::abs(character.XCoordinateShipRelative() - before) > CharacterStatus::WalkSpeed) {
        character.IsAlreadyWalked = true;
        --character.Stamina;
    }
    // Steps out of a lift in the frame in which it arrives.
    const Room *here = character.CurrentGridRoom, *next = character.NextGridRoom;
    const CharacterMovementStatus status = character.CharacterMovementStatus;
    // One more step, with true as its last argument, for a member whose run did not count, that
    // stands in a lift with a path on into another kind of room.
    if (!character.IsAlreadyWalked && here && next && here->RoomType() == RoomType::Lift &&
        next->RoomType() != RoomType::Lift &&
        (status == CharacterMovementStatus::Walking || status == CharacterMovementStatus::MovingByLift) &&
        !character.HasNoPath())
        Run(RunCharacterWalkingEachFrameAction(gameState, character, true));
}

void CharacterResetEveryFrameAction::Execute() {
    _character.IsRunCharacterTargetActionFinished = false;
    // Counted down before the check of the second, and held at 0.
    _character.FreezeFrame = std::max(_character.FreezeFrame - 1, 0);
    _character.IsAttackFrame = false;
    if (gameState.IsSecondFrame()) Run(CharacterCheckBuffDebuffAction(gameState, _character));
}

void CharacterPassiveActionsAction::Execute() {
    Room* const room = _character.CurrentGridRoom;
    // Only for a living member aboard another ship; at home neither of the two effects works. A
    // CollectionEnhancementValue of 15 strikes on draws from 0 to 14.
    if (_character.BattleCharacterHp >= 1 && room && room->ShipId != _character.ShipId) {
        const AbilityDesign* const power = _character.GetCharacterAbility();
        if (power && power->Power() == AbilityKey::BLAZE_WALK)
            Run(RunCharacterSpecialPowerAction(gameState, _character));
        // The value is a chance in percent, once a second, to stop the room for two. It spares the crew.
        if (gameState.IsSecondFrame() && _character.CollectionEnhancementType == EnhancementType::EmpSkill &&
            _character.CollectionEnhancementValue > gameState.GetRandomInt(100))
            room->EMP += 200;
    }
    // RunCharacter applies the hazard before this, so a last frame of invulnerability still
    // protects in the frame in which it runs out.
    if (_character.InvulnerabilityFrame > 0) --_character.InvulnerabilityFrame;
    if (_character.BloodlustFrame > 0) --_character.BloodlustFrame;
}

// ---- What it does now ----

static bool HasSomethingToDefuse(const Room& room) {
    // An item without health left no longer counts, so the crew turns to the next task.
    return std::ranges::any_of(room.Items, [](const Item* item) {
        return Battle::ModuleTypesCanDefuse.contains(OrBlank(item->ItemDesign()).ModuleType) && item->BattleHp > 0;
    });
}

void CharacterRunMovementStatusUpdateLogicAction::Execute() {
    using enum CharacterMovementStatus;
    if (!_character.CurrentGridRoom) return;
    const Room& room = *_character.CurrentGridRoom;
    // Starts from the present status, which therefore stays in a room of the other side with
    // neither crew to fight nor power left.
    CharacterMovementStatus status = _character.CharacterMovementStatus;
    // The first case that fits wins. In a room of its own side enemies come before items to
    // defuse, then fire, then repair, and work only when nothing else is left.
    if (!GameState::AreInTheSameSide(_character, room)) {
        if (!room.YourBothCurrentTargetCharacters.empty()) status = AttackEnemyCharacter;
        else if (room.BattleSystemPower >= 1) status = AttackEnemyRoom;
    } else if (!room.EnemyBothCurrentTargetCharacters.empty()) {
        status = AttackEnemyCharacter;
    } else if (HasSomethingToDefuse(room)) {
        status = DefusedEnemyItem;
    } else if (room.Fire > 0) {
        status = FightingFire;
    } else if (room.BattleSystemPower < room.OriginalRoomHp * 100) {
        // BattleSystemPower is in hundredths of OriginalRoomHp: a room with 5 is repaired while it
        // is below 500.
        status = RepairYourRoom;
    } else {
        // A room with 0 is never below 0 * 100, so it is not repaired but ends here, where there
        // is nothing to work on.
        status = room.OriginalRoomHp < 1 ? Stand : WorkInOwnRoom;
    }
    Run(UpdateCharacterMovementStatusAction(gameState, _character, status));
}

void UpdateCharacterMovementStatusAction::Execute() {
    // Overrides whatever was asked for, so no caller can give a dead member another status.
    if (_character.BattleCharacterHp < 1) _status = CharacterMovementStatus::Die;
    // Leaves _changed false, so ActionEnd does not start the same animation again.
    if (_status == _character.CharacterMovementStatus) return;
    _character.CharacterMovementStatus = _status;
    _changed = true;
    if (gameState.Log.IsEnable) LogDebug("{0}: Movement Status = {1}", _character.ToLogName(), Core::EnumName(_status));
}
void UpdateCharacterMovementStatusAction::ActionEnd(BattleView& view) {
    if (_changed) view.UpdateCharacterAni(_character, _status);
}

}  // namespace SharedModel
