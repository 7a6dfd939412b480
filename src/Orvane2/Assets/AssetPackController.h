#pragma once
#include "Engine/Routine.h"
#include "TenvoEngine/Controller/SingletonBehaviour.h"

namespace SharedModel {
struct Asset;
}

namespace Orvane2 {

// Sees to it that everything drawn and heard is on this machine before it is needed. Today all of it lies beside the
// program, so there is nothing to download.
class AssetPackController : public TenvoEngine::SingletonBehaviour<AssetPackController> {
public:
    bool IsReady() const;
    void Reload();  // at each start of the client
    Engine::Operation<bool> FetchDownloadSizeOfAsset();

    struct Download {
        int Files = 0, FilesDone = 0;
        double MegabytesDone = 0, Megabytes = 0;
    };
    Core::Event<const Download&> OnDownLoadAssetProgress;

    struct Result {
        bool IsSuccess = false;
        std::string Message;
    };
    // What the interface and the signed-in player's ship need.
    Engine::Operation<Result> PreloadPrimaryAsset();
    Engine::Operation<Result> PreloadAssets(std::vector<const SharedModel::Asset*> assets);
    COMPONENT
};

}  // namespace Orvane2
