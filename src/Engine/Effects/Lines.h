#pragma once
#include "Engine/Canvas/Graphic.h"
#include "Engine/Stage/Stage.h"

namespace Engine {

// What lines look like from their start to their end: lists of even steps.
struct LineStyle {
    std::vector<float> Widths;  // 1 where there are none
    std::vector<Color> Colors;
    RECORD
};

// A line through points of the world: beams, ropes, ways.
class LineRenderer : public StageGraphic {
public:
    const std::vector<Vector3>& Points() const { return _points; }
    void SetPoints(std::vector<Vector3> points) { _points = std::move(points), Changed(); }
    void SetPoint(size_t index, Vector3 point);
    const LineStyle& Style() const { return _style; }
    void SetStyle(LineStyle style) { _style = std::move(style), Changed(); }
    bool IsInWorld() const { return _isInWorld; }  // the points; else they lie below the object

    void Paint(StagePainter& stage) const override;
    Box LocalBounds() const override;
    COMPONENT

private:
    std::vector<Vector3> _points;
    LineStyle _style;
    bool _isInWorld = false;
};

// What an object leaves behind while it moves. The start of the line is at the object.
class Trail : public StageGraphic {
public:
    float Time = 0.5f;  // seconds until it is gone
    const LineStyle& Style() const { return _style; }
    void SetStyle(LineStyle style) { _style = std::move(style), Changed(); }
    void Clear() { _points.clear(), Changed(); }

    void OnEnable() override;
    void LateUpdate() override;
    void Paint(StagePainter& stage) const override;
    Box LocalBounds() const override;
    COMPONENT

private:
    struct Point {
        Vector3 Place;
        double Time;
    };
    std::vector<Point> _points;  // the oldest first
    LineStyle _style;
};

// A line on a canvas, through points of its object's rectangle.
class LineGraphic : public Graphic {
public:
    const std::vector<Vector2>& Points() const { return _points; }
    void SetPoints(std::vector<Vector2> points) { _points = std::move(points), Changed(); }

    void Paint(Painter& painter) const override;
    COMPONENT

private:
    std::vector<Vector2> _points;
    float _width = 4;
    int _resolution = 0;  // the pieces of which a bend between two points is made; 0 draws straight lines
    float _sag = 0;       // how far a cord hangs down between two points
};

// A shape around the middle of its rectangle. Its corners stand at even turns, the first one at the top, the others
// clockwise from there.
class PolygonGraphic : public Graphic {
public:
    // How far each corner lies from the middle, as a part of the largest circle in the rectangle.
    const std::vector<float>& Distances() const { return _distances; }
    void SetDistances(std::vector<float> parts) { _distances = std::move(parts), Changed(); }
    // Below its object, of a corner that may lie anywhere on its way out.
    Vector2 CornerAt(size_t corner, float distance) const;

    void Paint(Painter& painter) const override;
    COMPONENT

private:
    std::vector<float> _distances;
    float _lineWidth = 0;
    Engine::Color _lineColor;
    bool _hasSpokes = false;  // lines from the middle to the corners
};

}  // namespace Engine
