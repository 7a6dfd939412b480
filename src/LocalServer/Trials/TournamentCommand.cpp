/*
 * Reads the arguments of a trial, runs it and prints the results as tables. RunTournament chooses
 * one of three: people who live together on a server, the first weeks of newcomers, or else a
 * tournament for one or several hulls. A tournament is held twice for each hull, once for plans,
 * ammunition and weapons and once for single orders, and the Print functions turn the tallies into
 * rows. Those tables look up names among the designs, so these must be loaded before. Column
 * widths in a heading and its rows belong together and have to be changed together.
 */
#include "LocalServer/Trials/TournamentCommand.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>

#include "Core/Numbers.h"
#include "LocalServer/Trials/FirstWeeks.h"
#include "LocalServer/Trials/People.h"
#include "LocalServer/Trials/Tournament.h"
#include "SharedModel/Models/Designs/ActionType.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/World.h"

namespace LocalServer {

// Gives 0 where nothing was counted, so that empty rows can be printed without a division by zero.
static double Percent(double part, double whole) { return whole > 0 ? 100 * part / whole : 0; }

static void PrintEntrants(const Tournament& tournament) {
    fmt::print("  {:<16}{:>6}{:>8}{:>9}\n", "", "won", "drawn", "seconds");
    for (int entrant = 0; entrant < static_cast<int>(tournament.Entrants.size()); ++entrant) {
        int fights = 0, won = 0, drawn = 0;
        double seconds = 0;
        for (const FightRecord& fight : tournament.Fights) {
            // The one on the other side. Only fights against plans count, so that all rows are
            // measured by the same rivals: with 12 plans, a fight of ship 14 against plan 3 counts
            // in the row of 14 but not in the row of 3.
            const int other = fight.Attacker == entrant ? fight.Defender : fight.Attacker;
            if ((fight.Attacker != entrant && fight.Defender != entrant) || other >= tournament.Plans) continue;
            ++fights;
            won += fight.Winner == entrant;
            drawn += fight.Winner < 0;
            seconds += fight.Seconds;
        }
        fmt::print("  {:<16}{:>5.0f}%{:>7.0f}%{:>9.0f}\n", tournament.Entrants[entrant].Value(), Percent(won, fights),
                   Percent(drawn, fights), seconds / std::max(fights, 1));
    }
}

static void PrintGuns(const Tournament& tournament) {
    // Sums over all fights, including those of accounts and ammunition ships, which Total leaves
    // out. The map brings the rows into the order of the design numbers.
    std::map<int, GunTally> guns;
    for (const FightRecord& fight : tournament.Fights)
        for (const auto& [kind, tally] : fight.Guns) {
            GunTally& sum = guns[kind];
            sum.Guns += tally.Guns;
            sum.Fired += tally.Fired;
            sum.HullDamage += tally.HullDamage;
            sum.Power += tally.Power;
        }
    fmt::print("\n  {:<16}{:>6}{:>8}{:>17}\n", "", "guns", "fired", "damage per power");
    for (const auto& [kind, tally] : guns) {
        // Cuts off the level, as a row speaks for all levels of a gun: "Gun Lv1" becomes "Gun". A
        // name without " Lv" stays whole, since substr then runs to the end.
        std::string name = RoomDesign::FindById(kind)->RoomName.Value();
        // Power was added up for each gun in each fight, so the last column is harm per unit of
        // power and fight: two guns with 3 power each that did 300 harm in one fight give 50.
        fmt::print("  {:<16}{:>6}{:>7.0f}%{:>17.1f}\n", name.substr(0, name.find(" Lv")), tally.Guns,
                   Percent(tally.Fired, tally.Guns), tally.HullDamage / std::max(tally.Power, 1.0));
    }
}

static void PrintWeapons(const Tournament& tournament) {
    fmt::print("\n  {:<16}{:>14}{:>13}\n", "", "won boarding", "won boarded");
    // Both columns are divided by the same number of fights, and draws lower both of them.
    for (const auto& [weapon, tally] : tournament.Weapons)
        fmt::print("  {:<16}{:>13.0f}%{:>12.0f}%\n",
                   weapon ? ItemDesign::FindById(weapon)->ItemDesignName.Value() : "Bare hands",
                   Percent(tally.WonBoarding, tally.Fights), Percent(tally.WonBoarded, tally.Fights));
}

// A column for all plans together, and one for each account.
static void PrintOrders(const Tournament& tournament) {
    // Accounts begin behind the plans in the list of entrants. The second tournament tries no
    // ammunition, so no other ships stand between them.
    fmt::print("\n  {:<40}{:>11}", "One order against the usual ones", "plans won");
    for (size_t account = tournament.Plans; account < tournament.Entrants.size(); ++account)
        fmt::print("{:>13} won", tournament.Entrants[account].Value());
    for (const OrderTally& tally : tournament.Orders) {
        // Ship 0 stands for all plans and comes first for each order, so it begins a new row, and
        // the accounts that follow fill it. This relies on the order in which the tallies were
        // made.
        if (!tally.Ship)
            fmt::print("\n  {:<8}{:<32}", tally.IsOfCrew ? "Crew:" : "Rooms:",
                       ActionType::FindById(tally.ActionTypeId)->ActionTypeName.Value());
        // The widths leave one place for the percent sign: 10 and 1 fit under the 11 of "plans
        // won", 16 and 1 under the 13 and 4 of an account's heading.
        fmt::print("{:>{}.0f}%", Percent(tally.Won, tally.Fights), tally.Ship ? 16 : 10);
    }
    fmt::print("\n");
}

static void PrintTotal(const Tournament& tournament) {
    const Tournament::Sum sum = tournament.Total();
    fmt::print("\n  {} fights of {:.0f} s. {:.0f}% drawn, {:.0f}% won from behind, {:.0f}% of guns fired, {} choked. ",
               sum.Fights, sum.Seconds / std::max(sum.Fights, 1), Percent(sum.Drawn, sum.Fights),
               Percent(sum.FromBehind, sum.Fights), Percent(sum.Fired, sum.Guns), sum.Choked);
    fmt::print("{} of {} parcels disarmed. {} of {} plans win 30 to 70%.\n", sum.Disarmed, sum.Parcels, sum.EvenPlans,
               tournament.Plans);
}

// Leaves out the orders for ground battles. Whether an order suits rooms, crew or both is decided
// in the tournament, so one order can lead to two rows.
static std::vector<int> AllOrders() {
    std::vector<int> orders;
    for (const ActionType* action : ActionType::AllDesignsList())
        if (action->ActionTypeCategory != ActionTypeCategory::SetGroundBattlePosition) orders.push_back(action->Id);
    return orders;
}

// Seconds and time without power are sums in the tally and become averages per fight here.
static void PrintFirstWeeks(const std::vector<StepTally>& steps) {
    fmt::print("{:<20}{:>7}{:>6}{:>8}{:>9}{:>20}\n", "", "fights", "won", "drawn", "seconds", "gun without power");
    for (const StepTally& step : steps)
        fmt::print("{:<20}{:>7}{:>5.0f}%{:>7.0f}%{:>9.0f}{:>18.1f} s\n", step.Name.Value(), step.Fights,
                   Percent(step.Won, step.Fights), Percent(step.Drawn, step.Fights), step.Seconds / step.Fights,
                   step.Dark / step.Fights);
}

// ---- People ----

// Weeks that are told together: the first ones matter most.
static std::string PeriodOf(int week) {
    // Weeks are counted from 0: 0 gives "1", 1 gives "2", 2 and 3 give "3 and 4", and from 4 on
    // all fall together. Each text begins with a higher digit than the one before, so PrintWeeks
    // can sort them as text.
    return week < 2 ? std::to_string(week + 1) : week < 4 ? "3 and 4" : "5 and on";
}

static void PrintWeeks(const std::vector<WeekTally>& weeks) {
    std::vector<std::pair<std::pair<std::string, std::string>, WeekTally>> rows;
    for (const WeekTally& week : weeks) {
        const std::pair key(week.Kind.Value(), PeriodOf(week.Week));
        // Looks for the row with the same kind and period. If there is none, an empty one is
        // added, and the week goes into whichever was found or made.
        const auto known = std::ranges::find(rows, key, [](const auto& row) { return row.first; });
        (known == rows.end() ? rows.emplace_back(key, WeekTally{}) : *known).second.Add(week);
    }
    std::ranges::stable_sort(rows, {}, [](const auto& row) { return row.first; });
    fmt::print("{:<16}{:<9}{:>8}{:>7}{:>6}{:>7}{:>8}{:>7}{:>7}{:>7}{:>6}{:>8}{:>9}{:>8}{:>6}\n", "who", "week",
               "evenings", "fights", "won", "drawn", "in vain", "strong", "duels", "raids", "lost", "victory",
               "trophies", "korrin", "hull");
    for (const auto& [key, sum] : rows) {
        // Trophies, korrin and hull are told per person, the stakes per fight, and the other
        // counts as sums. At least 1 avoids a division by zero.
        const double people = std::max(sum.People, 1);
        fmt::print("{:<16}{:<9}{:>8}{:>7}{:>5.0f}%{:>6.0f}%{:>8}{:>7}{:>7}{:>7}{:>6}{:>8.1f}{:>9.0f}{:>8.0f}{:>6.1f}\n",
                   key.first, key.second, sum.Evenings, sum.Fights, Percent(sum.Won, sum.Fights),
                   Percent(sum.Drawn, sum.Fights), sum.InVain, sum.TooStrong, sum.Duels, sum.Raids, sum.RaidsLost,
                   sum.Stakes / std::max<double>(sum.Fights, 1), sum.Trophies / people, sum.Korrin / people,
                   sum.ShipLevel / people);
    }
}

static void PrintServer(const std::vector<ServerWeek>& weeks) {
    fmt::print("\n{:<6}{:>10}{:>12}{:>9}{:>8}{:>24}{:>16}  {}\n", "week", "file, MB", "memory, MB", "records", "fleets",
               "goods at usual prices", "longest answer", "to");
    // The request comes last and has no width, as its name can be of any length.
    for (const ServerWeek& week : weeks)
        fmt::print("{:<6}{:>10.1f}{:>12.0f}{:>9}{:>8}{:>24}{:>13.1f} ms  {}\n", week.Week + 1, week.FileSize,
                   week.Memory, week.Records, week.Fleets, week.UsualOffers, week.LongestAnswer,
                   week.SlowRequest.Value());
}

static void PrintPromises(const std::vector<BrokenPromise>& broken) {
    constexpr int most = 10;  // of each that are told
    fmt::print("\n");
    // Goes through all promises and not only the broken ones, so that those which were kept are
    // told as well.
    for (const Promise promise : Core::EnumValues<Promise>()) {
        int count = 0;
        for (const BrokenPromise& each : broken) count += each.Promise == promise;
        fmt::print("{:<80}{}\n", Wording(promise), count ? std::to_string(count) + " times not" : "kept");
        int told = 0;
        // The count above is complete, but only the first ones are told in detail: of 25 breaches
        // the heading says 25 and 10 lines follow. told rises only for breaches of this promise.
        for (const BrokenPromise& each : broken)
            if (each.Promise == promise && ++told <= most)
                fmt::print("    seed {}, day {}, {}: {}\n", each.Seed, each.Day + 1, each.Who.Value(),
                           each.Why.Value());
    }
}

// Takes a copy, so that sorting leaves the report as it was. Equal numbers keep their order.
static void PrintRefusals(std::vector<RefusalTally> refusals) {
    std::ranges::stable_sort(refusals, std::greater(), &RefusalTally::Times);
    fmt::print("\nWhat was refused\n");
    for (const RefusalTally& refusal : refusals) fmt::print("{:>6} {}\n", refusal.Times, refusal.What.Value());
}

static void PrintPeople(const PeopleReport& report) {
    PrintWeeks(report.Weeks);
    PrintServer(report.Server);
    PrintRefusals(report.Refusals);
    PrintPromises(report.Broken);
}

int RunTournament(std::span<const std::string> arguments) {
    int hull = 0, seeds = 1, worlds = 0;
    // 0 people means that this trial was not asked for; the other options of people alone do not
    // start it.
    PeopleOptions people{.People = 0};
    for (size_t i = 0; i + 1 < arguments.size(); i += 2) {
        if (arguments[i] == "--hull") hull = Core::ParseInt(arguments[i + 1]);
        else if (arguments[i] == "--seeds") seeds = Core::ParseInt(arguments[i + 1]);
        else if (arguments[i] == "--newcomers") worlds = Core::ParseInt(arguments[i + 1]);
        else if (arguments[i] == "--people") people.People = Core::ParseInt(arguments[i + 1]);
        else if (arguments[i] == "--days") people.Days = Core::ParseInt(arguments[i + 1]);
        else if (arguments[i] == "--seed") people.Seed = Core::ParseInt(arguments[i + 1]);
        else throw Core::ArgumentError("Unknown argument " + arguments[i]);
    }
    // People go before newcomers, and both before the tournament, if several are asked for.
    if (people.People > 0) return PrintPeople(LiveTogether(people, "content")), 0;
    if (worlds > 0) return PrintFirstWeeks(LiveFirstWeeks(worlds, "content")), 0;
    // AllOrders and the tables read designs in this process, so they are loaded before the first
    // hull.
    LoadWorld("content/designs");
    // Without a hull all levels from 1 to 4 take their turn; with --hull 3 only level 3 does.
    for (int level = hull ? hull : 1; level <= (hull ? hull : 4); ++level) {
        const Tournament tournament =
            Compete({.ShipLevel = level, .Seeds = seeds, .TriesAmmunition = true, .TriesWeapons = true}, "content");
        fmt::print("Hull {}\n", level);
        PrintEntrants(tournament);
        PrintGuns(tournament);
        PrintWeapons(tournament);
        PrintTotal(tournament);
        // No rivals means no ordinary fights, so this second tournament holds only those of ships
        // against their twins and does not mix with the tables above.
        PrintOrders(Compete({.ShipLevel = level, .Seeds = seeds, .Rivals = 0, .Orders = AllOrders()}, "content"));
        fmt::print("\n");
    }
    return 0;
}

}  // namespace LocalServer
