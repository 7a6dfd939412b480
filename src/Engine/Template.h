#pragma once
#include <unordered_map>

#include "Engine/Object.h"
#include "Engine/Routine.h"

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
//
// A template that others use can give short names to what they will change, on its root:
//
//     "Settings": {"Text": "Caption.Label.Text", "Clicked": "Button.Clicked", "Icon": "Icon.Image.Picture"}
//
// lets them write {"Use": "Common/Button", "Name": "Ok", "Text": "Open", "Clicked": "Unlock"}. A part that is not
// active appears when it is set.
namespace Engine {

class Template {
public:
    // By path below the content folder, without ".json". Null, and a line in the log, when there is none or it is
    // broken.
    static const Template* Load(std::string_view path);
    static bool Exists(std::string_view path);
    // The same, but a plain one where nobody has written the file yet, so that a screen can be used from its first day.
    static const Template* LoadOrMake(std::string_view path, const ComponentClass& component);
    // Where the files are; changing it forgets what was loaded.
    static void SetFolder(std::string folder);
    // Gives a name to a value that many files share: "$Name" stands for it in them. Files that are loaded already keep
    // the old one. A value may contain names that were given before.
    static void Define(std::string_view name, std::string json);
    // A template from a text; the name stands in messages. Fails with the line and the field.
    static std::unique_ptr<Template> Parse(std::string_view text, std::string_view name);

    // A plain panel for a class that has no file yet, made from its declaration: the parts that its handles lead to,
    // one below the other, and a button for each of its actions. They look like the templates in the folder Common.
    static std::unique_ptr<Template> ForClass(const ComponentClass& component);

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
    Core::OrderedMap<std::string, std::string> _settings;  // short names for fields of its parts
};

// A field that names a template: by its path in files, or as it is in code.
class TemplateLink {
public:
    TemplateLink() = default;
    explicit TemplateLink(std::string path) : Path(std::move(path)) {}
    TemplateLink(const Template& known) : _known(&known) {}

    // Null when none is named, or when it is missing or broken.
    const Template* TryGet() const { return _known || Path.empty() ? _known : Template::Load(Path); }
    explicit operator bool() const { return TryGet(); }
    const Template* operator->() const {
        const Template* found = TryGet();
        if (!found)
            throw std::logic_error(Path.empty() ? "No template is set." : "The template " + Path + " is missing.");
        return found;
    }
    std::string Path;

private:
    const Template* _known = nullptr;
};

// Replaces everything that is not kept by the scene of a file, which is a template. The old scene has ended before the
// new one wakes.
Object& LoadScene(std::string_view path);
// The same at the start of the next frame, for a routine to await. A scene that is missing or broken gives nothing and
// costs a line in the log; the present one stays.
Pending<Handle<Object>> LoadSceneLater(std::string path);

}  // namespace Engine

namespace Core {

template <>
struct ValueOps<Engine::TemplateLink> {
    static constexpr ValueKind Kind = ValueKind::Other;  // readers fill texts themselves
    static void Read(Engine::TemplateLink& value, JsonReader& reader) {
        value = Engine::TemplateLink(reader.ReadText());
    }
    static void Write(const Engine::TemplateLink& value, JsonWriter& writer) {
        writer.Write(std::string_view(value.Path));
    }
    static bool IsDefault(const Engine::TemplateLink& value) { return value.Path.empty(); }
};

}  // namespace Core
