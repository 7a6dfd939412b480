#include "Orvane2/Api/DeviceLogin.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "Core/Files.h"
#include "Orvane2/Session/Configuration.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {

TEST(DeviceLogin, NoServerLearnsAKeyThatOpensAnotherOne) {
    TenvoEngine::SaveManager::Open(testing::TempDir());
    PlayAs("captain");
    const auto keyFor = [](const std::string& url) {
        Configuration::SetCommandLineUrl(url);
        return GetDeviceKey();
    };
    const std::string own = keyFor("http://localhost:5000"), other = keyFor("https://tern.example");
    EXPECT_NE(own, other);
    EXPECT_NE(other, keyFor("https://tern.example:8443")) << "somebody else may host there";
    EXPECT_EQ(other, keyFor("https://Tern.example:443/"));
    EXPECT_EQ(own, keyFor("http://127.0.0.1:5000"));

    // Earlier games showed all servers the same one.
    Configuration::SetCommandLineUrl("https://wick.example");
    std::filesystem::create_directories(Configuration::DesignDirectory());
    Core::WritePrivateFile(testing::TempDir() + "/device.key", "known");
    EXPECT_NE(keyFor("https://tern.example"), "captain:known") << "nobody has played there yet";
    EXPECT_EQ(keyFor("http://localhost:5000"), "captain:known");
    EXPECT_EQ(keyFor("https://wick.example"), "captain:known") << "whoever plays there, too, would lose their account";
    Configuration::SetCommandLineUrl("");
    PlayAs("");
}

}  // namespace Orvane2
