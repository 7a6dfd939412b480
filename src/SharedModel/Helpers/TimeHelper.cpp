#include "SharedModel/Helpers/TimeHelper.h"

#include <algorithm>
#include <cmath>

#include "Core/Format.h"
#include "Core/Numbers.h"
#include "Core/Strings.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/ModelServices.h"

namespace SharedModel {

using Core::Clock;

std::string TimeHelper::DisplayTime(DateTime lastPlayedTime) {
    const TimeSpan time = Clock::UtcNow() - lastPlayedTime;
    std::string text;
    const auto append = [&](int count, const char* one, const char* more) {
        if (count >= 1) text += std::to_string(count) + (count == 1 ? one : more);
    };
    append(time.Days(), " day, ", " days, ");
    append(time.Hours(), " hour ", " hours ");
    append(time.Minutes(), " minute ago", " minutes ago");
    return text;
}

std::string TimeHelper::DisplayTime(DateTime from, DateTime to) {
    const int hours = (to - from).Hours(), minutes = (to - from).Minutes();
    if (hours == 0) {
        const char* const text = minutes > 1 ? "{0} minutes" : "{0} minute";
        return Core::FormatText(Translate(text), minutes);
    }
    std::string text = hours == 1 ? "{0} hour" : "{0} hours";
    if (minutes >= 1) text += minutes > 1 ? " and {1} minutes" : " and {1} minute";
    return Core::FormatText(Translate(text), hours, minutes);
}

namespace {

struct Length {
    int Count;
    char Unit;  // d, w or m
};

Length ParseLength(std::string_view text) {
    if (text.empty()) throw Core::ArgumentError("Short string cannot be null or empty (shortString)");
    const char unit = Core::LowerChar(text.back());
    const std::string_view digits = text.substr(0, text.size() - 1);
    const bool isNumber = !digits.empty() && std::ranges::all_of(digits, Core::IsDigit);
    if (!isNumber || (unit != 'd' && unit != 'w' && unit != 'm'))
        throw Core::ArgumentError("Invalid format: " + std::string(text) +
                                  ". Expected format: number followed by 'd' (days), 'w' (weeks), or 'm' (months). "
                                  "Example: '1d', '2w', '3m' (shortString)");
    return {Core::ParseInt(digits), unit};
}

}  // namespace

static OrderedMap<std::string, DateTime>& Refreshes() {
    static OrderedMap<std::string, DateTime> refreshes;
    return refreshes;
}

// ---- Named, but read by nobody ----

double TimeHelper::CalculateTotalDays(DateTime start) { return (Clock::UtcNow() - start).TotalDays(); }

double TimeHelper::CalculateTotalHours(DateTime start) { return (Clock::UtcNow() - start).TotalHours(); }

double TimeHelper::CalculateTotalMinutes(DateTime start) { return (Clock::UtcNow() - start).TotalMinutes(); }

double TimeHelper::CalculateTotalSeconds(DateTime start, bool buildAmmo) {
    return CalculateTotalSecondsBetween2Dates(start, Clock::UtcNow(), buildAmmo);
}

double TimeHelper::CalculateTotalSecondsBetween2Dates(DateTime start, DateTime end, bool buildAmmo) {
    const double seconds = (end - start).TotalSeconds();
    return buildAmmo ? std::max(seconds, 0.0) : std::fabs(seconds);
}

double TimeHelper::CalculateTotalDayssBetween2Dates(DateTime start, DateTime end) {
    return std::fabs((end - start).TotalDays());
}

int64_t TimeHelper::GetCurrentUnixTimestampMillis() { return DateTimeHelper::ToEpochMilliseconds(Clock::UtcNow()); }

int64_t TimeHelper::GetAMonthAgoUnixTimestampMillis() {
    return DateTimeHelper::ToEpochMilliseconds(Clock::UtcNow().AddDays(-30));
}

int64_t TimeHelper::UnixTimeAMonthAgo() { return DateTimeHelper::ToEpochMilliseconds(Clock::UtcNow().AddDays(-28)); }

int64_t TimeHelper::GetCurrentUnixTimestampSeconds() { return DateTimeHelper::ToEpoch(Clock::UtcNow()); }

DateTime TimeHelper::DateTimeFromUnixTimestampMillis(int64_t milliseconds) {
    return DateTimeHelper::MillisecondsEpochToUtcDate(milliseconds);
}

DateTime TimeHelper::DateTimeFromUnixTimestampSeconds(int64_t seconds) {
    return DateTimeHelper::ToUtcDateTime(seconds);
}

DateTime TimeHelper::GetFirstDateOfMonth(DateTime date) { return date.Date().AddDays(1 - date.Day()); }

DateTime TimeHelper::GetLastWeekdayOfMonth(DateTime date, int dayOfWeek) {
    const DateTime last = GetFirstDateOfMonth(date).AddMonths(1).AddDays(-1);
    return last.AddDays(-((last.DayOfWeek() - dayOfWeek + 7) % 7));
}

DateTime TimeHelper::GetQualifyingDate(int finalTournamentDays) {
    return GetFirstDateOfMonth(Clock::UtcNow()).AddMonths(1).AddDays(-finalTournamentDays);
}

DateTime TimeHelper::AddShortString(DateTime date, std::string_view shortString) {
    const auto [count, unit] = ParseLength(shortString);
    return unit == 'm' ? date.AddMonths(count) : date.AddDays(unit == 'w' ? count * 7.0 : count);
}

DateTime TimeHelper::ScheduleEndForTimeString(DateTime date, std::string_view shortString) {
    const auto [count, unit] = ParseLength(shortString);
    if (unit == 'd') return date.Date().AddDays(count);
    return unit == 'w' ? CalculateNextNthMonday(date.Date(), count) : CalculateNextNthMonth(date.Date(), count);
}

DateTime TimeHelper::CalculateNextNthMonday(DateTime baseDate, int weeks) {
    const int toMonday = (8 - baseDate.DayOfWeek()) % 7;
    return baseDate.AddDays((toMonday ? toMonday : 7) + 7.0 * (weeks - 1));
}

DateTime TimeHelper::CalculateNextNthMonth(DateTime baseDate, int months) {
    return GetFirstDateOfMonth(baseDate).AddMonths(months);
}

bool RefreshDateHelper::ShouldRefresh(const std::string& key, int resetHour, int resetMinute,
                                      const std::function<bool()>& callback) {
    const DateTime* const due = Refreshes().Find(key);
    if (due && Clock::UtcNow() <= *due) return false;
    if (callback && !callback()) return false;
    SetRefresh(key, resetHour, resetMinute);
    return true;
}

void RefreshDateHelper::SetRefresh(const std::string& key, int resetHour, int resetMinute) {
    const DateTime now = Clock::UtcNow();
    const DateTime today = now.Date().AddMinutes(resetHour * 60 + resetMinute);
    Refreshes().Set(key, now > today ? today.AddDays(1) : today);
}

DateTime RefreshDateHelper::GetRefresh(const std::string& key) { return Refreshes().Get(key); }

bool RefreshDateHelper::IsExists(const std::string& key) { return Refreshes().Contains(key); }

}  // namespace SharedModel
