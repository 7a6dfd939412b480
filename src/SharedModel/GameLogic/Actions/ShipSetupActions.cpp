#include "SharedModel/GameLogic/Actions/ShipSetupActions.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "Core/Numbers.h"
#include "SharedModel/GameLogic/Actions/CrewSetupActions.h"
#include "SharedModel/GameLogic/Actions/LiftActions.h"
#include "SharedModel/GameLogic/Actions/PowerActions.h"
#include "SharedModel/GameLogic/Actions/RoomEffectActions.h"
#include "SharedModel/GameLogic/BattleShipRoomComboHelper.h"
#include "SharedModel/GameLogic/BattleView.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ActionType.h"
#include "SharedModel/Models/Designs/Background.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

namespace SharedModel {

void LayoutShipsAction::Execute() {
    Run(InitializeBattleAction(gameState));
    for (const auto& [key, player] : gameState.GamePlayers) Run(GamePlayerSetupShipObjectsAction(gameState, *player));
    Run(InitialiseCollectionDesignsForCharactersAction(gameState));
}

void InitializeBattleAction::Execute() {
    Battle& battle = *gameState.Battle;
    if (!battle.BackgroundId || battle.Background) return;
    battle.Background = Background::FindById(*battle.BackgroundId);
    if (!battle.Background || battle.Background->HazardCategory != HazardCategory::Interval) return;
    const int least = battle.Background->MinHazardInterval, most = battle.Background->MaxHazardInterval;
    if (least != -1) battle.HazardIntervalFrame = battle.RandomSeed % (least + 1) + std::abs(most - least);
    if (battle.HazardIntervalFrame < 1) battle.HazardIntervalFrame = 800;
}

// ---- One ship ----

template <class T>
static void SortById(List<T>& list) {
    std::ranges::stable_sort(*list, {}, [](const std::shared_ptr<T>& entry) { return entry->Id; });
}

template <class T, class Predicate>
static List<T> Filtered(const List<T>& list, Predicate predicate) {
    List<T> kept = MakeList<T>();
    if (list) std::ranges::copy_if(*list, std::back_inserter(*kept), predicate);
    return kept;
}

static void PrepareRoom(Room& room, GamePlayer& player) {
    room.GamePlayer = &player;
    room.SalvageItems.clear();
    room.Oxygen = 0;
    room.IsInPlay = false;
    room.OriginalDoorState = room.DefaultDoorStateByRoomDesign();
    room.IsDoorAIActive = true;
}

void GamePlayerSetupShipObjectsAction::Execute() {
    Ship& ship = *_player.Ship();
    const ShipLayout& layout = *ship.ActiveLayout();
    ship.GamePlayer = &_player;
    ship.AvailableCloak = 0;
    ship.Hp = std::floor(100 * ship.Hp);
    ship.Rooms =
        Filtered<Room>(ship.Rooms, [&](const auto& room) { return layout.Json->RoomLayouts.Contains(room->Id); });
    SortById(ship.Rooms);
    ship.ActivePoweredRoomIds.clear();
    for (const std::shared_ptr<Room>& room : *ship.Rooms)
        if (room->DoesHaveHp()) ship.ActivePoweredRoomIds.insert(room->Id);
    ship.IsVulnerable = false;
    ship.Characters =
        Filtered<Character>(ship.Characters, [&](const auto& character) { return character->IsOnboard(ship); });
    SortById(ship.Characters);
    if (!ship.Items) ship.Items = MakeList<Item>();
    SortById(ship.Items);
    ship.Lifts.clear();
    ship.LiftDictionary.clear();
    ship.DeadCharacters.clear();
    ship.RoomCharacters.clear();
    Run(SetPlayerRoomPowerAIEnabledAction(gameState, true, _player));
    _player.RoomComboHelper = std::make_shared<BattleShipRoomComboHelper>(ship);

    for (const std::shared_ptr<Room>& room : *ship.Rooms) {
        PrepareRoom(*room, _player);
        for (const auto& [characterId, characterLayout] : room->RoomLayout->CharacterLayouts) {
            Character* character = ship.GetCharacter(characterId);
            if (!character) continue;  // a place that a layout keeps for somebody who is gone
            LogDebug("Character {0} in Room {1} of ship {2}", characterId, room->Id, ship.Id);
            Run(GamePlayerInitializeCharacterAction(gameState, *character, _player, *room));
        }
    }
    Run(GamePlayerAddRoomCharacterXPositionAction(gameState, _player));
    _player.NextGenerateObjectId = _player.GroupType == ShipGroupType::Attacking ? 2000000000 : 2100000000;
    Run(GamePlayerSetPowerToMaxAction(gameState, _player));

    ship.RoomsWithHp = Filtered<Room>(ship.Rooms, [](const auto& room) {
        return room->OriginalRoomHp >= 1 && room->RoomLayout->RoomLayoutStatus != RoomStatus::Building;
    });
    if (ship.RoomsWithHp->empty())
        ship.RoomsWithHp = Filtered<Room>(ship.Rooms, [](const auto& room) { return room->OriginalRoomHp > 0; });
    for (const std::shared_ptr<Room>& room : *ship.RoomsWithHp) room->IsInPlay = true;
    ship.AntiCraftRooms =
        Filtered<Room>(ship.RoomsWithHp, [](const auto& room) { return room->RoomType() == RoomType::AntiCraft; });
    const auto teleport = std::ranges::find(*ship.RoomsWithHp, RoomType::Teleport, &Room::RoomType);
    ship.TeleportRoom = teleport == ship.RoomsWithHp->end() ? nullptr : teleport->get();
    ship.Shield = ship.MaxShield();
    ship.AStarMap = ship.GenerateAStarMap();
    ship.GenerateConnectedRooms(true);
    Run(RoomSetupLiftsAction(gameState, _player));
    for (const std::shared_ptr<Room>& room : *ship.Rooms) {
        Run(RoomComboBonusChangedAction(gameState, *room));
        Run(RoomCharacterBonusChangedAction(gameState, *room));
    }
    // Air is where an oxygen room is linked to.
    for (const Ship::RoomGroup& group : ship.PhysicalLinkedRooms)
        if (std::ranges::any_of(group, [](const auto& room) { return room->RoomType() == RoomType::Oxygen; }))
            for (const std::shared_ptr<Room>& room : group) room->Oxygen = room->FullOxygen();
}

void GamePlayerSetupShipObjectsAction::ActionEnd(BattleView& view) { view.InitDoors(); }

// ---- Power, weapons and modules of its rooms ----

// They are owned in stacks, but each is hit in its own place.
static void LoadModules(GameState& state, Room& room, const Ship& ship) {
    room.Items.clear();
    for (const ItemLayout& module : room.RoomLayout->ItemLayouts) {
        const Item* const stack = ship.GetItem(module.Id);
        const ItemDesign* design = module.ItemDesign();
        if (!stack || !design) continue;
        Item& item = state.NewItem() = *stack;
        item.ModuleShouldBeRemoved = item.IsBrokenModule();
        item.BattleHp = Battle::ModuleTypesWithHp.contains(design->ModuleType) ? 100 * design->EnhancementPoint : 0;
        room.Items.push_back(&item);
    }
    const auto priority = [](const Item* item) { return item->ItemDesign() ? item->ItemDesign()->Priority : 0; };
    std::ranges::stable_sort(room.Items, std::greater(), priority);
}

static void SetHitPoints(Room& room) {
    const RoomDesign& design = room.Design();
    const RoomStatus status = room.RoomLayout->RoomLayoutStatus;
    const double full = design.MaxSystemPower + design.MaxPowerGenerated;
    const bool makesPower = design.MaxPowerGenerated > 0;
    room.RoomFunctional = status == RoomStatus::Normal || (status == RoomStatus::Upgrading && makesPower);
    if (status == RoomStatus::Building) {
        room.PowerGenerated = 0;
        room.BattleSystemPower = makesPower ? 0 : Core::FloorToInt(100 * full);
        room.OriginalRoomHp = static_cast<int>(full);
        return;
    }
    // A room that refills has as much as was filled in.
    const bool refills = design.RefillUnitCost >= 1;
    room.PowerGenerated =
        refills ? std::min<double>(room.CapacityUsed, design.MaxPowerGenerated) : design.MaxPowerGenerated;
    const double hp = room.PowerGenerated + design.MaxSystemPower;
    room.BattleSystemPower = Core::FloorToInt(100 * hp);
    room.OriginalRoomHp = static_cast<int>(hp);
    if (status == RoomStatus::Normal && room.RoomType() == RoomType::Shield) room.CurrentCapacity = design.Capacity;
}

// Whether a command can ever change anything in a battle. Even where the room cannot obey, a condition on its target
// arms the traps there, and a command for power ends the search for others.
static bool CanMatter(const AILayout& command, const Room& room) {
    const ActionType* const action = command.ActionType();
    const ConditionType* const condition = command.ConditionType();
    if (!action || !condition) return false;
    if (condition->ConditionTypeCategory == ConditionTypeCategory::TargetRoom) return true;
    switch (action->ActionTypeCategory) {
        case ActionTypeCategory::SetItem: return room.CanEquipItems();
        case ActionTypeCategory::SetPower:
        case ActionTypeCategory::Target:
        case ActionTypeCategory::SetDoorState: return true;
        default: return false;
    }
}

// Special powers and doors come first, then what a room loads, its power and its target.
static void PrepareBattleAI(std::vector<AILayout>& commands, const Room& room) {
    std::erase_if(commands, [&](const AILayout& command) { return !CanMatter(command, room); });
    const auto rank = [](const AILayout& command) {
        switch (command.ActionType()->ActionTypeCategory) {
            case ActionTypeCategory::SetItem: return 1;
            case ActionTypeCategory::SetPower: return 2;
            case ActionTypeCategory::Target: return 3;
            default: return 0;
        }
    };
    std::ranges::stable_sort(commands, {},
                             [&](const AILayout& command) { return std::pair(rank(command), command.ActionIndex); });
}

void GamePlayerSetPowerToMaxAction::Execute() {
    const Ship& ship = *_player.Ship();
    for (const std::shared_ptr<Room>& shared : *ship.Rooms) {
        Room& room = *shared;
        RoomLayout& layout = *room.RoomLayout;
        if (room.RoomType() == RoomType::Weapon) room.MissileDesignId.reset();
        if (const std::optional<int> missile = room.Design().MissileDesignId) {
            room.MissileDesignId = missile;
            const ParseEntity* const loaded =
                layout.AmmoLayout ? layout.AmmoLayout->GetAmmoObjectByMissileDesignId(*missile) : nullptr;
            if (loaded) room.InBattleAmmo = loaded->designId;
        }
        room.EMP = 0;
        room.Progress = 0;
        room.ExplodeModuleTriggeredFrame = 0;
        room.OriginalRoomColumn = layout.Column;
        room.OriginalRoomRow = layout.Row;
        room.ItemsExploded = false;
        LoadModules(gameState, room, ship);
        SetHitPoints(room);
        room.IsTargetAIActive = true;
        room.IsSetItemAIActive = true;
        if (layout.BattleAILayouts) PrepareBattleAI(*layout.BattleAILayouts, room);
        if (gameState.HasHazard()) Run(RoomApplyHazardAction(gameState, _player, room));
    }
}

}  // namespace SharedModel
