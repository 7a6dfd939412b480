#pragma once
#include "SharedModel/Apis/ApiBase.h"

// What the messages of chat, mail, lobby and fleets have in common: they belong to a channel.
namespace SharedModel {

struct LobbyUser;
struct Message;
struct ORVSharedUserBase;

struct SubscribeApiRequestBase : ApiRequestBase {
    RECORD
};
struct SubscribeApiResponseBase : ApiResponseBase {
    RECORD
};

struct MessageApiRequestBase : SubscribeApiRequestBase {
    SharedModel::Text Text;
    std::shared_ptr<ORVSharedUserBase> SharedUser;  // who speaks

    std::string Flaw() const override;
    RECORD
};
// One line of a chat.
struct MessageApiResponseBase : SubscribeApiResponseBase {
    int MessageId = 0;
    SharedModel::Text Text;
    bool IsTranslated = false;  // it is read in each language; what people write stays as it is
    std::shared_ptr<ORVSharedUserBase> SharedUser;
    DateTime SendTime;
    std::shared_ptr<SharedModel::Message> Message;
    RECORD
};

struct LobbyApiRequestBase : SubscribeApiRequestBase {
    RECORD
};
struct LobbyApiResponseBase : SubscribeApiResponseBase {
    std::shared_ptr<LobbyUser> User;  // whom it is about
    RECORD
};

}  // namespace SharedModel
