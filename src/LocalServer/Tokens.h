#pragma once
#include "LocalServer/Realm.h"

namespace LocalServer {

// What is kept of a secret.
std::string HashOf(std::string_view secret);
// Signs a device in; its earlier token ends.
std::string NewToken(Realm& realm, int userId, int deviceId);
int UserOfToken(const Realm& realm, std::string_view token);  // 0 for an unknown one

}  // namespace LocalServer
