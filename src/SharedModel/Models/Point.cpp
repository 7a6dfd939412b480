/*
 * Writes points as text and measures the direction from one point to another.
 */
#include "SharedModel/Models/Point.h"

#include "Core/Numbers.h"
#include "Core/Trigonometry.h"

namespace SharedModel {

DESCRIBE(Point)
    MEMBERS(X, Y)
    MEMBER(RoomId, NoJson)
END

DESCRIBE(EngineVector3)
    MEMBERS(X, Y, Z)
END

std::string Point::ToString() const { return "(" + Core::ShortestDouble(X) + "," + Core::ShortestDouble(Y) + ")"; }

// The line runs from p1 to p2, so swapping them turns the result half round.
double Point::GetRadianOfLineBetweenTwoPoints(const Point& p1, const Point& p2) {
    return Core::ArcTangent(p2.Y - p1.Y, p2.X - p1.X);
}

// ---- Named, but read by nobody ----

double Point::GetAngleOfLineBetweenTwoPoints(const Point& p1, const Point& p2) {
    // 180 / pi, from radians to degrees.
    return GetRadianOfLineBetweenTwoPoints(p1, p2) * 57.29577951308232;
}

}  // namespace SharedModel
