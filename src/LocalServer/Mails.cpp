#include "LocalServer/Mails.h"

namespace LocalServer {

// Neighbours are attacked all year long, and never read about it. What still holds something stays.
static void ForgetOldest(Player& player) {
    constexpr size_t mailsKept = 200;
    std::vector<Message*> empty;
    for (const std::shared_ptr<Message>& mail : Each(player.Desk().Mails))
        if (!mail->CarryingItemsArgumentActivity() || mail->IsRewardClaimed()) empty.push_back(mail.get());
    for (size_t i = 0; i + mailsKept < empty.size(); ++i) player.Remove(*empty[i]);
}

Message& SendMail(Player& to, const std::string& text, const ParseObject& reward, ActivityType activity) {
    auto mail = std::make_shared<Message>();
    mail->MessageType = MessageType::System;
    mail->MessageValue = text;
    mail->TargetId = to.Id();
    mail->ActivityArgument = reward.ToParseString(false);
    if (!mail->ActivityArgument.IsNullOrEmpty()) mail->ActivityType = activity;
    ForgetOldest(to);
    return to.Add(mail);
}

}  // namespace LocalServer
