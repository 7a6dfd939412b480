#include "Orvane2/Galaxy/GmTasks.h"

#include <fmt/format.h>

#include <algorithm>

#include "Core/Format.h"
#include "Core/Log.h"
#include "Engine/Canvas/Graphic.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Galaxy/GmController.h"
#include "Orvane2/Galaxy/GmNodes.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/DesignManagers/MissionDesignManager.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Helpers/GalaxyHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Designs/StarSystem.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Extensions/EngineExtensions.h"

namespace Orvane2 {

using SharedModel::MissionDesign, SharedModel::MissionDesignManager, SharedModel::Planet, SharedModel::Translate;
using TenvoEngine::NotificationController, TenvoEngine::NotificationType;

DESCRIBE(GmTaskBasicCellView, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(stateControllerEx, taskIcon, taskTitle, taskDesc, taskDuration, frame)
END
DESCRIBE_COMPONENT(GmTaskGalaxyCellView, GmTaskBasicCellView)
END
DESCRIBE_COMPONENT(GmTaskSystemCellView, GmTaskBasicCellView)
END
DESCRIBE_COMPONENT(GmTaskScrollViewController, TenvoEngine::BasicDataDrivenPanel)
END

DESCRIBE_COMPONENT(GmCollapseTaskPanel, TenvoEngine::CollapseLayout)
    MEMBERS(container, rows, edges)
END

DESCRIBE(GmTaskPanelController, TenvoEngine::TenvoBehaviour)
    MEMBERS(missionTotalTitle, missions)
END
DESCRIBE_COMPONENT(GmTaskCount, GmTaskPanelController)
END
DESCRIBE_COMPONENT(GmTaskPanelGalaxyController, GmTaskPanelController)
END
DESCRIBE_COMPONENT(GmTaskPanelSystemController, GmTaskPanelController)
    MEMBERS(galaxyViewStateTitle)
END

// ---- A row ----

const Core::Text& GmTaskGalaxyCellView::PlaceOf(const Planet& planet) const {
    return SharedModel::OrBlank(SharedModel::StarSystem::FindById(planet.StarSystemId)).StarSystemTitle;
}
const Core::Text& GmTaskSystemCellView::PlaceOf(const Planet& planet) const { return planet.PlanetName; }

void GmTaskBasicCellView::UpdateUi(const MissionDesign* const& mission, int) {
    const Planet& planet = *mission->PlanetModel();
    stateControllerEx->UpdateUIState(mission->IsSinglePlay ? 1 : 0, true);
    taskTitle->SetText(PlaceOf(planet));
    taskDesc->SetText(mission->MissionTitle);
    taskIcon->Show(&planet);
    _lastDurationSecond = -1;
    UpdatePlanetTravelDuration();
}

void GmTaskBasicCellView::CellClicked() {
    BasicDataDrivenCell::CellClicked();
    NotificationController::Instance()->SendNotification(Clicked(), Data());
}

void GmTaskBasicCellView::UpdatePlanetTravelDuration() {
    if (!Data()) return;
    const SharedModel::Ship& ship = PlayersShip();
    const Planet& planet = *Data()->PlanetModel();
    const auto trip = SharedModel::GalaxyHelper::CalculateMissionTravel(ship, planet);
    const int seconds = planet.Id == ship.CurrentPlanetId ? ship.GetRemainingTimeToArrive()
                        : trip                            ? trip->DurationSecond
                                                          : 0;
    if (std::exchange(_lastDurationSecond, seconds) == seconds) return;
    taskDuration->SetText(seconds > 0 ? SharedModel::DateTimeHelper::ToReadableDateString(static_cast<double>(seconds))
                                      : "");
}

Engine::Routine GmTaskBasicCellView::ScheduleToUpdatePlanetTravelDuration() {
    for (;; co_await Engine::Wait(1)) UpdatePlanetTravelDuration();
}

// ---- The list folds ----

void GmCollapseTaskPanel::OnStart() {
    using enum TenvoEngine::CollapseToggleState;
    container->SetActive(ToggleState() != Close);
    OnCollapseStart.Add([this] {
        if (ToggleState() == Open) container->SetActive(true), _isUnfolded = false;
    });
    OnCollapseEnd.Add([this] {
        if (ToggleState() == Close) container->SetActive(false), _isUnfolded = true;
    });
}

// What is unfolded is as high as what it lists, or as the screen allows.
void GmCollapseTaskPanel::LateUpdate() {
    constexpr float HeadAndFoot = 64;
    const float height =
        std::min(rows->Rectangle().Height + HeadAndFoot, Object().Parent()->Rectangle().Height - edges);
    const auto fit = [height](Engine::Object& object) {
        if (object.Rectangle().Height != height)
            TenvoEngine::SetRectangleSize(object, {object.Rectangle().Width, height});
    };
    fit(*targetRect);
    if (_isUnfolded) fit(*mask);
}

// ---- The lists ----

std::span<const NotificationType> GmTaskPanelController::ListenNotificationTypes() const {
    static constexpr NotificationType types[] = {NotificationType::UserMissionDataUpdate,
                                                 NotificationType::GalaxyPreStateChange};
    return types;
}

void GmTaskPanelController::OnEnable() {
    TenvoBehaviour::OnEnable();
    ShowMissions();
}

void GmTaskPanelController::OnNotificationReceived(NotificationType, const std::any&) { ShowMissions(); }

static MissionDesignManager::Missions MissionsOfGalaxy() {
    MissionDesignManager::Missions all = MissionDesignManager::GetCurrentUserMissionDesigns();
    // Drones have one too, which belongs to no planet.
    std::erase_if(all, [](const MissionDesign* mission) { return !mission->PlanetModel(); });
    return all;
}

void GmTaskCount::ShowMissions() { missionTotalTitle->SetText(std::to_string(MissionsOfGalaxy().size())); }

void GmTaskPanelGalaxyController::ShowMissions() {
    MissionDesignManager::Missions all = MissionsOfGalaxy();
    missionTotalTitle->SetText(Core::FormatText(Translate("All Missions ({0})"), static_cast<int>(all.size())));
    missions->UpdateData(std::move(all));
}

void GmTaskPanelSystemController::ShowMissions() {
    const GmStarNode* const star = GmController::Instance()->CurSelectedGmStarNode();
    if (!star) return;
    const SharedModel::StarSystem& system = star->StarSystem();
    MissionDesignManager::Missions all =
        MissionDesignManager::OrderByIsSinglePlay(MissionDesignManager::GetMissionDesignByStarSystemId(system.Id));
    galaxyViewStateTitle->SetText(system.StarSystemTitle.Value() + " -");
    missionTotalTitle->SetText(Core::FormatText(Translate("ALL MISSION ({0})"), static_cast<int>(all.size())));
    const bool areAllLit = std::ranges::all_of(GmController::Instance()->gmUiController->StarNodes(),
                                               [](const auto& node) { return node->IsLit(); });
    missions->emptyUi->GetInChildren<Engine::Label>(true)->SetText(
        Translate(areAllLit ? "Nobody here needs a captain" : "No flags are up. Light another lamp."));
    const int chosen = GmController::Instance()->LastSelectedMissionDesignId();
    const auto place = std::ranges::find(all, chosen, &MissionDesign::Id);
    missions->CurSelectedIndex = place == all.end() ? -1 : static_cast<int>(place - all.begin());
    missions->UpdateData(std::move(all));
}

}  // namespace Orvane2
