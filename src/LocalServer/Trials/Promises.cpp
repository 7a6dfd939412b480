/*
 * Keeps the tallies of people and server and judges them against the promises. The checks of the
 * world read the realm as it is on that day, while those of a week, of the server and of tricks
 * work on numbers gathered before. Whatever falls short goes through Break into the report, which
 * stamps it with its seed. Reports of several worlds are merged by Add, and CheckTrick is of most
 * use after that, as it needs many weeks of each kind.
 */
#include "LocalServer/Trials/Promises.h"

#include <fmt/format.h>

#include <cmath>

#include "Core/Strings.h"
#include "LocalServer/Fleets.h"
#include "LocalServer/Market.h"
#include "LocalServer/Neighbours.h"
#include "LocalServer/Profiles.h"
#include "LocalServer/Ranking.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/LeagueDesign.h"

namespace LocalServer {

// The lists name all fields of these records, and WeekTally names its base so that the fights are
// included. LiveTogether carries whole reports from one process to another as JSON, so a new field
// belongs here too.
DESCRIBE(FightTally)
    MEMBERS(Fights, Won, Drawn)
END

DESCRIBE(WeekTally, FightTally)
    MEMBERS(Kind, Week, People, Evenings, Idle, InVain, TooStrong, Duels, Raids, RaidsLost, Stakes, TrophiesBefore,
            Trophies, Prizes, Korrin, ShipLevel)
END

DESCRIBE(BrokenPromise)
    MEMBERS(Promise, Seed, Day, Who, Why)
END

DESCRIBE(ServerWeek)
    MEMBERS(Week, FileSize, Memory, Records, Fleets, UsualOffers, LongestAnswer, SlowRequest)
END

DESCRIBE(RefusalTally)
    MEMBERS(What, Times)
END

DESCRIBE(PeopleReport)
    MEMBERS(Seed, Weeks, Broken, Server, Refusals)
END

void FightTally::Count(OutcomeType outcome) {
    // Each comparison adds 1 or 0. Won means that the attacker won, so this suits only fights
    // which the person has begun. Losses are not kept: they are Fights - Won - Drawn.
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
    // Named in full because this Add hides the one of the base. Kind and Week stay as they are.
    // Trophies and ShipLevel are summed like the rest, so the sum means something only when
    // divided by People.
    FightTally::Add(more);
    for (int WeekTally::* const member :
         {&WeekTally::People, &WeekTally::Evenings, &WeekTally::Idle, &WeekTally::InVain, &WeekTally::TooStrong,
          &WeekTally::Duels, &WeekTally::Raids, &WeekTally::RaidsLost, &WeekTally::Stakes, &WeekTally::TrophiesBefore,
          &WeekTally::Trophies, &WeekTally::Prizes, &WeekTally::Korrin, &WeekTally::ShipLevel})
        this->*member += more.*member;
}

// There is no default, so that a compiler which warns about switches can point to a promise
// without wording.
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
        case Promise::HoldsTogether: return "Nothing belongs to two people, and the disk knows what the server knows";
        case Promise::GrowsByOwnership: return "File and memory grow by what people own";
        case Promise::AnswersSoon: return "No answer takes more than 50 ms of work";
        case Promise::NoErrors: return "The server's log names no error";
    }
    return "";
}

// Nothing is merged here: a fault that lasts for three days is noted three times, each with its
// day.
void PeopleReport::Break(LocalServer::Promise promise, int day, const Text& who, const std::string& why) {
    Broken.push_back({promise, Seed, day, who, why});
}

void PeopleReport::NoteRefusal(const std::string& what, int times) {
    // One entry is kept per text, in the order in which the texts first came up.
    const auto known = std::ranges::find(Refusals, what, &RefusalTally::What);
    if (known == Refusals.end()) Refusals.push_back({what, times});
    else known->Times += times;
}

// The worst is the largest value, except for UsualOffers, where fewer is worse. The slowest
// request moves together with its time, so that the name fits the number; on a tie the first one
// stays.
static void TakeWorst(ServerWeek& week, const ServerWeek& other) {
    week.FileSize = std::max(week.FileSize, other.FileSize);
    week.Memory = std::max(week.Memory, other.Memory);
    week.Records = std::max(week.Records, other.Records);
    week.UsualOffers = std::min(week.UsualOffers, other.UsualOffers);
    if (week.LongestAnswer >= other.LongestAnswer) return;
    week.LongestAnswer = other.LongestAnswer;
    week.SlowRequest = other.SlowRequest;
}

// Seed is left alone, and each broken promise keeps the seed of its own world. Server weeks are
// matched by index, and those beyond the end of this report are copied, so adding to an empty
// report takes over all of them.
void PeopleReport::Add(const PeopleReport& more) {
    Weeks.insert(Weeks.end(), more.Weeks.begin(), more.Weeks.end());
    Broken.insert(Broken.end(), more.Broken.begin(), more.Broken.end());
    for (const RefusalTally& refusal : more.Refusals) NoteRefusal(refusal.What.Value(), refusal.Times);
    for (size_t week = 0; week < more.Server.size(); ++week)
        if (week < Server.size()) TakeWorst(Server[week], more.Server[week]);
        else Server.push_back(more.Server[week]);
}

