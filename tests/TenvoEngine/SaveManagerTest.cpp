#include <gtest/gtest.h>

#include <filesystem>

#include "TenvoEngine/Data/SaveManager.h"

namespace TenvoEngine {

TEST(SaveManager, KeepsSettingsApartFromSaves) {
    const std::string folder = testing::TempDir() + "/save-manager";
    std::filesystem::remove_all(folder);
    SaveManager::Open(folder);
    EXPECT_EQ(SaveManager::GetString("configServer", "Prod"), "Prod");
    EXPECT_TRUE(SaveDataConfig::HpBarFilter);
    EXPECT_FALSE(SaveDataConfig::PathOffFilter);

    SaveManager::SetString("configServer", "Dev");
    SaveManager::SetFloat("soundvolumeKey", 0.25f);
    SaveDataConfig::CurrentChatChannel = 3;
    SaveDataConfig::HpBarFilter = false;
    SaveManager::Open(folder);  // the next run
    EXPECT_EQ(SaveManager::GetString("configServer"), "Dev");
    EXPECT_EQ(SaveManager::GetFloat("soundvolumeKey", 1), 0.25f);
    EXPECT_EQ(SaveDataConfig::CurrentChatChannel, 3);

    SaveManager::DeleteAll();
    EXPECT_EQ(SaveDataConfig::CurrentChatChannel, 1);
    EXPECT_FALSE(SaveDataConfig::HpBarFilter);
    std::filesystem::remove_all(folder);
}

}  // namespace TenvoEngine
