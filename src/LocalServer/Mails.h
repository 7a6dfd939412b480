#pragma once
#include "LocalServer/Player.h"
#include "SharedModel/Models/ParseObject.h"

// Only the server sends mails. What players write to each other goes through Chat.h.
namespace LocalServer {

inline constexpr size_t MailsKept = 200;  // and whatever still holds something

// With a reward where there is one.
Message& SendMail(Player& to, const std::string& text, const ParseObject& reward = {},
                  ActivityType activity = ActivityType::Reward);
// The same, but what the player has not fetched yet of an earlier one waits in one mail with it.
Message& SendMore(Player& to, const std::string& text, const ParseObject& reward);

}  // namespace LocalServer
