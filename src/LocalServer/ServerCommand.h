#pragma once
#include <filesystem>
#include <span>
#include <string>

namespace LocalServer {

// `orvane2 server --data FOLDER [--port N] [--assets FOLDER] [--examples]`: answers until the program is told to end.
// The folders are told as seen from where its host stood.
int RunServer(std::span<const std::string> arguments, const std::filesystem::path& stoodIn = {});

}  // namespace LocalServer
