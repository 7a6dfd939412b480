#include <fmt/format.h>

#include <string>
#include <vector>

#include "LocalServer/ServerCommand.h"
#include "Orvane2/Tools/BattleCommand.h"
#include "Orvane2/Tools/ContentFolder.h"

static constexpr const char* Help = R"(orvane2 {}

  orvane2 play            fights an example battle and tells its course
  orvane2 battle FILE     fights a stored battle
      --log               with the lines of its log
      --tree FROM-TO      with the actions of those frames
      --save, --check     keeps the digests of its states beside the file, or compares with them
  orvane2 server --data FOLDER
                          answers the game on this machine; the folder keeps its world
      --port N            other than 5000; 0 takes any free one
      --assets FOLDER     other than content
)";

int main(int count, char** values) {
    const std::vector<std::string> arguments(values + 1, values + count);
    const std::string command = arguments.empty() ? "play" : arguments[0];
    try {
        if (command == "play") return Orvane2::TellBattle("content/battles/first.json");
        if (command == "server") {
            Orvane2::WorkBesideContent();
            return LocalServer::RunServer(std::span(arguments).subspan(1));
        }
        if (command == "battle") return Orvane2::RunBattle(std::span(arguments).subspan(1));
    } catch (const std::exception& error) {
        fmt::print(stderr, "{}\n", error.what());
        return 1;
    }
    fmt::print(Help, VERSION);
    return command == "--help" || command == "--version" ? 0 : 1;
}
