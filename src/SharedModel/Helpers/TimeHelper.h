#pragma once
#include <functional>

#include "SharedModel/BaseModel.h"

namespace SharedModel {

// Times by the device's own clock, and steps in the calendar: for the plans of tournaments and sales. Screens go by the
// server's clock, see DateTimeHelper.
struct TimeHelper {
    // "2 days, 3 hours 5 minutes ago".
    static std::string DisplayTime(DateTime lastPlayedTime);
    // The hours and minutes between the two, translated: "3 hours and 5 minutes". Whole days are not counted.
    static std::string DisplayTime(DateTime from, DateTime to);

    // ---- Named, but read by nobody ----
    static double CalculateTotalDays(DateTime start);
    static double CalculateTotalHours(DateTime start);
    static double CalculateTotalMinutes(DateTime start);
    // Where ammunition is built a start in the future counts as 0; everywhere else only the distance counts.
    static double CalculateTotalSeconds(DateTime start, bool buildAmmo);
    static double CalculateTotalSecondsBetween2Dates(DateTime start, DateTime end, bool buildAmmo);
    static double CalculateTotalDayssBetween2Dates(DateTime start, DateTime end);
    static int64_t GetCurrentUnixTimestampMillis();
    static int64_t GetAMonthAgoUnixTimestampMillis();  // 30 days
    static int64_t UnixTimeAMonthAgo();                // 28 days
    static int64_t GetCurrentUnixTimestampSeconds();
    static double GetUnixTimestampSeconds(DateTime date) { return date.UnixSeconds(); }
    static DateTime DateTimeFromUnixTimestampMillis(int64_t milliseconds);
    static DateTime DateTimeFromUnixTimestampSeconds(int64_t seconds);
    static DateTime GetFirstDateOfMonth(DateTime date);
    static DateTime GetLastWeekdayOfMonth(DateTime date, int dayOfWeek);
    // So many days before the next month.
    static DateTime GetQualifyingDate(int finalTournamentDays);
    // Moves by a text such as "1d", "2w" or "3m".
    static DateTime AddShortString(DateTime date, std::string_view shortString);
    // The same as the length of a schedule, whose weeks end on Mondays and whose months end with the month.
    static DateTime ScheduleEndForTimeString(DateTime date, std::string_view shortString);
    static DateTime CalculateNextNthMonday(DateTime baseDate, int weeks);
    static DateTime CalculateNextNthMonth(DateTime baseDate, int months);
};

// Things that happen once a day at a certain time, by key. Nothing of it outlives the program.
struct RefreshDateHelper {
    // ---- Named, but read by nobody ----
    // True at most once between two refreshes; a callback can put it off by answering false.
    static bool ShouldRefresh(const std::string& key, int resetHour, int resetMinute,
                              const std::function<bool()>& callback = nullptr);
    static void SetRefresh(const std::string& key, int resetHour, int resetMinute);
    static DateTime GetRefresh(const std::string& key);
    static bool IsExists(const std::string& key);
};

}  // namespace SharedModel
