#include "Orvane2/Rooms/RoomProfile.h"

#include <fmt/format.h>

#include <algorithm>

#include "Orvane2/Deeds/Questions.h"
#include "Orvane2/Deeds/RoomActions.h"
#include "Orvane2/Helpers/GuideRequireObject.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/Selection.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "SharedModel/DesignManagers/SharedManager.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Helpers/NumberHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/AlliancePermissions.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Designs/UiBlockDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Panels/MenuPanelController.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using SharedModel::Room, SharedModel::RoomDesign, SharedModel::RoomFlags, SharedModel::RoomType;

DESCRIBE_COMPONENT(RoomUpgradeUiCellView, Engine::Component)
    MEMBERS(roomUi, roomAttributeUiController, resourcesCostUiController, purchaseBtn, requirements, buildTime, deal)
    ACTION(PurchaseBtnClicked)
    ACTION(RoomInfoBtnClicked)
END

DESCRIBE_COMPONENT(RoomProfileMenuPanel, TenvoEngine::MenuPanelFullScreen)
    MEMBERS(dropdownEntityController, roomInfo, roomBonusCellsController, capacity, offers, deal, maxLevelSection,
            maxLevelAdvice, constructionSection, capacityText, capacityBar, roomUITemplate)
END

DESCRIBE_COMPONENT(RoomProfileInfoMenuPanel, TenvoEngine::MenuPanel)
    MEMBERS(roomInfoUiController)
END

void OpenRoomProfileMenu(int roomId) {
    GameScreen::Current()->OpenMenuPanel<RoomProfileMenuPanel>(
        [roomId](RoomProfileMenuPanel& panel) { panel.Show(roomId); });
}

// ---- What a room can become ----

static int HighestShipLevel() {
    const bool isMission = Player().UserType == SharedModel::UserType::Mission;
    return isMission ? SharedModel::ShipDesign::HighestLevelForShipDesigns() : PlayersShip().ShipLevel();
}

std::vector<RoomOffer> OffersFor(const RoomDesign& present) {
    std::vector<RoomOffer> offers;
    bool hasUpgrade = false;
    std::vector<const RoomDesign*> designs = present.NextDesignsOnOffer(PlayersShip().ShipLevel());
    // Where none can be had on the present ship, the next step alone tells what is ahead.
    if (std::ranges::none_of(designs, &RoomDesign::RequirementsMet)) designs.clear();
    else designs = present.NextDesignsOnOffer(HighestShipLevel());
    for (const RoomDesign* const design : designs) {
        if (design->Level < present.Level) continue;  // a step back is no offer
        using enum RoomUpgradeState;
        offers.push_back({design, !design->RequirementsMet()      ? Locked
                                  : design->Level > present.Level ? Upgrade
                                                                  : Switch});
        hasUpgrade |= design->Level > present.Level;
    }
    if (const RoomDesign* const next = present.NextUpgradeRoomDesign(); next && !hasUpgrade)
        offers.push_back({next, RoomUpgradeState::Locked});
    std::ranges::stable_sort(offers, std::greater(), [](const RoomOffer& offer) { return offer.Design->Level; });
    return offers;
}

void RoomUpgradeUiCellView::UpdateUi(const Room& room, const RoomOffer& offer) {
    const RoomDesign &from = room.Design(), &to = *offer.Design;
    _roomId = room.Id, _from = &from, _offer = offer;
    const bool isLocked = offer.State == RoomUpgradeState::Locked;
    roomUi->SetLockState(isLocked);
    roomUi->UpdateProfileView(to);
    roomAttributeUiController->UpdateOnlyDifferenceInfoUI(from, to);
    buildTime->SetText(SharedModel::DateTimeHelper::ToReadableDateString(room.SecondsToBecome(to)));
    if (offer.State == RoomUpgradeState::Switch)
        resourcesCostUiController->UpdateFreeUI(&TenvoEngine::ResourcesCostUIConfig::FreeLabelTextConfig);
    else
        resourcesCostUiController->UpdateUI(to.UpgradeCostParseObject(),
                                            &TenvoEngine::ResourcesCostUIConfig::ResoucesCheck);
    purchaseBtn->Object().SetActive(!isLocked);
    requirements->Object().SetActive(isLocked);
    if (isLocked) requirements->InitializeRequirementsDisplay(NeedsOf(to.MinShipLevel, to.RequirementSets()));
    constexpr int BunkRoom = SharedModel::Constant::BEDROOM_ROOT_DESIGN_ID;
    if (from.RootRoomDesignId == BunkRoom && to.RootRoomDesignId == BunkRoom &&
        !purchaseBtn->Object().Get<GuideRequireObject>())
        AddGuideRequireObject(purchaseBtn->Object(), SharedModel::TutorialGuideActionType::UpgradeRoom,
                              TargetPosition::Right, {.OnUI = true, .IndicatorFollowObject = true});
}

