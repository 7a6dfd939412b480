#include <gtest/gtest.h>

#include "Core/ForwardClock.h"

namespace Core {

TEST(ForwardClock, NeverGoesBackAndForgetsYearsThatADeadBatteryHadCost) {
    const DateTime today = DateTime::Of(2026, 12, 25);
    ManualClock device(today.AddHours(2));
    const ForwardClock clock(today, {});
    EXPECT_EQ(Clock::UtcNow(), today.AddHours(2));
    device.Now = today;
    EXPECT_EQ(Clock::UtcNow(), today.AddHours(2));
    device.Now = today.AddHours(5);
    EXPECT_EQ(Clock::UtcNow(), today.AddHours(7)) << "at its pace";

    device.Now = DateTime::Of(2000, 1, 1);
    EXPECT_EQ(Clock::UtcNow(), today.AddHours(7));
    device.Now = today.AddDays(1);
    EXPECT_EQ(Clock::UtcNow(), today.AddDays(1));
}

}  // namespace Core
