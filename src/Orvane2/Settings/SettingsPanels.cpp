#include "Orvane2/Settings/SettingsPanels.h"

#include <fmt/format.h>

#include <algorithm>

#include "Engine/Render/Drawing.h"
#include "Engine/Text/AsTyped.h"
#include "Engine/Text/InterfaceText.h"
#include "Engine/Tween.h"
#include "Orvane2/Accounts/AccountPanels.h"
#include "Orvane2/Assets/AssetRepair.h"
#include "Orvane2/Characters/CaptainPortrait.h"
#include "Orvane2/Session/ConnectionController.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Controller/GameSceneController.h"

namespace Orvane2 {

using TenvoEngine::AlertController, TenvoEngine::GameSceneController;

DESCRIBE_COMPONENT(VolumeSetting, Engine::Component)
    MEMBERS(volume, slider, value)
    ACTION(ValueChanged)
END

DESCRIBE_COMPONENT(EffectSetting, Engine::Component)
    MEMBERS(effect, toggle)
    ACTION(Changed)
END

DESCRIBE_COMPONENT(AllEffectsSetting, Engine::Component)
    MEMBERS(effects, toggle)
    ACTION(Changed)
END

DESCRIBE_COMPONENT(QualitySetting, Engine::Component)
    MEMBERS(levels)
    ACTION(Changed)
END

DESCRIBE_COMPONENT(OptionMenuPanel, TenvoEngine::AlertEx)
    MEMBERS(player, address, accountTab, tabs)
    ACTION(OnAccountClicked)
    ACTION(OnNewAccountClicked)
    ACTION(OnReloadClicked)
    ACTION(OnFixAssetClicked)
    ACTION(OnFixCrewIconsClicked)
    ACTION(OnCreditsClicked)
END

DESCRIBE_COMPONENT(CreditsMenuPanel, TenvoEngine::MenuPanelFullScreen)
    MEMBERS(creditsContainerRect, creditsDuration)
END

// ---- Sound ----

void VolumeSetting::OnStart() {
    const float part = SoundManager::Instance()->Volume(volume);
    slider->SetValue(part, false);
    ShowValue(part);
}

void VolumeSetting::ShowValue(float part) {
    constexpr float Rounding = 1e-3f;  // a volume that went through decibels is a hair less
    value->SetText(fmt::format("{}%", static_cast<int>(part * 100 + Rounding)));
}

void VolumeSetting::ValueChanged(float part) {
    SoundManager::Instance()->SetVolume(volume, part);
    ShowValue(part);
}

// ---- Graphics ----

void EffectSetting::OnStart() { toggle->SetOn(GraphicsController::Instance()->IsEffectOn(effect), false); }
void EffectSetting::Changed(bool on) { GraphicsController::Instance()->SetEffect(effect, on); }

void AllEffectsSetting::Changed(bool on) {
    for (const auto& one : effects) one->toggle->SetOn(on);
}
void AllEffectsSetting::Update() {
    constexpr float HalfLit = 0.4f;
    const auto isOn = [](const auto& one) { return one->toggle->IsOn(); };
    const bool all = std::ranges::all_of(effects, isOn);
    toggle->SetOn(all, false);
    toggle->Mark->Object().SetActive(std::ranges::any_of(effects, isOn));
    toggle->Mark->SetColor(toggle->Mark->Color().WithAlpha(all ? 1 : HalfLit));
}

void QualitySetting::OnStart() { levels->Select(static_cast<int>(GraphicsController::Instance()->QualityLevel())); }

// Whoever sees the level has agreed to it: from then on no trial changes it.
void QualitySetting::Changed(int level) {
    GraphicsController::Instance()->SetGraphicsQualityLevel(static_cast<QualityLevel>(level));
}

// ---- The panel ----

void OptionMenuPanel::ShowAlert() {
    AlertEx::ShowAlert();
    // While the game loads, nobody is there yet.
    const auto* const connection = ConnectionController::Instance();
    const bool isLoading = connection && connection->CurrentState == ConnectionState::Loading;
    accountTab->SetActive(!isLoading);
    const Engine::Button* const tab = tabs->SelectedButton();
    if (tab && !tab->Object().IsActive()) tabs->ChangeTab(0);
    if (isLoading) return;
    ShowPlayer();
    _shown.AddTracker(DataController::Instance()->User(), [this] { ShowPlayer(); });  // on another device
}

void OptionMenuPanel::Cleanup() {
    AlertEx::Cleanup();
    _shown.Cleanup();
}

void OptionMenuPanel::ShowPlayer() {
    if (_invitation.IsNull()) _invitation = Engine::InterfaceText(address->Text());
    player->SetText(Engine::AsTyped(Player().UserNameOnly()));
    address->SetText(Player().Email.IsNullOrEmpty() ? _invitation : Player().Email);
}

void OptionMenuPanel::OnAccountClicked() {
    OpenAccounts();
    DismissAlert();
}
void OptionMenuPanel::OnNewAccountClicked() { StartNewAccount(); }
void OptionMenuPanel::OnReloadClicked() { GameSceneController::ReloadGame(); }
void OptionMenuPanel::OnFixAssetClicked() { FixBundleCorruption(); }

// Faces are drawn anew when they are next seen, and others get the captain's.
void OptionMenuPanel::OnFixCrewIconsClicked() {
    Engine::Drawing::ClearCache();
    CaptainPortrait::SendAnew();
    AlertController::ShowBasicAlert("Fix Crew Icons", "Crew icons have been fixed.");
}

void OptionMenuPanel::OnCreditsClicked() {
    GameSceneController::CurrentUIController()->OpenMenuPanel<CreditsMenuPanel>();
    DismissAlert();
}

// Past the last line, and half as far again.
void CreditsMenuPanel::OnStart() {
    constexpr float Way = 1.5f;
    Engine::Tween::Value(
        0, 1, creditsDuration,
        [this](float part) {
            creditsContainerRect->SetPosition({0, Way * creditsContainerRect->Rectangle().Height * part, 0});
        },
        &Object())
        .Ease(Engine::Easing::Linear)
        .OnComplete([this] { CloseMenu(); });
}

}  // namespace Orvane2
