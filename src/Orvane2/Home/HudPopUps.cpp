#include "Orvane2/Home/HudPopUps.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "Core/Format.h"
#include "Core/Strings.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Characters/CharacterHead.h"
#include "Orvane2/Deeds/ResearchActions.h"
#include "Orvane2/Deeds/ShipActions.h"
#include "Orvane2/Helpers/EnumExtensions.h"
#include "Orvane2/Helpers/Times.h"
#include "Orvane2/Home/HudCells.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "SharedModel/Constant.h"
#include "SharedModel/DesignManagers/ResearchManager.h"
#include "SharedModel/Helpers/NumberHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/AlliancePermissions.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using SharedModel::Ship;
using SharedModel::Translate;
using TenvoEngine::ResourcesCostUIConfig;
using TenvoEngine::ResourcesCostUIController;

DESCRIBE(HudPopUp, PopupPanelBase)
    ACTION(OnClosePopupClick)
END

DESCRIBE_COMPONENT(SourceListCell, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(sourceIcon, sourceNameLevelLabel, sourceBonusLabel)
END

DESCRIBE_COMPONENT(SourcesListController, TenvoEngine::BasicDataDrivenPanel)
END

DESCRIBE(PopupPanelWithBarBase, HudPopUp)
    MEMBERS(popupPanelTitle, countCapacityLabel, popupPanelBarFill, sourceListController)
END

DESCRIBE_COMPONENT(PopupPanelResource, PopupPanelWithBarBase)
    MEMBERS(resourceIcon, collectRewardUIController, fillCostUIController, collectButton)
    ACTION(OnCollectClick)
    ACTION(OnFillClick)
END

DESCRIBE_COMPONENT(PopupPanelResourceFtl, PopupPanelWithBarBase)
    MEMBERS(barFillTxt, fillCostUIController)
    ACTION(OnFillClick)
END

DESCRIBE_COMPONENT(PopupPanelCrew, PopupPanelWithBarBase)
    MEMBERS(faces, away)
    ACTION(OnRecruitClick)
END

DESCRIBE_COMPONENT(PopupPanelDrones, HudPopUp)
    MEMBERS(droneListController)
END

DESCRIBE_COMPONENT(PopupPanelKorrin, HudPopUp)
    MEMBERS(korrinDescription, currentKorrin)
END

DESCRIBE_COMPONENT(PopupPanelShipResource, PopupPanelWithBarBase)
    MEMBERS(PanelStateType, stateIcon, repairTimeText, restoreKorrinCostUIController)
    ACTION(OnRestoreClick)
END

DESCRIBE_COMPONENT(PopupPanelResearch, HudPopUp)
    MEMBERS(researchPointCountLabel, researchNameLabel, researchTimeRemainingLabel, researchTimeBarFill, running, idle,
            rushCostUIController)
    ACTION(OnSpeedupClick)
    ACTION(OnAllocateClick)
END

DESCRIBE_COMPONENT(PopupPanelFleetDonation, HudPopUp)
    MEMBERS(joinFleet, donation, donateCountTxt, borrowCountTxt, donateScrollController, borrowScrollController)
    ACTION(OnClickJoinFleet)
    ACTION(OnProfileClicked)
END

void HudPopUp::CloseCurrentPopUpPanel() {
    if (auto* const popUps = MainSceneUIController::Part<PopUpUiController>()) popUps->ClosePopup();
}

static std::string Short(double amount) {
    return SharedModel::NumberHelper::ToFormattedString(static_cast<int64_t>(amount), true);
}

// The price stands on its button, which is there as long as there is something to buy.
static void ShowOffer(ResourcesCostUIController& price, const Deeds::Offer& offer) {
    price.Object().GetInParents<Engine::Button>()->Object().SetActive(offer.IsOpen);
    price.UpdateUI(SharedModel::ParseObject().AddKorrin(offer.Korrin), &ResourcesCostUIConfig::ResoucesCheck);
}

// ---- Where a capacity comes from ----

void SourceListCell::UpdateUi(const SourceCellData& source, int) {
    sourceIcon->Object().SetActive(source.IconAsset);
    if (source.IconAsset) LoadAsset(*sourceIcon, source.IconAsset);
    sourceNameLevelLabel->SetText(source.SourceNameLevel);
    sourceBonusLabel->SetText(source.SourceBonus);
}

void PopupPanelWithBarBase::UpdateBar(double count, double capacity) {
    popupPanelBarFill->SetFillAmount(capacity > 0 ? static_cast<float>(std::clamp(count / capacity, 0.0, 1.0)) : 0);
    countCapacityLabel->SetText(fmt::format("{}/{}", static_cast<int64_t>(count), Short(capacity)));
}

void PopupPanelWithBarBase::UpdateSources(const SharedModel::RoomAmounts& rooms, int ownCapacity) {
    std::vector<SourceCellData> sources;
    if (ownCapacity > 0) sources.push_back({nullptr, Translate("Ship"), Short(ownCapacity)});
    for (const auto& [room, amount] : rooms) {
        const SharedModel::RoomDesign& design = room->Design();
        sources.push_back({SharedModel::Asset::FindById(design.LogoAssetId.value_or(0)),
                           Translate(design.RoomShortName) + design.RoomLevelDisplayText(), "+" + Short(amount)});
    }
    sourceListController->Object().SetActive(!sources.empty());
    sourceListController->UpdateData(std::move(sources));
}

// ---- Gas and minerals ----

void PopupPanelResource::UpdatePanelData() {
    const Ship& ship = PlayersShip();
    const int waiting = ship.GetResourcesToBeCollect(ResourceType);
    popupPanelTitle->SetText(Translate(Core::EnumName(ResourceType)));
    const Engine::Image& icon = *Cell->Get<ResourcePanelCell>()->resourceIcon;
    resourceIcon->SetPicture(icon.Picture());
    for (const auto& image : {resourceIcon, popupPanelBarFill}) image->SetColor(icon.Color());
    const bool isGas = ResourceType == SharedModel::ResourceType::Gas;
    const int capacity = isGas ? ship.TotalGasStorage() : ship.TotalMineralStorage();
    // All of it. After a layout with fewer stores there may be more than fits, which is what the display shows.
    const int item = isGas ? SharedModel::Constant::GAS_ITEM_DESIGN_ID : SharedModel::Constant::MINERAL_ITEM_DESIGN_ID;
    const int held = std::max(ship.GetItemCountByItemDesignIdWithReservedCount(item), 0);
    UpdateBar(held, capacity);
    static const ResourcesCostUIConfig AlsoNothing{.ShowZeroValue = true};
    collectRewardUIController->UpdateUI(
        {std::make_shared<SharedModel::ParseEntity>(ToCurrencyType(ResourceType), waiting)}, &AlsoNothing);
    collectButton->SetReason(waiting <= 0       ? Translate("Your rooms have made nothing yet.")
                             : held >= capacity ? Translate("Your stores are full. This waits until you have room.")
                                                : "");
    ShowOffer(*fillCostUIController, Deeds::FillOffer(ResourceType));
    UpdateSources(ship.GetRoomsForResourceCapacity(ResourceType),
                  SharedModel::OrBlank(ship.ShipDesign()).GetResourceShipDesignCapacity(ResourceType));
}

void PopupPanelResource::OnCollectClick() { ShipMainEntity::OnStage()->CollectAllResources(ResourceType, true); }

void PopupPanelResource::OnFillClick() {
    Deeds::FillStore(ResourceType, fillCostUIController->Object().WorldPosition());
}

// ---- The hyperspace core ----

void PopupPanelResourceFtl::UpdatePanelData() {
    SharedModel::Room* const core = PlayersShip().HyperspaceRoom();
    if (!core) return;
    const int capacity = core->Design().ManufactureCapacity, seconds = Deeds::SecondsToCharge();
    UpdateBar(core->CurrentFtlCharge(), capacity);
    popupPanelBarFill->SetFillAmount(seconds ? static_cast<float>(core->GetFtlPercentRemainTime()) : 1);
    barFillTxt->Object().SetActive(seconds);
    barFillTxt->SetText(AsClock(seconds));
    ShowOffer(*fillCostUIController, Deeds::ChargeOffer());
    SharedModel::RoomAmounts rooms;
    rooms.Set(core, capacity);
    UpdateSources(rooms);
}

void PopupPanelResourceFtl::OnFillClick() { Deeds::ChargeFtl(); }

// ---- Crew, drones, korrin ----

void PopupPanelCrew::UpdatePanelData() {
    UpdateBar(PlayersShip().TotalCrewInShip(), PlayersShip().CrewCapacity());
    UpdateSources(PlayersShip().GetRoomsForCrewCapacity());
    ShowFaces();
    std::vector<std::string> lent;
    for (const auto& member : PlayersShip().CharactersDonatedToAlliance()) lent.push_back(member->FullName());
    away->Object().SetActive(!lent.empty());
    away->SetText(Core::FormatText(Translate("Away for the fleet: {0}"), Core::Join(lent, ", ")));
}

// On a large ship people are too small for a finger.
void PopupPanelCrew::ShowFaces() {
    std::vector<std::shared_ptr<SharedModel::Character>> crew;
    for (const auto& character : SharedModel::Each(PlayersShip().Characters))
        if (PlayersShip().GetCharacterRoomLayout(character->Id)) crew.push_back(character);
    std::vector<int> ids;
    for (const auto& character : crew) ids.push_back(character->Id);
    if (ids == std::exchange(_shown, ids)) return;
    faces->DestroyChildren();
    for (const auto& character : crew) {
        auto& face = Engine::TemplateLink("PopUpPrefabs/CrewFace")->Instantiate<CharacterHead>(faces.TryGet());
        face.Show(character);
        face.Object().Get<Engine::Button>()->Clicked.Add([id = character->Id] {
            CloseCurrentPopUpPanel();
            OpenCharacterProfileMenuPanel(id);
        });
    }
}

void PopupPanelDrones::UpdatePanelData() {
    droneListController->UpdateData(SharedModel::ShipQueries::GetDroidResourcesData());
}

void PopupPanelKorrin::UpdatePanelData() {
    const auto* const design = SharedModel::ItemDesign::FindById(SharedModel::Constant::KORRIN_ITEM_DESIGN_ID);
    korrinDescription->SetText(Translate(SharedModel::OrBlank(design).ItemDesignDescription));
    currentKorrin->SetText(Short(PlayersShip().TotalKorrin()));
}

// ---- The state of the ship ----

namespace {

struct Appearance {
    const char *Title, *Icon, *Color;
};

Appearance AppearanceOf(StateType type) {
    switch (type) {
        case StateType::HP: return {"Hp", "icons/hull", "Paper"};
        case StateType::SHIELD: return {"Shield", "icons/shield", "Glass"};
        case StateType::EVASION: return {"Evasion", "icons/feather", "Iris"};
        default: return {"Power", "icons/bolt", "Lamp"};
    }
}

}  // namespace

void PopupPanelShipResource::UpdatePanelData() {
    Ship& ship = PlayersShip();
    const auto [title, icon, color] = AppearanceOf(PanelStateType);
    popupPanelTitle->SetText(Translate(title));
    stateIcon->SetPicture(icon);
    for (const auto& image : {stateIcon, popupPanelBarFill}) image->SetColor(*Engine::Color::Parse(color));

    const double seconds = PanelStateType == StateType::HP ? std::ceil(PlayersShip().SecondsToRepair()) : 0;
    if (PanelStateType == StateType::HP) {
        UpdateBar(ship.Hp, ship.FullHp());
        UpdateSources({});
    } else if (PanelStateType == StateType::SHIELD) {
        UpdateBar(ship.MaxShieldPure() / 100, ship.MaxShieldPure() / 100);
        UpdateSources(ship.GetRoomsForShieldCapacity());
    } else if (PanelStateType == StateType::EVASION) {
        UpdateBar(EvasionAtFullPower(ship), 100);
        countCapacityLabel->SetText(fmt::format("{}%", EvasionAtFullPower(ship)));
        UpdateSources({});
    } else {
        UpdateBar(ship.MaxPower(), ship.MaxPower());
        UpdateSources(ship.GetRoomsForEnergyCapacity());
    }
    repairTimeText->Object().SetActive(seconds > 0);
    repairTimeText->SetText(InWords(seconds));
    ShowOffer(*restoreKorrinCostUIController, seconds > 0 ? Deeds::RepairOffer() : Deeds::Offer());
}

void PopupPanelShipResource::OnRestoreClick() { Deeds::RepairHull(); }

// ---- Research ----

void PopupPanelResearch::UpdatePanelData() {
    const auto research = SharedModel::ResearchManager::GetFirstResearchingResearch();
    const double seconds = research ? research->ResearchTimeRemaining() : 0;
    researchPointCountLabel->SetText(Short(PlayersShip().TotalResearchPoint()));
    running->SetActive(seconds > 0);
    idle->SetActive(seconds <= 0);
    if (seconds <= 0) return;
    const SharedModel::ResearchDesign& design = SharedModel::OrBlank(research->ResearchDesign());
    researchNameLabel->SetText(Translate(design.ResearchName));
    researchTimeRemainingLabel->SetText(AsClock(seconds));
    researchTimeBarFill->SetFillAmount(
        static_cast<float>(research->ResearchTimeElapsed() / std::max(design.ResearchTime, 1)));
    ShowOffer(*rushCostUIController, {true, Deeds::ResearchRushCost(design)});
}

void PopupPanelResearch::OnSpeedupClick() {
    if (const auto research = SharedModel::ResearchManager::GetFirstResearchingResearch())
        Deeds::RushResearch(SharedModel::OrBlank(research->ResearchDesign()));
}

void PopupPanelResearch::OnAllocateClick() {
    CloseCurrentPopUpPanel();
    OpenResearchMenuPanel();
}

// ---- Crew that a fleet lends ----

void PopupPanelFleetDonation::UpdatePanelData() {
    const bool isMember = SharedModel::IsFleetMember(Player().AllianceMembership);
    joinFleet->SetActive(!isMember);
    donation->SetActive(isMember);
    if (!isMember) return ShowWayIn();
    donateScrollController->ShowLoans(donateCountTxt.TryGet());
    borrowScrollController->ShowLoans(borrowCountTxt.TryGet());
}

// Whoever has applied to a fleet finds no other one.
void PopupPanelFleetDonation::ShowWayIn() {
    const bool hasApplied = Player().AllianceId.has_value();
    const auto write = [this](std::string_view part, std::string_view text) {
        joinFleet->Find(part)->GetInChildren<Engine::Label>(true)->SetText(SharedModel::Translate(text));
    };
    write("Text", hasApplied ? "They have your portrait, and look for a nail. You can talk to them once it hangs."
                             : "Captains of a fleet lend each other crew for a day. Join one, or found your own.");
    write("Join", hasApplied ? "To the fleet" : "Find a fleet");
}

void PopupPanelFleetDonation::OnClickJoinFleet() {
    TenvoEngine::Theme::PlaySound("Click");
    CloseCurrentPopUpPanel();
    OpenFleetCreateOrJoinPanel();
}

void PopupPanelFleetDonation::OnProfileClicked() {
    TenvoEngine::Theme::PlaySound("Click");
    CloseCurrentPopUpPanel();
    OpenFleetCommandMenuPanel();
}

}  // namespace Orvane2
