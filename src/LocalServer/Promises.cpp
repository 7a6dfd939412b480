#include "LocalServer/Promises.h"

#include <algorithm>

namespace LocalServer {

DESCRIBE(FightTally)
    MEMBERS(Fights, Won, Drawn)
END

DESCRIBE(WeekTally, FightTally)
    MEMBERS(Kind, Week, People, Evenings, Idle, InVain, TooStrong, Duels, Raids, RaidsLost, Stakes, TrophiesBefore,
            Trophies, Korrin, ShipLevel)
END

DESCRIBE(BrokenPromise)
    MEMBERS(Promise, Day, Who, Why)
END

DESCRIBE(ServerWeek)
    MEMBERS(Week, FileSize, Memory, Offers, UsualOffers, LongestAnswer, SlowRequest)
END

DESCRIBE(RefusalTally)
    MEMBERS(What, Times)
END

DESCRIBE(PeopleReport)
    MEMBERS(Weeks, Broken, Server, Refusals)
END

void FightTally::Count(OutcomeType outcome) {
    ++Fights;
    Won += outcome == OutcomeType::AttackerWon;
    Drawn += outcome == OutcomeType::Draw;
}

void FightTally::Add(const FightTally& more) {
    Fights += more.Fights;
    Won += more.Won;
    Drawn += more.Drawn;
}

void WeekTally::Add(const WeekTally& more) {
    FightTally::Add(more);
    for (int WeekTally::* const member :
         {&WeekTally::People, &WeekTally::Evenings, &WeekTally::Idle, &WeekTally::InVain, &WeekTally::TooStrong,
          &WeekTally::Duels, &WeekTally::Raids, &WeekTally::RaidsLost, &WeekTally::Stakes, &WeekTally::TrophiesBefore,
          &WeekTally::Trophies, &WeekTally::Korrin, &WeekTally::ShipLevel})
        this->*member += more.*member;
}

std::string_view Wording(Promise promise) {
    switch (promise) {
        case Promise::FindsFights: return "Whoever looks for a fight finds one";
        case Promise::WinsMost: return "They win 55 to 85 % of them";
        case Promise::MeetsEquals: return "Opponents are in reach";
        case Promise::KeepsTrophies: return "Nobody is raided so often that a week of play takes more than it brings";
        case Promise::AlwaysGoesOn: return "There is always something to build, learn or buy within a day";
        case Promise::FairMarket: return "Goods at usual prices are always there, and none costs more than it may";
        case Promise::FairLeagues: return "Ranks and prizes go to those who have earned them";
        case Promise::NoTrickPays: return "Nobody gains by losing, staying small, fleeing or a second account";
        case Promise::LivelyFleets: return "No founder stays alone, and no dead fleet keeps anybody back";
        case Promise::NothingTwice: return "Nothing belongs to two people";
        case Promise::DiskAgrees: return "The disk knows what the server knows";
        case Promise::GrowsByOwnership: return "File and memory grow by what people own";
        case Promise::AnswersSoon: return "No answer takes more than 50 ms of work";
        case Promise::NoErrors: return "The server's log names no error";
    }
    return "";
}

void PeopleReport::Break(LocalServer::Promise promise, int day, const Text& who, const std::string& why) {
    Broken.push_back({promise, day, who, why});
}

void PeopleReport::NoteRefusal(const std::string& what, int times) {
    const auto known = std::ranges::find(Refusals, what, &RefusalTally::What);
    if (known == Refusals.end()) Refusals.push_back({what, times});
    else known->Times += times;
}

}  // namespace LocalServer
