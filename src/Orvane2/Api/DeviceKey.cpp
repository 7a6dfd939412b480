#include "Orvane2/Api/DeviceKey.h"

#include <fmt/format.h>
#include <unistd.h>

#include <system_error>

#include "Core/Files.h"
#include "Core/Log.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {

static std::string NewKey() {
    uint64_t bits[2];
    if (getentropy(bits, sizeof bits)) throw std::system_error(errno, std::generic_category(), "No device key");
    return fmt::format("{:016x}{:016x}", bits[0], bits[1]);
}

static std::string account;  // with a colon behind it

void PlayAs(std::string name) { account = std::move(name) + ":"; }

std::string GetDeviceKey() {
    const std::string path = TenvoEngine::SaveManager::persistentDataPath() + "/device.key";
    if (const auto known = Core::TryReadFile(path); known && !known->empty()) return account + *known;
    const std::string key = NewKey();
    Core::WritePrivateFile(path, key);
    Core::Log(Core::LogLevel::Info, "This device has a new key.");
    return account + key;
}

}  // namespace Orvane2