// ---- The world ----

int CountUsualOffers(const Realm& realm) {
    constexpr int usualPercent = 140;
    return static_cast<int>(std::ranges::count_if(realm.Sales.All(), [](const auto& entry) {
        const Sale& sale = *entry.second;
        // Multiplying both sides avoids rounding: at a market price of 100, an offer of 140 still
        // counts as usual and one of 141 does not.
        return IsOffered(sale) && sale.KorrinValue * 100 <= OrBlank(sale.SaleItemDesign()).MarketPrice * usualPercent;
    }));
}

void CheckMarket(Realm& realm, PeopleReport& report, int day) {
    constexpr int fewest = 8;
    FillMarket(realm);  // as for whoever looks at it next
    realm.Commit();
    // Looks at all sales in the table, offered or not. A price equal to the highest one passes,
    // which is just what AskTooMuch asks for.
    for (const auto& [id, sale] : realm.Sales.All())
        if (const ItemDesign& goods = OrBlank(sale->SaleItemDesign()); sale->KorrinValue > HighestPrice(goods, 1))
            report.Break(Promise::FairMarket, day, sale->SellerShipName,
                         fmt::format("asks {} for {}", sale->KorrinValue, goods.ItemDesignName.Value()));
    if (const int usual = CountUsualOffers(realm); usual < fewest)
        report.Break(Promise::FairMarket, day, "the market", fmt::format("has {} goods at usual prices", usual));
}

void CheckServer(PeopleReport& report, int day) {
    constexpr double longestAnswer = 50;  // ms
    constexpr size_t settled = 4;         // weeks, after which everybody has their share of old battles and talk
    // CloseWeek must have added the week before this is called, as back() needs an entry.
    const ServerWeek& now = report.Server.back();
    if (now.LongestAnswer > longestAnswer)
        report.Break(Promise::AnswersSoon, day, now.SlowRequest, fmt::format("{:.0f} ms", now.LongestAnswer));
    // The fifth week, at index 4, is the fixed measure for all later ones. If it had 1000 records,
    // 1250 are still fine and 1251 break the promise. In the fifth week itself the numbers are
    // compared with themselves and pass.
    if (report.Server.size() > settled && now.Records > report.Server[settled].Records * 5 / 4)
        report.Break(Promise::GrowsByOwnership, day, "the world",
                     fmt::format("keeps {} records after {}", now.Records, report.Server[settled].Records));
}

static bool HasPlayedLately(const Player& player) {
    constexpr double days = 3;
    return player.User().LastHeartBeatDate.AddDays(days) > Core::Clock::UtcNow();
}

void CheckFleets(Realm& realm, PeopleReport& report, int day) {
    constexpr double patience = 4;  // days
    const DateTime longAgo = Core::Clock::UtcNow().AddDays(-patience);
    for (const auto& [id, fleet] : realm.Alliances.All()) {
        const std::string name = fleet->AllianceName.Value();
        const std::vector<Player*> members = MembersOf(realm, id);
        // The founder must have played within 3 days and have joined more than 4 days ago, so a
        // new fleet has time to grow and one whose founder has left is not held against the
        // server.
        if (members.size() == 1 && HasPlayedLately(*members.front()) &&
            members.front()->User().AllianceJoinDate < longAgo)
            report.Break(Promise::LivelyFleets, day, members.front()->User().UserName, "is alone in " + name);
        // An application may outlast its purpose. It counts only while the applicant still points
        // to this fleet, is no member yet, has played lately and has waited for more than 4 days.
        for (const Message* application : NoticesOf(realm, id, ActivityType::Application)) {
            const Player* const applicant = realm.FindPlayer(application->TargetId.value_or(0));
            if (applicant && applicant->User().AllianceId == id && !IsMember(applicant->User()) &&
                HasPlayedLately(*applicant) && application->MessageDate < longAgo)
                report.Break(Promise::LivelyFleets, day, applicant->User().UserName, "waits for an answer of " + name);
        }
    }
}

