#pragma once
#include "SharedModel/Models/Point.h"
#include "SharedModel/Models/User/SharedUser.h"

namespace SharedModel {

// A player in the lobby.
struct LobbyUser : ORVSharedUser {
    EngineVector3 UserPosition;
    RECORD
};

}  // namespace SharedModel
