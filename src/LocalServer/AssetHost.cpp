#include "LocalServer/AssetHost.h"

#include "Core/Files.h"

namespace LocalServer {

std::string AssetHost::Catalog() {
    // After an update all games ask at once, and the folder is long.
    const auto now = std::chrono::steady_clock::now();
    if (!_catalog.empty() && now - _listed < std::chrono::seconds(1)) return _catalog;
    _listed = now;
    std::vector<Engine::AssetFile> files = Engine::AssetCatalog::OfFolder(_content).Files();
    for (Engine::AssetFile& file : files) {
        const std::string path = _content + "/" + file.Path;
        const auto changed = std::filesystem::last_write_time(path);
        Known& known = _known[file.Path];
        if (known.Hash.empty() || known.Changed != changed) {
            const std::string content = Core::ReadFile(path);
            known = {changed, Engine::AssetFile::HashOf(content), Engine::AssetFile::ViewBoxOf(content)};
        }
        file.Hash = known.Hash, file.ViewBox = known.ViewBox;
    }
    return _catalog = Core::ToJson(files);
}

std::optional<std::string> AssetHost::FileAt(std::string_view path) {
    for (int folder = 0; folder < 5; ++folder) path.remove_prefix(std::min(path.find('/') + 1, path.size()));
    if (path == "catalog_default.json") return Catalog();
    return Core::TryReadFile(_content + "/" + std::string(path));
}

}  // namespace LocalServer
