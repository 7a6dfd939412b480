#pragma once
#include <functional>

namespace Engine {

// Like Workers::Run, for work that may wait for a host. It has threads of its own: however long the host is silent, all
// other work goes on.
void RunHostWork(std::function<void()> work);

}  // namespace Engine
