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

    SaveManager::SetString("_curChatChannel", "three");
    EXPECT_EQ(SaveDataConfig::CurrentChatChannel, 1);

    SaveManager::DeleteAll();
    EXPECT_EQ(SaveDataConfig::CurrentChatChannel, 1);
    EXPECT_FALSE(SaveDataConfig::HpBarFilter);
}

TEST(SaveManager, StartsAnewWhereItsFileBroke) {
    const std::string folder = testing::TempDir() + "broken", settings = folder + "/settings.db";
    const auto breakWith = [&](const std::string& content) {
        Core::WriteFile(settings, content);
        SaveManager::Open(folder);
        EXPECT_EQ(SaveManager::GetInt("volume", 7), 7);
        SaveManager::SetInt("volume", 3);
        EXPECT_EQ(SaveManager::GetInt("volume"), 3);
        EXPECT_EQ(Core::ReadFile(settings + ".broken"), content);
        SaveManager::Open(testing::TempDir());
    };
    breakWith(std::string(5000, 'x'));
    constexpr size_t page = 4096;
    breakWith(Core::ReadFile(settings).replace(page, page, page, 'x'));
    constexpr size_t whoWrites = 18;  // a format that nobody knows how to write
    breakWith(Core::ReadFile(settings).replace(whoWrites, 1, 1, 'x'));
    const std::string whole = Core::ReadFile(settings);
    breakWith(std::string(whole).replace(whole.find("Key TEXT"), 1, "H"));  // its table has other columns
}

}  // namespace TenvoEngine
