#pragma once
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Core {

// A stretch of time in ticks of 100 ns.
struct TimeSpan {
    int64_t Ticks = 0;

    static constexpr int64_t TicksPerSecond = 10'000'000;
    static constexpr TimeSpan FromSeconds(double seconds) { return {static_cast<int64_t>(seconds * TicksPerSecond)}; }
    static constexpr TimeSpan FromMinutes(double minutes) { return FromSeconds(minutes * 60); }
    static constexpr TimeSpan FromHours(double hours) { return FromSeconds(hours * 3600); }
    static constexpr TimeSpan FromDays(double days) { return FromSeconds(days * 86400); }

    constexpr double TotalSeconds() const { return static_cast<double>(Ticks) / TicksPerSecond; }
    constexpr double TotalMinutes() const { return TotalSeconds() / 60; }
    constexpr double TotalHours() const { return TotalSeconds() / 3600; }
    constexpr double TotalDays() const { return TotalSeconds() / 86400; }
    // The whole parts, each without the larger ones.
    constexpr int Days() const { return static_cast<int>(Ticks / TicksPerSecond / 86400); }
    constexpr int Hours() const { return static_cast<int>(Ticks / TicksPerSecond / 3600 % 24); }
    constexpr int Minutes() const { return static_cast<int>(Ticks / TicksPerSecond / 60 % 60); }
    constexpr int Seconds() const { return static_cast<int>(Ticks / TicksPerSecond % 60); }

    constexpr TimeSpan Absolute() const { return {Ticks < 0 ? -Ticks : Ticks}; }
    constexpr TimeSpan operator-() const { return {-Ticks}; }
    constexpr TimeSpan operator+(TimeSpan other) const { return {Ticks + other.Ticks}; }
    constexpr TimeSpan operator-(TimeSpan other) const { return {Ticks - other.Ticks}; }
    constexpr auto operator<=>(const TimeSpan&) const = default;
};

enum class DateKind : uint8_t { Unspecified, Utc, Local };

// A date and time from year 1 to 9999 in ticks of 100 ns, with the zone that it was given in. Comparing and subtracting
// look only at the ticks.
class DateTime {
public:
    constexpr DateTime() = default;
    constexpr explicit DateTime(int64_t ticks, DateKind kind = DateKind::Unspecified) : _ticks(ticks), _kind(kind) {}
    static DateTime Of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
                       DateKind kind = DateKind::Utc);
    static DateTime FromUnixMilliseconds(int64_t milliseconds);
    static constexpr int64_t UnixEpochTicks = 621'355'968'000'000'000;
    static const DateTime Min, Max;

    constexpr int64_t Ticks() const { return _ticks; }
    constexpr DateKind Kind() const { return _kind; }
    int Year() const { return Calendar().Year; }
    int Month() const { return Calendar().Month; }
    int Day() const { return Calendar().Day; }
    constexpr TimeSpan TimeOfDay() const { return {_ticks % TimeSpan::FromDays(1).Ticks}; }
    constexpr int Hour() const { return TimeOfDay().Hours(); }
    constexpr int Minute() const { return TimeOfDay().Minutes(); }
    constexpr int Second() const { return TimeOfDay().Seconds(); }
    // 0 is Sunday.
    constexpr int DayOfWeek() const { return static_cast<int>((_ticks / TimeSpan::FromDays(1).Ticks + 1) % 7); }
    constexpr DateTime Date() const { return DateTime(_ticks - TimeOfDay().Ticks, _kind); }
    // Seconds since 1970 by the date's own reading, without a conversion of zone.
    constexpr double UnixSeconds() const {
        return static_cast<double>(_ticks - UnixEpochTicks) / TimeSpan::TicksPerSecond;
    }

    // Moves by whole months; a day that the month lacks becomes its last.
    DateTime AddMonths(int months) const;
    DateTime AddDays(double days) const { return *this + TimeSpan::FromDays(days); }
    DateTime AddHours(double hours) const { return *this + TimeSpan::FromHours(hours); }
    DateTime AddMinutes(double minutes) const { return *this + TimeSpan::FromMinutes(minutes); }
    DateTime AddSeconds(double seconds) const { return *this + TimeSpan::FromSeconds(seconds); }
    // A date of unspecified zone counts as local.
    DateTime ToUtc() const;
    DateTime ToLocal() const;

    // A pattern of yyyy, MM, MMM, dd, HH, mm, ss, fff and plain characters.
    std::string ToString(std::string_view pattern) const;
    // ISO 8601 with up to seven fraction digits, or always seven, and the zone: "Z", an offset or nothing.
    std::string ToIso(bool allDigits = false) const;

    // Reads ISO 8601 and keeps the zone as written.
    static std::optional<DateTime> TryParseIso(std::string_view text);
    static std::optional<DateTime> TryParse(std::string_view text, std::string_view pattern, DateKind kind);

    constexpr DateTime operator+(TimeSpan span) const { return DateTime(Clamp(_ticks, span.Ticks), _kind); }
    constexpr DateTime operator-(TimeSpan span) const { return DateTime(Clamp(_ticks, -span.Ticks), _kind); }
    constexpr TimeSpan operator-(DateTime other) const { return {_ticks - other._ticks}; }
    constexpr auto operator<=>(DateTime other) const { return _ticks <=> other._ticks; }
    constexpr bool operator==(DateTime other) const { return _ticks == other._ticks; }

private:
    static constexpr int64_t MaxTicks = 3'155'378'975'999'999'999;
    static constexpr int64_t Clamp(int64_t ticks, int64_t span) {
        if (span > MaxTicks - ticks) return MaxTicks;
        return span < -ticks ? 0 : ticks + span;
    }
    struct YearMonthDay {
        int Year, Month, Day;
    };
    YearMonthDay Calendar() const;

    int64_t _ticks = 0;
    DateKind _kind = DateKind::Unspecified;
};

inline constexpr DateTime DateTime::Min{0};
inline constexpr DateTime DateTime::Max{DateTime::MaxTicks};

}  // namespace Core
