#pragma once
#include "Engine/Canvas/Canvas.h"
#include "Engine/Routine.h"
#include "Orvane2/Galaxy/GmConfig.h"
#include "TenvoEngine/Controller/NotificationController.h"

namespace Engine {
class LayeredPicture;
}
namespace SharedModel {
struct Planet;
}

// What hangs on the glass before the world of the map, and follows the things there.
namespace Orvane2 {

class GmLabel;
class GmPlanetNode;
class GmShipNode;
class GmStarNode;

// "21-Harbour House": places have the number that they have in the book of lights.
std::string Titled(int id, std::string_view name);
// The next step of a fade, which slows down towards its end.
float NextAlpha(float alpha, float wanted, float speed);
// What has not moved is not drawn anew.
void MoveTo(Engine::Object& object, Engine::Vector2 place);

class GmCanvasObject : public Engine::Component {
public:
    bool HideIfTooClose = false;
    Engine::Handle<Engine::Object> floatingTarget;  // in the world
    Engine::Handle<Engine::CanvasGroup> canvasGroup;
    Engine::Handle<GmLabel> name;  // where there is one

    float Alpha() const { return _alpha; }
    void RefreshVisualDisplay();
    void LateUpdate() override { RefreshVisualDisplay(); }  // after the camera has moved
    static const Core::RecordType& Type();
    void OwnTable() const {}

protected:
    Engine::Vector2 OnGlass(Engine::Vector3 place) const;
    // A picture of the world, from here.
    Engine::Rectangle OnGlass(const Engine::LayeredPicture& picture) const;
    float RadiusOnGlass(const GmPlanetNode& planet) const;

private:
    float _alpha = 0;
};

class GmStarNodeUi : public GmCanvasObject {
public:
    Engine::Handle<Engine::Label> systemName;
    Engine::Handle<Engine::Object> lock;   // while the ship may not enter
    Engine::Handle<Engine::Object> touch;  // over its picture
    Engine::Handle<GmLabel> flag;          // of its missions

    GmStarNode* StarNode() const { return _gmStarNode.TryGet(); }
    void SetGmStarNode(GmStarNode& node);
    void UpdateUi();
    void SetStarNameTransparent(float alpha);
    void OnStarSystemUiClicked();
    void LateUpdate() override;
    COMPONENT

private:
    float Weight() const;
    Engine::Handle<GmStarNode> _gmStarNode;
};

// How long the ship still sails, with a rush beside it.
class GmShipNodeUi : public GmCanvasObject {
public:
    Engine::Handle<GmLabel> travelTimeView;
    Engine::Handle<Engine::Label> timeText;

    void SetGmShipNode(GmShipNode& node);
    void UpdateTravelTimeView();
    void OnShipClicked();
    Engine::Routine OnRushBtnClicked();
    void OnEnable() override { CountDown(); }
    void LateUpdate() override;
    COMPONENT

private:
    Engine::Routine CountDown();
    bool _isRushing = false;
};

// The name of somebody who lies at the same planet.
class GmNeighbourUi : public GmCanvasObject {
public:
    Engine::Handle<Engine::Label> captain;
    void LateUpdate() override;
    COMPONENT
};

}  // namespace Orvane2
