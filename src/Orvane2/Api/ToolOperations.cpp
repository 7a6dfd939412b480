#include "Orvane2/Api/ToolOperations.h"

namespace Orvane2 {

using namespace SharedModel;
using Engine::Operation;

Operation<Answer<UploadShipImageActionResponse>> UploadShipImageAction(int assetId, std::string base64ImageString) {
    UploadShipImageActionRequest request;
    request.AssetId = assetId;
    request.Base64ImageString = std::move(base64ImageString);
    Answer<UploadShipImageActionResponse> answer = co_await Send(std::move(request));
    answer.IsSuccess = answer.IsSuccess && answer.Response->Success;
    co_return answer;
}

Operation<Answer<GetUserByJwtResponse>> GetUserByJwt(std::string userJwt) {
    GetUserByJwtRequest request;
    request.Jwt = std::move(userJwt);
    return Send(std::move(request));
}

}  // namespace Orvane2
