#pragma once
#include "Orvane2/Api/ApiController.h"
#include "SharedModel/Apis/ShipMessages.h"
#include "SharedModel/Apis/UserMessages.h"

namespace SharedModel {
struct CharacterLookJson;
}

// What players are called and how they look, and the first steps of a new one.
namespace Orvane2 {

// With the captain, where asked for, as the user's own.
AnswerTo<SharedModel::GetUserRequest> GetUser(int userId, bool includeCaptain);
AnswerTo<SharedModel::UploadProfileIconRequest> UploadUserProfileIcon(std::string base64Image);
// Where news reach this device. The game goes on without them, so nobody is told when it fails.
AnswerTo<SharedModel::AuthorizeAppServicesTokenRequest> SetAppServicesToken(SharedModel::Text token);

// ---- Setting up ----

AnswerTo<SharedModel::SetGenderTypeRequest> SetGender(SharedModel::GenderType genderType);
AnswerTo<SharedModel::SetStarshipNameRequest> SetUserName(SharedModel::Text name);
AnswerTo<SharedModel::SetGenderAndCharacterLooksRequest> UpdateCharacter(
    std::shared_ptr<SharedModel::CharacterLookJson> looks, SharedModel::GenderType genderType);
AnswerTo<SharedModel::ChooseShipRequest> ChooseShip(int shipDesignId, SharedModel::GenderType genderType,
                                                    std::optional<int> shipSkinDesignId);
// One more step is done.
AnswerTo<SharedModel::SetTutorialStatusRequest> SetTutorialStatus(SharedModel::TutorialStatus step);

// ---- Named, but read by nobody ----
// Whether nobody has it yet; false also where the server does not answer.
Engine::Operation<bool> CheckNameExist(SharedModel::Text name);
Engine::Operation<bool> CheckEmailTaken(SharedModel::Text email);

}  // namespace Orvane2
