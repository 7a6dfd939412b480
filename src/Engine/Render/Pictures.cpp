#include "Engine/Render/Pictures.h"

#include <cmath>
#include <cstdlib>
#include <set>

#include "Core/Files.h"
#include "Core/Log.h"
#include "Engine/Assets/AssetFiles.h"
#include "Engine/Render/Atlas.h"

// A small file can unpack to far more than its picture has pixels for, and stb_image would take all of it.
static thread_local size_t mostMemory = 0;
static void* Grow(void* memory, size_t size) { return size > mostMemory ? nullptr : std::realloc(memory, size); }

#define STBI_ASSERT(condition)                  // a strange picture ends no program
#define STBI_MALLOC(size) std::calloc(1, size)  // it goes by tables that a damaged JPEG never gave
#define STBI_REALLOC Grow
#define STBI_FREE std::free
#define STB_IMAGE_IMPLEMENTATION
#define STBI_ONLY_PNG
#define STBI_ONLY_JPEG
#define STB_IMAGE_WRITE_IMPLEMENTATION
#define STB_IMAGE_STATIC
#define STB_IMAGE_WRITE_STATIC
#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Weverything"
#include <stb/stb_image.h>
#include <stb/stb_image_write.h>
#pragma clang diagnostic pop

namespace Engine {

namespace {

std::string folder = "content/art";

struct Known {
    int Generation = 0;
    Core::OrderedMap<std::string, std::shared_ptr<Sprite>> Sprites;  // by path and size
    std::set<std::string, std::less<>> Missing;
};
Known known;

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

// stb_image writes behind its tables where a JPEG names more codes than there are bytes, and is busy for seconds where
// it has thousands of scans. It reads both wherever their markers stand, so each of these places is looked at.
bool IsHarmless(std::string_view jpeg) {
    constexpr std::string_view marker = "\xff\xc4", scan = "\xff\xda";
    constexpr int mostScans = 100;  // others have about ten
    int scans = 0;
    for (size_t at = jpeg.find(scan); at != jpeg.npos; at = jpeg.find(scan, at + 1))
        if (++scans > mostScans) return false;
    constexpr int lengths = 16, mostCodes = 256;
    const auto byte = [&](size_t at) { return at < jpeg.size() ? static_cast<unsigned char>(jpeg[at]) : 0; };
    for (size_t at = jpeg.find(marker); at != jpeg.npos; at = jpeg.find(marker, at + 1)) {
        int left = (byte(at + 2) << 8 | byte(at + 3)) - 2;
        for (size_t table = at + 4; left > 0 && table < jpeg.size();) {
            const int kind = byte(table);
            if (kind >> 4 > 1 || (kind & 15) > 3) break;  // it reads no further either
            int codes = 0;
            for (int i = 1; i <= lengths; ++i) codes += byte(table + i);
            if (codes > mostCodes) return false;
            table += 1 + lengths + codes;
            left -= 1 + lengths + codes;
        }
    }
    return true;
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

std::optional<Pixels> Pictures::DecodePixels(std::string_view file, int longestSide) {
    const auto* const bytes = reinterpret_cast<const stbi_uc*>(file.data());
    const int size = static_cast<int>(file.size());
    if (!file.starts_with("\x89PNG") && !IsHarmless(file)) return std::nullopt;
    Pixels pixels;
    if (!stbi_info_from_memory(bytes, size, &pixels.Width, &pixels.Height, nullptr) ||
        std::max(pixels.Width, pixels.Height) > longestSide)
        return std::nullopt;
    constexpr size_t ofPixel = 8, least = 4096;
    mostMemory = least + 2 * std::max(file.size(), (pixels.Width + 1) * ofPixel * pixels.Height);  // it grows by doubling
    stbi_uc* data = stbi_load_from_memory(bytes, size, &pixels.Width, &pixels.Height, nullptr, 4);
    if (!data) return std::nullopt;
    pixels.Rgba.assign(data, data + static_cast<size_t>(pixels.Width) * pixels.Height * 4);
    stbi_image_free(data);
    return pixels;
}

std::shared_ptr<Sprite> Pictures::Decode(std::string name, std::string_view file) {
    const std::optional<Pixels> pixels = DecodePixels(file);
    return pixels ? Atlas::Add(std::move(name), pixels->Width, pixels->Height, pixels->Rgba) : nullptr;
}

std::string Pictures::EncodePng(int width, int height, std::span<const uint8_t> rgba) {
    std::string file;
    const auto append = [](void* target, void* data, int size) {
        static_cast<std::string*>(target)->append(static_cast<const char*>(data), static_cast<size_t>(size));
    };
    stbi_write_png_to_func(append, &file, width, height, 4, rgba.data(), width * 4);
    return file;
}

}  // namespace Engine
