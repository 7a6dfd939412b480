/*
 * Checks how numbers are shortened and how distances are written in metric or imperial units,
 * depending on the region in the environment.
 */
#include "SharedModel/Helpers/NumberHelper.h"

#include <gtest/gtest.h>

#include "Core/DecimalSign.h"

namespace SharedModel {

// Shortened numbers are cut, not rounded, so 99,999 never reads as 100k; three digits before the
// point leave no decimal. Small numbers are rounded, and negative ones stay unshortened.
TEST(NumberHelper, ShortensNumbers) {
    struct {
        double Number;
        bool UseAcronym;
        const char* Text;
    } cases[] = {{999, true, "999"},         {1000, true, "1k"},      {1050, true, "1k"},
                 {1500, true, "1.5k"},       {99'999, true, "99.9k"}, {100'500, true, "100k"},
                 {-1500, true, "-1500"},     {0.456, true, "0.46"},   {2'500'000, false, "2.5 Million"},
                 {1e12, false, "1 Trillion"}};
    for (const auto& [number, useAcronym, text] : cases)
        EXPECT_EQ(NumberHelper::ToFormattedString(number, useAcronym), text);
}

TEST(NumberHelper, WritesDistancesAsTheRegionDoes) {
    const char* const all = std::getenv("LC_ALL");
    // Copied because setenv may invalidate the pointer from getenv.
    const std::string before = all ? all : "";
    setenv("LC_ALL", "de_DE.UTF-8", true);
    EXPECT_EQ(NumberHelper::ToDistanceString(2.5), "2.5km");
    // 12.3 metres are rounded up.
    EXPECT_EQ(NumberHelper::ToDistanceString(0.0123), "13m");
    setenv("LC_ALL", "en_US.UTF-8", true);
    EXPECT_EQ(NumberHelper::ToDistanceString(100), "62.137mi");
    Core::DecimalSign = ",";
    EXPECT_EQ(NumberHelper::ToDistanceString(100), "62,137mi");
    // Both settings are global to the process and would leak into later tests.
    Core::DecimalSign = ".";
    all ? setenv("LC_ALL", before.c_str(), true) : unsetenv("LC_ALL");
}

}  // namespace SharedModel
