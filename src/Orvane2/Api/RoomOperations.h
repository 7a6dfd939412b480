#pragma once
#include "Orvane2/Api/ApiController.h"
#include "SharedModel/Apis/RoomMessages.h"

namespace Orvane2 {

AnswerTo<SharedModel::RefillRequest> RefillRoom(int roomId, bool useConversion);

}  // namespace Orvane2
