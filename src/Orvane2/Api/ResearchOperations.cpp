#include "Orvane2/Api/ResearchOperations.h"

#include "SharedModel/DesignManagers/ResearchManager.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Models/Research.h"

namespace Orvane2 {

using namespace SharedModel;

template <class Request>
static AnswerTo<Request> Begin(int researchDesignId, std::vector<int> reservations, bool useConversion) {
    Request request;
    request.ResearchDesignId = researchDesignId;
    request.ResearchStartDate = DateTimeHelper::UtcNow();
    request.UseKorrinConvert = useConversion;
    return Send(std::move(request), {.Reservations = std::move(reservations)});
}

AnswerTo<AddResearchByPointRequest> AddResearchByPoint(int researchDesignId, std::vector<int> reservations,
                                                       bool useConversion) {
    return Begin<AddResearchByPointRequest>(researchDesignId, std::move(reservations), useConversion);
}

AnswerTo<AddResearchRequest> AddResearch(int researchDesignId, std::vector<int> reservations, bool useConversion) {
    return Begin<AddResearchRequest>(researchDesignId, std::move(reservations), useConversion);
}

AnswerTo<SpeedUpResearchUsingCreditsRequest> SpeedUpResearchUsingCredit(int researchDesignId,
                                                                        std::vector<int> reservations) {
    SpeedUpResearchUsingCreditsRequest request;
    request.ResearchId = researchDesignId;
    auto answer = co_await Send(std::move(request), {.Reservations = std::move(reservations)});
    const std::shared_ptr<Research> research =
        answer.IsSuccess ? ResearchManager::GetResearch(researchDesignId) : nullptr;
    if (research) research->UpdateToCompleteState();
    co_return answer;
}

AnswerTo<ResearchConstructionDroneRequest> ResearchConstructionDrone(std::vector<int> reservations) {
    return Send(ResearchConstructionDroneRequest(), {.Reservations = std::move(reservations)});
}

AnswerTo<ResearchShipLayoutRequest> ResearchShipLayout(std::vector<int> reservations) {
    return Send(ResearchShipLayoutRequest(), {.Reservations = std::move(reservations)});
}

}  // namespace Orvane2
