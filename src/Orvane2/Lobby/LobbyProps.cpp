#include "Orvane2/Lobby/LobbyProps.h"

#include <cmath>
#include <glm/gtc/constants.hpp>

#include "Engine/Rotation.h"
#include "Engine/Template.h"
#include "Engine/World.h"
#include "Orvane2/Characters/Walkers.h"
#include "Orvane2/Lobby/LobbyCameras.h"
#include "Orvane2/Lobby/LobbyPlayerManager.h"
#include "Orvane2/Lobby/LobbyScene.h"
#include "Orvane2/Ships/ShipKinds.h"

namespace Orvane2 {

using Engine::Handle, Engine::Vector3;

DESCRIBE(PlayerTrigger, Engine::Component)
    MEMBERS(zone)
END
DESCRIBE_COMPONENT(LobbyDoorTriggerController, PlayerTrigger)
    MEMBERS(doorShipEntity)
END
DESCRIBE_COMPONENT(LobbyDockArm, PlayerTrigger)
    MEMBERS(dockArmHideObjects, dockDoorAnimator)
END
DESCRIBE_COMPONENT(NPCChatterTrigger, PlayerTrigger)
    MEMBERS(chatterCharacterEntity)
END
DESCRIBE_COMPONENT(LobbyPointerController, Engine::Component)
    MEMBERS(pointer, pointerHoverTime, pointerMoveDistance)
END
DESCRIBE_COMPONENT(LobbyArrowsAnimationController, Engine::Component)
    MEMBERS(arrows, activeArrowColour, previousArrowColour, inactiveArrowColour, arrowsGlowTime)
END
DESCRIBE_COMPONENT(LobbyBathroomGlyphAnimationController, Engine::Component)
    MEMBERS(bathroomsIcon, bathroomsIconRotationTime, arrowsAnimationController)
END
DESCRIBE_COMPONENT(LobbyCharacterArrowController, Engine::Component)
    MEMBERS(arrowCircle, arrowContainer)
END
DESCRIBE_COMPONENT(GuestLamps, Engine::Component)
END

// ---- What feels the player ----

static bool IsPlayer(const Engine::Object& somebody) { return somebody.Tag == "Player"; }

void PlayerTrigger::OnStart() {
    zone->Entered.Add([this](Engine::Collider& body) {
        if (IsPlayer(body.Object())) PlayerEntered();
    });
    zone->Left.Add([this](Engine::Collider& body) {
        if (IsPlayer(body.Object())) PlayerLeft();
    });
}

void LobbyDoorTriggerController::PlayerEntered() {
    if (OnPlayerEnter) OnPlayerEnter();
}

void LobbyDockArm::Open(bool open) {
    for (const Handle<Engine::Object>& object : dockArmHideObjects) object->SetActive(!open);
    dockDoorAnimator->Set("DoorOpen", open);
}

void NPCChatterTrigger::Enable(bool enable) {
    zone->SetEnabled(enable);
    if (!enable) PlayerLeft();
}
void NPCChatterTrigger::PlayerEntered() { chatterCharacterEntity->DisplayNPCChatter(); }
void NPCChatterTrigger::PlayerLeft() { chatterCharacterEntity->HideNPCChatter(); }

// ---- What shows the way ----

void LobbyPointerController::Update() {
    const auto time = static_cast<float>(Engine::World::Current().Time());
    pointer->SetPosition({0, pointerMoveDistance * std::sin(time / pointerHoverTime), 0});
}

Engine::Routine LobbyArrowsAnimationController::StartArrowAnimation() {
    for (size_t lit = 0; !arrows.empty(); lit = (lit + 1) % arrows.size()) {
        const size_t before = (lit + arrows.size() - 1) % arrows.size();
        for (size_t i = 0; i < arrows.size(); ++i)
            arrows[i]->SetColor(i == before ? previousArrowColour : i == lit ? activeArrowColour : inactiveArrowColour);
        co_await Engine::Wait(arrowsGlowTime);
    }
}

Engine::Routine LobbyBathroomGlyphAnimationController::StartGlyphAnimation() {
    arrowsAnimationController->StartArrowAnimation();
    for (float time = 0;; time += static_cast<float>(Engine::World::Current().FrameTime())) {
        bathroomsIcon->SetRotation(Engine::FromAngles({0, time / bathroomsIconRotationTime * 360, 0}));
        co_await Engine::NextFrame();
    }
}

void LobbyCharacterArrowController::StartArrowControllerAnimation(Engine::Object& target) {
    _targetTransform = &target;
    arrowContainer->SetActive(true);
}

void LobbyCharacterArrowController::Update() {
    arrowCircle->SetActive(IsPlayer(Object()) && LobbySceneController::Instance()->CameraController().PanMode);
    if (!_targetTransform || !arrowContainer->IsActive()) return;
    const Vector3 way = _targetTransform->WorldPosition() - arrowContainer->WorldPosition();
    arrowContainer->SetWorldRotation(Engine::FromAngles({0, glm::degrees(std::atan2(way.x, way.z)), 0}));
}

// ---- Lamps of the guests ----

static constexpr int PlayersPlace = 24;  // near the middle, where nothing hides it

// Along three ropes below the ceiling, in the plane of the wall.
void GuestLamps::OnStart() {
    struct Rope {
        float From, To, Sag;
        int Places;
    };
    constexpr float Height = 94;
    for (const Rope& rope : {Rope{-174, -52, 9, 14}, Rope{-52, 54, 8, 13}, Rope{54, 174, 9, 13}}) {
        for (int i = 0; i < rope.Places; ++i) {
            const float part = (static_cast<float>(i) + 0.5f) / static_cast<float>(rope.Places);
            const Engine::TemplateLink piece("Lobby/GuestLamp");
            Engine::LayeredPicture& lamp = piece->Instantiate<Engine::LayeredPicture>(&Object());
            lamp.Object().SetPosition(
                {glm::mix(rope.From, rope.To, part), Height - 4 * rope.Sag * part * (1 - part), 0});
            _places.push_back({&lamp, {}});
        }
    }
}

void GuestLamps::Update() {
    for (Place& place : _places)
        if (!place.Guest && std::exchange(place.IsLit, false)) place.Lamp->SetPicture("LobbyLampOut");
    for (const Handle<CharacterEntityLobby>& guest : LobbyPlayerManager::Instance()->GetCharacterEntities(true))
        if (std::ranges::find(_places, guest, &Place::Guest) == _places.end()) HangUp(*guest);
}

// Where there is room, but not beside each other.
void GuestLamps::HangUp(CharacterEntityLobby& guest) {
    constexpr size_t Step = 17;
    size_t at = PlayersPlace;
    if (!IsPlayer(guest.Object()))
        for (size_t tries = 0; at == PlayersPlace || _places[at].Guest; at = (at + Step) % _places.size())
            if (++tries > _places.size()) return;
    _places[at] = {_places[at].Lamp, &guest, true};
    _places[at].Lamp->SetPicture("LobbyLamp");
}

}  // namespace Orvane2
