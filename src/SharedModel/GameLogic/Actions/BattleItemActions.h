#pragma once
#include "SharedModel/GameLogic/AtomAction.h"
#include "SharedModel/Models/Designs/ActionType.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"

// Items that rooms load and players use in a battle.
namespace SharedModel {

struct Item;
struct ParseEntity;
struct Room;

struct SetItemForRoomsAction : RoomStep {
    SetItemForRoomsAction(GameState& state, Room& room, const AILayout& roomAI,
                          std::optional<ActionTypeCategory>& finished)
        : RoomStep(state, room), _roomAI(roomAI), _finished(finished) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    void Load(const ParseEntity& chosen);
    const AILayout& _roomAI;
    std::optional<ActionTypeCategory>& _finished;
};

struct SetItemManualCommandAction : RoomStep {
    SetItemManualCommandAction(GameState& state, Room& room, const Command& command)
        : RoomStep(state, room), _command(command) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    void Load();
    void LoadMissile(std::optional<int> missileDesignId);
    const Command& _command;
};

struct PlayerUseItemCommandAction : PlayerStep {
    using PlayerStep::PlayerStep;
    void Execute() override;
};

struct MissionUseReviveItemAction : PlayerStep {
    MissionUseReviveItemAction(GameState& state, GamePlayer& player, Item& item)
        : PlayerStep(state, player), _item(item) {}
    void Execute() override;

private:
    Item& _item;
};

struct UpdateSalvageItemsAction : ItemStep {
    using ItemStep::ItemStep;
    void Execute() override;
};

}  // namespace SharedModel
