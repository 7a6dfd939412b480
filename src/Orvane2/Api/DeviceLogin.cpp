#include "Orvane2/Api/DeviceLogin.h"

#include <fmt/format.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <system_error>

#include "Core/Files.h"
#include "Core/Log.h"
#include "Orvane2/Session/Configuration.h"
#include "SharedModel/Apis/LoginMessages.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {

static std::string NewKey() {
    uint64_t bits[2];
    if (getentropy(bits, sizeof bits)) throw std::system_error(errno, std::generic_category(), "No device key");
    return fmt::format("{:016x}{:016x}", bits[0], bits[1]);
}

std::string GetDeviceKey() {
    const std::string path = TenvoEngine::SaveManager::persistentDataPath() + "/device.key";
    if (const auto known = Core::TryReadFile(path); known && !known->empty()) return *known;
    const std::string key = NewKey();
    Core::WritePrivateFile(path, key);
    Core::Log(Core::LogLevel::Info, "This device has a new key.");
    return key;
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
    request.UserDeviceInfo = device;
    request.DevicePassword = request.AdvertisingKey = "";
    request.WaitResponse = true;
}

}  // namespace Orvane2
