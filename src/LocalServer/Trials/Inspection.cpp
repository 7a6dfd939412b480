/*
 * Tests the state of a realm against a set of rules and gathers a sentence for whatever breaks
 * one. FlawsOf runs the checks one after another on a single list, so a broken rule does not stop
 * the later ones. Some checks walk the tables of the whole realm, others just the players handed
 * in. Most of them put records into a map or set by the key that must be unique, or count them by
 * owner and hold the count against a limit. The comparison with the disk comes last, since it
 * changes the players it looks at.
 */
#include "LocalServer/Trials/Inspection.h"

#include <fmt/format.h>

#include "LocalServer/Battles.h"
#include "LocalServer/Chat.h"
#include "LocalServer/Leagues.h"
#include "LocalServer/Mails.h"
#include "LocalServer/Market.h"
#include "LocalServer/Neighbours.h"
#include "LocalServer/Profiles.h"
#include "LocalServer/Ranking.h"
#include "LocalServer/Tokens.h"
#include "SharedModel/Models/Designs/LeagueDesign.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"

namespace LocalServer {

// The sentence is formatted only when the rule is broken, but its arguments are evaluated by the
// caller either way. They must therefore be valid to read even where all is well.
template <class... Parts>
static void Expect(Flaws& flaws, bool holds, fmt::format_string<Parts...> flaw, Parts&&... parts) {
    if (!holds) flaws.push_back(fmt::format(flaw, std::forward<Parts>(parts)...));
}

static void Add(Flaws& flaws, const Flaws& more) { flaws.insert(flaws.end(), more.begin(), more.end()); }

static std::string NameOf(const Player& player) {
    return fmt::format("{} ({})", player.User().UserName.Value(), player.Id());
}

// The pointers are borrowed: the realm goes on owning the players, so the list is good only as
// long as they stay there.
std::vector<Player*> AllPlayers(const Realm& realm) {
    std::vector<Player*> players;
    for (const auto& [id, player] : realm.Players()) players.push_back(player.get());
    return players;
}

// ---- Aboard ----

Flaws FlawsAboard(const std::vector<Player*>& players) {
    Flaws flaws;
    // One map serves rooms, items and crew alike, so an id must be unique across all three kinds
    // and not just within its own.
    std::map<int, const Player*> owners;
    for (Player* const player : players) {
        const auto check = [&](const auto& record) {
            // An id that is already known keeps its first holder, so a third holder is reported
            // against the first and not against the second. The same id twice with one player is a
            // flaw too.
            const auto [known, isNew] = owners.try_emplace(record->Id, player);
            Expect(flaws, isNew, "{} {} is with {} and with {}", std::decay_t<decltype(*record)>::Type().Name(),
                   record->Id, NameOf(*known->second), NameOf(*player));
        };
        // Of the crew, two cases count: the ship's own whose deployment has run out, and those of
        // another ship whose deployment still runs. Own members who are away and guests whose time
        // is up are passed over, or a loan would look like one person in two places.
        const Ship& ship = player->Ship();
        for (const auto& room : Each(ship.Rooms)) check(room);
        for (const auto& item : Each(ship.Items)) {
            // None left is allowed here; only a negative quantity is a flaw.
            check(item);
            Expect(flaws, item->Quantity >= 0, "{} has less than nothing of item {}: {}", NameOf(*player),
                   item->ItemDesignId, item->Quantity);
        }
        // Whoever is lent is with their host, who may not have come back since.
        for (const auto& member : Each(ship.Characters))
            if ((member->OwnerShipId == ship.Id) == member->DeploymentExpired()) check(member);
        Expect(flaws, player->User().Trophy >= 0, "{} has less trophies than none", NameOf(*player));
    }
    return flaws;
}

// ---- Memory and disk ----

static void Compare(Flaws& flaws, const std::string& whose, const std::string& here, const std::string& there) {
    if (here == there) return;
    // Where one text is the beginning of the other, this is the end of the shorter one.
    const auto at = static_cast<size_t>(std::ranges::mismatch(here, there).in1 - here.begin());
    // The excerpt starts up to 200 characters before the first difference. With a difference at
    // 500 it shows 300 to 599; with one at 50 it starts at 0.
    const size_t from = at - std::min<size_t>(at, 200);
    flaws.push_back(fmt::format("Memory and disk differ on {}:\n{}\n{}", whose, here.substr(from, 300),
                                there.substr(std::min(from, there.size()), 300)));
}

// Puts what is kept of a player into one text, so that two states can be compared as strings. It
// alters the player on the way: layouts are loaded and empty lists become null.
static std::string KeptOf(Player& player) {
    Ship& ship = player.Ship();
    for (const auto& room : Each(ship.Rooms)) ship.GetRoomLayout(room->Id);  // any look loads what costs nothing
    // Lists that are null already or hold something stay as they are. This has to happen before
    // the text is made, or an empty list would differ from an absent one.
    const auto drop = [](auto&... lists) { ((lists && lists->empty() ? lists = nullptr : lists), ...); };
    drop(ship.Rooms, ship.Items, ship.Characters, ship.Researches, ship.UserStarSystems);  // a disk knows none
    return player.User().ToJson() + "\n" + ship.ToJson() + "\n" + Core::ToJson(ship.UserTasks) + "\n" +
           Core::ToJson(ship.UserMissions) + "\n" + Core::ToJson(ship.UserAchievements) + "\n" +
           Core::ToJson(player.Desk().Mails) + "\n" + Core::ToJson(player.Desk().Friends);
}

static Flaws FlawsOnDisk(const Realm& realm, const std::vector<Player*>& players) {
    Flaws flaws;
    for (Player* const player : players) {
        // The text must be taken before Restore, which replaces the state that it describes.
        const std::string here = KeptOf(*player);
        // Both values are carried over into the restored ship, so a difference in these two is not
        // reported.
        const double hp = player->Ship().Hp;
        const DateTime date = player->Ship().UpdateDate;
        player->Restore();
        player->Ship().Hp = hp, player->Ship().UpdateDate = date;  // a ship is repaired as time goes by
        Compare(flaws, NameOf(*player), here, KeptOf(*player));
    }
    // Goes by what the table holds and looks up each record on disk by its type and id.
    const auto check = [&](const auto& table) {
        for (const auto& [id, record] : table.All()) {
            const Core::RecordType& type = std::decay_t<decltype(*record)>::Type();
            Compare(flaws, fmt::format("{} {}", type.Name(), id), record->ToJson(), realm.ReadOne(0, type, id).Value());
        }
    };
    check(realm.Devices), check(realm.SignIns), check(realm.Persons), check(realm.ChatLines), check(realm.Battles);
    check(realm.Sales), check(realm.Histories), check(realm.LeagueSeasons), check(realm.Standings);
    return flaws;  // fleets are counted anew each time
}

// ---- Who owns what ----

static void CheckSignIns(Flaws& flaws, const Realm& realm) {
    const auto check = [&](const auto& table) {
        // Counted anew for each table, so a player may have up to MostTokens devices and as many
        // sign-ins besides. The player must also exist in the realm.
        std::map<int, size_t> counts;
        for (const auto& [id, record] : table.All()) ++counts[record->UserId];
        for (const auto& [userId, count] : counts)
            Expect(flaws, realm.Players().contains(userId) && count <= MostTokens, "{} {}s are kept for player {}",
                   count, std::decay_t<decltype(*table.All().begin()->second)>::Type().Name(), userId);
    };
    check(realm.Devices), check(realm.SignIns);
    // For all three maps emplace fails on a key that is already there, and the id of the later
    // record goes into the sentence.
    std::map<std::string, int> devices, addresses;
    std::map<int, int> persons;
    for (const auto& [id, device] : realm.Devices.All())
        Expect(flaws, devices.emplace(device->DeviceKey.Value(), id).second, "Device {} is kept twice", id);
    for (const auto& [id, person] : realm.Persons.All()) {
        Expect(flaws, addresses.emplace(person->Email.Value(), id).second, "Two persons have the address of {}", id);
        for (const int userId : person->UserIds)
            Expect(flaws, persons.emplace(userId, id).second, "Player {} belongs to two persons", userId);
    }
}

static void CheckFleets(Flaws& flaws, const Realm& realm) {
    for (const auto& [id, player] : realm.Players())
        if (const std::optional<int> fleet = player->User().AllianceId)
            Expect(flaws, realm.Alliances.Find(*fleet), "{} is in a fleet that is gone", NameOf(*player));
    for (const auto& [id, fleet] : realm.Alliances.All()) {
        const std::vector<Player*> members = MembersOf(realm, id);
        const auto admirals = std::ranges::count_if(members, [](const Player* member) {
            return member->User().AllianceMembership == AllianceMembership::FleetAdmiral;
        });
        // A fleet without members has no admiral either, so an empty fleet is reported here.
        Expect(flaws, admirals == 1, "{} admirals lead the fleet {}", admirals, fleet->AllianceName.Value());
        Expect(flaws, std::ssize(members) <= fleet->MaxMemberCount, "The fleet {} has {} members",
               fleet->AllianceName.Value(), members.size());
    }
}

static void CheckLeagues(Flaws& flaws, const Realm& realm) {
    std::set<std::pair<int, int>> places;
    std::map<int, int> open, counts;
    for (const auto& [id, standing] : realm.Standings.All()) {
        const LeagueSeason* const season = realm.LeagueSeasons.Find(standing->LeagueSeasonId);
        Expect(flaws, season, "Player {} stands in a season that is gone", standing->UserId);
        Expect(flaws, places.emplace(standing->LeagueSeasonId, standing->UserId).second,
               "Player {} has two places in season {}", standing->UserId, standing->LeagueSeasonId);
        // The count goes up only for standings that are not finalized, as the left side is tested
        // first. Three finalized ones and one open pass; a second open one makes the count 2 and
        // is a flaw.
        Expect(flaws, standing->IsFinalized || ++open[standing->UserId] == 1, "Player {} stands in two seasons",
               standing->UserId);
        // Finalized standings count here as well, since the season's own number is held against
        // all of them.
        ++counts[standing->LeagueSeasonId];
    }
    // A season without standings gets a count of 0 from the map, so its UserCount must be 0 too.
    for (const auto& [id, season] : realm.LeagueSeasons.All())
        Expect(flaws, season->UserCount == counts[id], "Season {} has {} captains, and counts {}", id, counts[id],
               season->UserCount);
}

// Seasons of one league end on different days.
static void CheckPrizes(Flaws& flaws, const std::vector<Player*>& players) {
    // Prize mails are recognised by their exact text, so every text that a league can send for a
    // rank is made first. The check relies on these texts differing between leagues and ranks; two
    // alike on one day would look like one prize won twice.
    std::set<std::string> texts;
    for (const LeagueDesign* design : LeagueDesign::AllDesignsList())
        for (int rank = 1; rank <= std::ssize(*design->FinalPriceObjects()); ++rank)
            texts.insert(PrizeText(*design, rank));
    std::map<std::pair<std::string, DateTime>, const Player*> winners;
    for (Player* const player : players)
        for (const auto& mail : Each(player->Desk().Mails)) {
            const std::string& text = mail->MessageValue.Value();
            if (!texts.contains(text)) continue;
            // The time of day is cut off. The same text sent to two players on one day is a flaw,
            // on two days it is not. Two such mails to one player on one day are reported as well.
            const auto [known, isNew] = winners.try_emplace({text, mail->MessageDate.Date()}, player);
            Expect(flaws, isNew, "\"{}\" read {} and {}", text, NameOf(*known->second), NameOf(*player));
        }
}

// ---- How long things are kept ----

static void CheckTalk(Flaws& flaws, const Realm& realm) {
    // The limit holds for a name together with a message type, so two types under one name are
    // counted apart.
    std::map<std::pair<std::string, MessageType>, size_t> channels;
    for (const auto& [id, line] : realm.ChatLines.All()) ++channels[{line->ChannelName.Value(), line->MessageType}];
    for (const auto& [channel, lines] : channels)
        Expect(flaws, lines <= LinesKept, "{} lines are kept of {}", lines, channel.first);
}

static void CheckHistories(Flaws& flaws, const Realm& realm) {
    // Each pair of type and argument has a limit of its own: PricesKept for item prices,
    // MonthsKept for the other types that are checked.
    std::map<std::pair<HistoryType, int>, size_t> points;
    for (const auto& [id, point] : realm.Histories.All()) ++points[{point->HistoryType, point->Argument}];
    for (const auto& [subject, count] : points) {
        const auto [type, id] = subject;
        if (type == HistoryType::UserKorrin) continue;  // those of a day
        Expect(flaws, count <= (type == HistoryType::ItemPrices ? PricesKept : size_t{MonthsKept}),
               "{} points of history are kept of {}", count, id);
    }
    std::map<int, int> seasons;  // by league
    for (const auto& [id, season] : realm.LeagueSeasons.All()) ++seasons[season->LeagueDesignId];
    for (const auto& [league, count] : seasons)
        Expect(flaws, count <= 2, "{} seasons are kept of league {}", count, league);
}

static void CheckSales(Flaws& flaws, const Realm& realm, const std::vector<Player*>& players) {
    std::map<int, int> offers;  // by ship
    for (const auto& [id, sale] : realm.Sales.All()) {
        // Unlike an item aboard, an offer may not stand at zero.
        Expect(flaws, sale->Quantity > 0, "Offer {} has nothing to sell", id);
        ++offers[sale->SellerShipId];
    }
    size_t ofNeighbours = 0;
    for (Player* const player : players) {
        // A ship without offers gets 0 from the map.
        const int own = offers[player->Hull().Id];
        // Neighbours are added up and share one limit, while each person is held to what their own
        // research allows.
        if (!IsPerson(player->User())) ofNeighbours += static_cast<size_t>(own);
        else
            Expect(flaws, own <= player->Ship().HighestResearched(ResearchDesignType::TradeCapacity),
                   "{} has {} offers", NameOf(*player), own);
    }
    // Despite its name, FewestOffers serves here as the upper limit for all neighbours together.
    Expect(flaws, ofNeighbours <= FewestOffers, "Neighbours have {} offers", ofNeighbours);
}

static void CheckMails(Flaws& flaws, const std::vector<Player*>& players) {
    for (Player* const player : players) {
        const bool isRead = IsPerson(player->User());
        // For a person, a mail that carries something unclaimed is not old and may stay beyond the
        // limit. For anybody else every mail counts, and one is the most they may have.
        const auto isOld = [&](const auto& mail) {
            return !isRead || !mail->CarryingItemsArgumentActivity() || mail->IsRewardClaimed();
        };
        const auto old = static_cast<size_t>(std::ranges::count_if(Each(player->Desk().Mails), isOld));
        constexpr size_t justFetched = 50;  // they go when the next one comes
        Expect(flaws, old <= (isRead ? MailsKept + justFetched : 1), "{} old mails are kept for {}", old,
               NameOf(*player));
    }
}

// Each stands in the logs of two.
static void CheckBattles(Flaws& flaws, const Realm& realm) {
    // Battles that still go on are left out of the count.
    const auto over =
        std::ranges::count_if(realm.Battles.All(), [](const auto& entry) { return entry.second->IsOver(); });
    // This is a limit for the realm as a whole and not for each player: with 3 players it is three
    // times BattlesKept + 1.
    Expect(flaws, static_cast<size_t>(over) <= (BattlesKept + 1) * realm.Players().size(), "{} battles are kept", over);
}

Flaws FlawsOf(Realm& realm, const std::vector<Player*>& players) {
    Flaws flaws = FlawsAboard(players);
    CheckSignIns(flaws, realm);
    CheckFleets(flaws, realm);
    CheckLeagues(flaws, realm);
    CheckPrizes(flaws, players);
    CheckTalk(flaws, realm);
    CheckHistories(flaws, realm);
    CheckSales(flaws, realm, players);
    CheckMails(flaws, players);
    CheckBattles(flaws, realm);
    // Must stay last: it restores the players from disk, and the checks above are meant to see
    // them as they were in memory.
    Add(flaws, FlawsOnDisk(realm, players));
    return flaws;
}

}  // namespace LocalServer
