#pragma once
#include "Engine/Routine.h"

namespace SharedModel {
struct Asset;
}

namespace Orvane2 {

// Fetches what is missing of some assets, behind an alert that tells how far it is. False when it failed, of which the
// player knows by then.
Engine::Operation<bool> ShowPreloadingAlert(std::string title, std::vector<const SharedModel::Asset*> assets);

}  // namespace Orvane2
