#pragma once
#include "Engine/Assets/AssetFiles.h"
#include "Engine/Net/Http.h"
#include "Engine/Render/Painter.h"
#include "TenvoEngine/Controller/SingletonBehaviour.h"

namespace SharedModel {
struct Asset;
}

namespace Orvane2 {

// Sees to it that everything drawn and heard is on this machine before it is needed. Where the game's server is on this
// machine, too, all of it lies beside the program; else its files are fetched from there.
class AssetPackController : public TenvoEngine::SingletonBehaviour<AssetPackController> {
public:
    bool IsReady() const { return _isReady; }
    bool IsLoading() const { return _init.IsRunning(); }
    void Reload();  // at each start of the client

    // ---- Downloads ----
    struct Download {
        int Files = 0, FilesDone = 0;  // that were missing
        double MegabytesDone = 0, Megabytes = 0;
        std::string MegabytesText() const;  // "(1.5/12.3Mb)" in a colour
    };
    Core::Event<const Download&> OnDownLoadAssetProgress;

    struct Result {
        bool IsSuccess = false;
        std::string Message;
    };
    // The player is told by an alert when one of these fails.
    Engine::Operation<Result> PreloadPrimaryAsset();  // what the interface and the signed-in player's ship need
    // The first scene also needs its people and icons.
    Engine::Operation<Result> PreloadAssets(std::vector<const SharedModel::Asset*> assets, bool isFirst = false);
    // Bytes that must be fetched before an asset can be shown.
    static int64_t GetDownloadSize(const SharedModel::Asset* asset);
    static int64_t GetDownloadSizeAssets(const std::vector<const SharedModel::Asset*>& assets);

    // Replaces the present scene by one that is an asset.
    Engine::Routine LoadScene(const SharedModel::Asset* scene);

    // A picture of the web, such as a player's portrait; null when there is none. It is fetched once in a run, or once
    // for ever where `isKept` says so.
    Engine::Operation<std::shared_ptr<Engine::Sprite>> LoadSprite(std::string url, bool isKept = false,
                                                                  bool forceReload = false);
    COMPONENT

    // ---- Named, but read by nobody ----
    // Shows an object while something is missing.
    Engine::Operation<Result> PreloadAssetsWithIndicator(std::vector<const SharedModel::Asset*> assets,
                                                         Engine::Handle<Engine::Object> indicator);

private:
    Engine::Routine InitAssetPack();
    Engine::Operation<Engine::AssetFiles::Failure> Fetch(std::vector<const SharedModel::Asset*> assets,
                                                         bool isFirst = false);

    bool _isReady = false;
    Engine::Routine _init;
    Core::OrderedMap<std::string, std::shared_ptr<Engine::Sprite>> _downloadedSprite;   // by their addresses
    Core::OrderedMap<std::string, Engine::Pending<Engine::HttpResponse>> _spriteSaver;  // on their way
};

}  // namespace Orvane2
