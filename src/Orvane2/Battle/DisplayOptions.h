#pragma once
#include "Engine/Canvas/Graphic.h"
#include "Engine/Template.h"
#include "Orvane2/Helpers/FilterOptions.h"

// What the player wants to see of a battle.
namespace Orvane2 {

// One option. A tap goes on to its next choice.
class FilterOptionCell : public Engine::Component {
public:
    Engine::Handle<Engine::Label> filterOptionName;
    Engine::Handle<Engine::Image> sign;
    Core::Text openSign, closedSign;
    Engine::Color activeColor, inactiveColor;

    void Show(FilterOptionCellData option);
    void CellClicked();
    COMPONENT

private:
    void ShowChoice();
    FilterOptionCellData _option;
    int _choice = -1;  // before the first one, where none is in force yet
};

// A button that opens the list of them. The game remembers each choice.
class FilterOptionsCellController : public Engine::Component {
public:
    Engine::Handle<Engine::Object> filterOptionsParent, dimBackground;
    Engine::Handle<Engine::Object> hideUiButton;  // for those who only watch
    Engine::TemplateLink cellTemplate;

    void ToggleDisplayFilterOptions() { DisplayFilterOptions(!_displayingOptions); }
    void DisplayFilterOptions(bool display);
    void HideDisplay();  // three quick taps bring it back

    void OnStart() override;
    COMPONENT

private:
    static void ShowDisplay(bool show);
    Core::Subscription _tripleTap;
    bool _displayingOptions = false;
};

}  // namespace Orvane2
