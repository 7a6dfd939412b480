/*
 * Measures how much of the server's time difficult requests take from everybody else. Mischief
 * writes large messages for any request type from its record description; Work finds the thread
 * that answers and reads how much it worked during a call; Harbour holds the server with its
 * players. Two promises keep the longest figure of many such calls and one takes a single search,
 * while the last measures how long a plain heartbeat waits beside thirty busy connections.
 */
#include <fmt/format.h>

#include <algorithm>
#include <atomic>
#include <thread>

#include "Core/Random.h"
#include "LocalServer/Routes.h"
#include "LocalServer/TestServer.h"
#include "Promise.h"
#include "SharedModel/Apis/AccountMessages.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/Apis/SessionMessages.h"
#include "SharedModel/Apis/UserMessages.h"

// What the worst that somebody sends takes from all others.
namespace LocalServer {
namespace {

using namespace SharedModel;

// Messages of any kind, filled to the brim with what there is and with what there is not.
class Mischief {
public:
    explicit Mischief(std::map<std::string, std::vector<int>> known) : _known(std::move(known)) {}

    // Each message starts with room for 15,000 characters, which texts, lists and maps use up. The
    // two fixed members come first, so the others begin with a comma. LastId belongs to the newest
    // message and has to be read before the next is made.
    std::string Message(std::string_view path, const Core::RecordType& type) {
        _room = 15'000;
        return fmt::format("{{\"ApiEndpoint\":\"{}\",\"RequestId\":\"{}\"{}}}", path, ++_number, Members(type, ","));
    }
    std::string LastId() const { return std::to_string(_number); }

private:
    // The first member written gets the given separator and the later ones a comma. A nested
    // record passes an empty one, so it has no comma after its opening brace.
    std::string Members(const Core::RecordType& type, std::string_view separator) {
        std::string text;
        for (const Core::Member& member : type.Members()) {
            if (member.Has(Core::NoRead) || SharedModel::ApiRequestBase::Type().FindName(member.Name)) continue;
            const std::string value = Value(member.Key, *member.Type);
            if (!value.empty()) text += fmt::format("{}\"{}\":{}", std::exchange(separator, ","), member.Key, value);
        }
        return text;
    }
    std::string Value(std::string_view key, const Core::ValueType& type) {
        using enum Core::ValueKind;
        if (type.Get) return Value(key, *type.Element);  // it may be left out
        switch (type.Kind) {
            case Bool: return _chance.Next(2) ? "true" : "false";
            case Enum: return std::to_string(_chance.Next(10));
            case Int32:
            case Int64:
            case UInt16:
            case Float:
            case Double: return std::to_string(Number(key));
            case Text: return '"' + Words() + '"';
            case Record: return '{' + Members(type.Record(), "") + '}';
            case List:
            case Map: {
                std::string text;
                // A list or map is filled to half of the room that is left, 7,500 characters in a
                // fresh message, and may pass that by part of its last element. With no room left
                // the loop doesn't run and it comes out empty.
                const int share = _room / 2;
                for (int i = 0; std::ssize(text) < share; ++i) {
                    const std::string element = Value(key, *type.Element);
                    // An element of a kind that isn't written is empty; without this the text
                    // would never grow and the loop never end.
                    if (element.empty()) return "";
                    if (i) text += ',';
                    if (type.Kind == Map) text += fmt::format("\"{}\":", Number(key));
                    text += element;
                }
                _room -= static_cast<int>(text.size());
                return type.Kind == Map ? '{' + text + '}' : '[' + text + ']';
            }
            default: return "";
        }
    }
    int Number(std::string_view key) {
        // Draw 0 gives a small number, draw 1 a huge one. The others take an id that exists if the
        // key ends in a known name, so TargetUserId gets one from UserId; other keys get a number
        // from a small range.
        const int kind = _chance.Next(8);
        if (kind == 0) return _chance.Next(-1, 20);
        if (kind == 1) return 1'000'000'000;
        for (const auto& [name, ids] : _known)
            if (key.ends_with(name) && !ids.empty()) return _chance.OneOf(ids);
        return _chance.Next(200);
    }
    std::string Words() {
        std::string text;
        const int size = std::min(1900, _room / 3);
        switch (_chance.Next(4)) {
            case 0: text = "a"; break;
            case 1: text = std::string(static_cast<size_t>(size), 'a'); break;
            case 2:
                while (std::ssize(text) < size)
                    text +=
                        fmt::format("{}item:{}x{}", text.empty() ? "" : "|", _chance.Next(1, 1600), _chance.Next(1, 9));
                break;
            default: text = std::to_string(_chance.Next(12));
        }
        _room -= static_cast<int>(text.size());
        return text;
    }

