#pragma once
#include <coroutine>
#include <functional>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "Engine/Handle.h"

// Work that goes on over many frames, written as one function:
//
//     Routine ArmoryMenuPanel::RefreshWhileBuilding(double seconds) {
//         for (; seconds > 0; seconds -= 1) {
//             co_await Wait(1.0);
//             RefreshUI();
//         }
//     }
//
// A routine runs at once up to its first wait. One that is a member of a component ends with it, or when its object
// turns inactive; a static one belongs to nobody and takes handles. Its parameters are values. It may stop itself: its
// frame is freed at the next wait, never under its feet. It never waits inside a `catch`. What waits for a component is
// its member, never a lambda: nothing would stop that with the component.
namespace Engine {

class Component;

// What the scheduler knows of a running routine. It lives as long as the routine or somebody who watches it.
class RoutineState : public std::enable_shared_from_this<RoutineState> {
public:
    explicit RoutineState(Component* owner);

    void Suspended();  // at a wait, before anything else may resume it
    static void Resume(const std::shared_ptr<RoutineState>& state);
    void Stop();
    bool IsRunning() const { return static_cast<bool>(Frame); }

    std::coroutine_handle<> Frame;
    std::vector<std::shared_ptr<RoutineState>> Waiting;  // resumed when this one ends

    // Ends the frame and lets those go on who wait for it.
    void Free();
    void TellFailure(const std::exception& error) const;

private:
    friend class Routine;
    Component* _owner;
    bool _isOnStack = true, _isStopped;
};

// What the frames of all routines begin with.
class RoutinePromise {
public:
    // Members of components pass themselves as the first argument.
    template <class First, class... Rest>
    explicit RoutinePromise(First& first, Rest&...) : State(std::make_shared<RoutineState>(OwnerOf(first))) {}
    RoutinePromise() : State(std::make_shared<RoutineState>(nullptr)) {}

    std::suspend_never initial_suspend() noexcept { return {}; }
    void unhandled_exception();

    std::shared_ptr<RoutineState> State;

protected:
    // Runs `end` where the frame has reached its end, with nothing of it on the stack.
    template <class End>
    struct FinalAwaiter {
        End AtEnd;
        bool await_ready() noexcept { return false; }
        void await_suspend(std::coroutine_handle<>) noexcept {
            End end = std::move(AtEnd);  // outlives the frame, and this awaiter in it
            end();
        }
        void await_resume() noexcept {}
    };

private:
    template <class First>
    static Component* OwnerOf(First& first) {
        if constexpr (std::is_base_of_v<Component, First>) return &first;
        else return nullptr;
    }
};

class Routine {
public:
    class promise_type : public RoutinePromise {
    public:
        using RoutinePromise::RoutinePromise;
        Routine get_return_object() {
            State->Frame = std::coroutine_handle<promise_type>::from_promise(*this);
            return Routine(State);
        }
        auto final_suspend() noexcept {
            return FinalAwaiter{[state = State] { state->Free(); }};
        }
        void return_void() {}
    };

    Routine() = default;
    explicit Routine(std::shared_ptr<RoutineState> state) : _state(std::move(state)) {}
    bool IsRunning() const { return _state && _state->IsRunning(); }
    void Stop() {
        if (_state) _state->Stop();
    }
    static void StopAll(Component& owner);

