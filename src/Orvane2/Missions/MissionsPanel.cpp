#include "Orvane2/Missions/MissionsPanel.h"

#include <fmt/format.h>

#include <algorithm>

#include "Core/Format.h"
#include "Core/Log.h"
#include "Orvane2/Helpers/GuideRequireObject.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Story/MissionManager.h"
#include "SharedModel/DesignManagers/MissionDesignManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Designs/StarSystem.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/Story/StoryNode.h"
#include "SharedModel/Models/UserMission.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Panels/MenuPanelController.h"
#include "TenvoEngine/Widgets/Hint.h"

namespace Orvane2 {

using SharedModel::MissionDesign, SharedModel::MissionDesignManager, SharedModel::Translate;

DESCRIBE_COMPONENT(MissionCellViewController, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(cellExpandState, missionTitleText, missionPhaseText, systemNameText, missionDescriptionText,
            missionStartButtonObject, asks)
    ACTION(StartMissionClicked)
END

DESCRIBE_COMPONENT(MissionScrollViewController, TenvoEngine::BasicDataDrivenPanel)
END

DESCRIBE_COMPONENT(MissionMenuPanel, TenvoEngine::MenuPanelFullScreen)
    MEMBERS(localMissionScrollViewController, gmMissionScrollViewController)
    ACTION(EventClicked)
    ACTION(TournamentClicked)
END

static bool IsHere(const MissionDesign& mission) {
    return !mission.PlanetId || mission.PlanetId == PlayersShip().CurrentPlanetId;
}

// "The Spout, Copper Kettle".
static std::string PlaceOf(const MissionDesign& mission) {
    if (!mission.PlanetId) return "";
    const SharedModel::Planet* const planet = mission.PlanetModel();
    const auto* const system = planet ? SharedModel::StarSystem::FindById(planet->StarSystemId) : nullptr;
    if (!system) {
        Core::LogError(fmt::format("The mission {} is at a place that does not exist.", mission.Id));
        return "";
    }
    return fmt::format("{}, {}", planet->PlanetName.Value(), system->StarSystemTitle.Value());
}

static std::string WhatBlocks(const MissionDesign& mission) {
    if (PlayersShip().IsTravelling()) return Translate("Your ship is on its way.");
    if (!IsHere(mission)) return Core::FormatText(Translate("It is at {0}. Sail there first."), PlaceOf(mission));
    return MissionDesignManager::IsMissionPlayable(mission) ? "" : Translate("That is enough for today.");
}

void MissionCellViewController::UpdateUi(const MissionDesign* const& mission, int) {
    const auto* const held = DataController::Instance()->GetUserMissionByMissionDesignId(mission->Id);
    const SharedModel::StoryNode* const story = mission->FirstNode();
    const auto* const npc = story ? SharedModel::CharacterDesign::FindById(story->NpcDesignId) : nullptr;
    asks->Object().SetActive(npc);
    if (npc) asks->Show(*npc);
    missionTitleText->SetText(mission->MissionTitle);
    missionPhaseText->Object().SetActive(!mission->IsSinglePlay);
    missionPhaseText->SetText(
        Core::FormatText(Translate("{0}/{1} today"), held ? held->AttemptsToday() : 0, mission->MaxAttemptsPerDay));
    systemNameText->SetText(PlaceOf(*mission));
    systemNameText->Object().SetActive(mission->PlanetId.has_value());
    missionDescriptionText->SetText(mission->MissionDescription);
    missionStartButtonObject->Get<TenvoEngine::DisabledReason>()->SetReason(WhatBlocks(*mission));
    const bool isTraining = mission->Tags.Value().find(MissionDesign::BATTLE_TRAINING_MISSION_TAG) != std::string::npos;
    if (!isTraining || missionStartButtonObject->Get<GuideRequireObject>()) return;
    AddGuideRequireObject(Object(), TutorialGuideActionType::SelectBattleTrainingMission, TargetPosition::Right, {});
    AddGuideRequireObject(*missionStartButtonObject, TutorialGuideActionType::StartTrainingBattle,
                          TargetPosition::Right, GuideRequireObjectConfig::UIConfig);
}

void MissionCellViewController::StartMissionClicked() {
    const MissionDesign* const mission = Data();
    TenvoEngine::MenuPanelController::CloseAllMenuPanels();
    Others().Guide->PlayerActionIn(TutorialGuideActionType::StartTrainingBattle);
    MissionManager::Instance()->AcceptMission(mission);
}

void MissionScrollViewController::CellClicked(TenvoEngine::BaseScrollCellController& cell) {
    const int before = CurSelectedIndex;
    GenericBasicDataDrivenController::CellClicked(cell);
    Others().Guide->PlayerActionIn(TutorialGuideActionType::SelectBattleTrainingMission);
    if (CurSelectedIndex != before) return;
    dynamic_cast<MissionCellViewController&>(cell).SetIsSelected(false);
    CurSelectedIndex = -1;
}

void MissionMenuPanel::OnStart() {
    const auto here = MissionDesignManager::OrderByIsSinglePlay(
        MissionDesignManager::GetMissionDesignByPlanetId(PlayersShip().CurrentPlanetId));
    auto elsewhere = MissionDesignManager::GetCurrentUserMissionDesigns();
    std::erase_if(elsewhere, [&](const MissionDesign* mission) {
        return std::ranges::find(here, mission) != here.end() || !mission->PlanetId;
    });
    localMissionScrollViewController->UpdateData(here);
    gmMissionScrollViewController->UpdateData(std::move(elsewhere));
}

static void TellUnavailable(std::string_view what) {
    TenvoEngine::AlertController::ShowBasicAlert("Oops", Translate(what));
}
void MissionMenuPanel::EventClicked() { TellUnavailable("Event is not available yet"); }
void MissionMenuPanel::TournamentClicked() { TellUnavailable("Tournament is not available yet"); }

}  // namespace Orvane2
