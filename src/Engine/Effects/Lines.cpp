/*
 * Turns rows of points into bands of triangles. The lines and trails of the stage bring their
 * points into world space, skip what the camera does not see, and let the band face the camera.
 * The lines and polygons of the canvas stay flat and use the painter's transform. All of them end
 * in DrawBand, which handles bends, repeated points, widths and colors along the way. The working
 * lists are static and shared between calls, so painting must stay on one thread.
 */
#include "Engine/Effects/Lines.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/geometric.hpp>
#include <numbers>

#include "Engine/World.h"

namespace Engine {

DESCRIBE(LineStyle)
    MEMBERS(Widths, Colors)
END

DESCRIBE_COMPONENT(LineRenderer, StageGraphic)
    MEMBER(_points, Key("Points"))
    MEMBER(_style, Key("Style"))
    MEMBER(_isInWorld, Key("IsInWorld"))
END

DESCRIBE_COMPONENT(Trail, StageGraphic)
    MEMBER(Time)
    MEMBER(_style, Key("Style"))
END

DESCRIBE_COMPONENT(LineGraphic, Graphic)
    MEMBER(_points, Key("Points"))
    MEMBER(_width, Key("Width"))
    MEMBER(_resolution, Key("Resolution"))
    MEMBER(_sag, Key("Sag"))
END

DESCRIBE_COMPONENT(PolygonGraphic, Graphic)
    MEMBER(_distances, Key("Distances"))
    MEMBER(_lineWidth, Key("LineWidth"))
    MEMBER(_lineColor, Key("LineColor"))
    MEMBER(_hasSpokes, Key("HasSpokes"))
END

// Draws a band that turns its side to somebody who looks along `forward`. A pixel, in units, makes room for its soft
// edge.
static void DrawBand(Painter& painter, const Matrix4& transform, std::span<const Vector3> points,
                     const LineStyle& style, Color color, Vector3 forward, float pixel) {
    if (points.size() < 2) return;
    static std::vector<Vertex> vertices;  // kept, so that a moving line asks for no memory
    static std::vector<uint32_t> indices;
    vertices.clear(), indices.clear();
    const auto way = [&](size_t from, size_t to) {
        // Two equal points give 0 here, because normalizing a zero vector would give no valid
        // numbers.
        const Vector3 step = points[to] - points[from];
        return step == Vector3(0) ? step : glm::normalize(step);
    };
    float along = 0;  // so that something can run along it
    for (size_t i = 0; i < points.size(); ++i) {
        // Widths and colors are spread by the number of points and not by length: of three points
        // at 0, 1 and 10, the second one gets 0.5.
        const float part = static_cast<float>(i) / static_cast<float>(points.size() - 1);
        if (i) along += glm::distance(points[i - 1], points[i]);
        // The ends have no bend. The first point uses the way to the second for both directions,
        // the last point the way that led to it.
        Vector3 in = way(i ? i - 1 : 0, i ? i : 1);
        Vector3 out = i + 1 < points.size() ? way(i, i + 1) : in;
        if (in == Vector3(0)) in = out;  // the same point twice is no bend
        if (out == Vector3(0)) out = in;
        // The sum of both directions halves the bend, so the side stands across the middle of it
        // and also across the line of sight.
        Vector3 side = glm::cross(forward, in + out);
        if (glm::dot(side, side) < 1e-8f) side = glm::cross(forward, in);  // it turns back, or flies off
        // Where the line runs straight along the line of sight, the side stays 0 and the band has
        // no width there.
        if (side != Vector3(0)) side = glm::normalize(side);
        // A bend keeps the width of the band.
        side /= std::max(std::sqrt(std::max((1 + glm::dot(in, out)) / 2, 0.0f)), 0.5f);
        // By now the side is 1 long on a straight line, about 1.41 at a right angle, and at most
        // 2, so that a sharp bend does not become a long spike. The reach goes a pixel beyond the
        // half width, which gives the soft edge triangles to lie on.
        const float half = Along(style.Widths, part, 1.0f) / 2, reach = half + pixel;
        for (const float sign : {-1.0f, 1.0f}) {
            Vertex& vertex = vertices.emplace_back();
            vertex.Position = Vector3(transform * Vector4(points[i] + side * sign * reach, 1));
            vertex.Color = Pack(color * Along(style.Colors, part, Color{}), painter.Alpha);
            // The distance travelled so far, and the distance from the middle line with its sign,
            // both in the units of the points.
            vertex.Local = {along, sign * reach};
            vertex.Shape = {1e6f, half, std::min(half, 1e-3f), 0};
        }
        if (i == 0) continue;
        const auto last = static_cast<uint32_t>(vertices.size() - 1);
        // Two triangles join this pair of vertices to the pair before. For the second point, last
        // is 3, which gives 0, 1, 2 and 2, 1, 3.
        indices.insert(indices.end(), {last - 3, last - 2, last - 1, last - 1, last - 2, last});
    }
    painter.Triangles(vertices, indices);
}

// ---- LineRenderer ----

void LineRenderer::SetPoint(size_t index, Vector3 point) {
    // A gap is filled with the new point. With one point and an index of 3, places 1 to 3 all hold
    // it, and DrawBand accepts such repeats.
    if (index >= _points.size()) _points.resize(index + 1, point);
    _points[index] = point;
    Changed();
}

static Box BoxAround(std::span<const Vector3> points, const LineStyle& style) {
    Box box;
    // Without widths a band is 1 wide, as in DrawBand. The box grows by half the greatest width
    // along all axes, since the band may turn to any side.
    const float reach = style.Widths.empty() ? 0.5f : *std::ranges::max_element(style.Widths) / 2;
    for (const Vector3& point : points) box.Include(point - reach), box.Include(point + reach);
    return box;
}

Box LineRenderer::LocalBounds() const {
    const Box box = BoxAround(_points, _style);
    // Points of the world must be brought back into the object's own space. An empty box has
    // nothing to move and is returned as it is.
    return _isInWorld && !box.IsEmpty() ? box.Moved(glm::inverse(Object().WorldMatrix())) : box;
}

void LineRenderer::Paint(StagePainter& stage) const {
    static std::vector<Vector3> points;
    points = _points;
    if (!_isInWorld)
        for (Vector3& point : points) point = Object().ToWorld(point);
    if (!stage.Sees(BoxAround(points, _style), Matrix4(1))) return;
    // The points are in world space by now, so the transform is the identity and the widths are
    // units of the world, whatever the object's scale. At 50 pixels per unit, the last argument is
    // 0.02.
    DrawBand(stage.Add(*this), Matrix4(1), points, _style, CornerColor(), stage.Forward(),
             1 / stage.PixelsPerUnit(Object().WorldMatrix()));
}

// ---- Trail ----

void Trail::OnEnable() {
    StageGraphic::OnEnable();
    Clear();
}

void Trail::LateUpdate() {
    const double now = World::Current().Time();
    const Vector3 place = Object().WorldPosition();
    const size_t before = _points.size();
    std::erase_if(_points, [&](const Point& point) { return now - point.Time > Time; });
    // Small steps are left out, so that an object at rest does not pile up points. The old ones go
    // first: when the last of them has expired, the present place is stored again even without a
    // move.
    const bool hasMoved = _points.empty() || glm::distance(_points.back().Place, place) > 0.01f;
    if (hasMoved) _points.push_back({place, now});
    if (hasMoved || _points.size() != before) Changed();
}

Box Trail::LocalBounds() const {
    Box box;
    // The stored places belong to the world and stay behind when the object moves, so they are
    // converted with its present position.
    for (const Point& point : _points) box.Include(Object().ToLocal(point.Place));
    return box;
}

void Trail::Paint(StagePainter& stage) const {
    static std::vector<Vector3> points;
    points.clear();
    // The band begins at the object itself, which may be up to 0.01 away from the last stored
    // point. From there it runs from the newest point to the oldest, so the first width and color
    // are at the object and the last at the tail.
    points.push_back(Object().WorldPosition());
    for (auto point = _points.rbegin(); point != _points.rend(); ++point)
        if (point->Place != points.back()) points.push_back(point->Place);
    if (points.size() < 2 || !stage.Sees(BoxAround(points, _style), Matrix4(1))) return;
    DrawBand(stage.Add(*this), Matrix4(1), points, _style, CornerColor(), stage.Forward(),
             1 / stage.PixelsPerUnit(Object().WorldMatrix()));
}

// ---- LineGraphic ----

// Every corner becomes a curve from the middle of one line to the middle of the next.
static std::vector<Vector3> Bend(const std::vector<Vector2>& points, int pieces) {
    std::vector<Vector3> bent;
    for (size_t i = 0; i < points.size(); ++i) {
        // The first and last points stay as they are, and with 0 pieces all points do.
        const bool isCorner = pieces > 0 && i > 0 && i + 1 < points.size();
        if (!isCorner) {
            bent.emplace_back(points[i], 0);
            continue;
        }
        const Vector2 from = (points[i - 1] + points[i]) * 0.5f, to = (points[i] + points[i + 1]) * 0.5f;
        for (int piece = 0; piece <= pieces; ++piece) {
            const float part = static_cast<float>(piece) / static_cast<float>(pieces);
            // Mixing twice gives a quadratic curve that the corner pulls towards itself. For (0,
            // 0), (10, 0), (10, 10) and 2 pieces, it runs from (5, 0) through (8.75, 1.25) to (10,
            // 5).
            bent.emplace_back(glm::mix(glm::mix(from, points[i], part), glm::mix(points[i], to, part), part), 0);
        }
    }
    return bent;
}

static std::vector<Vector3> Hang(const std::vector<Vector2>& points, float sag) {
    constexpr int Pieces = 8;
    std::vector<Vector3> cord;
    for (size_t i = 0; i + 1 < points.size(); ++i)
        for (int piece = 0; piece <= Pieces; ++piece) {
            const float part = static_cast<float>(piece) / Pieces;
            const Vector2 straight = glm::mix(points[i], points[i + 1], part);
            // The curve is 0 at both ends and the full sag in the middle: a sag of 10 lowers the
            // cord by 7.5 at a quarter of the way. Long and short stretches hang equally deep.
            cord.emplace_back(straight.x, straight.y - 4 * sag * part * (1 - part), 0);
        }
    return cord;
}

void LineGraphic::Paint(Painter& painter) const {
    // A cord that sags ignores the resolution; its stretches meet at the points without a curve.
    DrawBand(painter, painter.Transform, _sag > 0 ? Hang(_points, _sag) : Bend(_points, _resolution), {{_width}, {}},
             Tinted(_color), {0, 0, 1}, 1 / painter.Sharpness().x);
}

// ---- PolygonGraphic ----

Vector2 PolygonGraphic::CornerAt(size_t corner, float distance) const {
    const Rectangle& place = Object().Rectangle();
    const float turn =
        2 * std::numbers::pi_v<float> * static_cast<float>(corner) / static_cast<float>(_distances.size());
    // Corner 0 points straight up, and of four corners the next one points right. A distance of 1
    // reaches half the shorter side: 50 in a rectangle of 200 by 100.
    return place.Center() +
           Vector2(std::sin(turn), std::cos(turn)) * distance * std::min(place.Width, place.Height) / 2.0f;
}

void PolygonGraphic::Paint(Painter& painter) const {
    if (_distances.size() < 3) return;
    const Vector2 middle = Object().Rectangle().Center();
    std::vector<Vector3> corners;
    for (size_t i = 0; i < _distances.size(); ++i) corners.emplace_back(CornerAt(i, _distances[i]), 0);

    const auto vertexAt = [&, color = Pack(Tinted(_color), painter.Alpha)](Vector3 point) {
        Vertex vertex;
        vertex.Position = Vector3(painter.Transform * Vector4(point, 1));
        vertex.Color = color;
        return vertex;
    };
    std::vector<Vertex> vertices{vertexAt(Vector3(middle, 0))};
    std::vector<uint32_t> indices;
    for (uint32_t i = 0; i < corners.size(); ++i) {
        vertices.push_back(vertexAt(corners[i]));
        // Vertex 0 is the middle and the corners follow from 1. The remainder closes the ring:
        // with four corners, the last triangle is 0, 4, 1.
        indices.insert(indices.end(), {0, i + 1, static_cast<uint32_t>((i + 1) % corners.size() + 1)});
    }
    painter.Triangles(vertices, indices);

    // The line also softens the edge. It begins between two corners, so that every corner is a bend.
    const float pixel = 1 / painter.Sharpness().x;
    // Without a line width, a line one pixel wide in the color of the filling is still drawn, for
    // the sake of the edge.
    const Engine::Color lineColor = Tinted(_lineWidth > 0 ? _lineColor : _color);
    const LineStyle style{{_lineWidth > 0 ? _lineWidth : pixel}, {}};
    const auto draw = [&](std::span<const Vector3> points) {
        DrawBand(painter, painter.Transform, points, style, lineColor, {0, 0, 1}, pixel);
    };
    // Spokes come after the filling and before the outline, which therefore covers their outer
    // ends.
    if (_hasSpokes)
        for (const Vector3& corner : corners) draw(std::array{Vector3(middle, 0), corner});
    const Vector3 between = (corners.front() + corners.back()) * 0.5f;
    // Three corners become five points, with the same place at both ends. The seam lies on a
    // straight side, where the two ends of the band fit together without a notch.
    corners.insert(corners.begin(), between), corners.push_back(between);
    draw(corners);
}

}  // namespace Engine
