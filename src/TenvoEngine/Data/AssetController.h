#pragma once
#include <functional>

#include "Core/Record.h"

namespace TenvoEngine {

ENUM(FileType, Unknown = 0, Text = 1, Sprite = 2, TextureAtlas = 3, Sound = 4, AssetBundle = 5)

// A file on the remote host.
struct AssetFile {
    int Id = 0;
    std::string Filename;
    Core::DateTime DateUpdated;
    TenvoEngine::FileType FileType = FileType::Unknown;

    std::string FileExtension() const;  // with its point; "" without one
};

// Downloads files of the remote host into the program's folder for them. One that fails three more times is given up,
// and a file that was there before stays.
class AssetController {
public:
    struct Result {
        std::string Address;
        int Percent = 0;
        int FileId = 0;
        bool IsSuccess = false;
        int DownloadSeed = 0;  // which of several downloads it belongs to
    };
    using DownloadAssetsDelegate = std::function<void(const Result&)>;

    // From the last file to the first, so many side by side. Replaces what still waits of an earlier call.
    static void DownloadAssets(std::vector<AssetFile> files, DownloadAssetsDelegate delegate, int downloadSeed,
                               int parallelLimit);
    inline static std::string BaseAddress;  // of the remote host, with "/" at its end

    // The ending of a file for a type of content: "audio/ogg" gives ".ogg". "" for any other.
    static std::string_view GetContentType(std::string_view mimeType);
};

}  // namespace TenvoEngine
