#pragma once
#include "Engine/Routine.h"
#include "Engine/Template.h"
#include "TenvoEngine/Controller/SingletonBehaviour.h"

namespace Engine {
struct Material;
struct Sprite;
}  // namespace Engine
namespace SharedModel {
struct Asset;
}

namespace Orvane2 {

// Everything drawn and heard, by its design. What is not on this machine yet comes from the asset host. An asset lives
// as long as somebody holds it; a placeholder stands for one that cannot be had.
class AssetPackController : public TenvoEngine::SingletonBehaviour<AssetPackController> {
public:
    // ---- Start-up ----
    bool IsReady() const;
    // Looks which version of the assets this build wants, and fetches their catalog where it changed. The loading
    // sequence calls it at each start; whoever still waits for an asset is answered with its placeholder.
    void Reload();

    // ---- What is still to download ----
    Engine::Operation<bool> FetchDownloadSizeOfAsset();
    int64_t GetDownloadSize(const SharedModel::Asset& asset) const;  // in bytes
    int64_t GetDownloadSizeAssets(const std::vector<const SharedModel::Asset*>& assets) const;

    struct Download {
        int Files = 0, FilesDone = 0;
        double MegabytesDone = 0, Megabytes = 0;
    };
    Core::Event<const Download&> OnDownLoadAssetProgress;
    Core::Event<float> OnDownLoadAssetProgressPercent;  // from 0 to 100

    struct Result {
        bool IsSuccess = false;
        std::string Message;
    };
    // What the interface and the signed-in player's ship need.
    Engine::Operation<Result> PreloadPrimaryAsset();
    Engine::Operation<Result> PreloadAssets(std::vector<const SharedModel::Asset*> assets);

    // ---- Loading ----
    // At once from this machine; what has to be downloaded first gives the placeholder.
    std::shared_ptr<Engine::Sprite> GetSprite(const SharedModel::Asset* asset, Engine::Vector2 pixelSize = {0, 0});
    const Engine::Template* GetTemplate(const SharedModel::Asset* asset);
    // After a download, where one is needed.
    Engine::Operation<std::shared_ptr<Engine::Sprite>> LoadSprite(const SharedModel::Asset* asset,
                                                                  Engine::Vector2 pixelSize = {0, 0});
    Engine::Operation<const Engine::Template*> LoadTemplate(const SharedModel::Asset* asset);
    // A picture of any address, such as another player's portrait; each is downloaded once.
    Engine::Operation<std::shared_ptr<Engine::Sprite>> LoadSpriteFromUrl(std::string url);
    COMPONENT
};

}  // namespace Orvane2
