#include "SharedModel/Helpers/DateTimeHelper.h"

#include <climits>
#include <cmath>
#include <cstdlib>

#include "Core/Format.h"
#include "Core/Numbers.h"
#include "SharedModel/ModelServices.h"

namespace SharedModel {

DateTime DateTimeHelper::UtcNow() {
    return Core::Clock::UtcNow().AddSeconds(std::trunc(Services().Client->TimeDiffInSeconds()));
}
DateTime DateTimeHelper::ExactUtcNow() {
    return Core::Clock::UtcNow().AddSeconds(Services().Client->TimeDiffInSeconds());
}

std::string DateTimeHelper::ToUtcString(DateTime date) { return date.ToUtc().ToString(DATETIME_FORMAT); }
std::string DateTimeHelper::ToUtcString(int seconds) { return ToUtcDateTime(seconds).ToString(TIME_FORMAT); }
std::string DateTimeHelper::ToUtcTimestampString(DateTime date) { return date.ToUtc().ToString(TIMESTAMP_FORMAT); }
std::string DateTimeHelper::ToUtcDayId(DateTime date) { return date.ToUtc().ToString(UTC_DAY_ID_FORMAT); }

int64_t DateTimeHelper::ToEpoch(DateTime date) {
    return (date.Ticks() - DateTime::UnixEpochTicks) / TimeSpan::TicksPerSecond;
}
DateTime DateTimeHelper::ToUtcDateTime(int64_t epochSeconds) {
    return DateTime::FromUnixMilliseconds(epochSeconds * 1000);
}

DateTime DateTimeHelper::ToUtcDateTime(std::string_view text) {
    if (const auto date = DateTime::TryParse(text, DATETIME_FORMAT, Core::DateKind::Utc)) return *date;
    if (const auto date = DateTime::TryParseIso(text)) return date->ToUtc();
    for (const char* pattern : {"MM/dd/yyyy HH:mm:ss", "MM/dd/yyyy"})
        if (const auto date = DateTime::TryParse(text, pattern, Core::DateKind::Unspecified)) return date->ToUtc();
    throw Core::FormatError("Not a date: " + std::string(text));
}

int64_t DateTimeHelper::ToSeconds(DateTime date) { return (date - UtcNow()).Ticks / TimeSpan::TicksPerSecond; }

std::string DateTimeHelper::ToReadableDateString(DateTime date, DateStyles styles) {
    return ToReadableDateString(static_cast<double>(ToSeconds(date)), styles);
}

std::string DateTimeHelper::ToReadableDateString(double seconds, DateStyles styles) {
    struct Unit {
        int Seconds;
        const char *Acronym, *Singular, *Plural;
    };
    static constexpr Unit units[] = {{31'536'000, "{0}y", "{0} Year", "{0} Years"},
                                     {604'800, "{0}w", "{0} Week", "{0} Weeks"},
                                     {86'400, "{0}d", "{0} Day", "{0} Days"},
                                     {3'600, "{0}h", "{0} Hour", "{0} Hours"},
                                     {60, "{0}m", "{0} Minute", "{0} Minutes"}};
    static constexpr Unit second{1, "{0}s", "{0} Second", "{0} Seconds"};
    const auto whole = static_cast<int64_t>(seconds);
    int64_t rest = whole;
    std::string text;
    const auto append = [&](const Unit& unit, int64_t count) {
        if (!text.empty()) text += ' ';
        text += Core::FormatText(Translate(styles.UseAcronyms ? unit.Acronym
                                           : count < 2        ? unit.Singular
                                                              : unit.Plural),
                                 count);
    };
    for (const Unit& unit : units) {
        const int64_t count = rest / unit.Seconds;
        if (count < 1) continue;
        rest %= unit.Seconds;
        append(unit, count);
        if (!styles.FullDate) return text;
    }
    // From an hour on seconds tell nothing.
    if (rest < 1 && whole < 3600 && (styles.ShowZeroSecond || text.empty())) append(second, 0);
    else if (rest >= 1 && (styles.AlwaysShowSecond || whole < 3600)) append(second, rest);
    return text;
}

// ---- Named, but read by nobody ----

std::string DateTimeHelper::ToHHMMSS(int seconds) {
    const int length = seconds == INT_MIN ? INT_MAX : std::abs(seconds);
    return Core::FormatNumber(int64_t{length / 60 % 60}, "00") + ":" + Core::FormatNumber(int64_t{length % 60}, "00");
}

std::string DateTimeHelper::ToUtcMonthId(DateTime date, int offset) {
    return date.ToUtc().AddMonths(offset).ToString(UTC_MONTH_ID_FORMAT);
}

DateTime DateTimeHelper::DayIdToUtc(std::string_view dayId) {
    if (const auto day = DateTime::TryParse(dayId, UTC_DAY_ID_FORMAT, Core::DateKind::Utc)) return *day;
    throw Core::FormatError("Not a day: " + std::string(dayId));
}

int64_t DateTimeHelper::ToEpochMilliseconds(DateTime date) {
    return (date.Ticks() - DateTime::UnixEpochTicks) / 10'000;
}

DateTime DateTimeHelper::MillisecondsEpochToUtcDate(int64_t milliseconds) {
    return DateTime::FromUnixMilliseconds(milliseconds);
}

bool DateTimeHelper::NextTimeSlot(DateTime date, int everyXMinute, int eventDurationInSecond, DateTime& lastStartDate,
                                  DateTime& nextStartDate) {
    const DateTime now = date.ToUtc();
    const int back = everyXMinute == 0 ? now.Minute() : everyXMinute == -1 ? 0 : now.Minute() % everyXMinute;
    lastStartDate = now.AddSeconds(-60 * back - now.Second());
    nextStartDate = lastStartDate.AddMinutes(everyXMinute);
    return lastStartDate.AddSeconds(eventDurationInSecond) >= now;
}

// Weeks and days begin 59 seconds late, so that a full week is not "1w" for a moment only.
std::string DateTimeHelper::ToClampedDateTimeString(int seconds) {
    if (seconds > 1'209'659) return ">2w";
    if (seconds > 604'859) return std::to_string(seconds / 604'800) + "w";
    if (seconds > 86'459) return std::to_string(seconds / 86'400) + "d";
    if (seconds > 3'599) return std::to_string(seconds / 3'600) + "h";
    return seconds < 60 ? "<1m" : std::to_string(seconds / 60) + "m";
}

std::string_view DateTimeHelper::ConvertMonthToShortString(int month) {
    static constexpr std::string_view names[] = {"Jan", "Feb", "Mar", "Apr", "May", "Jun",
                                                 "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};
    return month >= 1 && month <= 12 ? names[month - 1] : "Unknown";
}

std::string_view DateTimeHelper::ConvertDayOfWeekToString(int dayOfWeek) {
    static constexpr std::string_view names[] = {"Sunday",   "Monday", "Tuesday", "Wednesday",
                                                 "Thursday", "Friday", "Saturday"};
    return dayOfWeek >= 0 && dayOfWeek <= 6 ? names[dayOfWeek] : "";
}

}  // namespace SharedModel
