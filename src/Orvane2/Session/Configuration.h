#pragma once
#include <string>
#include <string_view>

#include "Core/Enum.h"

namespace Orvane2 {

// The client's build number, which also picks the version of its assets.
inline constexpr int BUILD_NUMBER = 11239;

// Made by a developer, with CMAKE_BUILD_TYPE=Debug.
#ifdef DEBUG_BUILD
inline constexpr bool IsDebugBuild = true;
#else
inline constexpr bool IsDebugBuild = false;
#endif

// Which server the client talks to, and where it keeps its files. Paths follow the address: they are asked for again at
// each use.
namespace Configuration {

// The names stand in addresses of assets and in stored keys.
ENUM(Server, None = 0, Localhost = 1, Dev = 2, Staging = 3, Prod = 4, Backup = 5)

std::string GetAPIURL(Server server);
// What was chosen on the command line, else by hand, else what the remote configuration said last.
std::string ApiUrl();
void SetCommandLineUrl(std::string url);  // an empty one takes the choice back
// Of a server that the client may talk to: what leaves this machine is encrypted.
bool IsAddress(std::string_view url);
Server CurrentServer();
std::string WebSocketUrl();
std::string AssetDownloadUrl();  // of downloadable files
std::string AppStoreLink();

Server OverrideConfigServer();
void SetOverrideConfigServer(Server server);  // None takes the choice back

std::string DesignDirectory();  // holds what belongs to one address
std::string LoadDesignsResponsePath();
// Deletes the folder of the present address with all that is in it, and nothing else. False when there was none.
bool DeleteDesignDirectory();

inline std::string ServerEnv;  // the name that the server gave at login
inline bool ShouldHideBank = false;

}  // namespace Configuration

}  // namespace Orvane2
