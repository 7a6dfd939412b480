#pragma once
#include "SharedModel/DesignBaseModel.h"

// Designs that no table fills yet. The leagues of the game are the LeagueDesigns.
namespace SharedModel {

struct League : DesignBaseModel<League> {
    RECORD
};

struct ORVFile : DesignBaseModel<ORVFile> {
    RECORD
};

}  // namespace SharedModel
