#pragma once
#include <algorithm>

#include "Core/Numbers.h"

namespace SharedModel {

// The rounding of most rules: up when the fraction is above 0.49999.
struct RoundingHelper {
    static double RoundDouble(double value, int digits) { return Core::RoundDouble(value, digits); }
    static int ConvertDoubleToInt(double value) { return Core::ConvertDoubleToInt(value); }
    static int ConvertDoubleToIntNoLessThanX(double value, int min) { return std::max(ConvertDoubleToInt(value), min); }
    // The decimal digits of a whole number.
    static int Count(int value);
};

// 1.25 and 25 %.
struct ModifierHelper {
    static int ConvertMultiplierToPercentage(double multiplier) {
        return Core::ConvertDoubleToInt((multiplier - 1) * 100);
    }

    // ---- Named, but read by nobody ----
    static double ConvertPercentageToMultiplier(double percentage) { return percentage / 100 + 1; }
};

}  // namespace SharedModel
