#pragma once
#include "SharedModel/Models/Account.h"
#include "SharedModel/Models/Alliance.h"

// What only the server keeps.
namespace LocalServer {

using namespace SharedModel;

// Who bears a token speaks for its player. The token is the sign-in's id and a secret, of which only the hash is kept.
struct SignIn : BaseModel {
    int UserId = 0;
    int DeviceId = 0;
    Text SecretHash;
    DateTime SignedInAt = Core::Clock::RecordTime();
    RECORD
};

}  // namespace LocalServer
