#include "Orvane2/Session/DataController.h"

#include <algorithm>

#include "Orvane2/Assets/OVStudioConfig.h"
#include "Orvane2/Services/Badges.h"
#include "Orvane2/Services/Notices.h"
#include "Orvane2/Session/Configuration.h"
#include "Orvane2/Session/ModelUpdateTracker.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/Apis/LoginMessages.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/DesignManagers/BattleManager.h"
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/Models/Achievement.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Friend.h"
#include "SharedModel/Models/Galaxy/UserStarSystem.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/League.h"
#include "SharedModel/Models/Message.h"
#include "SharedModel/Models/ORVTask.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Setting.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/User/SharedUser.h"
#include "SharedModel/Models/UserMission.h"
#include "TenvoEngine/Controller/NotificationController.h"

namespace Orvane2 {

using namespace SharedModel;

DESCRIBE_COMPONENT(DataController, TenvoEngine::SingletonBase)
END

// ---- What login and the loading sequence bring ----

void DataController::PopulateFromLoginResponse(const LoginResponse& response, DateTime asked) {
    JWT = response.Jwt;
    ClientLastLoginDate = response.LastLoginDate;
    Configuration::ServerEnv = response.ServerEnv.Value();
    // The server wrote its time when about half of the way was done, and later if it was busy. A clock that runs behind
    // does no harm, but one that runs ahead asks too early.
    constexpr double LongestWayBack = 0.2;
    const DateTime now = Core::Clock::UtcNow();
    const double wayBack = std::min((now - asked).TotalSeconds() / 2, LongestWayBack);
    TimeDiffInSeconds = (response.ServerDateTime - now).TotalSeconds() + wayBack;
}

void DataController::PopulateSettings(std::shared_ptr<Setting> settings) {
    _session.Settings = std::move(settings);
    IsDebug = _session.Settings && _session.Settings->IsDebug;
    Setting::OnSettingUpdateDelegate();
}

template <class T>
static OrderedMap<int, std::shared_ptr<T>> ById(const std::vector<std::shared_ptr<T>>& records) {
    OrderedMap<int, std::shared_ptr<T>> map;
    for (const std::shared_ptr<T>& record : records) map.Set(record->Id, record);
    return map;
}

// What the server would tell of the way from one state to the other. Records that are gone are named, too.
template <class T>
static ImpactMap<T> ChangesTo(const OrderedMap<int, std::shared_ptr<T>>& held,
                              OrderedMap<int, std::shared_ptr<T>> fresh) {
    for (const auto& [id, record] : held) {
        if (fresh.Contains(id)) continue;
        const auto gone = std::make_shared<T>();
        gone->Id = id;
        gone->ImpactActionType = ImpactActionType::Delete;
        fresh.Set(id, gone);
    }
    return std::make_shared<OrderedMap<int, std::shared_ptr<T>>>(std::move(fresh));
}

void DataController::PopulateCompleteUser(const GetCompleteCurrentUserResponse& response) {
    PopulateUser(response.User);
    if (SharedModel::Ship* const ship = _session.Ship.get()) {
        ImpactedUserData changes;
        changes.UpdatedUserTasks = ChangesTo(ship->UserTasks, ById(response.UserTasks));
        changes.UpdatedUserMissions = ChangesTo(ship->UserMissions, ById(response.UserMissions));
        changes.UpdatedAchievements = ChangesTo(ship->UserAchievements, ById(response.UserAchievements));
        ship->UserImpactComesIn(changes);
        ship->SetNextStarSystemArrivalDate(ship->StarSystemArrivalDate);
    }
    _session.Leagues = ById(response.UserLeagues);
    OpenBattleId = response.OpenBattleId;
}

void DataController::TakeOver(const std::shared_ptr<ORVUser>& user) {
    const SharedModel::Ship &held = *_session.Ship, &fresh = *user->Ship;
    const auto changes = [](const auto& before, const auto& now) {
        return ChangesTo(ById(Each(before)), ById(Each(now)));
    };
    ImpactedUserData all;
    all.UpdatedRooms = changes(held.Rooms, fresh.Rooms);
    all.UpdatedItems = changes(held.Items, fresh.Items);
    all.UpdatedCharacters = changes(held.Characters, fresh.Characters);
    all.UpdatedShipLayouts = changes(held.ShipLayouts, fresh.ShipLayouts);
    all.UpdatedResearches = changes(held.Researches, fresh.Researches);
    all.UpdatedUserStarSystems =
        std::make_shared<OrderedMap<int, std::shared_ptr<UserStarSystem>>>(ById(Each(fresh.UserStarSystems)));
    all.UpdatedShips = std::make_shared<OrderedMap<int, std::shared_ptr<SharedModel::Ship>>>();
    all.UpdatedShips->Set(fresh.Id, user->Ship);
    all.UpdatedUsers = std::make_shared<OrderedMap<int, std::shared_ptr<ORVUser>>>();
    all.UpdatedUsers->Set(user->Id, user);
    _session.Ship->UserImpactComesIn(all);
}

void DataController::PopulateUser(std::shared_ptr<ORVUser> user) {
    ShowHeldBack();
    const bool isKnown =
        _session.Ship && user && user->Ship && user->Id == _session.User->Id && user->Ship->Id == _session.Ship->Id;
    if (isKnown) return TakeOver(user);
    _session.User = std::move(user);
    _session.Ship = _session.User ? _session.User->Ship : nullptr;
    if (!_session.Ship) return;
    _session.Ship->User = _session.User.get();
    _session.Resources.emplace(_session.Ship);
    for (const std::shared_ptr<Character>& character : Each(_session.Ship->Characters))
        if (character->IsOwnedByPlayer()) character->Design().SetIsOwnedByUser();
}

void DataController::ClearUserData() {
    JWT = nullptr;
    _session = {};
    ChangesUnderWay.clear();  // nobody learns any more what became of them
}

// ---- Changed records ----

void DataController::UserImpactComesIn(const ApiResponseBase& response) {
    UserImpactComesIn(response.ImpactedUserData, response.IgnoreUserImpactedData);
}

// Stored records keep their identity. Tells `added` of each that is new.
template <class T, class Added>
static void Merge(OrderedMap<int, std::shared_ptr<T>>& held, const OrderedMap<int, std::shared_ptr<T>>& changes,
                  Added added) {
    for (const auto& [id, change] : changes) {
        if (change->ImpactActionType == ImpactActionType::Delete) {
            held.Erase(id);
        } else if (const std::shared_ptr<T> known = held.Get(id)) {
            known->CopyFrom(change.get());
        } else {
            held.Set(id, change);
            added(*change);
        }
    }
}

// Most answers tell of none.
static bool HasAny(const ImpactedUserData& changed) {
    return std::ranges::any_of(ImpactedUserData::Type().Members(), [&](const Core::Member& member) {
        return !member.Type->IsDefault(member.In(&changed));
    });
}

void DataController::ShowHeldBack() { UserImpactComesIn(std::exchange(_session.HeldBack, nullptr), false); }

void DataController::UserImpactComesIn(const std::shared_ptr<ImpactedUserData>& changed,
                                       std::optional<bool> ignoreUserImpactedData) {
    if (!changed || !HasAny(*changed)) return;
    ShowHeldBack();
    if (_session.Ship && !ignoreUserImpactedData.value_or(false)) _session.Ship->UserImpactComesIn(*changed);
    if (changed->UpdatedMessages) UpdateOrCreateMessage(*changed->UpdatedMessages);
    if (changed->UserLeagues) Merge(_session.Leagues, *changed->UserLeagues, [](const auto&) {});
    if (!changed->UpdatedFriends) return;
    Merge(_session.Friends, *changed->UpdatedFriends, [](const FriendUserData& added) { added.RaiseVersion(); });
    if (auto* const bus = TenvoEngine::NotificationController::Instance())
        bus->SendNotification(TenvoEngine::NotificationType::FriendUpdate);
    Others().Badges->RefreshBadge(BadgeType::NewFriendChatMsg);
    Others().Badges->RefreshBadge(BadgeType::NewInviteFriends);
}

void DataController::UpdateOrCreateMessage(const OrderedMap<int, std::shared_ptr<Message>>& changes) {
    std::vector<std::shared_ptr<Message>>& mails = _session.Messages;
    int added = 0;
    for (const auto& [id, change] : changes) {
        const auto found = std::ranges::find(mails, id, &Message::Id);
        if (change->ImpactActionType == ImpactActionType::Delete) {
            if (found != mails.end()) mails.erase(found);
        } else if (found != mails.end()) {
            const std::shared_ptr<Message> known = *found;
            known->CopyFrom(change.get());
        } else {
            mails.push_back(change);
            change->RaiseVersion();
            ++added;
        }
    }
    if (added) Others().Notices->TellOfMails(added);
}

// What views show is drawn anew once the work of the frame is done.
void DataController::LateUpdate() { ModelUpdateTracker::RunPending(); }

// ---- Ships ----

void DataController::AddBattleShips(const std::vector<std::shared_ptr<SharedModel::Ship>>& ships) {
    for (const auto& ship : ships) _session.BattleShips.Set(ship->Id, ship);
}

std::shared_ptr<SharedModel::Ship> DataController::GetShip(int shipId) const {
    if (!_session.Ship || _session.Ship->Id == shipId) return _session.Ship;
    return _session.BattleShips.Get(shipId);
}

bool DataController::PrepareBattle(std::shared_ptr<SharedModel::OfflineMatchMakingResponse> battle,
                                   BattleSceneMode mode) {
    const auto canFight = [](const auto& side) { return !side->Ship || side->Ship->ShipDesign(); };
    if (!std::ranges::all_of(battle->BattleShipDetails, canFight)) return false;
    for (const auto& side : battle->BattleShipDetails) {
        if (!side->Ship) continue;
        side->Ship->IsInBattle = true;
        AddBattleShips({side->Ship});
    }
    BattleManager::CurrentBattleSceneMode = mode;
    BattleManager::IsOnlinePVP =
        mode == BattleSceneMode::BattlePvP && battle->Battle->BattleType == BattleType::OnlinePVP;
    OfflineMatchMakingResponse = std::move(battle);
    return true;
}

// ---- Questions ----

std::shared_ptr<UserLeague> DataController::UserLeague() const {
    for (const auto& [id, league] : _session.Leagues)
        if (_session.User && league->UserId == _session.User->Id && !league->IsFinalized) return league;
    return nullptr;
}

FriendUserData* DataController::GetFriendUserData(int userId) const {
    for (const auto& [id, known] : _session.Friends)
        if (known->Friend && known->Friend->FriendUserId == userId) return known.get();
    return nullptr;
}

UserMission* DataController::GetUserMissionByMissionDesignId(int missionDesignId) const {
    if (!_session.Ship) return nullptr;
    for (const auto& [id, mission] : _session.Ship->UserMissions)
        if (mission->MissionDesignId == missionDesignId) return mission.get();
    return nullptr;
}

const OVStudioConfig& DataController::StudioConfig() { return ConfigAsset<OVStudioConfig>(); }

int DataController::GetTotalRoomsWithRootRoomDesignId(int roomDesignId) const {
    return _session.Ship ? _session.Ship->CountRoomsByRootRoomDesignAndLevel(roomDesignId, 0, true) : 0;
}

bool DataController::HasTaskCompleted(int taskDesignId) const {
    return _session.Ship && std::ranges::any_of(_session.Ship->UserTasks, [&](const auto& entry) {
               return entry.second->TaskDesignId == taskDesignId && entry.second->TaskStatus > TaskStatus::OnGoing;
           });
}

}  // namespace Orvane2
