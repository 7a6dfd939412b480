#pragma once
#include <string>

namespace SharedModel {
struct DeviceLoginRequest;
}

namespace Orvane2 {

// By this key, and nothing else, the server knows the player. It is made at the first call and lies in a file of its
// own that only this user of the machine can read. Fails where it can be neither read nor kept.
std::string GetDeviceKey();
// From now on as another player of this device, who begins with the ship of that example account: "newcomer", "captain"
// or "admiral". Any other name begins without one. They keep apart what they do.
void PlayAs(std::string account);

// Tells with the request which device asks, and which build of the game runs on it.
void ApplyDeviceLogin(SharedModel::DeviceLoginRequest& request);

}  // namespace Orvane2
