#include "SharedModel/Models/Designs/RoomComboDesign.h"

#include <algorithm>

#include "Core/Strings.h"
#include "SharedModel/ModelServices.h"

namespace SharedModel {

DESCRIBE(RoomComboDesign, DesignRecord)
    MEMBERS(RoomTag1, RoomTag2, DirectionType, Distance, BonusType, BonusValue, Name, ActivationType)
END

static bool ShareTag(const Text& tags, const Text& roomTags) {
    if (tags.IsNull() || roomTags.IsNull()) return false;
    const auto others = Core::SplitKeepEmpty(roomTags, ',');
    return std::ranges::any_of(Core::SplitKeepEmpty(tags, ','),
                               [&](std::string_view tag) { return std::ranges::count(others, tag) > 0; });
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
    return phrase ? Services().Texts->Translate(phrase) : "in an unknown configuration";
}

}  // namespace SharedModel
