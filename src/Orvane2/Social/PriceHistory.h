#pragma once
#include "Engine/Template.h"
#include "Orvane2/Social/Offers.h"
#include "TenvoEngine/Controller/NotificationController.h"
#include "TenvoEngine/Panels/MenuPanel.h"

// What was paid for a thing, and what others ask for it now.
namespace Engine {
class LineGraphic;
}
namespace SharedModel {
struct ItemDesign;
}

namespace Orvane2 {

class CharacterEntityUI;

// A string of lamps. Each stands for a day and hangs as high as the price was; the last one is now.
class ChartUiView : public Engine::Component {
public:
    Engine::Handle<Engine::Label> minLabel, maxLabel, titleText;
    Engine::Handle<Engine::Object> chartArea;  // with the lamps
    Engine::Handle<Engine::LineGraphic> lineRenderer;
    Engine::TemplateLink lamp;
    Engine::Handle<Engine::Label> tag;  // a price that somebody thinks of, on the same scale

    void UpdateData(std::vector<int> values);
    void UpdateLine(Engine::LineGraphic& line) const;
    void ShowTag(int price);
    void LateUpdate() override;
    COMPONENT

private:
    void HangCord();
    float HeightOf(int value) const;  // as a part of the way from the lowest price to the highest, or beyond
    std::vector<Engine::Vector2> Points() const;  // as parts of the chart's width and height
    std::vector<int> _datas;
    int _curMin = 0, _curMax = 0, _tagged = 0;
    Engine::Vector2 _hung{0};  // the size for which the cord hangs
};

// A few pieces of one thing on a counter.
class CounterView : public Engine::Component {
public:
    std::vector<Engine::Handle<ItemBasicView>> things;  // the one that lies there first, and those that come after it
    Engine::Color rest;                                 // of those outside the light
    void Show(const SharedModel::ItemDesign& design, int quantity, int lit);
    COMPONENT
};

class MarketHistorySellerCellController : public TenvoEngine::GenericDataDrivenCellController<Offer> {
public:
    Engine::Handle<MarketBasicCellViewController> marketBasicCell;
    COMPONENT

protected:
    void UpdateUi(const Offer& offer) override { marketBasicCell->UpdateUi(offer); }
};

class MarketHistorySellerScrollViewController : public TenvoEngine::GenericDataDrivenController<Offer> {
public:
    COMPONENT
};

// All about one thing on the market.
class SocialMarketHistoryPanel : public TenvoEngine::MenuPanelFullScreen, public TenvoEngine::INotification {
public:
    static constexpr const char* TemplatePath = "SocialMarketHistoryPanel";
    Engine::Handle<MarketHistorySellerScrollViewController> sellerScrollView;
    Engine::Handle<ItemBasicView> itemView;
    Engine::Handle<RarityPips> rarity;
    Engine::Handle<CounterView> counter;
    Engine::Handle<ChartUiView> chartUiView;
    Engine::Handle<TenvoEngine::ResourcesCostUI> buyButton;
    Engine::Handle<CharacterEntityUI> seller;  // behind the counter
    Engine::Handle<Engine::Object> NoSellerInfoGo;
    Engine::Handle<Engine::Label> NoSellerInfoText;

    void InitTargetSale(const Offer& offer);  // before its start
    Engine::Routine RefreshCurrentSale();
    void UpdateChartUi(HistoryManager::Prices prices);
    void UpdateSales(Sales sales) { sellerScrollView->UpdateData(std::move(sales)); }
    Engine::Routine OnPurchaseClicked();

    std::span<const TenvoEngine::NotificationType> ListenNotificationTypes() const override;
    void OnNotificationReceived(TenvoEngine::NotificationType, const std::any&) override { RefreshCurrentSale(); }
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;
    COMPONENT

protected:
    virtual void UpdateCurrentSalesUi(const Sales& sales);  // of others, the cheapest first
    void ShowItem(const SharedModel::ItemDesign& design, int quantity);

    const SharedModel::ItemDesign* _curItemDesign = nullptr;

private:
    void Refresh();
    Engine::Routine ShowPrices();
    void ShowKnownSales();
    void ShowStall(const Offer& offer);

    Sales _curSales;
    Offer _targetSale;    // the cheapest
    int _sellerShip = 0;  // of whoever stands behind the counter
    bool _isStarted = false;
    Engine::Routine _prices;
    Core::Subscription _offers, _purchases, _reconnected;
};

void OpenPriceHistory(const Offer& offer);

}  // namespace Orvane2
