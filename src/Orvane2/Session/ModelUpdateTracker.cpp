/*
 * Queues a tracker when its record changes and runs the actions together in RunPending. The queues
 * and the run number are shared by all instances, while each instance owns the subscriptions in
 * its _trackers. Removal also empties the action, so an entry that still waits in a queue does
 * nothing.
 */
#include "Orvane2/Session/ModelUpdateTracker.h"

#include "Engine/World.h"

namespace Orvane2 {

void ModelUpdateTracker::Add(const Key& key, std::shared_ptr<const SharedModel::BaseModel> model,
                             std::function<void()> changedAction) {
    Remove(key);
    const auto tracker = std::make_shared<Tracker>(Tracker{_owner, std::move(model), std::move(changedAction)});
    // The tracker owns its model, so the model's callback holds it only weakly; a strong pointer
    // would keep both alive in a circle.
    tracker->Token = tracker->Model->ModelChanged.Add([changed = std::weak_ptr(tracker)] {
        const std::shared_ptr<Tracker> tracker = changed.lock();
        if (!tracker) return;
        // Without the second queue, an action that changes its own record would refill _pending
        // and the loop in RunPending would not end.
        const bool hasRunNow = _run && tracker->LastRun == _run;
        (hasRunNow ? _pendingNextFrame : _pending).push_back(tracker);
    });
    _trackers[key] = tracker;
}

void ModelUpdateTracker::Remove(const Key& key) {
    const auto found = _trackers.find(key);
    if (found == _trackers.end()) return;
    End(*found->second);
    _trackers.erase(found);
}

void ModelUpdateTracker::Cleanup() {
    for (const auto& [key, tracker] : _trackers) End(*tracker);
    _trackers.clear();
}

// The tracker may be the one whose action is running: the action itself ends with its last copy.
void ModelUpdateTracker::End(Tracker& tracker) {
    tracker.Model->ModelChanged.Remove(tracker.Token);
    tracker.Action = nullptr;
}

void ModelUpdateTracker::RunPending() {
    static int64_t runs = 0;
    _run = ++runs;
    while (!_pending.empty()) {
        const std::shared_ptr<Tracker> tracker = std::move(_pending.back());
        _pending.pop_back();
        tracker->LastRun = _run;
        const std::function<void()> action = tracker->Action;
        if (action && tracker->Owner) Engine::World::Guard("the answer to a changed record", action);
    }
    _run = 0;
    _pending.swap(_pendingNextFrame);
}

}  // namespace Orvane2
