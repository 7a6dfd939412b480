#include "Orvane2/Accounts/AccountPanels.h"

#include <fmt/format.h>

#include "Core/Format.h"
#include "Orvane2/Alerts/GameAlerts.h"
#include "Orvane2/Api/AccountOperations.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/BLLs/HullBLL.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Alerts/AlertElements.h"
#include "TenvoEngine/Controller/GameSceneController.h"

namespace Orvane2 {

using Engine::Routine;
using SharedModel::Translate;
using TenvoEngine::AlertController, TenvoEngine::AlertType, TenvoEngine::GameSceneController;

DESCRIBE_COMPONENT(AccountRegistrationPanel, TenvoEngine::MenuPanel)
    MEMBERS(uiStateController, registrationUIStateController, factionUIController, emailInput, sendCodeButton,
            confirmCodeButton, codeInputController)
    ACTION(OnSendCodeClick)
    ACTION(OnVerificationConfirmClick)
    ACTION(OnAlternateOptionClick)
    ACTION(OnCodeBackButtonClick)
    ACTION(OnSkipButtonPress)
END

DESCRIBE_COMPONENT(AccountSwitchMenuPanel, TenvoEngine::MenuPanel)
    MEMBERS(playerTenvoId, accountCount, accountSwitchCellController, userMaxAccounts)
    ACTION(OnLogOutClicked)
END

DESCRIBE_COMPONENT(AccountMissionSelectPanel, TenvoEngine::MenuPanel)
    MEMBERS(loginPanelStateController, emailInput, codeInput, missionAccountCellController)
    ACTION(OnSendEmailClick)
    ACTION(OnCodeClick)
END

static Engine::Pending<bool> AskYesOrNo(const std::string& question) {
    return AlertController::ShowBinaryDismissOptionAlert(
        [&](TenvoEngine::SimpleAlert& alert) { AddTitleElement(alert, question); }, AlertType::Normal, "Yes", "No");
}

Engine::Pending<bool> AskToLeaveCaptain(std::string_view title, std::string_view description,
                                        std::function<void()> link) {
    const bool comesBack = !Player().Email.IsNullOrEmpty();
    return AlertController::Ask([&](TenvoEngine::SimpleAlert& alert) {
        AddTitleElement(alert, Translate(title));
        AddDescriptionElement(alert, Translate(description));
        if (!comesBack)
            AddDescriptionElement(alert, Translate("Your present captain has no e-mail address. Once this device "
                                                   "forgets them, nobody can bring them back."));
        AddDismissActionElement(alert, Translate("No"));
        if (comesBack) {
            AddOptionActionElement(alert, Translate("Yes"));
            return;
        }
        AddDestructiveOptionActionElement(alert, Translate("Yes"));
        AddOptionActionElement(alert, Translate("Link an address"), [&alert, link] {
            alert.HideWithAnswer(false);
            link();
        });
    });
}

// Whoever has no ship yet leaves nobody behind.
static bool LosesCaptain() { return Player().Email.IsNullOrEmpty() && SharedModel::HullBLL::HasShip(Player()); }

static void OpenRegistration(AccountPanelState begin) {
    GameSceneController::CurrentUIController()->OpenMenuPanel<AccountRegistrationPanel>(
        [begin](AccountRegistrationPanel& panel) {
            panel.SetCanRegister(true);
            panel.SetPanelState(begin);
        });
}

static void LinkAddress() { OpenRegistration(AccountPanelState::Registration); }

Engine::Operation<std::vector<LinkedAccount>> OpenAccounts(std::vector<LinkedAccount> known) {
    if (Player().GetTenvoId().IsNullOrEmpty() && !Player().CanAccessMissionAccounts()) {
        OpenRegistration(AccountPanelState::Login);
        co_return known;
    }
    if (known.empty()) {
        const auto linked = co_await GetTenvoIdLinkedAccounts();
        if (!linked.IsSuccess) {
            TellFailure("Account Switch Open", linked.Message);
            co_return known;
        }
        known = linked.Response->TenvoUsers;
    }
    GameSceneController::CurrentUIController()->OpenMenuPanel<AccountSwitchMenuPanel>(
        [&](AccountSwitchMenuPanel& panel) { panel.InitAccountSwitch(known); });
    co_return known;
}

Routine StartNewAccount() {
    const auto link = [] {
        LinkAddress();
        AlertController::HideAllAlerts();  // the settings would lie over it
    };
    if (!co_await AskToLeaveCaptain("Start new account?", "Do you wish to create a new account?", link)) co_return;
    const auto answer = co_await UnlinkAccountDeviceKey();
    if (answer.IsSuccess) GameSceneController::ReloadGame();
    else AlertController::ShowBasicAlert("Oops", answer.Message);
}

// ---- AccountRegistrationPanel ----

void AccountRegistrationPanel::OnStart() {
    sendCodeButton->SetInteractable(false);
    confirmCodeButton->SetInteractable(false);
    SetPanelState(_currentPanelState);
    factionUIController->InitialiseFactionUI();
    emailInput->EmailInputCheckFinish = [this](bool isValid) { sendCodeButton->SetInteractable(isValid); };
    codeInputController->CodeValidAction = [this](bool isComplete) { confirmCodeButton->SetInteractable(isComplete); };
}

void AccountRegistrationPanel::SetCanRegister(bool canRegister) {
    if (!canRegister) SetPanelState(AccountPanelState::Login);
    registrationUIStateController->UpdateUIState(canRegister ? 0 : 1);
}

void AccountRegistrationPanel::SetPanelState(AccountPanelState state) {
    if (state != AccountPanelState::CodeInput) _registerPanel = state == AccountPanelState::Registration;
    uiStateController->UpdateUIState(static_cast<int>(state));
    _currentPanelState = state;
}

Routine AccountRegistrationPanel::OnSendCodeClick() {
    sendCodeButton->SetInteractable(false);
    emailInput->SetInfoError(false, "");
    _address = emailInput->Text();
    const auto answer = co_await EmailCodeRequest(_address);
    if (answer.IsSuccess) {
        SetPanelState(AccountPanelState::CodeInput);
        codeInputController->Begin();
    }
    emailInput->SetInfoError(!answer.IsSuccess, answer.Message);
    sendCodeButton->SetInteractable(true);
}

// A code counts once, so it is sent once.
Routine AccountRegistrationPanel::OnVerificationConfirmClick() {
    confirmCodeButton->SetInteractable(false);
    const std::string code = codeInputController->FullCodeText();
    if (_registerPanel) co_await Register(this, _address, code);
    else co_await Login(_address, code);
    confirmCodeButton->SetInteractable(true);
}

// The address is linked also where the panel was closed before the answer.
Routine AccountRegistrationPanel::Register(Engine::Handle<AccountRegistrationPanel> panel, std::string email,
                                           std::string code) {
    const auto answer = co_await EmailCodeBind(email, code);
    if (!answer.IsSuccess) co_return TellFailure("Account Login", answer.Message);
    SharedModel::ORVUser& user = Player();
    user.TenvoId = answer.Response->TenvoId;
    user.Email = email;
    user.EmailVerificationStatus = SharedModel::ORVEmailVerificationStatus::IsEmailVerified;
    co_await AlertController::Tell([](TenvoEngine::SimpleAlert& alert) {
        AddTitleElement(alert, Translate("Email Verified"));
        AddDescriptionElement(alert,
                              Translate("Your email has been successfully verified and your account is now linked!"));
        AddDismissActionElement(alert, Translate("Ok"));
    });
    if (!panel) co_return;
    if (panel->OnAccountRegisteredSuccessfully) panel->OnAccountRegisteredSuccessfully();
    panel->CloseMenu();
}

Routine AccountRegistrationPanel::Login(std::string email, std::string code) {
    const auto link = [this] { SetPanelState(AccountPanelState::Registration); };
    if (LosesCaptain() && !co_await AskToLeaveCaptain("Sign in?", "Another captain takes over.", link)) co_return;
    const auto answer = co_await EmailCodeLogin(email, code);
    if (!answer.IsSuccess) TellFailure("Account Login", answer.Message);
    else if (!answer.Response->TenvoUsers.empty()) co_await LoginAccount(this, answer.Response->TenvoUsers[0], email);
}

// The server gives the device to the other account, so the game begins anew in any case, also without the panel.
Routine AccountRegistrationPanel::LoginAccount(Engine::Handle<AccountRegistrationPanel> panel, LinkedAccount account,
                                               std::string email) {
    const auto login = co_await LoginUserJwt(account->Jwt);
    if (!login.IsSuccess) co_return TellFailure("Account Switch", login.Message);
    const auto linked = co_await GetTenvoIdLinkedAccounts();
    if (!linked.IsSuccess || !panel) {
        GameSceneController::ReloadGame();
        co_return;
    }
    GameSceneController::CurrentUIController()->OpenMenuPanel<AccountSwitchMenuPanel>(
        [&](AccountSwitchMenuPanel& panel) {
            panel.InitAccountSwitch(linked.Response->TenvoUsers);
            panel.playerTenvoId->SetText(email);
            // The server takes the player for the first account already. Without another choice the game goes on as it.
            panel.CloseAction = [] { GameSceneController::ReloadGame(); };
        },
        true);
}

void AccountRegistrationPanel::OnAlternateOptionClick() {
    SetPanelState(_currentPanelState == AccountPanelState::Login ? AccountPanelState::Registration
                                                                 : AccountPanelState::Login);
}

void AccountRegistrationPanel::OnCodeBackButtonClick() {
    SetPanelState(_registerPanel ? AccountPanelState::Registration : AccountPanelState::Login);
}

Routine AccountRegistrationPanel::OnSkipButtonPress() {
    if (co_await AskYesOrNo(Translate("Skip Account Registration?"))) CloseMenu();
}

// ---- AccountSwitchMenuPanel ----

void AccountSwitchMenuPanel::InitAccountSwitch(std::vector<LinkedAccount> accounts) {
    playerTenvoId->SetText(Player().Email);
    accountCount->SetText(fmt::format("[{}/{}]", accounts.size(), userMaxAccounts));
    accounts.resize(std::max(accounts.size(), static_cast<size_t>(userMaxAccounts)));
    accountSwitchCellController->AccountSelectAction = [this](const LinkedAccount& account) {
        if (account) LoginAccount(account);
        else OnEmptyAccountClick();
    };
    accountSwitchCellController->UpdateData(std::move(accounts));
}

Routine AccountSwitchMenuPanel::LoginAccount(LinkedAccount account) {
    if (co_await AskYesOrNo(Core::FormatText(Translate("Switch to account {0}?"), account->Username)))
        PlayOnAs(account->Jwt, "Account Switch");
}

// The new account joins those of the list by the token of the first.
Routine AccountSwitchMenuPanel::OnEmptyAccountClick() {
    if (!co_await AskYesOrNo(Translate("Start new account linked to TenvoId?"))) co_return;
    const LinkedAccount first = accountSwitchCellController->CellDatas()[0];
    if (!first)
        co_return TellFailure("Account Switch Create", Translate("Link this account to an e-mail address first."));
    const auto answer = co_await CreateAndLoginAccount(first->Jwt);
    if (answer.IsSuccess) PlayOnAs(answer.Response->Jwt, "Account Switch");
    else TellFailure("Account Switch Create", answer.Message);
}

Routine AccountSwitchMenuPanel::OnLogOutClicked() {
    if (!co_await AskYesOrNo(Translate("Log out of TenvoId account?"))) co_return;
    const auto answer = co_await UnlinkAccountDeviceKey();
    if (answer.IsSuccess) GameSceneController::ReloadGame();
    else AlertController::ShowBasicAlert("Oops", answer.Message);
}

// ---- AccountMissionSelectPanel ----

void AccountMissionSelectPanel::OnStart() {
    MenuPanel::OnStart();
    loginPanelStateController->UpdateUIState(0, true);
}

Routine AccountMissionSelectPanel::OnSendEmailClick() {
    if (std::exchange(_isAsking, true)) co_return;
    const auto answer = co_await EmailCodeRequest(emailInput->Text());
    _isAsking = false;
    if (!answer.IsSuccess) co_return;
    loginPanelStateController->UpdateUIState(1);
    codeInput->Begin();
}

// A code counts once, so it is sent once.
Routine AccountMissionSelectPanel::OnCodeClick() {
    if (LosesCaptain() && !co_await AskToLeaveCaptain("Sign in?", "Another captain takes over.", LinkAddress))
        co_return;
    if (std::exchange(_isAsking, true)) co_return;
    const auto answer = co_await EmailCodeLogin(emailInput->Text(), codeInput->FullCodeText());
    _isAsking = false;
    if (!answer.IsSuccess) co_return TellFailure("Account Login", answer.Message);
    loginPanelStateController->UpdateUIState(2);
    missionAccountCellController->UpdateData(answer.Response->TenvoUsers);
}

}  // namespace Orvane2
