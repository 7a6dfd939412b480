#pragma once
#include "LocalServer/Player.h"
#include "SharedModel/Models/ParseObject.h"

// Only the server sends mails. What players write to each other goes through Chat.h.
namespace LocalServer {

// With a reward where there is one.
Message& SendMail(Player& to, const std::string& text, const ParseObject& reward = {},
                  ActivityType activity = ActivityType::Reward);

}  // namespace LocalServer
