#pragma once
#include <atomic>

namespace LocalServer {

// The way between a game and the server, as bad as lines are at sea: it is slow, holds everything back and lets it
// through at once, breaks in the middle of a message, and nobody reaches the harbour for a while. It is a process of
// its own, so that it goes on whatever the game does.
class BadLine {
public:
    // Its moods last as long as they do by the clock of this process, which goes on there if others can see it.
    BadLine(int serverPort, unsigned seed);
    ~BadLine();
    BadLine(const BadLine&) = delete;

    int Port() const { return _port; }
    enum class Mood { Bad, Good, Silent };  // a good one passes everything on at once, a silent one keeps it
    void Be(Mood mood) { _told->Mood = mood; }
    int Breaks() const { return _told->Breaks; }  // so far

private:
    struct Told {
        std::atomic<BadLine::Mood> Mood = BadLine::Mood::Bad;
        std::atomic<int> Breaks = 0;
    };
    Told* _told;  // in a page that both processes see
    int _port = 0, _processId = 0;
};

}  // namespace LocalServer
