#pragma once
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

// A named list of texts, separated by commas, from which the server picks one.
struct RandomDesign : DesignBaseModel<RandomDesign> {
    Text Key = "";
    Text Contents = "";
    RECORD
};

}  // namespace SharedModel
