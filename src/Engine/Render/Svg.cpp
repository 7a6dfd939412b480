/*
 * Turns SVG text into RGBA pixels, with librsvg doing the drawing and Cairo supplying the canvas.
 * The constructor parses the text once and keeps the handle and the view box. Both ways of drawing
 * work out a size in pixels and hand Paint a callback, which draws into a buffer that is then
 * converted from Cairo's format. For a named group, the area comes from its geometry, and the
 * result is trimmed and mapped back to units of the drawing.
 */
#include "Engine/Render/Svg.h"

#include <cairo.h>
#include <librsvg/rsvg.h>

#include <algorithm>
#include <cmath>
#include <functional>
#include <memory>
#include <stdexcept>

namespace Engine {

// Copies the text before it frees the error, which owns it. Without an error object a general
// message is thrown.
static void Check(bool good, GError* error) {
    if (good) return;
    const std::string message = error ? error->message : "cannot be drawn";
    if (error) g_error_free(error);
    throw std::runtime_error(message);
}

// Cairo keeps colours multiplied by alpha, blue first.
static void FromCairo(std::vector<uint8_t>& pixels) {
    for (size_t at = 0; at < pixels.size(); at += 4) {
        const int alpha = pixels[at + 3];
        std::swap(pixels[at], pixels[at + 2]);
        // Half of alpha is added to round to the nearest: 64 at alpha 128 becomes (16320 + 64) /
        // 128 = 128. Alpha 0 is skipped, as it would divide by zero.
        for (size_t part = at; part < at + 3 && alpha; ++part)
            pixels[part] = static_cast<uint8_t>(std::min(255, (pixels[part] * 255 + alpha / 2) / alpha));
    }
}

// Large pictures are drawn in their place: each copy would count in the memory.
static Pixels Paint(int width, int height, const std::function<void(cairo_t*)>& draw) {
    constexpr int MostPixels = 32767;  // on a side
    if (std::max(width, height) > MostPixels) throw std::runtime_error("cannot be drawn in this size");
    // Starts all zero, so what is not drawn stays clear. The cast comes first because the product
    // can exceed an int.
    Pixels pixels{width, height, std::vector<uint8_t>(static_cast<size_t>(width) * height * 4)};
    {
        // The surface borrows the buffer, so the inner block ends its life before the bytes are
        // converted and returned.
        const std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)> surface(
            cairo_image_surface_create_for_data(pixels.Rgba.data(), CAIRO_FORMAT_ARGB32, width, height, width * 4),
            cairo_surface_destroy);
        const std::unique_ptr<cairo_t, decltype(&cairo_destroy)> cairo(cairo_create(surface.get()), cairo_destroy);
        draw(cairo.get());
        cairo_surface_flush(surface.get());
    }
    FromCairo(pixels.Rgba);
    return pixels;
}

// In pixels, where the drawing tells one.
static std::pair<double, double> OwnSize(RsvgHandle* handle) {
    double width = 64, height = 64;
    rsvg_handle_get_intrinsic_size_in_pixels(handle, &width, &height);
    return {width, height};
}

Svg::Svg(const std::string& text) {
    GError* error = nullptr;
    _handle = rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(text.data()), text.size(), &error);
    // A throw here leaves nothing to release: the handle is null and the destructor does not run.
    Check(_handle, error);
    // Groups may reach beyond the edge of the drawing.
    static constexpr std::string_view style = "svg { overflow: visible }";
    rsvg_handle_set_stylesheet(_handle, reinterpret_cast<const guint8*>(style.data()), style.size(), nullptr);
    const auto [width, height] = OwnSize(_handle);
    RsvgRectangle box{0, 0, width, height};  // stays where the drawing has no viewBox
    gboolean hasBox;
    rsvg_handle_get_intrinsic_dimensions(_handle, nullptr, nullptr, nullptr, nullptr, &hasBox, &box);
    _viewBox = {static_cast<float>(box.x), static_cast<float>(box.y), static_cast<float>(box.width),
                static_cast<float>(box.height)};
}

Svg::~Svg() { g_object_unref(_handle); }

Pixels Svg::Draw(Vector2 size) const {
    const auto [width, height] = OwnSize(_handle);
    if (size.x <= 0 && size.y <= 0) size = {width, height};
    // At most one side is still open here. With an own size of 200 by 100, a request of (50, 0)
    // becomes (50, 25).
    if (size.x <= 0) size.x = static_cast<float>(size.y * width / height);
    if (size.y <= 0) size.y = static_cast<float>(size.x * height / width);
    return Paint(static_cast<int>(std::ceil(size.x)), static_cast<int>(std::ceil(size.y)), [&](cairo_t* cairo) {
        const RsvgRectangle whole{0, 0, size.x, size.y};
        rsvg_handle_render_document(_handle, cairo, &whole, nullptr);
    });
}

