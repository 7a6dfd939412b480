#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// How a duration is written: the first two are wishes of their own, the last two are about the seconds.
struct DateStyles {
    bool FullDate = false;     // every unit instead of the largest
    bool UseAcronyms = false;  // "2h" instead of "2 Hours"
    bool ShowZeroSecond = false;
    bool AlwaysShowSecond = false;
};

// The client's clock, which follows the server's, and the texts of dates and durations.
struct DateTimeHelper {
    static constexpr std::string_view DATETIME_FORMAT = "yyyy-MM-ddTHH:mm:ss.fffZ", TIME_FORMAT = "HH:mm:ss",
                                      TIMESTAMP_FORMAT = "yyyyMMddTHHmmssZ", UTC_DAY_ID_FORMAT = "yyyy-MM-dd",
                                      UTC_MONTH_ID_FORMAT = "yyyy-MM";

    // The device's time moved to the server's, by whole seconds.
    static DateTime UtcNow();
    // To the fraction, for what several games do at the same moment.
    static DateTime ExactUtcNow();

    static std::string ToUtcString(DateTime date);
    // The time of day that many seconds after midnight.
    static std::string ToUtcString(int seconds);
    static std::string ToUtcTimestampString(DateTime date);
    static std::string ToUtcDayId(DateTime date);

    static int64_t ToEpoch(DateTime date);
    static DateTime ToUtcDateTime(int64_t epochSeconds);
    static DateTime ToUtcDateTime(std::string_view text);
    // Whole seconds from now to the date.
    static int64_t ToSeconds(DateTime date);

    static constexpr DateStyles ShortStyle{.UseAcronyms = true, .ShowZeroSecond = true};
    static std::string ToReadableDateString(DateTime date, DateStyles styles = ShortStyle);
    static std::string ToReadableDateString(double seconds, DateStyles styles = ShortStyle);

    // ---- Named, but read by nobody ----
    static std::string ToHHMMSS(int seconds);  // without the hours
    static DateTime DayIdToUtc(std::string_view dayId);
    static std::string ToUtcMonthId(DateTime date, int offset);
    static int64_t ToRandomKey(DateTime date) { return ToEpoch(date); }
    static int64_t ToEpochMilliseconds(DateTime date);
    static DateTime MillisecondsEpochToUtcDate(int64_t milliseconds);
    static int64_t EpochHourIndex(int64_t epochSeconds) { return epochSeconds / 3600; }
    // Slots of 20 minutes that begin a minute early.
    static int64_t Epoch20MinutesIndex(int64_t epochSeconds) { return (epochSeconds + 60) / 1200; }
    // Whether an event that starts every so many minutes is still running.
    static bool NextTimeSlot(DateTime date, int everyXMinute, int eventDurationInSecond, DateTime& lastStartDate,
                             DateTime& nextStartDate);
    // ">2w", "1w", "3d", "24h", "5m", "<1m".
    static std::string ToClampedDateTimeString(int seconds);
    static std::string_view ConvertMonthToShortString(int month);
    static std::string_view ConvertDayOfWeekToString(int dayOfWeek);
};

}  // namespace SharedModel
