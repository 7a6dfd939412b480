#pragma once

// The C library's sine and arc tangent differ in the last bit between processors. Battles must not, so they use these:
// plain double arithmetic, exact to two units in the last place.
namespace Core {

double Sin(double radians);
double Cos(double radians);
// The angle of the point (x, y), from -pi to pi.
double ArcTangent(double y, double x);
// How far the point (x, y) is from the origin.
double Length(double x, double y);

}  // namespace Core
