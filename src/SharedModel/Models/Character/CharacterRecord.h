#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// What is stored of a crew member, and its design.
struct CharacterRecord : BaseModel {};

}  // namespace SharedModel
