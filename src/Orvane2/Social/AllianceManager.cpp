#include "Orvane2/Social/AllianceManager.h"

#include <fmt/format.h>

#include <algorithm>

#include "Core/Format.h"
#include "Orvane2/Api/AllianceOperations.h"
#include "Orvane2/Api/ChatOperations.h"
#include "Orvane2/Assets/AssetConfig.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Texts/ServerTexts.h"
#include "SharedModel/Helpers/ChannelNameHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Alliance.h"
#include "SharedModel/Models/AlliancePermissions.h"
#include "SharedModel/Models/Message.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Controller/NotificationController.h"

namespace Orvane2 {

using SharedModel::AllianceMembership, SharedModel::ORVUser, SharedModel::Translate, SharedModel::WssMessageType;

DESCRIBE_COMPONENT(AllianceManager, TenvoEngine::SingletonBase)
END

// ---- The fleet ----

void AllianceManager::Update() {
    const std::shared_ptr<ORVUser>& user = DataController::Instance()->User();
    const Standing now = user ? Standing{user->Id, user->AllianceId, user->AllianceMembership} : Standing{};
    if (now == _standing) return;
    const Standing before = std::exchange(_standing, now);
    if (before.UserId != now.UserId || before.AllianceId != now.AllianceId || !IsFleetMember(user->AllianceMembership))
        _allianceMessages.clear();
    if (before.UserId == now.UserId) FollowFleet();
}

static void TellOfFleet() {
    TenvoEngine::NotificationController::Instance()->SendNotification(TenvoEngine::NotificationType::AllianceUpdate);
}

Engine::Routine AllianceManager::FollowFleet() {
    ORVUser& user = Player();
    if (!user.AllianceId) user.Alliance = nullptr;
    else if (!user.Alliance || user.Alliance->Id != *user.AllianceId) co_await GetAlliance(*user.AllianceId);
    TellOfFleet();
    if (co_await GetRecentAllianceMessages()) TellOfFleet();
}

// Flags are single drawings.
const SharedModel::Asset& AllianceManager::GetAllianceIconAsset(int spriteId) {
    static SharedModel::OrderedMap<int, std::unique_ptr<SharedModel::Asset>> icons;
    if (const auto* const known = icons.Find(spriteId)) return **known;
    const Asset* const atlas = ConfigAsset<AssetConfig>().AllianceFlagAtlasAsset;
    auto icon = std::make_unique<Asset>();
    icon->Id = spriteId;
    icon->AssetDesignName = fmt::format("{}_{}", atlas ? atlas->AssetDesignName.Value() : "", spriteId);
    icon->AssetType = SharedModel::AssetType::Sprite;
    icon->DownloadType = SharedModel::DownloadType::Stream;
    return *icons.Set(spriteId, std::move(icon));
}

// ---- What is said and told in it ----

static ChatLine NoticeOf(const SharedModel::Message& message) {
    const auto line = std::make_shared<SocialChatCellData>();
    const std::string& words = message.MessageValue.Value();
    line->MessageId = message.Id;
    line->ChatMessage = TranslateFilled(words);
    // The server begins with whoever did it, as one word.
    if (message.ActivityType != SharedModel::ActivityType::AllianceSettingsUpdated)
        line->NoticeOf = words.substr(0, words.find(' '));
    line->SenderName = "System";
    line->TimStamp = message.MessageDate;
    return line;
}

void AllianceManager::SingletonAwake() {
    _lines = {Pushes(WssMessageType::CHAT_MESSAGE), [this](const Push& push) { OnAllianceChatMessageReceived(push); }};
    _notices = {Pushes(WssMessageType::AllianceMessage), [this](const Push& push) { OnAllianceMessageReceived(push); }};
}

void AllianceManager::OnAllianceChatMessageReceived(const Push& push) {
    const auto& user = DataController::Instance()->User();
    if (user && IsFleetMember(user->AllianceMembership) &&
        push.Channel == SharedModel::ChannelNameHelper::AllianceChannelName(*user->AllianceId))
        Add(SocialChatCellData::Heard(push));
}

static std::string WordsFor(AllianceMembership rank) {
    if (rank == AllianceMembership::None)
        return "Attention, Captain: You have been officially removed from the alliance.";
    return Core::FormatText(Translate("Attention, Captain: Your role has been updated to {0}."),
                            Translate(Core::EnumName(rank)));
}

// One after the other: alerts lie on each other, and the oldest rank would be read last.
Engine::Routine AllianceManager::TellOfRank() {
    while (_newRank)
        co_await TenvoEngine::AlertController::ShowBasicAlert("Fleet Command", WordsFor(*std::exchange(_newRank, {})));
}

static Engine::Routine FollowSettings(int fleetId) {
    if ((co_await GetAlliance(fleetId)).IsSuccess) TellOfFleet();
}

void AllianceManager::OnAllianceMessageReceived(const Push& push) {
    const auto& user = DataController::Instance()->User();
    const auto notice = push.Read<SharedModel::AllianceSocketResponse>()->Message;
    if (!user || !notice) return;
    if (notice->ActivityType == SharedModel::ActivityType::MembershipChanged && notice->TargetId == user->Id) {
        Core::TryParseEnum(notice->ActivityArgument.Value(), _newRank.emplace());
        if (!_telling.IsRunning()) _telling = TellOfRank();
    }
    // What others changed in it, the server tells only in words.
    if (notice->ActivityType == SharedModel::ActivityType::AllianceSettingsUpdated && user->AllianceId)
        FollowSettings(*user->AllianceId);
    if (!IsFleetMember(user->AllianceMembership)) return;
    Add(NoticeOf(*notice));
}

void AllianceManager::Add(const ChatLine& line) {
    if (MessageManager::IsBlocked(*line)) return;
    _allianceMessages.Set(line->MessageId, line);
    AllianceMessageReceived(line);
}

std::vector<ChatLine> AllianceManager::CurrentAllianceMessage() {
    std::vector<ChatLine> lines;
    for (const auto& [id, line] : _allianceMessages)
        if (!MessageManager::IsBlocked(*line)) lines.push_back(line);
    std::ranges::stable_sort(lines, {}, &SocialChatCellData::TimStamp);
    return lines;
}

Engine::Operation<bool> AllianceManager::GetRecentAllianceMessages() {
    if (!IsFleetMember(Player().AllianceMembership)) co_return false;
    const Standing asked = _standing;
    const auto answer =
        co_await ListRecentMessages(SharedModel::ChannelNameHelper::AllianceChannelName(*Player().AllianceId));
    if (!answer.IsSuccess || asked != _standing) co_return false;
    for (const auto& message : answer.Response->Messages) {
        const bool isNotice = message->WssMessageType == WssMessageType::AllianceMessage && message->Message;
        const bool isSaid = message->WssMessageType == WssMessageType::CHAT_MESSAGE && message->SharedUser &&
                            message->SharedUser->AllianceMembership != AllianceMembership::None;
        if (!isNotice && !isSaid) continue;
        const ChatLine line =
            isNotice ? NoticeOf(*message->Message) : SocialChatCellData::ToSocialChatCellData(*message);
        _allianceMessages.Set(line->MessageId, line);
    }
    co_return true;
}

}  // namespace Orvane2
