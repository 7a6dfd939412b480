#include "Engine/Render/Pictures.h"

#include <cmath>
#include <set>

#include "Core/Files.h"
#include "Core/Log.h"
#include "Engine/Assets/AssetFiles.h"
#include "Engine/Render/Atlas.h"

namespace Engine {

namespace {

std::string folder = "content/art";

struct Known {
    int Generation = 0;
    Core::OrderedMap<std::string, std::shared_ptr<Sprite>> Sprites;  // by path and size
    std::set<std::string, std::less<>> Missing;
};
Known known;

// A window that becomes larger asks for every size on the way. Where a picture has a texture of its own, those sizes go
// that nobody shows any more; layouts ask for the first one.
void ForgetOtherSizes(const std::string& path) {
    known.Sprites.EraseIf([&](const auto& entry) {
        const auto& [key, sprite] = entry;
        const bool isOther = key.starts_with(path + "@") && !key.ends_with("@0x0");
        return isOther && sprite->Uv.Width == 1 && sprite.use_count() == 1 && sprite->Texture.use_count() == 1;
    });
}

std::shared_ptr<Sprite> Draw(const std::string& path, Vector2 size) {
    const std::string file = folder + "/" + path;
    if (const std::optional<std::string> svg = Core::TryReadFile(AssetFiles::PathOf(file + ".svg"))) {
        const Pixels pixels = Svg(*svg).Draw(size);
        return Atlas::Add(path, pixels.Width, pixels.Height, pixels.Rgba);
    }
    // Pixels have one size, which serves all.
    if (const auto* sprite = known.Sprites.Find(path)) return *sprite;
    const std::optional<std::string> png = Core::TryReadFile(AssetFiles::PathOf(file + ".png"));
    if (!png) throw std::runtime_error("is missing");
    if (auto sprite = Pictures::Decode(path, *png)) return known.Sprites.Set(path, sprite);
    throw std::runtime_error("is no picture");
}

}  // namespace

void Pictures::SetFolder(std::string newFolder) {
    folder = std::move(newFolder);
    known = {Atlas::Generation(), {}, {}};
}

const std::string& Pictures::Folder() { return folder; }

std::shared_ptr<Sprite> Pictures::Find(std::string_view path, Vector2 pixelSize) {
    if (known.Generation != Atlas::Generation()) known = {Atlas::Generation(), {}, std::move(known.Missing)};
    const Vector2 size = glm::ceil(glm::clamp(pixelSize, 0.0f, 4096.0f));
    const std::string key = std::string(path) + "@" + std::to_string(static_cast<int>(size.x)) + "x" +
                            std::to_string(static_cast<int>(size.y));
    if (const auto* sprite = known.Sprites.Find(key)) return *sprite;
    if (known.Missing.contains(path)) return nullptr;
    const std::string file = folder + "/" + std::string(path);
    if (!AssetFiles::IsHere(file + ".svg") || !AssetFiles::IsHere(file + ".png")) return nullptr;
    try {
        ForgetOtherSizes(std::string(path));
        return known.Sprites.Set(key, Draw(std::string(path), size));
    } catch (const std::exception& error) {
        Core::LogError("The picture " + std::string(path) + " " + error.what());
        known.Missing.emplace(path);
        return nullptr;
    }
}

std::shared_ptr<Sprite> Pictures::FromPixels(std::string name, int width, int height, std::span<const uint8_t> rgba) {
    return Atlas::Add(std::move(name), width, height, rgba);
}

std::shared_ptr<Sprite> Pictures::Decode(std::string name, std::string_view file) {
    const std::optional<Pixels> pixels = DecodePixels(file);
    return pixels ? Atlas::Add(std::move(name), pixels->Width, pixels->Height, pixels->Rgba) : nullptr;
}

}  // namespace Engine
