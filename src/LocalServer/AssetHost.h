#pragma once
#include <filesystem>
#include <map>
#include <optional>

#include "Engine/Assets/AssetCatalog.h"

namespace LocalServer {

// Hands out the files that games fetch, and the catalog of them, at
// /AddressableBundle/ENVIRONMENT/PLATFORM/VERSION/. All of them get the same ones.
class AssetHost {
public:
    explicit AssetHost(std::string content) : _content(std::move(content)) {}
    static bool Has(std::string_view path) { return path.starts_with("/AddressableBundle/"); }
    std::optional<std::string> FileAt(std::string_view path);

private:
    std::string Catalog();

    std::string _content, _catalog;
    std::chrono::steady_clock::time_point _listed;  // when the catalog was made
    struct Known {
        std::filesystem::file_time_type Changed;
        std::string Hash, ViewBox;
    };
    std::map<std::string, Known> _known;  // so that only what changed is read again
};

}  // namespace LocalServer
