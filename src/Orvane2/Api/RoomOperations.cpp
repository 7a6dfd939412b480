#include "Orvane2/Api/RoomOperations.h"

namespace Orvane2 {

using namespace SharedModel;

AnswerTo<RefillRequest> RefillRoom(int roomId, bool useConversion) {
    RefillRequest request;
    request.RoomId = roomId;
    request.UseKorrinConvert = useConversion;
    return Send(std::move(request));
}

}  // namespace Orvane2
