#include "LocalServer/TestServer.h"

#include <arpa/inet.h>
#include <fcntl.h>
#include <fmt/format.h>
#include <signal.h>
#include <sys/mman.h>
#include <sys/prctl.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <stdexcept>

#include "Core/Codec.h"
#include "LocalServer/OtherWorlds.h"
#include "LocalServer/ServerCommand.h"
#include "SharedModel/GameLogic/RulesOfBattle.h"
#include "SharedModel/Helpers/BrotliHelper.h"

namespace LocalServer {

static void Check(bool condition, const char* what) {
    if (!condition) throw std::runtime_error(what);
}

// ---- The process ----

static int64_t* MapClock(const std::string& folder) {
    const int file = open((folder + "/clock").c_str(), O_RDWR | O_CREAT, 0600);
    Check(file >= 0 && ftruncate(file, sizeof(int64_t)) == 0, "no clock");
    void* const page = mmap(nullptr, sizeof(int64_t), PROT_READ | PROT_WRITE, MAP_SHARED, file, 0);
    close(file);
    Check(page != MAP_FAILED, "no clock");
    return static_cast<int64_t*>(page);
}

static Core::DateTime SteeredTime(void* passed) {
    using namespace std::chrono;
    const auto now = duration_cast<milliseconds>(system_clock::now().time_since_epoch());
    return Core::DateTime::FromUnixMilliseconds(now.count()) + Core::TimeSpan{*static_cast<volatile int64_t*>(passed)};
}

int TestServer::Run(std::span<char*> arguments) {
    const std::string folder = arguments[0], world = arguments[2];
    signal(SIGXFSZ, SIG_IGN);  // a full disk kills nobody
    Core::Clock::Set(SteeredTime, MapClock(folder));
    std::vector<std::string> options{"--port", arguments[1], "--data", folder + "/world"};
    options.insert(options.end(), arguments.begin() + 3, arguments.end());
    try {
        if (!world.empty() && !std::filesystem::exists(folder + "/world")) MakeWorld(world, folder + "/world");
        return RunServer(options);
    } catch (const std::exception& error) {
        fmt::print(stderr, "{}\n", error.what());
        return 1;
    }
}

TestServer::TestServer(std::string option, std::string world) : _option(std::move(option)), _world(std::move(world)) {
    if (const char* const chosen = std::getenv("WORLD"); chosen && _world.empty()) _world = chosen;
    std::string pattern = std::filesystem::temp_directory_path() / "server-XXXXXX";
    Check(mkdtemp(pattern.data()), "no folder");
    _folder = pattern;
    _passed = MapClock(_folder);
    Start();
}

TestServer::~TestServer() {
    Kill();
    munmap(_passed, sizeof(int64_t));
    std::filesystem::remove_all(_folder);
}

void TestServer::Start() {
    int output[2];
    Check(pipe2(output, O_CLOEXEC) == 0, "no pipe");
    const std::string port = std::to_string(_port);  // nothing is allocated between the two calls
    _processId = fork();
    if (_processId == 0) {
        prctl(PR_SET_PDEATHSIG, SIGKILL);  // it ends with whoever started it, however that ends
        dup2(output[1], STDOUT_FILENO);
        execl("/proc/self/exe", "tests", "server", _folder.c_str(), port.c_str(), _world.c_str(),
              _option.empty() ? nullptr : _option.c_str(), nullptr);
        _exit(1);
    }
    close(output[1]);
    _output = output[0];
    const std::string address = NextLine();  // once it is ready
    const size_t colon = address.rfind(':');
    Check(colon != std::string::npos, "the server did not start");
    _port = std::stoi(address.substr(colon + 1));
}

std::string TestServer::NextLine() {
    std::string line;
    for (char c; read(_output, &c, 1) == 1 && c != '\n';) line += c;
    return line;
}

std::map<int, double> TestServer::WorkOfThreads() const {
    std::map<int, double> seconds;
    for (const auto& thread : std::filesystem::directory_iterator(fmt::format("/proc/{}/task", _processId)))
        std::ifstream(thread.path() / "schedstat") >> seconds[std::stoi(thread.path().filename())];
    for (auto& [id, nanoseconds] : seconds) nanoseconds /= 1e9;
    return seconds;
}

void TestServer::Kill() {
    if (!_processId) return;
    kill(_processId, SIGKILL);
    waitpid(std::exchange(_processId, 0), nullptr, 0);
    close(_output);
}

void TestServer::LimitFiles(int most) {
    const auto limit = static_cast<rlim_t>(most);
    const rlimit files{limit, limit};
    Check(prlimit(_processId, RLIMIT_NOFILE, &files, nullptr) == 0, "no limit");
}

void TestServer::FillDisk(bool isFull) {
    const rlimit sizes{isFull ? 0 : RLIM_INFINITY, RLIM_INFINITY};
    Check(prlimit(_processId, RLIMIT_FSIZE, &sizes, nullptr) == 0, "no limit");
}

void TestServer::PassTime(double seconds) { *_passed += Core::TimeSpan::FromSeconds(seconds).Ticks; }

// ---- Connections ----

Wire::Wire(int port) : _socket(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(static_cast<uint16_t>(port));
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    const timeval patience{.tv_sec = 20};
    setsockopt(_socket, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
    Check(connect(_socket, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0, "nobody listens");
}

Wire::~Wire() { close(_socket); }

void Wire::Write(std::string_view text) {
    while (!text.empty()) {
        const ssize_t written = send(_socket, text.data(), text.size(), MSG_NOSIGNAL);
        Check(written > 0, "the connection broke");
        text.remove_prefix(static_cast<size_t>(written));
    }
}

std::string Wire::Read(size_t size) {
    while (_received.size() < size) {
        char buffer[65536];
        const ssize_t count = recv(_socket, buffer, sizeof buffer, 0);
        Check(count > 0, "the connection broke");
        _received.append(buffer, static_cast<size_t>(count));
    }
    const std::string text = _received.substr(0, size);
    _received.erase(0, size);
    return text;
}

std::string Wire::ReadHead() {
    std::string head;
    while (!head.ends_with("\r\n\r\n")) head += Read(1);
    return head;
}

std::string Wire::Http(std::string_view method, std::string_view path, std::string_view token, std::string_view body,
                       int* status) {
    Write(fmt::format("{} {} HTTP/1.1\r\nHost: 127.0.0.1\r\nAuthorization: Bearer {}\r\nContent-Length: {}\r\n\r\n{}",
                      method, path, token, body.size(), body));
    const std::string head = ReadHead();
    if (status) *status = std::stoi(head.substr(head.find(' ')));
    const size_t length = head.find("Content-Length: ");
    return length == std::string::npos ? "" : Read(std::stoul(head.substr(length + 16)));
}

void Wire::OpenSocket(std::string_view path) {
    Write(
        fmt::format("GET {} HTTP/1.1\r\nHost: 127.0.0.1\r\nConnection: Upgrade\r\nUpgrade: websocket\r\n"
                    "Sec-WebSocket-Version: 13\r\nSec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==\r\n\r\n",
                    path));
    Check(ReadHead().find(" 101 ") != std::string::npos, "the socket was refused");
}

// The mask of a client's message may be 0, which leaves the text as it is.
void Wire::Send(std::string_view message) {
    std::string frame = "\x81";
    const size_t size = message.size(), bytes = size < 126 ? 0 : size < 65536 ? 2 : 8;
    frame += static_cast<char>(0x80 | (bytes == 0 ? size : bytes == 2 ? 126 : 127));
    for (size_t i = bytes; i-- > 0;) frame += static_cast<char>(size >> (8 * i));
    Write(frame.append(4, '\0').append(message));
}

std::string Wire::Receive() {
    std::string message;
    while (true) {
        const std::string head = Read(2);
        size_t size = head[1] & 0x7f;
        if (size > 125) {
            const std::string digits = Read(size == 126 ? 2 : 8);
            size = 0;
            for (const char digit : digits) size = size << 8 | static_cast<unsigned char>(digit);
        }
        const std::string part = Read(size);
        const int kind = head[0] & 0x0f;
        if (kind == 8) return "";
        if (kind > 8) continue;  // a ping
        message += part;
        bool wasCompressed;
        if (head[0] & 0x80)
            return SharedModel::BrotliHelper::DecompressToStringFromBase64String(message, wasCompressed);
    }
}

// ---- Players ----

TestPlayer::TestPlayer(const TestServer& server, std::string deviceKey)
    : DeviceKey(std::move(deviceKey)), _wire(std::make_unique<Wire>(server.Port())) {
    SharedModel::DeviceLoginRequest request;
    request.UserDeviceInfo = std::make_shared<SharedModel::UserDeviceInfo>();
    request.UserDeviceInfo->DeviceKey = DeviceKey;
    request.UserDeviceInfo->RulesOfBattle = SharedModel::RulesOfBattle;
    request.UserDeviceInfo->DeviceType = SharedModel::DeviceType::DeviceTypeAndroid;
    Core::ReadJson(_wire->Http("POST", request.Route.Url, "", request.ToJson()), Login);
    Token = Login.Jwt.Value();
    _wire->OpenSocket("/EstablishWebSocket?requestid=first&jwt=" + Token);
    Check(_wire->Receive().find("first") != std::string::npos, "no welcome");
}

std::string TestPlayer::Ask(const Core::Text& requestId, const std::string& message) {
    _wire->Send(message);
    while (true) {
        const std::string received = _wire->Receive();
        Check(!received.empty(), "the socket was closed");
        if (received.find("\"RequestId\":\"" + requestId.Value() + "\"") != std::string::npos) return received;
        _pushes.push_back(received);
    }
}

std::string TestPlayer::NextPush() {
    if (_pushes.empty()) return _wire->Receive();
    const std::string first = _pushes.front();
    _pushes.erase(_pushes.begin());
    return first;
}

}  // namespace LocalServer
