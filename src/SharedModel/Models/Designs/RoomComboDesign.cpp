#include "SharedModel/Models/Designs/RoomComboDesign.h"

#include "SharedModel/ModelServices.h"

namespace SharedModel {

DESCRIBE(RoomComboDesign, DesignRecord)
    MEMBERS(RoomTag1, RoomTag2, DirectionType, Distance, BonusType, BonusValue, Name, ActivationType)
END

// Takes the text up to the next comma off; every room asks this about every combo, so nothing is copied.
static std::string_view NextTag(std::string_view& tags, bool& isLast) {
    const size_t end = tags.find(',');
    isLast = end == std::string_view::npos;
    const std::string_view tag = tags.substr(0, end);
    tags.remove_prefix(isLast ? tags.size() : end + 1);
    return tag;
}

static bool HasTag(std::string_view tags, std::string_view tag) {
    for (bool isLast = false; !isLast;)
        if (NextTag(tags, isLast) == tag) return true;
    return false;
}

static bool ShareTag(const Text& tags, const Text& roomTags) {
    if (tags.IsNull() || roomTags.IsNull()) return false;
    std::string_view rest = tags;
    for (bool isLast = false; !isLast;)
        if (HasTag(roomTags, NextTag(rest, isLast))) return true;
    return false;
}

bool RoomComboDesign::IsRoomTag1Contained(const Text& roomTags) const { return ShareTag(RoomTag1, roomTags); }
bool RoomComboDesign::IsRoomTag2Contained(const Text& roomTags) const { return ShareTag(RoomTag2, roomTags); }

std::string RoomComboDesign::GetDirectionDescription() const {
    const auto phrase = [this]() -> const char* {
        switch (DirectionType) {
            case SharedModel::DirectionType::NONE: return "placed anywhere on the ship";
            case SharedModel::DirectionType::LEFT: return "on the left side only";
            case SharedModel::DirectionType::RIGHT: return "on the right side only";
            case SharedModel::DirectionType::LEFT_AND_RIGHT: return "on the left or right sides";
            case SharedModel::DirectionType::TOP: return "at the top only";
            case SharedModel::DirectionType::BOTTOM: return "at the bottom only";
            case SharedModel::DirectionType::TOP_AND_BOTTOM: return "at the top or bottom";
            case SharedModel::DirectionType::EDGE_OR_CROSS: return "at an edge or crossing";
            case SharedModel::DirectionType::PLUS: return "in a plus (+) configuration";
            case SharedModel::DirectionType::ALL_DIRECTION: return "covering all directions";
        }
        return nullptr;
    }();
    return Translate(phrase ? phrase : "in an unknown configuration");
}

}  // namespace SharedModel
