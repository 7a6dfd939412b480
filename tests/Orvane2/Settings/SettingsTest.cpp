#include "Orvane2/Galaxy/GmController.h"
#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Session/FeatureManager.h"
#include "Orvane2/Settings/SettingsPanels.h"
#include "Orvane2/Settings/TesterSettings.h"
#include "SharedModel/Models/Designs/RoomDesign.h"

#include <gmock/gmock.h>

namespace Orvane2 {
namespace {

using testing::HasSubstr;

struct SettingsTest : MenuTest {
    void Open(const std::string& tab) {
        Tap("SettingsButton");
        world.Steps(20, 0.05);
        if (!world.FindFirst<OptionMenuPanel>()) throw std::runtime_error("The settings did not open.");
        Press(tab);
    }
    ~SettingsTest() override {
        GraphicsController::ChoosesQuality = false;
        GraphicsController::SetGraphicToggleFlag(GraphicToggleSettingsFlags::All, true);
        for (const char* channel : {"effects", "music", "voice"}) Engine::Audio::SetGroupVolume(channel, 1);
        Engine::Drawing::Detail = 1;
    }
};

TEST_F(SettingsTest, WhatIsChosenHoldsAtOnceAndAfterARestart) {
    ComeHome("captain");
    TenvoEngine::SaveManager::DeleteAll();
    SavePicture("home-settings", 1280, 720);
    Engine::Canvas::SetScreen({1920, 1080});
    world.Steps(2);
    Open("SoundTab");
    EXPECT_EQ(TextOf("Music/Value"), "100%");
    const Engine::Rectangle slider = ScreenBounds(*Panels().Find("Music")->Find("Slider"));
    Tap(slider.Min() + slider.Size() * Engine::Vector2(0.25f, 0.5f));
    EXPECT_NEAR(SoundManager::Instance()->MusicVolume(), 0.25f, 0.03f);
    EXPECT_EQ(SoundManager::Instance()->SoundVolume(), 1);
    EXPECT_NEAR(TenvoEngine::SaveManager::GetFloat("musicvolumeKey"), 0.25f, 0.03f) << "the game may end right now";
    Look("menu-settings-sound", 1280, 720);
    Press("PictureTab");
    Press("Particles");
    Press("Bloom");
    Look("menu-settings-picture", 1280, 720);
    Look("menu-settings-phone", 844, 390);
    const auto wants = GraphicsController::GetGraphicToggleFlag;
    EXPECT_FALSE(wants(GraphicToggleSettingsFlags::Particle));
    EXPECT_TRUE(wants(GraphicToggleSettingsFlags::VFXEffect));
    EXPECT_TRUE(Engine::PostEffects::Lens());
    const auto& all = *PartOf(Panels(), "Lens").Get<Engine::Toggle>();
    EXPECT_TRUE(!all.IsOn() && all.Mark->IsActive()) << "half lit: only some are on";
    for (const bool on : {true, false}) {
        EXPECT_EQ(all.IsOn(), !on);
        Press("Lens");
        EXPECT_EQ(all.IsOn(), on);
        for (const char* const effect : {"Bloom", "MotionBlur"})
            EXPECT_EQ(GraphicsController::Instance()->IsEffectOn(effect), on) << effect;
    }
    Press("Bloom");
    GraphicsController::Instance()->SetGraphicsQualityLevel(QualityLevel::Low);
    CloseAll();
    SavePicture("home-glowing", 1280, 720);
    Engine::Canvas::SetScreen({1920, 1080});

    // The next start finds what was kept.
    const int kept = TenvoEngine::SaveManager::GetInt("GraphicToggleSettingFlag");
    GraphicsController::SetGraphicToggleFlag(GraphicToggleSettingsFlags::All, true);
    TenvoEngine::SaveManager::SetInt("GraphicToggleSettingFlag", kept);
    Engine::Drawing::Detail = 1;
    GraphicsController::Instance()->OnStart();
    SoundManager::Instance()->SetMusicVolume(1);
    SoundManager::Instance()->OnStart();
    EXPECT_FALSE(wants(GraphicToggleSettingsFlags::Particle));
    EXPECT_LT(Engine::Drawing::Detail, 1);
    EXPECT_NEAR(SoundManager::Instance()->MusicVolume(), 0.25f, 0.03f);
    TenvoEngine::SaveManager::DeleteAll();
}

TEST_F(SettingsTest, TheFirstTrialOfTheMachineLeavesWhatThePlayerChose) {
    GraphicsController::ChoosesQuality = true;
    StartGame("captain");
    TenvoEngine::SaveManager::DeleteAll();
    ASSERT_TRUE(Becomes([] { return MainSceneController::Instance() != nullptr; }));
    const auto level = [] { return GraphicsController::Instance()->QualityLevel(); };
    ASSERT_TRUE(Becomes([&] { return level() == QualityLevel::Ultra; }));  // which is tried first
    EXPECT_FALSE(GmController::Instance()->floatingWarpSmoothstep->IsInTransitionState())
        << "the flight home is no measure";
    GraphicsController::Instance()->SetGraphicsQualityLevel(QualityLevel::Low);
    world.Steps(300, 0.01);
    EXPECT_EQ(level(), QualityLevel::Low);
    TenvoEngine::SaveManager::DeleteAll();
}

TEST_F(SettingsTest, TheyLeadToTheAccountsAndTheCredits) {
    ComeHome("captain");
    Open("AccountTab");
    EXPECT_EQ(TextOf("Who/Texts/Text"), "Odile Marsh");
    Look("menu-settings-account", 1280, 720);
    Press("Who");
    EXPECT_TRUE(Panels().Find("AccountRegistrationPanel"));
    CloseAll();
    Open("AccountTab");
    Press("Credits");
    world.Steps(100, 0.1);
    Look("menu-credits", 1280, 720);
    EXPECT_TRUE(Panels().Find("CreditsMenuPanel"));
    world.Steps(160, 0.1);
    EXPECT_FALSE(Panels().Find("CreditsMenuPanel") || world.FindFirst<OptionMenuPanel>()) << "home again";
}

TEST_F(SettingsTest, TestersPlayOnAtAnotherServer) {
    ComeHome("captain");
    Open("AccountTab");
    EXPECT_FALSE(Panels().Find("TesterTab")->IsActive());
    CloseAll();
    FeatureManager::Flags.EnableShowDebugInfo = true;
    Open("TesterTab");
    Look("menu-settings-testers");
    auto& servers = *Panels().Find("Testers")->GetInChildren<TenvoEngine::DropDownListEx>();
    constexpr int staging = 1;
    servers.Select(staging);
    EXPECT_THAT(Alert(), HasSubstr("Switch to Staging server?"));
    world.Steps(10, 0.05);
    Answer("No");
    EXPECT_NE(Configuration::CurrentServer(), Configuration::Server::Staging);
    Press("OtherServer");
    Panels().GetInChildren<ServerSwitchMenuPanel>()->ConfirmButtonClick();  // the present one counts as a choice
    EXPECT_THAT(Alert(), HasSubstr("Are you sure to apply these changes?"));
    world.Steps(10, 0.05);
    Answer("No");
    FeatureManager::Flags.EnableShowDebugInfo = false;
}

}  // namespace
}  // namespace Orvane2
