#pragma once
#include "SharedModel/Apis/ApiBase.h"

// News and the plan of the day, and the bases of messages that belong to no family.
namespace SharedModel {

struct LiveOps;
struct NewsDesign;

// ---- Named, but read by nobody ----

struct ListAllNewsDesignsResponse : ApiResponseBase {
    int Version = 0;
    std::vector<std::shared_ptr<NewsDesign>> NewsDesigns;
    RECORD
};
struct ListAllNewsDesignsRequest : ApiRequestBase {
    REQUEST("GET", "/api/v1/LiveOps/ListAllNewsDesigns", ListAllNewsDesignsResponse)
};

struct GetTodayLiveOpsResponse : ApiResponseBase {
    std::shared_ptr<SharedModel::LiveOps> LiveOps;
    RECORD
};
struct GetTodayLiveOpsRequest : ApiRequestBase {
    REQUEST("GET", "/api/v1/LiveOps/GetTodayLiveOps", GetTodayLiveOpsResponse)
};

struct GetCatalogQuantityResponse : ApiResponseBase {
    int LimitedCatalogQuantity = 0;
    RECORD
};
struct GetCatalogQuantityRequest : ApiRequestBase {
    REQUEST("GET", "/api/v1/LiveOps/GetCatalogQuantity", GetCatalogQuantityResponse)
};

struct GeneralRequestBase : ApiRequestBase {
    RECORD
};
struct GeneralResponseBase : ApiResponseBase {
    RECORD
};

}  // namespace SharedModel
