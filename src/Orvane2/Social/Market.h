#pragma once
#include "Engine/Canvas/Layout.h"
#include "Orvane2/Research/ResearchLink.h"
#include "Orvane2/Session/ModelUpdateTracker.h"
#include "Orvane2/Social/Offers.h"
#include "TenvoEngine/Controller/NotificationController.h"

// The market: a row of lit stalls.
namespace TenvoEngine {
class GridFixedNumberCellResizer;
class LoadingText;
}  // namespace TenvoEngine

namespace Orvane2 {

class DropdownCustomEntity;
class DropdownEntityController;

// Every offer; the newest is the last, and stands in sight at first.
class MarketListScrollViewController : public TenvoEngine::GenericDataDrivenController<Offer> {
public:
    void UpdateData(std::vector<Offer> offers) override;  // the player goes on looking at the same place
    Engine::Routine ShowNewest();
    void OnEnable() override;
    COMPONENT

    // ---- Named, but read by nobody ----
    void AddNewSale(const Offer& offer);
};

class MarketGridScrollViewController : public TenvoEngine::GenericDataDrivenController<SaleGroupModel> {
public:
    void UpdateData(std::vector<SaleGroupModel> stalls) override;
    void OnRectangleChanged() override;
    COMPONENT

protected:
    float GetCellViewSize(int index) override;
};

ENUM(MarketGridViewMode, FixedSize = 0, Scrollable = 1)

// The cheapest offer of each thing, the newest first: in stalls of three, or only a few of them.
class MarketGridViewController : public Engine::Component {
public:
    MarketGridViewMode viewMode = MarketGridViewMode::FixedSize;
    int maxItemsDisplay = 6;
    Engine::TemplateLink marketGridItemTemplate;
    Engine::Handle<Engine::GridLayout> gridLayoutGroup;
    Engine::Handle<TenvoEngine::GridFixedNumberCellResizer> gridCellResizer;
    Engine::Handle<MarketGridScrollViewController> marketGridScrollViewController;

    void UpdateUi(const Sales& sales);
    void OnWake() override;
    COMPONENT

private:
    void ShowFew();
    std::vector<SaleGroupModel> _saleGroupModels;
    Sales _cheapestGroupSales;
    std::vector<Engine::Handle<MarketBasicCellViewController>> _marketCellViewControllers;
};

class SocialMarketController : public TenvoEngine::TenvoBehaviour {
public:
    static constexpr const char *CacheLastType = "MarketType", *CacheLastRarity = "MarketRarity";

    Engine::Handle<MarketGridViewController> marketGridView;
    Engine::Handle<MarketListScrollViewController> marketListView, marketMyListView;
    Engine::Handle<Engine::TextField> searchInput;
    Engine::Handle<TenvoEngine::LoadingText> searchingStatus;
    Engine::Handle<Engine::Object> emptyMarketView, nothingFoundView, lockedView, contentView;
    Engine::Handle<ResearchLink> missingResearch;
    Engine::Handle<DropdownEntityController> typeDropdown, rarityDropdown;
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> searchButtonState, myListButtonState, viewButtonState;

    void RefreshUi();
    void UpdateUiBasedOnFilterApplied();

    void OnSearchInputChanged();
    void OnSearchButtonClicked();
    void OnMyListButtonClicked();
    void OnViewButtonClicked();

    std::span<const TenvoEngine::NotificationType> ListenNotificationTypes() const override;
    void OnNotificationReceived(TenvoEngine::NotificationType type, const std::any& payload) override;
    void OnWake() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnStart() override;
    COMPONENT

private:
    bool CheckRequirement() const;  // or tells what the player has to learn first
    void Enter();
    Engine::Routine NameFilters();
    bool ShowsOwnStall() const;
    void Load();
    Engine::Routine LoadSales();
    Engine::Routine LoadOwnSales();
    Engine::Routine FollowTheTime();
    Engine::Routine RefreshLater();  // once the player stops typing
    void RefreshView();
    void ShowFromStart();  // where the newest offers are
    void ShowChosenView();
    void ShowOwnSales();

    std::shared_ptr<DropdownCustomEntity> _typeFilter, _rarityFilter;
    std::string _searchingName;  // folded
    bool _hasNamedFilters = false;
    Sales _filterListSale;
    Engine::Routine _search;
    Core::Subscription _offers, _purchases, _reconnected;
    ModelUpdateTracker _ship{*this};  // while the market is locked
};

}  // namespace Orvane2
