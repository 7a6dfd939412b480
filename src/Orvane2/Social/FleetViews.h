#pragma once
#include "Engine/Canvas/Widgets.h"
#include "Orvane2/Widgets/PopUpUiController.h"
#include "TenvoEngine/Lists/GenericBasicDataDrivenController.h"
#include "TenvoEngine/Panels/MenuPanel.h"

// A fleet's record as one sees it, and as its officers change it.
namespace SharedModel {
struct Alliance;
struct UpdateAllianceRequest;
}  // namespace SharedModel

namespace Orvane2 {

// The windows of a fleet's house, whose walls have the colour of its flag. Each member is a lit one, always the same.
class FleetHouse : public Engine::Graphic {
public:
    Engine::Handle<Engine::Image> walls, flag;
    void Show(const SharedModel::Alliance& fleet);
    void Paint(Engine::Painter& painter) const override;
    COMPONENT

private:
    std::vector<bool> _isLit;  // the windows, from the upper left one
};

// Parts that a template leaves out are not shown.
class FleetProfileView : public Engine::Component {
public:
    Engine::Handle<Engine::Image> icon;
    Engine::Handle<Engine::Label> nameText, typeText, descriptionText, memberCountText, trophyText, scoreText,
        minTrophyText;
    Engine::Handle<FleetHouse> house;

    void UpdateUi(const SharedModel::Alliance& fleet);
    void ShowWords();  // all of them: a page has only room for the first lines
    COMPONENT

private:
    std::string _name, _words;
};

// ---- Flags ----

class FleetFlagScrollCellController : public TenvoEngine::GenericBasicDataDrivenCellController<int> {
public:
    Engine::Handle<Engine::Image> flagImage;
    Engine::Handle<Engine::Object> mark;  // on the flag that is chosen
    COMPONENT

protected:
    void EnableSelectionUi(bool selected) override { mark->SetActive(selected); }
    void UpdateUi(const int& spriteId, int index) override;
};

// All flags that there are.
class FleetFlagScrollViewController : public TenvoEngine::GenericBasicDataDrivenController<int> {
public:
    std::function<void(int spriteId)> OnFlagSelected;

    void Show(int currentSpriteId);
    void CellClicked(TenvoEngine::BaseScrollCellController& cell) override;
    COMPONENT
};

// The flag changes when the player says so.
class FleetIconSelectPanel : public TenvoEngine::MenuPanel {
public:
    static constexpr const char* TemplatePath = "FleetIconSelectPanel";

    Engine::Handle<FleetFlagScrollViewController> fleetIconList;
    std::function<void(int spriteId)> OnSaveFleetIcon;

    void Initialise(int spriteId) { _currentSelectedFleetIcon = spriteId; }
    void OnSaveClicked();
    void OnStart() override;
    COMPONENT

private:
    int _currentSelectedFleetIcon = 0;
};

// The flag changes with a tap on another one.
class PopUpAllianceFlagOptionUi : public PopUpUiAbstract {
public:
    static constexpr const char* TemplatePath = "PopUpAllianceFlagOptionUi";

    Engine::Handle<FleetFlagScrollViewController> flags;
    void Show(int spriteId, std::function<void(int spriteId)> picked);
    COMPONENT
};

// ---- Editing ----

// A number in steps, which keeps what it was until the player changes it.
class FleetFieldEditInputController : public Engine::Component {
public:
    Engine::Handle<Engine::Label> fieldValueText;
    int valueChangeScale = 1;  // of a step

    void Initialise(int value);
    void OnValueChangePress(bool increase);
    int FieldValue() const { return _value; }
    COMPONENT

private:
    int _value = 0;
};

class FleetEditView : public Engine::Component {
public:
    Engine::Handle<Engine::TextField> nameInput, descriptionInput;
    Engine::Handle<Engine::Image> iconImage;
    Engine::Handle<Engine::Toggle> privateToggle;  // whoever wants to join has to ask
    Engine::Handle<FleetFieldEditInputController> minTrophyFieldEditController;
    Engine::Handle<Engine::CanvasGroup> editInteractable;  // not while an update is on its way

    void UpdateUI(const SharedModel::Alliance& fleet);
    SharedModel::UpdateAllianceRequest GetUpdateAlliance() const;
    void SetEditInteractable(bool interactable) { editInteractable->IsInteractable = interactable; }
    int CurrentSpriteId() const { return _currentSpriteId; }
    void OnFlagSelected(int spriteId);
    COMPONENT

private:
    int _currentSpriteId = 0;
};

}  // namespace Orvane2
