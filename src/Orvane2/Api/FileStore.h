#pragma once
#include "Engine/Routine.h"

namespace SharedModel {
struct Battle;
struct BattleShipDetail;
}  // namespace SharedModel

// What the server hands out as files beside its answers. Each environment has a folder of its own.
namespace Orvane2 {

// "" without a name, and where it, which comes from another player, would lead out of the folder.
std::string UserProfileFullImageUrl(std::string_view fileName);

// The ships of a battle as they stood at its beginning; none when the server has forgotten them. Where it cannot be
// reached the player is told, and the game starts anew.
Engine::Operation<std::vector<std::shared_ptr<SharedModel::BattleShipDetail>>> DownloadBattleDetail(
    std::shared_ptr<SharedModel::Battle> battle);

}  // namespace Orvane2
