/*
 * Lets simulated players live together on a trial server and gathers how well the server keeps its
 * promises. A Town owns one server, one report and the people, who write into that report. Each
 * day it puts their evenings on the server's clock, passes the time in two halves, inspects the
 * world at midnight and closes a week on every seventh day. One seeded world runs in this process,
 * or several run in processes of their own and have their reports merged. Whether tricks pay is
 * judged last, since that needs the weeks of many people.
 */
#include "LocalServer/Trials/People.h"

#include <fmt/format.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "Core/Log.h"
#include "LocalServer/Neighbours.h"
#include "LocalServer/Profiles.h"
#include "LocalServer/Trials/Inspection.h"
#include "LocalServer/Trials/Somebody.h"

namespace LocalServer {

// ---- Who they are ----

// The first few make a small server, and everybody after them is like one of these.
static const std::vector<Habits> Ways = {
    {.Kind = "daily"},
    {.Kind = "weekly", .Pause = 7, .Fights = 8},
    {.Kind = "away a month", .AwayFrom = 4, .AwayUntil = 34},
    {.Kind = "old captain", .Account = "captain:", .FoundsFleet = true},
    {.Kind = "daily"},
    {.Kind = "left", .LastDay = 0},
    {.Kind = "now and then", .Pause = 3},
    {.Kind = "two devices", .Devices = 2},
    {.Kind = "second account", .Trick = Trick::SecondAccount},
    {.Kind = "loses often", .Trick = Trick::LosesOften},
    {.Kind = "stays small", .Taste = Taste::SmallShips},
    {.Kind = "flees", .Trick = Trick::Flees},
    {.Kind = "asks most", .Trick = Trick::AsksMost},
    {.Kind = "only fights", .Taste = Taste::Idleness},
    {.Kind = "left", .LastDay = 0},
    {.Kind = "weekly", .Pause = 7, .Fights = 8},
    {.Kind = "daily"},
};

// ---- What the server needs ----

static constexpr double MB = 1 << 20;

// The second field of statm counts resident pages, so the page size makes bytes of it; CloseWeek
// turns them into MB.
static double MemoryInUse() {
    double pages, resident;
    std::ifstream("/proc/self/statm") >> pages >> resident;
    return resident * static_cast<double>(sysconf(_SC_PAGESIZE));
}

// Those that belong to nobody. Letters belong to those who write them.
static int CountRecords(const Realm& realm) {
    const auto count = [](const auto&... tables) { return static_cast<int>((tables.All().size() + ...)); };
    return count(realm.Battles, realm.Histories, realm.Sales, realm.SignIns, realm.Standings);
}

// Looks only at the first member of a fleet, who must be a person and its admiral. A fleet without
// members is passed over before front() is called.
static int CountFleetsOfPeople(const Realm& realm) {
    return static_cast<int>(std::ranges::count_if(realm.Alliances.All(), [&](const auto& fleet) {
        const std::vector<Player*> members = MembersOf(realm, fleet.first);
        return !members.empty() && IsPerson(members.front()->User()) &&
               members.front()->User().AllianceMembership == AllianceMembership::FleetAdmiral;
    }));
}

// ---- How they live ----

namespace {

class Town {
public:
    // Others is handed out after the last Invite, so that everybody gets the whole list, with
    // helpers and themselves in it.
    Town(const PeopleOptions& options, int seed, const std::string& assets) : _server(assets), _days(options.Days) {
        _report.Seed = seed;
        for (int number = 0; number < options.People; ++number) Invite(number);
        std::vector<Somebody*> all;
        for (const Dweller& dweller : _people) all.push_back(dweller.Person.get());
        for (const Dweller& dweller : _people) dweller.Person->Others = all;
    }

    PeopleReport Live() {
        // The sink refers to this Town, so the former one must be back before Live returns.
        const Core::LogSink sink = Core::SetLogSink([this](Core::LogLevel level, std::string_view text) {
            if (level == Core::LogLevel::Error) _report.Break(Promise::NoErrors, _today, "", std::string(text));
        });
        for (_today = 0; _today < _days; ++_today) SpendDay();
        Core::SetLogSink(sink);
        for (const Dweller& dweller : _people)
            _report.Weeks.insert(_report.Weeks.end(), dweller.Person->Weeks.begin(), dweller.Person->Weeks.end());
        return std::move(_report);
    }

private:
    // People live on the heap, so the pointers in Others, Helper and Master and in calls waiting
    // on the server stay valid while the vector grows.
    struct Dweller {
        std::unique_ptr<Somebody> Person;
        int FirstDay;
        double Hour;  // at which they usually play
    };

