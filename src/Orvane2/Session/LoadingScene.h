#pragma once
#include "Orvane2/Session/GameScene.h"
#include "TenvoEngine/Widgets/Bars.h"

namespace Orvane2 {

class LoadingSceneController : public GameScene {
public:
    void OnStart() override;
    COMPONENT
};

// The first thing that a player sees, and what every restart returns to: how far the game is on its way, and the way on
// into the next scene.
class LoadingSceneUIController : public GameScreen {
public:
    Engine::Handle<TenvoEngine::BarFill> barFill;
    Engine::Handle<Engine::Label> debugText, apiDebugText;
    Engine::Handle<Engine::Object> newTitleObject;
    Engine::Handle<Engine::CanvasGroup> loadingBarCanvasGroup;
    Engine::Handle<Engine::Image> scrollingBackground;
    float startZoomIn = 1.3f;
    float zoomTime = 120;

    void UpdateDebugText(std::string_view phase);
    void UpdateAPIDebugText(std::string_view server);
    void OnClearAssetCacheClick();

    void OnEnable() override;
    void OnStart() override;
    void OnDisable() override { _listening.clear(); }
    COMPONENT

private:
    void StartTitleScreenAnimation();
    void OnFeatureManagerFetched();
    std::vector<Core::Subscription> _listening;
};

}  // namespace Orvane2
