#pragma once
#include "Engine/Effects/Particles.h"
#include "Engine/Navigation/Navigation.h"
#include "Engine/Routine.h"
#include "Orvane2/Characters/CharacterEntityBase.h"

namespace Orvane2 {

class DialogueControllerBase;
class DialogueControllerPlayer;

// Somebody who finds their way over the ground of a scene: runs there, and stands.
class CharacterEntityWalker : public CharacterEntityBase {
public:
    Engine::Handle<Engine::NavigationAgent> navMeshAgent;
    bool OverrideAnimations = false;  // somebody else tells it how to move

    void EnableNavMesh(bool enable) { navMeshAgent->SetEnabled(enable); }
    virtual void SetDestination(bool facingLeft, Engine::Vector3 target);

    void OnEnable() override { navMeshAgent->Warp(Object().WorldPosition()); }
    void Update() override;
    COMPONENT

private:
    std::string_view MovementFor(CharacterState state) const override;
};

// Whom the player drew, at the bar.
class CharacterEntityDraw : public CharacterEntityWalker {
public:
    Engine::Handle<Engine::ParticleSystem> starIncrease;
    Engine::Routine PlayStarAnimation();  // until it is over
    COMPONENT
};

// A player in the lobby, with a name and what they say above their head.
class CharacterEntityLobby : public CharacterEntityWalker {
public:
    Engine::Handle<DialogueControllerPlayer> dialogueController;
    Engine::Handle<Engine::Object> lobbyArrow;  // marks the player's own

    void SetPlayerName(std::string name);
    void SetDialogueControllerEnable(bool enable);  // whoever has no name yet stays silent
    void ShowName(bool show);                       // while they are silent
    void OnMsgReceived(std::string_view message);
    // At once where nobody can walk.
    void SetDestination(bool facingLeft, Engine::Vector3 target) override;
    void TeleportToDestination(bool facingLeft, Engine::Vector3 target);
    std::function<void(Engine::Vector3)> Teleported;  // hears to where
    Engine::Vector3 Goal() const { return _goal.value_or(Object().WorldPosition()); }
    void OnStart() override;
    void OnEnable() override;
    COMPONENT

private:
    std::string _playerName;
    std::optional<Engine::Vector3> _goal;  // of the last way
};

// Somebody who belongs to a scene, and has a word for those who come near.
class CharacterEntityNPC : public CharacterEntityBase {
public:
    int npcDesignId = 0;
    Engine::Handle<DialogueControllerBase> npcChatterDialogueBox;  // may be none

    void DisplayNPCChatter();
    void HideNPCChatter();
    void OnStart() override;
    COMPONENT
};

}  // namespace Orvane2
