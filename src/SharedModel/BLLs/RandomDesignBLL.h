#pragma once
#include "Core/Text.h"

namespace SharedModel {

struct RandomDesign;

// For people who have more than one thing to say.
struct RandomDesignBLL {
    // ---- Named, but read by nobody ----
    // One of the design's texts; absent without a design.
    static Core::Text GetRandom(const RandomDesign* randomDesign);
};

}  // namespace SharedModel
