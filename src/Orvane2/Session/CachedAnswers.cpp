#include <fmt/format.h>

#include <algorithm>
#include <tuple>

#include "Core/Log.h"
#include "Orvane2/Api/BattleOperations.h"
#include "Orvane2/Api/FriendOperations.h"
#include "Orvane2/Api/LeaderboardOperations.h"
#include "Orvane2/Api/MailOperations.h"
#include "Orvane2/Api/ShopOperations.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/LeagueDesign.h"
#include "SharedModel/Models/Friend.h"
#include "SharedModel/Models/League.h"
#include "SharedModel/Models/Message.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/User/SharedUser.h"
#include "TenvoEngine/Controller/NotificationController.h"

// Each answer is kept when it came whole. Those that belong to the player go with the session.
namespace Orvane2 {

using namespace SharedModel;

template <class T>
using Fetched = DataController::Fetched<T>;
template <class T>
using Records = DataController::Records<T>;

// ---- The player's own ----

Fetched<Records<Message>> DataController::QueryAllMails(bool forceRefresh) {
    if (forceRefresh) _session.HasMessages = false;
    if (!_session.HasMessages) {
        const auto answer = co_await ListAllMails();
        if (!answer.IsSuccess) co_return std::nullopt;
        _session.Messages = answer.Response->Messages;
        _session.HasMessages = true;
    }
    co_return _session.Messages;
}

Fetched<Records<FriendUserData>> DataController::FetchUserFriendData(bool forceRefresh) {
    if (forceRefresh || !_session.HasFriends) {
        const auto answer = co_await ListFriendByUserId(User()->Id);
        _session.HasFriends = answer.IsSuccess;
        if (!answer.IsSuccess) co_return std::nullopt;
        const auto before = std::exchange(_session.Friends, {});
        for (const auto& entry : answer.Response->Friends) {
            if (!entry->Friend) continue;
            const std::shared_ptr<FriendUserData> known = before.Get(entry->Friend->Id);  // that screens may show
            if (known) *known = *entry;  // a merge would keep the old fleet and face
            _session.Friends.Set(entry->Friend->Id, known ? known : entry);
        }
        // What is shown by now may be of somebody who is blocked.
        if (auto* const bus = TenvoEngine::NotificationController::Instance())
            bus->SendNotification(TenvoEngine::NotificationType::FriendUpdate);
    }
    Records<FriendUserData> friends;
    for (const auto& [id, known] : _session.Friends) friends.push_back(known);
    co_return friends;
}

Fetched<Records<Battle>> DataController::QueryBattleHistory(bool forceRefresh) {
    if (forceRefresh) _session.BattleHistory.reset();
    if (!_session.BattleHistory) {
        const auto answer = co_await Orvane2::QueryBattleHistory();
        if (!answer.IsSuccess) co_return std::nullopt;
        _session.BattleHistory = answer.Response->Battles;
    }
    co_return _session.BattleHistory;
}

// ---- Leagues and boards ----

Fetched<Records<LeagueSeason>> DataController::FetchActiveLeagueSeasons(bool forceRefresh) {
    const auto isOver = [](const auto& season) { return season->EndDate <= DateTimeHelper::UtcNow(); };
    if (forceRefresh || std::ranges::any_of(_session.ActiveLeagueSeasons, isOver)) _session.ActiveLeagueSeasons.clear();
    if (_session.ActiveLeagueSeasons.empty()) {
        const auto answer = co_await ListActiveLeagueSeasons();
        if (!answer.IsSuccess) co_return std::nullopt;
        _session.ActiveLeagueSeasons = answer.Response->LeagueSeasons;
        std::erase_if(_session.ActiveLeagueSeasons, [](const auto& season) {
            const LeagueDesign* const design = season->LeagueDesign();
            return !design || design->JoinType != JoinType::Auto;
        });
    }
    co_return _session.ActiveLeagueSeasons;
}

Fetched<std::shared_ptr<LeagueSeason>> DataController::GetLeagueSeasonAsync(int seasonId) {
    const auto seasons = co_await FetchActiveLeagueSeasons();
    if (!seasons) co_return std::nullopt;
    const auto found = std::ranges::find(*seasons, seasonId, &LeagueSeason::Id);
    co_return found == seasons->end() ? nullptr : *found;
}

Fetched<std::shared_ptr<LeaderboardUserData>> DataController::GetCurrentUserRank(LeaderBoardType type, int argument,
                                                                                 bool forceRefresh) {
    const Session::Board board(type, argument);
    if (forceRefresh) _session.OwnRanks.erase(board);
    if (const auto known = _session.OwnRanks.find(board); known != _session.OwnRanks.end()) co_return known->second;
    const auto answer = co_await GetCurrentUserRankData(type, argument);
    if (!answer.IsSuccess) co_return std::nullopt;
    co_return _session.OwnRanks[board] = answer.Response->userData;
}

Fetched<Records<LeaderboardUserData>> DataController::GetOtherUserRanks(LeaderBoardType type, int fromRank, int toRank,
                                                                        int argument, bool forceRefresh) {
    const Session::Board board(type, argument);
    if (forceRefresh) _session.OtherRanks.erase(board);
    const Records<LeaderboardUserData>& known = _session.OtherRanks[board];
    const auto isKnown = [&](int rank) { return std::ranges::count(known, rank, &LeaderboardUserData::Rank) > 0; };
    if (isKnown(fromRank) && isKnown(toRank)) co_return known;
    const auto answer = co_await ListUsersByRanking(type, fromRank, toRank, argument);
    if (!answer.IsSuccess) co_return std::nullopt;
    co_return _session.OtherRanks[board] = answer.Response->Users;
}

// ---- The shop ----

Fetched<Records<ItemDesign>> DataController::FetchShopItems(ItemCategoryDesignType category, bool forceRefresh) {
    if (forceRefresh) _shopItems.erase(category);
    if (const auto known = _shopItems.find(category); known != _shopItems.end()) co_return known->second;
    const auto answer = co_await ListShopByCategory(category);
    if (!answer.IsSuccess) co_return std::nullopt;
    Records<ItemDesign> items = answer.Response->ItemDesigns;
    std::erase_if(items, [](const auto& item) { return item->OurPrice == 0; });
    std::ranges::stable_sort(
        items, {}, [](const auto& item) { return std::tuple(-static_cast<int>(item->Rarity), item->MarketPrice); });
    co_return _shopItems[category] = std::move(items);
}

// Items and prices belong together by their place. Fails when one of them cannot be read.
static std::vector<DailySaleItemModel> OffersOf(const ListDailySalesResponse& sale) {
    const std::vector<ParseObject> items = ParseObject::MultipleParse(sale.DailySaleItems.Value());
    const std::vector<ParseObject> prices = ParseObject::MultipleParse(sale.DailySalePrices.Value());
    if (items.size() != prices.size()) {
        Core::LogError(fmt::format("Daily sale items and prices count mismatch. Items: {} Prices: {}", items.size(),
                                   prices.size()));
        return {};
    }
    std::vector<DailySaleItemModel> offers;
    for (size_t i = 0; i < items.size(); ++i) {
        const ItemDesign* const item = items[i].Items.empty() ? nullptr : items[i].Items[0].ItemDesign();
        if (!item || item->OurPrice == 0) continue;  // nothing that could be cheaper than usual
        offers.push_back(
            {item, prices[i], static_cast<double>(item->OurPrice - prices[i].Quantity()) / item->OurPrice});
    }
    return offers;
}

Fetched<std::vector<DailySaleItemModel>> DataController::FetchDailySaleItems(bool forceRefresh) {
    if (forceRefresh) _dailySaleItems.clear();
    if (_dailySaleItems.empty()) {
        const auto answer = co_await ListDailySales();
        if (!answer.IsSuccess) co_return std::nullopt;
        try {
            _dailySaleItems = OffersOf(*answer.Response);
        } catch (const Core::FormatError& error) {
            Core::LogError("The daily sale cannot be read: " + std::string(error.what()));
            co_return std::nullopt;
        }
    }
    co_return _dailySaleItems;
}

}  // namespace Orvane2
