#pragma once
#include <map>

#include "Engine/Routine.h"
#include "Orvane2/Session/UserResourcesTracker.h"
#include "SharedModel/Apis/ApiBase.h"
#include "SharedModel/DesignBaseModel.h"
#include "SharedModel/Models/ParseObject.h"
#include "TenvoEngine/Controller/SingletonBehaviour.h"

namespace SharedModel {
struct Battle;
struct FriendUserData;
struct GetCompleteCurrentUserResponse;
struct ItemDesign;
struct LeaderboardUserData;
struct LeagueSeason;
struct ListDailySalesResponse;
struct LoginResponse;
struct Message;
struct OfflineMatchMakingResponse;
struct ORVUser;
struct Setting;
struct UserLeague;
struct UserMission;
enum class BattleSceneMode : int;
enum class ItemCategoryDesignType : int;
enum class LeaderBoardType : int;
}  // namespace SharedModel

namespace Orvane2 {

struct OVStudioConfig;

struct DailySaleItemModel {
    const SharedModel::ItemDesign* SaleItemDesign = nullptr;
    SharedModel::ParseObject SaleItemCost;
    double SalePercentage = 0;  // how much of the usual price is taken off: 0.25 is a quarter
};

// What the client knows of the signed-in player. Every answer of the server is merged into it, in place: a record keeps
// its identity, so whoever shows it sees the new values.
class DataController : public TenvoEngine::SingletonBehaviour<DataController> {
public:
    SharedModel::Text JWT = "";    // of the session; never in a log
    double TimeDiffInSeconds = 0;  // to add to the device's time to get the server's
    bool IsDebug = false;
    SharedModel::DateTime ClientLastLoginDate;

    const std::shared_ptr<SharedModel::ORVUser>& User() const { return _session.User; }
    const std::shared_ptr<SharedModel::Ship>& Ship() const { return _session.Ship; }
    const std::shared_ptr<SharedModel::Setting>& CurrentSettings() const { return _session.Settings; }
    Orvane2::UserResourcesTracker* UserResourcesTracker() {
        return _session.Resources ? &*_session.Resources : nullptr;
    }
    const std::vector<std::shared_ptr<SharedModel::Message>>& AllMails() const { return _session.Messages; }
    const SharedModel::OrderedMap<int, std::shared_ptr<SharedModel::FriendUserData>>& Friends() const {
        return _session.Friends;
    }
    std::shared_ptr<SharedModel::UserLeague> UserLeague() const;

    // ---- What login and the loading sequence bring ----
    // `asked` is the device's time at which the request went out.
    void PopulateFromLoginResponse(const SharedModel::LoginResponse& response, SharedModel::DateTime asked);
    void PopulateSettings(std::shared_ptr<SharedModel::Setting> settings);
    void PopulateCompleteUser(const SharedModel::GetCompleteCurrentUserResponse& response);
    // The player who is held already only takes over what has changed.
    void PopulateUser(std::shared_ptr<SharedModel::ORVUser> user);
    void ClearUserData();  // with everything that belongs to the account

    // ---- Changed records ----
    void UserImpactComesIn(const SharedModel::ApiResponseBase& response);
    // A response may ask to leave the ship as it is; mails, leagues and friends are taken over all the same.
    void UserImpactComesIn(const std::shared_ptr<SharedModel::ImpactedUserData>& changed,
                           std::optional<bool> ignoreUserImpactedData);
    // What a story changes shows once the player has read why, or right before anything newer is taken over.
    void HoldBack(std::shared_ptr<SharedModel::ImpactedUserData> changed) { _session.HeldBack = std::move(changed); }
    void ShowHeldBack();

    // ---- Ships and battles ----
    void AddBattleShips(const std::vector<std::shared_ptr<SharedModel::Ship>>& ships);
    void ClearBattleShips() { _session.BattleShips.clear(); }
    std::shared_ptr<SharedModel::Ship> GetShip(int shipId) const;
    // What match-making and missions leave for the battle scene that they load.
    std::shared_ptr<SharedModel::OfflineMatchMakingResponse> OfflineMatchMakingResponse, GroundBattleResponse;
    // The ships of a battle that is fought, now or once more, are in battle from now on. False where this game does not
    // know one of their hulls: the host may have newer ones.
    bool PrepareBattle(std::shared_ptr<SharedModel::OfflineMatchMakingResponse> battle,
                       SharedModel::BattleSceneMode mode);
    inline static std::map<int, int> ChangesUnderWay;  // that the player has made on the ship, by the ids of the rooms
    std::optional<int> OpenBattleId;                   // that the player has left, and whose end they have not seen

