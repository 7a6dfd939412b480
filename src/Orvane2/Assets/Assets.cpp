#include "Orvane2/Assets/Assets.h"

#include <filesystem>

#include "Core/Files.h"
#include "Core/Log.h"
#include "Core/Strings.h"
#include "Engine/World.h"

namespace Orvane2 {

static constexpr std::string_view Crate = "icons/crate", EmptyObject = R"({"Name": "AssetPack default sceneObject"})";

static std::optional<std::string> FileOf(std::string_view folder, std::string_view key,
                                         std::initializer_list<std::string_view> endings) {
    for (const std::string_view ending : endings) {
        std::string path = "content/" + std::string(folder) + "/" + std::string(key) + std::string(ending);
        if (!key.empty() && std::filesystem::exists(path)) return path;
    }
    return std::nullopt;
}
static std::optional<std::string> PictureFile(std::string_view key) { return FileOf("art", key, {".svg", ".png"}); }

bool IsAssetExistOrValid(std::string_view key) {
    if (PictureFile(key) || FileOf("models", key, {".json"}) || FileOf("sounds", key, {".ogg", ".wav"})) return true;
    Core::LogError(std::string(key) + " failed. Key is not found or not added to bundle yet.");
    return false;
}

// ---- Models ----

// Drawings tell by their groups what they are: a hull opens, a room has a lamp, all others are one sheet.
static std::string ModelOfDrawing(std::string_view key, const std::string& file) {
    const std::string svg = file.ends_with(".svg") ? Core::ReadFile(file) : "";
    const auto hasGroup = [&](std::string_view name) {
        return Core::Contains(svg, "<g id=\"" + std::string(name) + "\"");
    };
    const std::string_view frame = hasGroup("interior") ? "Hull" : hasGroup("ink") ? "Room" : "Picture";
    const std::string name = Core::ToJson(std::string(key));
    return R"({"Use": "Stage/)" + std::string(frame) + R"(", "Name": )" + name + R"(, "Picture": )" + name + "}";
}

static std::shared_ptr<Model> ReadModel(std::string_view key) {
    if (const auto file = FileOf("models", key, {".json"}))
        return Engine::Template::Parse(Core::ReadFile(*file), std::string(key) + ".json");
    const auto drawing = PictureFile(key);
    return drawing ? Engine::Template::Parse(ModelOfDrawing(key, *drawing), key) : nullptr;
}

template <>
std::shared_ptr<Model> GetDefaultAssetHolder<Model>() {
    static const std::shared_ptr<Model> empty = Engine::Template::Parse(EmptyObject, "placeholder");
    return empty;
}

template <>
std::shared_ptr<Model> GetAssetByAssetKey<Model>(std::string_view key) {
    static Core::OrderedMap<std::string, std::weak_ptr<Model>> known;
    if (const auto* found = known.Find(std::string(key)))
        if (auto model = found->lock()) return model;
    std::shared_ptr<Model> model;
    if (IsAssetExistOrValid(key)) Engine::World::Guard("The model", [&] { model = ReadModel(key); });
    if (!model) return GetDefaultAssetHolder<Model>();
    known.Set(std::string(key), model);
    return model;
}

// ---- Pictures ----

template <>
std::shared_ptr<Engine::Sprite> GetDefaultAssetHolder<Engine::Sprite>() {
    return Engine::Pictures::Find(Crate);
}

template <>
std::shared_ptr<Engine::Sprite> GetAssetByAssetKey<Engine::Sprite>(std::string_view key) {
    return Engine::Pictures::Find(PictureOf(key));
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
    const auto file = PictureFile(key);
    std::optional<Engine::Pixels> pixels;
    if (file) {
        const std::string content = Core::ReadFile(*file);
        if (file->ends_with(".svg")) pixels = Engine::Svg(content).Draw({0, 0});
        else pixels = Engine::Pictures::DecodePixels(content);
    }
    if (!pixels) return GetDefaultAssetHolder<Engine::Texture>();
    auto texture = std::make_shared<Engine::Texture>(pixels->Width, pixels->Height);
    texture->Write(0, 0, pixels->Width, pixels->Height, pixels->Rgba);
    return texture;
}

std::string PictureOf(std::string_view key) { return std::string(PictureFile(key) ? key : Crate); }
std::string PictureOf(const Asset* asset) { return PictureOf(asset ? asset->AssetDesignName.Value() : ""); }

void LoadAsset(Engine::Image& image, const Asset* asset, bool nativeSize) {
    image.SetPicture(PictureOf(asset));
    if (nativeSize) image.SetNativeSize();
}
void LoadAsset(Engine::SpriteRenderer& renderer, const Asset* asset) { renderer.SetPicture(PictureOf(asset)); }

// ---- Sounds ----

template <>
std::shared_ptr<Engine::Audio::Sound> GetDefaultAssetHolder<Engine::Audio::Sound>() {
    static const auto silence = std::make_shared<Engine::Audio::Sound>();
    return silence;
}

template <>
std::shared_ptr<Engine::Audio::Sound> GetAssetByAssetKey<Engine::Audio::Sound>(std::string_view key) {
    if (!FileOf("sounds", key, {".ogg", ".wav"})) return GetDefaultAssetHolder<Engine::Audio::Sound>();
    return std::make_shared<Engine::Audio::Sound>(Engine::Audio::Sound{std::string(key)});
}

}  // namespace Orvane2
