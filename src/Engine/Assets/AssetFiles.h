#pragma once
#include "Engine/Assets/AssetCatalog.h"
#include "Engine/Routine.h"

namespace Engine {

// The files of the content on this machine. Where their host is a folder of this machine they are read where they lie.
// Those of a remote host are fetched when they are needed and kept under their hashes; what broke on its way or on the
// disk is fetched again.
class AssetFiles {
public:
    // The folder "content" is in use from the start.
    static void UseFolder(const std::string& content);
    static void UseHost(std::shared_ptr<const AssetCatalog> catalog, std::string address, std::string cacheFolder);
    static std::shared_ptr<const AssetCatalog> Catalog();

    // ---- On any thread ----
    // Where a file of the content folder lies. One that is not here yet is waited for; the path stays as it is where
    // nobody has such a file.
    static std::string PathOf(const std::string& path);
    static std::string Read(const AssetFile& file);  // fails where it cannot be had
    // Empty for what is no SVG file. Nobody waits for it, unless the catalog is one of before that does not tell it.
    static std::string ViewBoxOf(const std::string& path);
    // The same for those who cannot wait: false while it is on its way. Canvases are drawn anew when it has come.
    static bool IsHere(const std::string& path);
    static int64_t MissingBytes(const AssetFile& file);

    // ---- Several at a time ----
    struct Failure {
        enum class Kind { None, NoSize, NoAnswer, NotThere, Broken, NoRoom };
        Kind What = Kind::None;
        std::string Reason;      // with the file
        bool IsTimeOut = false;  // nothing came for a long while
        explicit operator bool() const { return What != Kind::None; }
    };
    struct Progress {
        int Files = 0, FilesDone = 0;  // that were missing
        double Bytes = 0, BytesDone = 0;
    };
    // Ends at the first failure.
    static Operation<Failure> Fetch(std::vector<AssetFile> files, std::function<void(const Progress&)> tell = {});

    // Deletes what was kept and is not in the catalog any more.
    static void RemoveOldFiles();

private:
    struct Place;
    class Fetching;
    static std::shared_ptr<Place>& Current();
    static std::shared_ptr<Place> Now();
};

}  // namespace Engine
