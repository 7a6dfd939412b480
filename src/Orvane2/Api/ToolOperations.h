#pragma once
#include "Orvane2/Api/ApiController.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/Apis/ToolMessages.h"

// What the tools of developers ask of the server.
namespace Orvane2 {

// ---- Named, but read by nobody ----
// Succeeds only where the server has kept the picture.
AnswerTo<SharedModel::UploadShipImageActionRequest> UploadShipImageAction(int assetId, std::string base64ImageString);
AnswerTo<SharedModel::GetUserByJwtRequest> GetUserByJwt(std::string userJwt);

}  // namespace Orvane2