void RoomUpgradeUiCellView::RoomInfoBtnClicked() {
    TenvoEngine::Theme::PlaySound("Click");
    TenvoEngine::GameSceneController::CurrentUIController()->OpenMenuPanel<RoomProfileInfoMenuPanel>(
        [this](RoomProfileInfoMenuPanel& panel) {
            panel.roomInfoUiController->UpdateUpgradeInfoUi(*_from, *_offer.Design);
        });
}

Engine::Routine RoomUpgradeUiCellView::PurchaseBtnClicked() {
    if (Deeds::IsForbidden(&SharedModel::AlliancePermissions::canBuildRoom)) co_return;
    purchaseBtn->SetInteractable(false);  // once is enough
    const RoomDesign& design = *_offer.Design;
    // Only the shop offers to have one of them finished.
    const bool isBuilding =
        !PlayersShip().HasFreeDrone() && ShipMainEntity::OnStage()->GetRoomWithShortestConstructionTime();
    if (isBuilding)
        TenvoEngine::AlertController::ShowBasicAlert(
            "Oops", "You have reached the maximum number of concurrent constructions allowed.");
    else TenvoEngine::Theme::PlaySound("Click");
    const bool hasDrone = !isBuilding && co_await Deeds::FreeADrone();
    if (const SharedModel::Room* const room = hasDrone ? PlayersShip().GetRoom(_roomId) : nullptr) {
        const SharedModel::PurchaseResult purchase = co_await Deeds::PrePurchase(room->CostToBecome(design), true);
        if (purchase.IsSuccess) {
            Deeds::StartRoomUpgrade(_roomId, design, purchase.FinalCost, purchase.UseConversion);
            co_return TenvoEngine::MenuPanelController::CloseAllMenuPanels();
        }
    }
    purchaseBtn->SetInteractable(true);
}

// ---- The room's page ----

void RoomProfileMenuPanel::OnWake() {
    MenuPanelFullScreen::OnWake();
    dropdownEntityController->RegisterDropdownDelegate(this);
    _shipChanges.AddTracker(DataController::Instance()->Ship(), [this] { UpdateUI(); });
}

void RoomProfileMenuPanel::Show(int roomId) {
    _roomId = roomId;
    dropdownEntityController->UpdateSelectionEntity(roomId, true);
    UpdateUI();
    // The first of its offers is chosen.
    if (!std::ranges::all_of(_offers, [](const RoomOffer& offer) { return offer.State == RoomUpgradeState::Locked; }))
        TenvoEngine::Theme::PlaySound("UISelect");
}

// It is also picked on the ship.
void RoomProfileMenuPanel::UpdateSelectionItem(const DropdownDataModel& chosen) {
    Selection::Pick(ShipMainEntity::OnStage()->GetRoomEntity(chosen.TargetId));
    Show(chosen.TargetId);
}

void RoomProfileMenuPanel::UpdateUI() {
    const Room* const room = PlayersShip().FindRoomLayout(_roomId) ? PlayersShip().GetRoom(_roomId) : nullptr;
    if (!room) return HandleClose();  // it was stored or taken apart meanwhile
    dropdownEntityController->SetCustomSelectTitle(GetRoomDropdownDataModel(*room));
    roomInfo->UpdateInfoUi(room->Design());
    const SharedModel::Ship& ship = PlayersShip();
    auto bonuses = ship.GetAllBonusModifier(_roomId);
    const bool shoots =
        room->CategoryType() == SharedModel::CategoryType::Weapon || room->Design().IsCarryingSingleAmmo();
    if (!shoots) bonuses.Set(SharedModel::BonusType::DAMAGE, 0);
    const double ownDefence = room->Design().DefaultDefenceBonus / 100.0;
    // Where neighbours protect it as well, both count together.
    if (const double defence = bonuses.At(SharedModel::BonusType::DEFENSE); defence != 1)
        bonuses.Set(SharedModel::BonusType::DEFENSE, defence + ownDefence);
    roomBonusCellsController->UpdateRoomBonusCells(bonuses, ship.GetTotalRoomComboBonusModifier(_roomId),
                                                   ship.GetTotalRoomCharacterBonusModifier(_roomId), 1 + ownDefence);
    ShowCapacity(*room);
    ShowOffers(*room);
}

