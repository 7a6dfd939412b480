#pragma once
#include "SharedModel/Models/ParseObject.h"

namespace SharedModel {

// What things cost in the shops, on every day.
struct ShopBLL {
    static ParseObject Price(const ItemDesign& item, int count = 1);
};

}  // namespace SharedModel
