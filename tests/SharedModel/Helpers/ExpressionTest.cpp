/*
 * Feeds text to the expression parser and checks what comes back: a truth value from Parse, a
 * number from ParseNumber, or the message of an exception. Words get their values from a callback
 * that runs at evaluation, so a parsed expression can be evaluated again later with other answers.
 * The tables pin down precedence, spelling variants and rounding. The last tests cover broken,
 * very deep and very long texts.
 */
#include "SharedModel/Helpers/Expression.h"

#include <gtest/gtest.h>

#include "Core/Clock.h"

namespace SharedModel {

// Some words with values, and item:123, of which there are 5.
static std::optional<double> ValueOf(const Expression::Word& word) {
    // Names arrive here in lower case, whatever the text used: "ShipLevel => 5" holds only because
    // it is looked up as shiplevel.
    if (word.Name == "one") return 1;
    if (word.Name == "shiplevel") return 5;
    if (word.Name == "half") return 0.5;
    if (word.Name == "item") return word.Id == 123 ? 5 : 0;
    if (word.Name == "korrin") return 250;
    if (word.Name == "mission") return word.Id == 7;
    // A word written without a number has Id 0, so avgpack is 100 and "102 == avgpack + 2" holds.
    if (word.Name == "avgpack") return 100 + word.Id;
    // No value is not the same as zero: the comparison drops out of its group, so "xp > 5" alone
    // holds while "shiplevel >= 6 || xp < 5" is left with its false half.
    if (word.Name == "xp") return std::nullopt;
    return 0;
}

// A result above zero counts as true, so half holds and -1 does not. "And" binds tighter than
// "xor", and "xor" tighter than "or": "one xor one and nothing" is 1 xor 0. Here ^ means xor and
// binds looser than a comparison, which makes "2^3 > 9" true as 2 xor (3 > 9). "Not" takes only
// the value next to it: "not half > 1" compares 0 with 1.
TEST(Expression, TellsWhetherAConditionHolds) {
    const struct {
        const char* Text;
        bool Result;
    } cases[] = {
        {"shiplevel >= 5 && item:123 > 0", true},
        {"shiplevel > 5 || item:124 > 0", false},
        {"ShipLevel => 5 AND Korrin =< 250", true},
        {"shiplevel=5", true},
        {"shiplevel != 5", false},
        // precedence
        {"one || one && nothing", true},
        {"(one || one) && nothing", false},
        {"one or one xor one", true},
        {"one xor one and nothing", true},
        {"one ^ one ^ one", true},
        {"!nothing && one", true},
        {"not one || one", true},
        {"not half > 1", false},
        {"!nothing + 1 > 1", true},
        {"not(one)", false},
        {"2^3 > 9", true},
        {"(2^3) > 9", false},
        {"one > nothing == one", true},
        {"2 + 3 * 2 >= 8", true},
        // numbers alone
        {"5", true},
        {"0", false},
        {"-1", false},
        {"half", true},
        {"true && !false", true},
        // clauses
        {"item:123x5", true},
        {"item:123x6", false},
        {"item:123>=6", false},
        {"Item: 123 X 5", true},
        {"item:123>0", true},
        {"korrin:250 && !korrin:251", true},
        {"mission:7", true},
        {"mission:8", false},
        {"102 == avgpack + 2", true},
        {"avgpack-1 == 99", true},
        // calls
        {"or(shiplevel > 5, max(1, 2) > 1)", true},
        {"nothing or (one)", true},
        {"floor(2.5) > 2", false},
        {"foo(3) > 2", true},
        {"foo (3) > 2", true},
        // what is missing between connectors is left out
        {"one && && one &&", true},
        {"&&", true},
        {"||", false},
        // a word without an answer takes its comparison away
        {"xp > 5", true},
        {"xp >= 100 && shiplevel >= 3", true},
        {"shiplevel >= 6 || xp < 5", false},
        {"shiplevel >= 3 && xp > 5 && item:9", false},
        {"{anything} == 0", true},
        {"one || isdebug", false},
        {"1e5 > 9", true},
    };
    for (const auto& [text, result] : cases) EXPECT_EQ(Expression::Parse(text)->GetResult(ValueOf), result) << text;
    // A blank text counts as met only through IsMet; Parse throws for " ", as the error table
    // below shows.
    EXPECT_TRUE(Expression::IsMet("", ValueOf));
    EXPECT_TRUE(Expression::IsMet("  ", ValueOf));
}

// ParseNumber reads ^ as a power that groups from the right: 2^3^2 is 2^9 = 512, not 64. Halves
// round to the even neighbour, mod keeps the sign of its first argument, and inverselerp stops at
// 1 where lerp runs on to 25. The random case is fixed at 5 + 1 + 1, since its ranges leave no
// other outcome.
TEST(Expression, Calculates) {
    const struct {
        const char* Text;
        double Result;
    } cases[] = {
        {"2 + 3 * 4 - 6 / 3", 12},
        {"10 - 4 - 3", 3},
        {"2 - -3", -1},
        {"-(3 - 1)", -2},
        {"49 / 49", 1},
        {"24 / 4 / 2", 3},
        {"2^3^2", 512},
        {"4, 5", 4},
        {"(1 + 2) >= 5", 0},
        {"2 + 1 >= 3", 1},
        {"2^3 > 9", 0},
        {"(korrin > 200) * 10", 10},
        {"2*!nothing", 2},
        {"floor(-2.5)", -3},
        {"ceiling(2.1)", 3},
        {"round(2.5)", 2},
        {"round(3.5)", 4},
        {"round(-2.5)", -2},
        {"min(2, 7) + max(2, 7) * 2", 16},
        {"ln(exp(2))", 2},
        {"log10(1000)", 3},
        {"sqrt(16)", 4},
        {"pow(2, 5)", 32},
        {"pow(2)", 1},
        {"mod(-7, 3)", -1},
        {"lerp(10, 20, 1.5)", 25},
        {"inverselerp(10, 20, 15)", 0.5},
        {"inverselerp(10, 20, 25)", 1},
        {"clamp(5, 0, 3)", 3},
        {"clamp01(-1)", 0},
        {"pi * r2d", 180},
        {"random(5, 5) + (random(2) < 2) + (random(10, 20) >= 10)", 7},
    };
    for (const auto& [text, result] : cases)
        EXPECT_DOUBLE_EQ(Expression::ParseNumber(text)->GetNumber(ValueOf), result) << text;
}

// Parsed before the clock is set, so the day must be read during GetResult. Both dates are
// Sundays, but the 8th fails dayofmonth <= 7.
TEST(Expression, KnowsTheDayAtEachEvaluation) {
    const auto isSunday = Expression::Parse("dayofweek == 0 && dayofmonth <= 7");
    Core::ManualClock clock(Core::DateTime::Of(2024, 9, 1));
    EXPECT_TRUE(isSunday->GetResult(ValueOf));
    clock.Now = clock.Now.AddDays(7);
    EXPECT_FALSE(isSunday->GetResult(ValueOf));
}

static std::string ErrorOf(std::string_view text) {
    try {
        // Evaluation belongs inside the try as well, so an error raised in either step is
        // reported. An empty return means that neither threw.
        Expression::Parse(text)->GetResult(ValueOf);
        return "";
    } catch (const std::exception& error) {
        return error.what();
    }
}

// Messages are compared letter by letter, double spaces included, and quote the text in lower
// case. Repeating == in a chain is an error, although the first test accepts > followed by ==.
TEST(Expression, TellsWhatIsWrongWithAText) {
    const struct {
        const char *Text, *Error;
    } cases[] = {
        {"a == b == c", "== operator needs an expression on either side"},
        {"> 3", "> operator needs an expression on either side"},
        {"a <=", "<= operator needs an expression on either side"},
        {"()", "Bracket not closed!"},
        {"(a", "Bracket not closed!"},
        {"{a", "Bracket not closed!"},
        {"{}", "Bracket not closed!"},
        {"a)", "Unexpected end / expression ->)"},
        {" ", "Unexpected end / expression ->"},
        {"2*-3", "Unexpected end / expression ->"},
        {"1e-5 > 0", "Unexpected end / expression ->1e"},
        {"(one) one", "Unexpected end / expression ->(one) one"},
        {"($B0;)", "Unexpected end / expression ->$b0;)"},
        {"(&0;)", "Unexpected end / expression ->&0;)"},
        {"inverselerp(1, 2)", "InverseLerp need 3 parameters."},
        {"one && Room: abc", "invalid requirement string  in substring  'room:abc'"},
        {"room:a>=2&&one", "Invalid requirement string in substring room:a>=2. a is not an int for designId"},
        {"room:4xb", "Invalid requirement string in substring room:4xb. b is not an int for quantity"},
    };
    for (const auto& [text, error] : cases) EXPECT_EQ(ErrorOf(text), error) << text;
}

TEST(Expression, SurvivesHostileTexts) {
    const auto repeat = [](std::string_view text, int times) {
        std::string result;
        for (int i = 0; i < times; ++i) result += text;
        return result;
    };
    // Each piece adds a level of nesting. At 20,000 levels the parser has to throw an ordinary
    // exception instead of exhausting the stack.
    for (const char* piece : {"(", "!", "2^", "foo(", "or(", "-(", "not not "})
        EXPECT_NE(ErrorOf(repeat(piece, 20'000) + "1" + repeat(")", 20'000)), "") << piece;
    // The depth limit lies somewhere from 30 to 200 brackets, and its message ends without the
    // arrow and the remaining text.
    EXPECT_EQ(ErrorOf(repeat("(", 200) + "1" + repeat(")", 200)), "Unexpected end / expression");
    // Length alone is harmless.
    EXPECT_EQ(ErrorOf(repeat("one && ", 20'000)), "");
    // A chain of operators adds no depth, and the operator left over at its end is tolerated.
    EXPECT_EQ(ErrorOf(repeat("1 + ", 20'000)), "");
    EXPECT_EQ(ErrorOf(repeat("(", 30) + "1" + repeat(")", 30)), "");
}

}  // namespace SharedModel
