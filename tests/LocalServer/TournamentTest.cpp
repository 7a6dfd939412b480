#include "LocalServer/Trials/Tournament.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

#include "Core/Random.h"
#include "LocalServer/Trials/Housekeeping.h"
#include "LocalServer/Trials/Inspection.h"

namespace LocalServer {
namespace {

// scripts/tournament tells more of all of them.
TEST(Opponents, ShootAndBeatEachOther) {
    const Tournament::Sum sum = Compete({.ShipLevel = 2}, CONTENT_DIR).Total();
    EXPECT_GT(sum.Fights, 100);
    EXPECT_LT(sum.Drawn, sum.Fights / 20);
    EXPECT_GT(sum.FromBehind, sum.Fights / 10);
    EXPECT_GT(sum.Fired, sum.Guns * 9 / 10);
    EXPECT_GE(sum.EvenPlans, 6);
    EXPECT_GT(sum.Disarmed, sum.Parcels / 20);
    EXPECT_GT(sum.Seconds / sum.Fights, 50);
    EXPECT_LT(sum.Seconds / sum.Fights, 120);
}

TEST(WeaponsOfTheCrew, AreBetterThanBareHands) {
    Tournament tried = Compete({.ShipLevel = 2, .Seeds = 2, .Rivals = 0, .TriesWeapons = true}, CONTENT_DIR);
    EXPECT_EQ(tried.Weapons.size(), 10);
    const WeaponTally bare = tried.Weapons[0];
    const int chance = bare.Fights / 20;
    for (const auto& [weapon, tally] : tried.Weapons) {
        EXPECT_GE(tally.WonBoarding, bare.WonBoarding - chance) << weapon;
        EXPECT_GE(tally.WonBoarded, bare.WonBoarded - chance) << weapon;
    }
}

// A ship that always aims at one kind of room, or sends its crew there, wins at most 65 percent against its like. 48
// fights tell that to 7 percent.
TEST(SimpleOrders, BeatNobodyByThemselves) {
    constexpr int boilers = 44, weapons = 53, ourWeapons = 73;
    const Tournament tried =
        Compete({.ShipLevel = 2, .Seeds = 2, .Rivals = 0, .Orders = {boilers, weapons, ourWeapons}}, CONTENT_DIR);
    ASSERT_EQ(tried.Orders.size(), 5);
    for (const OrderTally& tally : tried.Orders)
        EXPECT_LE(tally.Won, tally.Fights * 72 / 100) << tally.ActionTypeId << (tally.IsOfCrew ? " of the crew" : "");
}

TEST(Opponents, BreatheAsLongAsNobodyShoots) {
    for (int level = 1; level <= 4; ++level) {
        const Tournament calm = Compete({.ShipLevel = level, .Rivals = 1, .HasGuns = false}, CONTENT_DIR);
        for (const FightRecord& fight : calm.Fights)
            EXPECT_EQ(fight.Choked, 0) << calm.Entrants[fight.Attacker].Value() << " or "
                                       << calm.Entrants[fight.Defender].Value() << " on hull " << level;
    }
}

// All that their games ask for is granted, and nothing is broken by it.
TEST(Newcomers, LiveByTheirOwnWork) {
    const auto live = [](int) {
        Core::Random::Any() = Core::Random(1);
        TrialServer server(CONTENT_DIR);
        const auto& game = server.SignIn("newcomer:works");
        std::string faults;
        for (int day = 0; day < 18; ++day, server.PassTime(86400)) {
            for (const auto& [refusal, times] : KeepHouse(*game, Taste::Guns).Refused) faults += refusal + "\n";
            for (const std::string& flaw : FlawsOf(server.Realm(), AllPlayers(server.Realm()))) faults += flaw + "\n";
        }
        return fmt::format("{}hull {}", faults, game->Me().Ship().ShipLevel());
    };
    EXPECT_EQ(InProcesses(1, live).front(), "hull 3");
}

}  // namespace
}  // namespace LocalServer
