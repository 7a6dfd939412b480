#include "Engine/Net/Http.h"

#include <boost/asio/bind_cancellation_slot.hpp>
#include <boost/asio/cancellation_signal.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/connect.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/ip/address.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/redirect_error.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/thread_pool.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/ssl.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>

#include <sys/resource.h>

#include <deque>
#include <map>
#include <set>
#include <thread>

#include "Core/Log.h"
#include "Core/Numbers.h"
#include "Core/Strings.h"
#include "Engine/Net/NetTimer.h"
#include "Engine/World.h"

// All clients share one thread; each server has its own. A connection is a coroutine on its thread, so nothing locks.
// Answers reach the main thread through World::Post.
namespace Engine {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
namespace websocket = beast::websocket;
using asio::awaitable;
using asio::use_awaitable;
using asio::ip::tcp;

namespace {

// A thread that runs the connections of a context until it goes.
struct NetThread {
    inline static thread_local asio::io_context* Current = nullptr;
    asio::io_context Context{1};
    asio::executor_work_guard<asio::io_context::executor_type> Guard = asio::make_work_guard(Context);
    std::jthread Thread{[this] { Current = &Context, Context.run(); }};
    ~NetThread() { Context.stop(); }
};

NetThread& Clients() {
    static NetThread thread;
    return thread;
}

asio::ssl::context& Certificates() {
    static asio::ssl::context context = [] {
        asio::ssl::context made(asio::ssl::context::tls_client);
        made.set_default_verify_paths();
        made.set_verify_mode(asio::ssl::verify_peer);
        return made;
    }();
    return context;
}

struct Address {
    bool IsSecure = false;
    std::string Host, Port, Path;

    // As servers know themselves: the port stands behind the name unless it is the usual one.
    std::string HostHeader() const {
        const std::string name = Core::Contains(Host, ":") ? "[" + Host + "]" : Host;  // as in http://[::1]:5000
        return HasUsualPort() ? name : name + ":" + Port;
    }
    bool HasUsualPort() const { return Port == (IsSecure ? "443" : "80"); }

