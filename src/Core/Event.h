#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace Core {

// Callbacks called in the order in which they were added. A callback may add or remove callbacks, or destroy the owner
// of the event, while it runs: the call goes over a copy and skips what was removed meanwhile.
// Copying a record copies none of its subscribers.
template <class... Arguments>
class Event {
public:
    using Callback = std::function<void(Arguments...)>;

    Event() = default;
    Event(const Event&) {}
    Event& operator=(const Event&) { return *this; }
    Event(Event&&) = default;
    Event& operator=(Event&&) = default;

    // Returns the token that takes the callback out again.
    int Add(Callback callback) {
        if (!_list) _list = std::make_shared<List>();
        _list->push_back(std::make_shared<Subscriber>(Subscriber{++_last, std::move(callback)}));
        return _last;
    }
    void Remove(int token) {
        if (!_list) return;
        std::erase_if(*_list, [&](const std::shared_ptr<Subscriber>& subscriber) {
            if (subscriber->Token != token) return false;
            subscriber->Removed = true;
            return true;
        });
    }
    void Clear() {
        if (!_list) return;
        for (const auto& subscriber : *_list) subscriber->Removed = true;
        _list->clear();
    }
    bool HasSubscribers() const { return _list && !_list->empty(); }

    void operator()(Arguments... arguments) const {
        if (!HasSubscribers()) return;
        const List snapshot = *_list;
        for (const auto& subscriber : snapshot)
            if (!subscriber->Removed) subscriber->Call(arguments...);
    }

private:
    struct Subscriber {
        int Token;
        Callback Call;
        bool Removed = false;
    };
    using List = std::vector<std::shared_ptr<Subscriber>>;
    std::shared_ptr<List> _list;  // made on first use: most records never have a subscriber
    int _last = 0;
};

// A callback that is taken out of its event with this. The event must live longer.
class Subscription {
public:
    Subscription() = default;
    template <class... Arguments>
    Subscription(Event<Arguments...>& event, typename Event<Arguments...>::Callback callback)
        : _end([&event, token = event.Add(std::move(callback))] { event.Remove(token); }) {}
    Subscription(Subscription&& other) noexcept : _end(std::exchange(other._end, nullptr)) {}
    Subscription& operator=(Subscription other) noexcept { return std::swap(_end, other._end), *this; }
    ~Subscription() {
        if (_end) _end();
    }

private:
    std::function<void()> _end;
};

}  // namespace Core
