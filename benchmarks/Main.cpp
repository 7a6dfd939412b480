#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <string_view>
#include <vector>

#include "Core/Log.h"
#include "Engine/Workers.h"
#include "LocalServer/TestServer.h"
#include "Promise.h"

namespace Benchmarks {

struct Row {
    std::string Name, Unit;
    double Goal;
    double (*Measure)();
    bool IsTime() const { return Unit == "µs" || Unit == "ms" || Unit == "s"; }
};

static std::vector<Row>& Rows() {
    static std::vector<Row> rows;
    return rows;
}

Promise::Promise(std::string name, std::string unit, double goal, double (*measure)()) {
    Rows().push_back({std::move(name), std::move(unit), goal, measure});
}

static double TimeOf(const std::function<void()>& work, int calls = 1) {
    using Clock = std::chrono::steady_clock;
    const auto start = Clock::now();
    for (int i = 0; i < calls; ++i) work();
    return std::chrono::duration<double, std::micro>(Clock::now() - start).count();
}

double Microseconds(const std::function<void()>& work, const std::function<void()>& before) {
    int calls = 1;
    while (TimeOf(work, calls) < 2000 && calls < 1 << 24) calls *= 2;
    double best = INFINITY;
    for (int round = 0; round < 10; ++round) {
        before();
        best = std::min(best, TimeOf(work, calls));
    }
    return best / calls;
}

// How many times longer than at its best our machine takes for something, since others use its processors and caches,
// too. A yardstick of fixed work tells it: arithmetic, and ways through memory. A faster machine gets 1.
static double Slowness() {
    constexpr double atBest = 220;  // µs
    static std::array<uint32_t, 1 << 20> memory;
    memory.fill(1);
    double best = INFINITY;
    for (int round = 0; round < 50; ++round)
        best = std::min(best, TimeOf([] {
                            uint32_t place = 1;
                            for (int i = 0; i < 10'000; ++i) {
                                for (int step = 0; step < 10; ++step)
                                    place ^= place << 13, place ^= place >> 17, place ^= place << 5;
                                place += memory[place % memory.size()];
                            }
                            Keep(place);
                        }));
    return std::max(best / atBest, 1.0);
}

// In a process of its own, so that no figure depends on what was measured before it. What others do with the machine
// only makes times longer: one that misses its goal is measured again.
static bool IsMet(const Row& row, int attempts = 3) {
    constexpr unsigned longest = 600;  // seconds: somebody may wait for a server that is gone
    const bool isLast = attempts == 1 || !row.IsTime();
    const pid_t measuring = fork();
    if (measuring == 0) {
        alarm(longest);
        const double before = row.IsTime() ? Slowness() : 1;
        double figure = row.Measure();
        Engine::Workers::End();
        if (row.IsTime()) figure /= (before + Slowness()) / 2;
        const bool met = figure <= row.Goal;
        if (met || isLast)
            std::printf("%-66s %9.3g %-6s goal %7.3g   %s\n", row.Name.c_str(), figure, row.Unit.c_str(), row.Goal,
                        met ? "met" : "missed");
        Engine::Workers::End();  // they may still draw
        std::exit(met ? 0 : 1);
    }
    int status = 0;
    const bool hasCrashed = waitpid(measuring, &status, 0) < 0 || !WIFEXITED(status);
    if (hasCrashed) std::printf("%-66s crashed\n", row.Name.c_str());
    std::fflush(stdout);
    return status == 0 || (!hasCrashed && !isLast && IsMet(row, attempts - 1));
}

}  // namespace Benchmarks

// Prints every promise, or those whose name holds the given word.
int main(int count, char** arguments) {
    Core::SetLogSink([](Core::LogLevel level, std::string_view line) {  // the figures shall not drown
        if (level != Core::LogLevel::Info) std::fprintf(stderr, "%.*s\n", static_cast<int>(line.size()), line.data());
    });
    if (count > 3 && std::string_view(arguments[1]) == "server")
        return LocalServer::TestServer::Run({arguments + 2, arguments + count});
    const std::string_view wanted = count > 1 ? arguments[1] : "";
    std::printf(
        "The machine takes %.1f times as long as at its best. All times are divided by that, as it is around each.\n",
        Benchmarks::Slowness());
    std::fflush(stdout);
    bool allMet = true;
    for (const Benchmarks::Row& row : Benchmarks::Rows()) {
        if (row.Name.find(wanted) == std::string::npos) continue;
        allMet &= Benchmarks::IsMet(row);
    }
    return allMet ? 0 : 1;
}
