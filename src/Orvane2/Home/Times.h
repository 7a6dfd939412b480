#pragma once
#include "SharedModel/DesignManagers/SharedManager.h"
#include "SharedModel/Helpers/DateTimeHelper.h"

// How the display writes what is left of a wait.
namespace Orvane2::Home {

inline std::string InWords(double seconds) {  // "12m"
    return SharedModel::DateTimeHelper::ToReadableDateString(seconds);
}
inline std::string AsClock(double seconds) {  // "01:02:05"
    return SharedModel::SharedManager::ConvertTimeToString(static_cast<int>(seconds), SharedModel::TimeFormat::NoSuffix,
                                                           true);
}

}  // namespace Orvane2::Home
