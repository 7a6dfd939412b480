#include "LocalServer/Matchmaking.h"

#include "Core/Random.h"
#include "LocalServer/Battles.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/UserMatchInfo.h"

namespace LocalServer {

static int LevelOf(const ORVUser& user) { return OrBlank(ShipDesign::FindById(user.CurrentShipDesignId)).ShipLevel; }

static int DistanceFrom(std::pair<int, int> range, int number) {
    return std::max({range.first - number, number - range.second, 0});
}

Player& FindEqual(Player& player, std::optional<int> shipDesignId) {
    Realm& realm = player.Realm();
    const ORVUser& own = player.User();
    UserMatchInfo wanted;
    wanted.ShipLevel = LevelOf(own);
    wanted.FairTrophy = own.Trophy;
    wanted.WinStreak = own.WinStreak;
    const std::set<int> fighting = PlayersInBattle(realm);
    // Chance decides between those who fit alike.
    std::vector<std::tuple<int, int, int, int>> candidates;
    for (const auto& [id, other] : realm.Players()) {
        const ORVUser& user = other->User();
        const bool isFriendly = own.AllianceId && user.AllianceId == own.AllianceId;
        const bool isWanted = !shipDesignId || user.CurrentShipDesignId == shipDesignId;
        if (id != player.Id() && other->HasShip() && isWanted && !isFriendly &&
            user.MatchingStatus() != MatchingStatus::Excluded)
            candidates.emplace_back(DistanceFrom(wanted.MatchShipLevelRange(), LevelOf(user)),
                                    DistanceFrom(wanted.MatchTrophyRange(), user.Trophy),
                                    Core::Random::Any().Next(1 << 30), id);
    }
    Require(!candidates.empty(), "There is nobody to fight.");
    constexpr std::ptrdiff_t enough = 100;  // most are never looked at
    std::ranges::partial_sort(candidates, candidates.begin() + std::min(enough, std::ssize(candidates)));
    // Who looks again meets somebody else. Somebody who was attacked lately is left alone if possible.
    const int near = std::min(static_cast<int>(candidates.size()), 5);
    std::rotate(candidates.begin(), candidates.begin() + Core::Random::Any().Next(near), candidates.begin() + near);
    const DateTime now = Core::Clock::UtcNow();
    for (const auto& [level, trophies, chance, id] : candidates)
        if (Player& opponent = realm.PlayerOf(id); opponent.Hull().ImmunityDate <= now && !fighting.contains(id))
            return opponent;
    return realm.PlayerOf(std::get<3>(candidates.front()));
}

Player& FindOpponent(Player& player) {
    constexpr int Pirate = 131;  // content/accounts/pirate.json
    Player* const pirate = player.Realm().FindPlayer(Pirate);
    const bool isNewcomer = !player.User().PVPAttackWins && pirate && LevelOf(player.User()) == LevelOf(pirate->User());
    return isNewcomer ? *pirate : FindEqual(player);
}

}  // namespace LocalServer
