/*
 * Times a local test server through requests of test players: single ones, crowds in parallel,
 * battles, long talk, boards, lobbies and restarts. SignIn makes the players, and preparations
 * such as passing time or filling the storage stay outside the measured span. Repeatable requests
 * go through Microseconds; what happens once per state, such as a start or the end of a battle, is
 * timed by hand with Clock and SecondsSince. Servers are declared before their players and
 * threads, so these are gone when the server goes.
 */
#include <fmt/format.h>

#include <thread>

#include "Engine/Storage/Storage.h"
#include "LocalServer/TestServer.h"
#include "Promise.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/Apis/GalaxyMessages.h"
#include "SharedModel/Apis/LeaderboardMessages.h"
#include "SharedModel/Apis/SessionMessages.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Message.h"

namespace LocalServer {
namespace {

using Clock = std::chrono::steady_clock;

double SecondsSince(Clock::time_point start) { return std::chrono::duration<double>(Clock::now() - start).count(); }

std::vector<std::unique_ptr<TestPlayer>> SignIn(const TestServer& server, size_t count) {
    std::vector<std::unique_ptr<TestPlayer>> players;
    while (players.size() < count) players.push_back(std::make_unique<TestPlayer>(server));
    return players;
}

// To one planet and back.
SharedModel::GoToRequest Trip(int round) {
    SharedModel::GoToRequest request;
    // A player travels in every second round, so the halving makes successive trips differ: rounds
    // 0, 2 and 4 go to 12, 11 and 12. With round % 2 alone a player would ask for the same planet
    // each time.
    request.TargetPlanetId = round / 2 % 2 ? 11 : 12;
    return request;
}

PROMISE("server: a request there and back over the open socket", "ms", 0.2) {
    const TestServer server;
    TestPlayer player(server);
    return Benchmarks::Microseconds([&] { player.Ask(SharedModel::HeartbeatRequest()); }) / 1000;
}

// Half of the requests change something, which is on disk before the answer leaves.
PROMISE("server: a request of 200 players at once", "ms", 0.2) {
    const TestServer server;
    const auto players = SignIn(server, 200);
    constexpr size_t threads = 4;
    constexpr int rounds = 50;
    const auto start = Clock::now();
    std::vector<std::jthread> crowds;
    // Thread 1 takes players 1, 5, 9 and so on, so no player is used by two threads at once.
    for (size_t crowd = 0; crowd < threads; ++crowd)
        crowds.emplace_back([&, crowd] {
            for (int round = 0; round < rounds; ++round)
                for (size_t i = crowd; i < players.size(); i += threads) {
                    if ((round + i) % 2) players[i]->Ask(SharedModel::HeartbeatRequest());
                    else players[i]->Ask(Trip(round));
                }
        });
    // Destroying a jthread joins it, so all 50 x 200 requests are answered before the clock is
    // read.
    crowds.clear();
    return SecondsSince(start) * 1000 / (rounds * static_cast<double>(players.size()));
}

// Battles end sooner or later, so this is reckoned from their frames.
PROMISE("server: a battle of 7,200 frames fought again", "s", 0.2) {
    TestServer server;
    double seconds = 0, frames = 0;
    for (const auto& player : SignIn(server, 10)) {
        SharedModel::AcceptBattleRequest accept;
        accept.BattleId = player->Ask(SharedModel::OfflineMatchMakingRequest()).Battle->Id;
        player->Ask(accept);
        SharedModel::FinalizeBattleRequest finish;
        finish.BattleId = accept.BattleId;
        // Time passes before the clock starts, and the history is asked for after it was read, so
        // seconds holds the finishing request alone.
        server.PassTime(190);
        const auto start = Clock::now();
        player->Ask(finish);
        seconds += SecondsSince(start);
        frames += player->Ask(SharedModel::QueryBattleHistoryRequest()).Battles.front()->BattleEndFrame;
    }
    // If ten battles of 36,000 frames together took 0.5 s, this gives 0.1 s.
    return seconds / frames * 7200;
}

// Those battles alone take a second of work.
PROMISE("server: the longest that anybody waits while ten captains end their battles", "ms", 50) {
    TestServer server;
    std::vector<std::unique_ptr<TestPlayer>> captains;
    std::vector<SharedModel::FinalizeBattleRequest> ends(10);
    for (SharedModel::FinalizeBattleRequest& end : ends) {
        captains.push_back(std::make_unique<TestPlayer>(server, "admiral:" + Core::NewGuid()));
        SharedModel::AcceptBattleRequest accept;
        end.BattleId = accept.BattleId = captains.back()->Ask(SharedModel::OfflineMatchMakingRequest()).Battle->Id;
        captains.back()->Ask(accept);
    }
    TestPlayer other(server);
    server.PassTime(190);
    // Declared before the threads that count it down, since they are joined first when the
    // function ends.
    std::atomic<size_t> fighting = captains.size();
    std::vector<std::jthread> games;
    for (size_t i = 0; i < captains.size(); ++i)
        games.emplace_back([&, i] {
            captains[i]->Ask(ends[i]);
            --fighting;
        });
    double longest = 0;
    // The heartbeats go on until the last battle is answered; one that is under way at that moment
    // still counts.
    while (fighting > 0) {
        const auto start = Clock::now();
        other.Ask(SharedModel::HeartbeatRequest());
        longest = std::max(longest, SecondsSince(start) * 1000);
    }
    return longest;
}

// Everything that neighbours do around a player is done before the next one is heard.
PROMISE("server: a sign of life among 350 players and 170,000 lines of talk", "ms", 0.5) {
    constexpr int lines = 170'000, inOneTalk = 100, firstId = 10'000'000;
    TestServer server;
    const auto players = SignIn(server, 350);
    const std::string device = players.front()->DeviceKey;
    // The storage is opened while the server is down and closed by the end of the block, before
    // Start.
    server.Kill();
    {
        Engine::Storage world(server.World());
        world.Together([&] {
            SharedModel::Message line;
            line.MessageValue = "Is the ferry still running?";
            for (line.Id = firstId; line.Id < firstId + lines; ++line.Id) {
                // Id 10,000,250 goes to talk-100002, so 170,000 lines make 1,700 talks.
                line.ChannelName = "talk-" + std::to_string(line.Id / inOneTalk);
                // Ten digits with leading zeros make the keys sort as text in the order of their
                // numbers.
                world.SetText(fmt::format("{:010}/Message/{:010}", 0, line.Id), line.ToJson());
            }
            // The loop leaves the id one past the last line, 10,170,000.
            world.SetInt("LastId", line.Id);
        });
    }
    server.Start();
    TestPlayer player(server, device);
    return Benchmarks::Microseconds([&] { player.Ask(SharedModel::HeartbeatRequest()); }) / 1000;
}

PROMISE("server: ready with 1,000 accounts", "s", 0.5) {
    TestServer server;
    // The players are dropped at once; their accounts are what the start has to cope with.
    SignIn(server, 1000);
    server.Kill();
    const auto start = Clock::now();
    server.Start();
    return SecondsSince(start);
}

// Whoever looks at a board a second time.
PROMISE("server: the first 100 of 1,000 players, with their faces", "ms", 5) {
    const TestServer server;
    const auto players = SignIn(server, 1000);
    SharedModel::ListUsersByRankingRequest board;
    board.Start = 1;
    board.Count = 99;
    return Benchmarks::Microseconds([&] { players.front()->Ask(board); }) / 1000;
}

// Their ships are on the disk alone by then.
PROMISE("server: the first 200 after a quiet quarter of an hour", "ms", 50) {
    TestServer server;
    const auto players = SignIn(server, 1000);
    for (int quarter = 0; quarter < 2; ++quarter) {
        server.PassTime(15 * 60);
        std::this_thread::sleep_for(std::chrono::seconds(1));  // the server looks at its clock
        players.back()->Ask(SharedModel::HeartbeatRequest());
    }
    SharedModel::ListUsersByRankingRequest board;
    board.Start = 1;
    board.Count = 199;
    // Timed once, since a second asking would no longer be the first after the quiet.
    const auto start = Clock::now();
    players.front()->Ask(board);
    return SecondsSince(start) * 1000;
}

// What is asked next is answered when all of them were told.
PROMISE("server: a step of one guest told to 100 others", "ms", 0.3) {
    const TestServer server;
    const auto players = SignIn(server, 101);
    for (const auto& player : players) player->Ask(SharedModel::SubscribeToLobbyRequest());
    TestPlayer& guest = *players.front();
    guest.Ask(SharedModel::JoinLobbyRequest());
    double best = 1000;
    for (int step = 0; step < 100; ++step) {
        SharedModel::UpdateLobbyCoordinateRequest request;
        request.UserPosition.X = step;
        const auto start = Clock::now();
        guest.Ask(request);
        guest.Ask(SharedModel::GetLatestSettingRequest());
        best = std::min(best, SecondsSince(start) * 1000);
        // Takes the push of this step from the other 100, so that none is waiting when the next
        // step begins.
        for (const auto& player : players)
            if (player.get() != &guest) player->NextPush();
    }
    return best;
}

}  // namespace
}  // namespace LocalServer
