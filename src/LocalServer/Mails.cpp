#include "LocalServer/Mails.h"

namespace LocalServer {

Message& SendMail(Player& to, const std::string& text, const ParseObject& reward, ActivityType activity) {
    auto mail = std::make_shared<Message>();
    mail->MessageType = MessageType::System;
    mail->MessageValue = text;
    mail->TargetId = to.Id();
    mail->ActivityArgument = reward.ToParseString(false);
    if (!mail->ActivityArgument.IsNullOrEmpty()) mail->ActivityType = activity;
    return to.Add(mail);
}

}  // namespace LocalServer
