#include "Core/Numbers.h"

#include <gtest/gtest.h>

#include <climits>
#include <cmath>

#include "Core/DecimalSign.h"
#include "Core/Errors.h"
#include "Core/Format.h"

namespace Core {

TEST(Numbers, RoundByTheirRules) {
    struct Case {
        double Value;
        int Cut, AboveHalf, Floor, Ceiling;
        double Away, Even;
    };
    const Case cases[] = {
        {2.5, 2, 3, 2, 3, 3, 2},      {-2.5, -2, -2, -3, -2, -3, -2}, {2.49999, 2, 2, 2, 3, 2, 2},
        {2.499995, 2, 3, 2, 3, 2, 2}, {3.5, 3, 4, 3, 4, 4, 4},        {-0.4, 0, 0, -1, 0, 0, 0},
        {-7, -7, -7, -7, -7, -7, -7},
    };
    for (const Case& c : cases) {
        EXPECT_EQ(ToInt32(c.Value), c.Cut) << c.Value;
        EXPECT_EQ(ConvertDoubleToInt(c.Value), c.AboveHalf) << c.Value;
        EXPECT_EQ(FloorToInt(c.Value), c.Floor) << c.Value;
        EXPECT_EQ(CeilToInt(c.Value), c.Ceiling) << c.Value;
        EXPECT_EQ(RoundAway(c.Value), c.Away) << c.Value;
        EXPECT_EQ(RoundHalfEven(c.Value), c.Even) << c.Value;
    }
    EXPECT_EQ(RoundDouble(2.345, 2), 2.35);
    EXPECT_EQ(RoundAway(0.125, 2), 0.13);
    EXPECT_EQ(RoundHalfEven(0.125, 2), 0.12);
    for (double outside : {3e9, -3e9, double{INFINITY}, -double{INFINITY}, std::nan("")})
        EXPECT_EQ(ToInt32(outside), INT_MIN) << outside;
    EXPECT_EQ(ToInt32(-2147483648.5), INT_MIN);
    EXPECT_EQ(ClampToInt32(3'000'000'000), INT_MAX);
}

TEST(Numbers, AreReadFromTexts) {
    const std::pair<const char*, int> whole[] = {{" +42\n", 42}, {"-7", -7}, {"-2147483648", INT_MIN}, {"007", 7}};
    for (const auto& [text, value] : whole) EXPECT_EQ(ParseInt(text), value) << text;
    for (const char* wrong : {"", " ", "+", "4 2", "4.0", "1,000", "0x10", "+-3", "1e3"})
        EXPECT_THROW(ParseInt(wrong), FormatError) << wrong;
    EXPECT_THROW(ParseInt("2147483648"), OverflowError);

    const std::pair<const char*, double> fractions[] = {
        {"1,5", 15}, {"1,234.5", 1234.5}, {" -.5 ", -0.5}, {"2e3", 2000}};
    for (const auto& [text, value] : fractions) EXPECT_EQ(ParseDouble(text), value) << text;
    for (const char* wrong : {"", "nan", "infinity", "1.5,0", "0x1p3", "1.2.3"})
        EXPECT_THROW(ParseDouble(wrong), FormatError) << wrong;
}

TEST(Numbers, AreWrittenInPatterns) {
    const struct {
        double Value;
        const char *Pattern, *Text;
    } cases[] = {
        {1234.5, "", "1234.5"}, {0.005, "0.##", "0.01"}, {0.004, "0.##", "0"},
        {-0.004, "0.##", "0"},  {1.5, "0.00", "1.50"},   {1.25, "0.0#", "1.25"},
        {2, "0.0#", "2.0"},     {5, "00", "05"},         {1234567.8, "#,0", "1,234,568"},
        {0, "#", ""},           {9.995, "F2", "10.00"},  {-1234.5, "N1", "-1,234.5"},
        {0.256, "P0", "26 %"},  {12, "~0 kg", "~12 kg"}, {1.005, "0.00", "1.01"},
    };
    for (const auto& [value, pattern, text] : cases) EXPECT_EQ(FormatNumber(value, pattern), text) << pattern;
    EXPECT_EQ(FormatNumber(int64_t{-7}, "D3"), "-007");
    EXPECT_EQ(FormatNumber(int64_t{255}, "X4"), "00FF");
    EXPECT_EQ(ShortestDouble(0.1 + 0.2), "0.30000000000000004");
    EXPECT_EQ(ShortestDouble(100000), "100000");
    EXPECT_EQ(ShortestFloat(0.1f), "0.1");
}

TEST(FormatNumber, WritesTheSignsOfTheLanguage) {
    DecimalSign = "٫", ThousandsSign = "٬";
    EXPECT_EQ(FormatNumber(-1234567.25, "#,0.##"), "-1٬234٬567٫25");
    DecimalSign = ".", ThousandsSign = ",";
}

TEST(FormatText, FillsPlacesAndLeavesStrangeOnes) {
    EXPECT_EQ(FormatText("{1} of {0:00}, {1}", 7, "two"), "two of 07, two");
    EXPECT_EQ(FormatText("{{0}} {2} {x} {", 1), "{0} {2} {x} {");
    for (const auto& [count, words] : {std::pair(1, "1 lamp"), {3, "3 lamps"}, {12, "12 lamp"}, {103, "103 lamps"}})
        EXPECT_EQ(FormatText("{0} {0:lamps|lamp}", count), words);
}

}  // namespace Core