    // Some begin together, and the others come one by one.
    void Invite(int number) {
        constexpr int together = 10;
        const Habits& habits = Ways[static_cast<size_t>(number) % Ways.size()];
        // With 60 days the divisor is 16: number 15 comes on day 15, and number 16 is there from
        // day 0 again.
        const int firstDay = number < together ? 0 : number % (1 + _days / 4);
        const double hour = 7 + Core::Random::Any().NextDouble() * 13;
        const auto add = [&](const Habits& own, const std::string& name) -> Somebody& {
            _people.push_back({std::make_unique<Somebody>(_server, _report, own, name), firstDay, hour});
            return *_people.back().Person;
        };
        Somebody& person = add(habits, fmt::format("Captain {}", number + 1));
        // A helper is an extra person: of 40 people, numbers 8 and 25 get one, which makes 42.
        if (habits.Trick != Trick::SecondAccount) return;
        Somebody& helper = add({.Kind = "is one", .Fights = 1}, fmt::format("Helper {}", number + 1));
        person.Helper = &helper;
        helper.Master = &person;
    }

    void SpendDay() {
        // Once a week all come at eight in the evening, and one day later the power fails while some are there.
        constexpr double evening = 20, minutes = 10;
        const bool isGathering = _today % 7 == 4, failsPower = _today % 7 == 5;
        for (const Dweller& dweller : _people) {
            // Helpers are not scheduled here, because the evening of the first account starts
            // them. Before somebody's first day, PlaysOn is given a negative number.
            if (dweller.Person->Master || !dweller.Person->Habits.PlaysOn(_today - dweller.FirstDay)) continue;
            const double hour = isGathering ? evening + Core::Random::Any().NextDouble() * minutes / 60 : dweller.Hour;
            _server.After(hour * 3600, [person = dweller.Person.get()] { person->Play(); });
        }
        constexpr double noon = 12 * 3600, midnight = 24 * 3600;
        _server.PassTime(noon);
        if (failsPower) LosePower();
        _server.PassTime(midnight - noon);
        LookAround();
        // With 60 days the last week is closed on day 55. Days 56 to 59 still go into the people's
        // own tallies.
        if (_today % 7 == 6) CloseWeek();
    }

    // Whoever was there comes back as soon as the server does.
    void LosePower() {
        constexpr double pause = 300;
        for (const Dweller& dweller : _people)
            if (dweller.Person->IsPlaying()) {
                // Evening and games are dropped before the restart, so that no routine goes on
                // with a connection from before it. Play then begins a whole new evening after 300
                // seconds.
                dweller.Person->LoseConnection();
                _server.After(pause, [person = dweller.Person.get()] { person->Play(); });
            }
        _server.Restart();
    }

    void LookAround() {
        Realm& realm = _server.Realm();
        CheckMarket(realm, _report, _today);
        CheckFleets(realm, _report, _today);
        CheckPrizes(realm, _report, _today);
        for (const std::string& flaw : FlawsOf(realm, AllPlayers(realm)))
            _report.Break(Promise::HoldsTogether, _today, "the world", flaw);
    }

    void CloseWeek() {
        const int week = _today / 7;
        // Somebody who stayed away this week still has an older tally at the back, which must not
        // be judged twice.
        for (const Dweller& dweller : _people)
            if (const std::vector<WeekTally>& weeks = dweller.Person->Weeks;
                !weeks.empty() && weeks.back().Week == week)
                CheckWeek(weeks.back(), _report, dweller.Person->Name);
        const TrialServer::Wait longest = _server.TakeLongestWait();
        // One entry is added per week, in order, so the index in Server is the number of the week;
        // CheckServer and PeopleReport::Add rely on that. A request without a slash keeps its
        // whole name, as npos + 1 is 0.
        _report.Server.push_back({.Week = week,
                                  .FileSize = std::filesystem::file_size(_server.Folder() + "/realm.db") / MB,
                                  .Memory = MemoryInUse() / MB,
                                  .Records = CountRecords(_server.Realm()),
                                  .Fleets = CountFleetsOfPeople(_server.Realm()),
                                  .UsualOffers = CountUsualOffers(_server.Realm()),
                                  .LongestAnswer = 1000 * longest.Seconds,
                                  .SlowRequest = longest.Request.substr(longest.Request.rfind('/') + 1)});
        CheckServer(_report, _today);
    }

    // Declared before the people, so that server and report outlive those who hold references to
    // them.
    TrialServer _server;
    PeopleReport _report;
    std::vector<Dweller> _people;
    const int _days;
    int _today = 0;
};

}  // namespace

PeopleReport LiveTogether(const PeopleOptions& options, const std::string& assets) {
    constexpr int worlds = 4;
    const auto live = [&](int seed) {
        // Must come before the Town is built, whose constructor already draws hours and the seeds
        // of everybody's own dice.
        Core::Random::Any() = Core::Random(static_cast<uint64_t>(seed));
        return Town(options, seed, assets).Live();
    };
    PeopleReport all;
    if (options.Seed) all = live(options.Seed);
    else
        for (const std::string& text : InProcesses(worlds, [&](int share) { return live(share + 1).ToJson(); }))
            all.Add(*Core::FromJson<PeopleReport>(text));
    // Kinds are compared with the first way, "daily". Tallies are matched by the text of the kind,
    // so all three entries of that name count together.
    for (const Habits& way : Ways)
        if (way.Trick != Trick::None || way.Taste == Taste::SmallShips) CheckTrick(all, way.Kind, Ways.front().Kind);
    return all;
}

}  // namespace LocalServer
