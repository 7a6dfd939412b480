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
    size_t _choice = 0;
};

// A button that opens the list of them. The game remembers each choice.
class FilterOptionsCellController : public Engine::Component {
public:
    Engine::Handle<Engine::Object> filterOptionsParent, dimBackground;
    Engine::TemplateLink cellTemplate;

    void ToggleDisplayFilterOptions() { DisplayFilterOptions(!_displayingOptions); }
    void DisplayFilterOptions(bool display);
    Core::Event<> TargetsChanged;  // the player wants to see other targets and paths

    void OnStart() override;
    COMPONENT

private:
    std::vector<FilterOptionCellData> Options();
    bool _displayingOptions = false;
};

}  // namespace Orvane2
