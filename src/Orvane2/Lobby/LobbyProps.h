#pragma once
#include "Engine/Animator.h"
#include "Engine/Physics/Physics.h"
#include "Engine/Routine.h"
#include "Engine/Stage/LayeredPicture.h"

// What in the lobby answers to the player's own figure, and what shows it the way.
namespace Orvane2 {

class CharacterEntityLobby;
class CharacterEntityNPC;
class ShipLobbyEntity;

// A place that feels the player's own figure, and nobody else.
class PlayerTrigger : public Engine::Component {
public:
    Engine::Handle<Engine::Collider> zone;
    void OnStart() override;
    static const Core::RecordType& Type();
    void OwnTable() const {}

protected:
    virtual void PlayerEntered() = 0;
    virtual void PlayerLeft() {}
};

// Before a gate, and on the pier behind it.
class LobbyDoorTriggerController : public PlayerTrigger {
public:
    Engine::Handle<ShipLobbyEntity> doorShipEntity;  // to which it leads
    std::function<void()> OnPlayerEnter;
    COMPONENT

protected:
    void PlayerEntered() override;
};

// The steps behind a gate: whatever would hide somebody there goes meanwhile.
class LobbyDockArm : public PlayerTrigger {
public:
    std::vector<Engine::Handle<Engine::Object>> dockArmHideObjects;
    Engine::Handle<Engine::Animator> dockDoorAnimator;
    void SetDockDoorOpen() { Open(true); }
    void SetDockDoorClose() { Open(false); }
    COMPONENT

protected:
    void PlayerEntered() override { SetDockDoorOpen(); }
    void PlayerLeft() override { SetDockDoorClose(); }

private:
    void Open(bool open);
};

// Around somebody who has a word for those who come near.
class NPCChatterTrigger : public PlayerTrigger {
public:
    Engine::Handle<CharacterEntityNPC> chatterCharacterEntity;
    void Enable(bool enable);
    COMPONENT

protected:
    void PlayerEntered() override;
    void PlayerLeft() override;
};

// A small lamp that bobs over a place.
class LobbyPointerController : public Engine::Component {
public:
    Engine::Handle<Engine::Object> pointer;
    float pointerHoverTime = 2, pointerMoveDistance = 1.5f;
    void Update() override;
    COMPONENT
};

// Studs in the floor: one light runs along them, and a weaker one follows.
class LobbyArrowsAnimationController : public Engine::Component {
public:
    std::vector<Engine::Handle<Engine::StageGraphic>> arrows;  // in the order of the way
    Engine::Color activeArrowColour, previousArrowColour, inactiveArrowColour;
    float arrowsGlowTime = 2;
    Engine::Routine StartArrowAnimation();
    COMPONENT
};

// All that leads to the washroom, as long as its object is active.
class LobbyBathroomGlyphAnimationController : public Engine::Component {
public:
    Engine::Handle<Engine::Object> bathroomsIcon;  // the sign beside the door, which turns
    float bathroomsIconRotationTime = 8;
    Engine::Handle<LobbyArrowsAnimationController> arrowsAnimationController;
    Engine::Routine StartGlyphAnimation();
    COMPONENT
};

// The ring under the player's own feet in the hall, with a point towards the next step.
class LobbyCharacterArrowController : public Engine::Component {
public:
    Engine::Handle<Engine::Object> arrowCircle;
    Engine::Handle<Engine::Object> arrowContainer;  // turns to the goal
    void StartArrowControllerAnimation(Engine::Object& target);
    void StopArrowControllerAnimation() { arrowContainer->SetActive(false); }
    void Update() override;
    COMPONENT

private:
    Engine::Handle<Engine::Object> _targetTransform;
};

// Everybody who comes in hangs up a lamp below the ceiling, and takes it along when they leave.
class GuestLamps : public Engine::Component {
public:
    void OnStart() override;
    void Update() override;
    COMPONENT

private:
    struct Place {
        Engine::Handle<Engine::LayeredPicture> Lamp;
        Engine::Handle<CharacterEntityLobby> Guest;
        bool IsLit = false;
    };
    void HangUp(CharacterEntityLobby& guest);
    std::vector<Place> _places;
};

}  // namespace Orvane2
