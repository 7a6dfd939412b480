#include "Orvane2/Api/AllianceOperations.h"

#include "Orvane2/Session/DataController.h"
#include "SharedModel/Models/Alliance.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace Orvane2 {

using namespace SharedModel;

AnswerTo<GetAllianceRequest> GetAlliance(int allianceId) {
    GetAllianceRequest request;
    request.AllianceId = allianceId;
    auto answer = co_await Send(std::move(request));
    const std::shared_ptr<ORVUser> user = DataController::Instance()->User();
    if (answer.IsSuccess && user && user->AllianceId == allianceId) user->Alliance = answer.Response->Alliance;
    co_return answer;
}

}  // namespace Orvane2
