#pragma once
#include "Core/Event.h"
#include "SharedModel/Apis/ApiBase.h"

// What the server says unasked. Whoever cares for one kind of message listens to it:
//
//     _token = Pushes(WssMessageType::MARKET_SELL).Add([this](const Push& push) {
//         AddSale(push.Read<MarketSellResponse>()->Sale);
//     });
namespace Orvane2 {

// A message of the WebSocket, read as far as it tells where it goes.
struct Push {
    SharedModel::WssMessageType Kind = SharedModel::WssMessageType::REQUEST_RESPONSE;
    SharedModel::Text Channel;    // that it belongs to
    SharedModel::Text RequestId;  // that it answers
    SharedModel::ORVErrorCode ErrorCode = SharedModel::ORVErrorCode::NoError;
    std::string Json;  // the whole

    template <class Message>
    std::shared_ptr<Message> Read() const {
        auto message = std::make_shared<Message>();
        Core::ReadJson(Json, *message);
        return message;
    }
    RECORD
};

Core::Event<const Push&>& Pushes(SharedModel::WssMessageType kind);

}  // namespace Orvane2
