#include "TenvoEngine/Widgets/ValueAdjust.h"

#include "Engine/Canvas/Widgets.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/ParseObjectExtension.h"
#include "TenvoEngine/Extensions/EngineExtensions.h"
#include "TenvoEngine/Theme.h"

namespace TenvoEngine {

using Engine::PointerAction;

DESCRIBE_COMPONENT(ValueAdjustController, Engine::Component)
    MEMBERS(mode, minusButton, plusButton, valueText, resourceCostUi, currencyType, holdDelay, holdInterval, Changed)
END

void ValueAdjustController::OnWake() {
    Listen(*minusButton, -1);
    Listen(*plusButton, 1);
}

void ValueAdjustController::Listen(Engine::Button& button, int direction) {
    const auto told = [this](auto act) {
        return [self = Engine::Handle<ValueAdjustController>(this), act](auto&...) {
            if (self) act(*self);
        };
    };
    button.Clicked.Add(told([=](auto& self) { self.AdjustValue(direction * self._perValue); }));
    auto& trigger = button.Object().GetOrAdd<Engine::EventTrigger>();
    trigger.Add(PointerAction::Down, told([=](auto& self) {
                    self._hold.Stop();
                    self._heldDirection = direction;
                    self._hold = self.Hold(direction);
                }));
    trigger.Add(PointerAction::Up, told([=](auto& self) {
                    if (self._heldDirection == direction) self._hold.Stop();
                }));
}

void ValueAdjustController::InitValueAdjustController(int min, int max, int perValue, int value,
                                                      bool showWithMaxQuantity) {
    _min = min, _max = max, _perValue = perValue, _value = value;
    _showWithMaxQuantity = showWithMaxQuantity;
    Show();
}

void ValueAdjustController::AdjustValue(int adjustment) {
    const int64_t wanted = int64_t{_value} + adjustment;
    _value = static_cast<int>(std::max<int64_t>(_min, std::min<int64_t>(wanted, _max)));
    Show();
    Theme::PlaySound("RoomSelection");
    Pulse(mode == ValueAdjustControllerMode::UseCostUi ? resourceCostUi->Object() : valueText->Object(), 1.15f, 0.15);
    Changed(_value);
}

// The longer it is held, the larger the steps: by one more for each second.
Engine::Routine ValueAdjustController::Hold(int direction) {
    co_await Engine::Wait(holdDelay);
    for (float held = 0;; held += holdInterval) {
        AdjustValue(direction * (_perValue + static_cast<int>(held)));
        co_await Engine::Wait(holdInterval);
    }
}

void ValueAdjustController::Show() {
    const bool isCost = mode == ValueAdjustControllerMode::UseCostUi;
    if (valueText) valueText->Object().SetActive(!isCost);
    if (resourceCostUi) resourceCostUi->Object().SetActive(isCost);
    if (!isCost)
        return valueText->SetText(std::to_string(_value) + (_showWithMaxQuantity ? "/" + std::to_string(_max) : ""));
    resourceCostUi->UpdateUI(SharedModel::ParseObjectExtension::ToParseObject(_value, currencyType));
}

}  // namespace TenvoEngine
