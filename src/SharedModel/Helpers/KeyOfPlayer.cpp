#include "SharedModel/Helpers/KeyOfPlayer.h"

#include <fmt/format.h>

#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

std::string KeyOfPlayer(std::string_view name) {
    const auto user = Services().Client->User();
    const std::string key = fmt::format("{}{}", name, user ? user->Id : 0);
    if (!user) return key;
    const std::string firstWorld = fmt::format("FirstWorldOfPlayer{}", user->Id);
    const int came = static_cast<int>(user->CreationDate.UnixSeconds());
    const int cameFirst = Services().Preferences->GetInt(firstWorld, 0);
    if (!cameFirst) Services().Preferences->SetInt(firstWorld, came);
    return cameFirst && cameFirst != came ? fmt::format("{}-{}", key, came) : key;
}

}  // namespace SharedModel
