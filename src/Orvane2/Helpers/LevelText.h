#pragma once
#include "Core/Format.h"
#include "SharedModel/ModelServices.h"

namespace Orvane2 {

// "Lv3", for whatever has levels.
inline std::string LevelText(int level) { return Core::FormatText(SharedModel::Translate("Lv{0}"), level); }

}  // namespace Orvane2