    std::map<std::string, std::vector<int>> _known;
    // The fixed seed makes the sequence of draws the same in every run.
    Core::Random _chance{1};
    int _room = 0, _number = 0;
};

// The thread that answers everybody.
class Work {
public:
    // The one that works while somebody asks.
    Work(const TestServer& server, TestPlayer& player) : _server(server) {
        // Compares the work of all threads before and after 2,000 heartbeats: if one gained 0.2 s
        // and another 0.01 s, the first is taken. A thread that appeared in between counts as 0
        // and can't be chosen.
        const std::map<int, double> before = server.WorkOfThreads();
        for (int i = 0; i < 2000; ++i) player.Ask(HeartbeatRequest());
        double most = 0;
        for (const auto& [id, seconds] : server.WorkOfThreads()) {
            const auto known = before.find(id);
            const double work = known == before.end() ? 0 : seconds - known->second;
            if (work > most) most = work, _thread = id;
        }
    }
    // In milliseconds.
    double Of(const std::function<void()>& request) const {
        // Reads the work of that one thread, so the caller's waiting doesn't count. The lookup
        // throws if the thread is gone, so a Work is bound to the run of the server it was made
        // in.
        const double before = _server.WorkOfThreads().at(_thread);
        request();
        return (_server.WorkOfThreads().at(_thread) - before) * 1000;
    }

private:
    const TestServer& _server;
    int _thread = 0;
};

struct Harbour {
    explicit Harbour(size_t count) {
        while (Players.size() < count) Players.push_back(std::make_unique<TestPlayer>(Server));
    }
    // Until all that nobody looks at is on the disk alone.
    void LetRest(TestPlayer& player) {
        // The player asks after each quarter and so is not among those who rest.
        for (int quarter = 0; quarter < 2; ++quarter) Server.PassTime(15 * 60), player.Ask(HeartbeatRequest());
    }

