#include "Engine/Template.h"

#include <algorithm>
#include <filesystem>
#include <unordered_map>

#include "Core/Files.h"
#include "Core/Log.h"
#include "Core/Numbers.h"
#include "Core/Strings.h"
#include "Engine/Layers.h"
#include "Engine/Rotation.h"
#include "Engine/World.h"

namespace Engine {

namespace {

// ---- Walking the references of a component ----

bool HoldsReferences(const Core::ValueType& type, int depth = 0) {
    if (depth > 8) return false;
    if (type.Element) return HoldsReferences(*type.Element, depth + 1);
    if (type.Kind == Core::ValueKind::Reference) return true;
    if (!type.Record) return false;
    const auto& members = type.Record().Members();
    return std::any_of(members.begin(), members.end(),
                       [&](const Core::Member& member) { return HoldsReferences(*member.Type, depth + 1); });
}

// A field is followed once, under its present name.
bool IsFollowed(const Core::Member& member) { return !member.Has(Core::NoCopy) && HoldsReferences(*member.Type); }

void RemapValue(const Core::ValueType& type, void* value, const Remapper& remapper) {
    if (!HoldsReferences(type)) return;
    if (type.ForEach) {
        const std::pair context(type.Element, &remapper);
        const auto visit = [](void* pair, void* element) {
            const auto& [elementType, to] =
                *static_cast<const std::pair<const Core::ValueType*, const Remapper*>*>(pair);
            RemapValue(*elementType, element, *to);
        };
        type.ForEach(value, visit, const_cast<void*>(static_cast<const void*>(&context)));
    } else if (type.Kind == Core::ValueKind::Reference) {
        static_cast<const ReferenceType&>(type).Remap(value, remapper);
    } else {
        for (const Core::Member& member : type.Record().Members())
            if (IsFollowed(member)) RemapValue(*member.Type, member.In(value), remapper);
    }
}

// The members of a component class that hold references, found once for each class.
const std::vector<const Core::Member*>& ReferencesOf(const Core::RecordType& type) {
    static std::unordered_map<const Core::RecordType*, std::vector<const Core::Member*>> known;
    const auto [entry, isNew] = known.try_emplace(&type);
    if (isNew)
        for (const Core::Member& member : type.Members())
            if (IsFollowed(member)) entry->second.push_back(&member);
    return entry->second;
}

void* FieldsOf(const Component& component) { return const_cast<void*>(dynamic_cast<const void*>(&component)); }

void RemapComponent(Component& component, Remapper& remapper) {
    remapper.Holder = &component;
    for (const Core::Member* member : ReferencesOf(component.Class().Type())) try {
            RemapValue(*member->Type, member->In(FieldsOf(component)), remapper);
        } catch (const Core::FormatError& error) {
            throw Core::FormatError(component.Object().Path() + ", " + std::string(component.Class().Name()) + "." +
                                    std::string(member->Name) + ": " + error.what());
        }
}

// ---- Places that files name ----

struct NamedPlace {
    std::string_view Name;
    Vector2 AnchorMin, AnchorMax, Pivot;
};
constexpr NamedPlace Places[] = {{"Center", {0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, 0.5f}},
                                 {"Fill", {0, 0}, {1, 1}, {0.5f, 0.5f}},
                                 {"TopLeft", {0, 1}, {0, 1}, {0, 1}},
                                 {"TopCenter", {0.5f, 1}, {0.5f, 1}, {0.5f, 1}},
                                 {"TopRight", {1, 1}, {1, 1}, {1, 1}},
                                 {"LeftCenter", {0, 0.5f}, {0, 0.5f}, {0, 0.5f}},
                                 {"RightCenter", {1, 0.5f}, {1, 0.5f}, {1, 0.5f}},
                                 {"BottomLeft", {0, 0}, {0, 0}, {0, 0}},
                                 {"BottomCenter", {0.5f, 0}, {0.5f, 0}, {0.5f, 0}},
                                 {"BottomRight", {1, 0}, {1, 0}, {1, 0}},
                                 {"TopBar", {0, 1}, {1, 1}, {0.5f, 1}},
                                 {"BottomBar", {0, 0}, {1, 0}, {0.5f, 0}},
                                 {"LeftBar", {0, 0}, {0, 1}, {0, 0.5f}},
                                 {"RightBar", {1, 0}, {1, 1}, {1, 0.5f}}};

// A turn about the axis that looks at the viewer, in degrees, or one about all three axes.
Quaternion ReadRotation(Core::JsonReader& reader) {
    Vector3 degrees{0};
    if (reader.Peek() == '[') ReadNumbers(&degrees.x, 3, reader);
    else degrees.z = static_cast<float>(reader.ReadDouble());
    return FromAngles(degrees);
}

std::string folder = "content/templates";
Core::OrderedMap<std::string, std::unique_ptr<Template>>& Loaded() {
    static Core::OrderedMap<std::string, std::unique_ptr<Template>> templates;
    return templates;
}

Core::OrderedMap<std::string, std::string>& Words() {
    static Core::OrderedMap<std::string, std::string> words;
    return words;
}

// Leads from the parts of a template to those of a copy.
struct CopyMap : Remapper {
    std::unordered_map<const Entity*, Entity*> Copies;
    Entity* Lead(Entity* target, uint32_t) const override {
        const auto found = Copies.find(target);
        return found == Copies.end() ? nullptr : found->second;
    }
};

}  // namespace

// ---- Reading ----

static Component* PresentOn(const Object& object, const ComponentClass& wanted) {
    for (const auto& component : object.Components())
        if (&component->Class().Type() == &wanted.Type()) return component.get();
    return nullptr;
}

// Where a setting leads: "Caption.Label.Text" to a field of a component below, "Button.Clicked" to one of the object
// itself, "Close.Active" to what a file can say of a part.
struct Field {
    Field(Object& object, std::string_view path) : Part(&object) {
        const size_t last = std::min(path.rfind('.'), path.size());
        std::string_view owner = path.substr(0, last);
        Name = path.substr(std::min(last + 1, path.size()));
        const size_t middle = owner.rfind('.');
        Component = FindComponentClass(owner.substr(middle + 1));
        if (Component) owner = owner.substr(0, middle == std::string_view::npos ? 0 : middle);
        HasPart = !owner.empty();
        if (!HasPart) return;
        Part = nullptr;  // the object itself may have any name
        for (const auto& child : object.Children())
            if (!Part) Part = child->Find(owner);
    }
    Object* Part;
    const ComponentClass* Component;
    std::string Name;
    bool HasPart;
};

struct TemplateReader : Remapper {
    explicit TemplateReader(std::string_view text) : Reader(text) {
        Reader.Context = this, Reader.IsStrict = true;
        Kept.Begin = Reader.Token().data() - std::min(text.find_first_not_of(" \t\r\n"), text.size());
    }

