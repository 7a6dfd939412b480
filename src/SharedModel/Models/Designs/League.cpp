#include "SharedModel/Models/Designs/League.h"

namespace SharedModel {

DESCRIBE(League, DesignRecord)
END

DESCRIBE(ORVFile, DesignRecord)
END

}  // namespace SharedModel
