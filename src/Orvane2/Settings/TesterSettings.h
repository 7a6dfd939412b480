#pragma once
#include "Orvane2/Session/Configuration.h"
#include "SharedModel/Models/User/UserTypes.h"
#include "TenvoEngine/Panels/MenuPanel.h"
#include "TenvoEngine/Widgets/DropDowns.h"

// What testers need in the game itself: another server.
namespace Orvane2 {

// Shows an object to testers only: in a build for them, where a test server says so, or to the kinds of users named.
class DebugModeController : public Engine::Component {
public:
    std::optional<std::vector<SharedModel::UserType>> userTypes;  // an empty list means everybody
    Engine::Handle<Engine::Object> targetDebugObject;
    void UpdateUi();
    void OnEnable() override { UpdateUi(); }
    COMPONENT

private:
    bool IsUserTypeMatch() const;
};

// Asks at once, and begins the game anew at the chosen server.
class DebugSettingsController : public Engine::Component {
public:
    Engine::Handle<TenvoEngine::DropDownListEx> serverSelectDropdownController;
    void InitialiseServerSelect();
    Engine::Routine ServerSelected(int index);
    void OnStart() override { InitialiseServerSelect(); }  // before, the list is empty
    void OnEnable() override { InitialiseServerSelect(); }
    COMPONENT
};

// The same as a panel, where a choice counts once it is confirmed.
class ServerSwitchMenuPanel : public TenvoEngine::MenuPanel {
public:
    static constexpr const char* TemplatePath = "ServerSwitchMenuPanel";
    Engine::Handle<TenvoEngine::DropDownListEx> _dropDownListEx;

    void OnServerChanged(int index);
    Engine::Routine ConfirmButtonClick();
    void OnStart() override;
    COMPONENT

private:
    Configuration::Server _targetNewServer = Configuration::Server::None;  // nothing was picked yet
};

}  // namespace Orvane2
