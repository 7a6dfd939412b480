#pragma once
#include "LocalServer/Realm.h"

namespace LocalServer {

// How many devices, and how many tokens, one player can have.
inline constexpr size_t MostTokens = 8;

// What is kept of a secret.
std::string HashOf(std::string_view secret);
// Tokens hold for the designs and the rules of battle that the game has begun with. With others it has to begin anew.
void BindTokensTo(int versionOfDesigns);
// For each sign-in. Those tokens of the player end that were not used for the longest time.
std::string NewToken(Realm& realm, int userId, int deviceId = 0);
SignIn* SignInOf(const Realm& realm, std::string_view token);  // null for an unknown one
int UserOfToken(const Realm& realm, std::string_view token);   // 0 for an unknown one

// Devices sign in by a key of their own; only its hash is kept.
Device* FindDevice(const Realm& realm, const Text& key);
Device& SetDevice(Realm& realm, const Text& key, int userId);

// Ends what was begun by it, and nothing that the player does elsewhere.
void RemoveDevice(Realm& realm, Device& device);
// Nobody speaks for the player any more.
void SignOutEverywhere(Realm& realm, int userId);

}  // namespace LocalServer
