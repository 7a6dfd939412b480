#pragma once
#include "Engine/World.h"

namespace TenvoEngine {

class SingletonBase : public Engine::Component {
public:
    bool doNotDestroyOnLoad = true;  // the object stays when another scene is loaded
    static const Core::RecordType& Type();
    void OwnTable() const {}
};

// A service that exists once for the whole run. The first copy to wake becomes the instance; one that a scene brings
// later destroys its own object. No service may rely on another's SingletonAwake having run.
template <class T>
class SingletonBehaviour : public SingletonBase {
public:
    static T* Instance() { return _instance.TryGet(); }

    void OnWake() final {
        if (_instance) return Object().Destroy();
        _instance = static_cast<T*>(this);
        if (doNotDestroyOnLoad) Engine::World::Current().Keep(Object());
        SingletonAwake();
    }

protected:
    virtual void SingletonAwake() {}

private:
    inline static Engine::Handle<T> _instance;
};

}  // namespace TenvoEngine
