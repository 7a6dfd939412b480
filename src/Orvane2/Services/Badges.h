#pragma once
#include "Core/Enum.h"
#include "Orvane2/Services/Others.h"

namespace Orvane2 {

// What a marker on a button can tell of.
ENUM(BadgeType, None = 0, All = 1, RoomWeaponAvailable = 2, RoomDefenseAvailable = 3, RoomSupportAvailable = 4,
     RoomResourceAvailable = 5, RoomAvailableForAllCategory = 6, CollectableAchievement = 7, MissionAvailable = 8,
     NewInviteFriends = 9, NewFriendChatMsg = 10)

struct Badges {
    virtual ~Badges() = default;
    virtual void RefreshBadge(BadgeType type) {}  // something has happened that may change it
    // Whether the player has not looked at a model yet; by its GetModelHash().
    virtual bool IsNew(int modelHash) { return false; }
    virtual void AddHash(int modelHash) {}  // now they have

    template <class Models>
    bool HasNewUpdate(const Models& models) {
        for (const auto& model : models)
            if (IsNew(model->GetModelHash())) return true;
        return false;
    }
    template <class Models>
    void CheckNewUpdate(const Models& models) {
        for (const auto& model : models) AddHash(model->GetModelHash());
    }
};

}  // namespace Orvane2
