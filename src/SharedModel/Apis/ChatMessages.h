/*
 * Defines the requests and answers for sending chat, reading it back, reporting it, and listing,
 * claiming and archiving mail. Each request names its HTTP verb, path and answer type in REQUEST,
 * so the answer is declared just before it. Requests that send text derive straight from
 * MessageApiRequestBase, while those about existing messages go through KeptMessageRequestBase,
 * which replaces the inherited Flaw check.
 */
#pragma once
#include "SharedModel/Apis/ChannelMessages.h"

// Chat and mail.
namespace SharedModel {

// ---- What is said ----

struct SendPrivateChatResponse : MessageApiResponseBase {
    RECORD
};
struct SendPrivateChatRequest : MessageApiRequestBase {
    int ToUserId = 0;
    REQUEST("POST", "/api/v1/Message/SendPrivateChat", SendPrivateChatResponse)
};

struct SendMessageToChannelResponse : MessageApiResponseBase {
    RECORD
};
struct SendMessageToChannelRequest : MessageApiRequestBase {
    SharedModel::Text ChannelName;
    // The path says PublicChat where the type says Channel, so it can't be derived from the type
    // name.
    REQUEST("POST", "/api/v1/Message/SendMessageToPublicChat", SendMessageToChannelResponse)
};

// ---- What was said and sent ----

// A request about messages that are there. It needs no text, though it could carry one.
struct KeptMessageRequestBase : MessageApiRequestBase {
    // An empty string means no flaw. Derived requests accept any content unless they override this
    // again, as ReportAbuseMessageRequest does.
    std::string Flaw() const override { return ""; }
    RECORD
};

struct ListRecentMessagesResponse : MessageApiResponseBase {
    // The elements are of the answer base type, unlike the mail lists below, which hold
    // SharedModel::Message.
    std::vector<std::shared_ptr<MessageApiResponseBase>> Messages;
    RECORD
};
struct ListRecentMessagesRequest : KeptMessageRequestBase {
    SharedModel::Text ChannelName;
    REQUEST("POST", "/api/v1/Message/ListRecentMessages", ListRecentMessagesResponse)
};

struct ReportAbuseMessageResponse : MessageApiResponseBase {
    RECORD
};
struct ReportAbuseMessageRequest : KeptMessageRequestBase {
    int MessageId = 0;

    // Ids start at 1 here: the default 0 and negatives give the error text, while 1 gives the
    // empty string.
    std::string Flaw() const override { return MessageId > 0 ? "" : "MessageId is required."; }
    REQUEST("POST", "/api/v1/Message/ReportAbuseMessage", ReportAbuseMessageResponse)
};

struct ListMailsResponse : MessageApiResponseBase {
    std::vector<std::shared_ptr<SharedModel::Message>> Messages;
    RECORD
};
struct ListMailsRequest : KeptMessageRequestBase {
    REQUEST("POST", "/api/v1/Message/ListMails", ListMailsResponse)
};

struct ClaimMailResponse : MessageApiResponseBase {
    RECORD
};
struct ClaimMailRequest : KeptMessageRequestBase {
    int MessageId = 0;
    REQUEST("POST", "/api/v1/Message/ClaimMail", ClaimMailResponse)
};

struct ClaimAllMailResponse : MessageApiResponseBase {
    RECORD
};
struct ClaimAllMailRequest : KeptMessageRequestBase {
    REQUEST("POST", "/api/v1/Message/ClaimAllMail", ClaimAllMailResponse)
};

struct ArchiveMailsResponse : MessageApiResponseBase {
    std::vector<std::shared_ptr<SharedModel::Message>> ArchivedMessages;
    RECORD
};
struct ArchiveMailsRequest : KeptMessageRequestBase {
    std::vector<int> MessageIdsToArchived;
    REQUEST("POST", "/api/v1/Message/ArchiveMails", ArchiveMailsResponse)
};

// ---- Named, but read by nobody ----

struct ArchiveMailResponse : MessageApiResponseBase {
    // One message, null until filled; ArchiveMailsResponse returns a list instead.
    std::shared_ptr<SharedModel::Message> ArchivedMessage;
    RECORD
};
struct ArchiveMailRequest : KeptMessageRequestBase {
    int MessageIdToArchived = 0;
    REQUEST("POST", "/api/v1/Message/ArchiveMail", ArchiveMailResponse)
};

}  // namespace SharedModel
