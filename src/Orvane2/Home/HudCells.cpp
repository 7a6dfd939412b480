#include "Orvane2/Home/HudCells.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "Core/Log.h"
#include "Core/Numbers.h"
#include "Engine/Text/AsTyped.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Characters/CharacterHead.h"
#include "Orvane2/Deeds/ShipActions.h"
#include "Orvane2/Helpers/LevelText.h"
#include "Orvane2/Helpers/Times.h"
#include "Orvane2/Home/Drones.h"
#include "Orvane2/Home/HudPopUps.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Social/AllianceManager.h"
#include "SharedModel/DesignManagers/ResearchManager.h"
#include "SharedModel/DesignManagers/SharedManager.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Helpers/NumberHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/AlliancePermissions.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/CurrencyItems.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Designs/RoomComboDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace Orvane2 {

using SharedModel::ResourceType;
using SharedModel::Ship;

DESCRIBE_COMPONENT(HudClock, Engine::Component)
END

DESCRIBE(HudCell, Engine::Component)
    MEMBERS(valueText, valueBar, selectedFrame)
END

DESCRIBE_COMPONENT(ResourcePanelCell, HudCell)
    MEMBERS(resourceType, resourceIcon)
    ACTION(OnClick)
END

DESCRIBE_COMPONENT(StatePanelCell, HudCell)
    MEMBERS(stateType, isBattle, barUIController)
    ACTION(OnClick)
END

DESCRIBE_COMPONENT(NextConstructionView, Engine::Component)
    MEMBERS(title, time, bar)
END

DESCRIBE_COMPONENT(RepairCell, StatePanelCell)
    ACTION(RepairIconClicked)
END

DESCRIBE_COMPONENT(ImmunityUIController, Engine::Component)
    MEMBERS(timeCount)
END

DESCRIBE_COMPONENT(UserInfoPanel, Engine::Component)
    MEMBERS(captain, usernameText, levelText, trophyText)
    ACTION(SettingsButtonClicked)
END

Engine::Routine HudClock::Run() {
    for (;;) {
        co_await Engine::Wait(1);
        for (const auto& element : Object().GetAllInChildren<IMainSceneUIElement>(true))
            if (element) element->UpdateUI();
    }
}

// ---- Cells ----

void HudCell::Update() {
    if (selectedFrame) selectedFrame->SetActive(static_cast<bool>(_popUp));
}

void HudCell::ShowPart(double count, double capacity) {
    if (valueBar && capacity > 0) valueBar->SetFillAmount(static_cast<float>(std::clamp(count / capacity, 0.0, 1.0)));
}

template <class T, class Of>
void HudCell::OpenPopUp(Of type) {
    auto* const popUps = MainSceneUIController::Part<PopUpUiController>();
    if (!popUps) return;
    T* const opened = popUps->ShowResourcePopup<T>(type, Object());
    _popUp = opened;
    if (!opened) return;
    if constexpr (std::is_same_v<Of, StateType>) opened->PanelStateType = type;
    opened->UpdatePanelData();
}

// ---- Resources ----

namespace {

struct Stock {
    int64_t Count = 0, Capacity = 0;
    bool IsOfCapacity = false;  // reads "7/10"
};

Stock CoreCharge(const Ship& ship) {
    const SharedModel::Room* const core = ship.HyperspaceRoom();
    if (!core || !ship.IsHyperCoreRoomActive()) return {};
    return {core->CurrentFtlCharge(), core->Design().ManufactureCapacity};
}

Stock LentCrew(const Ship& ship) {
    int lent = 0, most = 0;
    if (!ship.HasRoomOfType(SharedModel::RoomType::Council)) return {};
    ship.CanDonateCrewToAlliance(lent, most);
    return {lent, most, true};
}

Stock FreeDrones(const Ship& ship) {
    const int owned = SharedModel::ResearchDesign::GetCurrentDroneCount();
    return {owned - ship.TotalDroneInUse(), owned, true};
}

// What is looked into goes on when a layout without a laboratory is loaded.
Stock ResearchPoints(const Ship& ship) {
    constexpr int Most = 1000;  // that fill the bar
    const bool isOfUse = ship.HasRoomOfType(SharedModel::RoomType::Research) ||
                         SharedModel::ResearchManager::GetFirstResearchingResearch();
    return {ship.TotalResearchPoint(), isOfUse ? Most : 0};
}

Stock StockOf(ResourceType type) {
    constexpr int TrainingPoints = 100;  // that fill the bar
    const Ship& ship = PlayersShip();
    switch (type) {
        case ResourceType::Gas: return {ship.TotalGas(), ship.TotalGasStorage()};
        case ResourceType::Mineral: return {ship.TotalMinerals(), ship.TotalMineralStorage()};
        case ResourceType::Item: return {ship.TotalItemSpaceUsed(), ship.ItemCapacity(), true};
        case ResourceType::Character: return {ship.TotalCrewInShip(), ship.CrewCapacity(), true};
        case ResourceType::Trophy: return {Player().Trophy, 1};
        case ResourceType::ConstructionDrone: return FreeDrones(ship);
        case ResourceType::ResearchPoint: return ResearchPoints(ship);
        case ResourceType::TrainingPoint: return {ship.TotalTrainingPoint(), TrainingPoints};
        case ResourceType::FleetDonation: return LentCrew(ship);
        case ResourceType::Ftl: return CoreCharge(ship);
        default: break;
    }
    if (const auto* const currency = FindCurrency(&SharedModel::CurrencyItem::ResourceType, type))
        return {ship.GetItemCountByItemDesignIdWithReservedCount(currency->DesignId), 1};
    Core::LogWarning("The display does not know the resource " + Core::EnumName(type));
    return {};
}

}  // namespace

