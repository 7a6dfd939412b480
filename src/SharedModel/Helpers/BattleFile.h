#pragma once
#include <memory>
#include <string>
#include <vector>

#include "Core/DateTime.h"

namespace SharedModel {

struct BattleShipDetail;

// The ships of a battle as they stood at its beginning, in the file that the server keeps and hands out.
struct BattleFile {
    using Details = std::vector<std::shared_ptr<BattleShipDetail>>;
    static std::string Write(const Details& details);
    // Anything else than such a file is a FormatError.
    static Details Read(std::string_view file, Core::DateTime battleDate);
};

}  // namespace SharedModel
