#include <boost/asio/ip/address.hpp>
#include <boost/asio/thread_pool.hpp>

#include <sys/resource.h>

#include <map>

#include "Core/Log.h"
#include "Core/Strings.h"
#include "Engine/Net/NetTimer.h"
#include "Engine/Net/Streams.h"
#include "Engine/World.h"

// Each server has a thread of its own.
namespace Engine {

namespace {

HttpRequest FromBeast(const http::request<http::string_body>& message) {
    HttpRequest request;
    request.Method = message.method_string();
    request.Url = message.target();
    for (const auto& field : message) request.Headers.emplace_back(field.name_string(), field.value());
    request.Body = message.body();
    return request;
}

// What somebody with an address of their own has of the server.
struct Guest {
    size_t Visits = 0;  // requests and WebSockets at the moment
    bool HasSlowWork = false;
    std::chrono::steady_clock::time_point NextTurn;
};
using Guests = std::map<std::string, Guest>;

// One request or WebSocket; of this machine, nobody counts them.
class Visit {
public:
    Visit(Guests& guests, const std::string& address) : _guest(address.empty() ? nullptr : &guests[address]) {
        if (_guest) ++_guest->Visits;
    }
    ~Visit() {
        if (_guest) --_guest->Visits;
    }
    Visit(const Visit&) = delete;

    // Of the same guest, with this one.
    size_t Count() const { return _guest ? _guest->Visits : 1; }
    // A school or a café has one address, too.
    bool IsOneTooMany() const { return Count() > 100; }
    // Whoever keeps the server busy waits three times as long before the next turn.
    awaitable<void> AwaitTurn() const {
        while (_guest && _guest->NextTurn > std::chrono::steady_clock::now()) {
            asio::steady_timer turn(co_await asio::this_coro::executor, _guest->NextTurn);
            co_await turn.async_wait(use_awaitable);
        }
    }
    void Work(const std::function<void()>& handler) {
        const auto begin = std::chrono::steady_clock::now();
        handler();
        const auto end = std::chrono::steady_clock::now();
        if (_guest) _guest->NextTurn = end + 3 * (end - begin + std::exchange(_workedInParts, {}));
    }
    // One after the other, so that somebody else finds a worker who is free. Of all work in parts only one is under
    // way: nobody waits for more than a part.
    awaitable<void> WorkSlowly(asio::thread_pool& workers, bool& isInParts, const HttpServer::SlowWork& work) {
        asio::steady_timer pause(co_await asio::this_coro::executor);
        while ((_guest && _guest->HasSlowWork) || (work.DoPart && isInParts)) {
            pause.expires_after(std::chrono::milliseconds(10));
            co_await pause.async_wait(use_awaitable);
        }
        const auto setBusy = [&](bool isBusy) {
            if (_guest) _guest->HasSlowWork = isBusy;
            if (work.DoPart) isInParts = isBusy;
        };
        setBusy(true);
        const std::shared_ptr<void> end(nullptr, [&](void*) { setBusy(false); });
        if (work.Do) co_await asio::co_spawn(workers, [&]() -> awaitable<void> { co_return work.Do(); }, use_awaitable);
        else co_await WorkInParts(work.DoPart);
    }

private:
    awaitable<void> WorkInParts(const std::function<bool()>& doPart) {
        const asio::any_io_executor others = co_await asio::this_coro::executor;
        for (bool isMoreLeft = true; isMoreLeft;) {
            const auto begin = std::chrono::steady_clock::now();
            isMoreLeft = doPart();
            _workedInParts += std::chrono::steady_clock::now() - begin;
            co_await asio::post(others, use_awaitable);
        }
    }

    Guest* const _guest;
    std::chrono::steady_clock::duration _workedInParts{};  // since the handler was called
};

constexpr size_t MostUnread = 16 << 20;  // by all WebSockets of a guest
constexpr double LongestSilence = 60;
// The thread that reads it serves everybody.
constexpr size_t LongestRequest = 512 << 10;

struct ServerClient : HttpServer::Client {
    using Stream = websocket::stream<beast::tcp_stream>;
    ServerClient(Stream& stream, const Visit& visit)
        : _visit(visit), _writer(std::make_shared<Writer<Stream>>(stream)) {}
    // To whoever does not read what was sent before, it is the last time.
    void Send(std::string message) override {
        if (!_writer) return;
        if (_writer->Size() > MostUnread / _visit.Count() || _writer->Silence() > LongestSilence) _writer->Cut();
        _writer->Add(std::move(message));
    }
    void Close(std::string_view reason) override {
        if (_writer) _writer->Close(reason);
    }
    void Gone() { _writer = nullptr; }

private:
    const Visit& _visit;
    std::shared_ptr<Writer<Stream>> _writer;
};

// As many as the process may have, without the files that it needs itself.
int MostConnections() {
    constexpr rlim_t own = 200, most = 20'000;
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    files.rlim_cur = files.rlim_max;
    setrlimit(RLIMIT_NOFILE, &files);
    return static_cast<int>(std::min(std::max(files.rlim_cur, 2 * own) - own, most));
}

}  // namespace

struct HttpServer::State {
    Handlers Handlers;
    Guests Known;            // before the thread, whose connections count themselves out at the end
    bool IsInParts = false;  // whether slow work is under way between the handlers
    NetThread Thread;
    tcp::acceptor Acceptor{Thread.Context};
    asio::thread_pool Workers{2};  // few, so that slow work leaves the other processors to the players
    int Connections = 0;

