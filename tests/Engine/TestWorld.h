#pragma once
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

    std::vector<std::string> Log;

private:
    Core::LogSink _sink;
};

}  // namespace Engine
