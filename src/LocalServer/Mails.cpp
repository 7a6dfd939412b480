#include "LocalServer/Mails.h"

#include "LocalServer/Neighbours.h"

namespace LocalServer {

// What still holds something stays, but neighbours never fetch what they have sold or won.
static void ForgetOldest(Player& player) {
    const bool isRead = IsPerson(player.User());
    std::vector<Message*> old;
    for (const std::shared_ptr<Message>& mail : Each(player.Desk().Mails))
        if (!isRead || !mail->CarryingItemsArgumentActivity() || mail->IsRewardClaimed()) old.push_back(mail.get());
    for (size_t i = 0; i + (isRead ? MailsKept : 0) < old.size(); ++i) player.Remove(*old[i]);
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

Message& SendMore(Player& to, const std::string& text, const ParseObject& reward) {
    for (const std::shared_ptr<Message>& mail : Each(to.Desk().Mails))
        if (mail->MessageValue == text && !mail->IsRewardClaimed()) {
            ParseObject all = reward;
            all.Add(mail->ActivityArgument);
            to.Touch(*mail).ActivityArgument = all.ToParseString(false);
            mail->MessageDate = Core::Clock::UtcNow();
            return *mail;
        }
    return SendMail(to, text, reward);
}

}  // namespace LocalServer
