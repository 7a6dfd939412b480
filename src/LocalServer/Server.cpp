#include "LocalServer/Server.h"

#include <malloc.h>

#include "Core/Codec.h"
#include "Core/Files.h"
#include "Core/Numbers.h"
#include "Core/Strings.h"
#include "LocalServer/Battles.h"
#include "LocalServer/Due.h"
#include "LocalServer/Neighbours.h"
#include "LocalServer/Query.h"
#include "LocalServer/Recruiting.h"
#include "LocalServer/Routes.h"
#include "LocalServer/Tokens.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/Apis/SessionMessages.h"
#include "SharedModel/Helpers/BrotliHelper.h"
#include "SharedModel/Helpers/ChannelNameHelper.h"
#include "SharedModel/Helpers/DrawHelper.h"

namespace LocalServer {

static constexpr std::string_view SocketPath = "/EstablishWebSocket";

Server::Server(const Options& options)
    : _isForOthers(!options.HasExamples),
      _realm(options.DataFolder),
      _portraits(options.DataFolder + "/portraits"),
      _router(AllRoutes(options.Assets, _portraits, options.HasExamples, _hall)),
      _neighbours(_router, _realm, _connections, options.Assets),
      _guests(_router, _realm, _connections, options.Assets),
      _assets(options.Assets),
      _assetHost(options.Assets) {
    InviteNeighbours(_realm, _assets);
    _neighbours.BreakSilence();
    RemoveStrayPortraits(_realm, _portraits);
    if (options.Port) _http.emplace(*options.Port, Handlers());
}

Engine::HttpServer::Handlers Server::Handlers() {
    return {.Answer = [this](const auto& request) { return Answer(request); },
            .LongestBody = [this](const auto& head) { return LongestBody(head); },
            .Accept = [](const Client& client) { return client->Request.Url.starts_with(SocketPath); },
            .Opened = [this](const Client& client) { Open(client); },
            .Message = [this](const Client& client, const std::string& text) { Hear(client, text); },
            .Gone = [this](const Client& client) { Leave(client); },
            .EverySecond =
                [this] {
                    _guests.GoOn();
                    _neighbours.BreakSilence();
                }};
}

// On a slow line, what is long arrives sooner that way. An answer may be kept packed.
static std::string Packed(std::string answer) {
    constexpr size_t longest = 16 << 10;
    return answer.size() > longest && answer.starts_with('{') ? BrotliHelper::CompressToBase64String(answer) : answer;
}

// Where the proxy does not tell who asks, all of them are one guest: better too few come in than anybody without end.
std::string Server::GuestOf(const Engine::HttpRequest& request) const {
    const std::string guest = Engine::GuestOf(request);
    return guest.empty() && _isForOthers ? "unknown" : guest;
}

// ---- HTTP ----

static std::pair<std::string_view, std::string_view> SplitAddress(std::string_view url) {
    const size_t mark = std::min(url.find('?'), url.size());
    return {url.substr(0, mark), url.substr(std::min(mark + 1, url.size()))};
}

static std::string_view BearerOf(const Engine::HttpRequest& request) {
    constexpr std::string_view bearer = "Bearer ";
    for (const auto& [name, value] : request.Headers)
        if (Core::EqualsIgnoreCase(name, "Authorization") && value.starts_with(bearer))
            return std::string_view(value).substr(bearer.size());
    return {};
}

// Portraits and battles are longer than what strangers have to say.
size_t Server::LongestBody(const Engine::HttpRequest& head) const {
    return UserOfToken(_realm, BearerOf(head)) ? 512 << 10 : ServeOptions().LongestMessage;
}

Engine::HttpResponse Server::Answer(const Engine::HttpRequest& request) {
    const auto [path, query] = SplitAddress(request.Url);
    if (!path.starts_with("/api/")) return HandOut(path);
    if (Core::EqualsIgnoreCase(path, DrawHelper::RatesPage))
        return {.Status = 200,
                .Headers = {{"Content-Type", "text/html; charset=utf-8"}},
                .Body = DrawRatesPage(PageTexts::For(request, _assets + "/texts"))};
    DoWhatIsDue(_realm, _connections);
    const SignIn* const signIn = SignInOf(_realm, BearerOf(request));
    Call call(_realm, _connections, signIn ? signIn->UserId : 0, {},
              signIn ? _connections.ClientOf(signIn->Id) : nullptr);
    call.Guest = GuestOf(request);
    call.IsByHttp = true;
    Engine::HttpResponse response{.Status = 200, .Headers = {{"Content-Type", "application/json"}}};
    response.Body = Packed(Core::EqualsIgnoreCase(request.Method, "GET") ? _router.AnswerQuery(path, query, call)
                                                                         : _router.Answer(path, request.Body, call));
    call.TellOthers();
    return response;
}

// What follows a part of an address; "" when it does not have it.
static std::string_view Behind(std::string_view path, std::string_view part) {
    const size_t place = path.find(part);
    return place == std::string_view::npos ? "" : path.substr(place + part.size());
}

// Portraits, translations and the ships of old battles lie below the name of the game's environment; everything else is
// a file of the assets' folder, and nothing above it.
std::optional<std::string> Server::FileAt(std::string_view path) {
    if (!path.starts_with('/') || Core::Contains(path, "..") || Core::Contains(path, "\\")) return std::nullopt;
    if (AssetHost::Has(path)) return _assetHost.FileAt(path);
    if (const std::string_view portrait = Behind(path, "/Profiles/"); !portrait.empty())
        return Core::TryReadFile(_portraits + "/" + std::string(portrait));
    if (const std::string_view battle = Behind(path, "/tblBattles/tblBattles-"); !battle.empty()) {
        const Text file = DetailsFileOf(_realm, Core::TryParseInt(battle.substr(0, battle.find('.'))).value_or(0));
        return file.IsNull() ? std::nullopt : std::optional(file.Value());
    }
    if (const std::string_view texts = Behind(path, "/Production/Files/"); !texts.empty())
        return Core::TryReadFile(_assets + "/texts/" + std::string(texts))
            .value_or("<Translations errorMessage=\"There are no texts in this language.\"/>");
    return Core::TryReadFile(_assets + std::string(path));
}

Engine::HttpResponse Server::HandOut(std::string_view path) {
    const std::optional<std::string> content = FileAt(Core::PercentDecode(path));
    return {.Status = content ? 200 : 404, .Body = content.value_or("")};
}

// ---- WebSockets ----

// The game waits for a first message, which answers the request that opened the socket.
void Server::Open(const Client& client) {
    const std::string_view query = SplitAddress(client->Request.Url).second;
    const std::string token = QueryValue(query, "jwt");
    const SignIn* const signIn = SignInOf(_realm, token.empty() ? BearerOf(client->Request) : token);
    const int userId = signIn ? signIn->UserId : 0, deviceId = signIn ? signIn->DeviceId : 0,
              signInId = signIn ? signIn->Id : 0;
    Call call(_realm, _connections, userId, QueryValue(query, "requestid"));
    client->Send(call.Answer([&] {
        call.Me();
        ApiResponseBase welcome;
        welcome.RequestId = call.RequestId;
        call.Complete(welcome);
        return welcome.ToJson();
    }));
    call.TellOthers();
    if (_realm.FindPlayer(userId)) _connections.Open(client, userId, deviceId, signInId);
    else client->Close("Please sign in again.");
}

// To the system. Everybody would wait meanwhile, so it is done when the last one has left, and there is more to give
// than last time.
static void GiveMemoryBack() {
    constexpr size_t notable = 16 << 20;
    static size_t given = 0;
    const size_t free = mallinfo2().fordblks;  // with what was given back before
    if (free >= given + notable) malloc_trim(0), given = free;
    else given = std::min(given, free);
}

// Whose last connection breaks looks for no battle any more, and has left the lobby. A game that has been started again
// may be back there before the end of the old one is noticed.
void Server::Leave(const Client& client) {
    const int userId = _connections.UserOf(client);
    const auto isInLobby = [&] {
        return std::ranges::count(_connections.ListenersOf(ChannelNameHelper::LobbyChannel()), userId) > 0;
    };
    const bool wasInLobby = isInLobby();
    _connections.Close(client);
    const auto leave = [&](std::string_view path) {
        Call call(_realm, _connections, userId, {});
        _router.Answer(path, "{}", call);
        call.TellOthers();
    };
    if (userId && !_connections.IsOnline(userId)) leave(CancelOne2OneMatchMakingRequest::Route.Url);
    if (wasInLobby && !isInLobby()) leave(UnsubscribeFromLobbyRequest::Route.Url);
    if (_connections.AreNone()) GiveMemoryBack();
}

// Only what tells where a message goes. What cannot be read goes nowhere, and is refused there.
static ApiRequestBase EnvelopeOf(const std::string& message) {
    ApiRequestBase envelope;
    try {
        Core::ReadJson(message, envelope);
    } catch (const Core::FormatError&) {
    }
    return envelope;
}

void Server::Hear(const Client& client, const std::string& message) {
    DoWhatIsDue(_realm, _connections);
    const ApiRequestBase envelope = EnvelopeOf(message);
    Call call(_realm, _connections, _connections.UserOf(client), envelope.RequestId, client);
    call.Guest = GuestOf(client->Request);
    client->Send(Packed(_router.Answer(envelope.ApiEndpoint, message, call)));
    call.TellOthers();
    if (envelope.ApiEndpoint == HeartbeatRequest::Route.Url) _neighbours.GoOnAround(call.UserId);
}

}  // namespace LocalServer
