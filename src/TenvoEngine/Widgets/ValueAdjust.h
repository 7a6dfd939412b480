#pragma once
#include "TenvoEngine/Widgets/Costs.h"

namespace TenvoEngine {

ENUM(ValueAdjustControllerMode, UseInt = 0, UseCostUi = 1)

// A number between two buttons. A tap is one step; a button that is held goes on stepping, faster and faster.
class ValueAdjustController : public Engine::Component {
public:
    ValueAdjustControllerMode mode = ValueAdjustControllerMode::UseInt;
    Engine::Handle<Engine::Button> minusButton, plusButton;
    Engine::Handle<Engine::Label> valueText;
    Engine::Handle<ResourcesCostUI> resourceCostUi;  // shows the value as an amount of the currency
    SharedModel::CurrencyType currencyType{};
    float holdDelay = 1, holdInterval = 0.2f;
    Engine::Signal<int> Changed;  // by the player

    // With `showWithMaxQuantity` the text is "3/20".
    void InitValueAdjustController(int min, int max, int perValue, int value, bool showWithMaxQuantity);
    int CurrentValue() const { return _value; }
    void AdjustValue(int adjustment);

    void OnWake() override;
    void OnStart() override { Show(); }
    COMPONENT

private:
    void Listen(Engine::Button& button, int direction);
    Engine::Routine Hold(int direction);
    void Show();

    int _value = 0, _min = 0, _max = 0, _perValue = 0;
    bool _showWithMaxQuantity = false;
    Engine::Routine _hold;
    int _heldDirection = 0;  // that of the button that was pressed last: another finger may leave the other one
};

}  // namespace TenvoEngine
