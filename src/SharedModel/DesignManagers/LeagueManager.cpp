#include "SharedModel/DesignManagers/LeagueManager.h"

#include "SharedModel/Helpers/KeyOfPlayer.h"
#include "SharedModel/ModelServices.h"

namespace SharedModel {

static std::string Key() { return KeyOfPlayer("Cached_CurrentUserLeagueId"); }

int LeagueManager::LastOrLatestUserSeasonId() { return Services().Preferences->GetInt(Key(), 0); }
void LeagueManager::SetLastOrLatestUserSeasonId(int seasonId) { Services().Preferences->SetInt(Key(), seasonId); }

}  // namespace SharedModel
