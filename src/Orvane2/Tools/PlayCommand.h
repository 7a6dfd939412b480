#pragma once
#include <span>
#include <string>

namespace Orvane2 {

// `orvane2 play`: the game in its window, until the player closes it. Returns the exit code.
//   --server URL        talks to that server
//   --screenshot FILE   plays without a display, and ends with a picture
//   --after SECONDS     that long after the start; 5 unless told otherwise
//   --scene NAME        opens a developers' scene in place of the game
//   --tap NAME          taps the object of that name or path once it is there; several come one after the other
int RunGame(std::span<const std::string> arguments);

}  // namespace Orvane2