    explicit Address(std::string_view url) {
        const size_t scheme = url.find("://");
        const std::string_view name = scheme == std::string_view::npos ? "" : url.substr(0, scheme);
        if (name != "http" && name != "https" && name != "ws" && name != "wss")
            throw std::runtime_error("not an address: " + std::string(url));
        IsSecure = name == "https" || name == "wss";
        url.remove_prefix(scheme + 3);
        const size_t slash = std::min(url.find_first_of("/?"), url.size());
        const std::string_view place = url.substr(0, slash);
        Path = url.substr(slash);
        if (!Path.starts_with('/')) Path = "/" + Path;
        const size_t colon = place.find(':', place.rfind(']') + 1);
        Host = place.substr(0, colon);
        if (Host.starts_with('[')) Host = Host.substr(1, Host.find(']') - 1);
        Port = colon == std::string_view::npos ? (IsSecure ? "443" : "80") : std::string(place.substr(colon + 1));
    }
};

std::chrono::milliseconds Milliseconds(double seconds) {
    return std::chrono::milliseconds(static_cast<int64_t>(seconds * 1000));
}

// What a player can be told. The text of a system error also holds the place in the code where it was thrown.
std::string ReasonOf(const std::exception& error) {
    const auto* const system = dynamic_cast<const boost::system::system_error*>(&error);
    return system ? system->code().message() : error.what();
}

// Says which connection failed. What follows a question mark may be secret.
void TellFailure(std::string_view url, const std::string& reason) {
    Core::LogWarning(std::string(url.substr(0, url.find('?'))) + ": " + reason);
}

// The next steps may take so long altogether.
void ExpireAfter(auto& stream, double seconds) { beast::get_lowest_layer(stream).expires_after(Milliseconds(seconds)); }

// Or the end of a longer message waits for some 40 ms, until the other side has confirmed its beginning.
void SendAtOnce(tcp::socket& socket) {
    beast::error_code ignored;  // the other side may be gone already
    socket.set_option(tcp::no_delay(true), ignored);
}

// Connects the innermost stream, and the layer of encryption where there is one.
template <class Stream>
awaitable<void> Connect(Stream& stream, const Address& address, double timeOut) {
    tcp::resolver resolver(stream.get_executor());
    const auto places = co_await resolver.async_resolve(address.Host, address.Port, use_awaitable);
    auto& lowest = beast::get_lowest_layer(stream);
    ExpireAfter(stream, timeOut);
    co_await lowest.async_connect(places, use_awaitable);
    SendAtOnce(lowest.socket());
    if constexpr (requires { stream.native_handle(); }) {
        SSL_set_tlsext_host_name(stream.native_handle(), address.Host.c_str());
        stream.set_verify_callback(asio::ssl::host_name_verification(address.Host));
        co_await stream.async_handshake(asio::ssl::stream_base::client, use_awaitable);
    }
}

// However long it takes, as long as the other side goes on reading.
template <bool IsRequest>
awaitable<void> Write(auto& stream, http::message<IsRequest, http::string_body>& message, double silence) {
    http::serializer<IsRequest, http::string_body> serializer(message);
    while (!serializer.is_done()) {
        ExpireAfter(stream, silence);
        co_await http::async_write_some(stream, serializer, use_awaitable);
    }
}

template <class Stream>
awaitable<void> Write(Stream& stream, const HttpRequest& request, const Address& address) {
    http::request<http::string_body> message(http::verb::get, address.Path, 11, request.Body);
    message.method_string(request.Method);  // as it is written
    message.set(http::field::host, address.HostHeader());
    for (const auto& [name, value] : request.Headers) message.set(name, value);
    message.prepare_payload();
    co_await Write(stream, message, request.TimeOut);
}

// What the thread keeps open between two downloads, by place: as many as were needed at once.
template <class Stream>
std::multimap<std::string, Stream>& Idle() {
    thread_local std::multimap<std::string, Stream> idle;
    return idle;
}

bool WasClosed(const beast::error_code& error) {
    return error == http::error::end_of_stream || error == asio::error::connection_reset ||
           error == asio::error::broken_pipe || error == asio::ssl::error::stream_truncated;
}

// Over an open connection, which is kept for the next one where the server allows it.
template <class Stream>
awaitable<HttpResponse> ExchangeOver(Stream stream, const HttpRequest& request, const Address& address) {
    co_await Write(stream, request, address);

    beast::flat_buffer buffer;
    std::optional<http::response_parser<http::string_body>> parser;
    do {  // some servers say first that they are at work
        parser.emplace();
        parser->body_limit(static_cast<uint64_t>(request.SizeLimit));
        ExpireAfter(stream, request.TimeOut);
        co_await http::async_read_header(stream, buffer, *parser, use_awaitable);
    } while (parser->get().result_int() < 200);
    while (!parser->is_done()) {
        ExpireAfter(stream, request.TimeOut);
        co_await http::async_read_some(stream, buffer, *parser, use_awaitable);
        const auto length = parser->content_length(), left = parser->content_length_remaining();
        if (request.OnProgress && length && left && *length > 0)
            World::Post([report = request.OnProgress,
                         part = 1 - static_cast<double>(*left) / static_cast<double>(*length)] { report(part); });
    }
    HttpResponse response;
    auto answer = parser->release();
    response.Status = answer.result_int();
    for (const auto& field : answer) response.Headers.emplace_back(field.name_string(), field.value());
    response.Body = std::move(answer.body());
    if (answer.keep_alive()) Idle<Stream>().emplace(address.HostHeader(), std::move(stream));
    co_return response;
}

template <class Stream>
awaitable<HttpResponse> Exchange(const HttpRequest& request, const Address& address, auto&... layers) {
    // Only what may be asked for twice: the server may have closed the connection just now.
    if (auto kept = request.Method == "GET" ? Idle<Stream>().extract(address.HostHeader())
                                            : typename std::multimap<std::string, Stream>::node_type()) {
        try {
            co_return co_await ExchangeOver(std::move(kept.mapped()), request, address);
        } catch (const boost::system::system_error& error) {
            if (!WasClosed(error.code())) throw;
            Idle<Stream>().erase(address.HostHeader());  // the others have waited as long
        }
    }
    Stream stream(co_await asio::this_coro::executor, layers...);
    co_await Connect(stream, address, request.TimeOut);
    co_return co_await ExchangeOver(std::move(stream), request, address);
}

awaitable<HttpResponse> Exchange(const HttpRequest& request, const Address& address) {
    if (address.IsSecure)
        co_return co_await Exchange<beast::ssl_stream<beast::tcp_stream>>(request, address, Certificates());
    co_return co_await Exchange<beast::tcp_stream>(request, address);
}

// The address to which an answer sends the same request, "" for none. It stays with the host, and no secret leaves the
// encryption.
std::string RedirectionOf(const HttpResponse& response, const Address& from) {
    const std::string location(response.Header("Location"));
    if (!std::set{301, 302, 303, 307, 308}.contains(response.Status) || location.empty()) return "";
    const std::string host = (from.IsSecure ? "https://" : "http://") + from.HostHeader();
    if (location.starts_with('/')) return host + location;
    if (location.find("://") == std::string::npos) {
        const std::string page = from.Path.substr(0, from.Path.find('?'));
        return host + page.substr(0, page.rfind('/') + 1) + location;
    }
    const Address to(location);
    const bool isSamePlace = to.IsSecure == from.IsSecure && to.Port == from.Port;
    const bool isMadeSafe = to.IsSecure && from.HasUsualPort() && to.HasUsualPort();
    return Core::EqualsIgnoreCase(to.Host, from.Host) && (isSamePlace || isMadeSafe) ? location : "";
}

awaitable<HttpResponse> Answer(HttpRequest request) {
    constexpr int mostRedirections = 5;
    for (int i = 0;; ++i) {
        const Address address(request.Url);
        HttpResponse response = co_await Exchange(request, address);
        std::string next = i < mostRedirections ? RedirectionOf(response, address) : "";
        if (next.empty()) co_return response;
        request.Url = std::move(next);
        if (response.Status <= 303 && request.Method == "POST") request.Method = "GET", request.Body.clear();
    }
}

awaitable<HttpResponse> AnswerOrReason(HttpRequest request) {
    HttpResponse response;
    try {
        response = co_await Answer(std::move(request));
    } catch (const std::exception& error) {
        response.Error = ReasonOf(error);
    }
    co_await asio::this_coro::throw_if_cancelled(false);  // from here on nobody would catch it
    co_return response;
}

awaitable<void> RunRequest(HttpRequest request, Pending<HttpResponse> pending, std::stop_token stop,
                           std::shared_ptr<asio::cancellation_signal> cut) {
    const std::string url = request.Url;
    const std::stop_callback end(
        stop, [cut] { asio::post(Clients().Context, [cut] { cut->emit(asio::cancellation_type::terminal); }); });
    HttpResponse response = co_await AnswerOrReason(std::move(request));
    World::Post([pending = std::move(pending), url, response = std::move(response)]() mutable {
        if (response.Status == 0) TellFailure(url, response.Error);
        std::move(pending).Complete(std::move(response));
    });
}

}  // namespace

std::string_view HttpResponse::Header(std::string_view name) const {
    for (const auto& [key, value] : Headers)
        if (Core::EqualsIgnoreCase(key, name)) return value;
    return "";
}

Pending<HttpResponse> Send(HttpRequest request, std::stop_token stop) {
    Pending<HttpResponse> pending;
    const auto cut = std::make_shared<asio::cancellation_signal>();
    asio::co_spawn(Clients().Context, RunRequest(std::move(request), pending, std::move(stop), cut),
                   asio::bind_cancellation_slot(cut->slot(), asio::detached));
    return pending;
}

HttpResponse SendAndWait(HttpRequest request, const std::stop_token& stop) {
    thread_local asio::io_context own{1};
    asio::io_context& context = own;  // other threads may stop it
    HttpResponse response;
    const auto cut = std::make_shared<asio::cancellation_signal>();
    const std::stop_callback end(
        stop, [cut, &context] { asio::post(context, [cut] { cut->emit(asio::cancellation_type::terminal); }); });
    asio::co_spawn(context, AnswerOrReason(std::move(request)),
                   asio::bind_cancellation_slot(cut->slot(), [&](const std::exception_ptr&, HttpResponse answer) {
                       response = std::move(answer);
                   }));
    context.restart();
    try {
        context.run();
    } catch (const std::exception& error) {  // it was stopped before it began
        response.Error = ReasonOf(error);
    }
    return response;
}

// ---- WebSockets ----

namespace {

// Messages on their way out, written one after the other. It outlives its stream until the last write has reported.
template <class Stream>
struct Writer : std::enable_shared_from_this<Writer<Stream>> {
    explicit Writer(Stream& to) : _to(to) {}

