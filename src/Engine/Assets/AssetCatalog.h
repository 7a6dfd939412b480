#pragma once
#include <unordered_map>

#include "Core/Record.h"

namespace Engine {

// A file of the content that games fetch from a host. Its place tells what it is: "art/icons/crate.svg" is of the kind
// "art", has the name "icons/crate", the key "crate" and the label "icons".
struct AssetFile {
    std::string Path;
    int64_t Size = 0;
    std::string Hash;     // of its content; none where it is read where it lies
    std::string ViewBox;  // of an SVG file, so that nobody waits for a drawing to know how large it is
    RECORD
    static std::string HashOf(std::string_view content);  // SHA-256 in hexadecimal digits
    static std::string ViewBoxOf(std::string_view svg);

    std::string_view Kind() const { return std::string_view(Path).substr(0, Path.find('/')); }
    std::string_view Name() const;
    std::string_view Key() const { return Name().substr(Name().rfind('/') + 1); }
    bool HasLabel(std::string_view label) const;
};

// Everything that a host offers.
class AssetCatalog {
public:
    explicit AssetCatalog(std::vector<AssetFile> files = {});
    AssetCatalog(AssetCatalog&&) = default;
    AssetCatalog& operator=(AssetCatalog&&) = default;
    // What lies in a content folder, without hashes.
    static AssetCatalog OfFolder(const std::string& content);
    static AssetCatalog FromJson(std::string_view json);  // fails when it is anything else
    std::string ToJson() const { return Core::ToJson(_files); }

    const std::vector<AssetFile>& Files() const { return _files; }
    // By its key or its name. Null when there is none.
    const AssetFile* Find(std::string_view kind, std::string_view key) const;
    const std::vector<const AssetFile*>& FindAll(std::string_view key) const;  // of every kind

private:
    std::vector<AssetFile> _files;
    std::unordered_map<std::string_view, std::vector<const AssetFile*>> _byKey;  // and by their names
};

}  // namespace Engine
