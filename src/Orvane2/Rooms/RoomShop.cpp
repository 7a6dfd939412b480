#include "Orvane2/Rooms/RoomShop.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>

#include "Core/Format.h"
#include "Core/Numbers.h"
#include "Engine/Animator.h"
#include "Engine/Canvas/Widgets.h"
#include "Orvane2/Deeds/Questions.h"
#include "Orvane2/Deeds/RoomActions.h"
#include "Orvane2/Helpers/GuideRequireObject.h"
#include "Orvane2/Research/ResearchInfo.h"
#include "Orvane2/Services/Badges.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/GameScene.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Helpers/ExpressionHelper.h"
#include "SharedModel/Helpers/RequirementsHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/RoomDesignPurchase.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Panels/MenuPanelController.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using SharedModel::CategoryType, SharedModel::RoomDesign, SharedModel::RoomDesignPurchase, SharedModel::Translate;
using Offers = std::vector<const RoomDesignPurchase*>;

DESCRIBE_COMPONENT(RoomShopCard, RoomUI)
    MEMBERS(price, neededLevel, newMark)
END

DESCRIBE_COMPONENT(ShopRoomMenuPanel, TenvoEngine::MenuPanelFullScreen)
    MEMBERS(looks, roomGridLists, roomGridListDivider, roomUITemplates, content, categories, roomInfo, buildTime, count,
            buildTimeText, countText, requirements, purchaseButton, cost, limitReached, locked, lockedText)
    ACTION(RoomCategoryButtonClicked)
    ACTION(BuyRoom)
    ACTION(GoToResearch)
END

// ---- What there is ----

static int NeededLevel(const RoomDesignPurchase& offer) {
    return std::max(offer.Level, offer.RoomDesign()->MinShipLevel);
}
static bool IsForLargerShips(const RoomDesignPurchase& offer) { return NeededLevel(offer) > PlayersShip().ShipLevel(); }
static bool IsOffered(const RoomDesignPurchase& offer) {
    return SharedModel::ExpressionHelper::EvaluateExpression(Player(), offer.RequirementString.Value());
}
static bool IsLocked(const RoomDesignPurchase& offer) {
    return IsForLargerShips(offer) || !offer.RoomDesign()->RequirementsMet();
}
// What has to be found out before; null where nothing is missing.
static const SharedModel::ResearchDesign* MissingResearch(const RoomDesignPurchase& offer) {
    for (const SharedModel::OVRequirementSet& set : offer.RoomDesign()->RequirementSets())
        for (const auto& entry : set.requirements) {
            const auto* const need = dynamic_cast<const SharedModel::OVRequirement*>(entry.get());
            if (need && need->type == SharedModel::RequirementConditionType::Research &&
                !SharedModel::RequirementsHelper::CheckRequirementSatisfied(*need))
                return SharedModel::ResearchDesign::FindById(Core::TryParseInt(need->argument));
        }
    return nullptr;
}
static std::string LockOf(const RoomDesignPurchase& offer, bool isShort) {
    if (IsForLargerShips(offer)) return Core::FormatText(Translate("Ship Level {0}"), NeededLevel(offer));
    const auto* const research = isShort ? nullptr : MissingResearch(offer);
    return research ? Core::FormatText(Translate("Research {0}"), research->ResearchDesignNameShort())
                    : Translate("Research");
}
static int CountOwned(const RoomDesignPurchase& offer) {
    return DataController::Instance()->GetTotalRoomsWithRootRoomDesignId(offer.RoomDesignId);
}
static bool IsFull(const RoomDesignPurchase& offer) { return offer.IsReachedBy(PlayersShip()); }

// Of each kind of room what the player may have now, and what a bigger ship would add next. Where that asks for
// something that they lack, nothing is foretold.
static std::pair<Offers, Offers> OffersOf(CategoryType category) {
    const std::shared_ptr<SharedModel::ORVUser>& user = DataController::Instance()->User();
    std::map<int, const RoomDesignPurchase*> now, later;
    for (const RoomDesignPurchase* const entry : RoomDesignPurchase::AllDesignsList()) {
        const RoomDesign* const design = entry->RoomDesign();
        if (!design || design->CategoryType != category || !entry->IsFor(user.get())) continue;
        if (entry->Level <= PlayersShip().ShipLevel() && !IsOffered(*entry)) continue;
        const RoomDesignPurchase*& known = (IsLocked(*entry) ? later : now)[entry->RoomDesignId];
        const bool isNearer = known && (IsLocked(*entry) ? entry->Level < known->Level : entry->Level > known->Level);
        if (!known || isNearer) known = entry;
    }
    std::erase_if(later, [](const auto& next) { return !IsOffered(*next.second); });
    const auto sorted = [](const auto& offers) {
        Offers list;
        for (const auto& [id, offer] : offers) list.push_back(offer);
        // The widest first, and at the end those that the player has enough of. New kinds stand before old ones.
        std::ranges::stable_sort(list, {}, [](const RoomDesignPurchase* offer) {
            const bool isAtRest = IsLocked(*offer) || CountOwned(*offer) == offer->TotalQuantity();
            return std::tuple(-offer->RoomDesign()->Columns, isAtRest,
                              isAtRest ? offer->RoomDesignId : -offer->RoomDesignId);
        });
        return list;
    };
    return {sorted(now), sorted(later)};
}

