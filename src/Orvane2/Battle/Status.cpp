#include "Orvane2/Battle/Status.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "Core/Numbers.h"
#include "Engine/Text/AsTyped.h"
#include "Engine/World.h"
#include "Orvane2/Battle/BattleSceneController.h"
#include "Orvane2/Characters/CharacterHead.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Extensions/StringHelper.h"

namespace Orvane2 {

using SharedModel::Translate;

DESCRIBE_COMPONENT(BattleCaptain, Engine::Component)
    MEMBERS(isEnemy, captain, nameText)
END

DESCRIBE_COMPONENT(ShipStatus, Engine::Component)
    MEMBERS(isEnemy, hullText, mostHullText, shieldText, evasionText, hullBar, defence, shieldBar, lowHpEffect)
END

DESCRIBE_COMPONENT(LowHpEffectController, Engine::Component)
    MEMBERS(minHpPercent, maxHpPercent, lowHpEffect)
END

DESCRIBE_COMPONENT(BattleClock, Engine::Component)
    MEMBERS(timeText, fuse)
END

static const SharedModel::GamePlayer& Side(bool isEnemy) {
    const BattleSceneController& scene = *BattleSceneController::Instance();
    return isEnemy ? scene.CurrentEnemyPlayer() : scene.CurrentUserPlayer();
}

void BattleCaptain::OnStart() {
    ShowName();
    captain->Show(LeaderOf(*Side(isEnemy).Ship()));
}

void BattleCaptain::Update() {
    const bool isAway = isEnemy && BattleSceneController::Instance()->IsOpponentAway();
    if (std::exchange(_isAway, isAway) != isAway) ShowName();
}

void BattleCaptain::ShowName() {
    const SharedModel::GamePlayer& player = Side(isEnemy);
    // The record of a battle cuts long names.
    const Core::Text name = player.User() ? player.User()->UserName : player.UserName();
    nameText->SetText(_isAway ? Translate("Connection lost")
                              : Engine::AsTyped(TenvoEngine::GetUserNameNoNumber(name.Value())));
}

// ---- A ship ----

// Hundredths, as players read them: whoever has something left never reads 0.
static std::string Points(double hundredths) { return Core::FormatNumber(std::ceil(hundredths / 10) / 10, "0.#"); }

void ShipStatus::OnStart() {
    constexpr float Notches = 10;
    _ship = Side(isEnemy).Ship();
    hullBar->SetMAXPoints(Notches);
    shieldBar->SetFillAmount(0);
    defence->SetActive(_ship->MaxShieldPure() > 0);
    mostHullText->SetText(Core::FormatText(Translate("/ {0} HP"), _ship->FullHp()));
}

void ShipStatus::Update() {
    ShowHull();
    const int frame = BattleSceneController::Instance()->GameState().FrameNumber;
    if (std::exchange(_frame, frame) != frame && frame > 0) ShowDefence();  // the first one reckons it
}

// What was lost just now stays to be seen for a moment.
void ShipStatus::ShowHull() {
    constexpr double TimeOfAll = 3;
    // A ship counts whole points until the first frame has run.
    const bool hasBegun = BattleSceneController::Instance()->GameState().FrameNumber > 0;
    const double hull = std::max(hasBegun ? _ship->Hp : _ship->Hp * 100, 0.0), most = std::max(_ship->MaxHp(), 1.0);
    const auto points = [&](double hundredths) { return static_cast<float>(hundredths / most) * hullBar->MAXPoints(); };
    if (hull != _hull) {
        _lost += _hull < 0 ? 0 : std::max(_hull - hull, 0.0);
        _hull = hull;
        hullText->SetText(Points(hull));
        hullBar->SetPoint(points(hull));
        if (hull <= 0) _lost = 0;  // the bar is empty at once
        if (lowHpEffect) lowHpEffect->UpdateHp(static_cast<float>(hull / most));
    } else if (_lost <= 0) return;
    _lost = std::max(_lost - most * Engine::World::Current().FrameTime() / TimeOfAll, 0.0);
    hullBar->SetDamages(points(_lost));
}

void ShipStatus::ShowDefence() {
    evasionText->SetText(Core::FormatText(Translate("Evasion {0}%"), _ship->TotalEvadePercentage()));
    const double shield = std::max(_ship->Shield, 0.0);
    if (std::exchange(_shield, shield) == shield) return;
    shieldText->SetText(Core::FormatText(Translate("Shield {0}"), Points(shield)));
    shieldBar->SetFillAmount(static_cast<float>(shield / std::max(_ship->MaxShieldPure(), 1.0)));
}

// The less is left, the further in it reaches.
void LowHpEffectController::UpdateHp(float part) {
    static const Engine::ShaderProperty borderWidth("_BorderWidth");
    const float widest = Object().Rectangle().Height / 4, place = (part - minHpPercent) / (maxHpPercent - minHpPercent);
    const bool isLow = place > 0 && place <= 1;
    Object().SetActive(isLow);
    if (isLow) _material->Values.Set(borderWidth, Engine::Vector4(Engine::Lerp(widest, widest / 2, place)));
}

void LowHpEffectController::OnEnable() { _since = Engine::World::Current().Time(); }

// The recorded display stays as it is: only its material changes.
void LowHpEffectController::Update() {
    constexpr double Breath = 2;
    const double part = (Engine::World::Current().Time() - _since) / Breath;
    _material->Color.A = static_cast<float>(0.5 + 0.5 * std::cos(part * 2 * std::numbers::pi));
}

// ---- The time ----

void BattleClock::Update() {
    const float left = BattleSceneController::Instance()->BattleFrameHandler().BattleTimer();
    const int seconds = static_cast<int>(left);
    if (std::exchange(_seconds, seconds) == seconds) return;
    timeText->SetText(
        SharedModel::DateTimeHelper::ToReadableDateString(seconds, {.FullDate = true, .UseAcronyms = true}));
    const float all = static_cast<float>(BattleSceneController::Instance()->GameState().MaxFrameLimit()) /
                      SharedModel::FramesPerSecond;
    fuse->SetAnchors({0, 0}, {std::clamp(left / all, 0.0f, 1.0f), 1});
}

}  // namespace Orvane2