    Core::JsonReader Reader;
    Object* Root = nullptr;
    struct Name {
        std::string Text;
        int64_t Byte;
    };
    struct {
        std::vector<Name> Names;
        const char* Begin;  // of the text as the reader holds it
    } Kept;
    mutable int64_t LastByte = -1;                            // of the name that was followed last
    std::unordered_map<const Object*, const Template*> Used;  // what objects started from
    Core::OrderedMap<std::string, std::string> Settings;

    // Fills the object, which is made as soon as a key tells how.
    template <class Make>
    Object* Read(Make&& make) {
        Object* object = nullptr;
        Reader.ReadObject([&](std::string_view key) {
            const bool isName = key == "Name";
            const std::string name = isName ? Reader.ReadText() : std::string(key);
            if (!object) object = make(name);
            if (isName) object->Name = name;
            else ReadKey(*object, key);
        });
        return object ? object : make("Object");
    }

    void ReadKey(Object& object, std::string_view key) {
        if (const auto used = Used.find(&object); used != Used.end())
            if (const std::string* setting = used->second->_settings.Find(std::string(key)))
                return ReadSetting(object, *setting);
        Placement& place = object._placement;
        const auto rectangle = [&](Vector2& value) {
            place.HasRectangle = true;
            ReadNumbers(&value.x, 2, Reader);
        };
        if (key == "Tag") object.Tag = Reader.ReadText();
        else if (key == "Layer") object._layer = LayerNumber(Reader.ReadText());
        else if (key == "Active") object._activeSelf = Reader.ReadBool();
        else if (key == "Position") ReadPosition(place.Position);
        else if (key == "Rotation") place.Rotation = ReadRotation(Reader);
        else if (key == "Scale") ReadNumbers(&place.Scale.x, 3, Reader);
        else if (key == "Size") rectangle(place.Size);
        else if (key == "AnchorMin") rectangle(place.AnchorMin);
        else if (key == "AnchorMax") rectangle(place.AnchorMax);
        else if (key == "Pivot") rectangle(place.Pivot);
        else if (key == "At") ReadPlace(place);
        else if (key == "Use") ReadUse(object);
        else if (key == "Settings" && &object == Root) ReadSettings();
        else if (key == "Children")
            Reader.ReadList([&] { Read([&](const std::string& name) { return Child(object, name); }); });
        else ReadComponent(object, key);
    }

