#include "Orvane2/Battle/EndPlayers.h"

#include <algorithm>
#include <cmath>

#include "SharedModel/DesignManagers/SharedManager.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/User/SharedUser.h"

namespace Orvane2 {

using SharedModel::LeaderboardUserData;

DESCRIBE_COMPONENT(EndScreenPlayerStatsController, UUserProfileController)
    MEMBERS(trophyCountTextLabel, trophyCountContainer, trophyCountDiffHelper)
END

DESCRIBE_COMPONENT(EndScreenLeaderboardCell, UUserProfileController)
    MEMBERS(rankPositionLabel, trophyCountLabel, trophyCountUIController)
END

DESCRIBE_COMPONENT(EndScreenLeaderboardScrollController, Engine::Component)
    MEMBERS(strip, rows, rowTemplate, userLeaderboardCell, rankPositionDiffController, shineImage)
END

// ---- The two who fought ----

void EndScreenPlayerStatsController::ShowTrophies(int before, int after, ResultsAnimationController& step) {
    constexpr double Start = 0.8, BaseTime = 0.4, TimePerMagnitude = 0.2;
    trophyCountContainer->SetActive(true);
    trophyCountDiffHelper->UpdateCountDifference(after - before);
    trophyCountTextLabel->SetText(std::to_string(after));
    if (after == before) return;
    step.AddValueLabelAnimation(*trophyCountTextLabel, before, after, Start,
                                BaseTime + TimePerMagnitude * std::log(std::abs(after - before)));
}

// ---- The ranking ----

void EndScreenLeaderboardCell::UpdateCell(const LeaderboardUserData& row) {
    UpdateUI(std::make_shared<LeaderboardUserData>(row));
    rankPositionLabel->SetText(std::to_string(row.Rank));
    trophyCountLabel->SetText(std::to_string(row.GetTrophy()));
}

static constexpr int Around = 8;  // so many rows in sight above and below the player's own

// What is known from before the battle is no longer true. Between places that lie far apart nobody is asked for: the
// strip rushes past them.
DataController::Fetched<EndScreenLeaderboardScrollController::Rows> EndScreenLeaderboardScrollController::FetchRows(
    Ranks ranks) {
    constexpr int MostAtOnce = 50;
    if (!ranks.HasMoved()) co_return std::nullopt;
    const auto ask = [month = SharedModel::SharedManager::CurrentTime().Month()](int from, int to) {
        return DataController::Instance()->GetOtherUserRanks(SharedModel::LeaderBoardType::GlobalMonthly,
                                                             std::max(from - Around, 1), to + Around, month, true);
    };
    if (std::abs(ranks.After - ranks.Before) + 2 * Around <= MostAtOnce)
        co_return co_await ask(std::min(ranks.Before, ranks.After), std::max(ranks.Before, ranks.After));
    std::optional<Rows> players = co_await ask(ranks.Before, ranks.Before);
    const std::optional<Rows> others = co_await ask(ranks.After, ranks.After);
    if (!players || !others) co_return std::nullopt;
    players->insert(players->end(), others->begin(), others->end());
    co_return players;
}

// Whoever the player passes makes room. `place` counts the players above; between two numbers they change places.
static void Place(const std::vector<Engine::Handle<Engine::Object>>& others, float place, float height) {
    for (size_t i = 0; i < others.size(); ++i) {
        const float below = static_cast<float>(i) - place;  // the player's own row
        others[i]->SetPosition({0, -height * (below + std::clamp(below + 1, 0.0f, 1.0f)), 0});
    }
}

void EndScreenLeaderboardScrollController::UpdateEndScreenLeaderboard(Rows players, Ranks ranks, int trophiesBefore,
                                                                      ResultsAnimationController& step) {
    constexpr double Start = 0.4, BaseTime = 0.9, TimePerMagnitude = 0.4, ShineTime = 0.5, Rest = 0.9;
    const SharedModel::ORVUser& user = Player();
    LeaderboardUserData own;
    own.SetUser(user);
    userLeaderboardCell->UpdateCell(own);

    std::erase_if(players, [&](const auto& player) { return player->UserId == user.Id; });
    std::ranges::sort(players, {}, [](const auto& player) { return player->Rank; });
    std::vector<Engine::Handle<Engine::Object>> others;
    int above = 0, aboveBefore = 0;
    for (const std::shared_ptr<LeaderboardUserData>& player : players) {
        auto& cell = rowTemplate->Instantiate<EndScreenLeaderboardCell>(rows.TryGet());
        cell.UpdateCell(*player);
        others.push_back(&cell.Object());
        above += player->Rank < ranks.After;
        // Those who were passed have moved down by one, those who passed the player up.
        aboveBefore += ranks.After < ranks.Before ? player->Rank <= ranks.Before : player->Rank < ranks.Before;
    }

    const double time = BaseTime + TimePerMagnitude * std::log(std::abs(ranks.After - ranks.Before));
    const float height = userLeaderboardCell->Object().Rectangle().Height;
    step.AddAnimation(
        Start, time,
        [others, height, from = static_cast<float>(aboveBefore), to = static_cast<float>(above)](float part) {
            Place(others, Engine::Lerp(from, to, part), height);
        },
        Engine::Easing::InOut);
    step.AddValueLabelAnimation(*userLeaderboardCell->rankPositionLabel, ranks.Before, ranks.After, Start, time);
    step.AddValueLabelAnimation(*userLeaderboardCell->trophyCountLabel, trophiesBefore, user.Trophy, Start, time);
    userLeaderboardCell->trophyCountUIController->UpdateUIState(user.Trophy > trophiesBefore ? 0 : 1, true);
    rankPositionDiffController->UpdateCountDifference(ranks.Before - ranks.After);
    step.AddAnimation(
        Start + time, ShineTime, [shine = shineImage](float part) { shine->SetOffset(2 * part - 1); },
        Engine::Easing::Linear);
    step.AddAnimationVisit(*strip, 0, Start + time + Rest);
}

}  // namespace Orvane2
