#include "Orvane2/Api/DeviceLogin.h"

#include <sys/utsname.h>

#include <filesystem>
#include <set>

#include "Core/Cipher.h"
#include "Core/Codec.h"
#include "Core/Files.h"
#include "Core/Log.h"
#include "Core/Strings.h"
#include "Engine/Net/Http.h"
#include "Orvane2/Session/Configuration.h"
#include "SharedModel/Apis/LoginMessages.h"
#include "SharedModel/GameLogic/RulesOfBattle.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {

static std::string account;  // with a colon behind it

void PlayAs(std::string name) { account = std::move(name) + ":"; }

// This machine has two names.
static std::string ServerAt(std::string_view url) {
    return Core::ReplaceAll(Engine::ServerOf(url), "//127.0.0.1:", "//localhost:");
}

// Each server that this device has talked to has a folder here. Its own is known without one.
static std::set<std::string> KnownServers() {
    std::set<std::string> known{ServerAt(Configuration::GetAPIURL(Configuration::Server::Localhost))};
    for (const auto& entry : std::filesystem::directory_iterator(TenvoEngine::SaveManager::persistentDataPath())) {
        try {
            const std::string url = Core::Base64Decode(entry.path().filename().string());
            if (Configuration::IsAddress(url)) known.insert(ServerAt(url));
        } catch (const std::exception&) {  // it is called otherwise
        }
    }
    return known;
}

// The first line is a secret that no server sees. Earlier games showed the same key to all of them: those that know it
// go on with it, each in a line of its own.
static std::string MakeKeys(const std::string& earlierKey) {
    std::string keys = Core::HexDigits(Core::SecretBytes(16)) + "\n";
    if (!earlierKey.empty())
        for (const std::string& server : KnownServers()) keys += server + " " + earlierKey + "\n";
    return keys;
}

std::string GetDeviceKey() {
    const std::string path = TenvoEngine::SaveManager::persistentDataPath() + "/device.key";
    const std::string server = ServerAt(Configuration::ApiUrl());
    // The only way to the player's accounts: where it is there but cannot be read, no new one takes its place.
    std::string keys = std::filesystem::exists(path) ? Core::ReadFile(path) : "";
    if (!keys.ends_with('\n')) {
        keys = MakeKeys(keys);
        try {
            Core::WritePrivateFile(path, keys);
            Core::Log(Core::LogLevel::Info, "This device has a new key.");
        } catch (const std::exception& error) {
            if (!Core::Contains(keys, "\n" + server + " ")) throw;  // it would see another one each time
            Core::LogError(error.what());                           // the next start tries again
        }
    }
    const std::vector<std::string_view> lines = Core::SplitKeepEmpty(keys, '\n');
    for (const std::string_view line : lines)
        if (line.starts_with(server + " ")) return account + std::string(line.substr(server.size() + 1));
    return account + Core::HexDigits(Core::KeyedSha256(server, lines[0]));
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
