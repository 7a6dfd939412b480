/*
 * Converts between comma-separated text and a list of ids.
 */
#include "SharedModel/Helpers/IdList.h"

#include "Core/Numbers.h"
#include "Core/Strings.h"

namespace SharedModel {

std::vector<int> ParseIds(std::string_view text) {
    std::vector<int> ids;
    // Pieces that are not numbers are dropped, so "1,x,3" gives 1 and 3; order and duplicates are
    // kept.
    for (std::string_view piece : Core::SplitKeepEmpty(text, ','))
        if (const std::optional<int> id = Core::TryParseInt(piece)) ids.push_back(*id);
    return ids;
}

std::string JoinIds(const std::vector<int>& ids) {
    std::string text;
    for (int id : ids) text += (text.empty() ? "" : ",") + std::to_string(id);
    return text;
}

}  // namespace SharedModel
