#pragma once
#include "Orvane2/Api/ApiController.h"
#include "SharedModel/Apis/SessionMessages.h"

// Where players meet as figures. What the others do there comes unasked.
namespace Orvane2 {

AnswerTo<SharedModel::SubscribeToLobbyRequest> SubscribeToLobby();
AnswerTo<SharedModel::UnsubscribeFromLobbyRequest> UnsubscribeFromLobby();
AnswerTo<SharedModel::JoinLobbyRequest> JoinLobby(const SharedModel::LobbyUser& user);
AnswerTo<SharedModel::UpdateLobbyCoordinateRequest> UpdateLobbyPlayerPosition(SharedModel::EngineVector3 position);
AnswerTo<SharedModel::UpdateCharacterLooksRequest> UpdateCharacterLooks(
    SharedModel::GenderType genderType, std::shared_ptr<SharedModel::CharacterLookJson> looks);

}  // namespace Orvane2
