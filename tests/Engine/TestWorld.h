#pragma once
#include <chrono>
#include <thread>
#include <utility>

#include "Core/Log.h"
#include "Engine/Template.h"
#include "Engine/World.h"

namespace Engine {

// A world that tests step by hand, and the lines that it logged meanwhile.
struct TestWorld : World {
    TestWorld() {
        _sink = Core::SetLogSink([this](Core::LogLevel, std::string_view line) { Log.emplace_back(line); });
    }
    ~TestWorld() { Core::SetLogSink(_sink); }
    void Steps(int frames, double seconds = 0.1) {
        for (int i = 0; i < frames; ++i) Step(seconds);
    }
    // Frames go on at the pace of the real time until something happened that takes it, for a minute at most.
    template <class Condition>
    bool StepUntil(Condition condition) {
        using Clock = std::chrono::steady_clock;
        const auto begin = Clock::now();
        for (auto last = begin; !condition() && last - begin < std::chrono::minutes(1);) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            const auto before = std::exchange(last, Clock::now());
            Step(std::chrono::duration<double>(last - before).count());
        }
        return condition();
    }

    std::vector<std::string> Log;

private:
    Core::LogSink _sink;
};

}  // namespace Engine
