#include "SharedModel/GameLogic/RandomBattle.h"

#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/GameLogic/XorshiftRandom.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Ship/TestShip.h"
#include "SharedModel/World.h"

namespace SharedModel {

namespace {

// Of the designs in `Designs/`: how many there are, and the first id of a kind.
constexpr int Missiles = 24, Conditions = 60, Actions = 60, SensibleActions = 4;
constexpr int AmmunitionItem = 100, ModuleItem = 200, CraftItem = 300, AndroidItem = 310, ReviveItem = 320,
              WeaponItem = 324;
constexpr int WeaponRoom = 100;

const DateTime BattleStart = DateTime::Of(2020, 1, 1);

// A ship filled with rooms from the upper left corner on, with one or two shafts of lifts.
class Shipyard {
public:
    Shipyard(XorshiftRandom& dice, int shipId, int shipDesignId) : _dice(dice) {
        ship = MakeShip();
        ship->Id = shipId;
        ship->ShipDesignId = ship->ActiveLayout()->ShipDesignId = shipDesignId;
        ship->Hp = 2000;
        ship->Characters = MakeList<Character>();
        const ShipDesign& design = *ship->ShipDesign();
        _rows = design.Rows, _columns = design.Columns;
        _used.assign(static_cast<size_t>(_rows * _columns), false);
        AddItem(*ship, ship->Id * 1000 + ++_items, ReviveItem, 1);
        const int shaft = _dice.Next(1, _columns - 1);
        for (int row = 0; row < _rows; ++row) Place(static_cast<int>(RoomType::Lift), row, shaft);
        for (int type : {8, 10, 33, 6, 3}) PlaceSomewhere(type);  // what a fight is dull without
        for (int row = 0; row < _rows; ++row)
            for (int column = 0; column < _columns; ++column) {
                const int designId = _dice.Next(3) ? WeaponRoom + _dice.Next(44) : 2 + _dice.Next(35);
                if (RoomDesign::FindById(designId) && designId != 4) TryPlace(designId, row, column);
            }
    }

    void AddCrew(int count) {
        for (int i = 0; i < count; ++i) {
            auto character = std::make_shared<Character>();
            character->Id = ship->Id * 1000 + 500 + i;
            character->CharacterDesignId = 1 + _dice.Next(20);
            character->CharacterName = "crew " + std::to_string(character->Id);
            character->ShipId = character->OwnerShipId = ship->Id;
            character->Level = 1 + _dice.Next(10);
            character->CurrentHp = _dice.Next(12) ? 20 : 0;
            character->Stars = _dice.Next(8);
            // Some come to work a little later.
            character->AvailableDate = BattleStart + TimeSpan::FromSeconds(_dice.Next(6) ? -60 : 5);
            character->UpdatedAt = BattleStart;
            ship->Characters->push_back(character);
            auto layout = std::make_shared<CharacterLayout>();
            layout->Id = character->Id;
            layout->AILayouts = SomeCommands();
            if (_dice.Next(2)) {
                const Item& weapon = AddItem(*ship, ship->Id * 1000 + ++_items, WeaponItem + _dice.Next(4), 1);
                layout->ItemLayouts.push_back({weapon.Id, weapon.ItemDesignId});
            }
            const Room& room = RoomWithPlace();
            room.RoomLayout->CharacterLayouts.Set(character->Id, layout);
        }
    }

    std::shared_ptr<Ship> ship;

private:
    const Room& RoomWithPlace() {
        for (int attempt = 0;; ++attempt) {
            const Room& room = *(*ship->Rooms)[static_cast<size_t>(_dice.Next(static_cast<int>(ship->Rooms->size())))];
            const int crew = static_cast<int>(room.RoomLayout->CharacterLayouts.size());
            if (attempt > 50 || (room.RoomType() != RoomType::Lift && crew < room.Design().Columns)) return room;
        }
    }
    bool Fits(const RoomDesign& design, int row, int column) const {
        if (row + design.Rows > _rows || column + design.Columns > _columns) return false;
        for (int y = row; y < row + design.Rows; ++y)
            for (int x = column; x < column + design.Columns; ++x)
                if (_used[static_cast<size_t>(y * _columns + x)]) return false;
        return true;
    }
    bool TryPlace(int designId, int row, int column) {
        if (!Fits(*RoomDesign::FindById(designId), row, column)) return false;
        Place(designId, row, column);
        return true;
    }
    void PlaceSomewhere(int designId) {
        for (int attempt = 0; attempt < 20; ++attempt)
            if (TryPlace(designId, _dice.Next(_rows), _dice.Next(_columns))) return;
    }
    void Place(int designId, int row, int column) {
        const RoomDesign& design = *RoomDesign::FindById(designId);
        for (int y = row; y < row + design.Rows; ++y)
            for (int x = column; x < column + design.Columns; ++x) _used[static_cast<size_t>(y * _columns + x)] = true;
        const RoomStatus status = _dice.Next(15) ? RoomStatus::Normal : RoomStatus::Upgrading;
        Room& room = PlaceRoom(*ship, ship->Id * 1000 + ++_rooms, designId, row, column, status);
        room.ShipId = ship->Id;
        room.RoomLayout->AILayouts = SomeCommands();
        AmmoLayout& ammunition = *room.RoomLayout->AmmoLayout;
        if (design.MissileDesignId) ammunition.AddAmmo(AmmunitionItem + *design.MissileDesignId - 1, 9);
        if (design.RoomType == RoomType::Carrier) ammunition.AddAmmo(CraftItem + _dice.Next(2), 5);
        if (design.RoomType == RoomType::Android) ammunition.AddAmmo(AndroidItem, 3);
        if (design.RoomType == RoomType::Weapon && !design.MissileDesignId)
            for (int i = 0; i < 3; ++i) ammunition.AddAmmo(AmmunitionItem + _dice.Next(Missiles), 4);
        for (int modules = _dice.Next(3); modules > 0; --modules) {
            Item& item = AddItem(*ship, ship->Id * 1000 + ++_items, ModuleItem + 1 + _dice.Next(6), 1);
            room.RoomLayout->AddToItemLayout(item.Id, item.ItemDesignId);
        }
    }
    // Whims first, then what always makes sense.
    std::vector<AILayout> SomeCommands() {
        std::vector<AILayout> commands;
        for (int i = _dice.Next(3); i > 0; --i)
            commands.push_back({0, 1 + _dice.Next(Conditions), 1 + _dice.Next(Actions)});
        for (int action = 1; action <= SensibleActions; ++action) commands.push_back({0, 1, action});
        for (size_t i = 0; i < commands.size(); ++i) commands[i].ActionIndex = static_cast<int>(i);
        return commands;
    }

