#include "SharedModel/DesignManagers/LeagueManager.h"

#include "SharedModel/ModelServices.h"

namespace SharedModel {

static constexpr std::string_view Cached_CurrentUserLeagueId = "Cached_CurrentUserLeagueId";

int LeagueManager::LastOrLatestUserSeasonId() { return Services().Preferences->GetInt(Cached_CurrentUserLeagueId, 0); }
void LeagueManager::SetLastOrLatestUserSeasonId(int seasonId) {
    Services().Preferences->SetInt(Cached_CurrentUserLeagueId, seasonId);
}

}  // namespace SharedModel
