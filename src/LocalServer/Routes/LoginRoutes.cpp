#include <fmt/format.h>

#include "LocalServer/Newcomers.h"
#include "LocalServer/Routes.h"
#include "LocalServer/Speaker.h"
#include "LocalServer/Tokens.h"
#include "SharedModel/Apis/LoginMessages.h"
#include "SharedModel/GameLogic/RulesOfBattle.h"

namespace LocalServer {

// Who is new comes ashore first. A device that wants to try out a later part of the game says so before its key:
// "captain:...".
static std::string_view AccountFor(std::string_view deviceKey, bool hasExamples) {
    for (const std::string_view example : {"newcomer", "captain", "admiral"})
        if (deviceKey.starts_with(std::string(example) + ":")) {
            Require(hasExamples, "Nobody begins with a ship on this server. Start the game without an account's name.");
            return example;
        }
    return "ashore";
}

void ServeLogin(Router& router, const std::string& accounts, bool hasExamples) {
    // A device that is not known yet gets a new player.
    router.Serve<DeviceLoginRequest>(
        [accounts, hasExamples](Call& call, const auto& request, auto& response) {
            const int rules = request.UserDeviceInfo->RulesOfBattle;
            if (rules < RulesOfBattle)
                throw Refusal("This game fights by other rules than its server.", ORVErrorCode::RequireClientUpdate);
            Require(rules == RulesOfBattle, "This server is older than the game. Only its host can update it.");
            const Text& key = request.UserDeviceInfo->DeviceKey;
            const Device* device = FindDevice(call.Realm, key);
            if (!device || !call.Realm.FindPlayer(device->UserId)) {
                const std::string file = fmt::format("{}/{}.json", accounts, AccountFor(key.Value(), hasExamples));
                device = &SetDevice(call.Realm, key, Welcome(call, file).Id());
            }
            Player& player = call.Realm.PlayerOf(device->UserId);
            response.LastLoginDate = player.User().LastLoginDate;
            response.ServerDateTime = Core::Clock::UtcNow();
            player.Touch(player.User()).LastLoginDate = response.ServerDateTime;
            response.Jwt = NewToken(call.Realm, player.Id(), device->Id);
            response.UserType = player.User().UserType;
            response.ServerEnv = Services().Client->ServerEnvironment();
        },
        {.IsOpen = true});
}

}  // namespace LocalServer
