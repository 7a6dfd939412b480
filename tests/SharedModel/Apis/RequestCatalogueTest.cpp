/*
 * Goes through the registered record types and checks rules that every request has to keep: a path
 * of its own, a faithful round trip through the query, and no secrets in addresses. Requests()
 * makes one object of each type that has a path, and the request tests loop over that list, so a
 * newly registered request is covered without a change here. The last test looks at all records,
 * not just requests.
 */
#include <gtest/gtest.h>

#include <map>

#include "Core/SampleRecord.h"
#include "Core/Strings.h"
#include "LocalServer/Query.h"
#include "SharedModel/Apis/ApiBase.h"

// Every request of the game goes through these tests by having a member table.
namespace SharedModel {
namespace {

// Type refers to the entry in the registry and is not owned, while Request is a fresh object of
// that type.
struct Entry {
    const Core::RecordType& Type;
    std::shared_ptr<ApiRequestBase> Request;

    std::string Name() const { return std::string(Type.Name()); }
};

// The requests that have a path; the others are what these derive from.
std::vector<Entry> Requests() {
    std::vector<Entry> requests;
    for (const Core::RecordType* type : Core::RecordType::All()) {
        // Make() returns an untyped pointer. Having this member is what marks a type as a request,
        // and the cast below relies on it.
        if (!type->FindName("ApiEndpoint")) continue;
        const auto request = std::static_pointer_cast<ApiRequestBase>(type->Traits().Make());
        if (!request->ActualRoute().Url.empty()) requests.push_back({*type, request});
    }
    return requests;
}

TEST(EveryRequest, IsSentAsItselfOnAPathOfItsOwn) {
    // The server tells these apart by what they hold.
    const std::set<std::string> shared = {"RequestResetPasswordEmailRequest", "StartGroundBattleRequest"};
    std::map<std::string, std::string> owners;
    for (const Entry& entry : Requests()) {
        EXPECT_EQ(entry.Request->ActualType().Name(), entry.Type.Name());
        const ApiRoute& route = entry.Request->ActualRoute();
        EXPECT_TRUE(Core::EqualsIgnoreCase(route.Method, "GET") || Core::EqualsIgnoreCase(route.Method, "POST"))
            << entry.Name();
        if (shared.contains(entry.Name())) continue;
        // Paths are compared in lower case, so two that differ only in case collide. emplace keeps
        // the first owner, which lets the message name both requests.
        const auto [owner, isNew] = owners.emplace(Core::Lower(route.Url), entry.Name());
        EXPECT_TRUE(isNew) << entry.Name() << " has the path of " << owner->second;
    }
    // Without this, an empty registry would let the loop pass with nothing checked.
    EXPECT_GT(owners.size(), 250u);
}

TEST(EveryRequest, ComesBackFromItsQuery) {
    for (const auto& [type, request] : Requests()) {
        if (request->ActualRoute().Method != "GET") continue;
        // Fills the request with sample values, turns it into a query and back into JSON, and
        // reads that into a second object. The objects are untyped here, so their JSON is compared
        // instead.
        Core::JsonWriter sample;
        Core::WriteSampleRecord(type, sample, 2);
        Core::JsonReader(sample.Out).ReadRecord(type, request.get());
        const std::string sent = request->ToJson();
        // The qualified call uses the parameters as the base writes them, even where a request has
        // its own version.
        const std::string arrived = LocalServer::JsonFromQuery(type, request->ApiRequestBase::ToUrlParameters());
        const std::shared_ptr<void> read = type.Traits().Make();
        Core::JsonReader(arrived).ReadRecord(type, read.get());
        EXPECT_EQ(Core::WriteJson(type, read.get()), sent) << type.Name();
    }
}

TEST(EveryRequest, KeepsItsSecretsOutOfAddresses) {
    // Nobody sends these: their key would stand in the address.
    const std::set<std::string> neverSent = {"GetByDeviceKeyRequest", "ListCharacterProfilesRequest",
                                             "ListStickersRequest"};
    for (const Entry& entry : Requests()) {
        const ApiRoute& route = entry.Request->ActualRoute();
        // The parameters of a GET stand in its address, so a secret member is a fault there,
        // except for Jwt. Requests with other methods may hold secrets.
        for (const Core::Member& member : entry.Type.Members())
            if (route.Method == "GET" && member.Has(Core::Secret) && member.Name != "Jwt")
                EXPECT_TRUE(neverSent.contains(entry.Name())) << entry.Name() << "." << member.Name;
        // A device signs in before there is a socket.
        if (entry.Type.FindName("UserDeviceInfo")) EXPECT_TRUE(route.ForceHttp) << entry.Name();
    }
}

TEST(EveryRequest, ThatKorrinMayCoverCanSaySo) {
    for (const Entry& entry : Requests())
        if (entry.Request->ActualRoute().KorrinConvert[0])
            EXPECT_TRUE(entry.Type.FindName("UseKorrinConvert")) << entry.Name();
}

TEST(EveryRecord, WritesEachKeyOnce) {
    for (const Core::RecordType* type : Core::RecordType::All()) {
        std::set<std::string_view> keys;
        // Members marked NoWrite may share a key with another, since they never reach the text.
        for (const Core::Member& member : type->Members())
            if (!member.Has(Core::NoWrite))
                EXPECT_TRUE(keys.insert(member.Key).second) << type->Name() << "." << member.Key;
    }
}

}  // namespace
}  // namespace SharedModel
