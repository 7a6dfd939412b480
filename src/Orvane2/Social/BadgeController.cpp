#include "Orvane2/Social/BadgeController.h"

#include <algorithm>

#include "Core/Random.h"
#include "Engine/Canvas/Widgets.h"
#include "Orvane2/Session/ConnectionController.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/DesignManagers/MissionDesignManager.h"
#include "SharedModel/Helpers/ExpressionHelper.h"
#include "SharedModel/Helpers/KeyOfPlayer.h"
#include "SharedModel/Models/Achievement.h"
#include "SharedModel/Models/Designs/AchievementDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/RoomDesignPurchase.h"
#include "SharedModel/Models/Friend.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/User/SharedUser.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {

using SharedModel::FriendType, SharedModel::FriendUserData, SharedModel::RoomDesignPurchase;
using State = BadgeController::State;

DESCRIBE_COMPONENT(BadgeController, TenvoEngine::SingletonBase)
    MEMBERS(PeriodicRefreshTime)
END

DESCRIBE_COMPONENT(ModelHashStorage, TenvoEngine::SingletonBase)
    MEMBERS(cacheWriteInterval)
END

DESCRIBE_COMPONENT(BadgeListener, Engine::Component)
    MEMBERS(meetTypes, badgeImage, badgeNewLabel, badgeUIController)
END

// ---- What waits ----

// Of each kind of room that the player may build now, whatever they have.
static State RoomsOf(BadgeType type) {
    const int category = static_cast<int>(type) - static_cast<int>(BadgeType::RoomWeaponAvailable);
    const std::shared_ptr<SharedModel::ORVUser>& user = DataController::Instance()->User();
    const int level = PlayersShip().ShipLevel();
    std::set<const SharedModel::RoomDesign*> rooms;
    for (const RoomDesignPurchase* const offer : RoomDesignPurchase::AllDesignsList()) {
        const SharedModel::RoomDesign* const design = offer->RoomDesign();
        const bool isAsked = design && (type == BadgeType::RoomAvailableForAllCategory ||
                                        static_cast<int>(design->CategoryType) == category);
        if (isAsked && !rooms.contains(design) && std::max(offer->Level, design->MinShipLevel) <= level &&
            offer->IsFor(user.get()) &&
            SharedModel::ExpressionHelper::EvaluateExpression(*user, offer->RequirementString.Value()) &&
            design->RequirementsMet())
            rooms.insert(design);
    }
    return {static_cast<int>(rooms.size()), Others().Badges->HasNewUpdate(rooms)};
}

static State Achievements() {
    return {static_cast<int>(std::ranges::count_if(PlayersShip().UserAchievements, [](const auto& entry) {
        const auto* const design = entry.second->AchievementDesign();
        return entry.second->IsCollectable() && design && design->IsAvailable();
    }))};
}

static State Missions() {
    const SharedModel::Ship& ship = PlayersShip();
    if (ship.IsTravelling() || ship.ShipLevel() < 2) return {};
    const auto missions = SharedModel::MissionDesignManager::GetMissionDesignByStarSystemId(ship.StarSystemId);
    return {static_cast<int>(missions.size()), !missions.empty()};
}

void BadgeController::RefreshBadge(BadgeType type) {
    if (!DataController::Instance()->Ship()) return;
    switch (type) {
        case BadgeType::None:
        case BadgeType::All: return;
        case BadgeType::CollectableAchievement: return Set(type, Achievements());
        case BadgeType::MissionAvailable: return Set(type, Missions());
        case BadgeType::NewInviteFriends:
        case BadgeType::NewFriendChatMsg: RefreshFriends(type); return;
        default: return Set(type, RoomsOf(type));
    }
}

// A request counts until the player has seen it in the list.
Engine::Routine BadgeController::RefreshFriends(BadgeType type) {
    const auto friends = co_await DataController::Instance()->FetchUserFriendData();
    if (!friends) co_return;
    State waits;
    for (const auto& entry : *friends) {
        const bool isLetters = type == BadgeType::NewFriendChatMsg;
        if (isLetters && entry->Friend->FriendType == FriendType::Friend) waits.Count += entry->Friend->UnreadMessages;
        if (!isLetters && entry->Friend->FriendType == FriendType::Approval)
            waits.Count += IsNew(entry->GetModelHash());
    }
    waits.IsNew = type == BadgeType::NewInviteFriends && waits.Count > 0;
    Set(type, waits);
}

// ---- Who is told ----

void BadgeController::SingletonAwake() { Others().Badges = {std::shared_ptr<void>(), this}; }

