#pragma once
#include <set>

#include "Orvane2/Characters/CharacterHead.h"
#include "Orvane2/Missions/MissionContentView.h"
#include "TenvoEngine/Lists/GenericBasicDataDrivenController.h"
#include "TenvoEngine/Panels/MenuPanel.h"
#include "TenvoEngine/States/MultiUIStateController.h"

namespace SharedModel {
struct MissionDesign;
}

// What there is to do for a captain, here and elsewhere.
namespace Orvane2 {

// A tap unfolds it.
class MissionCellViewController
    : public TenvoEngine::GenericBasicDataDrivenCellController<const SharedModel::MissionDesign*> {
public:
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> cellExpandState;
    Engine::Handle<MissionContentView> missionContentViewFull;
    Engine::Handle<Engine::Label> systemNameText;
    Engine::Handle<CharacterHead> asks;  // who tells the story first
    void StartMissionClicked();
    COMPONENT

protected:
    void UpdateUi(const SharedModel::MissionDesign* const& mission, int index) override;
    void EnableSelectionUi(bool selected) override { cellExpandState->UpdateUIState(selected ? 1 : 0, true); }
};

class MissionScrollViewController
    : public TenvoEngine::GenericBasicDataDrivenController<const SharedModel::MissionDesign*> {
public:
    void CellClicked(TenvoEngine::BaseScrollCellController& cell) override;  // the others stay as they are
    COMPONENT

protected:
    void OnCellUpdated(Engine::Object& cell, const SharedModel::MissionDesign* const& mission) override;

private:
    std::set<int> _unfolded;  // by the ids of the missions, which move when one comes or goes
};

class MissionMenuPanel : public TenvoEngine::MenuPanelFullScreen {
public:
    static constexpr const char* TemplatePath = "MissionMenuPanel";

    Engine::Handle<MissionScrollViewController> localMissionScrollViewController, gmMissionScrollViewController;
    void EventClicked();
    void TournamentClicked();
    void GalaxyClicked();
    void OnStart() override { FollowTheTime(); }
    COMPONENT

private:
    using Missions = std::vector<const SharedModel::MissionDesign*>;

    Engine::Routine FollowTheTime();
    void ShowMissions();
    std::optional<std::pair<Missions, Missions>> _shown;  // here, and elsewhere
};

}  // namespace Orvane2
