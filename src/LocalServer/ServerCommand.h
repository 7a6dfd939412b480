#pragma once
#include <span>
#include <string>

namespace LocalServer {

// `orvane2 server --data FOLDER [--port N] [--assets FOLDER] [--examples]`: answers until the program is told to end.
int RunServer(std::span<const std::string> arguments);

}  // namespace LocalServer
