#pragma once
#include <deque>

#include "LocalServer/Refusal.h"

namespace LocalServer {

// For what a stranger can have as often as they like, and what the server or somebody else has to keep: only so many
// pass in some minutes, of one address and altogether. Players of this machine itself, who have no address, always do.
class Turnstile {
public:
    Turnstile(size_t mostOfOne, size_t most, double minutes) : _mostOfOne(mostOfOne), _most(most), _minutes(minutes) {}

    void Pass(const std::string& guest, std::string_view refusal) {
        if (guest.empty()) return;
        const DateTime now = Core::Clock::UtcNow();
        std::erase_if(_passed, [&](const auto& entry) { return entry.second.AddMinutes(_minutes) <= now; });
        const auto own = std::ranges::count(_passed, guest, [](const auto& entry) { return entry.first; });
        Require(_passed.size() < _most && static_cast<size_t>(own) < _mostOfOne, refusal);
        _passed.emplace_back(guest, now);
    }

private:
    const size_t _mostOfOne, _most;
    const double _minutes;
    std::deque<std::pair<std::string, DateTime>> _passed;
};

}  // namespace LocalServer
