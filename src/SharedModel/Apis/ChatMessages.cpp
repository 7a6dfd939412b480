/*
 * Supplies the descriptions of the chat and mail messages: for each type its base, then the fields
 * it adds itself. Inherited fields are left to the base's own description, so a request with
 * nothing new has an empty body. The header holds the fields, paths and checks, and a field added
 * there needs its name entered here too.
 */
#include "SharedModel/Apis/ChatMessages.h"

#include "SharedModel/Models/Message.h"
#include "SharedModel/Models/User/SharedUser.h"

namespace SharedModel {

// An empty body still ties the type to MessageApiResponseBase; this answer has no fields beyond
// the inherited ones.
DESCRIBE(SendPrivateChatResponse, MessageApiResponseBase)
END

DESCRIBE(SendPrivateChatRequest, MessageApiRequestBase)
    MEMBER(ToUserId)
END

DESCRIBE(SendMessageToChannelResponse, MessageApiResponseBase)
END

DESCRIBE(SendMessageToChannelRequest, MessageApiRequestBase)
    MEMBER(ChannelName)
END

DESCRIBE(KeptMessageRequestBase, MessageApiRequestBase)
END

DESCRIBE(ListRecentMessagesResponse, MessageApiResponseBase)
    MEMBER(Messages)
END

DESCRIBE(ListRecentMessagesRequest, KeptMessageRequestBase)
    MEMBER(ChannelName)
END

DESCRIBE(ReportAbuseMessageResponse, MessageApiResponseBase)
END

DESCRIBE(ReportAbuseMessageRequest, KeptMessageRequestBase)
    MEMBER(MessageId)
END

DESCRIBE(ListMailsResponse, MessageApiResponseBase)
    MEMBER(Messages)
END

DESCRIBE(ListMailsRequest, KeptMessageRequestBase)
END

DESCRIBE(ClaimMailResponse, MessageApiResponseBase)
END

DESCRIBE(ClaimMailRequest, KeptMessageRequestBase)
    MEMBER(MessageId)
END

DESCRIBE(ClaimAllMailResponse, MessageApiResponseBase)
END

DESCRIBE(ClaimAllMailRequest, KeptMessageRequestBase)
END

DESCRIBE(ArchiveMailsResponse, MessageApiResponseBase)
    MEMBER(ArchivedMessages)
END

DESCRIBE(ArchiveMailsRequest, KeptMessageRequestBase)
    MEMBER(MessageIdsToArchived)
END

// ---- Named, but read by nobody ----

DESCRIBE(ArchiveMailResponse, MessageApiResponseBase)
    MEMBER(ArchivedMessage)
END

DESCRIBE(ArchiveMailRequest, KeptMessageRequestBase)
    MEMBER(MessageIdToArchived)
END

}  // namespace SharedModel
