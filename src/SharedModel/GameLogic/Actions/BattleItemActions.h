#pragma once
#include "SharedModel/GameLogic/AtomAction.h"
#include "SharedModel/Models/Designs/ActionType.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"

// Items that rooms load and players use in a battle.
namespace SharedModel {

struct Item;
struct ParseEntity;
struct Room;

struct SetItemForRoomsAction : AtomActionBase {
    SetItemForRoomsAction(GameState& state, Room& room, const AILayout& roomAI,
                          std::optional<ActionTypeCategory>& finished)
        : AtomActionBase(state), _room(room), _roomAI(roomAI), _finished(finished) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    void Load(const ParseEntity& chosen);
    Room& _room;
    const AILayout& _roomAI;
    std::optional<ActionTypeCategory>& _finished;
};

struct SetItemManualCommandAction : AtomActionBase {
    SetItemManualCommandAction(GameState& state, Room& room, const Command& command)
        : AtomActionBase(state), _room(room), _command(command) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    void Load();
    void LoadMissile(std::optional<int> missileDesignId);
    Room& _room;
    const Command& _command;
};

struct PlayerUseItemCommandAction : PlayerStep {
    using PlayerStep::PlayerStep;
    void Execute() override;
};

struct MissionUseReviveItemAction : AtomActionBase {
    MissionUseReviveItemAction(GameState& state, GamePlayer& player, Item& item)
        : AtomActionBase(state), _player(player), _item(item) {}
    void Execute() override;

private:
    GamePlayer& _player;
    Item& _item;
};

struct UpdateSalvageItemsAction : ItemStep {
    using ItemStep::ItemStep;
    void Execute() override;
};

}  // namespace SharedModel