    void Add(std::string message) {
        if (_isClosing) return;
        _size += message.size();
        _messages.push_back(std::move(message));
        if (_messages.size() == 1) Next();
    }
    // After what is on its way.
    void Close(std::string_view reason = "") {
        if (std::exchange(_isClosing, true)) return;
        _reason = {websocket::close_code::normal, reason.substr(0, _reason.reason.max_size())};
        if (_messages.empty()) End();
    }
    // At once.
    void Cut() {
        _isClosing = true;
        beast::get_lowest_layer(_to).close();
    }
    size_t Size() const { return _size; }  // of what was not written yet
    // Until less than that is left. Fails where the other side reads nothing.
    awaitable<void> ShrinkTo(size_t size, double silence) {
        while (_size > size) {
            _progress.expires_after(Milliseconds(silence));
            beast::error_code error;
            co_await _progress.async_wait(asio::redirect_error(use_awaitable, error));
            if (!error) throw std::runtime_error("does not read");
        }
    }

private:
    void Next() {
        _to.async_write(asio::buffer(_messages.front()),
                        [self = this->shared_from_this()](beast::error_code error, size_t) {
                            self->_progress.cancel();
                            if (error) {
                                self->_size = 0;  // nothing more will be
                                return;
                            }
                            self->_size -= self->_messages.front().size();
                            self->_messages.pop_front();
                            if (!self->_messages.empty()) self->Next();
                            else if (self->_isClosing) self->End();
                        });
    }
    void End() {
        _to.async_close(_reason, [](beast::error_code) {});
    }

