#include "Orvane2/Api/LobbyOperations.h"

#include "Orvane2/Api/ResourceEvents.h"
#include "SharedModel/Models/User/LobbyUser.h"

namespace Orvane2 {

using namespace SharedModel;

AnswerTo<SubscribeToLobbyRequest> SubscribeToLobby() { return Send(SubscribeToLobbyRequest()); }

AnswerTo<UnsubscribeFromLobbyRequest> UnsubscribeFromLobby() { return Send(UnsubscribeFromLobbyRequest()); }

AnswerTo<JoinLobbyRequest> JoinLobby(const LobbyUser& user) {
    JoinLobbyRequest request;
    request.UserName = user.UserName;
    request.UserPosition = user.UserPosition;
    return Send(std::move(request));
}

AnswerTo<UpdateLobbyCoordinateRequest> UpdateLobbyPlayerPosition(EngineVector3 position) {
    UpdateLobbyCoordinateRequest request;
    request.UserPosition = position;
    return Send(std::move(request));
}

AnswerTo<UpdateCharacterLooksRequest> UpdateCharacterLooks(GenderType genderType,
                                                           std::shared_ptr<CharacterLookJson> looks) {
    UpdateCharacterLooksRequest request;
    request.GenderType = genderType;
    request.CharacterLookJson = std::move(looks);
    auto answer = co_await Send(std::move(request));
    if (answer.IsSuccess) LogEvent("select_avatar");
    co_return answer;
}

}  // namespace Orvane2
