#include "LocalServer/Ranking.h"

#include "Core/Random.h"
#include "LocalServer/Profiles.h"

namespace LocalServer {

static bool IsRanked(const Player& player) {
    return player.HasShip() && player.User().UserType != UserType::Mission &&
           player.User().MatchingStatus() != MatchingStatus::Excluded;
}

int TrophyRankOf(const Realm& realm, int userId) {
    const auto own = realm.Players().find(userId);
    if (own == realm.Players().end() || !IsRanked(*own->second)) return 0;
    const int trophy = own->second->User().Trophy;
    return 1 + static_cast<int>(std::ranges::count_if(realm.Players(), [&](const auto& entry) {
               const int other = entry.second->User().Trophy;
               return (other > trophy || (other == trophy && entry.first < userId)) && IsRanked(*entry.second);
           }));
}

std::vector<std::shared_ptr<UserLeague>> RankedInSeason(const Realm& realm, int leagueSeasonId) {
    std::vector<std::shared_ptr<UserLeague>> ranked;
    for (const auto& [id, standing] : realm.Standings.All())
        if (standing->LeagueSeasonId == leagueSeasonId && realm.Players().contains(standing->UserId))
            ranked.push_back(standing);
    std::ranges::stable_sort(ranked, std::greater(), &UserLeague::Score);
    return ranked;
}

// ---- Months ----

static DateTime FirstOfMonth(DateTime date) { return DateTime::Of(date.Year(), date.Month(), 1); }

// What players had when the month ended, by their ids.
static std::map<int, int> TrophiesAt(const Realm& realm, DateTime end) {
    std::map<int, int> trophies;
    for (const auto& [id, point] : realm.Histories.All())
        if (point->HistoryType == HistoryType::UserTrophy && point->Date == end)
            trophies[point->Argument] = point->Value;
    return trophies;
}

// Whoever has never fought has none to remember.
static void NoteTrophies(Realm& realm, DateTime end, auto trophiesOf) {
    for (const auto& [id, player] : realm.Players()) {
        if (player->User().Trophy < 1) continue;
        auto point = std::make_shared<History>();
        point->HistoryType = HistoryType::UserTrophy;
        point->Argument = id;
        point->Value = trophiesOf(player->User());
        point->Date = end;
        realm.Histories.Add(point);
    }
}

void RememberMonths(Realm& realm) {
    const DateTime thisMonth = FirstOfMonth(Core::Clock::UtcNow());
    for (const int before : {2, 1, 0})
        NoteTrophies(realm, thisMonth.AddMonths(-before), [&](const ORVUser& user) {
            return user.Trophy * (96 - 8 * before - Core::Random::Any().Next(12)) / 100;
        });
}

void CloseMonths(Realm& realm) {
    const DateTime thisMonth = FirstOfMonth(Core::Clock::UtcNow()), oldest = thisMonth.AddMonths(1 - MonthsKept);
    std::set<DateTime> closed;
    std::vector<History*> old;
    for (const auto& [id, point] : realm.Histories.All()) {
        if (point->HistoryType != HistoryType::UserTrophy) continue;
        closed.insert(point->Date);
        if (point->Date < oldest) old.push_back(point.get());
    }
    if (closed.contains(thisMonth)) return;
    for (History* point : old) realm.Histories.Remove(*point);
    // In a month without any request nobody has won or lost.
    const auto next = closed.lower_bound(thisMonth);
    DateTime end = next == closed.begin() ? thisMonth : std::prev(next)->AddMonths(1);
    for (end = std::max(end, oldest); end <= thisMonth; end = end.AddMonths(1))
        NoteTrophies(realm, end, [](const ORVUser& user) { return user.Trophy; });
}

// ---- Boards ----

static std::shared_ptr<LeaderboardUserData> RowOf(int userId, int score) {
    auto row = std::make_shared<LeaderboardUserData>();
    row->UserId = userId;
    row->Score = score;
    return row;
}

std::shared_ptr<LeaderboardUserData> Described(Realm& realm, std::shared_ptr<LeaderboardUserData> row) {
    if (!row || !row->UserId) return row;
    Player& player = realm.PlayerOf(row->UserId);
    row->SetUser(WithFleet(player));
    ShowCaptain(*row, player);
    return row;
}

static void SetRanks(Board& board) {
    std::ranges::stable_sort(board, std::greater(), &LeaderboardUserData::Score);
    for (size_t i = 0; i < board.size(); ++i) board[i]->Rank = static_cast<int64_t>(i) + 1;
}

static void SetPreviousRanks(Board& board, const std::map<int, int>& trophies) {
    std::vector<std::pair<int, LeaderboardUserData*>> rows;
    for (const std::shared_ptr<LeaderboardUserData>& row : board)
        if (const auto before = trophies.find(row->UserId); before != trophies.end())
            rows.emplace_back(before->second, row.get());
    std::ranges::stable_sort(rows, std::greater(), [](const auto& row) { return row.first; });
    for (size_t i = 0; i < rows.size(); ++i) {
        rows[i].second->PreScore = rows[i].first;
        rows[i].second->PreRank = static_cast<int64_t>(i) + 1;
    }
}

static Board MonthlyBoard(const Realm& realm, DateTime begin, DateTime thisMonth) {
    Board board;
    if (begin == thisMonth) {
        for (const auto& [id, player] : realm.Players())
            if (IsRanked(*player)) board.push_back(RowOf(id, player->User().Trophy));
    } else {
        for (const auto& [id, trophy] : TrophiesAt(realm, begin.AddMonths(1)))
            if (const auto player = realm.Players().find(id); player != realm.Players().end())
                if (IsRanked(*player->second)) board.push_back(RowOf(id, trophy));
    }
    SetRanks(board);
    SetPreviousRanks(board, TrophiesAt(realm, begin));
    return board;
}

// The month is that of the last twelve; what is neither this nor any noted one has no rows. Many look at the same board
// before anybody wins or loses.
static const Board& MonthlyBoard(const Realm& realm, int month) {
    const DateTime thisMonth = FirstOfMonth(Core::Clock::UtcNow());
    DateTime begin = thisMonth;
    while (begin.Month() != month && begin.AddMonths(MonthsKept - 1) > thisMonth) begin = begin.AddMonths(-1);
    static std::tuple<DateTime, DateTime, int> last;
    static Board board;
    if (const std::tuple wanted(begin, thisMonth, realm.RankingVersion()); std::exchange(last, wanted) != wanted)
        board = MonthlyBoard(realm, begin, thisMonth);
    return board;
}

static Board FleetBoard(const Realm& realm) {
    Board board;
    CountFleets(realm);
    for (const auto& [id, fleet] : realm.Alliances.All()) {
        auto row = std::make_shared<LeaderboardUserData>();
        row->AllianceId = id;
        row->AllianceName = fleet->AllianceName;
        row->AllianceSpriteId = fleet->AllianceSpriteId;
        row->Score = row->AllianceScore = fleet->Score;
        board.push_back(row);
    }
    SetRanks(board);
    return board;
}

Board BoardOf(Realm& realm, LeaderBoardType type, int argument) {
    switch (type) {
        case LeaderBoardType::AllianceGlobalAllTime:
        case LeaderBoardType::AllianceDivision: return FleetBoard(realm);
        case LeaderBoardType::GlobalMonthly: return MonthlyBoard(realm, argument);
        case LeaderBoardType::LeagueSeason: {
            Board board;
            for (const std::shared_ptr<UserLeague>& standing : RankedInSeason(realm, argument)) {
                board.push_back(RowOf(standing->UserId, standing->Score));
                board.back()->Win = standing->Win;
                board.back()->Lose = standing->Lose;
            }
            SetRanks(board);
            return board;
        }
        default: return MonthlyBoard(realm, Core::Clock::UtcNow().Month());
    }
}

}  // namespace LocalServer