    Stream& _to;
    std::deque<std::string> _messages;
    size_t _size = 0;
    asio::steady_timer _progress{_to.get_executor()};  // ends early with each message that was written
    websocket::close_reason _reason;
    bool _isClosing = false;
};

// A silent peer gets a ping after half of the time.
websocket::stream_base::timeout TimeOuts(double silence) { return {Milliseconds(30), Milliseconds(silence / 2), true}; }

// Tells each message until the peer leaves, which throws with the reason that it gave. Long ones are noticed by their
// parts.
template <class Stream>
awaitable<void> Listen(
    Stream& stream, std::function<awaitable<void>(std::string)> tell, std::function<void()> notice = [] {}) {
    try {
        for (beast::flat_buffer buffer;; buffer.clear()) {
            while (co_await stream.async_read_some(buffer, 0, use_awaitable), !stream.is_message_done()) notice();
            co_await tell(beast::buffers_to_string(buffer.data()));
        }
    } catch (const boost::system::system_error& error) {
        const std::string reason(stream.reason().reason.c_str());
        if (error.code() != websocket::error::closed || reason.empty()) throw;
        throw std::runtime_error(reason);
    }
}

}  // namespace

// Lives on the clients' thread, but for the flags. The callbacks of a socket that is gone are not called any more.
struct WebSocket::Connection : std::enable_shared_from_this<WebSocket::Connection> {
    WebSocket* Owner = nullptr;      // looked at on the main thread only
    bool IsOpen = false;             // there, too
    std::vector<std::string> Early;  // sent before it was open
    std::function<void(std::string)> Write = [this](std::string message) { Early.push_back(std::move(message)); };
    std::function<void()> Close;
    bool IsUnwanted = false;  // closed by us, perhaps before it was open

