#include "Orvane2/Battle/Escape.h"

#include <fmt/format.h>

#include <algorithm>
#include <glm/geometric.hpp>

#include "Orvane2/Battle/BattleSceneUIController.h"
#include "Orvane2/Battle/BattleSceneView.h"
#include "Orvane2/Battle/BattleViews.h"
#include "Orvane2/Ships/Selection.h"
#include "Orvane2/Ships/ShipBattleEntity.h"
#include "Orvane2/Sound/SoundManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Alerts/AlertElements.h"

namespace Orvane2 {

using SharedModel::Translate;

DESCRIBE_COMPONENT(BattleFtlEscapeUi, Engine::Component)
    MEMBERS(ftlTitle, ftlSubTitle)
    ACTION(EscapeBtOnClick)
END

DESCRIBE_COMPONENT(EscapePvpEffect, Engine::Component)
    MEMBERS(particleSystem, maskImg)
END

DESCRIBE_COMPONENT(HyperCoreEscapeCountdown, Engine::Component)
    MEMBERS(canvasGroup, container, blackScreenMask, countDownRingRotate, countdownText, escapePvpEffect)
END

Engine::Pending<bool> AskInBattle(Core::Event<ResultPanelType>& battleEnded, std::string_view title,
                                  std::string_view description) {
    Engine::Handle<TenvoEngine::Alert> question;
    const Engine::Pending<bool> answer = TenvoEngine::AlertController::ShowBinaryDismissOptionAlert(
        [&](TenvoEngine::SimpleAlert& alert) {
            question = &alert;
            AddTitleElement(alert, Translate(title));
            AddDescriptionElement(alert, Translate(description));
        },
        TenvoEngine::AlertType::Normal, "Yes", "No");
    const auto hide = [question, answer] {
        if (question && !answer.IsComplete()) question->HideWithAnswer(false);
    };
    // A scene that begins anew does not know of it.
    const std::shared_ptr<void> withScene(nullptr, [hide](void*) { hide(); });
    battleEnded.Add([hide, withScene](ResultPanelType) { hide(); });
    return answer;
}

// ---- The button ----

void BattleFtlEscapeUi::OnStart() {
    const BattleSceneController& scene = *BattleSceneController::Instance();
    if (!scene.IsReplay()) _hyperspaceRoom = scene.CurrentUserPlayer().Ship()->HyperspaceRoom();
    Update();
}

bool BattleFtlEscapeUi::CanJump() const { return _hyperspaceRoom && _hyperspaceRoom->Manufactured > 0; }

void BattleFtlEscapeUi::SetLeaving(bool isLeaving) {
    _isLeaving = isLeaving;
    Object().Get<Engine::Button>()->SetInteractable(!isLeaving);
    if (isLeaving) ftlSubTitle->SetText(Translate(CanJump() ? "Escaping..." : "Forfeiting..."));
}

// The charges of a hyperspace room stand there as they change.
void BattleFtlEscapeUi::Update() {
    if (_isLeaving) return;
    ftlTitle->Object().SetActive(CanJump());
    ftlSubTitle->SetText(BattleSceneController::Instance()->IsReplay() ? Translate("Exit Replay")
                         : !CanJump()                                  ? Translate("Forfeit")
                                      : fmt::format("{}/{}", _hyperspaceRoom->Manufactured,
                                                    _hyperspaceRoom->Design().ManufactureCapacity));
}

Engine::Routine BattleFtlEscapeUi::Leave() {
    BattleSceneController& scene = *BattleSceneController::Instance();
    const bool jumps = CanJump();
    const bool isSure =
        scene.IsReplay() || co_await AskInBattle(scene.BattleEnded, jumps ? "Escape Battle?" : "Forfeit?",
                                                 jumps ? "Nothing on board has power until you are away. "
                                                         "Afterwards the Wind Organ is empty."
                                                       : "Are you sure you want to forfeit this battle?");
    if (!isSure) co_return;
    if (scene.IsReplay()) {
        scene.GoBackMainScene();
        co_return;
    }
    SetLeaving(true);
    scene.AddEscapeManualCommand();
    // Between players the order may get lost on its way.
    constexpr double Patience = 5;
    co_await Engine::Wait(Patience);
    if (scene.TakesOrders() && !scene.CurrentUserPlayer().IsProcessingEscape()) SetLeaving(false);
}

// ---- The jump ----

void EscapePvpEffect::UpdateEscapePvpEffect(bool isInProgress) {
    maskImg->SetActive(isInProgress);
    if (isInProgress) particleSystem->Play();
    else particleSystem->Stop();
}

Engine::Routine EscapePvpEffect::CountDown() {
    constexpr float Closer = 0.9f;
    constexpr double Time = 0.25;
    co_await Engine::Tween::Scale(*maskImg, Engine::Vector3(Closer), Time);
    co_await Engine::Tween::Scale(*maskImg, Engine::Vector3(1), Time).Ease(Engine::Easing::In);
}

void HyperCoreEscapeCountdown::OnStart() {
    BattleSceneController& scene = *BattleSceneController::Instance();
    scene.View().EscapeStarted.Add([this, &scene](const SharedModel::GamePlayer& player, int seconds) {
        if (ShipBattleEntity* const ship = scene.GetShipEntityByShipId(player.Ship()->Id)) Begin(*ship, seconds);
    });
    scene.View().EscapeProgressed.Add([this](int seconds) { Count(seconds); });
    // Also in its last second it may be shot down. Then it is there again, to break up.
    scene.BattleEnded.Add([this](ResultPanelType result) {
        _isBattleOver = true;
        _isDecided = result != ResultPanelType::Draw;
        if (_ship && _isDecided) _ship->Object().SetActive(true);
    });
}

// Where both ships flee, the one that is away first is shown.
void HyperCoreEscapeCountdown::Begin(ShipBattleEntity& ship, int seconds) {
    constexpr float Turns = 4, Dimmed = 0.5f;  // the wheel's speed at the end, in turns for each second
    const bool hasBegun = _ship != nullptr;
    if (hasBegun && seconds >= _timeLeft) return;
    _ship = &ship;
    _timeLeft = seconds;
    _speedStep = Turns * 360 / static_cast<float>(std::max(seconds, 1));
    countdownText->SetText(std::to_string(seconds));
    GameScreen::Part<BattleViews>()->WatchEscape(ship);
    if (hasBegun) return;
    Selection::Pick(nullptr);
    Engine::CanvasGroup& hud = *BattleSceneUIController::Instance()->hud;
    hud.IsInteractable = hud.BlocksTouches = false;
    hud.SetAlpha(std::min(hud.Alpha(), Dimmed));  // in a replay it may be hidden
    Jump();
}

// Where both flee in the same second, each of them counts it.
void HyperCoreEscapeCountdown::Count(int seconds) {
    constexpr float Beat = 1.3f;
    constexpr double BeatTime = 0.15;
    if (!_ship || seconds > _timeLeft || std::exchange(_lastCount, seconds) == seconds) return;
    _timeLeft = seconds;
    countdownText->SetText(std::to_string(seconds));
    Engine::Tween::Pulse(countdownText->Object(), Beat, BeatTime);
    countDownRingRotate->DegreesPerSecond += _speedStep;
    escapePvpEffect->CountDown();
}

Engine::Tween HyperCoreEscapeCountdown::Fade(float to) {
    constexpr double FadeTime = 0.35;
    return Engine::Tween::Value(
        canvasGroup->Alpha(), to, FadeTime, [this](float alpha) { canvasGroup->SetAlpha(alpha); }, &Object());
}

// A battle that is decided before the jump goes on as without it: a ship that was shot down breaks up. Where only its
// time is over, the ship is gone at once.
Engine::Routine HyperCoreEscapeCountdown::Jump() {
    constexpr double NightFalls = 1, NightLasts = 1;
    canvasGroup->Object().SetActive(true);
    if (auto* const sounds = SoundManager::Instance())
        sounds->PlaySoundWithFadeInOutDurationByKey("GxyWarpSpeed-short", _timeLeft + NightFalls, true, 0, 0,
                                                    canvasGroup->Object().Get<Engine::AudioSource>());
    escapePvpEffect->UpdateEscapePvpEffect(true);
    Fade(1);
    co_await Engine::Until([this] { return _timeLeft < 1 || _isBattleOver; });
    if (_timeLeft < 1) {
        container->SetActive(false);
        blackScreenMask->SetActive(true);
        const float reach = glm::length(Object().Rectangle().Size());
        co_await Engine::Tween::Size(*blackScreenMask, Engine::Vector2(reach), NightFalls);
        co_await Engine::Wait(NightLasts);
    }
    _ship->Object().SetActive(_isDecided);
    escapePvpEffect->UpdateEscapePvpEffect(false);
    co_await Fade(0);
    canvasGroup->Object().SetActive(false);
}

}  // namespace Orvane2
