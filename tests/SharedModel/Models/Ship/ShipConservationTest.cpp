/*
 * Plays random moves on a ship and checks after each that nothing was lost or doubled. BusyPlayer
 * builds a ship with rooms, crew, items and one finished research, and records its stock.
 * DoSomething then picks one action by a die and compares the gas spent with the rounds gained,
 * and ExpectNothingLostOrDoubled examines the whole active layout. Actions run through Count, so
 * the test can also demand that enough of them succeeded and enough were refused. Each run depends
 * on its seed, which makes a failure repeatable.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "Core/Random.h"
#include "SharedModel/BLLs/CharacterBLL.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/Results.h"
#include "SharedModel/Models/Ship/TestShip.h"
#include "SharedModel/TestPlayer.h"

namespace SharedModel {

// A player who does everything that one can do to a ship, in no order and often wrongly. Whatever happens, the ship
// keeps what it owns and its layout stays one that could be built.
class BusyPlayer {
public:
    explicit BusyPlayer(uint64_t seed) : _chance(seed) {
        // Overwrites the player's own ship with the new one, so the user and the layout's ids have
        // to be set after it.
        _ship = *MakeShip();
        _ship.User = _player.Player.get();
        _ship.ActiveLayout()->Id = NextLayoutId++;
        _ship.ActiveLayout()->ShipId = _ship.Id;
        int id = 1;
        for (int design : {Gun, Gun, Gun, Bedroom, Bedroom, Hall, Hall, Small, Small, Lift, Lift})
            AddRoom(_ship, id++, design);
        // After the loop id is 12, one past the last of the eleven rooms. AnyRoom can therefore
        // return 0 or 12, which name no room.
        LastRoom = id;
        _ship.Characters = MakeList<Character>();
        for (int character = 1; character <= CrewSize; ++character) {
            _ship.Characters->push_back(std::make_shared<Character>());
            _ship.Characters->back()->Id = character;
            _ship.Characters->back()->CharacterDesignId = 1;
            _ship.Characters->back()->Stars = 8;
        }
        const std::pair<int, int> stocks[] = {{2, 12}, {3, 100}, {40, 2}, {41, 1}, {42, 3}, {50, 1}, {51, 2}};
        for (const auto& [design, quantity] : stocks) AddItem(_ship, 100 + design, design, quantity);
        _ship.Researches = MakeList<Research>();
        _ship.Researches->push_back(std::make_shared<Research>());
        _ship.Researches->back()->ResearchDesignId = 1;
        _ship.Researches->back()->ResearchState = ResearchState::Completed;
        // Taken once all the stacks are in place; later checks compare against this.
        _stock = Stock();
    }

    void DoSomething() {
        // Time moves by less than a minute per step, so a building time of 100 seconds spans
        // several actions.
        _clock.Now = _clock.Now.AddSeconds(_chance.Next(60));
        // Gas and rounds are read before the action, as the check at the end needs both from
        // before it.
        const int gas = Quantity(2), rounds = Rounds(), die = _chance.Next(54);
        // The grid has 5 rows and 9 columns, so row 5 and column 9 lie just outside and try the
        // bounds.
        if (die < 18) MoveRoom(_chance.Next(6), _chance.Next(10));
        else if (die < 24) Count(_ship.MoveCharacterLayout(AnyRoom(), AnyRoom(), AnyCrew()));
        else if (die < 29) Count(_ship.MoveItemLayout(AnyRoom(), AnyRoom(), AnyModule()));
        else if (die < 34) Equip();
        else if (die < 37) Build();
        else if (die < 39) Save();
        else if (die < 46) return Order();
        else if (die < 50) Rearm();
        else if (die < 52) Swap();
        else if (die < 53) MoveRoom(-1, -1);
        else Count(_ship.LoadShipLayout(AnyLayout()).IsSuccess);
        // Rounds may leave with their room, but none comes for nothing.
        if (die < 50) EXPECT_EQ(gas - Quantity(2), (Rounds() - rounds) * GasForARound);
        else EXPECT_LE(Rounds(), rounds);
    }

    // Compares the goods with the first record, then walks the rooms of the active layout. Cells
    // and crew go into sets, where a failed insert reveals a double; items are counted over
    // modules and worn equipment together, and the sum may not exceed the quantity owned.
    void ExpectNothingLostOrDoubled() const {
        EXPECT_EQ(Stock(), _stock);
        EXPECT_EQ(_ship.Characters->size(), size_t{CrewSize});
        const auto& layouts = *_ship.ShipLayouts;
        // Exactly one layout is marked active, and the ship's active layout is in the list exactly
        // once. Saving, loading, buying and deleting could each upset this.
        EXPECT_EQ(std::ranges::count(layouts, ShipLayoutType::ACTIVE, &ShipLayout::ShipLayoutType), 1);
        EXPECT_EQ(std::ranges::count(layouts, _ship.ActiveLayout()), 1);

        std::set<std::pair<int, int>> cells;
        std::set<int> crew;
        OrderedMap<int, int> used;
        for (const auto& [roomId, layout] : _ship.ActiveLayout()->RoomLayouts()) {
            const RoomDesign& size = _ship.GetRoom(roomId)->Design();
            for (GridCell cell :
                 LayoutRecord::BuildLayoutCoordinates(layout->Row, layout->Column, size.Rows, size.Columns)) {
                EXPECT_TRUE(cells.emplace(cell.Row, cell.Column).second) << "two rooms on one cell";
                // Cells are tested one by one against the ship's mask, so a room that covers a
                // hole is found even if its corner is valid.
                EXPECT_TRUE(_ship.ShipDesign()->IsLayoutValid({cell}));
            }
            // A room holds at most as many crew, and as many modules, as it has columns.
            EXPECT_LE(layout->CharacterLayouts.size(), static_cast<size_t>(size.Columns));
            EXPECT_LE(layout->ItemLayouts.size(), static_cast<size_t>(size.Columns));
            for (const ItemLayout& module : layout->ItemLayouts) ++used[module.Id];
            for (const auto& [characterId, worn] : layout->CharacterLayouts) {
                EXPECT_TRUE(crew.insert(characterId).second) << "one crew member in two rooms";
                for (const ItemLayout& item : worn->ItemLayouts) ++used[item.Id];
            }
        }
        for (const auto& [itemId, count] : used) EXPECT_LE(count, _ship.GetItem(itemId)->Quantity) << itemId;
    }

    // Tallies of accepted and refused actions, by which the test sees that the random moves really
    // reached both outcomes.
    int Done = 0, Refused = 0;

private:
    static constexpr int Gun = 1, Bedroom = 2, Hall = 3, Small = 4, Lift = 5, CrewSize = 6, GasForARound = 3;
    int NextLayoutId = 1, LastRoom = 0;

    // Raises one of the two tallies and passes the result on, so that a caller such as Save can
    // act on a refusal.
    bool Count(bool isDone) { return ++(isDone ? Done : Refused), isDone; }
    // Ids from one that is none to one too many.
    int AnyRoom() { return _chance.Next(0, LastRoom + 1); }
    int AnyCrew() { return _chance.Next(1, CrewSize + 2); }
    int AnyLayout() { return _chance.Next(1, NextLayoutId + 1); }
    int AnyModule() { return 100 + _chance.Next(40, 44); }
    int AnyEquipment() { return 100 + _chance.Next(50, 53); }

    // The result of the search is used unchecked, so design must be one of those stocked in the
    // constructor.
    std::shared_ptr<Item> Stack(int design) const {
        return *std::ranges::find(*_ship.Items, design, &Item::ItemDesignId);
    }
    int Quantity(int design) const { return Stack(design)->Quantity; }
    // Gas is left out because rearming spends it; DoSomething accounts for it separately. The
    // order of the items matters too, since the lists are compared place by place.
    std::vector<int> Stock() const {
        std::vector<int> quantities;
        for (const std::shared_ptr<Item>& item : *_ship.Items)
            if (item->ItemDesignId != 2) quantities.push_back(item->Quantity);
        return quantities;
    }
    // Ammunition ready or on order.
    int Rounds() const {
        // Rooms outside the active layout are not counted, so their rounds drop out of the sum
        // when a room is taken off the ship.
        int rounds = 0;
        for (const auto& [roomId, layout] : _ship.ActiveLayout()->RoomLayouts())
            rounds += layout->AmmoLayout->GetTotalAmmoObject(60).count;
        return rounds;
    }

    void MoveRoom(int row, int column) {
        bool intoShip, intoInventory;
        Count(_ship.MoveAndValidateRoomLayout(AnyRoom(), column, row, intoShip, intoInventory));
    }
    void Swap() {
        const Room *room = _ship.GetRoom(AnyRoom()), *other = _ship.GetRoom(AnyRoom());
        // Ids that name no room are skipped without being counted, as there is nothing to pass by
        // reference.
        if (room && other) Count(_ship.SwapRoomLayout(*room, *other));
    }
    void Equip() {
        Item* item = _ship.GetItem(AnyEquipment());
        Character* character = _ship.GetCharacter(AnyCrew());
        if (item && character) Count(CharacterBLL::EquipItem(_ship, *item, *character).IsSuccess());
    }
    void Build() {
        const int roomId = AnyRoom();
        if (_chance.Next(2)) Count(_ship.SetRoomLayoutStatus(roomId, RoomStatus::Normal, {}));
        else if (const Room* room = _ship.GetRoom(roomId)) Count(_ship.UpgradeAndValidateRoomLayout(*room));
    }
    void Save() {
        const int id = AnyLayout();
        // One time in four a layout is deleted, otherwise it is saved. A refused save leads to
        // buying a new layout, which gets the next free id here, so AnyLayout can pick it from
        // then on.
        if (_chance.Next(4) == 0) Count(_ship.DeleteShipLayout(id).IsSuccess);
        else if (!Count(_ship.SaveShipLayout(id).IsSuccess))
            if (const auto bought = _ship.BuyShipLayout().PurchasedShipLayout) bought->Id = NextLayoutId++;
    }
    void Rearm() { Count(_ship.ActiveLayout()->RearmAllAmmo(Stack(2), Stack(3), nullptr, _ship).IsSuccess()); }
    // Some rounds are ordered, and some are fired.
    void Order() {
        RoomLayout* const layout = _ship.FindRoomLayout(AnyRoom());
        // Ammunition is for guns; other rooms are left alone and not counted.
        if (!layout || _ship.GetRoom(layout->Id)->RoomDesignId != Gun) return;
        AmmoLayout& ammo = *layout->AmmoLayout;
        // Ordering stops at 5, so the most that can be reached is 4 + 2 = 6 of the gun's 10, which
        // leaves room for Rearm to fill. These rounds cost no gas, which is why DoSomething
        // returns before its gas check.
        if (ammo.CapacityUsed() < 5) ammo.AddManufactureAmmo(60, 2);
        if (const ParseEntity* ready = ammo.GetAmmoObject(60); ready && ready->count > 0) ammo.ConsumeAmmo(60, 1);
    }

    Core::ManualClock _clock{DateTime::Of(2026, 1, 10)};
    Core::Random _chance;
    const TestPlayer _player;
    // Refers to the ship inside _player, so _player has to be declared first.
    Ship& _ship = *_player.PlayerShip;
    std::vector<int> _stock;
};

TEST(Ship, LosesAndDoublesNothingWhateverThePlayerDoes) {
    // The zeros in the mask are holes in the grid, so staying within rows and columns is not
    // enough for a room to be valid. The rooms of the constructor cover 12 + 6 + 12 + 2 + 2 = 34
    // cells of a 45-cell grid, which makes collisions frequent.
    InstallDesigns<ShipDesign>(
        R"({"1":{"Id":1,"Rows":5,"Columns":9,"Mask":"111111100111111111111111111111111110111111100"}})");
    InstallDesigns<RoomDesign>(R"({
        "1":{"Id":1,"Rows":2,"Columns":2,"Capacity":10}, "2":{"Id":2,"Rows":1,"Columns":3,"ConstructionTime":100},
        "3":{"Id":3,"Rows":2,"Columns":3}, "4":{"Id":4,"Rows":1,"Columns":1}, "5":{"Id":5,"Rows":1,"Columns":1,"RoomType":4}})");
    InstallDesigns<ItemDesign>(R"({
        "2":{"Id":2}, "3":{"Id":3}, "40":{"Id":40,"ItemType":11}, "41":{"Id":41,"ItemType":11,"ParentItemDesignId":40},
        "42":{"Id":42,"ItemType":11}, "50":{"Id":50,"ItemType":5,"ItemSubType":8}, "51":{"Id":51,"ItemType":5,"ItemSubType":1},
        "60":{"Id":60,"ItemType":3,"BuildTime":60,"ItemSpace":1,"ManufactureCost":"gas:3"}})");
    InstallDesigns<CharacterDesign>(R"({"1":{"Id":1,"EquipmentMask":9,"EquipmentTags":"weapon,headress"}})");
    InstallDesigns<ResearchDesign>(R"({"1":{"Id":1,"ResearchDesignType":12,"Argument":3}})");
    for (uint64_t seed = 1; seed <= 20; ++seed) {
        BusyPlayer player(seed);
        for (int step = 0; step < 500; ++step) {
            player.DoSomething();
            player.ExpectNothingLostOrDoubled();
            // The checks do not stop a run by themselves. FAIL ends the test at the first bad step
            // and names the seed and step to replay.
            if (HasFailure()) FAIL() << "seed " << seed << ", step " << step;
        }
        // Without enough of both outcomes a run would prove little: if nearly everything were
        // refused, nothing could be lost.
        EXPECT_GT(player.Done, 50);
        EXPECT_GT(player.Refused, 50);
    }
}

}  // namespace SharedModel
