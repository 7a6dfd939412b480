#include "Orvane2/Lobby/CharacterDrawScene.h"

#include "Engine/Physics/Physics.h"
#include "Engine/Schedule.h"
#include "Engine/World.h"
#include "Orvane2/Alerts/GameAlerts.h"
#include "Orvane2/Api/CrewOperations.h"
#include "Orvane2/Api/ResourceEvents.h"
#include "Orvane2/Assets/AssetConfig.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Characters/CharacterController.h"
#include "Orvane2/Crew/CharacterStatsPanel.h"
#include "Orvane2/Deeds/Questions.h"
#include "Orvane2/Helpers/GuideRequireObject.h"
#include "Orvane2/Lobby/DrinkMenu.h"
#include "Orvane2/Lobby/FirstSight.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Services/Sounds.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Helpers/DrawHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/DrawDesign.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Panels/MenuPanelController.h"

namespace Orvane2 {

using Engine::Handle, Engine::Routine, Engine::Vector3;
using SharedModel::Character, SharedModel::DrawDesign, SharedModel::DrawHelper;
using TenvoEngine::GameSceneController, TenvoEngine::MenuPanelController;

DESCRIBE_COMPONENT(CharacterDrawSceneLoader, Engine::Component)
END
DESCRIBE_COMPONENT(CharacterDrawSceneController, GameScene)
    MEMBERS(camController, loader, lampTime, suspenseTime, drawnCharacterRevealTime, characterShipMoveDelayTime)
    MEMBERS(charactersInitialWaitTime, charactersAttackTime, characterVictoryTime)
END
DESCRIBE_COMPONENT(CharacterDrawUIController, GameScreen)
    MEMBERS(resourcePanel, characterDrawStatsStandScreen, doorView, curtain)
END

Engine::Operation<CharacterDrawStage*> CharacterDrawSceneLoader::Load() {
    const auto room = co_await LoadAssetByAssetDesign<Model>(ConfigAsset<AssetConfig>().CharacterDrawSceneAsset);
    co_return PlaceIn(Object(), *room).GetInChildren<CharacterDrawStage>();
}

CharacterDrawSceneController* CharacterDrawSceneController::Instance() {
    return dynamic_cast<CharacterDrawSceneController*>(GameSceneController::CurrentSceneController());
}

Routine CharacterDrawSceneController::Moment(double seconds) {
    const double end = Engine::World::Current().Time() + seconds;
    co_await Engine::Until([end] {
        return Engine::World::Current().Time() >= end ||
               std::ranges::any_of(Engine::Input::Events(), [](const Engine::InputEvent& event) {
                   return event.What == Engine::InputEvent::Kind::PointerDown && Engine::Input::IsMainPointer(event);
               });
    });
}

// ---- At the counter ----

Routine CharacterDrawSceneController::Open() {
    camController->SetCurrentStateCam(SceneState::ZoomIn);
    _stage = co_await loader->Load();
    if (!_stage) {
        co_await TenvoEngine::AlertController::ShowErrorAlert("Loading Scene Error", "Scene assets are corrupted.");
        LoadNextScene("MainScene");
        co_return;
    }
    co_await SceneDrawn();
    CharacterDrawUIController::Instance()->RaiseCurtain();
    _course = ServeDrinks();
}

// Whoever is still at the door goes when the eye is half-way.
Routine CharacterDrawSceneController::ServeDrinks() {
    const double half = camController->BlendTime() / 2;
    camController->SetCurrentStateCam(SceneState::Bartender);
    _stage->SetDoorOpen(false);
    co_await Engine::Wait(half);
    DestroyCurrentCharacters();
    co_await Engine::Wait(half - 0.1);
    _stage->LightLamps(0);
    _stage->ClearCounter();
    GameScreen::Current()->OpenMenuPanel<CharacterDrawDrinkMenuPanel>();
}

Engine::Operation<bool> CharacterDrawSceneController::DrawCharacter(const DrawDesign& draw, Engine::Vector2 from,
                                                                    std::function<void()> paid) {
    const SharedModel::Ship& ship = PlayersShip();
    if (const SharedModel::ResearchDesign* const missing = DrawHelper::MissingResearch(ship, draw)) {
        ShowRequireResearchAlert(*missing);
        co_return false;
    }
    const SharedModel::PurchaseResult purchase =
        co_await Deeds::PrePurchase(DrawHelper::CalculateCost(ship, draw), false);
    if (!purchase.IsSuccess) co_return false;
    if (paid) paid();
    std::vector<int> reservations = Deeds::Reserve(purchase);
    LogShipEvent("recruit_crew");  // the draw that succeeds is reported once more, with its cost
    if (_presented) {              // they make room first
        co_await SeeOff();
        if (_presented) _presented->Object().Destroy();
    }
    std::set<int> crew;
    for (const std::shared_ptr<Character>& member : SharedModel::Each(PlayersShip().Characters))
        crew.insert(member->Id);
    const auto answer = co_await Orvane2::DrawCharacter(draw.Id, SharedModel::DateTimeHelper::UtcNow().ToLocal(),
                                                        std::move(reservations), purchase.UseConversion);
    if (!answer.IsSuccess || !answer.Response->Character) co_return false;
    _previousDraw = &draw;
    const bool isKnown = crew.contains(answer.Response->Character->Id);
    _isWithoutBed = !isKnown && !answer.Response->AssignedRoomLayout;
    _stage->Serve(draw, mainCamera->ScreenPointToRay(from));
    _course.Stop();
    _course = Receive(answer.Response->Character, isKnown);
    co_return true;
}

// ---- At the door ----

// They look where they go on the screen.
static void Walk(CharacterEntityDraw& figure, Vector3 target) {
    const auto seen = [](Vector3 place) { return GameScene::Current()->mainCamera->WorldToScreenPoint(place).x; };
    figure.SetDestination(seen(target) <= seen(figure.Object().WorldPosition()), target);
}

CharacterEntityDraw& CharacterDrawSceneController::Spawn(Person person, const Engine::Object& place) {
    auto& figure = dynamic_cast<CharacterEntityDraw&>(CharacterController::InitCharacter(
        CharacterEntityType::DrawSceneCharacter, std::move(person), *_stage->characterContainer));
    figure.navMeshAgent->Warp(place.WorldPosition());
    return figure;
}

// To the ship. Who has just taught stays where they lie.
Routine CharacterDrawSceneController::SeeOff() {
    constexpr double Farewell = 1, WalkingTime = 1;
    co_await Engine::Wait(Farewell);
    if (_presented) Walk(*_presented, _stage->hireTransform->WorldPosition());
    co_await Engine::Wait(WalkingTime);
}

void CharacterDrawSceneController::DestroyCurrentCharacters() {
    for (const auto& figure : {_drawnCharacterEntity, _shipCharacterEntity})
        if (figure) figure->Object().Destroy();
}

// First comes the shadow, then a lamp for each star that they can ever have.
Routine CharacterDrawSceneController::Receive(Person guest, bool isKnown) {
    MenuPanelController::CloseAllMenuPanels();
    camController->SetCurrentStateCam(SceneState::CharacterDraw);
    _stage->SetDoorOpen(false);
    _stage->LightLamps(0);
    DestroyCurrentCharacters();
    Person shown = guest;
    if (isKnown) {  // the answer has the one who learns; who teaches only is of the same kind
        shown = std::make_shared<Character>(*guest);
        shown->CharacterLookJson = nullptr;
    }
    _drawnCharacterEntity = &Spawn(shown, *_stage->spawnTransform);
    _stage->CastShadow(*_drawnCharacterEntity);
    co_await Moment(camController->BlendTime());
    for (int lamp = 1; lamp <= guest->Design().GetMaximumStar(); ++lamp) {
        _stage->LightLamps(lamp);
        co_await Moment(lampTime);
    }
    co_await Moment(suspenseTime);
    _stage->SetDoorOpen(true);
    _stage->StepIntoTheLight(*_drawnCharacterEntity);
    co_await Engine::Wait(drawnCharacterRevealTime);
    _course = isKnown ? Teach(guest) : Present(guest, _drawnCharacterEntity, false);
}

// What looks like a fight is a lesson. The lamps show what the one who learns has by then.
Routine CharacterDrawSceneController::Teach(Person member) {
    CharacterEntityDraw& teacher = *_drawnCharacterEntity;
    CharacterEntityDraw& pupil = Spawn(member, *_stage->hireTransform);
    _shipCharacterEntity = &pupil;
    _stage->LightLamps(member->Stars - 1);
    Walk(teacher, _stage->drawnCharacterStand->WorldPosition());
    co_await Engine::Wait(characterShipMoveDelayTime);
    pupil.SetDestination(true, _stage->shipCharacterStand->WorldPosition());
    co_await Engine::Wait(charactersInitialWaitTime);

    Walk(pupil, _stage->drawnCharacterStand->WorldPosition());
    for (CharacterEntityDraw* const fighter : {&teacher, &pupil}) {
        fighter->OverrideAnimations = true;
        fighter->UpdateCharacterAnimation(StateAnimationType::Attacking);
    }
    _stage->fightingDustCloudEffect->Play();
    co_await Engine::Wait(charactersAttackTime);

    _stage->fightingDustCloudEffect->Stop();
    for (CharacterEntityDraw* const fighter : {&teacher, &pupil}) fighter->navMeshAgent->Stop();
    pupil.UpdateState(CharacterState::LevelUp, {.AnimationLoop = false});
    pupil.AddCharacterAnimation(StateAnimationType::Idle);
    teacher.PlayCharacterDeathAnimation();
    teacher.EnableNavMesh(false);
    co_await Engine::Wait(characterVictoryTime);

    _stage->LightLamps(member->Stars);
    co_await pupil.PlayStarAnimation();
    pupil.OverrideAnimations = false;
    _course = Present(member, &pupil, true);
}

Routine CharacterDrawSceneController::Present(Person person, Handle<CharacterEntityDraw> figure, bool isKnown) {
    constexpr double PanelDelay = 0.5, DoorDelay = 1.5;
    constexpr float Sight = 1000;
    _presented = figure;
    const auto stand = ScreenBounds(*CharacterDrawUIController::Instance()->characterDrawStatsStandScreen).Center();
    const auto place =
        Engine::Physics::Cast(mainCamera->ScreenPointToRay(stand), Sight, Engine::LayerMask::Of({"Ground"}));
    if (place) Walk(*figure, place->Point);
    co_await Engine::Wait(PanelDelay);
    Others().Guide->PlayerActionIn(TutorialGuideActionType::SelectDrawDrink);
    GameScreen::Current()->OpenMenuPanel<CharacterStatsPanel>([&](CharacterStatsPanel& panel) {
        panel.AssignCharacter(person, *_previousDraw, isKnown);
        panel.noBed->SetActive(_isWithoutBed);
        panel.Accept = [this] {
            _course.Stop();
            _course = TakeAboard();
        };
        panel.DrawAgain = [this, panel = Handle<CharacterStatsPanel>(&panel)] { OrderAnother(panel); };
    });
    if (!isKnown)  // the door stays open behind a lesson
        Engine::Schedule::CallLater(DoorDelay, [this] { _stage->SetDoorOpen(false); }, {.Owner = &Object()});
}

Routine CharacterDrawSceneController::OrderAnother(Handle<CharacterStatsPanel> panel) {
    panel->SetButtonsInteractable(false);
    const bool hasCome =
        co_await DrawCharacter(*_previousDraw, mainCamera->WorldToScreenPoint(_stage->drinkPlace->WorldPosition()));
    if (!hasCome && panel) panel->SetButtonsInteractable(true);
}

Routine CharacterDrawSceneController::TakeAboard() {
    MenuPanelController::CloseAllMenuPanels();
    if (_presented) {
        camController->SetCurrentStateCam(SceneState::Accept);
        co_await SeeOff();
    }
    _course = ServeDrinks();
}

// ---- The display ----

CharacterDrawUIController* CharacterDrawUIController::Instance() {
    return dynamic_cast<CharacterDrawUIController*>(GameSceneController::CurrentUIController());
}

Routine CharacterDrawUIController::RaiseCurtain() {
    constexpr double Time = 0.3;
    co_await Engine::Tween::Value(1, 0, Time, [this](float alpha) { curtain->SetAlpha(alpha); }, &Object());
    curtain->Object().SetActive(false);
}

// However wide the screen is.
void CharacterDrawUIController::LateUpdate() {
    const Engine::Vector2 screen = Engine::Canvas::Screen();
    Engine::Object& view = doorView->Object();
    const Vector3 place = view.Placement().Position;
    const float height = -2 * place.z * std::tan(glm::radians(doorView->Lens.FieldOfView) / 2);
    const float part = 0.5f - ScreenBounds(*characterDrawStatsStandScreen).Center().x / screen.x;
    const Vector3 wanted(part * height * screen.x / screen.y, place.y, place.z);
    if (place != wanted) view.SetPosition(wanted);
}

void CharacterDrawUIController::UIMenuVisible(bool isVisible, TenvoEngine::UIEvent event,
                                              TenvoEngine::MenuPanel* panel) {
    GameScreen::UIMenuVisible(isVisible, event, panel);
    resourcePanel->SetActive(!panel || !(panel->ShouldHideResourcePanel || panel->IsFullScreen));  // also behind it
}

}  // namespace Orvane2
