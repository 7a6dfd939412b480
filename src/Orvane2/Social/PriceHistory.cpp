#include "Orvane2/Social/PriceHistory.h"

#include <algorithm>

#include "Core/Format.h"
#include "Engine/Effects/Lines.h"
#include "Orvane2/Api/Asking.h"
#include "Orvane2/Characters/CharacterEntityUI.h"
#include "Orvane2/Characters/CharacterHead.h"
#include "Orvane2/Items/ItemCards.h"
#include "Orvane2/Session/ConnectionController.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/GameScene.h"
#include "SharedModel/Helpers/NumberHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Commerce.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/SharedUser.h"
#include "TenvoEngine/States/MultiUIStateController.h"

namespace Orvane2 {

using Engine::Routine, Engine::Vector2;
using SharedModel::History, SharedModel::Sale, SharedModel::SaleStatus, SharedModel::Translate;
using TenvoEngine::NotificationController, TenvoEngine::NotificationType;

DESCRIBE_COMPONENT(ChartUiView, Engine::Component)
    MEMBERS(minLabel, maxLabel, titleText, chartArea, lineRenderer, lamp, tag)
END

DESCRIBE_COMPONENT(CounterView, Engine::Component)
    MEMBERS(things, rest)
END

DESCRIBE_COMPONENT(MarketHistorySellerCellController, TenvoEngine::EnhancedScrollCell)
    MEMBERS(marketBasicCell)
END

DESCRIBE_COMPONENT(MarketHistorySellerScrollViewController, TenvoEngine::RowDataDrivenPanel)
END

DESCRIBE_COMPONENT(SocialMarketHistoryPanel, TenvoEngine::MenuPanelFullScreen)
    MEMBERS(sellerScrollView, itemView, rarity, counter, chartUiView, buyButton, seller, NoSellerInfoGo,
            NoSellerInfoText)
    ACTION(OnPurchaseClicked)
END

// ---- The price, as lamps ----

void ChartUiView::UpdateData(std::vector<int> values) {
    _datas = std::move(values);
    const auto write = [](Engine::Label& label, int price) {
        label.SetText(SharedModel::NumberHelper::ToFormattedString(price, true));
    };
    minLabel->Object().SetActive(!_datas.empty());
    maxLabel->Object().SetActive(!_datas.empty());
    titleText->SetText(_datas.empty() ? "" : Translate("Price for one"));
    if (!_datas.empty()) {
        const auto [least, most] = std::ranges::minmax(_datas);
        write(*minLabel, _curMin = least);
        write(*maxLabel, _curMax = most);
    }
    chartArea->DestroyChildren();
    constexpr size_t MostLamps = 30;  // more would hang in a heap
    const std::vector<Vector2> points = Points();
    const size_t apart = points.size() / MostLamps + 1;
    for (size_t i = points.empty() ? 0 : (points.size() - 1) % apart; i < points.size(); i += apart) {
        const Vector2& point = points[i];
        auto& shown = lamp->Instantiate<TenvoEngine::MultiUIStateControllerEx>(chartArea.TryGet());
        shown.Object().SetAnchors(point, point);
        shown.UpdateUIState(&point == &points.back());
    }
    HangCord();
    if (tag) ShowTag(_tagged);
}

// One that is far off hangs at the edge.
void ChartUiView::ShowTag(int price) {
    constexpr float Beyond = 0.2f;
    _tagged = price;
    tag->SetText(std::to_string(price));
    Engine::Object& paper = *tag->Object().Parent();
    paper.SetActive(price > 0);
    const Engine::Vector2 at(1, std::clamp(HeightOf(price), -Beyond, 1 + Beyond));
    paper.SetAnchors(at, at);
}

float ChartUiView::HeightOf(int value) const {
    const int range = _curMax - _curMin;
    return range < 1 ? 0 : static_cast<float>(value - _curMin) / static_cast<float>(range);
}

// The only price there is stands for now.
std::vector<Vector2> ChartUiView::Points() const {
    if (_datas.size() == 1) return {{1, 0}};
    std::vector<Vector2> points;
    for (const int value : _datas)
        points.emplace_back(static_cast<float>(points.size()) / static_cast<float>(_datas.size() - 1), HeightOf(value));
    return points;
}

void ChartUiView::UpdateLine(Engine::LineGraphic& line) const {
    const Engine::Rectangle& area = line.Object().Rectangle();
    std::vector<Vector2> points = Points();
    if (points.size() == 1) points.insert(points.begin(), Vector2(0));
    for (Vector2& point : points) point = area.Min() + point * area.Size();
    line.SetPoints(std::move(points));
}

// Prices may come while a window that has just grown is still being arranged.
void ChartUiView::LateUpdate() {
    if (_hung != lineRenderer->Object().Rectangle().Size()) HangCord();
}

void ChartUiView::HangCord() {
    _hung = lineRenderer->Object().Rectangle().Size();
    UpdateLine(*lineRenderer);
}

// ---- The counter ----

void CounterView::Show(const SharedModel::ItemDesign& design, int quantity, int lit) {
    for (size_t i = 0; i < things.size(); ++i) {
        const int place = static_cast<int>(i);
        things[i]->Object().SetActive(place < quantity);
        things[i]->UpdateItemBasicInfo(&design);
        things[i]->itemProfileImage->SetColor(place < lit ? Engine::Color(1) : rest);
    }
}

// ---- The panel ----

void OpenPriceHistory(const Offer& offer) {
    GameScreen::Current()->OpenMenuPanel<SocialMarketHistoryPanel>(
        [&](SocialMarketHistoryPanel& panel) { panel.InitTargetSale(offer); }, true);
}

std::span<const NotificationType> SocialMarketHistoryPanel::ListenNotificationTypes() const {
    static constexpr NotificationType types[] = {NotificationType::SaleBuySuccessfully};
    return types;
}

void SocialMarketHistoryPanel::OnEnable() {
    NotificationController::Instance()->RegisterNotification(*this);
    _offers = {SaleManager::Instance()->OnNewSellSaleMessageReceived, [this](const Offer&) { ShowKnownSales(); }};
    _purchases = {SaleManager::Instance()->OnNewBuySaleMessageReceived, [this](const Offer&) {
                      ShowKnownSales();
                      _prices.Stop();
                      _prices = ShowPrices();  // the last one paid is the price of the day
                  }};
    _reconnected = {ConnectionController::Instance()->Reconnected, [this] { Refresh(); }};
    if (_isStarted) Refresh();  // what was asked ended when the player looked elsewhere
}

void SocialMarketHistoryPanel::OnDisable() {
    if (auto* const bus = NotificationController::Instance()) bus->UnregisterNotification(*this);
    _offers = {}, _purchases = {}, _reconnected = {};
}

void SocialMarketHistoryPanel::OnStart() {
    _isStarted = true;
    Refresh();
}

void SocialMarketHistoryPanel::Refresh() {
    if (!_curItemDesign) return;
    _prices.Stop();
    _prices = ShowPrices();
    ShowKnownSales();
    RefreshCurrentSale();
}

void SocialMarketHistoryPanel::InitTargetSale(const Offer& offer) {
    if (offer->ItemDesignId) _curItemDesign = offer->SaleItemDesign();
    if (!_curItemDesign) return;
    ShowItem(*_curItemDesign, offer->Quantity);
    ShowStall(offer);
}

void SocialMarketHistoryPanel::ShowStall(const Offer& offer) {
    counter->Show(*_curItemDesign, offer->Quantity, offer->Quantity);
    if (std::exchange(_sellerShip, offer->SellerShipId) == offer->SellerShipId) return;
    const auto captain = offer->Seller ? LeaderOf(*offer->Seller) : nullptr;
    seller->Object().SetActive(captain != nullptr);
    if (captain) seller->Show(captain);
}

void SocialMarketHistoryPanel::ShowItem(const SharedModel::ItemDesign& design, int quantity) {
    itemView->UpdateItemViewWithQuantityString(&design, "x" + std::to_string(quantity));
    rarity->Show(design.Rarity);
}

Routine SocialMarketHistoryPanel::ShowPrices() {
    const auto prices = co_await HistoryManager::Instance()->GetPriceHistoryForItemDesign(_curItemDesign->Id);
    UpdateChartUi(prices.value_or(HistoryManager::Prices()));
}

void SocialMarketHistoryPanel::UpdateChartUi(HistoryManager::Prices prices) {
    std::ranges::stable_sort(prices, {}, [](const auto& point) { return point->Date; });
    std::vector<int> values;
    for (const std::shared_ptr<History>& point : prices) values.push_back(point->Value);
    chartUiView->UpdateData(std::move(values));
}

// ---- What others ask ----

Routine SocialMarketHistoryPanel::RefreshCurrentSale() {
    if (co_await SaleManager::Instance()->RefreshSales()) ShowKnownSales();
}

void SocialMarketHistoryPanel::ShowKnownSales() {
    if (!_curItemDesign || !_isStarted) return;
    _curSales.clear();
    for (const Offer& offer : SaleManager::Instance()->CurrenSales())
        if (offer->ItemDesignId == _curItemDesign->Id && offer->SaleStatus == SaleStatus::Listed &&
            offer->SellerShipId != PlayersShip().Id)
            _curSales.push_back(offer);
    std::ranges::stable_sort(_curSales, {}, &Sale::KorrinValue);
    UpdateSales(_curSales);
    UpdateCurrentSalesUi(_curSales);
}

void SocialMarketHistoryPanel::UpdateCurrentSalesUi(const Sales& sales) {
    _targetSale = sales.empty() ? nullptr : sales.front();
    NoSellerInfoGo->SetActive(!_targetSale);
    buyButton->Object().SetActive(_targetSale != nullptr);
    if (!_targetSale) return;
    ShowStall(_targetSale);
    TenvoEngine::ResourcesCostUIConfig look = TenvoEngine::ResourcesCostUIConfig::ResoucesCheck;
    look.CustomTitle = Core::FormatText(Translate("Buy x{0}"), _targetSale->Quantity);
    look.TitleResourceColorUpdate = false;
    buyButton->UpdateUI(SharedModel::ParseEntity(SharedModel::CurrencyType::Korrin, _targetSale->TotalCost()), &look);
}

Routine SocialMarketHistoryPanel::OnPurchaseClicked() {
    if (!_targetSale) co_return;
    const AskingButton asking(*buyButton->Object().Get<Engine::Button>());
    // The next one is for sale once the server has told what is left.
    if (co_await SaleManager::Instance()->PurchaseSale(_targetSale)) buyButton->Object().SetActive(false);
}

}  // namespace Orvane2
