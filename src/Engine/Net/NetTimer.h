#pragma once
#include <functional>

namespace Engine {

// For the handlers of an HttpServer: does something after a while, on their thread.
void CallBetweenRequests(double secondsFromNow, std::function<void()> work);
// Whoever calls such handlers without an HttpServer keeps the time as well; null gives it back.
void KeepTimers(std::function<void(double secondsFromNow, std::function<void()> work)> keeper);

}  // namespace Engine
