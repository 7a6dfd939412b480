#pragma once
#include "Engine/Canvas/Canvas.h"
#include "Engine/Routine.h"
#include "Orvane2/Galaxy/GmConfig.h"
#include "TenvoEngine/Controller/NotificationController.h"

namespace SharedModel {
struct Planet;
}

// What hangs on the glass before the world of the map, and follows the things there.
namespace Orvane2 {

class GmElementViewController;
class GmPlanetNode;
class GmShipNode;
class GmStarNode;

class GmCanvasObject : public Engine::Component {
public:
    bool HideIfTooClose = false;
    Engine::Handle<Engine::Object> floatingTarget;  // in the world
    Engine::Handle<Engine::CanvasGroup> canvasGroup;

    float Alpha() const { return _alpha; }
    void RefreshVisualDisplay();
    void LateUpdate() override { RefreshVisualDisplay(); }  // after the camera has moved
    static const Core::RecordType& Type();
    void OwnTable() const {}

private:
    float _alpha = 0;
};

class GmStarNodeUi : public GmCanvasObject {
public:
    Engine::Handle<GmElementViewController> viewController;
    Engine::Handle<Engine::Label> systemName;
    Engine::Handle<Engine::Object> lock;  // while the ship may not enter

    void SetGmStarNode(GmStarNode& node);
    void UpdateUi();
    void SetStarNameTransparent(float alpha);
    void OnStarSystemUiClicked();
    COMPONENT

private:
    Engine::Handle<GmStarNode> _gmStarNode;
};

// Its name, its flags, and the open card of a mission.
class GmPlanetNodeUi : public GmCanvasObject {
public:
    Engine::Handle<Engine::Label> planetNameTxt;

    void SetGmPlanetNode(GmPlanetNode& node);
    void OnPlanetSelect();

    void UpdateOrRefreshUserMission();
    void HighlightMissionIndicatorUi(int missionDesignId);  // its flag nods
    void SetFocusMissionIndicator(int missionDesignId);     // as if it was touched
    void UpdateOrRefreshIndicatorUiPosition();              // flags hang elsewhere in each view
    void OnMissionExpandCloseClicked();                     // folds the open card
    COMPONENT

private:
    Engine::Handle<GmPlanetNode> _gmPlanetNode;
};

// How long the ship still sails, with a rush beside it.
class GmShipNodeUi : public GmCanvasObject {
public:
    Engine::Handle<Engine::Object> travelTimeView;
    Engine::Handle<Engine::Label> timeText;

    void SetGmShipNode(GmShipNode& node);
    void UpdateTravelTimeView();
    void OnShipClicked();
    Engine::Routine OnRushBtnClicked();
    void OnEnable() override { CountDown(); }
    COMPONENT

private:
    Engine::Routine CountDown();
};

}  // namespace Orvane2
