#include "Orvane2/Assets/AssetLoader.h"

#include "Orvane2/Assets/Assets.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(AssetLoader, Engine::Component)
    MEMBERS(assetKey)
    ACTION(LoadAsset)
END

Engine::Routine AssetLoader::Place() {
    const std::shared_ptr<Model> model = co_await LoadAssetByAssetKey<Model>(assetKey.Value());
    PlaceIn(Object(), *model);
}

}  // namespace Orvane2