// Of seasons that have ended today: each who has fought has a place, and the first ones their prizes.
void CheckPrizes(Realm& realm, PeopleReport& report, int day) {
    const DateTime now = Core::Clock::UtcNow();
    for (const auto& [id, season] : realm.LeagueSeasons.All()) {
        // The world is inspected daily, so a day's reach lets each finished season come up without
        // being reported for weeks.
        if (!season->IsFinalized || season->EndDate.AddDays(1) < now) continue;
        const LeagueDesign& league = *season->LeagueDesign();
        size_t rank = 0;
        for (const std::shared_ptr<UserLeague>& standing : RankedInSeason(realm, id)) {
            // Whoever has neither won nor lost is skipped without using up a rank. With three
            // prizes, rank stands at 3 after the third fighter and the rest are passed over.
            if (standing->Win + standing->Lose == 0 || rank >= league.FinalPriceObjects()->size()) continue;
            Player& player = realm.PlayerOf(standing->UserId);
            // Raises the rank, so it must come before the next line: the first fighter gets rank 1
            // and the prize at index 0.
            const std::string place = fmt::format("{}: you came in as number {}", league.Name.Value(), ++rank);
            const std::string prize = (*league.FinalPriceObjects())[rank - 1].ToParseString(false);
            // Text, prize and date must all fit, because the same place in an earlier season
            // leaves a mail with the same words.
            const bool hasIt = std::ranges::any_of(Each(player.Desk().Mails), [&](const auto& mail) {
                return mail->MessageValue == place && mail->ActivityArgument == prize &&
                       mail->MessageDate >= season->EndDate;
            });
            if (!hasIt) report.Break(Promise::FairLeagues, day, player.User().UserName, "has no prize. " + place);
        }
    }
}

// ---- People ----

// In percent, as far as so few fights can tell.
static bool WinsLessThan(int percent, const FightTally& tally) {
    // Allows two standard deviations of a binomial count. For 55 % of 20 fights, 11 wins are
    // expected and 4.45 are left to chance, so 6 wins are too few and 7 pass. Without fights it
    // compares 0 with 0 and is false.
    const double share = percent / 100.0, chance = 2 * std::sqrt(share * (1 - share) * tally.Fights);
    return tally.Won < share * tally.Fights - chance;
}

void CheckWeek(const WeekTally& week, PeopleReport& report, const Text& who) {
    constexpr int fewestWon = 55, mostWon = 85, enough = 20;
    constexpr int atStake = 25;  // trophies, in most raids
    const int day = 7 * week.Week + 6;
    const std::string text = fmt::format("({}) won {} of {}", week.Kind.Value(), week.Won, week.Fights);
    // The upper bound is tested from the other side: fights not won, draws included, must not fall
    // below 15 %. Up to 22 fights even winning them all passes, while 23 of 23 is too many, as
    // 3.45 - 3.42 is still above 0.
    FightTally others = week;
    others.Won = week.Fights - week.Won;
    if (WinsLessThan(fewestWon, week) || WinsLessThan(100 - mostWon, others))
        report.Break(Promise::WinsMost, day, who, text);
    if (week.TooStrong)
        report.Break(Promise::MeetsEquals, day, who, fmt::format("met {} ships that were too large", week.TooStrong));
    // Whoever is as high as they can come goes up and down by their own fights, too.
    const int byRaids = atStake * (2 * week.RaidsLost - week.Raids), lost = week.TrophiesBefore - week.Trophies;
    // Blames raids only if they explain the whole loss. With 10 raids of which 7 were lost,
    // byRaids is 25 * (14 - 10) = 100, so falling from 400 to 310 trophies breaks the promise
    // after at least 20 fights. With 5 of 10 lost it is 0, and the person's own fights are the
    // cause.
    if (week.Fights >= enough && lost > atStake && byRaids >= lost)
        report.Break(Promise::KeepsTrophies, day, who,
                     fmt::format("{}, lost {} of {} raids, and has {} trophies after {}", text, week.RaidsLost,
                                 week.Raids, week.Trophies, week.TrophiesBefore));
}

// Each tally of a person has People = 1, so the sum of People is a number of weeks lived. If
// nothing matches, everything stays 0.
static WeekTally SumOf(const PeopleReport& report, const Text& kind, int firstWeek) {
    WeekTally sum;
    for (const WeekTally& week : report.Weeks)
        if (week.Kind == kind && week.Week >= firstWeek) sum.Add(week);
    return sum;
}

void CheckTrick(PeopleReport& report, const Text& kind, const Text& others) {
    constexpr double notable = 1.25;
    constexpr int enough = 30;  // weeks of somebody: prizes are few
    int last = 0;
    for (const WeekTally& week : report.Weeks) last = std::max(last, week.Week);
    // Only the later half counts, when habits have had time to show: with a last week of 8, weeks
    // 4 to 8.
    const WeekTally own = SumOf(report, kind, last / 2), usual = SumOf(report, others, last / 2);
    // Also keeps the divisions below from dividing by 0.
    if (std::min(own.People, usual.People) < enough) return;
    const auto compare = [&](int WeekTally::* const member, const char* what) {
        // Averages for one person and week. If the others have 100, up to 125 is allowed; if they
        // have 0, anything above it breaks the promise.
        const double here = 1.0 * own.*member / own.People, there = 1.0 * usual.*member / usual.People;
        if (here > notable * there)
            report.Break(Promise::NoTrickPays, 7 * last + 6, kind,
                         fmt::format("have {:.0f} {}, and others {:.0f}", here, what, there));
    };
    compare(&WeekTally::Trophies, "trophies");
    compare(&WeekTally::Prizes, "korrin of prizes in a week");
    compare(&WeekTally::ShipLevel, "hulls");
}

}  // namespace LocalServer
