#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// Experience, stars, stats and training.
struct CharacterProgress {};

}  // namespace SharedModel