// ---- A card ----

void RoomShopCard::Show(const RoomDesignPurchase& offer) {
    Offer = &offer;
    neededLevel->SetText(LockOf(offer, true));
    UpdateProfileView(*offer.RoomDesign());
    Refresh();
    if (offer.RoomDesignId == MiningLaser && !IsLocked(offer))
        AddGuideRequireObject(Object(), TutorialGuideActionType::SelectMiningLaser, TargetPosition::Left,
                              GuideRequireObjectConfig::UIConfig);
}

void RoomShopCard::Refresh() {
    const RoomDesign& design = *Offer->RoomDesign();
    SetLockState(IsLocked(*Offer));
    newMark->SetActive(!IsLocked(*Offer) && Others().Badges->IsNew(design.GetModelHash()));
    price->Object().SetActive(!IsLocked(*Offer) && !IsFull(*Offer));
    price->UpdateUI(design.UpgradeCostParseObject(), &TenvoEngine::ResourcesCostUIConfig::ResoucesCheck);
    if (!IsLocked(*Offer)) UpdateRoomAvailableQuantity(CountOwned(*Offer), Offer->TotalQuantity());
}

// ---- The list ----

void ShopRoomMenuPanel::OnStart() {
    UpdateRoomsList();
    Others().Guide->PlayerActionIn(TutorialGuideActionType::ClickSubSystem);
    _shipChanges.AddTracker(DataController::Instance()->Ship(), [this] { Refresh(); });
}

static const RoomDesignPurchase* OfferOn(const Engine::Handle<RoomShopCard>& card) { return card->Offer; }

// A larger hull, or a research, may bring others.
void ShopRoomMenuPanel::Refresh() {
    auto [offers, later] = OffersOf(_category);
    offers.insert(offers.end(), later.begin(), later.end());
    if (!std::ranges::is_permutation(offers, _cards, {}, {}, OfferOn)) return UpdateRoomsList();
    for (const auto& card : _cards) card->Refresh();
    ShowSelected();
}

void ShopRoomMenuPanel::RoomCategoryButtonClicked(int category) {
    if (category < 0 || category >= static_cast<int>(categories->tabButtons.size())) return;
    categories->ChangeTab(category);
    _category = static_cast<CategoryType>(category);
    _selected = nullptr;  // each visit begins with the first
    content->GetInParents<Engine::ScrollView>()->SetNormalizedPosition({0, 1});
    UpdateRoomsList();
}

void ShopRoomMenuPanel::OnRectangleChanged() {
    if (!_cards.empty() && _look != looks->CurrentStateIndex()) UpdateRoomsList();
}

// The first kind that can be bought, of the widest rooms. Whom the guide leads begins with what is still to come: they
// find the one it lights by themselves.
static auto ToBeginWith(const Engine::Handle<RoomShopCard>& card) {
    const RoomDesignPurchase& offer = *card->Offer;
    const bool isGuided = Others().Guide->RunningGuide();
    return std::tuple(IsLocked(offer) != isGuided, !isGuided && card->IsMaxState(), -offer.RoomDesign()->Columns,
                      offer.RoomDesignId);
}

void ShopRoomMenuPanel::UpdateRoomsList() {
    const RoomDesignPurchase* const chosen = _selected ? _selected->Offer : nullptr;
    const int look = looks->CurrentStateIndex();
    const bool isReshaped = std::exchange(_look, look) != look && !_cards.empty();  // they were there before
    content->DestroyChildren();
    _cards.clear();
    const auto [now, later] = OffersOf(_category);
    AddCards(now, isReshaped);
    if (!now.empty() && !later.empty()) roomGridListDivider->Instantiate(content.TryGet());
    AddCards(later, isReshaped);
    const auto isSameRoom = [=](const auto& card) {
        return chosen && card->Offer->RoomDesignId == chosen->RoomDesignId;
    };
    auto shown = std::ranges::find(_cards, chosen, OfferOn);
    if (shown == _cards.end()) shown = std::ranges::find_if(_cards, isSameRoom);
    if (shown == _cards.end()) shown = std::ranges::min_element(_cards, {}, ToBeginWith);
    // The station of a fleet has no rooms of some kinds.
    const bool hasRooms = !_cards.empty();
    const RoomUI& picture = *roomInfo->roomUI;
    for (Engine::Object* const part :
         {&roomInfo->Object(), &picture.roomImage->Object(), &picture.roomExterior->Object()})
        part->SetActive(hasRooms);
    if (hasRooms) return SelectRoomItem(**shown);
    _selected = nullptr;
    ShowSelected();
}

