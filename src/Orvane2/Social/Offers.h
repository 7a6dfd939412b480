#pragma once
#include "Orvane2/Social/SaleManager.h"
#include "TenvoEngine/Lists/GenericDataDrivenController.h"
#include "TenvoEngine/States/MultiUIStateController.h"

// What somebody sells on the market: as a thing on a counter, as a row, and on the player's own stall.
namespace TenvoEngine {
class ResourcesCostUI;
}

namespace Orvane2 {

class ItemBasicView;
class RarityPips;
class TimeStampView;
class UUserProfileController;

using Offer = std::shared_ptr<SharedModel::Sale>;

// Shows what its template has parts for.
class MarketBasicCellViewController : public Engine::Component {
public:
    std::string postFixQuantity = "x";  // before the number
    Engine::Handle<ItemBasicView> itemView;
    Engine::Handle<ItemBasicView> bonusView;  // what this one can do beyond others of its kind
    Engine::Handle<RarityPips> rarity;
    Engine::Handle<UUserProfileController> seller;
    Engine::Handle<Engine::Label> sellerText, quantityText;
    Engine::Handle<TenvoEngine::ResourcesCostUI> costUi;
    Engine::Handle<TimeStampView> timeStampView;
    Engine::Handle<Engine::Button> buyButton;  // of what others sell

    Core::Event<bool> OnPurchaseCompleted;  // with whether the player has bought it

    void UpdateUi(const Offer& offer);
    Engine::Routine OnMarketBuyClicked();
    void OnMarketCellDetailClicked();
    COMPONENT

private:
    void ShowSeller();
    Offer _saleModel;
};

// A stall of the grid: up to three things.
struct SaleGroupModel {
    static constexpr size_t Most = 3;
    Orvane2::Sales Sales;
};

class MarketGridCellViewController : public TenvoEngine::GenericDataDrivenCellController<SaleGroupModel> {
public:
    std::vector<Engine::Handle<MarketBasicCellViewController>> marketBasicCells;
    Engine::Handle<TenvoEngine::MultiUIStateController> cloth;  // neighbours have other awnings
    COMPONENT

protected:
    void UpdateUi(const SaleGroupModel& group) override;
};

class MarketListCellViewController : public TenvoEngine::GenericDataDrivenCellController<Offer> {
public:
    static constexpr int Listed = 0, Sold = 1;

    Engine::Handle<MarketBasicCellViewController> marketBasicCell;
    Engine::Handle<TenvoEngine::MultiUIStateController> soldUi;

    void CellClicked() override;
    COMPONENT

protected:
    void UpdateUi(const Offer& offer) override;
    virtual void InitPurchaseDelegate();
};

// The player's own: it can be taken back when nobody wanted it in time.
class MarketMyListCellViewController : public MarketListCellViewController {
public:
    Engine::Handle<Engine::Button> recallButton;
    Engine::Handle<TimeStampView> expiryTimeView;

    Engine::Routine OnRecallClicked();
    void OnEnable() override;
    COMPONENT

protected:
    void UpdateUi(const Offer& offer) override;
    void InitPurchaseDelegate() override {}

private:
    void ShowWhatBecomesOfIt();
    Engine::Routine FollowTime();
    Engine::Routine _time;
};

}  // namespace Orvane2
