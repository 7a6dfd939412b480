#include "Orvane2/Api/ToolOperations.h"

namespace Orvane2 {

using namespace SharedModel;

// ---- Named, but read by nobody ----

AnswerTo<UploadShipImageActionRequest> UploadShipImageAction(int assetId, std::string base64ImageString) {
    UploadShipImageActionRequest request;
    request.AssetId = assetId;
    request.Base64ImageString = std::move(base64ImageString);
    auto answer = co_await Send(std::move(request));
    answer.IsSuccess = answer.IsSuccess && answer.Response->Success;
    co_return answer;
}

AnswerTo<GetUserByJwtRequest> GetUserByJwt(std::string userJwt) {
    GetUserByJwtRequest request;
    request.Jwt = std::move(userJwt);
    return Send(std::move(request));
}

}  // namespace Orvane2
