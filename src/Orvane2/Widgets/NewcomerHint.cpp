#include "Orvane2/Widgets/NewcomerHint.h"

#include "Orvane2/Session/DataController.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(NewcomerHint, Engine::Component)
END

bool NewcomerHint::IsNeeded() {
    const SharedModel::ORVUser& user = Player();
    return user.PVPAttackWins + user.PVPAttackLosses + user.PVPAttackDraws == 0;
}

}  // namespace Orvane2
