/*
 * Runs a relay between a game and its server on this machine that delays, holds back or breaks
 * their connections as seeded dice decide. The constructor forks: the parent keeps the port and a
 * shared page, and the child loops until the destructor kills it. In each round the child delivers
 * what is due, drops links that are done, polls, and then receives new bytes and connections.
 * Weather sets when received bytes are due, and Link stores them until then. The page carries the
 * mood to the child and the count of breaks back.
 */
#include "LocalServer/BadLine.h"

#include <arpa/inet.h>
#include <fcntl.h>
#include <poll.h>
#include <signal.h>
#include <sys/mman.h>
#include <sys/prctl.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <deque>
#include <list>
#include <new>
#include <random>
#include <stdexcept>
#include <string>
#include <vector>

#include "Core/Clock.h"

namespace LocalServer {

namespace {

sockaddr_in OnThisMachine(int port) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(static_cast<uint16_t>(port));
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    return address;
}

class Weather {
public:
    explicit Weather(unsigned seed) : _dice(seed) {}

    // In seconds, most of them short.
    double Any(double longest) {
        // The third power makes long times rare: a draw of 0.5 out of at most 20 seconds gives
        // 2.5.
        const double part = std::uniform_real_distribution(0.0, 1.0)(_dice);
        return longest * part * part * part;
    }
    // Gives whether the line breaks now.
    bool Change(double now) {
        if (now < _until) return false;
        constexpr double Spell = 20, LongestDelay = 2, LongestHold = 15, LongestBreak = 25;
        _delay = _holdsUntil = _closedUntil = 0;
        _until = now + Any(Spell);
        // Of eight throws two delay, two hold everything back, one closes the line and three do
        // nothing. A hold or a break replaces the length of the spell by its own, so both end
        // together.
        switch (_dice() % 8) {
            case 0:
            case 1: _delay = Any(LongestDelay); break;
            case 2:
            case 3: _until = _holdsUntil = now + Any(LongestHold); break;
            case 4: _until = _closedUntil = now + Any(LongestBreak); return true;
            default: break;  // a fine day
        }
        return false;
    }
    // With the end of the spell at 0, the next Change throws the dice at once.
    void Clear() { _until = _delay = _holdsUntil = _closedUntil = 0; }

    bool IsClosed(double now) const { return now < _closedUntil; }
    // During a hold until 12, bytes that come at 5 and at 11 are both due at 12; on a fine day
    // they are due immediately.
    double ArrivalOf(double now) const { return std::max(now + _delay, _holdsUntil); }

private:
    std::mt19937 _dice;
    double _until = 0, _delay = 0, _holdsUntil = 0, _closedUntil = 0;
};

// Both directions of a connection. What one end sends waits for its time before the other end gets it.
struct Link {
    struct Part {
        double Due;
        std::string Bytes;
    };
    // The game is at 0 and the server at 1.
    int Ends[2];
    std::deque<Part> Waiting[2];  // for each end
    bool HasEnded = false, IsBroken = false;

    // `resets` tells the ends that something went wrong.
    void Close(bool resets) {
        // Lingering for zero seconds makes close send a reset instead of an orderly end.
        const linger atOnce{1, 0};
        for (const int end : Ends) {
            if (resets) setsockopt(end, SOL_SOCKET, SO_LINGER, &atOnce, sizeof atOnce);
            close(end);
        }
    }
    void Receive(int from, double due) {
        char buffer[16384];
        const ssize_t count = recv(Ends[from], buffer, sizeof buffer, MSG_DONTWAIT);
        if (count > 0) {
            auto& waiting = Waiting[1 - from];
            // Never due before the part ahead of it, or bytes would overtake each other when a
            // delay ends. If the last part is due at 10.5, one received at 10.1 without delay
            // waits until 10.5 too.
            waiting.push_back({std::max(due, waiting.empty() ? 0 : waiting.back().Due),
                               std::string(buffer, static_cast<size_t>(count))});
        } else if (count == 0) {
            // An orderly end. The link stays until both queues are empty, so what was sent before
            // still arrives.
            HasEnded = true;
        } else {
            IsBroken |= errno != EAGAIN && errno != EINTR;
        }
    }
    void Deliver(int to, double now) {
        while (!Waiting[to].empty() && Waiting[to].front().Due <= now) {
            std::string& bytes = Waiting[to].front().Bytes;
            // Without MSG_NOSIGNAL, sending to an end that has closed would raise SIGPIPE and end
            // the whole relay.
            const ssize_t count = send(Ends[to], bytes.data(), bytes.size(), MSG_DONTWAIT | MSG_NOSIGNAL);
            if (count < 0) return void(IsBroken |= errno != EAGAIN && errno != EINTR);
            // The socket may take only a part; the rest stays at the front for the next round.
            bytes.erase(0, static_cast<size_t>(count));
            if (!bytes.empty()) return;
            Waiting[to].pop_front();
        }
    }
    bool IsDone() const { return IsBroken || (HasEnded && Waiting[0].empty() && Waiting[1].empty()); }
};

}  // namespace

