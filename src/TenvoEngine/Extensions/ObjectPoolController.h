/*
 * Ties a pool to a template: when the pool needs a new item, it calls the given creator or else
 * CreateObject, which puts a copy of the template below the container. Callers take and release
 * through ObjectPool, whose callbacks prepare, put away and destroy the items.
 */
#pragma once
#include "Engine/Pool.h"
#include "Engine/Template.h"

namespace TenvoEngine {

// A pool of copies of one template, which stand below an object of its own. T is the copies' object, or a component on
// it.
template <class T>
class ObjectPoolController {
public:
    using Item = Engine::Handle<T>;
    using Callback = std::function<void(const Item&)>;

    ObjectPoolController(const Engine::Template& objectTemplate, Callback onTake, Callback onRelease,
                         std::function<Item()> create = {}, Callback onDestroy = {}, bool collectionCheck = true,
                         size_t maximumSize = 10000)
        : _objectTemplate(objectTemplate),
          _container(&Engine::Object::Create("Object " + objectTemplate.Root().Name + " Pool Container")),
          ObjectPool({create ? std::move(create) : [this] { return CreateObject(); }, std::move(onTake),
                      std::move(onRelease), onDestroy ? std::move(onDestroy) : &Destroy},
                     collectionCheck, maximumSize) {}
    // The default creator holds `this`, so a copied pool would go on creating through the first
    // controller.
    ObjectPoolController(const ObjectPoolController&) = delete;

    Item CreateObject() {
        if constexpr (std::is_same_v<T, Engine::Object>) return &_objectTemplate.Instantiate(_container.TryGet());
        else return &_objectTemplate.Instantiate<T>(_container.TryGet());
    }

private:
    static void Destroy(const Item& item) {
        if (!item) return;
        // For a component the whole object goes, not just the component.
        if constexpr (std::is_same_v<T, Engine::Object>) item->Destroy();
        else item->Object().Destroy();
    }

    // Held by reference: the template must outlive this controller.
    const Engine::Template& _objectTemplate;
    Engine::Handle<Engine::Object> _container;

public:
    // Declared last because members are initialised in this order, and its default creator uses
    // the two above.
    Engine::Pool<Item> ObjectPool;
};

}  // namespace TenvoEngine
