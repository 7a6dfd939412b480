#include "SharedModel/Helpers/KorrinHelper.h"

#include <cmath>

#include "Core/Numbers.h"
#include "SharedModel/Constant.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/VipDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ItemTypes.h"

namespace SharedModel {

// Larger amounts cost less for each unit.
static int PriceOf(double units) { return Core::FloorToInt(std::pow(units, 0.73)) + 1; }

int KorrinHelper::NeedKorrinForGas(int quantity, const VipDesign* vip) {
    if (quantity < 0) throw Core::ArgumentError("Convert negative from korrin");
    const int price = PriceOf(quantity / 100.0);
    return vip ? vip->ApplyToResourceConvertCost(price) : price;
}

int KorrinHelper::GetKorrinNeeded(const Item& held, int quantityNeeded, const VipDesign* vip) {
    const ItemDesign* const design = held.ItemDesign();
    return design && held.Quantity < quantityNeeded ? GetKorrinNeeded(*design, quantityNeeded - held.Quantity, vip) : 0;
}

int KorrinHelper::GetKorrinNeeded(const ItemDesign& design, int quantityNeeded, const VipDesign* vip) {
    const bool hasPrice = design.ItemType == ItemType::Mineral || design.ItemType == ItemType::Gas;
    return hasPrice ? NeedKorrinForGas(quantityNeeded, vip) : 0;
}

int KorrinHelper::NeedKorrinFor(const ParseObject& cost, const VipDesign* vip) {
    int price = 0;
    for (const ParseEntity& item : cost.Items)
        if (item.designId == Constant::GAS_ITEM_DESIGN_ID || item.designId == Constant::MINERAL_ITEM_DESIGN_ID)
            price += NeedKorrinForGas(item.count, vip);
    return price;
}

int KorrinHelper::GetKorrinNeededForTime(double seconds, const VipDesign* vip, int freeBufferSeconds) {
    if (freeBufferSeconds >= 0 && seconds <= freeBufferSeconds) return 0;
    int price = PriceOf(std::max(seconds, 0.0) / 60);
    const int reduction = vip ? vip->RushCostReductionPercentage : 0;
    if (reduction >= 1) price = Core::ToInt32((100 - reduction) / 100.0 * price);
    return std::max(price, 1);
}

}  // namespace SharedModel
