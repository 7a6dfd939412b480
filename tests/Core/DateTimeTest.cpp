#include "Core/DateTime.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <ctime>

namespace Core {

// Puts the device two hours east of Greenwich.
struct EasternZone {
    EasternZone() { setenv("TZ", "<+02>-2", 1), tzset(); }
    ~EasternZone() { unsetenv("TZ"), tzset(); }
};

TEST(DateTime, TravelsWithItsZone) {
    const EasternZone zone;
    const struct {
        const char *Text, *Written;
        DateKind Kind;
    } cases[] = {
        {"2024-01-02T03:04:05.678Z", "2024-01-02T03:04:05.678Z", DateKind::Utc},
        {"2024-01-02T03:04:05.1234567", "2024-01-02T03:04:05.1234567", DateKind::Unspecified},
        {"2024-01-02T03:04:05+05:30", "2024-01-01T23:34:05+02:00", DateKind::Local},
        {"2024-01-02", "2024-01-02T00:00:00", DateKind::Unspecified},
        {"0001-01-01T00:00:00", "0001-01-01T00:00:00", DateKind::Unspecified},
        {"9999-12-31T23:59:59.9999999Z", "9999-12-31T23:59:59.9999999Z", DateKind::Utc},
    };
    for (const auto& [text, written, kind] : cases) {
        const std::optional<DateTime> date = DateTime::TryParseIso(text);
        ASSERT_TRUE(date) << text;
        EXPECT_EQ(date->ToIso(), written);
        EXPECT_EQ(date->Kind(), kind) << text;
    }
    for (const char* wrong : {"", "2024", "2023-02-29", "2024-13-01", "2024-01-02T24:00:00", "2024-01-02T03:04:05Zx"})
        EXPECT_FALSE(DateTime::TryParseIso(wrong)) << wrong;

    const DateTime noon = DateTime::Of(2024, 1, 2, 12);
    EXPECT_EQ(noon.ToIso(true), "2024-01-02T12:00:00.0000000Z");
    EXPECT_EQ(noon.ToLocal().Hour(), 14);
    EXPECT_EQ(DateTime(noon.Ticks()).ToUtc().Hour(), 10) << "without a zone a date is the device's";
    EXPECT_EQ(DateTime(noon.Ticks()), noon) << "only the ticks are compared";
}

TEST(DateTime, CountsThroughTheCalendar) {
    const DateTime leap = DateTime::Of(2024, 2, 29, 6);
    EXPECT_EQ(leap.AddMonths(12), DateTime::Of(2025, 2, 28, 6));
    EXPECT_EQ(DateTime::Of(2024, 1, 31).AddMonths(-2), DateTime::Of(2023, 11, 30));
    EXPECT_EQ(leap.DayOfWeek(), 4);
    EXPECT_EQ(leap.Date(), DateTime::Of(2024, 2, 29));
    EXPECT_EQ(leap.ToString("yyyyMMddTHHmmssZ yy MMM"), "20240229T060000Z 24 Feb");
    EXPECT_EQ(DateTime::Max.AddDays(1), DateTime::Max);
    EXPECT_EQ(DateTime::Min.AddMonths(-1), DateTime::Min);
    EXPECT_EQ((leap - DateTime::Of(2024, 2, 27, 3, 30)).Days(), 2);
    EXPECT_EQ((leap - DateTime::Of(2024, 2, 27, 3, 30)).Hours(), 2);
}

}  // namespace Core
