#pragma once
#include "Engine/Component.h"

namespace Engine {

// Where an object stands below its parent. An object with a rectangle is laid out on its parent's rectangle: the
// anchors are parts of the parent's size, `Size` is added to the stretch between them, `Position` is the pivot's
// distance from there.
struct Placement {
    Vector3 Position{0};
    Quaternion Rotation{1, 0, 0, 0};
    Vector3 Scale{1};
    bool HasRectangle = false;
    Vector2 AnchorMin{0.5f}, AnchorMax{0.5f}, Pivot{0.5f};
    Vector2 Size{0};
};

// A thing in a scene: a name, a place in the tree, and the components that make it something. Parents own their
// children.
class Object final : public Entity {
public:
    // A new root of the current scene, or a child.
    static Object& Create(std::string name, Object* parent = nullptr);

    std::string Name;
    std::string Tag;

    // ---- The tree ----
    Object* Parent() const { return _parent; }
    const std::vector<std::unique_ptr<Object>>& Children() const { return _children; }
    // Null moves it to the roots of the scene. The place in the world stays, or else the placement below the parent.
    void SetParent(Object* parent, bool keepWorldPlace = false);
    int SiblingIndex() const;
    void SetSiblingIndex(int index);  // the last one where the index is too large
    // The first one with the name, itself and then below it, or a path such as "Panel/Title".
    Object* Find(std::string_view nameOrPath);
    bool IsChildOf(const Object& other) const;  // also true for itself
    std::string Path() const;                   // for messages

    // Gone for every look-up and handle from now on; the memory lives on until the end of the frame.
    void Destroy();
    void DestroyChildren();

    // ---- Activity and layers ----
    bool IsActiveSelf() const { return _activeSelf; }
    bool IsActive() const { return _active; }  // itself and all above it
    void SetActive(bool active);
    int Layer() const { return _layer; }
    void SetLayer(int layer);  // of the whole subtree

    // ---- Components ----
    template <class T>
    T& Add() {
        return static_cast<T&>(Add(ComponentClassOf<T>));
    }
    Component& Add(const ComponentClass& component);
    const std::vector<std::unique_ptr<Component>>& Components() const { return _components; }
    // By class, base class or interface; null when there is none.
    template <class T>
    T* Get() const {
        for (const auto& component : _components)
            if (T* found = component->As<T>()) return found;
        return nullptr;
    }
    template <class T>
    T& GetOrAdd() {
        T* found = Get<T>();
        return found ? *found : Add<T>();
    }
    template <class T>
    T* GetInParents() const {  // itself first
        for (const Object* object = this; object; object = object->_parent)
            if (T* found = object->Get<T>()) return found;
        return nullptr;
    }
    template <class T>
    T* GetInChildren(bool alsoInactive = false) const {  // itself first
        if (!alsoInactive && !_active) return nullptr;
        if (T* found = Get<T>()) return found;
        for (const auto& child : _children)
            if (T* found = child->GetInChildren<T>(alsoInactive)) return found;
        return nullptr;
    }
    template <class T>
    std::vector<Handle<T>> GetAllInChildren(bool alsoInactive = false) const {
        std::vector<Handle<T>> found;
        Visit([&](const Object& object) {
            if (!alsoInactive && !object._active) return false;
            for (const auto& component : object._components)
                if (T* match = component->As<T>()) found.push_back(match);
            return true;
        });
        return found;
    }

    // ---- The place ----
    const Engine::Placement& Placement() const { return _placement; }
    void SetPlacement(const Engine::Placement& placement);
    void SetPosition(Vector3 position);  // below the parent
    void SetRotation(Quaternion rotation);
    void SetScale(Vector3 scale);
    void SetSize(Vector2 size);  // what is added to the stretch between the anchors
    void SetAnchors(Vector2 min, Vector2 max);
    void SetPivot(Vector2 pivot);
    // Its own rectangle around the pivot, empty for an object without one.
    const Engine::Rectangle& Rectangle() const;
    const Matrix4& WorldMatrix() const;
    Vector3 WorldPosition() const;
    void SetWorldPosition(Vector3 position);
    Quaternion WorldRotation() const;
    void SetWorldRotation(Quaternion rotation);
    Vector3 ToWorld(Vector3 point) const;
    Vector3 ToLocal(Vector3 worldPoint) const;

    // ---- Changes of pictures: places, activity, the tree, and what graphics report ----
    // All are counted, so that whoever keeps something drawn can compare. Here those on canvases and in layouts, then
    // what cameras see, which is all that lies on no canvas over the screen.
    static int64_t Changes() { return _changes; }
    static int64_t WorldChanges() { return _worldChanges; }
    // It looks different. The canvas on which it lies is drawn anew, or else the world.
    void MarkChanged();
    static void MarkAllChanged() { _commonChange = ++_changes, ++_worldChanges; }
    // For a change that can also move rectangles: the canvas is laid out anew.
    void AskForLayout();
    static void AskForAllLayouts() { MarkAllChanged(), _commonLayoutChange = _changes; }
    // The count at the last change of a canvas, and at the last one here or below that asked for a layout.
    int64_t PictureChange() const { return std::max({_pictureChange, _layoutChange, _commonChange}); }
    int64_t LayoutChange() const { return std::max(_layoutChange, _commonLayoutChange); }

    // Calls visit(object) from the top down; false leaves out what is below.
    template <class Visitor>
    void Visit(Visitor&& visit) const {
        if (!visit(*this)) return;
        for (const auto& child : _children) child->Visit(visit);
    }

private:
    friend class World;
    friend class Component;
    friend class Template;
    friend class Canvas;
    friend struct TemplateReader;

    Object(std::string name) : Name(std::move(name)) {}
    std::vector<std::unique_ptr<Object>>& Siblings() const;
    std::unique_ptr<Object> Detach();
    void UpdateActive();
    void WakeUp();
    void RunEnd();
    void Bury();
    Object* CanvasAbove();
    bool MarkStale();  // false when it was so before
    void MarkMoved();
    void MarkResized();
    void Resolve() const;

    inline static int64_t _changes = 0, _worldChanges = 0, _commonChange = 0, _commonLayoutChange = 0;
    int64_t _pictureChange = 0, _layoutChange = 0;
    Object* _parent = nullptr;
    std::vector<std::unique_ptr<Object>> _children;
    std::vector<std::unique_ptr<Component>> _components;
    Engine::Placement _placement;
    int _layer = 0;
    bool _activeSelf = true, _active = false, _isEnding = false;
    bool _isPrototype = false;  // of a template: never active, never found
    bool _isCanvas = false;

    // The resolved place. Below an object that is stale, everything is stale.
    mutable bool _isStale = true;
    mutable Engine::Rectangle _rectangle;
    mutable Matrix4 _worldMatrix{1};
};

}  // namespace Engine

#include "Engine/References.h"  // so that every component can have handles among its fields
