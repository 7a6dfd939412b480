#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <set>

#include "Core/Files.h"
#include "SharedModel/GameLogic/GameLogic.h"
#include "SharedModel/GameLogic/StoredBattle.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ActionType.h"
#include "SharedModel/Models/Designs/CraftDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Door.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Lift.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/World.h"

namespace SharedModel {
namespace {

// The captain attacks the admiral, with the rooms, weapons and orders of the game's own world.
struct WorldFight {
    static constexpr int SignalLamp = 34, TwinLamp = 35, Greenhouse = 33;

    WorldFight() {
        LoadWorld(CONTENT_DIR "/designs");
        StoredBattle stored{std::make_shared<Battle>(), MakeList<Ship>()};
        stored.Battle->BattleShips = MakeList<BattleShip>();
        for (const char* account : {"captain", "admiral"}) {
            _players.push_back(
                Core::FromJson<ORVUser>(Core::ReadFile(CONTENT_DIR "/accounts/" + std::string(account) + ".json")));
            stored.Ships->push_back(_players.back()->Ship);
            stored.Battle->BattleShips->push_back(
                std::make_shared<BattleShip>(*_players.back()->Ship, static_cast<ShipGroupType>(_players.size())));
        }
        _logic = stored.Begin();
        Fight(1);
    }

