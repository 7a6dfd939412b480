#include "Engine/Object.h"

#include <algorithm>
#include <unordered_map>

#include <glm/ext/matrix_transform.hpp>
#include <glm/gtc/quaternion.hpp>

#include "Engine/Canvas/Layout.h"
#include "Engine/Routine.h"
#include "Engine/World.h"

namespace Engine {

Object& Object::Create(std::string name, Object* parent) {
    std::unique_ptr<Object> created(new Object(std::move(name)));
    Object& object = *created;
    object._parent = parent;
    if (parent) object._layer = parent->_layer;
    object._isPrototype = parent && parent->_isPrototype;
    object.Siblings().push_back(std::move(created));
    object.UpdateActive();
    return object;
}

std::vector<std::unique_ptr<Object>>& Object::Siblings() const {
    return _parent ? _parent->_children : World::Current()._roots;
}

int Object::SiblingIndex() const {
    const auto& siblings = Siblings();
    for (size_t i = 0; i < siblings.size(); ++i)
        if (siblings[i].get() == this) return static_cast<int>(i);
    return -1;
}

void Object::SetSiblingIndex(int index) {
    auto& siblings = Siblings();
    const int from = SiblingIndex(), to = std::clamp(index, 0, static_cast<int>(siblings.size()) - 1);
    if (from < 0 || from == to) return;
    const auto begin = siblings.begin();
    if (from < to) std::rotate(begin + from, begin + from + 1, begin + to + 1);
    else std::rotate(begin + to, begin + from, begin + from + 1);
    AskForLayout();
}

std::unique_ptr<Object> Object::Detach() {
    auto& siblings = Siblings();
    const int index = SiblingIndex();
    if (index < 0) return nullptr;
    AskForLayout();
    std::unique_ptr<Object> self = std::move(siblings[index]);
    siblings.erase(siblings.begin() + index);
    return self;
}

void Object::SetParent(Object* parent, bool keepWorldPlace) {
    if (_isEnding || parent == _parent || (parent && parent->IsChildOf(*this))) return;
    const auto scaleOf = [](const Object* object) {
        Vector3 total(1);
        for (; object; object = object->_parent) total *= object->_placement.Scale;
        return total;
    };
    const Vector3 position = WorldPosition(), scale = scaleOf(this);
    const Quaternion rotation = WorldRotation();
    std::unique_ptr<Object> self = Detach();
    if (!self) return;
    _parent = parent;
    Siblings().push_back(std::move(self));
    _isStale = false;  // what lies below is told anew
    MarkResized();
    if (keepWorldPlace) {
        _placement.Scale = scale / scaleOf(parent);
        SetWorldRotation(rotation);
        SetWorldPosition(position);
    }
    for (const Handle<Component>& component : GetAllInChildren<Component>(true))
        if (component && component->_awake) World::Guard(*component, "OnParentChanged", &Component::OnParentChanged);
    if (!IsDestroyed()) UpdateActive();
}

Object* Object::Find(std::string_view nameOrPath) {
    const size_t slash = nameOrPath.find('/');
    const std::string_view first = nameOrPath.substr(0, slash);
    if (Name == first) {
        if (slash == std::string_view::npos) return this;
        for (const auto& child : _children)
            if (Object* found = child->Find(nameOrPath.substr(slash + 1))) return found;
    }
    for (const auto& child : _children)
        if (Object* found = child->Find(nameOrPath)) return found;
    return nullptr;
}

bool Object::IsChildOf(const Object& other) const {
    for (const Object* object = this; object; object = object->_parent)
        if (object == &other) return true;
    return false;
}

std::string Object::Path() const { return (_parent ? _parent->Path() + "/" : "") + Name; }

void Object::Destroy() {
    if (_isEnding || IsDestroyed()) return;
    std::unique_ptr<Object> self = Detach();
    RunEnd();
    Bury();
    if (self) World::Current()._deadObjects.push_back(std::move(self));
}

void Object::DestroyChildren() {
    while (!_children.empty()) _children.back()->Destroy();
}

// The hooks of the end see a whole object still; its handles turn false after them.
void Object::RunEnd() {
    _isEnding = true;
    for (size_t i = 0; i < _children.size(); ++i) _children[i]->RunEnd();
    _active = false;
    for (size_t i = 0; i < _components.size(); ++i) _components[i]->End();
}

void Object::Bury() {
    for (const auto& child : _children) child->Bury();
    for (const auto& component : _components) component->InvalidateHandles();
    InvalidateHandles();
}

void Object::SetActive(bool active) {
    _activeSelf = active;
    UpdateActive();
}

// Hooks may change the tree at will, so the walk goes over handles.
void Object::UpdateActive() {
    const bool active = _activeSelf && (!_parent || _parent->_active) && !_isPrototype && !_isEnding;
    if (active == _active) return;
    _active = active;
    AskForLayout();
    if (active) return WakeUp();
    const std::vector<Handle<Component>> components(_components.begin(), _components.end());
    for (const Handle<Component>& component : components)
        if (component && !_active) {
            component->SetActive(false);
            Routine::StopAll(*component);
        }
    const std::vector<Handle<Object>> children(_children.begin(), _children.end());
    for (const Handle<Object>& child : children)
        if (child) child->UpdateActive();
}

void Object::WakeUp() {
    if (!_components.empty()) {
        const std::vector<Handle<Component>> components(_components.begin(), _components.end());
        for (const Handle<Component>& component : components)
            if (component && _active) component->WakeUp();
    }
    if (_children.empty()) return;
    const std::vector<Handle<Object>> children(_children.begin(), _children.end());
    for (const Handle<Object>& child : children)
        if (child) child->UpdateActive();
}

void Object::SetLayer(int layer) {
    if (std::exchange(_layer, layer) != layer) ++_worldChanges;  // seen by other cameras from now on
    for (const auto& child : _children) child->SetLayer(layer);
}

static int NumberOf(const ComponentClass& component) {
    static std::unordered_map<const ComponentClass*, int> numbers;
    return numbers.try_emplace(&component, static_cast<int>(numbers.size())).first->second;
}

Component& Object::Add(const ComponentClass& component) {
    _components.push_back(component.Make());
    Component& added = *_components.back();
    added._object = this;
    added._classNumber = NumberOf(component);
    if (_active) added.WakeUp();
    return added;
}

Object* Object::CanvasAbove() {
    Object* above = this;
    while (above && !above->_isCanvas) above = above->_parent;
    return above;
}

// What happens to it is not seen. When it comes to light, that is told.
static bool IsHidden(const Object& object) {
    return !object.IsActive() && object.Parent() && !object.Parent()->IsActive();
}

void Object::MarkChanged() {
    if (IsHidden(*this)) return;
    if (Object* const canvas = CanvasAbove()) canvas->_pictureChange = ++_changes;
    else ++_worldChanges;
}

void Object::AskForLayout() {
    if (IsHidden(*this)) return;
    ++_changes;
    bool isOnCanvas = false;
    for (Object* object = this; object; object = object->_parent)
        object->_layoutChange = _changes, isOnCanvas |= object->_isCanvas;
    if (!isOnCanvas) ++_worldChanges;
}

bool Object::MarkStale() {
    if (_isStale) return false;
    _isStale = true;
    for (const auto& child : _children) child->MarkStale();
    return true;
}

void Object::MarkMoved() {
    if (MarkStale()) MarkChanged();
}
void Object::MarkResized() { MarkStale(), AskForLayout(); }

void Object::SetPlacement(const Engine::Placement& placement) { _placement = placement, MarkResized(); }
void Object::SetPosition(Vector3 position) {
    _placement.Position = position;
    if (_parent && _parent->Get<LayoutGroup>()) MarkResized();  // which may put it back
    else MarkMoved();
}
void Object::SetRotation(Quaternion rotation) { _placement.Rotation = rotation, MarkMoved(); }
void Object::SetScale(Vector3 scale) { _placement.Scale = scale, MarkMoved(); }
void Object::SetSize(Vector2 size) { _placement.Size = size, _placement.HasRectangle = true, MarkResized(); }
void Object::SetPivot(Vector2 pivot) { _placement.Pivot = pivot, _placement.HasRectangle = true, MarkResized(); }
void Object::SetAnchors(Vector2 min, Vector2 max) {
    _placement.AnchorMin = min, _placement.AnchorMax = max, _placement.HasRectangle = true;
    MarkResized();
}

// The point of the parent's rectangle from which the pivot's distance counts.
static Vector2 AnchorPoint(const Placement& placement, const Rectangle& parent) {
    const Vector2 anchor = placement.AnchorMin + (placement.AnchorMax - placement.AnchorMin) * placement.Pivot;
    return parent.Min() + anchor * parent.Size();
}

void Object::Resolve() const {
    if (!_isStale) return;
    Vector3 position = _placement.Position;
    if (_parent) _parent->Resolve();
    if (_placement.HasRectangle) {
        const Engine::Rectangle parent = _parent ? _parent->_rectangle : Engine::Rectangle{};
        const Vector2 size = (_placement.AnchorMax - _placement.AnchorMin) * parent.Size() + _placement.Size;
        if (!NearlyEqual(size, _rectangle.Size()))
            for (const auto& component : _components)
                if (!component->_active) component->_knownSize = Vector2(-1);  // who is told once it is seen
        const Vector2 corner = -_placement.Pivot * size;
        _rectangle = {corner.x, corner.y, size.x, size.y};
        position += Vector3(AnchorPoint(_placement, parent), 0);
    }
    const Matrix4 parentMatrix = _parent ? _parent->_worldMatrix : Matrix4(1);
    _worldMatrix =
        glm::scale(glm::translate(parentMatrix, position) * glm::mat4_cast(_placement.Rotation), _placement.Scale);
    _isStale = false;
}

const Engine::Rectangle& Object::Rectangle() const { return Resolve(), _rectangle; }
const Matrix4& Object::WorldMatrix() const { return Resolve(), _worldMatrix; }
Vector3 Object::WorldPosition() const { return Vector3(WorldMatrix()[3]); }
Vector3 Object::ToWorld(Vector3 point) const { return Vector3(WorldMatrix() * Vector4(point, 1)); }
Vector3 Object::ToLocal(Vector3 worldPoint) const {
    return Vector3(glm::inverse(WorldMatrix()) * Vector4(worldPoint, 1));
}

Quaternion Object::WorldRotation() const {
    Quaternion total = _placement.Rotation;
    for (const Object* above = _parent; above; above = above->_parent) total = above->_placement.Rotation * total;
    return total;
}

void Object::SetWorldRotation(Quaternion rotation) {
    SetRotation(_parent ? glm::inverse(_parent->WorldRotation()) * rotation : rotation);
}

void Object::SetWorldPosition(Vector3 position) {
    if (_parent) position = _parent->ToLocal(position);
    if (_placement.HasRectangle)
        position -= Vector3(AnchorPoint(_placement, _parent ? _parent->Rectangle() : Engine::Rectangle{}), 0);
    SetPosition(position);
}

}  // namespace Engine