ResourcePanelCell* ResourcePanelCell::ResourcePanelCellByType(ResourceType type) {
    MainSceneUIController* const display = MainSceneUIController::Instance();
    if (!display) return nullptr;
    for (const auto& cell : display->Object().GetAllInChildren<ResourcePanelCell>())
        if (cell->resourceType == type) return cell.TryGet();
    return nullptr;
}

void ResourcePanelCell::UpdateUI() {
    const Stock stock = StockOf(resourceType);
    using SharedModel::NumberHelper;
    valueText->SetText(stock.IsOfCapacity ? NumberHelper::ToShareString(stock.Count, stock.Capacity)
                                          : NumberHelper::ToFormattedString(stock.Count, true));
    ShowPart(static_cast<double>(stock.Count), static_cast<double>(stock.Capacity));
    if (resourceType == ResourceType::FleetDonation) ShowFlag();
    Object().SetActive(stock.IsOfCapacity || stock.Capacity > 0);
}

// Members of a fleet know it by its own.
void ResourcePanelCell::ShowFlag() {
    const SharedModel::ORVUser& user = Player();
    const int flag = SharedModel::IsFleetMember(user.AllianceMembership) ? user.GetAllianceSpriteId().value_or(0) : 0;
    if (std::exchange(_flag, flag) == flag) return;
    if (flag) LoadAsset(*resourceIcon, &AllianceManager::GetAllianceIconAsset(flag));
    else resourceIcon->SetPicture("icons/pennant");
}

void ResourcePanelCell::OnClick() {
    switch (resourceType) {
        case ResourceType::Gas:
        case ResourceType::Mineral: return OpenPopUp<PopupPanelResource>(resourceType);
        case ResourceType::Korrin: return OpenPopUp<PopupPanelKorrin>(resourceType);
        case ResourceType::Character: return OpenPopUp<PopupPanelCrew>(resourceType);
        case ResourceType::ConstructionDrone: return OpenPopUp<PopupPanelDrones>(resourceType);
        case ResourceType::ResearchPoint: return OpenPopUp<PopupPanelResearch>(resourceType);
        case ResourceType::FleetDonation: return OpenPopUp<PopupPanelFleetDonation>(resourceType);
        case ResourceType::Ftl: return OpenPopUp<PopupPanelResourceFtl>(resourceType);
        default: break;
    }
}

// ---- The state of a ship ----

int EvasionAtFullPower(const Ship& ship) {
    double total = 0;
    for (const std::shared_ptr<SharedModel::Room>& room : SharedModel::Each(ship.Rooms)) {
        if (room->RoomType() != SharedModel::RoomType::Engine || !ship.IsAtWork(*room)) continue;
        int engineering = 0;
        for (const auto& [id, place] : ship.FindRoomLayout(room->Id)->CharacterLayouts)
            if (const SharedModel::Character* const member = ship.GetCharacter(id);
                member && member->CurrentHp > 0 && !member->IsOwnCrewDonatedToFleet())
                engineering += member->BattleEngineering();
        const auto combos = ship.GetActiveRoomComboTotal(room->Id);
        const double bonus =
            SharedModel::ShipLayout::GetBonusModifierFromCombo(SharedModel::BonusType::EFFICIENCY, combos);
        // Strengthens those before it, too.
        total = (1 + bonus) * (total + (engineering / 100.0 + 1) * room->Design().Capacity);
    }
    return Core::FloorToInt(total);
}

