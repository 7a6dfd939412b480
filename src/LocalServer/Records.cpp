#include "LocalServer/Records.h"

namespace LocalServer {

DESCRIBE(SignIn, BaseModel)
    MEMBERS(UserId, DeviceId, SecretHash, SignedInAt)
END

}  // namespace LocalServer