    // ---- What screens ask for again and again (CachedAnswers.cpp) ----
    // The server is asked once, and again when a refresh is forced. Nothing comes when it fails; the player was told.
    template <class T>
    using Fetched = Engine::Operation<std::optional<T>>;
    template <class T>
    using Records = std::vector<std::shared_ptr<T>>;

    Fetched<Records<SharedModel::Message>> QueryAllMails(bool forceRefresh = false);
    Fetched<Records<SharedModel::FriendUserData>> FetchUserFriendData(bool forceRefresh = false);
    Fetched<Records<SharedModel::Battle>> QueryBattleHistory(bool forceRefresh = false);
    // Those that a player joins by playing.
    Fetched<Records<SharedModel::LeagueSeason>> FetchActiveLeagueSeasons(bool forceRefresh = false);
    Fetched<std::shared_ptr<SharedModel::LeagueSeason>> GetLeagueSeasonAsync(
        int seasonId);  // null for one that is not active
    Fetched<std::shared_ptr<SharedModel::LeaderboardUserData>> GetCurrentUserRank(SharedModel::LeaderBoardType type,
                                                                                  int argument,
                                                                                  bool forceRefresh = false);
    // With what else was fetched of that board at the same time.
    Fetched<Records<SharedModel::LeaderboardUserData>> GetOtherUserRanks(SharedModel::LeaderBoardType type,
                                                                         int fromRank, int toRank, int argument,
                                                                         bool forceRefresh = false);
    // What is for sale, the rarest first, and of the same rarity the cheapest.
    Fetched<Records<SharedModel::ItemDesign>> FetchShopItems(SharedModel::ItemCategoryDesignType category,
                                                             bool forceRefresh = false);
    Fetched<std::vector<DailySaleItemModel>> FetchDailySaleItems(bool forceRefresh = false);

    // ---- Questions ----
    static const OVStudioConfig& StudioConfig();
    SharedModel::FriendUserData* GetFriendUserData(int userId) const;
    SharedModel::UserMission* GetUserMissionByMissionDesignId(int missionDesignId) const;
    int GetTotalRoomsWithRootRoomDesignId(int roomDesignId) const;
    bool HasTaskCompleted(int taskDesignId) const;

    void LateUpdate() override;
    COMPONENT

private:
    void TakeOver(const std::shared_ptr<SharedModel::ORVUser>& user);
    void UpdateOrCreateMessage(const SharedModel::OrderedMap<int, std::shared_ptr<SharedModel::Message>>& changes);

    // Goes with the session.
    struct Session {
        std::shared_ptr<SharedModel::Setting> Settings;
        std::shared_ptr<SharedModel::ORVUser> User;
        std::shared_ptr<SharedModel::Ship> Ship;
        std::optional<Orvane2::UserResourcesTracker> Resources;
        SharedModel::OrderedMap<int, std::shared_ptr<SharedModel::FriendUserData>> Friends;  // by the link's id
        SharedModel::OrderedMap<int, std::shared_ptr<SharedModel::UserLeague>> Leagues;      // by their own ids
        std::vector<std::shared_ptr<SharedModel::Message>> Messages;
        std::shared_ptr<SharedModel::ImpactedUserData> HeldBack;
        SharedModel::OrderedMap<int, std::shared_ptr<SharedModel::Ship>> BattleShips;

        bool HasMessages = false, HasFriends = false;  // all of them, and not only those that came since
        std::optional<Records<SharedModel::Battle>> BattleHistory;
        Records<SharedModel::LeagueSeason> ActiveLeagueSeasons;
        using Board = std::pair<SharedModel::LeaderBoardType, int>;
        std::map<Board, std::shared_ptr<SharedModel::LeaderboardUserData>> OwnRanks;
        std::map<Board, Records<SharedModel::LeaderboardUserData>> OtherRanks;
    };
    Session _session;
    // The same for everybody.
    std::map<SharedModel::ItemCategoryDesignType, Records<SharedModel::ItemDesign>> _shopItems;
    std::vector<DailySaleItemModel> _dailySaleItems;
};

// The signed-in player, and their ship: everywhere behind the loading scene.
inline SharedModel::ORVUser& Player() { return *DataController::Instance()->User(); }
inline SharedModel::Ship& PlayersShip() { return *DataController::Instance()->Ship(); }

}  // namespace Orvane2
