#include <fmt/format.h>
#include <boost/asio/bind_cancellation_slot.hpp>
#include <boost/asio/cancellation_signal.hpp>
#include <boost/asio/connect.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/beast/ssl.hpp>
#include <boost/beast/websocket/ssl.hpp>

#include <map>
#include <set>

#include "Core/Log.h"
#include "Core/Strings.h"
#include "Engine/Net/Streams.h"
#include "Engine/World.h"

// All clients share one thread. Answers reach the main thread through World::Post.
namespace Engine {

namespace {

NetThread& Clients() {
    OPENSSL_init_ssl(0, nullptr);  // what begins first ends last: the thread needs the library to its end
    static NetThread thread;
    return thread;
}

asio::ssl::context& Certificates() {
    static asio::ssl::context& context = *[] {
        auto* const made = new asio::ssl::context(asio::ssl::context::tls_client);  // until the process ends
        made->set_default_verify_paths();
        made->set_verify_mode(asio::ssl::verify_peer);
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

// Says which connection failed. What follows a question mark may be secret.
void TellFailure(std::string_view url, const std::string& reason) {
    Core::LogWarning(std::string(url.substr(0, url.find('?'))) + ": " + reason);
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

template <class Stream>
awaitable<void> Ask(Stream& stream, const HttpRequest& request, const Address& address) {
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
    co_await Ask(stream, request, address);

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
    // Nothing but a download takes one again: all others together leave one, or each would be a file that stays open.
    const std::string place = address.HostHeader();
    if (answer.keep_alive() && (request.Method == "GET" || !Idle<Stream>().contains(place)))
        Idle<Stream>().emplace(place, std::move(stream));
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
                   asio::bind_cancellation_slot(cut->slot(), [cut](const std::exception_ptr&) {}));  // it outlives them
    return pending;
}

std::string ServerOf(std::string_view url) {
    const Address address(url);
    return fmt::format("{}://{}:{}", address.IsSecure ? "https" : "http", Core::Lower(address.Host), address.Port);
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

}  // namespace Engine
