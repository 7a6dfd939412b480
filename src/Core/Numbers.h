#pragma once
#include <climits>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// Every way in which this game turns a fraction into a whole number, reads a number and writes one. Which of them a
// rule uses is part of the rule.
namespace Core {

// Cuts toward zero; anything outside the range, infinities and NaN included, gives the smallest int.
inline int ToInt32(double value) {
    return value > -2147483649.0 && value < 2147483648.0 ? static_cast<int>(value) : INT_MIN;
}
// Rounds up when the fraction is above 0.49999, else down: 2.5 gives 3, -2.5 gives -2, 2.49999 gives 2.
int ConvertDoubleToInt(double value);
// The same rule at a number of decimal digits.
double RoundDouble(double value, int digits);
// Halves go away from zero, at a number of decimal digits.
double RoundAway(double value, int digits = 0);
// Halves go to the even neighbour, at a number of decimal digits.
double RoundHalfEven(double value, int digits = 0);
int FloorToInt(double value);
int CeilToInt(double value);
// For sums and products that may leave the range of int.
int ClampToInt32(int64_t value);

// A number is white space, a sign and digits; anything else is a FormatError, one outside the range an OverflowError.
int ParseInt(std::string_view text);
std::optional<int> TryParseInt(std::string_view text);
std::optional<int64_t> TryParseInt64(std::string_view text);
// With decimal point, exponent and thousands commas: "1,5" is 15.
double ParseDouble(std::string_view text);
std::optional<double> TryParseDouble(std::string_view text);

// The shortest digits that read back as the same number, without a trailing ".0".
std::string ShortestDouble(double value);
std::string ShortestFloat(float value);
// A number in a pattern: "0.##", "#,0", "00", or a letter with a digit count: "D2", "F1", "N0", "X8", "P0".
std::string FormatNumber(double value, std::string_view pattern);
std::string FormatNumber(int64_t value, std::string_view pattern);

}  // namespace Core
