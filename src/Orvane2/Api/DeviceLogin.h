#pragma once
#include <string>

namespace SharedModel {
struct DeviceLoginRequest;
}

namespace Orvane2 {

// By this key, and nothing else, the present server knows the player. It opens no other server. What it is made of lies
// in a file of its own that only this user of the machine can read. Fails where that can be neither read nor kept.
std::string GetDeviceKey();
// From now on as another player of this device, who begins with the ship of that example account: "newcomer", "captain"
// or "admiral". Any other name begins without one. They keep apart what they do.
void PlayAs(std::string account);

// Tells with the request which device asks, and which build of the game runs on it.
void ApplyDeviceLogin(SharedModel::DeviceLoginRequest& request);

}  // namespace Orvane2
