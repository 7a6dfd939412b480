#include "Orvane2/Sound/SoundManager.h"

#include <gmock/gmock.h>

#include <cmath>

#include "Core/Files.h"
#include "Engine/Assets/AssetFiles.h"
#include "Engine/Silence.h"
#include "Engine/TestWorld.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Session/GameScene.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {
namespace {

using Engine::Audio;
using testing::ElementsAre, testing::IsEmpty;

struct SoundManagerTest : testing::Test {
    SoundManagerTest() {
        TenvoEngine::SaveManager::Open(Folder + "/settings");
        TenvoEngine::SaveManager::DeleteAll();
        for (const char* sound : {"hum", "knock", "Starmap_Music", "04 - Battle v2.00"})
            Core::WriteFile(Folder + "/sounds/" + sound + ".wav", Engine::Silence());
        Core::WriteFile(Folder + "/sounds/cached/Tap.wav", Engine::Silence());
        Core::WriteFile(Folder + "/sounds/soundmanager/Ship.json",
                        R"({"Lists":[{"AudioType":"ShieldUp","SoundEffects":["hum"]},
                                     {"AudioType":"ShieldUp","SoundEffects":["knock"]},
                                     {"AudioType":"ShieldHit","SoundEffects":["knock"]}]})");
        Engine::AssetFiles::UseFolder(Folder);
        Audio::SetFolder(Folder + "/sounds");
        Sounds = &Engine::Object::Create("Sounds").Add<SoundManager>();
        Engine::Object::Create("Screen").Add<GameScreen>();
        World.Steps(1);
    }
    ~SoundManagerTest() override {
        Audio::StopAll();
        Audio::SetFolder("content/sounds");
        Engine::AssetFiles::UseFolder("content");
        for (const char* channel : {"effects", "music", "voice"}) Audio::SetGroupVolume(channel, 1);
    }
    std::vector<std::string> Heard(size_t count = 1) {
        World.StepUntil([&] { return Audio::Heard().size() >= count; });
        return Audio::Heard();
    }
    // Long enough for whatever might still come.
    void Settle() {
        for (int i = 0; i < 30; ++i) World.Step(0.001), std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }

    const std::string Folder = testing::TempDir() + "/sound-manager";
    Engine::TestWorld World;
    SoundManager* Sounds;
};

TEST_F(SoundManagerTest, VolumesAreEvenStepsOfLoudness) {
    EXPECT_EQ(Audio::GroupVolume("music"), 1) << "without a stored volume";
    const struct {
        float Set, Decibels, Read;
    } cases[] = {{1.5f, 0, 1}, {0.5f, -40, 0.5f}, {0.25f, -60, 0.25f}, {-0.2f, -80, 0}, {NAN, 0, 1}};
    for (const auto& [set, decibels, read] : cases) {
        Sounds->SetMusicVolume(set);
        EXPECT_NEAR(20 * std::log10(Audio::GroupVolume("music")), decibels, 1e-3) << set;
        EXPECT_NEAR(Sounds->MusicVolume(), read, 1e-5) << set;
    }
}

TEST_F(SoundManagerTest, KeysAreHeardWhileThereIsAScreen) {
    Sounds->PlaySoundByKey("hum");
    Sounds->PlaySoundByKey("SoundThatNobodyMade");
    EXPECT_THAT(Heard(), ElementsAre("hum"));
    Audio::StopAll();
    Engine::World::Current().FindFirst<GameScreen>()->Object().Destroy();
    World.Steps(1);
    Sounds->PlaySoundByKey("hum");
    Settle();
    EXPECT_THAT(Audio::Heard(), IsEmpty());
}

TEST_F(SoundManagerTest, NobodySaysTheSameAgainAtOnce) {
    SharedModel::CharacterDesign cat;
    cat.SpeechVoice = "hum,knock";
    const auto greets = [&] {
        Audio::StopAll();
        Sounds->Speak(cat, false);
        Settle();
        return Audio::Heard() == std::vector<std::string>{"hum"};
    };
    EXPECT_TRUE(greets());
    EXPECT_FALSE(greets());
    Sounds->Speak(cat, true);
    EXPECT_THAT(Heard(), ElementsAre("knock"));
    World.Steps(30, 1);
    EXPECT_TRUE(greets());
}

TEST_F(SoundManagerTest, CachedSoundsBeginAtOnceUntilMemoryIsShort) {
    const auto isAtOnce = [&] {
        Audio::StopAll();
        Sounds->PlayTapSound();
        return !Audio::Heard().empty();
    };
    EXPECT_TRUE(World.StepUntil(isAtOnce));
    Settle();  // taps from before it was cached may still be on their way
    Sounds->OnLowMemory();
    EXPECT_FALSE(isAtOnce());
    EXPECT_THAT(Heard(), ElementsAre("cached/Tap"));
    World.SceneLoaded(Sounds->Object());
    EXPECT_TRUE(World.StepUntil(isAtOnce));
}

TEST_F(SoundManagerTest, TheLastPieceOfMusicCounts) {
    Sounds->PlayGalaxyMusic();
    Sounds->PlayBattleMusic();
    Settle();
    EXPECT_THAT(Audio::Heard(), ElementsAre("04 - Battle v2.00"));
    World.Steps(10);
    EXPECT_THAT(Audio::Heard(), ElementsAre("04 - Battle v2.00")) << "again and again";
}

