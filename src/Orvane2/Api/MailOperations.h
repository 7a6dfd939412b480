#pragma once
#include "Orvane2/Api/ApiController.h"
#include "SharedModel/Apis/ChatMessages.h"

namespace Orvane2 {

AnswerTo<SharedModel::ListMailsRequest> ListAllMails();
AnswerTo<SharedModel::ClaimMailRequest> ClaimMail(int messageId);
AnswerTo<SharedModel::ClaimAllMailRequest> ClaimAllMail();
AnswerTo<SharedModel::ArchiveMailsRequest> ArchiveMail(std::vector<int> messageIds);

}  // namespace Orvane2
