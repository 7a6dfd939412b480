#include "Orvane2/Api/MailOperations.h"

namespace Orvane2 {

using namespace SharedModel;
using Engine::Operation;

Operation<Answer<ListRecentMessagesResponse>> ListRecentMessages(std::string channelName) {
    ListRecentMessagesRequest request;
    request.RequestId = "ListRecentMessages=" + channelName;
    request.ChannelName = std::move(channelName);
    return Send(std::move(request));
}

Operation<Answer<ReportAbuseMessageResponse>> ReportAbuseMessage(int messageId) {
    ReportAbuseMessageRequest request;
    request.MessageId = messageId;
    return Send(std::move(request));
}

Operation<Answer<ListMailsResponse>> ListAllMails() {
    ListMailsRequest request;
    request.RequestId = "ListMails";
    return Send(std::move(request));
}

Operation<Answer<ClaimMailResponse>> ClaimMail(int messageId) {
    ClaimMailRequest request;
    request.MessageId = messageId;
    return Send(std::move(request));
}

Operation<Answer<ClaimAllMailResponse>> ClaimAllMail() { return Send(ClaimAllMailRequest()); }

Operation<Answer<ArchiveMailsResponse>> ArchiveMail(std::vector<int> messageIds) {
    ArchiveMailsRequest request;
    request.MessageIdsToArchived = std::move(messageIds);
    return Send(std::move(request));
}

}  // namespace Orvane2
