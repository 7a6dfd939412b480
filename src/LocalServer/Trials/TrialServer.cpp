/*
 * Runs the whole server inside this process and plays its clients by calling its handlers
 * directly. A request goes from a game's Ask or from Post through Call, which repeats the handler
 * until no slow work is left, and through Time, which keeps the longest stretch of work. What the
 * server sends lands in the game's list of received messages. The server's timers are queued
 * beside people's plans, and PassTime runs both by date while it moves the clock by hand.
 */
#include "LocalServer/Trials/TrialServer.h"

#include "Core/Strings.h"
#include "Engine/Net/NetTimer.h"
#include "LocalServer/Tokens.h"
#include "SharedModel/Apis/LoginMessages.h"
#include "SharedModel/GameLogic/RulesOfBattle.h"
#include "SharedModel/Helpers/BrotliHelper.h"

namespace LocalServer {

// ---- A game ----

std::string TrialGame::Unpacked(const std::string& message) {
    bool isPacked;
    // JSON starts with a brace and is taken as it stands; anything else is Base64 around Brotli.
    return message.starts_with('{') ? message : BrotliHelper::DecompressToStringFromBase64String(message, isPacked);
}

std::string TrialGame::Ask(std::string_view path, const Text& requestId, const std::string& message) {
    Require(_server, "The connection is closed.");
    // Emptied before the call, so that Heard finds just what came with this request or after it.
    _received.clear();
    _server->Call(path, [&] { _server->_handlers.Message(shared_from_this(), message); });
    const std::string mark = "\"RequestId\":\"" + requestId.Value() + "\"";
    // Pushes may lie among the messages, so the answer is known by the id: for the request "7" it
    // has to contain "RequestId":"7".
    for (const std::string& received : _received)
        if (std::string text = Unpacked(received); Core::Contains(text, mark)) return text;
    throw std::runtime_error("There is no answer to " + message);
}

// Needs an open game, since Leave and Close set _server to null.
Player& TrialGame::Me() const { return _server->Realm().PlayerOf(_userId); }

void TrialGame::Leave() {
    // The pointer is cleared before Gone is called, so the game already counts as closed there,
    // and a second Leave, or one after Close, does nothing.
    if (TrialServer* const server = std::exchange(_server, nullptr)) server->_handlers.Gone(shared_from_this());
}

// ---- The server ----

TrialServer::TrialServer(const std::string& assets) : TrialGround(assets), _assets(assets) {
    // Has to come before Begin, so that timers set while the server starts are caught as well.
    Engine::KeepTimers([this](double seconds, auto work) { Note(_timers, seconds, std::move(work)); });
    Begin();
}

// The hook holds this object, so it must not outlive it.
TrialServer::~TrialServer() { Engine::KeepTimers(nullptr); }

void TrialServer::Begin() {
    // The folder stays the same for the life of this object, so a restarted server finds what the
    // last one left on the disk.
    _server.emplace(
        Server::Options{.Port = std::nullopt, .DataFolder = Folder(), .Assets = _assets, .HasExamples = true});
    _handlers = _server->Handlers();
}

void TrialServer::Restart() {
    // Close only cuts the game off and does not call Gone, so the server learns of no farewell.
    // The timers go before the server does, because their work may refer to it. What people have
    // planned in _plans stays and still comes due.
    for (const auto& game : _games)
        if (const auto open = game.lock()) open->Close("");
    _games.clear();
    _timers.clear();
    _server.reset();
    Begin();
}

void TrialServer::Time(std::string_view request, const std::function<void()>& work) {
    const double begin = _clock.Seconds();
    work();
    if (const double seconds = _clock.Seconds() - begin; seconds > _longestWait.Seconds)
        _longestWait = {seconds, std::string(request)};
}

void TrialServer::Call(std::string_view request, const std::function<void()>& handler) {
    Engine::HttpServer::SlowWork slow;
    bool isDone = false;
    const auto handle = [&] {
        try {
            handler();
            isDone = true;
        } catch (const Engine::HttpServer::SlowWork& work) {
            slow = work;
        }
    };
    // The handler runs first, and only then is isDone looked at. Do runs untimed, while each call
    // of DoPart is timed by itself. If a handler asks for slow work once and DoPart gives true,
    // true, false, there are five timings: one for the first run, three for the parts, one for the
    // run that succeeds. Exceptions of other kinds leave through here to the caller.
    while (Time(request, handle), !isDone) {
        if (slow.Do) slow.Do();
        else
            for (bool isMoreLeft = true; isMoreLeft;) Time(request, [&] { isMoreLeft = slow.DoPart(); });
    }
}

static Engine::HttpRequest From(const std::string& address, std::string url) {
    Engine::HttpRequest request{.Method = "POST", .Url = std::move(url)};
    // There is no socket to read an address from, so it travels in the header that proxies use.
    if (!address.empty()) request.Headers.emplace_back("X-Forwarded-For", address);
    return request;
}

std::string TrialServer::Post(std::string_view path, const std::string& message, const std::string& token,
                              const std::string& address) {
    Engine::HttpRequest request = From(address, std::string(path));
    request.Body = message;
    if (!token.empty()) request.Headers.emplace_back("Authorization", "Bearer " + token);
    std::string answer;
    Call(path, [&] { answer = TrialGame::Unpacked(_handlers.Answer(request).Body); });
    return answer;
}

// Signs in as a game does, in two steps: a login by Post without a token, then a connection opened
// with the token from the answer. A refused login throws with the server's message.
std::shared_ptr<TrialGame> TrialServer::SignIn(const std::string& deviceKey, const std::string& address) {
    DeviceLoginRequest login;
    login.UserDeviceInfo = std::make_shared<UserDeviceInfo>();
    login.UserDeviceInfo->DeviceKey = deviceKey;
    login.UserDeviceInfo->DeviceType = DeviceType::DeviceTypeAndroid;
    login.UserDeviceInfo->RulesOfBattle = RulesOfBattle;
    LoginResponse welcome;
    Core::ReadJson(Post(login.Route.Url, login.ToJson(), "", address), welcome);
    Require(welcome.IsSuccess(), welcome.ErrorMessage.Value());

    const auto game = std::make_shared<TrialGame>();
    // All of this is set before Opened hands the game to the server, which may use it at once.
    game->_server = this;
    game->Token = welcome.Jwt.Value();
    game->_userId = UserOfToken(Realm(), game->Token);
    game->Request = From(address, "/EstablishWebSocket?requestid=first&jwt=" + game->Token);
    _handlers.Opened(game);
    // The list holds weak pointers and keeps no game alive; dropping the expired ones here stops
    // it from growing with each sign-in.
    std::erase_if(_games, [](const auto& gone) { return gone.expired(); });
    _games.push_back(game);
    return game;
}

// ---- Time ----

void TrialServer::Note(Timers& timers, double seconds, std::function<void()> work) {
    // Entries with equal dates keep the order in which they were noted.
    timers.emplace(Core::Clock::UtcNow().AddSeconds(seconds), std::move(work));
}

// Each round either moves the clock to the next date or runs one piece of work that is due. With
// nothing planned, 10000 seconds pass in steps of 3600, 3600 and 2800, with EverySecond after
// each. Work due exactly at the end still runs, since the loop returns only when nothing is due.
void TrialServer::PassTime(double seconds) {
    constexpr double longest = 3600;  // in which the neighbours may have something to say
    const DateTime end = Core::Clock::UtcNow().AddSeconds(seconds);
    while (true) {
        const DateTime now = Core::Clock::UtcNow();
        // At equal dates the plan goes before the timer.
        Timers& next =
            _plans.empty() || (!_timers.empty() && _timers.begin()->first < _plans.begin()->first) ? _timers : _plans;
        const DateTime date = std::min(next.empty() ? end : next.begin()->first, end);
        if (date > now) {
            TrialGround::PassTime(std::min((date - now).TotalSeconds(), longest));
            Time("EverySecond", _handlers.EverySecond);
        } else if (!next.empty() && next.begin()->first <= now) {
            // Taken out of the queue before it runs, so the work may add entries or call Restart,
            // which clears _timers.
            const std::function<void()> work = next.extract(next.begin()).mapped();
            if (&next == &_timers) Time("CallBetweenRequests", work);
            else work();  // by requests, which are timed themselves
        } else {
            return;
        }
    }
}

}  // namespace LocalServer
