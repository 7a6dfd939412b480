#include "SharedModel/Apis/LiveOpsMessages.h"

#include "SharedModel/Models/Designs/NewsDesign.h"
#include "SharedModel/Models/LiveOps.h"

namespace SharedModel {

// ---- Named, but read by nobody ----

DESCRIBE(ListAllNewsDesignsResponse, ApiResponseBase)
    MEMBERS(Version, NewsDesigns)
END

DESCRIBE(ListAllNewsDesignsRequest, ApiRequestBase)
END

DESCRIBE(GetTodayLiveOpsResponse, ApiResponseBase)
    MEMBER(LiveOps)
END

DESCRIBE(GetTodayLiveOpsRequest, ApiRequestBase)
END

DESCRIBE(GetCatalogQuantityResponse, ApiResponseBase)
    MEMBER(LimitedCatalogQuantity)
END

DESCRIBE(GetCatalogQuantityRequest, ApiRequestBase)
END

DESCRIBE(GeneralRequestBase, ApiRequestBase)
END

DESCRIBE(GeneralResponseBase, ApiResponseBase)
END

}  // namespace SharedModel
