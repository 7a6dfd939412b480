#include "Engine/Assets/AssetCatalog.h"

#include <algorithm>
#include <filesystem>

#include "Core/Cipher.h"
#include "Core/Strings.h"

namespace Engine {

DESCRIBE(AssetFile)
    MEMBERS(Path, Size, Hash)
    MEMBER(ViewBox, OmitDefault)
END

std::string AssetFile::HashOf(std::string_view content) { return Core::HexDigits(Core::Sha256(content)); }

std::string AssetFile::ViewBoxOf(std::string_view svg) {
    constexpr std::string_view name = "viewBox=\"";
    const size_t at = svg.find(name);
    if (at == std::string_view::npos) return "";
    svg.remove_prefix(at + name.size());
    return std::string(svg.substr(0, svg.find('"')));
}

std::string_view AssetFile::Name() const {
    const std::string_view path = Path;
    const size_t start = std::min(path.find('/') + 1, path.size());
    return path.substr(start, path.rfind('.') - start);
}

bool AssetFile::HasLabel(std::string_view label) const {
    const std::vector<std::string_view> folders = Core::SplitKeepEmpty(Name(), '/');
    return std::find(folders.begin(), folders.end() - 1, label) != folders.end() - 1;
}

AssetCatalog::AssetCatalog(std::vector<AssetFile> files) : _files(std::move(files)) {
    for (const AssetFile& file : _files) {
        _byKey[file.Key()].push_back(&file);
        if (file.Name() != file.Key()) _byKey[file.Name()].push_back(&file);
    }
}

static constexpr std::string_view Kinds[] = {"art", "figures", "models", "sounds"};

AssetCatalog AssetCatalog::OfFolder(const std::string& content) {
    namespace fs = std::filesystem;
    std::vector<AssetFile> files;
    for (const std::string_view kind : Kinds) {
        const fs::path folder = fs::path(content) / kind;
        if (!fs::is_directory(folder)) continue;
        for (const fs::directory_entry& file : fs::recursive_directory_iterator(folder))
            if (file.is_regular_file())
                files.push_back(
                    {file.path().lexically_relative(content).string(), static_cast<int64_t>(file.file_size()), ""});
    }
    std::ranges::sort(files, {}, &AssetFile::Path);
    return AssetCatalog(std::move(files));
}

AssetCatalog AssetCatalog::FromJson(std::string_view json) {
    std::vector<AssetFile> files;
    Core::ReadJson(json, files);
    for (const AssetFile& file : files)
        if (file.Hash.size() != 64 || file.Hash.find_first_not_of("0123456789abcdef") != std::string::npos)
            throw Core::FormatError(file.Path + " has no hash");
    return AssetCatalog(std::move(files));
}

const AssetFile* AssetCatalog::Find(std::string_view kind, std::string_view key) const {
    for (const AssetFile* const file : FindAll(key))
        if (file->Kind() == kind) return file;
    return nullptr;
}

const std::vector<const AssetFile*>& AssetCatalog::FindAll(std::string_view key) const {
    static const std::vector<const AssetFile*> none;
    const auto found = _byKey.find(key);
    return found == _byKey.end() ? none : found->second;
}

}  // namespace Engine
