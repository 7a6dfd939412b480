/*
 * Takes the rooms of a player through one frame: hazard, traps and turrets, then the player's
 * commands, the AI's commands, charging, the room's own system and its modules. Each stage works
 * with what the earlier ones left, such as the power that charging needs and the progress that the
 * system spends. A room that is not functional or is under EMP stops early. Manual commands wait
 * in lists by frame number, and RoomResetEveryFrameAction handles the countdowns and clears the
 * flag through which target commands report.
 */
#include "SharedModel/GameLogic/Actions/RoomSystemActions.h"

#include <cmath>

#include "Core/Numbers.h"
#include "SharedModel/GameLogic/AICandidates.h"
#include "SharedModel/GameLogic/Actions/BattleItemActions.h"
#include "SharedModel/GameLogic/Actions/DoorActions.h"
#include "SharedModel/GameLogic/Actions/HullActions.h"
#include "SharedModel/GameLogic/Actions/ModuleActions.h"
#include "SharedModel/GameLogic/Actions/OxygenActions.h"
#include "SharedModel/GameLogic/Actions/PowerActions.h"
#include "SharedModel/GameLogic/Actions/RoomEffectActions.h"
#include "SharedModel/GameLogic/Actions/SpecialRoomActions.h"
#include "SharedModel/GameLogic/Actions/TeleportActions.h"
#include "SharedModel/GameLogic/Actions/WeaponActions.h"
#include "SharedModel/GameLogic/BattleShipRoomComboHelper.h"
#include "SharedModel/GameLogic/BattleView.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Designs/ActionType.h"
#include "SharedModel/Models/Designs/RoomComboDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/ParseObject.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

bool IsCharged(const Room& room) { return room.Progress * 100000 >= 99999.5; }  // 1, at five digits
bool IsReady(const Room& room) { return room.ProtectRoomFrame < 1 && IsCharged(room); }

// ---- One room in one frame ----

void RunPlayerRoomActionsAction::Execute() {
    const bool hasHazard = gameState.HasHazard();
    for (const std::shared_ptr<Room>& room : *_player.Ship()->Rooms) {
        // Comes before the room's own turn, so an EMP from the hazard already holds the room back
        // in this frame.
        if (hasHazard) Run(RoomApplyHazardAction(gameState, _player, *room));
        RunRoom(*room);
    }
}

void RunPlayerRoomActionsAction::RunRoom(Room& room) {
    if (room.EMP == 0 && !room.Items.empty()) {
        // The trap goes off in exactly one frame, the triggering one plus the delay. A room under
        // EMP in that frame lets it pass.
        if (room.ExplodeModuleTriggeredFrame >= 1 && !room.ItemsExploded &&
            gameState.FrameNumber == room.ExplodeModuleTriggeredFrame + Battle::TrapModuleExploreDelay)
            Run(RoomModuleTrapExplodeAction(gameState, room));
        Run(RoomTurretAction(gameState, room));
    }
    // Traps and turrets above work even in a room that is not functional, while everything below
    // needs one that is.
    if (!room.RoomFunctional) return;
    // Nobody shoots at a breached room: whoever aimed at it looks for another target.
    if (room.TargetRoom && room.TargetRoom->DisableCount > 0) {
        Run(SetTargetRoomAction(gameState, room, nullptr));
        // A target the player designated keeps the aim in the player's hands. Without one the AI
        // takes over.
        if (!room.DesignatedTargetRoom) Run(SetRoomAIEnabledAction(gameState, Argument::Target, true, room));
    }
    if (room.EMP > 0) {  // all that an electric shock leaves is the aim
        ObeyTargets(room);
        // Take looks at the current frame alone, so commands left where they are would never run
        // once the shock is over.
        for (FrameCommands* commands :
             {&room.SetPowerManualCommands, &room.SetItemManualCommands, &room.SetDoorStateManualCommands})
            Postpone(*commands);
        return;
    }
    // The player comes before the AI: a power command switches automatic power off, and MayRun
    // then refuses the AI's power commands in this same frame.
    RunManualCommands(room);
    RunAICommands(room);
    Charge(room);
    RunSystem(room);
    if (!room.Items.empty()) Run(ProcessRoomModulesAction(gameState, room));
}

