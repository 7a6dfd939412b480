#include "TenvoEngine/Data/DataHandler.h"

#include <fnmatch.h>
#include <sys/stat.h>

#include <algorithm>

#include "Core/Errors.h"
#include "Core/Files.h"
#include "Core/Strings.h"

namespace TenvoEngine {

namespace fs = std::filesystem;

std::string DataHandler::PathInside(const std::string& folder, std::string_view fileName) {
    const fs::path name = fs::path(fileName).lexically_normal();
    if (name.empty() || name.is_absolute() || *name.begin() == ".." || !name.has_filename() || name == ".")
        throw Core::ArgumentError("A file cannot be called " + std::string(fileName) + ".");
    return (fs::path(folder) / name).string();
}

void DataHandler::SaveText(const std::string& folder, std::string_view fileName, std::string_view text) {
    SaveText(PathInside(folder, fileName), text);
}
void DataHandler::SaveText(const std::string& path, std::string_view text) { Core::WriteFile(path, text); }
std::optional<std::string> DataHandler::LoadText(const std::string& path) { return Core::TryReadFile(path); }

bool DataHandler::DeleteDirectory(const std::string& path) { return fs::is_directory(path) && fs::remove_all(path); }

std::string DataHandler::FileNameExcludeExtension(const std::string& file) {
    const fs::path path(file);
    const std::string extension = path.extension().string(), name = path.filename().string();
    return extension.empty() ? name : Core::ReplaceAll(name, extension, "");
}

std::vector<fs::path> DataHandler::GetFileInfoInDirectory(const std::string& folder, const std::string& searchPattern) {
    struct Found {
        std::pair<int64_t, int64_t> Used, Written;
        fs::path Path;
    };
    std::vector<Found> files;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder)) {
        struct stat about{};
        if (!entry.is_regular_file() || fnmatch(searchPattern.c_str(), entry.path().filename().c_str(), 0) != 0 ||
            stat(entry.path().c_str(), &about) != 0)
            continue;
        files.push_back({{about.st_atim.tv_sec, about.st_atim.tv_nsec},
                         {about.st_mtim.tv_sec, about.st_mtim.tv_nsec},
                         entry.path()});
    }
    std::ranges::stable_sort(files, [](const Found& a, const Found& b) {
        return std::tie(a.Used, a.Written) > std::tie(b.Used, b.Written);
    });
    std::vector<fs::path> paths;
    for (Found& file : files) paths.push_back(std::move(file.Path));
    return paths;
}

}  // namespace TenvoEngine