    // Where there are too many connections, the next ones wait until others have left.
    awaitable<void> Listen() {
        const int most = MostConnections();
        asio::steady_timer pause(Thread.Context);
        for (bool isFull = false;;) {
            beast::error_code error;
            tcp::socket socket(Thread.Context);
            if (Connections < most) co_await Acceptor.async_accept(socket, asio::redirect_error(use_awaitable, error));
            if (socket.is_open()) {
                isFull = false;
                SendAtOnce(socket);
                asio::co_spawn(Thread.Context, Serve(beast::tcp_stream(std::move(socket))), asio::detached);
                continue;
            }
            if (!std::exchange(isFull, true))
                Core::LogWarning("Nobody else can connect until somebody leaves: " +
                                 (error ? error.message() : std::to_string(most) + " connections are open"));
            pause.expires_after(std::chrono::milliseconds(100));
            co_await pause.async_wait(use_awaitable);
        }
    }

    awaitable<void> CountSeconds() {
        asio::steady_timer second(Thread.Context);
        while (true) {
            second.expires_after(std::chrono::seconds(1));
            co_await second.async_wait(use_awaitable);
            World::Guard("the clock", Handlers.EverySecond);
            std::erase_if(Known, [](const auto& entry) {
                return !entry.second.Visits && entry.second.NextTurn <= std::chrono::steady_clock::now();
            });
        }
    }

    // Calls a handler, and once more after slow work that it has asked for.
    awaitable<void> Run(Visit& visit, std::function<void()> handler) {
        SlowWork work;  // with what it has made, until the handler is done
        while (true) {
            co_await visit.AwaitTurn();
            try {
                visit.Work(handler);
                co_return;
            } catch (const SlowWork& slow) {
                work = slow;
            }
            co_await visit.WorkSlowly(Workers, IsInParts, work);
        }
    }

    awaitable<void> Serve(beast::tcp_stream stream) {
        ++Connections;
        try {
            for (beast::flat_buffer buffer; co_await AnswerNext(stream, buffer);) {
            }
        } catch (const std::exception&) {
            // The other side left, which is its right.
        }
        --Connections;
    }

    // False when it was the last one.
    awaitable<bool> AnswerNext(beast::tcp_stream& stream, beast::flat_buffer& buffer) {
        http::request_parser<http::string_body> parser;
        parser.body_limit(LongestRequest);
        ExpireAfter(stream, LongestSilence);
        co_await http::async_read_header(stream, buffer, parser, use_awaitable);
        const HttpRequest head = FromBeast(parser.get());
        Visit visit(Known, GuestOf(head));
        const size_t longest = Handlers.LongestBody ? Handlers.LongestBody(head) : LongestRequest;
        const bool isTooLong = parser.content_length().value_or(0) > longest;
        if (visit.IsOneTooMany() || isTooLong) {
            co_await Refuse(stream, isTooLong ? http::status::payload_too_large : http::status::too_many_requests);
            co_return false;
        }
        parser.body_limit(longest);  // where the head does not tell the length
        co_await http::async_read(stream, buffer, parser, use_awaitable);
        const http::request<http::string_body> message = parser.release();
        if (websocket::is_upgrade(message)) {
            co_await Talk(std::move(stream), message, visit);
            co_return false;
        }
        http::response<http::string_body> answer;
        co_await Run(visit, [&] { answer = Answer(message); });
        co_await Write(stream, answer, LongestSilence);
        co_return message.keep_alive();
    }

