#include "SharedModel/Helpers/RoundingHelper.h"

namespace SharedModel {

int RoundingHelper::Count(int value) {
    int digits = 1;
    while (value /= 10) ++digits;
    return digits;
}

}  // namespace SharedModel
