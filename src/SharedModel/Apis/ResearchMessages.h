/*
 * Starts research, speeds it up and lists it, with one request struct for each call and one
 * response struct for its answer. The REQUEST line at the end of a request binds verb, path and
 * answer type. Only the two requests that start a research by design carry a start date and derive
 * from IKorrinConvert.
 */
#pragma once
#include "SharedModel/Apis/ApiBase.h"

namespace SharedModel {

struct Item;
struct ORVUser;
struct Research;
// Held through shared_ptr or in vectors of it, so these names need no definition until someone
// reads the objects.
struct ResearchDesign;

struct AddResearchByPointResponse : ApiResponseBase {
    RECORD
};
struct AddResearchByPointRequest : ApiRequestBase, IKorrinConvert {
    int ResearchDesignId = 0;
    DateTime ResearchStartDate;
    // Takes the same arguments as AddResearchRequest but has its own path, gives no KorrinConvert
    // option, and its answer adds neither a Research nor Items.
    REQUEST("POST", "/api/v1/Research/AddResearchByPoint", AddResearchByPointResponse)
};

struct AddResearchResponse : ApiResponseBase {
    // The qualified type name is needed because the member called Research hides the type of that
    // name within the struct. The pointer is null until filled.
    std::shared_ptr<SharedModel::Research> Research;
    std::vector<std::shared_ptr<Item>> Items;
    RECORD
};
struct AddResearchRequest : ApiRequestBase, IKorrinConvert {
    int ResearchDesignId = 0;
    DateTime ResearchStartDate;
    // KorrinConvert is set by name, so it doesn't depend on the place of other options in the
    // REQUEST line.
    REQUEST("POST", "/api/v1/Research/AddResearch", AddResearchResponse, .KorrinConvert = {2})
};

struct SpeedUpResearchUsingCreditsResponse : ApiResponseBase {
    RECORD
};
struct SpeedUpResearchUsingCreditsRequest : ApiRequestBase {
    // Despite its name this takes a design's id, the same kind of number as ResearchDesignId
    // above, and not the id of a Research object.
    int ResearchId = 0;  // of the design
    REQUEST("POST", "/api/v1/Research/SpeedUpResearchUsingCredits", SpeedUpResearchUsingCreditsResponse)
};

struct ResearchShipLayoutResponse : ApiResponseBase {
    RECORD
};
struct ResearchShipLayoutRequest : ApiRequestBase {
    // Has no arguments of its own, and neither has the drone request below; the path alone says
    // what to research.
    REQUEST("POST", "/api/v1/Research/ResearchShipLayout", ResearchShipLayoutResponse)
};

struct ResearchConstructionDroneResponse : ApiResponseBase {
    RECORD
};
struct ResearchConstructionDroneRequest : ApiRequestBase {
    REQUEST("POST", "/api/v1/Research/ResearchConstructionDrone", ResearchConstructionDroneResponse)
};

struct ListAllResearchesResponse : ApiResponseBase {
    std::vector<std::shared_ptr<Research>> Researches;
    RECORD
};
struct ListAllResearchesRequest : ApiRequestBase {
    REQUEST("POST", "/api/v1/Research/ListAllResearches", ListAllResearchesResponse)
};

// ---- Named, but read by nobody ----

struct SpeedUpResearchUsingBoostGaugeResponse : ApiResponseBase {
    std::shared_ptr<SharedModel::Research> Research;
    std::shared_ptr<ORVUser> User;
    RECORD
};
struct SpeedUpResearchUsingBoostGaugeRequest : ApiRequestBase {
    int ResearchId = 0;
    DateTime ClientDateTime;
    REQUEST("POST", "/api/v1/Research/SpeedUpResearchUsingBoostGauge", SpeedUpResearchUsingBoostGaugeResponse)
};

struct ListAllResearchDesignsResponse : ApiResponseBase {
    int Version = 0;
    // Version belongs to the list as a whole, not to a single design.
    std::vector<std::shared_ptr<ResearchDesign>> ResearchDesigns;
    RECORD
};
struct ListAllResearchDesignsRequest : ApiRequestBase {
    REQUEST("GET", "/api/v1/Research/ListAllResearchDesigns", ListAllResearchDesignsResponse)
};

struct GetResearchDesignResponse : ApiResponseBase {
    std::shared_ptr<SharedModel::ResearchDesign> ResearchDesign;
    RECORD
};
struct GetResearchDesignRequest : ApiRequestBase {
    int ResearchDesignId = 0;
    REQUEST("GET", "/api/v1/Research/GetResearchDesign", GetResearchDesignResponse)
};

}  // namespace SharedModel
