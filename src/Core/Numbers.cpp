#include "Core/Numbers.h"

#include <charconv>
#include <climits>
#include <cmath>
#include <cstdio>
#include <cstdlib>

#include "Core/DecimalSign.h"
#include "Core/Errors.h"
#include "Core/Strings.h"

namespace Core {

static double RoundAboveHalf(double value) {
    const double floor = std::floor(value);
    return value > floor + 0.49999 ? std::ceil(value) : floor;
}

int ConvertDoubleToInt(double value) { return ToInt32(RoundAboveHalf(value)); }

// Nobody rounds to more digits.
static constexpr double PowersOfTen[] = {1, 1e1, 1e2, 1e3, 1e4, 1e5, 1e6, 1e7, 1e8, 1e9, 1e10};

double RoundDouble(double value, int digits) {
    const double power = PowersOfTen[digits];
    return RoundAboveHalf(value * power) / power;
}

double RoundAway(double value, int digits) {
    const double power = PowersOfTen[digits];
    return std::round(value * power) / power;
}

double RoundHalfEven(double value, int digits) {
    const double power = PowersOfTen[digits];
    return std::nearbyint(value * power) / power;
}

int FloorToInt(double value) { return ToInt32(std::floor(value)); }
int CeilToInt(double value) { return ToInt32(std::ceil(value)); }

int ClampToInt32(int64_t value) {
    return static_cast<int>(value < INT_MIN ? INT_MIN : value > INT_MAX ? INT_MAX : value);
}

// Reads the whole text as a number; a leading plus is allowed, which from_chars refuses.
template <class T>
static std::errc ParseWhole(std::string_view text, T& value) {
    text = Trim(text);
    if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error == std::errc::invalid_argument || end != text.data() + text.size()) return std::errc::invalid_argument;
    return error;
}

template <class T>
static T ParseOrThrow(std::string_view text) {
    T value{};
    const std::errc error = ParseWhole(text, value);
    if (error == std::errc::result_out_of_range) throw OverflowError("Number out of range: " + std::string(text));
    if (error != std::errc()) throw FormatError("Not a number: " + std::string(text));
    return value;
}

template <class T>
static std::optional<T> TryParse(std::string_view text) {
    T value{};
    return ParseWhole(text, value) == std::errc() ? std::optional(value) : std::nullopt;
}

int ParseInt(std::string_view text) { return ParseOrThrow<int>(text); }
std::optional<int> TryParseInt(std::string_view text) { return TryParse<int>(text); }
std::optional<int64_t> TryParseInt64(std::string_view text) { return TryParse<int64_t>(text); }

std::optional<double> TryParseDouble(std::string_view text) {
    const std::string_view trimmed = Trim(text);
    const size_t point = trimmed.find('.');
    std::string digits;
    for (size_t i = 0; i < trimmed.size(); ++i) {
        if (trimmed[i] != ',') digits += trimmed[i];
        else if (i == 0 || i > point) return std::nullopt;
    }
    // Words such as "nan" and "inf" are no numbers here.
    if (digits.find_first_not_of("0123456789+-.eE") != std::string::npos) return std::nullopt;
    return TryParse<double>(digits);
}

double ParseDouble(std::string_view text) {
    if (const std::optional<double> value = TryParseDouble(text)) return *value;
    throw FormatError("Not a number: " + std::string(text));
}

template <class T>
static std::string Shortest(T value) {
    char buffer[32];
    // Left to itself the library writes 100000 as 1e+05.
    const T size = std::fabs(value);
    const auto format = size >= T(1e-5) && size < T(1e15) ? std::chars_format::fixed : std::chars_format::general;
    return {buffer, std::to_chars(buffer, buffer + sizeof buffer, value, format).ptr};
}

std::string ShortestDouble(double value) { return Shortest(value); }
std::string ShortestFloat(float value) { return Shortest(value); }

namespace {

// A number as decimal digits, of which the first `Point` stand before the decimal point.
struct Decimal {
    std::string Digits;
    int Point = 0;

    // Fifteen significant digits are all that a double surely holds.
    explicit Decimal(double magnitude) {
        char buffer[32];
        std::snprintf(buffer, sizeof buffer, "%.14e", magnitude);
        Digits = std::string(1, buffer[0]) + std::string(buffer + 2, 14);
        Point = std::atoi(buffer + 17) + 1;
    }
    explicit Decimal(uint64_t magnitude) : Digits(std::to_string(magnitude)), Point(static_cast<int>(Digits.size())) {}

