#include "Orvane2/Lobby/LobbyScene.h"

#include "Engine/Stage/LayeredPicture.h"
#include "Orvane2/Api/CrewOperations.h"
#include "Orvane2/Api/ResourceEvents.h"
#include "Orvane2/Characters/Walkers.h"
#include "Orvane2/Lobby/CharacterCustomisation.h"
#include "Orvane2/Lobby/FirstSight.h"
#include "Orvane2/Lobby/LobbyCameras.h"
#include "Orvane2/Lobby/LobbyPlayerManager.h"
#include "Orvane2/Lobby/LobbyProps.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/GraphicsController.h"
#include "Orvane2/Ships/ShipKinds.h"
#include "Orvane2/Social/MessageManager.h"
#include "Orvane2/Sound/SoundManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Alerts/AlertController.h"

namespace Orvane2 {

using namespace SharedModel;
using Engine::Handle, Engine::Object, Engine::Tween, Engine::Vector3;
using TenvoEngine::AlertController;

DESCRIBE_COMPONENT(LobbySceneController, GameScene)
    MEMBERS(cameraController, characterCustomisationController, lobbyHideObjects, lobbyHideRenderers,
            shipSelectViewEffects, shipViewDisableObjects, npcChatterTriggers, allShipEntities)
END

DESCRIBE_COMPONENT(LobbyIndicatorController, Engine::Component)
    MEMBERS(lobbyIndicatorLabel, steps)
END

DESCRIBE_COMPONENT(LobbySceneUIController, GameScreen)
    MEMBERS(topLobbyIndicator, userNamePanel, chatWindow, tutorialPanelController, lobbyBathroomGlyphAnimController,
            lobbyCharacterArrowTarget, lobbyDoorTriggerControllers, lobbyShipDoorAnimators, shipSelectShowObjects,
            promptTitle, promptContent)
END

static void SetAllActive(const std::vector<Handle<Object>>& objects, bool active) {
    for (const Handle<Object>& object : objects)
        if (object) object->SetActive(active);
}

// ---- The way through the lobby ----

LobbySceneController* LobbySceneController::Instance() { return dynamic_cast<LobbySceneController*>(Current()); }

void LobbySceneController::OnStart() {
    SoundManager::Instance()->PlayLobbyStoryMusic();
    LobbyPlayerManager::Instance()->SubscribeToLobby();
    Begin();
    LogEvent("scene_lobby");
    Others().Sounds->LoadSoundManagers({"soundmanager", "lobbyscene"});
    GraphicsController::Instance()->UpdateQualityLevel();
}

// Who was here before goes on after the last thing that the server knows of.
Engine::Routine LobbySceneController::Begin() {
    co_await Engine::NextFrame();  // until there is ground to stand on
    const ORVUser& user = *DataController::Instance()->User();
    const auto knows = [&](TutorialStatus step) { return user.IsTutorialStatusChecked(static_cast<int>(step)); };
    if (!knows(TutorialStatus::SetUsername)) BeginAsNewcomer();
    else if (knows(TutorialStatus::SetCharacterLooks)) RejoinCharacterLookSet();
    else if (knows(TutorialStatus::SetGender)) RejoinCharacterGenderSet();
    else RejoinCharacterNameSet();
}

static TutorialPanelController& Narrator() { return *LobbySceneUIController::Current()->tutorialPanelController; }

Engine::Routine LobbySceneController::BeginAsNewcomer() {
    SpawnCharacterNameInput(std::make_shared<Character>());
    Narrator().SetOnboardingPhase(OnBoardingPhase::InputUserName);
    co_await SceneDrawn();
    cameraController->EnableMainCameraFlyIn(true, true);
    co_await cameraController->CameraFlyInAnimation();
    Narrator().StartOnBoardingProcess();
}

// At once: whoever was here before knows the way.
void LobbySceneController::LookInside() {
    cameraController->SetStarbaseAlphaMaterials(0);
    cameraController->EnableMainCameraFlyIn(true, false);
}

static std::string NameOfPlayer() { return DataController::Instance()->User()->UserNameOnly(); }

static void Say(OnBoardingPhase phase) { Narrator().NextString(Narrator().SetOnboardingPhase(phase)); }

Engine::Routine LobbySceneController::RejoinCharacterNameSet() {
    SpawnCharacterNameInput(std::make_shared<Character>());
    LobbyPlayerManager::Instance()->SetCurrentPlayerName(NameOfPlayer());
    Say(OnBoardingPhase::CharacterCustomisation);
    LookInside();
    co_return;
}

// As the server knows them; null where it knows of none. While it does not answer, it is asked again once the player
// has read so: nothing that was chosen may be lost.
static Engine::Operation<std::shared_ptr<Character>> FindCaptain() {
    while (true) {
        const auto answer = co_await GetCaptain();
        if (answer.IsSuccess) co_return answer.Response->Character;
        if (answer.Response) co_return nullptr;
        co_await Engine::Wait(0);  // the alert shows now
        co_await Engine::Until([] { return !AlertController::IsAlertShown(); });
    }
}

Engine::Routine LobbySceneController::RejoinCharacterGenderSet() {
    const std::shared_ptr<Character> captain = co_await FindCaptain();
    const GenderType gender = captain ? captain->Design().GenderType : GenderType::Unknown;
    const std::optional<Vector3> stand = characterCustomisationController->StandOf(gender);
    if (!stand) {
        InitCharacter(std::make_shared<Character>());
        LobbyPlayerManager::Instance()->SetCurrentPlayerName(NameOfPlayer());
        Narrator().SetOnboardingPhase(OnBoardingPhase::CharacterCustomisation);
        LobbySceneUIController::Current()->UpdateUIBasedOnBoardingPhase(true);
        LookInside();
        co_return;
    }
    InitCharacter(captain, stand);
    LobbyPlayerManager::Instance()->SetCurrentPlayerName(NameOfPlayer());
    Narrator().SetOnboardingPhase(OnBoardingPhase::CharacterCustomisation);
    LobbySceneUIController::Current()->UpdateUIBasedOnBoardingPhase(false);
    cameraController->ResetVCMRotation(true);
    LookInside();
    co_await Engine::NextFrame();  // the figure has started
    characterCustomisationController->RejoinWithGender(gender);
}

Engine::Routine LobbySceneController::RejoinCharacterLookSet() {
    const std::shared_ptr<Character> captain = co_await FindCaptain();
    InitCharacter(captain ? captain : std::make_shared<Character>());
    LobbyPlayerManager& players = *LobbyPlayerManager::Instance();
    if (captain) players.SendCharacterLooks(captain->CharacterLookJson, captain->Design().GenderType);
    players.SetCurrentPlayerName(NameOfPlayer());
    Say(captain ? OnBoardingPhase::SelectShip : OnBoardingPhase::CharacterCustomisation);
    LookInside();
}

// ---- The player's own figure ----

CharacterEntityLobby& LobbySceneController::InitCharacter(std::shared_ptr<Character> character,
                                                          std::optional<Vector3> place) {
    const int player = DataController::Instance()->User()->Id;
    CharacterEntityLobby& figure =
        LobbyPlayerManager::Instance()->GenerateCharacterEntity(player, std::move(character), place);
    figure.Object().Tag = "Player";
    cameraController->RegisterCurrentPlayer(figure);
    _localPlayerEntity = &figure;
    return figure;
}

CharacterEntityLobby& LobbySceneController::SpawnCharacterNameInput(std::shared_ptr<Character> character) {
    CharacterEntityLobby& figure = InitCharacter(std::move(character), Vector3(45, 0, 0));
    figure.UpdateCharacterFacing(true);
    return figure;
}

void LobbySceneController::ShowOthers(bool show) {
    _showsOthers = show;
    for (const auto& guest : LobbyPlayerManager::Instance()->GetCharacterEntities(false))
        guest->Object().SetActive(show);
}

// ---- One ship from near ----

void LobbySceneController::EnableNPCChatterTriggers(bool enable) {
    for (const Handle<NPCChatterTrigger>& trigger : npcChatterTriggers) trigger->Enable(enable);
}

void LobbySceneController::ShipSelect(bool selected) {
    EnableNPCChatterTriggers(!selected);
    SetAllActive(shipSelectViewEffects, selected);
    SetAllActive(shipViewDisableObjects, !selected);
}

void LobbySceneController::UpdateLobbySceneHidden(const ShipLobbyEntity& kept, bool show) {
    _lobbySceneShow = show;
    SetAllActive(lobbyHideObjects, show);
    _fade.Stop();
    _fade = Tween::Value(
        show ? 0 : 1, show ? 1 : 0, 0.2,
        [this, kept = Handle<const ShipLobbyEntity>(&kept)](float alpha) {
            for (const Handle<Engine::CanvasGroup>& group : lobbyHideRenderers) {
                group->SetAlpha(alpha);
                group->Object().SetActive(alpha > 0);
            }
            for (const Handle<ShipLobbyEntity>& ship : allShipEntities)
                if (ship.TryGet() != kept.TryGet()) ship->UpdateShipAlpha(alpha);
        },
        &Object());
    _fade.Ease(Engine::Easing::Linear);
}

// ---- The screen ----

void LobbyIndicatorController::ShowStep(OnBoardingPhase present) {
    for (int step = 0; step < std::ssize(steps); ++step)
        steps[static_cast<size_t>(step)]->UpdateUIState(
            step < static_cast<int>(present) ? 2 : step == static_cast<int>(present));
}

LobbySceneUIController* LobbySceneUIController::Current() {
    return dynamic_cast<LobbySceneUIController*>(GameScreen::Current());
}

void LobbySceneUIController::OnStart() {
    tutorialPanelController->StoryEndManualDelegate = [this](const std::string&) {
        if (CurrentTutorialPhase() == OnBoardingPhase::SelectShip) SoundManager::Instance()->PlaySelectingShipMusic();
        UpdateUIBasedOnBoardingPhase(true);
    };
    SetLobbyDoorsOpen(false);
    EnableShipSelectShowObjects(false);
    LobbySceneController::Instance()->EnableNPCChatterTriggers(false);
    lobbyBathroomGlyphAnimController->Object().SetActive(false);
    SetChatDisplay(false, false);
    userNamePanel->SetActive(false);
    EnableLobbyIndicatorLabel(false);
}

// What was said is over: now the player acts.
void LobbySceneUIController::UpdateUIBasedOnBoardingPhase(bool enableMovement) {
    LobbySceneController& scene = *LobbySceneController::Instance();
    tutorialPanelController->DisableTutorialDialogue();
    const OnBoardingPhase phase = CurrentTutorialPhase();
    userNamePanel->SetActive(phase == OnBoardingPhase::InputUserName);
    if (phase == OnBoardingPhase::InputUserName) return;
    tutorialPanelController->Object().SetActive(false);
    SetChatDisplay(true, false);
    const bool choosesShip = phase >= OnBoardingPhase::SelectShip;
    SetLobbyDoorsOpen(choosesShip);
    ShowWayToBathroom(!choosesShip && enableMovement);
    scene.EnableNPCChatterTriggers(choosesShip);
    if (!enableMovement) return;
    if (choosesShip) StartSelectShip();
    else StartBathroomMovement();
}

void LobbySceneUIController::UserNameConfirmed(const std::string& name) {
    userNamePanel->SetActive(false);
    LobbyPlayerManager::Instance()->SetCurrentPlayerName(name);
    tutorialPanelController->NextOnBoardingPhase();
}

void LobbySceneUIController::StartMovement(std::string task) {
    LobbyCameraController& camera = LobbySceneController::Instance()->CameraController();
    camera.SetTouchEnabled(true);
    camera.PlayerMovementEnable = true;
    camera.ResetVCMRotation();
    UpdateLobbyIndicatorLabel(std::move(task));
    topLobbyIndicator->ShowStep(CurrentTutorialPhase());
    EnableLobbyIndicatorLabel(true);
}

// The sign over its door, the studs in the floor, and the ring under the player's feet.
void LobbySceneUIController::ShowWayToBathroom(bool show) {
    const bool wasShown = lobbyBathroomGlyphAnimController->Object().IsActiveSelf();
    lobbyBathroomGlyphAnimController->Object().SetActive(show);
    const CharacterEntityLobby& player = *LobbySceneController::Instance()->LocalPlayerEntity();
    auto& arrow = *player.Object().Get<LobbyCharacterArrowController>();
    if (!show) return arrow.StopArrowControllerAnimation();
    if (!wasShown) lobbyBathroomGlyphAnimController->StartGlyphAnimation();
    arrow.StartArrowControllerAnimation(*lobbyCharacterArrowTarget);
}

void LobbySceneUIController::StartBathroomMovement() {
    StartMovement(Translate("Go to the Bathroom"));
    for (const Handle<LobbyDoorTriggerController>& door : lobbyDoorTriggerControllers)
        door->OnPlayerEnter = [this] { LobbyDoorBathroomPrompt(); };
}

// They step back, or the closed gate would let them through at the next try.
Engine::Routine LobbySceneUIController::LobbyDoorBathroomPrompt() {
    const Vector3 Back(0, 0, -10);
    LobbyCameraController& camera = LobbySceneController::Instance()->CameraController();
    CharacterEntityLobby& player = *LobbySceneController::Instance()->LocalPlayerEntity();
    player.SetDestination(player.IsFacingLeft(), player.Object().WorldPosition() + Back);
    camera.PlayerMovementEnable = false;
    co_await AlertController::ShowBasicAlert(promptTitle, promptContent);
    camera.PlayerMovementEnable = true;
}

static Engine::Routine SoundDoors(bool open) {
    constexpr double Moving = 0.6;
    using enum AudioType;
    Others().Sounds->Play(open ? LobbySmallDoorMoveOpen : LobbySmallDoorMoveClose);
    co_await Engine::Wait(Moving);
    Others().Sounds->Play(open ? LobbySmallDoorStopOpen : LobbySmallDoorStopClose);
}

void LobbySceneUIController::SetLobbyDoorsOpen(bool open) {
    if (!lobbyShipDoorAnimators.empty() && lobbyShipDoorAnimators.front()->Get("Open") != open) SoundDoors(open);
    for (const Handle<Engine::Animator>& door : lobbyShipDoorAnimators) {
        door->Set("Open", open);
        door->Object().GetInChildren<Engine::Lamp>(true)->Light = open ? 1 : 0;  // of the harbour
        if (auto* const before = door->Object().GetInChildren<LobbyDoorTriggerController>(true))
            before->Object().SetActive(!open);
    }
}

void LobbySceneUIController::EnableShipSelectShowObjects(bool enable) { SetAllActive(shipSelectShowObjects, enable); }

void LobbySceneUIController::SetChatDisplay(bool display, bool animate) {
    Engine::CanvasGroup& group = *chatWindow;
    _chatFade.Stop();
    if (display) group.Object().SetActive(true);
    _chatFade = Tween::Value(
        group.Alpha(), display ? 1 : 0, animate ? 0.2 : 0, [&group](float alpha) { group.SetAlpha(alpha); },
        &group.Object());
    if (!display) _chatFade.OnComplete([&group] { group.Object().SetActive(false); });
}

void LobbySceneUIController::EnableLobbyIndicatorLabel(bool enable) { topLobbyIndicator->Object().SetActive(enable); }
void LobbySceneUIController::UpdateLobbyIndicatorLabel(std::string text) {
    topLobbyIndicator->UpdateIndicatorLabel(std::move(text));
}

void LobbySceneUIController::EnableUiCanvas(bool enable) {
    Object().GetOrAdd<Engine::CanvasGroup>().SetAlpha(enable ? 1 : 0);
}

}  // namespace Orvane2
