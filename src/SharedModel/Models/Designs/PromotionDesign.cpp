#include "SharedModel/Models/Designs/PromotionDesign.h"

namespace SharedModel {

DESCRIBE(PromotionDesign, DesignRecord)
    MEMBERS(Name, PromotionType, PurchaseMask, Title, Subtitle, Description, RewardString, Flags, OrderIndex,
            RequirementString, PercentageBonus, FromDate, ToDate, Metadata, PackId, Tags)
END

}  // namespace SharedModel
