#pragma once
#include "Orvane2/Services/Notices.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Session/ModelUpdateTracker.h"
#include "TenvoEngine/Controller/NotificationController.h"
#include "TenvoEngine/Data/SaveManager.h"
#include "TenvoEngine/Panels/HudButtons.h"
#include "TenvoEngine/Widgets/UIActions.h"

namespace SharedModel {
struct Character;
}  // namespace SharedModel

namespace Orvane2 {

// At home: the player's ship at night, with all that happens to it while the player is there.
class MainSceneController : public GameScene, public TenvoEngine::INotification {
public:
    Engine::Handle<Engine::Object> shipLayer;  // the ship stands below it

    static MainSceneController* Instance();  // null in other scenes
    bool IsHome() const override { return true; }

    void ShowReviewPrompt(double afterSeconds);
    void LoadNextScene(std::string_view scene) override { Leave(std::string(scene)); }

    // Those who were lent by a fleet leave when their time is up.
    void RefreshCharacterDeploymentPeriod(const SharedModel::Character& character);
    static void RemoveBorrowedCharacterFromShip(int characterId);

    std::span<const TenvoEngine::NotificationType> ListenNotificationTypes() const override;
    void OnNotificationReceived(TenvoEngine::NotificationType type, const std::any& payload) override;
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;
    COMPONENT

private:
    void OnGmStartupFinish();
    void FetchWhatScreensNeed();
    Engine::Routine TellWhatIsNew();
    Engine::Routine TellOfMails();
    Engine::Routine Leave(std::string nextScene);
    Engine::Routine ShowCurrentUserLeagueSplash();
};

// The display around the ship. What it consists of stands below it and looks after itself: this one brings it up to
// date, and makes room for panels.
class MainSceneUIController : public GameScreen, public Notices {
public:
    // ---- Of the scene ----
    Engine::Handle<Engine::CanvasGroup> hud;                 // everything that can be pressed around the ship
    Engine::Handle<Engine::Object> mainResourcePanel;        // what the player owns
    Engine::Handle<Engine::Object> canvasObjectContainer;    // for what flies over the display
    Engine::Handle<Engine::Object> blockCanvasRaycastLayer;  // over the map; takes all its touches while it is active
    std::vector<TenvoEngine::MoveUIElement> moveUIElements;

    static MainSceneUIController* Instance();  // null in other scenes
    float PartCovered() const override { return shipGrows ? hud->Alpha() : 1; }
    Engine::Image* IconOf(SharedModel::ResourceType resource) override;
    void UpdateUI() override;
    void UIMenuVisible(bool isVisible, TenvoEngine::UIEvent event, TenvoEngine::MenuPanel* panel) override;
    Engine::Object* CanvasObjectContainer() override { return canvasObjectContainer.TryGet(); }
    TenvoEngine::UIActionGroup* GetUIActionGroup() override { return &_uiActionGroup; }
    void EnableUiCanvas(bool enable) override;
    void EnableGalaxyHideElements(bool show, Engine::Object& source) override;
    void SetUIBlockRaycastState(bool enable) override { blockCanvasRaycastLayer->SetActive(enable); }
    void TellOfMails(int count) override;
    void TellOfWaitingMails(int count) override;

    void OnWake() override;
    void OnDestroy() override;
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override { _shown.Cleanup(); }
    void Update() override;
    COMPONENT

private:
    ModelUpdateTracker _shown{*this};
    TenvoEngine::UIActionGroup _uiActionGroup;
    TenvoEngine::SavedPositions _hidingButtonStartPositions;
    Engine::Routine _fullscreenHideDelay;
    Engine::Tween _hudFade;
    std::vector<Engine::Handle<Engine::Object>> _galaxyHideElementsSources;
    bool _isShown = true, _buttonsAreAway = false, _comesFromMap = false;
};

}  // namespace Orvane2
