/*
 * Checks how durations and dates are written and read, how calendar steps and time slots are
 * found, and when a daily refresh is due. Tests that depend on the present set a manual clock
 * first, so that their results do not change with the day they run. The refresh test is a
 * sequence: each call builds on the date that an earlier one stored.
 */
#include <gtest/gtest.h>

#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Helpers/TimeHelper.h"
#include "SharedModel/TestPlayer.h"

namespace SharedModel {

// The year is fixed to 2024, a leap year, which the cases around the 29th of February rely on.
static DateTime Utc(int month, int day, int hour = 0, int minute = 0, int second = 0) {
    return DateTime::Of(2024, month, day, hour, minute, second);
}

// The short style keeps only the largest unit, and fractions of a second are cut. In the full
// style seconds disappear once there are hours, unless AlwaysShowSecond is set: 3725 is "1h 2m" or
// "1h 2m 5s". A zero second is left out after minutes unless ShowZeroSecond asks for it.
TEST(DateTimeHelper, WritesDurations) {
    const DateStyles full{.FullDate = true}, fullShort{.FullDate = true, .UseAcronyms = true, .AlwaysShowSecond = true};
    const struct {
        double Seconds;
        DateStyles Styles;
        const char* Text;
    } cases[] = {
        {0, DateTimeHelper::ShortStyle, "0s"},
        {-5, DateTimeHelper::ShortStyle, "0s"},
        {59.9, DateTimeHelper::ShortStyle, "59s"},
        {3725, DateTimeHelper::ShortStyle, "1h"},
        {90'061, DateTimeHelper::ShortStyle, "1d"},
        {3725, {.FullDate = true, .UseAcronyms = true}, "1h 2m"},
        {3725, fullShort, "1h 2m 5s"},
        {60, {.FullDate = true, .UseAcronyms = true, .ShowZeroSecond = true}, "1m 0s"},
        {60, full, "1 Minute"},
        {125, full, "2 Minutes 5 Seconds"},
        {90'061, full, "1 Day 1 Hour 1 Minute"},
        {31'536'000 + 1'209'600, full, "1 Year 2 Weeks"},
        {0, full, "0 Second"},
    };
    for (const auto& [seconds, styles, text] : cases)
        EXPECT_EQ(DateTimeHelper::ToReadableDateString(seconds, styles), text) << seconds;

    // From a day upwards each larger unit begins a minute late: 86,459 is still 24h, and 86,460 is
    // 1d.
    const std::pair<int, const char*> clamped[] = {{59, "<1m"},     {60, "1m"},        {3600, "1h"},
                                                   {86'459, "24h"}, {86'460, "1d"},    {604'859, "7d"},
                                                   {604'860, "1w"}, {1'209'659, "2w"}, {1'209'660, ">2w"}};
    for (const auto& [seconds, text] : clamped) EXPECT_EQ(DateTimeHelper::ToClampedDateTimeString(seconds), text);
    // The sign and the full hour are dropped: 3725 seconds are 1 hour, 2 minutes and 5 seconds.
    EXPECT_EQ(DateTimeHelper::ToHHMMSS(-3725), "02:05");
}

TEST(DateTimeHelper, WritesAndReadsDates) {
    // A tick is 100 nanoseconds, so this adds 678 milliseconds.
    const DateTime date = Utc(1, 2, 3, 4, 5) + TimeSpan{6'780'000};
    EXPECT_EQ(DateTimeHelper::ToUtcString(date), "2024-01-02T03:04:05.678Z");
    EXPECT_EQ(DateTimeHelper::ToUtcDateTime("2024-01-02T03:04:05.678Z"), date);
    EXPECT_EQ(DateTimeHelper::ToUtcDateTime("2024-01-02T05:04:05.678+02:00"), date);
    // The epoch counts whole seconds, so the milliseconds are lost on the way.
    EXPECT_EQ(DateTimeHelper::ToUtcDateTime(DateTimeHelper::ToEpoch(date)), Utc(1, 2, 3, 4, 5));
    EXPECT_EQ(DateTimeHelper::ToUtcTimestampString(date), "20240102T030405Z");
    // Whole days are dropped, leaving 3,725 seconds as a time of day.
    EXPECT_EQ(DateTimeHelper::ToUtcString(86'400 + 3'725), "01:02:05");
    EXPECT_EQ(DateTimeHelper::ToUtcMonthId(Utc(1, 31), 1), "2024-02");
    EXPECT_EQ(DateTimeHelper::DayIdToUtc("2024-01-02"), Utc(1, 2));
    EXPECT_THROW(DateTimeHelper::DayIdToUtc("2024-1-2"), Core::FormatError);
    EXPECT_THROW(DateTimeHelper::ToUtcDateTime("soon"), Core::FormatError);
    EXPECT_EQ(DateTimeHelper::ConvertMonthToShortString(13), "Unknown");
}

TEST(DateTimeHelper, FollowsTheServersClock) {
    const Core::ManualClock clock(Utc(5, 1, 12));
    TestPlayer player;
    // The server is 30 seconds ahead of the local clock, so a moment that is now locally already
    // lies 30 seconds back.
    player.TimeDifference = 30;
    EXPECT_EQ(DateTimeHelper::UtcNow(), Utc(5, 1, 12, 0, 30));
    EXPECT_EQ(DateTimeHelper::ToSeconds(Utc(5, 1, 12)), -30);
}

TEST(DateTimeHelper, FindsTimeSlots) {
    DateTime last, next;
    // Slots of 20 minutes start at 12:40 and 13:00. 12:47:20 is 440 seconds into the first one,
    // just inside a window of 440 and outside one of 439.
    EXPECT_TRUE(DateTimeHelper::NextTimeSlot(Utc(5, 1, 12, 47, 20), 20, 440, last, next));
    EXPECT_EQ(last, Utc(5, 1, 12, 40));
    EXPECT_EQ(next, Utc(5, 1, 13));
    EXPECT_FALSE(DateTimeHelper::NextTimeSlot(Utc(5, 1, 12, 47, 20), 20, 439, last, next));
    DateTimeHelper::NextTimeSlot(Utc(5, 1, 12, 47, 20), 0, 0, last, next);
    EXPECT_EQ(last, Utc(5, 1, 12));
}

// The letter m means months in either case, and a day that the target month lacks becomes its
// last: the 31st of January plus one month is the 29th of February. A schedule ends at the start
// of a day, a Monday or the first of a month, so "1w" ends on the 5th, not the 7th.
TEST(TimeHelper, StepsThroughTheCalendar) {
    const struct {
        const char* Length;
        DateTime Added, Scheduled;
    } cases[] = {
        // from Wednesday, the 31st of January, at noon
        {"2d", Utc(2, 2, 12), Utc(2, 2)},  {"1w", Utc(2, 7, 12), Utc(2, 5)},  {"2W", Utc(2, 14, 12), Utc(2, 12)},
        {"1m", Utc(2, 29, 12), Utc(2, 1)}, {"3M", Utc(4, 30, 12), Utc(4, 1)},
    };
    for (const auto& [length, added, scheduled] : cases) {
        EXPECT_EQ(TimeHelper::AddShortString(Utc(1, 31, 12), length), added) << length;
        EXPECT_EQ(TimeHelper::ScheduleEndForTimeString(Utc(1, 31, 12), length), scheduled) << length;
    }
    for (const char* wrong : {"", "d", "3x", "-1d", "3 d"})
        EXPECT_THROW(TimeHelper::AddShortString(Utc(1, 31), wrong), Core::ArgumentError) << wrong;
    // The starting day itself does not count, so a Monday leads to the next one, a week later.
    EXPECT_EQ(TimeHelper::CalculateNextNthMonday(Utc(1, 29), 1), Utc(2, 5));  // a Monday
    EXPECT_EQ(TimeHelper::CalculateNextNthMonday(Utc(1, 28), 1), Utc(1, 29));
    // Weekdays count from Sunday as 0, so 4 is Thursday.
    EXPECT_EQ(TimeHelper::GetLastWeekdayOfMonth(Utc(2, 3), 4), Utc(2, 29));
    EXPECT_EQ(TimeHelper::GetLastWeekdayOfMonth(Utc(2, 3), 5), Utc(2, 23));
}

TEST(TimeHelper, TellsTimesInWords) {
    const Core::ManualClock clock(Utc(5, 3, 12));
    EXPECT_EQ(TimeHelper::DisplayTime(Utc(5, 1, 10, 55)), "2 days, 1 hour 5 minutes ago");
    EXPECT_EQ(TimeHelper::DisplayTime(Utc(5, 3, 9)), "3 hours ");
    EXPECT_EQ(TimeHelper::DisplayTime(Utc(5, 1), Utc(5, 1, 0, 1)), "1 minute");
    EXPECT_EQ(TimeHelper::DisplayTime(Utc(5, 1), Utc(5, 2, 1, 2)), "1 hour and 2 minutes");
    EXPECT_EQ(TimeHelper::DisplayTime(Utc(5, 1), Utc(5, 1, 2, 1)), "2 hours and 1 minute");
    // The flag decides whether a time still ahead counts as 0 or as its 3600 seconds.
    EXPECT_EQ(TimeHelper::CalculateTotalSeconds(Utc(5, 3, 13), true), 0);
    EXPECT_EQ(TimeHelper::CalculateTotalSeconds(Utc(5, 3, 13), false), 3600);
}

TEST(RefreshDateHelper, IsDueOnceADay) {
    Core::ManualClock clock(Utc(5, 3, 12));
    // A condition that says no must not store a date, or the next call would take the refresh as
    // done.
    EXPECT_FALSE(RefreshDateHelper::ShouldRefresh("news", 15, 30, [] { return false; }));
    EXPECT_FALSE(RefreshDateHelper::IsExists("news"));
    // The first call without a stored date is due at once and stores the next 15:30, here still
    // today.
    EXPECT_TRUE(RefreshDateHelper::ShouldRefresh("news", 15, 30));
    EXPECT_EQ(RefreshDateHelper::GetRefresh("news"), Utc(5, 3, 15, 30));
    clock.Now = Utc(5, 3, 15, 30);
    // The stored moment itself is not yet due; one second later it is, and the date moves on to
    // the next day.
    EXPECT_FALSE(RefreshDateHelper::ShouldRefresh("news", 15, 30));
    clock.Now = Utc(5, 3, 15, 30, 1);
    EXPECT_TRUE(RefreshDateHelper::ShouldRefresh("news", 15, 30));
    EXPECT_EQ(RefreshDateHelper::GetRefresh("news"), Utc(5, 4, 15, 30));
}

}  // namespace SharedModel
