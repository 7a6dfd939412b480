/*
 * Lets a player look at the hall or the own ship until all is drawn, then reads from /proc what
 * that took. Each promise makes a picture folder first and a player who draws into it; an empty
 * folder stands for a first start, a second player on the same folder for a second one. Peak
 * memory never falls within a process, so these figures rely on Main.cpp measuring each promise in
 * a process of its own.
 */
#include <unistd.h>

#include <fstream>
#include <set>

#include "AdmiralAtHome.h"
#include "Orvane2/Characters/Walkers.h"
#include "Orvane2/Lobby/LobbyPlayerManager.h"

// What pictures cost a player in time and memory, at 1280 x 720.
namespace Orvane2 {
namespace {

// Where drawn pictures are kept: nowhere at a first start.
struct Kept {
    // Kept is declared before the player in each promise and so is destroyed after it: the folder
    // goes only when nobody plays any more.
    ~Kept() { std::filesystem::remove_all(Folder); }
    const std::string Folder = std::filesystem::temp_directory_path() / ("pictures" + std::to_string(getpid()));
};

struct Player : AtTheWindow {
    Player(const std::string& account, const Kept& kept) : AtTheWindow(account, 1280, 720) {
        Engine::Drawing::SetCacheFolder(kept.Folder);
    }
    // Plays on in real time until all that can be seen is drawn.
    void Look(bool (*isThere)()) {
        using Clock = std::chrono::steady_clock;
        auto last = Clock::now();
        // Ends after 60 calm frames in a row, about a second; a single frame with something
        // awaited starts the count anew, since one picture may call for the next.
        for (int calm = 0; calm < 60; calm = isThere() && !Engine::Drawing::IsAwaited() ? calm + 1 : 0) {
            const auto now = Clock::now();
            Frame(std::chrono::duration<double>(now - last).count());
            last = now;
            std::this_thread::sleep_until(now + std::chrono::milliseconds(16));
        }
    }
    void LookAtHome() {
        Look([] { return MainSceneController::Instance() != nullptr; });
    }
    void LookAtHall() {
        Look([] { return LobbyPlayerManager::Instance() && LobbyPlayerManager::Instance()->CurrentPlayerEntity(); });
    }
};

// In megabytes: "VmHWM" is the most so far, "VmRSS" what it takes now.
double OwnMemory(std::string_view kind) {
    std::ifstream status("/proc/self/status");
    for (std::string line; std::getline(status, line);)
        if (line.starts_with(kind)) return std::stod(line.substr(line.find(':') + 1)) / 1024;
    // Without such a line the promise is missed, not met by accident.
    return INFINITY;
}

// Of the threads that draw and unpack.
double SecondsOfWorkers() {
    double ticks = 0;
    for (const auto& task : std::filesystem::directory_iterator("/proc/self/task")) {
        std::ifstream numbers(task.path() / "stat");
        std::string id, name, skipped;
        numbers >> id >> name;
        if (name != "(worker)") continue;
        // Fields 3 to 13 are skipped, eleven in all, so that 14 and 15 follow: user and system
        // time in clock ticks. Reading by blanks works as the wanted name has none.
        for (int i = 3; i < 14; ++i) numbers >> skipped;
        double user = 0, system = 0;
        numbers >> user >> system;
        ticks += user + system;
    }
    return ticks / static_cast<double>(sysconf(_SC_CLK_TCK));
}

}  // namespace

PROMISE("the most memory of a newcomer's first start, with the hall drawn", "MB", 500) {
    const Kept kept;
    Player newcomer("", kept);
    newcomer.LookAtHall();
    return OwnMemory("VmHWM");
}

PROMISE("the most memory of a captain's first start, with the own ship drawn", "MB", 500) {
    const Kept kept;
    Player captain("captain", kept);
    captain.LookAtHome();
    return OwnMemory("VmHWM");
}

PROMISE("processor time for pictures and sounds at a captain's second start", "s", 1) {
    const Kept kept;
    // This player is gone at the end of the line, but the pictures stay in the folder for the next
    // one. The workers' ticks add up over both, hence the difference below.
    Player("captain", kept).LookAtHome();
    const double before = SecondsOfWorkers();
    Player("captain", kept).LookAtHome();
    return SecondsOfWorkers() - before;
}

// Half an hour brings some 70.
PROMISE("memory that 70 guests of the hall take, who come and go", "MB", 50) {
    const Kept kept;
    Player newcomer("", kept);
    const auto memoryAfter = [&](size_t guests) {
        // Starts empty at each call, so the second call waits for 70 guests of its own count,
        // those still present included.
        std::set<int64_t> seen;
        while (seen.size() < guests) {
            newcomer.Server.PassTime(10);
            for (int frame = 0; frame < 3; ++frame) newcomer.Frame(0.5);
            for (const auto& guest : LobbyPlayerManager::Instance()->GetCharacterEntities(false))
                seen.insert(guest->InstanceId());
        }
        newcomer.LookAtHall();
        return OwnMemory("VmRSS");
    };
    // Waits until the lobby manager exists, which memoryAfter uses without asking. The first ten
    // guests then bring the hall to its usual state before the figure to compare with is taken.
    newcomer.LookAtHall();
    const double before = memoryAfter(10);
    return memoryAfter(70) - before;
}

}  // namespace Orvane2
