#include "Orvane2/Battle/Status.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "Engine/Text/AsTyped.h"
#include "Engine/World.h"
#include "Orvane2/Battle/BattleSceneController.h"
#include "Orvane2/Characters/CharacterHead.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Extensions/StringHelper.h"

namespace Orvane2 {

using SharedModel::Translate;

DESCRIBE_COMPONENT(BattleCaptain, Engine::Component)
    MEMBERS(isEnemy, captain, nameText)
END

DESCRIBE_COMPONENT(ShipStatus, Engine::Component)
    MEMBERS(isEnemy, hullText, mostHullText, shieldText, evasionText, hullBar, shieldBar)
END

DESCRIBE_COMPONENT(BattleClock, Engine::Component)
    MEMBERS(timeText, fuse)
END

static const SharedModel::GamePlayer& Side(bool isEnemy) {
    const BattleSceneController& scene = *BattleSceneController::Instance();
    return isEnemy ? scene.CurrentEnemyPlayer() : scene.CurrentUserPlayer();
}

void BattleCaptain::OnStart() {
    const SharedModel::GamePlayer& player = Side(isEnemy);
    nameText->SetText(Engine::AsTyped(TenvoEngine::GetUserNameNoNumber(player.UserName().Value())));
    captain->Show(LeaderOf(*player.Ship()));
}

// ---- A ship ----

// Hundredths, as players read them: whoever has something left never reads 0.
static std::string Points(double hundredths) { return fmt::format("{}", std::ceil(hundredths / 10) / 10); }

void ShipStatus::OnStart() {
    constexpr float Notches = 10;
    _ship = Side(isEnemy).Ship();
    hullBar->SetMAXPoints(Notches);
    mostHullText->SetText(Core::FormatText(Translate("/ {0} HP"), _ship->FullHp()));
}

void ShipStatus::Update() {
    ShowHull();
    const int frame = BattleSceneController::Instance()->GameState().FrameNumber;
    if (std::exchange(_frame, frame) != frame) ShowDefence();
}

// What was lost just now stays to be seen for a moment.
void ShipStatus::ShowHull() {
    constexpr double TimeOfAll = 3;
    const double hull = std::max(_ship->Hp, 0.0), most = std::max(_ship->MaxHp(), 1.0);
    const auto points = [&](double hundredths) {
        return static_cast<float>(hundredths / most) * hullBar->MAXPoints();
    };
    if (hull != _hull) {
        _lost += _hull < 0 ? 0 : std::max(_hull - hull, 0.0);
        _hull = hull;
        hullText->SetText(Points(hull));
        hullBar->SetPoint(points(hull));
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

// ---- The time ----

void BattleClock::Update() {
    const float left = BattleSceneController::Instance()->BattleFrameHandler().BattleTimer();
    const int seconds = static_cast<int>(std::ceil(left));
    if (std::exchange(_seconds, seconds) == seconds) return;
    timeText->SetText(
        SharedModel::DateTimeHelper::ToReadableDateString(seconds, {.FullDate = true, .UseAcronyms = true}));
    const float all = static_cast<float>(BattleSceneController::Instance()->GameState().MaxFrameLimit()) /
                      SharedModel::FramesPerSecond;
    fuse->SetAnchors({0, 0}, {std::clamp(left / all, 0.0f, 1.0f), 1});
}

}  // namespace Orvane2
