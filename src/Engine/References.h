#pragma once
#include "Engine/Object.h"

// Handles and signals as members of components: files name their targets.
namespace Engine {

// Leads references on: from names to the parts of a template, and from those to the parts of a copy.
class Remapper {
public:
    virtual ~Remapper() = default;
    // The new target of a reference to an entity or a name; null leaves the reference as it is.
    virtual Entity* Lead(Entity* target, uint32_t nameNumber) const = 0;
    Component* Holder = nullptr;  // whose fields are walked
};

struct ReferenceType : Core::ValueType {
    void (*Remap)(void* reference, const Remapper& remapper);
    // For a handle to a component: its class, and how to set it. Null for everything else.
    const ComponentClass* Target = nullptr;
    void (*Set)(void* reference, Component& target) = nullptr;
};

// Keeps a name that was read at a place of the text, and gives the number under which it is kept.
uint32_t KeepName(Core::JsonReader& reader, const char* place, std::string name);
void ReadBindings(std::vector<SignalBase::Binding>& bindings, Core::JsonReader& reader);
void RemapBindings(std::vector<SignalBase::Binding>& bindings, const Remapper& remapper);

}  // namespace Engine

namespace Core {

template <class T>
struct ValueOps<Engine::Handle<T>> {
    static constexpr ValueKind Kind = ValueKind::Reference;
    static void Read(Engine::Handle<T>& value, JsonReader& reader) {
        const char* const place = reader.Token().data();
        value = Engine::Handle<T>::Named(Engine::KeepName(reader, place, reader.ReadText()));
    }
    static void Write(const Engine::Handle<T>& value, JsonWriter& writer) {
        value ? writer.Write("set") : writer.WriteNull();
    }
    static bool IsDefault(const Engine::Handle<T>& value) { return !value; }
    static void Remap(void* reference, const Engine::Remapper& remapper) {
        auto& value = *static_cast<Engine::Handle<T>*>(reference);
        Engine::Entity* const to = remapper.Lead(dynamic_cast<Engine::Entity*>(value.TryGet()), value.NameNumber());
        if (!to) return;
        value = dynamic_cast<T*>(to);
        if constexpr (!std::is_same_v<T, Engine::Object>)
            if (auto* object = dynamic_cast<Engine::Object*>(to)) value = object->Get<T>();
        if (!value) throw FormatError("a reference leads to an object without the wanted component");
    }
};
template <class T>
constexpr Engine::ReferenceType MakeHandleType() {
    Engine::ReferenceType type{MakeValueType<Engine::Handle<T>>(), &ValueOps<Engine::Handle<T>>::Remap};
    if constexpr (std::is_base_of_v<Engine::Component, T>) {
        type.Target = &Engine::ComponentClassOf<T>;
        type.Set = [](void* reference, Engine::Component& target) {
            *static_cast<Engine::Handle<T>*>(reference) = dynamic_cast<T*>(&target);
        };
    }
    return type;
}
template <class T>
inline constexpr Engine::ReferenceType HandleTypeOf = MakeHandleType<T>();
template <class T>
inline constexpr const ValueType& ValueTypeOf<Engine::Handle<T>> = HandleTypeOf<T>;

template <class... Arguments>
struct ValueOps<Engine::Signal<Arguments...>> {
    static constexpr ValueKind Kind = ValueKind::Reference;
    static void Read(Engine::Signal<Arguments...>& value, JsonReader& reader) { ReadBindings(value.Bindings, reader); }
    static void Write(const Engine::Signal<Arguments...>&, JsonWriter& writer) { writer.WriteNull(); }
    static bool IsDefault(const Engine::Signal<Arguments...>& value) { return value.Bindings.empty(); }
    static void Remap(void* reference, const Engine::Remapper& remapper) {
        RemapBindings(static_cast<Engine::Signal<Arguments...>*>(reference)->Bindings, remapper);
    }
};
template <class... Arguments>
inline constexpr Engine::ReferenceType SignalTypeOf{MakeValueType<Engine::Signal<Arguments...>>(),
                                                    &ValueOps<Engine::Signal<Arguments...>>::Remap};
template <class... Arguments>
inline constexpr const ValueType& ValueTypeOf<Engine::Signal<Arguments...>> = SignalTypeOf<Arguments...>;

}  // namespace Core
