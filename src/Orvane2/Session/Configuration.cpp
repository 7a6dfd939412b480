#include "Orvane2/Session/Configuration.h"

#include <filesystem>

#include "Core/Strings.h"
#include "Orvane2/Session/FeatureManager.h"
#include "SharedModel/DesignManagers/DesignCache.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2::Configuration {

using TenvoEngine::SaveManager;

static constexpr const char* OverrideKey = "configServer";

static std::string commandLineUrl;
static bool shouldOverrideServer = false;

// Who runs servers of their own puts their addresses here. Every player has one on their own machine.
std::string GetAPIURL(Server server) {
    switch (server) {
        case Server::Localhost:
        case Server::Prod: return "http://localhost:5000";
        case Server::Staging: return "https://staging.orvane2.example";
        case Server::Backup: return "";
        default: return "http://localhost:5001";
    }
}

std::string ApiUrl() {
    if (!commandLineUrl.empty()) return commandLineUrl;
    if (shouldOverrideServer) return GetAPIURL(OverrideConfigServer());
    return FeatureManager::ApiUrl;
}

bool IsAddress(std::string_view url) {
    constexpr std::string_view open = "http://", encrypted = "https://";
    if (url.starts_with(encrypted)) return url.size() > encrypted.size();
    if (!url.starts_with(open)) return false;
    const std::string_view host = url.substr(open.size(), url.find_first_of(":/?", open.size()) - open.size());
    return host == "localhost" || host == "127.0.0.1";
}

void SetCommandLineUrl(std::string url) {
    while (url.ends_with('/')) url.pop_back();
    if (!url.empty() && !IsAddress(url))
        throw Core::ArgumentError("A server's address begins with https://, or with http:// on this machine.");
    commandLineUrl = std::move(url);
}

Server CurrentServer() {
    const std::string url = ApiUrl();
    for (const Server server : {Server::Staging, Server::Localhost, Server::Prod})
        if (url == GetAPIURL(server)) return server;
    return Server::Dev;
}

std::string WebSocketUrl() {
    const std::string url = ApiUrl();
    if (Core::Contains(url, "https://")) return Core::ReplaceAll(url, "https://", "wss://");
    return Core::ReplaceAll(url, "http://", "ws://");
}

std::string AssetDownloadUrl() { return ApiUrl() + "/"; }
std::string AppStoreLink() { return "https://orvane2.example/"; }

Server OverrideConfigServer() {
    const auto* const name = TypeOf(Server{}).Find(SaveManager::GetString(OverrideKey, "Prod"));
    return name ? static_cast<Server>(name->Value) : Server::None;
}

void SetOverrideConfigServer(Server server) {
    SaveManager::SetString(OverrideKey, Core::EnumName(server));
    shouldOverrideServer = server != Server::None;
}

std::string DesignDirectory() {
    return SharedModel::DesignCache::DesignDirectory(SaveManager::persistentDataPath(), ApiUrl());
}
std::string LoadDesignsResponsePath() { return DesignDirectory() + std::string(SharedModel::DesignCache::FileName); }

bool DeleteDesignDirectory() {
    if (ApiUrl().empty()) return false;  // would be the folder of everything
    std::error_code failure;
    return std::filesystem::remove_all(DesignDirectory(), failure) > 0 && !failure;
}

}  // namespace Orvane2::Configuration
