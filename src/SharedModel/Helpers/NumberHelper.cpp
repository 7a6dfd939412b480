#include "SharedModel/Helpers/NumberHelper.h"

#include <algorithm>
#include <cmath>

#include "Core/DecimalSign.h"
#include "Core/Numbers.h"
#include "Core/Strings.h"

namespace SharedModel {

std::string NumberHelper::ToFormattedString(int64_t number, bool useAcronym) {
    struct Scale {
        int64_t Unit;
        const char *Acronym, *Word;
    };
    static constexpr Scale scales[] = {{1'000'000'000'000, "t", " Trillion"},
                                       {1'000'000'000, "b", " Billion"},
                                       {1'000'000, "m", " Million"},
                                       {1'000, "k", " Thousand"}};
    for (const Scale& scale : scales) {
        if (number < scale.Unit) continue;
        const int64_t whole = number / scale.Unit, tenth = number % scale.Unit / (scale.Unit / 10);
        const std::string digits =
            std::to_string(whole) + (tenth && whole <= 99 ? Core::DecimalSign + std::to_string(tenth) : "");
        return digits + (useAcronym ? scale.Acronym : scale.Word);
    }
    return std::to_string(number);
}

std::string NumberHelper::ToFormattedString(double number, bool useAcronym) {
    if (std::fabs(number) < 1) return Core::FormatNumber(number, "0.##");
    return ToFormattedString(static_cast<int64_t>(number), useAcronym);
}

// By the region of the device's locale, such as "en_US.UTF-8".
static bool CountsInMiles() {
    for (const char* name : {"LC_ALL", "LC_MEASUREMENT", "LANG"}) {
        const char* const value = std::getenv(name);
        if (!value || !*value) continue;
        const std::string_view locale = value, region = locale.substr(std::min(locale.find('_'), locale.size()));
        return region.starts_with("_US") || region.starts_with("_LR") || region.starts_with("_MM");
    }
    return false;
}

// ---- Named, but read by nobody ----

std::string NumberHelper::ToAlphabetString(int number, bool isCaps) {
    return std::string(1, static_cast<char>((isCaps ? 'A' : 'a') + std::clamp(number, 1, 26) - 1));
}

std::string NumberHelper::ToDistanceString(double kilometres) {
    const auto written = [](double number) {
        return Core::ReplaceAll(Core::ShortestDouble(number), ".", Core::DecimalSign);
    };
    if (CountsInMiles()) return written(kilometres * 0.62137) + "mi";
    if (kilometres >= 1) return written(kilometres) + "km";
    return std::to_string(Core::CeilToInt(kilometres * 1000)) + "m";
}

}  // namespace SharedModel