// Those of each width stand in a grid of their own, whose rows are as high as its highest room.
void ShopRoomMenuPanel::AddCards(const Offers& offers, bool atOnce) {
    const auto look = static_cast<size_t>(_look);
    Engine::GridLayout* grid = nullptr;
    float heightOfTexts = 0;
    int width = 0;
    for (const RoomDesignPurchase* const offer : offers) {
        const RoomDesign& design = *offer->RoomDesign();
        if (std::exchange(width, design.Columns) != design.Columns) {
            if (grid) roomGridListDivider->Instantiate(content.TryGet()).Find("Text")->SetActive(false);
            grid = &roomGridLists.at(look)->Instantiate<Engine::GridLayout>(content.TryGet());
            heightOfTexts = grid->CellSize.y;
        }
        auto& card = roomUITemplates.at(look)->Instantiate<RoomShopCard>(&grid->Object());
        card.cellSize = std::min(card.cellSize, grid->CellSize.x / static_cast<float>(design.Columns));
        grid->CellSize.y = std::max(grid->CellSize.y, heightOfTexts + card.cellSize * static_cast<float>(design.Rows));
        card.Show(*offer);
        card.Object().Get<Engine::Animator>()->Set("Appears", true, atOnce);
        card.Object().Get<Engine::Button>()->Clicked.Add([this, &card] {
            SelectRoomItem(card);
            Others().Guide->PlayerActionIn(TutorialGuideActionType::SelectMiningLaser);
        });
        _cards.push_back(&card);
    }
}

// ---- The chosen one ----

void ShopRoomMenuPanel::SelectRoomItem(RoomShopCard& card) {
    TenvoEngine::Theme::PlaySound("RoomSelection");
    if (_selected) _selected->SetSelected(false);
    _selected = &card;
    card.SetSelected(true);
    // What one has enough of will be nothing new either, once it is open.
    if (!IsLocked(*card.Offer) || IsFull(*card.Offer))
        Others().Badges->AddHash(card.Offer->RoomDesign()->GetModelHash());
    card.newMark->SetActive(false);
    roomInfo->UpdateInfoUi(*card.Offer->RoomDesign());
    ShowSelected();
}

void ShopRoomMenuPanel::ShowSelected() {
    if (!_selected) {
        for (Engine::Object* const part : {buildTime.TryGet(), count.TryGet(), limitReached.TryGet(),
                                           &requirements->Object(), &purchaseButton->Object()})
            part->SetActive(false);
        locked->SetActive(true);
        lockedText->SetText(Translate("There is nothing to build here"));
        return;
    }
    const RoomDesignPurchase& offer = *_selected->Offer;
    const RoomDesign& design = *offer.RoomDesign();
    const bool isLocked = IsLocked(offer), isFull = IsFull(offer);
    const bool isMission = Player().UserType == SharedModel::UserType::Mission;

    buildTime->SetActive(design.ConstructionTime >= 1);
    buildTimeText->SetText(SharedModel::DateTimeHelper::ToReadableDateString(design.ConstructionTime));
    count->SetActive(!isLocked);
    countText->SetText(fmt::format("{}/{}", CountOwned(offer), offer.TotalQuantity()));
    cost->UpdateUI(design.UpgradeCostParseObject(), &TenvoEngine::ResourcesCostUIConfig::ResoucesCheck);

    roomInfo->roomUI->SetLockState(isLocked);
    purchaseButton->Object().SetActive(!isLocked && (!isFull || isMission));
    limitReached->SetActive(!isLocked && isFull);
    locked->SetActive(isLocked);
    lockedText->SetText(LockOf(offer, false));
    requirements->Object().SetActive(isLocked);
    if (isLocked) requirements->InitializeRequirementsDisplay(NeedsOf(NeededLevel(offer), design.RequirementSets()));
}

void ShopRoomMenuPanel::GoToResearch() {
    const auto* const research = _selected ? MissingResearch(*_selected->Offer) : nullptr;
    if (research) ResearchInfoPanel::ShowInTree(research);
}

Engine::Routine ShopRoomMenuPanel::BuyRoom() {
    const RoomDesign& design = *_selected->Offer->RoomDesign();
    purchaseButton->SetInteractable(false);  // once is enough
    if (co_await Deeds::FreeADrone()) {
        const SharedModel::PurchaseResult purchase = co_await Deeds::PrePurchase(design.UpgradeCostParseObject(), true);
        if (purchase.IsSuccess) {
            Deeds::BuyRoom(design, purchase.FinalCost);
            co_return TenvoEngine::MenuPanelController::CloseAllMenuPanels();
        }
    }
    purchaseButton->SetInteractable(true);
}

}  // namespace Orvane2
