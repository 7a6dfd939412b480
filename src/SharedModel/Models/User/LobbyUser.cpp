/*
 * Adds the player's position to the record of ORVSharedUser.
 */
#include "SharedModel/Models/User/LobbyUser.h"

namespace SharedModel {

DESCRIBE(LobbyUser, ORVSharedUser)
    MEMBER(UserPosition)
END

}  // namespace SharedModel
