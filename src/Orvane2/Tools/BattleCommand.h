#pragma once
#include <span>
#include <string>

namespace Orvane2 {

// `orvane2 battle FILE`: fights a stored battle to its end and tells how it went. Returns the exit code. The battle may
// also be a folder, as content/battles/first.
//   --log          the lines of the battle's log
//   --tree A-B     the actions of those frames as a tree
//   --save         keeps the digests of the battle beside it
//   --check        compares with them and names the first difference
int RunBattle(std::span<const std::string> arguments);
// The same for an example, with what happens on the way.
int TellBattle(const std::string& file);

}  // namespace Orvane2
