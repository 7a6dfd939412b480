#include "SharedModel/Models/Commerce.h"

#include "SharedModel/Constant.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/User/SharedUser.h"

namespace SharedModel {

DESCRIBE(Sale, BaseModel)
    MEMBERS(SaleStatus, ItemId, ItemDesignId, CharacterId, CharacterDesignId, Quantity, StatusDate, CurrencyType,
            CurrencyValue, KorrinValue, SellerShipId, BuyerShipId)
    MEMBER(SellerIpAddress, Secret)
    MEMBER(BuyerIpAddress, Secret)
    MEMBERS(ListedAt, PurchasedAt, ListedDUration)
    MEMBER(SellerShipName, NoCopy)
    MEMBER(BuyerShipName, NoCopy)
    MEMBER(Seller, NoCopy)
    MEMBER(ItemBonusEnhancementType, NoCopy)
    MEMBER(ItemBonusEnhancementValue, NoCopy)
    MEMBER(isPriceDown, NoCopy)
END

DESCRIBE(History, BaseModel)
    MEMBERS(HistoryType, Argument, Value, Date)
END

std::optional<DateTime> Sale::ExpiryDate() const {
    if (!ListedAt) return {};
    return ListedAt->AddDays(Constant::SALE_EXPIRY_DAY);
}

const ItemDesign* Sale::SaleItemDesign() const { return ItemDesignId ? ItemDesign::FindById(*ItemDesignId) : nullptr; }

// ---- Named, but read by nobody ----

bool History::IsTodayPriceDown(const std::vector<std::shared_ptr<History>>& points) {
    const DateTime today = Core::Clock::UtcNow().Date();
    const auto valueAt = [&](DateTime date) -> std::optional<int> {
        for (const auto& point : points)
            if (point->Date == date) return point->Value;
        return {};
    };
    const std::optional<int> before = valueAt(today.AddDays(-1)), now = valueAt(today);
    return before && now && *before >= *now;
}

DESCRIBE(Transaction, BaseModel)
    MEMBERS(UserId, TransactionDate, ProductId, Korrin)
    MEMBER(Receipt, NoJson, Secret)
    MEMBERS(IsVerified, Error, IsProduction)
    MEMBER(TransactionKey, Secret)
    MEMBER(OriginalTransactionKey, Secret)
    MEMBER(IsServerPostback)
    MEMBER(IsRefunded, NoJson)
    MEMBER(PurchaseToken, NoJson, Secret)
    MEMBERS(PromotionDesignId, IsFinished, Store, StoreType, PriceInCent, BonusPromotionDesignId)
END

DESCRIBE(RewardTransaction, BaseModel)
    MEMBERS(TransactionType, UserId, Korrin, TransactionData, TransactionDate, AdTransactionId)
END

DESCRIBE(RateHistory, BaseModel)
    MEMBERS(UserId, Amount, UpdatedAt, ResultDesignId, ResultDesignType, SourceDesignType, SourceDesignId)
END

}  // namespace SharedModel
