#include "SharedModel/Models/Message.h"

#include "SharedModel/Helpers/ModelHash.h"

namespace SharedModel {

DESCRIBE(Message, BaseModel)
    MEMBERS(UserId, MessageValue, MessageDate, UserName, MessageType, TargetId, ActivityType, ActivityArgument, SaleId,
            Argument, ChannelName, IsArchived)
    MEMBER(Sound, NoCopy)
    // Unlisted: _messageItems
END

DESCRIBE(Channel, BaseModel)
    MEMBERS(ChannelType, LanguageKey, ChannelKey, LastUpdatedAt)
END

bool Message::CarryingItemsArgumentActivity() const {
    using enum SharedModel::ActivityType;
    switch (ActivityType) {
        case MarketSold:
        case Reward:
        case RewardPending:
        case RewardCollected:
        case Gift: return true;
        default: return false;
    }
}

const ParseObjectList& Message::MessageItems() const {
    if (!_messageItems) {
        ParseObjectList items = ParserObjectExtension::ToParseObjectList(ActivityArgument);
        const ParseObjectList more = ParserObjectExtension::ToParseObjectList(Argument);
        items.insert(items.end(), more.begin(), more.end());
        _messageItems = std::move(items);
    }
    return *_messageItems;
}

int Message::GetModelHash() const {
    return ModelHash(ModelId() + Core::EnumName(ActivityType) + ActivityArgument.Value());
}

// ---- Named, but read by nobody ----

std::vector<const BaseParseObject*> Message::MailItemModels() const {
    std::vector<const BaseParseObject*> models;
    for (const BaseParseObject& item : MessageItems()) models.push_back(item.IsItem() ? &item : nullptr);
    return models;
}

}  // namespace SharedModel
