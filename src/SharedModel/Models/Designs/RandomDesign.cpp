#include "SharedModel/Models/Designs/RandomDesign.h"

namespace SharedModel {

DESCRIBE(RandomDesign, DesignRecord)
    MEMBERS(Key, Contents)
END

}  // namespace SharedModel
