/*
 * Lists the members of the base records for requests and responses, and fills the parts of a
 * response that endpoints share. Both error factories end in SetError, and IsSuccess later judges
 * the result by ErrorCode alone. Changed ships, missions and dungeon data gather in
 * ImpactedUserData, where Made creates whatever holder is still null.
 */
#include "SharedModel/Apis/ApiBase.h"

#include "SharedModel/Helpers/UrlEncodeExtension.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/UserMission.h"

namespace SharedModel {

DESCRIBE(ApiRequestBase)
    MEMBER(ApiEndpoint)
    MEMBER(Jwt, Secret)
    MEMBERS(RequestId, ImpactedTaskIds, WaitResponse, ClientDateTime, LanguageKey)
END

DESCRIBE(IKorrinConvert)
    MEMBER(UseKorrinConvert)
END

DESCRIBE(ApiResponseBase)
    MEMBERS(reload, RequestId, retryable, WssMessageType, MessageArgument)
    MEMBER(IgnoreUserImpactedData, Key("iuid"))
    MEMBER(ImpactedUserData, OmitDefault)
    MEMBER(ErrorCode, OmitDefault)
    MEMBER(ErrorMessage, OmitDefault)
    MEMBER(StatusCode)
END

DESCRIBE(SuccessResponse, ApiResponseBase)
    MEMBER(Success)
END

std::string ApiRequestBase::ToUrlParameters() const { return UrlEncodeExtension::ToFormData(*this); }

// Touches these four fields and no others, so data already gathered in the response stays in it. A
// response given NoError still counts as a success, whatever its message says.
void ApiResponseBase::SetError(Text message, bool shouldReload, ORVErrorCode code, bool canRetry) {
    ErrorMessage = std::move(message);
    reload = shouldReload;
    ErrorCode = code;
    retryable = canRetry;
}

// The result is a plain ApiResponseBase, without the fields of any derived response. What SetError
// does not set keeps its default, such as an empty ImpactedUserData object and the type
// REQUEST_RESPONSE.
ApiResponseBase ApiResponseBase::ErrorResponse(Text message, bool shouldReload, ORVErrorCode code, bool canRetry) {
    ApiResponseBase response;
    response.SetError(std::move(message), shouldReload, code, canRetry);
    return response;
}

// Takes the pointer by reference so that a newly made object stays in its owner. Nested calls work
// from the inside out: first ImpactedUserData comes to exist, then the container within it.
template <class T>
static T& Made(std::shared_ptr<T>& value) {
    if (!value) value = std::make_shared<T>();
    return *value;
}

// ---- Named, but read by nobody ----

ApiResponseBase ApiResponseBase::MaintenanceModeMessage(Text message) {
    // Asks neither for a reload nor for a retry.
    return ErrorResponse(std::move(message), false, ORVErrorCode::Maintenance, false);
}

void ApiResponseBase::AddShip(std::shared_ptr<Ship> ship) {
    // The id is read before the call because the ship is moved in that same call, and the order in
    // which arguments are evaluated is not fixed. The ship must not be null.
    const int id = ship->Id;
    Made(Made(ImpactedUserData).UpdatedShips).Set(id, std::move(ship));
}

void ApiResponseBase::AddUserMission(std::shared_ptr<UserMission> mission) {
    // As in AddShip, the id has to be taken while the pointer still holds the mission, which must
    // not be null.
    const int id = mission->Id;
    Made(Made(ImpactedUserData).UpdatedUserMissions).Set(id, std::move(mission));
}

// A null argument changes nothing: data set earlier stays, and no ImpactedUserData is made for it.
void ApiResponseBase::AddDungeonData(std::shared_ptr<UserDungeonData> data) {
    if (data) Made(ImpactedUserData).UserDungeonData = std::move(data);
}

}  // namespace SharedModel
