#include "LocalServer/Router.h"

#include "Core/Strings.h"
#include "LocalServer/Query.h"

namespace LocalServer {

void Router::Add(std::string_view path, Handler handler) { _handlers.emplace(Core::Lower(path), std::move(handler)); }

static void RequireShort(const Core::ValueType& type, void* value) {
    constexpr size_t longest = 2000;
    if (type.ForEach)
        type.ForEach(
            value, [](void* element, void* one) { RequireShort(*static_cast<const Core::ValueType*>(element), one); },
            const_cast<Core::ValueType*>(type.Element));
    else if (type.Kind == Core::ValueKind::Text)
        Require(static_cast<const Text*>(value)->Value().size() <= longest, "This text is too long.");
    else if (type.Record)
        for (const Core::Member& member : type.Record().Members())
            if (!member.Has(Core::NoRead)) RequireShort(*member.Type, member.In(value));
}

void Router::RequireShortTexts(const Core::RecordType& type, void* record) {
    for (const Core::Member& member : type.Members())
        if (!member.Has(Core::NoRead)) RequireShort(*member.Type, member.In(record));
}

std::vector<std::pair<std::string, const Core::RecordType*>> Router::Routes() const {
    std::vector<std::pair<std::string, const Core::RecordType*>> routes;
    for (const auto& [path, handler] : _handlers) routes.emplace_back(path, &handler.Request);
    std::ranges::sort(routes);
    return routes;
}

const Router::Handler& Router::Find(std::string_view path) const {
    const auto found = _handlers.find(Core::Lower(path));
    Require(found != _handlers.end(), "This is not available offline.");
    return found->second;
}

std::string Router::Answer(std::string_view path, std::string_view message, Call& call) const {
    return call.Answer([&] {
        const Handler& handler = Find(path);
        Require(message.size() <= handler.LongestMessage, "This message is too long.");
        return handler.Handle(call, message);
    });
}

std::string Router::AnswerQuery(std::string_view path, std::string_view query, Call& call) const {
    return call.Answer([&] {
        const Handler& handler = Find(path);
        const std::string usual = handler.ReadQuery ? handler.ReadQuery(query) : std::string(query);
        return handler.Handle(call, JsonFromQuery(handler.Request, usual));
    });
}

}  // namespace LocalServer
