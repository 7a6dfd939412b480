#include "Core/Enum.h"

#include <algorithm>

#include "Core/Numbers.h"
#include "Core/Strings.h"

namespace Core {

EnumType::EnumType(std::string_view name, std::string_view declaration) : _name(name) {
    int next = 0;
    for (std::string_view part : SplitKeepEmpty(declaration, ',')) {
        const size_t sign = part.find('=');
        const std::string_view entryName = Trim(part.substr(0, sign));
        if (entryName.empty()) continue;
        if (sign != std::string_view::npos) {
            const std::string_view value = Trim(part.substr(sign + 1));
            const size_t shift = value.find("<<");
            if (const Entry* earlier = Find(value)) next = earlier->Value;
            else if (shift != std::string_view::npos)
                next = ParseInt(value.substr(0, shift)) << ParseInt(value.substr(shift + 2));
            else next = ParseInt(value);
        }
        _entries.push_back({std::string(entryName), next++});
    }
    std::stable_sort(_entries.begin(), _entries.end(),
                     [](const Entry& a, const Entry& b) { return a.Value < b.Value; });
}

const EnumType::Entry* EnumType::Find(std::string_view name) const {
    for (const Entry& entry : _entries)
        if (EqualsIgnoreCase(entry.Name, name)) return &entry;
    return nullptr;
}

std::string EnumType::NameOf(int value) const {
    for (const Entry& entry : _entries)
        if (entry.Value == value) return entry.Name;
    return std::to_string(value);
}

bool EnumType::IsDefined(int value) const {
    return std::any_of(_entries.begin(), _entries.end(), [&](const Entry& entry) { return entry.Value == value; });
}

std::optional<int> EnumType::Parse(std::string_view text) const {
    if (const std::optional<int> number = TryParseInt(text)) return number;
    int joined = 0;
    for (std::string_view name : SplitKeepEmpty(text, ',')) {
        const Entry* entry = Find(Trim(name));
        if (!entry) return std::nullopt;
        joined |= entry->Value;
    }
    return joined;
}

}  // namespace Core
