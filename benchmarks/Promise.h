#pragma once
#include <functional>
#include <string>

// A speed that the project promises. `./bench` prints one line for each: its name, the figure, the goal, and whether it
// is met. Figures are ratios inside one run, or counts, wherever that is possible, since machines differ.
//
//     PROMISE("requirement text known before", "µs", 1.0) { return Microseconds([&] { Meets(text); }); }
#define PROMISE(name, unit, goal) PROMISE_(name, unit, goal, __COUNTER__)
#define PROMISE_(name, unit, goal, number) PROMISE__(name, unit, goal, number)
#define PROMISE__(name, unit, goal, number)                                              \
    static double Measure##number();                                                     \
    static const Benchmarks::Promise promise##number{name, unit, goal, Measure##number}; \
    static double Measure##number()

namespace Benchmarks {

struct Promise {
    Promise(std::string name, std::string unit, double goal, double (*measure)());
};

// The time of one call in the best of several rounds, each long enough to be measured. What is done before a round does
// not count.
double Microseconds(const std::function<void()>& work, const std::function<void()>& before = [] {});

// Keeps the optimiser from dropping a result.
template <class T>
void Keep(const T& value) {
    asm volatile("" : : "r,m"(value) : "memory");
}

}  // namespace Benchmarks
