#include "Orvane2/Research/ResearchInfo.h"

#include <fmt/format.h>

#include "Core/Format.h"
#include "Core/Strings.h"
#include "Engine/Canvas/Widgets.h"
#include "Orvane2/Menus/Openers.h"
#include "SharedModel/DesignManagers/ItemManager.h"
#include "SharedModel/DesignManagers/ResearchManager.h"
#include "SharedModel/DesignManagers/SharedManager.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "TenvoEngine/Controller/GameSceneController.h"
#include "TenvoEngine/Panels/MenuPanelController.h"

namespace Orvane2 {

using SharedModel::ItemDesign;
using SharedModel::ItemManager;
using SharedModel::ResearchDesign;
using SharedModel::ResearchManager;
using SharedModel::SharedManager;
using SharedModel::TimeFormat;
using TenvoEngine::ResourcesCostUIConfig;

DESCRIBE_COMPONENT(ResearchInfoPanel, TenvoEngine::MenuPanel)
    MEMBERS(plan, researchName, researchLevel, researchDesc, itemName, durationText, remainingText, missingText,
            ammoAttributeUIController, progressBar, researchUIController, rushCostUIController, uiStateController)
    ACTION(OnUpgradeClicked)
    ACTION(OnRushClicked)
END

static ResearchInfoPanel* OpenOne() {
    return TenvoEngine::MenuPanelController::GetOpenMenuPanelOfType<ResearchInfoPanel>();
}

static void ShowWhichIsOpen() {
    if (GameScreen* const home = GameScreen::Current()) home->UpdateUI();
}

void ResearchInfoPanel::Open(const ResearchDesign& design) {
    if (ResearchInfoPanel* const open = OpenOne()) open->Initialise(design);
    else
        TenvoEngine::GameSceneController::CurrentUIController()->OpenMenuPanel<ResearchInfoPanel>(
            [&](ResearchInfoPanel& panel) { panel.Initialise(design); });
    ShowWhichIsOpen();
}

void ResearchInfoPanel::ShowInTree(const ResearchDesign* design) {
    OpenResearchMenuPanel();
    if (design) Open(*design);
}

const ResearchDesign* ResearchInfoPanel::Shown() {
    const ResearchInfoPanel* const open = OpenOne();
    return open ? open->_researchDesign : nullptr;
}

void ResearchInfoPanel::CloseMenu() {
    MenuPanel::CloseMenu();
    ShowWhichIsOpen();
}

void ResearchInfoPanel::Initialise(const ResearchDesign& design) {
    _researchDesign = &design;
    researchName->SetText(design.ResearchDesignNameShort());
    researchLevel->SetText(design.LevelString());
    researchDesc->SetText(design.ResearchDescription);
    durationText->SetText(SharedModel::DateTimeHelper::ToReadableDateString(design.ResearchTime));
    ShowStats(Deeds::StateOfResearch(design));
    UpdateUI();
}

void ResearchInfoPanel::OnUpgradeClicked() {
    LockWhileAsking(Object().Find("Start")->Get<Engine::Button>(), Deeds::UpgradeResearch(*_researchDesign));
}

void ResearchInfoPanel::OnRushClicked() {
    LockWhileAsking(Object().Find("Rush")->Get<Engine::Button>(), Deeds::RushResearch(*_researchDesign));
}

Engine::Routine ResearchInfoPanel::FollowTheTime() {
    for (;; co_await Engine::Wait(1))
        if (Deeds::ResearchTimeRemaining(*_researchDesign) > 0) UpdateUI();
}

void ResearchInfoPanel::UpdateUI() {
    if (!_researchDesign) return;
    const ResearchDesign& design = *_researchDesign;
    const ResearchCellState state = Deeds::StateOfResearch(design);
    uiStateController->UpdateUIState(static_cast<int>(state));
    const int remaining = Deeds::ResearchTimeRemaining(design);
    const float done = 1 - static_cast<float>(remaining) / static_cast<float>(std::max(design.ResearchTime, 1));
    plan->Show(design, state, done);
    progressBar->SetFillAmount(done);
    remainingText->SetText(SharedManager::ConvertTimeToString(remaining, TimeFormat::NoSuffix, true));
    rushCostUIController->UpdateUI(SharedModel::ParseObject().AddKorrin(Deeds::ResearchRushCost(design)),
                                   &ResourcesCostUIConfig::FreeLabelTextConfig);
    researchUIController->UpdateUI(design.CostParseObject(), &ResourcesCostUIConfig::ResoucesCheck);
    missingText->SetText(Missing());
}

std::string ResearchInfoPanel::Missing() const {
    if (Deeds::LaboratoryLevel() < _researchDesign->RequiredLabLevel)
        return Core::FormatText(SharedModel::Translate("Needs a laboratory of level {0}"),
                                _researchDesign->RequiredLabLevel);
    const ResearchDesign* const before = ResearchDesign::FindById(_researchDesign->RequiredResearchDesignId);
    return before ? Core::FormatText(SharedModel::Translate("Find out first: {0}"),
                                     before->ResearchDesignNameShort() + " " + before->LevelString())
                  : "";
}

static std::string NamesOfOpened(const ResearchDesign& research) {
    std::vector<std::string> names;
    for (const ItemDesign* item : ItemDesign::AllDesignsList())
        if (item->RequiredResearchDesignId == research.Id) names.push_back(item->ItemDesignName.Value());
    return Core::Join(names, SharedModel::Translate(", "));
}

// What the research opens, beside the best that the player has of its chain.
void ResearchInfoPanel::ShowStats(ResearchCellState state) {
    const bool isToCome = state == ResearchCellState::Available || state == ResearchCellState::Researching;
    const ItemDesign& item = ItemManager::GetItemDesignByResearchDesignId(_researchDesign->Id);
    const bool hasStats = isToCome && (item.MissileDesign() || item.CraftDesign());
    ammoAttributeUIController->Clean();
    itemName->Object().SetActive(item.Id > 0);
    itemName->SetText(NamesOfOpened(*_researchDesign));
    if (!hasStats) return;
    const auto known =
        _researchDesign->RequiredResearchDesignId
            ? ResearchManager::GetHighestCompletedResearchOfSameRootDesignId(_researchDesign->RootResearchDesignId)
            : nullptr;
    const ItemDesign& before = known ? ItemManager::GetItemDesignByResearchDesignId(known->ResearchDesignId) : item;
    const bool isCompared = before.Id > 0 && before.Id != item.Id;
    if (isCompared)
        itemName->SetText(Core::FormatText(SharedModel::Translate("{0} <color=Fog>compared with {1}</color>"),
                                           NamesOfOpened(*_researchDesign), before.ItemDesignName));
    const auto rows = SharedModel::AmmoAttributeModels(item);
    for (const auto& [stat, row] : SharedModel::AmmoAttributeModels(isCompared ? before : item)) {
        if (isCompared) ammoAttributeUIController->AddComparisonAttributeG0(row, rows.At(stat));
        else ammoAttributeUIController->AddAttributeG0(row);
    }
}

}  // namespace Orvane2