// The commands for this frame, taken out before they run.
std::vector<Command> RunPlayerRoomActionsAction::Take(FrameCommands& commands) {
    std::vector<Command>* const present = commands.empty() ? nullptr : commands.Find(gameState.FrameNumber);
    if (!present) return {};
    // Moved out first, because Erase destroys the entry.
    std::vector<Command> taken = std::move(*present);
    commands.Erase(gameState.FrameNumber);
    return taken;
}

// Until the next frame, and before those that are given then.
void RunPlayerRoomActionsAction::Postpone(FrameCommands& commands) {
    const std::vector<Command> taken = Take(commands);
    if (taken.empty()) return;
    // Creates the list when nothing was given for that frame. Under a long shock the commands move
    // on frame by frame and keep their order.
    std::vector<Command>& next = commands[gameState.FrameNumber + 1];
    next.insert(next.begin(), taken.begin(), taken.end());
}

void RunPlayerRoomActionsAction::RunManualCommands(Room& room) {
    for (const Command& command : Take(room.SetPowerManualCommands))
        Run(SetPowerManualCommandForRoomAction(gameState, room, _player, command));
    ObeyTargets(room);
    // The player's designated target is taken up when the AI does not aim, and not in the middle
    // of a volley unless the room has no target at all.
    if (!room.IsTargetAIActive && (room.VolleyLeft == 0 || !room.TargetRoom) && room.DesignatedTargetRoom)
        Run(SetRoomTargetFromDesignatedTargetAction(gameState, room));
    for (const Command& command : Take(room.SetItemManualCommands))
        Run(SetItemManualCommandAction(gameState, room, command));
    // Damaged rooms grow back to what the player wanted.
    if (!_player.IsRoomPowerAIActive && !_player.IsProcessingEscape() && room.TargetPowerSetByUser > 0 &&
        room.AssignedPower < *room.TargetPowerSetByUser && _player.PowerLeft() >= 1)
        Run(ReassignPowerForRoomAction(gameState, room));
    for (const Command& command : Take(room.SetDoorStateManualCommands)) {
        Run(RoomUpdateOriginalDoorStateAction(gameState, room, static_cast<DoorState>(command.Parameter)));
        // Setting a door by hand ends the AI's control of it. With several commands in one frame,
        // the last one stands.
        room.IsDoorAIActive = false;
    }
}

void RunPlayerRoomActionsAction::ObeyTargets(Room& room) {
    for (const Command& command : Take(room.SetTargetManualCommands))
        Run(SetTargetManualCommandForRoomAction(gameState, room, command));
}

// Tells whether a command could have an effect now, from the switches and the state of the room.
// Items are chosen only once the ammo is used up, and a door command is refused when the door is
// already set that way.
bool RunPlayerRoomActionsAction::MayRun(const Room& room, const ActionType& action) const {
    switch (action.ActionTypeCategory) {
        case ActionTypeCategory::SetPower: return _player.IsRoomPowerAIActive;
        case ActionTypeCategory::Target: return room.IsTargetAIActive && room.CanChangeTarget();
        case ActionTypeCategory::SetItem: return room.IsSetItemAIActive && room.InBattleAmmoCount() <= 0;
        case ActionTypeCategory::SetDoorState:
            return room.IsDoorAIActive && static_cast<int>(room.OriginalDoorState) != action.ActionTypeParameterValue;
        default: return false;
    }
}

