#include "LocalServer/Matchmaking.h"

#include "Core/Log.h"
#include "Core/Random.h"
#include "LocalServer/Battles.h"
#include "LocalServer/Neighbours.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/UserMatchInfo.h"

namespace LocalServer {

static int LevelOf(const ORVUser& user) { return OrBlank(ShipDesign::FindById(user.CurrentShipDesignId)).ShipLevel; }

// What a captain has made of the hull.
static int LevelsOfRooms(const Ship& ship) {
    int levels = 0;
    for (const std::shared_ptr<Room>& room : Each(ship.Rooms))
        if (ship.IsBuilt(*room)) levels += room->Design().Level;
    return levels;
}

// Nothing where a part of the disk cannot be read, which must not keep everybody from fighting.
static std::optional<int> LevelsOf(Player& player) {
    try {
        return LevelsOfRooms(player.Ship());
    } catch (const std::exception& error) {
        Core::LogError("Nobody can meet player " + std::to_string(player.Id()) + ": " + error.what());
        return {};
    }
}

static int DistanceFrom(std::pair<int, int> range, int number) {
    return std::max({range.first - number, number - range.second, 0});
}

static constexpr double MinutesOfSearch = 10;

static bool HasRefused(const Player& player, int opponentId) {
    const auto refused = player.Refused.find(opponentId);
    return refused != player.Refused.end() && refused->second.AddMinutes(MinutesOfSearch) > Core::Clock::UtcNow();
}

namespace {

struct Candidate {
    int Level, Trophies;  // how far they are from what is wanted
    int Chance;           // decides between those who fit alike
    int Id;
    auto operator<=>(const Candidate&) const = default;
};

}  // namespace

static std::vector<Candidate> CandidatesFor(Player& player, const Wanted& wanted) {
    const ORVUser& own = player.User();
    UserMatchInfo equal;
    equal.ShipLevel = LevelOf(own);
    equal.FairTrophy = own.Trophy;
    equal.WinStreak = own.WinStreak;
    const int near = own.Trophy / 4;  // beyond the range: about one grade of opponents
    const int levels = wanted.HasBuiltAsMuch ? LevelsOfRooms(player.Ship()) : 0;
    std::vector<Candidate> candidates;
    for (const auto& [id, other] : player.Realm().Players()) {
        const ORVUser& user = other->User();
        const bool isFriendly = own.AllianceId && user.AllianceId == own.AllianceId;
        const bool isWanted = (!wanted.ShipDesignId || user.CurrentShipDesignId == wanted.ShipDesignId) &&
                              (!wanted.IsNeighbour || IsNeighbour(user));
        if (id == player.Id() || !other->HasShip() || !isWanted || isFriendly ||
            user.MatchingStatus() == MatchingStatus::Excluded)
            continue;
        const std::optional<int> theirs = wanted.HasBuiltAsMuch ? LevelsOf(*other) : 0;
        if (!theirs) continue;
        Candidate& candidate = candidates.emplace_back(0, 0, Core::Random::Any().Next(1 << 30), id);
        if (wanted.HasBuiltAsMuch) {
            // Among those, rather who has no more trophies.
            candidate.Level = std::max(std::abs(*theirs - levels) - levels / 4, 0);
            candidate.Trophies = std::max(user.Trophy - own.Trophy, 0);
        } else {
            candidate.Level = DistanceFrom(equal.MatchShipLevelRange(), LevelOf(user));
            candidate.Trophies = std::max(DistanceFrom(equal.MatchTrophyRange(), user.Trophy) - near, 0);
        }
    }
    const auto wasRefused = [&](const Candidate& candidate) { return HasRefused(player, candidate.Id); };
    if (!std::ranges::all_of(candidates, wasRefused)) std::erase_if(candidates, wasRefused);
    return candidates;
}

Player& FindEqual(Player& player, const Wanted& wanted) {
    Realm& realm = player.Realm();
    std::vector<Candidate> candidates = CandidatesFor(player, wanted);
    Require(!candidates.empty(), "There is nobody to fight.");
    constexpr std::ptrdiff_t enough = 100;  // most are never looked at
    std::ranges::partial_sort(candidates, candidates.begin() + std::min(enough, std::ssize(candidates)));
    // Somebody who was attacked lately is left alone if possible.
    const std::set<int> fighting = PlayersInBattle(realm);
    const DateTime now = Core::Clock::UtcNow();
    for (const Candidate& candidate : candidates)
        if (Player& opponent = realm.PlayerOf(candidate.Id);
            opponent.Hull().ImmunityDate <= now && !fighting.contains(candidate.Id))
            return opponent;
    return realm.PlayerOf(candidates.front().Id);
}

Player& FindOpponent(Player& player) {
    constexpr int Pirate = 131;  // content/accounts/pirate.json
    const int victories = player.User().PVPAttackWins;
    if (victories >= FirstVictories) return FindEqual(player);
    Player* const pirate = player.Realm().FindPlayer(Pirate);
    const bool meetsPirate =
        !victories && pirate && LevelOf(player.User()) == LevelOf(pirate->User()) && !HasRefused(player, Pirate);
    return meetsPirate ? *pirate : FindEqual(player, {.IsNeighbour = true, .HasBuiltAsMuch = true});
}

}  // namespace LocalServer
