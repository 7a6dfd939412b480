#include "Engine/Component.h"

#include "Core/Log.h"
#include "Engine/Routine.h"
#include "Engine/World.h"

namespace Engine {

DESCRIBE(Component)
END

static Core::OrderedMap<std::string, const ComponentClass*>& Classes() {
    static Core::OrderedMap<std::string, const ComponentClass*> classes;
    return classes;
}

// Only the address is taken here: names wait for the member tables, which are made on first use.
static std::vector<const ComponentClass*>& Registered() {
    static std::vector<const ComponentClass*> classes;
    return classes;
}

ComponentRegistration::ComponentRegistration(const ComponentClass& component) { Registered().push_back(&component); }

const ComponentClass* FindComponentClass(std::string_view name) {
    for (const ComponentClass* component : std::exchange(Registered(), {}))
        Classes().Set(std::string(component->Name()), component);
    return Classes().Get(std::string(name));
}

void Component::SetEnabled(bool enabled) {
    _enabled = enabled;
    if (_awake) SetActive(_enabled && _object->IsActive());
}

void Component::WakeUp() {
    if (!_awake) {
        _awake = true;
        World::Guard(*this, "OnWake", &Component::OnWake);
    }
    if (!IsDestroyed()) SetActive(_enabled && _object->IsActive());
}

void Component::SetActive(bool active) {
    if (_active == active) return;
    _active = active;
    if (active) {
        World::Current().Register(*this);
        World::Guard(*this, "OnEnable", &Component::OnEnable);
    } else {
        if (!NearlyEqual(_object->_rectangle.Size(), _knownSize)) _knownSize = Vector2(-1);  // of this it never was
        World::Current().Unregister(*this);
        World::Guard(*this, "OnDisable", &Component::OnDisable);
    }
}

// Hooks of the end come once, and nothing that they do brings the component back.
void Component::End() {
    const bool wasAwake = std::exchange(_awake, false);
    SetActive(false);
    if (wasAwake) World::Guard(*this, "OnDestroy", &Component::OnDestroy);
    Routine::StopAll(*this);
}

void Component::CheckRectangle() {
    const Vector2 size = _object->Rectangle().Size();
    if (NearlyEqual(size, _knownSize)) return;
    _knownSize = size;
    OnRectangleChanged();
}

void Component::Destroy() {
    if (IsDestroyed() || _object->_isEnding) return;  // its object takes it along
    auto& siblings = _object->_components;
    const auto own =
        std::find_if(siblings.begin(), siblings.end(), [&](const auto& other) { return other.get() == this; });
    if (own == siblings.end()) return;  // on its way out already
    World::Current()._deadComponents.push_back(std::move(*own));
    siblings.erase(own);
    End();
    InvalidateHandles();
}

bool CallAction(Component& component, std::string_view name, const ActionValue& value) {
    const Core::Member* action = component.Class().Type().FindName(name);
    if (!action || action->Type->Kind != Core::ValueKind::Action) return false;
    // The row's offset leads from the class that the table describes; the component itself may lie elsewhere in it.
    static_cast<const ActionType*>(action->Type)->Call(action->In(dynamic_cast<void*>(&component)), value);
    return true;
}

void SignalBase::CallBindings(const ActionValue& value) const {
    if (Bindings.empty()) return;
    const std::vector<Binding> bindings = Bindings;
    for (const Binding& binding : bindings) {
        Component* target = binding.Target.TryGet();
        if (!target) continue;
        const bool fixed = !std::holds_alternative<std::monostate>(binding.Value);
        if (!CallAction(*target, binding.Action, fixed ? binding.Value : value))
            Core::LogError(std::string(target->Class().Name()) + " has no action " + binding.Action);
    }
}

}  // namespace Engine
