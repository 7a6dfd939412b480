#pragma once
#include "Orvane2/Api/ApiController.h"
#include "SharedModel/Apis/ResearchMessages.h"

namespace Orvane2 {

AnswerTo<SharedModel::AddResearchByPointRequest> AddResearchByPoint(int researchDesignId, std::vector<int> reservations,
                                                                    bool useConversion);
AnswerTo<SharedModel::AddResearchRequest> AddResearch(int researchDesignId, std::vector<int> reservations,
                                                      bool useConversion);
AnswerTo<SharedModel::SpeedUpResearchUsingCreditsRequest> SpeedUpResearchUsingCredit(int researchDesignId,
                                                                                     std::vector<int> reservations);
AnswerTo<SharedModel::ResearchConstructionDroneRequest> ResearchConstructionDrone(std::vector<int> reservations);
AnswerTo<SharedModel::ResearchShipLayoutRequest> ResearchShipLayout(
    std::vector<int> reservations);  // opens one more place for a layout

}  // namespace Orvane2
