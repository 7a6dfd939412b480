#pragma once
#include "Orvane2/Galaxy/GmLoaders.h"
#include "TenvoEngine/Controller/NotificationController.h"
#include "TenvoEngine/Layout/CollapsiblePanel.h"
#include "TenvoEngine/Lists/GenericBasicDataDrivenController.h"

namespace SharedModel {
struct MissionDesign;
struct Planet;
}  // namespace SharedModel

// The missions on offer, in lists beside the map.
namespace Orvane2 {

// A row tells how long the trip there would take, also while the ship is under way. It does so for planets of the star
// where the ship is, and for its goal.
class GmTaskBasicCellView
    : public TenvoEngine::GenericBasicDataDrivenCellController<const SharedModel::MissionDesign*> {
public:
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> stateControllerEx;  // 1 is told only once
    Engine::Handle<GmSpriteLoader> taskIcon;                                  // the planet
    Engine::Handle<Engine::Label> taskTitle, taskDesc, taskDuration;
    Engine::Handle<Engine::Object> frame;  // around the chosen one

    void CellClicked() override;
    void OnEnable() override { ScheduleToUpdatePlanetTravelDuration(); }
    static const Core::RecordType& Type();
    void OwnTable() const {}

protected:
    void UpdateUi(const SharedModel::MissionDesign* const& mission, int index) override;
    void EnableSelectionUi(bool selected) override { frame->SetActive(selected); }
    virtual const Core::Text& PlaceOf(const SharedModel::Planet& planet) const = 0;
    virtual TenvoEngine::NotificationType Clicked() const = 0;

private:
    Engine::Routine ScheduleToUpdatePlanetTravelDuration();
    void UpdatePlanetTravelDuration();
    int _lastDurationSecond = -1;
};

// Of the whole galaxy: it names the star system, and leads there.
class GmTaskGalaxyCellView : public GmTaskBasicCellView {
public:
    COMPONENT
protected:
    const Core::Text& PlaceOf(const SharedModel::Planet& planet) const override;
    TenvoEngine::NotificationType Clicked() const override {
        return TenvoEngine::NotificationType::GalaxyMissionClicked;
    }
};

// Of a star system: it names the planet.
class GmTaskSystemCellView : public GmTaskBasicCellView {
public:
    COMPONENT
protected:
    const Core::Text& PlaceOf(const SharedModel::Planet& planet) const override;
    TenvoEngine::NotificationType Clicked() const override {
        return TenvoEngine::NotificationType::SystemMissionClicked;
    }
};

class GmTaskScrollViewController
    : public TenvoEngine::GenericBasicDataDrivenController<const SharedModel::MissionDesign*> {
public:
    COMPONENT
};

// Folds away; meanwhile its container shows.
class GmCollapseTaskPanel : public TenvoEngine::CollapseLayout {
public:
    Engine::Handle<Engine::Object> container, rows;
    float edges = 0;  // of the screen, above and below the list

    void OnStart() override;
    void LateUpdate() override;
    COMPONENT

private:
    bool _isUnfolded = true;
};

// Lists what there is to do in the view that opens.
class GmTaskPanelController : public TenvoEngine::TenvoBehaviour {
public:
    Engine::Handle<Engine::Label> missionTotalTitle;
    Engine::Handle<GmTaskScrollViewController> missions;

    std::span<const TenvoEngine::NotificationType> ListenNotificationTypes() const override;
    void OnNotificationReceived(TenvoEngine::NotificationType type, const std::any& payload) override;
    void OnStart() override { ShowMissions(); }
    void OnEnable() override;  // it hears of nothing while it is hidden
    static const Core::RecordType& Type();
    void OwnTable() const {}

protected:
    virtual void ShowMissions() = 0;
};

// Only how many there are, where a list has no room.
class GmTaskCount : public GmTaskPanelController {
public:
    COMPONENT
protected:
    void ShowMissions() override;
};

class GmTaskPanelGalaxyController : public GmTaskPanelController {
public:
    COMPONENT
protected:
    void ShowMissions() override;
};

class GmTaskPanelSystemController : public GmTaskPanelController {
public:
    Engine::Handle<Engine::Label> galaxyViewStateTitle;
    COMPONENT
protected:
    void ShowMissions() override;
};

}  // namespace Orvane2
