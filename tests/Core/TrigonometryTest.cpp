#include "Core/Trigonometry.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

namespace Core {

TEST(Trigonometry, IsExactToTheLastPlaces) {
    constexpr double Last = std::numeric_limits<double>::epsilon();
    double worstSine = 0, worstAngle = 0;
    for (int i = -100'000; i <= 100'000; ++i) {
        const double x = i * 0.00731;
        worstSine = std::max({worstSine, std::abs(Sin(x) - std::sin(x)), std::abs(Cos(x) - std::cos(x))});
        const double angle = std::atan2(std::sin(x), std::cos(x));
        worstAngle = std::max(worstAngle, std::abs(ArcTangent(std::sin(x), std::cos(x)) / angle - 1));
    }
    EXPECT_LE(worstSine, Last);
    EXPECT_LE(worstAngle, 2 * Last);
    EXPECT_EQ(ArcTangent(0, 0), 0);
    EXPECT_EQ(ArcTangent(0, -1), std::atan2(0, -1));
    EXPECT_EQ(ArcTangent(-2, 0), std::atan2(-2, 0));
    EXPECT_TRUE(std::isnan(ArcTangent(std::nan(""), 1)));
}

}  // namespace Core
