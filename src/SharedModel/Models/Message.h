#pragma once
#include "SharedModel/Models/StringParseObject.h"

namespace SharedModel {

ENUM(MessageType, Public = 0, Private = 1, System = 2, AllianceSystem = 3, Moments = 4, Market = 5, Catalog = 6,
     Battle = 7, Tournament = 8, Mission = 9, Task = 10, Global = 11, AllianceChat = 12, UserStarSystemLocation = 13)
ENUM(ActivityType, None = 0, Replay = 1, Application = 2, Joined = 3, MembershipChanged = 4, Invited = 5, Donated = 6,
     Reward = 7, RewardCollected = 8, DeviceLogin = 9, MarketListed = 10, MarketSold = 11, MarketExpired = 12,
     RewardPending = 13, Unfriended = 14, BattleMatched = 15, BattleLoadProgress = 16, AllianceSettingsUpdated = 17,
     AllianceQualified = 18, Actioned = 19, ModelUpdate = 20, FriendRequestDecline = 21, FriendRequestAccept = 22,
     AllianceAnnouncement = 23, ReloadUserData = 24, FriendRequestCancel = 25, Gift = 26)
ENUM(ChannelType, Public = 0, User = 1, Alliance = 2, System = 3, Lobby = 4)

// A chat line, a mail, or a notice of the system or the fleet, with the things attached to it.
struct Message : BaseModel {
    int UserId = 0;  // the sender
    Text MessageValue = "";
    DateTime MessageDate = Core::Clock::RecordTime();
    Text UserName = "";
    SharedModel::MessageType MessageType = SharedModel::MessageType::Public;
    std::optional<int> TargetId;  // the addressee
    SharedModel::ActivityType ActivityType = SharedModel::ActivityType::None;
    Text ActivityArgument = "";  // a reward text where the activity carries things
    std::optional<int> SaleId;
    Text Argument;
    Text ChannelName;
    bool IsArchived = false;
    Text Sound;

    bool IsRewardClaimed() const { return ActivityType == SharedModel::ActivityType::RewardCollected; }
    bool CarryingItemsArgumentActivity() const;
    // What ActivityArgument and then Argument tell of, as first read.
    const ParseObjectList& MessageItems() const;
    // By it the device remembers which messages its player has seen.
    int GetModelHash() const;
    RECORD

    // ---- Named, but read by nobody ----
    // The same entries; those that are no items are null.
    std::vector<const BaseParseObject*> MailItemModels() const;

private:
    mutable std::optional<ParseObjectList> _messageItems;
};

struct Channel : BaseModel {
    SharedModel::ChannelType ChannelType = SharedModel::ChannelType::Public;
    Text LanguageKey = "";
    Text ChannelKey = "";
    DateTime LastUpdatedAt = Core::Clock::RecordTime();

    RECORD

    // ---- Named, but read by nobody ----
    static std::string AllianceChannelKey(int allianceId) { return "alliance-" + std::to_string(allianceId); }
};

}  // namespace SharedModel
