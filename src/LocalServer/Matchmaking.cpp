#include "LocalServer/Matchmaking.h"

#include <limits>

#include "Core/Random.h"
#include "LocalServer/Battles.h"
#include "LocalServer/Neighbours.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/UserMatchInfo.h"

namespace LocalServer {

bool IsNewcomer(const ORVUser& user) {
    constexpr int victories = 5;
    return IsPerson(user) && user.PVPAttackWins < victories;
}

static int LevelOf(const ORVUser& user) { return OrBlank(ShipDesign::FindById(user.CurrentShipDesignId)).ShipLevel; }

static int DistanceFrom(std::pair<int, int> range, int number) {
    return std::max({range.first - number, number - range.second, 0});
}

static constexpr double MinutesOfSearch = 10;

static bool HasRefused(const Player& player, int opponentId) {
    const auto refused = player.Refused.find(opponentId);
    return refused != player.Refused.end() && refused->second.AddMinutes(MinutesOfSearch) > Core::Clock::UtcNow();
}

// Whom the player has attacked in the last battles.
static std::set<int> MetLately(const Player& player) {
    constexpr size_t most = 6;
    std::set<int> met;
    const auto& battles = player.Realm().Battles.All();
    for (auto entry = battles.rbegin(); entry != battles.rend() && met.size() < most; ++entry)
        if (const BattleBook& book = *entry->second; book.UserId == player.Id() && book.IsOver() && !book.UserMissionId)
            met.insert(book.Battle->BattleShips->back()->UserId.value_or(0));
    return met;
}

// Whoever has found an opponent just now, and whom they have found: in a moment they may fight, and who is slower would
// have searched in vain.
static std::set<int> PlayersAboutToFight(const Realm& realm) {
    constexpr double minutes = 2;
    const DateTime lately = Core::Clock::UtcNow().AddMinutes(-minutes);
    std::set<int> players;
    for (const auto& [id, book] : realm.Battles.All())
        if (!book->IsAccepted && !book->UserMissionId && book->Battle->BattleDate > lately)
            for (const std::shared_ptr<BattleShip>& side : *book->Battle->BattleShips)
                players.insert(side->UserId.value_or(0));
    return players;
}

namespace {

struct Candidate {
    bool IsKnown, IsRefused;  // they come only where there is nobody else
    int Level, Trophies;      // how far they are from what is wanted
    int Chance;               // decides between those who fit alike
    int Id;
    auto operator<=>(const Candidate&) const = default;
};

}  // namespace

// No less than the weakest neighbour, and no more than the best.
static int ProvedBy(const Player& player) {
    int weakest = std::numeric_limits<int>::max(), best = 0;
    for (const auto& [id, other] : player.Realm().Players())
        if (IsNeighbour(other->User())) {
            weakest = std::min(weakest, other->User().FairTrophy);
            best = std::max(best, other->User().FairTrophy);
        }
    return std::max(std::min(player.User().FairTrophy, best), std::min(weakest, best));
}

static std::vector<Candidate> CandidatesFor(Player& player, const Wanted& wanted) {
    const ORVUser& own = player.User();
    UserMatchInfo equal;
    equal.ShipLevel = LevelOf(own);
    equal.FairTrophy = own.Trophy;
    equal.WinStreak = own.WinStreak;
    const int near = own.Trophy / 4;  // beyond the range
    const int proved = ProvedBy(player);
    const std::set<int> met = MetLately(player);
    std::vector<Candidate> candidates;
    for (const auto& [id, other] : player.Realm().Players()) {
        const ORVUser& user = other->User();
        const bool isFriendly = own.AllianceId && user.AllianceId == own.AllianceId;
        const bool isWanted = (!wanted.ShipDesignId || user.CurrentShipDesignId == wanted.ShipDesignId) &&
                              (!wanted.IsNeighbour || IsNeighbour(user));
        if (id == player.Id() || !other->HasShip() || !isWanted || isFriendly || IsNewcomer(user) ||
            user.MatchingStatus() == MatchingStatus::Excluded)
            continue;
        Candidate& candidate = candidates.emplace_back(met.contains(id), HasRefused(player, id), 0, 0,
                                                       Core::Random::Any().Next(1 << 30), id);
        candidate.Trophies = std::max(std::abs(user.FairTrophy - proved) - proved / 8, 0);
        if (IsNeighbour(user)) continue;
        candidate.Level = DistanceFrom(equal.MatchShipLevelRange(), LevelOf(user));
        candidate.Trophies += std::max(DistanceFrom(equal.MatchTrophyRange(), user.Trophy) - near, 0);
    }
    return candidates;
}

bool IsFreshAttack(const BattleBook& book) {
    constexpr double days = 8;  // a week of evenings, and the night before it
    return book.Battle->BattleType == BattleType::PVP && !book.UserMissionId &&
           book.Battle->BattleDate.AddDays(days) >= Core::Clock::UtcNow();
}

bool HasLostEnough(const Player& player) {
    if (!IsPerson(player.User())) return false;
    int lost = 0;
    for (const auto& [id, book] : player.Realm().Battles.All()) {
        const Battle& battle = *book->Battle;
        if (battle.BattleShips->back()->UserId != player.Id() || !IsFreshAttack(*book)) continue;
        lost += battle.OutcomeType == OutcomeType::AttackerWon;
        lost -= battle.OutcomeType == OutcomeType::DefenderWon;
    }
    return lost > 0;
}

Player& FindEqual(Player& player, const Wanted& wanted) {
    Realm& realm = player.Realm();
    std::vector<Candidate> candidates = CandidatesFor(player, wanted);
    Require(!candidates.empty(), "There is nobody to fight.");
    std::ranges::sort(candidates);
    std::set<int> busy = PlayersInBattle(realm);
    busy.merge(PlayersAboutToFight(realm));
    for (const Candidate& candidate : candidates)  // most are never looked at
        if (Player& opponent = realm.PlayerOf(candidate.Id);
            !IsLeftAlone(opponent, Core::Clock::UtcNow(), busy) && !HasLostEnough(opponent))
            return opponent;
    return realm.PlayerOf(candidates.front().Id);
}

Player& FindOpponent(Player& player) {
    constexpr int Pirate = 131;  // content/accounts/pirate.json
    if (!IsNewcomer(player.User())) return FindEqual(player);
    Player* const pirate = player.Realm().FindPlayer(Pirate);
    const bool meetsPirate = !player.User().PVPAttackWins && pirate &&
                             LevelOf(player.User()) == LevelOf(pirate->User()) && !HasRefused(player, Pirate);
    return meetsPirate ? *pirate : FindEqual(player, {.IsNeighbour = true});
}

void LearnFrom(ORVUser& attacker, const ORVUser& defender, bool isWon) {
    // In balance, captains win 70 to 80 percent. Who wins several times in a row has built something, or learnt it.
    // Both in percent, as opponents are looked for: else the strong would learn nothing from most defeats.
    constexpr int won = 4, notWon = 20, longestStreak = 4;
    const int better = defender.FairTrophy * (100 + won * std::min(attacker.WinStreak, longestStreak)) / 100;
    const int weaker = defender.FairTrophy * (100 - notWon) / 100;
    attacker.FairTrophy = isWon ? std::max(attacker.FairTrophy, better) : std::min(attacker.FairTrophy, weaker);
}

}  // namespace LocalServer
