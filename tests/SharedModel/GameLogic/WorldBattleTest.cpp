#include <gtest/gtest.h>

#include <algorithm>
#include <map>

#include "Core/Files.h"
#include "SharedModel/GameLogic/GameLogic.h"
#include "SharedModel/GameLogic/StoredBattle.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Lift.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/World.h"

namespace SharedModel {
namespace {

// The captain attacks the admiral, with the rooms, weapons and orders of the game's own world.
class WorldBattle : public testing::Test {
protected:
    static constexpr int SignalLamp = 34, TwinLamp = 35, Greenhouse = 33;

    WorldBattle() {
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

private:
    std::vector<std::shared_ptr<ORVUser>> _players;
    std::unique_ptr<GameLogic> _logic;
};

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
    constexpr int ThunderPot = 38, IronDumpling = 321, SplitPeas = 323, Always = 1, TargetAnyRoom = 21;
    Room& pot = RoomOf(Other(), ThunderPot);
    for (const auto& [id, room] : State().AllRooms) room->RoomFunctional = room == &pot;
    Order(pot, Always, TargetAnyRoom);
    pot.AssignedPower = pot.Design().MaxSystemPower;
    AmmoLayout& stock = *pot.RoomLayout->AmmoLayout;
    stock = {};
    stock.AddAmmo(SplitPeas, 1), stock.AddAmmo(IronDumpling, 5);
    // Loads by hand, and waits for so many shots of one unit.
    const auto fire = [&](int itemDesignId, int shots) {
        pot.GamePlayer->AddCommand(
            {.CommandType = BattleCommandType::SetItem, .RoomId = pot.Id, .ItemDesignId = itemDesignId});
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
