#include "Orvane2/Lobby/LobbyCameras.h"

#include <cmath>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "Engine/Canvas/Pointer.h"
#include "Engine/Rotation.h"
#include "Engine/World.h"
#include "Orvane2/Cameras/CameraControllerTarget.h"
#include "Orvane2/Cameras/DzInputManagerEx.h"
#include "Orvane2/Characters/Walkers.h"
#include "Orvane2/Lobby/LobbyPlayerManager.h"
#include "Orvane2/Lobby/LobbyScene.h"
#include "Orvane2/Services/Sounds.h"
#include "Orvane2/Ships/ShipKinds.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Controller/VirtualPointerController.h"

namespace Orvane2 {

using Engine::Handle, Engine::Input, Engine::Key, Engine::Tween, Engine::Vector2, Engine::Vector3;
using TenvoEngine::GameSceneControllerExtension, TenvoEngine::InputModeController;

DESCRIBE_COMPONENT(CameraManager, Engine::Component)
    MEMBERS(mainCamera, virtualCamera, shipTargetVCM, groupVCM)
END

DESCRIBE_COMPONENT(LobbyCameraController, Engine::Component)
    MEMBERS(mainCamera, mainVirtualCamera, initVCM, starbaseAlphaRenderers, shipCamera, landing, hallSize, shownWidth,
            cutoutSize, capsuleCastRadius, autoRotateSpeed)
END

Engine::VirtualCamera* CameraManager::GetCamera(VirtualCameraType type) const {
    const Handle<Engine::VirtualCamera> none;
    const Handle<Engine::VirtualCamera>* const cameras[] = {&none, &virtualCamera, &shipTargetVCM, &groupVCM};
    return cameras[static_cast<size_t>(type)]->TryGet();
}

Engine::VirtualCamera* CameraManager::Enable(VirtualCameraType type, bool enable) const {
    Engine::VirtualCamera* const camera = GetCamera(type);
    if (camera) camera->Object().SetActive(enable);
    return camera;
}

// ---- What the camera shows of the hall ----

static constexpr float LooksDown = 30, LooksDownAtFirst = 10;  // in degrees

static Engine::VirtualCamera& HallCamera() {
    return *CameraManager::Instance()->GetCamera(VirtualCameraType::VirtualMain);
}

void LobbyCameraController::OnWake() {
    ResetCameraToStart();
    GameSceneControllerExtension::RegisterCameraController(this);
}

// It follows the player, but shows nothing beyond the walls and the front edge of the floor.
void LobbyCameraController::FitToScreen() {
    constexpr float WidestField = 47, HowHigh = 108, FarthestPart = 200;  // of the wall, along the view
    constexpr Vector2 RoomyCanvas(1200, 600);
    const Engine::Canvas& canvas = *GameScene::Current()->canvas;
    const Vector2 size = canvas.Object().Rectangle().Size();
    const bool isRoomy = size.x >= RoomyCanvas.x && size.y >= RoomyCanvas.y;
    const float width = isRoomy ? shownWidth.x : shownWidth.y, aspect = size.x / std::max(size.y, 1.0f);
    const float high = std::min(std::tan(glm::radians(WidestField / 2)), width / 2 / aspect / FarthestPart);
    const float side = std::max((hallSize.x - high * aspect * FarthestPart * 2) / 2, 0.0f);

    Engine::FramingBody& body = *HallCamera().Object().Get<Engine::FramingBody>();
    const float lowest = glm::radians(LooksDown) + std::atan(high),
                back = HowHigh / std::tan(glm::radians(LooksDown + WidestField / 2));
    const float front = std::max(HowHigh / std::tan(lowest) - back, 0.0f);
    body.Area = {Vector3(-side, body.TrackedOffset.y, -front), Vector3(side, body.TrackedOffset.y, 0)};
    HallCamera().Lens.FieldOfView = glm::degrees(2 * std::atan(high));
}

Tween LobbyCameraController::CameraFlyInAnimation() {
    Others().Sounds->Play(AudioType::LobbyCameraFade);
    Tween fade = Tween::Value(1, 0, 0.5, [this](float alpha) { SetStarbaseAlphaMaterials(alpha); }, &Object());
    return fade.Delay(0.2);
}

void LobbyCameraController::EnableMainCameraFlyIn(bool flyIn, bool animation) {
    if (!animation) CutOnce();
    const CameraManager& cameras = *CameraManager::Instance();
    if (flyIn) cameras.EnableVirtualCamera(VirtualCameraType::VirtualMain);
    else cameras.DisableVirtualCamera(VirtualCameraType::VirtualMain);
    initVCM->Object().SetActive(!flyIn);
}

void LobbyCameraController::CutOnce() {
    Engine::CameraBrain& brain = *mainCamera->Object().Get<Engine::CameraBrain>();
    if (brain.Blend.Time == 0) return;
    const auto restore = [](Handle<Engine::CameraBrain> brain, float time) -> Engine::Routine {
        co_await Engine::Frames(2);
        if (brain) brain->Blend.Time = time;
    };
    restore(&brain, std::exchange(brain.Blend.Time, 0.0f));
}

void LobbyCameraController::SetStarbaseAlphaMaterials(float alpha) {
    starbaseAlphaRenderers->SetAlpha(alpha);
    starbaseAlphaRenderers->Object().SetActive(alpha > 0);
}

Engine::VirtualCamera& LobbyCameraController::SetVirtualCamera(Engine::VirtualCamera& next) {
    return *std::exchange(mainVirtualCamera, Handle<Engine::VirtualCamera>(&next));
}

void LobbyCameraController::ResetCameraToStart() {
    _turn.Stop();
    mainVirtualCamera->Object().SetWorldRotation(Engine::FromAngles({LooksDownAtFirst, 0, 0}));
}

void LobbyCameraController::ResetVCMRotation(bool atOnce) {
    _turn.Stop();
    _turn = Tween::WorldRotation(HallCamera().Object(), Engine::FromAngles({LooksDown, 0, 0}), 0.5);
    if (atOnce) _turn.Finish();
}

// ---- The player's figure ----

void LobbyCameraController::RegisterCurrentPlayer(CharacterEntityLobby& player) {
    _currentCharacterEntity = &player;
    mainVirtualCamera->Follow = &player.Object();
}

bool LobbyCameraController::GetCharacterFacingLeftOnScreen(Vector3 target) const {
    const Vector3 player = _currentCharacterEntity->Object().WorldPosition();
    return mainCamera->WorldToScreenPoint(target).x <= mainCamera->WorldToScreenPoint(player).x;
}

void LobbyCameraController::SetPlayerDestination(Vector3 target) {
    _currentCharacterEntity->SetDestination(GetCharacterFacingLeftOnScreen(target), target);
}

void LobbyCameraController::StopPlayer() {
    CharacterEntityLobby& player = *_currentCharacterEntity;
    player.SetDestination(player.IsFacingLeft(), player.Object().WorldPosition());
}

void LobbyCameraController::WalkTo(Vector3 target) {
    SetPlayerDestination(target);
    LobbyPlayerManager::Instance()->SendCurrentPlayerPosition(target);
    LobbySceneUIController::Current()->SetShipSelectBlock(false);
}

static bool IsPadUsed() { return InputModeController::CurrentInputMode() == InputModeController::ControllerInputMode; }

// The stick of a pad moves the figure or the cursor, never both.
static void UseStickFor(bool walking) {
    auto* const pointer = TenvoEngine::VirtualPointerController::Instance();
    if (pointer && IsPadUsed()) pointer->SetEnable(!walking);
}

void LobbyCameraController::Update() {
    FitToScreen();
    if (!_currentCharacterEntity || !_currentCharacterEntity->navMeshAgent->HasPath()) landing->SetActive(false);
    if (!_currentCharacterEntity || GameSceneControllerExtension::CurrentCameraController() != this) return;
    if (LobbySceneUIController::Current()->HasMenuPanelOpen()) return UseStickFor(false);
    const bool isAsked = TenvoEngine::AlertController::IsAlertShown();  // which pointers and pads answer
    const bool walks = PlayerMovementEnable && !(isAsked && IsPadUsed());
    UseStickFor(walks);
    if (walks) ControllerMovementHandle();
    if (_isTouchEnabled && PanMode && !isAsked) PointerMovementHandle();
}

// Whatever is held leads the figure, wherever it went down, but for lists, which follow it. Two fingers lead nowhere,
// nor does the last of them.
void LobbyCameraController::PointerMovementHandle() {
    using Finger = DzInputManagerEx::Finger;
    std::vector<Finger> fingers = DzInputManagerEx::GetFingers(false, true);
    std::erase_if(fingers, [](const Finger& finger) {
        const bool isTap = finger.Down && !finger.StartedOverGui && !finger.Cancelled;  // within this frame
        return finger.Up && !isTap;
    });
    _isPinch = fingers.size() > 1 || (_isPinch && !fingers.empty());
    if (fingers.empty() || _isPinch || fingers.front().StartedOverList) return;
    const Vector2 point = fingers.front().ScreenPosition;
    if (!DzInputManagerEx::PointOverGui(point)) MovementHandler(point);
}

// As far ahead as it can be reached before the next frame asks again, however fast the figure runs.
void LobbyCameraController::ControllerMovementHandle() {
    constexpr float Ahead = 10, Least = 0.01f;
    Vector2 way(0);
    if (IsPadUsed()) {
        way = {Input::Axis("JoystickLeftHorizontal"), Input::Axis("JoystickLeftVertical")};
    } else if (!Engine::Pointers::IsTyping()) {
        const auto axis = [](Key less, Key more, Key lessToo, Key moreToo) {
            return static_cast<float>((Input::IsHeld(more) || Input::IsHeld(moreToo)) -
                                      (Input::IsHeld(less) || Input::IsHeld(lessToo)));
        };
        way = {axis(Key::Left, Key::Right, Key::A, Key::D), axis(Key::Down, Key::Up, Key::S, Key::W)};
    }
    if (glm::length(way) < Least) return;
    const Vector3 player = _currentCharacterEntity->Object().WorldPosition();
    const Vector3 away = player - mainCamera->Object().WorldPosition();
    const float yaw = _camPlayerCharacterAttached ? Engine::AnglesOf(mainCamera->Object().WorldRotation()).y
                                                  : glm::degrees(std::atan2(away.x, away.z));
    WalkTo(player + Engine::FromAngles({0, yaw, 0}) * Vector3(way.x, 0, way.y) * Ahead);
}

// To a point of the floor, or through the gate or door that is pointed at: what shows it stands on the place behind.
// Seen from the side, the floor that one sees through a gate belongs to the next one.
void LobbyCameraController::MovementHandler(Vector2 point) {
    const auto cast = [ray = mainCamera->ScreenPointToRay(point)](std::string_view layer) {
        return Engine::Physics::Cast(ray, 1000, Engine::LayerMask::Of({layer}));
    };
    const auto ground = cast("Ground"), entrance = cast("Entrance");
    if (!ground && !entrance) return;
    const bool isFloor = !entrance || (ground && ground->Distance < entrance->Distance);
    Vector3 goal = isFloor ? ground->Point : entrance->Collider->Object().Parent()->WorldPosition();
    goal.y = 0;
    WalkTo(goal);
    landing->SetActive(true);
    landing->SetPosition(goal);
}

// ---- What stands in front of it ----

void LobbyCameraController::LateUpdate() {
    if (_currentCharacterEntity) UpdateShaderCutout();
}

void LobbyCameraController::UpdateShaderCutout() {
    static const Engine::ShaderProperty position("_CutoutPosition"), size("_CutoutSize"),
        distance("_PlayerCharacterDistance");
    constexpr float Beside = 2;  // whatever is hardly nearer hides nothing
    std::vector<Handle<Engine::StageGraphic>> hits;
    const Engine::Object& player = _currentCharacterEntity->Object();
    if (PanMode && player.IsActive() && mainVirtualCamera == &HallCamera()) {
        const Vector3 eye = mainCamera->Object().WorldPosition(),
                      middle = player.ToWorld(HallCamera().Object().Get<Engine::FramingBody>()->TrackedOffset);
        const Vector3 seen = mainCamera->WorldToViewportPoint(middle);
        const Vector3 before = middle - glm::normalize(middle - eye) * capsuleCastRadius;
        for (const Handle<Engine::Collider>& hit : Engine::Physics::FindAround(eye, before, capsuleCastRadius)) {
            if (hit->IsTrigger || hit->Object().IsChildOf(player)) continue;
            for (const Handle<Engine::StageGraphic>& graphic : hit->Object().GetAllInChildren<Engine::StageGraphic>()) {
                graphic->SetValue(position, {seen.x, seen.y, 0, 0});
                graphic->SetValue(size, Engine::Vector4(cutoutSize));
                graphic->SetValue(distance, Engine::Vector4(seen.z - Beside));
                hits.push_back(graphic);
            }
        }
    }
    for (const Handle<Engine::StageGraphic>& graphic : _previousHits)
        if (graphic && std::ranges::find(hits, graphic) == hits.end()) graphic->ClearValue(size);
    _previousHits = std::move(hits);
}

// ---- One ship ----

void LobbyCameraController::LockOntoShip(ShipLobbyEntity* ship) {
    Others().Sounds->Play(AudioType::LobbyPerspectiveChange);
    shipCamera->Object().SetActive(ship);
    PanMode = !ship;
    _camPlayerCharacterAttached = ship;
    if (!ship) return StopLobbyCamAutoRotate();
    shipCamera->LockShipTarget(*ship);
    shipCamera->SetZoom(CameraControllerRig::FarthestPan + 0.01f);  // as near as the closed hull can be
}

// Paper has no back: it swings to and fro, and rests while the player holds anything.
Engine::Routine LobbyCameraController::Swing() {
    const float widest = shipCamera->rotateLimits.y;
    for (float way = 0;; co_await Engine::NextFrame()) {
        if (!DzInputManagerEx::GetFingers(false, true).empty()) continue;
        way += autoRotateSpeed * static_cast<float>(Engine::World::Current().FrameTime());
        shipCamera->SetCameraRotation({0, widest * std::sin(way / widest)});
    }
}

Tween LobbyCameraController::ZoomInAnimation(const ShipLobbyEntity& ship) {
    constexpr float Nearest = 0.05f;
    Tween::Value(
        1, 0, shipCamera->tweenTime,
        [camera = shipCamera, edges = shipCamera->displayEdges](float part) { camera->displayEdges = edges * part; },
        &Object());
    const Vector3 porthole = ship.Object().ToLocal(ship.zoomInTransform->WorldPosition());
    return shipCamera->GoTo(Vector2(porthole), Nearest);
}

}  // namespace Orvane2
