#include "Engine/Render/Painter.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <utility>

#include "Engine/Render/CardTexture.h"

namespace Engine {

void Texture::Write(int x, int y, int width, int height, std::span<const uint8_t> rgba) {
    for (int row = 0; row < height; ++row)
        std::copy_n(rgba.begin() + static_cast<ptrdiff_t>(row) * width * 4, width * 4,
                    Pixels.begin() + (static_cast<ptrdiff_t>(y + row) * Width + x) * 4);
    if (ChangedFrom == ChangedTo) ChangedFrom = y, ChangedTo = y + height;
    ChangedFrom = std::min(ChangedFrom, y), ChangedTo = std::max(ChangedTo, y + height);
    UsedRows = std::max(UsedRows, y + height);
}

void CardTexture::Write(int x, int y, int width, int height, std::span<const uint8_t> rgba) {
    constexpr uint8_t HalfSolid = 128;
    Waiting.push_back({x, y, width, height, {rgba.begin(), rgba.end()}});
    for (int row = 0; row < height; ++row)
        for (int column = 0; column < width; ++column)
            _solid[static_cast<size_t>(y + row) * Width + x + column] =
                rgba[(static_cast<size_t>(row) * width + column) * 4 + 3] > HalfSolid;
}

uint32_t Pack(Color color, float alpha) {
    const auto byte = [](float part) { return static_cast<uint32_t>(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); };
    return byte(color.R) | byte(color.G) << 8 | byte(color.B) << 16 | byte(color.A * alpha) << 24;
}

uint32_t Multiply(uint32_t packed, Color color) {
    const auto part = [&](int shift) { return static_cast<float>(packed >> shift & 255) / 255; };
    return Pack(Color{part(0), part(8), part(16), part(24)} * color);
}

float PixelsPerUnit(const View& view, const Matrix4& transform) {
    const Matrix4 toScreen = view.Projection * transform;
    const float depth = std::max(std::abs(toScreen[3].w), 1e-3f);
    const Vector2 half = view.Viewport.Size() * 0.5f;
    return std::max(glm::length(Vector2(toScreen[0]) * half), glm::length(Vector2(toScreen[1]) * half)) / depth;
}

Painter Painter::On(DrawList& list) const {
    Painter other(list, Clip());
    other.Transform = Transform;
    other.View = View;
    other.Alpha = Alpha;
    other.Material = Material;
    return other;
}

void Painter::PushClip(const Rectangle& pixels) {
    const Rectangle& outer = Clip();
    const Vector2 min = glm::max(outer.Min(), pixels.Min()), max = glm::min(outer.Max(), pixels.Max());
    _clips.push_back({min.x, min.y, std::max(max.x - min.x, 0.0f), std::max(max.y - min.y, 0.0f)});
}

Rectangle Painter::PixelBounds(const Rectangle& place) const {
    Box pixels = Box::Flat(place);
    if (!View) {
        pixels = pixels.Moved(Transform);
    } else {
        const Matrix4 toScreen = View->Projection * Transform;
        const Box flat = std::exchange(pixels, {});
        for (int i = 0; i < 4; ++i) {
            const Vector4 corner = toScreen * Vector4(flat.Corner(i), 1);
            const Vector2 part = Vector2(corner) / std::max(corner.w, 1e-3f) * 0.5f + 0.5f;
            pixels.Include(Vector3(View->Viewport.Min() + part * View->Viewport.Size(), 0));
        }
    }
    return {pixels.Min.x, pixels.Min.y, pixels.Max.x - pixels.Min.x, pixels.Max.y - pixels.Min.y};
}

bool Painter::IsVisible(const Rectangle& place) const {
    const Rectangle pixels = PixelBounds(place);
    const Vector2 from = Clip().Min(), to = Clip().Max();
    return pixels.Max().x > from.x && pixels.Max().y > from.y && pixels.X < to.x && pixels.Y < to.y;
}

Vector2 Painter::Sharpness() const {
    if (!View) return {glm::length(Vector3(Transform[0])), glm::length(Vector3(Transform[1]))};
    return Vector2(std::exp2(std::ceil(std::log2(PixelsPerUnit(*View, Transform)) - 0.3f)));
}

void Painter::Triangles(std::span<const Vertex> vertices, std::span<const uint32_t> indices,
                        const std::shared_ptr<Texture>& texture) {
    if (Clip().Width <= 0 || Clip().Height <= 0) return;
    Batch* batch = _list.Batches.empty() ? nullptr : &_list.Batches.back();
    const Batch next{texture, Material, Clip(), static_cast<uint32_t>(_list.Indices.size()), 0};
    if (!batch || !batch->Joins(next)) batch = &_list.Batches.emplace_back(next);
    if (texture) batch->Texture = texture;
    const auto base = static_cast<uint32_t>(_list.Vertices.size());
    _list.Vertices.insert(_list.Vertices.end(), vertices.begin(), vertices.end());
    for (uint32_t index : indices) _list.Indices.push_back(base + index);
    batch->Count += static_cast<uint32_t>(indices.size());
}

void Painter::Quad(const Rectangle& place, const Rectangle& uv, Color color, const std::shared_ptr<Texture>& texture,
                   const Vector4& shape, Vector2 center) {
    static constexpr uint32_t indices[] = {0, 1, 2, 2, 1, 3};
    static constexpr Vector2 corners[] = {{0, 0}, {1, 0}, {0, 1}, {1, 1}};
    const uint32_t packed = Pack(color, Alpha);
    if (packed >> 24 == 0) return;
    Vertex vertices[4];
    for (int i = 0; i < 4; ++i) {
        const Vector2 corner = corners[i];
        vertices[i].Position = Vector3(Transform * Vector4(place.Min() + corner * place.Size(), 0, 1));
        // Pictures start at their upper left corner, places at the lower one.
        if (texture) vertices[i].Uv = uv.Min() + Vector2(corner.x, 1 - corner.y) * uv.Size();
        vertices[i].Color = packed;
        vertices[i].Local = place.Min() + corner * place.Size() - center;
        vertices[i].Shape = shape;
    }
    Triangles(vertices, indices, texture);
}

void Painter::Draw(const Shape& shape, const Rectangle& part, const Rectangle& uv, Color color,
                   const std::shared_ptr<Texture>& texture) {
    const Vector2 half = shape.Place.Size() / 2.0f, center = shape.Place.Center();
    const auto withRadius = [&](float radius) { return Vector4(half, std::min({radius, half.x, half.y}), shape.Line); };
    const Radii& radii = shape.Radii;
    if (radii == Radii(radii.x)) return Quad(part, uv, color, texture, withRadius(radii.x), center);
    // Each quarter is cut out of a shape whose corners are all alike.
    const float left = part.X, right = center.x, bottom = part.Y, top = center.y;
    const Vector2 size = part.Size() / 2.0f, uvSize = uv.Size() / 2.0f;
    const auto quarter = [&](float x, float y, float u, float v, float radius) {
        Quad({x, y, size.x, size.y}, {u, v, uvSize.x, uvSize.y}, color, texture, withRadius(radius), center);
    };
    quarter(left, top, uv.X, uv.Y, radii.x);
    quarter(right, top, uv.X + uvSize.x, uv.Y, radii.y);
    quarter(right, bottom, uv.X + uvSize.x, uv.Y + uvSize.y, radii.z);
    quarter(left, bottom, uv.X, uv.Y + uvSize.y, radii.w);
}

// A line that is thinner than a pixel would be there in one place and gone in the next. It gets the first pixel whose
// middle lies behind its beginning: what ends there does not cover it.
static void FillAPixel(float& from, float& size, float scale, float origin) {
    if (size <= 0 || scale <= 0 || size * scale >= 1) return;
    from = (std::ceil(from * scale + origin - 0.5f) - origin) / scale;
    size = 1 / scale;
}

void Painter::Fill(const Rectangle& place, Color color, const Radii& radii) {
    Rectangle shown = place;
    if (!View && Transform[0][1] == 0) {
        FillAPixel(shown.X, shown.Width, Transform[0][0], Transform[3][0]);
        FillAPixel(shown.Y, shown.Height, Transform[1][1], Transform[3][1]);
    }
    Draw({shown, radii}, shown, {}, color, nullptr);
}

void Painter::Outline(const Rectangle& place, Color color, float width, const Radii& radii) {
    Draw({place, radii, width}, place, {}, color, nullptr);
}

void Painter::Glow(const Rectangle& place, Color color, float reach, const Radii& radii) {
    const Rectangle wide{place.X - reach, place.Y - reach, place.Width + 2 * reach, place.Height + 2 * reach};
    Draw({place, radii, -reach}, wide, {}, color, nullptr);
}

void Painter::Draw(const Sprite& sprite, const Rectangle& place, Color color, const Radii& radii) {
    Draw({place, radii}, place, sprite.Uv, color, sprite.Texture);
}

void Painter::DrawSliced(const Sprite& sprite, const Rectangle& place, Color color, float scale) {
    const Vector4 border = sprite.Border;
    const float shrink = std::min({1.0f, place.Width / std::max(1e-6f, (border.x + border.z) * scale),
                                   place.Height / std::max(1e-6f, (border.y + border.w) * scale)});
    const Vector4 inside = border * scale * shrink;
    const float x[] = {place.X, place.X + inside.x, place.X + place.Width - inside.z, place.X + place.Width};
    const float y[] = {place.Y, place.Y + inside.y, place.Y + place.Height - inside.w, place.Y + place.Height};
    const Vector2 pixel = sprite.Uv.Size() / sprite.PixelSize;
    const float u[] = {sprite.Uv.X, sprite.Uv.X + border.x * pixel.x, sprite.Uv.Max().x - border.z * pixel.x,
                       sprite.Uv.Max().x};
    const float v[] = {sprite.Uv.Max().y, sprite.Uv.Max().y - border.y * pixel.y, sprite.Uv.Y + border.w * pixel.y,
                       sprite.Uv.Y};
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column) {
            const Rectangle part{x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]};
            if (part.Width <= 0 || part.Height <= 0) continue;
            Quad(part, {u[column], v[row + 1], u[column + 1] - u[column], v[row] - v[row + 1]}, color, sprite.Texture,
                 Vector4(0), part.Center());
        }
}

}  // namespace Engine
