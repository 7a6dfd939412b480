#include "LocalServer/Tokens.h"

#include "Core/Cipher.h"
#include "Core/Codec.h"
#include "Core/Numbers.h"
#include "Core/Strings.h"

namespace LocalServer {

static constexpr double LongestDays = 30;

std::string HashOf(std::string_view secret) { return Core::Base64Encode(Core::Sha256(secret)); }

// Tokens stand in addresses, too.
static std::string NewSecret() {
    std::string text = Core::ReplaceAll(Core::Base64Encode(Core::SecretBytes(32)), "=", "");
    for (char& c : text) c = c == '+' ? '-' : c == '/' ? '_' : c;
    return text;
}

std::string NewToken(Realm& realm, int userId, int deviceId) {
    std::vector<SignIn*> old;
    const DateTime now = Core::Clock::UtcNow();
    for (const auto& [id, signIn] : realm.SignIns.All())
        if (signIn->DeviceId == deviceId || signIn->SignedInAt < now.AddDays(-LongestDays)) old.push_back(signIn.get());
    for (SignIn* signIn : old) realm.SignIns.Remove(*signIn);

    const std::string secret = NewSecret();
    auto signIn = std::make_shared<SignIn>();
    signIn->UserId = userId;
    signIn->DeviceId = deviceId;
    signIn->SecretHash = HashOf(secret);
    return std::to_string(realm.SignIns.Add(signIn).Id) + "." + secret;
}

int UserOfToken(const Realm& realm, std::string_view token) {
    const size_t point = std::min(token.find('.'), token.size());
    const SignIn* const signIn = realm.SignIns.Find(Core::TryParseInt(token.substr(0, point)).value_or(0));
    const bool isRight = signIn && point < token.size() && signIn->SecretHash == HashOf(token.substr(point + 1));
    return isRight ? signIn->UserId : 0;
}

}  // namespace LocalServer
