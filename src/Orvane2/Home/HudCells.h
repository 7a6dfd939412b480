#pragma once
#include "Engine/Canvas/Graphic.h"
#include "Orvane2/Home/MainScene.h"
#include "Orvane2/Widgets/PopUpUiController.h"
#include "TenvoEngine/Widgets/DivisionBars.h"

// The edge of the screen at home: who the player is and what is being made, what they own and how the ship is.
namespace SharedModel {
struct Ship;
}

namespace Orvane2 {

class CharacterHead;

// Brings what stands below it up to date once a second, for what time changes, and for cells that hide.
class HudClock : public Engine::Component {
public:
    void OnEnable() override { Run(); }
    COMPONENT

private:
    Engine::Routine Run();
};

// One value. A tap tells more about it, a second one closes that again.
class HudCell : public Engine::Component, public IMainSceneUIElement {
public:
    Engine::Handle<Engine::Label> valueText;
    Engine::Handle<Engine::Image> valueBar;
    Engine::Handle<Engine::Object> selectedFrame;  // shows while its pop-up is open

    void Update() override;
    static const Core::RecordType& Type();
    void OwnTable() const {}

protected:
    void ShowPart(double count, double capacity);
    template <class T, class Of>
    void OpenPopUp(Of type);

private:
    Engine::Handle<PopupPanelBase> _popUp;
};

// How much the player has of a resource. It hides as long as the ship has no use for it; crew count also without a bed.
class ResourcePanelCell : public HudCell {
public:
    SharedModel::ResourceType resourceType{};
    Engine::Handle<Engine::Image> resourceIcon;

    // The first one that shows; null for none.
    static ResourcePanelCell* ResourcePanelCellByType(SharedModel::ResourceType type);
    void UpdateUI() override;
    void OnClick();
    COMPONENT

private:
    void ShowFlag();
    int _flag = 0;
};

// In percent, as the engines and who stands in them give it in a battle, once they have all their power.
int EvasionAtFullPower(const SharedModel::Ship& ship);

// Power, hull, shield or evasion: at home of the player's ship at its best, in a battle what is left of a ship's own.
class StatePanelCell : public HudCell {
public:
    StateType stateType{};
    bool isBattle = false;
    Engine::Handle<TenvoEngine::DivisionBarUIController> barUIController;  // a light for each unit

    void UpdateUI() override;
    void OnClick();
    COMPONENT

    // ---- Named, but read by nobody ----
    void UpdateModel(const std::shared_ptr<SharedModel::Ship>& ship);

private:
    void Show(SharedModel::Ship& ship);
};

// ---- What goes on. Each of these hides while it does not ----

// The room that will be finished next.
class NextConstructionView : public Engine::Component, public IMainSceneUIElement {
public:
    Engine::Handle<Engine::Label> title, time;
    Engine::Handle<Engine::Image> bar;
    void UpdateUI() override;
    COMPONENT
};

// How long the hull still mends itself. A tap has it done for korrin.
class RepairCell : public StatePanelCell {
public:
    void UpdateUI() override;
    void RepairIconClicked();
    COMPONENT
};

// How long no player can attack.
class ImmunityUIController : public Engine::Component, public IMainSceneUIElement {
public:
    Engine::Handle<Engine::Label> timeCount;
    void UpdateUI() override;
    COMPONENT
};

// ---- The player ----

class UserInfoPanel : public Engine::Component, public IMainSceneUIElement {
public:
    Engine::Handle<CharacterHead> captain;
    Engine::Handle<Engine::Label> usernameText, levelText, trophyText;
    void UpdateUI() override;
    void SettingsButtonClicked();  // opens their profile
    COMPONENT

private:
    int _captainId = 0;  // whose head shows
};

}  // namespace Orvane2
