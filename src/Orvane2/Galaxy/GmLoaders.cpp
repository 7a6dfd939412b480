#include "Orvane2/Galaxy/GmLoaders.h"

#include <fmt/format.h>

#include <glm/common.hpp>

#include "Core/Files.h"
#include "Engine/Assets/AssetFiles.h"
#include "Engine/Canvas/Canvas.h"
#include "Engine/Render/Atlas.h"
#include "Engine/Workers.h"
#include "SharedModel/Models/Designs/Planet.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(GmSpriteLoader, Engine::Component)
    MEMBERS(loaderMode, target, assetKey)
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

std::string DrawingOf(const SharedModel::Planet& planet) {
    const Asset* const own = planet.Metadata ? Asset::FindById(planet.Metadata->BaseTextureAssetId) : nullptr;
    return own ? own->AssetDesignName.Value() : "PlanetBollard";
}

void GmSpriteLoader::Show(const SharedModel::Planet* planet) {
    assetKey = planet ? DrawingOf(*planet) : "";
    Load();
}

void GmSpriteLoader::OnEnable() {
    GmLoader::OnEnable();
    if (!_isDrawn) Fill();
}

void GmSpriteLoader::Fill() {
    _drawing.Stop();
    _isDrawn = loaderMode == GmLoaderMode::Sync;
    if (_isDrawn) target->SetPicture(PictureOf(assetKey));
    else _drawing = Draw(PictureOf(assetKey));
}

Engine::Routine GmSpriteLoader::Draw(std::string picture) {
    static Core::OrderedMap<std::string, std::shared_ptr<Engine::Sprite>> drawn;  // by picture and size
    static int generation = 0;                                                    // of the atlas, whose pages they hold
    co_await Engine::NextFrame();                                                 // it has its size by then
    if (std::exchange(generation, Engine::Atlas::Generation()) != Engine::Atlas::Generation()) drawn.clear();
    const Engine::Vector2 size = glm::ceil(Engine::ScreenBounds(target->Object()).Size());
    const std::string key = fmt::format("{}@{}x{}", picture, size.x, size.y);
    if (!drawn.Contains(key)) {
        target->SetPicture(PictureOf(nullptr));  // nothing, meanwhile
        const std::string file = Engine::Pictures::Folder() + "/" + picture + ".svg";
        co_await Engine::Until([file] { return Engine::AssetFiles::IsHere(file); });
        const auto pixels = co_await Engine::Workers::Compute<Engine::Pixels>(
            [file, size] { return Engine::Svg(Core::ReadFile(Engine::AssetFiles::PathOf(file))).Draw(size); });
        if (!pixels) co_return target->SetPicture(picture);
        drawn.Set(key, Engine::Pictures::FromPixels(picture, pixels->Width, pixels->Height, pixels->Rgba));
    }
    target->SetSprite(drawn.Get(key));
    _isDrawn = true;
}

// ---- Named, but read by nobody ----

void GmSpriteRendererLoader::Fill() { target->SetPicture(PictureOf(assetKey)); }
void GmStarfieldLoader::Fill() { target->SetPicture(PictureOf(assetKey)); }

void GmTextureLoader::Fill() {
    Engine::Material& material = *target->Material();
    material.Textures.Set(Engine::ShaderProperty(ShaderKey), GetAssetByAssetKey<Engine::Texture>(assetKey));
    Engine::StageGraphic::Changed();
}

void GmTemplateLoader::Fill() { PlaceIn(*target, *GetAssetByAssetKey<Model>(assetKey)); }

}  // namespace Orvane2
