#pragma once
#include <string>

// Worlds in which screens show what nobody sees in the first week, for tests that look at them:
//
//     old    after a year of play: the longest names, the largest numbers, full lists, badges everywhere
//     bare   everything is empty, used up or closed
//
// All of it comes about by the server's own rules, or is left as they could have left it.
namespace LocalServer {

// Whoever signs in as one of the example accounts by a device with this key has lived there.
inline constexpr const char* KeyOfResidents = "resident";

// In a folder where there is no world yet.
void MakeWorld(const std::string& name, const std::string& folder);

}  // namespace LocalServer
