/*
 * Describes the research messages by base and added members, from starting a research to speeding
 * it up and listing what there is. The headers of the models are included here, since the message
 * header only forward-declares Item, ORVUser, Research and ResearchDesign.
 */
#include "SharedModel/Apis/ResearchMessages.h"

#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

// The lists are kept by hand: a field that is new in the header is not described until it is named
// here. Where a request also derives from IKorrinConvert, as AddResearchRequest does, that second
// base is named too, so the header and this list have to change together.
DESCRIBE(AddResearchByPointResponse, ApiResponseBase)
END

DESCRIBE(AddResearchByPointRequest, ApiRequestBase, IKorrinConvert)
    MEMBERS(ResearchDesignId, ResearchStartDate)
END

DESCRIBE(AddResearchResponse, ApiResponseBase)
    MEMBERS(Research, Items)
END

DESCRIBE(AddResearchRequest, ApiRequestBase, IKorrinConvert)
    MEMBERS(ResearchDesignId, ResearchStartDate)
END

DESCRIBE(SpeedUpResearchUsingCreditsResponse, ApiResponseBase)
END

DESCRIBE(SpeedUpResearchUsingCreditsRequest, ApiRequestBase)
    MEMBER(ResearchId)
END

DESCRIBE(ResearchShipLayoutResponse, ApiResponseBase)
END

DESCRIBE(ResearchShipLayoutRequest, ApiRequestBase)
END

DESCRIBE(ResearchConstructionDroneResponse, ApiResponseBase)
END

DESCRIBE(ResearchConstructionDroneRequest, ApiRequestBase)
END

DESCRIBE(ListAllResearchesResponse, ApiResponseBase)
    MEMBER(Researches)
END

DESCRIBE(ListAllResearchesRequest, ApiRequestBase)
END

// ---- Named, but read by nobody ----

DESCRIBE(SpeedUpResearchUsingBoostGaugeResponse, ApiResponseBase)
    MEMBERS(Research, User)
END

DESCRIBE(SpeedUpResearchUsingBoostGaugeRequest, ApiRequestBase)
    MEMBERS(ResearchId, ClientDateTime)
END

DESCRIBE(ListAllResearchDesignsResponse, ApiResponseBase)
    MEMBERS(Version, ResearchDesigns)
END

DESCRIBE(ListAllResearchDesignsRequest, ApiRequestBase)
END

DESCRIBE(GetResearchDesignResponse, ApiResponseBase)
    MEMBER(ResearchDesign)
END

DESCRIBE(GetResearchDesignRequest, ApiRequestBase)
    MEMBER(ResearchDesignId)
END

}  // namespace SharedModel
