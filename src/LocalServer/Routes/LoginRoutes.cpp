#include "LocalServer/Newcomers.h"
#include "LocalServer/Routes.h"
#include "LocalServer/Speaker.h"
#include "LocalServer/Tokens.h"
#include "SharedModel/Apis/LoginMessages.h"

namespace LocalServer {

static Device& DeviceOf(Call& call, const UserDeviceInfo& info, const std::string& newcomer) {
    const std::string key = HashOf(info.DeviceKey);
    for (const auto& [id, device] : call.Realm.Devices.All())
        if (device->DeviceKey == key) return *device;
    auto device = std::make_shared<Device>();
    device->DeviceKey = key;
    device->UserId = AddPlayer(call.Realm, newcomer).Id();
    return call.Realm.Devices.Add(device);
}

void ServeLogin(Router& router, const std::string& newcomer) {
    // A device that is not known yet gets a new player.
    router.Serve<DeviceLoginRequest>(
        [newcomer](Call& call, const auto& request, auto& response) {
            const Device& device = DeviceOf(call, *request.UserDeviceInfo, newcomer);
            Player& player = call.Realm.PlayerOf(device.UserId);
            response.LastLoginDate = player.User().LastLoginDate;
            response.ServerDateTime = Core::Clock::UtcNow();
            player.Touch(player.User()).LastLoginDate = response.ServerDateTime;
            response.Jwt = NewToken(call.Realm, player.Id(), device.Id);
            response.UserType = player.User().UserType;
            response.ServerEnv = Services().Client->ServerEnvironment();
        },
        {.IsOpen = true});
}

}  // namespace LocalServer
