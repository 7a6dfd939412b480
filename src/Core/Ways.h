#pragma once
#include <csignal>
#include <memory>
#include <string>

// Where something went wrong, and by which calls the program came there, the last one first:
// "src/Engine/World.cpp:12 < src/Main.cpp:34". It costs nothing before.
namespace Core {

// To whoever has called the function that asks. The first time takes a moment: the program has to look up its own
// lines.
std::string WayHere();

// From now on a crash leaves the way there in the log.
void TellCrashes();

// Whoever has filled the stack needs another one to tell of it. For the thread that makes it.
class SpareStack {
public:
    SpareStack();
    ~SpareStack();
    SpareStack(const SpareStack&) = delete;

private:
    static constexpr size_t Size = 128 << 10;
    std::unique_ptr<char[]> _memory;
    stack_t _before{};
};

}  // namespace Core
