#include "Engine/Audio/Audio.h"

#include <gtest/gtest.h>

#include "Core/Files.h"
#include "Engine/TestWorld.h"

namespace Engine {

// Half a second of silence, as a file.
static std::string Silence() {
    const auto number = [](uint32_t value, int bytes) {
        return std::string(reinterpret_cast<const char*>(&value), static_cast<size_t>(bytes));
    };
    const std::string samples(8000, '\0');
    return "RIFF" + number(36 + 8000, 4) + "WAVEfmt " + number(16, 4) + number(1, 2) + number(1, 2) + number(8000, 4) +
           number(16000, 4) + number(2, 2) + number(16, 2) + "data" + number(8000, 4) + samples;
}

TEST(Audio, KeepsTimeWithOrWithoutADevice) {
    TestWorld world;
    const std::string folder = testing::TempDir() + "audio-test";
    Core::WriteFile(folder + "/latch.wav", Silence());
    Audio::SetFolder(folder);
    const int once = Audio::Play("latch");
    const int music = Audio::Play({.Path = "latch", .Group = "music", .IsLooped = true});
    EXPECT_EQ(Audio::Play("bell"), 0);
    world.Steps(4);
    EXPECT_TRUE(Audio::IsPlaying(once));
    world.Steps(2);
    EXPECT_FALSE(Audio::IsPlaying(once));
    EXPECT_TRUE(Audio::IsPlaying(music));
    Audio::Stop(music, 0.35);
    world.Steps(3);
    EXPECT_TRUE(Audio::IsPlaying(music));
    world.Steps(1);
    EXPECT_FALSE(Audio::IsPlaying(music));
    EXPECT_EQ(world.Log, (std::vector<std::string>{"The sound bell is missing"}));
}

}  // namespace Engine
