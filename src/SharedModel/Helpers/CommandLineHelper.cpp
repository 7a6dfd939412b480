#include "SharedModel/Helpers/CommandLineHelper.h"

#include <arpa/inet.h>
#include <netdb.h>
#include <unistd.h>

#include <climits>
#include <fstream>
#include <stdexcept>

#include "Core/Log.h"
#include "Core/Numbers.h"

namespace SharedModel {

std::optional<std::string> CommandLineHelper::GetCommandLineArgument(std::string_view name) {
    std::ifstream line("/proc/self/cmdline");
    for (std::string argument; std::getline(line, argument, '\0');)
        if (argument == name) return std::getline(line, argument, '\0') ? std::optional(argument) : std::nullopt;
    return std::nullopt;
}

uint16_t CommandLineHelper::GetPortFromCommandLineArguments() {
    const std::string text = GetCommandLineArgument("-port").value_or("");
    if (text.empty()) {
        Core::Log(Core::LogLevel::Info, "Port set to default: 7777");
        return 7777;
    }
    const int port = Core::TryParseInt(text).value_or(0);
    if (port <= 0 || port > USHRT_MAX)
        throw std::runtime_error("Failed to acquired Port number from command line arguments: 0");
    Core::Log(Core::LogLevel::Info,
              "Successfully acquired Port number from command line arguments: " + std::to_string(port));
    return static_cast<uint16_t>(port);
}

// ---- Named, but read by nobody ----

std::string CommandLineHelper::GetLocalIPAddress() {
    char host[256] = "", address[INET_ADDRSTRLEN] = "";
    gethostname(host, sizeof host - 1);
    addrinfo wanted{}, *found = nullptr;
    wanted.ai_family = AF_INET;
    if (getaddrinfo(host, nullptr, &wanted, &found) == 0) {
        const auto* first = reinterpret_cast<const sockaddr_in*>(found->ai_addr);
        inet_ntop(AF_INET, &first->sin_addr, address, sizeof address);
        freeaddrinfo(found);
    }
    if (!*address) throw std::runtime_error("No network adapters with an IPv4 address in the system!");
    return address;
}

}  // namespace SharedModel
