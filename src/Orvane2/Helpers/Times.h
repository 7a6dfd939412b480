#pragma once
#include <algorithm>

#include "SharedModel/DesignManagers/SharedManager.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Character/Character.h"

// How the display writes what is left of a wait.
namespace Orvane2 {

inline std::string InWords(double seconds) {  // "1h 12m", "12m 5s"
    return SharedModel::SharedManager::ConvertTimeToString(static_cast<int>(seconds), SharedModel::TimeFormat::Suffix,
                                                           true);
}
inline std::string AsClock(double seconds) {  // "01:02:05"
    return SharedModel::SharedManager::ConvertTimeToString(static_cast<int>(seconds), SharedModel::TimeFormat::NoSuffix,
                                                           true);
}
// Of somebody who is lent: how long still, and which part of the day is over.
inline std::pair<std::string, float> LoanOf(const SharedModel::Character& character) {
    constexpr double Day = 24 * 60 * 60;
    const double left = character.DeploymentExpired() ? 0 : character.DeploymentTimeLeft().TotalSeconds();
    return {left < 1 ? SharedModel::Translate("Expired") : AsClock(left),
            static_cast<float>(std::clamp(1 - left / Day, 0.0, 1.0))};
}

}  // namespace Orvane2
