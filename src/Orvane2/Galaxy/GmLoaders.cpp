#include "Orvane2/Galaxy/GmLoaders.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(GmSpriteLoader, Engine::Component)
    MEMBERS(loaderMode, target, assetKey, nativeSize)
END
DESCRIBE_COMPONENT(GmSpriteRendererLoader, Engine::Component)
    MEMBERS(loaderMode, target, assetKey)
END
DESCRIBE_COMPONENT(GmStarfieldLoader, Engine::Component)
    MEMBERS(loaderMode, target, assetKey)
END
DESCRIBE_COMPONENT(GmTextureLoader, Engine::Component)
    MEMBERS(loaderMode, target, assetKey, ShaderKey)
END
DESCRIBE_COMPONENT(GmTemplateLoader, Engine::Component)
    MEMBERS(loaderMode, target, assetKey)
END

void GmSpriteLoader::Fill() {
    target->SetPicture(PictureOf(assetKey));
    if (nativeSize) target->SetNativeSize();
}

void GmSpriteRendererLoader::Fill() { target->SetPicture(PictureOf(assetKey)); }
void GmStarfieldLoader::Fill() { target->SetPicture(PictureOf(assetKey)); }

void GmTextureLoader::Fill() {
    Engine::Material& material = *target->Material();
    material.Textures.Set(Engine::ShaderProperty(ShaderKey), GetAssetByAssetKey<Engine::Texture>(assetKey));
    Engine::StageGraphic::Changed();
}

void GmTemplateLoader::Fill() { PlaceIn(*target, *GetAssetByAssetKey<Model>(assetKey)); }

}  // namespace Orvane2
