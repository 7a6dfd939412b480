#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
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
};

static std::vector<Row>& Rows() {
    static std::vector<Row> rows;
    return rows;
}

Promise::Promise(std::string name, std::string unit, double goal, double (*measure)()) {
    Rows().push_back({std::move(name), std::move(unit), goal, measure});
}

double Microseconds(const std::function<void()>& work) {
    using Clock = std::chrono::steady_clock;
    const auto time = [&](int calls) {
        const auto start = Clock::now();
        for (int i = 0; i < calls; ++i) work();
        return std::chrono::duration<double, std::micro>(Clock::now() - start).count();
    };
    int calls = 1;
    while (time(calls) < 2000 && calls < 1 << 24) calls *= 2;
    double best = time(calls);
    for (int round = 0; round < 9; ++round) best = std::min(best, time(calls));
    return best / calls;
}

// In a process of its own, so that no figure depends on what was measured before it.
static bool IsMet(const Row& row) {
    constexpr unsigned longest = 600;  // seconds: somebody may wait for a server that is gone
    const pid_t measuring = fork();
    if (measuring == 0) {
        alarm(longest);
        const double figure = row.Measure();
        Engine::Workers::End();
        const bool met = figure <= row.Goal;
        std::printf("%-66s %9.3g %-6s goal %7.3g   %s\n", row.Name.c_str(), figure, row.Unit.c_str(), row.Goal,
                    met ? "met" : "missed");
        Engine::Workers::End();  // they may still draw
        std::exit(met ? 0 : 1);
    }
    int status = 0;
    if (waitpid(measuring, &status, 0) < 0 || !WIFEXITED(status)) std::printf("%-66s crashed\n", row.Name.c_str());
    std::fflush(stdout);
    return status == 0;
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
    bool allMet = true;
    for (const Benchmarks::Row& row : Benchmarks::Rows()) {
        if (row.Name.find(wanted) == std::string::npos) continue;
        allMet &= Benchmarks::IsMet(row);
    }
    return allMet ? 0 : 1;
}