    // Over a copy: a callback may replace itself or end the socket.
    static void Call(auto callback, auto&&... arguments) {
        if (callback) callback(std::forward<decltype(arguments)>(arguments)...);
    }

    void Tell(std::function<void(WebSocket&)> what) {
        World::Post([self = shared_from_this(), what = std::move(what)] {
            if (self->Owner) what(*self->Owner);
        });
    }

    template <class Stream>
    awaitable<void> Run(Stream& stream, const Address& address,
                        const std::vector<std::pair<std::string, std::string>>& headers, double silence) {
        co_await Connect(stream.next_layer(), address, 15);
        beast::get_lowest_layer(stream).expires_never();
        stream.set_option(TimeOuts(silence));
        stream.set_option(websocket::stream_base::decorator([&](websocket::request_type& request) {
            for (const auto& [name, value] : headers) request.set(name, value);
        }));
        stream.read_message_max(64 << 20);
        co_await stream.async_handshake(address.HostHeader(), address.Path, use_awaitable);
        stream.text(true);
        const auto writer = std::make_shared<Writer<Stream>>(stream);
        Write = [writer](std::string message) { writer->Add(std::move(message)); };
        Close = [writer] { writer->Close(); };
        for (std::string& message : std::exchange(Early, {})) Write(std::move(message));
        if (IsUnwanted) Close();
        else
            Tell([](WebSocket& socket) {
                socket._connection->IsOpen = true;
                Call(socket.OnOpen);
            });
        co_await Listen(
            stream,
            [this](std::string message) -> awaitable<void> {
                Tell([message = std::move(message)](WebSocket& socket) mutable {
                    Call(socket.OnMessage, std::move(message));
                });
                co_return;
            },
            [this] { Tell([](WebSocket& socket) { socket.LastPart = World::Current().RealTime(); }); });
    }

    awaitable<void> Start(std::string url, std::vector<std::pair<std::string, std::string>> headers, double silence) {
        const auto self = shared_from_this();
        std::string reason;
        try {
            const Address address(url);
            const auto executor = co_await asio::this_coro::executor;
            if (address.IsSecure) {
                websocket::stream<beast::ssl_stream<beast::tcp_stream>> stream(executor, Certificates());
                co_await Run(stream, address, headers, silence);
            } else {
                websocket::stream<beast::tcp_stream> stream(executor);
                co_await Run(stream, address, headers, silence);
            }
        } catch (const std::exception& error) {
            reason = ReasonOf(error);
        }
        Write = [](const std::string&) {}, Close = nullptr;
        Tell([reason, url, isLost = !IsUnwanted](WebSocket& socket) {
            socket._connection->IsOpen = false;
            if (isLost) TellFailure(url, reason);
            Call(socket.OnClose, reason);
        });
    }
};

WebSocket::WebSocket() = default;

WebSocket::~WebSocket() {
    Close();
    if (_connection) _connection->Owner = nullptr;
}

void WebSocket::Open(std::string url, std::vector<std::pair<std::string, std::string>> headers) {
    if (_connection) Close(), _connection->Owner = nullptr;
    _connection = std::make_shared<Connection>();
    _connection->Owner = this;
    asio::co_spawn(Clients().Context, _connection->Start(std::move(url), std::move(headers), LongestSilence),
                   asio::detached);
}

void WebSocket::Send(std::string message) {
    if (!_connection) return;
    asio::post(Clients().Context, [connection = _connection, message = std::move(message)]() mutable {
        connection->Write(std::move(message));
    });
}

void WebSocket::Close() {
    if (!_connection) return;
    asio::post(Clients().Context, [connection = _connection] {
        connection->IsUnwanted = true;
        if (connection->Close) connection->Close();
    });
}

bool WebSocket::IsOpen() const { return _connection && _connection->IsOpen; }

// ---- The server ----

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
    int Visits = 0;  // requests and WebSockets at the moment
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

