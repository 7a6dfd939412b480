#include "LocalServer/Battles.h"
#include "LocalServer/Due.h"
#include "LocalServer/Routes.h"
#include "SharedModel/Apis/SessionMessages.h"
#include "SharedModel/Models/Setting.h"

namespace LocalServer {

void ServeSession(Router& router) {
    router.Serve<GetLatestSettingRequest>(
        [](Call&, const auto&, auto& response) { response.Setting = Setting::GetLatest(); }, {.IsOpen = true});

    constexpr double patience = 120;  // seconds without a sign of life
    router.Serve<HeartbeatRequest>([](Call& call, const auto&, auto& response) {
        const DateTime now = Core::Clock::UtcNow();
        call.Me().User().LastHeartBeatDate = now;  // saved with the next change: nobody misses it
        response.AliveUntil = now.AddSeconds(patience);
        EndOverdueBattles(call);
        DoWhatIsDue(call.Me());
    });
}

}  // namespace LocalServer
