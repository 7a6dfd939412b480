#pragma once
#include <unordered_map>

#include "Engine/Object.h"

// Objects made from files. A template is JSON, written by hand:
//
//     {"Name": "Alert", "Size": [400, 200], "At": "Center",
//      "Image": {"Color": "Hull"},
//      "Children": [
//        {"Name": "Title", "At": "TopBar", "Size": [0, 40], "Label": {"Text": "Careful"}},
//        {"Use": "Button", "Name": "Ok", "At": "BottomCenter", "Button": {"Clicked": "Alert.Close"}}]}
//
// A key is a setting of the object (Name, Tag, Layer, Active, At, Position, Rotation, Scale, Size, AnchorMin,
// AnchorMax, Pivot, Children, Use) or the class of a component with its fields; what is left out keeps its default.
// "Use" starts from another template: components named again only change fields, and a child with the name of one that
// is there changes that one. A field that refers to an object or component holds the name of the object, or a path such
// as "Panel/Title".
namespace Engine {

class Template {
public:
    // By path below the content folder, without ".json". Null, and a line in the log, when there is none or it is
    // broken.
    static const Template* Load(std::string_view path);
    // Where the files are; changing it forgets what was loaded.
    static void SetFolder(std::string folder);
    // A template from a text; the name stands in messages. Fails with the line and the field.
    static std::unique_ptr<Template> Parse(std::string_view text, std::string_view name);

    // A deep copy below the parent, or a new root. References inside the template lead to the copy's own parts.
    Object& Instantiate(Object* parent = nullptr) const;
    template <class T>
    T& Instantiate(Object* parent = nullptr) const {
        T* component = Instantiate(parent).Get<T>();
        if (!component) throw std::logic_error("The template lacks the component that was asked for.");
        return *component;
    }
    const Object& Root() const { return *_root; }

    ~Template();

private:
    friend struct TemplateReader;
    Template() = default;
    static void Copy(const Object& from, Object& to, std::unordered_map<const Entity*, Entity*>& copies);
    static void RemapTree(Object& root, class Remapper& remapper);

    std::unique_ptr<Object> _root;
};

// Replaces everything that is not kept by the scene of a file, which is a template.
void LoadScene(std::string_view path);

// ---- References in member tables ----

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
};

// Keeps a name that was read, and gives the number under which it is kept.
uint32_t KeepName(Core::JsonReader& reader, std::string name);
void ReadBindings(std::vector<SignalBase::Binding>& bindings, Core::JsonReader& reader);
void RemapBindings(std::vector<SignalBase::Binding>& bindings, const Remapper& remapper);

}  // namespace Engine

namespace Core {

template <class T>
struct ValueOps<Engine::Handle<T>> {
    static constexpr ValueKind Kind = ValueKind::Reference;
    static void Read(Engine::Handle<T>& value, JsonReader& reader) {
        value = Engine::Handle<T>::Named(Engine::KeepName(reader, reader.ReadText()));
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
inline constexpr Engine::ReferenceType HandleTypeOf{MakeValueType<Engine::Handle<T>>(),
                                                    &ValueOps<Engine::Handle<T>>::Remap};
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
