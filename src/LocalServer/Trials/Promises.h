#pragma once
#include "SharedModel/BaseModel.h"
#include "SharedModel/Models/Battle.h"

// What a server promises to those who live on it, and how far it is kept. Programs in which people live tell it here.
namespace LocalServer {

class Realm;
using namespace SharedModel;

// How fights went, whoever the opponents were.
struct FightTally {
    int Fights = 0, Won = 0, Drawn = 0;

    void Count(OutcomeType outcome);
    void Add(const FightTally& more);
    RECORD
};

// A week of one person, or of all of a kind.
struct WeekTally : FightTally {
    Text Kind;
    int Week = 0;
    int People = 0;              // who have played in it
    int Evenings = 0, Idle = 0;  // idle are those on which nothing could be built, learnt or bought
    int InVain = 0;              // attacks that did not come about
    int TooStrong = 0;           // opponents who were out of reach
    int Duels = 0;
    int Raids = 0, RaidsLost = 0;  // of others, on their ship
    int Stakes = 0;                // trophies that victories were worth
    int TrophiesBefore = 0, Trophies = 0;
    int Prizes = 0;                 // of leagues, in korrin
    int Korrin = 0, ShipLevel = 0;  // at the end

    void Add(const WeekTally& more);
    RECORD
};

ENUM(Promise, FindsFights, WinsMost, MeetsEquals, KeepsTrophies, AlwaysGoesOn, FairMarket, FairLeagues, NoTrickPays,
     LivelyFleets, HoldsTogether, GrowsByOwnership, AnswersSoon, NoErrors)
// As it is printed.
std::string_view Wording(Promise promise);

struct BrokenPromise {
    LocalServer::Promise Promise{};
    int Seed = 0, Day = 0;
    Text Who, Why;
    RECORD
};

// The server itself, at the end of a week; the worst where there are several.
struct ServerWeek {
    int Week = 0;
    double FileSize = 0, Memory = 0;  // in MB. Each power cut leaves 3 MB of designs, which no server ever forgets
    int Records = 0;                  // that belong to nobody: battles, talk, seasons
    int Fleets = 0;                   // that people lead
    int UsualOffers = 0;              // on the market, at usual prices
    double LongestAnswer = 0;         // in ms
    Text SlowRequest;
    RECORD
};

struct RefusalTally {
    Text What;  // the request and the reason
    int Times = 0;
    RECORD
};

struct PeopleReport {
    int Seed = 0;
    std::vector<WeekTally> Weeks;
    std::vector<BrokenPromise> Broken;
    std::vector<ServerWeek> Server;
    std::vector<RefusalTally> Refusals;
    RECORD

    void Break(LocalServer::Promise promise, int day, const Text& who, const std::string& why);
    void NoteRefusal(const std::string& what, int times = 1);
    // Of another world.
    void Add(const PeopleReport& more);
};

// Each notes the promises that are broken on this day.
void CheckMarket(Realm& realm, PeopleReport& report, int day);
void CheckFleets(Realm& realm, PeopleReport& report, int day);
void CheckPrizes(Realm& realm, PeopleReport& report, int day);
// The last week of the server.
void CheckServer(PeopleReport& report, int day);
// On the market, for what things usually cost or a little more.
int CountUsualOffers(const Realm& realm);
// The week of one person.
void CheckWeek(const WeekTally& week, PeopleReport& report, const Text& who);
// Whether those of a kind have more in the end than the others, who played as much.
void CheckTrick(PeopleReport& report, const Text& kind, const Text& others);

}  // namespace LocalServer
