#include "SharedModel/GameLogic/Actions/BattleItemActions.h"

#include <algorithm>

#include "SharedModel/GameLogic/Actions/HullActions.h"
#include "SharedModel/GameLogic/Actions/RoomSystemActions.h"
#include "SharedModel/GameLogic/Actions/WeaponActions.h"
#include "SharedModel/GameLogic/BattleView.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/ParseObject.h"
#include "SharedModel/Models/Room/Room.h"

namespace SharedModel {

// ---- What a room loads by itself ----

using Stock = boost::container::small_vector<const ParseEntity*, 16>;

// The units of the room's stock that fit it, the lowest design first.
static Stock FittingAmmo(const Room& room, auto fits) {
    Stock stock;
    if (!room.RoomLayout || !room.RoomLayout->AmmoLayout) return stock;
    for (const ParseEntity& entry : room.RoomLayout->AmmoLayout->Ammo.Items) {
        const ItemDesign* design = entry.ItemDesign();
        if (design && entry.count > 0 && design->Rank == room.Design().ItemRank && fits(*design))
            stock.push_back(&entry);
    }
    std::ranges::sort(stock, {}, [](const ParseEntity* entry) { return std::pair(entry->designId, entry); });
    return stock;
}

// Of equal ones, the first.
static const ParseEntity* Best(const Stock& stock, auto value) {
    return *std::ranges::max_element(stock, {}, [&](const ParseEntity* entry) { return value(*entry->ItemDesign()); });
}

static int CostOf(const ItemDesign& design) {
    const ParseObject cost = design.GetCostStringObject();
    return cost.Gas() + cost.Mineral();
}

// None for a quantity that no missile has.
static std::optional<double> DamageOf(const MissileDesign& missile, ConditionTypeParameter parameter) {
    switch (parameter) {
        case ConditionTypeParameter::SystemDamage:
        case ConditionTypeParameter::CharacterDamage:
        case ConditionTypeParameter::DirectSystemDamage: return missile.PhysicalDamage;
        case ConditionTypeParameter::HullDamage: return missile.HullDamage;
        case ConditionTypeParameter::EMPDamage: return missile.EMPDamage;
        case ConditionTypeParameter::FireDamage: return missile.FireDamage;
        case ConditionTypeParameter::ShieldDamage: return missile.ShieldDamage;
        case ConditionTypeParameter::FrozenDamage: return missile.FreezeDamage;
        case ConditionTypeParameter::BioDamage: return missile.BiologicalDamage;
        default: return std::nullopt;
    }
}

// Null where the command says nothing about which to take.
static const ParseEntity* Choose(const Stock& stock, const ActionType& action, RoomType roomType) {
    const bool highest = action.ActionTypeParameterRelativity == ActionTypeParameterRelativity::Highest;
    const ConditionTypeParameter parameter = action.ConditionTypeParameter;
    if (parameter == ConditionTypeParameter::Cost)
        return Best(stock, [&](const ItemDesign& design) { return highest ? CostOf(design) : -CostOf(design); });
    if (!highest || !DamageOf(MissileDesign(), parameter)) return nullptr;
    if (roomType == RoomType::Android) return stock.front();
    return Best(stock, [&](const ItemDesign& design) {
        const bool isCraft = roomType == RoomType::Carrier;
        const MissileDesign* missile = isCraft ? design.CraftMissileDesign() : design.MissileDesign();
        return missile ? *DamageOf(*missile, parameter) : 0;
    });
}

// In the middle of a volley nothing is exchanged.
static bool MayExchange(const Room& room) {
    if (room.VolleyLeft <= 0) return true;
    const auto isFull = [&](const std::optional<int>& missileId) {
        const MissileDesign* missile = missileId ? MissileDesign::FindById(*missileId) : nullptr;
        return missile && room.VolleyLeft == missile->Volley;
    };
    return isFull(room.MissileDesignId) || isFull(room.Design().MissileDesignId);
}

void SetItemForRoomsAction::Execute() {
    const ActionType* action = _roomAI.ActionType();
    if (!action || !_room.CanEquipItems()) return;
    const RoomType type = _room.RoomType();
    const bool isAndroid = type == RoomType::Android, isCarrier = type == RoomType::Carrier;
    const Stock stock = FittingAmmo(_room, [&](const ItemDesign& design) {
        if (isAndroid) return design.ItemType == ItemType::Android;
        return isCarrier ? design.CraftDesignId.has_value() : design.MissileDesignId.has_value();
    });
    if (stock.empty() || (!isAndroid && !MayExchange(_room))) return;
    if (const ParseEntity* chosen = Choose(stock, *action, type)) {
        Load(*chosen);
    } else {
        const bool unloads = action->ActionTypeParameterValue == 0 &&
                             action->ActionTypeParameterRelativity == ActionTypeParameterRelativity::Absolute &&
                             (isAndroid || isCarrier || _room.Design().RefillUnitCost < 1);
        if (!unloads) return;
        (isAndroid ? _room.AndroidItemDesignId : isCarrier ? _room.CraftDesignId : _room.MissileDesignId).reset();
        _room.InBattleAmmo.reset();
    }
    _finished = action->ActionTypeCategory;
}

void SetItemForRoomsAction::Load(const ParseEntity& chosen) {
    const ItemDesign& design = *chosen.ItemDesign();
    if (_room.RoomType() == RoomType::Android) {
        _room.AndroidItemDesignId = chosen.designId;
    } else if (_room.RoomType() == RoomType::Carrier) {
        _room.CraftDesignId = design.CraftDesignId;
    } else {
        if (_room.MissileDesignId != design.MissileDesignId)
            Run(UpdateVolleyLeftAndProgressOfRoomWhenChangeMissileAction(gameState, _room));
        if (design.ItemType != ItemType::Ammunition) return;
        if (design.ModuleType == ModuleType::Bomb) _room.EquippedAttackModuleItemDesignId = chosen.designId;
        else _room.MissileDesignId = design.MissileDesignId;
    }
    _room.InBattleAmmo = chosen.designId;
}

void SetItemForRoomsAction::ActionEnd(BattleView& view) { view.BattleAmmoAssigned(_room, false); }

// ---- What a player loads ----

void SetItemManualCommandAction::Execute() {
    if (_command.RoomId >= 1) Load();
    Run(SetRoomAIEnabledAction(gameState, Argument::Item, false, _room));
}

void SetItemManualCommandAction::Load() {
    const RoomType type = _room.RoomType();
    if (_command.ItemDesignId < 1) {
        if (type == RoomType::Android) _room.AndroidItemDesignId.reset();
        else if (type == RoomType::Carrier) _room.CraftDesignId.reset();
        else LoadMissile({});
        _room.InBattleAmmo.reset();
        return;
    }
    const ItemDesign* design = ItemDesign::FindById(_command.ItemDesignId);
    if (!design) return;
    switch (design->ItemType) {
        case ItemType::Android: _room.AndroidItemDesignId = design->Id; break;
        case ItemType::Craft: _room.CraftDesignId = design->CraftDesignId; break;
        case ItemType::Ammunition:
            if (design->ModuleType == ModuleType::Bomb) _room.EquippedAttackModuleItemDesignId = design->Id;
            else LoadMissile(design->MissileDesignId);
            break;
        default: return;
    }
    _room.InBattleAmmo = design->Id;
}

void SetItemManualCommandAction::LoadMissile(std::optional<int> missileDesignId) {
    if (_room.MissileDesignId == missileDesignId) return;
    Run(UpdateVolleyLeftAndProgressOfRoomWhenChangeMissileAction(gameState, _room));
    _room.MissileDesignId = missileDesignId;
}

void SetItemManualCommandAction::ActionEnd(BattleView& view) { view.BattleAmmoAssigned(_room, true); }

// ---- Items that players use ----

void PlayerUseItemCommandAction::Execute() {
    const std::vector<Command>* commands = _player.UseItemManualCommands.Find(gameState.FrameNumber);
    if (!commands) return;
    for (const Command& command : std::vector(*commands)) {
        if (command.ItemId <= 0) continue;
        Item* item = _player.TryGetItem(command.ItemId);
        if (!item) throw Core::InvalidOperationError(Core::FormatText("item {0}  not found", command.ItemId));
        const bool revives = item->ItemDesign() && item->ItemDesign()->ItemSubType == ItemSubType::Revive;
        if (gameState.Battle->BattleType == BattleType::Mission && revives)
            Run(MissionUseReviveItemAction(gameState, _player, *item));
    }
}

void MissionUseReviveItemAction::Execute() {
    if (_item.Quantity <= 0) return;
    --_item.Quantity;
    Run(ReviveShipHpAction(gameState, *_player.Ship()));
}

void UpdateSalvageItemsAction::Execute() { _room.UpdateSalvageItems(_item); }

}  // namespace SharedModel
