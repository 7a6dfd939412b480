/*
 * Puts fire and electric shocks, frost and poison on rooms and the crew in them. Fire and EMP stay
 * on the room as amounts, while frost and poison go straight to the crew. Once a second
 * RoomCheckBuffDebuffAction lessens the fire, lets what is left damage the room and burn air, and
 * then takes EMP down. Hazards of the background use the same fire and EMP actions as everything
 * else.
 */
#include "SharedModel/GameLogic/Actions/RoomEffectActions.h"

#include <cmath>

#include "Core/Numbers.h"
#include "SharedModel/GameLogic/Actions/CrewEffectActions.h"
#include "SharedModel/GameLogic/Actions/MissileHitActions.h"
#include "SharedModel/GameLogic/Actions/ModuleActions.h"
#include "SharedModel/GameLogic/Actions/OxygenActions.h"
#include "SharedModel/GameLogic/BattleShipRoomComboHelper.h"
#include "SharedModel/GameLogic/BattleView.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/Background.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomComboDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Room/Room.h"

namespace SharedModel {

// Who suffers what strikes the room. An attacker of the crew keeps clear of it.
static std::vector<Character*> VictimsIn(const Room& room, const Character* attacker) {
    // Both sides are struck alike, and without an attacker nobody is left out. The list is filled
    // first, so that actions run on the crew cannot upset the loops over the room's maps.
    std::vector<Character*> crew;
    for (const CrewById* side : {&room.YourCurrentCharacters, &room.EnemyCurrentCharacters})
        for (const auto& [characterId, character] : *side)
            if (character != attacker) crew.push_back(character);
    return crew;
}

static int SprinklerValue(const Room& room) {
    return room.GetTotalItemsValue(ModuleType::WaterSprinkler, StatsEnhancementType::None);
}

// ---- What strikes a room ----

void RoomAddEMPAction::Execute() {
    // The amount may be negative, and the floor at 0 keeps the last step of wearing off from going
    // below.
    _room.EMP = std::max(0.0, _room.EMP + _empValue);
    if (_empValue <= 0) return;  // it wears off
    // Protection spares the modules and turrets their reset, but the room still takes the EMP and
    // its crew is still struck.
    if (_room.ProtectRoomFrame < 1) {
        Run(RoomModuleTriggerResetAction(gameState, _room));
        for (size_t i = 0; i < _room.Items.size(); ++i)
            if (OrBlank(_room.Items[i]->ItemDesign()).ModuleType == ModuleType::Turret)
                Run(ItemResetTurretAction(gameState, *_room.Items[i]));
    }
    for (Character* character : VictimsIn(_room, _attacker))
        Run(CharacterAddEmpAction(gameState, *character, _empValue));
}

void RoomAddFireAction::Execute() {
    if (std::abs(_added) < 0.001) return;
    // A negative amount puts fire out, and it may be larger than the fire: 50 with -300 gives 0.
    _room.Fire = std::max(0.0, _room.Fire + _added);
    if (gameState.Log.IsEnable) LogDebug("{0} Fire update to {1}", _room.ToLogName(), _room.Fire);
}

void RoomAddFreezeAction::Execute() {
    if (_added <= 0) return;
    for (Character* character : VictimsIn(_room, _attacker))
        Run(CharacterAddFreezeAction(gameState, *character, Core::RoundDouble(_added, 3)));
}

void RoomBioToCharactersAction::Execute() {
    // Rounded before the test, so a dose that vanishes at three digits strikes nobody.
    const double damage = Core::RoundDouble(std::max(_bioDamage, 0.0), 3);
    if (damage <= 0) return;
    for (Character* character : VictimsIn(_room, _attacker)) Run(CharacterAddBioAction(gameState, *character, damage));
}

void RoomApplyHazardAction::Execute() {
    const Background* hazard = gameState.Battle->Background;
    if (!hazard || hazard->HazardType == HazardType::None) return;
    // Drawn for every room in every frame, whatever the hazard.
    const bool strikes = gameState.GetRandomInt(100) + 1 <= hazard->HazardChance;
    // The frame is tested after the draw. Testing it first would draw fewer numbers and shift all
    // later ones.
    if (!strikes || !gameState.IsHazardFrame()) return;
    if (hazard->HazardType == HazardType::EMP) Run(RoomAddEMPAction(gameState, _room, hazard->HazardArgument));
    if (hazard->HazardType != HazardType::Fire) return;
    const bool isDamped = hazard->HazardCategory == HazardCategory::Interval;
    // Sprinklers weaken the fire of an Interval hazard alone: 300 against a sprinkler value of 50
    // becomes 300 * 100 / 150 = 200, and without sprinklers it stays 300.
    const double fire =
        isDamped ? hazard->HazardArgument * 100.0 / (SprinklerValue(_room) + 100) : hazard->HazardArgument;
    Run(RoomAddFireAction(gameState, _room, fire));
}

// ---- Once a second ----

void RoomCheckBuffDebuffAction::Execute() {
    if (_room.Fire > 0) {
        // Without air the whole fire goes out. The fire is tested again below because either step
        // may have ended it, and then it does no damage and burns no air.
        if (_room.Oxygen <= 0.001) Run(RoomAddFireAction(gameState, _room, -_room.Fire));
        else Run(RoomSecondEndReduceFireAction(gameState, _room));
        if (_room.Fire > 0) Run(RoomSecondEndTakeFireDamageAction(gameState, _room));
    }
    // At 100 a second, a shock of 250 goes to 150, 50 and 0.
    if (_room.EMP > 0) Run(RoomAddEMPAction(gameState, _room, -100));
}
void RoomCheckBuffDebuffAction::ActionEnd(BattleView& view) { view.AddRoomBuff(_room); }

void RoomSecondEndReduceFireAction::Execute() {
    // Each point of sprinkler value takes 100 off the fire.
    if (const int value = SprinklerValue(_room); value > 0) Run(RoomAddFireAction(gameState, _room, -value * 100.0));
}
void RoomSecondEndReduceFireAction::ActionEnd(BattleView& view) { view.RoomSecondEndReduceFire(_room); }

// The fire eats at the room and at the air that reaches it.
void RoomSecondEndTakeFireDamageAction::Execute() {
    const double defence = _room.GamePlayer->RoomComboHelper->GetBonusModifier(_room, BonusType::DEFENSE);
    // RoomTakeDamageAction is given no amount, so the damage has to be in the game state before it
    // runs. A fire of 500 against a defence of 1.25 does 500 * 0.1 / 1.25 = 40.
    gameState.SetRoomDamageLeft(_room.Fire * 0.1 / defence);
    Run(RoomTakeDamageAction(gameState, _room));
    const double burnt = _room.Fire * 0.01;
    RoomList visited;
    const std::span<Room* const> linked = _room.GetRuntimeAdjacentRoom(visited);
    // A room without open neighbours pays from its own air alone.
    if (linked.size() < 2) return Run(RoomUpdateOxygenAction(gameState, _room, _room.Oxygen - burnt));
    // Linked rooms pay for the burnt air together, once for the group, and are levelled in the
    // same step without waiting for the rebalance.
    const double average = RoomOxygenRebalanceAction::AvgOxygenPerGridOfLinkedRooms(linked, -burnt);
    for (Room* room : linked)
        if (room->RoomType() != RoomType::Wall)
            Run(RoomUpdateOxygenAction(gameState, *room, average * room->Design().Columns * room->Design().Rows));
}

// One action of a crew member puts the whole fire out.
void RoomCharacterFightFireAction::Execute() {
    if (_room.Fire > 0) Run(RoomAddFireAction(gameState, _room, -_room.Fire));
}

}  // namespace SharedModel