    GameState& State() { return _logic->State(); }
    Ship& Own() { return *State().AttackingPlayers.front()->Ship(); }
    Ship& Other() { return *State().DefendingPlayers.front()->Ship(); }
    static Room& RoomOf(Ship& ship, int rootRoomDesignId) {
        return **std::ranges::find(*ship.Rooms, rootRoomDesignId,
                                   [](const auto& room) { return room->Design().RootRoomDesignId; });
    }
    // From now on the room does nothing else.
    static void Order(Room& room, int conditionTypeId, int actionTypeId) {
        room.RoomLayout->BattleAILayouts = {{0, conditionTypeId, actionTypeId}};
        room.TargetRoom = nullptr;
    }
    bool IsOver() const { return _logic->IsEnd(); }
    void Fight(int frames) {
        for (; frames > 0; --frames) _logic->RunFrame();
    }
    // Nobody but this gun shoots from now on, and it has nothing but this to shoot with.
    AmmoLayout& FightWith(Room& gun, int itemDesignId, int count) {
        constexpr int Always = 1, TargetAnyRoom = 21;
        constexpr int Wheelhouse = 1;
        Room& target = RoomOf(gun.GamePlayer->Ship() == &Own() ? Other() : Own(), Wheelhouse);
        for (const auto& [id, room] : State().AllRooms) room->RoomFunctional = room == &gun || room == &target;
        for (Ship* const ship : {&Own(), &Other()}) ship->Shield = 0;
        Order(gun, Always, TargetAnyRoom);
        gun.TargetRoom = &target;
        gun.AssignedPower = gun.Design().MaxSystemPower;
        AmmoLayout& stock = *gun.RoomLayout->AmmoLayout;
        stock = {};
        stock.AddAmmo(itemDesignId, count);
        return stock;
    }
    static void Load(const Room& gun, int itemDesignId) {
        gun.GamePlayer->AddCommand(
            {.CommandType = BattleCommandType::SetItem, .RoomId = gun.Id, .ItemDesignId = itemDesignId});
    }

private:
    std::vector<std::shared_ptr<ORVUser>> _players;
    std::unique_ptr<GameLogic> _logic;
};

struct WorldBattle : testing::Test, WorldFight {};

TEST_F(WorldBattle, AWeaponAimsAtTheRoomOfWhichItsConditionSpeaks) {
    constexpr int HalfBroken = 61, EnemiesInside = 63, FriendsInside = 64, OnFire = 65, TargetThatRoom = 27;
    Room &lamp = RoomOf(Own(), SignalLamp), &wanted = RoomOf(Other(), Greenhouse);
    const auto aims = [&](int condition) {
        Order(lamp, condition, TargetThatRoom);
        Fight(1);
        return lamp.TargetRoom;
    };
    for (const int condition : {HalfBroken, FriendsInside, OnFire}) EXPECT_FALSE(aims(condition)) << condition;
    wanted.BattleSystemPower = 10;
    EXPECT_EQ(aims(HalfBroken), &wanted);
    wanted.Fire = 100;
    EXPECT_EQ(aims(OnFire), &wanted);
    const Room* const crewed = aims(EnemiesInside);
    ASSERT_TRUE(crewed);
    EXPECT_FALSE(crewed->YourBothCurrentTargetCharacters.empty());
}

TEST_F(WorldBattle, AWeaponLeavesABreachedRoomAlone) {
    constexpr int Always = 1, TargetAnyRoom = 21;
    Room& lamp = RoomOf(Other(), TwinLamp);
    Order(lamp, Always, TargetAnyRoom);
    const int volley = lamp.MissileDesign()->Volley;
    for (int i = 0; i < 4000 && (lamp.VolleyLeft == 0 || lamp.VolleyLeft == volley); ++i) Fight(1);
    ASSERT_TRUE(lamp.TargetRoom);
    lamp.TargetRoom->DisableCount = 1;
    const Room* const breached = lamp.TargetRoom;
    Fight(1);
    EXPECT_NE(lamp.TargetRoom, breached);
    EXPECT_TRUE(lamp.TargetRoom);
}

TEST_F(WorldBattle, AThunderPotFiresItsLastUnitWholeAndTakesAnother) {
    constexpr int ThunderPot = 38, IronDumpling = 321, SplitPeas = 323;
    Room& pot = RoomOf(Other(), ThunderPot);
    AmmoLayout& stock = FightWith(pot, SplitPeas, 1);
    stock.AddAmmo(IronDumpling, 5);
    // Loads by hand, and waits for so many shots of one unit.
    const auto fire = [&](int itemDesignId, int shots) {
        Load(pot, itemDesignId);
        const int used = stock.AmmoUsed.ItemCount(itemDesignId), before = State().Battle->CurrentMissileId;
        const auto fired = [&] { return State().Battle->CurrentMissileId - before; };
        for (int i = 0; i < 3000 && fired() < shots; ++i) Fight(1);
        EXPECT_EQ(fired(), shots);
        EXPECT_EQ(stock.AmmoUsed.ItemCount(itemDesignId), used + 1);
    };
    fire(SplitPeas, 5);
    fire(IronDumpling, 1);
    stock.AddAmmo(SplitPeas, 1);
    fire(SplitPeas, 2);
    fire(IronDumpling, 1);  // in the middle of the salvo
}

TEST_F(WorldBattle, RoomsObeyEveryOrderToLoad) {
    constexpr int Always = 1, Unload = 91, LoadTheDearest = 89;
    std::set<RoomType> kinds;
    for (const auto& room : *Other().Rooms)
        for (const ActionType* order : ActionType::AllDesignsList()) {
            if (!room->CanEquipItems() || order->ActionTypeCategory != ActionTypeCategory::SetItem) continue;
            const bool loads = order->Id != Unload;
            kinds.insert(room->RoomType());
            room->RoomLayout->BattleAILayouts = {{0, Always, order->Id}, {1, Always, loads ? Unload : LoadTheDearest}};
            room->InBattleAmmo.reset();
            Fight(1);
            EXPECT_EQ(room->InBattleAmmoCount() > 0, loads) << room->Id << ", order " << order->Id;
        }
    EXPECT_EQ(kinds, (std::set{RoomType::Weapon, RoomType::Carrier}));
}

TEST_F(WorldBattle, OfTwoOrdersForADoorTheLastCounts) {
    constexpr int Always = 1, Closed = 112, Automatic = 113;
    Room& lamp = RoomOf(Own(), SignalLamp);
    lamp.RoomLayout->BattleAILayouts = {{0, Always, Automatic}, {1, Always, Closed}};
    Fight(1);
    EXPECT_EQ(lamp.OriginalDoorState, DoorState::Closed);
}

TEST_F(WorldBattle, WhoRepairsOneRoomAfterTheOtherAlsoRepairsTheFallen) {
    constexpr int Always = 1, OneOfOursIsDamaged = 52, GoThere = 27, GoBack = 30;
    for (const auto& [id, room] : State().AllRooms) room->RoomFunctional = false;
    for (const auto& member : *Own().Characters) member->TargetCharacterAILayout.clear();
    Character& member = **std::ranges::find_if(*Own().Characters, [](const auto& one) { return one->HasNoPath(); });
    member.TargetCharacterAILayout = {{0, OneOfOursIsDamaged, GoThere}, {1, Always, GoBack}};
    Room& fallen = **std::ranges::find_if(*Own().Rooms, [](const auto& room) {
        return room->CanBeTargeted() && room->OriginalRoomHp > 0 && room->YourTargetCharacters.empty();
    });
    fallen.BattleSystemPower = 0;
    for (int i = 0; i < 2000 && fallen.BattleSystemPower == 0; ++i) Fight(1);
    EXPECT_GT(fallen.BattleSystemPower, 0);
}

TEST_F(WorldBattle, NobodyIsSentIntoABurningLift) {
    constexpr int OneOfOursBurns = 55, GoThere = 27, Dumbwaiter = 7;
    Room& lift = RoomOf(Own(), Dumbwaiter);
    for (const auto& member : *Own().Characters) member->TargetCharacterAILayout = {{0, OneOfOursBurns, GoThere}};
    for (int i = 0; i < 200; ++i) lift.Fire = 100, Fight(1);
    EXPECT_TRUE(lift.YourTargetCharacters.empty());
}

TEST(WorldAmmunition, DoesAllThatItsPageTells) {
    LoadWorld(CONTENT_DIR "/designs");
    int kinds = 0;
    for (const int gunDesignId : {36, 38, 39, 20})
        for (const ItemDesign* item : ItemDesign::AllDesignsList()) {
            const RoomDesign& kind = *RoomDesign::FindById(gunDesignId);
            if (item->ItemType != kind.ManufactureType || item->Rank != kind.ItemRank) continue;
            ++kinds;
            const int itemDesignId = item->Id;
            WorldFight battle;
            Room& gun = WorldFight::RoomOf(battle.Other(), gunDesignId);
            battle.FightWith(gun, itemDesignId, 30);
            WorldFight::Load(gun, itemDesignId);
            const Ship& target = battle.Own();
            const double hull = target.Hp;
            double fire = 0, shock = 0, frost = 0, poison = 0;
            size_t mostBroken = 0;
            for (int frame = 0; frame < 4000; ++frame) {
                for (const auto& member : *target.Characters) member->FreezeFrame = 2;  // nobody defuses or mends
                gun.AssignedPower = gun.Design().MaxSystemPower;
                battle.Fight(1);
                size_t broken = 0;
                for (const auto& room : *target.Rooms) {
                    fire = std::max(fire, room->Fire), shock = std::max(shock, room->EMP);
                    broken += room->BattleSystemPower < room->OriginalRoomHp * 100;
                }
                mostBroken = std::max(mostBroken, broken);
                for (const auto& member : *target.Characters)
                    frost = std::max(frost, member->Freeze), poison = std::max(poison, member->Bio);
            }
            const MissileDesign& shot = item->CraftDesignId
                                            ? *CraftDesign::FindById(*item->CraftDesignId)->MissileDesign()
                                            : *MissileDesign::FindById(*item->MissileDesignId);
            const std::string name = item->ItemDesignName.Value();
            if (shot.HullDamage > 0) EXPECT_LT(target.Hp, hull) << name;
            EXPECT_EQ(fire > 0, shot.FireDamage > 0) << name;
            EXPECT_EQ(shock > 0, shot.EMPDamage > 0) << name;
            EXPECT_EQ(frost > 0, shot.FreezeDamage > 0) << name;
            EXPECT_EQ(poison > 0, shot.BiologicalDamage > 0) << name;
            EXPECT_GE(mostBroken, 1u) << name;
        }
    EXPECT_GE(kinds, 19);
}

TEST_F(WorldBattle, LiftsAndSideDoorsKeepMoving) {
    using Place = std::tuple<const Character*, double, double>;  // of who is served, and of the lift
    std::map<const void*, std::pair<Place, int>> since;
    const auto expectMoving = [&](const void* what, const std::vector<Character*>& queue, double height, int id) {
        const Character* const served = queue.empty() ? nullptr : queue.front();
        const Place place(served, served ? served->X : 0, height);
        auto& [last, frame] = since[what];
        if (!served || last != place) last = place, frame = State().FrameNumber;
        ASSERT_LT(State().FrameNumber - frame, 10 * FramesPerSecond) << id;
    };
    while (!IsOver() && !HasFatalFailure()) {
        Fight(1);
        for (const Ship* ship : {&Own(), &Other()}) {
            for (const auto& lift : ship->Lifts)
                expectMoving(lift.get(), lift->Characters, lift->YInPixels, lift->LiftId);
            const Room& door = *ship->TeleportRoom;
            if (door.Progress >= 1) expectMoving(&door, door.UsingTeleportCharacters, 0, door.Id);
            else since.erase(&door);
        }
    }
}

}  // namespace
}  // namespace SharedModel
