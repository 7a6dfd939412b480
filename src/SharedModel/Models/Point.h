#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// A point on a ship's grid or on a battle field, where Y grows upward.
struct Point {
    Point() = default;
    Point(double x, double y, int roomId = 0) : X(x), Y(y), RoomId(roomId) {}

    double X = 0, Y = 0;
    int RoomId = 0;  // the room it belongs to, where a caller tells one

    std::string ToString() const;
    static double GetRadianOfLineBetweenTwoPoints(const Point& p1, const Point& p2);
    RECORD

    // ---- Named, but read by nobody ----
    static double GetAngleOfLineBetweenTwoPoints(const Point& p1, const Point& p2);
};

// A player's place in the lobby.
struct EngineVector3 {
    double X = 0, Y = 0, Z = 0;
    RECORD
};

// A cell of a ship's grid. Rows count down from the top, columns from the left.
struct GridCell {
    int Row = 0, Column = 0;
    bool operator==(const GridCell&) const = default;
};

}  // namespace SharedModel
