#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace SharedModel {

// How a dedicated battle server is told where to listen. The server of one machine has options of its own.
struct CommandLineHelper {
    // What follows the first argument of that name.
    static std::optional<std::string> GetCommandLineArgument(std::string_view name);
    // The number after "-port", 7777 without one.
    static uint16_t GetPortFromCommandLineArguments();

    // ---- Named, but read by nobody ----
    // The first IPv4 address of this machine.
    static std::string GetLocalIPAddress();
};

}  // namespace SharedModel
