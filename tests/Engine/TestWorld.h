#pragma once
#include <iterator>
#include <mutex>
#include <thread>

#include "Core/Log.h"
#include "Engine/Figures/CharacterSkinOptimiserController.h"
#include "Engine/Template.h"
#include "Engine/World.h"

namespace Engine {

// A world that tests step by hand, and the lines that it logged meanwhile.
struct TestWorld : World {
    TestWorld() {
        CharacterSkinOptimiserController::LongestTime = INFINITY;  // slow machines see the same
        _sink = Core::SetLogSink([this, own = std::this_thread::get_id()](Core::LogLevel, std::string_view line) {
            const std::scoped_lock lock(_mutex);
            (std::this_thread::get_id() == own ? _log : _logOfOthers).emplace_back(line);
        });
    }
    ~TestWorld() { Core::SetLogSink(_sink); }
    void Steps(int frames, double seconds = 0.1) {
        for (int i = 0; i < frames; ++i) Step(seconds);
    }
    // Frames go on until something happened that takes real time, for ten seconds at most.
    template <class Condition>
    bool StepUntil(Condition condition) {
        for (int i = 0; i < 10000; ++i) {
            if (condition()) return true;  // it may not be so for long
            Step(0.001);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return condition();
    }

    // Until now. What other threads log while somebody looks at it waits for the next call.
    std::vector<std::string>& Log() {
        const std::scoped_lock lock(_mutex);
        std::ranges::move(_logOfOthers, std::back_inserter(_log));
        _logOfOthers.clear();
        return _log;
    }

private:
    std::mutex _mutex;
    std::vector<std::string> _log, _logOfOthers;
    Core::LogSink _sink;
};

}  // namespace Engine
