#include "Engine/Storage/Storage.h"

#include <gtest/gtest.h>

#include "Core/Files.h"

TEST(Storage, KeepsValuesAcrossRuns) {
    const std::string path = testing::TempDir() + "values.db";
    {
        Engine::Storage storage(path);
        storage.SetInt("volume", 7);
        storage.SetText("name'); DROP TABLE Value; --", "Wick");
        storage.Set("seen", std::vector<int>{3, 1});
        EXPECT_THROW(storage.Together([&] {
            storage.SetInt("volume", 1);
            throw std::runtime_error("power cut");
        }),
                     std::runtime_error);
    }
    Engine::Storage storage(path);
    EXPECT_EQ(storage.GetInt("volume"), 7);
    EXPECT_EQ(storage.GetText("name'); DROP TABLE Value; --"), "Wick");
    EXPECT_EQ(storage.Get<std::vector<int>>("seen"), (std::vector{3, 1}));
    EXPECT_EQ(storage.GetInt("name'); DROP TABLE Value; --", 5), 5);
    storage.Remove("volume");
    EXPECT_FALSE(storage.Contains("volume"));
}

TEST(Storage, IsCopiedOverWhatACrashLeftOfAnotherCopy) {
    const std::string copy = testing::TempDir() + "copy.db";
    Engine::Storage storage(testing::TempDir() + "values.db");
    storage.SetInt("volume", 7);
    Core::WriteFile(copy + ".new", "half of something");
    storage.CopyTo(copy);
    EXPECT_EQ(Engine::Storage(copy).GetInt("volume"), 7);
}
