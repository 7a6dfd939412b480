#include "Orvane2/Lobby/NameInput.h"

#include "Engine/Platform/ScreenKeyboard.h"
#include "Engine/Schedule.h"
#include "Orvane2/Accounts/AccountPanels.h"
#include "Orvane2/Api/UserOperations.h"
#include "Orvane2/Characters/CharacterEntityUI.h"
#include "Orvane2/Lobby/LobbyScene.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/BLLs/NameBLL.h"
#include "SharedModel/Constant.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(LobbyNameInputPanelController, Engine::Component)
    MEMBERS(userNameInput, userNameErrorText, userNameConfirmBt, loginAccountButton, nameConfirmIcon,
            errorStateController, keeper, keeperDesignId)
    ACTION(SetUserName)
    ACTION(OnEditEnd)
    ACTION(ConfirmUsername)
    ACTION(OnLoginExistingAccountClick)
END

void LobbyNameInputPanelController::OnStart() {
    userNameInput->CharacterLimit = SharedModel::Constant::UsernameLength;
    userNameConfirmBt->SetInteractable(false);
    nameConfirmIcon->SetActive(false);
    errorStateController->UpdateUIState(0);
    if (const auto* const design = SharedModel::CharacterDesign::FindById(keeperDesignId)) keeper->Show(*design);
    Engine::Schedule::CallLater(0, [this] { userNameInput->Select(); }, {.Owner = &Object()});  // once it has its place
}

void LobbyNameInputPanelController::SetUserName(std::string text) {
    userNameErrorText->SetText("");
    _waitNameInput.Stop();
    _waitNameInput = WaitingInputName(std::move(text));
}

Engine::Routine LobbyNameInputPanelController::WaitingInputName(std::string text) {
    const bool isLongEnough = SharedModel::NameBLL::IsLongEnough(text);
    userNameConfirmBt->SetInteractable(isLongEnough && !_isConfirming);
    nameConfirmIcon->SetActive(isLongEnough);
    if (isLongEnough) {
        errorStateController->UpdateUIState(0);
        _userName = std::move(text);
        co_return;
    }
    co_await Engine::Wait(1);
    errorStateController->UpdateUIState(1);
    userNameErrorText->SetText(SharedModel::Translate("Username needs to be longer"));
}

void LobbyNameInputPanelController::OnEditEnd() {
    if (userNameInput->EndReason != Engine::TextEndReason::Done) return;
    ConfirmUsername();
    // The name may be too short, or not do.
    if (!Engine::ScreenKeyboard::IsVisible()) userNameInput->Select();
}

// What is typed meanwhile is no name that the server knows.
Engine::Routine LobbyNameInputPanelController::Confirm() {
    if (!userNameConfirmBt->IsInteractable()) co_return;
    userNameConfirmBt->SetInteractable(false);
    _isConfirming = true;
    const auto answer = co_await Orvane2::SetUserName(_userName);
    _isConfirming = false;
    SetUserName(userNameInput->Value());
    if (answer.IsSuccess) LobbySceneUIController::Current()->UserNameConfirmed(answer.Response->User->UserName.Value());
}

Engine::Routine LobbyNameInputPanelController::ShowAccounts() {
    if (DataController::Instance()->User()->TenvoId.Value().empty()) {
        GameScreen::Current()->OpenMenuPanel<AccountRegistrationPanel>([](auto& panel) { panel.SetCanRegister(false); },
                                                                       true);
        co_return;
    }
    loginAccountButton->SetInteractable(false);
    co_await OpenAccounts();
    loginAccountButton->SetInteractable(true);
}

}  // namespace Orvane2
