#pragma once
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Session/ModelUpdateTracker.h"
#include "TenvoEngine/Controller/NotificationController.h"
#include "TenvoEngine/Data/SaveManager.h"
#include "TenvoEngine/Panels/HudButtons.h"
#include "TenvoEngine/Widgets/UIActions.h"

namespace SharedModel {
struct Character;
struct ParseObject;
struct ShipDesign;
}  // namespace SharedModel

namespace Orvane2 {

class ShipMainEntity;

// At home: the player's ship at night, with all that happens to it while the player is there.
class MainSceneController : public GameScene, public TenvoEngine::INotification {
public:
    Engine::Handle<Engine::Object> shipLayer;  // the ship stands below it

    static MainSceneController* Instance();  // null in other scenes
    ShipMainEntity* CurrentShipEntity() const { return _ship.TryGet(); }

    // To another hull: of the same level, or a greater one for its cost. Gives whether the server agreed.
    Engine::Operation<bool> PurchaseShip(SharedModel::ParseObject cost, bool useConversion,
                                         const SharedModel::ShipDesign& design);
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
    ShipMainEntity& CreateMainShip();
    void FetchWhatScreensNeed();
    void TellOfMails();
    Engine::Routine Leave(std::string nextScene);
    Engine::Routine ShowCurrentUserLeagueSplash();
    Engine::Routine UpgradeShipComplete();

    Engine::Handle<ShipMainEntity> _ship;
};

// Something on the screen that shows the player's records.
struct IMainSceneUIElement {
    virtual ~IMainSceneUIElement() = default;
    virtual void UpdateUI() = 0;  // when one of them has changed
};

// The display around the ship. What it consists of stands below it and looks after itself: this one brings it up to
// date, and makes room for panels.
class MainSceneUIController : public GameScreen {
public:
    // ---- Of the scene ----
    Engine::Handle<Engine::CanvasGroup> hud;  // everything that can be pressed around the ship
    // What the player owns, of which one shows; the last two belong to a panel each.
    Engine::Handle<Engine::Object> mainResourcePanel, researchResourcePanel, trainingResourcePanel;
    Engine::Handle<Engine::Object> canvasObjectContainer;  // for what flies over the display
    std::vector<TenvoEngine::MoveUIElement> moveUIElements;

    bool shipGrows = false;  // into the place of the display while that is hidden for what is carried
    float PartCovered() const { return shipGrows ? hud->Alpha() : 1; }

    static MainSceneUIController* Instance();  // null in other scenes
    // A part of the scene, also an inactive one: the inventory, the pop-ups, the camera. Null where there is none.
    template <class T>
    static T* Part() {
        MainSceneUIController* const home = Instance();
        return home ? home->Object().Parent()->GetInChildren<T>(true) : nullptr;
    }

    void UpdateUI() override;
    void UIMenuVisible(bool isVisible, TenvoEngine::UIEvent event, TenvoEngine::MenuPanel* panel) override;
    Engine::Object* CanvasObjectContainer() override { return canvasObjectContainer.TryGet(); }
    TenvoEngine::UIActionGroup* GetUIActionGroup() override { return &_uiActionGroup; }
    void EnableUiCanvas(bool enable) override;
    void ShowHud(bool show);
    void GoBack() override;
    // What a panel needs takes the place of what the player owns, as long as it is open.
    void ShowResourcesResearchPointPanel(bool show) { ShowInsteadOfResources(show, researchResourcePanel); }
    void ShowTrainingPointPanel(bool show) { ShowInsteadOfResources(show, trainingResourcePanel); }

    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override { _shown.Cleanup(); }
    void Update() override;
    COMPONENT

private:
    void ShowResourcePanel(bool isWanted);
    void ShowInsteadOfResources(bool show, const Engine::Handle<Engine::Object>& panel);

    ModelUpdateTracker _shown;
    TenvoEngine::UIActionGroup _uiActionGroup;
    TenvoEngine::SavedPositions _hidingButtonStartPositions;
    Engine::Routine _fullscreenHideDelay;
    Engine::Tween _hudFade;
    bool _isCarrying = false;
};

}  // namespace Orvane2
