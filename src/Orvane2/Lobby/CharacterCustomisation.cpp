#include "Orvane2/Lobby/CharacterCustomisation.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/gtc/quaternion.hpp>
#include <glm/trigonometric.hpp>

#include "Orvane2/Api/UserOperations.h"
#include "Orvane2/Characters/CharacterAtlasController.h"
#include "Orvane2/Characters/Walkers.h"
#include "Orvane2/Lobby/LobbyCameras.h"
#include "Orvane2/Lobby/LobbyPlayerManager.h"
#include "Orvane2/Lobby/LobbyScene.h"
#include "Orvane2/Lobby/TraitPanel.h"
#include "Orvane2/Services/Sounds.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/User/SharedUser.h"
#include "TenvoEngine/Panels/MenuPanelController.h"

namespace Orvane2 {

using namespace SharedModel;
using Engine::Handle, Engine::Tween, Engine::Vector3;
using TenvoEngine::MenuPanelController;

DESCRIBE_COMPONENT(GenderSelectPanel, TenvoEngine::MenuPanel)
    ACTION(SelectMale)
    ACTION(SelectFemale)
END
DESCRIBE(GenderStandCamGroup)
    MEMBERS(GenderType, StandTransform, VCam, Mirror, MirrorPlace, FacesLeft)
END
DESCRIBE_COMPONENT(CharacterCustomisationController, PlayerTrigger)
    MEMBERS(bathroomGenderSelectGroups, bathroomVCam, enterStandTransform, playerExitStandTransform, fadeCanvasGroup)
    MEMBERS(genderSelectButtonsCanvas, fadeAnimationTime)
END

static LobbyCameraController& Eye() { return LobbySceneController::Instance()->CameraController(); }
static CharacterEntityLobby& Player() { return *LobbySceneController::Instance()->LocalPlayerEntity(); }
static LobbyPlayerManager& Players() { return *LobbyPlayerManager::Instance(); }

const GenderStandCamGroup& CharacterCustomisationController::GroupOf(GenderType gender) const {
    const auto found = std::ranges::find(bathroomGenderSelectGroups, gender, &GenderStandCamGroup::GenderType);
    return found == bathroomGenderSelectGroups.end() ? bathroomGenderSelectGroups.front() : *found;
}

std::optional<Vector3> CharacterCustomisationController::StandOf(GenderType gender) const {
    const GenderStandCamGroup& group = GroupOf(gender);
    if (group.GenderType != gender) return std::nullopt;
    return group.StandTransform->WorldPosition();
}

void CharacterCustomisationController::TakeCamera(Engine::VirtualCamera& next) {
    Engine::VirtualCamera& before = Eye().SetVirtualCamera(next);
    next.Object().SetActive(true);
    if (&before != &next) before.Object().SetActive(false);
    for (const GenderStandCamGroup& group : bathroomGenderSelectGroups)
        group.StandTransform->SetActive(group.VCam == &next);
}

// ---- In ----

// The hall goes on without the player.
void CharacterCustomisationController::StartCustomisationSequence() {
    _sequenceTriggered = true;
    StepBack();
    _oldSceneVirtualCamera = Eye().mainVirtualCamera;
    Eye().PanMode = Eye().PlayerMovementEnable = false;
    Eye().SetTouchEnabled(false);
    Players().UpdatePlayerPosition = false;
    LobbySceneController::Instance()->OnCharacterCustomisationStart();
    LobbySceneUIController& screen = *LobbySceneUIController::Current();
    screen.EnableLobbyIndicatorLabel(false);
    screen.EnableShipSelectShowObjects(false);
    screen.SetChatDisplay(true, false);
    Player().Object().Get<LobbyCharacterArrowController>()->StopArrowControllerAnimation();
    Player().SetDialogueControllerEnable(false);
}

// Others come no farther than the door, and stand in the hall at once when they are out again.
void CharacterCustomisationController::OnStart() {
    PlayerTrigger::OnStart();
    const auto find = [](const Engine::Collider& body) {
        return body.Object().Tag == "Player" ? nullptr : body.Object().Get<CharacterEntityLobby>();
    };
    zone->Entered.Add([this, find](Engine::Collider& body) {
        CharacterEntityLobby* const figure = find(body);
        if (!figure) return;
        figure->EnableNavMesh(false);
        const Vector3 goal = figure->Goal();
        if (goal.z < zone->Object().WorldPosition().z) figure->SetDestination(figure->IsFacingLeft(), goal);
    });
    zone->Left.Add([find](Engine::Collider& body) {
        if (CharacterEntityLobby* const figure = find(body)) figure->EnableNavMesh(true);
    });
}

void CharacterCustomisationController::PlayerEntered() {
    if (!_sequenceTriggered) PlayerEnterCustomisation();
}

// The eye between the hall, at 0, and the mirrors. The wall shows the room as a flat picture: whoever was seen through
// it would climb it, and right before the eye they would fill the screen.
static constexpr float Near = 0.4f, Wall = 0.7f;

void CharacterCustomisationController::UpdateCameraDolly(float way) {
    bathroomVCam->Object().Get<Engine::DollyBody>()->Position = way;
    Player().Object().SetActive(way < Near || way > Wall);
}

// The figure waits in the door, and comes in when the eye is there.
Engine::Routine CharacterCustomisationController::PlayerEnterCustomisation() {
    constexpr double Way = 1;
    const Vector3 Aside(-38, 0, 0);
    StartCustomisationSequence();
    Others().Sounds->Play(AudioType::BathroomDoorOpen);
    Eye().StopPlayer();
    Engine::Object& eye = bathroomVCam->Object();
    eye.Get<Engine::DollyBody>()->Path.front() = eye.Parent()->ToLocal(Eye().mainCamera->Object().WorldPosition());
    UpdateCameraDolly(0);
    TakeCamera(*bathroomVCam);
    ShowMirrors();
    co_await Tween::Value(0, 1, Way, [this](float way) { UpdateCameraDolly(way); }, &eye);
    Player().TeleportToDestination(false, enterStandTransform->WorldPosition() + Aside);
    Player().SetDestination(false, enterStandTransform->WorldPosition());
}

void CharacterCustomisationController::RejoinWithGender(GenderType gender) {
    StartCustomisationSequence();
    Eye().CutOnce();
    Dress(gender);
}

// ---- Before the mirrors ----

void GenderSelectPanel::EnableButtons(bool enable) {
    for (const Handle<Engine::Button>& button : Object().GetAllInChildren<Engine::Button>())
        button->SetInteractable(enable);
    ShouldEscClose = enable;
}

// Nobody chooses before the figure has come from the door, or from the washing line.
Engine::Routine CharacterCustomisationController::ShowMirrors() {
    constexpr double Way = 2;
    const Handle<GenderSelectPanel> panel =
        MenuPanelController::OpenMenuPanel<GenderSelectPanel>(*genderSelectButtonsCanvas);
    panel->Selected = [this, panel](GenderType gender) { ConfirmGenderSelection(panel, gender); };
    panel->Left = [this, panel] { PlayerExitBathroom(panel); };
    panel->EnableButtons(false);
    co_await Engine::Wait(Way);
    if (panel) panel->EnableButtons(true);
}

Engine::Routine CharacterCustomisationController::ConfirmGenderSelection(Handle<GenderSelectPanel> panel,
                                                                         GenderType gender) {
    panel->EnableButtons(false);
    const bool isKnown = (co_await SetGender(gender)).IsSuccess;
    if (!panel) co_return;
    if (!isKnown) co_return panel->EnableButtons(true);  // they have read why, and choose again
    SetTutorialStatus(TutorialStatus::SetGender);
    co_await WalkToMirror(gender);
    if (panel) panel->CloseMenu();
    Dress(gender);
}

// Where one sees both, the figure goes up to the one that was chosen.
Engine::Routine CharacterCustomisationController::WalkToMirror(GenderType gender) {
    constexpr double Breath = 1, Way = 1;
    constexpr float HowFar = 0.6f;
    const Vector3 middle = enterStandTransform->WorldPosition();
    Vector3 place = glm::mix(middle, GroupOf(gender).Mirror->Object().WorldPosition(), HowFar);
    place.y = middle.y;
    co_await Engine::Wait(Breath);
    Player().SetDestination(place.x < middle.x, place);
    co_await Engine::Wait(Way);
}

// ---- However wide the screen is ----

static constexpr float Widest = 0.58f;  // beyond, one sees past the floor

static float SlopeOf(float field) { return std::tan(glm::radians(field) / 2); }
static float Aspect() { return Engine::Canvas::Screen().x / Engine::Canvas::Screen().y; }

// The panel's part of the screen's width. A finger finds each of its tabs, also on small phones.
static float PanelWidth() {
    constexpr float usual = 0.47f, least = 360;
    return std::max(usual, least * Engine::Canvas::UsualScale() / Engine::Canvas::Screen().x);
}

// Both mirrors are seen, in upright windows from the door.
void CharacterCustomisationController::StepBack() {
    constexpr float HalfWall = 32, Nearest = 57.5f, Farthest = 89;
    if (!_usualField) _usualField = bathroomVCam->Lens.FieldOfView;
    const float needed = HalfWall / Aspect();
    const float away = std::clamp(needed / SlopeOf(_usualField), Nearest, Farthest);
    const float slope = std::clamp(needed / away, SlopeOf(_usualField), Widest);
    bathroomVCam->Lens.FieldOfView = glm::degrees(2 * std::atan(slope));
    const Engine::Object& room = *bathroomVCam->Object().Parent();
    const Vector3 mirror = room.ToLocal(bathroomGenderSelectGroups.front().Mirror->Object().WorldPosition());
    bathroomVCam->Object().Get<Engine::DollyBody>()->Path.back().z = mirror.z - away;
}

// Where the figure has no room beside the mirror, it stands before it, and upright windows show more of the room. It
// keeps its shoes out of a part of the screen on the right.
static void PlaceBesidePanel(const GenderStandCamGroup& group, float usualField, float covered) {
    constexpr float HalfFigure = 5.8f, HalfFeet = 0.07f;
    const float aspect = Aspect(), panel = PanelWidth(), half = (1 - panel) / 2;
    const Vector3 mirror = group.Mirror->Object().WorldPosition(), stand = group.StandTransform->WorldPosition();
    const Vector3 eye = group.VCam->Object().WorldPosition();
    const float needed = HalfFigure / half / aspect / 2 / (stand.z - eye.z);
    const float slope = std::max(SlopeOf(usualField), std::min(needed, Widest));
    const float high = (eye.y - stand.y) * std::sqrt(slope / SlopeOf(group.VCam->Lens.FieldOfView));
    const auto widthAt = [&](float z) { return 2 * (z - eye.z) * slope * aspect; };
    const float beside = mirror.x - (group.MirrorPlace - 0.5f) * widthAt(mirror.z), width = widthAt(stand.z);
    const float play = std::max(half - HalfFigure / width, 0.0f), middle = panel + half;
    const float most = std::clamp(1 - covered - HalfFeet, middle - play, middle + play);
    const float place = std::clamp((stand.x - beside) / width + 0.5f, middle - play, most);
    group.VCam->Lens.FieldOfView = glm::degrees(2 * std::atan(slope));
    group.VCam->Object().SetWorldPosition({stand.x - (place - 0.5f) * width, stand.y + high, eye.z});
}

// One wants to see the shoes: on low screens they stand beside the button.
void CharacterCustomisationController::FitToScreen() {
    constexpr float Lowest = 700;
    _screen = Engine::Canvas::Screen();
    StepBack();
    const Engine::Vector2 size = _screen / Engine::Canvas::UsualScale();
    auto* const panel = MenuPanelController::GetOpenMenuPanelOfType<CharacterCustomisationPanel>();
    if (panel) panel->plate->SetAnchors({0, 0}, {PanelWidth(), 1});
    const Engine::Object* const button = panel && size.y < Lowest ? &panel->confirmButton->Object() : nullptr;
    const float covered = button ? (button->Rectangle().Width - button->Placement().Position.x) / size.x : 0;
    for (const GenderStandCamGroup& group : bathroomGenderSelectGroups)
        if (group.StandTransform->IsActiveSelf()) PlaceBesidePanel(group, _usualField, covered);
}

void CharacterCustomisationController::LateUpdate() {
    if (_sequenceTriggered && _screen != Engine::Canvas::Screen()) FitToScreen();
}

// Of what they wear, on the screen.
static Engine::Vector2 WhereWorn(CharacterTraitType type) {
    constexpr float Head = 15, Chest = 9, Knees = 4, Feet = 1;
    const float height = type == CharacterTraitType::Clothes ? Chest
                         : type == CharacterTraitType::Pants ? Knees
                         : type == CharacterTraitType::Shoes ? Feet
                                                             : Head;
    return Engine::Vector2(
        Eye().mainCamera->WorldToScreenPoint(Player().Object().WorldPosition() + Vector3(0, height, 0)));
}

// The player's figure tries on everything at once, and so does the one in the mirror.
void CharacterCustomisationController::Dress(GenderType gender) {
    const GenderStandCamGroup& group = GroupOf(gender);
    Player().SetDestination(group.FacesLeft, group.StandTransform->WorldPosition());
    TakeCamera(*group.VCam);
    LobbySceneUIController::Current()->SetChatDisplay(false, false);

    const std::shared_ptr<ORVSharedUser> user = Players().CurrentUser();
    const bool isAsBefore = user->CharacterLookJson && user->GenderType == gender;
    _charLookJson = isAsBefore ? std::make_shared<CharacterLookJson>(*user->CharacterLookJson)
                               : std::make_shared<CharacterLookJson>();
    GameScreen::Current()->OpenMenuPanel<CharacterCustomisationPanel>([&](CharacterCustomisationPanel& panel) {
        panel.ConfirmPressDel = [this, gender, panel = Handle<CharacterCustomisationPanel>(&panel)] {
            _request = Save(panel, gender);
        };
        panel.BackPressDel = [this, panel = Handle<CharacterCustomisationPanel>(&panel)] {
            if (_request.IsRunning()) return;
            panel->CloseMenu();
            BackToGenderSelect();
        };
        panel.WhereWorn = WhereWorn;
        panel.InitPanel(gender, _charLookJson, !isAsBefore, [this, image = group.Mirror] {
            Player().CharacterAtlasController()->InitCharacter(*_charLookJson);
            image->Show(*_charLookJson);
        });
    });
    FitToScreen();
}

// What was not saved is taken off again.
Engine::Routine CharacterCustomisationController::BackToGenderSelect() {
    constexpr double Breath = 1;
    TakeCamera(*bathroomVCam);
    LobbySceneUIController::Current()->SetChatDisplay(true, false);
    ShowMirrors();
    co_await Engine::Wait(Breath);
    Player().ShowLook();
    Player().SetDestination(false, enterStandTransform->WorldPosition());
}

Engine::Routine CharacterCustomisationController::Save(Handle<CharacterCustomisationPanel> panel, GenderType gender) {
    panel->confirmButton->SetInteractable(false);
    const auto look = std::make_shared<CharacterLookJson>(*_charLookJson);  // what is tried on meanwhile does not count
    const bool isSaved = (co_await UpdateCharacter(look, gender)).IsSuccess;
    if (!panel) co_return;
    panel->confirmButton->SetInteractable(true);
    if (!isSaved) co_return;
    Player().CharacterModel()->CharacterLookJson = look;
    Player().ShowLook();
    Players().SendCharacterLooks(look, gender);
    panel->CloseMenu();
    GroupOf(gender).Mirror->Salute();
    Finish();
}

// ---- Out ----

// The hall has the player again.
void CharacterCustomisationController::PlayerExitCustomisation() {
    TakeCamera(*_oldSceneVirtualCamera);
    Eye().PanMode = true;
    LobbySceneController::Instance()->OnCharacterCustomisationEnd();
    Players().UpdatePlayerPosition = true;
    Player().SetDialogueControllerEnable(true);
    _sequenceTriggered = false;
}

// The way in, backwards. The figure steps out of the door when the eye is there.
Engine::Routine CharacterCustomisationController::PlayerExitBathroom(Handle<GenderSelectPanel> panel) {
    constexpr double Breath = 1, Way = 1;
    panel->EnableButtons(false);
    co_await Engine::Wait(Breath);
    if (panel) panel->CloseMenu();
    Engine::Object& eye = bathroomVCam->Object();
    const Engine::Quaternion inside = eye.WorldRotation(), hall = _oldSceneVirtualCamera->Object().WorldRotation();
    const auto fly = [this, &eye, inside, hall](float way) {
        const Vector3 door = zone->Object().WorldPosition() - Vector3(0, 10, 14);  // before what feels the player
        if (way < Wall && Player().Object().WorldPosition().z > door.z + 1) Player().TeleportToDestination(true, door);
        UpdateCameraDolly(way);
        eye.SetWorldRotation(glm::slerp(hall, inside, way));
    };
    co_await Tween::Value(1, 0, Way, fly, &eye);
    PlayerExitCustomisation();
    eye.SetWorldRotation(inside);
    LobbySceneUIController::Current()->UpdateUIBasedOnBoardingPhase(true);
    Player().SetDestination(true, playerExitStandTransform->WorldPosition());
}

// Steam hides how whoever has dressed comes out.
Engine::Routine CharacterCustomisationController::Finish() {
    const auto steam = [this](float from, float to) {
        return Tween::Value(
            from, to, fadeAnimationTime, [this](float alpha) { fadeCanvasGroup->SetAlpha(alpha); }, &Object());
    };
    LobbySceneUIController& screen = *LobbySceneUIController::Current();
    screen.ShowWayToBathroom(false);
    fadeCanvasGroup->Object().SetActive(true);
    co_await steam(0, 1);

    Eye().CutOnce();
    PlayerExitCustomisation();
    screen.SetChatDisplay(true, false);
    // Who has just become presentable stands before the gates.
    const bool isNextStep = screen.CurrentTutorialPhase() == OnBoardingPhase::CharacterCustomisation;
    Player().TeleportToDestination(false, isNextStep ? Vector3(-45, 0, 0) : playerExitStandTransform->WorldPosition());
    if (isNextStep) Eye().ResetCameraToStart();
    else screen.UpdateUIBasedOnBoardingPhase(true);
    co_await steam(1, 0);
    fadeCanvasGroup->Object().SetActive(false);
    if (!isNextStep) co_return;
    screen.tutorialPanelController->Object().SetActive(true);
    screen.tutorialPanelController->NextOnBoardingPhase();
}

}  // namespace Orvane2
