#include "Engine/World.h"

#include <algorithm>
#include <mutex>

#include "Core/Log.h"
#include "Engine/Audio/Audio.h"
#include "Engine/Canvas/Canvas.h"
#include "Engine/Canvas/Pointer.h"
#include "Engine/Physics/Physics.h"
#include "Engine/Platform/Input.h"
#include "Engine/Routine.h"
#include "Engine/Tween.h"

namespace Engine {

static World* current = nullptr;

// What other threads wish to be done on this one.
static std::mutex postedLock;
static std::vector<std::function<void()>> posted;

static std::vector<std::function<void()>> TakePosted(World* world) {
    const std::scoped_lock lock(postedLock);
    current = world;
    return std::exchange(posted, {});
}

World::World()
    : _updates{{}, &Component::_updateIndex, "Update", &Component::Update},
      _lateUpdates{{}, &Component::_lateUpdateIndex, "LateUpdate", &Component::LateUpdate},
      _rectangleWatchers{{}, &Component::_watchIndex, "OnRectangleChanged", &Component::CheckRectangle} {
    TakePosted(this);
}

World::~World() {
    const auto end = [this] {
        Clear();
        FreeDead();
    };
    end();  // of the scene, which may listen to services
    _kept.clear();
    end();
    RoutineScheduler::Clear();
    ClearTweens();
    Audio::StopAll();
    Input::Reset();
    Pointers::Reset();
    TakePosted(nullptr);
}

World& World::Current() {
    if (!current) throw std::logic_error("There is no world.");
    return *current;
}

bool World::Exists() { return current; }

void World::Guard(std::string_view place, const std::function<void()>& work) {
    try {
        work();
    } catch (const std::exception& error) {
        Core::LogError(std::string(place) + ": " + error.what());
    }
}

void World::TellFailure(const Component& component, std::string_view hook, const std::exception& error) {
    const std::string line = component.Object().Path() + ", " + std::string(component.Class().Name()) + "." +
                             std::string(hook) + ": " + error.what();
    const int64_t frame = Current()._frameNumber;
    const auto [last, isNew] = Current()._failures.try_emplace(line, frame);
    if (isNew || last->second < frame - 1) Core::LogError(line);
    last->second = frame;
}

template <class... Arguments>
void World::TellAll(std::string_view hook, void (Component::*call)(Arguments...),
                    std::type_identity_t<Arguments>... arguments) {
    std::vector<Handle<Component>> listeners;
    for (const auto& root : _roots)
        root->Visit([&](const Object& object) {
            for (const auto& component : object.Components()) listeners.push_back(component.get());
            return object.IsActive();
        });
    // A hook may end or hide those that come after it.
    for (const Handle<Component>& listener : listeners)
        if (listener && listener->IsActive()) Guard(*listener, hook, call, arguments...);
}

void World::TellFocus(bool hasFocus) { TellAll("OnFocusChanged", &Component::OnFocusChanged, hasFocus); }
void World::TellPause(bool isPaused) { TellAll("OnPauseChanged", &Component::OnPauseChanged, isPaused); }
void World::TellLowMemory() { TellAll("OnLowMemory", &Component::OnLowMemory); }

void World::UpdateList::Add(Component& component) {
    component.*Index = static_cast<int>(Components.size());
    Components.push_back(&component);
}

void World::UpdateList::Remove(Component& component) {
    if (component.*Index < 0) return;
    Components[component.*Index] = nullptr;
    component.*Index = -1;
}

void World::UpdateList::Run() {
    // Those added meanwhile come with the next frame.
    // A hook that lays out at once runs the list of watchers again, which may shorten it.
    for (size_t i = 0, count = Components.size(); i < std::min(count, Components.size()); ++i)
        if (Component* component = Components[i]) Guard(*component, Hook, Call);
    const size_t before = Components.size();
    if (std::erase(Components, nullptr) && before)
        for (size_t i = 0; i < Components.size(); ++i) Components[i]->*Index = static_cast<int>(i);
}

void World::Register(Component& component) {
    const ComponentClass& kind = component.Class();
    if (kind.HasUpdate) _updates.Add(component);
    if (kind.HasLateUpdate) _lateUpdates.Add(component);
    if (kind.WatchesRectangle) _rectangleWatchers.Add(component);
    if (!component._started) _toStart.push_back(&component);
}

void World::Unregister(Component& component) {
    _updates.Remove(component);
    _lateUpdates.Remove(component);
    _rectangleWatchers.Remove(component);
}

void World::TellRectangleChanges() { _rectangleWatchers.Run(); }

void World::RunStarts() {
    while (!_toStart.empty())
        for (const Handle<Component>& component : std::exchange(_toStart, {})) {
            if (!component || !component->_active || component->_started) continue;
            component->_started = true;
            Guard(*component, "OnStart", &Component::OnStart);
        }
}

void World::RunFixedSteps() {
    const auto due = [&] { return static_cast<double>(_fixedSteps + 1) * FixedStep <= _time + 1e-9; };
    for (; due(); ++_fixedSteps) {
        Physics::Step();
        RoutineScheduler::RunStep();
    }
    Physics::Show(static_cast<float>(_time / FixedStep - static_cast<double>(_fixedSteps)));
}

void World::RunPhase(Phase phase) {
    auto& works = _phases[static_cast<int>(phase)];
    for (size_t i = 0; i < works.size(); ++i) Guard("the frame", works[i]);
}

void World::Post(std::function<void()> work) {
    const std::scoped_lock lock(postedLock);
    if (current) posted.push_back(std::move(work));
}

void World::Step(double seconds) {
    ++_frameNumber;
    _frameTime = seconds * TimeScale;
    _time += _frameTime;
    _realTime += seconds;

    auto posted = TakePosted(this);
    Input::BeginFrame();
    Pointers::Run();
    RunPhase(Phase::Input);
    RunStarts();
    // Players touch what they see: what the server changes comes afterwards.
    for (const auto& work : std::exchange(posted, {})) Guard("posted work", work);
    RunStarts();
    RunFixedSteps();
    _updates.Run();
    RoutineScheduler::RunFrame();
    RunTweens();
    RunStarts();  // what this frame made is set up before anybody sees it
    Audio::RunFrame();
    _lateUpdates.Run();
    Canvas::LayOutAll();
    RunPhase(Phase::Layout);
    RunPhase(Phase::Draw);
    RoutineScheduler::RunEndOfFrame();
    RunPhase(Phase::End);
    FreeDead();
}

// The end of an object may bring the end of others.
void World::FreeDead() {
    while (!_deadObjects.empty() || !_deadComponents.empty()) {
        const auto objects = std::exchange(_deadObjects, {});
        const auto components = std::exchange(_deadComponents, {});
    }
}

void World::Keep(Object& root) {
    root.SetParent(nullptr, true);
    _kept.push_back(&root);
}

void World::Clear() {
    std::vector<Handle<Object>> roots;
    for (const auto& root : _roots)
        if (std::find(_kept.begin(), _kept.end(), root.get()) == _kept.end()) roots.push_back(root.get());
    for (const Handle<Object>& root : roots)
        if (root) root->Destroy();
}

}  // namespace Engine
