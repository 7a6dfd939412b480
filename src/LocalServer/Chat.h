#pragma once
#include "LocalServer/Call.h"
#include "SharedModel/Apis/ChannelMessages.h"

// What is said on channels. The last lines of each are kept.
namespace LocalServer {

inline constexpr size_t LinesKept = 100;  // and as many notices

// The sender is whoever asks, never whom the message names. Those who listen hear it.
Message& Say(Call& call, const std::string& channel, const Text& text);
// The same without anybody listening.
Message& KeepLine(Realm& realm, const std::string& channel, const ORVUser& speaker, const Text& text);
// A notice of a fleet to its members; about a member where there is one.
void TellFleet(Call& call, int allianceId, const std::string& text, ActivityType activity = ActivityType::None,
               std::optional<int> userId = {}, const std::string& argument = "");
// Where everybody together has said too much, letters included. Whoever has said the most loses the oldest of it, but
// newcomers first all before their last words.
void ForgetOldTalk(Realm& realm);
// Whether the player may read and speak there.
void RequireAccess(Player& player, const std::string& channel);

// A chat line or a notice as clients read it.
MessageApiResponseBase PushOf(const Realm& realm, const Message& line);
// Tells the host, who reads it among the codes to sign in with.
void Report(const Call& call, const std::string& what);

}  // namespace LocalServer
