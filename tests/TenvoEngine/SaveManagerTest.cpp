#include <gtest/gtest.h>

#include "Core/Files.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace TenvoEngine {

TEST(SaveManager, KeepsSettingsApartFromSaves) {
    SaveManager::Open(testing::TempDir());
    EXPECT_EQ(SaveManager::GetString("configServer", "Prod"), "Prod");
    EXPECT_TRUE(SaveDataConfig::HpBarFilter);
    EXPECT_FALSE(SaveDataConfig::PathOffFilter);

    SaveManager::SetString("configServer", "Dev");
    SaveManager::SetFloat("soundvolumeKey", 0.25f);
    SaveDataConfig::CurrentChatChannel = 3;
    SaveDataConfig::HpBarFilter = false;
    SaveManager::Open(testing::TempDir());  // the next run
    EXPECT_EQ(SaveManager::GetString("configServer"), "Dev");
    EXPECT_EQ(SaveManager::GetFloat("soundvolumeKey", 1), 0.25f);
    EXPECT_EQ(SaveDataConfig::CurrentChatChannel, 3);

    SaveManager::DeleteAll();
    EXPECT_EQ(SaveDataConfig::CurrentChatChannel, 1);
    EXPECT_FALSE(SaveDataConfig::HpBarFilter);
}

TEST(SaveManager, StartsAnewWhereItsFileBroke) {
    const std::string folder = testing::TempDir() + "broken";
    Core::WriteFile(folder + "/settings.db", std::string(5000, 'x'));
    SaveManager::Open(folder);
    SaveManager::SetInt("volume", 3);
    EXPECT_EQ(SaveManager::GetInt("volume"), 3);
    EXPECT_EQ(Core::ReadFile(folder + "/settings.db.broken").size(), 5000u);
}

}  // namespace TenvoEngine
