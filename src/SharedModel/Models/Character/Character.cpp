#include "SharedModel/Models/Character/Character.h"

namespace SharedModel {

DESCRIBE(Character, CharacterRecord)
END

}  // namespace SharedModel
