#pragma once
#include "Engine/Workers.h"
#include "SharedModel/Apis/ApiBase.h"

// What comes back for a request, whichever way it went.
namespace Orvane2 {

using SharedModel::ApiRequestBase;
using SharedModel::ApiResponseBase;

// Makes a response of one kind from its JSON. It may run beside the main thread.
using ReadResponse = std::shared_ptr<ApiResponseBase> (*)(std::string_view json);

template <class Response>
std::shared_ptr<ApiResponseBase> ReadAs(std::string_view json) {
    auto response = std::make_shared<Response>();
    Core::ReadJson(json, *response);
    return response;
}

struct Reply {
    enum class Outcome {
        Answered,    // the server said something, be it a refusal
        Unreadable,  // it said something else than was expected
        Failed       // no connection, or an HTTP error
    };
    Reply::Outcome Outcome = Outcome::Failed;
    int HttpStatus = 0;  // none over the WebSocket
    std::string Error = {};
    std::string Unread = {};  // the beginning of an answer that cannot be read
    std::shared_ptr<ApiResponseBase> Response = {};
    bool IsFirst = true;  // false for one that joined a request on its way
};

// Work on a text of that size: a small one's is done at once, a large one's beside the main thread. It doesn't fail.
template <class T>
Engine::Pending<std::optional<T>> Digest(size_t size, std::function<T()> work) {
    constexpr size_t largestAtOnce = 32 << 10;
    if (size > largestAtOnce) return Engine::Workers::Compute<T>(std::move(work));
    Engine::Pending<std::optional<T>> done;
    done.Complete(work());
    return done;
}

// The text is plain JSON or Base64 of Brotli.
Engine::Operation<Reply> ReadReply(std::string text, ReadResponse read);

}  // namespace Orvane2