namespace {

struct State {
    int Count = 0, Capacity = 0;
    double Value = Count;  // as it reads
};

// Of a shield or a hull. What is begun counts for the bar.
State Points(double value, double capacity) {
    value = std::max(value, 0.0);
    return {Core::CeilToInt(value), Core::CeilToInt(capacity), value};
}

State StateAtHome(Ship& ship, StateType type) {
    switch (type) {
        case StateType::POWER:
        case StateType::HorizontalPower: return {ship.MaxPower(), ship.MaxPower()};
        case StateType::HP: return Points(ship.UpdateShipHp(SharedModel::SharedManager::CurrentTime()), ship.FullHp());
        case StateType::SHIELD: return Points(ship.MaxShieldPure() / 100, ship.MaxShieldPure() / 100);
        case StateType::EVASION: return {EvasionAtFullPower(ship), 100};
        default: return {};
    }
}

State StateInBattle(const Ship& ship, StateType type) {
    switch (type) {
        case StateType::POWER:
        case StateType::HorizontalPower: return {ship.PowerLeft(), ship.AvailablePower()};
        case StateType::HP: return Points(ship.Hp / 100, ship.FullHp());
        case StateType::SHIELD: return Points(ship.Shield / 100, ship.MaxShieldPure() / 100);
        case StateType::EVASION: return {ship.TotalEvadePercentage(), 100};
        default: return {};
    }
}

std::string TextOf(const State& state, StateType type, bool isBattle) {
    const bool isPower = type == StateType::POWER || type == StateType::HorizontalPower;
    if (isPower && isBattle) return fmt::format("<color=Lamp>{}</color>/{}", state.Count, state.Capacity);
    return Core::FormatNumber(state.Value, "0.#") + (type == StateType::EVASION ? "%" : "");
}

}  // namespace

void StatePanelCell::UpdateUI() { Show(PlayersShip()); }

void StatePanelCell::Show(Ship& ship) {
    const State state = isBattle ? StateInBattle(ship, stateType) : StateAtHome(ship, stateType);
    valueText->SetText(TextOf(state, stateType, isBattle));
    ShowPart(state.Count, state.Capacity);
    if (barUIController) barUIController->UpdatePowerBar(static_cast<float>(state.Count), state.Capacity, false);
    Object().SetActive(state.Capacity > 0);
}

void StatePanelCell::OnClick() { OpenPopUp<PopupPanelShipResource>(stateType); }

void RepairCell::UpdateUI() {
    const double seconds = std::ceil(PlayersShip().SecondsToRepair());
    valueText->SetText(InWords(seconds));
    Object().SetActive(seconds > 0);
}

void RepairCell::RepairIconClicked() { Deeds::RepairHull(); }

// ---- What goes on ----

void NextConstructionView::UpdateUI() {
    std::vector<SharedModel::DroneResourceData> rows = SharedModel::ShipQueries::GetDroidResourcesData();
    std::erase_if(rows, [](const auto& row) { return !row.OperationEndTime; });
    Object().SetActive(!rows.empty());
    if (rows.empty()) return;
    const SharedModel::DroneResourceData& next =
        *std::ranges::min_element(rows, {}, [](const auto& row) { return *row.OperationEndTime; });
    title->SetText(next.SourceRoom ? SharedModel::Translate(next.SourceRoom->Design().RoomShortName) : next.TitleText);
    time->SetText(TimeLeft(next));
    bar->SetFillAmount(PartDone(next));
}

void ImmunityUIController::UpdateUI() {
    const int64_t seconds = SharedModel::DateTimeHelper::ToSeconds(PlayersShip().ImmunityDate);
    Object().SetActive(seconds > 0);
    timeCount->SetText(AsClock(static_cast<double>(seconds)));
}

// ---- The player ----

void UserInfoPanel::SettingsButtonClicked() { OpenPlayerProfile(Player().Id); }

void UserInfoPanel::UpdateUI() {
    const SharedModel::ORVUser& user = Player();
    usernameText->SetText(Engine::AsTyped(user.UserNameOnly()));
    levelText->SetText(LevelText(PlayersShip().ShipLevel()));
    trophyText->SetText(std::to_string(user.Trophy));
    const auto leader = LeaderOf(PlayersShip());
    if (leader && leader->Id != std::exchange(_captainId, leader->Id)) captain->Show(leader);
}

// ---- Named, but read by nobody ----

void StatePanelCell::UpdateModel(const std::shared_ptr<Ship>& ship) { Show(*ship); }

}  // namespace Orvane2
