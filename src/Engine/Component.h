#pragma once
#include <any>
#include <functional>
#include <limits>
#include <variant>

#include "Core/Event.h"
#include "Engine/Handle.h"
#include "Engine/Math.h"

// A component declares its fields and its actions once, in a member table:
//
//     class Door : public Engine::Component {
//     public:
//         float Speed = 2;
//         Engine::Handle<Label> Sign;
//         void Open();
//         COMPONENT
//     };
//
//     DESCRIBE_COMPONENT(Door, Engine::Component)
//         MEMBERS(Speed, Sign)
//         ACTION(Open)
//     END
//
// Template files set the fields and bind events to the actions, by name.
#define COMPONENT \
    RECORD        \
    const Engine::ComponentClass& Class() const override;

#define DESCRIBE_COMPONENT(ClassName, ...)                                                                          \
    static const Engine::ComponentRegistration CORE_JOIN(component, __LINE__){Engine::ComponentClassOf<ClassName>}; \
    const Engine::ComponentClass& ClassName::Class() const { return Engine::ComponentClassOf<ClassName>; }          \
    DESCRIBE(ClassName, __VA_ARGS__)

// Files may call a field by the name that it had before: FORMER_NAME(ScrollRect, _scrollRect).
#define FORMER_NAME(name, former) \
    {#former, offsetof(Self, name), &Core::ValueTypeOf<decltype(Self::name)>, {Core::NoWrite, Core::NoCopy}},

#define ACTION(name) {#name, 0, &Engine::ActionTypeOf<&Self::name>, {Core::NoJson, Core::NoCopy}},

namespace Engine {

class Object;
class Component;

// What is known of a component's class without an instance.
struct ComponentClass {
    const Core::RecordType& (*Type)();
    std::unique_ptr<Component> (*Make)();  // null for a class that only others derive from
    bool HasUpdate, HasLateUpdate, WatchesRectangle;
    std::string_view Name() const { return Type().Name(); }
};

// The base of everything that gives an object its looks and its behaviour. The hooks, in their order: wake and enable
// run inside the making of the object (or at its first activation), then its maker's set-up, then start before the
// first update.
class Component : public Entity {
public:
    Engine::Object& Object() const { return *_object; }
    bool IsEnabled() const { return _enabled; }
    void SetEnabled(bool enabled);
    bool IsActive() const { return _active; }  // enabled, on an active object
    // The hooks of the end run now; the memory lives on until the end of the frame.
    void Destroy();

    virtual void OnWake() {}
    virtual void OnEnable() {}
    virtual void OnStart() {}
    virtual void Update() {}
    virtual void LateUpdate() {}
    virtual void OnDisable() {}
    virtual void OnDestroy() {}
    virtual void OnParentChanged() {}
    virtual void OnRectangleChanged() {}  // the size of its own object's rectangle
    // What the system tells the whole program, while the component is active.
    virtual void OnFocusChanged(bool) {}  // gained or lost
    virtual void OnPauseChanged(bool) {}  // paused, in the background of a phone, or resumed
    virtual void OnLowMemory() {}
    virtual const ComponentClass& Class() const = 0;

    static const Core::RecordType& Type();

    // This component as another class or an interface; null when it is none. What a class is never changes, so that is
    // worked out once for each.
    template <class T>
    T* As() {
        constexpr int Unknown = std::numeric_limits<int>::min(), None = std::numeric_limits<int>::max();
        static std::vector<int> distances;  // to the T within each class, by its number
        if (distances.size() <= static_cast<size_t>(_classNumber)) distances.resize(_classNumber + 1, Unknown);
        int& distance = distances[_classNumber];
        if (distance == Unknown) {
            T* const found = dynamic_cast<T*>(this);
            distance = found ? static_cast<int>(reinterpret_cast<char*>(found) - reinterpret_cast<char*>(this)) : None;
        }
        return distance == None ? nullptr : reinterpret_cast<T*>(reinterpret_cast<char*>(this) + distance);
    }

private:
    friend class Object;
    friend class World;
    friend class Routine;
    friend class RoutineState;
    friend class Template;
    void WakeUp();
    void SetActive(bool active);
    void End();
    void CheckRectangle();

    Engine::Object* _object = nullptr;
    std::vector<class RoutineState*> _routines;
    int _updateIndex = -1, _lateUpdateIndex = -1, _watchIndex = -1;  // their places in the world's lists
    int _classNumber = 0;
    Vector2 _knownSize{-1};
    bool _enabled = true, _active = false, _awake = false, _started = false;
};

template <class T>
std::unique_ptr<Component> MakeComponent() {
    return std::make_unique<T>();
}

template <class T>
inline constexpr ComponentClass ComponentClassOf{
    &T::Type,
    [] {
        if constexpr (std::is_abstract_v<T>) return static_cast<std::unique_ptr<Component> (*)()>(nullptr);
        else return &MakeComponent<T>;
    }(),
    !std::is_same_v<decltype(&T::Update), void (Component::*)()>,
    !std::is_same_v<decltype(&T::LateUpdate), void (Component::*)()>,
    !std::is_same_v<decltype(&T::OnRectangleChanged), void (Component::*)()>};

struct ComponentRegistration {
    explicit ComponentRegistration(const ComponentClass& component);
};
// By the name of the class; null when there is none.
const ComponentClass* FindComponentClass(std::string_view name);

// ---- Actions: operations of components that files name ----

// What a file gives an action, or an event its listener. An event can also carry a record of any kind.
using ActionValue = std::variant<std::monostate, bool, int, float, std::string, std::any>;

struct ActionType : Core::ValueType {
    void (*Call)(void* component, const ActionValue& value);
};

template <class T>
T ValueAs(const ActionValue& value) {
    return std::visit(
        [](const auto& held) -> T {
            if constexpr (std::is_same_v<decltype(held), const std::any&>) {
                const T* const record = std::any_cast<T>(&held);
                return record ? *record : T{};
            } else if constexpr (std::is_convertible_v<decltype(held), T>) return static_cast<T>(held);
            else return T{};
        },
        value);
}

template <auto Operation>
struct ActionOps;
template <class Owner, class R, R (Owner::*Operation)()>
struct ActionOps<Operation> {
    static void Call(void* component, const ActionValue&) { (static_cast<Owner*>(component)->*Operation)(); }
};
template <class Owner, class R, class Value, R (Owner::*Operation)(Value)>
struct ActionOps<Operation> {
    static void Call(void* component, const ActionValue& value) {
        (static_cast<Owner*>(component)->*Operation)(ValueAs<std::remove_cvref_t<Value>>(value));
    }
};
template <auto Operation>
inline constexpr ActionType ActionTypeOf{{Core::ValueKind::Action}, &ActionOps<Operation>::Call};

// Calls an action of a component by name; false when it has none of that name.
bool CallAction(Component& component, std::string_view name, const ActionValue& value = {});

// An event of a component. Files bind it to actions ("Close", "Panel.Close", {"Do": "Show", "On": "Panel", "With": 2});
// code adds callbacks. Both are called in that order, over a copy, so a listener may remove itself or destroy the
// sender.
class SignalBase {
public:
    struct Binding {
        Handle<Component> Target;
        std::string Action;
        ActionValue Value;
    };
    std::vector<Binding> Bindings;

protected:
    void CallBindings(const ActionValue& value) const;
};

template <class... Arguments>
class Signal : public SignalBase {
public:
    // Returns the token that takes the callback out again.
    int Add(typename Core::Event<Arguments...>::Callback callback) { return _callbacks.Add(std::move(callback)); }
    void Remove(int token) { _callbacks.Remove(token); }
    void RemoveAll() { _callbacks.Clear(), Bindings.clear(); }
    void operator()(Arguments... arguments) const {
        if (!Bindings.empty()) {
            if constexpr (sizeof...(Arguments) == 1 && (std::is_constructible_v<ActionValue, Arguments> && ...))
                CallBindings(ActionValue(arguments...));
            else CallBindings({});
        }
        _callbacks(arguments...);
    }

private:
    Core::Event<Arguments...> _callbacks;
};

}  // namespace Engine
