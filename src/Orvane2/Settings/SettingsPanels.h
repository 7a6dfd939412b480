#pragma once
#include "Orvane2/Session/GraphicsController.h"
#include "Orvane2/Session/ModelUpdateTracker.h"
#include "Orvane2/Sound/SoundManager.h"
#include "TenvoEngine/Alerts/Alert.h"
#include "TenvoEngine/Panels/MenuPanel.h"
#include "TenvoEngine/Widgets/DropDowns.h"
#include "TenvoEngine/Widgets/Tabs.h"

// How the game sounds and looks, and whose it is.
namespace Orvane2 {

// One volume, from 0% to 100%. It is heard at once.
class VolumeSetting : public Engine::Component {
public:
    VolumeKind volume = VolumeKind::Sound;
    Engine::Handle<Engine::Slider> slider;
    Engine::Handle<Engine::Label> value;
    void ValueChanged(float part);
    void OnStart() override;
    COMPONENT

private:
    void ShowValue(float part);
};

// Turns an effect of the GraphicsController on and off.
class EffectSetting : public Engine::Component {
public:
    std::string effect;
    Engine::Handle<Engine::Toggle> toggle;
    void Changed(bool on);
    void OnStart() override;
    COMPONENT
};

// Turns several of them on and off at once. It is on while all of them are, and half lit while some are.
class AllEffectsSetting : public Engine::Component {
public:
    std::vector<Engine::Handle<EffectSetting>> effects;
    Engine::Handle<Engine::Toggle> toggle;
    void Changed(bool on);
    void Update() override;
    COMPONENT
};

class QualitySetting : public Engine::Component {
public:
    Engine::Handle<TenvoEngine::DropDownListEx> levels;  // by QualityLevel
    void Changed(int level);
    void OnStart() override;
    COMPONENT
};

// An alert, so that what was open and picked stays so behind it: ShowSettingsPanel() in Alerts/GameAlerts.h. A menu
// that it leads to takes its place.
class OptionMenuPanel : public TenvoEngine::AlertEx {
public:
    Engine::Handle<Engine::Label> player, address;
    Engine::Handle<Engine::Object> accountTab;
    Engine::Handle<TenvoEngine::TabPanelController> tabs;

    void OnAccountClicked();  // links an address, or leads to the accounts of the person
    void OnNewAccountClicked();
    void OnReloadClicked();
    void OnFixAssetClicked();
    void OnFixCrewIconsClicked();
    void OnCreditsClicked();
    void ShowAlert() override;
    COMPONENT

protected:
    void Cleanup() override;

private:
    void ShowPlayer();
    ModelUpdateTracker _shown{*this};
    Core::Text _invitation;  // in place of an address
};

// Who made the game. It passes by once.
class CreditsMenuPanel : public TenvoEngine::MenuPanelFullScreen {
public:
    static constexpr const char* TemplatePath = "CreditsMenuPanel";
    Engine::Handle<Engine::Object> creditsContainerRect;  // begins below the screen
    double creditsDuration = 20;
    void OnStart() override;
    COMPONENT
};

}  // namespace Orvane2
