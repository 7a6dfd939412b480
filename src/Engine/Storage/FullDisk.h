#pragma once
#include <functional>
#include <stdexcept>

namespace Engine {

// The disk took nothing: it is full, or broken itself.
struct LostWrite : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Who keeps mere choices of a player need not stop for want of room: this happens, on any thread, in place of the
// error.
void OnFullDisk(std::function<void()> tell);

}  // namespace Engine