    http::response<http::string_body> Answer(const http::request<http::string_body>& message) {
        HttpResponse response;
        try {
            response = Handlers.Answer(FromBeast(message));
        } catch (const std::exception& error) {
            Core::LogError(std::string(message.target()) + ": " + error.what());
            response.Status = 500;
        }
        http::response<http::string_body> answer(http::int_to_status(static_cast<unsigned>(response.Status)), 11);
        for (const auto& [name, value] : response.Headers) answer.set(name, value);
        answer.body() = std::move(response.Body);
        answer.keep_alive(message.keep_alive());
        answer.prepare_payload();
        return answer;
    }

    static awaitable<void> Refuse(beast::tcp_stream& stream, http::status status) {
        http::response<http::string_body> refusal(status, 11);
        refusal.keep_alive(false);
        refusal.prepare_payload();
        co_await http::async_write(stream, refusal, use_awaitable);
    }

    awaitable<void> Talk(beast::tcp_stream lower, const http::request<http::string_body>& message, Visit& visit) {
        lower.expires_never();
        websocket::stream<beast::tcp_stream> stream(std::move(lower));
        stream.set_option(TimeOuts(LongestSilence));
        stream.read_message_max(LongestRequest);
        const auto client = std::make_shared<ServerClient>(stream, visit);
        client->Request = FromBeast(message);
        if (!Handlers.Accept || !Handlers.Accept(client)) {
            co_await Refuse(stream.next_layer(), http::status::forbidden);
            co_return;
        }
        try {
            co_await stream.async_accept(message, use_awaitable);
            stream.text(true);
            if (Handlers.Opened) World::Guard("a new connection", [&] { Handlers.Opened(client); });
            co_await Engine::Listen(stream, [&](std::string text) -> awaitable<void> {
                co_await Run(visit, [&] { World::Guard("a message", [&] { Handlers.Message(client, text); }); });
            });
        } catch (const std::exception&) {
        }
        client->Gone();
        if (Handlers.Gone) World::Guard("a lost connection", [&] { Handlers.Gone(client); });
    }
};

std::string GuestOf(const HttpRequest& request) {
    std::string_view address;
    for (const auto& [name, value] : request.Headers)
        if (Core::EqualsIgnoreCase(name, "X-Forwarded-For"))
            address = std::string_view(value).substr(value.rfind(',') + 1);
    beast::error_code ignored;
    const asio::ip::address known = asio::ip::make_address(Core::Trim(address), ignored);
    if (!known.is_v6()) return std::string(Core::Trim(address));
    // A proxy that listens to both kinds writes the old one so.
    if (known.to_v6().is_v4_mapped()) return asio::ip::make_address_v4(asio::ip::v4_mapped, known.to_v6()).to_string();
    // One customer has up to 65,536 networks. So have the phones of a region, who share an old address, too.
    constexpr std::ptrdiff_t ofCustomer = 6;
    asio::ip::address_v6::bytes_type bytes = known.to_v6().to_bytes();
    std::fill(bytes.begin() + ofCustomer, bytes.end(), 0);
    return asio::ip::address_v6(bytes).to_string();
}

HttpServer::HttpServer(int port, Handlers handlers) : _state(std::make_unique<State>()) {
    _state->Handlers = std::move(handlers);
    const tcp::endpoint place(asio::ip::address_v4::loopback(), static_cast<uint16_t>(port));
    try {
        _state->Acceptor.open(place.protocol());
        _state->Acceptor.set_option(asio::socket_base::reuse_address(true));
        _state->Acceptor.bind(place);
        _state->Acceptor.listen();
    } catch (const std::exception& error) {
        throw std::runtime_error("Port " + std::to_string(port) + ": " + ReasonOf(error));
    }
    asio::co_spawn(_state->Thread.Context, _state->Listen(), asio::detached);
    if (_state->Handlers.EverySecond) asio::co_spawn(_state->Thread.Context, _state->CountSeconds(), asio::detached);
}

HttpServer::~HttpServer() {
    _state->Thread.Context.stop();
    _state->Thread.Thread.join();
}
int HttpServer::Port() const { return _state->Acceptor.local_endpoint().port(); }

static std::function<void(double, std::function<void()>)> timeKeeper;
void KeepTimers(std::function<void(double, std::function<void()>)> keeper) { timeKeeper = std::move(keeper); }

void CallBetweenRequests(double secondsFromNow, std::function<void()> work) {
    if (timeKeeper) return timeKeeper(secondsFromNow, std::move(work));
    const auto pause =
        std::chrono::duration_cast<std::chrono::nanoseconds>(std::chrono::duration<double>(secondsFromNow));
    const auto timer = std::make_shared<asio::steady_timer>(*NetThread::Current, pause);
    timer->async_wait([timer, work = std::move(work)](const beast::error_code& error) {
        if (!error) World::Guard("the clock", work);
    });
}

}  // namespace Engine
