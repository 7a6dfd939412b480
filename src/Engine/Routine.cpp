/*
 * Keeps suspended coroutines in lists by what they wait for and resumes them from the world's
 * frame. A wait marks the state as suspended, then puts it in a queue, the conditions or a plain
 * list; the scheduler takes entries out and resumes them. A stopped routine may still sit in such
 * a list and is skipped there, because its frame is gone. Freeing is put off while a routine is on
 * the stack, so a wait must report through Suspended before it stores the state.
 */
#include "Engine/Routine.h"

#include <algorithm>
#include <memory_resource>
#include <unordered_set>

#include "Core/Log.h"
#include "Engine/Component.h"
#include "Engine/Schedule.h"
#include "Engine/World.h"

namespace Engine {

// Those whose frames are alive; a world that ends takes them along, wherever they wait.
static std::pmr::unordered_set<RoutineState*>& Alive() {
    // Declared before the set, so it is destroyed after it.
    static std::pmr::unsynchronized_pool_resource places;  // they come and go by the thousand
    static std::pmr::unordered_set<RoutineState*> alive(&places);
    return alive;
}

// One that a destroyed component begins ends at its first wait.
RoutineState::RoutineState(Component* owner) : _owner(owner), _isStopped(owner && owner->IsDestroyed()) {
    Alive().insert(this);
    if (owner) owner->_routines.push_back(this);
}

void RoutineState::Free() {
    // Destroying a frame can lead back here, so the lists and Frame are cleared first and a second
    // call returns at once. The frame's promise holds a reference to this state: callers keep
    // their own until this returns.
    if (!Frame) return;
    Alive().erase(this);
    if (_owner) std::erase(_owner->_routines, this);
    std::exchange(Frame, nullptr).destroy();
    for (const Resumable& waiting : std::exchange(Waiting, {})) Resume(waiting);
}

void RoutineState::Suspended() {
    _isOnStack = false;
    if (_isStopped) Free();
}

void RoutineState::Stop() {
    _isStopped = true;
    if (!_isOnStack) Free();
}

void RoutineState::Resume(const std::shared_ptr<RoutineState>& state) {
    if (!state->Frame || state->_isStopped) return;
    // The argument may lie in a list or frame that changes while the routine runs, so a copy holds
    // the state.
    const std::shared_ptr<RoutineState> alive = state;
    alive->_isOnStack = true;
    alive->Frame.resume();
}

void Routine::StopAll(Component& owner) {
    // All are marked before the first one ends, so that none goes on because another did. A frame that ends may begin
    // new ones.
    while (true) {
        std::vector<Resumable> ending;
        // One that is on the stack stays in the owner's list after Stop; taking only the newly
        // marked lets the loop end.
        for (RoutineState* state : owner._routines)
            if (!std::exchange(state->_isStopped, true)) ending.push_back(state->shared_from_this());
        if (ending.empty()) return;
        for (const Resumable& state : ending) state->Stop();
    }
}

void RoutinePromise::unhandled_exception() {
    try {
        // Thrown again to learn its type. After the log the coroutine goes on to its final
        // suspend, which frees it and resumes those who wait.
        throw;
    } catch (const std::exception& error) {
        State->TellFailure(error);
    }
}

void RoutineState::TellFailure(const std::exception& error) const {
    const std::string place =
        _owner ? _owner->Object().Path() + ", " + std::string(_owner->Class().Name()) + ": a routine" : "A routine";
    Core::LogError(place + " ended: " + error.what());
}

namespace {

// Routines that wait for a number to be reached; of those due together, the first to wait goes on first.
class Queue {
public:
    void Add(double due, Resumable state) {
        // Goes behind equal times: a new 5 among 5 and 7 comes between them.
        _entries.insert(std::ranges::upper_bound(_entries, due, {}, &Entry::Due), {due, std::move(state)});
    }
    void Run(double now) {
        const auto begin = _entries.begin(), end = std::ranges::upper_bound(_entries, now, {}, &Entry::Due);
        // Taken out first, since a resumed routine may add to this queue and move its entries.
        const std::vector<Entry> due(std::make_move_iterator(begin), std::make_move_iterator(end));
        _entries.erase(begin, end);
        for (const Entry& entry : due) RoutineState::Resume(entry.State);
    }

private:
    struct Entry {
        double Due;
        Resumable State;
    };
    std::vector<Entry> _entries;  // in the order of their time
};

struct Condition {
    std::function<bool()> IsMet;
    Resumable State;
};

struct Waits {
    Queue Frames, Time, RealTime;
    std::vector<Condition> Conditions;
    std::vector<Resumable> Steps, EndOfFrame;
};

Waits& All() {
    static Waits waits;
    return waits;
}

}  // namespace

WaitFor Frames(int count) {
    // The frame number is read at the wait: Frames(3) awaited in frame 10 is due at 13.
    return {[count](Resumable state) { All().Frames.Add(World::Current().FrameNumber() + count, std::move(state)); }};
}

WaitFor NextFrame() { return Frames(1); }

WaitFor Wait(double seconds) {
    // In the time queue, a wait of 0 begun by a routine from the frame queue would be due again
    // within the same RunFrame.
    if (seconds <= 0) return NextFrame();
    return {[seconds](Resumable state) { All().Time.Add(World::Current().Time() + seconds, std::move(state)); }};
}

WaitFor WaitRealTime(double seconds) {
    if (seconds <= 0) return NextFrame();
    return {
        [seconds](Resumable state) { All().RealTime.Add(World::Current().RealTime() + seconds, std::move(state)); }};
}

WaitFor NextStep() {
    return {[](Resumable state) { All().Steps.push_back(std::move(state)); }};
}

WaitFor EndOfFrame() {
    return {[](Resumable state) { All().EndOfFrame.push_back(std::move(state)); }};
}

WaitFor Until(std::function<bool()> condition) {
    return {[condition = std::move(condition)](Resumable state) {
        All().Conditions.push_back({condition, std::move(state)});
    }};
}

void RoutineScheduler::RunFrame() {
    Schedule::EndOrphans();
    const World& world = World::Current();
    All().Frames.Run(static_cast<double>(world.FrameNumber()));
    All().Time.Run(world.Time());
    All().RealTime.Run(world.RealTime());
    // The list is swapped out, so a condition added during this pass is first tested in the next
    // frame.
    for (Condition& condition : std::exchange(All().Conditions, {})) {
        if (!condition.State->IsRunning()) continue;
        try {
            if (condition.IsMet()) RoutineState::Resume(condition.State);
            else All().Conditions.push_back(std::move(condition));
        } catch (const std::exception& error) {
            condition.State->TellFailure(error);
            condition.State->Stop();
        }
    }
}

void RoutineScheduler::RunStep() {
    // A routine that waits again lands in the fresh list and goes on at the next step.
    for (const Resumable& state : std::exchange(All().Steps, {})) RoutineState::Resume(state);
}

void RoutineScheduler::RunEndOfFrame() {
    for (const Resumable& state : std::exchange(All().EndOfFrame, {})) RoutineState::Resume(state);
}

void RoutineScheduler::Clear() {
    while (!Alive().empty()) {
        // Taken from the start each time, because destroying a frame may change the set.
        const std::shared_ptr<RoutineState> state = (*Alive().begin())->shared_from_this();
        state->Waiting.clear();  // they end as well
        state->Free();
    }
    All() = {};
}

}  // namespace Engine
