#include "Orvane2/Assets/AssetPackController.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(AssetPackController, TenvoEngine::SingletonBase)
END

bool AssetPackController::IsReady() const { return true; }
void AssetPackController::Reload() {}
Engine::Operation<bool> AssetPackController::FetchDownloadSizeOfAsset() { co_return true; }
Engine::Operation<AssetPackController::Result> AssetPackController::PreloadPrimaryAsset() {
    co_return Result{true, ""};
}
Engine::Operation<AssetPackController::Result> AssetPackController::PreloadAssets(
    std::vector<const SharedModel::Asset*>) {
    co_return Result{true, ""};
}

}  // namespace Orvane2
