#pragma once
#include "Engine/Animator.h"
#include "Engine/Effects/Particles.h"
#include "Engine/Stage/Sprites.h"
#include "Engine/Stage/VirtualCamera.h"
#include "Orvane2/Characters/Walkers.h"

namespace SharedModel {
struct DrawDesign;
}

namespace Orvane2 {

// Where the bar's camera looks.
enum class SceneState { ZoomIn, Bartender, CharacterDraw, Accept };

class CharacterDrawCameraController : public Engine::Component {
public:
    Engine::Handle<Engine::CameraBrain> drawSceneCameraBrain;  // its blend paces the scene
    Engine::Handle<Engine::VirtualCamera> zoomInCamera, bartenderCamera, newCharCamera, acceptCamera;

    void SetCurrentStateCam(SceneState state);
    double BlendTime() const { return drawSceneCameraBrain->Blend.Time; }
    COMPONENT
};

// What stands in the bar: the counter with its drinks, the door, and the places of those who come and go.
class CharacterDrawStage : public Engine::Component {
public:
    // ---- Of the template ----
    Engine::Handle<Engine::Object> characterContainer;
    // Behind the door; the way to the ship, and from there; where two meet who are of the same kind.
    Engine::Handle<Engine::Object> spawnTransform, hireTransform, drawnCharacterStand, shipCharacterStand;
    Engine::Handle<Engine::Animator> barAnimator;  // opens the door with "doorOpen"
    Engine::Handle<Engine::StageGraphic> doorGlass;
    std::vector<Engine::Handle<Engine::Object>> lamps;   // above the door, lit
    std::vector<Engine::Handle<Engine::Object>> drinks;  // by OrderIndex
    Engine::Handle<Engine::Object> drinkPlace;           // the end of the counter
    Engine::Handle<Engine::ParticleSystem> fightingDustCloudEffect;

    // The drink slides along the counter, from a place on the screen.
    void Serve(const SharedModel::DrawDesign& draw, Engine::Ray from);
    void ClearCounter();
    void SetDoorOpen(bool open);
    void OnDoorOpened();
    void OnDoorClosed();
    void LightLamps(int count);
    // Somebody behind the frosted glass: large and dark, until the door opens.
    void CastShadow(CharacterEntityDraw& guest);
    void StepIntoTheLight(CharacterEntityDraw& guest);
    COMPONENT
};

}  // namespace Orvane2
