#include "Orvane2/Session/DataController.h"

#include <fmt/format.h>

#include <algorithm>

#include "Orvane2/Session/Configuration.h"
#include "Orvane2/Session/ModelUpdateTracker.h"
#include "Orvane2/Session/Outside.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/Apis/LoginMessages.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/Models/Achievement.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Friend.h"
#include "SharedModel/Models/League.h"
#include "SharedModel/Models/Message.h"
#include "SharedModel/Models/ORVTask.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Setting.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/User/SharedUser.h"
#include "SharedModel/Models/UserMission.h"
#include "TenvoEngine/Controller/NotificationController.h"

namespace Orvane2 {

using namespace SharedModel;

DESCRIBE_COMPONENT(DataController, TenvoEngine::SingletonBase)
END

// ---- What login and the loading sequence bring ----

void DataController::PopulateFromLoginResponse(const LoginResponse& response) {
    JWT = response.Jwt;
    ClientLastLoginDate = response.LastLoginDate;
    Configuration::ServerEnv = response.ServerEnv.Value();
    TimeDiffInSeconds = (response.ServerDateTime - Core::Clock::UtcNow()).Ticks / TimeSpan::TicksPerSecond;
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

void DataController::PopulateCompleteUser(const GetCompleteCurrentUserResponse& response) {
    if (SharedModel::Ship* const ship = response.User ? response.User->Ship.get() : nullptr) {
        ship->UserTasks = ById(response.UserTasks);
        ship->UserMissions = ById(response.UserMissions);
        ship->UserAchievements = ById(response.UserAchievements);
        ship->SetNextStarSystemArrivalDate(ship->StarSystemArrivalDate);
    }
    PopulateUser(response.User);
    _session.Leagues = ById(response.UserLeagues);
}

void DataController::PopulateUser(std::shared_ptr<ORVUser> user) {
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

void DataController::UserImpactComesIn(const std::shared_ptr<ImpactedUserData>& changed,
                                       std::optional<bool> ignoreUserImpactedData) {
    if (!changed) return;
    if (_session.Ship && !ignoreUserImpactedData.value_or(false)) _session.Ship->UserImpactComesIn(*changed);
    if (changed->UpdatedMessages) UpdateOrCreateMessage(*changed->UpdatedMessages);
    if (changed->UserLeagues) Merge(_session.Leagues, *changed->UserLeagues, [](const auto&) {});
    if (!changed->UpdatedFriends) return;
    Merge(_session.Friends, *changed->UpdatedFriends, [](const FriendUserData& added) { added.RaiseVersion(); });
    if (auto* const bus = TenvoEngine::NotificationController::Instance())
        bus->SendNotification(TenvoEngine::NotificationType::FriendUpdate);
    Others().Badges->Refresh(Badges::NewFriendChatMsg);
    Others().Badges->Refresh(Badges::NewInviteFriends);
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
    if (added)
        Others().Notices->TellOfMails(fmt::format("You have new {} {}.", added, added > 1 ? "messages" : "message"));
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

void DataController::UpdateBattleStatus() const {
    for (const auto& side : OfflineMatchMakingResponse->BattleShipDetails)
        if (side->Ship) side->Ship->IsInBattle = true;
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

int DataController::GetTotalRoomsWithRootRoomDesignId(int roomDesignId) const {
    if (!_session.Ship) return 0;
    return static_cast<int>(std::ranges::count_if(Each(_session.Ship->Rooms), [&](const std::shared_ptr<Room>& room) {
        const RoomDesign* const design = room->RoomDesign();
        return design && design->RootRoomDesignId == roomDesignId;
    }));
}

bool DataController::HasTaskCompleted(int taskDesignId) const {
    return _session.Ship && std::ranges::any_of(_session.Ship->UserTasks, [&](const auto& entry) {
               return entry.second->TaskDesignId == taskDesignId && entry.second->TaskStatus > TaskStatus::OnGoing;
           });
}

}  // namespace Orvane2
