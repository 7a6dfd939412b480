#pragma once
#include <stop_token>

#include "Orvane2/Api/Reply.h"

namespace Orvane2 {

// Each attempt gets a request id of its own.
Engine::Operation<Reply> ExchangeOverHttp(std::shared_ptr<ApiRequestBase> request, ReadResponse read,
                                          std::stop_token stop);

}  // namespace Orvane2
