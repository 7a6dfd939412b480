#include "LocalServer/Router.h"

#include "Core/Strings.h"
#include "LocalServer/Query.h"

namespace LocalServer {

void Router::Add(std::string_view path, Handler handler) { _handlers.emplace(Core::Lower(path), std::move(handler)); }

const Router::Handler& Router::Find(std::string_view path) const {
    const auto found = _handlers.find(Core::Lower(path));
    Require(found != _handlers.end(), "This is not available offline.");
    return found->second;
}

std::string Router::Answer(std::string_view path, std::string_view message, Call& call) const {
    return call.Answer([&] { return Find(path).Handle(call, message); });
}

std::string Router::AnswerQuery(std::string_view path, std::string_view query, Call& call) const {
    return call.Answer([&] {
        const Handler& handler = Find(path);
        const std::string usual = handler.ReadQuery ? handler.ReadQuery(query) : std::string(query);
        return handler.Handle(call, JsonFromQuery(handler.Request, usual));
    });
}

}  // namespace LocalServer
