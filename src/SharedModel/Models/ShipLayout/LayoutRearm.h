#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// Ammunition: what is loaded, being built and missing.
struct LayoutRearm {};

}  // namespace SharedModel
