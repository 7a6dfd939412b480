#pragma once
#include "Orvane2/Api/Reply.h"

namespace Orvane2 {

// What the player is told of a request that failed.
struct RequestFailure {
    std::string Title, Short, Full;
    bool ReloadsGame = false;  // once the player has read it
    std::string Answer = {};   // what came and cannot be read; never logged

    // The details of `request` are for developers, and never hold its secrets.
    static RequestFailure Of(const Reply& reply, const ApiRequestBase& request, bool forceRestart, bool isDebug);
};

}  // namespace Orvane2
