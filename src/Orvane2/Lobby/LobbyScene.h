#pragma once
#include "Engine/Animator.h"
#include "Orvane2/Lobby/TutorialPanelController.h"
#include "Orvane2/Session/GameScene.h"
#include "TenvoEngine/States/MultiUIStateController.h"

// The Copper Kettle: here newcomers sign the book, dress and find a ship, among all others who do so.
namespace SharedModel {
struct Character;
enum class GenderType : int;
}  // namespace SharedModel

namespace Orvane2 {

class CharacterCustomisationController;
class CharacterEntityLobby;
class LobbyBathroomGlyphAnimationController;
class LobbyCameraController;
class LobbyDoorTriggerController;
class NPCChatterTrigger;
class ShipLobbyEntity;

// Finds out how far the player has come, and goes on there.
class LobbySceneController : public GameScene {
public:
    // ---- Of the scene ----
    Engine::Handle<LobbyCameraController> cameraController;
    Engine::Handle<CharacterCustomisationController> characterCustomisationController;
    // Around a ship that is looked at, these go at once, and those fade. Each guest joins the first.
    std::vector<Engine::Handle<Engine::Object>> lobbyHideObjects;
    std::vector<Engine::Handle<Engine::CanvasGroup>> lobbyHideRenderers;
    std::vector<Engine::Handle<Engine::Object>> shipSelectViewEffects, shipViewDisableObjects;
    std::vector<Engine::Handle<NPCChatterTrigger>> npcChatterTriggers;
    std::vector<Engine::Handle<ShipLobbyEntity>> allShipEntities;

    static LobbySceneController* Instance();  // null in other scenes
    LobbyCameraController& CameraController() const { return *cameraController; }
    CharacterEntityLobby* LocalPlayerEntity() const { return _localPlayerEntity.TryGet(); }
    bool LobbySceneShowing() const { return _lobbySceneShow; }  // and no ship from near

    // ---- The player's own figure ----
    CharacterEntityLobby& InitCharacter(std::shared_ptr<SharedModel::Character> character,
                                        std::optional<Engine::Vector3> place = {});
    CharacterEntityLobby& SpawnCharacterNameInput(std::shared_ptr<SharedModel::Character> character);  // at the book

    // ---- One ship from near ----
    void ShipSelect(bool selected);
    void EnableNPCChatterTriggers(bool enable);
    void UpdateLobbySceneHidden(const ShipLobbyEntity& kept, bool show);  // all but one ship

    // While the player dresses, nobody else is there.
    void OnCharacterCustomisationStart() { ShowOthers(false); }
    void OnCharacterCustomisationEnd() { ShowOthers(true); }
    bool ShowsOthers() const { return _showsOthers; }  // and who comes in now

    void OnStart() override;
    COMPONENT

private:
    Engine::Routine Begin();
    Engine::Routine BeginAsNewcomer();
    Engine::Routine RejoinCharacterNameSet();
    Engine::Routine RejoinCharacterGenderSet();
    Engine::Routine RejoinCharacterLookSet();
    void LookInside();
    void ShowOthers(bool show);

    Engine::Handle<CharacterEntityLobby> _localPlayerEntity;
    Engine::Tween _fade;
    bool _lobbySceneShow = true, _showsOthers = true;
};

// The board under the ceiling: the next step in words, and a lamp for each.
class LobbyIndicatorController : public Engine::Component {
public:
    Engine::Handle<Engine::Label> lobbyIndicatorLabel;
    std::vector<Engine::Handle<TenvoEngine::MultiUIStateController>> steps;  // 1 burns, 2 has burnt down
    void UpdateIndicatorLabel(std::string text) { lobbyIndicatorLabel->SetText(std::move(text)); }
    void ShowStep(OnBoardingPhase present);
    COMPONENT
};

// Brings doors, panels and the way of the player into the state that their step asks for.
class LobbySceneUIController : public GameScreen {
public:
    // ---- Of the scene ----
    Engine::Handle<LobbyIndicatorController> topLobbyIndicator;
    Engine::Handle<Engine::Object> userNamePanel;
    Engine::Handle<Engine::CanvasGroup> chatWindow;
    Engine::Handle<TutorialPanelController> tutorialPanelController;
    Engine::Handle<LobbyBathroomGlyphAnimationController> lobbyBathroomGlyphAnimController;
    Engine::Handle<Engine::Object> lobbyCharacterArrowTarget;  // the washroom's door
    std::vector<Engine::Handle<LobbyDoorTriggerController>> lobbyDoorTriggerControllers;
    std::vector<Engine::Handle<Engine::Animator>> lobbyShipDoorAnimators;
    std::vector<Engine::Handle<Engine::Object>> shipSelectShowObjects;  // say where one can choose
    std::string promptTitle, promptContent;                             // at a gate, before one has dressed

    static LobbySceneUIController* Current();  // null in other scenes

    // ---- The steps ----
    // What belongs to the present one; without movement the player stays where they are.
    void UpdateUIBasedOnBoardingPhase(bool enableMovement);
    void UserNameConfirmed(const std::string& name);
    OnBoardingPhase CurrentTutorialPhase() const { return tutorialPanelController->CurrentOnBoardingPhase(); }
    void StartBathroomMovement();
    void ShowWayToBathroom(bool show);
    Engine::Routine LobbyDoorBathroomPrompt();
    void SetLobbyDoorsOpen(bool open);
    void EnableShipSelectShowObjects(bool enable);
    void SetChatDisplay(bool display, bool animate);
    void EnableLobbyIndicatorLabel(bool enable);
    void UpdateLobbyIndicatorLabel(std::string text);

    // ---- The choice of a ship ----
    void StartSelectShip();
    void LobbyDoorSelectShip(ShipLobbyEntity& ship);  // somebody stands before it
    void OpenShipSelectMenuPanel(ShipLobbyEntity& ship);
    void ShipDeselect();
    Engine::Routine ConfirmSelectedShip(Engine::Handle<ShipLobbyEntity> ship, std::optional<int> skinDesignId);
    // The one that was looked at does not open again before the next step of the player.
    void SetShipSelectBlock(bool block) { _shipSelectionBlock = block; }

    void EnableUiCanvas(bool enable) override;
    void OnStart() override;
    COMPONENT

private:
    void StartMovement(std::string task);
    Engine::Handle<ShipLobbyEntity> _shipLobbyEntity;  // the one that is looked at
    Engine::Tween _chatFade;
    bool _shipSelectionBlock = false;
};

}  // namespace Orvane2
