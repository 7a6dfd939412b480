// What strangers write to the server, over HTTP and over WebSockets, and what strange servers answer the game.
#include <arpa/inet.h>
#include <openssl/sha.h>
#include <sqlite3.h>
#include <sys/socket.h>
#include <sys/time.h>
#include <unistd.h>

#include <filesystem>
#include <thread>

#include "Core/Codec.h"
#include "Core/Files.h"
#include "Core/Log.h"
#include "Engine/World.h"
#include "Fuzz.h"
#include "LocalServer/Server.h"
#include "LocalServer/Speaker.h"
#include "SharedModel/Models/Setting.h"

using namespace LocalServer;
using Fuzz::Input, Fuzz::Promise;

namespace {

// ---- Sockets ----

class Line {
public:
    explicit Line(int socket) : _socket(socket) {}
    ~Line() { close(_socket); }
    // A copy would close the same socket a second time.
    Line(const Line&) = delete;

    static sockaddr_in PlaceOf(int port) {
        sockaddr_in place{};
        place.sin_family = AF_INET;
        place.sin_port = htons(static_cast<uint16_t>(port));
        // Only this machine can be reached, or can reach a door bound here.
        place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        return place;
    }
    static int To(int port) {
        const int line = socket(AF_INET, SOCK_STREAM, 0);
        const sockaddr_in place = PlaceOf(port);
        Promise(connect(line, reinterpret_cast<const sockaddr*>(&place), sizeof place) == 0, "Nobody listens");
        return line;
    }
    void Write(std::string_view text) const {
        while (!text.empty()) {
            // May take only a part of the text, hence the loop. Without MSG_NOSIGNAL, writing to
            // somebody who has hung up would end the program with SIGPIPE.
            const ssize_t written = send(_socket, text.data(), text.size(), MSG_NOSIGNAL);
            if (written <= 0) return;
            text.remove_prefix(static_cast<size_t>(written));
        }
    }
    std::string ReadTo(std::string_view end) const {
        std::string text;
        // Byte by byte, so that nothing behind the end is taken from the socket. It also stops
        // when the other side closes or fails, so the text may lack its end.
        for (char c; !text.ends_with(end) && recv(_socket, &c, 1, 0) == 1;) text += c;
        return text;
    }
    // Nothing more is said, and what is answered at once is heard: a broken talk may wait for its end for a while.
    void End() const {
        // Holds for each wait, not for the whole talk: a server that keeps sending is heard on.
        constexpr timeval patience{.tv_usec = 100'000};
        setsockopt(_socket, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
        // Closes only the writing side: the other one sees the end of the talk and can still
        // answer.
        shutdown(_socket, SHUT_WR);
        char text[65536];
        // Of each piece that arrives, the first 30 bytes are noted and the rest is dropped.
        for (ssize_t size; (size = recv(_socket, text, sizeof text, 0)) > 0;)
            Fuzz::Note({text, std::min<size_t>(static_cast<size_t>(size), 30)});
    }

private:
    const int _socket;
};

// Says the same to everybody, whatever they ask.
class StrangeServer {
public:
    StrangeServer() {
        sockaddr_in place = Line::PlaceOf(0);
        socklen_t size = sizeof place;
        // Port 0 lets the system choose a free one, which getsockname then tells. The door is
        // bound and listening before the thread starts, so guests can come as soon as the
        // constructor is done.
        bind(_door, reinterpret_cast<const sockaddr*>(&place), size);
        listen(_door, 10);
        getsockname(_door, reinterpret_cast<sockaddr*>(&place), &size);
        Port = ntohs(place.sin_port);
        // Detached and endless, with a pointer to this object, which therefore must stay where it
        // is while the thread runs.
        std::thread([this] {
            while (true) {
                // One guest at a time. The line closes at the end of each turn, and so the guest
                // learns that nothing more follows.
                const Line guest(accept(_door, nullptr, nullptr));
                const std::string request = guest.ReadTo("\r\n\r\n");
                if (AgreesToTalk) guest.Write(AgreementTo(request));
                guest.Write(Answer);
            }
        }).detach();
    }

    int Port = 0;
    // To be set before a guest connects, as the thread reads it while serving.
    std::string Answer;
    bool AgreesToTalk = false;  // as a WebSocket

private:
    static std::string AgreementTo(const std::string& request) {
        // A WebSocket client accepts only the Base64 of the SHA-1 of its own key with the
        // protocol's fixed id behind it, so the agreement has to be worked out for each request.
        constexpr std::string_view name = "Sec-WebSocket-Key: ";
        const size_t at = request.find(name) + name.size();
        const std::string key =
            request.substr(at, request.find("\r\n", at) - at) + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11";
        unsigned char hash[20];
        SHA1(reinterpret_cast<const unsigned char*>(key.data()), key.size(), hash);
        return "HTTP/1.1 101 Switching Protocols\r\nUpgrade: websocket\r\nConnection: "
               "Upgrade\r\nSec-WebSocket-Accept: " +
               Core::Base64Encode({reinterpret_cast<const char*>(hash), sizeof hash}) + "\r\n\r\n";
    }

    // Members are initialized before the constructor's body, which can thus bind it at once.
    const int _door = socket(AF_INET, SOCK_STREAM, 0);
};

// ---- Who talks ----

std::optional<Server> server;
// Empty until LLVMFuzzerInitialize, so that neither server starts before the log and the services
// are set.
std::optional<StrangeServer> strange;

std::string AddressOf(const char* scheme, int port) { return scheme + ("://127.0.0.1:" + std::to_string(port) + "/"); }

void WriteToServer(const std::string& text) {
    const Line line(Line::To(server->Port()));
    line.Write(text);
    line.End();
}

// The text follows the handshake at once, without waiting for the server's consent, and stands
// where WebSocket frames are expected.
void TalkToServer(const std::string& text) {
    WriteToServer(
        "GET /EstablishWebSocket HTTP/1.1\r\nHost: a\r\nConnection: Upgrade\r\nUpgrade: websocket\r\n"
        "Sec-WebSocket-Version: 13\r\nSec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==\r\n\r\n" +
        text);
}

void AskStranger(const std::string& text) {
    strange->AgreesToTalk = false;
    strange->Answer = text;
    // An answer may take 5 seconds and is limited to 1 << 20 = 1,048,576 bytes.
    const Engine::HttpResponse heard =
        Engine::SendAndWait({.Url = AddressOf("http", strange->Port), .TimeOut = 5, .SizeLimit = 1 << 20});
    Fuzz::Note(heard.Error + std::to_string(heard.Status));
}

void TalkToStranger(const std::string& text) {
    strange->AgreesToTalk = true;
    strange->Answer = text;
    Engine::World world;
    Engine::WebSocket socket;
    bool isOver = false;
    socket.OnMessage = [](const std::string& message) { Fuzz::Note(std::to_string(message.size())); };
    socket.OnClose = [&](const std::string& reason) { Fuzz::Note(reason), isOver = true; };
    socket.Open(AddressOf("ws", strange->Port));
    // Only OnClose ends this. The stranger hangs up after its answer, so a close is due whatever
    // the text was.
    while (!isOver) {
        world.Step(0.001);
        std::this_thread::sleep_for(std::chrono::microseconds(100));
    }
}

}  // namespace

extern "C" int LLVMFuzzerInitialize(int*, char***) {
    Core::SetLogSink([](Core::LogLevel, std::string_view) {});
    // The 1 makes it the default for databases opened later, so this comes before the server.
    sqlite3_vfs_register(sqlite3_vfs_find("memdb"), 1);  // the world lies in the memory
    Services().Client = std::make_shared<Speaker>(Core::FromJson<Setting>(Core::ReadFile("content/settings.json")));
    Services().Treasury = std::make_shared<Till>();
    server.emplace(Server::Options{.DataFolder = std::filesystem::temp_directory_path() / "world"});
    strange.emplace();
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    Input input(data, size);
    // FuzzedDataProvider takes such a choice from the end of the data: a seed is the text and one
    // more byte, where 0 picks WriteToServer and 2 AskStranger.
    static constexpr void (*ways[])(const std::string&) = {WriteToServer, TalkToServer, AskStranger, TalkToStranger};
    const auto way = input.PickValueInArray(ways);
    way(input.ConsumeRemainingBytesAsString());
    // Asked after every input, also after those for the stranger; a failure aborts with that
    // input.
    Promise(Engine::SendAndWait({.Url = AddressOf("http", server->Port()) + "settings.json"}).IsSuccess(),
            "The server serves nobody any more");
    return 0;
}
