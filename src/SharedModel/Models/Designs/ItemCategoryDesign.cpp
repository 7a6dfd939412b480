#include "SharedModel/Models/Designs/ItemCategoryDesign.h"

namespace SharedModel {

DESCRIBE(ItemCategoryDesign, DesignRecord)
    MEMBERS(Name, Description, ParentItemCategoryDesignId, Tags)
END

}  // namespace SharedModel
