#include "LocalServer/Raids.h"

#include "Core/Log.h"
#include "Core/Random.h"
#include "LocalServer/Battles.h"
#include "LocalServer/Matchmaking.h"

namespace LocalServer {

static bool IsWorthARaid(Player& player) {
    return player.HasShip() && player.Ship().ShipLevel() > 1 && !IsNewcomer(player.User()) &&
           !PlayersInBattle(player.Realm()).contains(player.Id());
}

// While the captain was away and the ship could be attacked, early enough for the battle to be over.
static std::optional<DateTime> AnyHour(DateTime left, DateTime immuneUntil) {
    constexpr double longestBattle = 300;
    const DateTime begin = std::max(left, immuneUntil), end = Core::Clock::UtcNow().AddSeconds(-longestBattle);
    if (begin >= end) return {};
    return begin.AddSeconds((end - begin).TotalSeconds() * Core::Random::Any().NextDouble());
}

void RaidWhoWasAway(Call& call) {
    constexpr double hours = 8;
    Player& me = call.Me();
    const DateTime left = std::exchange(call.Touch(me.User()).LastHeartBeatDate, Core::Clock::UtcNow());
    if (left.AddHours(hours) > Core::Clock::UtcNow() || !IsWorthARaid(me) || HasLostEnough(me)) return;
    const std::optional<DateTime> date = AnyHour(left, me.Hull().ImmunityDate);
    if (!date) return;
    call.Save();  // the absence is over, whatever becomes of the attack
    try {
        Player& neighbour = FindEqual(me, {.IsNeighbour = true});
        BeginAttack(call.Realm, Search(neighbour, me).Book, *date);
    } catch (const std::exception& error) {
        Core::LogError("Nobody could attack player " + std::to_string(me.Id()) + ": " + error.what());
        call.Realm.Forget();
    }
    call.Save();
    EndOverdueBattles(call);
}

}  // namespace LocalServer
