#include "LocalServer/Chat.h"

#include <ranges>

#include "Core/Log.h"
#include "Core/Strings.h"
#include "Engine/Text/Letters.h"
#include "LocalServer/Matchmaking.h"
#include "LocalServer/Neighbours.h"
#include "LocalServer/Profiles.h"
#include "LocalServer/Turnstile.h"
#include "SharedModel/Helpers/ChannelNameHelper.h"

namespace LocalServer {

static constexpr size_t LongestLine = 500, NewcomersLines = 3;

static bool IsNewcomer(const Realm& realm, int userId) {
    const auto player = realm.Players().find(userId);
    return player != realm.Players().end() && IsNewcomer(player->second->User());
}

static Message& Keep(Realm& realm, std::shared_ptr<Message> line) {
    std::vector<Message*> earlier = realm.ChatLines.Group(line->ChannelName.Value());
    // Notices push no talk away, and whoever comes and goes all day long no other notices.
    std::erase_if(earlier, [&](const Message* other) { return other->MessageType != line->MessageType; });
    if (line->MessageType == MessageType::AllianceSystem)
        if (const auto same = std::ranges::find(earlier, line->MessageValue, &Message::MessageValue);
            same != earlier.end())
            realm.ChatLines.Remove(**same), earlier.erase(same);
    // In public, newcomers have the last word only: nobody drowns the talk with accounts that they have just made.
    const bool isNew = line->ChannelName == ChannelNameHelper::RedisPublicChannel() && IsNewcomer(realm, line->UserId);
    std::vector<Message*> own;
    for (Message* other : earlier)
        if (other->UserId == line->UserId) own.push_back(other);
    if (isNew && own.size() >= NewcomersLines) realm.ChatLines.Remove(*own.front());
    else if (earlier.size() >= LinesKept) realm.ChatLines.Remove(*earlier.front());
    return realm.ChatLines.Add(std::move(line));
}

void ForgetOldTalk(Realm& realm) {
    constexpr size_t most = 50'000;
    const auto& all = realm.ChatLines.All();
    if (all.size() <= most) return;
    std::map<int, size_t> said;
    std::vector<std::pair<size_t, Message*>> lines;  // with how many newer ones there are of the same player
    for (const auto& [id, line] : all | std::views::reverse) {
        if (line->MessageType == MessageType::AllianceSystem) continue;
        const size_t newer = said[line->UserId]++;
        const bool isChatter = newer >= NewcomersLines && IsNewcomer(realm, line->UserId);
        lines.emplace_back(isChatter ? most + newer : newer, line.get());
    }
    std::ranges::stable_sort(lines, {}, &std::pair<size_t, Message*>::first);
    for (size_t excess = all.size() - most; excess > 0 && !lines.empty(); --excess, lines.pop_back())
        realm.ChatLines.Remove(*lines.back().second);
}

MessageApiResponseBase PushOf(const Realm& realm, const Message& line) {
    MessageApiResponseBase push;
    push.MessageId = line.Id;
    push.Text = line.MessageValue;
    push.SendTime = line.MessageDate;
    push.MessageArgument = line.ChannelName;
    push.ImpactedUserData = nullptr;
    const bool isNotice = line.MessageType == MessageType::AllianceSystem;
    push.WssMessageType = isNotice ? WssMessageType::AllianceMessage : WssMessageType::CHAT_MESSAGE;
    if (isNotice) push.Message = std::make_shared<Message>(line);
    const auto sender = realm.Players().find(line.UserId);
    if (sender != realm.Players().end()) {
        push.SharedUser = FigureOf(*sender->second);
        push.IsTranslated = IsNeighbour(sender->second->User());
    }
    return push;
}

Message& KeepLine(Realm& realm, const std::string& channel, const ORVUser& speaker, const Text& text) {
    auto line = std::make_shared<Message>();
    line->UserId = speaker.Id;
    line->UserName = speaker.UserName;
    line->MessageValue = text;
    line->ChannelName = channel;
    return Keep(realm, std::move(line));
}

static constexpr const char* TakeABreath = "Take a breath. Others want to say something, too.";

// Each can speak so often within that time, however many of them share an address.
static void LetOthersSpeak(std::deque<DateTime>& spoke, size_t most, double seconds) {
    const DateTime now = Core::Clock::UtcNow();
    while (!spoke.empty() && spoke.front().AddSeconds(seconds) <= now) spoke.pop_front();
    Require(spoke.size() < most, TakeABreath);
    spoke.push_back(now);
}

Message& Say(Call& call, const std::string& channel, const Text& text) {
    const std::string line = Engine::InOneLine(text.Value());
    Require(Engine::IsVisible(line), "There is nothing to read in this message.");
    Require(Core::Utf16Length(line) <= LongestLine, "This message is too long.");
    constexpr double hour = 3600;
    LetOthersSpeak(call.Me().Spoke, 10, 10);
    if (call.Realm.ChatLines.Group(channel).empty()) LetOthersSpeak(call.Me().TalksBegun, 30, hour);
    Message& kept = KeepLine(call.Realm, channel, call.Me().User(), line);
    call.TellChannel(channel, PushOf(call.Realm, kept));
    return kept;
}

void TellFleet(Call& call, int allianceId, const std::string& text, ActivityType activity, std::optional<int> userId,
               const std::string& argument) {
    auto notice = std::make_shared<Message>();
    notice->MessageType = MessageType::AllianceSystem;
    notice->ActivityType = activity;
    notice->ActivityArgument = argument;
    notice->TargetId = userId;
    notice->MessageValue = text;
    notice->ChannelName = ChannelNameHelper::AllianceChannelName(allianceId);
    Message& kept = Keep(call.Realm, std::move(notice));
    call.TellChannel(kept.ChannelName.Value(), PushOf(call.Realm, kept));
}

void RequireAccess(Player& player, const std::string& channel) {
    const ORVUser& user = player.User();
    const bool isOpen =
        channel == ChannelNameHelper::RedisPublicChannel() || channel == ChannelNameHelper::LobbyChannel();
    const bool isOwnFleet = IsMember(user) && channel == ChannelNameHelper::AllianceChannelName(*user.AllianceId);
    Require(isOpen || isOwnFleet, "Join the fleet to talk on its channel.");
}

void Report(const Call& call, const std::string& what) {
    constexpr size_t mostOfOneAddress = 20, most = 1000;
    constexpr double minutes = 60;
    static Turnstile desk(mostOfOneAddress, most, minutes);
    desk.Pass(call.Guest, TakeABreath);
    Core::Log(Core::LogLevel::Info, "Player " + std::to_string(call.UserId) + " reports " + what);
}

}  // namespace LocalServer
