#include "LocalServer/Due.h"

#include <malloc.h>

#include "LocalServer/Chat.h"
#include "LocalServer/Leagues.h"
#include "LocalServer/Newcomers.h"
#include "LocalServer/Objectives.h"
#include "LocalServer/Ranking.h"

namespace LocalServer {

// To the system. Everybody waits meanwhile, so there has to be more to give than last time.
static void GiveMemoryBack() {
    constexpr size_t notable = 16 << 20;
    static size_t given = 0;
    const size_t free = mallinfo2().fordblks;  // with what was given back before
    if (free >= given + notable) malloc_trim(0), given = free;
    else given = std::min(given, free);
}

void DoWhatIsDue(Realm& realm, Connections& connections) {
    // All dates are full minutes.
    static int64_t lastMinute = 0;
    const int64_t minute = Core::Clock::UtcNow().Ticks() / Core::TimeSpan::FromMinutes(1).Ticks;
    const int64_t before = std::exchange(lastMinute, minute);
    if (before == minute) return;
    Call call(realm, connections, 0, {});
    call.Answer([&] {
        CloseMonths(realm);
        OpenSeasons(realm);
        LetNeighboursRace(realm);
        ForgetOldTalk(realm);
        call.Save();
        ForgetPassersBy(realm, connections);
        return "";
    });
    call.TellOthers();
    realm.KeepCopy();
    constexpr int minutesOfPatience = 10;
    for (int64_t passed = std::max(before, minute - minutesOfPatience) + 1; passed <= minute; ++passed)
        realm.LetPlayersRest(passed % minutesOfPatience, minutesOfPatience);
    if (before / minutesOfPatience != minute / minutesOfPatience) GiveMemoryBack();
}

void DoWhatIsDue(Player& player) {
    if (!player.HasShip()) return;
    EnterAny(player);
    HandOutTasks(player);
}

}  // namespace LocalServer
