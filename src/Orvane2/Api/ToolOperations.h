#pragma once
#include "Orvane2/Api/ApiController.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/Apis/ToolMessages.h"

// What the tools of developers ask of the server.
namespace Orvane2 {

// Succeeds only where the server has kept the picture.
Engine::Operation<Answer<SharedModel::UploadShipImageActionResponse>> UploadShipImageAction(
    int assetId, std::string base64ImageString);
Engine::Operation<Answer<SharedModel::GetUserByJwtResponse>> GetUserByJwt(std::string userJwt);

}  // namespace Orvane2
