#include "SharedModel/Models/Message.h"

namespace SharedModel {

DESCRIBE(Message, BaseModel)
    MEMBERS(UserId, MessageValue, MessageDate, UserName, MessageType, TargetId, ActivityType, ActivityArgument, SaleId,
            Argument, ChannelName, IsArchived)
    MEMBER(Sound, NoCopy)
END

DESCRIBE(Channel, BaseModel)
    MEMBERS(ChannelType, LanguageKey, ChannelKey, LastUpdatedAt)
END

}  // namespace SharedModel
