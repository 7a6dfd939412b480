#include "Orvane2/Api/DeviceKey.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <unistd.h>

#include <filesystem>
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

// Complete beside its place first: a key that is cut short would be another player.
static void Keep(const std::string& path, const std::string& key) {
    const std::string beside = path + ".new";
    std::filesystem::remove(beside);
    const int file = open(beside.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600);
    const bool isKept =
        file >= 0 && write(file, key.data(), key.size()) == static_cast<ssize_t>(key.size()) && fsync(file) == 0;
    const int failure = errno;
    if (file >= 0) close(file);
    if (!isKept) throw std::system_error(failure, std::generic_category(), "The device key cannot be kept");
    std::filesystem::rename(beside, path);
}

std::string GetDeviceKey() {
    const std::string path = TenvoEngine::SaveManager::persistentDataPath() + "/device.key";
    if (const auto known = Core::TryReadFile(path); known && !known->empty()) return *known;
    const std::string key = NewKey();
    Keep(path, key);
    Core::Log(Core::LogLevel::Info, "This device has a new key.");
    return key;
}

}  // namespace Orvane2
