#include "LocalServer/Tokens.h"

#include <fmt/format.h>

#include <algorithm>

#include "Core/Cipher.h"
#include "Core/Codec.h"
#include "Core/Numbers.h"
#include "Core/Strings.h"
#include "SharedModel/GameLogic/RulesOfBattle.h"

namespace LocalServer {

static constexpr double LongestDays = 30;

std::string HashOf(std::string_view secret) { return Core::Base64Encode(Core::Sha256(secret)); }

// Tokens stand in addresses, too.
static std::string NewSecret() {
    std::string text = Core::ReplaceAll(Core::Base64Encode(Core::SecretBytes(32)), "=", "");
    for (char& c : text) c = c == '+' ? '-' : c == '/' ? '_' : c;
    return text;
}

static std::string boundTo;

void BindTokensTo(int versionOfDesigns) { boundTo = fmt::format("{}.{}.", versionOfDesigns, RulesOfBattle); }

static std::string KeptOf(std::string_view secret) { return HashOf(boundTo + std::string(secret)); }

std::string NewToken(Realm& realm, int userId, int deviceId) {
    std::vector<SignIn*> own;
    for (const auto& [id, signIn] : realm.SignIns.All())
        if (signIn->UserId == userId) own.push_back(signIn.get());
    std::ranges::stable_sort(own, {}, &SignIn::LastUsedAt);
    const DateTime oldest = Core::Clock::UtcNow().AddDays(-LongestDays);
    for (size_t i = 0; i < own.size(); ++i)
        if (own[i]->SignedInAt < oldest || i + MostTokens <= own.size()) realm.SignIns.Remove(*own[i]);

    const std::string secret = NewSecret();
    auto signIn = std::make_shared<SignIn>();
    signIn->UserId = userId;
    signIn->DeviceId = deviceId;
    signIn->SecretHash = KeptOf(secret);
    signIn->LastUsedAt = {};  // a list of accounts brings many that nobody uses: they go first
    return std::to_string(realm.SignIns.Add(signIn).Id) + "." + secret;
}

SignIn* SignInOf(const Realm& realm, std::string_view token) {
    const size_t point = std::min(token.find('.'), token.size());
    SignIn* const signIn = realm.SignIns.Find(Core::TryParseInt(token.substr(0, point)).value_or(0));
    const bool isRight = signIn && signIn->SignedInAt.AddDays(LongestDays) > Core::Clock::UtcNow() &&
                         point < token.size() && signIn->SecretHash == KeptOf(token.substr(point + 1));
    if (!isRight) return nullptr;
    signIn->LastUsedAt = Core::Clock::UtcNow();
    return signIn;
}

int UserOfToken(const Realm& realm, std::string_view token) {
    const SignIn* const signIn = SignInOf(realm, token);
    return signIn ? signIn->UserId : 0;
}

Device* FindDevice(const Realm& realm, const Text& key) {
    const std::string hash = HashOf(key.Value());
    for (const auto& [id, device] : realm.Devices.All())
        if (device->DeviceKey == hash) return device.get();
    return nullptr;
}

Device& SetDevice(Realm& realm, const Text& key, int userId) {
    Device* device = FindDevice(realm, key);
    if (!device) {
        std::vector<Device*> own;
        for (const auto& [id, known] : realm.Devices.All())
            if (known->UserId == userId) own.push_back(known.get());
        if (own.size() >= MostTokens) realm.Devices.Remove(*own.front());
        auto added = std::make_shared<Device>();
        added->DeviceKey = HashOf(key.Value());
        device = &realm.Devices.Add(added);
    }
    realm.Devices.Touch(*device).UserId = userId;
    return *device;
}

template <class T>
static void RemoveAll(Table<T>& table, int T::* member, int value) {
    std::vector<T*> gone;
    for (const auto& [id, record] : table.All())
        if ((*record).*member == value) gone.push_back(record.get());
    for (T* record : gone) table.Remove(*record);
}

void RemoveDevice(Realm& realm, Device& device) {
    RemoveAll(realm.SignIns, &SignIn::DeviceId, device.Id);
    realm.Devices.Remove(device);
}

void SignOutEverywhere(Realm& realm, int userId) {
    RemoveAll(realm.SignIns, &SignIn::UserId, userId);
    RemoveAll(realm.Devices, &Device::UserId, userId);
}

}  // namespace LocalServer
