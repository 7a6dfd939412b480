#include "Orvane2/Missions/MissionContentView.h"

#include <fmt/format.h>

#include <algorithm>

#include "Core/Log.h"
#include "Orvane2/Galaxy/GmController.h"
#include "Orvane2/Helpers/GuideRequireObject.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/BLLs/DigBLL.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "SharedModel/Models/ORVTask.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/UserMission.h"
#include "TenvoEngine/Widgets/Hint.h"

namespace Orvane2 {

using SharedModel::MissionDesign, SharedModel::Translate;

DESCRIBE_COMPONENT(GmMissionPhaseUi, Engine::Component)
    MEMBERS(cellPref)
END

DESCRIBE_COMPONENT(MissionContentView, Engine::Component)
    MEMBERS(missionTitleText, missionDescriptionText, missionPhaseUi, timeStampView, missionStartButtonObject,
            startLook)
    ACTION(StartMission)
END

void GmMissionPhaseUi::UpdateUiWithMissionDesign(const MissionDesign& mission) {
    Object().SetActive(!mission.IsSinglePlay);
    if (mission.IsSinglePlay) return;
    const auto* const held = DataController::Instance()->GetUserMissionByMissionDesignId(mission.Id);
    UpdateUi(held ? held->AttemptsToday() : 0, mission.MaxAttemptsPerDay);
}

void GmMissionPhaseUi::UpdateUi(int current, int max) {
    if (current < 0 || max < 0)
        return Core::LogError(fmt::format("There cannot be {} of {} attempts at a mission.", current, max));
    const std::pair shown(current, max);
    if (std::exchange(_shown, shown) == shown) return;
    Object().DestroyChildren();
    for (int i = 0; i < max; ++i)
        cellPref->Instantiate<TenvoEngine::MultiUIStateControllerEx>(&Object()).UpdateUIState(i < current ? 0 : 1,
                                                                                              true);
}

static bool IsDiggingFor(const MissionDesign& mission) {
    const auto isThere = [&](const auto& entry) {
        return entry.second->Argument == mission.PlanetId && !SharedModel::DigBLL::IsOver(*entry.second);
    };
    return mission.MissionDesignType == SharedModel::MissionDesignType::ResourceMining &&
           std::ranges::any_of(PlayersShip().UserTasks, isThere);
}

void MissionContentView::UpdateUi(const MissionDesign& mission) {
    _currentMissionDesign = &mission;
    missionTitleText->SetText(mission.MissionTitle);
    missionDescriptionText->SetText(mission.MissionDescription);

    constexpr double Decade = 10 * 365.0 * 24 * 3600;  // what has no end is given one far away
    const bool ends = SharedModel::DateTimeHelper::ToSeconds(mission.AvailableTo) < Decade;
    timeStampView->Object().SetActive(ends);
    if (ends) timeStampView->UpdateUI(mission.AvailableTo, TimeStampViewType::EndIn);

    ShowWhetherItStarts();
    if (mission.IsBattleTraining() && !missionStartButtonObject->Get<GuideRequireObject>())
        AddGuideRequireObject(*missionStartButtonObject, TutorialGuideActionType::StartTrainingBattle,
                              TargetPosition::Right, GuideRequireObjectConfig::UIConfig);
}

void MissionContentView::ShowWhetherItStarts() {
    const MissionDesign& mission = *_currentMissionDesign;
    missionPhaseUi->UpdateUiWithMissionDesign(mission);
    missionStartButtonObject->Get<TenvoEngine::DisabledReason>()->SetReason(
        IsDiggingFor(mission) ? Translate("Your drone is still digging.") : "");
    if (startLook) startLook->UpdateUIState(mission.PlanetId && mission.PlanetId != PlayersShip().CurrentPlanetId);
    const SharedModel::UserMission* const held =
        DataController::Instance()->GetUserMissionByMissionDesignId(mission.Id);
    const bool isUnderWay = held && !held->IsFinished;  // it goes on where the player left it
    missionStartButtonObject->Find("Text")->Get<Engine::Label>()->SetText(Translate(isUnderWay ? "Go on" : "Start"));
}

// A drone comes home, a ship arrives and a day ends also while somebody reads.
Engine::Routine MissionContentView::FollowTheTime() {
    for (;; co_await Engine::Wait(1))
        if (_currentMissionDesign) ShowWhetherItStarts();
}

void MissionContentView::StartMission() {
    Others().Guide->PlayerActionIn(TutorialGuideActionType::StartTrainingBattle);
    GmController::Instance()->OnMissionStartClicked(_currentMissionDesign);
}

}  // namespace Orvane2
