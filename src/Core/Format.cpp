#include "Core/Format.h"

#include "Core/Numbers.h"

namespace Core {

// From 2 to 10 of each hundred.
static bool IsFew(std::string_view number) {
    const std::optional<int> rest = TryParseInt(number.substr(number.size() - std::min<size_t>(number.size(), 2)));
    return rest && *rest >= 2 && *rest <= 10;
}

std::string FormatArgument::ToString(std::string_view pattern) const {
    if (const size_t bar = pattern.find('|'); bar != std::string_view::npos)
        return std::string(IsFew(ToString("")) ? pattern.substr(0, bar) : pattern.substr(bar + 1));
    switch (_kind) {
        case Kind::Whole: return FormatNumber(static_cast<int64_t>(_whole), pattern);
        case Kind::Fraction: return FormatNumber(_fraction, pattern);
        case Kind::Text: break;
    }
    return std::string(_text);
}

std::string FormatText(std::string_view format, std::initializer_list<FormatArgument> arguments) {
    std::string result;
    for (size_t at = 0; at < format.size(); ++at) {
        const char c = format[at];
        if ((c == '{' || c == '}') && at + 1 < format.size() && format[at + 1] == c) {
            result += format[at++];
            continue;
        }
        const size_t end = c == '{' ? format.find('}', at) : std::string_view::npos;
        if (end != std::string_view::npos) {
            const std::string_view place = format.substr(at + 1, end - at - 1);
            const size_t colon = std::min(place.find(':'), place.size());
            const std::optional<int> index = TryParseInt(place.substr(0, std::min(place.find(','), colon)));
            if (index && *index >= 0 && static_cast<size_t>(*index) < arguments.size()) {
                const std::string_view pattern = colon < place.size() ? place.substr(colon + 1) : std::string_view();
                result += arguments.begin()[*index].ToString(pattern);
                at = end;
                continue;
            }
        }
        result += c;
    }
    return result;
}

}  // namespace Core
