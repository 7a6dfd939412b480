#include "Orvane2/Session/Configuration.h"

#include <gtest/gtest.h>

#include "Core/Files.h"
#include "Orvane2/Session/FeatureManager.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {

using Configuration::Server, TenvoEngine::SaveManager;

struct ClientConfiguration : testing::Test {
    ClientConfiguration() {
        SaveManager::Open(Folder);
        Configuration::SetCommandLineUrl("");
    }
    ~ClientConfiguration() override {
        FeatureManager::ApiUrl = Url;
        FeatureManager::Flags = {};
    }
    const std::string Folder = testing::TempDir() + "configuration";
    std::string Url = FeatureManager::ApiUrl;
};

TEST_F(ClientConfiguration, EverythingFollowsTheAddress) {
    EXPECT_EQ(Configuration::CurrentServer(), Server::Localhost);
    EXPECT_EQ(Configuration::WebSocketUrl(), "ws://localhost:5000");
    FeatureManager::ApiUrl = "https://stars.example";
    EXPECT_EQ(Configuration::CurrentServer(), Server::Dev);
    EXPECT_EQ(Configuration::WebSocketUrl(), "wss://stars.example");

    Core::WriteFile(Configuration::LoadDesignsResponsePath(), "designs");
    Core::WriteFile(Folder + "/other", "kept");
    EXPECT_TRUE(Configuration::DeleteDesignDirectory());
    FeatureManager::ApiUrl = "";
    EXPECT_FALSE(Configuration::DeleteDesignDirectory());
    EXPECT_EQ(Core::ReadFile(Folder + "/other"), "kept");
}

TEST_F(ClientConfiguration, NothingLeavesTheMachineUnencrypted) {
    for (const char* right : {"https://stars.example", "http://localhost:5000", "http://127.0.0.1"})
        EXPECT_TRUE(Configuration::IsAddress(right)) << right;
    for (const char* wrong : {"http://stars.example", "http://localhost.example", "http://localhost@stars.example",
                              "https://", "http://", "ftp://localhost", ""})
        EXPECT_FALSE(Configuration::IsAddress(wrong)) << wrong;
}

TEST_F(ClientConfiguration, TheHostTurnsSwitches) {
    int addresses = 0;
    const int token = FeatureManager::onAPIUrlFetched.Add([&] { ++addresses; });
    const std::string json =
        R"({"enable_heartbeat":false,"show_debug_info":"yes","camera_damping":0.5,"grid_color":"Blue",
            "show_grid":"Rainbow","api_url":"https://stars.example/","unknown":1})";
    FeatureManager::EngineRemoteConfigFetchReady(json);
    FeatureManager::EngineRemoteConfigFetchReady(json);
    FeatureManager::EngineRemoteConfigFetchReady(R"({"api_url":"","enable_camera_shake":false})");
    FeatureManager::EngineRemoteConfigFetchReady("<html>");
    FeatureManager::onAPIUrlFetched.Remove(token);
    EXPECT_EQ(addresses, 1);
    EXPECT_FALSE(FeatureManager::Flags.EnableHeartbeat);
    EXPECT_FALSE(FeatureManager::Flags.EnableCameraShake);
    EXPECT_TRUE(FeatureManager::Flags.EnableDebrisSpawning);
    EXPECT_EQ(FeatureManager::Flags.CameraDamping, 0.5f);
    EXPECT_EQ(FeatureManager::Flags.GridColor, EGridColor::Blue);
    EXPECT_EQ(FeatureManager::Flags.ShowGrid, EShowGrid::Never);
}

TEST_F(ClientConfiguration, AnAddressHoldsOnceSomebodySignedInThere) {
    const auto follow = [](const std::string& address) {
        FeatureManager::EngineRemoteConfigFetchReady(R"({"api_url":")" + address + "\"}");
    };
    const auto afterRestart = [&] {
        FeatureManager::ApiUrl = Url;
        FeatureManager::InitAPIUrl();
        return Configuration::ApiUrl();
    };
    follow("https://wrong.example");
    EXPECT_TRUE(FeatureManager::LeaveAPIUrl());
    EXPECT_EQ(Configuration::ApiUrl(), Url);
    EXPECT_FALSE(FeatureManager::LeaveAPIUrl());

    Configuration::SetCommandLineUrl("http://localhost:7000");  // a visit
    follow("https://elsewhere.example");
    FeatureManager::KeepAPIUrl();
    Configuration::SetCommandLineUrl("");
    EXPECT_EQ(afterRestart(), Url);

    follow("https://stars.example/");
    FeatureManager::KeepAPIUrl();
    EXPECT_EQ(afterRestart(), "https://stars.example");
    SaveManager::DeleteAll();
}

}  // namespace Orvane2
