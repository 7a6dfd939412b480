#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "TenvoEngine/Data/SaveManager.h"

namespace TenvoEngine {

// Text files in the program's folders.
class DataHandler {
public:
    // Replaces the whole file; the folder is made when it is missing. The name may come from a server or a player: one
    // that leads out of the folder is refused.
    static void SaveText(const std::string& folder, std::string_view fileName, std::string_view text);
    static void SaveText(const std::string& path, std::string_view text);
    // Nothing when there is no such file.
    static std::optional<std::string> LoadText(const std::string& path);
    // With everything in it; false when it does not exist.
    static bool DeleteDirectory(const std::string& path);

    static std::string FileNameExcludeExtension(const std::string& file);
    // Also those of the folders below, for a pattern such as "*.png": first those used last, then those written last.
    static std::vector<std::filesystem::path> GetFileInfoInDirectory(const std::string& folder,
                                                                     const std::string& searchPattern);
    // The path of a file in a folder; fails when the name leads out of it.
    static std::string PathInside(const std::string& folder, std::string_view fileName);
    // Where downloaded files lie.
    static std::string AssetStoragePath() { return SaveManager::persistentDataPath() + "/AssetFiles/"; }
};

}  // namespace TenvoEngine
