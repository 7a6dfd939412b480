#pragma once
#include <functional>

namespace Engine {

// What is to happen, on any thread, when a storage fails for want of room.
void OnFullDisk(std::function<void()> tell);

}  // namespace Engine
