#include "LocalServer/Newcomers.h"
#include "LocalServer/Routes.h"
#include "LocalServer/Speaker.h"
#include "LocalServer/Tokens.h"
#include "SharedModel/Apis/LoginMessages.h"

namespace LocalServer {

void ServeLogin(Router& router, const std::string& newcomer) {
    // A device that is not known yet gets a new player.
    router.Serve<DeviceLoginRequest>(
        [newcomer](Call& call, const auto& request, auto& response) {
            const Text& key = request.UserDeviceInfo->DeviceKey;
            const Device* device = FindDevice(call.Realm, key);
            if (!device) device = &SetDevice(call.Realm, key, AddPlayer(call.Realm, newcomer).Id());
            Player& player = call.Realm.PlayerOf(device->UserId);
            response.LastLoginDate = player.User().LastLoginDate;
            response.ServerDateTime = Core::Clock::UtcNow();
            player.Touch(player.User()).LastLoginDate = response.ServerDateTime;
            response.Jwt = NewToken(call.Realm, player.Id());
            response.UserType = player.User().UserType;
            response.ServerEnv = Services().Client->ServerEnvironment();
        },
        {.IsOpen = true});
}

}  // namespace LocalServer
