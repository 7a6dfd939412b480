/*
 * Runs actions when a watched object's rectangle changes. Add puts the listener component on that
 * object if needed and stores the action with the object it belongs to.
 */
#include "TenvoEngine/Layout/RectangleListeners.h"

namespace TenvoEngine {

DESCRIBE_COMPONENT(RectTransformTracker, Engine::Component)
    MEMBERS(OnRectTransformChanged)
END

DESCRIBE_COMPONENT(RectListener, Engine::Component)
END

RectListener& RectListener::Add(Engine::Object& reference, Engine::Object& listener, std::function<void()> action) {
    auto& watched = reference.GetOrAdd<RectListener>();
    reference.Tag = "DoNotDestroy";
    watched.AddListener(listener, std::move(action));
    return watched;
}

void RectListener::AddListener(Engine::Object& listener, std::function<void()> action) {
    _trackers.emplace_back(&listener, std::move(action));
}

void RectListener::OnRectangleChanged() {
    std::erase_if(_trackers, [](const auto& tracker) { return !tracker.first; });
    // The loop uses a copy, since an action may add listeners, and tests each again because an
    // earlier action may have destroyed it.
    for (const auto& [listener, action] : std::vector(_trackers))
        if (listener) action();
}

}  // namespace TenvoEngine
