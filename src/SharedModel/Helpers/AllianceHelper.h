#pragma once
#include "SharedModel/Models/Currency.h"

namespace SharedModel {

// What a fleet's purchase is worth in one sum. The level plays no part.
struct AllianceHelper {
    // ---- Named, but read by nobody ----
    static int CalculateCost(int mineralCost, int gasCost, int korrinCost, int level);
    static int CalculateCost(const std::vector<Currency::Amount>& cost, int level);
    static int CalculateCost(const ParseObject& cost, int level);
    static constexpr int AllianceBuildingExtraTime = 1, AllianceExtraMultiplierCost = 2, AllianceCostScale = 100,
                         AllianceMultiplier = 8;
    static int ConvertItemQuantityToKorrin(int quantity) { return quantity / 100; }
};

}  // namespace SharedModel
