#include "LocalServer/Leagues.h"

#include "Core/Format.h"
#include "Core/Numbers.h"
#include "Core/Random.h"
#include "LocalServer/Economy.h"
#include "LocalServer/Mails.h"
#include "LocalServer/Neighbours.h"
#include "LocalServer/Ranking.h"
#include "LocalServer/Speaker.h"
#include "SharedModel/Models/Designs/LeagueDesign.h"

namespace LocalServer {

// ---- Seasons ----

std::string PrizeText(const LeagueDesign& design, int rank) {
    return Core::FormatText("{0}: you came in as number {1}", design.Name, rank);
}

// Whoever has not fought has no place among those who have.
static void HandOutPrizes(Realm& realm, const LeagueSeason& season, const LeagueDesign& design) {
    const std::vector<ParseObject>* const prizes = design.FinalPriceObjects();
    size_t rank = 0;
    for (const std::shared_ptr<UserLeague>& standing : RankedInSeason(realm, season.Id)) {
        if (standing->Win + standing->Lose == 0) continue;
        if (prizes && rank < prizes->size())
            SendMail(realm.PlayerOf(standing->UserId), PrizeText(design, static_cast<int>(rank) + 1), (*prizes)[rank]);
        ++rank;
    }
}

// Seasons begin at midnight and follow each other, each for its whole time. A league may run only once.
static void BeginIfDue(Realm& realm, const LeagueDesign& design, const LeagueSeason* last) {
    const int duration = Core::TryParseInt(design.Duration).value_or(0);
    if (duration < 1) return;
    const DateTime now = Core::Clock::UtcNow(), today = now.Date();
    const int rounds = static_cast<int>((now - today).TotalSeconds()) / duration;
    auto season = std::make_shared<LeagueSeason>();
    const auto& seasons = realm.LeagueSeasons.All();
    season->Id = seasons.empty() ? 1 : seasons.rbegin()->first + 1;  // it stands beside the name of the league
    season->LeagueDesignId = design.Id;
    const DateTime thisRound = today.AddSeconds(static_cast<double>(rounds) * duration);
    season->StartDate = design.OneTimeStartDate.value_or(last ? std::max(last->EndDate, thisRound) : thisRound);
    season->EndDate = season->StartDate.AddSeconds(duration);
    season->Seq = last ? last->Seq + 1 : 1;
    if (season->StartDate <= now && now < season->EndDate) realm.LeagueSeasons.Add(season);
}

// Whoever comes late still finds how the last season of a league ended, but not those before it.
static void ForgetSeasonsBefore(Realm& realm, const LeagueSeason& last) {
    const auto seasons = realm.LeagueSeasons.All();
    const auto standings = realm.Standings.All();
    for (const auto& [id, season] : seasons) {
        if (season->LeagueDesignId != last.LeagueDesignId || id >= last.Id) continue;
        for (const auto& [standingId, standing] : standings)
            if (standing->LeagueSeasonId == id) realm.Standings.Remove(*standing);
        realm.LeagueSeasons.Remove(*season);
    }
}

std::vector<std::shared_ptr<LeagueSeason>> OpenSeasons(Realm& realm) {
    std::map<int, const LeagueSeason*> last;  // by design
    std::set<int> running;
    std::vector<Player*> free;  // neighbours whose season is over now; players enter the next one when they are back
    const auto seasons = realm.LeagueSeasons.All();
    for (const auto& [id, season] : seasons) {
        const LeagueDesign* const design = season->LeagueDesign();
        last[season->LeagueDesignId] = season.get();
        if (season->IsFinalized) continue;
        if (design && season->EndDate > Core::Clock::UtcNow()) {
            running.insert(season->LeagueDesignId);
            continue;
        }
        LetNeighboursRace(realm);  // up to its end
        for (const std::shared_ptr<UserLeague>& standing : RankedInSeason(realm, id)) {
            Player& player = realm.PlayerOf(standing->UserId);
            player.Touch(*standing).IsFinalized = true;
            if (IsNeighbour(player.User())) free.push_back(&player);
        }
        if (design) HandOutPrizes(realm, *season, *design);
        realm.LeagueSeasons.Touch(*season).IsFinalized = true;
        ForgetSeasonsBefore(realm, *season);
    }
    for (const LeagueDesign* design : LeagueDesign::AllDesignsList())
        if (design->LeagueType == LeagueType::Individual && !running.contains(design->Id))
            BeginIfDue(realm, *design, last[design->Id]);
    for (Player* neighbour : free) EnterAny(*neighbour);

    std::vector<std::shared_ptr<LeagueSeason>> open;
    for (const auto& [id, season] : realm.LeagueSeasons.All())
        if (!season->IsFinalized) open.push_back(season);
    return open;
}

// ---- Players in them ----

UserLeague* StandingOf(const Realm& realm, int userId) {
    for (const auto& [id, standing] : realm.Standings.All())
        if (standing->UserId == userId && !standing->IsFinalized && realm.LeagueSeasons.Find(standing->LeagueSeasonId))
            return standing.get();
    return nullptr;
}

// Neighbours come first as a season begins, but take nobody's place.
static bool HasRoomFor(const Player& player, const LeagueSeason& season, const LeagueDesign& design) {
    if (design.MaxUserCount < 1 || season.UserCount < design.MaxUserCount) return true;
    const auto isPersons = [&](const std::shared_ptr<UserLeague>& standing) {
        return IsPerson(player.Realm().Players().at(standing->UserId)->User());
    };
    return IsPerson(player.User()) &&
           std::ranges::count_if(RankedInSeason(player.Realm(), season.Id), isPersons) < design.MaxUserCount;
}

// Many neighbours enter at once when a season begins. Their hulls tell enough, and nobody waits until the rest is read.
static bool IsOpenTo(Player& player, const LeagueSeason& season, const LeagueDesign& design) {
    const Ship& ship = IsNeighbour(player.User()) ? player.Hull() : player.Ship();
    return HasRoomFor(player, season, design) &&
           (design.HighestTrophy < 1 || player.User().Trophy <= design.HighestTrophy) &&
           ship.CheckRequirementString(design.RequirementString.Value());
}

UserLeague& Enter(Player& player, LeagueSeason& season) {
    const LeagueDesign& design = Found(season.LeagueDesign(), "There is no such league.");
    Require(!StandingOf(player.Realm(), player.Id()), "You are in a league already.");
    Require(!season.IsFinalized && IsOpenTo(player, season, design), "This league is not open to you.");
    if (IsPerson(player.User())) Pay(player, design.JoinCostObject());
    auto standing = std::make_shared<UserLeague>();
    standing->UserId = player.Id();
    standing->LeagueSeasonId = season.Id;
    standing->LeagueDesignId = design.Id;
    standing->EndDate = season.EndDate;
    if (design.RankingType == RankingType::AbsoluteTrophy) standing->Score = player.User().Trophy;
    ++player.Realm().LeagueSeasons.Touch(season).UserCount;
    return player.Touch(player.Realm().Standings.Add(standing));
}

void EnterAny(Player& player) {
    if (StandingOf(player.Realm(), player.Id())) return;
    const SpeakerScope scope(player);  // whose requirements count
    LeagueSeason* best = nullptr;
    for (const std::shared_ptr<LeagueSeason>& season : OpenSeasons(player.Realm())) {
        const LeagueDesign& design = *season->LeagueDesign();
        const bool isBetter = !best || design.OrderIndex > best->LeagueDesign()->OrderIndex;
        if (design.JoinType == JoinType::Auto && isBetter && IsOpenTo(player, *season, design) &&
            (IsNeighbour(player.User()) || player.Ship().HasEnoughItems(design.JoinCostObject())))
            best = season.get();
    }
    if (best) Enter(player, *best);
}

static void Count(const LeagueDesign& design, UserLeague& standing, const ORVUser& user, bool isWon, int trophies) {
    ++(isWon ? standing.Win : standing.Lose);
    switch (design.RankingType) {
        case RankingType::AbsoluteTrophy: standing.Score = user.Trophy; break;
        case RankingType::DeltaTrophy: standing.Score += trophies; break;
        case RankingType::WinLoss: standing.Score = standing.Win - standing.Lose; break;
        case RankingType::Stars: standing.Score = standing.Win; break;
    }
}

void CountBattle(Player& player, bool isWon, bool isLost, int trophies) {
    UserLeague* const standing = StandingOf(player.Realm(), player.Id());
    const LeagueDesign* const design = standing ? standing->LeagueDesign() : nullptr;
    if (!design || !(isWon || isLost)) return;
    Count(*design, *standing, player.User(), isWon, trophies);
    player.Touch(*standing);
}

ParseObject VictoryBonus(const Player& player) {
    const UserLeague* const standing = StandingOf(player.Realm(), player.Id());
    return standing ? ParseObject::Parse(OrBlank(standing->LeagueDesign()).BattleRewardBonus.Value()) : ParseObject();
}

void LetNeighboursRace(Realm& realm) {
    constexpr int shortestPause = 4, paces = 8;  // hours between two battles, and how many kinds of captains there are
    for (const auto& [id, standing] : realm.Standings.All()) {
        const LeagueSeason* const season = realm.LeagueSeasons.Find(standing->LeagueSeasonId);
        const LeagueDesign* const design = standing->LeagueDesign();
        const auto player = realm.Players().find(standing->UserId);
        if (!season || season->IsFinalized || !design || player == realm.Players().end()) continue;
        const ORVUser& user = player->second->User();
        if (!IsNeighbour(user)) continue;
        const int pause = shortestPause + user.Id % paces;
        const DateTime now = std::min(Core::Clock::UtcNow(), season->EndDate);
        const int due = static_cast<int>((now - season->StartDate).TotalHours()) / pause;
        if (standing->Win + standing->Lose >= due) continue;
        for (Core::Random& random = Core::Random::Any(); standing->Win + standing->Lose < due;) {
            const bool isWon = random.Next(100) < 55;
            Count(*design, *standing, user, isWon, (isWon ? 1 : -1) * (5 + random.Next(20)));
        }
        realm.Standings.Touch(*standing);
    }
}

}  // namespace LocalServer
