#pragma once
#include <algorithm>
#include <set>

#include "Core/Strings.h"

// Tags stand in one text, separated by commas. A blank beside a comma is part of the tag.
namespace SharedModel::Tags {

// Letter for letter.
inline bool Contains(std::string_view tags, std::string_view tag) {
    return std::ranges::count(Core::SplitKeepEmpty(tags, ','), tag) > 0;
}
inline bool ContainsIgnoreCase(std::string_view tags, std::string_view tag) {
    return std::ranges::any_of(Core::SplitKeepEmpty(tags, ','),
                               [&](std::string_view piece) { return Core::EqualsIgnoreCase(piece, tag); });
}
inline std::set<std::string> InLowerCase(const Core::Text& tags) {
    std::set<std::string> result;
    if (tags.IsNull()) return result;
    for (std::string_view piece : Core::SplitKeepEmpty(tags, ',')) result.insert(Core::Lower(piece));
    return result;
}

}  // namespace SharedModel::Tags
