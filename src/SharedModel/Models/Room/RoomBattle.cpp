/*
 * Answers what a room can do and what state it is in during a battle: its damage, oxygen, bonuses,
 * shooting, crew and modules. These methods form one part of Room and reach the rest of it, such
 * as design, doors and side, through Self(). Crew are kept apart as own and enemy, both for those
 * in the room and for those who have it as their target. Changes to enemies among the latter are
 * reported to the room's side.
 */
#include <algorithm>

#include "Core/Numbers.h"
#include "SharedModel/GameLogic/GameState.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/Designs/RoomComboDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/Room/Craft.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

namespace SharedModel {
namespace {

// Own crew first.
CharacterList CrewWhere(const Room& room, bool (*predicate)(const Room&, const Character&)) {
    CharacterList found;
    for (const CrewById* crew : {&room.YourCurrentCharacters, &room.EnemyCurrentCharacters})
        for (const auto& [id, character] : *crew)
            if (predicate(room, *character)) found.push_back(character);
    return found;
}

// Both edges are 2 units deep: in a room 50 wide the right one starts at 48. In a room at most 4
// wide a character can be on both.
bool IsOnLeftEdge(const Room&, const Character& character) { return character.X <= 2; }
bool IsOnRightEdge(const Room& room, const Character& character) {
    return character.X >= room.Design().RoomWidth() - 2;
}

bool IsCloaked(const std::shared_ptr<GamePlayer>& player) { return player->Ship()->AvailableCloak > 0; }

}  // namespace

const MissileDesign* RoomBattle::MissileDesign() const { return MissileDesign::FindById(MissileDesignId); }

bool RoomBattle::DoesHaveHp() const {
    const RoomDesign& design = Self().Design();
    return design.MaxSystemPower > 0 || design.MaxPowerGenerated > 0;
}

bool RoomBattle::CanBeTargeted() const { return Self().Design().CanBeTargeted(); }

RoomState RoomBattle::PVPRealTimeState() const {
    // Power counts hundredths of hit points. With 5 original hit points, 500 is idle, 499 damaged
    // and 99 destroyed. This check comes first, so a room with 0 original hit points is idle and
    // not destroyed.
    if (BattleSystemPower / 100 >= OriginalRoomHp) return RoomState::Idle;
    return BattleSystemPower < 100 ? RoomState::Destroyed : RoomState::Damaged;
}

// 15 for each cell, so a room of 2 by 3 holds 90.
double RoomBattle::FullOxygen() const { return Self().Design().Columns * Self().Design().Rows * 15; }
// The check keeps a room without cells from dividing by zero.
double RoomBattle::OxygenPercentage() const { return FullOxygen() > 0 ? Oxygen / FullOxygen() * 100 : 0; }

// A missing door counts as shut, while road rooms exchange oxygen whatever their doors do.
bool RoomBattle::GetOxygenRebalanceFlag() const {
    const Room& room = Self();
    return room.IsRoadRoom() || (room.LeftDoor && room.LeftDoor->IsOpenForOxygen()) ||
           (room.RightDoor && room.RightDoor->IsOpenForOxygen());
}

// The base for defence is the design's bonus alone, 20 giving 0.2; for other types it is 1. The
// combo part is added to it.
double RoomBattle::GetRoomComboBonusModifier(BonusType type) {
    const Room& room = Self();
    const double base = type == BonusType::DEFENSE ? room.Design().DefaultDefenceBonus / 100.0 : 1;
    const Ship* ship = room.GamePlayer ? room.GamePlayer->Ship() : nullptr;
    if (!ship) return base;
    // Worked out once for each type and then reused, so a later change of the active combos does
    // not show while the entry stands. Without a ship nothing is stored, and the combos still
    // count once there is one.
    if (!_roomComboModifiers.Contains(type))
        _roomComboModifiers.Set(type,
                                ShipLayout::GetBonusModifierFromCombo(type, ship->GetActiveRoomComboTotal(room.Id)));
    return base + _roomComboModifiers.At(type);
}

bool RoomBattle::CanShoot(const GameState& state, bool isSpecialCase) const {
    if (ProtectRoomFrame > 0) return false;
    if (isSpecialCase) {
        const GameState::PlayerGroup* opponents = state.GetOpponentGroup(Self().ShipId);
        // One opponent without a cloak is enough. An empty group gives false, since all_of holds
        // for no players.
        return opponents && !std::ranges::all_of(*opponents, IsCloaked);
    }
    // Looks at both sides, so the room's own cloak holds its fire too.
    const bool anyCloaked = std::ranges::any_of(
        state.PlayersInGroup, [](const auto& group) { return std::ranges::any_of(group, IsCloaked); });
    // A volley under way is fired to its end.
    return !anyCloaked || (MissileDesignId && VolleyLeft > 0 && VolleyLeft < OrBlank(MissileDesign()).Volley);
}

bool RoomBattle::CanCraftShoot(const GameState&, const Craft& craft) const {
    const Room& room = Self();
    return craft.TargetRoom && room.GamePlayer && room.GamePlayer->Ship()->AvailableCloak < 1;
}

// A target is held only while a volley is partly fired, and not even then in a room that can equip
// items.
bool RoomBattle::CanChangeTarget() const {
    return !TargetRoom || VolleyLeft < 1 || VolleyLeft >= OrBlank(MissileDesign()).Volley || Self().CanEquipItems();
}

int RoomBattle::TargetRoomId() const { return TargetRoom ? TargetRoom->Id : 0; }
int RoomBattle::TargetCraftId() const { return TargetCraft ? TargetCraft->Id : 0; }

void RoomBattle::RemoveBattleCraft(Craft* craft) {
    const auto found = std::ranges::find(BattleCrafts, craft);
    if (found != BattleCrafts.end()) BattleCrafts.erase(found);
}

// 0 where no ammo is chosen or the room has no ammo layout.
int RoomBattle::InBattleAmmoCount() const {
    const auto& place = Self().RoomLayout;
    return InBattleAmmo && place && place->AmmoLayout ? place->AmmoLayout->Ammo.ItemCount(*InBattleAmmo) : 0;
}

void RoomBattle::LookForCrewOnEdges() {
    // Cleared first, as the loop can only set the flags. They show the crew as of this call and do
    // not follow later moves.
    HasCrewOnLeftEdge = HasCrewOnRightEdge = false;
    for (const CrewById* crew : {&YourCurrentCharacters, &EnemyCurrentCharacters}) {
        for (const auto& [id, character] : *crew) {
            HasCrewOnLeftEdge |= IsOnLeftEdge(Self(), *character);
            HasCrewOnRightEdge |= IsOnRightEdge(Self(), *character);
        }
    }
}
CharacterList RoomBattle::CharactersOnLeftEdge() const { return CrewWhere(Self(), IsOnLeftEdge); }
CharacterList RoomBattle::CharactersOnRightEdge() const { return CrewWhere(Self(), IsOnRightEdge); }

void RoomBattle::AddTargetCharacter(Character& character, bool isOwn) {
    (isOwn ? YourTargetCharacters : EnemyTargetCharacters).TryAdd(character.Id, &character);
    // Needs the room to have a side. It is told even if the character was already listed.
    if (!isOwn) Self().GamePlayer->BoardingChanged();
}

void RoomBattle::RemoveTargetCharacter(int characterId, bool isOwn) {
    (isOwn ? YourTargetCharacters : EnemyTargetCharacters).Erase(characterId);
    if (!isOwn) Self().GamePlayer->BoardingChanged();
}

int RoomBattle::TotalYourCharactersInRoomIncludingWhoSetTarget() const {
    return static_cast<int>(YourTargetCharacters.size());
}
int RoomBattle::TotalEnemyCharactersInRoomIncludingWhoSetTarget() const {
    return static_cast<int>(EnemyTargetCharacters.size());
}

// The frame is still 0 only before it is assigned, so one explosion is not triggered twice. EMP
// holds it back.
bool RoomBattle::ShouldAssignTriggeredFrame() const {
    return ExplodeModuleTriggeredFrame == 0 && !EnemyCurrentCharacters.empty() && !ItemsExploded && EMP == 0 &&
           std::ranges::any_of(Items, [](const Item* item) { return item->CanModuleExplode(); });
}

int RoomBattle::GetTotalItemsValue(ModuleType moduleType, StatsEnhancementType enhancementType) const {
    const bool isTrap = moduleType == ModuleType::Trap, isSprinkler = moduleType == ModuleType::WaterSprinkler;
    if (!isTrap && !isSprinkler && moduleType != ModuleType::Sandbag && moduleType != ModuleType::Turret) return 0;
    // EMP silences traps and sprinklers, but not sandbags and turrets.
    if ((isTrap || isSprinkler) && EMP > 0) return 0;

    int total = 0;
    for (const Item* item : Items) {
        const ItemDesign* design = item->ItemDesign();
        if (!design || design->ItemType != ItemType::Module || design->ModuleType != moduleType ||
            item->ModuleShouldBeRemoved)
            continue;
        // Only traps heed the enhancement type and count in hundredths: matching traps of 3 and 4
        // give 700, sandbags of 3 and 4 give 7.
        if (!isTrap) total += design->EnhancementPoint;
        else if (design->EnhancementType == enhancementType) total += design->EnhancementPoint * 100;
    }
    return total;
}

// The columns limit both the androids and the own crew bound for the room: with 2 columns, 2 of
// either stop production.
bool RoomBattle::CanProduceAndroidCharacter() const {
    const RoomDesign& design = Self().Design();
    return design.RoomType == RoomType::Android && static_cast<int>(AndroidCharacters.size()) < design.Columns &&
           TotalYourCharactersInRoomIncludingWhoSetTarget() < design.Columns;
}

// ---- Named, but read by nobody ----

const ItemDesign* RoomBattle::BombItemDesign() const { return ItemDesign::FindById(EquippedAttackModuleItemDesignId); }

}  // namespace SharedModel
