#pragma once
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

// A faction of the galaxy.
struct FactionDesign : DesignBaseModel<FactionDesign> {
    Text Name = "";
    int StarSystemId = 0;  // its home, which its ships know from the start
    Text Description;
    std::optional<int> StartingPlanetId;
    RECORD
};

}  // namespace SharedModel
