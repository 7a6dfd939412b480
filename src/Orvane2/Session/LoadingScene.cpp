/*
 * Turns the connection's events into what the loading screen shows, and picks the scene that
 * follows. Progress and phase events only change widgets, while the end of loading leads to a
 * battle or to the main scene, and a new account goes to the lobby. The subscriptions lie in
 * _listening, which OnDisable clears, so callbacks that hold this screen end with it. The title
 * animation reads the feature flags once at the start; flags fetched later change only the
 * server's name.
 */
#include "Orvane2/Session/LoadingScene.h"

#include "Engine/Render/Pictures.h"
#include "Orvane2/Api/BattleOperations.h"
#include "Orvane2/Api/ResourceEvents.h"
#include "Orvane2/Assets/AssetConfig.h"
#include "Orvane2/Assets/AssetPackConfig.h"
#include "Orvane2/Session/Configuration.h"
#include "Orvane2/Session/ConnectionController.h"
#include "Orvane2/Session/FeatureManager.h"

namespace Orvane2 {

using Engine::Tween;

DESCRIBE_COMPONENT(LoadingSceneController, GameScene)
END

DESCRIBE_COMPONENT(LoadingSceneUIController, GameScreen)
    MEMBERS(barFill, debugText, apiDebugText, newTitleObject, loadingBarCanvasGroup, scrollingBackground, startZoomIn,
            zoomTime)
    ACTION(OnClearAssetCacheClick)
END

void LoadingSceneController::OnStart() {
    UserResourcesTracker resources(DataController::Instance()->Ship());
    LogUserResourceChange("loaded_loading_scene", resources);
}

void LoadingSceneUIController::UpdateDebugText(std::string_view phase) {
    debugText->SetText("Phase: " + std::string(phase));
}

void LoadingSceneUIController::UpdateAPIDebugText(std::string_view server) {
    apiDebugText->SetText("API: " + std::string(server));
}

// Whoever left a battle comes back to it first.
static Engine::Routine EnterGame() {
    // The id is taken out before the join is awaited, so a battle that can't be joined leads to
    // MainScene and isn't tried again at the next load unless the id is set anew.
    const std::optional<int> battle = std::exchange(DataController::Instance()->OpenBattleId, {});
    if (!battle || !co_await JoinBattle(*battle)) LoadGameScene("MainScene");
}

void LoadingSceneUIController::OnEnable() {
    ConnectionController& connection = *ConnectionController::Instance();
    const auto listen = [this](auto& event, auto callback) { _listening.emplace_back(event, std::move(callback)); };
    listen(connection.LoadProgressedDelegate, [this](float part) { barFill->SetFillPercentage(part); });
    listen(connection.PhaseChangedDelegate, [this](std::string_view phase) { UpdateDebugText(phase); });
    listen(connection.LoadCompleteDelegate, [] { EnterGame(); });
    listen(connection.NewAccountDelegate,
           [] { AssetPackController::Instance()->LoadScene(ConfigAsset<AssetConfig>().LobbySceneAsset); });
    listen(FeatureManager::onFeatureManagerFetched, [this] { OnFeatureManagerFetched(); });
}

void LoadingSceneUIController::OnStart() {
    StartTitleScreenAnimation();
    // Called by hand as well as by the event, so that the server's name is there from the start
    // and doesn't depend on when the flags arrive.
    OnFeatureManagerFetched();
}

void LoadingSceneUIController::OnFeatureManagerFetched() {
    UpdateAPIDebugText(Core::EnumName(Configuration::CurrentServer()));
}

// Whoever is soon on board sees no bar at all.
void LoadingSceneUIController::StartTitleScreenAnimation() {
    const bool isSimple = FeatureManager::Flags.ShowSimpleLoadingScreen;
    newTitleObject->SetActive(isSimple);
    scrollingBackground->Object().SetActive(isSimple);
    const auto show = [group = loadingBarCanvasGroup](float alpha) {
        group->SetAlpha(alpha);
        group->BlocksTouches = alpha > 0;  // its buttons are there once they can be seen
    };
    // The tween below is delayed, so the group's first state must be set here: hidden and without
    // touches on the simple screen, fully shown on the other.
    show(isSimple ? 0 : 1);
    if (!isSimple) return;
    Tween::Value(0, 1, 0.1, show, &Object()).Delay(2);

    // Drawn once: a picture that follows its size would be drawn anew in every frame.
    Engine::Image& background = *scrollingBackground;
    // With a screen 1000 wide and a startZoomIn of 1.3, the picture is looked up for a width of
    // 1300, which matches the scale that the zoom starts from before it shrinks to 1.
    background.SetSprite(Engine::Pictures::Find(background.Picture(), {Engine::Canvas::Screen().x * startZoomIn, 0}));
    background.Object().SetScale(Engine::Vector3(startZoomIn));
    Tween::Scale(background.Object(), Engine::Vector3(1), zoomTime).Ease(Engine::Easing::In);
}

void LoadingSceneUIController::OnClearAssetCacheClick() {
    Configuration::DeleteDesignDirectory();
    AssetPackConfig::ClearCache();
    ConnectionController::Instance()->RestartAtOnce();
}

}  // namespace Orvane2
