#include "Engine/Canvas/Effects.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Engine {

DESCRIBE(GradientStop)
    MEMBERS(Place, Color)
END

DESCRIBE_COMPONENT(Gradient, Component)
    MEMBER(_stops, Key("Stops"))
    MEMBER(_angle, Key("Angle"))
    MEMBER(_offset, Key("Offset"))
END

DESCRIBE_COMPONENT(Shadow, Component)
    MEMBER(_color, Key("Color"))
    MEMBER(_offset, Key("Offset"))
END

DESCRIBE_COMPONENT(OutlineEffect, Shadow)
END

DESCRIBE_COMPONENT(Flip, Component)
    MEMBER(_horizontal, Key("Horizontal"))
    MEMBER(_vertical, Key("Vertical"))
END

// ---- Gradient ----

void Gradient::SetStops(std::vector<GradientStop> stops) {
    _stops = std::move(stops);
    Object().MarkChanged();
}

void Gradient::SetAngle(float degrees) {
    _angle = degrees;
    Object().MarkChanged();
}

void Gradient::SetOffset(float offset) {
    _offset = offset;
    Object().MarkChanged();
}

static Color ColorAt(const std::vector<GradientStop>& stops, float place) {
    const auto next = std::ranges::find_if(stops, [&](const GradientStop& stop) { return stop.Place >= place; });
    if (next == stops.begin()) return next->Color;
    if (next == stops.end()) return stops.back().Color;
    const GradientStop& last = *(next - 1);
    return Lerp(last.Color, next->Color, (place - last.Place) / (next->Place - last.Place));
}

// Cuts every triangle that crosses the line on which the value is `at`, since colours are straight inside a triangle.
static void CutAt(DrawList& shapes, std::vector<float>& values, float at) {
    const auto between = [&](uint32_t a, uint32_t b) {
        const float part = (at - values[a]) / (values[b] - values[a]);
        const Vertex &from = shapes.Vertices[a], &to = shapes.Vertices[b];
        Vertex middle = from;
        middle.Position = glm::mix(from.Position, to.Position, part);
        middle.Uv = glm::mix(from.Uv, to.Uv, part);
        middle.Local = glm::mix(from.Local, to.Local, part);
        shapes.Vertices.push_back(middle);
        values.push_back(at);
        return static_cast<uint32_t>(shapes.Vertices.size() - 1);
    };
    std::vector<uint32_t> indices;
    for (Batch& batch : shapes.Batches) {
        const auto first = static_cast<uint32_t>(indices.size());
        for (uint32_t i = batch.First; i < batch.First + batch.Count; i += 3) {
            uint32_t corners[] = {shapes.Indices[i], shapes.Indices[i + 1], shapes.Indices[i + 2]};
            const auto isAbove = [&](uint32_t corner) { return values[corner] > at; };
            const auto above = std::ranges::count_if(corners, isAbove);
            if (above == 0 || above == 3) {
                indices.insert(indices.end(), std::begin(corners), std::end(corners));
                continue;
            }
            // The corner that is alone on its side comes first.
            while (isAbove(corners[0]) != (above == 1)) std::rotate(corners, corners + 1, corners + 3);
            const uint32_t a = between(corners[0], corners[1]), b = between(corners[0], corners[2]);
            for (uint32_t index : {corners[0], a, b, a, corners[1], corners[2], a, corners[2], b})
                indices.push_back(index);
        }
        batch.First = first;
        batch.Count = static_cast<uint32_t>(indices.size()) - first;
    }
    shapes.Indices = std::move(indices);
}

void Gradient::Apply(DrawList& shapes) const {
    if (_stops.empty()) return;
    const float radians = _angle / 180 * std::numbers::pi_v<float>;
    const Vector2 direction(std::cos(radians), std::sin(radians));
    const float length = std::abs(direction.x) + std::abs(direction.y);
    const Matrix4 toObject = glm::inverse(Object().WorldMatrix());
    const Rectangle& place = Object().Rectangle();
    std::vector<float> values;
    for (const Vertex& vertex : shapes.Vertices) {
        const Vector2 point(toObject * Vector4(vertex.Position, 1));
        const Vector2 part = (point - place.Center()) / glm::max(place.Size(), 1e-6f);
        values.push_back(glm::dot(part, direction) / length + 0.5f - _offset);
    }
    for (const GradientStop& stop : _stops) CutAt(shapes, values, stop.Place);
    for (size_t i = 0; i < values.size(); ++i)
        shapes.Vertices[i].Color = Multiply(shapes.Vertices[i].Color, ColorAt(_stops, values[i]));
}

// ---- Shadow and outline ----

void Shadow::SetColor(Engine::Color color) {
    _color = color;
    Object().MarkChanged();
}

void Shadow::DrawCopies(DrawList& shapes, std::span<const Vector2> offsets) const {
    const size_t count = shapes.Vertices.size();
    for (const Vector2 offset : offsets) {
        const Vector3 moved(Object().WorldMatrix() * Vector4(offset, 0, 0));
        for (size_t i = 0; i < count; ++i) {
            Vertex copy = shapes.Vertices[i];
            copy.Position += moved;
            copy.Color = Pack(_color, static_cast<float>(copy.Color >> 24) / 255);
            shapes.Vertices.push_back(copy);
        }
    }
    std::vector<uint32_t> indices;
    for (Batch& batch : shapes.Batches) {
        const std::span own = std::span(shapes.Indices).subspan(batch.First, batch.Count);
        batch.First = static_cast<uint32_t>(indices.size());
        for (size_t copy = 1; copy <= offsets.size(); ++copy)
            for (uint32_t index : own) indices.push_back(index + static_cast<uint32_t>(copy * count));
        indices.insert(indices.end(), own.begin(), own.end());
        batch.Count = static_cast<uint32_t>(indices.size()) - batch.First;
    }
    shapes.Indices = std::move(indices);
}

void Shadow::Apply(DrawList& shapes) const { DrawCopies(shapes, {{_offset}}); }

void OutlineEffect::Apply(DrawList& shapes) const {
    const Vector2 across(_offset.x, -_offset.y);
    DrawCopies(shapes, {{_offset, -_offset, across, -across}});
}

// ---- Flip ----

void Flip::Set(bool horizontal, bool vertical) {
    _horizontal = horizontal, _vertical = vertical;
    Object().MarkChanged();
}

void Flip::Apply(DrawList& shapes) const {
    const Matrix4 toObject = glm::inverse(Object().WorldMatrix());
    const Vector2 twice = Object().Rectangle().Center() * 2.0f;
    for (Vertex& vertex : shapes.Vertices) {
        Vector3 point(toObject * Vector4(vertex.Position, 1));
        if (_horizontal) point.x = twice.x - point.x;
        if (_vertical) point.y = twice.y - point.y;
        vertex.Position = Object().ToWorld(point);
    }
}

}  // namespace Engine
