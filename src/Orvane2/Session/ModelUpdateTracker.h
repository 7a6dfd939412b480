#pragma once
#include <functional>
#include <map>

#include "Engine/Component.h"
#include "SharedModel/DesignBaseModel.h"

namespace Orvane2 {

// Calls a view back when a record that it shows has changed: once for each change, late in the frame, when all records
// of an answer are in place. It ends with its owner.
class ModelUpdateTracker {
public:
    explicit ModelUpdateTracker(const Engine::Component& owner) : _owner(&owner) {}
    ModelUpdateTracker(const ModelUpdateTracker&) = delete;
    ~ModelUpdateTracker() { Cleanup(); }

    // Replaces what was watched of the same record before, also where the record was loaded anew meanwhile.
    template <class T>
    void AddTracker(const std::shared_ptr<T>& model, std::function<void()> changedAction) {
        if (model) Add({&T::Type(), model->Id}, model, std::move(changedAction));
    }
    // A design lives for ever.
    template <std::derived_from<SharedModel::DesignRecord> T>
    void AddTracker(const T* design, std::function<void()> changedAction) {
        AddTracker(std::shared_ptr<const T>(std::shared_ptr<void>(), design), std::move(changedAction));
    }
    void Cleanup();

    // Called by the data store at the end of a frame; the last change comes first. An action that changes its own
    // record again runs in the next frame.
    static void RunPending();

    // ---- Named, but read by nobody ----
    template <class T>
    void RemoveTracker(const T& model) {
        Remove({&std::remove_cvref_t<decltype(*model)>::Type(), model->Id});
    }

private:
    struct Tracker {
        Engine::Handle<const Engine::Component> Owner;  // destroyed, it still waits for the end of the frame
        std::shared_ptr<const SharedModel::BaseModel> Model;
        std::function<void()> Action;  // empty once it was removed
        int Token = 0;
        int64_t LastRun = 0;
    };
    using Key = std::pair<const Core::RecordType*, int>;  // records of two kinds may have the same id
    void Add(const Key& key, std::shared_ptr<const SharedModel::BaseModel> model, std::function<void()> changedAction);
    void Remove(const Key& key);
    static void End(Tracker& tracker);

    Engine::Handle<const Engine::Component> _owner;
    std::map<Key, std::shared_ptr<Tracker>> _trackers;
    inline static std::vector<std::shared_ptr<Tracker>> _pending, _pendingNextFrame;
    inline static int64_t _run = 0;
};

}  // namespace Orvane2
