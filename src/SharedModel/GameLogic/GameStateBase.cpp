#include "SharedModel/GameLogic/GameStateBase.h"

#include <cmath>

#include "SharedModel/Constant.h"
#include "SharedModel/Models/Designs/ConditionType.h"

namespace SharedModel {

bool GameStateBase::CompareConditionParameter(const ConditionType& conditionType, double current, int value) {
    using enum ConditionTypeComparison;
    const double gap = std::abs(current - value);
    switch (conditionType.ConditionTypeComparison) {
        case Higher:
        case HigherPercentage: return value < current;
        case Lower:
        case LowerPercentage: return current < value;
        case Equal:
        case EqualPercentage: return gap < Constant::DoubleEqualMinGap;
        case NotEqual: return gap > Constant::DoubleEqualMinGap;
        case HigherOrEqualPercentage: return current >= value;
        case LowerOrEqualPercentage: return current <= value;
    }
    return false;
}

}  // namespace SharedModel
