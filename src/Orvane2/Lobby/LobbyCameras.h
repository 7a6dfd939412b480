#pragma once
#include "Engine/Canvas/Canvas.h"
#include "Engine/Physics/Physics.h"
#include "Engine/Routine.h"
#include "Engine/Stage/Stage.h"
#include "Engine/Stage/VirtualCamera.h"
#include "TenvoEngine/Controller/SceneInterfaces.h"

namespace Orvane2 {

class CameraControllerTarget;
class CharacterEntityLobby;
class ShipLobbyEntity;

ENUM(VirtualCameraType, Main = 0, VirtualMain = 1, TargetShipVirtual = 2, VirtualGroup = 3)

// The virtual cameras of the lobby, by what they are for.
class CameraManager : public Engine::Component {
public:
    Engine::Handle<Engine::Camera> mainCamera;
    Engine::Handle<Engine::VirtualCamera> virtualCamera, shipTargetVCM, groupVCM;

    static CameraManager* Instance() { return _instance.TryGet(); }
    Engine::VirtualCamera* GetCamera(VirtualCameraType type) const;  // null for the main one, which is none
    Engine::VirtualCamera* EnableVirtualCamera(VirtualCameraType type) const { return Enable(type, true); }
    void DisableVirtualCamera(VirtualCameraType type) const { Enable(type, false); }

    void OnWake() override { _instance = this; }
    COMPONENT

private:
    Engine::VirtualCamera* Enable(VirtualCameraType type, bool enable) const;
    inline static Engine::Handle<CameraManager> _instance;
};

// Follows the player's figure through the hall and sends it where the player points, or looks at one ship.
class LobbyCameraController : public Engine::Component, public TenvoEngine::CameraControllerBase {
public:
    // ---- Of the scene ----
    Engine::Handle<Engine::Camera> mainCamera;
    Engine::Handle<Engine::VirtualCamera> mainVirtualCamera;  // that shows now; the washroom lends its own
    Engine::Handle<Engine::VirtualCamera> initVCM;            // the house from outside
    Engine::Handle<Engine::CanvasGroup> starbaseAlphaRenderers;
    Engine::Handle<CameraControllerTarget> shipCamera;
    Engine::Handle<Engine::Object> landing;          // shows where a tap leads, until the figure is there
    Engine::Vector2 hallSize{320, 85};               // of the floor; the view does not leave it
    Engine::Vector2 shownWidth{308, 260};            // of the back wall: on a desk, and where there is little room
    float cutoutSize = 0.1f, capsuleCastRadius = 7;  // the latter in units of the world
    float autoRotateSpeed = 4;                       // around a ship, in degrees a second

    bool PlayerMovementEnable = false;  // by keys and sticks
    bool PanMode = true;                // by pointers
    bool TouchEnabled() const override { return _isTouchEnabled; }
    void SetTouchEnabled(bool enabled) override { _isTouchEnabled = enabled; }

    // ---- The player's figure ----
    void RegisterCurrentPlayer(CharacterEntityLobby& player);
    void SetPlayerDestination(Engine::Vector3 target);
    void StopPlayer();                                                  // where it is now
    bool GetCharacterFacingLeftOnScreen(Engine::Vector3 target) const;  // on the way there

    // ---- The hall ----
    Engine::Tween CameraFlyInAnimation();  // the front of the house fades
    void EnableMainCameraFlyIn(bool flyIn, bool animation);
    void SetStarbaseAlphaMaterials(float alpha);
    // Gives the one before it. Neither is switched on or off.
    Engine::VirtualCamera& SetVirtualCamera(Engine::VirtualCamera& next);
    void ResetCameraToStart();                   // looks in from lower down, until the player may walk
    void ResetVCMRotation(bool atOnce = false);  // looks down to the floor, else softly
    void CutOnce();                              // the next change of cameras takes no time

    // ---- One ship ----
    void LockOntoShip(ShipLobbyEntity* ship);  // null lets go
    void StartLobbyCamAutoRotate() { _swing = Swing(); }
    void StopLobbyCamAutoRotate() { _swing.Stop(); }
    Engine::Tween ZoomInAnimation(const ShipLobbyEntity& ship);  // in through a porthole

    void OnWake() override;
    void Update() override;
    void LateUpdate() override;
    COMPONENT

private:
    void FitToScreen();
    void ControllerMovementHandle();
    void PointerMovementHandle();
    void MovementHandler(Engine::Vector2 point);
    void WalkTo(Engine::Vector3 target);
    void UpdateShaderCutout();
    Engine::Routine Swing();

    Engine::Handle<CharacterEntityLobby> _currentCharacterEntity;
    std::vector<Engine::Handle<Engine::StageGraphic>> _previousHits;
    Engine::Tween _turn;
    Engine::Routine _swing;
    bool _isTouchEnabled = false, _isPinch = false;
    bool _camPlayerCharacterAttached = true;  // keys lead where the eye looks, else straight away from it
};

}  // namespace Orvane2
