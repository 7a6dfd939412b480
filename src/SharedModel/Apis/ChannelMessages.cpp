/*
 * Lists the members of the records on which chat and lobby messages build, and refuses a chat line
 * without text. Subscribe records add no members; the message and lobby records on top of them
 * bring the text, the speaker or the user.
 */
#include "SharedModel/Apis/ChannelMessages.h"

#include "SharedModel/Models/Message.h"
#include "SharedModel/Models/User/LobbyUser.h"

namespace SharedModel {

DESCRIBE(SubscribeApiRequestBase, ApiRequestBase)
END

DESCRIBE(SubscribeApiResponseBase, ApiResponseBase)
END

DESCRIBE(MessageApiRequestBase, SubscribeApiRequestBase)
    MEMBERS(Text, SharedUser)
END

DESCRIBE(MessageApiResponseBase, SubscribeApiResponseBase)
    MEMBERS(MessageId, Text, IsTranslated, SharedUser, SendTime, Message)
END

DESCRIBE(LobbyApiRequestBase, SubscribeApiRequestBase)
END

DESCRIBE(LobbyApiResponseBase, SubscribeApiResponseBase)
    MEMBER(User)
END

std::string MessageApiRequestBase::Flaw() const { return Text.IsNullOrEmpty() ? "Text is required." : ""; }

}  // namespace SharedModel
