#pragma once
#include "Orvane2/Api/ApiController.h"
#include "SharedModel/Apis/AllianceMessages.h"

// The player's fleet, and those of others.
namespace Orvane2 {

// The player's own fleet is kept with the player.
AnswerTo<SharedModel::GetAllianceRequest> GetAlliance(int allianceId);

}  // namespace Orvane2
