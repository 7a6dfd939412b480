#pragma once
#include "Orvane2/Api/ApiController.h"
#include "SharedModel/Apis/ChatMessages.h"

// Mail, and what was said in a channel before.
namespace Orvane2 {

Engine::Operation<Answer<SharedModel::ListRecentMessagesResponse>> ListRecentMessages(std::string channelName);
Engine::Operation<Answer<SharedModel::ReportAbuseMessageResponse>> ReportAbuseMessage(int messageId);

Engine::Operation<Answer<SharedModel::ListMailsResponse>> ListAllMails();
Engine::Operation<Answer<SharedModel::ClaimMailResponse>> ClaimMail(int messageId);
Engine::Operation<Answer<SharedModel::ClaimAllMailResponse>> ClaimAllMail();
Engine::Operation<Answer<SharedModel::ArchiveMailsResponse>> ArchiveMail(std::vector<int> messageIds);

}  // namespace Orvane2
