#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// What is stored of a layout.
struct LayoutRecord : BaseModel {};

}  // namespace SharedModel
