#include "Orvane2/Characters/Walkers.h"

#include "Engine/Text/AsTyped.h"
#include "Orvane2/Characters/DialogueController.h"
#include "SharedModel/Helpers/CharacterDesignTraitHelper.h"
#include "SharedModel/Models/Character/Character.h"

namespace Orvane2 {

using Engine::Vector3;
using enum StateAnimationType;

DESCRIBE_COMPONENT(CharacterEntityWalker, CharacterEntityBase)
    MEMBERS(navMeshAgent, OverrideAnimations)
END
DESCRIBE_COMPONENT(CharacterEntityDraw, CharacterEntityWalker)
    MEMBERS(starIncrease)
END
DESCRIBE_COMPONENT(CharacterEntityLobby, CharacterEntityWalker)
    MEMBERS(dialogueController, lobbyArrow)
END
DESCRIBE_COMPONENT(CharacterEntityNPC, CharacterEntityBase)
    MEMBERS(npcDesignId, npcChatterDialogueBox)
END

// ---- On the way ----

void CharacterEntityWalker::SetDestination(bool facingLeft, Vector3 target) {
    if (!navMeshAgent->IsActive()) return;
    UpdateCharacterFacing(facingLeft);
    navMeshAgent->SetDestination(target);
}

// Whoever slides to a halt still runs.
void CharacterEntityWalker::Update() {
    if (!_atlas || OverrideAnimations) return;
    const Engine::NavigationAgent& agent = *navMeshAgent;
    const bool runs = agent.IsActive() && agent.RemainingDistance() > agent.StoppingDistance;
    const bool rests = !runs && (!agent.IsActive() || agent.Velocity() == Vector3(0));
    if (runs && !GetPlayingWeaponAnimation(Run)) UpdateCharacterAnimation(Run);
    if (rests && !GetPlayingWeaponAnimation(Idle)) UpdateCharacterAnimation(Idle);
}

// Nothing burns here: nobody needs the bucket with which a crew runs.
std::string_view CharacterEntityWalker::MovementFor(CharacterState state) const {
    return state == CharacterState::RunNoWeapon ? "Hurrying" : AnimationOf(state);
}

Engine::Routine CharacterEntityDraw::PlayStarAnimation() {
    constexpr double StarTime = 1.2;
    starIncrease->Play();
    co_await Engine::Wait(StarTime);
}

// ---- In the lobby ----

void CharacterEntityLobby::OnStart() {
    SetDialogueControllerEnable(true);
    lobbyArrow->SetActive(false);
}

// Others who were hidden on their way go on: nobody tells of it again.
void CharacterEntityLobby::OnEnable() {
    CharacterEntityWalker::OnEnable();
    if (_goal && navMeshAgent->IsActive() && Object().Tag != "Player") navMeshAgent->SetDestination(*_goal);
}

void CharacterEntityLobby::SetPlayerName(std::string name) {
    _playerName = std::move(name);
    dialogueController->SetName(Engine::AsTyped(_playerName));
    SetDialogueControllerEnable(true);
}

void CharacterEntityLobby::SetDialogueControllerEnable(bool enable) {
    dialogueController->Object().SetActive(enable && !_playerName.empty());
}

void CharacterEntityLobby::ShowName(bool show) { dialogueController->ShowName(show); }

void CharacterEntityLobby::OnMsgReceived(std::string_view message) {
    dialogueController->SetMsg(Engine::AsTyped(message));
}

void CharacterEntityLobby::SetDestination(bool facingLeft, Vector3 target) {
    _goal = target;
    if (navMeshAgent->IsActive()) return CharacterEntityWalker::SetDestination(facingLeft, target);
    UpdateCharacterFacing(facingLeft);
    Object().SetWorldPosition(target);
}

void CharacterEntityLobby::TeleportToDestination(bool facingLeft, Vector3 target) {
    UpdateCharacterFacing(facingLeft);
    _goal.reset();
    navMeshAgent->Warp(target);
    if (Teleported) Teleported(target);
}

// ---- Strangers ----

void CharacterEntityNPC::OnStart() {
    if (!SharedModel::CharacterDesign::FindById(npcDesignId)) return;
    const auto anybody = std::make_shared<SharedModel::Character>();
    anybody->CharacterDesignId = npcDesignId;
    anybody->CharacterLookJson = std::make_shared<SharedModel::CharacterLookJson>(
        SharedModel::CharacterDesignTraitHelper::BuildCharacterLookJson(npcDesignId));
    if (npcChatterDialogueBox) npcChatterDialogueBox->SetName(anybody->Design().CharacterDesignName.Value());
    InitializeByCharacterData(anybody);
}

void CharacterEntityNPC::DisplayNPCChatter() {
    if (!_characterModel || !npcChatterDialogueBox) return;
    const Core::Text& greeting = _characterModel->Design().BonjourText;
    if (!greeting.IsNullOrEmpty()) npcChatterDialogueBox->SetMultiMsg(greeting.Value());
}

void CharacterEntityNPC::HideNPCChatter() {
    if (npcChatterDialogueBox) npcChatterDialogueBox->DismissDialogue();
}

}  // namespace Orvane2
