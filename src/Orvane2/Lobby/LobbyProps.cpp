#include "Orvane2/Lobby/LobbyProps.h"

#include <cmath>
#include <glm/gtc/constants.hpp>

#include "Engine/Rotation.h"
#include "Engine/World.h"
#include "Orvane2/Characters/Walkers.h"
#include "Orvane2/Ships/ShipKinds.h"

namespace Orvane2 {

using Engine::Handle, Engine::Vector3;

DESCRIBE(PlayerTrigger, Engine::Component)
    MEMBERS(zone)
END
DESCRIBE_COMPONENT(LobbyDoorTriggerController, PlayerTrigger)
    MEMBERS(doorShipEntity)
END
DESCRIBE_COMPONENT(LobbyBathroomDoorTriggerController, PlayerTrigger)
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
    MEMBERS(bathroomsIcon, bathroomsIconRotationTime, lobbyPointerController, arrowsAnimationController)
END
DESCRIBE_COMPONENT(LobbyCharacterArrowController, Engine::Component)
    MEMBERS(arrowContainer, arrowCircleAnimationTarget, arrowCircleAnimationSpeed)
END

// ---- What feels the player ----

void PlayerTrigger::OnStart() {
    const auto isPlayer = [](const Engine::Collider& body) { return body.Object().Tag == "Player"; };
    zone->Entered.Add([this, isPlayer](Engine::Collider& body) {
        if (isPlayer(body)) PlayerEntered();
    });
    zone->Left.Add([this, isPlayer](Engine::Collider& body) {
        if (isPlayer(body)) PlayerLeft();
    });
}

void LobbyDoorTriggerController::PlayerEntered() {
    if (OnPlayerEnter) OnPlayerEnter();
}
void LobbyBathroomDoorTriggerController::PlayerEntered() {
    if (PlayerEnterTriggerAction) PlayerEnterTriggerAction();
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

void LobbyPointerController::UpdatePointerHoverAnimation(float time) {
    const Vector3 place = pointer->Placement().Position;
    pointer->SetPosition({place.x, pointerMoveDistance * std::sin(time / pointerHoverTime), place.z});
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
        lobbyPointerController->UpdatePointerHoverAnimation(time);
        co_await Engine::NextFrame();
    }
}

void LobbyCharacterArrowController::StartArrowControllerAnimation(Engine::Object& target) {
    _targetTransform = &target;
    arrowContainer->SetActive(true);
}
void LobbyCharacterArrowController::StopArrowControllerAnimation() {
    _targetTransform = nullptr;
    arrowContainer->SetActive(false);
}

void LobbyCharacterArrowController::Update() {
    if (!_targetTransform) return;
    const Vector3 way = _targetTransform->WorldPosition() - arrowContainer->WorldPosition();
    arrowContainer->SetWorldRotation(Engine::FromAngles({0, glm::degrees(std::atan2(way.x, way.z)), 0}));
    const auto seconds = static_cast<float>(Engine::World::Current().FrameTime());
    const Engine::Quaternion step = Engine::FromAngles({0, 0, arrowCircleAnimationSpeed * seconds});
    arrowCircleAnimationTarget->SetRotation(arrowCircleAnimationTarget->Placement().Rotation * step);
}

}  // namespace Orvane2
