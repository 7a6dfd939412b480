#pragma once
#include "Engine/Template.h"
#include "Orvane2/Widgets/AssetViews.h"
#include "TenvoEngine/States/MultiUIStateController.h"

namespace SharedModel {
struct MissionDesign;
}

namespace Orvane2 {

// A little lamp for each attempt of the day; those that are used are out.
class GmMissionPhaseUi : public Engine::Component {
public:
    Engine::TemplateLink cellPref;  // its state 0 is used, 1 is left

    void UpdateUiWithMissionDesign(const SharedModel::MissionDesign& mission);  // hidden when it is told only once
    void UpdateUi(int current, int max);
    COMPONENT

private:
    std::pair<int, int> _shown;
};

// What a mission is about, and the button that starts it, or offers to sail there.
class MissionContentView : public Engine::Component {
public:
    Engine::Handle<Engine::Label> missionTitleText, missionDescriptionText;
    Engine::Handle<GmMissionPhaseUi> missionPhaseUi;
    Engine::Handle<TimeStampView> timeStampView;
    Engine::Handle<Engine::Object> missionStartButtonObject;
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> startLook;  // optional; 1 while the ship is elsewhere

    void UpdateUi(const SharedModel::MissionDesign& mission);
    void StartMission();
    void OnEnable() override { FollowTheTime(); }
    COMPONENT

private:
    void ShowWhetherItStarts();
    Engine::Routine FollowTheTime();
    const SharedModel::MissionDesign* _currentMissionDesign = nullptr;
};

}  // namespace Orvane2
