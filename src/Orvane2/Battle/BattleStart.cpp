#include "Orvane2/Battle/BattleStart.h"

#include <algorithm>
#include <cmath>
#include <glm/trigonometric.hpp>

#include "Engine/Canvas/Canvas.h"
#include "Engine/Stage/LayeredPicture.h"
#include "Orvane2/Battle/BattleSceneUIController.h"
#include "Orvane2/Effects/GlitchEffectController.h"
#include "Orvane2/Ships/ShipBattleEntity.h"
#include "SharedModel/ModelServices.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(BattleStart, Engine::Component)
    MEMBERS(cover, title, startTextEffectController, ownBow, otherBow)
END

void DrawForBattle(const ShipBaseEntity& ship) {
    const Engine::Vector2 parts = Engine::Canvas::Screen() / ship.HullFrame().Size();
    for (const auto& picture : ship.Object().GetAllInChildren<Engine::LayeredPicture>(true))
        if (!picture->Picture().IsNullOrEmpty())
            Engine::Drawing::Find(picture->Picture(), Engine::Drawing::Parts::Groups)->At(std::min(parts.x, parts.y));
}

// As large as the hull is high, but where the picture is narrow, from farther away: one would see its lantern alone.
static void LookAtBow(const ShipBaseEntity& ship, Engine::Camera& camera, float before) {
    constexpr float Narrow = 0.6f;
    const Engine::Rectangle& hull = ship.HullFrame();
    const Engine::Vector2 screen = camera.PixelRectangle().Size();
    const float aspect = screen.x / screen.y;
    const float half = hull.Height / 2 * std::max(Narrow / aspect, 1.0f), toSide = half * aspect;
    const Engine::Vector3 middle = ship.Object().ToWorld({hull.Max().x - toSide + before, hull.Center().y, 0});
    const float distance = half / std::tan(glm::radians(camera.FieldOfView) / 2);
    camera.Object().SetWorldPosition(middle - Engine::Vector3(0, 0, distance));
}

void BattleStart::OnStart() {
    constexpr double MeetingTime = 0.8;
    Engine::Tween::Value(1, 0, MeetingTime, [this](float apart) { _apart = apart; }, &Object());
    BattleSceneUIController::Instance()->hud->SetAlpha(0);
    BattleSceneController& scene = *BattleSceneController::Instance();
    scene.mainCamera->SetEnabled(false);  // it would show the own ship once more, where the sky is not there yet
    scene.EverybodyCame.Add([this] { StartTextAnimation(); });
    scene.ShipsShown.Add([this] { Open(); });
    if (scene.HasBegun()) title->Object().SetActive(false);
    else if (scene.IsDuel()) title->SetText(SharedModel::Translate("Waiting for your opponent..."));
}

void BattleStart::Update() {
    constexpr float Between = 15, Way = 60;
    const BattleSceneController& scene = *BattleSceneController::Instance();
    LookAtBow(*scene.UserShip(), *ownBow, Between + Way * _apart);
    LookAtBow(*scene.EnemyShip(), *otherBow, Between + Way * _apart);
}

// The words flicker, and once more, until they are torn away to both sides.
Engine::Routine BattleStart::StartTextAnimation() {
    const bool isForHonour = BattleSceneController::Instance()->IsForHonour();
    title->SetText(SharedModel::Translate(isForHonour ? "For honour alone!" : "Battle stations!"));
    startTextEffectController->PlayGlitchRoundAni(0.2, 0.2);
    co_await Engine::Wait(0.6);
    co_await startTextEffectController->PlayGlitchAni(0.3);
    co_await Engine::Tween::Scale(title->Object(), {5, 0, 1}, 0.2).Ease(Engine::Easing::In);
    title->Object().SetActive(false);
}

// As the shields rise. The display comes in where the cover goes.
Engine::Routine BattleStart::Open() {
    constexpr double Delay = 0.5, FadeTime = 0.2;
    co_await Engine::Wait(Delay);
    for (const auto& bow : {ownBow, otherBow}) bow->Object().SetActive(false);
    BattleSceneController::Instance()->mainCamera->SetEnabled(true);
    Engine::CanvasGroup& hud = *BattleSceneUIController::Instance()->hud;
    const auto show = [this, &hud](float part) {
        hud.SetAlpha(part);
        cover->SetAlpha(1 - part);
    };
    co_await Engine::Tween::Value(0, 1, FadeTime, show, &Object());
    Object().SetActive(false);
}

}  // namespace Orvane2
