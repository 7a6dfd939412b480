#pragma once
#include <unordered_map>

#include "LocalServer/Call.h"

namespace LocalServer {

struct ServeOptions {
    bool IsOpen = false;                                         // also for those who have not signed in
    std::string (*ReadQuery)(std::string_view query) = nullptr;  // gives a query of another form the usual one
    size_t LongestMessage = 16 << 10;                            // in bytes; no text in a usual one has more than 2,000
};

// Finds the handler of a message by its path. A handler looks like this:
//
//     router.Serve<MoveRoomRequest>([](Call& call, const auto& request, auto& response) {
//         …
//         response.RoomLayout = …;
//     });
//
// It throws a Refusal where the request cannot be granted. What it touched reaches the client by itself.
class Router {
public:
    template <class Request, class Function>
    void Serve(Function answer, ServeOptions options = {}) {
        ServeText<Request>(
            [answer](Call& call, const Request& request) {
                typename Request::Response response;
                response.RequestId = request.RequestId;
                answer(call, request, response);
                call.Complete(response);
                return response.ToJson();
            },
            options);
    }
    // The handler gives the whole answer as it is sent, which may be a packed one that it has kept.
    template <class Request, class Function>
    void ServeText(Function answer, ServeOptions options = {}) {
        const auto handle = [answer, options](Call& call, std::string_view message) -> std::string {
            if (!options.IsOpen) call.Me();
            Request request;
            request.RequestId = nullptr;  // queries have none
            Core::ReadJson(message, request);
            if (options.LongestMessage == ServeOptions().LongestMessage) RequireShortTexts(Request::Type(), &request);
            if (const std::string flaw = request.Flaw(); !flaw.empty()) throw Refusal(flaw);
            return answer(call, request);
        };
        Add(Request::Route.Url, {Request::Type(), options.ReadQuery, options.LongestMessage, handle});
    }

    // Every path with its message.
    std::vector<std::pair<std::string, const Core::RecordType*>> Routes() const;
    // A path for which there is no handler is refused, and the game goes on.
    std::string Answer(std::string_view path, std::string_view message, Call& call) const;
    std::string AnswerQuery(std::string_view path, std::string_view query, Call& call) const;
    // For somebody without a game, by the rules of all players.
    template <class Request>
    void Ask(Realm& realm, Connections& connections, int userId, Request request) const {
        Call call(realm, connections, userId, {});
        Answer(Request::Route.Url, request.ToJson(), call);
        call.TellOthers();
    }

private:
    struct Handler {
        const Core::RecordType& Request;
        std::string (*ReadQuery)(std::string_view query);
        size_t LongestMessage;
        std::function<std::string(Call& call, std::string_view message)> Handle;
    };
    void Add(std::string_view path, Handler handler);
    static void RequireShortTexts(const Core::RecordType& type, void* record);
    const Handler& Find(std::string_view path) const;

    std::unordered_map<std::string, Handler> _handlers;  // by the path in lower case
};

}  // namespace LocalServer