void BadgeController::OnDestroy() {
    if (Others().Badges.get() == this) Others().Badges = std::make_shared<Badges>();
}

void BadgeController::RegisterBadge(BadgeListener& listener) {
    _listeners.push_back(&listener);
    if (!listener.meetTypes.empty()) RefreshBadge(listener.meetTypes.front());
}

static auto Tells(BadgeType type) {
    return [type](const Engine::Handle<BadgeListener>& listener) {
        return listener && std::ranges::find(listener->meetTypes, type) != listener->meetTypes.end();
    };
}

SharedModel::OrderedMap<BadgeType, State>& BadgeController::Now() {
    const auto& user = DataController::Instance()->User();
    if (user && std::exchange(_userId, user->Id) != user->Id) _states.clear();
    return _states;
}

void BadgeController::Set(BadgeType type, State state) {
    if (std::exchange(Now()[type], state) == state) return;
    for (const auto& listener : std::vector(_listeners))
        if (Tells(type)(listener)) listener->UpdateBadge();
}

// One kind after the other: some look through much.
Engine::Routine BadgeController::KeepFresh() {
    while (true) {
        co_await Engine::Wait(PeriodicRefreshTime);
        if (ConnectionController::Instance()->CurrentState != ConnectionState::Ready) continue;
        for (const BadgeType type : Core::EnumValues<BadgeType>()) {
            co_await Engine::Wait(1 + (PeriodicRefreshTime - 1) * Core::Random::Any().NextDouble());
            if (std::ranges::any_of(_listeners, Tells(type))) RefreshBadge(type);
        }
    }
}

void BadgeListener::OnWake() {
    if (auto* const button = Object().GetInParents<Engine::Button>())
        button->Clicked.Add([mark = Engine::Handle<BadgeListener>(this)] {
            if (mark) mark->BadgeClicked();
        });
}

void BadgeListener::OnEnable() {
    if (auto* const badges = BadgeController::Instance()) badges->RegisterBadge(*this);
    UpdateBadge();
}

void BadgeListener::OnDisable() {
    if (auto* const badges = BadgeController::Instance()) badges->DeRegisterBadge(*this);
}

void BadgeListener::UpdateBadge() {
    State all;
    if (auto* const badges = BadgeController::Instance())
        for (const BadgeType type : meetTypes) {
            const State state = badges->StateOf(type);
            all.Count += state.Count;
            all.IsNew |= state.IsNew;
        }
    if (badgeImage) badgeImage->SetActive(all.Count > 0);
    if (badgeNewLabel) badgeNewLabel->SetActive(all.IsNew);
    if (badgeUIController)
        badgeUIController->UpdateUIState(all.Count ? TenvoEngine::UIStateType::Highlight
                                                   : TenvoEngine::UIStateType::Normal);
}

void BadgeListener::BadgeClicked() {
    for (const BadgeType type : meetTypes) Others().Badges->RefreshBadge(type);
}

// ---- What was seen ----

static constexpr const char* SeenModels = "ModelHashStorage";

// Before the game has begun, and while it ends, nothing is new.
bool BadgeController::IsNew(int modelHash) {
    auto* const seen = ModelHashStorage::Instance();
    return seen && !seen->IsHashExist(modelHash);
}
void BadgeController::AddHash(int modelHash) {
    if (auto* const seen = ModelHashStorage::Instance()) seen->AddHash(modelHash);
}

void ModelHashStorage::Load() {
    const auto& user = DataController::Instance()->User();
    if (!user || user->Id == _userId) return;
    Store();
    _userId = user->Id;
    _key = SharedModel::KeyOfPlayer(SeenModels);
    Engine::Storage& saves = TenvoEngine::SaveManager::Saves();
    // Once, all players of a device had them together: they are those of the first who comes.
    const bool isKnown = saves.Contains(_key);
    _modelHashes = saves.Get<std::set<int>>(isKnown ? _key : SeenModels);
    _writeToCache = !isKnown;
    if (!isKnown) Store(), saves.Remove(SeenModels);
}

void ModelHashStorage::Store() {
    if (std::exchange(_writeToCache, false))
        TenvoEngine::SaveManager::Saves().SetText(_key, Core::ToJson(_modelHashes));
}

void ModelHashStorage::Clean() {
    Load();
    _modelHashes.clear();
    _writeToCache = true;
    Store();
}

Engine::Routine ModelHashStorage::KeepStored() {
    while (true) {
        co_await Engine::Wait(cacheWriteInterval);
        Store();
    }
}

}  // namespace Orvane2