static double Now() { return (Core::Clock::UtcNow() - Core::DateTime()).TotalSeconds(); }

static void Open(std::list<Link>& links, int listener, int serverPort, bool isClosed) {
    const int game = accept4(listener, nullptr, nullptr, SOCK_CLOEXEC);
    if (game < 0) return;
    const int server = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    const sockaddr_in address = OnThisMachine(serverPort);
    // Listed even if there is no connection to the server, so that the next round closes the
    // game's end with a reset.
    links.push_back({{game, server}});
    if (isClosed || connect(server, reinterpret_cast<const sockaddr*>(&address), sizeof address))
        links.back().IsBroken = true;
}

BadLine::BadLine(int serverPort, unsigned seed) {
    // Shared and mapped before the fork, so both processes see the same Told.
    void* const page = mmap(nullptr, sizeof(Told), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    const int listener = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0);
    // Port 0 lets the system choose a free one, which getsockname then tells. As listening begins
    // before the fork, connections can queue up before the child runs.
    sockaddr_in address = OnThisMachine(0);
    socklen_t size = sizeof address;
    if (page == MAP_FAILED || bind(listener, reinterpret_cast<sockaddr*>(&address), size) || listen(listener, 64) ||
        getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size))
        throw std::runtime_error("no line");
    _port = ntohs(address.sin_port);
    _told = new (page) Told;
    _processId = fork();
    // The parent gives up its copy of the listener, which leaves the port to the child.
    if (_processId) {
        close(listener);
        return;
    }

    // Ends the child also when the parent dies without running the destructor.
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    Weather weather(seed);
    std::list<Link> links;
    std::vector<pollfd> watched;
    while (true) {
        double now = Now();
        const Mood mood = _told->Mood;
        if (mood != Mood::Bad) {
            weather.Clear();
        } else if (weather.Change(now)) {
            ++_told->Breaks;
            for (Link& link : links) link.IsBroken = true;
        }
        watched.assign(1, {listener, POLLIN, 0});
        bool isWaiting = false;
        for (auto link = links.begin(); link != links.end();) {
            // A good mood delivers everything at once, even what a bad one had put off. A silent
            // one delivers nothing and lets it pile up.
            for (const int to : {0, 1})
                if (mood != Mood::Silent) link->Deliver(to, mood == Mood::Good ? INFINITY : now);
            if (link->IsDone()) {
                link->Close(link->IsBroken);
                link = links.erase(link);
                continue;
            }
            // Two entries for each link, also for an ended one, because the results are matched by
            // position. Poll ignores a descriptor of -1 and reports nothing for it.
            for (const int end : link->Ends) watched.push_back({link->HasEnded ? -1 : end, POLLIN, 0});
            isWaiting |= !link->Waiting[0].empty() || !link->Waiting[1].empty();
            ++link;
        }
        // Waits a millisecond at most while bytes are queued, since no descriptor tells when they
        // fall due, and otherwise ten, so that a new mood is soon noticed.
        poll(watched.data(), watched.size(), isWaiting ? 1 : 10);
        now = Now();
        auto seen = watched.begin() + 1;
        for (Link& link : links)
            for (const int from : {0, 1})
                if ((seen++)->revents) link.Receive(from, weather.ArrivalOf(now));
        // Comes after the results are read, as a new link would have no entries among them.
        if (watched.front().revents) Open(links, listener, serverPort, weather.IsClosed(now));
    }
}

BadLine::~BadLine() {
    kill(_processId, SIGKILL);
    // Collects the killed child, which would otherwise remain as a zombie.
    waitpid(_processId, nullptr, 0);
    munmap(_told, sizeof(Told));
}

}  // namespace LocalServer
