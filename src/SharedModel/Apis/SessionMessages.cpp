/*
 * Gives each session, lobby and settings message of the header its description: the type, its
 * base, and the fields the type adds itself. Fields held by a base are not named again, so an
 * entry with an empty body describes a message that adds nothing to its base. Setting and
 * CharacterLookJson are only forward-declared in the header, which is why their full definitions
 * are included here.
 */
#include "SharedModel/Apis/SessionMessages.h"

#include "SharedModel/Models/Character/CharacterLookJson.h"
#include "SharedModel/Models/Setting.h"
#include "SharedModel/Models/User/LobbyUser.h"

namespace SharedModel {

// An entry names the same direct base as the struct in the header. A field added there needs its
// name here too, since the entry holds just what is listed: JoinLobbyRequest lists two,
// UpdateLobbyCoordinateRequest one.
DESCRIBE(HeartbeatResponse, ApiResponseBase)
    MEMBERS(AliveUntil, IsHeartbeatDisabled)
END

DESCRIBE(HeartbeatRequest, ApiRequestBase)
    MEMBER(ClientHeartbeatAt)
END

DESCRIBE(SubscribeToLobbyResponse, LobbyApiResponseBase)
    MEMBER(LobbyUsers)
END

DESCRIBE(SubscribeToLobbyRequest, LobbyApiRequestBase)
END

DESCRIBE(UnsubscribeFromLobbyResponse, LobbyApiResponseBase)
END

DESCRIBE(UnsubscribeFromLobbyRequest, LobbyApiRequestBase)
END

DESCRIBE(JoinLobbyResponse, LobbyApiResponseBase)
END

DESCRIBE(JoinLobbyRequest, LobbyApiRequestBase)
    MEMBERS(UserName, UserPosition)
END

DESCRIBE(UpdateLobbyCoordinateResponse, LobbyApiResponseBase)
END

DESCRIBE(UpdateLobbyCoordinateRequest, LobbyApiRequestBase)
    MEMBER(UserPosition)
END

DESCRIBE(UpdateCharacterLooksResponse, LobbyApiResponseBase)
END

DESCRIBE(UpdateCharacterLooksRequest, LobbyApiRequestBase)
    MEMBERS(GenderType, CharacterLookJson)
END

DESCRIBE(SendMessageToLobbyResponse, MessageApiResponseBase)
END

DESCRIBE(SendMessageToLobbyRequest, MessageApiRequestBase)
END

DESCRIBE(GetLatestSettingResponse, ApiResponseBase)
    MEMBER(Setting)
END

DESCRIBE(GetLatestSettingRequest, ApiRequestBase)
    MEMBER(DeviceType)
END

// ---- Named, but read by nobody ----

DESCRIBE(GetProductionServerResponse, ApiResponseBase)
    MEMBER(ProductionServer)
END

DESCRIBE(GetProductionServerRequest, ApiRequestBase)
END

DESCRIBE(GetInfoResponse, ApiResponseBase)
    MEMBER(Info)
END

DESCRIBE(GetInfoRequest, ApiRequestBase)
END

DESCRIBE(CheckCacheResponse, ApiResponseBase)
END

DESCRIBE(CheckCacheRequest, ApiRequestBase)
END

DESCRIBE(ResetCacheResponse, ApiResponseBase)
END

DESCRIBE(ResetCacheRequest, ApiRequestBase)
END

}  // namespace SharedModel
