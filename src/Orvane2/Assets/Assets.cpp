#include "Orvane2/Assets/Assets.h"

#include <algorithm>
#include <unordered_map>

#include "Core/Files.h"
#include "Core/Log.h"
#include "Core/Strings.h"
#include "Engine/World.h"
#include "Orvane2/Assets/AssetPackController.h"
#include "Orvane2/Assets/AssetRepair.h"

namespace Orvane2 {

using Engine::AssetCatalog, Engine::AssetFile, Engine::AssetFiles, Engine::Handle;

static constexpr const char *Crate = "icons/crate", *Nothing = "icons/nothing";

// ---- Files ----

static std::optional<AssetFile> FileOf(std::string_view kind, std::string_view key) {
    const std::shared_ptr<const AssetCatalog> catalog = AssetFiles::Catalog();
    const AssetFile* const file = catalog->Find(kind, key);
    return file ? std::optional(*file) : std::nullopt;
}

std::string WhyMissing(std::string_view key) {
    return std::string(key) + " failed. Key is not found or not added to bundle yet.";
}

bool IsAssetExistOrValid(std::string_view key) {
    if (!AssetFiles::Catalog()->FindAll(key).empty()) return true;
    Core::LogError(WhyMissing(key));
    return false;
}

bool IsAssetHere(std::string_view key) {
    const AssetPackController* const loader = AssetPackController::Instance();
    if (loader && !loader->IsReady()) return false;
    const std::shared_ptr<const AssetCatalog> catalog = AssetFiles::Catalog();
    return std::ranges::none_of(catalog->FindAll(key),
                                [](const AssetFile* file) { return AssetFiles::MissingBytes(*file) > 0; });
}

std::vector<const Asset*> ToAssetList(const SharedModel::AssetIdSet& assetIds) {
    std::vector<const Asset*> assets;
    for (const int assetId : assetIds)
        if (const Asset* const asset = Asset::FindById(assetId)) assets.push_back(asset);
    return assets;
}

std::vector<std::string> GetAssetKeysByLabels(const std::vector<std::string_view>& labels) {
    std::vector<std::string> keys;
    for (const AssetFile& file : AssetFiles::Catalog()->Files())
        if (std::ranges::all_of(labels, [&](std::string_view label) { return file.HasLabel(label); }))
            keys.emplace_back(file.Key());
    return keys;
}

Engine::Operation<bool> BringAsset(std::string key) {
    co_await Engine::Until([] {
        const AssetPackController* const loader = AssetPackController::Instance();
        return !loader || loader->IsReady();
    });
    const std::shared_ptr<const AssetCatalog> catalog = AssetFiles::Catalog();
    std::vector<AssetFile> files;
    for (const AssetFile* const file : catalog->FindAll(key)) files.push_back(*file);
    const AssetFiles::Failure failure = co_await AssetFiles::Fetch(std::move(files));
    if (failure) ErrorLoadingAsset(failure);
    co_return !failure;
}

// What is there but cannot be read counts as broken. Gives the placeholder in its place.
template <class T>
static std::shared_ptr<T> ReadOr(std::string_view key, const std::function<std::shared_ptr<T>()>& read) {
    try {
        if (std::shared_ptr<T> asset = read()) return asset;
        Core::LogError(WhyMissing(key));
    } catch (const std::exception& error) {
        Core::LogError(std::string(key) + ": " + error.what());
        if (IsAssetHere(key)) ErrorLoadingAsset();  // else whoever fetched it has counted it
    }
    return GetDefaultAssetHolder<T>();
}

// ---- Models ----

Engine::Object& PlaceIn(Engine::Object& parent, Model& model) {
    Engine::Object& placed = model.Instantiate(&parent);
    placed.SetPosition({0, 0, 0});
    placed.SetRotation({1, 0, 0, 0});
    placed.SetScale({1, 1, 1});
    return placed;
}

// Drawings tell by their groups what they are: a hull opens, a room has a lamp, all others are one sheet.
static std::string ModelOfDrawing(const AssetFile& drawing) {
    const std::string svg = drawing.Path.ends_with(".svg") ? AssetFiles::Read(drawing) : "";
    const auto hasGroup = [&](std::string_view name) {
        return Core::Contains(svg, "<g id=\"" + std::string(name) + "\"");
    };
    const std::string_view frame = hasGroup("interior") ? "Hull" : hasGroup("ink") ? "Room" : "Picture";
    return R"({"Use": "Stage/)" + std::string(frame) + R"(", "Name": )" + Core::ToJson(std::string(drawing.Key())) +
           R"(, "Picture": )" + Core::ToJson(std::string(drawing.Name())) + "}";
}

template <>
std::shared_ptr<Model> GetDefaultAssetHolder<Model>() {
    static const std::shared_ptr<Model> empty =
        Engine::Template::Parse(R"({"Name": "AssetPack default sceneObject"})", "placeholder");
    return empty;
}

template <>
std::shared_ptr<Model> GetAssetByAssetKey<Model>(std::string_view key) {
    struct Hash : std::hash<std::string_view> {
        using is_transparent = void;
    };
    static std::unordered_map<std::string, std::weak_ptr<Model>, Hash, std::equal_to<>> known;
    if (const auto found = known.find(key); found != known.end())
        if (std::shared_ptr<Model> model = found->second.lock()) return model;
    const auto model = ReadOr<Model>(key, [&]() -> std::shared_ptr<Model> {
        if (const auto file = FileOf("models", key))
            return Engine::Template::Parse(AssetFiles::Read(*file), file->Path);
        const auto drawing = FileOf("art", key);
        return drawing ? Engine::Template::Parse(ModelOfDrawing(*drawing), key) : nullptr;
    });
    if (model != GetDefaultAssetHolder<Model>()) known.insert_or_assign(std::string(key), model);
    return model;
}

// ---- Pictures ----

std::string PictureOf(std::string_view key) {
    const auto file = FileOf("art", key);
    return file ? std::string(file->Name()) : Crate;
}
std::string PictureOf(const Asset* asset) { return asset ? PictureOf(asset->AssetDesignName) : Nothing; }

template <>
std::shared_ptr<Engine::Sprite> GetDefaultAssetHolder<Engine::Sprite>() {
    return Engine::Pictures::Find(Crate);
}

template <>
std::shared_ptr<Engine::Sprite> GetAssetByAssetKey<Engine::Sprite>(std::string_view key) {
    const std::string picture = PictureOf(key);
    AssetFiles::PathOf(Engine::Pictures::Folder() + "/" + picture + ".svg");  // waits for it
    return Engine::Pictures::Find(picture);
}

template <>
std::shared_ptr<Engine::Texture> GetDefaultAssetHolder<Engine::Texture>() {
    static const auto white = [] {
        auto texture = std::make_shared<Engine::Texture>(1, 1);
        texture->Write(0, 0, 1, 1, std::array<uint8_t, 4>{255, 255, 255, 255});
        return texture;
    }();
    return white;
}

template <>
std::shared_ptr<Engine::Texture> GetAssetByAssetKey<Engine::Texture>(std::string_view key) {
    return ReadOr<Engine::Texture>(key, [&]() -> std::shared_ptr<Engine::Texture> {
        const auto file = FileOf("art", key);
        if (!file) return nullptr;
        const std::optional<Engine::Pixels> pixels =
            file->Path.ends_with(".svg") ? std::optional(Engine::Svg(AssetFiles::Read(*file)).Draw({0, 0}))
                                         : Engine::Pictures::DecodePixels(AssetFiles::Read(*file));
        if (!pixels) throw Core::FormatError("is no picture");
        auto texture = std::make_shared<Engine::Texture>(pixels->Width, pixels->Height);
        texture->Write(0, 0, pixels->Width, pixels->Height, pixels->Rgba);
        return texture;
    });
}

// ---- Images ----

static Engine::Object* LoadingOn(const Engine::Image& image) {
    for (const auto& child : image.Object().Children())
        if (child->Name == "Loading") return child.get();
    return nullptr;
}

namespace {

// Beside an image with a crate that waits for its picture: of several that were asked for, the last one counts.
class LatePicture : public Engine::Component {
public:
    int Asked = 0;
    COMPONENT
};

DESCRIBE_COMPONENT(LatePicture, Engine::Component)
END

}  // namespace

static void ShowPicture(Engine::Image& image, const std::string& picture) {
    if (auto* const late = image.Object().Get<LatePicture>()) ++late->Asked;
    // The one before may still be on its way.
    if (Engine::Object* const loading = image.Picture() == picture ? nullptr : LoadingOn(image)) loading->Destroy();
    image.SetPicture(picture);
}

static Engine::Routine ShowWhenHere(Handle<Engine::Image> image, std::string key, bool nativeSize) {
    const Engine::Template* const indicator = Engine::Template::Load("Common/Loading");
    const bool isShown = LoadingOn(*image);  // since the same was asked for before
    const Handle<Engine::Object> shown = indicator && !isShown ? &indicator->Instantiate(&image->Object()) : nullptr;
    const bool isBrought = co_await BringAsset(key);
    if (shown) shown->Destroy();
    const std::string picture = PictureOf(key);
    const auto shows = [&image](const std::string& name) { return image && image->Picture() == name; };
    if (!shows(picture)) co_return;
    if (!isBrought && !Engine::Pictures::Find(picture)) {
        image->SetPicture(Crate);
        const int asked = ++image->Object().GetOrAdd<LatePicture>().Asked;
        const auto isWanted = [&] { return shows(Crate) && image->Object().Get<LatePicture>()->Asked == asked; };
        // A host that did not answer is asked again now and then.
        while (isWanted() && !Engine::Pictures::Find(picture)) co_await Engine::Wait(1);
        if (!isWanted()) co_return;
        image->SetPicture(picture);
    }
    if (nativeSize) image->SetNativeSize();
}

void LoadAsset(Engine::Image& image, std::string_view key, bool nativeSize) {
    ShowPicture(image, PictureOf(key));
    if (!IsAssetHere(key)) ShowWhenHere(&image, std::string(key), nativeSize);
    else if (nativeSize) image.SetNativeSize();
}
void LoadAsset(Engine::Image& image, const Asset* asset, bool nativeSize) {
    if (asset) LoadAsset(image, asset->AssetDesignName, nativeSize);
    else ShowPicture(image, Nothing);
}
void LoadAsset(Engine::SpriteRenderer& renderer, const Asset* asset) {
    renderer.SetPicture(PictureOf(asset));
    if (renderer.Object().Placement().HasRectangle) renderer.SetSize(renderer.Object().Rectangle().Size());
}

// ---- Materials ----

namespace {

struct MaterialFile {
    std::string Shader;
    Engine::Material::ValueMap Values;
    Engine::Color Color;
    Engine::Blend Blend = Engine::Blend::Over;
    Engine::Cull Cull = Engine::Cull::None;
    bool IsSolid = false;
    RECORD
};
DESCRIBE(MaterialFile)
    MEMBERS(Shader, Values, Color, Blend, Cull, IsSolid)
END

}  // namespace

template <>
std::shared_ptr<Engine::Material> GetDefaultAssetHolder<Engine::Material>() {
    static const auto plain = std::make_shared<Engine::Material>();
    return plain;
}

template <>
std::shared_ptr<Engine::Material> GetAssetByAssetKey<Engine::Material>(std::string_view key) {
    MaterialFile file;
    if (!ReadRecordAsset(key, MaterialFile::Type(), &file)) return GetDefaultAssetHolder<Engine::Material>();
    return std::make_shared<Engine::Material>(
        Engine::Material{file.Shader, file.Values, {}, file.Color, file.Blend, file.Cull, file.IsSolid});
}

// ---- Sounds ----

template <>
std::shared_ptr<Engine::Audio::Sound> GetDefaultAssetHolder<Engine::Audio::Sound>() {
    static const auto silence = std::make_shared<Engine::Audio::Sound>();
    return silence;
}

template <>
std::shared_ptr<Engine::Audio::Sound> GetAssetByAssetKey<Engine::Audio::Sound>(std::string_view key) {
    const auto file = FileOf("sounds", key);
    if (!file) return GetDefaultAssetHolder<Engine::Audio::Sound>();
    return std::make_shared<Engine::Audio::Sound>(Engine::Audio::Sound{std::string(file->Name())});
}

// ---- Records ----

bool ReadRecordAsset(std::string_view key, const Core::RecordType& type, void* record) {
    const std::shared_ptr<const AssetCatalog> catalog = AssetFiles::Catalog();
    for (const AssetFile* const file : catalog->FindAll(key)) {
        if (!file->Path.ends_with(".json")) continue;
        try {
            const std::string json = AssetFiles::Read(*file);
            Core::JsonReader(json).ReadRecord(type, record);
            return true;
        } catch (const std::exception& error) {
            Core::LogError(file->Path + ": " + error.what());
            if (!AssetFiles::MissingBytes(*file)) ErrorLoadingAsset();
        }
    }
    return false;
}

}  // namespace Orvane2
