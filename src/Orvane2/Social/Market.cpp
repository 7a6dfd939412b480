#include "Orvane2/Social/Market.h"

#include <algorithm>
#include <unordered_map>

#include "Core/Format.h"
#include "Core/Log.h"
#include "Core/Strings.h"
#include "Engine/Text/Letters.h"
#include "Orvane2/Session/ConnectionController.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Widgets/DropdownController.h"
#include "SharedModel/FixedIds.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Commerce.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Data/SaveManager.h"
#include "TenvoEngine/Layout/GridSizing.h"
#include "TenvoEngine/Theme.h"
#include "TenvoEngine/Widgets/TextWidgets.h"

namespace Orvane2 {

using Engine::Routine;
using SharedModel::ItemDesign, SharedModel::ItemType, SharedModel::Rarity, SharedModel::Sale, SharedModel::Translate;
using TenvoEngine::NotificationType, TenvoEngine::SaveManager;

DESCRIBE_COMPONENT(MarketListScrollViewController, TenvoEngine::RowDataDrivenPanel)
END

DESCRIBE_COMPONENT(MarketGridScrollViewController, TenvoEngine::RowDataDrivenPanel)
END

DESCRIBE_COMPONENT(MarketGridViewController, Engine::Component)
    MEMBERS(viewMode, maxItemsDisplay, marketGridItemTemplate, gridLayoutGroup, gridCellResizer,
            marketGridScrollViewController)
END

DESCRIBE_COMPONENT(SocialMarketController, TenvoEngine::TenvoBehaviour)
    MEMBERS(marketGridView, marketListView, marketMyListView, searchInput, searchingStatus, emptyMarketView,
            nothingFoundView, lockedView, contentView, missingResearch, typeDropdown, rarityDropdown, searchButtonState,
            myListButtonState, viewButtonState)
    ACTION(OnSearchInputChanged)
    ACTION(OnSearchButtonClicked)
    ACTION(OnMyListButtonClicked)
    ACTION(OnViewButtonClicked)
END

static void PlaySelection() { TenvoEngine::Theme::PlaySound("RoomSelection"); }

// ---- All offers ----

void MarketListScrollViewController::UpdateData(std::vector<Offer> offers) {
    if (!Object().IsActive()) {  // they are shown when the player comes back to them
        _cellDatas = std::move(offers);
        return;
    }
    const float place = scrollList->ScrollPosition();
    const bool isAtEnd = scrollList->IsAtEnd();
    GenericDataDrivenController::UpdateData(std::move(offers));
    if (isAtEnd) JumpToLastDataIndex();
    else scrollList->SetScrollPosition(place);
}

void MarketListScrollViewController::OnEnable() {
    GenericDataDrivenController::OnEnable();
    ShowNewest();
}

Routine MarketListScrollViewController::ShowNewest() {
    co_await Engine::NextFrame();  // when the list knows its height
    JumpToLastDataIndex();
}

// ---- The stalls ----

void MarketGridScrollViewController::UpdateData(std::vector<SaleGroupModel> stalls) {
    if (!Object().IsActive()) {
        _cellDatas = std::move(stalls);
        return;
    }
    const float place = scrollList->ScrollPosition();
    GenericDataDrivenController::UpdateData(std::move(stalls));
    scrollList->SetScrollPosition(place);
}

// One fits into every view.
float MarketGridScrollViewController::GetCellViewSize(int) {
    return std::min(cellSize, scrollList->Object().Rectangle().Height);
}

void MarketGridScrollViewController::OnRectangleChanged() {
    if (Initialized()) scrollList->Reload(scrollList->ScrolledPart());
}

void MarketGridViewController::OnWake() {
    const bool isFixed = viewMode == MarketGridViewMode::FixedSize;
    if (gridCellResizer) gridCellResizer->SetEnabled(isFixed);
    if (gridLayoutGroup) gridLayoutGroup->SetEnabled(isFixed);
    if (marketGridScrollViewController) marketGridScrollViewController->Object().SetActive(!isFixed);
}

void MarketGridViewController::UpdateUi(const Sales& sales) {
    _cheapestGroupSales.clear();
    std::unordered_map<int, size_t> places;  // by the ids of the designs
    for (const Offer& sale : sales) {
        const auto [place, isNew] = places.try_emplace(*sale->ItemDesignId, _cheapestGroupSales.size());
        if (isNew) _cheapestGroupSales.push_back(sale);
        else if (Offer& cheapest = _cheapestGroupSales[place->second]; sale->KorrinValue < cheapest->KorrinValue)
            cheapest = sale;
    }
    std::ranges::stable_sort(_cheapestGroupSales, std::greater(), &Sale::ListedAt);
    if (viewMode == MarketGridViewMode::FixedSize) return ShowFew();

    _saleGroupModels.clear();
    for (size_t i = 0; i < _cheapestGroupSales.size(); ++i) {
        if (i % SaleGroupModel::Most == 0) _saleGroupModels.emplace_back();
        _saleGroupModels.back().Sales.push_back(_cheapestGroupSales[i]);
    }
    marketGridScrollViewController->UpdateData(_saleGroupModels);
}

void MarketGridViewController::ShowFew() {
    gridCellResizer->UpdateCellSize();
    const size_t shown = std::min(_cheapestGroupSales.size(), static_cast<size_t>(maxItemsDisplay));
    while (_marketCellViewControllers.size() < shown)
        _marketCellViewControllers.push_back(
            &marketGridItemTemplate->Instantiate<MarketBasicCellViewController>(&gridLayoutGroup->Object()));
    for (size_t i = 0; i < _marketCellViewControllers.size(); ++i) {
        _marketCellViewControllers[i]->Object().SetActive(i < shown);
        if (i < shown) _marketCellViewControllers[i]->UpdateUi(_cheapestGroupSales[i]);
    }
}

// ---- What is looked for ----

template <class Enum>
static DropdownDataModel EntryOf(Enum value) {
    return {.TargetName = Translate(Core::EnumName(value)), .TargetId = static_cast<int>(value)};
}

static DropdownDataModel Any(int id) { return {.TargetName = Translate("Any"), .TargetId = id}; }

void SocialMarketController::OnWake() {
    using enum ItemType;
    _typeFilter = std::make_shared<DropdownCustomEntity>();
    _typeFilter->DropdownDataModels = {Any(0)};
    for (const ItemType type : {Mineral, Gas, Ammunition, Craft, Equipment, Android, Capacity, Korrin, Dove, Module})
        _typeFilter->DropdownDataModels.push_back(EntryOf(type));
    _rarityFilter = std::make_shared<DropdownCustomEntity>();
    _rarityFilter->DropdownDataModels = {Any(-1)};
    for (const Rarity rarity : Core::EnumValues<Rarity>())
        if (rarity != Rarity::None) _rarityFilter->DropdownDataModels.push_back(EntryOf(rarity));

    const auto connect = [&](DropdownCustomEntity& filter, DropdownEntityController& shown, const char* key) {
        filter.SelectionChangedDelegate = [this, key](const DropdownDataModel& chosen) {
            SaveManager::Saves().SetInt(key, chosen.TargetId);
            RefreshView();
        };
        filter.CurrentTargetId = SaveManager::Saves().GetInt(key, filter.DropdownDataModels.front().TargetId);
        shown.RegisterDropdownDelegate(&filter);
        shown.UpdateSelectionEntity(filter.CurrentTargetId, false);
    };
    connect(*_typeFilter, *typeDropdown, CacheLastType);
    connect(*_rarityFilter, *rarityDropdown, CacheLastRarity);
}

void SocialMarketController::UpdateUiBasedOnFilterApplied() {
    std::unordered_map<int, bool> known;  // by the ids of the designs
    const auto fits = [&](int designId) {
        const ItemDesign* const design = ItemDesign::FindById(designId);
        return design &&
               (_typeFilter->CurrentTargetId == 0 ||
                _typeFilter->CurrentTargetId == static_cast<int>(design->ItemType)) &&
               (_rarityFilter->CurrentTargetId == -1 ||
                _rarityFilter->CurrentTargetId == static_cast<int>(design->Rarity)) &&
               Core::Contains(Engine::Folded(Translate(design->ItemDesignName)), _searchingName);
    };
    _filterListSale.clear();
    for (const Offer& sale : SaleManager::Instance()->CurrenSales()) {
        if (sale->SaleStatus != SharedModel::SaleStatus::Listed || !sale->ItemDesignId) continue;
        const auto [design, isNew] = known.try_emplace(*sale->ItemDesignId);
        if (isNew) design->second = fits(*sale->ItemDesignId);
        if (design->second) _filterListSale.push_back(sale);
    }
    emptyMarketView->SetActive(false);
    nothingFoundView->SetActive(_filterListSale.empty() && !ShowsOwnStall());
    marketGridView->UpdateUi(_filterListSale);
    marketListView->UpdateData(_filterListSale);
}

void SocialMarketController::OnSearchInputChanged() {
    PlaySelection();
    _searchingName = Engine::Folded(searchInput->Value());
    _search.Stop();
    _search = RefreshLater();
}

Routine SocialMarketController::RefreshLater() {
    searchingStatus->SetPrimaryTextAndAnimateText(Translate("Searching"));
    searchingStatus->Object().SetActive(true);
    nothingFoundView->SetActive(false);
    co_await Engine::Wait(0.5);
    searchingStatus->Object().SetActive(false);
    UpdateUiBasedOnFilterApplied();
    ShowFromStart();
}

// ---- The tab ----

bool SocialMarketController::CheckRequirement() const {
    constexpr int research = SharedModel::FixedIds::MarketResearch;
    if (SharedModel::RoomDesign::IsResearchFinished(PlayersShip().Researches, research)) return true;
    const auto* const missing = SharedModel::ResearchDesign::FindById(research);
    if (!missing) Core::LogWarning(Core::FormatText("Research design with id {0} not found", research));
    missingResearch->Show(missing);
    return false;
}

void SocialMarketController::OnStart() { myListButtonState->UpdateUIState(0); }

// Each time the player comes: what was asked ended when they left.
void SocialMarketController::OnEnable() {
    TenvoBehaviour::OnEnable();
    searchingStatus->Object().SetActive(false);
    Enter();
}

void SocialMarketController::Enter() {
    const bool isOpen = CheckRequirement();
    lockedView->SetActive(!isOpen);
    contentView->SetActive(isOpen);
    // The research may end in a menu above.
    if (!isOpen) return _ship.AddTracker(DataController::Instance()->Ship(), [this] { Enter(); });
    _ship.Cleanup();
    _offers = {SaleManager::Instance()->OnNewSellSaleMessageReceived, [this](const Offer&) { RefreshUi(); }};
    _purchases = {SaleManager::Instance()->OnNewBuySaleMessageReceived, [this](const Offer&) { RefreshUi(); }};
    _reconnected = {ConnectionController::Instance()->Reconnected, [this] { Load(); }};
    NameFilters();
    Load();
    FollowTheTime();
}

// Until the player has looked into them.
Routine SocialMarketController::NameFilters() {
    co_await Engine::NextFrame();  // when they show what is chosen
    if (std::exchange(_hasNamedFilters, true)) co_return;
    if (_typeFilter->CurrentTargetId == 0) typeDropdown->SetCustomSelectTitle(Translate("Type"));
    if (_rarityFilter->CurrentTargetId == -1) rarityDropdown->SetCustomSelectTitle(Translate("Rarity"));
}

void SocialMarketController::OnDisable() {
    TenvoBehaviour::OnDisable();
    _ship.Cleanup();
    for (Core::Subscription* const news : {&_offers, &_purchases, &_reconnected}) *news = {};
}

void SocialMarketController::Load() {
    LoadSales();
    LoadOwnSales();
}

Routine SocialMarketController::LoadSales() {
    co_await Engine::NextFrame();  // when its parts are awake
    // What is known from before, while the server is asked what has changed since.
    if (!SaleManager::Instance()->CurrenSales().empty()) UpdateUiBasedOnFilterApplied();
    co_await SaleManager::Instance()->RefreshSales();
    RefreshUi();
}

Routine SocialMarketController::LoadOwnSales() {
    if (co_await SaleManager::Instance()->RefreshUserSales()) ShowOwnSales();
}

// Offers run out also while somebody looks.
Routine SocialMarketController::FollowTheTime() {
    constexpr double Minute = 60;
    for (;;) {
        co_await Engine::Wait(Minute);
        const Sales& offers = SaleManager::Instance()->CurrenSales();
        const auto over = std::ranges::find_if(offers, [now = SharedModel::DateTimeHelper::UtcNow()](
                                                           const Offer& offer) { return offer->ExpiryDate() <= now; });
        if (over != offers.end()) SaleManager::Instance()->LookAgainFor(*over);
    }
}

void SocialMarketController::ShowOwnSales() {
    Sales own = SaleManager::Instance()->CurUserSales();
    std::erase_if(own, [](const Offer& sale) { return !sale->SaleItemDesign(); });  // like those of others
    std::ranges::stable_sort(own, {}, &Sale::ListedAt);
    marketMyListView->UpdateData(std::move(own));
}

std::span<const NotificationType> SocialMarketController::ListenNotificationTypes() const {
    static constexpr NotificationType types[] = {NotificationType::SaleBuySuccessfully};
    return types;
}

void SocialMarketController::OnNotificationReceived(NotificationType, const std::any&) { RefreshUi(); }

// Whoever looks for something in an empty market reads that it is not there.
void SocialMarketController::RefreshUi() {
    ShowOwnSales();
    UpdateUiBasedOnFilterApplied();
    if (!SaleManager::Instance()->CurrenSales().empty() || ShowsOwnStall()) return;
    emptyMarketView->SetActive(true);
    nothingFoundView->SetActive(false);
}

// ---- Ways to look at it ----

// From the start, with what others sell.
void SocialMarketController::RefreshView() {
    myListButtonState->UpdateUIState(0);
    ShowChosenView();
    ShowFromStart();
}

void SocialMarketController::ShowFromStart() {
    marketGridView->marketGridScrollViewController->scrollList->SetScrollPosition(0);
    marketListView->JumpToLastDataIndex();
}

void SocialMarketController::ShowChosenView() {
    const bool isOwn = ShowsOwnStall(), isList = viewButtonState->CurrentStateIndex() == 1;
    marketGridView->Object().SetActive(!isOwn && !isList);
    marketListView->Object().Parent()->SetActive(!isOwn && isList);  // with its awning
    marketMyListView->Object().Parent()->SetActive(isOwn);
    ShowOwnSales();
    UpdateUiBasedOnFilterApplied();
}

bool SocialMarketController::ShowsOwnStall() const { return myListButtonState->CurrentStateIndex() == 1; }

void SocialMarketController::OnSearchButtonClicked() {
    PlaySelection();
    searchButtonState->SwitchState();
    if (searchButtonState->CurrentStateIndex() == 1) RefreshView();
}

void SocialMarketController::OnMyListButtonClicked() {
    PlaySelection();
    myListButtonState->SwitchState();
    ShowChosenView();
}

void SocialMarketController::OnViewButtonClicked() {
    PlaySelection();
    viewButtonState->SwitchState();
    RefreshView();
}

// ---- Named, but read by nobody ----

void MarketListScrollViewController::AddNewSale(const Offer& offer) {
    Sales offers(CellDatas().begin(), CellDatas().end());
    offers.push_back(offer);
    UpdateData(std::move(offers));
}

}  // namespace Orvane2
