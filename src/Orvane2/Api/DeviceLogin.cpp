#include "Orvane2/Api/DeviceLogin.h"

#include <sys/utsname.h>

#include <filesystem>

#include "Core/Cipher.h"
#include "Core/Files.h"
#include "Core/Log.h"
#include "Orvane2/Session/Configuration.h"
#include "SharedModel/Apis/LoginMessages.h"
#include "SharedModel/GameLogic/RulesOfBattle.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {

static std::string account;  // with a colon behind it

void PlayAs(std::string name) { account = std::move(name) + ":"; }

std::string GetDeviceKey() {
    const std::string path = TenvoEngine::SaveManager::persistentDataPath() + "/device.key";
    // The only way to the player's account: where it is there but cannot be read, no new one takes its place.
    if (std::filesystem::exists(path))
        if (const std::string known = Core::ReadFile(path); !known.empty()) return account + known;
    const std::string key = Core::HexDigits(Core::SecretBytes(16));
    Core::WritePrivateFile(path, key);
    Core::Log(Core::LogLevel::Info, "This device has a new key.");
    return account + key;
}

void ApplyDeviceLogin(SharedModel::DeviceLoginRequest& request) {
    utsname system{};
    uname(&system);
    auto device = std::make_shared<SharedModel::UserDeviceInfo>();
    device->DeviceKey = GetDeviceKey();
    device->DeviceType = SharedModel::DeviceType::DeviceTypeGeneric;
    device->OsVersion = std::string(system.sysname) + " " + system.release;
    device->OsBuild = system.release;
    device->Locale = "en_US";
    device->DeviceName = system.machine;
    device->ClientBuild = std::to_string(BUILD_NUMBER);
    device->ClientVersion = VERSION;
    device->RulesOfBattle = SharedModel::RulesOfBattle;
    request.UserDeviceInfo = device;
    request.DevicePassword = request.AdvertisingKey = "";
    request.WaitResponse = true;
}

}  // namespace Orvane2
