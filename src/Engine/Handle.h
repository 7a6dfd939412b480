#pragma once
#include <cstdint>
#include <memory>
#include <stdexcept>
#include <type_traits>

// Objects die before their pointers do. A handle is false from the moment in which its target was destroyed, and using
// it then throws; TryGet() gives null instead. Handles are small and may be copied on any thread, but only the main
// thread looks through them.
namespace Engine {

// Anything that a handle can point at.
class Entity {
public:
    Entity();
    virtual ~Entity();
    Entity(const Entity&) = delete;
    Entity& operator=(const Entity&) = delete;

    // Never used again for another entity.
    int64_t InstanceId() const { return static_cast<int64_t>(_generation) << 32 | _slot; }
    bool IsDestroyed() const { return !IsAlive(_slot, _generation); }

    static bool IsAlive(uint32_t slot, uint32_t generation);

protected:
    // Turns all handles false; the memory lives on until the end of the frame.
    void InvalidateHandles();

private:
    template <class T>
    friend class Handle;
    uint32_t _slot, _generation;
};

// Its text names the way to the place that has used the handle.
struct DestroyedError : std::runtime_error {
    DestroyedError();
};

template <class T>
class Handle {
public:
    Handle() = default;
    Handle(std::nullptr_t) {}
    // The target may be known by one of its interfaces: the entity behind it is found at run time.
    template <class U>
        requires std::is_convertible_v<U*, T*>
    Handle(U* target) : _target(target) {
        if (!target) return;
        const Entity* entity;
        if constexpr (std::is_convertible_v<U*, const Entity*>) entity = target;
        else entity = dynamic_cast<const Entity*>(target);
        if (entity) _slot = entity->_slot, _generation = entity->_generation;
    }
    template <class U>
    Handle(const std::unique_ptr<U>& target) : Handle(target.get()) {}
    template <class U>
        requires std::is_convertible_v<U*, T*>
    Handle(const Handle<U>& other) : _target(other._target), _slot(other._slot), _generation(other._generation) {}

    // A handle of a template file on its way to its target: it only knows the number under which the reader keeps the
    // name.
    static Handle Named(uint32_t number) {
        Handle handle;
        handle._generation = number;
        return handle;
    }
    uint32_t NameNumber() const { return _slot ? 0 : _generation; }

    T* TryGet() const { return Entity::IsAlive(_slot, _generation) ? _target : nullptr; }
    explicit operator bool() const { return Entity::IsAlive(_slot, _generation); }
    T& operator*() const {
        if (!*this) throw DestroyedError();
        return *_target;
    }
    T* operator->() const { return &**this; }
    bool operator==(const Handle& other) const { return TryGet() == other.TryGet(); }
    bool operator==(const T* other) const { return TryGet() == other; }

private:
    template <class U>
    friend class Handle;
    T* _target = nullptr;
    uint32_t _slot = 0, _generation = 0;  // slot 0 is never alive
};

}  // namespace Engine