    void ReadPosition(Vector3& position) {
        int count = 0;
        Reader.ReadList([&] {
            if (count == 3) Reader.Fail("too many numbers");
            position[count++] = static_cast<float>(Reader.ReadDouble());
        });
    }

    void ReadPlace(Placement& place) {
        const std::string name = Reader.ReadText();
        for (const NamedPlace& known : Places) {
            if (known.Name != name) continue;
            place.AnchorMin = known.AnchorMin, place.AnchorMax = known.AnchorMax, place.Pivot = known.Pivot;
            place.HasRectangle = true;
            return;
        }
        Reader.Fail("unknown place " + name);
    }

    void ReadUse(Object& object) {
        const std::string path = Reader.ReadText();
        const Template* used = Template::Load(path);
        if (!used) Reader.Fail("the template " + path + " is missing or broken");
        if (!object._components.empty() || !object._children.empty())
            Reader.Fail("Use must come before components and children");
        CopyMap copies;
        Template::Copy(used->Root(), object, copies.Copies);
        Template::RemapTree(object, copies);
        Used[&object] = used;
        if (&object != Root) return;
        for (const auto& [name, field] : used->_settings)
            if (!Settings.Contains(name)) Settings.Set(name, field);
    }

    void ReadSettings() {
        Reader.ReadObject([&](std::string_view name) {
            const std::string key(name);
            Settings.Set(key, Reader.ReadText());
        });
    }

    // A part that was left out appears once it is set.
    void ReadSetting(Object& object, const std::string& path) {
        const Field field(object, path);
        if (!field.Part) Reader.Fail("there is no object for " + path);
        for (Object* part = field.Part; part != &object; part = part->_parent) part->_activeSelf = true;
        if (!field.Component) return ReadKey(*field.Part, field.Name);
        size_t any = 0;
        const Core::Member* member = field.Component->Type().FindKey(field.Name, any);
        if (!member) Reader.Fail("there is no field " + path);
        member->Type->Read(member->In(FieldsOf(ComponentOf(*field.Part, *field.Component))), Reader);
    }

    // Settings may lead to those of a template that a part uses: "Ok.Text".
    void ResolveSettings() {
        for (auto& [name, path] : Settings) {
            const Field field(*Root, path);
            if (!field.Part) throw Core::FormatError("the setting " + name + " leads to no object");
            const auto used = field.Component ? Used.end() : Used.find(field.Part);
            const std::string* inner = used == Used.end() ? nullptr : used->second->_settings.Find(field.Name);
            if (!inner) continue;
            const bool isOwn = !Field(*field.Part, *inner).HasPart;
            path = path.substr(0, path.rfind('.')) + (isOwn ? "." : "/") + *inner;
        }
    }

    static Component& ComponentOf(Object& object, const ComponentClass& wanted) {
        Component* const present = PresentOn(object, wanted);
        return present ? *present : object.Add(wanted);
    }

    void ReadComponent(Object& object, std::string_view key) {
        const ComponentClass* component = FindComponentClass(key);
        if (!component || !component->Make) Reader.Fail("neither a setting nor a component class");
        Reader.ReadRecord(component->Type(), FieldsOf(ComponentOf(object, *component)));
    }

    static Object* Child(Object& parent, const std::string& name) {
        for (const auto& child : parent._children)
            if (child->Name == name) return child.get();
        return &Object::Create(name, &parent);
    }

