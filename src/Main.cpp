#include <fmt/format.h>

#include <algorithm>
#include <filesystem>
#include <string>
#include <vector>

#include "Core/Ways.h"
#include "LocalServer/ServerCommand.h"
#include "LocalServer/Trials/TournamentCommand.h"
#include "Orvane2/Tools/BattleCommand.h"
#include "Orvane2/Tools/ContentFolder.h"
#include "Orvane2/Tools/PlayCommand.h"

static constexpr const char* Help = R"(orvane2 {}

  orvane2 play            the game, in its window
      --server URL        talks to that server
      --account NAME      has a ship from the start, as newcomer, captain or admiral, where the server has examples
      --language KEY      speaks a language of content/texts, as en
      --scene NAME        opens a developers' scene in place of the game, without an account: TestGridScene,
                          StudioScene, LoadTestScene, UITestScene
      --screenshot FILE   plays without a display, and ends with a picture
      --after SECONDS     so long after the start
      --tap NAME          taps the object of that name first; several in their order
  orvane2 battle          fights an example battle and tells its course
  orvane2 battle FILE     fights a stored battle, or that of a FOLDER made like content/battles/first
      --log               with the lines of its log
      --tree FROM-TO      with the actions of those frames
      --save, --check     keeps the digests of its states beside it, or compares with them
  orvane2 tournament      lets all opponents fight each other and tells how it went
      --hull N            only those with a hull of that level
      --seeds N           so many fights of each pair, from either side
      --newcomers N       new captains in so many worlds fight whomever the server sends them, in place of all that
      --people N          so many people of all kinds live on one server, and a table tells which promises it keeps
      --days N            for so long
      --seed N            in this world only, and not in several at once
  orvane2 server --data FOLDER
                          answers the game on this machine; the folder keeps its world
      --port N            other than 5000; 0 takes any free one
      --assets FOLDER     other than content
      --examples          lets games begin with the ships of --account: to try things out, not for players
)";

int main(int count, char** values) {
    Core::TellCrashes();
    const std::vector<std::string> arguments(values + 1, values + count);
    const std::string command = arguments.empty() ? "play" : arguments[0];
    if (std::ranges::find(arguments, "--help") != arguments.end()) {
        fmt::print(Help, VERSION);
        return 0;
    }
    try {
        const std::span options = std::span(arguments).subspan(arguments.empty() ? 0 : 1);
        if (command == "play") return Orvane2::RunGame(options);
        if (command == "battle")
            return options.empty() ? Orvane2::TellBattle("content/battles/first") : Orvane2::RunBattle(options);
        if (command == "tournament") {
            Orvane2::WorkBesideContent();
            return LocalServer::RunTournament(options);
        }
        if (command == "server") {
            const std::filesystem::path stoodIn = std::filesystem::current_path();
            Orvane2::WorkBesideContent();
            return LocalServer::RunServer(options, stoodIn);
        }
    } catch (const std::exception& error) {
        fmt::print(stderr, "{}\n", error.what());
        return 1;
    }
    fmt::print(Help, VERSION);
    return command == "--version" ? 0 : 1;
}
