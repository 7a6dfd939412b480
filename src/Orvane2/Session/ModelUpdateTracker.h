#pragma once
#include <functional>
#include <map>

#include "SharedModel/BaseModel.h"

namespace Orvane2 {

// Calls a view back when a record that it shows has changed: once for each change, late in the frame, when all records
// of an answer are in place. It ends with its owner.
class ModelUpdateTracker {
public:
    ModelUpdateTracker() = default;
    ModelUpdateTracker(const ModelUpdateTracker&) = delete;
    ~ModelUpdateTracker() { Cleanup(); }

    // Replaces what was watched of the same record before.
    template <class T>
    void AddTracker(const std::shared_ptr<T>& model, std::function<void()> changedAction) {
        Add(model, std::move(changedAction));
    }
    template <class T>
    void RemoveTracker(const std::shared_ptr<T>& model) {
        Remove(model.get());
    }
    void Cleanup();

    // Called by the data store at the end of a frame. An action that changes its own record again runs in the next
    // frame.
    static void RunPending();

private:
    struct Tracker {
        std::shared_ptr<const SharedModel::BaseModel> Model;
        std::function<void()> Action;  // empty once it was removed
        int Token = 0;
    };
    void Add(std::shared_ptr<const SharedModel::BaseModel> model, std::function<void()> changedAction);
    void Remove(const SharedModel::BaseModel* model);
    std::map<const SharedModel::BaseModel*, std::shared_ptr<Tracker>> _trackers;
};

}  // namespace Orvane2
