#pragma once
#include "Core/Record.h"

namespace SharedModel {

// One mission requires another.
struct MissionDesignLink {
    int childDesignId = 0;
    int parentDesignId = 0;  // the one that is required

    bool operator==(const MissionDesignLink&) const = default;
    RECORD
};

// The place of a mission in the drawn tree.
struct MissionWebUINode {
    int missionDesignId = 0;
    int x = 0, y = 0;
    RECORD
};

}  // namespace SharedModel
