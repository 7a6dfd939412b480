#include "Orvane2/Missions/MissionsPanel.h"

#include <fmt/format.h>

#include <algorithm>

#include "Core/Log.h"
#include "Orvane2/Galaxy/GmController.h"
#include "Orvane2/Helpers/GuideRequireObject.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/DesignManagers/MissionDesignManager.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Designs/StarSystem.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/Story/StoryNode.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Lists/InSight.h"
#include "TenvoEngine/Panels/MenuPanelController.h"

namespace Orvane2 {

using SharedModel::MissionDesign, SharedModel::MissionDesignManager;

DESCRIBE_COMPONENT(MissionCellViewController, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(cellExpandState, missionContentViewFull, systemNameText, asks)
    ACTION(StartMissionClicked)
END

DESCRIBE_COMPONENT(MissionScrollViewController, TenvoEngine::BasicDataDrivenPanel)
END

DESCRIBE_COMPONENT(MissionMenuPanel, TenvoEngine::MenuPanelFullScreen)
    MEMBERS(localMissionScrollViewController, gmMissionScrollViewController)
    ACTION(EventClicked)
    ACTION(TournamentClicked)
    ACTION(GalaxyClicked)
END

// The star where it is.
static std::string PlaceOf(const MissionDesign& mission) {
    if (!mission.PlanetId) return "";
    const SharedModel::Planet* const planet = mission.PlanetModel();
    const auto* const system = planet ? SharedModel::StarSystem::FindById(planet->StarSystemId) : nullptr;
    if (!system) {
        Core::LogError(fmt::format("The mission {} is at a place that does not exist.", mission.Id));
        return "";
    }
    return system->StarSystemTitle.Value();
}

void MissionCellViewController::UpdateUi(const MissionDesign* const& mission, int) {
    const SharedModel::StoryNode* const story = mission->FirstNode();
    const auto* const npc = story ? SharedModel::CharacterDesign::FindById(story->NpcDesignId) : nullptr;
    npc ? asks->Show(*npc) : asks->Show(nullptr);
    missionContentViewFull->UpdateUi(*mission);
    systemNameText->SetText(PlaceOf(*mission));
    if (mission->IsBattleTraining() && !Object().Get<GuideRequireObject>())
        AddGuideRequireObject(Object(), TutorialGuideActionType::SelectBattleTrainingMission, TargetPosition::Right,
                              {});
}

void MissionCellViewController::StartMissionClicked() {
    TenvoEngine::MenuPanelController::CloseAllMenuPanels();
    missionContentViewFull->StartMission();
}

void MissionScrollViewController::CellClicked(TenvoEngine::BaseScrollCellController& cell) {
    auto& mission = dynamic_cast<MissionCellViewController&>(cell);
    mission.SetIsSelected(!mission.IsSelected());
    if (mission.IsSelected()) _unfolded.insert(mission.Data()->Id);
    else _unfolded.erase(mission.Data()->Id);
    Others().Guide->PlayerActionIn(TutorialGuideActionType::SelectBattleTrainingMission);
    if (mission.IsSelected()) TenvoEngine::BringIntoSightSoon(&cell.Object());
}

void MissionScrollViewController::OnCellUpdated(Engine::Object& cell, const MissionDesign* const& mission) {
    cell.Get<MissionCellViewController>()->SetIsSelected(_unfolded.contains(mission->Id));
}

// A ship arrives, a day ends, and another device ends a story, also while somebody reads.
Engine::Routine MissionMenuPanel::FollowTheTime() {
    for (; DataController::Instance()->Ship(); co_await Engine::Wait(0.5)) ShowMissions();  // or the game begins anew
}

void MissionMenuPanel::ShowMissions() {
    const SharedModel::Ship& ship = PlayersShip();
    Missions here;
    if (!ship.IsTravelling()) here = MissionDesignManager::GetMissionDesignByPlanetId(ship.CurrentPlanetId);
    here = MissionDesignManager::OrderByIsSinglePlay(here);
    Missions elsewhere = MissionDesignManager::GetCurrentUserMissionDesigns();
    std::erase_if(elsewhere, [&](const MissionDesign* mission) {
        return std::ranges::find(here, mission) != here.end() || !mission->PlanetId;
    });
    const std::pair shown(here, elsewhere);
    if (std::exchange(_shown, shown) == shown) return;
    localMissionScrollViewController->UpdateData(std::move(here));
    gmMissionScrollViewController->UpdateData(std::move(elsewhere));
}

void MissionMenuPanel::EventClicked() {
    TenvoEngine::AlertController::ShowBasicAlert("Oops", "Event is not available yet");
}

void MissionMenuPanel::TournamentClicked() {
    TenvoEngine::AlertController::ShowBasicAlert("Oops", "Tournament is not available yet");
}

void MissionMenuPanel::GalaxyClicked() {
    HandleClose();
    GmController::Instance()->WarpToGalaxyView();
}

}  // namespace Orvane2
