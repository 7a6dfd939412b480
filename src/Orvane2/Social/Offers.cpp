#include "Orvane2/Social/Offers.h"

#include "Engine/Text/AsTyped.h"
#include "Orvane2/Api/Asking.h"
#include "Orvane2/Api/MarketOperations.h"
#include "Orvane2/Characters/CharacterHead.h"
#include "Orvane2/Items/ItemCards.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Social/PriceHistory.h"
#include "Orvane2/Social/UserProfileController.h"
#include "Orvane2/Widgets/AssetViews.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Commerce.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/SharedUser.h"

namespace Orvane2 {

using Engine::Routine;
using SharedModel::SaleStatus, SharedModel::Translate;

DESCRIBE_COMPONENT(MarketBasicCellViewController, Engine::Component)
    MEMBERS(postFixQuantity, itemView, bonusView, rarity, seller, sellerText, quantityText, costUi, timeStampView,
            buyButton)
    ACTION(OnMarketBuyClicked)
    ACTION(OnMarketCellDetailClicked)
END

DESCRIBE_COMPONENT(MarketGridCellViewController, TenvoEngine::EnhancedScrollCell)
    MEMBERS(marketBasicCells, cloth)
END

DESCRIBE_COMPONENT(MarketListCellViewController, TenvoEngine::EnhancedScrollCell)
    MEMBERS(marketBasicCell, soldUi)
END

DESCRIBE_COMPONENT(MarketMyListCellViewController, MarketListCellViewController)
    MEMBERS(recallButton, expiryTimeView)
    ACTION(OnRecallClicked)
END

// ---- One offer ----

void MarketBasicCellViewController::UpdateUi(const Offer& offer) {
    const SharedModel::ItemDesign* const design = offer->SaleItemDesign();
    if (!design) return;
    _saleModel = offer;
    const std::string quantity = postFixQuantity + std::to_string(offer->Quantity);
    if (itemView) itemView->UpdateItemViewWithQuantityString(design, quantity);
    if (bonusView) {
        bonusView->Object().SetActive(offer->ItemBonusEnhancementType != SharedModel::StatsEnhancementType::None);
        bonusView->statContainer->DestroyChildren();
        bonusView->AddItemStatCellView(offer->ItemBonusEnhancementType, offer->ItemBonusEnhancementValue);
    }
    if (quantityText) quantityText->SetText(quantity);
    if (rarity) rarity->Show(design->Rarity);
    costUi->UpdateUI(SharedModel::ParseEntity(SharedModel::CurrencyType::Korrin, offer->TotalCost()));
    if (timeStampView) {
        timeStampView->Object().SetActive(offer->ListedAt.has_value());
        if (offer->ListedAt) timeStampView->UpdateUI(*offer->ListedAt, TimeStampViewType::Past);
    }
    if (buyButton) buyButton->Object().SetActive(offer->SellerShipId != PlayersShip().Id);
    ShowSeller();
}

void MarketBasicCellViewController::ShowSeller() {
    const Core::Text& name = _saleModel->SellerShipName;
    if (sellerText) sellerText->SetText(name.IsNullOrEmpty() ? Translate("Unknown") : Engine::AsTyped(name.Value()));
    if (!seller) return;
    seller->captain->Object().SetActive(_saleModel->Seller != nullptr);
    if (_saleModel->Seller) seller->UpdateUI(Profile(_saleModel->Seller));
}

Routine MarketBasicCellViewController::OnMarketBuyClicked() {
    const AskingButton asking(*buyButton);
    const Offer offer = _saleModel;
    const std::optional<bool> isBought = co_await SaleManager::Instance()->PurchaseSale(offer);
    if (isBought && offer == _saleModel) OnPurchaseCompleted(*isBought);  // or else it shows another one by now
}

void MarketBasicCellViewController::OnMarketCellDetailClicked() { OpenPriceHistory(_saleModel); }

// ---- In the lists ----

void MarketGridCellViewController::UpdateUi(const SaleGroupModel& group) {
    for (size_t i = 0; i < marketBasicCells.size(); ++i) {
        marketBasicCells[i]->Object().SetActive(i < group.Sales.size());
        if (i < group.Sales.size()) marketBasicCells[i]->UpdateUi(group.Sales[i]);
    }
    constexpr int Cloths = 3;
    if (cloth) cloth->UpdateUIState(Index % Cloths);
}

void MarketListCellViewController::CellClicked() {
    GenericDataDrivenCellController::CellClicked();
    marketBasicCell->OnMarketCellDetailClicked();
}

void MarketListCellViewController::UpdateUi(const Offer& offer) {
    marketBasicCell->UpdateUi(offer);
    soldUi->UpdateUIState(offer->SaleStatus == SaleStatus::Sold ? Sold : Listed);
    InitPurchaseDelegate();
}

void MarketListCellViewController::InitPurchaseDelegate() {
    marketBasicCell->OnPurchaseCompleted.Clear();
    marketBasicCell->OnPurchaseCompleted.Add(
        [this](bool isBought) { soldUi->UpdateUIState(isBought ? Sold : Listed); });
}

// ---- The player's own ----

void MarketMyListCellViewController::OnEnable() {
    MarketListCellViewController::OnEnable();
    _time.Stop();
    _time = FollowTime();
}

Routine MarketMyListCellViewController::FollowTime() {
    for (;;) {
        co_await Engine::Wait(1);
        ShowWhatBecomesOfIt();
    }
}

void MarketMyListCellViewController::UpdateUi(const Offer& offer) {
    MarketListCellViewController::UpdateUi(offer);
    ShowWhatBecomesOfIt();
}

void MarketMyListCellViewController::ShowWhatBecomesOfIt() {
    const Offer& offer = CurData();
    const bool isGone = offer->SaleStatus == SaleStatus::Collected || offer->SaleStatus == SaleStatus::Sold;
    const bool isExpired = !isGone && SharedModel::DateTimeHelper::UtcNow() > offer->ExpiryDate();
    recallButton->Object().SetActive(isExpired);
    expiryTimeView->Object().SetActive(!isExpired);
    if (isGone)
        expiryTimeView->UpdateUIWithString(Translate(offer->SaleStatus == SaleStatus::Sold ? "Sold" : "Recalled"));
    else if (!isExpired && offer->ExpiryDate())
        expiryTimeView->UpdateUI(*offer->ExpiryDate(), TimeStampViewType::EndIn);
}

// To its end, also where the player looks at other stalls meanwhile.
static Routine Recall(Offer offer) {
    if ((co_await CollectListedItem(offer->Id)).IsSuccess) {
        offer->SaleStatus = SaleStatus::Collected;
        co_return;
    }
    SaleManager& sales = *SaleManager::Instance();  // another device may have been faster
    if (co_await sales.RefreshUserSales()) sales.OnNewBuySaleMessageReceived(offer);
}

Routine MarketMyListCellViewController::OnRecallClicked() {
    const AskingButton asking(*recallButton);
    co_await Recall(CurData());
    UpdateUi(CurData());
}

}  // namespace Orvane2
