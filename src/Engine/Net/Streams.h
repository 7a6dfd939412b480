#pragma once
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/redirect_error.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/websocket.hpp>

#include <deque>
#include <thread>

#include "Core/Ways.h"
#include "Engine/Net/Http.h"

// What both ends of a connection have in common. A connection is a coroutine on its thread, so nothing locks.
// This header takes long to compile: only the sources beside it include it.
namespace Engine {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
namespace websocket = beast::websocket;
using asio::awaitable;
using asio::use_awaitable;
using asio::ip::tcp;

// A thread that runs the connections of a context until it goes.
struct NetThread {
    inline static thread_local asio::io_context* Current = nullptr;
    asio::io_context Context{1};
    asio::executor_work_guard<asio::io_context::executor_type> Guard = asio::make_work_guard(Context);
    std::jthread Thread{[this] {
        const Core::SpareStack stack;  // what strangers send may need more than there is
        Current = &Context, Context.run();
    }};
    ~NetThread() { Context.stop(); }
};

inline std::chrono::milliseconds Milliseconds(double seconds) {
    return std::chrono::milliseconds(static_cast<int64_t>(seconds * 1000));
}

// What a player can be told. The text of a system error also holds the place in the code where it was thrown.
inline std::string ReasonOf(const std::exception& error) {
    const auto* const system = dynamic_cast<const boost::system::system_error*>(&error);
    return system ? system->code().message() : error.what();
}

// The next steps may take so long altogether.
void ExpireAfter(auto& stream, double seconds) { beast::get_lowest_layer(stream).expires_after(Milliseconds(seconds)); }

// Or the end of a longer message waits for some 40 ms, until the other side has confirmed its beginning.
inline void SendAtOnce(tcp::socket& socket) {
    beast::error_code ignored;  // the other side may be gone already
    socket.set_option(tcp::no_delay(true), ignored);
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
    // For how many seconds the other side has not taken the next message.
    double Silence() const {
        return _size ? std::chrono::duration<double>(std::chrono::steady_clock::now() - _begin).count() : 0;
    }

private:
    void Next() {
        _begin = std::chrono::steady_clock::now();
        _to.async_write(asio::buffer(_messages.front()),
                        [self = this->shared_from_this()](beast::error_code error, size_t) {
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
    std::chrono::steady_clock::time_point _begin;  // of the present one
    websocket::close_reason _reason;
    bool _isClosing = false;
};

// A silent peer gets a ping after half of the time.
inline websocket::stream_base::timeout TimeOuts(double silence) {
    return {Milliseconds(30), Milliseconds(silence / 2), true};
}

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

}  // namespace Engine
