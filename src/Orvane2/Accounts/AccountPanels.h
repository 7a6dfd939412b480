#pragma once
#include "Orvane2/Accounts/AccountCells.h"
#include "Orvane2/Lobby/FactionUIController.h"
#include "TenvoEngine/Panels/MenuPanel.h"
#include "TenvoEngine/States/MultiUIStateController.h"

// A game account lives on its device. With an e-mail address it can be played on others, and one person can have
// several. Whoever goes on as another account begins the game anew.
namespace Orvane2 {

ENUM(AccountPanelState, Registration = 0, Login = 1, CodeInput = 2)

// Before the device forgets its captain: without an address nobody can bring them back, so `link` offers one first.
Engine::Pending<bool> AskToLeaveCaptain(std::string_view title, std::string_view description,
                                        std::function<void()> link);

// Leads to the accounts of the person, or to the first one's address. Gives them: who knows them need not ask again.
Engine::Operation<std::vector<LinkedAccount>> OpenAccounts(std::vector<LinkedAccount> known = {});
Engine::Routine StartNewAccount();  // on this device, if the player is sure

// Signs in with an e-mail address, or links the account to one; both by a code that comes by e-mail.
class AccountRegistrationPanel : public TenvoEngine::MenuPanel {
public:
    static constexpr const char* TemplatePath = "AccountRegistrationPanel";

    Engine::Handle<TenvoEngine::MultiUIStateController> uiStateController;              // by AccountPanelState
    Engine::Handle<TenvoEngine::MultiUIStateController> registrationUIStateController;  // 1 when one can only sign in
    Engine::Handle<FactionUIController> factionUIController;
    Engine::Handle<AccountInfoInputCell> emailInput;
    Engine::Handle<Engine::Button> sendCodeButton, confirmCodeButton;
    Engine::Handle<CodeInputController> codeInputController;
    std::function<void()> OnAccountRegisteredSuccessfully;

    void SetCanRegister(bool canRegister);
    void SetPanelState(AccountPanelState state);

    Engine::Routine OnSendCodeClick();
    Engine::Routine OnVerificationConfirmClick();
    void OnAlternateOptionClick();
    void OnCodeBackButtonClick();
    Engine::Routine OnSkipButtonPress();

    void OnStart() override;
    COMPONENT

private:
    static Engine::Routine Register(Engine::Handle<AccountRegistrationPanel> panel, std::string email,
                                    std::string code);
    Engine::Routine Login(std::string email, std::string code);
    static Engine::Routine LoginAccount(Engine::Handle<AccountRegistrationPanel> panel, LinkedAccount account,
                                        std::string email);

    AccountPanelState _currentPanelState = AccountPanelState::Login;
    bool _registerPanel = false;  // or else it signs in
    std::string _address;         // to which the code went
};

// The accounts of the person, to go on with one of them or to begin another.
class AccountSwitchMenuPanel : public TenvoEngine::MenuPanel {
public:
    static constexpr const char* TemplatePath = "AccountSwitchPanel";

    Engine::Handle<Engine::Label> playerTenvoId, accountCount;
    Engine::Handle<AccountSwitchCellController> accountSwitchCellController;
    int userMaxAccounts = 0;  // places that are shown at least

    void InitAccountSwitch(std::vector<LinkedAccount> accounts);
    Engine::Routine OnLogOutClicked();
    COMPONENT

private:
    Engine::Routine LoginAccount(LinkedAccount account);
    Engine::Routine OnEmptyAccountClick();
};

// Signs in by a code alone, and offers all accounts behind the address. A tap plays on as one of them.
class AccountMissionSelectPanel : public TenvoEngine::MenuPanel {
public:
    static constexpr const char* TemplatePath = "AccountMissionSelectPanel";

    Engine::Handle<TenvoEngine::MultiUIStateController> loginPanelStateController;  // address, code, accounts
    Engine::Handle<AccountInfoInputCell> emailInput;
    Engine::Handle<CodeInputController> codeInput;
    Engine::Handle<MissionAccountSelectCellController> missionAccountCellController;

    Engine::Routine OnSendEmailClick();
    Engine::Routine OnCodeClick();
    void OnStart() override;
    COMPONENT

private:
    bool _isAsking = false;
};

}  // namespace Orvane2
