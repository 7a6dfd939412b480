#pragma once
#include <stop_token>

#include "Engine/Routine.h"
#include "Engine/World.h"

namespace Engine {

// Runs work on another thread. It must not touch objects; its result comes back to the main thread.
class Workers {
public:
    static void Run(std::function<void()> work);
    // The same for work that may wait for a host. It has threads of its own: however long the host is silent, all other
    // work goes on.
    static void RunForHost(std::function<void()> work);
    static void WaitForAll();
    // At the end of the program, while all that the work uses is still there. What waits is dropped.
    static void End();
    static std::stop_token Stop();  // tells work that may take long of the end

    //     const std::string text = co_await Workers::Compute<std::string>([path] { return Core::ReadFile(path); });
    // A failure gives nothing and costs one line in the log.
    template <class T>
    static Pending<std::optional<T>> Compute(std::function<T()> work) {
        Pending<std::optional<T>> pending;
        Run([pending, work = std::move(work)]() mutable {
            std::optional<T> result;
            World::Guard("work beside the main thread", [&] { result = work(); });
            World::Post([pending = std::move(pending), result = std::move(result)]() mutable {
                std::move(pending).Complete(std::move(result));
            });
        });
        return pending;
    }
};

}  // namespace Engine
