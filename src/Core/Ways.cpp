#include "Core/Ways.h"

#include <backtrace.h>
#include <fmt/format.h>
#include <unistd.h>

#include <algorithm>
#include <string_view>

namespace Core {

namespace {

void Ignore(void*, const char*, int) {}

// What the program knows of its own lines. It is read when a way is asked for.
backtrace_state* Lines() {
    static backtrace_state* const lines = backtrace_create_state(nullptr, true, Ignore, nullptr);
    return lines;
}

// It neither locks nor asks for memory: a crash may have come in the middle of either.
class Way {
public:
    // The first steps may be left out.
    explicit Way(int leftOut) : _steps(-leftOut) { backtrace_full(Lines(), 0, Pass, Ignore, this); }
    std::string_view Text() const { return {_text, _size}; }

private:
    // Only the program's own sources tell something. They are known by their places beside the build folder.
    static int Pass(void* self, uintptr_t, const char* file, int line, const char*) {
        const std::string_view path = file ? file : "";
        const size_t up = path.rfind("../");
        if (!path.ends_with(".cpp") || path.ends_with("Core/Ways.cpp")) return 0;
        Way& way = *static_cast<Way*>(self);
        if (way._steps++ < 0) return 0;
        if (way._size) way.Add(" < ");
        way.Add(path.substr(up == std::string_view::npos ? 0 : up + 3));
        way.Add(":");
        way.Add(fmt::format_int(line).c_str());
        return way._steps == 30;
    }
    void Add(std::string_view part) {
        const size_t size = std::min(part.size(), sizeof _text - _size);
        std::copy_n(part.data(), size, _text + _size);
        _size += size;
    }

    char _text[4000];
    size_t _size = 0;
    int _steps;
};

void Print(std::string_view text) {
    for (ssize_t written; !text.empty() && (written = write(STDERR_FILENO, text.data(), text.size())) > 0;)
        text.remove_prefix(static_cast<size_t>(written));
}

void TellCrash(int signal) {
    alarm(10);  // whatever holds this up, the program ends
    Print("error: ");
    Print(sigdescr_np(signal));
    Print(": ");
    Print(Way(0).Text());
    Print("\n");
    raise(signal);  // which ends it now
}

}  // namespace

std::string WayHere() { return std::string(Way(1).Text()); }

void TellCrashes() {
    static const SpareStack stack;
    Lines();
    struct sigaction once{};
    once.sa_handler = TellCrash;
    once.sa_flags = static_cast<int>(SA_RESETHAND | SA_ONSTACK);
    for (const int signal : {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT, SIGTRAP}) sigaction(signal, &once, nullptr);
}

SpareStack::SpareStack() : _memory(std::make_unique<char[]>(Size)) {
    const stack_t own{.ss_sp = _memory.get(), .ss_flags = 0, .ss_size = Size};
    sigaltstack(&own, &_before);
}

SpareStack::~SpareStack() { sigaltstack(&_before, nullptr); }

}  // namespace Core