// Cuts off the clear edges. Returns the corner of what is left.
static glm::ivec2 Trim(Pixels& pixels) {
    glm::ivec2 min(pixels.Width, pixels.Height), max(0);
    for (int y = 0; y < pixels.Height; ++y)
        for (int x = 0; x < pixels.Width; ++x)
            if (pixels.Rgba[(static_cast<size_t>(y) * pixels.Width + x) * 4 + 3])
                min = glm::min(min, glm::ivec2(x, y)), max = glm::max(max, glm::ivec2(x + 1, y + 1));
    // Nothing visible was found: both corners become 0, which gives an empty picture instead of
    // negative sizes.
    if (max == glm::ivec2(0)) min = max;
    const auto row = [&](int y) {
        return pixels.Rgba.begin() + (static_cast<ptrdiff_t>(y) * pixels.Width + min.x) * 4;
    };
    auto to = pixels.Rgba.begin();
    // Rows move towards the front of the same buffer, from the top down, so none is overwritten
    // before it is copied.
    for (int y = min.y; y < max.y; ++y) to = std::copy_n(row(y), (max.x - min.x) * 4, to);
    pixels.Rgba.erase(to, pixels.Rgba.end());
    pixels.Width = max.x - min.x, pixels.Height = max.y - min.y;
    return min;
}

// The library counts the ink of lines that are thinner than a unit as nothing. They lie around their paths.
static RsvgRectangle WithThinLines(RsvgRectangle ink, const RsvgRectangle& paths) {
    static constexpr double half = 0.5;
    if (ink.width <= 0 || ink.height <= 0) ink = paths;
    // Taken before the left and top edges move, since they depend on them. A level line from (10,
    // 5) to (20, 5) ends as x 9.5, y 4.5, width 11, height 1.
    const double right = std::max(ink.x + ink.width, paths.x + paths.width + half),
                 bottom = std::max(ink.y + ink.height, paths.y + paths.height + half);
    ink.x = std::min(ink.x, paths.x - half), ink.y = std::min(ink.y, paths.y - half);
    return {ink.x, ink.y, right - ink.x, bottom - ink.y};
}

Pixels Svg::DrawGroup(const std::string& id, float pixelsPerUnit, Rectangle& place) const {
    const std::string name = "#" + id;
    const char* const group = id.empty() ? nullptr : name.c_str();
    const RsvgRectangle own{0, 0, _viewBox.Width, _viewBox.Height};
    RsvgRectangle ink = own;
    GError* error = nullptr;
    if (group) {
        RsvgRectangle paths;
        Check(rsvg_handle_get_geometry_for_layer(_handle, group, &own, &ink, &paths, &error), error);
        ink = WithThinLines(ink, paths);
    }
    // The geometry counts what a clip hides too.
    const double left = std::floor(ink.x * pixelsPerUnit), top = std::floor(ink.y * pixelsPerUnit);
    // Rounds outwards to whole pixels: ink from 2.3 to 6.3 at 2 pixels per unit covers 4.6 to
    // 12.6, so left is 4 and width 9.
    const int width = static_cast<int>(std::ceil((ink.x + ink.width) * pixelsPerUnit) - left);
    const int height = static_cast<int>(std::ceil((ink.y + ink.height) * pixelsPerUnit) - top);
    place = {};
    if (width <= 0 || height <= 0) return {};
    Pixels pixels = Paint(width, height, [&](cairo_t* cairo) {
        cairo_translate(cairo, -left, -top);
        // The viewport is the whole drawing at this scale, not the group, so the shift above
        // brings the group's corner to pixel 0.
        const RsvgRectangle whole{0, 0, own.width * pixelsPerUnit, own.height * pixelsPerUnit};
        Check(rsvg_handle_render_layer(_handle, cairo, group, &whole, &error), error);
    });
    const Vector2 corner = Vector2(left, top) + (group ? Vector2(Trim(pixels)) : Vector2(0));
    // Geometry was measured from the view box's corner, so that corner is added back: pixel (4, 6)
    // at 2 pixels per unit, with a view box starting at (10, 0), gives (12, 3).
    const Vector2 min = _viewBox.Min() + corner / pixelsPerUnit,
                  size = Vector2(pixels.Width, pixels.Height) / pixelsPerUnit;
    place = {min.x, min.y, size.x, size.y};
    return pixels;
}

}  // namespace Engine
