#include "Orvane2/Api/MailOperations.h"

namespace Orvane2 {

using namespace SharedModel;

AnswerTo<ListMailsRequest> ListAllMails() {
    ListMailsRequest request;
    request.RequestId = "ListMails";
    return Send(std::move(request));
}

AnswerTo<ClaimMailRequest> ClaimMail(int messageId) {
    ClaimMailRequest request;
    request.MessageId = messageId;
    return Send(std::move(request));
}

AnswerTo<ClaimAllMailRequest> ClaimAllMail() { return Send(ClaimAllMailRequest()); }

AnswerTo<ArchiveMailsRequest> ArchiveMail(std::vector<int> messageIds) {
    ArchiveMailsRequest request;
    request.MessageIdsToArchived = std::move(messageIds);
    return Send(std::move(request));
}

}  // namespace Orvane2
