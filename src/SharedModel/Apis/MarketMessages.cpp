/*
 * Lists, for each market message, the base it builds on and the members it adds, which makes the
 * structs of the header known to the shared message code by name. The model headers are included
 * here because the header only forward-declares Sale, History and Message.
 */
#include "SharedModel/Apis/MarketMessages.h"

#include "SharedModel/Models/Commerce.h"
#include "SharedModel/Models/Message.h"

namespace SharedModel {

// A description holds only what is named in it, so a field added to a struct in the header must be
// added here too. An empty body means that the struct adds nothing to its base.
DESCRIBE(ListMarketSalesResponse, ApiResponseBase)
    MEMBER(ActiveSales)
END

DESCRIBE(ListMarketSalesRequest, ApiRequestBase)
END

DESCRIBE(ListOwnedMarketSalesResponse, ApiResponseBase)
    MEMBER(ActiveSales)
END

DESCRIBE(ListOwnedMarketSalesRequest, ApiRequestBase)
END

DESCRIBE(ListItemSalesResponse, ApiResponseBase)
    MEMBER(Sales)
END

DESCRIBE(ListItemSalesRequest, ApiRequestBase)
    MEMBER(ItemDesignId)
END

DESCRIBE(SellItemResponse, ApiResponseBase)
END

DESCRIBE(SellItemRequest, ApiRequestBase)
    MEMBERS(ItemId, PricePerItem, Quantity)
END

DESCRIBE(BuyItemResponse, ApiResponseBase)
END

DESCRIBE(BuyItemRequest, ApiRequestBase)
    MEMBERS(SaleId, Quantity)
END

DESCRIBE(CollectListedItemResponse, ApiResponseBase)
END

DESCRIBE(CollectListedItemRequest, ApiRequestBase)
    MEMBER(SaleId)
END

DESCRIBE(ListItemHistoryResponse, ApiResponseBase)
    MEMBER(Histories)
END

DESCRIBE(ListItemHistoryRequest, ApiRequestBase)
    MEMBER(ItemDesignId)
END

DESCRIBE(UnsubscribeFromMarketFeedResponse, ApiResponseBase)
END

DESCRIBE(UnsubscribeFromMarketFeedRequest, ApiRequestBase)
END

DESCRIBE(MarketFeedSocketResponse, ApiResponseBase)
    MEMBER(Sale)
END

DESCRIBE(MarketSocketResponse, ApiResponseBase)
    MEMBER(Message)
END

}  // namespace SharedModel
