#include "Engine/Storage/Storage.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/resource.h>

#include "Core/Files.h"
#include "Core/Strings.h"
#include "Engine/Storage/FullDisk.h"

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

TEST(Storage, AFullDiskIsToldAndStopsNobodyWhoAskedForThat) {
    Engine::Storage storage(testing::TempDir() + "full.db");
    storage.SetInt("volume", 7);
    const auto usual = signal(SIGXFSZ, SIG_IGN);
    rlimit any;
    getrlimit(RLIMIT_FSIZE, &any);
    const rlimit none{0, any.rlim_max};
    setrlimit(RLIMIT_FSIZE, &none);
    EXPECT_THROW(storage.Together([&] { storage.SetInt("volume", 8); }), Engine::LostWrite);
    int told = 0;
    Engine::OnFullDisk([&] { ++told; });
    storage.SetInt("volume", 9);
    Engine::OnFullDisk({});
    setrlimit(RLIMIT_FSIZE, &any);
    signal(SIGXFSZ, usual);
    EXPECT_EQ(told, 1);
    EXPECT_EQ(storage.GetInt("volume"), 7);
    storage.Together([&] { storage.SetInt("volume", 10); });
    EXPECT_EQ(storage.GetInt("volume"), 10);
}

TEST(Storage, IsCopiedOverWhatACrashLeftOfAnotherCopy) {
    const std::string copy = testing::TempDir() + "copy.db";
    Engine::Storage storage(testing::TempDir() + "values.db");
    storage.SetInt("volume", 7);
    Core::WriteFile(copy + ".new", "half of something");
    storage.CopyTo(copy);
    EXPECT_EQ(Engine::Storage(copy).GetInt("volume"), 7);
}

TEST(Storage, KeepsASoundCopyWhenItIsDamaged) {
    constexpr size_t page = 4096;
    const std::string path = testing::TempDir() + "damaged.db", copy = testing::TempDir() + "sound.db";
    {
        Engine::Storage storage(path);
        storage.SetInt("volumf", 6);
        storage.SetInt("volume", 7);
        storage.CopyTo(copy);
    }
    const std::string whole = Core::ReadFile(path);
    Core::WriteFile(path, std::string(whole).replace(page, page, page, 'x'));
    EXPECT_THROW(Engine::Storage(path).CopyTo(copy), Engine::BrokenStorage);
    EXPECT_EQ(Engine::Storage(copy).GetInt("volume"), 7);
    Core::WriteFile(path, std::string(whole).replace(whole.rfind("volume"), 1, "x"));
    EXPECT_EQ(Engine::Storage(path).GetInt("volume"), 7) << "only the order was damaged, by which it is found";
    Core::WriteFile(path, std::string(whole).replace(whole.rfind("volume") - 3, 1, "x"));  // how long its head is
    EXPECT_EQ(Engine::Storage(path).GetInt("volume"), 7) << "the damage also ended the search for damage";
    Core::WriteFile(path, std::string(whole).replace(whole.find("volumf"), 6, "volume"));
    EXPECT_EQ(Engine::Storage(path).GetInt("volumf"), 6) << "its key was damaged beside it, and not in the order";
    EXPECT_EQ(Engine::Storage(path).GetInt("volume"), 7) << "the other one looked newer";
    Core::WriteFile(path, std::string(whole).replace(36, 4, 4, 'x'));  // how many pages are free
    EXPECT_TRUE(Engine::Storage(path).IsWhole()) << "nothing new would find a place";
    Core::WriteFile(path, std::string(whole).replace(2 * page, page, page, 'x'));
    EXPECT_EQ(Engine::Storage(path).GetInt("volume"), 7) << "nothing was left of the order";
    Core::WriteFile(path, Core::ReplaceAll(whole, "volumf", "volume"));
    EXPECT_EQ(Engine::Storage(path).GetInt("volume"), 7) << "it was written again after it had been lost";
    EXPECT_TRUE(Engine::Storage(path).IsWhole());
    Core::WriteFile(path, std::string(whole).replace(page + 4, 1, 1, '\1'));  // how many values are on it
    EXPECT_FALSE(Engine::Storage(path).IsWhole()) << "what is left does not pass for all";
}
