#include "Core/DateTime.h"

#include <algorithm>
#include <chrono>
#include <ctime>

#include "Core/Strings.h"

namespace Core {

static constexpr int64_t TicksPerDay = TimeSpan::FromDays(1).Ticks;

static int64_t DaysSinceYearOne(int year, int month, int day) {
    using namespace std::chrono;
    const sys_days date = std::chrono::year(year) / month / day;
    return date.time_since_epoch().count() + DateTime::UnixEpochTicks / TicksPerDay;
}

static int DaysOfMonth(int year, int month) {
    using namespace std::chrono;
    return static_cast<int>(static_cast<unsigned>((std::chrono::year(year) / month / last).day()));
}

DateTime DateTime::Of(int year, int month, int day, int hour, int minute, int second, DateKind kind) {
    const int64_t seconds = hour * 3600 + minute * 60 + second;
    return DateTime(DaysSinceYearOne(year, month, day) * TicksPerDay + seconds * TimeSpan::TicksPerSecond, kind);
}

DateTime DateTime::FromUnixMilliseconds(int64_t milliseconds) {
    const int64_t limit = MaxTicks / 10'000;
    return DateTime(UnixEpochTicks, DateKind::Utc) + TimeSpan{std::clamp(milliseconds, -limit, limit) * 10'000};
}

DateTime::YearMonthDay DateTime::Calendar() const {
    using namespace std::chrono;
    const year_month_day date{sys_days(days(_ticks / TicksPerDay - UnixEpochTicks / TicksPerDay))};
    return {static_cast<int>(date.year()), static_cast<int>(static_cast<unsigned>(date.month())),
            static_cast<int>(static_cast<unsigned>(date.day()))};
}

DateTime DateTime::AddMonths(int months) const {
    const YearMonthDay date = Calendar();
    const int64_t total = static_cast<int64_t>(date.Year) * 12 + date.Month - 1 + months;
    if (total < 12) return DateTime(0, _kind);
    if (total >= 120'000) return DateTime(MaxTicks, _kind);
    const int year = static_cast<int>(total / 12), month = static_cast<int>(total % 12) + 1;
    return Of(year, month, std::min(date.Day, DaysOfMonth(year, month)), 0, 0, 0, _kind) + TimeOfDay();
}

// The device's offset from UTC at a moment.
static TimeSpan LocalOffset(int64_t utcTicks) {
    const std::time_t seconds = (utcTicks - DateTime::UnixEpochTicks) / TimeSpan::TicksPerSecond;
    std::tm local{};
    return localtime_r(&seconds, &local) ? TimeSpan::FromSeconds(static_cast<double>(local.tm_gmtoff)) : TimeSpan{};
}

DateTime DateTime::ToUtc() const {
    if (_kind == DateKind::Utc) return *this;
    const TimeSpan guess = LocalOffset(_ticks);
    return DateTime((*this - LocalOffset((*this - guess)._ticks))._ticks, DateKind::Utc);
}

DateTime DateTime::ToLocal() const {
    if (_kind == DateKind::Local) return *this;
    return DateTime((*this + LocalOffset(_ticks))._ticks, DateKind::Local);
}

static void AppendDigits(std::string& text, int64_t value, int digits) {
    const size_t start = text.size();
    text.resize(start + digits);
    for (int i = digits - 1; i >= 0; --i, value /= 10) text[start + i] = static_cast<char>('0' + value % 10);
}

static constexpr const char* MonthNames[] = {"Jan", "Feb", "Mar", "Apr", "May", "Jun",
                                             "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};

std::string DateTime::ToString(std::string_view pattern) const {
    const YearMonthDay date = Calendar();
    std::string text;
    for (size_t at = 0; at < pattern.size();) {
        const char c = pattern[at];
        const size_t length = std::min(pattern.find_first_not_of(c, at), pattern.size()) - at;
        at += length;
        const int digits = static_cast<int>(length);
        if (c == 'y') AppendDigits(text, date.Year, digits);
        else if (c == 'M' && digits == 3) text += MonthNames[date.Month - 1];
        else if (c == 'M') AppendDigits(text, date.Month, 2);
        else if (c == 'd') AppendDigits(text, date.Day, 2);
        else if (c == 'H') AppendDigits(text, Hour(), 2);
        else if (c == 'm') AppendDigits(text, Minute(), 2);
        else if (c == 's') AppendDigits(text, Second(), 2);
        else if (c == 'f') AppendDigits(text, _ticks % TimeSpan::TicksPerSecond / 10'000, 3);
        else text.append(length, c);
    }
    return text;
}

std::string DateTime::ToIso(bool allDigits) const {
    const YearMonthDay date = Calendar();
    std::string text;
    text.reserve(34);
    AppendDigits(text, date.Year, 4);
    text += '-';
    AppendDigits(text, date.Month, 2);
    text += '-';
    AppendDigits(text, date.Day, 2);
    text += 'T';
    AppendDigits(text, Hour(), 2);
    text += ':';
    AppendDigits(text, Minute(), 2);
    text += ':';
    AppendDigits(text, Second(), 2);
    if (const int64_t fraction = _ticks % TimeSpan::TicksPerSecond; fraction || allDigits) {
        text += '.';
        AppendDigits(text, fraction, 7);
        while (!allDigits && text.back() == '0') text.pop_back();
    }
    if (_kind == DateKind::Utc) text += 'Z';
    if (_kind == DateKind::Local) {
        const TimeSpan offset = *this - ToUtc();
        text += offset.Ticks < 0 ? '-' : '+';
        AppendDigits(text, offset.Absolute().Hours(), 2);
        text += ':';
        AppendDigits(text, offset.Absolute().Minutes(), 2);
    }
    return text;
}

namespace {

// Takes numbers and signs from the front of a date's text.
struct Scanner {
    std::string_view Rest;

    bool Take(char c) { return !Rest.empty() && Rest[0] == c && (Rest.remove_prefix(1), true); }
    bool Number(size_t digits, int least, int most, int& value) {
        if (Rest.size() < digits) return false;
        value = 0;
        for (size_t i = 0; i < digits; ++i) {
            if (!IsDigit(Rest[i])) return false;
            value = value * 10 + (Rest[i] - '0');
        }
        Rest.remove_prefix(digits);
        return value >= least && value <= most;
    }
};

}  // namespace

std::optional<DateTime> DateTime::TryParseIso(std::string_view text) {
    Scanner scan{text};
    int year, month, day, hour = 0, minute = 0, second = 0;
    if (!scan.Number(4, 1, 9999, year) || !scan.Take('-') || !scan.Number(2, 1, 12, month) || !scan.Take('-') ||
        !scan.Number(2, 1, DaysOfMonth(year, month), day))
        return std::nullopt;
    int64_t fraction = 0;
    if (scan.Take('T') || scan.Take(' ')) {
        if (!scan.Number(2, 0, 23, hour) || !scan.Take(':') || !scan.Number(2, 0, 59, minute)) return std::nullopt;
        if (scan.Take(':') && !scan.Number(2, 0, 59, second)) return std::nullopt;
        if (scan.Take('.')) {
            int64_t unit = TimeSpan::TicksPerSecond / 10;
            if (scan.Rest.empty() || !IsDigit(scan.Rest[0])) return std::nullopt;
            for (; !scan.Rest.empty() && IsDigit(scan.Rest[0]); scan.Rest.remove_prefix(1), unit /= 10)
                fraction += (scan.Rest[0] - '0') * unit;
        }
    }
    DateTime date = Of(year, month, day, hour, minute, second, DateKind::Unspecified) + TimeSpan{fraction};
    if (scan.Take('Z')) {
        date._kind = DateKind::Utc;
    } else if (!scan.Rest.empty()) {
        const bool west = scan.Rest[0] == '-';
        int hours, minutes;
        if ((!scan.Take('+') && !scan.Take('-')) || !scan.Number(2, 0, 14, hours) || !scan.Take(':') ||
            !scan.Number(2, 0, 59, minutes))
            return std::nullopt;
        const TimeSpan offset = TimeSpan::FromMinutes(hours * 60 + minutes);
        date = DateTime((west ? date + offset : date - offset)._ticks, DateKind::Utc).ToLocal();
    }
    return scan.Rest.empty() ? std::optional(date) : std::nullopt;
}

std::optional<DateTime> DateTime::TryParse(std::string_view text, std::string_view pattern, DateKind kind) {
    Scanner scan{text};
    int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0, milliseconds = 0;
    for (size_t at = 0; at < pattern.size();) {
        const char c = pattern[at];
        const size_t length = std::min(pattern.find_first_not_of(c, at), pattern.size()) - at;
        at += length;
        bool read = true;
        if (c == 'y') read = scan.Number(length, 1, 9999, year);
        else if (c == 'M') read = scan.Number(length, 1, 12, month);
        else if (c == 'd') read = scan.Number(length, 1, 31, day);
        else if (c == 'H') read = scan.Number(length, 0, 23, hour);
        else if (c == 'm') read = scan.Number(length, 0, 59, minute);
        else if (c == 's') read = scan.Number(length, 0, 59, second);
        else if (c == 'f') read = scan.Number(length, 0, 999, milliseconds);
        else
            for (size_t i = 0; i < length && read; ++i) read = scan.Take(c);
        if (!read) return std::nullopt;
    }
    if (!scan.Rest.empty() || day > DaysOfMonth(year, month)) return std::nullopt;
    return Of(year, month, day, hour, minute, second, kind) + TimeSpan{milliseconds * 10'000};
}

}  // namespace Core
