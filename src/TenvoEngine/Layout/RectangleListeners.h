#pragma once
#include "Engine/Object.h"

namespace TenvoEngine {

// Tells when the size of its object's rectangle has changed.
class RectTransformTracker : public Engine::Component {
public:
    Engine::Signal<> OnRectTransformChanged;
    void OnRectangleChanged() override { OnRectTransformChanged(); }
    COMPONENT
};

// The same for listeners that come at run time; each one listens as long as its object lives.
class RectListener : public Engine::Component {
public:
    // On the reference object, whose rectangle is watched. It also keeps that from being cleared away with its
    // siblings.
    static RectListener& Add(Engine::Object& reference, Engine::Object& listener, std::function<void()> action);
    void AddListener(Engine::Object& listener, std::function<void()> action);
    void OnRectangleChanged() override;
    COMPONENT

private:
    std::vector<std::pair<Engine::Handle<Engine::Object>, std::function<void()>>> _trackers;
};

}  // namespace TenvoEngine
