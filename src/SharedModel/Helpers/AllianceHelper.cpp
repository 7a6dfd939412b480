#include "SharedModel/Helpers/AllianceHelper.h"

#include "Core/Numbers.h"
#include "SharedModel/Models/ItemTypes.h"

namespace SharedModel {

static int Sum(int64_t a, int64_t b, int64_t c) { return Core::ClampToInt32(a + b + c); }

int AllianceHelper::CalculateCost(int mineralCost, int gasCost, int korrinCost, int level) {
    return Sum(std::max(mineralCost, 0), std::max(gasCost, 0), std::max(korrinCost, 0));
}

int AllianceHelper::CalculateCost(const std::vector<Currency::Amount>& cost, int level) {
    int64_t resources = 0, korrin = 0;
    for (const auto& [type, count, designId] : cost) {
        if (type == CurrencyType::Gas || type == CurrencyType::Mineral) resources += count;
        if (type == CurrencyType::Korrin || type == CurrencyType::Supply) korrin += count;
    }
    return Sum(resources, std::max(korrin, int64_t{0}), 0);
}

int AllianceHelper::CalculateCost(const ParseObject& cost, int level) {
    return Sum(cost.Gas(), cost.Mineral(), cost.Korrin());
}

}  // namespace SharedModel
