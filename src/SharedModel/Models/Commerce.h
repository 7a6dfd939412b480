#pragma once
#include "SharedModel/BaseModel.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/ParseObject.h"

// What players trade and pay, as client and server tell each other.
namespace SharedModel {

struct ORVSharedUserBase;

ENUM(SaleStatus, Unknown = 0, Listed = 1, Sold = 2, Expired = 3, PurchasePending = 4, ExpiryPending = 5, Collected = 6)
ENUM(HistoryType, Unknown = 0, SystemAverageCredits = 1, ItemPrices = 2, UserTrophy = 3, UserKorrin = 4,
     ItemsInCirculation = 5, AllianceTrophy = 6, WinStreak = 7)
ENUM(StoreType, Unknown = 0, Fake = 1, GooglePlay = 2, AppleAppStore = 3, Steam = 4)
ENUM(TransactionType, None = 0, MoPub = 1, Engine = 2, Tapjoy = 3, Admob = 4, Mediation = 5)
ENUM(ReferenceDesignType, None = 0, CharacterDesign = 1, ItemDesign = 2, DrawDesign = 3)

// An item or a crew member on the players' market, and what became of it.
struct Sale : BaseModel {
    static constexpr int TaxInPercent = 20;  // of what the seller gets

    SharedModel::SaleStatus SaleStatus = SharedModel::SaleStatus::Unknown;
    std::optional<int> ItemId, ItemDesignId;
    std::optional<int> CharacterId, CharacterDesignId;
    int Quantity = 0;
    DateTime StatusDate = Core::Clock::RecordTime();
    SharedModel::CurrencyType CurrencyType{};
    int CurrencyValue = 0;  // the price in that currency
    int KorrinValue = 0;    // for one unit
    int SellerShipId = 0;
    std::optional<int> BuyerShipId;
    Text SellerIpAddress, BuyerIpAddress;  // for the server alone
    std::optional<DateTime> ListedAt, PurchasedAt;
    std::optional<int> ListedDUration;
    Text SellerShipName, BuyerShipName;
    std::shared_ptr<ORVSharedUserBase> Seller;  // as others see them; only answers carry it
    StatsEnhancementType ItemBonusEnhancementType = StatsEnhancementType::None;
    double ItemBonusEnhancementValue = 0;
    bool isPriceDown = false;

    int TotalCost() const { return KorrinValue * Quantity; }
    std::optional<DateTime> ExpiryDate() const;
    const ItemDesign* SaleItemDesign() const;
    RECORD
};

// One point of a statistic of the market, such as an item's price on a day.
struct History : BaseModel {
    SharedModel::HistoryType HistoryType = SharedModel::HistoryType::Unknown;
    int Argument = 0;  // the subject; the type tells what it is
    int Value = 0;
    DateTime Date = Core::Clock::RecordTime();

    RECORD

    // ---- Named, but read by nobody ----
    // Whether yesterday's price is at least today's. The points stand at midnight, UTC.
    static bool IsTodayPriceDown(const std::vector<std::shared_ptr<History>>& points);
};

// ---- Named, but read by nobody ----

// A purchase with real money.
struct Transaction : BaseModel {
    int UserId = 0;
    DateTime TransactionDate = Core::Clock::RecordTime();
    Text ProductId = "";
    int Korrin = 0;
    Text Receipt = "";
    bool IsVerified = false;
    Text Error = "";
    bool IsProduction = false;
    Text TransactionKey, OriginalTransactionKey;
    bool IsServerPostback = false;
    bool IsRefunded = false;
    Text PurchaseToken = "";
    std::optional<int> PromotionDesignId;
    bool IsFinished = false;
    Text Store = "";
    SharedModel::StoreType StoreType = SharedModel::StoreType::Unknown;
    int PriceInCent = 0;
    std::optional<int> BonusPromotionDesignId;
    RECORD
};

// Korrin granted for a watched advertisement.
struct RewardTransaction : BaseModel {
    SharedModel::TransactionType TransactionType = SharedModel::TransactionType::None;
    int UserId = 0;
    int Korrin = 0;
    Text TransactionData = "";
    DateTime TransactionDate = Core::Clock::RecordTime();
    Text AdTransactionId = "";
    RECORD
};

// A player's counter between two designs.
struct RateHistory : BaseModel {
    int UserId = 0;
    int Amount = 0;
    DateTime UpdatedAt = Core::Clock::RecordTime();
    int ResultDesignId = 0;
    ReferenceDesignType ResultDesignType = ReferenceDesignType::None;
    ReferenceDesignType SourceDesignType = ReferenceDesignType::None;
    int SourceDesignId = 0;
    RECORD
};

}  // namespace SharedModel