// How much a room holds, and how much fits; none for a room that holds nothing, or does not stand yet.
static std::pair<int, int> CapacityOf(const Room& room) {
    const RoomDesign& design = room.Design();
    const SharedModel::Ship& ship = PlayersShip();
    if (!ship.IsBuilt(room)) return {};
    if (design.RoomType == RoomType::Storage) {
        if (design.ManufactureType == SharedModel::ItemType::Equipment)
            return {ship.TotalItemSpaceUsed(), design.Capacity};
        int held = 0;
        for (const auto& item : SharedModel::Each(ship.Items))
            if (SharedModel::OrBlank(item->ItemDesign()).ItemType == design.ManufactureType) held += item->Quantity;
        return {held, design.Capacity};
    }
    if (design.RoomType == RoomType::Recycling) return {room.CapacityUsed, design.Capacity};
    if (design.ManufactureRate <= 0 && design.RefillCostString.IsNullOrEmpty()) return {};
    const Core::DateTime now = SharedModel::SharedManager::CurrentTime();
    if (design.ManufactureType == SharedModel::ItemType::Capacity && room.ManufactureStartDate) {
        const double seconds = (now - *room.ManufactureStartDate).TotalSeconds();
        return {room.CapacityUsed + static_cast<int>(design.ManufactureRate * seconds), design.Capacity};
    }
    if (design.ManufactureRate > 0 && design.ManufactureCapacity > 0)
        return {room.ManufacturedBy(now), design.ManufactureCapacity};
    return {room.CapacityUsed, design.ManufactureCapacity > 0 ? design.ManufactureCapacity : design.Capacity};
}

void RoomProfileMenuPanel::ShowCapacity(const Room& room) {
    const auto [held, most] = CapacityOf(room);
    capacity->SetActive(most > 0);
    if (most <= 0) return;
    const int shown = std::clamp(held, 0, most);
    capacityText->SetText(SharedModel::NumberHelper::ToShareString(shown, most));
    capacityBar->SetFillAmount(static_cast<float>(shown) / static_cast<float>(most));
}

// A mine goes on while somebody reads about it.
Engine::Routine RoomProfileMenuPanel::FollowTheWork() {
    for (;; co_await Engine::Wait(1))
        if (const Room* const room = PlayersShip().GetRoom(_roomId)) ShowCapacity(*room);
}

// What makes a finished room still better.
static std::string AdviceFor(const RoomDesign& design) {
    if (!design.HasComboDesign()) return "";
    return SharedModel::Translate(design.EnhancementType == SharedModel::EnhancementType::None
                                      ? "Put good neighbours beside it."
                                      : "Put good neighbours beside it, and good people in it.");
}

void RoomProfileMenuPanel::ShowOffers(const Room& room) {
    const SharedModel::RoomLayout* const place = PlayersShip().FindRoomLayout(room.Id);
    const bool isInConstruction = place && place->HasBuilders();
    const std::vector<RoomOffer> found = isInConstruction ? std::vector<RoomOffer>() : OffersFor(room.Design());
    // The cards stay as long as the offers do: one of them may be asking the player something.
    if (found != _offers) {
        _offers = found;
        offers->DestroyChildren(), deal->DestroyChildren();
        _cards.clear();
        while (_cards.size() < found.size())
            _cards.push_back(&roomUITemplate->Instantiate<RoomUpgradeUiCellView>(offers.TryGet()));
        if (!_cards.empty()) _cards.front()->deal->SetParent(deal.TryGet());
    }
    for (size_t i = 0; i < found.size(); ++i) _cards[i]->UpdateUi(room, found[i]);
    constructionSection->SetActive(isInConstruction);
    maxLevelSection->SetActive(!isInConstruction && found.empty());
    maxLevelAdvice->SetText(AdviceFor(room.Design()));
}

}  // namespace Orvane2