    // Another routine may wait for the end of this one.
    bool await_ready() const { return !IsRunning(); }
    void await_suspend(auto frame) {
        // The frame, and this awaiter in it, may end when it is told of the wait.
        const std::shared_ptr<RoutineState> other = _state, own = frame.promise().State;
        own->Suspended();
        other->Waiting.push_back(own);
    }
    void await_resume() const {}

private:
    std::shared_ptr<RoutineState> _state;
};

// Hands the routine at a wait to a place that will resume it.
template <class Keep>
struct Awaiter {
    Keep Place;
    bool await_ready() const { return false; }
    void await_suspend(auto frame) {
        const std::shared_ptr<RoutineState> state = frame.promise().State;
        const Keep place = std::move(Place);  // the frame, and this awaiter in it, may end in the next line
        state->Suspended();
        if (state->IsRunning()) place(state);
    }
    void await_resume() const {}
};

using Resumable = std::shared_ptr<RoutineState>;
using WaitFor = Awaiter<std::function<void(Resumable)>>;

WaitFor Wait(double seconds);          // of game time; 0 waits for the next frame
WaitFor WaitRealTime(double seconds);  // not slowed by the time scale
WaitFor NextFrame();
WaitFor NextStep();  // of World::FixedStep: none or several in a frame, as its time asks
WaitFor Frames(int count);
WaitFor EndOfFrame();  // after drawing
WaitFor Until(std::function<bool()> condition);

// The value of something that ends later. It is completed on the main thread, where the routines waiting for it go on.
// When it is given up instead, they end.
template <class T>
class Pending {
public:
    void Complete(T value) const& { Pending(*this).Complete(std::move(value)); }
    // The handle lets go of the value, so that the only routine that waits takes it without a copy.
    void Complete(T value) && {
        if (_result->IsGivenUp) return;
        const std::vector<Resumable> waiting = std::exchange(_result->Waiting, {});
        _result->Value = std::move(value);
        _result = nullptr;
        for (const Resumable& state : waiting) RoutineState::Resume(state);
    }
    void GiveUp() const {
        _result->IsGivenUp = true;
        for (const Resumable& state : std::exchange(_result->Waiting, {})) state->Stop();
    }
    bool IsComplete() const { return _result->Value.has_value(); }
    bool IsGivenUp() const { return _result->IsGivenUp; }

    bool await_ready() const { return IsComplete(); }
    void await_suspend(auto frame) {
        const std::shared_ptr<Result> result = _result;
        const Resumable state = frame.promise().State;
        state->Suspended();
        if (result->IsGivenUp) state->Stop();
        else result->Waiting.push_back(state);
    }
    T await_resume() const { return *_result->Value; }
    auto operator co_await() && {
        struct Last : Pending {
            T await_resume() const {
                return this->_result.use_count() == 1 ? std::move(*this->_result->Value) : *this->_result->Value;
            }
        };
        return Last{std::move(*this)};
    }

private:
    struct Result {
        std::optional<T> Value;
        bool IsGivenUp = false;
        std::vector<Resumable> Waiting;
    };
    std::shared_ptr<Result> _result = std::make_shared<Result>();
};

// A routine with a result for those who wait for it:
//
//     Operation<int> CountStars(std::string sky) {
//         const HttpResponse answer = co_await Send({.Url = sky});
//         co_return static_cast<int>(answer.Body.size());
//     }
//
// It runs to its end also when nobody waits any more. When it is stopped or fails there is no result, and those who
// wait for one end.
template <class T>
class Operation : public Pending<T> {
public:
    class promise_type : public RoutinePromise {
    public:
        using RoutinePromise::RoutinePromise;
        ~promise_type() {
            if (!_value) _result.GiveUp();
        }
        Operation get_return_object() {
            State->Frame = std::coroutine_handle<promise_type>::from_promise(*this);
            return Operation(_result, State);
        }
        auto final_suspend() noexcept {
            return FinalAwaiter{[state = State, result = _result, value = std::move(_value)]() mutable {
                state->Free();
                if (value) std::move(result).Complete(std::move(*value));
            }};
        }
        void return_value(T value) { _value = std::move(value); }

    private:
        Pending<T> _result;
        std::optional<T> _value;
    };

    void Stop() const { _state->Stop(); }

private:
    Operation(const Pending<T>& result, std::shared_ptr<RoutineState> state)
        : Pending<T>(result), _state(std::move(state)) {}
    std::shared_ptr<RoutineState> _state;
};

// Called by the world's frame.
class RoutineScheduler {
public:
    static void RunFrame();
    static void RunStep();
    static void RunEndOfFrame();
    static void Clear();
};

}  // namespace Engine