    // Halves go up.
    void RoundTo(int decimals) {
        const int keep = Point + decimals;
        if (keep >= static_cast<int>(Digits.size())) return;
        if (keep < 0) {
            Digits = "0", Point = 1;
            return;
        }
        const bool up = Digits[keep] >= '5';
        Digits.resize(keep);
        if (!up) return;
        int at = keep - 1;
        while (at >= 0 && Digits[at] == '9') Digits[at--] = '0';
        if (at >= 0) ++Digits[at];
        else Digits.insert(Digits.begin(), '1'), ++Point;
    }
    char At(int place) const { return place >= 0 && place < static_cast<int>(Digits.size()) ? Digits[place] : '0'; }
    bool IsZero() const { return Digits.find_first_not_of('0') == std::string::npos; }
    std::string Whole(int atLeast) const {
        std::string whole;
        for (int i = 0; i < Point; ++i) whole += At(i);
        const size_t first = whole.find_first_not_of('0');
        whole.erase(0, first);
        if (static_cast<int>(whole.size()) < atLeast) whole.insert(0, atLeast - whole.size(), '0');
        return whole;
    }
    std::string Fraction(int atLeast, int atMost) const {
        std::string fraction;
        for (int i = 0; i < atMost; ++i) fraction += At(Point + i);
        while (static_cast<int>(fraction.size()) > atLeast && fraction.back() == '0') fraction.pop_back();
        return fraction;
    }
};

std::string GroupThousands(std::string whole) {
    for (int at = static_cast<int>(whole.size()) - 3; at > 0; at -= 3) whole.insert(at, ThousandsSign);
    return whole;
}

std::string Compose(Decimal number, bool negative, int whole, int atLeast, int atMost, bool group) {
    number.RoundTo(atMost);
    std::string text = number.Whole(whole);
    if (group) text = GroupThousands(std::move(text));
    if (const std::string fraction = number.Fraction(atLeast, atMost); !fraction.empty())
        text += DecimalSign + fraction;
    return negative && !number.IsZero() ? "-" + text : text;
}

std::string FormatCustom(const Decimal& number, bool negative, std::string_view pattern) {
    const size_t first = pattern.find_first_of("0#");
    if (first == std::string_view::npos) return std::string(pattern);
    const size_t last = std::min(pattern.find_first_not_of("0#.,", first), pattern.size());
    const std::string_view core = pattern.substr(first, last - first);
    const size_t point = std::min(core.find('.'), core.size());
    int whole = 0, atLeast = 0, atMost = 0;
    bool group = false, started = false;
    for (size_t i = 0; i < core.size(); ++i) {
        if (i < point) {
            started |= core[i] == '0';
            whole += started && core[i] != ',';
            group |= core[i] == ',';
        } else if (core[i] == '0' || core[i] == '#') {
            ++atMost;
            if (core[i] == '0') atLeast = atMost;
        }
    }
    const std::string text = Compose(number, negative, whole, atLeast, atMost, group);
    const bool minus = text.starts_with('-');
    return (minus ? "-" : "") + std::string(pattern.substr(0, first)) + text.substr(minus) +
           std::string(pattern.substr(last));
}

std::string Format(const Decimal& number, bool negative, std::string_view pattern) {
    const char letter = pattern.empty() ? 'G' : UpperChar(pattern[0]);
    const std::optional<int> count = pattern.size() > 1 ? TryParseInt(pattern.substr(1)) : std::nullopt;
    if (pattern.size() <= 1 || count) {
        switch (letter) {
            case 'D': return Compose(number, negative, count.value_or(1), 0, 0, false);
            case 'F': return Compose(number, negative, 1, count.value_or(2), count.value_or(2), false);
            case 'N': return Compose(number, negative, 1, count.value_or(2), count.value_or(2), true);
            case 'P': {
                Decimal percent = number;
                percent.Point += 2;
                return Compose(percent, negative, 1, count.value_or(2), count.value_or(2), true) + " %";
            }
            default: break;
        }
    }
    return FormatCustom(number, negative, pattern);
}

}  // namespace

std::string FormatNumber(double value, std::string_view pattern) {
    if (pattern.empty() || !std::isfinite(value)) return ShortestDouble(value);
    return Format(Decimal(std::fabs(value)), value < 0, pattern);
}

std::string FormatNumber(int64_t value, std::string_view pattern) {
    if (pattern.empty()) return std::to_string(value);
    if (pattern[0] == 'X' || pattern[0] == 'x') {
        char buffer[32];
        const int digits = TryParseInt(pattern.substr(1)).value_or(1);
        std::snprintf(buffer, sizeof buffer, pattern[0] == 'X' ? "%0*llX" : "%0*llx", std::min(digits, 30),
                      static_cast<unsigned long long>(value));
        return buffer;
    }
    return Format(Decimal(value < 0 ? 0 - static_cast<uint64_t>(value) : static_cast<uint64_t>(value)), value < 0,
                  pattern);
}

}  // namespace Core
