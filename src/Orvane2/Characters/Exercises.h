#pragma once
#include "Orvane2/Characters/CharacterEntityBase.h"

namespace Orvane2 {

// How somebody moves while they train: each training has its own exercise, or one by chance.
CharacterState ExerciseOf(const SharedModel::Character& character);

}  // namespace Orvane2
