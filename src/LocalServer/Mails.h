#pragma once
#include "LocalServer/Player.h"
#include "SharedModel/Models/ParseObject.h"

// Only the server sends mails. What players write to each other goes through Chat.h.
namespace LocalServer {

inline constexpr size_t MailsKept = 200;  // and whatever still holds something

// With a reward where there is one.
Message& SendMail(Player& to, const std::string& text, const ParseObject& reward = {},
                  ActivityType activity = ActivityType::Reward);

}  // namespace LocalServer