void RunPlayerRoomActionsAction::RunAICommands(Room& room) {
    // Conditions are checked against both ships, so without an opponent the AI gives no commands.
    if (!_opponent || !room.RoomLayout || !room.RoomLayout->BattleAILayouts) return;
    std::optional<ActionTypeCategory> finished;  // the commands of one category stand together
    for (const AILayout& command : *room.RoomLayout->BattleAILayouts) {
        const ActionType* action = command.ActionType();
        const ConditionType* condition = command.ConditionType();
        // Only the category finished last is remembered. Were the layout to go from power to
        // target and back to power, the second power command would be looked at again.
        if (!action || !condition || finished == action->ActionTypeCategory) continue;
        // Conditions are dear, but the one on the target room also arms its traps.
        const bool mayRun = MayRun(room, *action);
        if (!mayRun && condition->ConditionTypeCategory != ConditionTypeCategory::TargetRoom) continue;
        const bool holds = AICandidates::CheckActionCondition(gameState, *_player.Ship(), *_opponent->Ship(),
                                                              *condition, &room, nullptr);
        // Tested after the check and not before, so that the check on a target room has been made
        // even when the command may not run.
        if (!mayRun || !holds) continue;
        switch (action->ActionTypeCategory) {
            case ActionTypeCategory::SetPower:
                Run(RoomPowerAction(gameState, room, command));
                // A power command whose condition holds settles its category, even if it changed
                // nothing.
                finished = action->ActionTypeCategory;
                break;
            case ActionTypeCategory::Target:
                // A target that is still a candidate stays, and nothing is drawn.
                if (AICandidates::IsCandidate(room.TargetRoom, *_opponent, *action) || SetTarget(room, command))
                    finished = action->ActionTypeCategory;
                break;
            case ActionTypeCategory::SetItem: Run(SetItemForRoomsAction(gameState, room, command, finished)); break;
            // MayRun lets no other category through, so this is for doors. It does not finish the
            // category, and a later door command that applies can still override this one.
            default:
                Run(RoomUpdateOriginalDoorStateAction(gameState, room,
                                                      static_cast<DoorState>(action->ActionTypeParameterValue)));
        }
    }
}

// Whether the command settles the question.
bool RunPlayerRoomActionsAction::SetTarget(Room& room, const AILayout& command) {
    // RunAICommands has already made sure that the command has an action type.
    const ActionType& action = *command.ActionType();
    // A room type named by the command draws on the opponent's rooms of that type that still have
    // hit points. Otherwise the command's own key gives the candidates.
    RoomList candidates = action.RoomType != RoomType::None
                              ? GameState::ListSameRoomTypeHaveHp(*_opponent->Ship(), action.RoomType)
                              : AICandidates::ListCandidateRoomsByActionTypeKey(gameState, room, *_opponent, command);
    if (!candidates.empty()) Run(SetTargetRoomWithCandidatesAction(gameState, room, std::move(candidates)));
    // The answer is read from the room's flag and cleared in the same step, so that the next
    // command does not find it set. Without candidates the flag is returned as it stood.
    return std::exchange(room.RunRoomAction, false);
}

void RunPlayerRoomActionsAction::Charge(Room& room) {
    const double power = room.AssignedPower + room.PowerGenerated;
    const int reload = room.Design().ReloadTime;
    // A full room waits until its progress is spent. The test on the reload time also keeps the
    // division below from meeting zero.
    if (power == 0 || room.Progress >= 1 || room.CooldownTime != 0 || reload < 1) return;
    const double bonus = _player.RoomComboHelper->GetBonusModifier(room, BonusType::EFFICIENCY);
    // With a bonus of 1, power 2, 4 original hit points and a reload time of 100, each frame adds
    // 0.5 / 100 = 0.005, and the room is full after 200 frames.
    double increment = bonus * (power / room.OriginalRoomHp) / reload;
    // Until the rush ends the step is doubled, which halves that to 100 frames.
    if (room.RushAbilityToFrame > gameState.FrameNumber) increment = 2 * increment;
    // Both the step and the sum are rounded to five digits, so small errors do not pile up over
    // many frames, and IsCharged compares at the same precision.
    Run(RoomUpdateProgressAction(gameState, room, Core::RoundAway(room.Progress + Core::RoundAway(increment, 5), 5)));
}

