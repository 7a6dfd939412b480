#include "Orvane2/Api/UserOperations.h"

#include "Orvane2/Api/DeviceLogin.h"
#include "Orvane2/Api/ResourceEvents.h"
#include "SharedModel/Models/Character/CharacterLookJson.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/SharedUser.h"

namespace Orvane2 {

using namespace SharedModel;
using Engine::Operation;

AnswerTo<GetUserRequest> GetUser(int userId, bool includeCaptain) {
    GetUserRequest request;
    request.UserId = userId;
    request.IncludeCaptainCharacter = includeCaptain;
    auto answer = co_await Send(std::move(request));
    if (!answer.Response || !answer.Response->User) co_return answer;
    answer.Response->User->CharacterModel = answer.Response->Captain;
    if (!answer.Response->Crew.empty()) {
        const auto ship = std::make_shared<Ship>();
        ship->ShipDesignId = answer.Response->User->ShipDesignId;
        ship->Characters = MakeList<Character>();
        *ship->Characters = std::move(answer.Response->Crew);
        answer.Response->User->ShipModel = ship;
    }
    co_return answer;
}

AnswerTo<UploadProfileIconRequest> UploadUserProfileIcon(std::string base64Image) {
    UploadProfileIconRequest request;
    request.Base64ImageString = std::move(base64Image);
    return Send(std::move(request), {.ShowsErrors = false});
}

AnswerTo<AuthorizeAppServicesTokenRequest> SetAppServicesToken(Text token) {
    AuthorizeAppServicesTokenRequest request;
    request.DeviceKey = GetDeviceKey();
    request.FirebaseToken = std::move(token);
    return Send(std::move(request), {.ShowsErrors = false});
}

// ---- Setting up ----

// Takes over the player as the server now knows him.
template <class Request>
static AnswerTo<Request> SetUp(Request request, std::string_view event) {
    auto answer = co_await Send(std::move(request));
    if (answer.IsSuccess) {
        DataController::Instance()->PopulateUser(answer.Response->User);
        LogEvent(event);
    }
    co_return answer;
}

AnswerTo<SetGenderTypeRequest> SetGender(GenderType genderType) {
    SetGenderTypeRequest request;
    request.GenderType = genderType;
    return SetUp(std::move(request), "select_gender");
}

AnswerTo<SetStarshipNameRequest> SetUserName(Text name) {
    SetStarshipNameRequest request;
    request.StarshipName = std::move(name);
    return SetUp(std::move(request), "select_name");
}

AnswerTo<SetGenderAndCharacterLooksRequest> UpdateCharacter(std::shared_ptr<CharacterLookJson> looks,
                                                            GenderType genderType) {
    SetGenderAndCharacterLooksRequest request;
    request.CharacterLookJson = std::move(looks);
    request.GenderType = genderType;
    return Send(std::move(request));
}

AnswerTo<ChooseShipRequest> ChooseShip(int shipDesignId, GenderType genderType, std::optional<int> shipSkinDesignId) {
    ChooseShipRequest request;
    request.ShipDesignId = shipDesignId;
    request.GenderType = genderType;
    request.Race = RaceType::White;
    request.ShipSkinDesignId = shipSkinDesignId.value_or(0);
    auto answer = co_await Send(std::move(request));
    if (answer.Response) {
        UserResourcesTracker resources(answer.Response->Ship);
        LogUserResourceChange("select_faction", resources);
    }
    co_return answer;
}

AnswerTo<SetTutorialStatusRequest> SetTutorialStatus(TutorialStatus step) {
    SetTutorialStatusRequest request;
    request.TutorialStatus = step;
    return SendAndReport(std::move(request), "complete_tutorial_step");
}

// ---- Named, but read by nobody ----

Operation<bool> CheckNameExist(Text name) {
    DoesUsernameExistRequest request;
    request.UserName = std::move(name);
    const auto answer = co_await Send(std::move(request));
    co_return answer.IsSuccess&& answer.Response->IsAvailable;
}

Operation<bool> CheckEmailTaken(Text email) {
    DoesEmailExistRequest request;
    request.Email = std::move(email);
    const auto answer = co_await Send(std::move(request));
    co_return answer.IsSuccess&& answer.Response->IsAvailable;
}

}  // namespace Orvane2
