#include "Engine/Render/Pictures.h"

#include <cairo.h>
#include <librsvg/rsvg.h>

#include <cmath>
#include <set>

#include "Core/Files.h"
#include "Core/Log.h"
#include "Engine/Render/Atlas.h"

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

struct Pixels {
    int Width = 0, Height = 0;
    std::vector<uint8_t> Rgba;
};

// Cairo keeps colours multiplied by alpha, blue first.
std::vector<uint8_t> FromCairo(const uint8_t* data, int width, int height, int stride) {
    std::vector<uint8_t> rgba(static_cast<size_t>(width) * height * 4);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            const uint8_t* from = data + static_cast<size_t>(y) * stride + x * 4;
            uint8_t* to = &rgba[(static_cast<size_t>(y) * width + x) * 4];
            const int alpha = from[3];
            for (int part = 0; part < 3; ++part)
                to[part] = alpha ? static_cast<uint8_t>(std::min(255, (from[2 - part] * 255 + alpha / 2) / alpha)) : 0;
            to[3] = from[3];
        }
    return rgba;
}

Pixels DrawSvg(const std::string& text, Vector2 size) {
    GError* error = nullptr;
    RsvgHandle* svg = rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(text.data()), text.size(), &error);
    if (!svg) {
        const std::string message = error->message;
        g_error_free(error);
        throw std::runtime_error(message);
    }
    double width = 64, height = 64;
    rsvg_handle_get_intrinsic_size_in_pixels(svg, &width, &height);
    if (size.x <= 0 && size.y <= 0) size = {width, height};
    if (size.x <= 0) size.x = static_cast<float>(size.y * width / height);
    if (size.y <= 0) size.y = static_cast<float>(size.x * height / width);
    Pixels pixels{static_cast<int>(std::ceil(size.x)), static_cast<int>(std::ceil(size.y)), {}};
    cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, pixels.Width, pixels.Height);
    cairo_t* cairo = cairo_create(surface);
    const RsvgRectangle whole{0, 0, size.x, size.y};
    rsvg_handle_render_document(svg, cairo, &whole, nullptr);
    cairo_surface_flush(surface);
    pixels.Rgba = FromCairo(cairo_image_surface_get_data(surface), pixels.Width, pixels.Height,
                            cairo_image_surface_get_stride(surface));
    cairo_destroy(cairo);
    cairo_surface_destroy(surface);
    g_object_unref(svg);
    return pixels;
}

std::optional<Pixels> DecodeFile(std::string_view file) {
    Pixels pixels;
    stbi_uc* data = stbi_load_from_memory(reinterpret_cast<const stbi_uc*>(file.data()), static_cast<int>(file.size()),
                                          &pixels.Width, &pixels.Height, nullptr, 4);
    if (!data) return std::nullopt;
    pixels.Rgba.assign(data, data + static_cast<size_t>(pixels.Width) * pixels.Height * 4);
    stbi_image_free(data);
    return pixels;
}

struct Known {
    int Generation = 0;
    Core::OrderedMap<std::string, std::shared_ptr<Sprite>> Sprites;  // by path and size
    std::set<std::string, std::less<>> Missing;
};
Known known;

std::shared_ptr<Sprite> Draw(const std::string& path, Vector2 size) {
    const std::string file = folder + "/" + path;
    if (const std::optional<std::string> svg = Core::TryReadFile(file + ".svg")) {
        const Pixels pixels = DrawSvg(*svg, size);
        return Atlas::Add(path, pixels.Width, pixels.Height, pixels.Rgba);
    }
    // Pixels have one size, which serves all.
    if (const auto* sprite = known.Sprites.Find(path)) return *sprite;
    const std::optional<std::string> png = Core::TryReadFile(file + ".png");
    if (!png) throw std::runtime_error("is missing");
    if (auto sprite = Pictures::Decode(path, *png)) return known.Sprites.Set(path, sprite);
    throw std::runtime_error("is no picture");
}

}  // namespace

void Pictures::SetFolder(std::string newFolder) {
    folder = std::move(newFolder);
    known = {Atlas::Generation(), {}, {}};
}

std::shared_ptr<Sprite> Pictures::Find(std::string_view path, Vector2 pixelSize) {
    if (known.Generation != Atlas::Generation()) known = {Atlas::Generation(), {}, std::move(known.Missing)};
    const Vector2 size = glm::ceil(glm::clamp(pixelSize, 0.0f, 4096.0f));
    const std::string key = std::string(path) + "@" + std::to_string(static_cast<int>(size.x)) + "x" +
                            std::to_string(static_cast<int>(size.y));
    if (const auto* sprite = known.Sprites.Find(key)) return *sprite;
    if (known.Missing.contains(path)) return nullptr;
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

std::shared_ptr<Sprite> Pictures::Decode(std::string name, std::string_view file) {
    const std::optional<Pixels> pixels = DecodeFile(file);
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
