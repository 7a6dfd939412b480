#include "Core/Trigonometry.h"

#include <cmath>
#include <initializer_list>
#include <limits>
#include <numbers>

namespace Core {
namespace {

// Powers of x whose exponents grow by two, each divided by the two numbers before it.
double Series(double first, double x, std::initializer_list<double> divisors) {
    double sum = 1;
    for (double divisor : divisors) sum = 1 - x * x / divisor * sum;
    return first * sum;
}

// The sine of a number of quarter turns and the rest, which is at most an eighth of a turn.
double SinOfQuarters(double radians, int quarters) {
    // pi / 2 in two parts, the first so short that its multiples are exact.
    constexpr double Quarter = 1.5707963267341256, QuarterRest = 6.077100506506192e-11;
    if (!std::isfinite(radians)) return std::numeric_limits<double>::quiet_NaN();
    const double turns = std::floor(radians / (std::numbers::pi / 2) + 0.5);
    const double x = radians - turns * Quarter - turns * QuarterRest;
    const int quadrant = (static_cast<int>(turns - std::floor(turns / 4) * 4) + quarters) & 3;
    const double value = quadrant & 1
                             ? Series(1, x, {17 * 18, 15 * 16, 13 * 14, 11 * 12, 9 * 10, 7 * 8, 5 * 6, 3 * 4, 2})
                             : Series(x, x, {18 * 19, 16 * 17, 14 * 15, 12 * 13, 10 * 11, 8 * 9, 6 * 7, 4 * 5, 6});
    return quadrant & 2 ? -value : value;
}

// For 0 to 1: the known angle of the nearest quarter, and the small one that remains.
double ArcTangent(double slope) {
    constexpr double Known[] = {0, 0.24497866312686415, 0.4636476090008061, 0.6435011087932844, 0.7853981633974483};
    if (std::isnan(slope)) return slope;
    const int nearest = static_cast<int>(slope * 4 + 0.5);
    const double x = (slope - nearest * 0.25) / (1 + slope * nearest * 0.25);
    double sum = 0;
    for (int power = 17; power > 0; power -= 2) sum = 1.0 / power - x * x * sum;
    return Known[nearest] + x * sum;
}

}  // namespace

double Sin(double radians) { return SinOfQuarters(radians, 0); }
double Cos(double radians) { return SinOfQuarters(radians, 1); }

double ArcTangent(double y, double x) {
    const double height = std::abs(y), width = std::abs(x);
    double angle = 0;
    if (height > width) angle = std::numbers::pi / 2 - ArcTangent(width / height);
    else if (width > 0) angle = ArcTangent(height / width);
    if (x < 0) angle = std::numbers::pi - angle;
    return std::copysign(angle, y);
}

double Length(double x, double y) { return std::sqrt(x * x + y * y); }

}  // namespace Core
