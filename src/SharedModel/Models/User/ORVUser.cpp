#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

DESCRIBE(ORVUser, UserData)
END

}  // namespace SharedModel