    TestServer Server;
    std::vector<std::unique_ptr<TestPlayer>> Players;
};

// The names are endings of member names, as Mischief compares them.
std::map<std::string, std::vector<int>> IdsOf(const ORVUser& user) {
    std::map<std::string, std::vector<int>> ids;
    const auto add = [&](const char* name, const auto& list) {
        for (const auto& record : Each(list)) ids[name].push_back(record->Id);
    };
    add("RoomId", user.Ship->Rooms), add("ItemId", user.Ship->Items), add("CharacterId", user.Ship->Characters);
    add("LayoutId", user.Ship->ShipLayouts);
    // 40 ids: the user's own and those 10, 20 and so on to 390 below it.
    for (int i = 0; i < 400; i += 10) ids["UserId"].push_back(user.Id - i);
    return ids;
}

// But for the end of a battle, which has a promise of its own.
PROMISE("server: the longest that any message takes among 1,000 players", "ms", 50) {
    Harbour harbour(1000);
    TestPlayer player(harbour.Server, "admiral:" + Core::NewGuid());
    const Work work(harbour.Server, player);
    Mischief mischief(IdsOf(*player.Ask(GetCompleteCurrentUserRequest()).User));
    Connections connections;
    // Needed to build the table of routes, which is read here for paths and types; the messages go
    // to the harbour's server.
    Hall hall(connections);
    double longest = 0;
    for (const auto& [path, type] : AllRoutes("content", "", true, hall).Routes()) {
        // Deleting the account would take away the player who sends all later messages.
        if (type == &FinalizeBattleRequest::Type() || type == &DeleteAccountRequest::Type()) continue;
        harbour.LetRest(player);
        for (int i = 0; i < 20; ++i) {
            const std::string message = mischief.Message(path, *type);
            // Message has run before LastId is read, so both carry the same number.
            longest = std::max(longest, work.Of([&] { player.Ask(mischief.LastId(), message); }));
        }
    }
    return longest;
}

// Who wants nobody has seen them all in the end.
PROMISE("server: a newcomer's search after a quiet quarter of an hour", "ms", 50) {
    Harbour harbour(1000);
    TestPlayer& player = *harbour.Players.front();
    const Work work(harbour.Server, player);
    RejectBattleRequest refuse;
    refuse.BattleId = player.Ask(OfflineMatchMakingRequest()).Battle->Id;
    harbour.LetRest(player);
    refuse.BattleId = player.Ask(OfflineMatchMakingRequest()).Battle->Id;
    player.Ask(refuse);
    return work.Of([&] { player.Ask(OfflineMatchMakingRequest()); });
}

PROMISE("server: the end of a battle with as many orders as it takes", "ms", 250) {
    constexpr int most = 999, frames = 7200;
    Harbour harbour(1);
    double longest = 0;
    for (int i = 0; i < 10; ++i) {
        TestPlayer player(harbour.Server, "admiral:" + Core::NewGuid());
        const Work work(harbour.Server, player);
        const auto self = player.Ask(GetCompleteCurrentUserRequest()).User;
        AcceptBattleRequest accept;
        accept.BattleId = player.Ask(OfflineMatchMakingRequest()).Battle->Id;
        player.Ask(accept);
        Core::Random chance(static_cast<uint64_t>(i));
        std::string orders;
        // The frames rise evenly and stay below 7,200: order 500 gets 3,603 and order 998, the
        // last, 7,192.
        for (int order = 0; order < most; ++order)
            orders += fmt::format(R"({}{{"CommandType":{},"RoomId":{},"Parameter":{},"Frame":{}}})", order ? "," : "",
                                  chance.Next(1, 3), chance.OneOf(*self->Ship->Rooms)->Id, chance.Next(4),
                                  order * frames / most);
        harbour.Server.PassTime(190);
        const std::string message =
            fmt::format(R"({{"ApiEndpoint":"{}","RequestId":"end","BattleId":{},"ManualCommands":{{"{}":[{}]}}}})",
                        FinalizeBattleRequest::Route.Url, accept.BattleId, self->Ship->Id, orders);
        longest = std::max(longest, work.Of([&] { player.Ask("end", message); }));
    }
    return longest;
}

// Somebody on the internet asks from many connections at once for the longest of all usual answers.
PROMISE("server: a sign of life while one address does its worst", "ms", 50) {
    Harbour harbour(1);
    const TestPlayer admiral(harbour.Server, "admiral:" + Core::NewGuid());
    std::atomic<bool> isOver = false;
    std::vector<std::jthread> connections;
    for (int i = 0; i < 30; ++i)
        connections.emplace_back([&] {
            // A second header line after the token makes all thirty connections name the same
            // address.
            const std::string guest = admiral.Token + "\r\nX-Forwarded-For: 203.0.113.7";
            for (Wire wire(harbour.Server.Port()); !isOver;)
                wire.Http("POST", GetCompleteCurrentUserRequest::Route.Url, guest, "{}");
        });
    std::vector<double> waits;
    while (waits.size() < 300) {
        const auto start = std::chrono::steady_clock::now();
        harbour.Players.back()->Ask(HeartbeatRequest());
        waits.push_back(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    // Without it the threads would go on, and joining them on return would never end.
    isOver = true;
    std::ranges::sort(waits);
    // Of 300 sorted waits this is index 297, so the two longest are left out.
    return waits[waits.size() * 99 / 100];  // the machine may have held one up
}

}  // namespace
}  // namespace LocalServer
