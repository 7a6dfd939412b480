/*
 * Multiplies an item's own price by the count and returns the product as an amount of Korrin.
 */
#include "SharedModel/BLLs/ShopBLL.h"

#include "SharedModel/Models/Designs/ItemDesign.h"

namespace SharedModel {

ParseObject ShopBLL::Price(const ItemDesign& item, int count) { return ParseObject().AddKorrin(item.OurPrice * count); }

}  // namespace SharedModel