// The charge is not tested here but left to the actions: RoomProduceOxygenAction, for one, returns
// until Progress reaches 1. As charging comes first, a room can act in the very frame in which it
// fills up.
void RunPlayerRoomActionsAction::RunSystem(Room& room) {
    switch (room.RoomType()) {
        case RoomType::Shield: return Run(GenerateShieldProgressAction(gameState, room));
        case RoomType::Teleport: return Run(RunTeleportRoomAction(gameState, room));
        case RoomType::Carrier: return Run(RoomShootEnemyRoomWithCarrierAction(gameState, room));
        case RoomType::AntiCraft:
            // The target is set before the shot, so the shot can use it in the same frame.
            Run(RoomAntiCraftAutoSetTargetAction(gameState, room));
            return Run(RoomShootEnemyCraftsWithAntiCraftAction(gameState, room));
        case RoomType::Medical: return Run(RunMedicalRoomAction(gameState, room));
        case RoomType::Trap: return Run(RunTrapRoomAction(gameState, room));
        case RoomType::Radar:
            if (_opponent) Run(RunRadarRoomAction(gameState, room, *_opponent));
            return;
        case RoomType::Stealth: return Run(RunCloakRoomAction(gameState, room));
        case RoomType::Android: return Run(RunAndroidRoomAction(gameState, room));
        case RoomType::Oxygen: return Run(RoomProduceOxygenAction(gameState, room));
        case RoomType::Weapon:
            // An equipped attack module replaces the ordinary shot.
            if (room.EquippedAttackModuleItemDesignId) Run(RoomDeployBombToTargetRoomAction(gameState, room));
            else Run(RoomShootEnemyRoomAction(gameState, room));
            return;
        default: return;
    }
}

void RoomResetEveryFrameAction::Execute() {
    // Protection is counted in frames, but the cooldown below in seconds.
    if (_room.ProtectRoomFrame > 0) --_room.ProtectRoomFrame;
    if (gameState.IsSecondFrame()) {
        if (_room.CooldownTime > 0) Run(RoomUpdateCooldownTimeAction(gameState, _room, _room.CooldownTime - 1));
        Run(RoomCheckBuffDebuffAction(gameState, _room));
    }
    // Cleared for each frame, so that SetTarget does not take an old answer for a new one.
    _room.RunRoomAction = false;
}

// ---- Plain writers ----

void RoomUpdateProgressAction::Execute() {
    if (std::fabs(_room.Progress - _progress) > 0.00001) _room.Progress = _progress;
}
void RoomUpdateCooldownTimeAction::Execute() { _room.CooldownTime = _cooldownTime; }
// Stored as the frame in which the rush ends, which Charge compares with the current one. A new
// rush replaces the old end and does not add to it.
void RoomAddRushLoadAction::Execute() { _room.RushAbilityToFrame = gameState.FrameNumber + _seconds * FramesPerSecond; }
void UpdateRoomCurrentCapacityAction::Execute() { _room.CurrentCapacity = _updatedCapacity; }

void SetRoomAIEnabledAction::Execute() {
    if (_room.Id < 1) return;
    // Automatic power belongs to the player and not to a room. The error comes before any switch
    // of the room is touched.
    if (_argument == Argument::Power)
        throw Core::InvalidOperationError("Use SetPlayerRoomPowerAIEnabledAction for power AI");
    if (_argument == Argument::All || _argument == Argument::Target) _room.IsTargetAIActive = _isEnable;
    if (_argument == Argument::All || _argument == Argument::Item) _room.IsSetItemAIActive = _isEnable;
}

void RoomConsumeItemAction::Execute() {
    // A room without ammo returns before the layout and the ammo are dereferenced.
    if (_room.InBattleAmmoCount() < 1) return;
    _room.RoomLayout->AmmoLayout->ConsumeAmmo(*_room.InBattleAmmo, 1);
    if (gameState.Log.IsEnable)
        LogDebug("{0} consumes item {1}. (left: {2})", _room.ToLogName(), *_room.InBattleAmmo,
                 _room.InBattleAmmoCount());
}
void RoomConsumeItemAction::ActionEnd(BattleView& view) { view.BattleAmmoConsumed(_room); }

}  // namespace SharedModel
