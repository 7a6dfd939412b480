/*
 * Keeps a list of routines with their labels, so that they can be found by tag or owner and ended.
 * Run first ends those the label replaces, then begins the new one and lists it if it is still
 * running. Finished entries are dropped by the next search for some to end.
 */
#include "Engine/Schedule.h"

#include <algorithm>

#include "Engine/World.h"

namespace Engine::Schedule {

namespace {

struct Entry {
    Schedule::Label Label;
    // Tells an owner that is gone from one that was never given: the handle finds nothing in both
    // cases.
    bool HasOwner;
    Engine::Routine Routine;
};

std::vector<Entry>& Running() {
    static std::vector<Entry> running;
    return running;
}

// What a routine leaves behind when it ends may begin and end others.
template <class Predicate>
void EndWhere(Predicate matches) {
    std::vector<Entry>& running = Running();
    const auto first = std::stable_partition(running.begin(), running.end(), [&](const Entry& entry) {
        return entry.Routine.IsRunning() && !matches(entry);
    });
    // Moved out of the list before the first is stopped, because Stop may run code that calls Run
    // or End.
    std::vector<Entry> ending(std::make_move_iterator(first), std::make_move_iterator(running.end()));
    running.erase(first, running.end());
    for (Entry& entry : ending) entry.Routine.Stop();
}

Routine Later(double seconds, std::function<void()> call) {
    co_await Wait(seconds);
    call();
}

}  // namespace

Routine Run(Label label, const std::function<Routine()>& begin) {
    if (label.IsSinglePerTag) End(label.Tag);
    if (label.IsSinglePerOwner && label.Owner) EndOf(*label.Owner);
    // Read before begin, which might destroy the owner, and before the label is moved away.
    const bool hasOwner = static_cast<bool>(label.Owner);
    const Routine routine = begin();
    if (routine.IsRunning()) Running().push_back({std::move(label), hasOwner, routine});
    return routine;
}

Routine CallLater(double seconds, std::function<void()> call, Label label) {
    return Run(std::move(label), [&] { return Later(seconds, std::move(call)); });
}

void End(std::string_view tag) {
    EndWhere([&](const Entry& entry) { return entry.Label.Tag == tag; });
}

void EndOf(const Object& owner) {
    EndWhere([&](const Entry& entry) { return entry.Label.Owner == &owner; });
}

void EndOrphans() {
    EndWhere([](const Entry& entry) {
        const Object* owner = entry.Label.Owner.TryGet();
        return entry.HasOwner && (!owner || (entry.Label.EndsWhenInactive && !owner->IsActive()));
    });
}

}  // namespace Engine::Schedule
