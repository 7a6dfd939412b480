#include "Orvane2/Settings/TesterSettings.h"

#include <algorithm>
#include <array>

#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/FeatureManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Alerts/AlertElements.h"
#include "TenvoEngine/Controller/GameSceneController.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using Configuration::Server, SharedModel::Translate, TenvoEngine::GameSceneController, TenvoEngine::Theme;

DESCRIBE_COMPONENT(DebugModeController, Engine::Component)
    MEMBERS(userTypes, targetDebugObject)
END

DESCRIBE_COMPONENT(DebugSettingsController, Engine::Component)
    MEMBERS(serverSelectDropdownController)
    ACTION(ServerSelected)
END

DESCRIBE_COMPONENT(ServerSwitchMenuPanel, TenvoEngine::MenuPanel)
    MEMBERS(_dropDownListEx)
    ACTION(OnServerChanged)
    ACTION(ConfirmButtonClick)
END

// In the order of both lists.
static constexpr std::array Choices{Server::Dev, Server::Staging, Server::Prod};

static Server ServerAt(int index) {
    return index >= 0 && index < static_cast<int>(Choices.size()) ? Choices[static_cast<size_t>(index)] : Server::None;
}

static void SelectPresent(TenvoEngine::DropDownListEx& list) {
    const auto present = std::ranges::find(Choices, Configuration::CurrentServer());
    if (present != Choices.end()) list.Select(static_cast<int>(present - Choices.begin()));
}

static void BeginAt(Server server) {
    Configuration::SetOverrideConfigServer(server);
    GameSceneController::ReloadGame();
}

static Engine::Pending<bool> Ask(std::string title, std::string question, const char* yes) {
    return TenvoEngine::AlertController::ShowBinaryDismissOptionAlert(
        [&](TenvoEngine::SimpleAlert& alert) {
            AddTitleElement(alert, title);
            AddDescriptionElement(alert, question);
        },
        TenvoEngine::AlertType::Normal, yes, "No");
}

// ---- Who sees it ----

void DebugModeController::UpdateUi() {
    const bool isTestServer =
        FeatureManager::Flags.EnableShowDebugInfo && Configuration::CurrentServer() != Server::Prod;
    targetDebugObject->SetActive(IsDebugBuild || isTestServer || IsUserTypeMatch());
}

bool DebugModeController::IsUserTypeMatch() const {
    if (!userTypes) return false;
    const auto user = DataController::Instance()->User();
    return userTypes->empty() || (user && std::ranges::count(*userTypes, user->UserType));
}

// ---- Another server ----

void DebugSettingsController::InitialiseServerSelect() { SelectPresent(*serverSelectDropdownController); }

Engine::Routine DebugSettingsController::ServerSelected(int index) {
    const Server server = ServerAt(index);
    if (server == Server::None || server == Configuration::CurrentServer()) co_return;
    const std::string question = "Switch to " + std::string(Core::EnumName(server)) + " server?";
    if (co_await Ask(Translate("Server Switch"), Translate(question), "Yes")) BeginAt(server);
}

void ServerSwitchMenuPanel::OnStart() {
    MenuPanel::OnStart();
    SelectPresent(*_dropDownListEx);  // which counts as a choice
}

void ServerSwitchMenuPanel::OnServerChanged(int index) {
    Theme::PlaySound("RoomSelection");
    _targetNewServer = ServerAt(index);
}

Engine::Routine ServerSwitchMenuPanel::ConfirmButtonClick() {
    if (_targetNewServer == Server::None) co_return;
    Theme::PlaySound("Click");
    if (co_await Ask("Confirmation", "Are you sure to apply these changes?", "Apply")) BeginAt(_targetNewServer);
}

}  // namespace Orvane2
