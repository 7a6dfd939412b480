#pragma once
#include "Engine/Audio/Audio.h"
#include "Engine/Canvas/Graphic.h"
#include "Engine/Render/Pictures.h"
#include "Engine/Stage/Sprites.h"
#include "Engine/Template.h"
#include "SharedModel/AssetIdSet.h"
#include "SharedModel/Models/Designs/Asset.h"

// Art and sounds by name: the AssetDesignName of an Asset, or any other file of the content.
//
//     Routine RoomBuilder::CreateRoom3D(std::string key) {
//         const std::shared_ptr<Model> model = co_await LoadAssetByAssetKey<Model>(key);
//         model->Instantiate(&container->Object());
//     }
//
// A load answers in a later frame, never inside the call. It owns what it gives as long as somebody holds it. What is
// missing or broken has a placeholder in its place: an object with nothing in it, a crate, silence.
namespace Orvane2 {

using SharedModel::Asset;

// What stands in the world: a template of content/models, or a drawing as the sheets that it is made of.
using Model = const Engine::Template;
// T is one of Model, Engine::Sprite, Engine::Texture, Engine::Material and Engine::Audio::Sound, or a record that a
// JSON file holds.
template <class T>
using Loading = Engine::Operation<std::shared_ptr<T>>;

// At once: it waits for what must be fetched first.
template <class T>
std::shared_ptr<T> GetAssetByAssetKey(std::string_view key);
template <class T>
    requires Core::Described<T>
std::shared_ptr<T> GetAssetByAssetKey(std::string_view key);
template <class T>
std::shared_ptr<T> GetDefaultAssetHolder();  // the placeholder, always the same one
template <class T>
    requires Core::Described<T>
std::shared_ptr<T> GetDefaultAssetHolder();
bool IsAssetExistOrValid(std::string_view key);
std::string WhyMissing(std::string_view key);  // for developers

template <class T>
std::shared_ptr<T> GetAssetByAssetDesign(const Asset* asset) {
    return asset ? GetAssetByAssetKey<T>(asset->AssetDesignName) : GetDefaultAssetHolder<T>();
}
template <class T>
std::shared_ptr<T> GetAssetByAssetDesignId(int assetId) {
    return GetAssetByAssetDesign<T>(Asset::FindById(assetId));
}

bool IsAssetHere(std::string_view key);  // so that nobody must wait for it
Engine::Operation<bool> BringAsset(std::string key);

template <class T>
Loading<T> LoadAssetByAssetKey(std::string key) {
    if (IsAssetHere(key)) co_await Engine::NextFrame();
    else co_await BringAsset(key);
    co_return GetAssetByAssetKey<T>(key);
}
template <class T>
Loading<T> LoadAssetByAssetDesign(const Asset* asset) {
    return LoadAssetByAssetKey<T>(asset ? asset->AssetDesignName.Value() : "");
}
template <class T>
Loading<T> LoadAssetByAssetDesignId(int assetId) {
    return LoadAssetByAssetDesign<T>(Asset::FindById(assetId));
}

// Those that there are, in the order of their ids in the set.
std::vector<const Asset*> ToAssetList(const SharedModel::AssetIdSet& assetIds);
// The keys of all assets that lie below folders with these names.
std::vector<std::string> GetAssetKeysByLabels(const std::vector<std::string_view>& labels);

// Stands at the parent's own place, wherever the model's first object would be by itself.
Engine::Object& PlaceIn(Engine::Object& parent, Model& model);

// ---- Pictures of images and of the world, which draw them sharp at their size on the screen ----

// The name under which they find it: the crate's where the asset is not drawn, and that of an empty picture for none.
std::string PictureOf(std::string_view key);
std::string PictureOf(const Asset* asset);
// While the picture is fetched, the image says so.
void LoadAsset(Engine::Image& image, std::string_view key, bool nativeSize = false);
void LoadAsset(Engine::Image& image, const Asset* asset, bool nativeSize = false);
// It becomes as large as the object's rectangle, where that has one.
void LoadAsset(Engine::SpriteRenderer& renderer, const Asset* asset);

// ---- Records ----

bool ReadRecordAsset(std::string_view key, const Core::RecordType& type, void* record);

template <class T>
    requires Core::Described<T>
std::shared_ptr<T> GetDefaultAssetHolder() {
    static const auto empty = std::make_shared<T>();
    return empty;
}
template <class T>
    requires Core::Described<T>
std::shared_ptr<T> GetAssetByAssetKey(std::string_view key) {
    auto record = std::make_shared<T>();
    return ReadRecordAsset(key, T::Type(), record.get()) ? record : GetDefaultAssetHolder<T>();
}

}  // namespace Orvane2
