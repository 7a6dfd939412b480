#pragma once
#include "Orvane2/Api/ApiController.h"
#include "SharedModel/Apis/ChatMessages.h"

// Mail, and what was said in a channel before.
namespace Orvane2 {

AnswerTo<SharedModel::ListRecentMessagesRequest> ListRecentMessages(std::string channelName);
AnswerTo<SharedModel::ReportAbuseMessageRequest> ReportAbuseMessage(int messageId);

AnswerTo<SharedModel::ListMailsRequest> ListAllMails();
AnswerTo<SharedModel::ClaimMailRequest> ClaimMail(int messageId);
AnswerTo<SharedModel::ClaimAllMailRequest> ClaimAllMail();
AnswerTo<SharedModel::ArchiveMailsRequest> ArchiveMail(std::vector<int> messageIds);

}  // namespace Orvane2