    XorshiftRandom& _dice;
    int _rows, _columns, _rooms = 0, _items = 0;
    std::vector<bool> _used;
};

// Mostly sensible; some name what does not exist.
Command SomeCommand(XorshiftRandom& dice, const Ship& own, const Ship& other, int frames) {
    const auto roomOf = [&](const Ship& ship) {
        return dice.Next(15) ? (*ship.Rooms)[static_cast<size_t>(dice.Next(static_cast<int>(ship.Rooms->size())))]->Id
                             : -7;
    };
    Command command;
    command.CommandType = static_cast<BattleCommandType>(dice.Next(12));
    command.Frame = dice.Next(frames + 10);
    command.Parameter = dice.Next(7) - 1;
    command.Argument = static_cast<Argument>(dice.Next(5));
    const bool isForCrew = dice.Next(2) && !own.Characters->empty();
    if (isForCrew)
        command.CharacterId =
            (*own.Characters)[static_cast<size_t>(dice.Next(static_cast<int>(own.Characters->size())))]->Id;
    else command.RoomId = roomOf(own);
    command.TargetRoomId = roomOf(dice.Next(4) ? other : own);
    command.ItemDesignId = AmmunitionItem + dice.Next(Missiles);
    command.ItemId = dice.Next(5) == 0 && !own.Items->empty() ? own.Items->front()->Id : 0;
    if (command.CommandType == BattleCommandType::Escape && dice.Next(4)) command.CommandType = BattleCommandType::None;
    return command;
}

}  // namespace

void InstallBattleDesigns() { LoadWorld("tests/SharedModel/GameLogic/Designs"); }

StoredBattle MakeRandomBattle(uint32_t seed, const BattleSize& size) {
    const Core::RecordTimeScope aYearBefore(BattleStart.AddDays(-365));
    XorshiftRandom dice(seed * 2654435761u + 1);
    StoredBattle stored{std::make_shared<Battle>(), MakeList<Ship>()};
    Battle& battle = *stored.Battle;
    battle.Id = static_cast<int>(seed);
    battle.RandomSeed = static_cast<int>(dice.Next());
    battle.BattleDate = BattleStart;
    battle.FrameLimit = size.Frames;
    battle.BattleType = dice.Next(2) ? BattleType::PVP : BattleType::Mission;
    if (dice.Next(3) == 0) battle.BackgroundId = 1 + dice.Next(6);
    if (dice.Next(4) == 0) battle.StationRoomDesignIds = "100,104";
    battle.BattleShips = MakeList<BattleShip>();
    const int sides = dice.Next(8) ? 2 : 4;
    for (int i = 0; i < sides; ++i) {
        Shipyard yard(dice, 90 - i * 7, size.ShipDesignId);
        yard.AddCrew(size.Crew);
        stored.Ships->push_back(yard.ship);
        battle.BattleShips->push_back(
            std::make_shared<BattleShip>(*yard.ship, i % 2 ? ShipGroupType::Defending : ShipGroupType::Attacking));
    }
    OrderedMap<int, std::vector<Command>> commands;
    for (int i = 0; i < size.Commands; ++i) {
        const int side = dice.Next(sides);
        const Ship &own = *(*stored.Ships)[static_cast<size_t>(side)],
                   &other = *(*stored.Ships)[static_cast<size_t>(side ^ 1)];
        commands[own.Id].push_back(SomeCommand(dice, own, other, size.Frames));
    }
    battle.Commands = Core::ToJson(commands);
    return stored;
}

}  // namespace SharedModel
