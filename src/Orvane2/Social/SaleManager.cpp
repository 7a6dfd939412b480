#include "Orvane2/Social/SaleManager.h"

#include <fmt/format.h>

#include <algorithm>

#include "Core/Format.h"
#include "Orvane2/Alerts/GameAlerts.h"
#include "Orvane2/Api/MarketOperations.h"
#include "Orvane2/Deeds/Questions.h"
#include "Orvane2/Services/Sounds.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Commerce.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Message.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Controller/NotificationController.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using Engine::Operation;
using SharedModel::Sale, SharedModel::SaleStatus, SharedModel::WssMessageType;
using TenvoEngine::AlertController, TenvoEngine::NotificationController, TenvoEngine::NotificationType;

DESCRIBE_COMPONENT(SaleManager, TenvoEngine::SingletonBase)
END

DESCRIBE_COMPONENT(HistoryManager, TenvoEngine::SingletonBase)
END

// ---- What is offered ----

void SaleManager::SingletonAwake() {
    _offers = {Pushes(WssMessageType::MARKET_SELL), [this](const Push& push) { Add(push); }};
    _purchases = {Pushes(WssMessageType::MARKET_BUY), [this](const Push& push) { Sell(push); }};
}

SaleManager::Session& SaleManager::Now() {
    const auto& user = DataController::Instance()->User();
    if (_session.Of.lock() != user) _session = {.Of = user};
    return _session;
}

Operation<bool> SaleManager::RefreshSales() {
    const auto answer = co_await ListMarketSales();
    if (answer.IsSuccess) Now().All = answer.Response->ActiveSales;
    co_return answer.IsSuccess;
}

Operation<bool> SaleManager::RefreshUserSales() {
    const auto answer = co_await ListOwnedMarketSales();
    if (answer.IsSuccess) Now().Own = answer.Response->ActiveSales;
    co_return answer.IsSuccess;
}

static void Put(Sales& sales, const std::shared_ptr<Sale>& sale) {
    const auto known = std::ranges::find(sales, sale->Id, &Sale::Id);
    if (known == sales.end()) sales.push_back(sale);
    else *known = sale;
}

void SaleManager::Add(const Push& push) {
    const auto sale = push.Read<SharedModel::MarketFeedSocketResponse>()->Sale;
    const auto& ship = DataController::Instance()->Ship();
    if (!sale || !ship) return;
    Put(Now().All, sale);
    if (sale->SellerShipId == ship->Id) Put(Now().Own, sale);
    OnNewSellSaleMessageReceived(sale);
}

void SaleManager::Sell(const Push& push) {
    const auto message = push.Read<SharedModel::MarketSocketResponse>()->Message;
    if (!message || !message->SaleId) return;
    std::shared_ptr<Sale> sold;
    for (Sales* const sales : {&Now().Own, &Now().All})
        if (const auto sale = std::ranges::find(*sales, *message->SaleId, &Sale::Id); sale != sales->end()) {
            sold = *sale;
            sold->SaleStatus = SaleStatus::Sold;
        }
    if (sold && sold->ItemDesignId) HistoryManager::Instance()->Forget(*sold->ItemDesignId);
    OnNewBuySaleMessageReceived(sold);
}

// ---- Buying ----

// The server wants more than a moment to answer: until then nobody is offered it twice.
Operation<std::optional<bool>> SaleManager::PurchaseSale(std::shared_ptr<Sale> sale) {
    const SharedModel::ItemDesign* const design = sale->SaleItemDesign();
    if (!design) co_return std::nullopt;
    const std::string name = SharedModel::Translate(design->ItemDesignName);
    const auto price = SharedModel::ParseObject().AddKorrin(sale->TotalCost());
    const std::string cost = SharedModel::Services().Texts->Colour(std::to_string(sale->TotalCost()), 0);
    const SharedModel::PurchaseResult purchase = co_await Deeds::AgreeOnPrice(
        price, Core::FormatText(SharedModel::Translate("Buy {0} {1}"), sale->Quantity, name),
        Core::FormatText(SharedModel::Translate("You are about to buy {0} {1} for {2} Korrin"), sale->Quantity, name,
                         cost));
    if (!purchase.IsSuccess) co_return std::nullopt;
    TenvoEngine::Theme::PlaySound("korrin");
    sale->SaleStatus = SaleStatus::Sold;
    const bool isBought = (co_await BuyItem(sale->Id)).IsSuccess;
    if (isBought) {
        AlertController::ShowBasicAlert("Success", "Item has been purchased and sent to your mailbox successfully!");
        NotificationController::Instance()->SendNotification(NotificationType::SaleBuySuccessfully, sale.get());
    } else {
        sale->SaleStatus = SaleStatus::Listed;
        LookAgainFor(sale);
    }
    co_return isBought;
}

// Somebody may have been faster.
Engine::Routine SaleManager::LookAgainFor(std::shared_ptr<Sale> gone) {
    if (co_await RefreshSales()) OnNewBuySaleMessageReceived(gone);
}

// ---- Prices ----

Operation<std::optional<HistoryManager::Prices>> HistoryManager::GetPriceHistoryForItemDesign(int itemDesignId) {
    const SharedModel::DateTime today = SharedModel::DateTimeHelper::UtcNow().Date();
    if (std::exchange(_day, today) != today) _known.clear();
    if (const Prices* const known = _known.Find(itemDesignId)) co_return *known;
    const auto answer = co_await ListItemHistory(itemDesignId);
    if (!answer.IsSuccess) co_return std::nullopt;
    co_return _known.Set(itemDesignId, answer.Response->Histories);
}

}  // namespace Orvane2
