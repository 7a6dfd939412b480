#include "Engine/Audio/Audio.h"

#include <gtest/gtest.h>

#include "Core/Files.h"
#include "Engine/Silence.h"
#include "Engine/TestWorld.h"

namespace Engine {

TEST(Audio, KeepsTimeWithOrWithoutADevice) {
    TestWorld world;
    Core::WriteFile(testing::TempDir() + "latch.wav", Silence());
    Audio::SetFolder(testing::TempDir());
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

    const int rising = Audio::Play({.Path = "latch", .IsLooped = true, .FadeIn = 1});
    world.Steps(5);
    for (int i = 0; i < 5; ++i) Audio::Stop(rising, 0.8), world.Steps(1);
    EXPECT_FALSE(Audio::IsPlaying(rising)) << "from half its volume, however often it is told";
    EXPECT_EQ(world.Log(), (std::vector<std::string>{"The sound bell is missing"}));
    Audio::SetFolder("content/sounds");
}

}  // namespace Engine
