#include "SharedModel/DesignManagers/LeagueManager.h"

#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

static std::string Key() {
    const auto user = Services().Client->User();
    return "Cached_CurrentUserLeagueId" + std::to_string(user ? user->Id : 0);
}

int LeagueManager::LastOrLatestUserSeasonId() { return Services().Preferences->GetInt(Key(), 0); }
void LeagueManager::SetLastOrLatestUserSeasonId(int seasonId) { Services().Preferences->SetInt(Key(), seasonId); }

}  // namespace SharedModel