TEST_F(SoundManagerTest, HomeMusicBeginsAnewAfterOtherMusicAlone) {
    Sounds->PlayBattleMusic();
    ASSERT_THAT(Heard(), ElementsAre("04 - Battle v2.00"));
    Sounds->PlayGameplayMusic();
    Settle();
    Sounds->PlaySoundByKey("hum", true);
    ASSERT_THAT(Heard(2), ElementsAre("Starmap_Music", "hum"));
    Sounds->PlayGameplayMusic();  // as when one comes home from the bar
    Settle();
    EXPECT_THAT(Audio::Heard(), ElementsAre("Starmap_Music", "hum")) << "it would begin anew, as the last one";
}

TEST_F(SoundManagerTest, RequestsWaitForTheirList) {
    Sounds->PlaySoundFromSoundManager(AudioType::ShieldHit);
    Sounds->PlaySoundFromSoundManager(AudioType::ShieldHit);
    Sounds->StopSound({}, AudioType::ShieldHit);
    Sounds->PlaySoundFromSoundManager(AudioType::ShieldUp);
    Sounds->PlaySoundFromSoundManager(AudioType::ShieldUp);
    Settle();
    EXPECT_THAT(Audio::Heard(), IsEmpty());
    Sounds->LoadSoundManagers({"nothing", "soundmanager"});
    EXPECT_THAT(Heard(2), ElementsAre("hum", "hum")) << "of the first list";
    Settle();
    EXPECT_EQ(Audio::Heard().size(), 2u) << "what was stopped stays away";
}

TEST_F(SoundManagerTest, ALoopEndsWithItsNumberOrItsSource) {
    Sounds->LoadSoundManagers({"soundmanager"});
    World.Steps(3);
    const int loop = Sounds->Play(AudioType::ShieldUp, true, nullptr);
    Engine::Object& room = Engine::Object::Create("Room");
    Sounds->Play(AudioType::ShieldHit, true, &room.Add<Engine::AudioSource>());
    EXPECT_THAT(Heard(2), testing::UnorderedElementsAre("hum", "knock"));
    Sounds->Stop(loop);
    EXPECT_THAT(Audio::Heard(), ElementsAre("knock"));
    room.Destroy();
    EXPECT_THAT(Audio::Heard(), IsEmpty());
}

TEST_F(SoundManagerTest, ATimedSoundLastsAsLongAsAsked) {
    TenvoEngine::SaveManager::SetFloat("soundvolumeKey", 0.8f);
    Sounds->PlaySoundWithFadeInOutDurationByKey("hum", 2, true, 0.5, 0.5);
    ASSERT_THAT(Heard(), ElementsAre("hum"));
    World.Steps(17);
    EXPECT_THAT(Audio::Heard(), ElementsAre("hum")) << "its half second was stretched";
    World.Steps(5);
    EXPECT_THAT(Audio::Heard(), IsEmpty());
}

TEST_F(SoundManagerTest, AnObjectHasOneSoundForEachKey) {
    Engine::Object& planet = Engine::Object::Create("Planet");
    Sounds->PlayDynamicSound("hum", &planet, true, 0, 1);
    Sounds->PlayDynamicSound("hum", &planet, true, 0, 1);
    Sounds->PlayDynamicSound("knock", &planet, true, 0, 0);
    Sounds->StopDynamicSound("knock", 0);
    Settle();
    EXPECT_THAT(Audio::Heard(), ElementsAre("hum")) << "the other one was stopped before it came";
    Sounds->StopDynamicSound("hum", 0.3);
    World.Steps(2);
    EXPECT_THAT(Audio::Heard(), ElementsAre("hum"));
    World.Steps(3);
    EXPECT_THAT(Audio::Heard(), IsEmpty());
    Sounds->PlayDynamicSound("hum", &planet, true, 1, 1);
    EXPECT_THAT(Heard(), ElementsAre("hum"));
    World.Steps(3);
    const Engine::AudioSource& source = *planet.Get<Engine::AudioSource>();
    const float reached = source.Volume();
    EXPECT_LT(reached, 0.5f) << "it comes slowly";
    Sounds->StopDynamicSound("hum", 1);
    World.Steps(3);
    EXPECT_LT(source.Volume(), reached) << "and goes from where it is";
    planet.Destroy();
    EXPECT_THAT(Audio::Heard(), IsEmpty());
}

TEST(Sounds, EverythingThatIsPlayedHasItsFile) {
    const auto catalog = Engine::AssetFiles::Catalog();
    std::vector<std::string> missing;
    const auto check = [&](std::string_view key) {
        if (!catalog->Find("sounds", key)) missing.emplace_back(key);
    };
#define NAMED_SOUND(operation, key) check(key);
#include "Orvane2/Sound/NamedSounds.inc"
#undef NAMED_SOUND
    size_t kinds = 0;
    for (const std::string& key : GetAssetKeysByLabels({"soundmanager"})) {
        const std::shared_ptr<SoundLists> file = GetAssetByAssetKey<SoundLists>(key);
        for (const SoundManagerObject& list : file->Lists) {
            ++kinds;
            EXPECT_THAT(list.SoundEffects, testing::Not(IsEmpty()));
            for (const std::string& sound : list.SoundEffects) check(sound);
        }
    }
    EXPECT_EQ(kinds, 119u);
    EXPECT_THAT(missing, IsEmpty());
}

}  // namespace
}  // namespace Orvane2
