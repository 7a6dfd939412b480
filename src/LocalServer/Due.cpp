#include "LocalServer/Due.h"

#include "LocalServer/Chat.h"
#include "LocalServer/Leagues.h"
#include "LocalServer/Newcomers.h"
#include "LocalServer/Objectives.h"
#include "LocalServer/Ranking.h"

namespace LocalServer {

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
}

void DoWhatIsDue(Player& player) {
    if (!player.HasShip()) return;
    EnterAny(player);
    HandOutTasks(player);
}

}  // namespace LocalServer
