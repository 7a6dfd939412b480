#include "LocalServer/Matchmaking.h"

#include "Core/Random.h"
#include "SharedModel/Models/Designs/ShipDesign.h"

namespace LocalServer {

static int LevelOf(const ORVUser& user) { return OrBlank(ShipDesign::FindById(user.CurrentShipDesignId)).ShipLevel; }

Player& FindOpponent(Player& player) {
    Realm& realm = player.Realm();
    const ORVUser& own = player.User();
    const auto distance = [&](const ORVUser& other) {
        return std::pair(std::abs(LevelOf(other) - LevelOf(own)), std::abs(other.Trophy - own.Trophy));
    };
    std::vector<int> candidates;
    for (const auto& [id, other] : realm.Players()) {
        const ORVUser& user = other->User();
        const bool isFriendly = own.AllianceId && user.AllianceId == own.AllianceId;
        if (id != player.Id() && !isFriendly && user.MatchingStatus() != MatchingStatus::Excluded)
            candidates.push_back(id);
    }
    Require(!candidates.empty(), "There is nobody to fight.");
    // Chance decides between those who stand nearest. Somebody who was attacked lately is left alone if possible.
    std::ranges::sort(candidates, {}, [&](int id) { return distance(realm.Players().at(id)->User()); });
    const int near = std::min(static_cast<int>(candidates.size()), 5);
    std::rotate(candidates.begin(), candidates.begin() + Core::Random::Any().Next(near), candidates.begin() + near);
    const DateTime now = Core::Clock::UtcNow();
    for (const int id : candidates)
        if (Player& opponent = realm.PlayerOf(id); opponent.Hull().ImmunityDate <= now) return opponent;
    return realm.PlayerOf(candidates.front());
}

}  // namespace LocalServer
