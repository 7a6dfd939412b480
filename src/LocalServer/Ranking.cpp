#include "LocalServer/Ranking.h"

namespace LocalServer {

std::vector<const Player*> RankedBy(const Realm& realm, const std::function<int(const ORVUser&)>& score) {
    std::vector<const Player*> ranked;
    for (const auto& [id, player] : realm.Players())
        if (player->User().MatchingStatus() != MatchingStatus::Excluded) ranked.push_back(player.get());
    std::ranges::stable_sort(ranked, std::greater(), [&](const Player* player) { return score(player->User()); });
    return ranked;
}

int RankOf(const std::vector<const Player*>& ranked, int userId) {
    const auto found = std::ranges::find(ranked, userId, &Player::Id);
    return found == ranked.end() ? 0 : static_cast<int>(found - ranked.begin()) + 1;
}

int TrophyRankOf(const Realm& realm, int userId) {
    return RankOf(RankedBy(realm, [](const ORVUser& user) { return user.Trophy; }), userId);
}

}  // namespace LocalServer
