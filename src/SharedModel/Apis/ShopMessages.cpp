/*
 * Describes the fields of the shop messages. Category listings and ordinary purchases answer with
 * ItemDesign objects, hence the include, while the daily sale is answered with two texts.
 */
#include "SharedModel/Apis/ShopMessages.h"

#include "SharedModel/Models/Designs/ItemDesign.h"

namespace SharedModel {

// PurchaseFromDailySaleRequest sends KorrinPrice beside the item id; an ordinary purchase sends
// the id alone.
DESCRIBE(ListShopByCategoryResponse, ApiResponseBase)
    MEMBER(ItemDesigns)
END

DESCRIBE(ListShopByCategoryRequest, ApiRequestBase)
    MEMBER(ItemCategoryDesignId)
END

DESCRIBE(PurchaseFromShopResponse, ApiResponseBase)
    MEMBER(ItemDesign)
END

DESCRIBE(PurchaseFromShopRequest, ApiRequestBase)
    MEMBER(ItemDesignId)
END

DESCRIBE(ListDailySalesResponse, ApiResponseBase)
    MEMBERS(DailySaleItems, DailySalePrices)
END

DESCRIBE(ListDailySalesRequest, ApiRequestBase)
END

DESCRIBE(PurchaseFromDailySaleResponse, ApiResponseBase)
END

DESCRIBE(PurchaseFromDailySaleRequest, ApiRequestBase)
    MEMBERS(ItemDesignId, KorrinPrice)
END

// ---- Named, but read by nobody ----

DESCRIBE(ListShopResponse, ApiResponseBase)
    MEMBER(ItemDesigns)
END

DESCRIBE(ListShopRequest, ApiRequestBase)
END

}  // namespace SharedModel
