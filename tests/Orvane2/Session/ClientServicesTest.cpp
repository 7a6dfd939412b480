#include "Orvane2/Session/ClientServices.h"

#include "Orvane2/Api/ApiTest.h"
#include "Orvane2/Assets/AssetConfig.h"

namespace Orvane2 {
namespace {

struct ClientServicesTest : ApiTest {};

TEST_F(ClientServicesTest, TheModelAsksTheServerAndHearsWhatCameOfIt) {
    SharedModel::Requests& requests = *SharedModel::Services().Requests;
    std::vector<std::string> told;
    const auto note = [&](const std::string& what) {
        return [&told, what](auto success) { told.push_back(what + " " + std::to_string(success)); };
    };
    server.Answer({R"({"IsSuccess":true})"});
    requests.CollectTask(5, note("task"));
    ASSERT_TRUE(client.World.StepUntil([&] { return told.size() == 1; }));
    server.Answer({R"({"ErrorCode":3,"ErrorMessage":"The hold is full."})"});
    requests.ClaimAchievement(6, note("achievement"));
    ASSERT_TRUE(client.World.StepUntil([&] { return told.size() == 2; }));
    EXPECT_EQ(told, (std::vector<std::string>{"task 1", "achievement 0"}));
    EXPECT_EQ(alerts.size(), 1u);
}

TEST_F(ClientServicesTest, TheModelKnowsFixedArtByItsRole) {
    SharedModel::Assets& assets = *SharedModel::Services().Assets;
    EXPECT_EQ(assets.AssetId("DroneIconAsset"), ConfigAsset<AssetConfig>().DroneIconAsset.Id);
    EXPECT_EQ(assets.AssetId("NoSuchAsset"), 0);
    EXPECT_TRUE(assets.GetPreloadAssetIdSet().Contains(1698));
}

}  // namespace
}  // namespace Orvane2
