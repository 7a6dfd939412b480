#pragma once
#include <functional>

namespace Engine {

// For the handlers of an HttpServer: does something after a while, on their thread.
void CallBetweenRequests(double secondsFromNow, std::function<void()> work);

}  // namespace Engine