    Entity* Lead(Entity*, uint32_t nameNumber) const override {
        if (!nameNumber) return nullptr;
        const Name& name = Kept.Names[nameNumber - 1];
        LastByte = name.Byte;
        if (name.Text.empty()) return nullptr;
        if (Object* found = Root->Find(name.Text)) return found;
        throw Core::FormatError("there is no object " + name.Text);
    }
};

static uint32_t KeepPlace(Core::JsonReader& reader, const char* place, std::string name) {
    if (!reader.Context) reader.Fail("only a template file can refer to objects");
    auto& [names, begin] = static_cast<TemplateReader*>(reader.Context)->Kept;
    names.push_back({std::move(name), place - begin});
    return static_cast<uint32_t>(names.size());
}

uint32_t KeepName(Core::JsonReader& reader, const char* place, std::string name) {
    if (name.empty()) return 0;  // leads nowhere, also where another file uses this one
    return KeepPlace(reader, place, std::move(name));
}

void ReadBindings(std::vector<SignalBase::Binding>& bindings, Core::JsonReader& reader) {
    bindings.clear();
    const auto readTarget = [&](SignalBase::Binding& binding, bool withAction) {
        const char* const place = reader.Token().data();
        std::string target = reader.ReadText();
        if (withAction) {
            const size_t point = target.rfind('.');
            binding.Action = target.substr(point + 1);
            target.resize(point == std::string::npos ? 0 : point);
            if (target.empty() && binding.Target.NameNumber()) return;  // "On" came first
        }
        binding.Target = Handle<Component>::Named(KeepPlace(reader, place, std::move(target)));
    };
    const auto readOne = [&] {
        SignalBase::Binding binding;
        if (reader.Peek() == '"') readTarget(binding, true);
        else
            reader.ReadObject([&](std::string_view key) {
                if (key == "Do") readTarget(binding, true);
                else if (key == "On") readTarget(binding, false);
                else if (key != "With") reader.Fail("unknown member");
                else if (reader.Peek() == '"') binding.Value = reader.ReadText();
                else if (reader.Peek() != '0') binding.Value = reader.ReadBool();
                else if (const double number = reader.ReadDouble(); number == Core::ToInt32(number))
                    binding.Value = static_cast<int>(number);
                else binding.Value = static_cast<float>(number);
            });
        bindings.push_back(std::move(binding));
    };
    if (reader.Peek() == '[') reader.ReadList(readOne);
    else readOne();
}

static Component* WithAction(const Object& object, std::string_view action) {
    for (const auto& component : object.Components()) {
        const Core::Member* member = component->Class().Type().FindName(action);
        if (member && member->Type->Kind == Core::ValueKind::Action) return component.get();
    }
    return nullptr;
}

void RemapBindings(std::vector<SignalBase::Binding>& bindings, const Remapper& remapper) {
    for (SignalBase::Binding& binding : bindings) {
        if (Entity* target = remapper.Lead(binding.Target.TryGet(), binding.Target.NameNumber())) {
            const auto* object = dynamic_cast<Object*>(target);
            binding.Target = object ? WithAction(*object, binding.Action) : dynamic_cast<Component*>(target);
        } else if (!binding.Target) {
            // Without a target, the nearest component upwards that has the action.
            for (const Object* object = &remapper.Holder->Object(); object && !binding.Target;
                 object = object->Parent())
                binding.Target = WithAction(*object, binding.Action);
        }
        if (!binding.Target) throw Core::FormatError("there is no action " + binding.Action);
    }
}

static std::string LineAt(std::string_view text, int64_t byte) {
    if (byte < 0) return "";
    const auto line = std::count(text.begin(), text.begin() + std::min<int64_t>(byte, text.size()), '\n') + 1;
    return ":" + std::to_string(line);
}

// Puts the shared values in the place of their names. Lines stay where they are.
static std::string WithWords(std::string_view text, std::string_view file) {
    std::string result;
    for (size_t at; (at = text.find("\"$")) != std::string_view::npos;) {
        const size_t end = text.find('"', at + 2);
        if (end == std::string_view::npos) break;  // the reader tells what is wrong
        const std::string_view name = text.substr(at + 2, end - at - 2);
        const std::string* value = Words().Find(std::string(name));
        result += text.substr(0, at);
        if (!value)
            throw Core::FormatError(std::string(file) + LineAt(result, static_cast<int64_t>(result.size())) +
                                    ": there is no shared value " + std::string(name));
        result += *value;
        text.remove_prefix(end + 1);
    }
    return result.append(text);
}

void Template::Define(std::string_view name, std::string json) {
    std::ranges::replace(json, '\n', ' ');  // so that messages tell the right line
    Words().Set(std::string(name), WithWords(json, name));
}

std::unique_ptr<Template> Template::Parse(std::string_view source, std::string_view name) {
    const std::string text = WithWords(source, name);
    std::unique_ptr<Template> result(new Template);
    TemplateReader reader(text);
    try {
        reader.Read([&](const std::string& objectName) {
            result->_root.reset(new Object(objectName));
            result->_root->_isPrototype = true;
            return reader.Root = result->_root.get();
        });
        reader.Reader.End();
        reader.ResolveSettings();
        result->_settings = std::move(reader.Settings);
        RemapTree(*result->_root, reader);
    } catch (const Core::JsonError& error) {
        throw Core::FormatError(std::string(name) + LineAt(text, error.Byte) + ": " +
                                (error.Path.empty() ? "" : error.Path + ": ") + error.Message);
    } catch (const Core::FormatError& error) {
        throw Core::FormatError(std::string(name) + LineAt(text, reader.LastByte) + ": " + error.what());
    }
    return result;
}

// "closeButton" and "CloseMenu" as a person reads them: "Close Menu".
static std::string Spaced(std::string_view name) {
    std::string text;
    while (name.starts_with('_')) name.remove_prefix(1);
    for (char c : name) {
        if (text.empty()) c = Core::UpperChar(c);
        else if (c >= 'A' && c <= 'Z') text += ' ';
        text += c;
    }
    return text;
}

// The component that a member leads to; null where it leads to none, or to several.
static const ComponentClass* TargetOf(const Core::Member& member) {
    const bool isOne = member.Type->Kind == Core::ValueKind::Reference && !member.Type->Element;
    return isOne ? static_cast<const ReferenceType*>(member.Type)->Target : nullptr;
}

// What stands for a member where no file says how it looks; "" for one that shows nothing.
static std::string PartFor(const Core::Member& member) {
    const std::string text = Core::ToJson(Spaced(member.Name));
    if (member.Type->Kind == Core::ValueKind::Action)
        return R"("Use":"Common/Button","Text":)" + text + R"(,"Clicked":)" + Core::ToJson(std::string(member.Name));
    const ComponentClass* const target = TargetOf(member);
    if (!target || !target->Make || member.Has(Core::NoCopy)) return "";
    const std::string kind(target->Name());
    if (kind == "Button" || kind == "Toggle") return R"("Use":"Common/)" + kind + R"(","Text":)" + text;
    if (kind == "Slider") return R"("Use":"Common/Slider")";
    if (kind == "TextField") return R"("Use":"Common/TextField","Hint":)" + text;
    if (kind == "Label") return R"("Use":"Common/Text","Text":)" + text;
    if (kind == "Image") return R"("Use":"Common/Icon")";
    return R"("Size":[0,0],"StackLayout":{},")" + kind + R"(":{},"Children":[{"Use":"Common/Note","Text":)" + text +
           "}]";
}

std::unique_ptr<Template> Template::ForClass(const ComponentClass& component) {
    std::vector<std::string> parts;
    for (const Core::Member& member : component.Type().Members())
        if (const std::string part = PartFor(member); !part.empty())
            parts.push_back(R"({"Name":)" + Core::ToJson(std::string(member.Name)) + "," + part + "}");
    const std::string name(component.Name());
    const std::string text = R"({"Use":"Common/List","Name":")" + name + R"(","At":"Center",
        "ParentFitter":{"Margin":"$MiddleGap","Most":["$DialogWidth",0]},"Image":{"Color":"Hull","Radius":"$PanelRadius"},")" +
                             name + R"(":{},"Children":[{"Name":"Content",
        "StackLayout":{"Spacing":"$Gap","Padding":"$Inset","ExpandsWidth":true},"Children":[)" +
                             Core::Join(parts, ",") + "]}]}";
    std::unique_ptr<Template> made = Parse(text, name);
    void* const fields = FieldsOf(*PresentOn(*made->_root, component));
    for (const Core::Member& member : component.Type().Members()) {
        const ComponentClass* const target = TargetOf(member);
        const Object* const part = target ? made->_root->Find(member.Name) : nullptr;
        if (Component* const found = part ? PresentOn(*part, *target) : nullptr)
            static_cast<const ReferenceType*>(member.Type)->Set(member.In(fields), *found);
    }
    return made;
}

Template::~Template() = default;

void Template::SetFolder(std::string newFolder) {
    folder = std::move(newFolder);
    Loaded().clear();
}

bool Template::Exists(std::string_view path) {
    return std::filesystem::exists(folder + "/" + std::string(path) + ".json");
}

const Template* Template::Load(std::string_view path) {
    const std::string key(path);
    if (const std::unique_ptr<Template>* known = Loaded().Find(key)) return known->get();
    Loaded().Set(key, nullptr);  // one that uses itself finds nothing
    std::unique_ptr<Template> loaded;
    try {
        loaded = Parse(Core::ReadFile(folder + "/" + key + ".json"), key + ".json");
    } catch (const std::exception& error) {
        Core::LogError(error.what());
    }
    return Loaded().Set(key, std::move(loaded)).get();
}

const Template* Template::LoadOrMake(std::string_view path, const ComponentClass& component) {
    const std::string key(path);
    if (!Exists(path) && !Loaded().Contains(key)) Loaded().Set(key, ForClass(component));
    return Load(path);
}

// ---- Copying ----

void Template::Copy(const Object& from, Object& to, std::unordered_map<const Entity*, Entity*>& copies) {
    to.Tag = from.Tag;
    to._layer = from._layer;
    to._activeSelf = from._activeSelf;
    to._placement = from._placement;
    copies[&from] = &to;
    to._components.reserve(from._components.size());
    for (const auto& component : from._components) {
        const ComponentClass& kind = component->Class();
        std::unique_ptr<Component> copy = kind.Make();
        Core::CopyRecord(kind.Type(), FieldsOf(*copy), FieldsOf(*component));
        copy->_object = &to;
        copy->_enabled = component->_enabled;
        copy->_classNumber = component->_classNumber;
        copies[component.get()] = copy.get();
        to._components.push_back(std::move(copy));
    }
    to._children.reserve(from._children.size());
    for (const auto& child : from._children) {
        std::unique_ptr<Object> copy(new Object(child->Name));
        copy->_parent = &to;
        copy->_isPrototype = to._isPrototype;
        Copy(*child, *copy, copies);
        to._children.push_back(std::move(copy));
    }
}

void Template::RemapTree(Object& root, Remapper& remapper) {
    for (const auto& component : root._components) RemapComponent(*component, remapper);
    for (const auto& child : root._children) RemapTree(*child, remapper);
}

Object& Template::Instantiate(Object* parent) const {
    std::unique_ptr<Object> copy(new Object(_root->Name));
    Object& object = *copy;
    object._parent = parent;
    CopyMap copies;
    Copy(*_root, object, copies.Copies);
    RemapTree(object, copies);
    object.Siblings().push_back(std::move(copy));
    object.UpdateActive();
    return object;
}

Object& LoadScene(std::string_view path) {
    const Template* scene = Template::Load(path);
    if (!scene) throw std::runtime_error("The scene " + std::string(path) + " is missing or broken.");
    World& world = World::Current();
    world.Clear();
    Object& loaded = scene->Instantiate();
    world.Scene = &loaded;
    World::Guard("the loaded scene", [&] { world.SceneLoaded(loaded); });
    return loaded;
}

Pending<Handle<Object>> LoadSceneLater(std::string path) {
    Pending<Handle<Object>> loading;
    World::Post([loading, path = std::move(path)] {
        Handle<Object> scene;
        World::Guard("loading a scene", [&] {
            if (Template::Load(path)) scene = &LoadScene(path);
        });
        loading.Complete(scene);
    });
    return loading;
}

}  // namespace Engine
