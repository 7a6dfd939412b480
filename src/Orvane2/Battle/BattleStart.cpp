#include "Orvane2/Battle/BattleStart.h"

#include <algorithm>

#include "Engine/Canvas/Canvas.h"
#include "Engine/Stage/LayeredPicture.h"
#include "Orvane2/Battle/BattleSceneUIController.h"
#include "Orvane2/Ships/ShipBaseEntity.h"
#include "SharedModel/ModelServices.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(BattleStart, Engine::Component)
    MEMBERS(cover, title)
END

void DrawForBattle(const ShipBaseEntity& ship) {
    const Engine::Vector2 parts = Engine::Canvas::Screen() / ship.HullFrame().Size();
    for (const auto& picture : ship.Object().GetAllInChildren<Engine::LayeredPicture>(true))
        if (!picture->Picture().IsNullOrEmpty())
            Engine::Drawing::Find(picture->Picture(), Engine::Drawing::Parts::Groups)->At(std::min(parts.x, parts.y));
}

void BattleStart::OnStart() {
    BattleSceneUIController::Instance()->hud->SetAlpha(0);
    BattleSceneController& scene = *BattleSceneController::Instance();
    scene.ShipsShown.Add([this] { Open(); });
    if (scene.IsDuel()) title->SetText(SharedModel::Translate("Waiting for your opponent..."));
}

// The display is there when the shields rise.
Engine::Routine BattleStart::Open() {
    constexpr double CoverTime = 0.2, DisplayTime = 0.5;
    Engine::CanvasGroup& hud = *BattleSceneUIController::Instance()->hud;
    Engine::Tween::Value(
        0, 1, DisplayTime, [&hud](float alpha) { hud.SetAlpha(alpha); }, &hud.Object());
    Engine::Tween fade = Engine::Tween::Value(
        1, 0, CoverTime, [this](float alpha) { cover->SetAlpha(alpha); }, &Object());
    co_await fade;
    Object().SetActive(false);
}

}  // namespace Orvane2
