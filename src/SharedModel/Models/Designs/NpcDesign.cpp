#include "SharedModel/Models/Designs/NpcDesign.h"

namespace SharedModel {

DESCRIBE(NpcDesign, DesignRecord)
    MEMBERS(Name, CharacterLookJson, SkeletonType, BonjourText, Dialog)
END

}  // namespace SharedModel
