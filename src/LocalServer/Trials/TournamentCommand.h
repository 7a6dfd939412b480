#pragma once
#include <span>
#include <string>

namespace LocalServer {

// `orvane2 tournament`, without the first word: all opponents of a hull fight each other, and tables tell how it went.
int RunTournament(std::span<const std::string> arguments);

}  // namespace LocalServer
