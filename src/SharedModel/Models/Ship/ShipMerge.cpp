#include "SharedModel/Models/Ship/ShipMerge.h"

#include <algorithm>

#include "SharedModel/Apis/ApiBase.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Achievement.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Galaxy/UserStarSystem.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ORVTask.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/UserMission.h"

namespace SharedModel {

namespace {

enum class Outcome { Removed, Updated, Added };

bool IsDeleted(const auto& change) { return change.ImpactActionType == ImpactActionType::Delete; }

// Tells `then` what became of each change, with the ship's own record and the one that came in. Whoever watches a
// record may change the list meanwhile, so no iterator lives on.
template <class T, class Then>
void MergeList(List<T>& list, const ChangedRecords<T>& changes, Then then) {
    if (!list) list = MakeList<T>();
    for (const auto& [id, change] : changes) {
        if (!change) continue;
        const auto found = std::ranges::find(*list, id, &T::Id);
        const std::shared_ptr<T> held = found == list->end() ? nullptr : *found;
        if (IsDeleted(*change)) {
            if (!held) continue;
            list->erase(found);
            then(Outcome::Removed, held, change);
        } else if (held) {
            held->CopyFrom(change.get());
            then(Outcome::Updated, held, change);
        } else {
            list->push_back(change);
            change->RaiseVersion();
            then(Outcome::Added, change, change);
        }
    }
}

// These are known by their own ids, whatever the key under which they came.
template <class T>
void MergeMap(ChangedRecords<T>& map, const ChangedRecords<T>& changes) {
    for (const auto& [key, change] : changes) {
        if (!change) continue;
        if (IsDeleted(*change)) {
            map.Erase(change->Id);
        } else if (const std::shared_ptr<T> held = map.Get(change->Id)) {
            held->CopyFrom(change.get());
        } else {
            map.Set(change->Id, change);
            change->RaiseVersion();
        }
    }
}

// By star system: an order makes records on both sides, and only the server's have ids.
void MergeStarSystems(List<UserStarSystem>& list, const ChangedRecords<UserStarSystem>& changes) {
    if (!list) list = MakeList<UserStarSystem>();
    for (const auto& [id, change] : changes) {
        if (!change) continue;
        const auto held = std::ranges::find(*list, change->StarSystemId, &UserStarSystem::StarSystemId);
        if (held != list->end()) (*held)->CopyFrom(change.get());
        else list->push_back(change);
    }
}

void Notify(std::string_view notification, std::shared_ptr<const Item> item) {
    Services().Notifier->Send(notification, std::move(item));
}

}  // namespace

void ShipMerge::UserImpactComesIn(const ApiResponseBase& response) {
    if (response.IgnoreUserImpactedData.value_or(false) || !response.ImpactedUserData) return;
    UserImpactComesIn(*response.ImpactedUserData);
}

// Rooms come before their places, so that a new room exists when its place arrives.
void ShipMerge::UserImpactComesIn(const ImpactedUserData& changes) {
    if (changes.UpdatedRooms) UpdateOrCreateUserRooms(*changes.UpdatedRooms);
    if (changes.UpdatedItems) UpdateOrCreateUserItems(*changes.UpdatedItems);
    if (changes.UpdatedCharacters) UpdateOrCreateUserCharacter(*changes.UpdatedCharacters);
    if (changes.UpdatedRoomLayouts) UpdateOrCreateRoomLayout(*changes.UpdatedRoomLayouts);
    if (changes.UpdatedShipLayouts) UpdateOrCreateShipLayout(*changes.UpdatedShipLayouts);
    if (changes.UpdatedUserTasks) UpdateOrCreateUserTasks(*changes.UpdatedUserTasks);
    if (changes.UpdatedUserMissions) {
        UpdateOrCreateUserMissions(*changes.UpdatedUserMissions);
        Notify("UserMissionDataUpdate", nullptr);
    }
    if (changes.UpdatedResearches) UpdateOrCreateUserResearches(*changes.UpdatedResearches);
    if (changes.UpdatedUserStarSystems) {
        MergeStarSystems(Self().UserStarSystems, *changes.UpdatedUserStarSystems);
        Self().RaiseVersion();
    }
    if (changes.UpdatedShips) UpdateOrCreateUserShips(*changes.UpdatedShips);
    if (changes.UpdatedUsers) UpdateOrCreateUsers(*changes.UpdatedUsers);
    if (changes.RewardObject) Services().Alerts->Reward(*changes.RewardObject, "Receive rewards");
    if (changes.UpdatedAchievements) UpdateOrCreateUserAchievement(*changes.UpdatedAchievements);
}

void ShipMerge::UpdateOrCreateUserRooms(const ChangedRecords<Room>& changes) {
    MergeList(Self().Rooms, changes, [](Outcome outcome, const auto& room, const auto&) {
        if (outcome == Outcome::Updated) room->RaiseVersion();
    });
    Self().RaiseVersion();
}

void ShipMerge::UpdateOrCreateUserItems(const ChangedRecords<Item>& changes) {
    MergeList(Self().Items, changes, [this](Outcome outcome, const auto& item, const auto& change) {
        switch (outcome) {
            case Outcome::Removed:
                for (const auto& character : Each(Self().Characters)) std::erase(character->Items, item.get());
                return Notify("ItemRemoved", item);
            case Outcome::Updated: return Notify("CurrentItemUpdated", change);
            case Outcome::Added: return Notify("NewItemAdded", item);
        }
    });
    Self().RaiseVersion();
}

void ShipMerge::UpdateOrCreateUserCharacter(const ChangedRecords<Character>& changes) {
    MergeList(Self().Characters, changes, [](Outcome outcome, const auto& character, const auto&) {
        if (outcome == Outcome::Added && character->IsOwnedByPlayer()) character->Design().SetIsOwnedByUser();
    });
    Self().RaiseVersion();
}

void ShipMerge::UpdateOrCreateShipLayout(const ChangedRecords<ShipLayout>& changes) {
    MergeList(Self().ShipLayouts, changes, [this](Outcome outcome, const auto& layout, const auto&) {
        if (outcome != Outcome::Removed && layout->ShipLayoutType == ShipLayoutType::ACTIVE)
            Self().SetActiveLayout(layout);
    });
    Self().RaiseVersion();
}

void ShipMerge::UpdateOrCreateUserResearches(const ChangedRecords<Research>& changes) {
    MergeList(Self().Researches, changes, [](Outcome outcome, const auto& research, const auto&) {
        if (outcome == Outcome::Updated) research->RaiseVersion();
        if (outcome == Outcome::Added && research->ResearchDesign()) research->ResearchDesign()->RaiseVersion();
    });
    Self().RaiseVersion();
}

void ShipMerge::UpdateOrCreateRoomLayout(const ChangedRecords<RoomLayout>& changes) {
    const std::shared_ptr<ShipLayout> active = Self().ActiveLayout();
    for (const auto& [roomId, change] : changes) {
        if (!change || !active || Services().Client->AwaitsLaterChanges(roomId)) continue;
        const std::shared_ptr<RoomLayout> held = active->RoomLayouts().Get(roomId);
        // A room in the inventory has a place below 0.
        const bool isPlaced = !IsDeleted(*change) && change->Column >= 0 && change->Row >= 0;
        if (!isPlaced) active->RoomLayouts().Erase(roomId);
        else if (held) held->CopyFrom(change.get());
        else active->RoomLayouts().Set(roomId, change);

        for (const ItemLayout& layout : change->ItemLayouts) {
            const auto& items = Each(Self().Items);
            const auto item = std::ranges::find(items, layout.Id, &Item::Id);
            if (item != items.end()) Notify("CurrentItemUpdated", *item);
        }
    }
    Self().RaiseVersion();
}

void ShipMerge::UpdateOrCreateUserTasks(const ChangedRecords<ORVTask>& changes) {
    MergeMap(Self().UserTasks, changes);
    Self().RaiseVersion();
}

void ShipMerge::UpdateOrCreateUserMissions(const ChangedRecords<UserMission>& changes) {
    MergeMap(Self().UserMissions, changes);
    ORVUser* const user = Self().User;
    for (const auto& [key, mission] : changes)
        if (user && mission && !IsDeleted(*mission) && mission->IsFinished &&
            user->TryMarkMissionAsFinished(mission->MissionDesignId))
            user->RaiseVersion();
    Self().RaiseVersion();
}

void ShipMerge::UpdateOrCreateUserAchievement(const ChangedRecords<Achievement>& changes) {
    MergeMap(Self().UserAchievements, changes);
    Self().RaiseVersion();
}

void ShipMerge::UpdateOrCreateUserShips(const ChangedRecords<Ship>& changes) {
    if (!Self().User || !Self().User->Ship) return;
    const std::shared_ptr<Ship> ship = Self().User->Ship, change = changes.Get(ship->Id);
    if (!change) return;
    ship->CopyFrom(change.get());
    Self().RaiseVersion();
}

void ShipMerge::UpdateOrCreateUsers(const ChangedRecords<ORVUser>& changes) {
    ORVUser* const user = Self().User;
    const std::shared_ptr<ORVUser> change = user ? changes.Get(user->Id) : nullptr;
    if (!change) return;
    user->CopyFrom(change.get());
    Self().RaiseVersion();
}

}  // namespace SharedModel
