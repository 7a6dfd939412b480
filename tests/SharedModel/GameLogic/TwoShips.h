#pragma once
#include <gtest/gtest.h>

#include "SharedModel/GameLogic/Actions/BattleStartActions.h"
#include "SharedModel/GameLogic/Actions/CrewPlaceActions.h"
#include "SharedModel/GameLogic/GameLogic.h"
#include "SharedModel/GameLogic/PlainStats.h"
#include "SharedModel/GameLogic/StoredBattle.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Ship/TestShip.h"

namespace SharedModel {

// Two ships with one room each, number 10 of the attacker and 20 of the defender. Each has 8 hit points.
class TwoShips : public testing::Test {
protected:
    TwoShips() {
        InstallDesigns<ShipDesign>(
            R"({"1":{"ShipDesignId":1,"Rows":2,"Columns":12,"Mask":"111111111111111111111111","Hp":100}})");
        InstallDesigns<RoomDesign>(
            R"({"1":{"RoomDesignId":1,"RoomType":"Weapon","Rows":1,"Columns":6,"MaxSystemPower":8,"ReloadTime":100}})");
        InstallPlainStats();
        for (int id : {1, 2}) {
            const std::shared_ptr<Ship> ship = MakeShip();
            ship->Id = id;
            ship->Hp = 100;
            ship->Characters = MakeList<Character>();
            PlaceRoom(*ship, id * 10, 1, 0, 0).ShipId = id;
            _stored.Ships->push_back(ship);
        }
    }

    // A ship as it is before the battle.
    Ship& Stored(int shipId) { return *(*_stored.Ships)[static_cast<size_t>(shipId - 1)]; }
    Battle& StoredRecord() { return *_stored.Battle; }

    Room& Build(int shipId, int roomId, int designId, int row, int column) {
        Room& room = PlaceRoom(Stored(shipId), roomId, designId, row, column);
        room.ShipId = shipId;
        return room;
    }

    // Its number is its place in the order of recruiting, from 1 on.
    int Recruit(int shipId, std::string_view design, int stars = 0, int weaponDesignId = 0) {
        const int id = static_cast<int>(_designs->size()) + 1;
        _designs->Set(id, Core::FromJson<CharacterDesign>(design));
        _designs->At(id)->Id = id;
        Ship& ship = Stored(shipId);
        auto character = std::make_shared<Character>();
        character->Id = character->CharacterDesignId = id;
        character->ShipId = character->OwnerShipId = shipId;
        character->Stars = stars;
        character->CurrentHp = 1000;
        character->AvailableDate = DateTime::Of(2019, 1, 1);
        character->UpdatedAt = DateTime::Of(2020, 1, 1);
        ship.Characters->push_back(character);
        auto layout = std::make_shared<CharacterLayout>();
        layout->Id = id;
        if (weaponDesignId) layout->ItemLayouts.emplace_back().DesignId = weaponDesignId;
        (*ship.Rooms)[0]->RoomLayout->CharacterLayouts.Set(id, layout);
        return id;
    }

    // Players may give commands before the first frame.
    void Begin(const std::function<void()>& beforeStart = {}) {
        CharacterDesign::PopulateDesigns(_designs);
        _stored.Battle->BattleDate = DateTime::Of(2020, 1, 1);
        _stored.Battle->RandomSeed = 7;
        _stored.Battle->BattleShips = MakeList<BattleShip>();
        for (const auto& ship : *_stored.Ships)
            _stored.Battle->BattleShips->push_back(
                std::make_shared<BattleShip>(*ship, static_cast<ShipGroupType>(ship->Id)));
        _logic = _stored.Begin();
        if (beforeStart) beforeStart();
        State().FrameNumber = 1;
        Run<GameStartAction>();
        for (int roomId : {10, 20}) RoomAt(roomId).Oxygen = RoomAt(roomId).FullOxygen();
    }

    GameLogic& Logic() { return *_logic; }
    GameState& State() { return _logic->State(); }
    Room& RoomAt(int id) { return *State().GetRoom(id); }
    Character& Crew(int id) {
        for (const auto& [key, player] : State().GamePlayers)
            if (Character* character = player->TryGetCharacter(id)) return *character;
        throw Core::ArgumentError("No such crew member");
    }

    template <class Action, class... Arguments>
    void Run(Arguments&&... arguments) {
        Action action(State(), std::forward<Arguments>(arguments)...);
        RunAction(State(), action);
    }

    void Board(Character& character, Room& room) {
        character.SetTargetRoomId(room.Id);
        Run<UpdateCharacterCurrentGridRoomAction>(character, &room);
        room.EnemyTargetCharacters.TryAdd(character.Id, &character);
        room.EnemyBothCurrentTargetCharacters.TryAdd(character.Id, &character);
    }
    int DrawsSince(XorshiftRandom before) {
        int draws = 0;
        for (; before.State() != State().GameRand.State() && draws < 9; ++draws) before.Next();
        return draws;
    }

private:
    StoredBattle _stored{std::make_shared<Battle>(), MakeList<Ship>()};
    std::shared_ptr<OrderedMap<int, std::shared_ptr<CharacterDesign>>> _designs =
        std::make_shared<OrderedMap<int, std::shared_ptr<CharacterDesign>>>();
    std::unique_ptr<GameLogic> _logic;
};

}  // namespace SharedModel
