#include "Orvane2/Session/GameScene.h"

#include <ranges>

#include "Orvane2/Session/ConnectionController.h"
#include "TenvoEngine/Panels/MenuPanelController.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using namespace TenvoEngine;

DESCRIBE_COMPONENT(GameScene, Engine::Component)
    MEMBERS(canvas, mainCamera)
END

DESCRIBE_COMPONENT(GameScreen, Engine::Component)
    MEMBERS(alertContainer, menuPanelContainer, menuPanelBlocker)
END

// Where the game begins anew, the player's records go: whoever taps their way home in that moment finds none there.
Engine::Pending<Engine::Handle<Engine::Object>> LoadGameScene(std::string_view name) {
    const auto* const connection = ConnectionController::Instance();
    if (connection && connection->IsRestarting() && name != "LoadingScene") {
        const Engine::Pending<Engine::Handle<Engine::Object>> never;
        never.GiveUp();
        return never;
    }
    return Engine::LoadSceneLater("../scenes/" + std::string(name));  // beside the templates
}

GameScene* GameScene::Current() { return dynamic_cast<GameScene*>(GameSceneController::CurrentSceneController()); }
GameScreen* GameScreen::Current() { return dynamic_cast<GameScreen*>(GameSceneController::CurrentUIController()); }

void GameScene::ReloadGame() { ConnectionController::Instance()->Restart(); }

void GameScreen::OpenMenuPanel(const MenuPanelClass& panel, const std::function<void(MenuPanel&)>& configure,
                               bool allowDuplicates) {
    MenuPanel* const opened = MenuPanelController::OpenMenuPanel(panel, *menuPanelContainer, allowDuplicates);
    if (!opened) return;
    if (configure) configure(*opened);
    Theme::PlaySound("menuOpen");
}

// A panel without a dark layer of its own leaves that of those below it, as long as they are seen.
static bool IsDarkLayerWanted() {
    for (const auto& panel : HierarchyController::GetHierarchyElements<MenuPanel>() | std::views::reverse) {
        if (panel->shouldShowBlocker) return true;
        if (panel->shouldTriggerCull) return false;
    }
    return false;
}

void GameScreen::UIMenuVisible(bool isVisible, UIEvent, MenuPanel* panel) {
    _isMenuPanelOpen = isVisible;
    if (!panel || !menuPanelBlocker) return;
    menuPanelBlocker->SetTrackingObject(MenuPanelController::GetVisibleMenuPanel());
    const bool blocks = isVisible && IsDarkLayerWanted();
    Engine::CanvasGroup& group = menuPanelBlocker->Object().GetOrAdd<Engine::CanvasGroup>();
    group.IsInteractable = group.BlocksTouches = blocks;
    _fade.Stop();
    _fade = Engine::Tween::Value(
        group.Alpha(), blocks ? 1 : 0, 0.3, [&group](float alpha) { group.SetAlpha(alpha); }, &group.Object());
}

}  // namespace Orvane2
