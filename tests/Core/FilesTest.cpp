#include "Core/Files.h"

#include <gtest/gtest.h>

#include <filesystem>

TEST(Files, AreReplacedWhole) {
    const std::string folder = testing::TempDir();
    const std::string path = folder + "a/b.txt";
    EXPECT_EQ(Core::TryReadFile(path), std::nullopt);
    EXPECT_THROW(Core::ReadFile(path), std::runtime_error);
    Core::WriteFile(path, "one");
    Core::WriteFile(path, "");
    Core::WriteFile(path, "two");
    EXPECT_EQ(Core::ReadFile(path), "two");
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder + "a"), {}), 1) << "nothing is left beside it";
    EXPECT_THROW(Core::WriteFile(folder + "a", "in the way"), std::runtime_error);
}