    // A school or a café has one address, too.
    bool IsOneTooMany() const { return _guest && _guest->Visits > 100; }
    // Whoever keeps the server busy waits three times as long before the next turn.
    awaitable<void> AwaitTurn() const {
        while (_guest && _guest->NextTurn > std::chrono::steady_clock::now()) {
            asio::steady_timer turn(co_await asio::this_coro::executor, _guest->NextTurn);
            co_await turn.async_wait(use_awaitable);
        }
    }
    void Work(const std::function<void()>& handler) const {
        const auto begin = std::chrono::steady_clock::now();
        handler();
        const auto end = std::chrono::steady_clock::now();
        if (_guest) _guest->NextTurn = end + 3 * (end - begin);
    }

private:
    Guest* const _guest;
};

// Who does not read what was sent is asked nothing more at first, and is gone in the end.
constexpr size_t MostUnanswered = 1 << 20, MostUnread = 16 << 20;
constexpr double LongestSilence = 60;
// The thread that reads it serves everybody.
constexpr size_t LongestRequest = 512 << 10;

struct ServerClient : HttpServer::Client {
    using Stream = websocket::stream<beast::tcp_stream>;
    explicit ServerClient(Stream& stream) : _writer(std::make_shared<Writer<Stream>>(stream)) {}
    void Send(std::string message) override {
        if (!_writer) return;
        _writer->Add(std::move(message));
        if (_writer->Size() > MostUnread) _writer->Cut();
    }
    void Close(std::string_view reason) override {
        if (_writer) _writer->Close(reason);
    }
    awaitable<void> Read() { return _writer->ShrinkTo(MostUnanswered, LongestSilence); }
    void Gone() { _writer = nullptr; }

private:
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
    Guests Known;  // before the thread, whose connections count themselves out at the end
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
    awaitable<void> Run(const Visit& visit, std::function<void()> handler) {
        while (true) {
            std::function<void()> work;
            co_await visit.AwaitTurn();
            try {
                visit.Work(handler);
                co_return;
            } catch (const SlowWork& slow) {
                work = slow.Do;
            }
            co_await asio::co_spawn(Workers, [&work]() -> awaitable<void> { co_return work(); }, use_awaitable);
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
        const Visit visit(Known, GuestOf(head));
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

    awaitable<void> Talk(beast::tcp_stream lower, const http::request<http::string_body>& message, const Visit& visit) {
        lower.expires_never();
        websocket::stream<beast::tcp_stream> stream(std::move(lower));
        stream.set_option(TimeOuts(LongestSilence));
        stream.read_message_max(LongestRequest);
        const auto client = std::make_shared<ServerClient>(stream);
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
                co_await client->Read();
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
    asio::ip::address_v6::bytes_type bytes = known.to_v6().to_bytes();
    std::fill(bytes.begin() + 8, bytes.end(), 0);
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

void CallBetweenRequests(double secondsFromNow, std::function<void()> work) {
    const auto pause =
        std::chrono::duration_cast<std::chrono::nanoseconds>(std::chrono::duration<double>(secondsFromNow));
    const auto timer = std::make_shared<asio::steady_timer>(*NetThread::Current, pause);
    timer->async_wait([timer, work = std::move(work)](const beast::error_code& error) {
        if (!error) World::Guard("the clock", work);
    });
}

}  // namespace Engine
