#include "LocalServer/Economy.h"
#include "LocalServer/Routes.h"
#include "SharedModel/Apis/ChatMessages.h"

namespace LocalServer {

static Message& MailOf(Call& call, int mailId) {
    return Found(FindById(call.Me().Desk().Mails, mailId), "There is no such mail.");
}

// What does not fit on board stays in the mail.
static void Claim(Player& player, Message& mail) {
    const ParseObject rest = TakeAboard(player, ParseObject::Parse(mail.ActivityArgument));
    if (rest.Items.empty()) mail.ActivityType = ActivityType::RewardCollected;
    else mail.ActivityArgument = rest.ToParseString(false);
    player.Touch(mail);
}

void ServeMail(Router& router) {
    router.Serve<ListMailsRequest>(
        [](Call& call, const auto&, auto& response) { response.Messages = Each(call.Me().Desk().Mails); });
    router.Serve<ClaimMailRequest>([](Call& call, const auto& request, auto&) {
        Message& mail = MailOf(call, request.MessageId);
        Require(!mail.IsRewardClaimed(), "Reward collected.");
        Claim(call.Me(), mail);
    });
    router.Serve<ClaimAllMailRequest>([](Call& call, const auto&, auto&) {
        for (const std::shared_ptr<Message>& mail : Each(call.Me().Desk().Mails))
            if (!mail->IsRewardClaimed()) Claim(call.Me(), *mail);
    });
    router.Serve<ArchiveMailsRequest>([](Call& call, const auto& request, auto& response) {
        for (const int mailId : request.MessageIdsToArchived) {
            Message& mail = MailOf(call, mailId);
            Require(!mail.CarryingItemsArgumentActivity() || mail.IsRewardClaimed(),
                    "This mail still holds something.");
            call.Touch(mail).IsArchived = true;
            response.ArchivedMessages.push_back(CopyOf(mail));
        }
    });
}

}  // namespace LocalServer
