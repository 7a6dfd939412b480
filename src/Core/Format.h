#pragma once
#include <string>
#include <string_view>

#include "Core/Text.h"

namespace Core {

// One value put into a text.
class FormatArgument {
public:
    FormatArgument(int value) : _kind(Kind::Whole), _whole(value) {}
    FormatArgument(long value) : _kind(Kind::Whole), _whole(value) {}
    FormatArgument(long long value) : _kind(Kind::Whole), _whole(value) {}
    FormatArgument(double value) : _kind(Kind::Fraction), _fraction(value) {}
    FormatArgument(const char* value) : _text(value) {}
    FormatArgument(const std::string& value) : _text(value) {}
    FormatArgument(std::string_view value) : _text(value) {}
    FormatArgument(const Text& value) : _text(value) {}

    std::string ToString(std::string_view pattern) const;

private:
    enum class Kind { Text, Whole, Fraction };
    Kind _kind = Kind::Text;
    long long _whole = 0;
    double _fraction = 0;
    std::string_view _text;
};

// Fills "{0}" and "{1:0.##}" by position. The texts are translated or come from design data, so they may repeat a
// place, leave one out or name one that has no value: such a place is left as it stands. "{{" and "}}" are single
// brackets. "{0:few|many}" is a word for what the number counts, as Arabic needs it.
std::string FormatText(std::string_view format, std::initializer_list<FormatArgument> arguments);

template <class... Arguments>
std::string FormatText(std::string_view format, const Arguments&... arguments) {
    return FormatText(format, {FormatArgument(arguments)...});
}

}  // namespace Core
