#pragma once
#include <functional>
#include <unordered_map>

#include "Engine/Object.h"

namespace Engine {

// The points of a frame, in their order. The parts of the engine hang their work in here.
enum class Phase { Input, Layout, Draw, End };

// Everything that lives: the scene's objects, the frame, the time. There is one at a time; tests make their own and
// step it by hand. An exception in a hook, callback or routine ends only that call and costs one line in the log.
class World {
public:
    World();
    ~World();
    static World& Current();
    static bool Exists();

    // One frame: input, posted work, starts, fixed steps, updates, routines, tweens, late updates, layout, drawing, the
    // end of the destroyed.
    void Step(double seconds);
    // Bodies, and routines that wait for it, go on in even steps, however long the frames are.
    static constexpr double FixedStep = 1.0 / 40;

    // ---- Time in seconds since the start ----
    double Time() const { return _time; }
    double RealTime() const { return _realTime; }  // not slowed by TimeScale
    double FrameTime() const { return _frameTime; }
    int64_t FrameNumber() const { return _frameNumber; }
    double TimeScale = 1;

    // ---- Objects ----
    Handle<Object> Scene;  // that was loaded last
    Core::Event<Object&> SceneLoaded;
    const std::vector<std::unique_ptr<Object>>& Roots() const { return _roots; }
    template <class T>
    T* FindFirst(bool alsoInactive = false) const {
        for (const auto& root : _roots)
            if (T* found = root->GetInChildren<T>(alsoInactive)) return found;
        return nullptr;
    }
    // The object survives the loading of other scenes.
    void Keep(Object& root);
    // Destroys every root that is not kept.
    void Clear();

    // ---- Work ----
    void OnPhase(Phase phase, std::function<void()> work) {
        _phases[static_cast<int>(phase)].push_back(std::move(work));
    }
    // From any thread: runs on the main thread in the next frame, or never when the world ended.
    static void Post(std::function<void()> work);
    // Tells the components that watch their rectangle when its size is another than at the last call. The layout calls
    // it.
    void TellRectangleChanges();
    // Runs work whose failure must end nothing else; the log tells where it happened.
    static void Guard(std::string_view place, const std::function<void()>& work);
    // A hook that fails in every frame is told once.
    template <class... Arguments>
    static void Guard(Component& component, std::string_view hook, void (Component::*call)(Arguments...),
                      std::type_identity_t<Arguments>... arguments) {
        try {
            (component.*call)(arguments...);
        } catch (const std::exception& error) {
            TellFailure(component, hook, error);
        }
    }

    // ---- What the system tells the whole program: every active component hears it ----
    void TellFocus(bool hasFocus);
    void TellPause(bool isPaused);
    void TellLowMemory();

private:
    friend class Object;
    friend class Component;
    static void TellFailure(const Component& component, std::string_view hook, const std::exception& error);
    template <class... Arguments>
    void TellAll(std::string_view hook, void (Component::*call)(Arguments...),
                 std::type_identity_t<Arguments>... arguments);
    void RunPhase(Phase phase);
    void RunStarts();
    void RunFixedSteps();
    void FreeDead();
    // The components with an update of one kind. One that is taken out leaves a gap until the next frame.
    struct UpdateList {
        std::vector<Component*> Components;
        int Component::* Index;
        std::string_view Hook;
        void (Component::*Call)();

        void Add(Component& component);
        void Remove(Component& component);
        void Run();
    };
    void Register(Component& component);
    void Unregister(Component& component);

    std::vector<std::unique_ptr<Object>> _roots;
    std::vector<Handle<Object>> _kept;
    std::vector<Handle<Component>> _toStart;
    UpdateList _updates, _lateUpdates, _rectangleWatchers;
    std::vector<std::unique_ptr<Object>> _deadObjects;
    std::vector<std::unique_ptr<Component>> _deadComponents;
    std::vector<std::function<void()>> _phases[4];
    std::unordered_map<std::string, int64_t> _failures;  // the last frame of each
    double _time = 0, _realTime = 0, _frameTime = 0;
    int64_t _frameNumber = 0, _fixedSteps = 0;
};

}  // namespace Engine
