#include <gtest/gtest.h>

#include <filesystem>

#include "Engine/Template.h"
#include "Engine/TestWorld.h"

namespace {

// A wrong name in a file would only show when a player opens that screen.
TEST(TemplatesTest, AllCanBeRead) {
    const Engine::TestWorld world;
    const std::filesystem::path folder = CONTENT_DIR "/templates";
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        if (file.path().extension() != ".json") continue;
        const std::string name = std::filesystem::relative(file.path(), folder).replace_extension().string();
        EXPECT_TRUE(Engine::Template::Load(name)) << name;
    }
}

}  // namespace
