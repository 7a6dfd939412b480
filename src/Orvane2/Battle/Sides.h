#pragma once
#include <algorithm>

#include "SharedModel/Models/BattleShip.h"

namespace Orvane2 {

// The sides of a battle, of ships or on the ground, as a player sees them: their own first, whoever attacked. Of a
// battle between others it is the attackers'.
template <class Group>
struct Sides {
    const Group &Own, &Others;
    typename Group::value_type::element_type &User, &Enemy;

    static Sides SeenBy(int userId, const Group& attackers, const Group& defenders) {
        const auto find = [userId](const Group& group) {
            const auto player = std::ranges::find_if(
                group, [&](const auto& each) { return each->BattleShipDetail->BattleShip->UserId == userId; });
            return player == group.end() ? nullptr : player->get();
        };
        if (auto* const user = find(defenders)) return {defenders, attackers, *user, *attackers.front()};
        auto* const user = find(attackers);
        return {attackers, defenders, user ? *user : *attackers.front(), *defenders.front()};
    }
};

}  // namespace Orvane2
