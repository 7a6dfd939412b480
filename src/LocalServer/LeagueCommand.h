#pragma once
#include <span>
#include <string>

namespace LocalServer {

// `orvane2 league`, without the first word: all opponents of a hull fight each other, and tables tell how it went.
int RunLeague(std::span<const std::string> arguments);

}  // namespace LocalServer
