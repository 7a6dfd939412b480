#pragma once
#include <sys/mman.h>
#include <sys/prctl.h>
#include <sys/wait.h>

#include <csignal>
#include <filesystem>
#include <iostream>
#include <random>

#include "Core/Cipher.h"
#include "Core/Codec.h"
#include "Core/Files.h"
#include "LocalServer/BadLine.h"
#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Session/LoadingScene.h"

namespace Orvane2 {

// Two games at one server, each at the end of a bad line, on a clock that runs fast. The second one is a copy of this
// process that is made before anything began: both run the same test, and differ in `isFirst`.
class TwoGames : public MenuTest {
protected:
    // For as long as both have to go on; the same for both.
    struct Shared {
        std::atomic<bool> IsOver = false;
        std::atomic<int64_t> Passed = 0;  // in ticks, on the clock of both and of the server
        std::atomic<int> Frames[2], Deeds[2];
    };

    static double Setting(const char* name, double otherwise) {
        const char* const text = std::getenv(name);
        return text ? std::stod(text) : otherwise;
    }

    // As two players, or as one with two devices.
    void Part(const std::string& account, const std::string& second, bool isSamePlayer) {
        void* const page = mmap(nullptr, sizeof(Shared), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
        shared = new (page) Shared;
        seed = static_cast<unsigned>(Setting("SEED", 1));
        Core::Clock::Set(
            [](void* self) {
                using namespace std::chrono;
                const auto now = duration_cast<milliseconds>(system_clock::now().time_since_epoch());
                return Core::DateTime::FromUnixMilliseconds(now.count()) +
                       Core::TimeSpan{static_cast<Shared*>(self)->Passed};
            },
            shared);
        for (unsigned i = 0; i < 2; ++i) lines[i] = std::make_unique<LocalServer::BadLine>(server.Port(), 2 * seed + i);
        const std::filesystem::directory_iterator threads("/proc/self/task"), end;
        ASSERT_EQ(std::distance(threads, end), 1) << "a copy would lack them: run this test by itself";
        const std::string key = Core::HexDigits(Core::SecretBytes(16));
        std::cout.flush();
        other = fork();
        isFirst = other != 0;
        dice.seed(2 * seed + isFirst);
        if (!isFirst) {
            prctl(PR_SET_PDEATHSIG, SIGKILL);
            const std::string folder = testing::TempDir() + "second/";
            std::filesystem::create_directories(folder);
            setenv("TEST_TMPDIR", folder.c_str(), true);
        }
        if (isSamePlayer) Core::WritePrivateFile(testing::TempDir() + "/device.key", key);
        _last = Core::Clock::UtcNow();
        StartGame(isFirst ? account : second);
        Configuration::SetCommandLineUrl("http://127.0.0.1:" + std::to_string(lines[isFirst ? 0 : 1]->Port()));
    }
    // Ends the second one for good, and has the first wait for that.
    void Join() {
        if (!isFirst) {
            std::cout.flush();
            _exit(HasFailure());
        }
        shared->IsOver = true;
        int status = -1;
        for (int i = 0; i < 6000 && waitpid(other, &status, WNOHANG) == 0; ++i)
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        if (status == -1) kill(other, SIGKILL), waitpid(other, nullptr, 0);
        EXPECT_EQ(status, 0) << "the other game";
    }

    // One frame, as long as it took by the clock. That runs ahead with the frames of both, however slow this machine
    // is.
    void Go() {
        ++shared->Frames[isFirst ? 0 : 1];
        const bool haveBothMoved = std::exchange(seen, shared->Frames[1].load()) != shared->Frames[1];
        if (isFirst && isHasty && haveBothMoved) Pass(haste);
        const Core::DateTime before = std::exchange(_last, Core::Clock::UtcNow());
        world.Step(std::clamp((_last - before).TotalSeconds(), 0.0, 0.25));
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    void Pass(double seconds) {
        server.PassTime(seconds);
        shared->Passed += Core::TimeSpan::FromSeconds(seconds).Ticks;
    }
    bool IsLoading() {
        return ConnectionController::Instance()->IsRestarting() || world.FindFirst<LoadingSceneController>();
    }

    LocalServer::BadLine& Line() { return *lines[isFirst ? 0 : 1]; }

    size_t Roll(size_t sides) { return dice() % sides; }
    const auto& OneOf(const auto& all) { return all[Roll(all.size())]; }

    const double haste = Setting("HASTE", 0.1);  // seconds that each frame adds
    unsigned seed = 1;
    std::mt19937 dice;
    std::unique_ptr<LocalServer::BadLine> lines[2];
    Shared* shared = nullptr;
    bool isFirst = true, isHasty = true;

private:
    pid_t other = 0;
    int seen = 0;  // frames of the other one
    Core::DateTime _last;
};

}  // namespace Orvane2
